/*
 * Carries messages and gifts between players, with all state kept in their accounts. send() notes
 * each message with its sender and puts it into the receiver's list, or has a resident, an account
 * with "answers", reply at once. list() and accept() serve the receiver. Gifts go by keys:
 * issueGifts() stores them with the sender, and openGift() or accept() marks them as opened with
 * the receiver, so that a key works once for each player. The helpers read and write accounts
 * themselves, so no caller may hold a copy across them and write it back afterwards.
 */
#include "gameserver/Mail.h"

#include <algorithm>

#include "Util/crypto.h"
#include "gameserver/calls.h"

namespace {

using nlohmann::json;

// Kinds that more than their text depends on. From kNews on they are good news: they bring a lucky card, juice or chips.
enum { kGift = 0, kAskForEnergy = 1, kAskForReports = 2, kCard = 3, kNews = 5, kNewsWithJuice = 6, kNewsWithChips = 7 };
constexpr std::size_t kMostMessages = 50;
constexpr int kCardsADay = 4;  // from residents
constexpr int kGiftsADay = 5;  // behind links
constexpr int kCoins = 100;
constexpr char kKeys[] = "gifts", kOpened[] = "opened_gifts";  // the sender's, with their occasions; the receiver's, with their days
constexpr int kWithLetter = 0;                                 // instead of a day: letters don't count there

// What a link brings; the numbers are the game's.
constexpr struct {
    const char* occasion;
    int type, quantity;
} kGifts[] = {{"level_up", 0, 1}, {"rank_up", 1, 1}, {"progress", 4, kCoins}};

std::string getSender(const json& params) { return valueOf(params, "fb_id", std::string()); }

// As text, because it is used as a key in a JSON object. Without a stored state it is the first
// case.
std::string getCase(const json& account) {
    const auto state = account.find("game_state");
    return std::to_string(state == account.end() ? 1 : valueOf(*state, "current_case", 1));
}

// A missing entry or one of another type counts as an empty list, so callers can go through it
// without checks.
json listOf(const json& object, const std::string& key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_array() ? *found : json::array();
}

std::string makeKey(const std::string& id, const std::string& occasion, const std::string& number) {
    // Depends on nothing but its three parts: the same player, occasion and number give the same
    // 16 hex digits again.
    return vorlane::crypto::sha1HexOfString(id + " " + occasion + " " + number).substr(0, 16);
}

std::string getKey(const json& letter) { return valueOf(letter, "reward_key", std::string()); }
bool hasOpened(const json& account, const std::string& key) { return valueOf(account, kOpened, json::object()).contains(key); }

// What is behind a key in somebody's account; "" for none. The game's own page has a gift of each resident for each day.
std::string findGift(const json& sender, const std::string& key, int64_t today) {
    // On day 20000 the page's key for a resident "r1" is "r1-20000". A day later it no longer
    // matches and is looked up among the stored keys like any other.
    const bool isOfToday = sender.contains("answers") && key == sender["id"].get<std::string>() + "-" + std::to_string(today);
    if (isOfToday) return valueOf(sender, "celebrates", std::string("level_up"));
    return valueOf(valueOf(sender, kKeys, json::object()), key, std::string());
}

}  // namespace

// Only to players of this server.
bool Mail::_deliver(const std::string& from, const std::string& to, int kind, const std::string& key) const {
    json account = _accounts.read(to);
    // An account without an id is no player's, so nothing is created for an unknown receiver.
    if (!account.contains("id") || from == to) return false;
    json messages = listOf(account, "messages");
    // A full box turns new messages away and keeps the old ones.
    if (messages.size() >= kMostMessages) return false;
    // Counted on its own and not taken from the length of the list, which shrinks when messages
    // are accepted: an id is never given twice.
    const int id = valueOf(account, "message_count", 0) + 1;
    messages.push_back({{"id", id}, {"from", from}, {"kind", kind}});
    if (!key.empty()) messages.back()["reward_key"] = key;
    account["message_count"] = id;
    account["messages"] = messages;
    _accounts.write(to, account);
    return true;
}

