/*
 * Stacks parts into a column and derives the popup's height from them. When it opens, the subclass
 * first adds its parts, which only records them and hangs them into the node tree; setSize then
 * sums their heights, places them from the top down and hands the total to the base class. Parts
 * that are added or resized later don't fit the column until setSize runs again.
 */
#include "Popup/ComposedPopup.h"

#include <algorithm>

#include "Popup/PopupTitle.h"
#include "Text/Language.h"
#include "Util/utils.h"
#include "cocos2d/base/CCLog.h"

namespace vorlane {

ComposedPopup::ComposedPopup(int style, int contentWidth, int features)
    : Popup(style, 0, 0, features), _contentWidth(contentWidth), _elements(CCArray::create()), _commonSheet(_getCommonSheet()) {
    // The name is kept in a member, so the destructor unloads the same sheet even if the city
    // prefix has changed since.
    utils::loadSpriteSheet(_commonSheet);
}

ComposedPopup::~ComposedPopup() { utils::unloadSpriteSheet(_commonSheet); }

void ComposedPopup::open() {
    buildContent();
    setSize(_contentWidth, _contentHeight);
    onContentLaidOut();
    Popup::open();
}

void ComposedPopup::setSize(int width, int height) {
    _contentWidth = width;
    _contentHeight = height;
    // With parts, the height passed in gives way to 30 plus their heights. A single part that
    // needs 170 makes the panel 200 high, and 30 stay free at the bottom.
    if (_elements->count() > 0) _contentHeight = 30;
    for (ComposedPopupElement* element : _elements->as<ComposedPopupElement>()) _contentHeight += element->getHeight();
    _placeElements();
    Popup::setSize(_contentWidth, _contentHeight);
    if (!_title) return;
    keepFromCorners(_title->getRibbon());
    setRibbonY(_title->getPositionY());
}

void ComposedPopup::_placeElements() {
    for (ComposedPopupElement* element : _elements->as<ComposedPopupElement>()) {
        const ComposedPopupElement* previous = element->getPrevious();
        // Reads the position of the part before, so the loop must run in the order of adding.
        const int top = previous ? previous->getBottomY() - element->getMarginTop() : _contentHeight / 2 - element->getTopSpacing();
        element->setPosition(0, static_cast<float>(top) - element->getSize().height / 2);
    }
}

// --- parts

void ComposedPopup::_addElement(ComposedPopupElement* element, int marginBottom, int marginTop) {
    // Comes from new; the array and the parent node keep it alive from here.
    element->autorelease();
    // Must come before addObject, or the part would be its own predecessor. The first one gets
    // null and with it the wider top spacing.
    element->setPrevious(getLastElement());
    element->setMargins(marginBottom, marginTop);
    element->setPopup(this);
    _elements->addObject(element);
    (element == _title ? getHeadNode() : getContentNode())->addChild(element);
}

void ComposedPopup::addTitle(const std::string& text, int marginBottom, int marginTop) {
    CCAssert(!_title, "[ComposedPopup] Title has already been added!");
    // _title is set before _addElement runs, which compares against it to choose the head node.
    _addElement(_title = new ComposedPopupTitle(text), marginBottom, marginTop);
}

void ComposedPopup::addSubtitle(const std::string& text, int marginBottom, int marginTop, int maxWidth, float scale) {
    CCAssert(!_subtitle, "[ComposedPopup] Subtitle has already been added!");
    _addElement(_subtitle = new ComposedPopupSubtitle(text, maxWidth, scale), marginBottom, marginTop);
}

void ComposedPopup::addIllustration(int width, int height, int marginBottom, int marginTop, int innerMargin) {
    CCAssert(!_illustration, "[ComposedPopup] Illustration has already been added!");
    _addElement(_illustration = new ComposedPopupIllustration(width, height, getStyle(), innerMargin, hasCityTheme()), marginBottom, marginTop);
}

void ComposedPopup::addDescription(const std::string& text, int width, int marginBottom, int marginTop, bool withShadow, int maxLines, int indent) {
    CCAssert(!_description, "[ComposedPopup] Description has already been added!");
    constexpr int kBesideText = 120;  // the frame, and air
    // With a content width of 800, a wish for 700 becomes 680.
    width = std::min(width, _contentWidth - kBesideText);
    // Coloured words on the violet of rewards need a full outline. A soft one would blur the signs of Chinese, Japanese and Korean.
    const TextStroke softEdge = withShadow && !isCJKLanguage() ? TextStroke(3, ccBLACK, {0, -1.5f}, 200) : TextStroke::none;
    // Rewards get the full outline even without withShadow.
    const TextStroke stroke = getStyle() == kReward ? TextStroke(5, {11, 28, 46}) : softEdge;
    _addElement(_description = new ComposedPopupDescription(text, width, indent, stroke, maxLines), marginBottom, marginTop);
}

void ComposedPopup::addHint(const std::string& text, int width, int marginBottom, int marginTop) {
    CCAssert(!_hint, "[ComposedPopup] Hint has already been added!");
    _addElement(_hint = new ComposedPopupHint(text, width, getStyle()), marginBottom, marginTop);
}

void ComposedPopup::addButtons(ControlButton* button, int marginBottom, int marginTop, int layout) {
    CCAssert(!_buttons, "[ComposedPopup] Buttons have already been added!");
    _addElement(_buttons = new ComposedPopupButton(button, layout), marginBottom, marginTop);
}

CCNode* ComposedPopup::getButtonRow() { return _buttons ? _buttons : Popup::getButtonRow(); }

}  // namespace vorlane
