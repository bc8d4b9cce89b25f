// What the player asks of the game server, and what becomes of the answers.

#include <algorithm>
#include <map>

#include "Case/CurrentCity.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Shop/XPromoManager.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Social/OpenedGift.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr int kWheelReward = 7;

// Short for the instance. It is looked up at each use, since leaving the account replaces the
// object.
Player* player() { return Player::getInstance(); }

// The id is that of the moment of asking. It stays with the call, so _onRewardKeys() can tell an
// answer for another account from one for the present player.
CCDictionary* makeParams() {
    CCDictionary* params = CCDictionary::create();
    putText(params, "fb_id", player()->getId());
    return params;
}

bool isRewardEvent(CCDictionary* reward) {
    std::string event = utils::getStringForKey(reward, "event", false, true);
    // Taken as unsigned char, since std::tolower is undefined for the negative values that a plain
    // char may hold. "Reward" and "REWARD" match, too.
    std::transform(event.begin(), event.end(), event.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return event == "reward";
}

// The ticket is found again by this name, so asking and answering must build it from the same
// params: the reward_key "abc" gives "gift abc".
std::string getTicketName(CCDictionary* params) { return "gift " + utils::getStringForKey(params, "reward_key"); }

}  // namespace

// Null for a method that isn't in the table, so a new call whose answer matters needs a line here.
// Where two methods share a handler, it can tell them apart by call.method.
SyncManager::Handler SyncManager::_findHandler(const std::string& method) {
    static const std::map<std::string, Handler> handlers = {
        {"syncGameState", &SyncManager::_onGameState},
        {"getTeammates", &SyncManager::_onTeammates},
        {"getTeammatesScores", &SyncManager::_onTeammatesScores},
        {"consumeReward", &SyncManager::_onReward},
        {"consumeFanPageReward", &SyncManager::_onReward},
        {"getRewardKeys", &SyncManager::_onRewardKeys},
        {"getDailyBonus", &SyncManager::_onDailyBonus},
        {"syncDailyBonus", &SyncManager::_onDailyBonus},
        {"getServerTime", &SyncManager::_onServerTime},
        {"canCrossPromo", &SyncManager::_onCrossPromo},
        {"getABGroupOffers", &SyncManager::_onABGroupOffers},
    };
    const auto found = handlers.find(method);
    return found == handlers.end() ? nullptr : found->second;
}

// --- the game state

void SyncManager::syncGameState(bool checkTutorial, const std::string& socialId, bool noResponse) {
    const std::string id = socialId.empty() ? player()->getId() : socialId;
    // The tutorial holds the call back only for callers who ask for that check; a missing id does
    // so for everyone.
    if (id.empty() || (checkTutorial && player()->isInTutorial())) return;

    // Signed before buildGameStateParams() copies the state, as later changes don't reach the
    // copy.
    player()->signGameState();
    CCDictionary* params = buildGameStateParams(id);
    if (noResponse) putInt(params, "no_response", 1);
    if (player()->hasProgressed) putInt(params, "has_progressed", 1);
    // The note moves from the player to the call. Progress made from here on sets it afresh, and a
    // failed call gives it back through _restoreProgressNote().
    player()->hasProgressed = false;
    _addCall("syncGameState", params);
}

CCDictionary* SyncManager::buildGameStateParams(const std::string& id) {
    CCDictionary* params = CCDictionary::create();
    params->setObject(player()->copyGameState(), "game_state");
    putText(params, "fb_id", id);
    putLong(params, "device_timestamp", utils::currentTime());
    putInt(params, "level_max", player()->getLevelMax());
    CCArray* purchases = PurchaseManager::getInstance()->getPendingPurchases();
    // The call gets an array of its own: a purchase that comes in while it is under way isn't in
    // it, and so isn't cleared by the answer to a call that never carried it.
    if (purchases->count() > 0) params->setObject(CCArray::createWithArray(purchases), "purchases");
    if (CCDictionary* scores = player()->getImprovedHighScores()) params->setObject(scores, "high_scores_improved");
    return params;
}

void SyncManager::_restoreProgressNote(const SyncCall& call) {
    // Only ever sets the flag. A call without the note says nothing about progress made since, so
    // clearing it here could lose that.
    if (call.params->objectForKey("has_progressed")) player()->hasProgressed = true;
}

// When nobody waits for it any more, the player goes on with the game that he has.
void SyncManager::_onGameState(const SyncCall& call, const RPCResponse& response) {
    // Nothing is merged or marked as synced then, and the purchases stay pending for the next
    // call.
    if (!response.success || !call.delegate) return _restoreProgressNote(call);
    _gameStateSynced = true;
    player()->mergeServerState(response.result);
    CCArray* purchases = utils::getArrayForKey(call.params, "purchases");
    // Clears what this call has carried, not what is pending by now.
    if (purchases && player()->isFacebookConnected()) PurchaseManager::getInstance()->clearPurchases(purchases);
}

// --- teammates

void SyncManager::getTeammates() {
    CCDictionary* params = makeParams();
    CCArray* ids = player()->getTeammateIds();
    params->setObject(ids ? ids : CCArray::create(), "teammates");
    _addCall("getTeammates", params);
}

