/*
 * Shows one prize and puts a flight to a counter between the wish to close and the closing itself.
 * The first close() tries to start the flight and then leaves the popup open; the flight's
 * callback calls close() again, which now goes through. A prize without a counter, or a flight
 * that doesn't start, closes the popup at once.
 */
#include "Popups/Rewards/StarBurnerUsedPopup.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

StarBurnerUsedPopup* StarBurnerUsedPopup::create(const RewardItemData& prize) { return autoreleased(new StarBurnerUsedPopup(prize)); }

StarBurnerUsedPopup::StarBurnerUsedPopup(const RewardItemData& prize)
    : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _prize(prize) {}

void StarBurnerUsedPopup::buildContent() {
    addTitle(TextManager::getText("TitleYouGotAnExtra"));
    getTitle()->fitToWidth(CCSize(720, 9999));
    addIllustration(720, 512, 30);
    _picture = addPrize(getIllustration()->getFront(), _prize.type);
    const int energy = FlashVars::getFoodEnergyWon(_prize.type);
    // Stays empty when the type brings no energy, so other prizes get the plain description.
    const std::string use = energy > 0 ? "\n" + TextManager::getTextWithArgs("BoughtRewardDescriptionFood", {std::to_string(energy)}) : "";
    addDescription(describeReward(_prize) + use, 860, 30);
    addButtons(nullptr, 0);
}

// --- on its way to the top bar

void StarBurnerUsedPopup::close() {
    if (!_isSent && _sendPrize()) return;
    ComposedPopup::close();
}

bool StarBurnerUsedPopup::_sendPrize() {
    const auto kind = RewardFlight::findKind(_prize.type);
    if (!_picture || !kind) return false;
    // The picture's position counts in its parent's space, so it goes through world space into
    // that of the popup.
    const CCPoint start = convertToNodeSpace(_picture->getParent()->convertToWorldSpace(_picture->getPosition()));
    // An energy prize of 8 sends 15 pieces, one of 20 sends 20 and one of 100 sends 35. Other
    // kinds send 20 whatever the quantity.
    const int count = kind == RewardFlight::Kind::Energy ? std::clamp(_prize.quantity, 15, 35) : 20;
    _isSent = RewardFlight::start(*kind, count, this, start, [this] { close(); });
    if (_isSent) disableButtons();
    return _isSent;
}

}  // namespace vorlane
