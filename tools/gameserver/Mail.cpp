#include "gameserver/Mail.h"

#include <algorithm>

#include "gameserver/calls.h"

namespace {

using nlohmann::json;

// Kinds that more than their text depends on. From kNews on they are good news: they bring a lucky card, juice or chips.
enum { kGift = 0, kAskForEnergy = 1, kAskForReports = 2, kCard = 3, kNews = 5, kNewsWithJuice = 6, kNewsWithChips = 7 };
constexpr std::size_t kMostMessages = 50;
constexpr int kCardsADay = 4;  // from residents

std::string getSender(const json& params) { return valueOf(params, "fb_id", std::string()); }

std::string getCase(const json& account) {
    const auto state = account.find("game_state");
    return std::to_string(state == account.end() ? 1 : valueOf(*state, "current_case", 1));
}

json listOf(const json& object, const std::string& key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_array() ? *found : json::array();
}

}  // namespace

// Only to players of this server.
bool Mail::_deliver(const std::string& from, const std::string& to, int kind) const {
    json account = _accounts.read(to);
    if (!account.contains("id") || from == to) return false;
    json messages = listOf(account, "messages");
    if (messages.size() >= kMostMessages) return false;
    const int id = valueOf(account, "message_count", 0) + 1;
    messages.push_back({{"id", id}, {"from", from}, {"kind", kind}});
    account["message_count"] = id;
    account["messages"] = messages;
    _accounts.write(to, account);
    return true;
}

// Tells who has had this kind of message today: nobody gets a second one. Good news are answered by one resident each time.
json Mail::send(const json& params, int64_t today) const {
    const std::string sender = getSender(params);
    const int kind = valueOf<int>(params, "kind", kGift);
    int arrived = 0;
    json served = json::array();
    bool isAnswered = false;
    for (const json& recipient : listOf(params, "recipients")) {
        if (!recipient.is_string()) continue;
        const bool isResident = _accounts.read(recipient).contains("answers");
        if (isResident && isAnswered) continue;
        served.push_back(recipient);
        if (!_noteSent(sender, recipient, kind, today)) continue;
        if (isResident) _answerForResident(sender, recipient, kind, today);
        arrived += isResident || _deliver(sender, recipient, kind);
        isAnswered = isResident && kind >= kNews;
    }
    return {{"arrived", arrived}, {"served", served}};
}

// False when it isn't the first of its kind today.
bool Mail::_noteSent(const std::string& from, const std::string& to, int kind, int64_t today) const {
    json account = _accounts.read(from);
    json& last = account["sent"][std::to_string(std::min<int>(kind, kNews))][to];
    if (last == today) return false;
    last = today;
    _accounts.write(from, account);
    return true;
}

// Players who live on the server alone answer at once.
void Mail::_answerForResident(const std::string& asking, const std::string& resident, int kind, int64_t today) const {
    if (kind == kAskForReports) _writeReport(resident, asking);
    if (kind == kGift || kind == kAskForEnergy) _deliver(resident, asking, kGift);
    if (kind == kCard && _takeCard(asking, today)) _deliver(resident, asking, kCard);
    if (kind > kNews) _deliver(resident, asking, kind);
    if (kind != kNews) return;
    const bool likesChips = valueOf(_accounts.read(resident), "celebrates", std::string()) == "rank_up";
    _deliver(resident, asking, likesChips ? kNewsWithChips : _takeCard(asking, today) ? kNews : kNewsWithJuice);
}

// False when he has had enough of them today.
bool Mail::_takeCard(const std::string& player, int64_t today) const {
    json account = _accounts.read(player);
    json& cards = account["cards"];
    if (valueOf<int64_t>(cards, "date", 0) != today) cards = {{"date", today}, {"count", 0}};
    const int count = valueOf(cards, "count", 0) + 1;
    if (count > kCardsADay) return false;
    cards["count"] = count;
    _accounts.write(player, account);
    return true;
}

void Mail::_writeReport(const std::string& writer, const std::string& asking) const {
    json account = _accounts.read(asking);
    json writers = listOf(account["reports"], getCase(account));
    if (std::find(writers.begin(), writers.end(), json(writer)) == writers.end()) writers.push_back(writer);
    account["reports"] = {{getCase(account), writers}};
    _accounts.write(asking, account);
}

json Mail::list(const json& params) const { return {{"messages", listOf(_accounts.read(getSender(params)), "messages")}}; }

json Mail::accept(const json& params) const {
    const std::string id = getSender(params);
    const json wanted = listOf(params, "messages");
    json account = _accounts.read(id), kept = json::array(), accepted = json::array();
    for (const json& message : listOf(account, "messages")) {
        const bool isWanted = std::find(wanted.begin(), wanted.end(), message["id"]) != wanted.end();
        (isWanted ? accepted : kept).push_back(message);
    }
    account["messages"] = kept;
    _accounts.write(id, account);
    for (const json& message : accepted) {
        const std::string sender = message["from"];
        if (message["kind"] == kAskForEnergy) _deliver(id, sender, kGift);
        if (message["kind"] == kAskForReports) _writeReport(id, sender);
    }
    return {{"messages", accepted}};
}

json Mail::listReports(const json& params) const {
    json account = _accounts.read(getSender(params));
    return {{"reports", listOf(account["reports"], getCase(account))}};
}
