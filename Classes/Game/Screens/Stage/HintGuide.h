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
    CCPoint _getTarget() const;  // its middle
    CCPoint _getEdge() const;
    void _addHand();

    RefPtr<HOItem> _item;
    CCPoint _side;  // where the hand is: 1 or -1 each way
    // children
    HintBurst* _burst = nullptr;
    CCNode* _hand = nullptr;    // stands on the edge of the item
    CCSprite* _sign = nullptr;  // of the hand, which touches it
};

}  // namespace vorlane
