/*
 * Leads a new player through a scene as a row of steps that only moves forward. start enters the
 * first step; from then on update asks _guide each frame whether the current one is over. onFound
 * and onHintGiven restart the idle time that _guide waits for, and _goOn skips steps that have
 * nothing left to say. _enter then sets up what a step needs: zoom, hint button, sentence and
 * marks. Outside the first scene no step is entered, and only the reminder of the hints runs.
 */
#include "Screens/Stage/HOTutorial.h"

#include <algorithm>

#include "App/CheckpointTracker.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HOScene.h"
#include "Screens/Stage/HOScreen.h"
#include "Screens/Stage/IdleHelp.h"
#include "Text/TextManager.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kCloseUp = 2;
constexpr float kPause = 1.5f;  // seconds without a find, by when it has flown away
// Counts only outside the first scene, where the arrow at the hints is the whole help.
constexpr float kReminderTime = 7;
constexpr int kTop = 9999;

}  // namespace

HOTutorial::HOTutorial(HOScreen* screen, bool isFirstScene) : _screen(screen), _isFirstScene(isFirstScene) {}

// The ring and the fingers are children of other nodes, and arrow and message belong to a shared
// manager, so none of them would go away with this object.
HOTutorial::~HOTutorial() {
    _clearMarks();
    TutorialManager::getInstance()->hideMessage();
}

HOTutorial* HOTutorial::create(HOScreen* screen) {
    if (getGoals(screen->getStageNode()).empty()) return nullptr;
    // The result is autoreleased: the caller must retain it to keep it beyond the current frame.
    auto* tutorial = autoreleased(new HOTutorial(screen, screen->getStageNode()->getId() == kFirstInvestigation));
    return tutorial;
}

// The steps look for "newspaper", "tricycle" and "fx_cigarette" by these names. A name changed
// here but not there would make findGoal miss it, and its step would be skipped without a word.
std::vector<std::string> HOTutorial::getGoals(StageNode* stage) {
    if (!Player::getInstance()->isInTutorial()) return {};
    if (stage->getId() == kFirstInvestigation) return {"newspaper", "car", "tricycle", "fx_cigarette", "knife", "fx_deadbody"};
    if (stage->getId() == kSecondInvestigation) return {"watermelon", "tricycle", "wheel", "tornfabric", "wateringcan", "mailbox"};
    return {};
}

// Idle help and hint button are off until a step brings them back: the button at UseHint, both at
// FindRest. Elsewhere nothing is switched off, and the idle time starts from 0 by itself.
void HOTutorial::start() {
    if (!_isFirstScene) return;
    _screen->getIdleHelp()->setEnabled(false);
    _screen->getBottomBar()->getHintPanel()->setEnabled(false);
    _screen->getBottomBar()->getItemList()->showTutorialHighlight(true);
    _goOn();
}

// --- steps. Something else may have been found meanwhile, so each one asks whether there is still something to say.

bool HOTutorial::_isOpen(Step step) const {
    const float scale = _screen->getScene()->getPanZoom()->getScale();
    switch (step) {
        case Step::FindByName: return _screen->findGoal("newspaper");
        // Open only when coming from an earlier step, so _goOn called during UseHint passes on to
        // ZoomIn.
        case Step::UseHint: return _step < step;  // said once
        // Over as soon as the player has zoomed a little, past 1.05, or has found the small item
        // without doing so.
        case Step::ZoomIn: return _screen->findGoal("fx_cigarette") && scale <= 1.05f;
        case Step::FindSmall: return _screen->findGoal("fx_cigarette");
        // From a scale of 1.9 on. If the player has already zoomed out to 1.5, there is nothing to
        // explain.
        case Step::ZoomOut: return scale >= kCloseUp * 0.95f;
        // Always open, which is what ends the loop in _goOn.
        case Step::FindRest: break;
    }
    return true;
}

void HOTutorial::_goOn() {
    // Starts at the current step, not the next: if the player found a car instead of the
    // newspaper, FindByName is still open and is said again. With the cigarette found early and
    // the scale at 1, the way from UseHint leads straight to FindRest.
    Step step = _step;
    while (!_isOpen(step)) step = static_cast<Step>(static_cast<int>(step) + 1);
    _enter(step);
}

