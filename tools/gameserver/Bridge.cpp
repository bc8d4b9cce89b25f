#include "gameserver/Bridge.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "Util/base64.h"
#include "Util/crypto.h"
#include "gameserver/StickerPacks.h"
#include "gameserver/calendar.h"
#include "gameserver/calls.h"
#include "gameserver/dailySpin.h"

namespace {

using nlohmann::json;

constexpr int kDeepest = 100;  // answers are copied and written level by level
const std::string kField = "query=";

// The JSON text of a signed form; "" when the signature is not ours.
std::string openForm(const std::string& form, const std::string& key) {
    if (form.compare(0, kField.size(), kField) != 0) return "";
    const std::string token = form.substr(kField.size());
    std::string payload = token.substr(token.find('.') + 1), text;
    for (char& character : payload) character = character == '-' ? '+' : character == '~' ? '/' : character;
    payload.append((4 - payload.size() % 4) % 4, '=');
    return vorlane::base64Decode(payload, text) && vorlane::crypto::signPayload(text, key) == token ? text : "";
}

json refusal(const std::string& code) { return {{"error", {{"type", "request"}, {"code", code}}}}; }

// Discarded when it is no JSON, or nested too deeply.
json parse(const std::string& text) {
    bool isTooDeep = false;
    const auto look = [&](int depth, json::parse_event_t, json&) {
        isTooDeep = isTooDeep || depth > kDeepest;
        return !isTooDeep;
    };
    const json value = json::parse(text, look, false);
    return isTooDeep ? json(json::value_t::discarded) : value;
}

// Tell a game from others, and its copies from each other: each state that is taken has the next number. The game sends the last one that it
// knows, and a ticket, which stays the same until it has heard the next one. Those with one ticket are counted: they may arrive in any order.
constexpr char kCreation[] = "creation_time_ios", kNumber[] = "state_number", kTicket[] = "state_ticket", kCount[] = "state_count";

// Of two that are equally far, what was paid for decides: a prize of the daily wheel is less of a loss.
std::tuple<bool, int, int, int, std::size_t> progressOf(const json& game) {
    return {!isInTutorial(game), valueOf(game, "level", 0), -valueOf(game, "xp_for_level_up", kLargestNumber), valueOf(game, "xp_after_level_max", 0),
            valueOf(game, "delivered_purchases", json::object()).size()};
}

// The game makes empty lists where it looks for something.
json withoutEmptyLists(json game) {
    for (auto entry = game.begin(); entry != game.end();) entry = entry->empty() ? game.erase(entry) : std::next(entry);
    return game;
}

// Whether what was sent takes the place of the account's state. That of another game only does while the account's is in the tutorial; that
// of a copy which has missed something, when it is further.
bool replaces(const json& sent, const json& account) {
    const json& stored = account["game_state"];
    if (isInTutorial(stored)) return true;
    if (valueOf<int64_t>(sent, kCreation, 0) != valueOf<int64_t>(stored, kCreation, 0)) return false;
    const std::string ticket = valueOf(sent, kTicket, std::string());
    if (!ticket.empty() && ticket == valueOf(account, kTicket, std::string())) return valueOf(sent, kCount, 0) > valueOf(account, kCount, 0);
    const int known = valueOf(sent, kNumber, 0), latest = valueOf(account, kNumber, 0);
    if (known < latest) return progressOf(sent) > progressOf(stored);
    const bool isNext = known == latest && latest > 0;  // else a file of the server was lost, or is of an earlier version
    return isNext || progressOf(sent) >= progressOf(stored);
}

// What was bought: the game forgets it when it has been told here.
void addPurchases(json& account, const json& params) {
    json& known = account["purchases"];
    for (const json& purchase : valueOf(params, "purchases", json::array())) {
        if (std::find(known.begin(), known.end(), purchase) == known.end()) known.push_back(purchase);
    }
}

}  // namespace

std::string Bridge::answer(const std::string& form) {
    const json request = parse(openForm(form, _key));
    if (!request.is_object()) return refusal("signature").dump();
    const auto batch = request.find("batch");
    json reply = batch != request.end() && batch->is_array() ? json{{"batch", json::array()}} : refusal("batch");
    reply["nonce"] = valueOf(request, "nonce", std::string());
    if (reply.contains("batch")) {
        for (const json& call : *batch) reply["batch"].push_back(_answerCall(call));
    }
    return reply.dump();
}

