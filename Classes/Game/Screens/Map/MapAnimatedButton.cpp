#include "Screens/Map/MapAnimatedButton.h"

#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBaseScale = 1.33f;
constexpr float kPressTime = 0.1f;

}  // namespace

MapAnimatedButton::MapAnimatedButton(const std::string& frame, const CCPoint& restOffset, CCObject* target, CCControlSelector action)
    : _restOffset(restOffset), _button(ControlButton::createWithFrame(frame, target, action)) {
    _button->addTargetWithActionForControlEvents(this, &MapAnimatedButton::_onTouchDown, CCControlEventTouchDown | CCControlEventTouchDragEnter);
    _button->addTargetWithActionForControlEvents(
        this, &MapAnimatedButton::_onTouchUp,
        CCControlEventTouchDragExit | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    _button->setTouchAreaExtension({-100, -100}, {-100, -100});
    _button->setPosition(restOffset);
    addChild(_button);
    setContentSize(_button->getContentSize());
    setScale(kBaseScale);
}

void MapAnimatedButton::setInteractionBlocked(bool blocked) { _button->setInteractionBlocked(blocked); }

bool MapAnimatedButton::containsTouch(CCTouch* touch) const {
    return CCRect(CCPointZero, _button->getContentSize()).containsPoint(_button->convertTouchToNodeSpace(touch));
}

void MapAnimatedButton::_moveGround(const CCPoint& place) {
    _button->stopAllActions();
    _button->runAction(CCEaseSineOut::create(CCMoveTo::create(kPressTime, place)));
}

void MapAnimatedButton::_onTouchDown(CCObject* sender, unsigned event) {
    _moveGround(CCPointZero);
    onPressed();
}

void MapAnimatedButton::_onTouchUp(CCObject* sender, unsigned event) {
    _moveGround(_restOffset);
    onReleased();
}

void MapAnimatedButton::bounce(float delay) {
    stopAllActions();
    const auto scaleTo = [](float duration, float factor) { return CCEaseSineIn::create(CCScaleTo::create(duration, kBaseScale * factor)); };
    runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseSineOut::create(CCScaleTo::create(0.2f, kBaseScale * 1.3f)), scaleTo(0.12f, 0.975f),
                                 scaleTo(0.14f, 1.17f), scaleTo(0.16f, 1)));
}

// --- airport

MapBtnAirport::MapBtnAirport(CCObject* target, CCControlSelector action)
    : MapAnimatedButton("map_btn_airport_bg", {10, -10}, target, action),
      _corner(CCPoint(getContentSize().width, -getContentSize().height) / 2 / kBaseScale) {  // that of the window
    CCSprite* cloud = addSprite(this, "map_btn_airport_cloud", _corner);
    cloud->setAnchorPoint({1, 0});
    cloud->setScale(1.4f);
    _plane = addSprite(this, "map_btn_airport_plane", _corner + CCPoint(43, -8));
    _plane->setAnchorPoint({1, 0});
    _plane->setScale(0.7f);
}

MapBtnAirport* MapBtnAirport::create(CCObject* target, CCControlSelector action) { return autoreleased(new MapBtnAirport(target, action)); }

void MapBtnAirport::_movePlane(const CCPoint& offset, float scale) {
    _plane->stopAllActions();
    _plane->runAction(CCSequence::create(CCDelayTime::create(0.03f), CCSpawn::create(CCMoveTo::create(kPressTime, _corner + offset),
                                                                                     CCScaleTo::create(kPressTime, scale))));
}

}  // namespace vorlane