void HOTutorial::_enter(Step step) {
    // The marks of the step before go first, since _pointOut and _showFingers overwrite the
    // pointers to them.
    _clearMarks();
    _step = step;
    _isAnswered = false;
    _screen->getTopBar()->pauseCombo();  // who reads loses nothing
    switch (step) {
        case Step::FindByName:
            _allowZoom(false);
            _screen->getScene()->zoomOut(0.6f);  // a clue found before has let the player come closer
            _explain("VR_TutoFindNewspaper");
            // Not null here: _isOpen has just found it, and the same holds for the cigarette
            // below.
            _pointOut(_screen->findGoal("newspaper"), 1);
            break;
        case Step::UseHint:
            _screen->getBottomBar()->getHintPanel()->setEnabled(true);
            _pointAtHints();
            _explain("VR_TutoFoundNewspaper");
            break;
        case Step::ZoomIn:
            // This step and ZoomOut end by the scale of the picture and need no find, so no item
            // is marked.
            _allowZoom(true);
            _showFingers("tuto_anim_zoom.gaf");
            _explain("VR_TutoZoomIn");
            break;
        case Step::FindSmall:
            _allowZoom(false);
            // The player can't zoom now, so the scale stays near the one for which _pointOut sizes
            // its label.
            _screen->getScene()->zoomTo(_screen->findGoal("fx_cigarette"), kCloseUp, 0.6f);
            _explain("VR_TutoFindCigarette");
            _pointOut(_screen->findGoal("fx_cigarette"), kCloseUp);
            break;
        case Step::ZoomOut:
            _allowZoom(true);
            _showFingers("tuto_anim_dezoom.gaf");
            _explain("VR_TutoZoomOut");
            break;
        case Step::FindRest:
            _allowZoom(true);
            _screen->getScene()->zoomOut(0.6f);
            _screen->getIdleHelp()->setEnabled(true);
            // Off since the first hint was given, if there was one.
            _screen->getBottomBar()->getHintPanel()->setEnabled(true);
            _explain("VR_TutoFind3Remaining");
            TutorialManager::getInstance()->showContinueButton(this, &HOTutorial::_onContinue, true);
            break;
    }
}

// Ends the pause that _enter began. From FindRest on, onFound no longer pauses the combo.
void HOTutorial::_onContinue() { _screen->getTopBar()->resumeCombo(); }

void HOTutorial::update(float dt) {
    // Below 0 the time stands still, so the reminder comes once, until a find or a hint sets it to
    // 0 again.
    if (_idleTime >= 0) _idleTime += dt;
    if (_isFirstScene) _guide();
    else if (_idleTime >= kReminderTime) _remindOfHints();
}

// A sentence stays until there was time to read it, whatever is found meanwhile. The next one breaks neither into quick finds nor into a hint.
void HOTutorial::_guide() {
    const bool isAboutZoom = _step == Step::ZoomIn || _step == Step::ZoomOut;
    if (!_isAnswered) {
        // Without a find, only the zoom steps can be over: by the player's fingers.
        if (isAboutZoom && !_isOpen(_step)) _goOn();
        return;
    }
    TutorialManager* guide = TutorialManager::getInstance();
    if (!guide->isMessageRead()) return;
    guide->hideMessage();
    // Reached again each frame until the pause is over. _enter then resets _isAnswered, which
    // keeps the next step from being left at once.
    if (_step != Step::FindRest && _idleTime >= kPause && !_screen->hasHint()) _goOn();
}

void HOTutorial::_remindOfHints() {
    // The time runs on meanwhile, so the arrow appears as soon as there is a hint to use.
    if (_screen->getBottomBar()->getHintPanel()->getHintsLeft() == 0) return;
    _idleTime = -1;
    _pointAtHints();
}

HOItem* HOTutorial::getHintTarget() const {
    // The second scene asks for a tricycle too, but _step never leaves FindByName there, so the
    // choice stays free.
    HOItem* item = _step == Step::UseHint ? _screen->findGoal("tricycle") : nullptr;
    return item && !item->isHinted() ? item : nullptr;
}

