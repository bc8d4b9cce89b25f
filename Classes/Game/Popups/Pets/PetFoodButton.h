#pragma once

#include <functional>
#include <string>

#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class PetDataItem;

// One food on the shelf of the pet house, with its button below. Some keeps the pet busy for a time; one takes a video instead, and one
// is sold by the store: both are eaten at once.
class PetFoodButton : public CCNode, public VideoAdDelegate, public PurchaseRequestDelegate {
public:
    enum Kind { Timed, Bought, Video };

    // Told of what the player does with it.
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void onFoodChosen(const PetFoodButton* food) = 0;  // a bought one has been eaten already
        virtual void onFoodPending() = 0;                          // the store or a video has the word
        virtual void onFoodRefused() = 0;                          // and nothing came of it
    };

    static PetFoodButton* create(int foodId, CCDictionary* food, const PetDataItem* pet, Delegate* delegate);
    ~PetFoodButton() override;

    int getFoodId() const { return _foodId; }
    Kind getKind() const { return _kind; }
    int getLoyalty() const { return _loyalty; }
    int getTime() const { return _time; }  // seconds; 0: none
    void refresh();                        // a pet eats one thing at a time

    void onPurchaseResult(bool success) override;
    int getRewardedVideoKind() const override { return kPetFoodVideo; }
    void onVideoAdRewarded() override;
    void onVideoAdClosed() override;

private:
    PetFoodButton(int foodId, CCDictionary* food, const PetDataItem* pet, Delegate* delegate);
    void _build();
    std::string _getPriceText() const;
    void _onPressed();

    const int _foodId;
    const Kind _kind;
    const int _loyalty, _time;
    const PetDataItem* const _pet;
    Delegate* const _delegate;
    ControlButton* _button = nullptr;
    bool _isBuying = false, _isRewarded = false;
};

}  // namespace vorlane
