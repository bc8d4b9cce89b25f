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

constexpr float kZoomTime = 0.5f, kLargeScale = 2, kSwapWay = 800;

float middle() { return getWindowSize().width / 2; }

CCPoint largePlace() { return {middle() + 440, SuspectRuler::kLargeHeadY}; }

CCPoint panelPlace() { return {middle() - 485, 960}; }

// Slides and fades, or is there at once.
void moveIn(CCNodeRGBA* node, const CCPoint& from, const CCPoint& to, float duration) {
    node->stopAllActions();
    node->setVisible(true);
    node->setPosition(duration > 0 ? from : to);
    node->setOpacity(duration > 0 ? 0 : 255);
    if (duration <= 0) return;
    node->runAction(CCFadeIn::create(duration / 2));
    node->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, to)));
}

void moveOut(CCNode* node, float way, float duration) {
    node->stopAllActions();
    node->runAction(CCFadeOut::create(duration));
    node->runAction(CCMoveBy::create(duration, {way, 0}));
}

}  // namespace

// --- to the suspect

void CaseScreenSuspects::_zoomIn(SuspectBox* box, bool instant) {
    if (_zoomedBox) return;
    _zoomedBox = box;
    _lastIndex = box->getIndex();
    _instant = instant;
    _moving = true;
    _zoomButton->setVisible(false);
    _dezoomButton->setVisible(true);
    _dezoomButton->setEnabled(false);
    SoundManager::getInstance()->playEffect("case/cse_suspectop");
    const bool scrolls = _scrollToBox(box);
    utils::callAfterDelay(this, &CaseScreenSuspects::_growSuspect, scrolls && !instant ? 0.15f : 0);
}

// So that he isn't cut off by the edge of the window.
bool CaseScreenSuspects::_scrollToBox(SuspectBox* box) {
    constexpr float kEdge = 335;
    const float x = box->getPortraitWorldPosition().x, room = 2 * middle();
    if (_scrollRange >= 0 || (x >= kEdge && x <= room - kEdge)) return false;
    const float way = x < kEdge ? kEdge - x : room - kEdge - x;
    _scrollView->scrollTo({std::clamp(_scrollView->getOffset().x + way, _scrollRange, 0.0f), 0});
    return true;
}

void CaseScreenSuspects::_growSuspect() {
    const float duration = _instant ? 0 : kZoomTime;
    _scrollView->setTouchDisabled(true);
    for (SuspectBox* box : _boxes) box->fade(false, box == _zoomedBox);
    _fadeActionButtons(false);
    _showHelpText(false);
    SuspectNode* suspect = _zoomedBox->getNode();
    _evidence->showComparison(_chargeMode && suspect->isAccused() ? suspect : nullptr);
    if (_chargeMode) _showSpot();
    _portrait = _addLargePortrait(_zoomedBox->getPortraitWorldPosition(), _zoomedBox->getPortraitScale());
    _ruler->showSuspect(suspect->getHeight(), duration);
    if (_instant) {
        _portrait->setScale(kLargeScale);
        _portrait->setPosition(largePlace());
    } else {
        _portrait->runAction(CCEaseSineOut::create(CCScaleTo::create(duration, kLargeScale)));
        _portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, largePlace())));
    }
    utils::callAfterDelay(this, &CaseScreenSuspects::_showDetails, duration);
}

SuspectPortrait* CaseScreenSuspects::_addLargePortrait(const CCPoint& position, float scale) {
    SuspectPortrait* portrait = SuspectPortrait::create(_zoomedBox->getNode());
    portrait->setScale(scale);
    portrait->setPosition(position);
    _front->addChild(portrait);
    return portrait;
}

// The light of the interrogation.
void CaseScreenSuspects::_showSpot() {
    CCSprite* spot = createSprite("casescreen_suspect_bg_spot");
    utils::scaleToSize(spot, 800, 1800);
    spot->setPosition(middle() + 440, 745);
    spot->setOpacity(0);
    spot->runAction(CCFadeTo::create(_instant ? 0 : kZoomTime, 140));
    _front->addChild(_spot = spot, -1);
}

void CaseScreenSuspects::_showDetails() {
    const float duration = _instant ? 0 : kZoomTime;
    _panel->setSuspect(_zoomedBox->getNode());
    moveIn(_panel, panelPlace() - CCPoint(300, 0), panelPlace(), duration);
    if (!_instant) SoundManager::getInstance()->playEffect("case/cse_profileswap");
    if (!_arrestPending) _addLargeButton();
    _showStoredVerdict();
    _showArrows(true);
    utils::callAfterDelay(this, &CaseScreenSuspects::_onZoomedIn, duration);
}

