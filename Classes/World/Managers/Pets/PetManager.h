#pragma once

#include <map>
#include <optional>
#include <vector>

#include "Managers/Pets/Pet.h"

namespace vorlane {

class User;

// The catalogue of pets, which the rules give, and their pictures.
class PetManager {
public:
    static PetManager* getInstance();
    void loadPets();

    Pet* getPet(int id) const;       // or null, as the next one
    Pet* getEquippedPet() const;     // the one that comes along into scenes
    std::vector<Pet*> getPetsOfShop(int shop) const;
    // What the pet that came along has found in a scene. Less is left where all stars were won before.
    std::optional<PetReward> drawReward(bool hasAllStars) const;

    CCNode* createPetNode(int id, int level) const;  // as large as the animal has grown; a plain picture for one that is unknown
    CCNode* createUserPetNode(User* user) const;     // the pet that the person has with them, or null

private:
    PetManager() = default;

    std::map<int, RefPtr<Pet>> _pets;
};

}  // namespace vorlane
