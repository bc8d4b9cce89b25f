#pragma once

#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

class Teammate;

// The player's friends and teammates.
class FriendManager {
public:
    static FriendManager* getInstance();

    void setTeammates(CCArray* teammates, bool save) {}  // dictionaries with an "id"; they are added to the others
    CCArray* getTeammateIds() const { return CCArray::create(); }
    CCDictionary* getTeammatesSaveDictionary() const { return nullptr; }  // by id, or null
    // Who comes along into the next scene: somebody always does.
    Teammate* getCurrentTeammate();

private:
    FriendManager() = default;

    RefPtr<Teammate> _currentTeammate;
};

}  // namespace vorlane
