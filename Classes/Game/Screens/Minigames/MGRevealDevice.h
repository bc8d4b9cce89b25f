#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class MinigameCounterView;
class Textfield;

// The scanner of the reveal game: a screen with a grid of cells over a blurred close-up, lamps that count what was found, and a slot
// that shows it. Its points: x from the middle of the window, y from its upper edge, which is its position.
class MGRevealDevice : public CCNode {
public:
    struct Cell {
        int column = -1, row = -1;
        bool isNone() const { return column < 0; }
        bool operator==(const Cell& other) const { return column == other.column && row == other.row; }
    };

    static MGRevealDevice* create(int items, int columns, int rows, bool ownInterface);

    void showCloseUp(CCTexture2D* scene, const CCRect& region);  // of the scene, in its pixels, y up
    float drawLines();                                           // tells how long it takes
    int getColumns() const { return _columns; }
    int getRows() const { return _rows; }

    // --- cells
    Cell getCellAt(const CCPoint& point) const;  // of the window; none outside of the grid
    CCPoint getCentre(Cell cell) const;
    CCSize getCellSize() const;
    CCNodeRGBA* addMark(Cell cell, const char* frame);  // until the marks are cleared
    CCNodeRGBA* addFind(Cell cell);                     // stays
    void addSweep(Cell cell, const CCPoint& way);       // light runs over the row or column of a cell, and away
    void clearMarks();

    // --- what was found
    CCPoint getSlotPlace() const;
    float countFind(const std::string& picture);  // tells how long the lamps take

private:
    MGRevealDevice(int items, int columns, int rows, bool ownInterface);
    void _buildScreen();
    void _addStrips();
    void _buildHousing();
    void _buildCounter();
    void _buildSlot();
    CCSprite* _addPart(const char* frame, const CCPoint& place, const CCPoint& anchor, float scale = 2);
    CCNodeRGBA* _addBox(CCNode* layer, Cell cell, const char* frame);
    void _showInSlot(const std::string& picture);

    const int _items, _columns, _rows;
    const bool _ownInterface;
    const CCPoint _gridCorner;  // the upper left one
    int _found = 0;
    // children
    CCNode *_closeUp = nullptr, *_lines = nullptr, *_marks = nullptr, *_finds = nullptr, *_slot = nullptr;
    Textfield* _count = nullptr;
    MinigameCounterView* _counter = nullptr;  // in city 4
};

}  // namespace vorlane
