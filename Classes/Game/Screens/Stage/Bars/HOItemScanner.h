#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class HOItem;
class QBDrawNode;
class Textfield;

// The lens above a slot of the item list. Held open for two seconds it finds out what the item looks like; with the magnifier booster it
// knows at once.
class HOItemScanner : public CCNodeRGBA {
public:
    static HOItemScanner* create(HOItem* item);

    void open(float scale);
    void hold() { _isReleased = false; }
    void letGo(bool atOnce);  // closes after a moment
    void close();
    bool isOpen() const { return !_isClosing; }
    bool isClosed() const { return _isClosing && !getParent(); }
    void update(float dt) override;

private:
    void _build(HOItem* item);
    void _buildSector();
    void _buildPicture(HOItem* item);
    void _showPercent();
    void _reveal();

    float _scale = 1;
    float _percent = 0;
    float _sinceOpened = 0, _sinceReleased = 0;  // seconds
    bool _isReleased = false, _isClosing = false, _isRevealed = false;
    CCPoint _middle;  // of the opening
    QBDrawNode* _sector = nullptr;
    CCSprite *_shadow = nullptr, *_picture = nullptr;
    float _pictureScale = 1;
    Textfield* _label = nullptr;
};

}  // namespace vorlane
