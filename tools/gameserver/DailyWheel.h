#pragma once

#include <functional>
#include <random>

#include "gameserver/Accounts.h"

// The daily wheel of each player: a free turn a day, and more for videos. What lies on it, and what a turn wins, is up to dailySpin. Days are
// those of UTC, since 1970.
class DailyWheel {
public:
    using json = nlohmann::json;
    explicit DailyWheel(const Accounts& accounts) : _accounts(accounts) {}

    json describe(const json& params, int64_t today) const;
    json join(const json& params, int64_t today) const;  // at a login: what the player has turned without the account joins what it has had
    json takeFreeTurn(const json& params, int64_t today, std::mt19937& chance) const;
    json takePaidTurn(const json& params, int64_t today, std::mt19937& chance) const;  // or just shows the wheel

private:
    struct Day {
        int number;  // in a row
        bool isFreeTurnTaken;
        int turns;  // the free one included
    };
    static Day _findDay(const json& account, int64_t today);
    static json _describe(const Day& day);
    static json _show(const Day& day);
    // Today's, after the change if there is one. The account keeps it when it has another.
    Day _update(const json& params, int64_t today, const std::function<void(Day&)>& change = nullptr) const;

    const Accounts& _accounts;
};
