/*
 * Builds the tab from nothing whenever it is shown and drops it again when hidden, with the
 * pointers and view state of one showing kept in _shown. onShow first settles whether an arrest is
 * due, since the music, the room and the buttons depend on it, then builds from the wall to the
 * front. Taps on the wall reach scrollViewClicked, which decides whether a suspect is shown large.
 * update holds back the announcement of the arrest until the notepad is closed.
 */
#include "Screens/Case/Suspects/CaseScreenSuspects.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/CurrentCity.h"
#include "Case/SuspectNode.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/Suspects/EvidenceBar.h"
#include "Screens/Case/Suspects/SuspectBox.h"
#include "Screens/Case/Suspects/SuspectInfoPanel.h"
#include "Screens/Case/Suspects/SuspectPortrait.h"
#include "Screens/Case/Suspects/SuspectRoom.h"
#include "Screens/Case/Suspects/SuspectRuler.h"
#include "Screens/Case/caseLabels.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Taken off both ends of the row before it goes to the room: three suspects fill 1410, so the room
// gets 645 to either side of the middle instead of 705.
constexpr float kBesideHead = 60;  // of the room that each suspect has
constexpr float kSuspectDistance = 470, kWallY = 430, kWallHeight = 1000;
constexpr float kButtonY = 150;  // on the wall
// Portraits may overlap, so boxes alternate between two levels: the first, third and fifth suspect
// lie above their neighbours, and the buttons above them all.
constexpr int kButtonZ = 100, kOddSuspectZ = 50;

bool isOnWall(const SuspectNode* suspect) { return suspect->getState() != NodeState::Locked && isSuspectOnWall(suspect->getId()); }

}  // namespace

CaseScreenSuspects* CaseScreenSuspects::create(CaseScreen* screen) { return autoreleased(new CaseScreenSuspects(screen)); }

CaseScreenSuspects::CaseScreenSuspects(CaseScreen* screen) : CaseScreenTab(screen) {}

CaseScreenSuspects::~CaseScreenSuspects() = default;

std::vector<std::string> CaseScreenSuspects::getSoundEffects() {
    return {"case/cse_movefb",      "case/cse_guilty",     "case/cse_innocent",  "case/cse_suspectop",
            "case/cse_profileswap", "case/cse_positivefb", "case/cse_negativefb"};
}

// --- the wall

void CaseScreenSuspects::onShow() {
    const ChargeNode* charge = getCase()->getChargeNode();
    // A case may have no charge node; then there is no arrest and no mood music.
    _chargeMode = charge && charge->getState() == NodeState::Open;
    // In the tutorial nothing is pending here, because the last lesson starts the announcement
    // itself.
    _announcementPending = _chargeMode && getCase()->chargeAnnouncementPending && !Player::getInstance()->isInTutorial();
    // With an announcement pending the music waits too, as _announceArrest starts it.
    if (_chargeMode && !_announcementPending) _playMoodMusic();

    const std::vector<SuspectNode*> suspects = _collectSuspects();
    _buildWall(suspects);
    _buildFront();
    addChild(_shown.evidence = EvidenceBar::create(getCase()));
    // Needs the evidence bar, which becomes the parent of both buttons, and must come before
    // _buildEmptyWall, which disables one of them.
    _buildZoomButtons();
    if (suspects.empty()) _buildEmptyWall();
    else _buildHelpText();
    if (Player::getInstance()->isInTutorial() && getCase()->isOpenNode(kAccusationNode)) _startLessons();
}

void CaseScreenSuspects::onHide() {
    stopAllActions();
    // The children go here, so the pointers in _shown are stale until it is reset below.
    removeAllChildren();
    // Works after the children are gone, because _chargeMode lies outside _shown and keeps its
    // value until the next onShow.
    endMoodMusic();
    _shown = {};
}

void CaseScreenSuspects::_playMoodMusic() { SoundManager::getInstance()->playBackgroundMusic("case/cse_moodlp.mp3", true, 0.4f); }

void CaseScreenSuspects::endMoodMusic() {
    // Without an arrest no mood music was started, and the main music must not be disturbed.
    if (!_chargeMode) return;
    SoundManager::getInstance()->fadeOutMusic(true, 1000);
    SoundManager::getInstance()->playMainMusic(true);
}

