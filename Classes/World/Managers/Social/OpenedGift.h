#pragma once

#include <string>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

// What came of a link with a gift that the player has opened.
struct OpenedGift {
    std::string error;  // of the game server; "" when the gift is the player's
    std::string senderId;
    int type = -1;  // as links and the server number them
    int quantity = 0;
    int claimedToday = 0, maxPerDay = 0;
    int luckyCardId = -1;
    bool isFromFanPage = false;
    std::string thanksKey;         // goes back with a card
    bool isOnWheel = false;        // to be shown as the prize of a wheel of fortune
    std::vector<int> wheelPrizes;  // what else is on it

    bool isFromFriend() const { return error.empty() && !isFromFanPage; }
    RewardItemData getReward() const;
    void take() const;  // the player has it, unless he is to win it on its wheel, and it becomes news, as a refusal does; saves

    // As news keep it.
    std::string toText() const;
    static OpenedGift fromText(const std::string& text);

private:
    OpenedGift _grant() const;
};

}  // namespace vorlane