json Bridge::_answerCall(const json& call) {
    json answer = {{"id", valueOf(call, "id", 0)}};
    const Call found = _findCall(valueOf(call, "action", std::string()));
    try {
        if (!found) throw Refused{"unknown_action"};
        const auto params = call.find("params");
        answer["response"] = _answerOnce(found, params != call.end() && params->is_object() ? *params : json::object());
    } catch (const Refused& refused) {
        answer["error"] = refused.error;
        answer["sync"] = refused.details;
    }
    return answer;
}

// A ticket brings one answer, as often as it is shown: the game may not have heard the first time.
json Bridge::_answerOnce(Call call, const json& params) {
    constexpr std::size_t kKept = 10;
    const std::string id = valueOf(params, "fb_id", std::string()), ticket = valueOf(params, "ticket", std::string());
    if (id.empty() || ticket.empty()) return (this->*call)(params);
    for (const json& known : valueOf(_accounts.read(id), "tickets", json::array())) {
        if (known["ticket"] == ticket) return known["answer"];
    }
    json answer;
    _accounts.writeTogether([&] {
        answer = (this->*call)(params);
        json account = _accounts.read(id);
        json& tickets = account["tickets"];
        tickets.push_back({{"ticket", ticket}, {"answer", answer}});
        if (tickets.size() > kKept) tickets.erase(0);
        _accounts.write(id, account);
    });
    return answer;
}

Bridge::Call Bridge::_findCall(const std::string& action) {
    static const std::map<std::string, Call> calls = {
        {"syncGameState", &Bridge::_syncGameState},       {"getDailyBonus", &Bridge::_getDailyBonus},
        {"syncDailyBonus", &Bridge::_syncDailyBonus},     {"claimDailyBonus", &Bridge::_claimDailyBonus},
        {"reclaimDailySpin", &Bridge::_reclaimDailySpin}, {"getServerTime", &Bridge::_getServerTime},
        {"getABGroupOffers", &Bridge::_getABGroupOffers}, {"getPeople", &Bridge::_getPeople},
        {"getTeammates", &Bridge::_getTeammates},         {"getTeammatesScores", &Bridge::_getTeammatesScores},
        {"inviteTeammate", &Bridge::_inviteTeammate},     {"openNextPack", &Bridge::_openNextPack},
        {"sendMessages", &Bridge::_sendMessages},         {"getMessages", &Bridge::_getMessages},
        {"acceptMessages", &Bridge::_acceptMessages},     {"getReports", &Bridge::_getReports},
        {"sendCardAfterStage", &Bridge::_takeNote},       {"consumeTeammate", &Bridge::_takeNote},
        {"canCrossPromo", &Bridge::_offerNothing},        {"consumeReward", &Bridge::_consumeReward},
        {"consumeFanPageReward", &Bridge::_openPageGift}, {"checkContentUpdate", &Bridge::_listAssets},
        {"getProducts", &Bridge::_listNoProducts},        {"getSales", &Bridge::_getSales},
        {"getRewardKeys", &Bridge::_getRewardKeys},       {"findAccount", &Bridge::_findAccount},
    };
    const auto found = calls.find(action);
    return found == calls.end() ? nullptr : found->second;
}

// --- the game state

// An account has one game. It comes back when it isn't the one that was sent.
json Bridge::_syncGameState(const json& params) {
    const std::string id = valueOf(params, "fb_id", std::string());
    const auto sent = params.find("game_state");
    if (id.empty() || sent == params.end() || !sent->is_object()) throw Refused{"missing_parameter"};
    json game = *sent;
    for (const char* key : {kNumber, kTicket, kCount}) game.erase(key);

    json account = _accounts.read(id);
    const bool isKnown = account.contains("game_state");
    const bool isSame = isKnown && withoutEmptyLists(account["game_state"]) == withoutEmptyLists(game);
    const bool isTaken = !isKnown || (!isSame && replaces(*sent, account));
    if (isTaken) {
        account["game_state"] = game;
        account[kNumber] = valueOf(account, kNumber, 0) + 1;
        account[kTicket] = valueOf(*sent, kTicket, std::string());
        account[kCount] = valueOf(*sent, kCount, 0);
    }
    account["id"] = id;
    account["level_max"] = std::max(valueOf(account, "level_max", 0), valueOf(params, "level_max", 0));
    account["game_state"].emplace(kCreation, 0);  // or a game that has none couldn't be told from others
    addPurchases(account, params);
    _accounts.write(id, account);

    json reply = {{"level_max", account["level_max"]}, {"first_ios_sync", !isKnown}, {kNumber, valueOf(account, kNumber, 0)}};
    if (!isTaken && !isSame) reply["game_state"] = account["game_state"];
    return reply;
}

