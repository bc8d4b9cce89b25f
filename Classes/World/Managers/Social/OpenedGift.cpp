/*
 * Turns a gift opened through a link into a reward for the player and into a text that the news
 * can keep. Taking a gift files it as news within one common save: off the wheel it is granted
 * first and the news tell the outcome, while on the wheel it is filed as it came. The text is
 * JSON, and writing and reading must use the same keys, so a new field has to be added to both.
 */
#include "Managers/Social/OpenedGift.h"

#include "Content/FlashVars.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

RewardItemData OpenedGift::getReward() const {
    RewardItemData reward = FlashVars::makeRewardItem(getRewardType(type), quantity);
    reward.cardId = luckyCardId;
    return reward;
}

void OpenedGift::take() const {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        player->addNews({News::kGift, 0, 0, (isOnWheel ? *this : _grant()).toText()});
        player->saveGameState();
    });
}

// What came of it.
OpenedGift OpenedGift::_grant() const {
    // The outcome goes into a copy, and the opened gift itself stays as it was.
    OpenedGift granted = *this;
    RewardItemData reward = getReward();
    // An error of the server is kept as it is. A gift that can't be given gets one here, and then
    // brings neither a reward nor progress for a trophy, since isFromFriend() wants an empty
    // error.
    if (error.empty() && !canBeGiven(reward)) granted.error = "UNKNOWN";
    if (granted.error.empty()) Player::getInstance()->grantReward(&reward);
    if (granted.isFromFriend()) TrophyManager::getInstance()->onCelebrationReward(reward.type);
    // If nothing was granted, this is still the card that getReward() took from the gift.
    granted.luckyCardId = reward.cardId;  // the one that was drawn
    return granted;
}

std::string OpenedGift::toText() const {
    CCDictionary* record = CCDictionary::create();
    putText(record, "error", error);
    putText(record, "sender", senderId);
    putInt(record, "type", type);
    putInt(record, "quantity", quantity);
    putInt(record, "claimed_today", claimedToday);
    putInt(record, "max_per_day", maxPerDay);
    putInt(record, "lucky_card_id", luckyCardId);
    putBool(record, "fanpage", isFromFanPage);
    putText(record, "thanks_key", thanksKey);
    putBool(record, "on_wheel", isOnWheel);
    CCArray* prizes = CCArray::create();
    // A CCArray holds only objects, so each number is wrapped in one.
    for (const int prize : wheelPrizes) prizes->addObject(CCInteger::create(prize));
    record->setObject(prizes, "wheel_prizes");
    return CCJSONConverter::sharedConverter()->stringFromDictionary(record);
}

OpenedGift OpenedGift::fromText(const std::string& text) {
    CCDictionary* record = CCJSONConverter::sharedConverter()->dictionaryFromString(text);
    OpenedGift gift;
    gift.error = utils::getStringForKey(record, "error");
    gift.senderId = utils::getStringForKey(record, "sender");
    gift.type = utils::parseIntForKey(record, "type");
    gift.quantity = utils::parseIntForKey(record, "quantity");
    gift.claimedToday = utils::parseIntForKey(record, "claimed_today");
    gift.maxPerDay = utils::parseIntForKey(record, "max_per_day");
    gift.luckyCardId = utils::parseIntForKey(record, "lucky_card_id");
    gift.isFromFanPage = utils::getBoolForKey(record, "fanpage");
    gift.thanksKey = utils::getStringForKey(record, "thanks_key");
    gift.isOnWheel = utils::getBoolForKey(record, "on_wheel");
    gift.wheelPrizes = utils::readInts(utils::getArrayForKey(record, "wheel_prizes"));
    return gift;
}

}  // namespace vorlane
