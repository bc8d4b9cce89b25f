#pragma once

#include <functional>
#include <utility>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// A hand that shows how something is dragged to its place, again and again. In points of the window.
class DragHand : public CCNode {
public:
    using Way = std::pair<CCPoint, CCPoint>;
    // Asks for the way each time. It may carry a picture, by the middle.
    static DragHand* create(std::function<Way()> findWay, CCSprite* load = nullptr);

private:
    void _carry(CCSprite* load);
    void _showWay();
    void _dropDot(float dt);

    const LoadedSheet _sheet{"data/app/ui/puzzle/puzzle.plist"};
    std::function<Way()> _findWay;
    CCSprite* _hand = nullptr;
};

}  // namespace vorlane