// Tells who has had this kind of message today: nobody gets a second one. Good news are answered by one resident each time.
json Mail::send(const json& params, int64_t today) const {
    const std::string sender = getSender(params), key = _readKey(params);
    const int kind = valueOf<int>(params, "kind", kGift);
    int arrived = 0;
    json served = json::array();
    bool isAnswered = _isAnswered(key);
    for (const json& recipient : listOf(params, "recipients")) {
        if (!recipient.is_string()) continue;
        const bool isResident = _accounts.read(recipient).contains("answers");
        // Left out of "served" as well, as this resident hasn't had the message.
        if (isResident && isAnswered) continue;
        // Comes before the check of the day, so somebody who had this kind earlier today is listed
        // too, though nothing arrives again.
        served.push_back(recipient);
        if (!_noteSent(sender, recipient, kind, today)) continue;
        if (isResident) _answerForResident(sender, recipient, kind, today);
        // Marks the key at the resident, which is how _isAnswered recognizes the same news later
        // on.
        if (isResident && !key.empty()) _open(recipient, key);
        // Residents count as reached without a letter in their own box; for players it depends on
        // _deliver.
        arrived += isResident || _deliver(sender, recipient, kind, key);
        isAnswered |= isResident && kind >= kNews;
    }
    return {{"arrived", arrived}, {"served", served}};
}

// One of the sender's own, or "".
std::string Mail::_readKey(const json& params) const {
    const std::string key = getKey(params);
    // A key that the sender wasn't given is dropped, and the message goes out without a gift.
    return valueOf(_accounts.read(getSender(params)), kKeys, json::object()).contains(key) ? key : "";
}

// The same news may come again: after a restart, or from another computer.
bool Mail::_isAnswered(const std::string& key) const {
    // News without a key can't be recognized again, so they count as not answered.
    if (key.empty()) return false;
    const std::vector<json> players = _accounts.readOthers("");
    return std::any_of(players.begin(), players.end(), [&](const json& each) { return each.contains("answers") && hasOpened(each, key); });
}

void Mail::_open(const std::string& player, const std::string& key) const {
    json account = _accounts.read(player);
    account[kOpened][key] = kWithLetter;
    _accounts.write(player, account);
}

// False when it isn't the first of its kind today.
bool Mail::_noteSent(const std::string& from, const std::string& to, int kind, int64_t today) const {
    json account = _accounts.read(from);
    // Kept by kind, then by receiver. All good news share one place: after kind 5, kind 6 or 7 to
    // the same player is refused on that day.
    json& last = account["sent"][std::to_string(std::min<int>(kind, kNews))][to];
    // A receiver without an entry yet has null here, which equals no day.
    if (last == today) return false;
    last = today;
    _accounts.write(from, account);
    return true;
}

// Players who live on the server alone answer at once.
void Mail::_answerForResident(const std::string& asking, const std::string& resident, int kind, int64_t today) const {
    if (kind == kAskForReports) _writeReport(resident, asking);
    // A gift is answered with a gift, and so is a request for energy.
    if (kind == kGift || kind == kAskForEnergy) _deliver(resident, asking, kGift);
    // Once the day's cards are used up, a card gets no answer.
    if (kind == kCard && _takeCard(asking, today)) _deliver(resident, asking, kCard);
    // News that name juice or chips are answered with the same kind.
    if (kind > kNews) _deliver(resident, asking, kind);
    if (kind != kNews) return;
    const bool likesChips = valueOf(_accounts.read(resident), "celebrates", std::string()) == "rank_up";
    // A resident who celebrates rank_up sends chips. The others send a card while the player may
    // have one today, and juice after that. The order matters, because _takeCard uses up one of
    // the day's cards when it is asked.
    _deliver(resident, asking, likesChips ? kNewsWithChips : _takeCard(asking, today) ? kNews : kNewsWithJuice);
}

// False when he has had enough of them today.
bool Mail::_takeCard(const std::string& player, int64_t today) const {
    json account = _accounts.read(player);
    json& cards = account["cards"];
    // Another date starts the count again at 0.
    if (valueOf<int64_t>(cards, "date", 0) != today) cards = {{"date", today}, {"count", 0}};
    const int count = valueOf(cards, "count", 0) + 1;
    // With 4 a day the fourth passes and the fifth is refused, without anything being written.
    if (count > kCardsADay) return false;
    cards["count"] = count;
    _accounts.write(player, account);
    return true;
}

void Mail::_writeReport(const std::string& writer, const std::string& asking) const {
    json account = _accounts.read(asking);
    json writers = listOf(account["reports"], getCase(account));
    // A writer is entered once, however often he is asked.
    if (std::find(writers.begin(), writers.end(), json(writer)) == writers.end()) writers.push_back(writer);
    // Replaces the whole entry, so the reports of earlier cases are dropped as soon as one for the
    // current case is written.
    account["reports"] = {{getCase(account), writers}};
    _accounts.write(asking, account);
}

// But for those whose gift the player has had.
json Mail::list(const json& params) const {
    const json account = _accounts.read(getSender(params));
    json messages = json::array();
    for (const json& message : listOf(account, "messages")) {
        // Only hidden here; accept() removes them from the account.
        if (!hasOpened(account, getKey(message))) messages.push_back(message);
    }
    return {{"messages", messages}};
}

