#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Effect/VRSpriteEmitter.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class UITopBarCounter;

// Coins, energy or experience that fly from where they were won to their counter in the top bar, which then shows them.
class RewardFlight : public CCNode, public VRSpriteEmitterFactory, public VRSpriteEmitterDelegate {
public:
    enum class Kind { Coins, Energy, Xp };
    static std::optional<Kind> findKind(const std::string& rewardType);  // none for what has no counter

    // As a child of the container; null, and no call, without that counter.
    static RewardFlight* start(Kind kind, int count, CCNode* container, const CCPoint& from, std::function<void()> arrived);
    // Coins that fly the other way: the player pays.
    static RewardFlight* startPayment(int count, CCNode* container, const CCPoint& to, std::function<void()> arrived);
    ~RewardFlight() override;

    CCNode* createParticle(VRSpriteEmitter* emitter) override;
    void onParticleRemoved(VRSpriteEmitter* emitter) override;
    void onEmitterFinished(VRSpriteEmitter* emitter) override;

private:
    RewardFlight(Kind kind, std::function<void()> arrived) : _kind(kind), _arrived(std::move(arrived)) {}
    static RewardFlight* _start(Kind kind, int count, CCNode* container, const CCPoint& place, bool isPayment, std::function<void()> arrived);
    static UITopBarCounter* _findCounter(Kind kind);

    const Kind _kind;
    std::function<void()> _arrived;
    RefPtr<VRSpriteEmitter> _emitter;
};

}  // namespace vorlane
