#pragma once

#include "Effect/VRSpriteEmitter.h"
#include "Player/Player.h"
#include "TopBar/UITopBarCounter.h"

namespace vorlane {

class ShineParticleEmitter;
class UITopBar;

// The player's energy and the way to the food shop. Bonuses that raise its maximum make the gauge wider: energy above the usual maximum
// fills a second bar, which sparkles.
class UITopBarEnergyGauge : public UITopBarCounter, public PlayerEnergyGauge, public VRSpriteEmitterFactory, public VRSpriteEmitterDelegate {
public:
    static UITopBarEnergyGauge* create(UITopBar* owner);  // empty until build()
    ~UITopBarEnergyGauge() override;
    void build();
    static bool isEnhanced();  // there is a bonus

    void refresh(bool withText) override;
    void refreshText(bool animated) override;
    void blink() override;
    void playStarEffect(int count, const CCPoint& target);  // sends bolts to a place in the world

    void update(float dt) override;
    CCNode* createParticle(VRSpriteEmitter* emitter) override;
    void onEmitterFinished(VRSpriteEmitter* emitter) override;

private:
    void _measure(float buyButtonWidth);
    void _buildBars();
    void _buildExtraBar();
    void _showText();
    void _fillBars();  // as far as the energy goes
    void _showEnergy(float energy);
    void _updateSparkles(float energy);
    void _stopStars();
    void _onTap();

    UITopBar* _owner = nullptr;
    float _width = 0, _normalLength = 0, _extraLength = 0;
    CCScale9Sprite *_bar = nullptr, *_extraBar = nullptr;
    ShineParticleEmitter* _sparkles = nullptr;
    RefPtr<VRSpriteEmitter> _stars;

    int _builtMaximum = 0;
    float _shownEnergy = 0;
    float _animationStart = 0, _timeLeft = 0;
};

}  // namespace vorlane
