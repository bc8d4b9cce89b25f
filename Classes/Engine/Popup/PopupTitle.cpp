#include "Popup/PopupTitle.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCScale9Sprite.h"

namespace vorlane {

namespace {

constexpr float kRibbonHeight = 150, kRibbonY = -13;  // its tails hang below the plate
constexpr float kRibbonEnds = 230;                    // how much wider it is than the text
constexpr float kBesideText = 330;                    // ends of the ribbon, and a bit of the frame
constexpr float kTextHeight = 110;                    // the most that fits on it

}  // namespace

PopupTitle* PopupTitle::create(const std::string& text) { return autoreleased(new PopupTitle(text)); }

PopupTitle::PopupTitle(const std::string& text) : _ribbon(addPanel(this, "popup_ribbon", CCSize(kRibbonEnds, kRibbonHeight), {0, kRibbonY})) {
    setCascadeOpacityEnabled(true);
    TextStyle style(64);
    style.upperCase = true;
    _text = addLabel(this, text, style, TextStroke(5, {74, 36, 4}), {0, 2});
    setTextScale(1.2f);
}

void PopupTitle::setTextScale(float scale) {
    _text->setScale(scale);
    _ribbon->setPreferredSize({getTextSize().width + kRibbonEnds, kRibbonHeight});
}

void PopupTitle::fit(const CCSize& room, float maxScale) {
    _text->fitInto({room.width, std::min(room.height, kTextHeight)}, maxScale);
    setTextScale(_text->getScale());
}

void PopupTitle::keepWithin(float popupWidth) {
    const float width = getTextSize().width, room = popupWidth - kBesideText;
    if (width > room) setTextScale(_text->getScale() * room / width);
}

CCSize PopupTitle::getTextSize() const { return _text->boundingBox().size; }

}  // namespace vorlane
