#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// The points of a find, where the item was: "+15,000". Its position is its middle.
class HOFXScore : public CCNodeRGBA {
public:
    static HOFXScore* create(int points);  // while the sheet "ho_fx" is loaded

private:
    void _build(const std::string& digits);
    CCSprite* _add(const std::string& frame, const CCPoint& shift, float overlap);  // null without such a frame

    float _pen = 0;
};

}  // namespace vorlane
