#include "Popups/Social/InviteFriendsPopup.h"

#include "App/VorlaneGame.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Popups/Social/PeopleList.h"
#include "Screens/Home/HomeScreen.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const CCSize kButton(560, 130);

constexpr struct {
    const char *titleKey, *textKey, *buttonKey;
} kModes[] = {
    {"InviteGiftsTitle", "InviteGiftsText", "InviteGiftsButton"},
    {"InviteEnergyTitle", "InviteEnergyText", "InviteAskButton"},
    {"InviteReportsTitle", "InviteReportsText", "InviteAskButton"},
};

}  // namespace

InviteFriendsPopup::InviteFriendsPopup(int mode, const std::string& origin) : _mode(mode), _origin(origin) {}

InviteFriendsPopup* InviteFriendsPopup::create(int mode, const std::string& origin) { return autoreleased(new InviteFriendsPopup(mode, origin)); }

void InviteFriendsPopup::buildContent() {
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    addHeading(TextManager::getText(isConnected ? kModes[_mode].titleKey : "InviteLoginTitle"));
    if (!isConnected) return _buildLogin();
    if (FriendManager::getInstance()->getFriends()->count() > 0) return _buildFriends();
    addPhotoBoard(false);
    addDescription(TextManager::getText("InviteNoFriends"), 1080);
    addButtons(nullptr, 0, 40);
}

void InviteFriendsPopup::_buildLogin() {
    addPhotoBoard(true);
    addDescription(TextManager::getText("InviteLoginText"), 1080);
    if (const int energy = Player::getInstance()->getLoginReward()) {
        addSubtitle(TextManager::getTextWithArgs("Get40Energy", {std::to_string(energy)}), 0, 20, 1080, 1.6f);
    }
    addButtons(ControlButton::createColoredWithTitle(TextManager::getText("VR_FbButtonLogin"), kButtonDarkBlue, kButton, this,
                                                     &InviteFriendsPopup::_onLogin),
               0, 40);
}

void InviteFriendsPopup::_buildFriends() {
    std::vector<PeopleList::Entry> entries;
    CCDictionary* friends = FriendManager::getInstance()->getFriends();
    for (auto* id : friends->allKeys()->as<CCString>()) {
        Friend* person = FriendManager::getInstance()->getFriend(id->getString());
        _ids.push_back(id->getString());
        entries.push_back({person, person->getName(), "post_sign_" + std::to_string(_mode)});
    }
    addDescription(TextManager::getText(kModes[_mode].textKey), 1100, 20);
    _friends = PeopleList::addTo(this, 640, entries);
    addButtons(ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(kModes[_mode].buttonKey)), kButtonGreen, kButton,
                                                     this, &InviteFriendsPopup::_onSend),
               0, 20);
}

void InviteFriendsPopup::_onSend() {
    std::vector<std::string> recipients;
    for (const int place : _friends->getTicked()) recipients.push_back(_ids[static_cast<std::size_t>(place)]);
    if (recipients.empty()) return close();
    getButtons()->setWaiting(true);
    const auto end = [self = WeakPtr<InviteFriendsPopup>(this)](bool success, FBException::ErrorType error) {
        if (!self || self->getState() != kOpen) return;
        self->getButtons()->setWaiting(false);
        if (success) self->close();
        else if (error == FBException::kRequestFailed) NoInternetPopup::create()->open();
    };
    FBHelper::getInstance()->sendGameRequest(recipients, static_cast<FBHelper::GameRequest>(_mode), "", TextManager::getText(kModes[_mode].titleKey),
                                             end);
}

// --- login

void InviteFriendsPopup::_onLogin() {
    logIn(_origin, [self = WeakPtr<InviteFriendsPopup>(this)](bool success) {
        if (success && self) self->_onLoggedIn();
    });
}

// Where the game is under way, it starts again with the player's own progress.
void InviteFriendsPopup::_onLoggedIn() {
    auto* home = dynamic_cast<HomeScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    if (!home) return VorlaneGame::getInstance()->restart();
    if (!FBHelper::getInstance()->isLoginRunning()) create(_mode, _origin)->enqueue(Popup::kNext);  // else nobody knows the friends yet
    home->onLoginElsewhere();
    close();
}

}  // namespace vorlane
