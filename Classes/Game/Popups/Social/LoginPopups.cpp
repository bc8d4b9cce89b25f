/*
 * Runs the login from the waiting popup to its end, and holds the popups that tell what came of
 * it. After a short delay FBHelper does the work and calls back once the syncs asked for are
 * through. The waiting popup is then closed, the caller hears the result, and only after that is a
 * failure shown. One kind of failure offers another try, which goes through the whole course again
 * with the same callback.
 */
#include "Popups/Social/LoginPopups.h"

#include "Font/Textfield.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

void buildNotice(ComposedPopup* popup, const std::string& titleKey, const std::string& text) {
    popup->addTitle(TextManager::getText(titleKey));
    popup->addDescription(text, 1100, 0, 30, false);
    popup->addButtons(nullptr, 0, 60, 0);
}

// Whose game goes on: the one from here, or that of the account. By how it came.
constexpr const char* kOutcomes[] = {"VR_FbSyncSuccess_Desc", "VR_FbSyncSuccess_GameIsBack", "VR_FbSyncSuccess_GuestWaits",
                                     "VR_FbSyncSuccess_FirstLogin"};

void tellFailure(FBException::ErrorType error, const std::function<void()>& tryAgain) {
    // Only a declined profile is something the player can put right by trying again; other errors
    // get a plain notice.
    if (error != FBException::kProfileDeclined) return FBSyncFailPopup::create()->open();
    PlayWithFriendsPopup::create()->openWithCallback([=](PopupWithResultCallback::Result result) {
        if (result == PopupWithResultCallback::kMainButton) tryAgain();
    });
}

}  // namespace

void logIn(const std::string& origin, const std::function<void(bool success)>& onEnd) {
    // Seconds for which the waiting popup stands before the login starts, so that it doesn't just
    // flash by.
    constexpr float kTimeToRead = 1;
    if (!Player::isOnline()) {
        NoInternetPopup::create()->open();
        return onEnd(false);
    }
    // The callback below keeps a copy of this reference, so the popup still exists when the login
    // ends and can be closed.
    const RefPtr<Popup> waiting = FBConnectingPopup::create();
    waiting->open();
    const auto end = [=](bool success, FBException::ErrorType error) {
        waiting->close();
        onEnd(success);
        // The caller's callback runs once for each attempt: a declined login followed by a good
        // one gives it false and then true. It must therefore bear being called again.
        if (!success) tellFailure(error, [=] { logIn(origin, onEnd); });
    };
    // The delay is an action of the waiting popup, so it needs that popup to be running, which is
    // why it is opened first.
    waiting->runAction(CCSequence::create(
        CCDelayTime::create(kTimeToRead), CCCallFunc::create([=](CCNode*) {
            FBHelper::getInstance()->login(
                origin, {FBHelper::kSyncGameState, FBHelper::kSyncTeammates, FBHelper::kSyncDailyBonus, FBHelper::kSyncTeammatesScores}, end);
        })));
}

FBConnectingPopup::FBConnectingPopup() : InProgressPopup(TextManager::getText("VR_FbConnecting")) {}
FBConnectingPopup* FBConnectingPopup::create() { return autoreleased(new FBConnectingPopup); }

FBSyncFailPopup* FBSyncFailPopup::create() { return autoreleased(new FBSyncFailPopup); }
void FBSyncFailPopup::buildContent() { buildNotice(this, "VR_FbSyncFail_Title", TextManager::getText("VR_FbSyncFail_Desc")); }

// The text is put together here and not in buildContent, because the arrival is forgotten at once.
// The initializers run before the body, so both the outcome and the reward are still read from it.
// The arrival is the index into the outcomes.
FBSyncSuccessPopup::FBSyncSuccessPopup()
    : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside),
      _text(TextManager::getTextWithArgs(kOutcomes[Player::getInstance()->getArrival()],
                                         {std::to_string(Player::getInstance()->getLoginRewardTaken())})) {
    Player::getInstance()->forgetArrival();
}
FBSyncSuccessPopup* FBSyncSuccessPopup::create() { return autoreleased(new FBSyncSuccessPopup); }
void FBSyncSuccessPopup::buildContent() { buildNotice(this, "VR_FbSyncSuccess_Title", _text); }

// --- play with friends

PlayWithFriendsPopup* PlayWithFriendsPopup::create() { return autoreleased(new PlayWithFriendsPopup); }

PlayWithFriendsPopup::PlayWithFriendsPopup() : PopupWithResultCallback(kBlue, 1200, 640, kCloseButton | kTapOutside) {
    Textfield* text = Textfield::create(TextManager::getText("VR_FbPlayWithFriends"), TextStyle(64), TextStroke(4), CCSize(1000, 0));
    text->setPositionY(90);
    getContentNode()->addChild(text);
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::getText("VR_FbTryAgain"), kButtonGreen, CCSize(550, 130), this,
                                                                  &PlayWithFriendsPopup::_onTryAgain);
    button->setPositionY(-190);
    addControl(button, 0);
}

void PlayWithFriendsPopup::_onTryAgain() {
    // Only noted here; the caller gets it when the closing animation is done. Closing in another
    // way leaves the result at kClosed, and the login isn't tried again.
    _result = kMainButton;
    close();
}

// The answer may open the next popup.
void PlayWithFriendsPopup::onCloseAnimationDone() {
    // The base class may let go of the popup, and the result is still read after that, so a
    // reference is held to the end of the method.
    const RefPtr<PlayWithFriendsPopup> held = this;
    PopupWithResultCallback::onCloseAnimationDone();
    _sendResult(_result);
}

}  // namespace vorlane
