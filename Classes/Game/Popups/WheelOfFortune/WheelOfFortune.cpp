#include "Popups/WheelOfFortune/WheelOfFortune.h"

#include <algorithm>
#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Popups/DailySpin/WheelPointer.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kRadius = 308, kHole = 74, kRim = 264, kPegRadius = 286, kIconRadius = 182, kIconSize = 130;
constexpr float kSpeed = 210;  // degrees a second

constexpr struct {
    ccColor4F inner, outer;
} kColors[] = {
    {{0.47f, 0.85f, 0.36f, 1}, {0.27f, 0.53f, 0.22f, 1}}, {{0.93f, 0.12f, 0.94f, 1}, {0.59f, 0.11f, 0.60f, 1}},
    {{0.95f, 0.31f, 0.31f, 1}, {0.58f, 0.21f, 0.22f, 1}}, {{0.90f, 0.82f, 0.16f, 1}, {0.57f, 0.51f, 0.16f, 1}},
    {{0.09f, 0.93f, 0.93f, 1}, {0.12f, 0.59f, 0.61f, 1}},
};

// Neighbours differ, also the last slot and the first.
int getColor(int slot, int count) {
    const int color = slot % static_cast<int>(std::size(kColors));
    return slot == count - 1 && color == 0 ? 2 : color;
}

CCPoint placeAt(float angle, float radius) {
    const float radians = angle * static_cast<float>(M_PI) / 180;
    return {radius * std::sin(radians), radius * std::cos(radians)};
}

CCSprite* addRadial(CCNode* parent, const char* frame, float angle, float radius, const CCPoint& anchor) {
    CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
    if (!sprite) return nullptr;
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(placeAt(angle, radius));
    sprite->setRotation(angle);
    parent->addChild(sprite);
    return sprite;
}

}  // namespace

WheelOfFortune* WheelOfFortune::create(const std::vector<std::string>& items, bool isOff) {
    auto* wheel = autoreleased(new WheelOfFortune);
    wheel->_step = 360 / static_cast<float>(items.size());
    wheel->_buildGround();
    wheel->_buildSlots(items);
    if (isOff) {
        wheel->_buildOffSign();
        return wheel;
    }
    wheel->_pointer = WheelPointer::create("spinthewheel_wheel_cursor", "common/ui_mouseover");
    wheel->_pointer->setAnchorPoint({0.5f, 0.77f});
    wheel->_pointer->setPositionY(kRadius + 24);
    wheel->addChild(wheel->_pointer, 1);
    wheel->_state = State::Turning;
    wheel->scheduleUpdate();
    return wheel;
}

CCSprite* WheelOfFortune::createIcon(const std::string& item, int cardId) {
    const std::string card = cardId > 0 ? "icon_card_" + std::to_string(cardId) : "icon_card_back";
    CCSprite* icon = AssetManager::getInstance()->createSprite(item == "lucky_card" ? card : "spinthewheel_icon_" + item);
    return icon ? icon : CCSprite::create();
}

// --- building

void WheelOfFortune::_buildGround() {
    for (const float side : {-1.0f, 1.0f}) {
        CCSprite* half = AssetManager::getInstance()->createSprite("spinthewheel_wheel_base");
        if (!half) return;
        half->setAnchorPoint({side < 0 ? 1.0f : 0.0f, 0.5f});
        half->setFlipX(side > 0);
        addChild(half);
    }
}

void WheelOfFortune::_buildSlots(const std::vector<std::string>& items) {
    addChild(_rotor = CCNode::create());
    const auto count = static_cast<int>(items.size());
    for (int i = 0; i < count; ++i) {
        const auto& color = kColors[getColor(i, count)];
        const float start = static_cast<float>(i) * _step;
        QBDrawNode* slot = QBDrawNode::create();
        slot->drawRing(CCPointZero, 32, kHole, kRim, color.inner, color.outer, start, start + _step);
        _rotor->addChild(slot);
    }
    for (int i = 0; i < count; ++i) {
        const float start = static_cast<float>(i) * _step;
        addRadial(_rotor, "spinthewheel_wheel_circle_mask_line", start, kHole, {0.5f, 0});
        addRadial(_rotor, "spinthewheel_wheel_point", start, kPegRadius, {0.5f, 0.5f});
        CCSprite* icon = createIcon(items[static_cast<std::size_t>(i)]);
        icon->setScale(utils::getNodeFitScale(icon, {kIconSize, kIconSize}));
        icon->setPosition(placeAt(start + _step / 2, kIconRadius));
        icon->setRotation(start + _step / 2);
        _rotor->addChild(icon, 1);
        _icons.push_back(icon);
    }
    if (CCSprite* hub = AssetManager::getInstance()->createSprite("spinthewheel_wheel_hub")) addChild(hub);
}

void WheelOfFortune::_buildOffSign() {
    QBDrawNode* veil = QBDrawNode::create();
    veil->drawSectorAt(CCPointZero, 80, kRadius + 4, {0, 0.18f, 0.33f, 0.75f}, 0, 360);
    addChild(veil, 1);
    if (CCSprite* sign = AssetManager::getInstance()->createSprite("spinthewheel_sign_off")) addChild(sign, 2);
}

// --- turning

// It stops well inside the slot, or right behind its last peg, which then holds the pointer back.
void WheelOfFortune::stopAt(int slot, std::function<void()> stopped) {
    constexpr float kInside = 19, kBehind = 4, kShortest = 300;
    if (_state != State::Turning) return;
    _state = State::Stopping;
    _stopped = std::move(stopped);
    const float slotStart = 360 - static_cast<float>(slot + 1) * _step;
    float target = std::floor(_angle / 360) * 360 + slotStart + (utils::randomInt(0, 100) > 50 ? _step + kBehind : kInside);
    while (target - _angle < kShortest) target += 360;
    _brakeStart = _angle;
    _brakeWay = target - _angle;
    _brakeTime = 0;
}

void WheelOfFortune::update(float dt) {
    if (_state == State::Still) return;
    if (_state == State::Turning) _angle += kSpeed * dt;
    else _brake(dt);
    _rotor->setRotation(_angle);
    _pointer->follow(_angle, _step, false);
    if (_state == State::Stopping && _angle >= _brakeStart + _brakeWay) _rest();
}

// Evenly, from the full speed on.
void WheelOfFortune::_brake(float dt) {
    const float duration = 2 * _brakeWay / kSpeed;
    _brakeTime = std::min(_brakeTime + dt, duration);
    const float left = 1 - _brakeTime / duration;
    _angle = _brakeStart + _brakeWay * (1 - left * left);
}

void WheelOfFortune::_rest() {
    const RefPtr<WheelOfFortune> self(this);
    _state = State::Still;
    _stopped();
}

CCSprite* WheelOfFortune::takeIcon(int slot) {
    const RefPtr<CCSprite> icon = _icons[static_cast<std::size_t>(slot)];
    const CCPoint place = getParent()->convertToNodeSpace(_rotor->convertToWorldSpace(icon->getPosition()));
    icon->setRotation(std::remainder(icon->getRotation() + _angle, 360.0f));
    icon->removeFromParent();
    icon->setPosition(place);
    getParent()->addChild(icon, getZOrder() + 1);
    return icon;
}

}  // namespace vorlane
