#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The room where the suspects stand: a wall, a window at its left end and a door at its right one. It is evening while the player asks,
// night when he arrests. The room is measured in feet, so that it comes closer together with the marks on the wall.
class SuspectRoom : public CCNode {
public:
    // The people stand between these places of the window.
    static SuspectRoom* create(bool isNight, float firstHead, float lastHead);

    void hang(CCNode* line) { addChild(line, kLineZ); }  // on the wall, behind window and door
    void show(float twoFeetY, float pointsPerFoot, float duration);

private:
    enum { kWallZ, kLineZ, kFittingZ };
    enum class Side { Both, Left, Right };
    struct Part {
        CCSprite* sprite;
        Side side;
        float distance;  // from that side of the window to its left edge
        float feet;      // height of its lower edge
        float size = 1;  // as drawn
    };

    void _build(bool isNight, float firstHead, float lastHead);
    CCSprite* _addFitting(const std::string& picture, Side side, float distance, float feet, float size = 1);

    std::vector<Part> _parts;         // children
    std::vector<CCSprite*> _farOnes;  // of them: only while everybody is seen
    float _farthest = 0;              // points for a foot at the beginning
};

}  // namespace vorlane
