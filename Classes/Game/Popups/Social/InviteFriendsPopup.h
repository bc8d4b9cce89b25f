#pragma once

#include <string>

#include "Managers/Social/MessageCenter.h"
#include "Popups/Social/PostPopup.h"

namespace vorlane {

class PeopleList;

// Sends gifts to the neighbours who haven't had one today, or asks them for juice or reports. Whoever is signed out can log in here.
class InviteFriendsPopup : public PostPopup {
public:
    struct Login {
        std::string origin;  // is noted with it
        const char *titleKey = "InviteLoginTitle", *textKey = "InviteLoginText";
    };

    static InviteFriendsPopup* create(MessageCenter::Kind kind, const Login& login);

    std::string getName() const override { return "InviteFriendsPopup"; }
    void buildContent() override;

private:
    InviteFriendsPopup(MessageCenter::Kind kind, const Login& login) : _kind(kind), _login(login) {}
    void _buildLogin();
    void _buildFriends();

    void _onSend();
    void _onLogin();
    void _onLoggedIn();

    const MessageCenter::Kind _kind;
    const Login _login;
    PeopleList* _friends = nullptr;  // in the picture
    std::vector<std::string> _ids;   // of its people, in their order
};

}  // namespace vorlane
