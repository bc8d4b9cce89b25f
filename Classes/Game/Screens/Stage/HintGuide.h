#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HintBurst;
class HOItem;

// A hint: a burst flies to an item, then a hand points at it until it is found. Lies over a scene, in points of the window.
class HintGuide : public CCNode {
public:
    static HintGuide* create();

    void start(HOItem* item, const CCPoint& from, std::function<void()> onArrived);
    void clear();
    HOItem* getItem() const { return _item; }  // or null
    bool isFlying() const;
    bool isHandAt(const CCPoint& point) const;  // it may cover the item
    void update(float dt) override;

private:
    CCPoint _getTarget() const;
    void _addHand();

    RefPtr<HOItem> _item;
    // children
    HintBurst* _burst = nullptr;
    CCNode* _hand = nullptr;    // stands on the item
    CCSprite* _sign = nullptr;  // of the hand, beside the item
};

}  // namespace vorlane
