#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// The points of a find, where the item was: "+15,000". Its position is its middle.
class HOFXScore : public CCNodeRGBA {
public:
    static HOFXScore* create(int points);  // while the sheet "ho_fx" is loaded
};

}  // namespace vorlane