json Mail::accept(const json& params) const {
    const std::string id = getSender(params);
    const json wanted = listOf(params, "messages");
    json account = _accounts.read(id), kept = json::array(), accepted = json::array();
    for (const json& message : listOf(account, "messages")) {
        const std::string key = getKey(message);
        // Goes into neither list, so it disappears from the account without being accepted.
        if (hasOpened(account, key)) continue;
        const bool isWanted = std::find(wanted.begin(), wanted.end(), message["id"]) != wanted.end();
        // Marked inside the loop, so a second message with the same key is skipped above and its
        // gift isn't given twice.
        if (isWanted && !key.empty()) account[kOpened][key] = kWithLetter;
        (isWanted ? accepted : kept).push_back(message);
    }
    account["messages"] = kept;
    // Stored before the replies below, which read and write accounts on their own.
    _accounts.write(id, account);
    for (const json& message : accepted) {
        const std::string sender = message["from"];
        // Goes straight to _deliver, so it doesn't count as the day's gift that send() notes.
        if (message["kind"] == kAskForEnergy) _deliver(id, sender, kGift);
        if (message["kind"] == kAskForReports) _writeReport(id, sender);
    }
    return {{"messages", accepted}};
}

json Mail::listReports(const json& params) const {
    json account = _accounts.read(getSender(params));
    // Asks by the current case, so the writers of an earlier one no longer show.
    return {{"reports", listOf(account["reports"], getCase(account))}};
}

// --- gifts by their keys

// Those of a level stay the same, however often the game asks.
json Mail::issueGifts(const json& params) const {
    const std::string id = getSender(params), type = valueOf(params, "type", std::string());
    const bool hasRankUp = valueOf(params, "hasRankUp", json(false)) == json(true);
    if (id.empty()) throw Refused{"missing_parameter"};
    json account = _accounts.read(id), issued = json::object();
    json& keys = account[kKeys];
    for (const auto& gift : kGifts) {
        const std::string occasion = gift.occasion;
        // One call may issue two gifts: a level_up with hasRankUp set brings a key for each.
        if (occasion != type && !(occasion == "rank_up" && hasRankUp)) continue;
        // Progress has no level, so the number of keys held so far stands in. It grows with each
        // new key, so every progress gift gets another one, while the same level gives the same
        // key again.
        const int number = occasion == "progress" ? static_cast<int>(keys.size()) : numberOf(params, "level", 0);
        const std::string key = makeKey(id, occasion, std::to_string(number));
        keys[key] = occasion;
        issued[occasion] = key;
    }
    _accounts.write(id, account);
    return issued;
}

json Mail::openGift(const json& params, int64_t today) const {
    const std::string id = getSender(params), sender = valueOf(params, "friend_id", std::string()), key = getKey(params);
    // Gifts need an account to be noted in, and nobody opens his own.
    if (id.empty() || id == sender) throw Refused{"OWN"};
    const std::string occasion = findGift(_accounts.read(sender), key, today);
    // An unknown key has given "", which is no occasion in the table.
    const auto* gift = std::find_if(std::begin(kGifts), std::end(kGifts), [&](const auto& each) { return each.occasion == occasion; });
    if (gift == std::end(kGifts)) throw Refused{"EXPIRED"};

    json account = _accounts.read(id);
    json& opened = account[kOpened];
    // Letters are entered with 0 and so never equal today; only gifts behind links count.
    const auto countToday = [&] { return std::count(opened.begin(), opened.end(), json(today)); };
    // A function, because it is needed with the count before this gift for a refusal and with the
    // count after it for the answer.
    const auto details = [&] { return json{{"claimed_today", countToday()}, {"max_per_day", kGiftsADay}}; };
    // Checked before the limit, so a gift that was had already is reported as such even on a full
    // day.
    if (opened.contains(key)) throw Refused{"ALREADY_CONSUMED", details()};
    if (countToday() >= kGiftsADay) throw Refused{"LIMIT_REACHED", details()};
    opened[key] = today;
    const std::string thanksKey = makeKey(id, "thanks", key);
    // The reference to the opened gifts stays valid when this entry is added, since JSON objects
    // are kept in a std::map.
    account[kKeys][thanksKey] = "thanks";
    // Taken after the gift was entered: the first one of a day gives a claimed_today of 1.
    json answer = details();
    answer.update({{"type", gift->type}, {"quantity", gift->quantity}, {"lucky_card_id", -1}, {"compensation_key", thanksKey}});
    // Written last, so a refusal above leaves the account unchanged.
    _accounts.write(id, account);
    return answer;
}
