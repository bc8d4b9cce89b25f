/*
 * Enlarges one suspect from the row of boxes, moves on to a neighbour and returns, in chains of
 * delayed callbacks over the state in _shown. Zooming in runs _zoomIn, _growSuspect, _showDetails
 * and _onZoomedIn; going back runs _zoomOut, _shrinkSuspect and _onZoomedOut; a swap runs _swapTo,
 * _onSwapMoved and _onSwapped. Each chain sets moving at its start and clears it in its last step,
 * and buttons, arrows and drags look at that flag to keep out meanwhile. The box itself stays in
 * the row: what grows is a second portrait in the front layer, made for the zoom and removed after
 * it.
 */
#include <algorithm>

#include "Case/Case.h"
#include "Case/SuspectNode.h"
#include "Screens/Case/Suspects/ArrestScene.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"
#include "Screens/Case/Suspects/EvidenceBar.h"
#include "Screens/Case/Suspects/SuspectBox.h"
#include "Screens/Case/Suspects/SuspectInfoPanel.h"
#include "Screens/Case/Suspects/SuspectPortrait.h"
#include "Screens/Case/Suspects/SuspectRuler.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

// A closer look at one of the suspects: from the wall to him, to his neighbours, and back.
namespace vorlane {

namespace {

// kZoomTime is also the delay before the next callback, so a stage begins when the animations of
// the one before are over.
constexpr float kZoomTime = 0.5f, kLargeScale = 2, kSwapWay = 800;

float middle() { return getWindowSize().width / 2; }

CCPoint largePlace() { return {middle() + 440, SuspectRuler::kLargeHeadY}; }

CCPoint panelPlace() { return {middle() - 485, 960}; }

// Slides and fades, or is there at once.
void moveIn(CCNodeRGBA* node, const CCPoint& from, const CCPoint& to, float duration) {
    // An earlier move or fade may still run on this node and would pull against the new one.
    node->stopAllActions();
    node->setVisible(true);
    node->setPosition(duration > 0 ? from : to);
    node->setOpacity(duration > 0 ? 0 : 255);
    if (duration <= 0) return;
    // The fade takes half the time of the move: with 0.5 s the node is opaque after 0.25 s and
    // glides on for as long again.
    node->runAction(CCFadeIn::create(duration / 2));
    node->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, to)));
}

void moveOut(CCNode* node, float way, float duration) {
    node->stopAllActions();
    node->runAction(CCFadeOut::create(duration));
    // The way counts from where the node is now, so a portrait dragged 150 to the right and sent
    // off by 800 ends 950 from its resting place. The node is only transparent afterwards; hiding
    // or removing it is left to the caller.
    node->runAction(CCMoveBy::create(duration, {way, 0}));
}

}  // namespace

// --- to the suspect

void CaseScreenSuspects::_zoomIn(SuspectBox* box, bool instant) {
    // zoomedBox stays set until _onZoomedOut, so a call while somebody is large or still shrinking
    // does nothing.
    if (_shown.zoomedBox) return;
    _shown.zoomedBox = box;
    _shown.lastIndex = box->getIndex();
    // The later steps of this chain read it and use a duration of 0. _zoomOut and _swapTo reset
    // it, so those two are animated even after an instant zoom.
    _shown.instant = instant;
    _shown.moving = true;
    _shown.zoomButton->setVisible(false);
    _shown.dezoomButton->setVisible(true);
    // Visible at once, but of use only when _onZoomedIn enables it.
    _shown.dezoomButton->setEnabled(false);
    SoundManager::getInstance()->playEffect("case/cse_suspectop");
    const bool scrolls = _scrollToBox(box);
    // _growSuspect reads the box's place on the screen as the start of the large portrait, so a
    // scroll gets 0.15 s first.
    utils::callAfterDelay(this, &CaseScreenSuspects::_growSuspect, scrolls && !instant ? 0.15f : 0);
}

