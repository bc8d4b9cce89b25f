/*
 * Gives each kind of task its texts, picture, cost and reaction to a press, on top of the shared
 * entry classes. Entries for scenes, talks, clues and the arrest don't carry out the task: their
 * press opens a tab of the case screen and closes the notebook. The chapter and the next case are
 * paid for with stars right here, and their node starts in onStarsSpent(), not in onPress().
 * Several entries also clear away tutorial hints when pressed, and some of them do so for one
 * particular node id.
 */
#include "Screens/Case/NotePad/NotePadTaskNodes.h"

#include <utility>

#include "App/CheckpointTracker.h"
#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Callers use the result without a check, so a current case has to be set while such entries are
// in use.
Case* getCase() { return CurrentCity::getInstance()->getCurrentCase(); }
bool isInTutorial() { return Player::getInstance()->isInTutorial(); }
void hideTutorialArrow() {
    if (isInTutorial()) TutorialManager::getInstance()->hideArrow();
}

// Its state is that of an open node again, so that it can begin.
void startNode(Node* node) {
    node->setState(NodeState::Open);
    node->start();
}

}  // namespace

// --- a crime scene

NotePadInvestigateNode::NotePadInvestigateNode(InvestigateNode* node) : NotePadNodeListNode(node), _stage(node->getStage()) {}

void NotePadInvestigateNode::build() {
    NotePadNodeListNode::build();
    // The first tick compares with this value, so it has to be the cost at the time of building.
    _shownCost = getCost().amount;
    schedule(&NotePadInvestigateNode::_updateCost, 1);
}

// A happy hour may end while the notebook lies open.
void NotePadInvestigateNode::_updateCost(float) {
    const int cost = getCost().amount;
    // The exchange stores the new cost and returns the old one, so a change is drawn once: from 10
    // to 5 it calls createCost(), and a second later 5 equals 5.
    if (std::exchange(_shownCost, cost) != cost) createCost();
}

std::string NotePadInvestigateNode::getActionText() const { return TextManager::getText("ActionGo"); }
std::string NotePadInvestigateNode::getNodeName() const { return _stage ? TextManager::getText(_stage->getName()) : ""; }

// Without a stage the picture is null, the name empty and the cost 0, so the entry can still be
// built.
CCNode* NotePadInvestigateNode::createPictureSprite() {
    return _stage ? notePadArt::cropToSquare(notePadArt::createCasePicture(_stage->getViewResource())) : nullptr;
}

NotePadNodeListNode::Cost NotePadInvestigateNode::getCost() const { return {CostKind::Energy, _stage ? _stage->getStartCost() : 0}; }

void NotePadInvestigateNode::onPress() {
    if (!_stage) return endAction(true);
    if (_stage->getId() == kTutorialStage) hideTutorialArrow();
    // Asks the stage again instead of using _shownCost, which may be a second old. Energy equal to
    // the cost is enough, and none is spent here: with 20 energy and a cost of 25 the food shop
    // opens, with 25 the locations tab does.
    if (Player::getInstance()->getEnergy() < _stage->getStartCost()) {
        VorlaneGame::getInstance()->showFoodShop();
        return endAction(true);
    }
    CaseScreen* screen = getCaseScreen();
    if (!screen) return;
    const std::vector<int> stages{_stage->getId()};
    screen->showLocationsTab();
    screen->setHighlightedIds(&stages);
    screen->closeNotePad();
}

// --- a talk

NotePadDialogNode::NotePadDialogNode(DialogNode* node) : NotePadNodeListNode(node), _dialog(node) {}

// An unknown suspect gives an empty name, which getActionText() takes as nothing to mark.
std::string NotePadDialogNode::_getSuspectName() const {
    const SuspectNode* suspect = getCase()->getSuspectNodeById(_dialog->getFirstSuspectId());
    return suspect ? TextManager::getText(suspect->getName()) : "";
}

