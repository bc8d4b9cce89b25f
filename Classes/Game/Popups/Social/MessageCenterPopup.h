#pragma once

#include <vector>

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class PeopleList;

// What friends have sent, to be accepted.
class MessageCenterPopup : public ComposedPopup {
public:
    static MessageCenterPopup* create();

    std::string getName() const override { return "MessageCenterPopup"; }
    void buildContent() override;

private:
    MessageCenterPopup() : ComposedPopup(kBlue, 1300, kCloseButton | kTapOutside) {}
    void _buildMessages();
    void _onAccept();

    const LoadedSheet _sheet{"data/app/ui/popup/friends/friends_popup.plist"};
    std::vector<int> _ids;            // of the messages, in the order of the list
    PeopleList* _messages = nullptr;  // in the picture
};

}  // namespace vorlane
