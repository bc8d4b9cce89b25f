#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Content/DelegateList.h"

namespace vorlane {

class MessageCenterDelegate {
public:
    virtual ~MessageCenterDelegate() = default;
    virtual void onPendingCountChanged() = 0;
};

// What other players have sent and the player has not yet accepted. The game server keeps it.
class MessageCenter {
public:
    struct Message {
        int id;
        std::string senderId;
        int kind;  // FBHelper::GameRequest
    };

    static MessageCenter* getInstance();
    void addDelegate(MessageCenterDelegate* delegate) { _delegates.add(delegate); }
    void removeDelegate(MessageCenterDelegate* delegate) { _delegates.remove(delegate); }

    void refresh();  // asks the server; nothing while the player is signed out
    void clear() { _setMessages({}); }
    int getPendingCount() const { return static_cast<int>(_messages.size()); }
    const std::vector<Message>& getMessages() const { return _messages; }

    // Takes the gifts among them, and gives what the others ask for.
    void accept(const std::vector<int>& ids, const std::function<void(bool success)>& end);

private:
    MessageCenter() = default;
    void _setMessages(const std::vector<Message>& messages);
    void _accept(const std::vector<int>& ids, const std::function<void(bool success)>& end);
    void _onAccepted(const std::vector<Message>& accepted);

    std::vector<Message> _messages;
    DelegateList<MessageCenterDelegate> _delegates;
};

}  // namespace vorlane
