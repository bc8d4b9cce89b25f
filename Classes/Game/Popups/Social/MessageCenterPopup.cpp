/*
 * Lists the messages that wait for the player, with a letter about an update behind them, or says
 * that there are none. The ids are gathered in the same order as the rows, and the update letter
 * has a row but no id. Accepting sorts the ticked places by that: ids go to MessageCenter in one
 * request, the letter opens a page. The popup stays open until the answer has come, and closes
 * only on success.
 */
#include "Popups/Social/MessageCenterPopup.h"

#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Popups/Social/PeopleList.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Widget/ControlButton.h"

namespace vorlane {

namespace {

User* findSender(const std::string& id) {
    if (Friend* person = FriendManager::getInstance()->getFriend(id)) return person;
    if (Teammate* teammate = FriendManager::getInstance()->getTeammate(id)) return teammate;
    return Friend::createUnknown(id);
}

}  // namespace

MessageCenterPopup* MessageCenterPopup::create() { return autoreleased(new MessageCenterPopup); }

void MessageCenterPopup::buildContent() {
    addHeading(TextManager::getText("MessagesTitle"));
    if (MessageCenter::getInstance()->getPendingCount() > 0) return _buildMessages();
    addPigeonholes(600);
    addDescription(TextManager::getText("MessagesNone"), 1080);
    addButtons(nullptr, 0, 40);
}

void MessageCenterPopup::_buildMessages() {
    std::vector<PeopleList::Entry> entries;
    for (const MessageCenter::Message& message : MessageCenter::getInstance()->getMessages()) {
        User* sender = findSender(message.senderId);
        _ids.push_back(message.id);
        const std::string kind = std::to_string(message.kind);
        entries.push_back({sender, TextManager::getTextWithArgs("Message_" + kind, {sender->getFirstName()}), "post_sign_" + kind, true});
    }
    if (MessageCenter::getInstance()->hasUpdateLetter()) {
        // Nothing is added to _ids, so the place of the letter equals their number: behind three
        // messages it is place 3.
        entries.push_back({Friend::createUnknown(""), TextManager::getText("Message_Update"), "post_sign_update", true});
    }
    // When the letter is all there is, this text is left out.
    if (!_ids.empty()) addDescription(TextManager::getText("MessagesText"), 1100, 20);
    _messages = PeopleList::addTo(this, 640, entries);
    addButtons(ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("MessagesAccept")), kButtonGreen, {560, 130}, this,
                                                     &MessageCenterPopup::_onAccept),
               0, 20);
}

void MessageCenterPopup::_onAccept() {
    std::vector<int> accepted;
    for (const std::size_t place : _messages->getTicked()) {
        // With three ids, places 0 to 2 are messages and place 3 is the letter.
        if (place < _ids.size()) accepted.push_back(_ids[place]);
        else _goToUpdate();
    }
    // Also reached when only the letter was ticked: there is nothing to ask the server for then.
    if (accepted.empty()) return close();
    getButtons()->setWaiting(true);
    MessageCenter::getInstance()->accept(accepted, [self = WeakPtr<MessageCenterPopup>(this)](bool success) {
        // The player may have closed the popup before the answer came; then neither the buttons
        // nor a notice are touched.
        if (!self || self->getState() != kOpen) return;
        self->getButtons()->setWaiting(false);
        // After a failure the popup stays with its ticks, so that accepting can be tried again.
        if (success) self->close();
        else NoInternetPopup::create()->open();
    });
}

void MessageCenterPopup::_goToUpdate() {
    MessageCenter::getInstance()->appUpdateAvailable = false;
    platform::openUrlString();
}

}  // namespace vorlane
