/*
 * Lets players meet: a first login stores the profile and a starting team, each invitation adds
 * one resident to that team, and the lists of teammates and scores go through one filter,
 * _readTeam. An account with "answers" is a resident's. One without a team list isn't filtered by
 * team, so it gets all residents. Nothing is kept here between calls; the accounts are read anew.
 */
#include "gameserver/Teammates.h"

#include <algorithm>

#include "gameserver/calls.h"

namespace {

using nlohmann::json;

constexpr int kMostHints = 5;
constexpr char kTeam[] = "team";  // residents on it, by their ids

// Answers a reference into the object given, or to one shared empty object, so that calls can be
// nested without checks. The object has to outlive the reference.
const json& partOf(const json& object, const char* key) {
    static const json nothing = json::object();
    const auto found = object.find(key);
    return found != object.end() && found->is_object() ? *found : nothing;
}

json describe(const json& account) {
    const json& state = partOf(account, "game_state");
    json player = partOf(account, "profile");
    // The case is at least 1. Rank 0 gives 1 hint, rank 4 and those above it give 5.
    player.update({{"id", account["id"]},
                   {"current_case", std::max(1, valueOf(state, "current_case", 1))},
                   {"hints", std::min(kMostHints, 1 + valueOf(state, "rank", 0))}});
    if (state.contains("avatar")) player["avatar"] = state["avatar"];
    const json& pets = partOf(state, "pets");
    const int pet = valueOf(pets, "equipped", 0);
    if (pet > 0) {
        player["pet_id"] = pet;
        player["pet_level"] = valueOf(partOf(partOf(pets, "adopted"), std::to_string(pet).c_str()), "level", 1);
    }
    return player;
}

}  // namespace

// Whoever comes for the first time has two of the residents on his team. For earlier players all of them are.
json Teammates::introduce(const json& params) const {
    constexpr std::size_t kFirstTeam = 2;
    const std::string id = valueOf(params, "fb_id", std::string());
    if (id.empty()) throw Refused{"missing_parameter"};
    json account = _accounts.read(id), people = json::array();
    // The profile is stored below, even an empty one, so only a first visit lacks it. An earlier
    // account without a team stays without.
    if (!account.contains("profile")) {
        std::vector<std::string> residents = _listResidents();
        // Without the minimum, a server with fewer than two residents would get empty ids on the
        // team.
        residents.resize(std::min(residents.size(), kFirstTeam));
        account[kTeam] = residents;
    }
    account["id"] = id;
    account["profile"] = partOf(params, "profile");
    _accounts.write(id, account);
    for (const json& other : _accounts.readOthers(id)) {
        const json& state = partOf(other, "game_state");
        json profile = partOf(other, "profile");
        if (profile.empty() || isInTutorial(state)) continue;
        profile["id"] = other["id"];
        if (state.contains("avatar")) profile["avatar"] = state["avatar"];
        people.push_back(profile);
    }
    return {{"people", people}};
}

json Teammates::findOnlyPlayer() const {
    json found = json::object();
    for (const json& account : _accounts.readOthers("")) {
        if (account.contains("answers") || !account.contains("profile")) continue;
        if (!found.empty()) return json::object();
        found = partOf(account, "profile");
        // With the id in it, the result is no longer empty even if the profile was, so a second
        // player is noticed above.
        found["id"] = account["id"];
    }
    return found;
}

std::vector<std::string> Teammates::_listResidents() const {
    std::vector<std::string> residents;
    for (const json& account : _accounts.readOthers("")) {
        if (account.contains("answers")) residents.push_back(account["id"]);
    }
    // The order decides who is on the first team and who joins next, so it mustn't depend on how
    // the accounts are read.
    std::sort(residents.begin(), residents.end());
    return residents;
}

json Teammates::invite(const json& params) const {
    const std::string id = valueOf(params, "fb_id", std::string());
    json account = _accounts.read(id), joined = json::array();
    const json team = valueOf(account, kTeam, json::array());
    const std::vector<std::string> residents = _listResidents();
    // The first resident who isn't on the team yet: with a, b and c there and a and b on it, c.
    // The id becomes JSON for the comparison with the team's entries.
    const auto next =
        std::find_if(residents.begin(), residents.end(), [&](const json& each) { return std::count(team.begin(), team.end(), each) == 0; });
    // Without a team list all residents are there already, so nobody joins and the account stays
    // as it is.
    if (account.contains(kTeam) && next != residents.end()) {
        account[kTeam].push_back(*next);
        _accounts.write(id, account);
        joined.push_back(describe(_accounts.read(*next)));
    }
    return {{"joined", joined}};
}

// Who has left the tutorial, but for residents whom the player hasn't invited yet.
std::vector<json> Teammates::_readTeam(const std::string& id) const {
    const json account = _accounts.read(id), team = valueOf(account, kTeam, json::array());
    std::vector<json> players = _accounts.readOthers(id);
    const auto isMissing = [&](const json& player) {
        const bool isStranger = account.contains(kTeam) && player.contains("answers") && std::count(team.begin(), team.end(), player["id"]) == 0;
        return isStranger || isInTutorial(partOf(player, "game_state"));
    };
    players.erase(std::remove_if(players.begin(), players.end(), isMissing), players.end());
    return players;
}

json Teammates::list(const json& params) const {
    json players = json::array();
    for (const json& account : _readTeam(valueOf(params, "fb_id", std::string()))) players.push_back(describe(account));
    return players;
}

// Normal and elite records count together, and the best one stays: 300 in one and 450 in the
// other, under the same id, give 450.
json Teammates::listScores(const json& params) const {
    const std::string caseId = std::to_string(valueOf(params, "case_id", 0));
    json scores = json::object();
    for (const json& account : _readTeam(valueOf(params, "fb_id", std::string()))) {
        const std::string player = account["id"];
        for (const char* cases : {"cases", "elite_cases"}) {
            for (const json& record : valueOf(partOf(partOf(account, "game_state"), cases), caseId, json::array())) {
                const int score = record.is_object() ? valueOf(record, "high_score", 0) : 0;
                // Has to come before the lookup below, which would create an entry for a player
                // without a score.
                if (score == 0) continue;
                json& best = scores[std::to_string(valueOf(record, "id", 0))][player];
                best = best.is_null() ? score : std::max(best.get<int>(), score);
            }
        }
    }
    return scores;
}
