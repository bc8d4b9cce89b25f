#include "Popups/Rewards/StarBurnerUsedPopup.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/starBurners.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

using starBurners::Family;

std::string getFrame(const std::string& type) {
    switch (starBurners::getFamily(type)) {
        case Family::Stickers: return "sqreward_stickers";
        case Family::Energy: return "sqreward_energy";
        case Family::Coins: return "sqreward_coin";
        default: return type == "food_0" ? "sqreward_juice" : type == "food_1" ? "sqreward_chips" : "sqreward_burger";
    }
}

std::string describe(const RewardItemData& prize) {
    const std::string quantity = std::to_string(prize.quantity);
    switch (starBurners::getFamily(prize.type)) {
        case Family::Food: {
            const std::string energy = std::to_string(FlashVars::getFoodEnergyWon(prize.type));
            return starBurners::getName(prize) + "\n" + TextManager::getTextWithArgs("BoughtRewardDescriptionFood", {energy});
        }
        case Family::Energy: return TextManager::getTextWithArgs("StarBurnerUsedEnergy", {quantity});
        case Family::Coins: return TextManager::getTextWithArgs("StarBurnerUsedCoins", {quantity});
        default: return starBurners::getName(prize);
    }
}

}  // namespace

StarBurnerUsedPopup* StarBurnerUsedPopup::create(const RewardItemData& prize) { return autoreleased(new StarBurnerUsedPopup(prize)); }

StarBurnerUsedPopup::StarBurnerUsedPopup(const RewardItemData& prize)
    : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _prize(prize) {}

void StarBurnerUsedPopup::buildContent() {
    addTitle(TextManager::getText("TitleYouGotAnExtra"));
    getTitle()->fitToWidth(CCSize(720, 9999));
    addIllustration(720, 512, 30);
    _picture = addPrize(getIllustration()->getFront(), getFrame(_prize.type));
    addDescription(describe(_prize), 860, 30);
    addButtons(nullptr, 0);
}

// --- on its way to the top bar

void StarBurnerUsedPopup::close() {
    if (!_isSent && _sendPrize()) return;
    ComposedPopup::close();
}

bool StarBurnerUsedPopup::_sendPrize() {
    const Family family = starBurners::getFamily(_prize.type);
    if (!_picture || (family != Family::Coins && family != Family::Energy)) return false;
    const bool isEnergy = family == Family::Energy;
    const CCPoint start = convertToNodeSpace(_picture->getParent()->convertToWorldSpace(_picture->getPosition()));
    _isSent = RewardFlight::start(isEnergy ? RewardFlight::Kind::Energy : RewardFlight::Kind::Coins,
                                  isEnergy ? std::clamp(_prize.quantity, 15, 35) : 20, this, start, [this] { close(); });
    if (_isSent) disableButtons();
    return _isSent;
}

}  // namespace vorlane
