#pragma once

#include <string>

#include "Managers/Social/Friend.h"
#include "Managers/Social/Teammate.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// The player's friends in the social network, the players whom the game server names as teammates, and who of them, or of the city's
// characters, comes along into the next scene.
class FriendManager {
public:
    static FriendManager* getInstance();

    void loadFriends();                              // as last heard of
    void setFriends(CCArray* profiles);              // all of them
    Friend* getFriend(const std::string& id) const;  // or null

    void loadTeammates();                              // as last heard of
    void setTeammates(CCArray* teammates, bool save);  // dictionaries with an "id"; they are added to the others
    CCArray* getTeammateIds() const { return _records->allKeys(); }
    CCDictionary* getTeammatesDictionary() const { return _teammates; }    // by id
    CCDictionary* getTeammatesSaveDictionary() const { return _records; }  // the same, as the server told of them
    Teammate* getTeammate(const std::string& id) const;                    // or null
    void forgetTeammates();
    void clear();  // after a logout: nobody is known any more, nor in the files

    std::vector<std::string> listTeam() const;  // friends who are teammates, by their ids
    bool isTeamComplete() const { return static_cast<int>(listTeam().size()) == _friends->count(); }

    static Teammate* getPartner();  // the character who works with the player in this case
    // Never null: the partner, until the player chooses somebody else.
    Teammate* getCurrentTeammate();
    void setCurrentTeammate(Teammate* teammate) { _current = teammate; }

    static CCNode* createNpcAvatar(Npc* character, const CCSize& size, const std::string& backgroundFrame);
    static CCNode* createFramedAvatar(User* user, const CCSize& size, const std::string& backgroundFrame);  // the same for anybody

private:
    FriendManager();
    void _takeFriends(CCArray* profiles);
    void _add(CCDictionary* record);
    void _fetchPictures() const;
    bool _isCurrentHere() const;

    RefPtr<CCDictionary> _friends;
    RefPtr<CCDictionary> _records, _teammates;
    RefPtr<Teammate> _current;
};

}  // namespace vorlane
