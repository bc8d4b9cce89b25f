/*
 * Holds the question before a logout and the three popups that tell how it ended. The question
 * hands over to LogOutManager, which in turn opens one of the others. All share one layout of
 * title and text, and differ in the keys of their texts.
 */
#include "Popups/Social/LoggingOutPopups.h"

#include "Popups/Social/LogOutManager.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

namespace vorlane {

namespace {

// The index is the value of Player::Guest, so the order here must follow that enum. A value of 1
// picks "VR_FbLogoutSuccess_GuestIsBack".
constexpr const char* kOutcomes[] = {"VR_FbLogoutSuccess_Desc", "VR_FbLogoutSuccess_GuestIsBack", "VR_FbLogoutSuccess_GuestIsLost"};  // by guest

void addTexts(ComposedPopup* popup, const std::string& titleKey, const std::string& textKey) {
    popup->addTitle(TextManager::getText(titleKey));
    popup->addDescription(TextManager::getText(textKey), 1100, 0, 30, false);
}

}  // namespace

LoggingOutPopup* LoggingOutPopup::create() { return autoreleased(new LoggingOutPopup); }

void LoggingOutPopup::buildContent() {
    // Both buttons have the same size and report to this popup; they differ in text, colour and
    // handler.
    const auto createButton = [this](const char* textKey, int color, CCControlSelector selector) {
        ControlButton* button = ControlButton::createColoredWithTitle(TextManager::getText(textKey), color, CCSize(550, 130), this, selector);
        button->setDecides();
        return button;
    };
    addTexts(this, "VR_FbButtonLogout", "VR_FbLogout_Desc");
    addButtons(createButton("VR_FbButtonLogout", kButtonOrange, &LoggingOutPopup::_onConfirm), 0, 60);
    getButtons()->setSecondButton(createButton("BtnCancel", kButtonBlue, &LoggingOutPopup::_onCancel), 0);
}

void LoggingOutPopup::_onConfirm() {
    // This popup closes before the logout begins, since that puts a popup of its own at the end of
    // the queue.
    close();
    LogOutManager::getInstance()->logout();
}

void LoggingOutPopup::_onCancel() { close(); }

// --- how it ended

LoggingOutNoInternetPopup* LoggingOutNoInternetPopup::create() { return autoreleased(new LoggingOutNoInternetPopup); }
void LoggingOutNoInternetPopup::buildContent() {
    addTexts(this, "VR_NoInternet_Title", "VR_NoInternet_Desc");
    addButtons(nullptr, 0, 60, 0);
}

LoggingOutFailPopup* LoggingOutFailPopup::create(const std::string& textKey) { return autoreleased(new LoggingOutFailPopup(textKey)); }
void LoggingOutFailPopup::buildContent() {
    // The title is fixed, while the text names the cause, such as "VR_FbLogoutFail_NoRoom" when
    // the account could not be left.
    addTexts(this, "VR_FbLogoutFail_Title", _textKey);
    addButtons(nullptr, 0, 60, 0);
}

LoggingOutSuccessPopup* LoggingOutSuccessPopup::create(Player::Guest guest) { return autoreleased(new LoggingOutSuccessPopup(guest)); }
void LoggingOutSuccessPopup::buildContent() {
    addTexts(this, "VR_FbLogoutSuccess_Title", kOutcomes[_guest]);
    addButtons(nullptr, 0, 60, 0);
}

}  // namespace vorlane
