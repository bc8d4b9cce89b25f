#pragma once

#include <string>

namespace vorlane {

// One reward or prize: what it gives ("coins", "energy", "food_1", "booster_2" ...) and how many.
struct RewardItemData {
    std::string type;
    int quantity = 0;
    int cost = 0;          // in stars, where it is bought
    int cardId = 0;        // of a lucky card
    bool granted = false;  // paid out, which happens once
};

}  // namespace vorlane