// So that he isn't cut off by the edge of the window.
bool CaseScreenSuspects::_scrollToBox(SuspectBox* box) {
    constexpr float kEdge = 335;
    const float x = box->getPortraitWorldPosition().x, room = 2 * middle();
    // Offsets run from scrollRange, which is negative, up to 0. With a range of 0 or more there is
    // nothing to scroll, and leaving here also keeps the bounds of the clamp below in order.
    if (_shown.scrollRange >= 0 || (x >= kEdge && x <= room - kEdge)) return false;
    // In a window 2048 wide, a portrait at 200 needs 335 - 200 = 135 to the right, one at 1900
    // needs 2048 - 335 - 1900 = -187. The clamp may shorten this at the ends of the row.
    const float way = x < kEdge ? kEdge - x : room - kEdge - x;
    _shown.scrollView->scrollTo({std::clamp(_shown.scrollView->getOffset().x + way, _shown.scrollRange, 0.0f), 0});
    return true;
}

void CaseScreenSuspects::_growSuspect() {
    const float duration = _shown.instant ? 0 : kZoomTime;
    _shown.scrollView->setTouchDisabled(true);
    // The chosen box vanishes at once because its large copy takes over at the same spot; the
    // others fade.
    for (SuspectBox* box : _shown.boxes) box->fade(false, box == _shown.zoomedBox);
    _fadeActionButtons(false);
    _showHelpText(false);
    SuspectNode* suspect = _shown.zoomedBox->getNode();
    // Null clears the marks, so an open verdict isn't given away by the evidence.
    _shown.evidence->showComparison(_isVerdictKnown(suspect) ? suspect : nullptr);
    if (_chargeMode) _showSpot();
    // Starting with the place and scale of the box makes the copy look like the same portrait.
    _shown.portrait = _addLargePortrait(_shown.zoomedBox->getPortraitWorldPosition(), _shown.zoomedBox->getPortraitScale());
    _shown.ruler->showSuspect(suspect->getHeight(), duration);
    if (_shown.instant) {
        _shown.portrait->setScale(kLargeScale);
        _shown.portrait->setPosition(largePlace());
    } else {
        _shown.portrait->runAction(CCEaseSineOut::create(CCScaleTo::create(duration, kLargeScale)));
        _shown.portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, largePlace())));
    }
    utils::callAfterDelay(this, &CaseScreenSuspects::_showDetails, duration);
}

SuspectPortrait* CaseScreenSuspects::_addLargePortrait(const CCPoint& position, float scale) {
    SuspectNode* suspect = _shown.zoomedBox->getNode();
    SuspectPortrait* portrait = SuspectPortrait::create(suspect);
    // With an arrest pending the portrait comes without its arrested look, as _onZoomedIn has yet
    // to start that scene.
    if (!_shown.arrestPending && _shown.zoomedBox->isArrested()) portrait->showArrested();
    portrait->setScale(scale);
    portrait->setPosition(position);
    // The front layer keeps the portrait alive and _shown.portrait merely points to it, so whoever
    // removes it must also replace or clear the pointer.
    _shown.front->addChild(portrait);
    return portrait;
}

// The light of the interrogation.
void CaseScreenSuspects::_showSpot() {
    CCSprite* spot = createSprite("casescreen_suspect_bg_spot");
    utils::scaleToSize(spot, 800, 1800);
    spot->setPosition(middle() + 440, 745);
    spot->setOpacity(0);
    spot->runAction(CCFadeTo::create(_shown.instant ? 0 : kZoomTime, 140));
    // Order -1 puts the light behind the portrait. It is added once per zoom, outlasts swaps and
    // goes in _shrinkSuspect.
    _shown.front->addChild(_shown.spot = spot, -1);
}

void CaseScreenSuspects::_showDetails() {
    const float duration = _shown.instant ? 0 : kZoomTime;
    _shown.panel->setSuspect(_shown.zoomedBox->getNode());
    moveIn(_shown.panel, panelPlace() - CCPoint(300, 0), panelPlace(), duration);
    if (!_shown.instant) SoundManager::getInstance()->playEffect("case/cse_profileswap");
    // A suspect about to be arrested gets no button, since the scene follows without another tap.
    if (!_shown.arrestPending) _addLargeButton();
    _showStoredVerdict();
    _showArrows(true);
    utils::callAfterDelay(this, &CaseScreenSuspects::_onZoomedIn, duration);
}

void CaseScreenSuspects::_addLargeButton() {
    // Both zoom and swap come through here; removing first keeps it to one button at a time.
    _removeLargeButton();
    if (_shown.lesson != Lesson::None) return;
    _shown.largeButton = _shown.zoomedBox->createActionButton();
    // Null means that nothing can be done with this suspect, for instance because he is already
    // accused.
    if (!_shown.largeButton) return;
    _shown.largeButton->setPosition(middle() + 440, 575 + platform::getSafeAreaInsets().bottom);
    if (!_shown.instant) _shown.largeButton->runAction(CCFadeIn::create(kZoomTime / 2));
    _shown.front->addChild(_shown.largeButton, 100);
}

