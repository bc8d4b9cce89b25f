/*
 * Builds and measures the parts of a composed popup. Each constructor arranges its children round
 * its own origin and stores their extent with setSize, which moves nothing; the popup later turns
 * sizes and margins into positions through getHeight and getBottomY. Changes made afterwards, such
 * as a new text or button, update only the part's own size, so the column follows when the popup's
 * setSize runs again. Clicks on the default button go back through the popup pointer, set when the
 * part is added.
 */
#include "Popup/ComposedPopupElements.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Popup/ComposedPopup.h"
#include "Popup/PopupTitle.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kSpacing = 20;  // always below a part, besides its own margin
constexpr float kButtonGap = 20;
constexpr float kRibbonHeight = 140;  // whatever the size of the title

}  // namespace

// --- any part

int ComposedPopupElement::getBottomY() const {
    // A part at 20 with height 100 and bottom margin 20 ends at 20 - 50 - 40 = -70.
    return static_cast<int>(getPositionY() - _size.height / 2 - static_cast<float>(_marginBottom + kSpacing));
}

int ComposedPopupElement::getTopY() const { return static_cast<int>(getPositionY() + _size.height / 2 + static_cast<float>(getTopSpacing())); }

int ComposedPopupElement::getHeight() const {
    // The whole share of the column: as the first part, a size of 100 with margins 20 below and 0
    // above needs 30 + 100 + 20 + 20 = 170.
    return static_cast<int>(_size.height + static_cast<float>(getTopSpacing() + _marginBottom + kSpacing));
}

void ComposedPopupElement::setMargins(int bottom, int top) {
    _marginBottom = bottom;
    _marginTop = top;
}

// --- title, subtitle, hint

ComposedPopupTitle::ComposedPopupTitle(const std::string& text) : _title(PopupTitle::create(text)) {
    addChild(_title);
    setSize(CCSize(_title->getTextSize().width + 20, kRibbonHeight));
}

void ComposedPopupTitle::fitToWidth(const CCSize& maximum) {
    const float scale = utils::getFitScale(maximum, getSize().width, getSize().height);
    // Only ever shrinks; a title that fits keeps its size.
    if (scale >= 1) return;
    _title->setTextScale(scale);
    setSize(CCSize(_title->getTextSize().width, kRibbonHeight));
}

ComposedPopupSubtitle::ComposedPopupSubtitle(const std::string& text, int maxWidth, float scale) {
    Textfield* field = Textfield::create(text, TextStyle(32), TextStroke(1, ccWHITE, {}, 100));
    // The huge height leaves the width as the only limit that counts.
    const float fit = utils::getNodeFitScale(field, CCSize(static_cast<float>(maxWidth), 9999));
    // A maximum below 1 means no limit. Otherwise the smaller scale wins: 1 asked for and 0.8
    // fitting gives 0.8.
    field->setScale(maxWidth < 1 ? scale : std::min(scale, fit));
    addChild(field);
    const CCSize size = field->boundingBox().size;
    setSize(CCSize(size.width + 16, size.height + 16));
}

ComposedPopupHint::ComposedPopupHint(const std::string& text, int width, int style) {
    TextStyle look(32);
    if (style == Popup::kReward) look.color = {207, 207, 207};
    if (style == Popup::kBlue) look.color = {22, 154, 244};
    _text = Textfield::create(text, look, TextStroke(2), CCSize(static_cast<float>(width), 0));
    _text->setScale(1.2f);
    addChild(_text);
    // Measured after scaling, so the size includes the factor 1.2.
    setSize(_text->boundingBox().size);
}

void ComposedPopupHint::setIcon(const std::string& frame) {
    constexpr float kGap = 16;
    CCSprite* icon = addSprite(this, frame);
    // Centres icon and text as a pair. An icon 48 wide moves the text right by 32 and has its own
    // centre 8 left of the text's old edge, which leaves the gap of 16 between them. The stored
    // size stays that of the text alone.
    const float shift = (icon->getContentSize().width + kGap) / 2;
    _text->setPositionX(shift);
    icon->setPositionX(-getSize().width / 2 - kGap / 2);
}

