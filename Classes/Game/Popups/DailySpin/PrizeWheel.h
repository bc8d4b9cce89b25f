#pragma once

#include <string>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class DailySpinSlice;
class WheelPointer;

// A wheel of prizes below its pointer, with lamps between two rings of gold. Who owns it turns it. Angles are degrees, clockwise.
class PrizeWheel : public CCNode {
public:
    static constexpr float kRadius = 543;

    // The slices follow each other clockwise; the middle of the first one stands at its angle.
    static PrizeWheel* create(const std::vector<RewardItemData>& prizes, bool hasJackpot, float firstAngle, const std::string& clickSound);

    void turnTo(float angle, bool counterClockwise = false);  // the pointer follows
    void swingBack(float angle);                              // after the last slice was overshot
    void hidePointer();
    void setLampsRunning(bool running);  // else they glow together

    float getStep() const { return 360 / static_cast<float>(_slices.size()); }
    int getCount() const { return static_cast<int>(_slices.size()); }
    float getAngle() const;
    DailySpinSlice* getSlice(int index) const { return _slices[static_cast<std::size_t>(index)]; }
    WheelPointer* getPointer() const { return _pointer; }

    static CCPoint placeAt(float angle, float radius);

private:
    explicit PrizeWheel(float firstAngle) : _firstAngle(firstAngle) {}
    void _buildRim();
    void _buildSlices(const std::vector<RewardItemData>& prizes, bool hasJackpot);

    const float _firstAngle;
    std::vector<CCNode*> _lamps;  // groups that light up in turn
    CCNode* _disc = nullptr;      // what turns
    std::vector<DailySpinSlice*> _slices;
    CCSprite* _pointerGround = nullptr;
    WheelPointer* _pointer = nullptr;
};

}  // namespace vorlane
