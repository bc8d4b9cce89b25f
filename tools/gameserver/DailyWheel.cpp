/*
 * Keeps the count of days in a row and of turns for each player and lets dailySpin draw what a
 * turn wins. Each call goes through _update, which finds today's state, applies the call's change
 * and stores the result in the account if it differs. Players without an account take the same
 * path, but their state comes from the parameters and isn't stored. The replies are made from the
 * state after the change.
 */
#include "gameserver/DailyWheel.h"

#include <algorithm>
#include <string>
#include <utility>

#include "gameserver/calls.h"
#include "gameserver/dailySpin.h"

using nlohmann::json;

// --- a player's day

// A date that lies ahead is of a clock that was wrong, and counts as today's.
DailyWheel::Day DailyWheel::_findDay(const json& account, int64_t today) {
    const json stored = valueOf(account, "daily_bonus", json::object());
    const int64_t daysAgo = today - valueOf<int64_t>(stored, "date", 0);
    const Day last = {std::max(1, valueOf(stored, "day", 1)), valueOf(stored, "collected", 0) != 0, valueOf(stored, "daily_spin", 0)};
    // Already today's, so it stays as it is.
    if (daysAgo <= 0) return last;
    // The row goes on only if the last day was yesterday and its free turn was taken: day 3 then
    // becomes day 4. After a gap, or without that turn, it starts at 1 again. Either way the new
    // day has no turns yet.
    return {daysAgo == 1 && last.isFreeTurnTaken ? last.number + 1 : 1, false, 0};
}

// Who has no account counts for himself: his calls say which day in the row and which turn it is.
DailyWheel::Day DailyWheel::_update(const json& params, int64_t today, const std::function<void(Day&)>& change) const {
    const std::string id = valueOf(params, "fb_id", std::string());
    json account = id.empty() ? json::object() : _accounts.read(id);
    // The game counts the turn it is about to take, so a spin_count of 1 means that 0 were taken
    // before.
    Day day = id.empty() ? Day{numberOf(params, "device_day", 1), false, numberOf(params, "spin_count", 1) - 1} : _findDay(account, today);
    // May throw, as takePaidTurn does when no turns are left. Nothing has been written by then, so
    // the account stays as it was.
    if (change) change(day);
    json bonus = _describe(day);
    bonus["date"] = today;
    // The date is part of the comparison, so the first call of a new day is written even if the
    // rest is equal.
    if (id.empty() || valueOf(account, "daily_bonus", json::object()) == bonus) return day;
    account["daily_bonus"] = bonus;
    _accounts.write(id, account);
    return day;
}

json DailyWheel::_describe(const Day& day) { return {{"day", day.number}, {"collected", day.isFreeTurnTaken ? 1 : 0}, {"daily_spin", day.turns}}; }

json DailyWheel::_show(const Day& day) {
    return {{"refresh_wheel", 1}, {"daily_spin", day.turns}, {"max_spin", dailySpin::kMaxSpins}, {"spin_parts", dailySpin::listParts(day.number)}};
}

// --- calls

json DailyWheel::describe(const json& params, int64_t today) const { return _describe(_update(params, today)); }

json DailyWheel::join(const json& params, int64_t today) const {
    return _describe(_update(params, today, [&](Day& day) {
        // Takes the better of both sides, so joining twice changes nothing more. If the account
        // has 0 turns and the game says that the free one was taken, the result is 1 turn.
        day.number = std::max(day.number, valueOf(params, "day", 1));
        day.isFreeTurnTaken = day.isFreeTurnTaken || valueOf(params, "collected", 0) != 0;
        day.turns = std::max(day.turns, day.isFreeTurnTaken ? 1 : 0);
    }));
}

json DailyWheel::takeFreeTurn(const json& params, int64_t today, std::mt19937& chance) const {
    bool isNew = false;  // not had on another computer
    const Day day = _update(params, today, [&](Day& changed) {
        // Sets the flag and tells in one step whether it was unset, so that the turn is counted
        // once a day.
        isNew = !std::exchange(changed.isFreeTurnTaken, true);
        if (isNew) ++changed.turns;
    });
    // The free turn is gone: the reply shows the wheel but has no win in it.
    if (!isNew) return _show(day);
    json reply = dailySpin::turn(day.turns, day.number, chance);
    reply.update({{"day", day.number}, {"max_spin", dailySpin::kMaxSpins}, {"spin_parts", dailySpin::listParts(day.number)}});
    return reply;
}

json DailyWheel::takePaidTurn(const json& params, int64_t today, std::mt19937& chance) const {
    if (valueOf(params, "refresh_wheel", 0) != 0) return _show(_update(params, today));
    const Day day = _update(params, today, [](Day& changed) {
        // Counted before it is compared, so the turn that reaches kMaxSpins is still allowed and
        // the next one is refused.
        if (++changed.turns > dailySpin::kMaxSpins) throw Refused{"no_more_spins"};
    });
    return dailySpin::turn(day.turns, 1, chance);  // with the chances of a first day
}
