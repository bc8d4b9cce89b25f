/*
 * Turns the text of a batch of calls into the text of its reply. Calls come in through answer();
 * _findCall gives the member function for the name of an action, and as these all take the
 * parameters and return JSON, one pointer type fits them. The accounts are the state that
 * teammates, mail and wheel are built on. The address and the sharing are set from outside after
 * construction.
 */
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <random>
#include <string>

#include "gameserver/Accounts.h"
#include "gameserver/Cities.h"
#include "gameserver/DailyWheel.h"
#include "gameserver/Mail.h"
#include "gameserver/Parameters.h"
#include "gameserver/Teammates.h"

// Answers the game's batches of calls.
class Bridge {
public:
    using Clock = std::function<int64_t()>;  // seconds since 1970

    // The key signs the calls.
    Bridge(const std::filesystem::path& accounts, const std::filesystem::path& files, const std::string& key, const Clock& clock)
        : _key(key), _accounts(accounts), _parameters(files / "parameters"), _cities(files / "content"), _now(clock) {}
    // Has no lock, so it belongs before the first call is answered: GameServer sets it before it
    // starts its HTTP server.
    void setAddress(const std::string& address) { _address = address; }  // of the server's files

    void setShared(bool isShared) { _isShared = isShared; }

    std::string answer(const std::string& form);

private:
    using json = nlohmann::json;
    using Call = json (Bridge::*)(const json& params);
    static Call _findCall(const std::string& action);

    json _answerCall(const json& call);
    json _answerOnce(Call call, const json& params);
    // Integer division cuts off the begun day: second 86399 is still day 0, second 86400 is day 1.
    int64_t _today() const { return _now() / 86400; }  // days since 1970, by those of UTC
    // The seed is the clock's second plus the given number: the same sum gives the same draws, and
    // another number gives another seed within the same second.
    std::mt19937 _makeChance(int64_t more = 0) const { return std::mt19937(static_cast<unsigned>(_now() + more)); }  // so plays can be repeated

    json _syncGameState(const json& params);
    json _getDailyBonus(const json& params);
    json _syncDailyBonus(const json& params);
    json _claimDailyBonus(const json& params);
    json _reclaimDailySpin(const json& params);
    json _getServerTime(const json& params);
    json _getABGroupOffers(const json& params);
    json _findAccount(const json& params);
    json _getPeople(const json& params);
    json _getTeammates(const json& params);
    json _getTeammatesScores(const json& params);
    json _inviteTeammate(const json& params);
    json _getRewardKeys(const json& params);
    json _consumeReward(const json& params);
    json _openNextPack(const json& params);
    json _sendMessages(const json& params);
    json _getMessages(const json& params);
    json _acceptMessages(const json& params);
    json _getReports(const json& params);
    json _takeNote(const json& params);
    json _offerNothing(const json& params);
    json _openPageGift(const json& params);
    json _getSales(const json& params);
    json _listAssets(const json& params);
    json _listNoProducts(const json& params);

    const std::string _key;
    // Stands before the members that are built from it, because members are initialized in the
    // order of their declaration.
    const Accounts _accounts;
    const Teammates _teammates{_accounts};
    const Mail _mail{_accounts};
    const DailyWheel _wheel{_accounts};
    const Parameters _parameters;
    const Cities _cities;
    const Clock _now;
    std::string _address;
    std::atomic<bool> _isShared{true};  // said while the server listens
};
