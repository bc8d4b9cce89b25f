#include "Popups/DailySpin/DailySpinSlice.h"

#include <algorithm>
#include <cmath>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/QBDrawNode.h"
#include "Effect/ShineParticleEmitter.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kInnerRadius = 172;  // where the quantity begins
constexpr float kJackpotScale = 1.14f;
constexpr int kJackpotColor = 5;

constexpr struct {
    ccColor3B middle, rim;
} kColors[] = {
    {{14, 109, 1}, {0, 255, 18}}, {{74, 14, 109}, {132, 64, 225}}, {{190, 94, 0}, {255, 212, 9}},
    {{123, 13, 2}, {255, 30, 13}}, {{1, 80, 171}, {17, 191, 255}}, {{0, 0, 0}, {0, 0, 0}},
};

ccColor4F solid(const ccColor3B& color) {
    return {static_cast<float>(color.r) / 255, static_cast<float>(color.g) / 255, static_cast<float>(color.b) / 255, 1};
}

std::string getQuantityText(int quantity) { return (quantity > 9 ? "" : "x") + std::to_string(quantity); }

}  // namespace

DailySpinSlice* DailySpinSlice::create(const RewardItemData& prize, int index, float angle) {
    auto* slice = autoreleased(new DailySpinSlice(prize, index == 0));
    slice->_buildGround(index == 0 ? kJackpotColor : (index - 1) % kJackpotColor, angle);
    slice->_marks = new TintNode;
    slice->_marks->autorelease();
    slice->addChild(slice->_marks, 1);
    if (slice->_isJackpot) slice->_buildLights(angle);
    else slice->_buildQuantity();
    slice->_icon = slice->createIcon();
    if (slice->_icon) slice->addChild(slice->_icon, 100);
    return slice;
}

void DailySpinSlice::_buildGround(int color, float angle) {
    QBDrawNode* ground = QBDrawNode::create();
    ground->drawSector(CCPointZero, 32, kRadius, solid(kColors[color].middle), solid(kColors[color].rim), -angle / 2, angle / 2);
    addChild(ground);
}

// Two rows that run outwards.
void DailySpinSlice::_buildLights(float angle) {
    constexpr int kCount = 5;
    constexpr float kStep = 64.8f;
    for (const float side : {-angle / 3, angle / 3}) {
        const float radians = side * static_cast<float>(M_PI) / 180;
        for (int i = 0; i < kCount; ++i) {
            CCSprite* light = AssetManager::getInstance()->createSprite("dailyspin_yellow_light");
            if (!light) return;
            const float radius = kInnerRadius + static_cast<float>(i) * kStep;
            light->setPosition(radius * std::sin(radians), radius * std::cos(radians));
            _marks->addChild(light);
        }
    }
}

// Reads from the rim to the middle, in digits that get smaller on the way.
void DailySpinSlice::_buildQuantity() {
    const std::string text = getQuantityText(_prize.quantity);
    const auto count = static_cast<float>(text.size());
    const float smallest = std::max(0.2f, 1 - 0.2f * (count - 1));
    float y = kInnerRadius;
    for (int i = static_cast<int>(text.size()) - 1; i >= 0; --i) {
        CCSprite* digit = AssetManager::getInstance()->createSprite(std::string("dailyspin_") + text[static_cast<std::size_t>(i)]);
        if (!digit) continue;
        digit->setScale(count > 1 ? std::pow(smallest, static_cast<float>(i) / (count - 1)) : 1);
        digit->setAnchorPoint({0.5f, 0});
        digit->setPosition(0, y);
        _marks->addChild(digit);
        y += digit->boundingBox().size.height;
    }
}

CCSprite* DailySpinSlice::createIcon() const {
    CCSprite* icon = AssetManager::getInstance()->createSprite("dailyspin_" + (_isJackpot ? "jackpot" : _prize.type));
    if (!icon) return nullptr;
    icon->setScale(_isJackpot ? kJackpotScale : 1);
    const float height = icon->getContentSize().height;
    icon->setPosition(0, _isJackpot ? kInnerRadius + height * kJackpotScale / 2 : kRadius - 0.8f * height);
    return icon;
}

std::string DailySpinSlice::getRewardText() const {
    const std::string quantity = std::to_string(_prize.quantity);
    const auto withQuantity = [&](const char* key) { return TextManager::getTextWithArgs(key, {quantity}); };
    if (_prize.type == "coins") return "+" + withQuantity("NotepadStarBurnerCoins");
    if (_prize.type == "energy") return withQuantity("ActionPlusEnergy");
    if (_prize.type == "xp") return withQuantity("NotifRewardXP");
    if (_prize.type.find("booster_") != std::string::npos) return withQuantity("NotifRewardBooster");
    if (_prize.type == "sticker_pack") {
        return "+" + (_prize.quantity == 1 ? TextManager::getText("CollectionStickerPacksNbOne") : withQuantity("CollectionStickerPacksNb"));
    }
    const std::string name = TextManager::getText(TextManager::toUpperCase(_prize.type) + "_TITLE");
    return name == TextManager::getText("DefaultText") ? "" : "+" + quantity + " " + name;
}

// --- the jackpot is won

void DailySpinSlice::startHighlight() {
    if (!_icon || _sparkles) return;
    if (auto* sparkles = ShineParticleEmitter::create(utils::getPvrPath(kDailySpinArt), "dailyspin_particle", 110, 110, 0.1f, 1)) {
        sparkles->setPosition(_icon->getPosition());
        sparkles->start();
        addChild(_sparkles = sparkles, 101);
    }
    pulseForever(_icon, 1, 1.2f, 0.4f, 0.6f);
    const ccColor4B plain{255, 255, 255, 255};
    _marks->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineIn::create(CCFlashAdvancedTintTo::create(0.4f, plain, {100, 100, 100, 0}, false)),
                           CCEaseSineIn::create(CCFlashAdvancedTintTo::create(0.6f, plain, {0, 0, 0, 0}, false)))));
}

void DailySpinSlice::stopHighlight() {
    if (!_icon) return;
    _icon->stopAllActions();
    _icon->setScale(_isJackpot ? kJackpotScale : 1);
    _marks->stopAllActions();
    CCFlashAdvancedTintTo::restoreShader(_marks);
    if (_sparkles) _sparkles->removeFromParent();
    _sparkles = nullptr;
}

}  // namespace vorlane
