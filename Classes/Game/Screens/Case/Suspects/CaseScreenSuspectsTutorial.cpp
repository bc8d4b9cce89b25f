/*
 * Leads through the lessons in the order of the Lesson enum, with _shown.lesson as the only record
 * of how far the player has come. _teach clears what the last lesson left on the screen, shows the
 * new message and points at what matters. Some lessons wait for the continue button, which brings
 * the next through _onContinue; the others wait until the player does what they ask. After the
 * last, the tab returns to normal and the arrest is announced.
 */
#include "Effect/pulse.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"
#include "Screens/Case/Suspects/EvidenceBar.h"
#include "Screens/Case/Suspects/FactBox.h"
#include "Screens/Case/Suspects/SuspectBox.h"
#include "Screens/Case/Suspects/SuspectInfoPanel.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

// Before the first arrest of all, somebody explains how to compare the suspects with the evidence.
namespace vorlane {

namespace {

struct Message {
    const char* textKey;
    float x, y;  // from the middle of the window
    int mood;
    bool waits;  // for the continue button; else for what the player does
};

// Takes a number because Lesson is private to the class. The messages stand in the order of the
// enum without None: 0 is Evidence, 6 is Ready. A new lesson needs an entry at the same place, as
// the index isn't checked.
const Message& getMessage(int lesson) {
    using Tutor = TutorialManager;
    static const Message kMessages[] = {
        {"VR_TutoSuspects", 0, 200, Tutor::kDetermined, true},         {"VR_TutoClickSuspect", 420, -340, Tutor::kDefault, false},
        {"VR_TutoSeeFirstSuspect", 425, -105, Tutor::kThinking, true}, {"VR_TutoSeeNextSuspect", 425, -155, Tutor::kDefault, false},
        {"VR_TutoSeeSecondSuspect", 425, -105, Tutor::kExcited, true}, {"VR_TutoBackToGeneralView", 425, -105, Tutor::kDefault, false},
        {"VR_TutoReadyToCharge", 0, -340, Tutor::kDetermined, true},
    };
    return kMessages[lesson];
}

}  // namespace

void CaseScreenSuspects::_startLessons() {
    // Comparing takes two suspects; with fewer, the tab works without lessons.
    if (_shown.boxes.size() < 2) return;
    setInteractionBlocked(false);
    _teach(Lesson::Evidence);
    _fadeActionButtons(false);
}

void CaseScreenSuspects::_teach(Lesson lesson) {
    _shown.lesson = lesson;
    _setZoomControlsBlocked(false);
    const CCSize window = getWindowSize();
    // Counted from Evidence: WayBack is 6 in the enum and so finds message 5.
    const Message& message = getMessage(static_cast<int>(lesson) - static_cast<int>(Lesson::Evidence));
    TutorialManager* tutorial = TutorialManager::getInstance();
    tutorial->hideArrow();
    tutorial->hideHighlight();
    // Marks belong to one lesson; the pointer has to be cleared with them, or the next lesson
    // would remove them twice.
    if (_shown.marks) _shown.marks->removeFromParent();
    _shown.marks = nullptr;
    const CCSize size = _shown.zoomedBox ? CCSize(1060, 400) : CCSize(1060, 480);  // leaves face, profile and evidence free
    tutorial->showMessage(window.width / 2 + message.x, window.height / 2 + message.y, message.textKey, TutorialManager::kHarper, message.mood,
                          size.width, size.height);
    if (message.waits) tutorial->showContinueButton(this, &CaseScreenSuspects::_onContinue);
    _pointAtLesson();
}

// At what the player is to look at, or to tap.
void CaseScreenSuspects::_pointAtLesson() {
    TutorialManager* tutorial = TutorialManager::getInstance();
    // Here several things are to be compared, so marks replace the single arrow.
    if (_shown.lesson == Lesson::FirstDetails || _shown.lesson == Lesson::SecondDetails) return _markWhatFits();
    const CCPoint evidence = _shown.evidence->getPosition() + CCPoint(_shown.evidence->getMiddle(), 8);
    const auto pointAt = [&](const CCPoint& place, float angle) { tutorial->showArrow(place.x, place.y, angle); };
    switch (_shown.lesson) {
        case Lesson::Evidence: tutorial->showHighlight(evidence.x, evidence.y, 1400, 330); break;
        case Lesson::FirstSuspect: pointAt(_shown.boxes.front()->getPortraitWorldPosition(), 0); break;
        case Lesson::NextSuspect: pointAt(_getArrowPlace(1), 0); break;
        // The button is a child of the evidence bar, so the two positions add up to its place in
        // the window.
        case Lesson::WayBack: pointAt(_shown.evidence->getPosition() + _shown.dezoomButton->getPosition(), 0); break;
        default: break;
    }
}

// The evidence, and where the suspect shows the same.
void CaseScreenSuspects::_markWhatFits() {
    // One parent for all marks, so that _teach can remove them in one go.
    addChild(_shown.marks = CCNode::create(), 2);
    for (EvidenceBox* box : _shown.evidence->getFilledBoxes()) {
        // Boxes and marks have different parents, so the corner of each box is taken through world
        // space.
        _mark("tuto_casescreen_suspect_evi_highlight", box->convertToWorldSpace(CCPointZero), {240, 240});
    }
    for (AttributeBox* box : _shown.panel->getAttributes()) {
        _mark("tuto_casescreen_suspect_attrib_highlight", box->convertToWorldSpace(CCPointZero), {156, 156});
    }
    // To the right of the middle, but measured from the bottom of the window: the first mark lies
    // 1290 up, the second 950.
    const CCPoint middle(getWindowSize().width / 2 + 440, 0);
    const bool isFirst = _shown.lesson == Lesson::FirstDetails;
    _mark(isFirst ? "tuto_evidence_highlight_cap2" : "tuto_evidence_highlight_cap1", middle + CCPoint(0, 1290), {400, 200});
    if (!isFirst) _mark("tuto_evidence_highlight_nine", middle + CCPoint(-170, 950), {200, 200});
}

void CaseScreenSuspects::_mark(const std::string& frame, const CCPoint& place, const CCSize& size) {
    CCScale9Sprite* mark = addPanel(_shown.marks, frame, size, place, {80, 80, 40, 40});
    mark->runAction(CCRepeatForever::create(CCSequence::create(CCFadeTo::create(0.4f, 80), CCFadeTo::create(0.6f, 255))));
    // Grows and shrinks in the same 0.4 and 0.6 seconds as the fade, which keeps the two in step.
    pulseForever(mark, 1, 1.06f, 0.4f, 0.6f);
}

void CaseScreenSuspects::_onContinue() {
    if (_shown.lesson != Lesson::Ready) return _teach(static_cast<Lesson>(static_cast<int>(_shown.lesson) + 1));
    // Must come before _fadeActionButtons, which shows the buttons only when no lesson is on; from
    // now on the wall also takes taps on any suspect.
    _shown.lesson = Lesson::None;
    TutorialManager::getInstance()->hideHighlight();
    _fadeActionButtons(true);
    _showHelpText(true);
    // Blocked until _onAnnounced. The announcement comes last because _fadeActionButtons stops the
    // actions of the buttons and would cut it short.
    setInteractionBlocked(true);
    _announceArrest();
}

}  // namespace vorlane
