#include "Popups/Rewards/SQRewardPopup.h"

#include "Case/CurrentCity.h"
#include "Popups/Avatar/NewAvatarItemPopup.h"
#include "Text/TextManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

struct Look {
    const char *type, *frame, *nameKey;
    ccColor3B color;
};
constexpr ccColor3B kFood{216, 111, 38};
constexpr Look kLooks[] = {
    {"food_0", "sqreward_juice", "Food0Title", kFood},
    {"food_1", "sqreward_chips", "Food1Title", kFood},
    {"food_2", "sqreward_burger", "Food2Title", kFood},
    {"coins", "sqreward_coin", "RewardCoins", {244, 179, 15}},
    {"xp", "sqreward_xp", "RewardXp", {22, 154, 244}},
    {"energy", "sqreward_energy", "RewardEnergy", {244, 179, 15}},
    {"sticker_pack", "sqreward_stickers", "RewardStickerPack", {244, 179, 15}},
    {"lucky_card", "sqreward_lucky_card", "LUCKY_CARD_TITLE", {244, 179, 15}},
    {"completemeal", "sqreward_completemeal", "COMPLETEMEAL_TITLE", kFood},
    {"booster_1", "sqreward_booster_1", "BoosterTitle0", {244, 179, 15}},
    {"booster_2", "sqreward_booster_2", "BoosterTitle1", {244, 179, 15}},
    {"booster_3", "sqreward_booster_3", "BoosterTitle2", {244, 179, 15}},
};

const Look* findLook(const std::string& type) {
    for (const Look& look : kLooks) {
        if (type == look.type) return &look;
    }
    return nullptr;
}

}  // namespace

Popup* SQRewardPopup::create(const RewardItemData& reward) {
    if (reward.type.rfind("item_", 0) == 0) return NewAvatarItemPopup::create(reward, CurrentCity::getInstance()->isCurrentCaseElite());
    return autoreleased(new SQRewardPopup(reward));
}

SQRewardPopup::SQRewardPopup(const RewardItemData& reward) : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _reward(reward) {}

void SQRewardPopup::buildContent() {
    const Look* look = findLook(_reward.type);
    addTitle(TextManager::getText("TitleNewReward"));
    getTitle()->fitToWidth(CCSize(isRussianLanguage() ? 700 : 720, 9999));
    addIllustration(720, 512, 10);
    if (look) addPrize(getIllustration()->getFront(), look->frame);

    const std::string name = look ? TextManager::getText(look->nameKey) : _reward.type;
    addDescription(name + " x " + std::to_string(_reward.quantity), 880, 20);
    if (look) getDescription()->setTextColor(name, look->color);
    addButtons(nullptr, 0);
}

}  // namespace vorlane