// Ignores the bottom margin: the next part begins 30 below the text, as it would with a margin of
// 10.
int ComposedPopupHint::getBottomY() const { return static_cast<int>(getPositionY() - getSize().height / 2 - 30); }

// --- picture

ComposedPopupIllustration::ComposedPopupIllustration(int width, int height, int style, int innerMargin, bool cityThemed)
    : _width(width), _height(height) {
    const auto frame = [&](const std::string& blue, const std::string& grey) {
        const std::string name = style == Popup::kReward ? grey : blue;
        return cityThemed ? utils::getCityFrameName(name) : name;
    };
    const auto w = static_cast<float>(width), h = static_cast<float>(height), margin = static_cast<float>(innerMargin);
    // Must come before setFrame, which draws the panel at this size. An inner margin of 30 lets
    // the frame show 15 on each side of the picture.
    setSize(CCSize(w + margin, h + margin));
    addChild(_frame = CCNode::create());
    setFrame(frame("popup_innershape_blue", "popup_innershape_grey"));
    // The stencil of the clipping node: its area counts, not its colour. It is drawn from its
    // lower left corner, hence the shift by half the size. Background and foreground are cut off
    // at its edges, while _outside is added after it and isn't.
    QBDrawNode* window = QBDrawNode::create();
    window->drawRect(CCRect(0, 0, w, h), ccColor4F{0, 0, 0, 1});
    window->setPosition(static_cast<float>(-width / 2), static_cast<float>(-height / 2));
    CCClippingNode* clip = CCClippingNode::create(window);
    addChild(clip);
    clip->addChild(_background = CCNode::create());
    clip->addChild(_foreground = CCNode::create());
    addChild(_outside = CCNode::create());
    const std::string ground = frame("popup_blue_background", "popup_grey_background");
    setPicture(style == Popup::kReward ? createCelebration(ground) : createSprite(ground), true);
}

void ComposedPopupIllustration::setPicture(CCNode* picture, bool fit) {
    // Also removes what addNode has put on the background, so such nodes must be added after the
    // picture. A null picture leaves the window empty.
    _background->removeAllChildren();
    if (!picture) return;
    _background->addChild(picture);
    const CCSize size = picture->getContentSize();
    if (fit) picture->setScale(utils::getFillScale(CCSize(static_cast<float>(_width), static_cast<float>(_height)), size.width, size.height));
}

void ComposedPopupIllustration::setPicture(const std::string& frame) { setPicture(AssetManager::getInstance()->createSprite(frame), true); }

void ComposedPopupIllustration::setFrame(const std::string& frame) {
    _frame->removeAllChildren();
    addPanel(_frame, frame, getSize());
}

void ComposedPopupIllustration::addNode(CCNode* node, const CCPoint& position, int z, bool onBackground) {
    (onBackground ? _background : _foreground)->addChild(node, z);
    node->setPosition(position);
}

void ComposedPopupIllustration::addNodeAtSide(CCNode* node, int side) {
    _outside->addChild(node);
    const auto x = static_cast<float>(_width / 2), y = static_cast<float>(_height / 2);
    const CCPoint sides[] = {{-x, 0}, {x, 0}, {0, y}, {0, -y}};
    // With any other number the node stays at the origin, the middle of the picture.
    if (side >= 0 && side < 4) node->setPosition(sides[side]);
}

// --- text

ComposedPopupDescription::ComposedPopupDescription(const std::string& text, int width, int indent, const TextStroke& stroke, int maxLines)
    : _width(width), _indent(indent), _maxLines(maxLines), _stroke(stroke) {
    setText(text);
}

void ComposedPopupDescription::setText(const std::string& source) {
    // Takes the icon away too, so setIcon has to be called again after a new text.
    removeAllChildren();
    std::string text = source;
    // The ranges are found before the indent is filled in, so they count characters of the shorter
    // text and are corrected below.
    _ranges = TextManager::extractMarkupRanges(text);
    _iconIndex = TextManager::replaceIndent(text, _indent);
    for (int& place : _ranges) {
        // With an indent of 8 and the icon at 5, a range border at 20 moves to 25, and one at 3
        // stays.
        if (_iconIndex >= 0 && place > _iconIndex) place += _indent - 3;  // the marker itself has three characters
    }
    TextStyle style(64);
    style.japaneseBreaking = style.bestBreak = true;
    _text = Textfield::createWithStyle(text, style, CCSize(static_cast<float>(_width), 0));
    // Comes before the size is taken, since shrinking changes the bounding box.
    if (_maxLines >= 1) _text->shrinkToLines(_maxLines, 0.2f);
    addChild(_text);
    _text->setStroke(_stroke);
    setSize(_text->boundingBox().size);
}