std::vector<SuspectNode*> CaseScreenSuspects::_collectSuspects() const {
    std::vector<SuspectNode*> suspects;
    for (SuspectNode* suspect : getCase()->getSuspectNodes()->as<SuspectNode>()) {
        if (isOnWall(suspect)) suspects.push_back(suspect);
    }
    // Stable, so suspects of equal order keep the sequence they have in the case.
    std::stable_sort(suspects.begin(), suspects.end(), Node::compareByOrder);
    return suspects;
}

void CaseScreenSuspects::_buildWall(const std::vector<SuspectNode*>& suspects) {
    std::vector<float> heights;
    for (const SuspectNode* suspect : suspects) {
        SuspectPortrait::loadAhead(suspect);
        heights.push_back(suspect->getHeight());
    }
    // Without the margins, as the ruler and the room stand still in window coordinates while the
    // boxes scroll.
    const float row = kSuspectDistance * static_cast<float>(suspects.size()), middle = getWindowSize().width / 2;
    SuspectRoom* room = SuspectRoom::create(_chargeMode, middle - row / 2 + kBesideHead, middle + row / 2 - kBesideHead);
    // Has to exist before the boxes, which ask it how high each head belongs; that is why the
    // heights are gathered in a loop of their own.
    addChild(_shown.ruler = SuspectRuler::create(heights, room, _chargeMode));
    // In a window 2048 wide, three suspects need 1410 + 200 and get the wide margin, so the wall
    // is 1880 and fits. Four need 1880 + 200, get the narrow one, and the wall of 2080 scrolls.
    _shown.margin = row + 200 < getWindowSize().width ? 235 : 100;
    CCNode* container = CCNode::create();
    for (SuspectNode* suspect : suspects) {
        const int index = static_cast<int>(_shown.boxes.size());
        SuspectBox* box = SuspectBox::create(suspect, this, index);
        // The middle of the suspect's share of the row: with a margin of 235, the first stands at
        // 470 and the third at 1410.
        const float x = _shown.margin + kSuspectDistance * (static_cast<float>(index) + 0.5f);
        // The ruler counts from the bottom of the window, the container from the bottom of the
        // scroll view, which sits at kWallY.
        box->setPosition(x, _shown.ruler->getHeadY(suspect->getHeight()) - kWallY);
        container->addChild(box, index % 2 == 0 ? kOddSuspectZ : 0);
        _shown.boxes.push_back(box);
        ControlButton* button = box->createActionButton();
        // Also stored when null, so that a box's index finds its button; whoever walks the list
        // has to skip the gaps.
        _shown.actionButtons.push_back(button);
        if (!button) continue;
        button->setPosition(box->getPositionX(), kButtonY + platform::getSafeAreaInsets().bottom);
        if (_announcementPending) button->setOpacity(0);
        // A sibling of the box, not its child, so that its bounds are in the coordinates of the
        // wall, as scrollViewClicked expects.
        container->addChild(button, kButtonZ);
    }
    _buildScrollView(container, row + 2 * _shown.margin);
}

// A wall that fits stands in the middle, a longer one opens there.
void CaseScreenSuspects::_buildScrollView(CCNode* container, float width) {
    const float window = getWindowSize().width, viewWidth = std::min(width, window);
    _shown.scrollView = SimpleScrollView::create(container, CCSize(viewWidth, kWallHeight));
    _shown.scrollView->setDelegate(this);
    _shown.scrollView->setTouchOutsideAllowed(true);
    _shown.scrollView->setVerticalLimits(true, 0, 0);
    // Zero if the wall fits, else negative: a wall of 2080 in a window of 2048 gives -32, and the
    // offset runs from -32 to 0, opening at -16.
    _shown.scrollRange = viewWidth - width;
    _shown.scrollView->setPosition((window - viewWidth) / 2, kWallY);
    if (_shown.scrollRange < 0) {
        _shown.scrollView->setHorizontalScroll(true, false, true, _shown.scrollRange, 0);
        _shown.scrollView->setOffset({_shown.scrollRange / 2, 0});
    } else {
        _shown.scrollView->setHorizontalLimits(true, 0, 0);
    }
    _shown.scrollView->updateNow();
    addChild(_shown.scrollView);
}

