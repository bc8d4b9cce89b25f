#include "Popups/Stickers/StickersOpeningPopups.h"

#include "App/VorlaneGame.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1300, kPictureWidth = 720, kPictureHeight = 420;

}  // namespace

StickersOpeningPopup::StickersOpeningPopup(const std::string& sheet, bool withCloseButton)
    : ComposedPopup(kBlue, kWidth, withCloseButton ? kCloseButton : 0),
      _frames(sheet),
      _sheet("data/app/ui/popup/fbconnect/" + sheet + ".plist") {}

void StickersOpeningPopup::addNotice(const std::string& titleKey, const std::string& messageKey, const std::string& signFrame) {
    AssetManager* assets = AssetManager::getInstance();
    addTitle(TextManager::getText(titleKey));
    addIllustration(kPictureWidth, kPictureHeight, 10, 20);
    if (CCSprite* ground = assets->createSprite(_frames + "_bg")) getIllustration()->setPicture(ground, true);
    if (CCSprite* edith = assets->createSprite(_frames + "_edith")) getIllustration()->addNode(edith, {-190, 25}, 0, false);
    if (CCSprite* sign = assets->createSprite(signFrame)) getIllustration()->addNode(sign, {180, 0}, 0, false);
    addDescription(TextManager::getText(messageKey), 1150, 10, 20, false);
}

ControlButton* StickersOpeningPopup::createButton(const std::string& textKey, int color, CCControlSelector selector) {
    return ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(textKey)), color, CCSize(480, 140), this,
                                                 selector);
}

void StickersOpeningPopup::addRetryButtons() {
    addButtons(createButton("StickersPackOpenNoInternetRetry", kButtonGreen, &StickersOpeningPopup::_onRetry), 20, 30);
    getButtons()->setSecondButton(createButton("StickersPackOpenNoInternetGoToBook", kButtonBlue, &StickersOpeningPopup::_onAlbum), 1);
}

void StickersOpeningPopup::_onRetry(CCObject* sender, unsigned event) {
    disableButtons();
    close();
}

void StickersOpeningPopup::goToAlbum() {
    disableButtons();
    setDelegate(nullptr);
    close();
    VorlaneGame* game = VorlaneGame::getInstance();
    auto* screen = dynamic_cast<StickersPackOpeningScreen*>(game->getCurrentScreen());
    if (screen) screen->leave();
    else game->goToCaseForCity(0, -1, true);
}

// --- the four

StickersOpeningRetryingPopup* StickersOpeningRetryingPopup::create() { return autoreleased(new StickersOpeningRetryingPopup); }

void StickersOpeningRetryingPopup::buildContent() {
    addNotice("StickersPackOpenRetryTitle", "StickersPackOpenRetryMessage", "stickers_opening_stickers_icon");
    CCSprite* arrows = AssetManager::getInstance()->createSprite("fbconnecting_popup_arrows");
    if (!arrows) return;
    arrows->runAction(CCRepeatForever::create(CCRotateBy::create(1.5f, 360)));
    getIllustration()->addNode(arrows, {270, -120}, 1, false);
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

StickersOpeningSyncedPopup* StickersOpeningSyncedPopup::create(bool noPackLeft) {
    return autoreleased(new StickersOpeningSyncedPopup(noPackLeft));
}

void StickersOpeningSyncedPopup::buildContent() {
    addNotice("StickersPackOpenSyncedTitle", _noPackLeft ? "StickersPackOpenNoPackLeftMessage" : "StickersPackOpenSyncedMessage",
              "stickers_opening_failed");
    addButtons(createButton("BtnOkay", kButtonGreen, &StickersOpeningSyncedPopup::_onOkay), 20, 30, 0);
}

void StickersOpeningSyncedPopup::_onOkay(CCObject* sender, unsigned event) {
    if (_noPackLeft) return goToAlbum();
    disableButtons();
    VorlaneGame::getInstance()->restart();
}

}  // namespace vorlane