void HOTutorial::onFound() {
    _clearMarks();
    _idleTime = 0;
    // Must be set before _guide, which otherwise takes the step for unanswered. As the idle time
    // is 0 now, _guide can take away a sentence that was read, but can't begin the next step yet.
    _isAnswered = true;
    if (!_isFirstScene) return;
    if (_step != Step::FindRest) _screen->getTopBar()->pauseCombo();
    _guide();
}

void HOTutorial::onHintGiven() {
    _clearMarks();
    _idleTime = 0;
    // In the other scene and in FindRest the button stays on, so hints can be used one after
    // another.
    if (!_isFirstScene || _step == Step::FindRest) return;
    TutorialManager::getInstance()->hideMessage();
    // One hint is enough for the lesson; the button comes back with FindRest.
    _screen->getBottomBar()->getHintPanel()->setEnabled(false);
    CheckpointTracker::getInstance()->passCheckpoint("FIRST_HO_HINT_USED");
}

// --- what the player sees

// Somebody speaks, in the sky, where nothing is to be found.
void HOTutorial::_explain(const char* text) {
    const CCRect area = _screen->getPlayArea();
    TutorialManager::getInstance()->showMessage(area.getMidX(), area.getMaxY() - 220, text, TutorialManager::kHarper, TutorialManager::kSmiling, 1300,
                                                340);
}

// A ring of light around an item, which moves and grows with the picture.
void HOTutorial::_pointOut(const HOItem* item, float zoom) {
    const CCNode* node = item->getNode();
    const CCSize size = node->getContentSize();
    CCSprite* ring = CCSprite::createWithSpriteFrameName("tuto_highlight");
    Textfield* label = Textfield::create(TextManager::getText("VR_TutoTap"), TextStyle(64), TextStroke(4));
    // Without its pictures the step goes on, with the sentence alone.
    if (!ring || !label) return;
    // An item of 200 by 120 gets a ring 260 wide; from a picture of 130 that is a scale of 2.
    const float ringSize = std::max(size.width, size.height) + 60, ringScale = ringSize / ring->getContentSize().width;
    ring->setScale(ringScale);
    pulseForever(ring, ringScale, ringScale * 1.15f, 0.4f, 0.4f);
    // The label lies in the picture and grows with it, so gap and size are divided by the zoom: at
    // 2, a gap of 35 and a scale of 0.5 look like 70 and 1 on the screen.
    label->setPosition(0, ringSize / 2 + 70 / zoom);
    pulseForever(label, 1 / zoom, 1.15f / zoom, 0.4f, 0.4f);
    _mark = CCNode::create();
    _mark->setPosition(node->getPosition());
    _mark->addChild(ring);
    _mark->addChild(label);
    // A sibling of the item, so that the item's position holds for the mark as well.
    node->getParent()->addChild(_mark, kTop);
}

void HOTutorial::_pointAtHints() {
    const CCPoint place = _screen->getBottomBar()->getHintPanel()->getPosition();
    TutorialManager::getInstance()->showArrow(place.x, place.y + 110, 0);
}

void HOTutorial::_showFingers(const char* film) {
    GAFAsset* asset = GAFAsset::create(std::string("data/app/anim/") + film);
    if (!asset) return;
    const CCRect area = _screen->getPlayArea();
    _fingers = asset->createObjectAndRun(true);
    _fingers->setPosition(area.getMidX(), area.getMidY());
    _screen->getEffectsLayer()->addChild(_fingers);
}

void HOTutorial::_allowZoom(bool on) {
    LayerPanZoom* picture = _screen->getScene()->getPanZoom();
    picture->setPanEnabled(on);
    picture->setZoomEnabled(on);
}

// May be called at any time, also twice: the pointers are plain, and null tells that nothing is
// left to remove. The sentence isn't touched, as it has to stay until it was read.
void HOTutorial::_clearMarks() {
    TutorialManager::getInstance()->hideArrow();
    if (_fingers) _fingers->removeFromParent();
    _fingers = nullptr;
    if (_mark) _mark->removeFromParent();
    _mark = nullptr;
}

}  // namespace vorlane