void CaseScreenSuspects::_addLargeButton() {
    _removeLargeButton();
    if (_lesson != Lesson::None) return;
    _largeButton = _zoomedBox->createActionButton();
    if (!_largeButton) return;
    _largeButton->setPosition(middle() + 440, 575 + platform::getSafeAreaInsets().bottom);
    if (!_instant) _largeButton->runAction(CCFadeIn::create(kZoomTime / 2));
    _front->addChild(_largeButton, 100);
}

void CaseScreenSuspects::_removeLargeButton() {
    if (_largeButton) _largeButton->removeFromParent();
    _largeButton = nullptr;
}

void CaseScreenSuspects::_showStoredVerdict() {
    if (_verdict) _verdict->removeFromParent();
    _verdict = nullptr;
    SuspectNode* suspect = _zoomedBox->getNode();
    if (!_chargeMode || !suspect->isAccused()) return;
    _front->addChild(_verdict = ArrestScene::createVerdict(getCase()->isKiller(suspect->getId())));
}

void CaseScreenSuspects::_showArrows(bool show) {
    if (_boxes.size() < 2) return;
    for (ControlButton* arrow : _arrows) {
        const int side = arrow->getTag();
        const CCPoint place = _getArrowPlace(side);
        if (show) moveIn(arrow, place + CCPoint(40 * static_cast<float>(side), 0), place, _instant ? 0 : kZoomTime);
        else moveOut(arrow, 70 * static_cast<float>(side), kZoomTime / 2);
    }
}

void CaseScreenSuspects::_onZoomedIn() {
    _moving = false;
    _dezoomButton->setEnabled(true);
    _setZoomControlsBlocked(_blocked);
    if (_lesson == Lesson::FirstSuspect) _teach(Lesson::FirstDetails);
    if (std::exchange(_arrestPending, false)) _arrest();
}

void CaseScreenSuspects::_setZoomControlsBlocked(bool blocked) {
    _zoomButton->setInteractionBlocked(blocked);
    _dezoomButton->setInteractionBlocked(blocked || (_lesson != Lesson::None && _lesson != Lesson::WayBack));
    const bool isGuided = _lesson != Lesson::None && _lesson != Lesson::NextSuspect;
    const bool deaf = blocked || _moving || !_zoomedBox || _boxes.size() < 2 || isGuided;
    _arrows[0]->setInteractionBlocked(deaf || _lesson == Lesson::NextSuspect);
    _arrows[1]->setInteractionBlocked(deaf);
}

// --- back to the wall

void CaseScreenSuspects::_onZoomButton() {
    if (_moving || _boxes.empty()) return;
    if (_zoomedBox) _zoomOut();
    else _zoomIn(_boxes[static_cast<std::size_t>(_lastIndex)], false);
}

void CaseScreenSuspects::_zoomOut() {
    _moving = true;
    _instant = false;
    _dezoomButton->setVisible(false);
    _zoomButton->setVisible(true);
    _zoomButton->setEnabled(false);
    _setZoomControlsBlocked(_blocked);
    _removeLargeButton();
    if (_verdict) _verdict->runAction(CCFadeOut::create(0.25f));
    _showArrows(false);
    moveOut(_panel, -600, kZoomTime);
    if (_spot) _spot->runAction(CCFadeOut::create(kZoomTime));
    utils::callAfterDelay(this, &CaseScreenSuspects::_shrinkSuspect, kZoomTime);
}

void CaseScreenSuspects::_shrinkSuspect() {
    for (CCNode* part : std::initializer_list<CCNode*>{_verdict, _spot}) {
        if (part) part->removeFromParent();
    }
    _verdict = nullptr;
    _spot = nullptr;
    _panel->setVisible(false);
    _evidence->showComparison(nullptr);
    _ruler->showWall(kZoomTime);
    _portrait->stopAllActions();
    _portrait->runAction(CCEaseSineOut::create(CCScaleTo::create(kZoomTime, _zoomedBox->getPortraitScale())));
    _portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(kZoomTime, _zoomedBox->getPortraitWorldPosition())));
    utils::callAfterDelay(this, &CaseScreenSuspects::_onZoomedOut, kZoomTime);
}