// What belongs to a suspect who is shown large.
void CaseScreenSuspects::_buildFront() {
    addChild(_shown.front = CCNode::create());
    _shown.panel = SuspectInfoPanel::create();
    _shown.panel->setVisible(false);
    _shown.front->addChild(_shown.panel, 50);
    _shown.arrows = {_createArrow(-1), _createArrow(1)};
}

ControlButton* CaseScreenSuspects::_createArrow(int side) {
    ControlButton* arrow = ControlButton::createWithFrame("casescreen_suspect_arrow_on", this, &CaseScreenSuspects::_onArrow);
    // The one picture serves both sides, mirrored for the left.
    if (side < 0) arrow->flipBackground(1);
    arrow->setCountsEachClick();
    arrow->setTag(side);
    arrow->setPosition(_getArrowPlace(side));
    arrow->setOpacity(0);
    // Transparent alone would still leave it open to taps, so it is blocked as well until a
    // suspect is large.
    arrow->setInteractionBlocked(true);
    _shown.front->addChild(arrow, 100);
    return arrow;
}

CCPoint CaseScreenSuspects::_getArrowPlace(int side) const {
    const CCSize window = getWindowSize();
    // Moves outward only in windows wider than 2048: at 2560 it is 967.5, in narrower ones it
    // stays 945.
    const float way = 945 + std::max(0.0f, 90 * (window.width / 2048 - 1));
    return {window.width / 2 + way * static_cast<float>(side), window.height / 2 + 130};
}

void CaseScreenSuspects::_buildZoomButtons() {
    // Both buttons have the same place and callback, so only one of them may be visible at a time.
    // Their position counts from the evidence bar.
    const auto add = [this](const std::string& frame) {
        ControlButton* button = ControlButton::createWithFrame(frame, this, &CaseScreenSuspects::_onZoomButton);
        button->setScale(0.9f);
        button->setPosition(getWindowSize().width / 2 + 676, 20);
        _shown.evidence->addChild(button, 1);
        return button;
    };
    _shown.zoomButton = add("casescreen_suspect_btn_zoom");
    _shown.dezoomButton = add("casescreen_suspect_btn_dezoom");
    _shown.dezoomButton->setVisible(false);
}

void CaseScreenSuspects::_buildEmptyWall() {
    const CCSize window = getWindowSize();
    const float distance = 340 + std::max(0.0f, 60 * (window.width / 2048 - 1));
    // There is nobody to look at closely.
    _shown.zoomButton->setEnabled(false);
    for (int i = 0; i < 5; ++i) {
        CCSprite* spot = createSprite("casescreen_suspect_bg_spot");
        utils::scaleToSize(spot, 360, 1644);
        spot->setOpacity(128);
        // Five spots around the middle, from -2 to 2 distances away: 680 to the left up to 680 to
        // the right at a width of 2048.
        spot->setPosition(window.width / 2 + distance * static_cast<float>(i - 2), window.height / 2 + 350);
        _shown.front->addChild(spot);
    }
    // Added after the spots and before the text, so it darkens the former and not the latter.
    CCSprite* veil = addSprite(_shown.front, "casescreen_suspect_black", {window.width / 2, window.height / 2});
    utils::scaleToSize(veil, window.width + 200, window.height);
    veil->setOpacity(164);
    Textfield* text = createCaseLabel(TextManager::getText("MsgNoSuspect"), 64, 2, CCSize(0.8f * window.width, 0));
    text->setPosition(window.width / 2, window.height / 2 + 164);
    _shown.front->addChild(text);
}

// For those who are new to it.
void CaseScreenSuspects::_buildHelpText() {
    const bool isInTutorial = Player::getInstance()->isInTutorial();
    if (!isInTutorial && CurrentCity::getInstance()->getCityId() > 2) return;
    _shown.helpText = CCNodeRGBA::create();
    _shown.helpText->setCascadeOpacityEnabled(true);
    Textfield* text = createCaseLabel(TextManager::getText("VR_SuspectHelp"), 32, 3);
    text->setScale(1.5f);
    _shown.helpText->addChild(text);
    _shown.helpText->setPosition(getWindowSize().width / 2, 1375);
    _shown.helpText->setOpacity(0);
    addChild(_shown.helpText);
    // In the tutorial the text stays transparent until the lessons are over and _onContinue fades
    // it in.
    if (!isInTutorial) _shown.helpText->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCFadeIn::create(1)));
}

