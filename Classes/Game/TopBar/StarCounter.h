#pragma once

#include <optional>

#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

class StarCounterDelegate {
public:
    virtual ~StarCounterDelegate() = default;
    virtual void onStarsSpent() {}  // they have arrived
};

// The stars that can be spent in the current case, in the upper right corner. Slides in and out, and sends stars to where they are spent.
class StarCounter : public CCNode {
public:
    static StarCounter* create();
    void build();  // again when the city has changed, which may have art of its own

    void setFromPlayer();
    void setCount(int count);
    void addStar() { setCount(_count + 1); }
    int getCount() const { return _count; }

    void show(bool instant);
    void hide(bool instant);  // instantly: with a star that is still on its way
    bool isShown() const { return _isShown; }

    // Takes them from the player and flies one to the target, a place in the counter's parent. Nothing when there are fewer.
    void spendStars(int count, const CCPoint& target, StarCounterDelegate* delegate, float duration);
    CCPoint getStarPosition() const { return convertToWorldSpace(CCPoint(0, 10)); }

private:
    CCPoint _getPlace(bool shown) const;
    void _moveTo(const CCPoint& place, float duration, bool hidesAfter);
    void _replayFilm(float dt);
    CCNode* _addMinusGroup(CCNode* parent) const;
    void _onStarArrived();
    void _onStarsSpent();
    void _removeFlight();

    std::optional<LoadedSheet> _sheet;
    GAFAnimatedObject* _film = nullptr;
    Textfield* _label = nullptr;
    int _count = 0;
    bool _isShown = false;

    int _spent = 0;
    CCPoint _target;
    RefPtr<CCNode> _flyingStar, _minusGroup;
    WeakDelegate<StarCounterDelegate> _delegate;
};

}  // namespace vorlane
