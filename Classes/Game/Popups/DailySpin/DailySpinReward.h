#pragma once

#include <functional>

#include "Effect/VRSpriteEmitter.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class DailySpinSlice;

// Presents what the daily wheel has brought: it jumps off its slice into the light, then flies to its counter, or into a gift that flies
// away. Stands on the middle of the wheel and removes itself.
class DailySpinReward : public CCNode, public VRSpriteEmitterFactory, public VRSpriteEmitterDelegate {
public:
    // The player gets the prize while it is shown; the last call is the end.
    static DailySpinReward* create(const DailySpinSlice& slice, std::function<void()> give, std::function<void()> ended);
    ~DailySpinReward() override;

    CCNode* createParticle(VRSpriteEmitter* emitter) override;
    void onEmitterFinished(VRSpriteEmitter* emitter) override;

private:
    DailySpinReward(std::function<void()> give, std::function<void()> ended) : _give(std::move(give)), _ended(std::move(ended)) {}
    void _build(const DailySpinSlice& slice);
    void _addLight();
    void _addFilm(const char* name, const CCPoint& place, float scale);
    void _addName(const std::string& name);
    void _jumpOut(float scale);
    void _onGiven();
    void _flyAsOne();
    void _flyInParts();
    void _sendGiftOff();
    void _end();
    CCPoint _getGoal() const;

    std::function<void()> _give, _ended;
    std::string _type, _particleFrame;
    int _quantity = 0;
    CCSprite* _icon = nullptr;
    CCSprite* _shine = nullptr;
    CCNode* _gift = nullptr;  // for what has no counter
    RefPtr<VRSpriteEmitter> _flight;
};

}  // namespace vorlane
