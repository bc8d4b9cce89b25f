#pragma once

#include "Player/User.h"

namespace vorlane {

// Somebody whom the player knows in the social network.
class Friend : public User {
public:
    static Friend* create(CCDictionary* profile);
    static Friend* createUnknown(const std::string& id);  // until the network has said who it is

private:
    Friend() = default;
};

}  // namespace vorlane
