#pragma once

#include "Widget/TitleBox.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

class StarGauge;

// The stars of a scene below their title, at the end of a play.
class StarsBox : public TitleBox {
public:
    static StarsBox* create(CCArray* starPoints);

    StarGauge* getStarGauge() const { return _gauge; }
    CCPoint getStarPosition(int index) const;  // in the world

private:
    StarGauge* _gauge = nullptr;
};

}  // namespace vorlane
