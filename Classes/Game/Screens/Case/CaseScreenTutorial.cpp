/*
 * Leads the player from task to task by looking at which node of the case is open. For the sample
 * it shows an introduction, whose continue button leads on to _sendToLab(); for the tasks after
 * it, it only focuses the entry. The last node brings the announcement of the next case.
 */
#include "Case/Case.h"
#include "Case/stageIds.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/NotePadNodeListNode.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

// What the player is shown in the notebook during the first case.
namespace vorlane {

namespace {

constexpr int kArrowAngle = 200;
const CCSize kHighlight(1040, 400);
constexpr float kMiddleX = 438;  // of an entry
constexpr float kSpeakerOffset = -40;
const CCPoint kBelowTasks(350, -140);  // on the right page, so that the left one can be read

CCPoint windowMiddle() {
    const CCSize window = getWindowSize();
    return {window.width / 2, window.height / 2};
}

void lightEntry(const NotePadNodeListNode* entry) {
    // The entry's position is in its parent's coordinates, so the parent converts it. The offset
    // then leads from the entry's lower left corner to its middle.
    const CCPoint place = entry->getParent()->convertToWorldSpace(entry->getPosition()) + CCPoint(kMiddleX, entry->getContentSize().height / 2);
    TutorialManager::getInstance()->showHighlight(place.x, place.y, kHighlight.width, kHighlight.height);
}

}  // namespace

// One task is open at a time.
void CaseScreen::_guideInNotePad() {
    if (_case->isOpenNode(kTutorialSample)) return _introduceNotePad();
    // The first open one in this order wins; if none is open, the end of the case is tried.
    for (const int task : {1002, kTutorialClue, kAccusationNode}) {
        if (_case->isOpenNode(task)) return _notePad->focusEntry(task, kArrowAngle);
    }
    if (_case->isOpenNode(kTutorialEnd)) _announceNextCase();
}

void CaseScreen::_introduceNotePad() {
    TutorialManager* tutorial = TutorialManager::getInstance();
    const CCPoint place = windowMiddle() + kBelowTasks;
    tutorial->showMessage(place.x, place.y, "VR_TutoIntroduceNotepad", TutorialManager::kHarper, TutorialManager::kIronic, 980, 460, kSpeakerOffset);
    tutorial->showContinueButton(this, &CaseScreen::_sendToLab);
}

void CaseScreen::_sendToLab() {
    // Runs when the player continues, and by then the notebook may be gone.
    if (!_notePad) return;
    _notePad->showEntryButton(true, kTutorialSample);
    if (const NotePadNodeListNode* entry = _notePad->getEntryByNodeId(kTutorialSample)) lightEntry(entry);
    const CCPoint place = windowMiddle() + kBelowTasks;
    TutorialManager::getInstance()->showMessage(place.x, place.y, "VR_TutoGoToLab", TutorialManager::kHarper, TutorialManager::kDefault, 980, 460,
                                                kSpeakerOffset);
    _notePad->focusEntry(kTutorialSample, kArrowAngle);
}

void CaseScreen::_announceNextCase() {
    CCPoint place = windowMiddle() + CCPoint(0, -140);
    if (const NotePadNodeListNode* entry = _notePad->getEntryByNodeId(kTutorialEnd)) {
        lightEntry(entry);
        // Puts the message below the entry, keeping x in the middle of the window: an entry at 900
        // gives 465. Without an entry it stays 140 below the middle.
        place.y = entry->getParent()->convertToWorldSpace(entry->getPosition()).y - 435;
    }
    TutorialManager::getInstance()->showMessage(place.x, place.y, "VR_TutoEnd", TutorialManager::kHarper, TutorialManager::kGrin, 1600, 580,
                                                kSpeakerOffset);
    _notePad->focusEntry(kTutorialEnd, 145);
}

}  // namespace vorlane
