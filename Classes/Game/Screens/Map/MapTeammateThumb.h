#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Teammate;

// The portrait of a teammate beside the case that they play. Its position is its upper left corner.
class MapTeammateThumb : public CCNodeRGBA {
public:
    static MapTeammateThumb* create(const Teammate* teammate);
};

}  // namespace vorlane
