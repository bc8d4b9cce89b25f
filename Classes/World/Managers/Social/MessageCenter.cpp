/*
 * Fetches the player's messages from the game server and accepts them for their gifts. An
 * acceptance goes out with a ticket from Player, which is dropped once the answer has been dealt
 * with. If the answer got lost the ticket stays, and the next refresh or accept sends it again
 * with no ids, to hear that answer. Gifts are given for what the server says was accepted, not for
 * what was asked.
 */
#include "Managers/Social/MessageCenter.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

constexpr const char* kAccept = "acceptMessages";

// What a message brings, apart from its words.
constexpr struct {
    MessageCenter::Kind kind;
    const char* reward;
} kGifts[] = {{MessageCenter::kGift, "food_0"},
              {MessageCenter::kCard, "lucky_card"},
              {MessageCenter::kNews, "lucky_card"},
              {MessageCenter::kNewLevel, "food_0"},
              {MessageCenter::kNewRank, "food_1"}};

std::vector<MessageCenter::Message> readMessages(const RPCResponse& response) {
    std::vector<MessageCenter::Message> messages;
    // A failed response and a missing list both give no messages.
    CCArray* list = response.success ? utils::getArrayForKey(response.result, "messages", false, true) : nullptr;
    for (int i = 0; list && i < list->count(); ++i) {
        auto* entry = dynamic_cast<CCDictionary*>(list->objectAtIndex(i));
        if (entry) {
            messages.push_back({utils::parseIntForKey(entry, "id"), utils::getStringForKey(entry, "from"), utils::parseIntForKey(entry, "kind")});
        }
    }
    return messages;
}

}  // namespace

MessageCenter* MessageCenter::getInstance() {
    static auto* center = new MessageCenter;
    return center;
}

bool MessageCenter::hasUpdateLetter() const { return appUpdateAvailable && Player::isOnline(); }

int MessageCenter::getPendingCount() const { return static_cast<int>(_messages.size()) + (hasUpdateLetter() ? 1 : 0); }

void MessageCenter::_ask(const char* action, CCDictionary* params, const std::function<void(const RPCResponse&)>& end) {
    putText(params, "fb_id", Player::getInstance()->getId());
    RPCRequest* request = RPCRequest::create();
    request->addAction(action, params);
    // The end is called for each response; the requests here have one action.
    request->send([=](const std::vector<RPCResponse>& responses) {
        for (const RPCResponse& response : responses) end(response);
    });
}

void MessageCenter::refresh() {
    if (!Player::isFacebookConnectedAndOnline()) return;
    if (Player::getInstance()->hasTicket(kAccept)) _accept({}, [](bool) {});  // the answer to the last time got lost
    _sendAgain();
    _ask("getMessages", CCDictionary::create(), [this, id = Player::getInstance()->getId()](const RPCResponse& response) {
        // After a failure the old list stays.
        if (response.success && Player::getInstance()->getId() == id) _messages = readMessages(response);  // another one may play by now
    });
}

// A ticket brings one answer: one that got lost has to be heard first.
void MessageCenter::accept(const std::vector<int>& ids, const End& end) {
    if (!Player::getInstance()->hasTicket(kAccept)) return _accept(ids, end);
    _accept({}, [=](bool) {
        // Still there means that the answer was lost again. New ids can't go out with the old
        // ticket, so this attempt fails.
        if (Player::getInstance()->hasTicket(kAccept)) end(false);
        else _accept(ids, end);
    });
}

void MessageCenter::_accept(const std::vector<int>& ids, const End& end) {
    CCDictionary* params = CCDictionary::create();
    CCArray* wanted = CCArray::create();
    for (const int id : ids) wanted->addObject(CCInteger::create(id));
    params->setObject(wanted, "messages");
    const std::string ticket = Player::getInstance()->getTicket(kAccept);
    putText(params, "ticket", ticket);
    _ask(kAccept, params, [=](const RPCResponse& response) {
        Player* player = Player::getInstance();
        const bool isAwaited = player->hasTicket(kAccept) && player->getTicket(kAccept) == ticket;  // it may have been asked for twice
        // Success brings the gifts, a refusal frees the ticket for the next attempt, and a lost
        // answer keeps it. A second answer to the same ticket brings no gifts, but its caller is
        // still told.
        if (isAwaited && response.success) _onAccepted(readMessages(response));
        else if (isAwaited && !response.isLost()) player->dropTicket(kAccept);
        end(response.success);
    });
}

void MessageCenter::_onAccepted(const std::vector<Message>& accepted) {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        // The ticket and the gifts belong in one save: with only the first saved the gifts would
        // be lost, with only the second they could be given again.
        player->dropTicket(kAccept);
        for (const Message& message : accepted) {
            const auto isAccepted = [&](const Message& other) { return other.id == message.id; };
            // A message that isn't in the list has nothing to remove here, but its gift is still
            // given.
            _messages.erase(std::remove_if(_messages.begin(), _messages.end(), isAccepted), _messages.end());
            _takeGift(message.kind);
        }
        TrophyManager::getInstance()->addMessagesAccepted(static_cast<int>(accepted.size()));
        player->saveGameState();
    });
    // Has to follow the dropping of the ticket, or refresh would send the same acceptance again.
    refresh();  // others may have been opened behind a link, or on another computer
}

void MessageCenter::_takeGift(int kind) {
    for (const auto& gift : kGifts) {
        // Kinds without a row, such as kInvitation, bring nothing.
        if (gift.kind != kind) continue;
        RewardItemData reward = FlashVars::makeRewardItem(gift.reward, 1, false);
        Player::getInstance()->grantReward(&reward);
        // Kinds 5 to 7 count as celebrations: a kNewRank gives "food_1" and is reported, a kGift
        // gives "food_0" and is not.
        if (kind >= kNews) TrophyManager::getInstance()->onCelebrationReward(gift.reward);
    }
}

}  // namespace vorlane