void CaseScreenSuspects::_removeLargeButton() {
    if (_shown.largeButton) _shown.largeButton->removeFromParent();
    _shown.largeButton = nullptr;
}

// While somebody is taken to his arrest, it is still to be shown.
bool CaseScreenSuspects::_isVerdictKnown(const SuspectNode* suspect) const { return _chargeMode && !_shown.arrestPending && suspect->isAccused(); }

void CaseScreenSuspects::_showStoredVerdict() {
    // After a swap the verdict of the previous suspect is still a child, merely faded out. The
    // pointer must be null before the early return below, or it would dangle.
    if (_shown.verdict) _shown.verdict->removeFromParent();
    _shown.verdict = nullptr;
    const SuspectNode* suspect = _shown.zoomedBox->getNode();
    if (!_isVerdictKnown(suspect)) return;
    _shown.front->addChild(_shown.verdict = ArrestScene::createVerdict(getCase()->isKiller(suspect->getId())));
}

void CaseScreenSuspects::_showArrows(bool show) {
    // With a single box there is no neighbour to go to.
    if (_shown.boxes.size() < 2) return;
    for (ControlButton* arrow : _shown.arrows) {
        // The tag is -1 or 1 and serves twice: as the side on which the arrow stands and, in
        // _onArrow, as the step to the neighbour. Multiplied by it, the offsets point outwards on
        // either side.
        const int side = arrow->getTag();
        const CCPoint place = _getArrowPlace(side);
        if (show) moveIn(arrow, place + CCPoint(40 * static_cast<float>(side), 0), place, _shown.instant ? 0 : kZoomTime);
        else moveOut(arrow, 70 * static_cast<float>(side), kZoomTime / 2);
    }
}

void CaseScreenSuspects::_onZoomedIn() {
    _shown.moving = false;
    _shown.dezoomButton->setEnabled(true);
    // Must follow the change of moving, which it reads; called earlier it would leave the arrows
    // blocked.
    _setZoomControlsBlocked(_blocked);
    if (_shown.lesson == Lesson::FirstSuspect) _teach(Lesson::FirstDetails);
    // The flag is cleared before the scene starts, so the arrest plays once and _isVerdictKnown no
    // longer holds the verdict back.
    if (std::exchange(_shown.arrestPending, false)) _playArrest();
}

// Works out the blocks afresh from moving, zoomedBox and lesson, so it has to be called again
// after those change. Blocking is separate from setEnabled, which the chains use for the two zoom
// buttons.
void CaseScreenSuspects::_setZoomControlsBlocked(bool blocked) {
    _shown.zoomButton->setInteractionBlocked(blocked);
    // During a lesson the way back is open only when the lesson is about it.
    _shown.dezoomButton->setInteractionBlocked(blocked || (_shown.lesson != Lesson::None && _shown.lesson != Lesson::WayBack));
    const bool isGuided = _shown.lesson != Lesson::None && _shown.lesson != Lesson::NextSuspect;
    const bool deaf = blocked || _shown.moving || !_shown.zoomedBox || _shown.boxes.size() < 2 || isGuided;
    // In the lesson on the next suspect only the other arrow, arrows[1], can be used.
    _shown.arrows[0]->setInteractionBlocked(deaf || _shown.lesson == Lesson::NextSuspect);
    _shown.arrows[1]->setInteractionBlocked(deaf);
}

// --- back to the wall

void CaseScreenSuspects::_onZoomButton() {
    if (_shown.moving || _shown.boxes.empty()) return;
    if (_shown.zoomedBox) _zoomOut();
    else _zoomIn(_shown.boxes[static_cast<std::size_t>(_shown.lastIndex)], false);
}

bool CaseScreenSuspects::goBack() {
    if (!_shown.zoomedBox) return false;
    // The step back counts as handled even while an animation runs and the button is disabled;
    // otherwise the caller would take it as unused.
    if (_shown.dezoomButton->isEnabled()) _shown.dezoomButton->tap();
    return true;
}

