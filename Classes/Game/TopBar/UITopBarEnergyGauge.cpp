/*
 * Draws the player's energy as a bar and a number in a frame that opens the food shop when tapped.
 * build() takes the parts down and makes them anew: _measure() settles the lengths, then the bars
 * and the art around them are added and filled. Later changes come through refreshText(), which
 * sets the number at once and lets update() run the bars after it, or through refresh(), which
 * rebuilds because the width depends on the maximum. _shownEnergy links these steps: it is where
 * the next run starts. The owner must be set before build(), which asks it for the room.
 */
#include "TopBar/UITopBarEnergyGauge.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Content/FlashVars.h"
#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/TrophyManager.h"
#include "TopBar/UITopBar.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr const char* kIcon = "IconEnergy.png";
constexpr float kRunTime = 0.5f;
constexpr float kFrameMargin = 108;   // of the box in the frame
constexpr float kBarStart = 40;       // how much of a bar lies behind the icon
constexpr int kLargestMaximum = 170;  // that the gauge grows with
constexpr ccColor3B kFull{255, 234, 1};

int getUsualMaximum() { return FlashVars::getRuleInt("energy_max"); }

// How full a bar from "from" to "to" is. Without rules there is nothing to compare with: it is empty.
float getShare(float value, int from, int to) {
    // Capped at the top only: in a range of 100 to 150, 120 gives 0.4 and 200 gives 1, but 90
    // gives -0.2, so callers must deal with negative shares.
    return to > from ? std::min((value - static_cast<float>(from)) / static_cast<float>(to - from), 1.0f) : 0;
}

}  // namespace

UITopBarEnergyGauge* UITopBarEnergyGauge::create(UITopBar* owner) {
    auto* gauge = autoreleased(new UITopBarEnergyGauge);
    gauge->_owner = owner;
    return gauge;
}

// The emitter has this gauge as its factory and delegate, so it must not run on after the gauge is
// gone.
UITopBarEnergyGauge::~UITopBarEnergyGauge() { _stopStars(); }

bool UITopBarEnergyGauge::isEnhanced() {
    const int usual = getUsualMaximum();
    return usual != 0 && usual < Player::getEnergyMax();
}

// --- building

void UITopBarEnergyGauge::build() {
    removeParts();
    // Only an enhanced gauge sets these two again. A plain one must not keep the old pointers,
    // because _showEnergy() and _updateSparkles() take them as the sign that there is an extra
    // bar.
    _extraBar = nullptr;
    _sparkles = nullptr;
    _timeLeft = 0;
    _builtMaximum = Player::getEnergyMax();

    // Created first because its width goes into the measuring, but added near the end so that it
    // lies above the bars.
    ControlButton* button = createBuyButton("EnergyButtonOut.png", "EnergyButtonOn.png");
    _measure(button->getContentSize().width);
    addFrameButton(_width, this, &UITopBarEnergyGauge::_onTap, 12.5f);
    addBox("EnergyDigit.png", _width, _width - kFrameMargin);
    _buildBars();
    const float length = _normalLength + _extraLength;
    addSprite("GaugeMaskWithShadow.png", boxPlace + CCPoint(-40, 3));
    addSprite("DigitReflect.png", boxPlace + CCPoint(0, 2), _width - kFrameMargin);
    addIcon(kIcon, CCPoint(12, -15));
    addSprite("GaugeReflect.png", boxPlace + CCPoint(30, -10), length - 40);
    addBuyButton(button, boxPlace + CCPoint(length - 3, -3));
    if (_sparkles) addChild(_sparkles);
    refreshText(false);

    const int energy = Player::getInstance()->getEnergy();
    if (_builtMaximum != 0 && energy > _builtMaximum) TrophyManager::getInstance()->addProgress(TrophyManager::kOverfullEnergy, 1, false);
}

