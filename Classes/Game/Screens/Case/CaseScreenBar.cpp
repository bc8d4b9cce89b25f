/*
 * Lays out the bar along the bottom of the case screen: two round ends with the notebook and map
 * buttons, a strip between them, and four tab buttons with a light behind the chosen one. Sizes
 * follow from the window width and the round ends, so those are measured first. Touches are passed
 * to the screen, which decides whether the tab changes and calls selectTab in return; the bar
 * keeps no index of its own.
 */
#include "Screens/Case/CaseScreenBar.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/caseLabels.h"
#include "Text/Language.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// In cocos2d-x a lower number is asked for touches earlier, so these buttons come before anything
// at the usual 0.
constexpr int kTouchPriority = -4;
constexpr float kLightScale = 1.03f;
const TextStroke kOutline(3, {11, 28, 46});  // of white letters on blue
constexpr CCRect kButtonInsets{50, 50, 4, 4}, kLightInsets{52, 52, 8, 8};

constexpr CCPoint kButtonOffset{-22, -8};  // from the middle of a round end

constexpr struct {
    const char *textKey, *icon;
} kTabs[] = {
    {"BtnLocations", "locations_icon"},
    {"BtnExamine", "forensic_icon"},
    {"BtnLaboratory", "lab_icon"},
    {"BtnSuspects", "suspects_icon"},
};

CCSprite* createPart(const std::string& part) { return createSprite("casescreen_bottombar_" + part); }

}  // namespace

CaseScreenBar* CaseScreenBar::create(CaseScreen* screen) {
    auto* bar = autoreleased(new CaseScreenBar(screen));
    bar->_build();
    return bar;
}

// --- building

void CaseScreenBar::_build() {
    const float width = getWindowSize().width;
    _artScale = utils::hasOwnInterface() ? 2 : 1;
    CCSprite *left = createPart("circle"), *right = createPart("circle");
    left->setScale(_artScale);
    right->setScale(_artScale);
    right->setFlipX(true);
    const CCSize circle = left->boundingBox().size;
    left->setPositionX(circle.width / 2);
    right->setPositionX(width - circle.width / 2);
    setContentSize(CCSize(width, circle.height));
    // The origin is the middle of the round ends, raised by the safe area. Local heights are
    // therefore measured from that middle, and the bottom edge is at minus half the height.
    setPosition(0, circle.height / 2 + platform::getSafeAreaInsets().bottom);

    _buildGround(circle);
    addChild(left);
    addChild(right);
    _notePadButton = _addRoundButton(left->getPosition() + kButtonOffset, "tablet_icon", "BtnTablet", &CaseScreenBar::_onNotePad);
    _mapButton =
        _addRoundButton(right->getPosition() + CCPoint(-kButtonOffset.x, kButtonOffset.y), "map_icon", "VR_MapTitle", &CaseScreenBar::_onMap);
    // The range reaches one point into each round end, like the strip.
    _buildTabButtons(static_cast<int>(circle.width) - 1, static_cast<int>(width - circle.width) + 1);
}

// The strip between the round ends, and what lies below it on a window without square corners.
void CaseScreenBar::_buildGround(const CCSize& circle) {
    const float bottom = -circle.height / 2, width = getContentSize().width, inset = platform::getSafeAreaInsets().bottom;
    const bool warm = utils::hasOwnInterface();
    const ccColor4F low = warm ? ccColor4F{0.251f, 0.11f, 0.012f, 1} : ccColor4F{0.063f, 0.082f, 0.118f, 1};
    const ccColor4F high = warm ? ccColor4F{0.376f, 0.18f, 0.051f, 1} : ccColor4F{0.141f, 0.176f, 0.235f, 1};
    QBDrawNode* ground = QBDrawNode::create();
    // The extra point reaches up into the bar, so no gap can show between the two.
    ground->drawRect(CCRect(0, bottom - inset, width, inset + 1), {low, low, high, high});
    addChild(ground);

    const auto addStrip = [&](const std::string& part, float y, float anchorY) {
        CCSprite* strip = addSprite(this, "casescreen_bottombar_" + part, {circle.width - 1, y});
        strip->setAnchorPoint({0, anchorY});
        // Stretched from one point inside the left end to one point inside the right: with a width
        // of 1024 and ends of 200, it is 626 wide and runs from 199 to 825.
        strip->setScale((width - 2 * circle.width + 2) / strip->getContentSize().width, _artScale);
    };
    addStrip("center_shadow", 11, 0.5f);
    addStrip("center", bottom, 0);
    addStrip("reflect", 0, 0.5f);
}

