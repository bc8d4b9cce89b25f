/*
 * Builds one wedge of a prize wheel: a coloured sector, the quantity unless it is the jackpot, and
 * the icon on top. All of it is laid out around the upward direction, so turning the slice node
 * alone brings it to its place. The highlight works on the icon made here, adding sparkles and a
 * pulse until it is stopped.
 */
#include "Popups/DailySpin/DailySpinSlice.h"

#include "Effect/QBDrawNode.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kRadius = 486, kIconRadius = 390, kTextRadius = 276, kIconScale = 0.76f;  // they are drawn for the moment when they come forward

struct FieldColor {
    ccColor4F middle, rim;
};
constexpr FieldColor kJackpot{{1, 0.94f, 0.72f, 1}, {0.97f, 0.72f, 0.2f, 1}};
// No two neighbours are alike, nor the last one and the first.
constexpr FieldColor kColors[] = {
    {{0.23f, 0.5f, 0.7f, 1}, {0.36f, 0.71f, 0.93f, 1}},
    {{0.33f, 0.17f, 0.44f, 1}, {0.6f, 0.42f, 0.75f, 1}},
    {{0.09f, 0.21f, 0.35f, 1}, {0.23f, 0.43f, 0.65f, 1}},
};

std::string getQuantityText(int quantity) { return quantity < 1 ? "" : (quantity > 9 ? "" : "x") + std::to_string(quantity); }

}  // namespace

DailySpinSlice* DailySpinSlice::create(const RewardItemData& prize, int index, float angle, bool isJackpot) {
    auto* slice = autoreleased(new DailySpinSlice(prize, isJackpot));
    // The last slice touches the first, so it takes colour 1 where its index would give 0 again.
    // With ten slices of 36 degrees, index 9 reaches 360 and gets 1, between 2 and 0. The limit of
    // 359 leaves room for rounding.
    const int color = angle * static_cast<float>(index + 1) > 359 && index % 3 == 0 ? 1 : index % 3;
    const FieldColor& colors = isJackpot ? kJackpot : kColors[color];
    QBDrawNode* ground = QBDrawNode::create();
    ground->drawSector(CCPointZero, 32, kRadius, colors.middle, colors.rim, -angle / 2, angle / 2);
    slice->addChild(ground);
    if (!isJackpot) addLabel(slice, getQuantityText(prize.quantity), TextStyle(84), TextStroke(5, {11, 28, 46}), {0, kTextRadius});
    slice->addChild(slice->_icon = slice->createIcon());
    return slice;
}

CCSprite* DailySpinSlice::createIcon() const {
    const bool isKnown = _isJackpot || !_prize.type.empty();  // or still to come from the server
    CCSprite* icon = isKnown ? createSprite("dailyspin_" + (_isJackpot ? "jackpot" : _prize.type)) : nullptr;
    // An empty sprite stands in, so that scaling and placing below still have a node.
    if (!icon) icon = CCSprite::create();
    icon->setScale(kIconScale);
    icon->setPosition(0, _isJackpot ? kIconRadius - 50 : kIconRadius);
    return icon;
}

// --- the jackpot is won

void DailySpinSlice::startHighlight() {
    // The sparkles also mark a running highlight; a second start would put another pulse on the
    // icon.
    if (_sparkles) return;
    _sparkles = addSparkles(this, kDailySpinArt, "dailyspin_particle", _icon->getPosition(), 110, 110, 0.1f);
    pulseForever(_icon, kIconScale, 1.2f * kIconScale, 0.4f, 0.6f);
}

void DailySpinSlice::stopHighlight() {
    _icon->stopAllActions();
    // The pulse may have been cut off between two sizes.
    _icon->setScale(kIconScale);
    if (_sparkles) _sparkles->removeFromParent();
    _sparkles = nullptr;
}

}  // namespace vorlane