void ComposedPopupDescription::setIcon(const std::string& frame, float scale) {
    // Follows the scale of the text, so the icon shrinks with it: 1.5 on a text at 0.8 gives 1.2.
    addSprite(this, frame, _text->getMiddleOfSpaces(_iconIndex, _indent))->setScale(scale * _text->getScale());
}

void ComposedPopupDescription::setTextColor(const std::string& substring, const ccColor3B& color) { _text->setColorForSubstring(substring, color); }
void ComposedPopupDescription::setMarkedColor(const ccColor3B& color) {
    // Colours the first pair only; a text without marks stays as it is.
    if (_ranges.size() >= 2) _text->setColor(color, _ranges[0], _ranges[1]);
}

// --- buttons

ComposedPopupButton::ComposedPopupButton(ControlButton* button, int layout) : _layout(layout), _row(CCNode::create()) {
    addChild(_row);
    _first = button ? button : createDefaultButton();
    // Lower numbers get touches first in cocos2d. Buttons that come in through _replace have -20
    // instead.
    _first->setTouchPriority(-128);
    _row->addChild(_first);
    _layOut();
}

ControlButton* ComposedPopupButton::createDefaultButton() {
    return ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("BtnContinue")), 0, CCSize(430, 140), this,
                                                 &ComposedPopupButton::_onClicked);
}

void ComposedPopupButton::_onClicked(CCObject* sender, unsigned event) {
    // Without a popup, as before the part is added to one, the click does nothing.
    if (getPopup()) getPopup()->onButtonClicked(sender, event);
}

// Works on either slot, as place refers to _first or _second. The layout is shared by both, so the
// latest call decides the order.
void ComposedPopupButton::_replace(ControlButton*& place, ControlButton* button, int layout) {
    if (place) place->removeFromParent();
    place = button;
    _layout = layout;
    // Null ends here without arranging the row; that is left to the methods that remove a button.
    if (!button) return;
    button->setTouchPriority(-20);
    _row->addChild(button);
    _layOut();
}

void ComposedPopupButton::setButton(ControlButton* button, int layout) { _replace(_first, button, layout); }
void ComposedPopupButton::setSecondButton(ControlButton* button, int layout) { _replace(_second, button, layout); }

void ComposedPopupButton::removeButton() {
    setButton(nullptr, _layout);
    if (!_second) _layOut();
}

void ComposedPopupButton::removeSecondButton() {
    setSecondButton(nullptr, _layout);
    _layOut();
}

void ComposedPopupButton::setWaiting(bool waiting) {
    // An old spinner goes first, so repeated calls don't pile them up.
    if (_spinner) _spinner->removeFromParent();
    _spinner = nullptr;
    if (waiting) addChild(_spinner = utils::createWaitSpinner());
    // Hidden, not removed: the buttons return unchanged when the waiting ends.
    _row->setVisible(!waiting);
}

void ComposedPopupButton::_layOut() {
    // The second button leads only with layout 1; otherwise the first does. Either slot may be
    // null and is skipped below.
    ControlButton* left = _second && _layout == 1 ? _second : _first;
    ControlButton* right = left == _first ? _second : _first;
    float width = 0;
    for (ControlButton* button : {left, right}) {
        if (!button) continue;
        const CCSize size = button->boundingBox().size;
        if (width > 0) width += kButtonGap;
        button->setPositionX(width + size.width / 2);
        width += size.width;
        // The height is that of the first button if there is one. With no button at all the old
        // size stays.
        setSize(CCSize(width, _first ? _first->boundingBox().size.height : size.height));
    }
    // The row is laid out from 0 to the right, then centred. Buttons of 430 and 300 stand at 215
    // and 600, 750 wide in all, and the row moves to -375.
    _row->setPositionX(-width / 2);
}

}  // namespace vorlane
