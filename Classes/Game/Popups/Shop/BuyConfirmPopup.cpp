/*
 * Asks for a yes before an avatar item is bought: buildContent puts its name, picture and price
 * above two buttons. Confirming runs the caller's callback and closes; cancelling closes without
 * it. What follows a yes, such as paying, is left to the callback, as the popup changes nothing
 * itself.
 */
#include "Popups/Shop/BuyConfirmPopup.h"

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

BuyConfirmPopup* BuyConfirmPopup::create(AvatarItem* item, std::function<void()> onConfirmed) {
    return autoreleased(new BuyConfirmPopup(item, std::move(onConfirmed)));
}

BuyConfirmPopup::BuyConfirmPopup(AvatarItem* item, std::function<void()> onConfirmed)
    : ComposedPopup(kBlue, 1000, kCloseButton), _item(item), _onConfirmed(std::move(onConfirmed)) {}

void BuyConfirmPopup::buildContent() {
    const std::string name = TextManager::getText("item_" + std::to_string(_item->getId()));
    const std::string price = utils::formatNumber(std::to_string(_item->getPrice()));
    addTitle(TextManager::getText("BuyConfirmTitle"));
    getTitle()->fitToWidth(CCSize(780, 9999));
    addIllustration(512, 512, 20);
    if (CCSprite* picture = AvatarManager::getInstance()->createItemPreview(_item->getId(), AvatarManager::kOnFigure)) {
        getIllustration()->addNode(picture, CCPointZero, 0, false);
    }
    addDescription(TextManager::getTextWithArgs("BuyConfirmDescription", {name, price}), 900, 20);
    // Finds the price inside the finished text, so it must be the same string that went in as an
    // argument.
    getDescription()->setTextColor(price, {244, 179, 15});
    addButtons(_createButton("BtnConfirm", kButtonGreen, &BuyConfirmPopup::onButtonClicked), 20);
    getButtons()->setSecondButton(_createButton("BtnCancel", kButtonBlue, &BuyConfirmPopup::_onCancel), 0);
}

ControlButton* BuyConfirmPopup::_createButton(const char* textKey, int color, CCControlSelector selector) {
    const std::string text = TextManager::toUpperCase(TextManager::getText(textKey));
    ControlButton* button = ControlButton::createColoredWithTitle(text, color, CCSize(430, 130), this, selector);
    button->setDecides();
    return button;
}

void BuyConfirmPopup::onButtonClicked(CCObject* sender, unsigned event) {
    // The callback is taken out of the member before it runs, so a second click finds null and
    // cannot confirm twice.
    if (const auto confirmed = std::exchange(_onConfirmed, nullptr)) confirmed();
    close();
}

}  // namespace vorlane
