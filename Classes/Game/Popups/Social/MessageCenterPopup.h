#pragma once

#include <vector>

#include "Popups/Social/PostPopup.h"

namespace vorlane {

class PeopleList;

// What friends have sent, to be accepted.
class MessageCenterPopup : public PostPopup {
public:
    static MessageCenterPopup* create();

    std::string getName() const override { return "MessageCenterPopup"; }
    void buildContent() override;

private:
    MessageCenterPopup() = default;
    void _buildMessages();
    void _onAccept();
    static void _goToUpdate();

    std::vector<int> _ids;            // of the messages, in the order of the list; the letter about a new version comes last
    PeopleList* _messages = nullptr;  // in the picture
};

}  // namespace vorlane
