#pragma once

#include <string>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// What a pet can bring from a scene. The better its skill at this level, the likelier.
struct PetReward {
    enum Kind { Coins = 0, Card = 1, Xp = 2, Energy = 3, Food0 = 4, Food1 = 5, Food2 = 6, Score = 7 };

    int kind = Coins;
    int quantity = 0;
    std::vector<int> skill;  // by level

    int getSkill(int level) const;
    std::string getText() const;  // "2 portions of chips"
    std::string getQuantityText() const;
    std::string getIcon() const;                    // a frame of the pet shop's sheet
    std::vector<RewardItemData> getPrizes() const;  // cards one by one; none for points
};

// An animal of the catalogue.
class Pet : public CCObject {
public:
    Pet(int id, CCDictionary* rules);

    int getId() const { return _id; }
    std::string getName() const;
    bool isDog() const { return _type == "dog"; }
    bool isCash() const { return _isCash; }  // sold by the store, else for coins
    int getPrice() const { return _price; }
    int getShop() const { return _shop; }
    int getOrder() const { return _order; }  // in its shop
    const std::vector<PetReward>& getRewards() const { return _rewards; }

    int getStage(int level) const;  // how far it has grown, from 1 on
    bool isEvolutionLevel(int level) const;
    int getLoyaltyForLevel(int level) const;                  // to reach the next one
    std::string getAbilityText(int reward, int level) const;  // how often it brings what; "" where there is no such reward
    void playSound() const;

private:
    const int _id;
    std::string _type;
    bool _isCash = false;
    int _price = 0, _shop = 0, _order = 0;
    std::vector<int> _loyalty, _evolution;
    std::vector<PetReward> _rewards;
};

}  // namespace vorlane
