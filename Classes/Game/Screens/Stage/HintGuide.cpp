/*
 * Keeps one item marked as hinted, from start until clear. A burst flies to it first; on arrival
 * the hand is added and the item begins to pulse. From then on update puts the hand back on the
 * item's edge in each frame, as the scene may move below, and takes the item's brightness from its
 * pulse. The item is retained, while burst, hand and sign are plain pointers to children and are
 * valid only until clear.
 */
#include "Screens/Stage/HintGuide.h"

#include <algorithm>

#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HintBurst.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPulse = 1.1f;
constexpr float kReach = 0.5f;  // well within things, between their middle and the corner of their picture
constexpr float kSwing = 30;    // across the edge of the item
const CCPoint kHandBehindTip(66, 52);

// Up in 0.4 seconds and down in 0.6, the same times as the swing of the hand. Both start together
// on arrival, so the item is largest when the hand touches it.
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
    // Gives a former item its normal look back before another takes its place.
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
    // Comes first: the burst asks for the target, which needs _item.
    removeAllChildren();
    _burst = nullptr;
    _hand = nullptr;
    _sign = nullptr;
    if (!_item) return;
    _item->setHinted(false);
    _item->setBrightness(1);
    // Stops whatever runs on the node, not just the pulse. That may have been halfway, so the
    // scale is set back too.
    _item->getNode()->stopAllActions();
    _item->getNode()->setScale(1);
    _item = nullptr;
}

// False after the arrival, though the burst stays for its rings.
bool HintGuide::isFlying() const { return _burst && _burst->isFlying(); }

CCPoint HintGuide::_getTarget() const {
    const CCNode* node = _item->getNode();
    return node->convertToWorldSpace({node->getContentSize().width / 2, node->getContentSize().height / 2});
}

// The box of the sign is in the coordinates of the hand, so the point is brought there first. It
// moves along with the swing.
bool HintGuide::isHandAt(const CCPoint& point) const { return _sign && _sign->boundingBox().containsPoint(_hand->convertToNodeSpace(point)); }

// Where the item ends on the side of the hand, without its pulse.
CCPoint HintGuide::_getEdge() const {
    const CCNode* node = _item->getNode();
    const CCSize size = node->getContentSize();
    // The length in the window of one unit of the parent, which is the zoom of the picture.
    // Measured at the parent because the node's own scale contains the pulse.
    const float zoom = node->getParent()->convertToWorldSpace(CCPointZero).getDistance(node->getParent()->convertToWorldSpace({1, 0}));
    // For an item of 200 by 100 at zoom 2, this is 0.5 * 2 * 100 / 2 = 50 points from the middle
    // each way.
    return _getTarget() + _side * (kReach * zoom * std::min(size.width, size.height) / 2);
}

void HintGuide::update(float dt) {
    if (!_hand) return;
    _hand->setPosition(_getEdge());
    // A scale of 1.05, half of the pulse, gives a brightness of 1.15.
    _item->setBrightness(utils::mapRange(_item->getNode()->getScale(), 1, kPulse, 1, 1.3f, true));
}

// It points at the item from the side where there is room.
void HintGuide::_addHand() {
    const CCSize window = getWindowSize();
    const CCPoint target = _getTarget();
    // An item at the lower left gets its hand at the upper right. Chosen once, on arrival; later
    // moves of the scene don't change it.
    _side = {target.x < window.width / 2 ? 1.0f : -1.0f, target.y < window.height / 2 ? 1.0f : -1.0f};
    _hand = CCNode::create();
    _hand->setPosition(_getEdge());
    addChild(_hand);
    CCSprite* sign = addSprite(_hand, "hint_finger");
    _sign = sign;
    // With the hand at the upper right, the sign swings between (51, 37) and (81, 67).
    const CCPoint edge(kHandBehindTip.x * _side.x, kHandBehindTip.y * _side.y), near = edge - _side * (kSwing / 2), far = edge + _side * (kSwing / 2);
    sign->setFlipX(_side.x < 0);  // drawn pointing to the upper left
    sign->setFlipY(_side.y > 0);
    sign->setScale(1.75f);
    sign->setPosition(far);
    sign->setOpacity(0);
    sign->runAction(CCFadeIn::create(0.4f));
    sign->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineIn::create(CCMoveTo::create(0.4f, near)), CCEaseSineOut::create(CCMoveTo::create(0.6f, far)))));
}

}  // namespace vorlane