void SyncManager::_onTeammates(const SyncCall&, const RPCResponse& response) {
    CCArray* teammates = utils::getArrayForKey(response.result, "__CCArray__", false, true);
    // Without a list the teammates stay as they are.
    if (teammates) FriendManager::getInstance()->setTeammates(teammates, true);
}

void SyncManager::getTeammatesScores() {
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId();
    CCArray* teammates = FriendManager::getInstance()->getTeammateIds();
    // Leaves before the notes below are set, as no answer would come to take scoresAsked back.
    if (!player()->isFacebookConnected() || caseId < 1 || teammates->count() == 0) return;
    CCDictionary* params = makeParams();
    putInt(params, "case_id", caseId);
    params->setObject(teammates, "teammates");
    player()->scoresAsked = true;
    player()->scoresMissing = false;
    _addCall("getTeammatesScores", params);
}

void SyncManager::_onTeammatesScores(const SyncCall& call, const RPCResponse& response) {
    // Taken back after a failure as well, or the scores would count as being on their way for
    // good.
    player()->scoresAsked = false;
    // The case is read from the call, since the player may have opened another one while it was
    // under way.
    if (response.success) player()->setTeammatesScores(utils::getIntForKey(call.params, "case_id"), response.result);
    else player()->scoresMissing = true;
}

// --- rewards

bool SyncManager::consumeReward() {
    CCDictionary* reward = FBHelper::getInstance()->getPendingReward();
    if (!player()->isFacebookConnected() || !isRewardEvent(reward)) return false;
    CCDictionary* params = makeParams();
    putText(params, "reward_key", utils::getStringForKey(reward, "reward_key", false, true));
    putText(params, "friend_id", utils::getStringForKey(reward, "sender", false, true));
    putText(params, "level", std::to_string(player()->getLevel()));
    FBHelper::getInstance()->keepPendingReward();
    // Has to come after reward_key, from which the ticket gets its name. Asking again for the same
    // gift finds the saved ticket and sends it once more, so a lost answer can be repeated.
    putText(params, "ticket", player()->getTicket(getTicketName(params)));
    _addCall(reward->objectForKey("fanpage") ? "consumeFanPageReward" : "consumeReward", params);
    return true;
}

// Without a connection nothing is known of the gift: the game asks again later.
void SyncManager::_onReward(const SyncCall& call, const RPCResponse& response) {
    const std::string ticket = getTicketName(call.params);
    // A lost answer keeps the ticket for the next try. A ticket that is gone means that the gift
    // was dealt with already, so a second answer brings nothing. A refusal by the server isn't
    // lost: it uses up the ticket and is told.
    if (response.isLost() || !call.delegate || !player()->hasTicket(ticket)) return;
    // One save for both: if only the dropped ticket were written, the gift would be gone; if only
    // the gift were, the ticket could bring it again.
    player()->saveTogether([&] {
        player()->dropTicket(ticket);
        _tellOfReward(call, response);
    });
}

void SyncManager::_tellOfReward(const SyncCall& call, const RPCResponse& response) {
    // Held by a RefPtr, because the next line makes FBHelper let go of it and a refusal still
    // reads reward_type from it below.
    const RefPtr<CCDictionary> pending = FBHelper::getInstance()->getPendingReward();
    FBHelper::getInstance()->setPendingReward(nullptr);
    OpenedGift gift;
    gift.senderId = utils::getStringForKey(call.params, "friend_id");
    gift.isFromFanPage = call.method == "consumeFanPageReward";
    // A refusal has its counters in sync instead of result, so the daily limit can be shown either
    // way.
    CCDictionary* result = response.success ? response.result : response.sync;
    const auto number = [result](const char* key) { return utils::getIntForKey(result, key, false, true); };
    gift.claimedToday = number("claimed_today");
    gift.maxPerDay = number("max_per_day");
    if (response.success) {
        gift.type = number("type");
        gift.quantity = number("quantity");
        gift.luckyCardId = number("lucky_card_id");
        gift.thanksKey = utils::getStringForKey(result, "compensation_key", false, true);
        gift.isOnWheel = number("wheel_of_fortune") > 0;
        gift.wheelPrizes = utils::readInts(utils::getArrayForKey(result, "wheel_of_fortune_items", false, true));
    } else {
        gift.error = response.error.empty() ? "unknown" : response.error;
        // A refusal doesn't describe the gift, so its type comes from the link: reward_type 7
        // equals kWheelReward and sets isOnWheel, 3 doesn't.
        gift.type = utils::parseIntForKey(pending, "reward_type");
        gift.quantity = 1;
        gift.isOnWheel = gift.type == kWheelReward;
    }
    // Needs no check for null, as _onReward() has turned away calls without a delegate.
    call.delegate->onRewardConsumed(gift);
}

void SyncManager::getRewardKeys(const std::string& type, bool hasRankUp) {
    if (!player()->isFacebookConnected()) return;
    CCDictionary* params = makeParams();
    putText(params, "type", type);
    putText(params, "level", std::to_string(player()->getLevel()));
    putBool(params, "hasRankUp", hasRankUp);
    _addCall("getRewardKeys", params);
}

