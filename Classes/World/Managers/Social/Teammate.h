#pragma once

#include "Case/Npc.h"
#include "Player/User.h"

namespace vorlane {

// Whoever comes along into a scene and gives hints there: a character of the city, or another player.
class Teammate : public User {
public:
    static Teammate* create(CCDictionary* record);  // another player, as the game server tells of them
    static Teammate* createNpc(Npc* character);

    bool isNpc() const { return _character != nullptr; }
    Npc* getNpc() const { return _character; }  // null for another player
    int getHints() const { return _hints; }     // at least 1
    bool hasAllHints() const { return _hints == kMaxHints; }
    int getCurrentCase() const { return _currentCase; }
    int getPetId() const { return _petId; }  // 0: none
    int getPetLevel() const { return _petLevel; }

    void setData(CCDictionary* record) override;
    void setPerson(const User& person);  // the name and the picture
    std::string getFirstName() const override;
    std::string getName() const override;
    CCNode* createAvatar(bool mipmap, bool withPet = false, const CCPoint& petOffset = {}) override;

private:
    static constexpr int kMaxHints = 5;

    RefPtr<Npc> _character;
    int _hints = 1;
    int _currentCase = 0;
    int _petId = 0, _petLevel = 0;
};

}  // namespace vorlane
