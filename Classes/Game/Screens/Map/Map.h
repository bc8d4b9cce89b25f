#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The picture of a city from above. It is so wide that it lies on two sheets; what moves on it is a film that plays for ever.
class Map : public CCNode {
public:
    // Each visit sees the next evening of a film that has several. A map that is built anew goes on with the same one.
    static Map* create(int cityId, bool isBuiltAnew);
    bool isDamaged() const;  // known once it is seen

private:
    Map() = default;
    void _build(int cityId);
    void _addLife(int cityId, bool isBuiltAnew);

    std::vector<CCSprite*> _halves;  // those that there are
    bool _hasDamagedSheet = false;
};

}  // namespace vorlane
