#pragma once

#include <functional>
#include <string>

#include "Popup/ComposedPopup.h"
#include "Popup/MessagePopup.h"
#include "Popup/PopupWithResultCallback.h"

namespace vorlane {

// Signs the player in, wherever that is offered: the one way to do it. He is asked to wait, and told of a failure; whoever kept his profile
// to himself may try again. The origin is for the crash log. Without a network the end comes before this returns.
void logIn(const std::string& origin, const std::function<void(bool success)>& onEnd);

// Shown while the player is being signed in. Its owner closes it.
class FBConnectingPopup : public InProgressPopup {
public:
    static FBConnectingPopup* create();
    std::string getName() const override { return "FBConnectingPopup"; }

private:
    FBConnectingPopup();
};

class FBSyncFailPopup : public ComposedPopup {
public:
    static FBSyncFailPopup* create();
    std::string getName() const override { return "FBSyncFailPopup"; }
    void buildContent() override;

private:
    FBSyncFailPopup() : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside) {}
};

// Says what the login, or the start, has made of the game. Once it is made, that counts as told.
class FBSyncSuccessPopup : public ComposedPopup {
public:
    static FBSyncSuccessPopup* create();
    std::string getName() const override { return "FBSyncSuccessPopup"; }
    void buildContent() override;

private:
    FBSyncSuccessPopup();

    const std::string _text;
};

// Tells a player who kept his profile to himself what it is for. Its main button tries the login again.
class PlayWithFriendsPopup : public PopupWithResultCallback {
public:
    static PlayWithFriendsPopup* create();
    std::string getName() const override { return "PlayWithFriendsPopup"; }

protected:
    void onCloseAnimationDone() override;

private:
    PlayWithFriendsPopup();
    void _onTryAgain();

    Result _result = kClosed;
};

}  // namespace vorlane
