#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Pet;
class PetDataItem;
class Textfield;

// How much of the loyalty for the next level a pet has already.
class PetLoyaltyGauge : public CCNode {
public:
    static PetLoyaltyGauge* create(const Pet* pet, const PetDataItem* item);

    void playFill();  // from what it showed to what there is now; to its end when the pet has gained a level
    static constexpr float kFillTime = 0.5f;

    void update(float dt) override;

private:
    PetLoyaltyGauge(const Pet* pet, const PetDataItem* item);
    void _build();
    float _getShare() const;
    void _show(float share);
    void _showNumbers();

    const Pet* const _pet;
    const PetDataItem* const _item;
    const int _level;
    float _shown = 0, _goal = 0, _speed = 0;  // shares of the whole
    CCScale9Sprite* _bar = nullptr;
    Textfield* _numbers = nullptr;
};

}  // namespace vorlane
