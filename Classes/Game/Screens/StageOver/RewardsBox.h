#pragma once

#include "Widget/TitleBox.h"

namespace vorlane {

class RewardItem;
struct HappyHourInfo;

// The experience and the coins that a scene pays, with the bonus of a happy hour.
class RewardsBox : public TitleBox {
public:
    static RewardsBox* create(int xp, int coins);

    void addCoinsItem(int coins, bool animated);  // in place of the old one; animated: a flash, then its bonus
    bool hasCoinsBonus() const;
    void playXpBonus();
    void finishBonus();                // of both, at once
    CCPoint getCoinsPosition() const;  // in the world

private:
    RewardItem* _addItem(const std::string& icon, const std::string& titleKey, int amount, const ccColor3B& color, const std::string& kind, float x);

    const HappyHourInfo* _happyHour = nullptr;
    RewardItem *_xpItem = nullptr, *_coinsItem = nullptr;
};

}  // namespace vorlane
