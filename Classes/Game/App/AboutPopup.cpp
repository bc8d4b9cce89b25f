/*
 * Fills a popup with a column of buttons, built from a table that pairs each text key with a
 * colour and a handler. Each handler opens one address from the endpoints in the browser. A new
 * link needs a row in the table and a handler.
 */
#include "App/AboutPopup.h"

#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/Endpoints.h"
#include "Util/platform.h"
#include "Widget/ControlButton.h"

namespace vorlane {

AboutPopup* AboutPopup::create() { return autoreleased(new AboutPopup); }

AboutPopup::AboutPopup() : Popup(kBlue, 1070, 1070, kCloseButton) {
    addRibbon(TextManager::getText("VR_About"));

    const struct {
        const char* key;
        int color;
        CCControlSelector selector;
    } links[] = {
        {"VR_AboutDeveloperWebsite", kButtonBlue, &AboutPopup::_onWebsite},   {"VR_AboutNewGame", kButtonGreen, &AboutPopup::_onNewGame},
        {"VR_AboutPrivacyPolicy", kButtonBlue, &AboutPopup::_onPrivacy},      {"VR_AboutTermsOfService", kButtonBlue, &AboutPopup::_onTerms},
        {"VR_AboutDeleteAccount", kButtonRed, &AboutPopup::_onDeleteAccount},
    };
    // At a height of 1070 the first button stands at y = 295. If its box reaches from 365 down to
    // 225, the next one is centred 100 lower, at 125, which leaves a gap of 30 between them. The
    // rows of the table thus run from top to bottom.
    float y = static_cast<float>(getHeight()) / 2 - 240;
    for (const auto& link : links) {
        ControlButton* button =
            ControlButton::createColoredWithTitle(TextManager::getText(link.key), link.color, CCSize(960, 140), this, link.selector);
        button->setPositionY(y);
        addControl(button, 0);
        y = button->boundingBox().getMinY() - 100;
    }
}

void AboutPopup::_onWebsite() { platform::openUrl(getEndpoints().website); }
void AboutPopup::_onNewGame() { platform::openUrl(getEndpoints().newGamePage); }
void AboutPopup::_onPrivacy() { platform::openUrl(getEndpoints().privacyPolicy); }
void AboutPopup::_onTerms() { platform::openUrl(getEndpoints().termsOfService); }

void AboutPopup::_onDeleteAccount() {
    const Player* player = Player::getInstance();
    // The id is appended directly, so the endpoint has to end where the value belongs. Players
    // without a Facebook connection send NO_ID.
    platform::openUrl(getEndpoints().deleteAccountForm + (player->isFacebookConnected() ? player->getId() : "NO_ID"));
}

}  // namespace vorlane
