/*
 * Shows one kind of points in the report, from its entrance to its end. A line is built invisible;
 * show() slides it in, countTo() runs the number up with a flash of light, and foldInto() shrinks
 * it away. setValue() is the short cut that skips entrance and counting. showPerfect() looks at
 * the value, so it has to come after one has been set.
 */
#include "Screens/StageOver/ReportLine.h"

#include "Font/Textfield.h"
#include "Screens/StageOver/ScoreLabel.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kTitleX = 40, kTitleWidth = 400, kValueX = 850;
constexpr float kSlide = 60;

Textfield* createText(const std::string& text, int gradient) {
    return Textfield::createWithGradient(text, TextStyle(64), TextStroke(4, ccBLACK, {0, -2}), utils::getCityTextStyle(gradient, true));
}

}  // namespace

ReportLine* ReportLine::create(const std::string& title) {
    auto* line = autoreleased(new ReportLine);
    line->_build(title);
    return line;
}

void ReportLine::_build(const std::string& title) {
    setCascadeOpacityEnabled(true);
    CCSprite* ground = addSprite(this, "report_line_bg", {kWidth, 0});
    ground->setAnchorPoint(CCPoint(1, 0.5f));
    Textfield* name = createText(title, 16);
    name->fitInto(CCSize(kTitleWidth, 80), 0.9f);
    name->setAnchorPoint(CCPoint(0, 0.5f));
    name->setPositionX(kTitleX);
    addChild(name, 1);

    _light = CCNodeRGBA::create();
    _light->setCascadeOpacityEnabled(true);
    _light->setPositionX(kValueX - 110);
    // The group's opacity multiplies those of its two sprites, 60 and 180, so _flash() can fade
    // both together and keep their proportion.
    _light->setOpacity(0);
    addSprite(_light, "score_cloud_rounded")->setOpacity(60);
    addSprite(_light, "score_helix")->setOpacity(180);
    addChild(_light);

    _value = ScoreLabel::create(64, 10, kTextRight);
    _value->setPositionX(kValueX);
    addChild(_value, 1);
    // Stays unseen until show() or setValue().
    setOpacity(0);
}

void ReportLine::show(float delay) {
    // The present position is taken as the goal, so the line must be placed before this call. It
    // then starts 60 below.
    const CCPoint place = getPosition();
    setPosition(place - CCPoint(0, kSlide));
    runAction(CCSequence::create(CCDelayTime::create(delay),
                                 CCCallFunc::create([](CCNode*) { SoundManager::getInstance()->playEffect("ho/ho_score"); }),
                                 CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(0.5f, place)), CCFadeTo::create(0.5f, 255))));
}

void ReportLine::countTo(int value) {
    SoundManager::getInstance()->playEffect("ho/ho_scoreup");
    _value->countTo(value, kCountingTime);
    _value->pop(1.1f, 0.2f);
    _flash();
}

void ReportLine::_flash() {
    // A count that comes during the last flash starts it anew; otherwise two sets of actions would
    // pull at the same scale and opacity.
    _light->stopAllActions();
    _light->setScale(0.4f);
    _light->setOpacity(255);
    _light->runAction(CCSpawn::create(CCEaseSineOut::create(CCScaleTo::create(0.9f, 1.3f)), CCRotateBy::create(0.9f, 60), CCFadeTo::create(0.9f, 0)));
}

void ReportLine::setValue(int value) {
    // Ends a show() that is waiting or half faded in, which is why the opacity is set too.
    stopAllActions();
    setOpacity(255);
    _value->setValue(value);
}

int ReportLine::getValue() const { return _value->getValue(); }

// A point 100 to the left of the number's right edge, 750 from the line's left end. It follows the
// line's current position, but not its scale.
CCPoint ReportLine::getValuePosition() const { return getPosition() + CCPoint(kValueX - 100, 0); }

void ReportLine::showPerfect(bool animated) {
    // Added once, and not for a line without points: nothing missed means little where nothing was
    // earned.
    if (_perfect || getValue() == 0) return;
    Textfield* text = createText(TextManager::getText("HOReportPerfectScore"), 10);
    text->setScale(0.7f);
    text->setRotation(-8);
    text->setPosition(kTitleX + kTitleWidth, 34);
    addChild(text, 2);
    _perfect = text;
    if (!animated) return;
    text->setOpacity(0);
    text->runAction(CCFadeTo::create(0.3f, 255));
    text->setScale(1.4f);
    // Shrinks from 1.4 a little past 0.7 and springs back, ending at the size that the text has
    // without animation.
    text->runAction(CCEaseBackOut::create(CCScaleTo::create(0.5f, 0.7f)));
}

void ReportLine::foldInto(const CCPoint& place, float delay) {
    // An entrance still running would compete for position and opacity.
    stopAllActions();
    runAction(CCSequence::create(
        CCDelayTime::create(delay),
        CCSpawn::create(CCEaseSineIn::create(CCMoveTo::create(0.4f, place)), CCScaleTo::create(0.4f, 0.3f), CCFadeTo::create(0.4f, 0)),
        CCHide::create()));
}

}  // namespace vorlane
