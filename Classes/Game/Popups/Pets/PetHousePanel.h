#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Pet;
class PetDataItem;
class PetLoyaltyGauge;

// What the pet house tells of a pet: its name and level, how loyal it is, and what it brings. Its buttons explain that, lead to the pet's
// shop, and let it come along or stay.
class PetHousePanel : public CCNode {
public:
    struct Actions {
        std::function<void()> companion, shop;
    };
    static PetHousePanel* create(const Pet* pet, const PetDataItem* item, Actions actions);

    PetLoyaltyGauge* getLoyaltyGauge() const { return _loyalty; }

private:
    PetHousePanel(const Pet* pet, const PetDataItem* item, Actions actions) : _pet(pet), _item(item), _actions(std::move(actions)) {}
    void _build();
    void _buildAbilities();
    void _buildCompanionButton();
    void _addIconButton(const char* frame, const CCPoint& place, CCControlSelector action);
    void _onInfo();
    void _onShop(CCObject* sender, unsigned event) { _actions.shop(); }
    void _onCompanion(CCObject* sender, unsigned event) { _actions.companion(); }

    const Pet* const _pet;
    const PetDataItem* const _item;
    const Actions _actions;
    PetLoyaltyGauge* _loyalty = nullptr;
};

}  // namespace vorlane
