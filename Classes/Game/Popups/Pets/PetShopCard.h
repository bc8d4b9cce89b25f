#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class Pet;

// A pet in its shop: picture, name, what it can bring, and a button with its price; for an adopted one the way to its house.
class PetShopCard : public CCNode {
public:
    static constexpr float kWidth = 480, kHeight = 980;

    static PetShopCard* create(const Pet* pet, std::function<void(const Pet*)> pressed);

private:
    PetShopCard(const Pet* pet, std::function<void(const Pet*)> pressed) : _pet(pet), _pressed(std::move(pressed)) {}
    void _buildPicture();
    void _buildAbilities();
    void _buildButton();
    void _onPressed(CCObject* sender, unsigned event) { _pressed(_pet); }

    const Pet* const _pet;
    const std::function<void(const Pet*)> _pressed;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
