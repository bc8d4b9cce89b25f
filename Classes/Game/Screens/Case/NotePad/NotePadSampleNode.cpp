/*
 * Runs the notebook entry of a sample through waiting, analysing and having a result. The entry
 * refreshes the analysis before it builds, and a one-second tick runs while the state is
 * Analysing. That tick redraws the clock; when the state changes, it stops itself and makes title
 * and button anew. A press either buys the result, with this entry receiving the answer, or leads
 * to the lab tab and closes the notebook. The price on the button and the flag of a running
 * purchase are shared between button, tick and press.
 */
#include "Screens/Case/NotePad/NotePadSampleNode.h"

#include <algorithm>

#include "Case/SampleNode.h"
#include "Case/instantAnalysis.h"
#include "Case/stageIds.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kHoursMinutesSeconds = 3;

bool hasResult(const SampleNode* sample) { return sample->getState() == NodeState::ResultReady || sample->getState() == NodeState::Done; }

}  // namespace

NotePadSampleNode::NotePadSampleNode(SampleNode* node) : NotePadNodeListNode(node), _sample(node) {}

NotePadSampleNode::~NotePadSampleNode() {
    // An entry destroyed between onPress() and onPurchaseResult() gives up the busy mark itself.
    // Without a purchase of its own it leaves the mark alone.
    if (_isBuying) PurchaseManager::getInstance()->setBusy(false);
}

void NotePadSampleNode::build() {
    // Action text, button text and kind of button are all chosen by the state, so it is brought up
    // to date before anything is built from it.
    _sample->updateAnalysis();
    NotePadNodeListNode::build();
    _buildClock();
    if (hasResult(_sample)) _showReady();
    if (_sample->getState() == NodeState::Analysing) schedule(&NotePadSampleNode::_tick, 1);
}

// --- texts

std::string NotePadSampleNode::getActionText() const {
    if (hasResult(_sample)) return TextManager::getText("ActionGetResults");
    return TextManager::getText(_sample->getAnalysisKind() == "autopsy" ? "ActionAutopsy" : "ActionAnalyze");
}

std::string NotePadSampleNode::getButtonTextKey() const {
    if (hasResult(_sample)) return "BtnGetResults";
    return _sample->getState() == NodeState::Analysing ? "BtnInstantAnalyze" : "BtnAnalyze";
}

// While analysing, there is no button in the tutorial or without an offer id. An empty price gives
// the ordinary button; once a price arrives, _tick() sees that it differs from _price and replaces
// the button.
ControlButton* NotePadSampleNode::createButton() {
    if (_sample->getState() != NodeState::Analysing) {
        ControlButton* button = NotePadNodeListNode::createButton();
        pulseForeverWithDelay(button, 1, 1.07f, 0.3f, 0.3f, 0.6f);
        return button;
    }
    _price = instantAnalysis::getPrice(_sample);
    if (Player::getInstance()->isInTutorial() || _sample->getInstantOfferId().empty()) return nullptr;
    if (_price.empty()) return NotePadNodeListNode::createButton();
    return ControlButton::createColoredWithTitle(_price, kButtonGreenBlackShadow, CCSize(300, 100), this, &NotePadSampleNode::onButtonClicked);
}

// --- the time

void NotePadSampleNode::_buildClock() {
    const CCPoint place(getTitleCorner().x, 52);
    CCSprite* clock = addSprite(this, "notepad_icon_time", place + CCPoint(0, 5));
    clock->setScale(notePadArt::getScale());
    clock->setAnchorPoint({0, 0.5f});
    _time = Textfield::createWithStyle("", TextStyle());
    if (!_time) return;
    _time->setScale(1.4f);
    _time->setAnchorPoint({0, 0.5f});
    _time->setPosition(place + CCPoint(clock->boundingBox().size.width + 5, 0));
    addChild(_time);
    _showTime();
}

void NotePadSampleNode::_showTime() {
    // Clamped because the elapsed time can pass the total: 100 seconds of analysis with 130
    // elapsed show 0, not -30.
    const int64_t left = hasResult(_sample) ? 0 : std::max<int64_t>(0, _sample->getAnalysisTime() - _sample->getElapsedTime());
    if (_time) _time->setString(utils::formatClock(left, kHoursMinutesSeconds));
}

void NotePadSampleNode::_showReady() {
    TextStyle style(32, {107, 196, 245});
    _ready = Textfield::create(TextManager::getText("LabScreenFlashingReady"), style, TextStroke(3, ccBLACK, CCPointZero, 160));
    if (!_ready) return;
    _ready->fitInto(CCSize(getLayout().pictureSize - 16, 60), 1.3f);
    _ready->setPosition(getLayout().pictureCenter.x, 170);
    addChild(_ready);
}

void NotePadSampleNode::_tick(float) {
    _sample->updateAnalysis();
    _showTime();
    if (_sample->getState() != NodeState::Analysing) {
        // The tick stops first, so this branch runs once; _showReady() adds another label at each
        // call.
        unschedule(&NotePadSampleNode::_tick);
        _showReady();
        createTitle();
        addButton(createButton());
    } else if (!_isBuying && getButton() && instantAnalysis::getPrice(_sample) != _price) {
        addButton(createButton());
    }
}

// --- pressing

void NotePadSampleNode::onPress() {
    if (Player::getInstance()->isInTutorial() && _sample->getId() == kTutorialSample) {
        TutorialManager* tutorial = TutorialManager::getInstance();
        tutorial->hideHighlight();
        tutorial->hideMessage();
        tutorial->hideArrow();
    }
    NotePadNodeListNode::onPress();
    // Up to a second may have passed since the last tick. If the analysis has ended by now,
    // nothing is bought and the press leads to the lab.
    _sample->updateAnalysis();
    if (_sample->getState() == NodeState::Analysing) {
        // Set before the call, so that an answer given from within buy() isn't overwritten and the
        // flag left at true.
        _isBuying = true;
        return instantAnalysis::buy(_sample, this);
    }
    CaseScreen* screen = getCaseScreen();
    if (!screen) return;
    screen->showLabTab();
    screen->closeNotePad();
}

// Turns false when the analysis ends by itself, as there is no waiting left to skip.
bool NotePadSampleNode::isStillWanted() const { return _sample->getState() == NodeState::Analysing; }

void NotePadSampleNode::onPurchaseResult(bool success) {
    // Cleared on failure too, so that _tick() may renew the price again and the destructor leaves
    // the manager alone.
    _isBuying = false;
    if (success) instantAnalysis::showBoughtPopup();
    endAction(true);
}

}  // namespace vorlane
