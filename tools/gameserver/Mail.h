#pragma once

#include "gameserver/Accounts.h"

// What players send each other: gifts, cards, good news, and requests that whoever accepts them answers at once. A letter may carry the key
// of a gift: each player opens it once, with the letter or behind a link.
class Mail {
public:
    using json = nlohmann::json;
    explicit Mail(const Accounts& accounts) : _accounts(accounts) {}

    json send(const json& params, int64_t today) const;
    json list(const json& params) const;
    json accept(const json& params) const;
    json listReports(const json& params) const;  // who has written one on the player's present case

    json issueGifts(const json& params) const;               // the keys, by what the player celebrates
    json openGift(const json& params, int64_t today) const;  // behind a link

private:
    std::string _readKey(const json& params) const;
    bool _isAnswered(const std::string& key) const;
    void _open(const std::string& player, const std::string& key) const;
    bool _deliver(const std::string& from, const std::string& to, int kind, const std::string& key = "") const;
    bool _noteSent(const std::string& from, const std::string& to, int kind, int64_t today) const;
    bool _takeCard(const std::string& player, int64_t today) const;
    void _writeReport(const std::string& writer, const std::string& asking) const;
    void _answerForResident(const std::string& asking, const std::string& resident, int kind, int64_t today) const;

    const Accounts& _accounts;
};
