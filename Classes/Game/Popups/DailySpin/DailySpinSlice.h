#pragma once

#include <string>

#include "Managers/Rewards/RewardItemData.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

constexpr const char* kDailySpinArt = "data/app/ui/popup/dailyspin/dailyspin_popup";

// A slice of a prize wheel with its prize. Stands upright on the middle of the wheel, which turns it to its place.
class DailySpinSlice : public CCNode {
public:
    // The jackpot keeps its prize to itself; a quantity of 0 isn't written.
    static DailySpinSlice* create(const RewardItemData& prize, int index, float angle, bool isJackpot);

    const RewardItemData& getPrize() const { return _prize; }
    bool isJackpot() const { return _isJackpot; }
    CCSprite* createIcon() const;  // as it lies on the slice
    CCSprite* getIcon() const { return _icon; }

    void startHighlight();
    void stopHighlight();

private:
    DailySpinSlice(const RewardItemData& prize, bool isJackpot) : _prize(prize), _isJackpot(isJackpot) {}

    const RewardItemData _prize;
    const bool _isJackpot;
    CCSprite* _icon = nullptr;
    CCNode* _sparkles = nullptr;
};

}  // namespace vorlane
