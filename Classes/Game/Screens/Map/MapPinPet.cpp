/*
 * Shows a pet shop with the medals it needs and a lock while it is closed. Needed and won medals
 * are read once in the constructor, so medals won later only count on a new pin. Taps go to the
 * screen, for locked shops too.
 */
#include "Screens/Map/MapPinPet.h"

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/FlashVars.h"
#include "Player/Player.h"
#include "Screens/Map/MapScreen.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

MapPinPet::MapPinPet(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop)
    : MapPin(screen, layers, point),
      _shop(shop),
      _needed(utils::getIntForKey(FlashVars::getRuleDictionary("pet_shops"), std::to_string(shop))),
      _won(Player::getInstance()->getMedalCount(CurrentCity::getInstance()->getCityId(), false)) {}

MapPinPet* MapPinPet::create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, bool locked) {
    auto* pin = autoreleased(new MapPinPet(screen, layers, point, shop));
    pin->setPinSprite("map_pin_pet", {2, -8});
    // The lock also appears when the medals suffice but the opening is still to be played;
    // playUnlock() then removes it.
    if (locked || pin->getMedalsMissing() > 0) pin->replacePiece(pin->_lock, "map_pin_pet_lock", kPinScale, point + CCPoint(56, 106));
    // The count is capped: 7 medals won with 5 needed show as 5/5, while 3 show as 3/5.
    pin->_medals.show(layers, "map_pin_pet", "_medal_ico", point + CCPoint(-92, 50) * 0.85f, std::min(pin->_won, pin->_needed), pin->_needed);
    pin->setTouchEnabled(true);
    return pin;
}

int MapPinPet::getDistrictId() const { return CurrentCity::getInstance()->getCity().getDistrictOfPetShop(_shop)->getId(); }

void MapPinPet::setFaceVisible(bool visible) {
    if (_lock) _lock->setVisible(visible);
}

void MapPinPet::playUnlock() {
    if (!_lock) return;
    // If the film can't be loaded, the lock still goes.
    if (GAFAsset* asset = GAFAsset::create("data/app/ui/map/AnimationPinDogShop.gaf")) {
        GAFAnimatedObject* film = asset->createObjectAndRun(false);
        film->setScale(0.3f);
        // Takes its place from the lock, so this must come before the lock is removed.
        film->setPosition(_lock->getPosition() + CCPoint(-3, 2));
        getLayers().overlay->addChild(film);
    }
    replacePiece(_lock, "");
}

void MapPinPet::onTapped() { getScreen()->onPetShopPinTapped(this); }

}  // namespace vorlane