// An action of its own names the suspect, whose name is then marked.
std::string NotePadDialogNode::getActionText() const {
    if (_dialog->getAction().empty()) return TextManager::getText("ActionTalk");
    std::string action = TextManager::getText(_dialog->getAction());
    const std::string name = _getSuspectName();
    // An empty name is ruled out because find() would report it at place 0. A text that brings its
    // own markup is left alone, so that no marks are nested.
    const std::size_t place = name.empty() || TextManager::hasMarkup(action) ? std::string::npos : action.find(name);
    // Marks the first occurrence: "Talk to Anna" with the name "Anna" becomes "Talk to {}Anna{/}".
    if (place != std::string::npos) action.replace(place, name.size(), "{}" + name + "{/}");
    return action;
}

// An action of its own already names the suspect, so the name isn't given a second time.
std::string NotePadDialogNode::getNodeName() const { return _dialog->getAction().empty() ? _getSuspectName() : ""; }

void NotePadDialogNode::colorTitle(Textfield* title, int nameStart, const std::vector<int>& marked) const {
    // The usual colouring serves titles with a separate name or without marks. The rest of the
    // method is for an action of its own, whose name lies inside the text.
    if (nameStart >= 0 || marked.empty()) return NotePadNodeListNode::colorTitle(title, nameStart, marked);
    title->setColor(notePadArt::getHighlightColor(), 0, -1);
    // Pairs of start and end, so {8, 12, 20, 25} means two ranges; a last number without a partner
    // is skipped. This has to follow the highlight colour, which would otherwise cover the ranges
    // again.
    for (std::size_t i = 0; i + 1 < marked.size(); i += 2) title->setColor(getTitleColor(), marked[i], marked[i + 1]);
}

CCNode* NotePadDialogNode::createPictureSprite() {
    const int suspect = _dialog->getFirstSuspectId();
    // Both conditions count: before the charge chapter the killer looks like any other suspect, so
    // the picture gives nothing away.
    const bool isArrested = getCase()->isInChargeChapter() && getCase()->isKiller(suspect);
    return notePadArt::createSuspectPicture(suspect, isArrested ? "siarrested" : "normal");
}

NotePadNodeListNode::Cost NotePadDialogNode::getCost() const { return {CostKind::Stars, _dialog->getStarCost()}; }

void NotePadDialogNode::onPress() {
    CaseScreen* screen = getCaseScreen();
    if (!screen) return;
    screen->showSuspectsTab(_dialog->getFirstSuspectId());
    screen->closeNotePad();
}

// --- a clue

NotePadClueNode::NotePadClueNode(ClueNode* node) : NotePadNodeListNode(node) {}

std::string NotePadClueNode::getActionText() const { return TextManager::getText("ActionExamine"); }
NotePadNodeListNode::Cost NotePadClueNode::getCost() const { return {CostKind::Stars, getNode()->getStarCost()}; }

// The tutorial gives the star that its clue costs.
void NotePadClueNode::onPress() {
    if (isInTutorial() && getNode()->getId() == kTutorialClue) {
        hideTutorialArrow();
        const int caseId = getCase()->getId();
        // Raises the stars to 1 and takes none away: 0 becomes 1, while 3 stay 3. The view is
        // refreshed afterwards, so that it can show the new number.
        if (Player::getInstance()->getAvailableStars(caseId) < 1) Player::getInstance()->setAvailableStars(caseId, 1);
        CaseView::getInstance()->refreshStars();
    }
    CaseScreen* screen = getCaseScreen();
    if (!screen) return;
    screen->showExamineTab();
    screen->closeNotePad();
}

// --- the arrest

NotePadChargeNode::NotePadChargeNode(ChargeNode* node) : NotePadNodeListNode(node) {}

std::string NotePadChargeNode::getActionText() const { return TextManager::getText("ProgressViewCharge"); }
NotePadNodeListNode::Cost NotePadChargeNode::getCost() const { return {CostKind::Stars, getNode()->getStarCost()}; }
CCNode* NotePadChargeNode::createPictureSprite() { return createSprite("notepad_resource_charge"); }

