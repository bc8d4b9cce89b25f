#include "Managers/Social/MessageCenter.h"

#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/FBHelper.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

constexpr const char *kGift = "food_0", *kAccept = "acceptMessages";

std::vector<MessageCenter::Message> readMessages(const RPCResponse& response) {
    std::vector<MessageCenter::Message> messages;
    CCArray* list = response.success ? utils::getArrayForKey(response.result, "messages", false, true) : nullptr;
    for (int i = 0; list && i < list->count(); ++i) {
        auto* entry = dynamic_cast<CCDictionary*>(list->objectAtIndex(i));
        if (entry) {
            messages.push_back({utils::parseIntForKey(entry, "id"), utils::getStringForKey(entry, "from"), utils::parseIntForKey(entry, "kind")});
        }
    }
    return messages;
}

void ask(const char* action, CCDictionary* params, const std::function<void(const RPCResponse&)>& end) {
    putText(params, "fb_id", Player::getInstance()->getId());
    RPCRequest* request = RPCRequest::create();
    request->addAction(action, params);
    request->send([=](const std::vector<RPCResponse>& responses) {
        for (const RPCResponse& response : responses) end(response);
    });
}

}  // namespace

MessageCenter* MessageCenter::getInstance() {
    static auto* center = new MessageCenter;
    return center;
}

void MessageCenter::_setMessages(const std::vector<Message>& messages) {
    _messages = messages;
    _delegates.tell([](MessageCenterDelegate* delegate) { delegate->onPendingCountChanged(); });
}

void MessageCenter::refresh() {
    if (!Player::isFacebookConnectedAndOnline()) return;
    if (Player::getInstance()->hasTicket(kAccept)) _accept({}, [](bool) {});  // the answer to the last time got lost
    ask("getMessages", CCDictionary::create(), [this](const RPCResponse& response) {
        if (response.success && Player::getInstance()->isFacebookConnected()) _setMessages(readMessages(response));
    });
}

// A ticket brings one answer: one that got lost has to be heard first.
void MessageCenter::accept(const std::vector<int>& ids, const std::function<void(bool success)>& end) {
    if (!Player::getInstance()->hasTicket(kAccept)) return _accept(ids, end);
    _accept({}, [=](bool) {
        if (Player::getInstance()->hasTicket(kAccept)) end(false);
        else _accept(ids, end);
    });
}

void MessageCenter::_accept(const std::vector<int>& ids, const std::function<void(bool success)>& end) {
    CCDictionary* params = CCDictionary::create();
    CCArray* wanted = CCArray::create();
    for (const int id : ids) wanted->addObject(CCInteger::create(id));
    params->setObject(wanted, "messages");
    const std::string ticket = Player::getInstance()->getTicket(kAccept);
    putText(params, "ticket", ticket);
    ask(kAccept, params, [=](const RPCResponse& response) {
        Player* player = Player::getInstance();
        const bool isAwaited = player->hasTicket(kAccept) && player->getTicket(kAccept) == ticket;  // it may have been asked for twice
        if (isAwaited && response.success) _onAccepted(readMessages(response));
        else if (isAwaited && !response.isLost()) player->dropTicket(kAccept);
        end(response.success);
    });
}

void MessageCenter::_onAccepted(const std::vector<Message>& accepted) {
    int gifts = 0;
    std::vector<Message> left = _messages;
    for (const Message& message : accepted) {
        gifts += message.kind == FBHelper::kGift;
        left.erase(std::remove_if(left.begin(), left.end(), [&](const Message& other) { return other.id == message.id; }), left.end());
    }
    RewardItemData reward = FlashVars::makeRewardItem(kGift, gifts, false);
    Player::getInstance()->saveTogether([&] {
        Player::getInstance()->dropTicket(kAccept);
        if (gifts > 0) Player::getInstance()->grantReward(&reward);
        TrophyManager::getInstance()->addMessagesAccepted(static_cast<int>(accepted.size()));
        Player::getInstance()->saveGameState();
    });
    _setMessages(left);
}

}  // namespace vorlane
