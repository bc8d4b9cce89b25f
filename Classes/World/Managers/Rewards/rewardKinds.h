#pragma once

#include <string>

#include "Managers/Rewards/RewardItemData.h"

// What kinds of rewards there are, how they are called, and what they give. A new kind is a new row in the table of the source, and a picture
// of its type wherever it can be won: sqreward_TYPE for the popups that tell of it, dailyspin_TYPE for the wheels, notepad_prize_TYPE and
// startelite_TYPE for what left stars buy, lucky_card_reward_TYPE.
namespace vorlane {

bool isRewardKnown(const std::string& type);
bool canBeGiven(const RewardItemData& reward);             // of a known kind, and in a number that can be meant
std::string getRewardType(int number);                     // by its number on the game server; "" for an unknown one
std::string describeReward(const RewardItemData& reward);  // "3 sticker packs"; "" for an unknown kind

// To the player. Nothing for an unknown kind. Notes which lucky card it was. The top bar shows it at once, or when it has flown there.
void giveReward(RewardItemData& reward, bool isShownAtOnce = true);

}  // namespace vorlane
