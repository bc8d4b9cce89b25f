// The player's pets. Without any there is no record of them.

#include "Managers/Pets/PetData.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

// Fills and queries the player's PetData, which stays null until pets are loaded or the first
// adoption is tried. Queries pass through to it and answer null, 0, false or -1 while it is
// missing. Adopting, equipping, unequipping and feeding change it first and then save the game
// state. A level gained by feeding also becomes news.
void Player::setPets(CCDictionary* pets) {
    if (!pets) {
        _pets = nullptr;
        return;
    }
    if (_pets) _pets->initWithDictionary(pets);
    else _pets = PetData::createWithDictionary(pets);
    TrophyManager::getInstance()->checkUnlocks();
}

PetDataItem* Player::getEquippedPet() const { return _pets ? _pets->getEquippedItem() : nullptr; }

int Player::getEquippedPetId() const {
    const PetDataItem* pet = getEquippedPet();
    return pet ? pet->getId() : -1;
}

int Player::getEquippedPetLevel() const {
    const PetDataItem* pet = getEquippedPet();
    return pet ? pet->getLevel() : -1;
}

PetDataItem* Player::getPet(int petId) const { return _pets ? _pets->getItem(petId) : nullptr; }
CCArray* Player::getAdoptedPets() const { return _pets ? _pets->getAdoptedItems() : nullptr; }
int Player::getAdoptedPetCount() const { return _pets ? _pets->getAdoptedItems()->count() : 0; }
int Player::getHungryPetsCount() const { return _pets ? _pets->countHungry() : 0; }
bool Player::hasPet(int petId) const { return getPet(petId) != nullptr; }
bool Player::isPetEquipped(int petId) const { return _pets && _pets->isEquipped(petId); }

void Player::adoptPet(int petId) {
    if (!_pets) _pets = PetData::create();
    // A refused adoption ends here, without a save and without counting as progress.
    if (!_pets->adopt(petId)) return;
    hasProgressed = true;
    saveGameState();
}

void Player::equipPet(int petId) {
    if (_pets && _pets->equip(petId)) saveGameState();
}

void Player::unequipPet() {
    // An equipped pet implies that _pets exists, so the call below needs no check of its own.
    if (!getEquippedPet()) return;
    _pets->unequip();
    saveGameState();
}

bool Player::addPetLoyalty(int petId, int points) {
    if (!hasPet(petId)) return false;
    // hasPet has already proved that _pets is set. Points that bring no new level are saved as
    // well.
    const bool grown = _pets->feed(petId, points);
    if (grown) _addPetNews(*getPet(petId));
    saveGameState();
    return grown;
}

void Player::_addPetNews(const PetDataItem& grown) {
    const Pet* pet = PetManager::getInstance()->getPet(grown.getId());
    const std::string id = std::to_string(grown.getId());
    addNews({News::kPetLevel, 0, grown.getLevel(), id});
    // A level that is also an evolution gives two news, with the plain level first.
    if (pet && pet->isEvolutionLevel(grown.getLevel())) addNews({News::kPetEvolution, 0, grown.getLevel(), id});
}

}  // namespace vorlane
