#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class SuspectRoom;

// The height marks on the wall, from two feet on. Tells where a head of some height is, for everybody on the wall and for a suspect who
// is shown large.
class SuspectRuler : public CCNode {
public:
    // Reaches over all heights that are given, in feet. Red when it is time for an arrest. Its lines hang in the room, which moves with it.
    static SuspectRuler* create(const std::vector<float>& heights, SuspectRoom* room, bool isRed);

    float getHeadY(float height) const;  // on the wall, in the window
    static constexpr float kLargeHeadY = 1376;

    // The marks move there, at once without a duration.
    void showWall(float duration);
    void showSuspect(float height, float duration);

private:
    void _build(const std::vector<float>& heights, bool isRed);
    void _addMark(int halfFeet, bool isRed);
    void _moveMarks(float x, float twoFeetY, float pointsPerFoot, float duration);

    float _minHeight = 5, _maxHeight = 6.6f;
    float _pointsPerFoot = 0;
    struct Mark {
        CCNode *line, *tag;  // the first one a child of the room
    };
    std::vector<Mark> _marks;      // every half foot
    SuspectRoom* _room = nullptr;  // a child
};

}  // namespace vorlane
