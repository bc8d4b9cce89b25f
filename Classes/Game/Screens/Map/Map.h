#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The picture of a city from above. It is so wide that it lies on two sheets; what moves on it is a film that plays for ever.
class Map : public CCNode {
public:
    static Map* create(int cityId);

private:
    Map() = default;
    void _build(int cityId);
    void _addLife(int cityId);
};

}  // namespace vorlane
