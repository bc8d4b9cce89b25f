/*
 * Builds a bevelled panel with an optional title on the left and a darker box near its right end,
 * and puts one value at a time into that box, as text or as a picture. create() builds after the
 * constructor has finished, so that the virtual buildContent() reaches a subclass's override. The
 * value is placed by _box, and the title makes room for _icon, so both have to be settled first.
 * shownValue holds whichever node is on show.
 */
#include "Screens/Stage/Bars/StageTopBarValueBox.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kBevel{340, 56};
constexpr float kBoxHeight = 48;
constexpr float kMargin = 5;

Textfield* createText(const std::string& text, int gradient) {
    return Textfield::createWithGradient(text, TextStyle(), TextStroke(3, ccBLACK, CCPoint(1, -2), 180), utils::getCityTextStyle(gradient, true));
}

}  // namespace

StageTopBarValueBox::StageTopBarValueBox(const Look& look) : _look(look) {}

StageTopBarValueBox* StageTopBarValueBox::create(const Look& look) {
    auto* box = autoreleased(new StageTopBarValueBox(look));
    box->build();
    return box;
}

void StageTopBarValueBox::build() {
    addPanel(this, "top_box_bevel", kBevel);
    buildContent();
}

void StageTopBarValueBox::buildContent() {
    // The box ends kMargin before the bevel's right end: with the usual width of 139, x is (340 -
    // 139) / 2 - 5 = 95.5 and the right end 95.5 + 69.5 = 165, of 170.
    const float x = (kBevel.width - _look.boxWidth) / 2 - kMargin;
    _box = addPanel(this, "top_box_bg", CCSize(_look.boxWidth, kBoxHeight), {x, 0});
    CCSprite* gloss = addSprite(this, "top_bg_reflect", {x, kBoxHeight / 2 + 1});
    gloss->setAnchorPoint(CCPoint(0.5f, 1));
    utils::scaleToWidth(gloss, _look.boxWidth, false);
    if (!_look.icon.empty()) _icon = addSprite(this, _look.icon, {x - _look.boxWidth / 2, 0}, 1);
    _buildTitle();
    if (_look.showsCaseIcon) _buildCaseIcon();
}

// In the middle of what the box leaves free.
void StageTopBarValueBox::_buildTitle() {
    if (_look.title.empty()) return;
    // With a box of 139 and an icon, 340 - 139 - 5 - 26 = 170 are free, and the title's middle
    // comes to -170 + 85 + 2 = -83.
    const float iconRoom = _icon ? 26 : 0, free = kBevel.width - _look.boxWidth - kMargin - iconRoom;
    Textfield* title = createText(_look.title, 16);
    title->fitInto(CCSize(free - 20, 100), 1.1f);
    title->setPosition(-kBevel.width / 2 + free / 2 + 2, 2);
    addChild(title);
}

void StageTopBarValueBox::_buildCaseIcon() {
    const CurrentCity* city = CurrentCity::getInstance();
    const float x = kBevel.width / 2 + 3;
    if (city->isCurrentCaseReplayed()) addSprite(this, "top_icon_collection", {x, 1}, 1);
    else if (city->isCurrentCaseElite()) addSprite(this, "top_icon_elite", {x, 3}, 1);
}

// --- value

void StageTopBarValueBox::setValue(const std::string& value, bool isFrame) {
    if (shownValue) shownValue->removeFromParent();
    if (isFrame) shownValue = addSprite(this, value, _box->getPosition() + CCPoint(6, 0));
    else _showText(value);
}

void StageTopBarValueBox::_showText(const std::string& text) {
    constexpr float kScale = 1.05f;
    Textfield* value = createText(text, 0);
    value->fitInto({_look.fitWidth, 9999}, kScale);
    value->setPosition(_box->getPosition() + CCPoint(0, 1));
    // An inset pins the right end, so that text of changing length grows to the left only.
    if (_look.valueInset > 0) {
        value->setAnchorPoint(CCPoint(1, 0.5f));
        value->setPositionX(_box->boundingBox().getMaxX() - _look.valueInset);
    }
    addChild(value);
    shownValue = value;
}

// Without a value it gives the box's own origin in its parent.
CCPoint StageTopBarValueBox::getValuePosition() const { return nodeToParentTransform().apply(shownValue ? shownValue->getPosition() : CCPointZero); }

}  // namespace vorlane
