/*
 * Chooses and builds the popup for a single reward. Types that start with "item_" are handed to
 * another popup, and a reward that can't be given yields null, so callers have to check the
 * result.
 */
#include "Popups/Rewards/SQRewardPopup.h"

#include "Case/CurrentCity.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Popups/Avatar/NewAvatarItemPopup.h"
#include "Text/TextManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Searching from position 0 backwards can match only at the start of the type, so "food_" counts
// as a prefix and not somewhere in the middle.
ccColor3B getTextColor(const std::string& type) {
    const bool isFood = type.rfind("food_", 0) == 0 || type == "completemeal";
    return isFood ? ccColor3B{216, 111, 38} : type == "xp" ? ccColor3B{22, 154, 244} : ccColor3B{244, 179, 15};
}

}  // namespace

Popup* SQRewardPopup::create(const RewardItemData& reward) {
    if (reward.type.rfind("item_", 0) == 0) return NewAvatarItemPopup::create(reward, CurrentCity::getInstance()->isCurrentCaseElite());
    return canBeGiven(reward) ? autoreleased(new SQRewardPopup(reward)) : nullptr;
}

SQRewardPopup::SQRewardPopup(const RewardItemData& reward) : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _reward(reward) {}

void SQRewardPopup::buildContent() {
    addTitle(TextManager::getText("TitleNewReward"));
    getTitle()->fitToWidth(CCSize(isRussianLanguage() ? 700 : 720, 9999));
    addIllustration(720, 512, 10);
    addPrize(getIllustration()->getFront(), _reward.type);
    const std::string text = describeReward(_reward);
    addDescription(text, 880, 20);
    // Gets the same string as the description, so the colour is meant for all of it.
    getDescription()->setTextColor(text, getTextColor(_reward.type));
    addButtons(nullptr, 0);
}

}  // namespace vorlane