// As wide as there is room before the coins, with the same gap that it keeps from the experience.
void UITopBarEnergyGauge::_measure(float buyButtonWidth) {
    const float room = _owner->getCounterRoom();
    // Places are percentages of the room. If the experience gauge ends at 28 and this one starts
    // at 30, the gap is 2; coins at 70 then leave 38 percent, which is 380 of a room of 1000.
    const float start = _owner->getEnergyGaugePercent(), gap = start - UITopBar::kXpGaugeWidth - _owner->getXpGaugePercent();
    const float available = (_owner->getCoinCounterPercent() - start - gap) * room / 100;
    const float margin = kFrameMargin + buyButtonWidth;
    float width = room * 0.295f;
    _extraLength = 0;
    if (isEnhanced()) {
        // Only the bar's share of the width grows. With a usual maximum of 100, a present one of
        // 150, a width of 295 and a margin of 168, the extra length is 0.5 * 127 + 1 = 64.5. A
        // maximum of 200 counts as 170.
        const float growth = static_cast<float>(std::min(_builtMaximum, kLargestMaximum)) / static_cast<float>(getUsualMaximum()) - 1;
        _extraLength = growth * (width - margin) + 1;
        // An enhanced gauge takes up the available room exactly, scaled up or down, while a plain
        // one is only ever cut to it.
        const float fit = available / (width + _extraLength);
        width *= fit;
        _extraLength *= fit;
    } else {
        width = std::min(width, available);
    }
    _normalLength = width - margin;
    _width = width + _extraLength;
}

void UITopBarEnergyGauge::_buildBars() {
    // Goes first, so that the normal bar covers its beginning.
    if (isEnhanced()) _buildExtraBar();
    _bar = createPart("EnergyGauge.png", kWideInsets, _normalLength);
    _bar->setPositionX(-kBarStart);
    addBar(_bar, 0, _normalLength);
}

// Begins behind the round end of the other one.
void UITopBarEnergyGauge::_buildExtraBar() {
    const float length = _normalLength + _extraLength;
    _extraBar = createPart("EnergyGaugeEnhanced.png", kRoundInsets, length);
    addBar(_extraBar, _normalLength - kBarStart, length);
    const std::string texture = utils::getCityResourcePath(utils::getPvrPath("data/app/ui/common/top_bar_menu_texture"));
    _sparkles = ShineParticleEmitter::create(texture, "EnergyGaugeParticleStar.png", 0, 0, 0.05f, 1);
}

void UITopBarEnergyGauge::refresh(bool withText) {
    // Read before build(), which overwrites it.
    const int oldMaximum = _builtMaximum;
    _stopStars();
    build();
    _owner->layOut();
    // build() has already set _shownEnergy to the present energy. If the maximum rose from 100 to
    // 150 and the energy is 140, it goes back to 100, and the next animated refreshText() runs
    // from there to 140.
    if (withText) return refreshText(false);
    // The next change runs from where the gauge ended before.
    if (oldMaximum < _builtMaximum) _shownEnergy = std::min(_shownEnergy, static_cast<float>(oldMaximum));
}

// --- showing the energy

void UITopBarEnergyGauge::_showText() {
    const int energy = Player::getInstance()->getEnergy(), maximum = Player::getEnergyMax();
    const std::string text = utils::formatNumber(std::to_string(energy)) + "/" + std::to_string(maximum);
    showValue(text, energy < maximum ? ccWHITE : kFull, CCPoint(buyButton->getPositionX() - 23, 3 - _bar->getContentSize().height));
}

void UITopBarEnergyGauge::refreshText(bool animated) {
    if (!_bar) return;
    _showText();
    if (!animated) return _fillBars();
    _timeLeft = kRunTime;
    _animationStart = _shownEnergy;
    scheduleUpdate();
}

void UITopBarEnergyGauge::_fillBars() {
    unscheduleUpdate();
    _timeLeft = 0;
    const auto energy = static_cast<float>(Player::getInstance()->getEnergy());
    // The order matters: the sparkles are placed by the width that the extra bar gets here.
    _showEnergy(energy);
    _updateSparkles(energy);
}

void UITopBarEnergyGauge::update(float dt) {
    if (_timeLeft <= 0) return;
    _timeLeft -= dt;
    // Read anew in each frame, so a change during the run moves its end.
    const int energy = Player::getInstance()->getEnergy();
    if (_timeLeft <= 0 || energy == static_cast<int>(_shownEnergy)) return _fillBars();
    const auto maximum = static_cast<float>(Player::getEnergyMax());
    // Both ends stop at the maximum, so that no time is spent on energy the bars can't show. From
    // 20 to 60, with half of the time left, the bar stands at 40.
    const float end = std::min(static_cast<float>(energy), maximum), start = std::min(_animationStart, maximum);
    _showEnergy(utils::lerp(end, start, _timeLeft / kRunTime));
}

