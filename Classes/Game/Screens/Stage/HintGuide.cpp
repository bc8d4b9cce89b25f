#include "Screens/Stage/HintGuide.h"

#include <algorithm>

#include "Screens/Stage/HOItem.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kSpeed = 1.4f;      // flights a second
constexpr float kRingsFrom = 0.7f;  // of the flight
constexpr float kPulse = 1.1f;
constexpr int kSparksPerFrame = 4;

CCAction* createPulse() {
    return CCRepeatForever::create(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.4f, kPulse)),
                                                      CCEaseSineIn::create(CCScaleTo::create(0.6f, 1))));
}

}  // namespace

HintGuide* HintGuide::create() {
    auto* guide = new HintGuide;
    guide->autorelease();
    guide->scheduleUpdate();
    return guide;
}

void HintGuide::start(HOItem* item, const CCPoint& from, std::function<void()> onArrived) {
    clear();
    _item = item;
    item->setHinted(true);
    _start = from;
    _progress = 0;
    _onArrived = std::move(onArrived);
    _burst = AssetManager::getInstance()->createSprite("hintpanel_roundedburst");
    if (!_burst) return;
    _burst->setPosition(from);
    _burst->setOpacity(0);
    _burst->setScale(0.2f);
    _burst->runAction(CCSpawn::create(CCFadeIn::create(0.2f), CCScaleTo::create(0.2f, 1)));
    addChild(_burst, 1);
}

void HintGuide::clear() {
    removeAllChildren();
    _burst = nullptr;
    _rings = _hand = nullptr;
    _progress = 1;
    if (!_item) return;
    _item->setHinted(false);
    _item->setBrightness(1);
    _item->getNode()->stopAllActions();
    _item->getNode()->setScale(1);
    _item = nullptr;
}

CCPoint HintGuide::_getTarget() const {
    const CCNode* node = _item->getNode();
    return node->convertToWorldSpace({node->getContentSize().width / 2, node->getContentSize().height / 2});
}

bool HintGuide::isHandAt(const CCPoint& point) const {
    return _hand && utils::circleIntersectsRect({_hand->getPosition(), CCSizeZero}, point, 150);
}

// --- each frame

void HintGuide::update(float dt) {
    if (!_item) return;
    if (isFlying()) _fly(dt);
    else _followItem();
}

void HintGuide::_fly(float dt) {
    _progress = std::min(_progress + dt * kSpeed, 1.0f);
    const CCPoint target = _getTarget();
    const int side = target.x < CCDirector::sharedDirector()->getWinSize().width * 0.75f ? 1 : -1;
    const CCPoint place = utils::quadBezierPoint(_start, target, utils::getArcControlPoint(_start, target, side, 0.75f), _progress);
    if (_burst) _burst->setPosition(place);
    _addSparks(place);
    if (_progress > kRingsFrom && !_rings) _addRings();
    if (!isFlying()) _arrive();
}

void HintGuide::_addSparks(const CCPoint& place) {
    for (int i = 0; i < kSparksPerFrame; ++i) {
        CCSprite* spark = AssetManager::getInstance()->createSprite("hintpanel_particle_star");
        if (!spark) return;
        spark->setPosition(place + CCPoint(utils::randomFloat(-30, 30), utils::randomFloat(-30, 30)));
        spark->setScale(utils::randomFloat(0.85f, 1.3f));
        spark->runAction(CCRepeatForever::create(CCRotateBy::create(utils::randomFloat(0.7f, 1.5f), 360)));
        spark->runAction(CCSequence::create(CCFadeOut::create(utils::randomFloat(0.3f, 0.6f)), CCRemoveSelf::create()));
        addChild(spark);
    }
}

void HintGuide::_addRings() {
    _rings = utils::loadCCBI("data/app/ui/common", "hint_anim_ripples.ccbi", "Default Timeline");
    if (!_rings) return;
    _rings->setScale(2);
    _rings->setPosition(_getTarget());
    addChild(_rings);
}

void HintGuide::_arrive() {
    if (_burst) _burst->runAction(CCSequence::create(CCSpawn::create(CCScaleTo::create(0.5f, 0.4f), CCFadeOut::create(0.5f)), CCRemoveSelf::create()));
    _burst = nullptr;
    _addHand();
    _item->getNode()->runAction(createPulse());
    if (const auto onArrived = std::exchange(_onArrived, nullptr)) onArrived();
}

// It points at the item from the side where there is room.
void HintGuide::_addHand() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    const CCPoint target = _getTarget();
    const float x = target.x < window.width / 2 ? 1.0f : -1.0f, y = target.y < window.height / 2 ? 1.0f : -1.0f;
    _hand = CCNode::create();
    addChild(_hand);
    CCSprite* sign = AssetManager::getInstance()->createSprite("hint_finger");
    if (!sign) return;
    // The sign points to the upper left; from there each other corner is a turn or a mirror away.
    sign->setFlipX(x < 0);
    sign->setFlipY(y > 0);
    sign->setScale(1.75f);
    const CCPoint near(x * 110, y * 110), far(x * 140, y * 140);
    sign->setPosition(far);
    sign->setOpacity(0);
    sign->runAction(CCFadeIn::create(0.4f));
    sign->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineIn::create(CCMoveTo::create(0.4f, near)), CCEaseSineOut::create(CCMoveTo::create(0.6f, far)))));
    _hand->addChild(sign);
}

void HintGuide::_followItem() {
    _hand->setPosition(_getTarget());
    if (_rings) _rings->setPosition(_getTarget());
    _item->setBrightness(utils::mapRange(_item->getNode()->getScale(), 1, kPulse, 1, 1.3f, true));
}

}  // namespace vorlane
