/*
 * Draws how far a pet has come towards its next level, as a bar and as numbers. The item's loyalty
 * is what is still missing, so the earned part is the needed amount less that. _level stays as it
 * was when the gauge was made; once the item's level is higher, the gauge counts as full.
 * playFill() sets goal and speed, and update() moves the bar there and only then changes the
 * numbers.
 */
#include "Popups/Pets/PetLoyaltyGauge.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Managers/Pets/PetData.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCSize kSize{440, 64};
constexpr float kShortest = 60;  // of the bar, with its round ends
constexpr CCRect kInsets{28, 28, 4, 4};

}  // namespace

PetLoyaltyGauge* PetLoyaltyGauge::create(const Pet* pet, const PetDataItem* item) {
    auto* gauge = autoreleased(new PetLoyaltyGauge(pet, item));
    gauge->_build();
    return gauge;
}

PetLoyaltyGauge::PetLoyaltyGauge(const Pet* pet, const PetDataItem* item) : _pet(pet), _item(item), _level(item->getLevel()) {}

void PetLoyaltyGauge::_build() {
    addPanel(this, "pethouse_gaugebg", kSize, CCPointZero, kInsets);
    _bar = addPanel(this, "pethouse_gaugecontent", kSize, {-kSize.width / 2, 0}, kInsets);
    // Held at its left end, so that a change of width moves only the right one.
    _bar->setAnchorPoint({0, 0.5f});
    _numbers = addLabel(this, "", TextStyle(46), TextStroke(4), {20, 0});
    addSprite(this, "pethouse_heart", {-kSize.width / 2, 0})->setScale(1.7f);
    _show(_getShare());
    _showNumbers();
}

float PetLoyaltyGauge::_getShare() const {
    const int needed = _pet->getLoyaltyForLevel(_level);
    // Full when nothing is needed, which also avoids dividing by zero, after a gained level, and
    // at the highest level.
    if (needed < 1 || _item->getLevel() > _level || _level >= PetDataItem::kMaxLevel) return 1;
    // With 200 needed and 150 missing this is 50 / 200 = 0.25, a bar 110 wide.
    return static_cast<float>(std::clamp(needed - _item->getLoyalty(), 0, needed)) / static_cast<float>(needed);
}

void PetLoyaltyGauge::_show(float share) {
    _shown = share;
    _bar->setVisible(share > 0);
    // A share of 0.05 would be 22 wide and is drawn at 60; a share of 0 is hidden instead.
    _bar->setPreferredSize({std::max(kSize.width * share, kShortest), kSize.height});
}

void PetLoyaltyGauge::_showNumbers() {
    const int needed = _pet->getLoyaltyForLevel(_level), earned = _item->getLevel() > _level ? needed : needed - _item->getLoyalty();
    const bool isGrown = _level >= PetDataItem::kMaxLevel;
    _numbers->setString(isGrown ? TextManager::getText("GaugeMaxed") : std::to_string(earned) + "/" + std::to_string(needed));
}

void PetLoyaltyGauge::playFill() {
    _goal = _getShare();
    _speed = (_goal - _shown) / kFillTime;
    scheduleUpdate();
}

void PetLoyaltyGauge::update(float dt) {
    // Stops exactly at the goal even when a long frame would overshoot it, so the comparison below
    // is sure to end the filling.
    _show(std::min(_shown + _speed * dt, _goal));
    if (_shown < _goal) return;
    unscheduleUpdate();
    _showNumbers();
}

}  // namespace vorlane