void CaseScreenSuspects::_showHelpText(bool show) {
    // Null where no help was built: on an empty wall, or for players past the second city.
    if (!_shown.helpText) return;
    // A fade still running would otherwise pull the opacity its own way.
    _shown.helpText->stopAllActions();
    _shown.helpText->runAction(CCFadeTo::create(show ? 0.5f : 0.1f, show ? 255 : 0));
}

// --- touches

// In the tutorial, what lies around the tab stays deaf.
void CaseScreenSuspects::setInteractionBlocked(bool blocked) {
    // Keeps what the caller asked for. The base class may be told something else in the tutorial,
    // so onSuspectAction checks this field.
    _blocked = blocked;
    CaseScreenTab::setInteractionBlocked(blocked || Player::getInstance()->isInTutorial());
    // Even when unblocked, the wall must not scroll away behind a suspect who is shown large.
    _shown.scrollView->setTouchDisabled(blocked || _shown.zoomedBox);
    _setZoomControlsBlocked(blocked);
    for (ControlButton* button : _shown.actionButtons) {
        if (button) button->setInteractionBlocked(blocked);
    }
    if (_shown.largeButton) _shown.largeButton->setInteractionBlocked(blocked);
    _shown.evidence->setInteractionBlocked(blocked);
    _shown.panel->setAttributesBlocked(blocked);
}

SuspectBox* CaseScreenSuspects::_findBoxAt(const CCPoint& point) const {
    // From the view to the wall: with an offset of -16, a tap at 319 hits 335, the middle of the
    // first of four suspects.
    const float x = point.x - _shown.scrollView->getOffset().x;
    for (SuspectBox* box : _shown.boxes) {
        // At most half a share of the row, so a wide portrait takes no taps meant for its
        // neighbour.
        const float reach = std::min(box->getPortraitWidth(), kSuspectDistance) / 2;
        if (std::abs(x - box->getPositionX()) <= reach) return box;
    }
    return nullptr;
}

void CaseScreenSuspects::scrollViewClicked(SimpleScrollView* view, const CCPoint& point) {
    SuspectBox* box = _findBoxAt(point);
    if (_shown.moving || _shown.zoomedBox || !box) return;
    const ControlButton* button = _shown.actionButtons[static_cast<std::size_t>(box->getIndex())];
    // A tap on the button belongs to the button and must not bring the suspect closer too.
    if (button && button->boundingBox().containsPoint(point - _shown.scrollView->getOffset())) return;
    // During the lessons the wall answers only when a suspect is to be tapped, and then only the
    // leftmost.
    const bool isAwaited = _shown.lesson == Lesson::None || (_shown.lesson == Lesson::FirstSuspect && box == _shown.boxes.front());
    if (isAwaited) _zoomIn(box, false);
}

int CaseScreenSuspects::getChosenNode() const { return _shown.zoomedBox ? _shown.zoomedBox->getNode()->getId() : -1; }

void CaseScreenSuspects::choose(int suspectId) {
    const auto found = std::find_if(_shown.boxes.begin(), _shown.boxes.end(), [=](SuspectBox* box) { return box->getNode()->getId() == suspectId; });
    // Ignores suspects who aren't on the wall, the one already large, and calls between two views.
    if (found == _shown.boxes.end() || *found == _shown.zoomedBox || _shown.moving) return;
    // The direction is 1 if the new suspect stands further left, else -1: going from index 2 to 0
    // gives 1.
    if (_shown.zoomedBox) _swapTo(*found, (*found)->getIndex() < _shown.zoomedBox->getIndex() ? 1 : -1);
    else _zoomIn(*found, true);
}

void CaseScreenSuspects::update(float dt) {
    if (!_announcementPending || getScreen()->isNotePadOpen()) return;
    // The tab's flag ends the waiting, that of the case keeps the announcement from coming again
    // when the tab is next shown.
    _announcementPending = getCase()->chargeAnnouncementPending = false;
    setInteractionBlocked(true);
    _announceArrest();
}

}  // namespace vorlane
