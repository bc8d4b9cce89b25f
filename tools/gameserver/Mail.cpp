#include "gameserver/Mail.h"

#include <algorithm>

#include "gameserver/calls.h"

namespace {

using nlohmann::json;

enum { kGift = 0, kAskForEnergy = 1, kAskForReports = 2, kCard = 3 };  // kinds that more than their text depends on
constexpr std::size_t kMostMessages = 50;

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

// Only to players of this server, and no second time while the first one waits.
bool Mail::_deliver(const std::string& from, const std::string& to, int kind) const {
    json account = _accounts.read(to);
    if (!account.contains("id") || from == to) return false;
    json messages = listOf(account, "messages");
    const auto isSame = [&](const json& message) { return message["from"] == from && message["kind"] == kind; };
    if (messages.size() >= kMostMessages || std::any_of(messages.begin(), messages.end(), isSame)) return false;
    const int id = valueOf(account, "message_count", 0) + 1;
    messages.push_back({{"id", id}, {"from", from}, {"kind", kind}});
    account["message_count"] = id;
    account["messages"] = messages;
    _accounts.write(to, account);
    return true;
}

json Mail::send(const json& params, int64_t today) const {
    const std::string sender = getSender(params);
    const int kind = valueOf<int>(params, "kind", kGift);
    int arrived = 0;
    for (const json& recipient : listOf(params, "recipients")) {
        if (!recipient.is_string()) continue;
        const bool isResident = _accounts.read(recipient).contains("answers");
        arrived += isResident ? _answerForResident(sender, recipient, kind, today) : _deliver(sender, recipient, kind);
    }
    return {{"arrived", arrived}};
}

// Players who live on the server alone answer at once, each kind of message once a day.
bool Mail::_answerForResident(const std::string& asking, const std::string& resident, int kind, int64_t today) const {
    json account = _accounts.read(resident);
    json& lastAnswer = account["answered"][asking + " " + std::to_string(kind)];
    if (lastAnswer == today) return false;
    lastAnswer = today;
    _accounts.write(resident, account);
    if (kind == kAskForReports) _writeReport(resident, asking);
    if (kind == kGift || kind == kAskForEnergy) _deliver(resident, asking, kGift);
    if (kind == kCard) _deliver(resident, asking, kCard);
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
