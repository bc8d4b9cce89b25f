#pragma once

#include <functional>

#include "Managers/Shop/VideoAdHelper.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// One food of the pet house: what it brings, and how long the pet eats. One of them takes a video instead of time.
class PetFoodButton : public CCNode, public VideoAdDelegate {
public:
    static constexpr int kVideoFood = 1;

    static PetFoodButton* create(int foodId, CCDictionary* food, std::function<void(const PetFoodButton*)> chosen);

    int getFoodId() const { return _foodId; }
    int getLoyalty() const { return _loyalty; }
    int getTime() const { return _time; }  // seconds; 0: none
    void refresh(bool isPetEating);

    int getRewardedVideoKind() const override { return kPetFoodVideo; }
    void onVideoAdRewarded() override { _chosen(this); }
    void onVideoAdClosed() override;

private:
    PetFoodButton(int foodId, CCDictionary* food, std::function<void(const PetFoodButton*)> chosen);
    void _build();
    void _onPressed(CCObject* sender, unsigned event);

    const int _foodId, _loyalty, _time;
    const std::function<void(const PetFoodButton*)> _chosen;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
