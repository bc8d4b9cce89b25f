#include "Screens/Stage/HintGuide.h"

#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HintBurst.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPulse = 1.1f;

CCAction* createPulse() {
    return CCRepeatForever::create(
        CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.4f, kPulse)), CCEaseSineIn::create(CCScaleTo::create(0.6f, 1))));
}

}  // namespace

HintGuide* HintGuide::create() {
    auto* guide = autoreleased(new HintGuide);
    guide->scheduleUpdate();
    return guide;
}

void HintGuide::start(HOItem* item, const CCPoint& from, std::function<void()> onArrived) {
    clear();
    _item = item;
    item->setHinted(true);
    _burst = HintBurst::create(
        from, [this] { return _getTarget(); },
        [this, onArrived = std::move(onArrived)] {
            _addHand();
            _item->getNode()->runAction(createPulse());
            onArrived();
        });
    addChild(_burst);
}

void HintGuide::clear() {
    removeAllChildren();
    _burst = nullptr;
    _hand = nullptr;
    _sign = nullptr;
    if (!_item) return;
    _item->setHinted(false);
    _item->setBrightness(1);
    _item->getNode()->stopAllActions();
    _item->getNode()->setScale(1);
    _item = nullptr;
}

bool HintGuide::isFlying() const { return _burst && _burst->isFlying(); }

CCPoint HintGuide::_getTarget() const {
    const CCNode* node = _item->getNode();
    return node->convertToWorldSpace({node->getContentSize().width / 2, node->getContentSize().height / 2});
}

bool HintGuide::isHandAt(const CCPoint& point) const { return _sign && _sign->boundingBox().containsPoint(_hand->convertToNodeSpace(point)); }

void HintGuide::update(float dt) {
    if (!_hand) return;
    _hand->setPosition(_getTarget());
    _item->setBrightness(utils::mapRange(_item->getNode()->getScale(), 1, kPulse, 1, 1.3f, true));
}

// It points at the item from the side where there is room.
void HintGuide::_addHand() {
    const CCSize window = getWindowSize();
    const CCPoint target = _getTarget();
    const float x = target.x < window.width / 2 ? 1.0f : -1.0f, y = target.y < window.height / 2 ? 1.0f : -1.0f;
    _hand = CCNode::create();
    _hand->setPosition(target);
    addChild(_hand);
    CCSprite* sign = addSprite(_hand, "hint_finger");
    _sign = sign;
    const CCPoint near(x * 110, y * 110), far(x * 140, y * 140);
    sign->setFlipX(x < 0);  // drawn pointing to the upper left
    sign->setFlipY(y > 0);
    sign->setScale(1.75f);
    sign->setPosition(far);
    sign->setOpacity(0);
    sign->runAction(CCFadeIn::create(0.4f));
    sign->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineIn::create(CCMoveTo::create(0.4f, near)), CCEaseSineOut::create(CCMoveTo::create(0.6f, far)))));
}

}  // namespace vorlane