void SyncManager::_onRewardKeys(const SyncCall& call, const RPCResponse& response) {
    const std::string levelUp = utils::getStringForKey(response.result, "level_up", false, true);
    const std::string rankUp = utils::getStringForKey(response.result, "rank_up", false, true);
    const bool isForAnother = utils::getStringForKey(call.params, "fb_id") != player()->getId();
    // Asked at level 12 and answered at level 13, the keys belong to news that is past: they
    // aren't kept for sharing, though the delegate still hears of them.
    const bool isLate = isForAnother || utils::parseIntForKey(call.params, "level") != player()->getLevel();
    if (!levelUp.empty() && !isLate) FBHelper::getInstance()->setShareReward(levelUp, rankUp);
    if (call.delegate) call.delegate->onRewardKeysReceived(response.success, response.result);
}

// --- the daily bonus

void SyncManager::renewDailyBonus() {
    if (!player()->isDailyBonusCollected()) return;
    // At most one of these two queues a call: the server's time is asked for a guest, the bonus
    // for an account.
    getServerTime();
    getDailyBonus();
}

// The account hears once of the free turn that the player had before he logged in.
void SyncManager::getDailyBonus() {
    // A claim time means that the game's own count hasn't reached the server yet, so it is sent
    // instead of only asking. _onDailyBonus() forgets the claim after a success, and from then on
    // the plain question goes out.
    if (FBHelper::getInstance()->isLoginRunning() || player()->hasDailyBonusClaimTime()) return syncDailyBonus();
    if (player()->isFacebookConnected()) _addCall("getDailyBonus", makeParams());
}

void SyncManager::syncDailyBonus() {
    if (!player()->isFacebookConnected()) return;
    CCDictionary* params = makeParams();
    putInt(params, "day", player()->countDailyBonusDays(utils::currentTime()));
    putInt(params, "collected", player()->hasClaimedDailyBonus(utils::currentTime()) ? 1 : 0);
    _addCall("syncDailyBonus", params);
}

// Without an answer it counts as collected, or it could be had twice.
void SyncManager::_onDailyBonus(const SyncCall& call, const RPCResponse& response) {
    // Leaves before the claim is forgotten, so the next getDailyBonus() sends the game's own count
    // again.
    if (!response.success) return player()->setDailyBonusCollected(true);
    const bool isWhole = call.method == "getDailyBonus";  // what is missing counts as 0
    // With "day" 3 and no "collected", an answer to getDailyBonus sets day 3 and not collected;
    // the same answer to syncDailyBonus sets the day and leaves the other as it was. Spin counts
    // are taken only when they are there.
    const auto apply = [&](const char* key, bool always, const auto& set) {
        if (always || response.result->objectForKey(key)) set(utils::parseIntForKey(response.result, key));
    };
    apply("day", isWhole, [](int day) { player()->setDailyBonusDay(day); });
    apply("collected", isWhole, [](int collected) { player()->setDailyBonusCollected(collected != 0); });
    apply("daily_spin", false, [](int count) { player()->setSpinCount(count); });
    apply("max_spin", false, [](int count) { player()->setMaxSpinCount(count); });
    player()->forgetDailyBonusClaim();
}

// --- the clock, offers

void SyncManager::getServerTime() {
    if (!player()->isFacebookConnected()) _addCall("getServerTime", CCDictionary::create());
}

void SyncManager::_onServerTime(const SyncCall&, const RPCResponse& response) {
    if (response.success) player()->setServerTime(utils::parseLongForKey(response.result, "time"));
}

void SyncManager::canCrossPromo() { _addCall("canCrossPromo", CCDictionary::create()); }

void SyncManager::_onCrossPromo(const SyncCall&, const RPCResponse& response) {
    const int promo = utils::parseIntForKey(response.result, "eligible_for");
    // Anything below 1 leaves an earlier promo in place.
    if (promo >= 1) XPromoManager::getInstance()->setPromoId(promo);
}

void SyncManager::getABGroupOffers() {
    // A guest is asked for without fb_id; his group and creation time go along in both cases.
    CCDictionary* params = player()->isFacebookConnected() ? makeParams() : CCDictionary::create();
    putInt(params, "ab_group_mobile", player()->getAbGroupMobile());
    putLong(params, "creation_time_mobile", player()->getCreationTime());
    _addCall("getABGroupOffers", params);
}

void SyncManager::_onABGroupOffers(const SyncCall&, const RPCResponse& response) {
    // Must come first: the setters below run whether or not their keys are there, so a failed
    // answer would overwrite what is known.
    if (!response.success) return;
    player()->setAbGroupMobile(utils::getIntForKey(response.result, "ab_group_mobile", false, true));
    player()->setPizzaEligible(utils::getBoolForKey(response.result, "pizza", false, true));
    player()->setBreakfastEligible(utils::getBoolForKey(response.result, "breakfast", false, true));
}

}  // namespace vorlane
