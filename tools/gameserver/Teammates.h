#pragma once

#include <cstdint>

#include "gameserver/Accounts.h"

// What the players of this server have of each other: everybody who has left the tutorial is a teammate of all others, with scores, and
// with gifts for whoever opens a link that somebody shared.
class Teammates {
public:
    using json = nlohmann::json;
    explicit Teammates(const Accounts& accounts) : _accounts(accounts) {}

    json introduce(const json& params) const;  // the player, by his profile; answers those of all others
    json list(const json& params) const;
    json listScores(const json& params) const;  // of one case: by scene, then by player

    json issueGifts(const json& params) const;  // keys for links
    json openGift(const json& params, int64_t today) const;

private:
    const Accounts& _accounts;
};
