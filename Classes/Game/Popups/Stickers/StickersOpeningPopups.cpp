/*
 * Builds the notices about how the opening of a sticker pack went, and handles their buttons. The
 * shared base lays out title, picture and message, and the popups derived from it choose texts,
 * sign and buttons. A retry just closes the popup and leaves the next call to its owner, while the
 * way to the album cuts the owner off first.
 */
#include "Popups/Stickers/StickersOpeningPopups.h"

#include "App/VorlaneGame.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1300, kPictureWidth = 720, kPictureHeight = 420;

}  // namespace

// One name serves for both: "nointernet_popup" loads nointernet_popup.plist and is the prefix of
// the frames "nointernet_popup_bg" and "nointernet_popup_edith".
StickersOpeningPopup::StickersOpeningPopup(const std::string& sheet, bool withCloseButton)
    : ComposedPopup(kBlue, kWidth, withCloseButton ? kCloseButton : 0), _frames(sheet), _sheet("data/app/ui/popup/fbconnect/" + sheet + ".plist") {}

void StickersOpeningPopup::addNotice(const std::string& titleKey, const std::string& messageKey, const std::string& signFrame) {
    addTitle(TextManager::getText(titleKey));
    // Has to come before the lines below, which fetch the illustration to put the picture and both
    // figures into it.
    addIllustration(kPictureWidth, kPictureHeight, 10, 20);
    getIllustration()->setPicture(_frames + "_bg");
    addSprite(getIllustration()->getFront(), _frames + "_edith", {-190, 25});
    addSprite(getIllustration()->getFront(), signFrame, {180, 0});
    addDescription(TextManager::getText(messageKey), 1150, 10, 20, false);
}

ControlButton* StickersOpeningPopup::createButton(const std::string& textKey, int color, CCControlSelector selector) {
    return ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(textKey)), color, CCSize(480, 140), this, selector);
}

void StickersOpeningPopup::addRetryButtons() {
    addButtons(createButton("StickersPackOpenNoInternetRetry", kButtonGreen, &StickersOpeningPopup::_onRetry), 20, 30);
    // The second button joins the row that addButtons() has just set up, so the order of the two
    // calls matters.
    getButtons()->setSecondButton(createButton("StickersPackOpenNoInternetGoToBook", kButtonBlue, &StickersOpeningPopup::_onAlbum), 1);
}

void StickersOpeningPopup::_onRetry() {
    // Buttons go off before closing, so that a second tap can't trigger the same step again.
    disableButtons();
    close();
}

void StickersOpeningPopup::goToAlbum() {
    disableButtons();
    // The delegate must be gone before close(), or the owner would be told of the closing and
    // could take it for a wish to try again.
    setDelegate(nullptr);
    close();
    VorlaneGame* game = VorlaneGame::getInstance();
    // If the opening screen is still the current one, it is asked to leave by itself; from
    // elsewhere the game is sent to its destination directly.
    auto* screen = dynamic_cast<StickersPackOpeningScreen*>(game->getCurrentScreen());
    if (screen) screen->leave();
    else game->goToCaseForCity(0, -1, true);
}

// --- the four

StickersOpeningRetryingPopup* StickersOpeningRetryingPopup::create() { return autoreleased(new StickersOpeningRetryingPopup); }

void StickersOpeningRetryingPopup::buildContent() {
    addNotice("StickersPackOpenRetryTitle", "StickersPackOpenRetryMessage", "stickers_opening_stickers_icon");
    addShine(getIllustration()->getFront(), "fbconnecting_popup_arrows", {270, -120}, 1.5f);
}

StickersOpeningRPCFailedPopup* StickersOpeningRPCFailedPopup::create() { return autoreleased(new StickersOpeningRPCFailedPopup); }

void StickersOpeningRPCFailedPopup::buildContent() {
    addNotice("StickersPackOpenFailedTitle", "StickersPackOpenFailedMessage", "stickers_opening_failed");
    addRetryButtons();
}

StickersOpeningNoInternetPopup* StickersOpeningNoInternetPopup::create() { return autoreleased(new StickersOpeningNoInternetPopup); }

void StickersOpeningNoInternetPopup::buildContent() {
    addNotice("StickersPackOpenNoInternetTitle", "StickersPackOpenNoInternetMessage", "nointernet_popup_illu");
    addRetryButtons();
}

StickersOpeningSyncedPopup* StickersOpeningSyncedPopup::create(bool noPackLeft) { return autoreleased(new StickersOpeningSyncedPopup(noPackLeft)); }

void StickersOpeningSyncedPopup::buildContent() {
    addNotice("StickersPackOpenSyncedTitle", _noPackLeft ? "StickersPackOpenNoPackLeftMessage" : "StickersPackOpenSyncedMessage",
              "stickers_opening_failed");
    addButtons(createButton("BtnOkay", kButtonGreen, &StickersOpeningSyncedPopup::_onOkay), 20, 30, 0);
}

void StickersOpeningSyncedPopup::_onOkay() {
    // goToAlbum() disables the buttons itself. In the other case the popup isn't closed here, as
    // the whole game restarts.
    if (_noPackLeft) return goToAlbum();
    disableButtons();
    VorlaneGame::getInstance()->restart();
}

}  // namespace vorlane