void CaseScreenSuspects::_zoomOut() {
    _shown.moving = true;
    _shown.instant = false;
    _shown.dezoomButton->setVisible(false);
    _shown.zoomButton->setVisible(true);
    _shown.zoomButton->setEnabled(false);
    // zoomedBox is still set here, so it is moving that blocks the arrows.
    _setZoomControlsBlocked(_blocked);
    _removeLargeButton();
    if (_shown.verdict) _shown.verdict->runAction(CCFadeOut::create(0.25f));
    _showArrows(false);
    moveOut(_shown.panel, -600, kZoomTime);
    if (_shown.spot) _shown.spot->runAction(CCFadeOut::create(kZoomTime));
    utils::callAfterDelay(this, &CaseScreenSuspects::_shrinkSuspect, kZoomTime);
}

void CaseScreenSuspects::_shrinkSuspect() {
    // Both have faded out by now, and either may be null: the verdict if it wasn't known, the
    // light outside charge mode.
    for (CCNode* part : std::initializer_list<CCNode*>{_shown.verdict, _shown.spot}) {
        if (part) part->removeFromParent();
    }
    _shown.verdict = nullptr;
    _shown.spot = nullptr;
    _shown.panel->setVisible(false);
    _shown.evidence->showComparison(nullptr);
    _shown.ruler->showWall(kZoomTime);
    // A portrait let go after a short drag may still be gliding to its large place.
    _shown.portrait->stopAllActions();
    // Scale and place are read from the box itself, so the copy lands exactly on the portrait that
    // _onZoomedOut then shows without a fade.
    _shown.portrait->runAction(CCEaseSineOut::create(CCScaleTo::create(kZoomTime, _shown.zoomedBox->getPortraitScale())));
    _shown.portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(kZoomTime, _shown.zoomedBox->getPortraitWorldPosition())));
    utils::callAfterDelay(this, &CaseScreenSuspects::_onZoomedOut, kZoomTime);
}

void CaseScreenSuspects::_onZoomedOut() {
    _shown.portrait->removeFromParent();
    _shown.portrait = nullptr;
    // Has to come before zoomedBox is cleared, which tells the box that appears at once from those
    // that fade in.
    for (SuspectBox* box : _shown.boxes) box->fade(true, box == _shown.zoomedBox);
    _shown.zoomedBox = nullptr;
    _shown.moving = false;
    _fadeActionButtons(true);
    // Not simply false: the screen may have been blocked during the animation.
    _shown.scrollView->setTouchDisabled(_blocked);
    _showHelpText(_shown.lesson == Lesson::None);
    _shown.zoomButton->setEnabled(true);
    _setZoomControlsBlocked(_blocked);
    if (_shown.lesson == Lesson::WayBack) _teach(Lesson::Ready);
}

// --- to a neighbour

void CaseScreenSuspects::_onArrow(CCObject* sender, unsigned event) { _showNeighbour(static_cast<ControlButton*>(sender)->getTag()); }

// After the last one comes the first again.
void CaseScreenSuspects::_showNeighbour(int step) {
    const int count = static_cast<int>(_shown.boxes.size());
    // Adding count keeps the sum from going negative: of five boxes, step -1 from index 0 gives (0
    // - 1 + 5) % 5 = 4, and step 1 from index 4 gives 10 % 5 = 0.
    const int index = (_shown.zoomedBox->getIndex() + step + count) % count;
    // Going to the right neighbour moves the pictures to the left, hence the opposite sign.
    _swapTo(_shown.boxes[static_cast<std::size_t>(index)], -step);
}

void CaseScreenSuspects::_swapTo(SuspectBox* box, int direction) {
    _shown.moving = true;
    _shown.instant = false;
    // zoomedBox remains the old suspect until he is out of sight; _onSwapMoved then puts the
    // target in its place.
    _shown.swapTarget = box;
    _shown.swapDirection = direction;
    _shown.dezoomButton->setEnabled(false);
    _setZoomControlsBlocked(_blocked);
    SuspectNode* suspect = box->getNode();
    // Evidence and ruler don't slide, so they turn to the new suspect right away.
    _shown.evidence->showComparison(_isVerdictKnown(suspect) ? suspect : nullptr);
    _shown.ruler->showSuspect(suspect->getHeight(), 0.4f);
    _removeLargeButton();
    if (_shown.verdict) _shown.verdict->runAction(CCFadeOut::create(0.1f));
    const float way = kSwapWay * static_cast<float>(direction);
    moveOut(_shown.panel, way, 0.2f);
    moveOut(_shown.portrait, way, 0.2f);
    SoundManager::getInstance()->playEffect("case/cse_profileswap");
    utils::callAfterDelay(this, &CaseScreenSuspects::_onSwapMoved, 0.2f);
}

