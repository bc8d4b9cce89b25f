// What the player sends to others, once a day.

#include <algorithm>

#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Network/RPCResponse.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

constexpr char kDate[] = "date", kServed[] = "served", kLetters[] = "letters";  // of the post in the player's record

// Both getters go by the current player's game state on each call, so nothing here holds on to a
// list that belongs to another player.
CCDictionary* getPost() { return utils::getDictionaryForKey(Player::getInstance()->getGameState(), "post", true, true); }
CCArray* getLetters() { return utils::getArrayForKey(getPost(), kLetters, true, true); }

// Who has had what today, by the kind of message.
CCDictionary* getServed() {
    CCDictionary* post = getPost();
    const int today = static_cast<int>(utils::currentTime() / utils::kDay);
    // The day is the clock's time in whole days. Once it differs from the stored one, the lists of
    // that other day go, while the letters in the same post stay, since they still wait for an
    // answer.
    if (utils::parseIntForKey(post, kDate) != today) post->removeObjectForKey(kServed);
    putInt(post, kDate, today);
    return utils::getDictionaryForKey(post, kServed, true, true);
}

// Of good news everybody hears once a day, whatever they are.
std::string getRound(int kind) { return std::to_string(std::min<int>(kind, MessageCenter::kNews)); }
// Kinds below kNews each have a round of their own, and everything from kNews up shares one.
// Whoever has heard one sort of news today is thus left out of the next sort too.
std::string getRound(CCDictionary* letter) { return getRound(utils::parseIntForKey(letter, "kind")); }

// A missing list contains nobody, so callers may pass null.
bool contains(CCArray* ids, const std::string& id) {
    for (int i = 0; ids && i < ids->count(); ++i) {
        if (utils::getStringAtIndex(ids, i) == id) return true;
    }
    return false;
}

}  // namespace

// Starts from the whole team and strikes out whoever has had this round today. For kinds below
// kNews it also strikes out those to whom a letter is still under way.
std::vector<std::string> MessageCenter::findRecipients(int kind) const {
    std::vector<std::string> recipients = FriendManager::getInstance()->listTeam();
    const std::string round = getRound(kind);
    const auto strike = [&](CCArray* served) {
        const auto isServed = [=](const std::string& id) { return contains(served, id); };
        // remove_if only moves the remaining ids forward, and erase cuts off the rest. The order
        // of the team is kept.
        recipients.erase(std::remove_if(recipients.begin(), recipients.end(), isServed), recipients.end());
    };
    strike(utils::getArrayForKey(getServed(), round));
    if (kind >= kNews) return recipients;  // one neighbour answers each
    // An unanswered letter isn't in the served lists yet. Without this loop its recipients would
    // be offered again until the answer comes.
    for (auto* letter : getLetters()->only<CCDictionary>()) {
        if (getRound(letter) == round) strike(utils::getArrayForKey(letter, "recipients"));
    }
    return recipients;
}

bool MessageCenter::canTellEverybody() { return Player::isFacebookConnectedAndOnline() && Player::hasTeammates(); }

void MessageCenter::tellEverybody(Kind news, const std::string& giftKey) {
    const std::vector<std::string> recipients = findRecipients(news);
    if (!recipients.empty()) send(news, recipients, nullptr, giftKey);
}

// The same that the server hasn't answered yet, or null. Thanks and news are new each time.
CCDictionary* MessageCenter::_findLetter(int kind, const std::vector<std::string>& recipients) {
    for (auto* letter : getLetters()->only<CCDictionary>()) {
        CCArray* ids = utils::getArrayForKey(letter, "recipients");
        const auto isAddressed = [=](const std::string& id) { return contains(ids, id); };
        const bool isSame = kind != kCard && kind < kNews && utils::parseIntForKey(letter, "kind") == kind;
        // The letter may name more people than are asked for: one to A, B and C serves a call for
        // B and C, but a call for C and D needs a new one.
        if (isSame && std::all_of(recipients.begin(), recipients.end(), isAddressed)) return letter;
    }
    return nullptr;
}

void MessageCenter::send(int kind, const std::vector<std::string>& recipients, const End& end, const std::string& giftKey) {
    // A repeat goes out as the stored letter with its old ticket, so that the server can tell that
    // it is the same.
    if (CCDictionary* letter = _findLetter(kind, recipients)) return _post(letter, end);
    CCArray* ids = CCArray::create();
    for (const std::string& id : recipients) ids->addObject(CCString::create(id));
    CCDictionary* letter = CCDictionary::create();
    Player* player = Player::getInstance();
    putInt(letter, "kind", kind);
    putText(letter, "ticket", player->drawTicket());
    if (!giftKey.empty()) putText(letter, "reward_key", giftKey);
    letter->setObject(ids, "recipients");
    // The letter is stored and saved before it is posted. If the answer gets lost or the game is
    // closed, it is still there for _sendAgain.
    getLetters()->addObject(letter);
    player->saveGameState();
    _post(letter, end);
}

void MessageCenter::_sendAgain() {
    // Goes through a copy of the list, because _onPosted takes letters out of the original.
    for (auto* letter : CCArray::createWithArray(getLetters())->only<CCDictionary>()) _post(letter, nullptr);
}

// A ticket brings one answer, however often it is shown.
void MessageCenter::_post(CCDictionary* letter, const End& end) {
    const bool isInvitation = utils::parseIntForKey(letter, "kind") == kInvitation;
    // Keeps the letter alive until the answer comes, even if the list has let go of it by then.
    const RefPtr<CCDictionary> held = letter;
    _ask(isInvitation ? "inviteTeammate" : "sendMessages", CCDictionary::createWithDictionary(letter), [=](const RPCResponse& response) {
        const bool isAwaited = getLetters()->containsObject(held);  // neither answered already, nor another player's
        // A lost answer leaves the letter in the list for another try. A refusal is an answer too,
        // and settles it.
        if (isAwaited && !response.isLost()) _onPosted(held, response);
        if (end) end(response.success);
    });
}

void MessageCenter::_onPosted(CCDictionary* letter, const RPCResponse& response) {
    Player* player = Player::getInstance();
    const int kind = utils::parseIntForKey(letter, "kind");
    player->saveTogether([&] {
        getLetters()->removeObject(letter);
        player->saveGameState();
        // Leaves only the lambda, so refresh() still runs after a refusal. The letter is gone by
        // then and isn't sent again.
        if (!response.success) return;
        CCArray* served = utils::getArrayForKey(getServed(), getRound(kind), true, true);
        CCArray *ids = utils::getArrayForKey(response.result, "served"), *joined = utils::getArrayForKey(response.result, "joined");
        // The server's list counts, not the letter's. If three were addressed and two served, the
        // third isn't marked and can still be picked today.
        for (int i = 0; ids && i < ids->count(); ++i) served->addObject(ids->objectAtIndex(i));
        // Gifts count by how many the server says arrived, a card as one for each letter.
        if (kind == kGift) TrophyManager::getInstance()->addGiftsSent(utils::getIntForKey(response.result, "arrived"));
        if (kind == kCard) TrophyManager::getInstance()->addCardsSent(1);
        if (!joined) return;
        FriendManager::getInstance()->setTeammates(joined, true);
        player->addRecruits(joined);
    });
    refresh();  // some answer at once
}

}  // namespace vorlane