void UITopBarEnergyGauge::_showEnergy(float energy) {
    _shownEnergy = energy;
    const int usual = getUsualMaximum();
    // The bar starts kBarStart to the left of the box. With a usual maximum of 100 and a normal
    // length of 120, an energy of 50 makes it 100 wide, of which 60 are in the box.
    _bar->setPreferredSize(CCSize(getShare(energy, 0, usual) * _normalLength + kBarStart, _bar->getContentSize().height));
    if (!_extraBar) return;
    const float extra = std::max(0.0f, getShare(energy, usual, Player::getEnergyMax()));
    _extraBar->setVisible(extra > 0);
    // Counted from the start of the box: a normal length of 120, an extra length of 60 and a share
    // of 0.4 make 144.
    _extraBar->setPreferredSize(CCSize(_normalLength + extra * _extraLength, _extraBar->getContentSize().height));
}

// The fuller the extra bar, the livelier.
void UITopBarEnergyGauge::_updateSparkles(float energy) {
    if (!_sparkles) return;
    const float extra = getShare(energy, getUsualMaximum(), Player::getEnergyMax());
    if (extra <= 0) return _sparkles->stop();
    const CCSize bar = _extraBar->getContentSize();
    const float length = bar.width - _normalLength;
    // From 0.6 for an almost empty extra bar down to 0.1 for a full one; half full gives 0.35.
    _sparkles->setInterval(utils::mapRange(extra, 0, 1, 0.6f, 0.1f, true));
    _sparkles->setPosition(boxPlace + CCPoint(_normalLength + length / 2 - 7, -bar.height / 2 - 3));
    _sparkles->setRange(static_cast<int>(length / 2 + 5), static_cast<int>(bar.height / 2));
    _sparkles->start();
}

void UITopBarEnergyGauge::blink() {
    if (!valueText) return;
    valueText->runAction(CCRepeat::create(CCSequence::create(CCTintTo::create(0.3f, 206, 15, 0), CCTintTo::create(0.3f, 255, 255, 255)), 3));
}

// --- bolts that fly to where energy is spent

void UITopBarEnergyGauge::playStarEffect(int count, const CCPoint& target) {
    if (!icon) return;
    _stopStars();
    CCNode* container = CCNode::create();
    addChild(container);
    const CCSize size = icon->getContentSize();
    // Bolts are placed by their upper left corner, so the end is moved by half the icon's size to
    // bring their middle to the target.
    const CCPoint start = icon->getPosition(), end = convertToNodeSpace(target) + CCPoint(-size.width / 2, size.height / 2);
    _stars = VRSpriteEmitter::createWithFactory(container, this, start, end, utils::getArcControlPoint(start, end, 1, 0.25f), count,
                                                count > 0 ? 500 / count : 0, 500);
    _stars->setSound("common/ui_staruseout", 50);
    _stars->setDelegate(this);
    _stars->start();
}

CCNode* UITopBarEnergyGauge::createParticle(VRSpriteEmitter*) {
    CCSprite* bolt = CCSprite::createWithSpriteFrameName(kIcon);
    if (bolt) bolt->setAnchorPoint(CCPoint(0, 1));
    return bolt;
}

void UITopBarEnergyGauge::onEmitterFinished(VRSpriteEmitter* emitter) {
    // A report from an emitter that has been replaced since must not stop the present one.
    if (emitter == _stars) _stopStars();
}

void UITopBarEnergyGauge::_stopStars() {
    // _stars is emptied before stop(), so that a report arriving during that call finds nothing to
    // stop again. The local reference keeps the emitter alive until it returns.
    if (const RefPtr<VRSpriteEmitter> stars = std::move(_stars)) stars->stop();
}

void UITopBarEnergyGauge::_onTap() { VorlaneGame::getInstance()->showFoodShop(); }

}  // namespace vorlane
