#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HOItem;

// A hint on its way: a burst of sparks flies from the hint button to an item, rings open around it, and a hand points at it until it is
// found. Lies over a scene, in points of the window.
class HintGuide : public CCNode {
public:
    static HintGuide* create();

    void start(HOItem* item, const CCPoint& from, std::function<void()> onArrived);
    void clear();
    HOItem* getItem() const { return _item; }  // or null
    bool isFlying() const { return _progress < 1; }
    bool isHandAt(const CCPoint& point) const;  // it may cover the item
    void update(float dt) override;

private:
    CCPoint _getTarget() const;
    void _fly(float dt);
    void _addSparks(const CCPoint& place);
    void _addRings();
    void _arrive();
    void _addHand();
    void _followItem();

    RefPtr<HOItem> _item;
    CCPoint _start;
    float _progress = 1;
    std::function<void()> _onArrived;

    // children
    CCSprite* _burst = nullptr;
    CCNode* _rings = nullptr;
    CCNode* _hand = nullptr;  // stands on the item
};

}  // namespace vorlane
