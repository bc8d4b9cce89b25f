#pragma once

#include <string>

#include "Managers/Rewards/RewardItemData.h"
#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

constexpr const char* kDailySpinArt = "data/app/ui/popup/dailyspin/dailyspin_popup";

// A slice of the daily wheel with its prize. Stands upright on the middle of the wheel; the wheel turns it to its place.
class DailySpinSlice : public CCNodeRGBA {
public:
    static constexpr float kRadius = 486;

    // The first slice is the jackpot, which keeps its prize to itself.
    static DailySpinSlice* create(const RewardItemData& prize, int index, float angle);

    const RewardItemData& getPrize() const { return _prize; }
    bool isJackpot() const { return _isJackpot; }
    std::string getRewardText() const;  // "+50 coins"; "" when there is nothing to say
    CCSprite* createIcon() const;       // as it lies on the slice

    void startHighlight();
    void stopHighlight();

private:
    using TintNode = ShaderFlashTint<CCNodeRGBA>;

    DailySpinSlice(const RewardItemData& prize, bool isJackpot) : _prize(prize), _isJackpot(isJackpot) {}
    void _buildGround(int color, float angle);
    void _buildLights(float angle);
    void _buildQuantity();

    const RewardItemData _prize;
    const bool _isJackpot;
    CCSprite* _icon = nullptr;
    TintNode* _marks = nullptr;  // the quantity, or the lights of the jackpot
    CCNode* _sparkles = nullptr;
};

}  // namespace vorlane
