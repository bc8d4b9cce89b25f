#pragma once

#include "Widget/TitleBox.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

class StarGauge;
class StarItem;

// The stars of a scene at the end of a play, in an arch before a light; each one lands when it is won.
class StarsBox : public TitleBox {
public:
    static StarsBox* create(CCArray* starPoints);

    StarGauge* getStarGauge() const { return _gauge; }
    CCPoint getStarPosition(int index) const;  // in the world
    void land(StarItem* star);

private:
    StarGauge* _gauge = nullptr;
};

}  // namespace vorlane
