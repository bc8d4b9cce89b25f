#pragma once

#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

// The player's friends and teammates.
class FriendManager {
public:
    static FriendManager* getInstance() {
        static auto* manager = new FriendManager;
        return manager;
    }

    void setTeammates(CCArray* teammates, bool save) {}  // dictionaries with an "id"; they are added to the others
    CCArray* getTeammateIds() const { return CCArray::create(); }
    CCDictionary* getTeammatesSaveDictionary() const { return nullptr; }  // by id, or null

private:
    FriendManager() = default;
};

}  // namespace vorlane
