#include "Screens/Map/MapPinPet.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Player/Player.h"
#include "Popups/Pets/PetShopPopup.h"
#include "Popups/Pets/petPopups.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

MapPinPet::MapPinPet(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, int medalsNeeded)
    : MapPin(screen, layers, point),
      _shop(shop),
      _medalsMissing(std::max(0, medalsNeeded - Player::getInstance()->getMedalCount(CurrentCity::getInstance()->getCityId(), false))) {}

MapPinPet* MapPinPet::create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, int medalsNeeded) {
    auto* pin = autoreleased(new MapPinPet(screen, layers, point, shop, medalsNeeded));
    pin->setPinSprite("map_pin_pet", {2, -8});
    if (pin->_medalsMissing > 0) pin->replacePiece(pin->_lock, "map_pin_pet_lock", kPinScale, point + CCPoint(44, 40));
    pin->setTouchEnabled(true);
    return pin;
}

void MapPinPet::onTapped() {
    if (_medalsMissing > 0) PetShopLockedPopup::create(_medalsMissing)->enqueue(Popup::kLast);
    else PetShopPopup::create(_shop)->enqueue(Popup::kLast);
}

}  // namespace vorlane
