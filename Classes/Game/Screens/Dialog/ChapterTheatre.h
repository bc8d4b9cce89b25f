#pragma once

#include <string>
#include <vector>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Case;

// The theatre around the scenery of a chapter: velvet above it, the audience below. Lies over the halves of the curtain, whose edges it hides,
// and leaves the middle calm for titles and buttons.
class ChapterTheatre : public CCNode {
public:
    // The scenery is seen that high, in the middle of the window. The killer takes his seat when there is a film of him.
    static ChapterTheatre* create(float opening, const std::string& killer);
    static std::string findKiller(const Case* current);  // his film below the content folder; "" until he is arrested

    void setProgress(float share);  // of the chapter, 0 to 1: the audience follows it
    void leave();                   // before the curtain closes

private:
    ChapterTheatre(float opening, const std::string& killer);

    void _buildVelvet(float bottom);
    void _buildHall(float top, const std::string& killer);
    CCNode* _addRow(int side, float top);
    static void _seatKiller(CCNode* row, const std::string& killer);
    void _addAudience(CCNode* row, const char* film);

    const LoadedSheet _sheet{"data/app/ui/dialog_screen/theatre.plist"};
    // children
    CCNode *_velvet, *_hall;
    std::vector<GAFAnimatedObject*> _audience;  // in the hall
};

}  // namespace vorlane
