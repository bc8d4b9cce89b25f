/*
 * Runs the change of screens as two closings of the curtain instead of one. The first
 * onCloseFinished is kept from the base class and opens the curtain on the scenery; when it has
 * opened, the title and the button appear. The button closes it again, and from there on both
 * callbacks go to TransitionScreen, which finishes the change. _phase tells the two rounds apart,
 * so it has to be set before the curtain moves.
 */
#include "Screens/Dialog/ChapterScreen.h"

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Screens/Dialog/ChapterScenery.h"
#include "Screens/Dialog/ChapterTheatre.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kJingle = "case/cse_chapter";
constexpr float kWideRise = 25;  // of the texts above a wide opening
constexpr float kAppearTime = 0.4f, kLeaveTime = 0.2f;

}  // namespace

ChapterScreen* ChapterScreen::create(ChapterNode* chapter) { return autoreleased(new ChapterScreen(chapter)); }

ChapterScreen::ChapterScreen(ChapterNode* chapter)
    : TransitionScreen(true, true), _chapter(chapter), _killer(ChapterTheatre::findKiller(chapter->getCase())) {}

// --- the phases

void ChapterScreen::onCloseFinished() {
    if (_phase == kBeforeScenery) {
        _phase = kShowingScenery;
        return _showScenery();
    }
    // Second closing: the scenery goes before the base class carries on. The theatre needs no line
    // here, since leave() makes it remove itself.
    if (_scenery) _scenery->removeFromParent();
    _scenery = nullptr;
    TransitionScreen::onCloseFinished();
}

void ChapterScreen::onOpenFinished() {
    // Only the opening on the scenery brings the title. After _onStart the phase is kStarted, so
    // the next opening belongs to the base class.
    if (_phase == kShowingScenery) _showTitle();
    else TransitionScreen::onOpenFinished();
}

void ChapterScreen::_onStart() {
    _phase = kStarted;
    // Blocked first: a second press during the fade would call leave() on a theatre that may
    // already have removed itself.
    _button->setInteractionBlocked(true);
    for (CCNode* node : std::initializer_list<CCNode*>{_title, _button}) {
        // A press within the first 0.4 seconds meets a fade-in that is still running. Both fades
        // would then set the same opacity.
        node->stopAllActions();
        node->runAction(CCFadeTo::create(kLeaveTime, 0));
    }
    _theatre->leave();
    close(0, false);
    SoundManager::getInstance()->playMainMusic(true);
}

// --- building

// Behind the halves, over the screen that is left.
void ChapterScreen::_showScenery() {
    // The scenery comes first because its constructor settles the opening, which the theatre and
    // the curtain both need.
    addChild(_scenery = ChapterScenery::create(utils::resolveResourcePath(_chapter->getAppResource(), "")), -1);
    addChild(_theatre = ChapterTheatre::create(_scenery->getOpening(), _killer));
    open(static_cast<int>(_scenery->getOpening()));
}

void ChapterScreen::_showTitle() {
    const Case* currentCase = CurrentCity::getInstance()->getCurrentCase();
    // Has to exist before the texts, as _addText hangs them into it. The cascade lets one fade
    // carry all of them and the icon.
    _title = CCNodeRGBA::create();
    _title->setCascadeOpacityEnabled(true);
    _buildCaseNumber();
    _addText(currentCase ? currentCase->getName() : "", {217, 216, 213}, 1.4f, 190);
    _addText(TextManager::getText(_chapter->getName()), {230, 230, 230}, 1.2f, ChapterScenery::isWide() ? 285 : 330);
    addChild(_title);
    _buildButton();
    for (CCNode* node : std::initializer_list<CCNode*>{_title, _button}) node->runAction(CCFadeIn::create(kAppearTime));
    SoundManager::getInstance()->pauseMusic(false);
    SoundManager::getInstance()->playEffect(kJingle);
}

Textfield* ChapterScreen::_addText(const std::string& text, const ccColor3B& color, float scale, float fromTop) {
    Textfield* field = Textfield::create(text, TextStyle(64, color), TextStroke(2));
    if (!field) return nullptr;
    // With a height this generous, the width is what limits a text: the window's less 100.
    field->fitInto(CCSize(getWindowSize().width - 100, 9999), scale);
    // fromTop counts down from the upper edge: 190 in a window 1536 high gives 1346, or 1371 when
    // it is wide.
    field->setPosition(getWindowSize().width / 2, getWindowSize().height - fromTop + (ChapterScenery::isWide() ? kWideRise : 0));
    _title->addChild(field);
    return field;
}

// With the mark of a case that is played again on its left.
void ChapterScreen::_buildCaseNumber() {
    const CurrentCity* city = CurrentCity::getInstance();
    const std::string number = std::to_string(city->getCurrentCaseNumber());
    Textfield* text = _addText(TextManager::getTextWithArgs("CaseNumberLowerCase", {number}), {170, 164, 158}, 1, 100);
    const bool isReplayed = city->isCurrentCaseReplayed();
    // An ordinary case gets no icon. One that is both replayed and elite gets the mark of the
    // replay.
    if (!text || !(isReplayed || city->isCurrentCaseElite())) return;
    CCSprite* icon = createSprite(isReplayed ? "transition_icon_collection" : "transition_icon_elite");
    // Makes room on the left: an icon 60 wide moves the text 38 to the right, 30 to keep the pair
    // centred and 8 more.
    text->setPositionX(text->getPositionX() + icon->getContentSize().width / 2 + 8);
    icon->setAnchorPoint({1, 0.5f});
    // The left edge is read after the text has moved. The icon's anchor is its right side, so the
    // two touch there.
    icon->setPosition(text->boundingBox().getMinX(), text->getPositionY() + 8);
    _title->addChild(icon);
}

void ChapterScreen::_buildButton() {
    _button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("BtnStartChapter")), kButtonGreen, CCSize(580, 150),
                                                    this, &ChapterScreen::_onStart);
    _button->setPosition(getWindowSize().width / 2, 200);
    addChild(_button);
}

}  // namespace vorlane
