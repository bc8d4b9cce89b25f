#pragma once

#include "vorlane.h"

namespace vorlane {

class User;

// The catalogue of pets, and their pictures.
class PetManager {
public:
    static PetManager* getInstance() {
        static auto* manager = new PetManager;
        return manager;
    }

    CCNode* createUserPetNode(User* user) const { return nullptr; }  // the pet that the person has with them, or null

private:
    PetManager() = default;
};

}  // namespace vorlane