// --- the daily wheel

json Bridge::_getDailyBonus(const json& params) { return _wheel.describe(params, _today()); }
json Bridge::_syncDailyBonus(const json& params) { return _wheel.join(params, _today()); }
json Bridge::_reclaimDailySpin(const json& params) {
    std::mt19937 chance = _makeChance();
    return _wheel.takePaidTurn(params, _today(), chance);
}

json Bridge::_claimDailyBonus(const json& params) {
    std::mt19937 chance = _makeChance();
    json reply = _wheel.takeFreeTurn(params, _today(), chance);
    reply["time"] = _now();
    return reply;
}

// --- other players

json Bridge::_findAccount(const json&) { return {{"profile", _isShared ? json::object() : _teammates.findOnlyPlayer()}}; }
json Bridge::_getPeople(const json& params) { return _teammates.introduce(params); }
json Bridge::_getTeammates(const json& params) { return _teammates.list(params); }
json Bridge::_getTeammatesScores(const json& params) { return _teammates.listScores(params); }
json Bridge::_inviteTeammate(const json& params) { return _teammates.invite(params); }
json Bridge::_getRewardKeys(const json& params) { return _mail.issueGifts(params); }
json Bridge::_consumeReward(const json& params) { return _mail.openGift(params, _today()); }
json Bridge::_sendMessages(const json& params) { return _mail.send(params, _today()); }
json Bridge::_getMessages(const json& params) { return _mail.list(params); }
json Bridge::_acceptMessages(const json& params) { return _mail.accept(params); }
json Bridge::_getReports(const json& params) { return _mail.listReports(params); }
json Bridge::_takeNote(const json&) { return json::object(); }  // a card comes by mail, and nobody tires of coming along

// --- the rest

// The game's own page has a link to a wheel of fortune each day, for one turn.
json Bridge::_openPageGift(const json& params) {
    const std::string id = valueOf(params, "fb_id", std::string()), key = valueOf(params, "reward_key", std::string());
    if (id.empty() || key != "wheel-" + std::to_string(_today())) throw Refused{"EXPIRED"};
    json account = _accounts.read(id);
    json& opened = account["opened_wheels"];
    if (opened.contains(key)) throw Refused{"ALREADY_CONSUMED"};
    opened[key] = _today();
    _accounts.write(id, account);
    std::mt19937 chance = _makeChance();
    return dailySpin::turnLinkWheel(chance);
}

// The same call at the same time gives the same pack, so that plays can be repeated.
json Bridge::_openNextPack(const json& params) {
    const std::string id = valueOf(params, "fb_id", std::string());
    if (!id.empty()) {
        json account = _accounts.read(id);
        addPurchases(account, params);
        _accounts.write(id, account);
    }
    const json gameState = valueOf(params, "game_state", json::object());
    std::mt19937 chance = _makeChance(valueOf(gameState, "stickers_xp", 0));
    return stickerPacks::open(gameState, chance);
}

json Bridge::_getServerTime(const json&) { return {{"time", _now()}}; }

json Bridge::_getABGroupOffers(const json& params) {
    return {{"ab_group_mobile", valueOf(params, "ab_group_mobile", 0)}, {"pizza", true}, {"breakfast", true}};
}

json Bridge::_offerNothing(const json&) { return {{"eligible_for", "0"}}; }

json Bridge::_getSales(const json&) {
    json happyHours = json::array();
    for (const calendar::HappyHour& each : calendar::listHappyHours(_now())) {
        happyHours.push_back({{"id", each.kind}, {"start_time", each.start}, {"end_time", each.end}});
    }
    return {{"happy_hours", happyHours}};
}

json Bridge::_listNoProducts(const json&) { return {{"products", json::array()}}; }  // none but those that the game ships

// Only what the season changes: the rest is as new as the game itself.
json Bridge::_listAssets(const json& params) {
    const calendar::Season season = calendar::findSeason(_now());
    const std::string file = _parameters.read(season);
    json assets = json::object();
    if (!file.empty()) {
        const std::string name = season.name.empty() ? "flashvars" : season.name + "-" + std::to_string(season.end);
        assets["flashvars.json"] = {vorlane::crypto::sha1HexOfString(file), _address + "parameters/" + name + ".json"};
    }
    for (const auto& [name, hash] : _cities.listChanged(valueOf(params, "hashes", json::object()))) {
        assets[name] = {hash, _address + "content/" + name};
    }
    return {{"assets_list", assets}};
}
