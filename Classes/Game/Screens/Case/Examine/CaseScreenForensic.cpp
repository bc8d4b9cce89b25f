/*
 * Lays the clues found so far on the desk, in boxes on a strip with two rows, and lets the player
 * pay stars to examine one. Desk, strip and boxes are made at each show and dropped at each hide.
 * examine() keeps the clue in _examined and starts the payment; onStarsSpent() then takes it out
 * and starts it. While it is set, no other clue can be examined.
 */
#include "Screens/Case/Examine/CaseScreenForensic.h"

#include <algorithm>
#include <utility>

#include "App/CheckpointTracker.h"
#include "Case/Case.h"
#include "Case/ClueNode.h"
#include "Case/stageIds.h"
#include "Effect/pulse.h"
#include "Player/Player.h"
#include "Popups/Rewards/NotEnoughStarsPopup.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/Desk.h"
#include "Screens/Case/Examine/ClueBox.h"
#include "Screens/Case/PagedStrip.h"
#include "Screens/Case/starPrice.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const PagedStrip::Layout kStrip{440, 4, 992, {70, 450}};
constexpr float kUpperRow = 692, kLowerRow = 240;

}  // namespace

CaseScreenForensic* CaseScreenForensic::create(CaseScreen* screen) { return autoreleased(new CaseScreenForensic(screen)); }

CaseScreenForensic::CaseScreenForensic(CaseScreen* screen) : CaseScreenTab(screen) {}

CaseScreenForensic::~CaseScreenForensic() = default;

std::vector<std::string> CaseScreenForensic::getSoundEffects() { return {"case/brf_open"}; }

// --- building

void CaseScreenForensic::onShow() {
    _table = CCPoint(getWindowSize().width / 2, getWindowSize().height / 2 - 36 + platform::getSafeAreaInsets().bottom);
    _buildDesk();
    _buildBoxes();
    if (Player::getInstance()->isInTutorial() && getCase()->isOpenNode(kTutorialClue)) _guide();
    SoundManager::getInstance()->playEffect("case/brf_open");
}

void CaseScreenForensic::onHide() {
    // These point to children that are about to be removed. Cleared, they let
    // setInteractionBlocked() be called while the tab is hidden.
    _boxes.clear();
    _strip = nullptr;
    removeAllChildren();
}

// Wide enough for all places, even where the window ends before it.
void CaseScreenForensic::_buildDesk() {
    Desk* desk = Desk::create(std::max(getWindowSize().width, Desk::kFullWidth));
    desk->setPosition(getWindowSize().width / 2, getWindowSize().height / 2);
    addChild(desk);
}

// In the order in which they were found.
std::vector<ClueNode*> CaseScreenForensic::_collectClues() const {
    std::vector<ClueNode*> clues;
    for (ClueNode* clue : getCase()->getClueNodes()->as<ClueNode>()) {
        if (clue->getState() == NodeState::Open || clue->getState() == NodeState::Done) clues.push_back(clue);
    }
    // Stable, so clues of equal order keep the sequence they have in the case.
    std::stable_sort(clues.begin(), clues.end(), Node::compareByOrder);
    return clues;
}

// Two in a column; the latest ones are seen first.
void CaseScreenForensic::_buildBoxes() {
    const std::vector<ClueNode*> clues = _collectClues();
    // Fills at least the visible columns and rounds up to whole ones. With four visible columns, 3
    // clues make 8 places and 9 clues make 10; the places left over get a box without a clue.
    const std::size_t places = std::max<std::size_t>(2 * kStrip.visibleColumns, clues.size() + clues.size() % 2);
    _strip = PagedStrip::create(kStrip, "casescreen_forensic_arrow_on");
    _strip->setPosition(_table - CCPoint(880, 404));
    addChild(_strip);
    for (std::size_t i = 0; i < places; ++i) {
        ClueBox* box = ClueBox::create(i < clues.size() ? clues[i] : nullptr, this);
        // Index 5 goes to column 2, lower row. The click handler below reckons back the same way,
        // so both must change together.
        _strip->addBox(box, static_cast<int>(i / 2), i % 2 ? kLowerRow : kUpperRow);
        _boxes.push_back(box);
    }
    // The sleeper lies only in the last place, and only if no clue has taken it.
    if (!_boxes.back()->getClue()) _boxes.back()->addSleeper();
    _strip->setOnClicked([this](int column, float y) {
        // The border between the rows is at 466, halfway between 692 and 240. A click at 300 in
        // column 2 is in the lower row, so it explains box 5.
        const bool isLower = y < (kUpperRow + kLowerRow) / 2;
        _boxes[static_cast<std::size_t>(2 * column + isLower)]->explain();
    });
    _strip->finish(true);
}