// Replaces the usual button to get the red colour; the text still comes from getButtonTextKey(),
// set in capitals.
ControlButton* NotePadChargeNode::createButton() {
    return ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(getButtonTextKey())), kButtonRed, CCSize(300, 100),
                                                 this, &NotePadChargeNode::onButtonClicked);
}

void NotePadChargeNode::onPress() {
    hideTutorialArrow();
    NotePadNodeListNode::onPress();
    CaseScreen* screen = getCaseScreen();
    if (!screen) return;
    // There is no suspect id to pass here, unlike in the talk entry, so -1 takes its place.
    screen->showSuspectsTab(-1);
    screen->closeNotePad();
}

// --- a chapter

NotePadChapterNode::NotePadChapterNode(ChapterNode* node) : NotePadNodeListNode(node) {}

std::string NotePadChapterNode::getActionText() const { return TextManager::getText("ActionGoto"); }
// A chapter that costs no stars gets the plain "go" text; from one star on, the text speaks of the
// next chapter.
std::string NotePadChapterNode::getButtonTextKey() const { return getNode()->getStarCost() < 1 ? "BtnGo" : "BtnNextChapter"; }

// The id is part of the frame name, so chapter 2 needs a frame "notepad_resource_chapter2".
CCNode* NotePadChapterNode::createPictureSprite() { return createSprite("notepad_resource_chapter" + std::to_string(getNode()->getId())); }

ControlButton* NotePadChapterNode::createButton() {
    ControlButton* button = createStarButton(getNode()->getStarCost());
    // The tutorial shows the button but doesn't let it be pressed.
    if (isInTutorial()) button->setEnabled(false);
    return button;
}

void NotePadChapterNode::onPress() {
    NotePadNodeListNode::onPress();
    payStars(getNode()->getStarCost());
}

// Notebook and popups are closed before the node starts, since closeAll() afterwards would also
// close a popup that the start had opened. The node is read after closeNotePad(), so this entry
// has to outlive that call.
void NotePadChapterNode::onStarsSpent() {
    if (CaseScreen* screen = getCaseScreen()) {
        screen->closeNotePad();
        PopupManager::getInstance()->closeAll();
    }
    startNode(getNode());
}

// --- the next case

NotePadEndCaseNode::NotePadEndCaseNode(EndCaseNode* node) : NotePadNodeListBigNode(node, Ground::Blue) {}

std::string NotePadEndCaseNode::getActionText() const { return TextManager::getText("VR_NotePadNextCase"); }

std::string NotePadEndCaseNode::getDescriptionKey() const {
    // There may be no next case; the null check below then picks the ordinary description.
    const Case* next = CurrentCity::getInstance()->getCase(CurrentCity::getNextCaseId(getCase()->getId()));
    return next && next->getStatus() == Case::ComingSoon ? "NotePadNextCaseSoon" : "VR_NotePadNextCaseDesc";
}

CCNode* NotePadEndCaseNode::createPictureSprite() {
    return notePadArt::cropToSquare(notePadArt::createCasePreview(CurrentCity::getNextCaseId(getCase()->getId())));
}

ControlButton* NotePadEndCaseNode::createButton() { return createStarButton(getNode()->getStarCost()); }

void NotePadEndCaseNode::onPress() {
    // Without a button a press has no effect. This comes first, so that no checkpoint is passed
    // and no stars are asked for.
    if (!getButton()) return;
    // Passed at the press, before the stars are paid.
    if (isInTutorial()) CheckpointTracker::getInstance()->passCheckpoint("UNLOCK_NEXT_CASE");
    NotePadNodeListNode::onPress();
    payStars(getNode()->getStarCost());
}

void NotePadEndCaseNode::onStarsSpent() {
    if (isInTutorial() && getNode()->getId() == kTutorialEnd) {
        TutorialManager* tutorial = TutorialManager::getInstance();
        tutorial->hideHighlight();
        tutorial->hideMessage();
        tutorial->hideArrow();
        // Comes after the hiding calls, which still deal with the things on show.
        tutorial->unloadResources();
    }
    if (getCaseScreen()) PopupManager::getInstance()->closeAll();
    startNode(getNode());
}

}  // namespace vorlane
