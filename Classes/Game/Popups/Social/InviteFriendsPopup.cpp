/*
 * Shows one of three contents, chosen when the popup is built: a login for a player who isn't
 * connected, a list of friends to tick, or a board with a sentence when there is nobody to write
 * to. The kind picks the texts, the recipients and the sign on each row. Sending turns the ticked
 * places of the list back into ids, so the ids and the rows must keep the same order. A login ends
 * either in a restart or in a refreshed home screen.
 */
#include "Popups/Social/InviteFriendsPopup.h"

#include "App/VorlaneGame.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/PeopleList.h"
#include "Screens/Home/HomeScreen.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "services/Social.h"

namespace vorlane {

namespace {

const CCSize kButton(560, 130);

// By the kind of what is sent.
constexpr struct {
    // The kind is used as the index, so these rows must keep the order of MessageCenter::Kind, and
    // a new kind needs a row of its own.
    const char *titleKey, *textKey, *buttonKey, *nobodyLeftKey;
} kTexts[] = {
    {"InviteGiftsTitle", "InviteGiftsText", "InviteGiftsButton", "InviteGiftsAllServed"},
    {"InviteEnergyTitle", "InviteEnergyText", "InviteAskButton", "InviteEnergyAllAsked"},
    {"InviteReportsTitle", "InviteReportsText", "InviteAskButton", "InviteReportsAllAsked"},
};

}  // namespace

InviteFriendsPopup* InviteFriendsPopup::create(MessageCenter::Kind kind, const Login& login) {
    return autoreleased(new InviteFriendsPopup(kind, login));
}

void InviteFriendsPopup::buildContent() {
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    addHeading(TextManager::getText(isConnected ? kTexts[_kind].titleKey : _login.titleKey));
    if (!isConnected) return _buildLogin();
    _ids = MessageCenter::getInstance()->findRecipients(_kind);
    if (!_ids.empty()) return _buildFriends();
    addPhotoBoard(Player::hasTeammates());
    // An empty list has two causes: with teammates, all have been served already; without them,
    // there is nobody to ask.
    addDescription(TextManager::getText(Player::hasTeammates() ? kTexts[_kind].nobodyLeftKey : "InviteNoFriends"), 1080);
    addButtons(nullptr, 0, 40);
}

void InviteFriendsPopup::_buildLogin() {
    addPhotoBoard(true);
    addDescription(TextManager::getText(_login.textKey), 1080);
    const int energy = Player::getInstance()->getLoginReward();
    if (energy > 0 && !sdk::Social::hasAccount()) {  // an account that is here has had its first login
        addSubtitle(TextManager::getTextWithArgs("Get40Energy", {std::to_string(energy)}), 0, 20, 1080, 1.6f);
    }
    addButtons(ControlButton::createColoredWithTitle(TextManager::getText("VR_FbButtonLogin"), kButtonDarkBlue, kButton, this,
                                                     &InviteFriendsPopup::_onLogin),
               0, 40);
}

void InviteFriendsPopup::_buildFriends() {
    std::vector<PeopleList::Entry> entries;
    for (const std::string& id : _ids) {
        Friend* person = FriendManager::getInstance()->getFriend(id);
        // Each entry gets the place of its id: the third row belongs to _ids[2]. The sign follows
        // the kind, so kind 1 shows "post_sign_1".
        entries.push_back({person, person->getName(), "post_sign_" + std::to_string(_kind)});
    }
    addDescription(TextManager::getText(kTexts[_kind].textKey), 1100, 20);
    _friends = PeopleList::addTo(this, 640, entries);
    addButtons(ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(kTexts[_kind].buttonKey)), kButtonGreen, kButton,
                                                     this, &InviteFriendsPopup::_onSend),
               0, 20);
}

void InviteFriendsPopup::_onSend() {
    std::vector<std::string> recipients;
    for (const int place : _friends->getTicked()) recipients.push_back(_ids[static_cast<std::size_t>(place)]);
    // With nobody ticked the button just closes the popup, and nothing is sent.
    if (recipients.empty()) return close();
    send(_kind, recipients);
}

// --- login

void InviteFriendsPopup::_onLogin() {
    // The popup may be gone before the login ends, so the callback holds it weakly. A failure
    // needs nothing here, since logIn tells the player itself.
    logIn(_login.origin, [self = WeakPtr<InviteFriendsPopup>(this)](bool success) {
        if (success && self) self->_onLoggedIn();
    });
}

// Where the game is under way, it starts again with the player's own progress.
void InviteFriendsPopup::_onLoggedIn() {
    auto* home = dynamic_cast<HomeScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    if (!home) return VorlaneGame::getInstance()->restart();
    // Only the home screen can take over the new state without a restart. The popup closes before
    // the screen is told.
    close();
    home->onLoggedIn();
}

}  // namespace vorlane
