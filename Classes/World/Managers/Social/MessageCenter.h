#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

struct RPCResponse;

// The player's post. What others have sent and he has not yet accepted, the game server keeps. What he sends is noted in his record with the
// touch that decides it, and repeated until the server has answered: so nobody gets the same twice in a day, or is offered it.
class MessageCenter {
public:
    // What a message is. Good news, the last three, bring a lucky card, juice or chips; one neighbour at a time answers them with the same.
    enum Kind { kGift = 0, kAskForEnergy = 1, kAskForReports = 2, kCard = 3, kInvitation = 4, kNews = 5, kNewLevel = 6, kNewRank = 7 };
    struct Message {
        int id;
        std::string senderId;
        int kind;
    };
    using End = std::function<void(bool success)>;

    static MessageCenter* getInstance();

    void refresh();  // asks the server, and tells it what it hasn't answered yet; nothing while the player is signed out
    void clear() { _messages.clear(); }
    int getPendingCount() const;  // with the game's own letter
    const std::vector<Message>& getMessages() const { return _messages; }

    bool appUpdateAvailable = false;  // one more letter tells of it, until it has been read
    bool hasUpdateLetter() const;

    // Takes the gifts among them, and gives what the others ask for.
    void accept(const std::vector<int>& ids, const End& end);

    // --- sending (MessageCenterSending.cpp)
    std::vector<std::string> findRecipients(int kind) const;  // the teammates who haven't had this today
    // The key is that of a gift, which each of them opens once: with the letter, or behind a link.
    void send(int kind, const std::vector<std::string>& recipients, const End& end = nullptr, const std::string& giftKey = "");
    static bool canTellEverybody();                             // there are teammates, and a way to reach them
    void tellEverybody(Kind news, const std::string& giftKey);  // who hasn't had good news today

private:
    MessageCenter() = default;
    static void _ask(const char* action, CCDictionary* params, const std::function<void(const RPCResponse&)>& end);
    void _accept(const std::vector<int>& ids, const End& end);
    void _onAccepted(const std::vector<Message>& accepted);
    static void _takeGift(int kind);

    static CCDictionary* _findLetter(int kind, const std::vector<std::string>& recipients);
    void _sendAgain();
    void _post(CCDictionary* letter, const End& end);
    void _onPosted(CCDictionary* letter, const RPCResponse& response);

    std::vector<Message> _messages;
};

}  // namespace vorlane
