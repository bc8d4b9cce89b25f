#pragma once

#include <map>
#include <optional>
#include <vector>

#include "Managers/Pets/Pet.h"

namespace vorlane {

class PetDataItem;
class User;

// The catalogue of pets, which the rules give, and their pictures.
class PetManager {
public:
    static PetManager* getInstance();
    void loadPets();

    Pet* getPet(int id) const;    // or null, as the next one
    Pet* getEquippedPet() const;  // the one that comes along into scenes
    std::vector<Pet*> getPetsOfShop(int shop) const;
    // What the pet that came along has found in a scene. Less is left where all stars were won before.
    std::optional<PetReward> drawReward(bool hasAllStars) const;

    // --- food from the store is for the pet that was served last, else for the one that comes along, else for any that can still grow
    void setServedPet(int id) { _servedPet = id; }
    bool canEatBoughtFood() const { return _findEater() != nullptr; }
    void eatBoughtFood(int loyalty);

    // As large as the animal has grown, and it blinks; a plain picture for one that is unknown.
    CCNode* createPetNode(int id, int level) const;
    CCNode* createUserPetNode(User* user) const;  // the pet that the person has with them, or null

private:
    PetManager() = default;
    PetDataItem* _findEater() const;

    int _servedPet = 0;
    std::map<int, RefPtr<Pet>> _pets;
};

}  // namespace vorlane