void CaseScreenSuspects::_onZoomedOut() {
    _portrait->removeFromParent();
    _portrait = nullptr;
    for (SuspectBox* box : _boxes) box->fade(true, box == _zoomedBox);
    _zoomedBox = nullptr;
    _moving = false;
    _fadeActionButtons(true);
    _scrollView->setTouchDisabled(_blocked);
    _showHelpText(_lesson == Lesson::None);
    _zoomButton->setEnabled(true);
    _setZoomControlsBlocked(_blocked);
    if (_lesson == Lesson::WayBack) _teach(Lesson::Ready);
}

// --- to a neighbour

void CaseScreenSuspects::_onArrow(CCObject* sender, unsigned event) { _showNeighbour(static_cast<ControlButton*>(sender)->getTag()); }

// After the last one comes the first again.
void CaseScreenSuspects::_showNeighbour(int step) {
    const int count = static_cast<int>(_boxes.size());
    const int index = (_zoomedBox->getIndex() + step + count) % count;
    _swapTo(_boxes[static_cast<std::size_t>(index)], -step);
}

void CaseScreenSuspects::_swapTo(SuspectBox* box, int direction) {
    _moving = true;
    _instant = false;
    _swapTarget = box;
    _swapDirection = direction;
    _dezoomButton->setEnabled(false);
    _setZoomControlsBlocked(_blocked);
    SuspectNode* suspect = box->getNode();
    _evidence->showComparison(_chargeMode && suspect->isAccused() ? suspect : nullptr);
    _ruler->showSuspect(suspect->getHeight(), 0.4f);
    _removeLargeButton();
    if (_verdict) _verdict->runAction(CCFadeOut::create(0.1f));
    const float way = kSwapWay * static_cast<float>(direction);
    moveOut(_panel, way, 0.2f);
    moveOut(_portrait, way, 0.2f);
    SoundManager::getInstance()->playEffect("case/cse_profileswap");
    utils::callAfterDelay(this, &CaseScreenSuspects::_onSwapMoved, 0.2f);
}

void CaseScreenSuspects::_onSwapMoved() {
    _zoomedBox = _swapTarget;
    _lastIndex = _zoomedBox->getIndex();
    const CCPoint start(-kSwapWay * static_cast<float>(_swapDirection), 0);
    _panel->setSuspect(_zoomedBox->getNode());
    moveIn(_panel, panelPlace() + start, panelPlace(), 0.28f);
    _portrait->removeFromParent();
    _portrait = _addLargePortrait(largePlace(), kLargeScale);
    moveIn(_portrait, largePlace() + start, largePlace(), 0.4f);
    _addLargeButton();
    _showStoredVerdict();
    utils::callAfterDelay(this, &CaseScreenSuspects::_onSwapped, 0.4f);
}

void CaseScreenSuspects::_onSwapped() {
    _moving = false;
    _dezoomButton->setEnabled(true);
    _setZoomControlsBlocked(_blocked);
    if (_lesson == Lesson::NextSuspect) _teach(Lesson::SecondDetails);
}

// --- by the finger

bool CaseScreenSuspects::touchBegan(CCTouch* touch, CCEvent* event) {
    const CCPoint point = convertTouchToNodeSpace(touch);
    const float left = _getArrowPlace(-1).x + 120, right = _getArrowPlace(1).x - 120;
    _dragging = _zoomedBox && !_moving && !_blocked && _lesson == Lesson::None && CCRect(left, 740, right - left, 635).containsPoint(point);
    _dragStart = point.x;
    if (_dragging) _portrait->stopAllActions();
    return true;
}

// Beyond a short way the suspect follows more and more slowly.
void CaseScreenSuspects::touchMoved(CCTouch* touch, CCEvent* event) {
    if (!_dragging || _moving || _blocked) return;  // another finger has pressed a button meanwhile
    constexpr float kFree = 100;
    const float way = convertTouchToNodeSpace(touch).x - _dragStart, length = std::abs(way);
    const float shown = length <= kFree ? length : utils::mapRange(length, kFree, 2 * middle(), kFree, 2 * kFree, true);
    _portrait->setPositionX(largePlace().x + std::copysign(shown, way));
}

void CaseScreenSuspects::touchEnded(CCTouch* touch, CCEvent* event) {
    const float way = convertTouchToNodeSpace(touch).x - _dragStart;
    if (std::abs(way) <= 100) return touchCancelled();
    if (std::exchange(_dragging, false) && !_moving && !_blocked) _showNeighbour(way > 0 ? -1 : 1);
}

void CaseScreenSuspects::touchCancelled() {
    if (!std::exchange(_dragging, false) || _moving || _blocked) return;
    _portrait->runAction(CCEaseSineOut::create(CCMoveTo::create(kZoomTime, largePlace())));
}

}  // namespace vorlane