ControlButton* CaseScreenBar::_addRoundButton(const CCPoint& position, const std::string& icon, const std::string& textKey,
                                              CCControlSelector selector) {
    ControlButton* button = ControlButton::create("casescreen_bottombar_roundbutton_off", "casescreen_bottombar_roundbutton_on", this, selector);
    button->setScale(2);
    button->setPosition(position);
    button->setTouchPriority(kTouchPriority);
    CCSprite* picture = createPart(icon);
    // The button itself is doubled, so half the scale gives the picture the same size as the other
    // art.
    picture->setScale(_artScale / 2);
    picture->setPositionY(8);
    Textfield* label = createCaseTitle(textKey);
    label->fitInto(CCSize(85, 100), isCJKLanguage() ? 0.85f : 0.65f);
    label->setPositionY(-30);
    label->setZOrder(1);
    button->setContent(label, picture);
    label->setStroke(kOutline);
    addChild(button);
    return button;
}

// Whole points, so that the buttons stay sharp.
void CaseScreenBar::_buildTabButtons(int left, int right) {
    const int width = right - left, slot = width / 4;
    // Added before the buttons so that it lies behind them; selectTab puts it in its place.
    _light = addPanel(this, "casescreen_bottombar_button_hl", CCSize(static_cast<float>(slot + 20), 150), CCPointZero, kLightInsets);
    // Middle of the first button, for a row of four slots with gaps of 10 centred in the range.
    // From 199 to 825 the slot is 156, so x starts at 199 + 313 + 78 - 327 = 263 and goes on with
    // 429, 595 and 761, evenly around 512.
    int x = left + width / 2 + width / 8 - (4 * slot + 30) / 2;
    for (int i = 0; i < 4; ++i, x += slot + 10) {
        ControlButton* button =
            ControlButton::create("casescreen_bottombar_button_off", "casescreen_bottombar_button_on", this, &CaseScreenBar::_onTab, kButtonInsets);
        // The tag is the tab's index; selectTab and _onTab rely on it.
        button->setTag(i);
        button->setPreferredSize(CCSize(static_cast<float>(slot), 130));
        button->setTouchPriority(kTouchPriority);
        button->setPosition(static_cast<float>(x), -72);
        _fillTabButton(button, kTabs[i].textKey, kTabs[i].icon);
        addChild(button);
        _tabs[static_cast<std::size_t>(i)] = button;
    }
}

void CaseScreenBar::_fillTabButton(ControlButton* button, const std::string& textKey, const std::string& icon) {
    constexpr float kGap = 10;
    // The label gets a little over half the button, the rest is for the icon and margins: a width
    // of 156 gives 0.95 * 88 = 83.6.
    const float room = 0.95f * std::floor(0.57f * button->getPreferredSize().width);
    Textfield* label = createCaseTitle(textKey);
    label->fitInto(CCSize(room, 100), 1.4f);
    CCSprite* picture = createPart(icon);
    picture->setScale(_artScale);
    const float textWidth = label->boundingBox().size.width, iconWidth = picture->boundingBox().size.width;
    // Centres icon, gap and text as one group. With a text of 80 and an icon of 40, the icon sits
    // at -45 and the text at 25, so together they reach from -65 to 65.
    picture->setPositionX(-(textWidth + kGap) / 2);
    label->setPositionX((iconWidth + kGap) / 2);
    button->setContent(label, picture);
    label->setStroke(kOutline);
}

// --- the chosen tab

void CaseScreenBar::selectTab(int index, bool instant) {
    for (ControlButton* button : _tabs) {
        // A button may still be growing from an earlier choice; without the stop it would go on
        // and stay enlarged.
        button->stopAllActions();
        button->setScale(1);
        button->setHighlighted(button->getTag() == index);
    }
    ControlButton* chosen = _tabs[static_cast<std::size_t>(index)];
    _light->stopAllActions();
    // The light jumps to the new button at once; only the growth that follows is animated, for
    // both together.
    _light->setPosition(chosen->getPosition() + CCPoint(0, 4));
    _light->setScale(1);
    for (CCNode* node : std::initializer_list<CCNode*>{chosen, _light}) {
        if (instant) node->setScale(kLightScale);
        else node->runAction(CCEaseSineIn::create(CCScaleTo::create(0.08f, kLightScale)));
    }
}

void CaseScreenBar::setTabsBlocked(bool blocked) {
    for (ControlButton* button : _tabs) button->setInteractionBlocked(blocked);
}

void CaseScreenBar::setInteractionBlocked(bool blocked) {
    // Releasing also frees the tab buttons, whatever setTabsBlocked had set before.
    setTabsBlocked(blocked);
    _notePadButton->setInteractionBlocked(blocked);
    _mapButton->setInteractionBlocked(blocked);
}

// --- touches

// The finger has taken the light from the button; the chosen one keeps it.
void CaseScreenBar::_onTab(CCObject* sender, unsigned event) {
    const int index = static_cast<ControlButton*>(sender)->getTag();
    _screen->showTab(index, false);
    // The screen may have refused the change, so its current index is asked again instead of
    // trusting the touched button.
    _tabs[static_cast<std::size_t>(index)]->setHighlighted(index == _screen->getCurrentTabIndex());
}

void CaseScreenBar::_onNotePad() {
    if (_screen->isNotePadOpen()) _screen->closeNotePad();
    else _screen->openNotePad(0);
}

void CaseScreenBar::_onMap() { _screen->showBackToMapPopup(); }

}  // namespace vorlane
