/*
 * Covers the screen with black and brings up a caption, a line under it and a hint to continue.
 * create reads the text and the placement from a record and starts the animations at once, so the
 * title needs no further call until close. That fades everything out and removes the title.
 */
#include "Screens/Dialog/DialogIntertitle.h"

#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kAppearTime = 2, kDawnTime = 5, kBlinkTime = 1, kCloseTime = 0.5f;
constexpr GLubyte kSoft = 204, kFaint = 102;

// A template because the text and the sprite are faded in alike, each through its own setOpacity.
template <class Part>
void appear(Part* part, GLubyte opacity) {
    part->setOpacity(0);
    part->runAction(CCFadeTo::create(kAppearTime, opacity));
}

}  // namespace

DialogIntertitle* DialogIntertitle::create(CCDictionary* record) {
    auto* title = autoreleased(new DialogIntertitle);
    title->setCascadeOpacityEnabled(true);
    CCLayerColor* black = CCLayerColor::create({0, 0, 0, 255});
    // Fully black while the caption appears, for 2 seconds. Then it thins over 5 more to 204 of
    // 255, so a fifth of what lies behind shines through.
    black->runAction(CCSequence::create(CCDelayTime::create(kAppearTime), CCFadeTo::create(kDawnTime, kSoft)));
    title->addChild(black);
    title->_black = black;
    title->_buildCaption(TextManager::getText(utils::getStringForKey(record, "caption")), utils::getStringForKey(record, "type") == "center");
    title->_buildContinueText();
    return title;
}

void DialogIntertitle::_buildCaption(const std::string& text, bool isCentred) {
    // A centred caption is raised by 50 because the line lies 50 below it: in a window 1536 high
    // they are at 818 and 768, the line exactly in the middle.
    const float middle = getWindowSize().width / 2, y = isCentred ? getWindowSize().height / 2 + 50 : 572;
    Textfield* caption = addLabel(this, text, TextStyle(64), TextStroke(2), {isCentred ? middle : 50, y});
    if (!isCentred) caption->setAnchorPoint({0, 0.5f});
    appear(caption, 255);
    CCSprite* line = addSprite(this, "dialog_intertitle_separator", {middle, y - 50});
    line->setScale(2, 1);
    appear(line, kSoft);
}

void DialogIntertitle::_buildContinueText() {
    Textfield* text =
        addLabel(this, TextManager::getText("VR_DialogIntertitleContinue"), TextStyle(64), TextStroke(2), {getWindowSize().width - 100, 80});
    text->setScale(0.7f);
    text->setAnchorPoint({1, 0.5f});
    text->setOpacity(0);
    CCRepeatForever* blinking = CCRepeatForever::create(CCSequence::create(CCFadeTo::create(kBlinkTime, 255), CCFadeTo::create(kBlinkTime, kFaint)));
    text->runAction(CCSequence::create(CCDelayTime::create(kAppearTime), blinking));
}

void DialogIntertitle::close() {
    // Fades still running on the children would work against the one for the whole. This comes
    // first, or it would stop the new fade of the black layer too.
    for (CCNode* child : getChildren()->as<CCNode>()) child->stopAllActions();
    _black->runAction(CCFadeTo::create(kCloseTime, 0));
    runAction(CCSequence::create(CCFadeTo::create(kCloseTime, 0), CCRemoveSelf::create()));
}

}  // namespace vorlane