void CaseScreenSuspects::_onSwapMoved() {
    _shown.zoomedBox = _shown.swapTarget;
    _shown.lastIndex = _shown.zoomedBox->getIndex();
    // The opposite side from the way out: for step 1 the direction is -1, the old one leaves by
    // -800 and the new one starts at +800.
    const CCPoint start(-kSwapWay * static_cast<float>(_shown.swapDirection), 0);
    // The one panel is used again for the new suspect, so its content changes only now that it has
    // faded out.
    _shown.panel->setSuspect(_shown.zoomedBox->getNode());
    moveIn(_shown.panel, panelPlace() + start, panelPlace(), 0.28f);
    _shown.portrait->removeFromParent();
    _shown.portrait = _addLargePortrait(largePlace(), kLargeScale);
    moveIn(_shown.portrait, largePlace() + start, largePlace(), 0.4f);
    _addLargeButton();
    _showStoredVerdict();
    // As long as the portrait takes, the slower of the two; the panel arrives after 0.28 s.
    utils::callAfterDelay(this, &CaseScreenSuspects::_onSwapped, 0.4f);
}

void CaseScreenSuspects::_onSwapped() {
    _shown.moving = false;
    _shown.dezoomButton->setEnabled(true);
    _setZoomControlsBlocked(_blocked);
    if (_shown.lesson == Lesson::NextSuspect) _teach(Lesson::SecondDetails);
}

// --- by the finger

bool CaseScreenSuspects::touchBegan(CCTouch* touch, CCEvent* event) {
    const CCPoint point = convertTouchToNodeSpace(touch);
    const float left = _getArrowPlace(-1).x + 120, right = _getArrowPlace(1).x - 120;
    const bool isFree = _shown.zoomedBox && !_shown.moving && !_blocked && _shown.lesson == Lesson::None;
    // Drags count only between the arrows, 120 inside either of their places, and at heights from
    // 740 to 1375.
    _shown.dragging = isFree && CCRect(left, 740, right - left, 635).containsPoint(point);
    _shown.dragStart = point.x;
    // Stops the glide back from an earlier drag, so that the portrait obeys the finger alone.
    if (_shown.dragging) _shown.portrait->stopAllActions();
    // The touch is claimed even when it starts no drag, so the handlers below check dragging for
    // themselves.
    return true;
}

// Beyond a short way the suspect follows more and more slowly.
void CaseScreenSuspects::touchMoved(CCTouch* touch, CCEvent* event) {
    if (!_shown.dragging || _shown.moving || _blocked) return;  // another finger has pressed a button meanwhile
    constexpr float kFree = 100;
    const float way = convertTouchToNodeSpace(touch).x - _shown.dragStart, length = std::abs(way);
    // In a window 2048 wide the lengths from 100 to 2048 are pressed into 100 to 200: a finger
    // 1074 away shows the portrait at 150. copysign then restores the side.
    const float shown = length <= kFree ? length : utils::mapRange(length, kFree, 2 * middle(), kFree, 2 * kFree, true);
    _shown.portrait->setPositionX(largePlace().x + std::copysign(shown, way));
}

void CaseScreenSuspects::touchEnded(CCTouch* touch, CCEvent* event) {
    const float way = convertTouchToNodeSpace(touch).x - _shown.dragStart;
    // Not far enough for a swap; the portrait glides back if it was dragged.
    if (std::abs(way) <= 100) return touchCancelled();
    // The exchange stands first so that the drag ends even when the swap is refused. A pull to the
    // right brings the previous suspect, and the portrait leaves the way the finger went.
    if (std::exchange(_shown.dragging, false) && !_shown.moving && !_blocked) _showNeighbour(way > 0 ? -1 : 1);
}

void CaseScreenSuspects::touchCancelled() {
    if (!std::exchange(_shown.dragging, false) || _shown.moving || _blocked) return;
    _shown.portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(kZoomTime, largePlace())));
}

}  // namespace vorlane
