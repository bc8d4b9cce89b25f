#pragma once

#include <string>
#include <vector>

#include "gameserver/Accounts.h"

// What the players of this server have of each other: everybody who has left the tutorial is a teammate of all others, with scores.
// Residents join one after the other.
class Teammates {
public:
    using json = nlohmann::json;
    explicit Teammates(const Accounts& accounts) : _accounts(accounts) {}

    json introduce(const json& params) const;  // the player, by his profile; answers those of all others
    json findOnlyPlayer() const;               // the profile of who has logged in here; empty when nobody has, or several have
    json list(const json& params) const;
    json listScores(const json& params) const;  // of one case: by scene, then by player

    json invite(const json& params) const;  // the next resident, who joins at once

private:
    std::vector<std::string> _listResidents() const;  // their ids, in order
    std::vector<json> _readTeam(const std::string& id) const;

    const Accounts& _accounts;
};