// --- examining

void CaseScreenForensic::examine(ClueBox* box) {
    ClueNode* clue = box->getClue();
    // A second press while a payment is under way ends here, so stars are not paid twice.
    if (!clue || _examined) return;
    const int cost = clue->getStarCost();
    // Leaves before anything is blocked or remembered, so the player can go on at once.
    if (Player::getInstance()->getAvailableStars(getCase()->getId()) < cost) return NotEnoughStarsPopup::create()->enqueue(Popup::kLast);
    if (clue->getId() == kTutorialClue) {
        TutorialManager* tutorial = TutorialManager::getInstance();
        tutorial->hideHighlight();
        tutorial->hideMessage();
        tutorial->hideArrow();
        // _guide() made the button pulse without end; stopping may leave it at any size between,
        // hence the scale set back to 1.
        box->getButton()->stopAllActions();
        box->getButton()->setScale(1);
    }
    // Remembered before the payment starts, since onStarsSpent() reads it from there.
    _examined = clue;
    setInteractionBlocked(true);
    box->getButton()->setEnabled(false);
    getScreen()->closeAllPopups();
    payStars(cost, box->getButton(), this);
}

void CaseScreenForensic::onStarsSpent() {
    // Emptied before the clue starts, so the next one can be examined, while the local reference
    // holds the clue during the call. Without a remembered clue nothing happens.
    if (const RefPtr<ClueNode> clue = std::exchange(_examined, nullptr)) clue->start();
}

void CaseScreenForensic::setInteractionBlocked(bool blocked) {
    CaseScreenTab::setInteractionBlocked(blocked);
    if (_strip) _strip->setInteractionBlocked(blocked);
    for (ClueBox* box : _boxes) {
        // Boxes may have no button, such as those without a clue to examine.
        if (box->getButton()) box->getButton()->setInteractionBlocked(blocked);
    }
}

// --- tutorial

void CaseScreenForensic::_guide() {
    // The clue must be there and still have its button; otherwise the guide shows nothing.
    const auto isMeant = [](ClueBox* box) { return box->getClue() && box->getClue()->getId() == kTutorialClue && box->getButton(); };
    const auto found = std::find_if(_boxes.begin(), _boxes.end(), isMeant);
    if (found == _boxes.end()) return;
    ControlButton* button = (*found)->getButton();
    // The box's origin is its middle, while the button's position is in the box's coordinates.
    // Both are turned into world coordinates for the tutorial.
    const CCPoint middle = (*found)->convertToWorldSpace(CCPointZero), place = (*found)->convertToWorldSpace(button->getPosition());
    TutorialManager* tutorial = TutorialManager::getInstance();
    tutorial->showHighlight(middle.x, middle.y, 600, 600);
    tutorial->showMessage(getWindowSize().width / 2 + 240, getWindowSize().height / 2 - 60, "VR_TutoForensic", TutorialManager::kHarper,
                          TutorialManager::kLaughing, 1440, 600);
    tutorial->showArrow(place.x + 90, place.y + 45, 45);  // beside the words
    button->setTouchAreaExtension(CCSize(100, 800), CCSize(100, 800));
    pulseForever(button, 1, 1.1f, 0.4f, 0.6f);
    CheckpointTracker::getInstance()->passCheckpoint("GO_RESTORE_TSHIRT");
}

}  // namespace vorlane
