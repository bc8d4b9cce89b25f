#pragma once

#include <string>

#include "Popups/Social/PostPopup.h"

namespace vorlane {

class PeopleList;

// Sends gifts to the neighbours who haven't had one today, or asks them for something. Whoever is signed out can log in here.
class InviteFriendsPopup : public PostPopup {
public:
    enum Mode { FreeGifts = 0, AskForEnergy = 1, AskForReports = 2, OpenGift = 3 };  // the last one is for a gift that waits for the login

    static InviteFriendsPopup* create(int mode, const std::string& origin);  // the origin is noted with a login

    std::string getName() const override { return "InviteFriendsPopup"; }
    void buildContent() override;

private:
    InviteFriendsPopup(int mode, const std::string& origin);
    void _buildLogin();
    void _buildFriends();

    void _onSend();
    void _onLogin();
    void _onLoggedIn();

    const int _mode;
    const std::string _origin;
    PeopleList* _friends = nullptr;  // in the picture
    std::vector<std::string> _ids;   // of its people, in their order
};

}  // namespace vorlane
