/*
 * Builds two popups whose size follows from their content. Both create the title, text or spinner
 * first, measure them, set the panel's size and then place the parts from the top down, with y = 0
 * at the panel's centre. A tap on "OK" goes through onOkButtonClicked to close.
 */
#include "Popup/MessagePopup.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Popup/PopupTitle.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"

namespace vorlane {

namespace {

// A missing part counts as 0. The bounding box includes the node's scale.
int widthOf(CCNode* node) { return node ? static_cast<int>(node->boundingBox().size.width) : 0; }
int heightOf(CCNode* node) { return node ? static_cast<int>(node->boundingBox().size.height) : 0; }

}  // namespace

MessagePopup* MessagePopup::create(const std::string& title, const std::string& message, int style, int textWidth, int features) {
    auto* popup = autoreleased(new MessagePopup(style, features));
    popup->_build(title, message, textWidth, features);
    return popup;
}

void MessagePopup::_build(const std::string& title, const std::string& message, int textWidth, int features) {
    if (!title.empty()) getHeadNode()->addChild(_title = PopupTitle::create(title));
    _message = Textfield::create(message, TextStyle(64), TextStroke(4), CCSize(static_cast<float>(textWidth), 0));
    getContentNode()->addChild(_message);
    // These bits follow the base class's 1, 2 and 4, so one number can carry both sets of
    // features.
    if (features & kOkButton) {
        _okButton = ControlButton::createColoredWithTitle("OK", kButtonGreen, CCSize(300, 120), this, &MessagePopup::onOkButtonClicked);
        addControl(_okButton, 0);
    }
    if (features & kSpinner) addChild(_spinner = utils::createWaitSpinner());

    const CCSize titleSize = _title ? _title->getTextSize() : CCSizeZero;
    const int titleHeight = static_cast<int>(titleSize.height), messageHeight = heightOf(_message), buttonHeight = _okButton ? 120 : 0;
    const int spinnerHeight = _spinner ? static_cast<int>(_spinner->getContentSize().height) : 0;
    // A message 200 high with a button and no title or spinner gives 200 + 120 + 170 = 490.
    const int height = messageHeight + buttonHeight + (_title ? titleHeight + 30 : 0) + 170 + (_spinner ? spinnerHeight + 90 : 0);
    setSize(std::max(static_cast<int>(titleSize.width), widthOf(_message)) + 160, height);

    // In that example 245 - 100 - 75 = 70, which leaves 75 free above the text. The button then
    // lands at 70 - (100 + 60 + 50) = -140.
    int messageY = height / 2 - messageHeight / 2 - 75;
    if (_title) {
        const int titleY = height / 2 - titleHeight / 2 - 75;
        _title->setPositionY(static_cast<float>(titleY));
        // Has to come after setSize, because the frame's start is reckoned from the panel's
        // height.
        setRibbonY(_title->getPositionY());
        messageY = titleY - (titleHeight / 2 + messageHeight / 2 + 30);
        if (_spinner) {
            const int spinnerY = titleY - (titleHeight / 2 + spinnerHeight / 2 + 90);
            _spinner->setPositionY(static_cast<float>(spinnerY));
            messageY = spinnerY - (spinnerHeight / 2 + messageHeight / 2 + 90);
        }
    }
    _message->setPositionY(static_cast<float>(messageY));
    if (_okButton) _okButton->setPositionY(static_cast<float>(messageY - (messageHeight / 2 + buttonHeight / 2 + 50)));
}

// The base starts with its smallest size, as the real one is known only once the title can be
// measured. A title 80 high gives a height of 400, the title at 200 - 40 - 85 = 75 and the spinner
// at -100.
InProgressPopup::InProgressPopup(const std::string& text) : Popup(kBlue, 0, 0) {
    PopupTitle* title = PopupTitle::create(text);
    CCNode* spinner = utils::createWaitSpinner();
    getHeadNode()->addChild(title);
    getContentNode()->addChild(spinner);
    const CCSize size = title->getTextSize();
    const int height = static_cast<int>(size.height + 320);
    setSize(static_cast<int>(size.width + 250), height);
    title->setPositionY(static_cast<float>(height) / 2 - size.height / 2 - 85);
    spinner->setPositionY(title->getPositionY() - 175);
    setRibbonY(title->getPositionY());
}

InProgressPopup* InProgressPopup::create(const std::string& text) { return autoreleased(new InProgressPopup(text)); }

}  // namespace vorlane
