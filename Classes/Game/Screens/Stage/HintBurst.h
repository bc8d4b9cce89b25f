#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// A burst of sparks that flies from the hint button to what the hint is about, where rings open. In points of the window.
class HintBurst : public CCNode {
public:
    static HintBurst* create(const CCPoint& from, std::function<CCPoint()> getTarget, std::function<void()> onArrived);

    bool isFlying() const { return _progress < 1; }
    void update(float dt) override;

private:
    void _addHead();
    void _addSparks(const CCPoint& place);
    void _addRings();
    void _arrive();

    CCPoint _start;
    std::function<CCPoint()> _getTarget;
    std::function<void()> _onArrived;
    float _progress = 0;
    CCSprite* _head = nullptr;
    CCNode* _rings = nullptr;
};

}  // namespace vorlane
