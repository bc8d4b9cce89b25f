/*
 * Builds a case pin out of loose pieces in the map's layers and keeps them in step with the case,
 * its download and the player's results. refresh() derives one State, and a change of it rebuilds
 * sprite, number, stars and medals; the download icon and ring are set afterwards, each time.
 * Progress runs through a target that update() follows, with -1 for no download. Since the pieces
 * aren't children of the pin, visibility, scale and removal have to be passed on to them by hand.
 * Teammate thumbs form a pile that spreads and folds on touch when the map is zoomed in far
 * enough.
 */
#include "Screens/Map/MapPinCase.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/CaseDownloadManager.h"
#include "Content/CaseUpdateManager.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Player/Player.h"
#include "Popups/Map/CaseComingSoonPopup.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/Map/MapTeammateThumb.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kThumbZoom = 1.98f;  // from here on the teammates can be spread
constexpr int kThumbs = 4;
const CCPoint kThumbOffset(36, 90), kIconOffset(26 * 0.8f, 118 * 0.8f);
// In the order of _medals, as _buildMedals() uses one index for both.
const char* const kMedals[] = {"medal_bronze", "medal_silver", "medal_gold", "ring_bronze", "ring_silver", "ring_gold"};

// Thumbs shrink as the map grows: 1.2 at zoom 1, 0.9 at 1.5, and 0.6 from zoom 2 on.
float getThumbScale(float zoom) { return std::clamp(1.2f - (zoom - 1) * 0.6f, 0.6f, 1.2f); }

// What the pin looks like by state; plays after the first one have a look of their own where "plays" is set.
constexpr struct {
    // The state is the index, so the rows must keep the order of the State enum. An empty icon
    // means none.
    const char *frame, *icon;
    bool plays;
} kLooks[] = {
    {"map_pin_case", "", true},    {"map_pin_case_locked", "map_pin_case_locker", false},
    {"map_pin_case_dl", "", true}, {"map_pin_case_dl", "map_case_icon_not_avalaible", false},
    {"map_pin_case", "", true},
};

}  // namespace

MapPinCase::MapPinCase(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId)
    : MapPin(screen, layers, point), _caseId(caseId), _case(CurrentCity::getInstance()->getCase(caseId)) {}

MapPinCase* MapPinCase::create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId, bool locked) {
    auto* pin = autoreleased(new MapPinCase(screen, layers, point, caseId));
    pin->refresh(locked);
    return pin;
}

int MapPinCase::getDistrictId() const { return _case ? _case->getDistrictId() : 0; }

// --- state

MapPinCase::State MapPinCase::_findState(bool locked) const {
    // The null check has to come first, as the later ones use the case. It also means that a pin
    // without a case is always Locked.
    if (locked || !_case || !_case->isStarted()) return Locked;
    if (_case->getStatus() != Case::Available) return NotAvailable;
    if (!CaseDownloadManager::getInstance()->isCaseInstalled(_caseId)) return NotDownloaded;
    return CaseUpdateManager::getInstance()->isWaitingForInstall(_caseId) ? UpdatePending : Ready;
}

void MapPinCase::refresh(bool locked) {
    _setState(_findState(locked));
    const CaseDownloadManager* downloads = CaseDownloadManager::getInstance();
    // Done even if the state is the same, since a download can begin or fail without changing it.
    if (downloads->isDownloading(_caseId)) showDownloading(true);
    else if (downloads->hasDownloadFailed(_caseId)) showDownloadFailed();
    else _setDownloadIcon("");
}

void MapPinCase::_setState(State state) {
    // _state starts as Locked, so without _isBuilt a new locked pin would look unchanged and never
    // get its pieces.
    if (_isBuilt && state == _state) return;
    _state = state;
    _isBuilt = true;
    // The sprite comes first: the number takes its place and height from it.
    _buildPin();
    _buildNumber();
    _buildStars();
    _buildMedals();
    setTouchEnabled(_state != Locked);
    setVisible(isShown());  // its new pieces, too, or not
}

// --- pieces

void MapPinCase::_buildPin() {
    const auto& look = kLooks[_state];
    // A replayed case is looked at before an elite one, so "_collection" wins if both hold. An
    // elite case not yet downloaded gives "map_pin_case_dl_elite"; a locked one gets no ending.
    const char* play = !look.plays || !_case ? "" : _case->isReplayed() ? "_collection" : _case->isElite() ? "_elite" : "";
    setPinSprite(std::string(look.frame) + play, {2, -8});
    // An empty icon removes the lock left from the state before.
    if (getPinSprite()) replacePiece(_lock, look.icon, _state == Locked ? kPinScale : 0.5f, getPinSprite()->getPosition() + kIconOffset);
}

void MapPinCase::_buildNumber() {
    if (_number) _number->removeFromParent();
    _number = nullptr;
    if (!_case || !getPinSprite()) return;
    TextStyle style(32);
    const bool elite = _state == Ready && _case->isElite() && !_case->isReplayed();  // on a yellow disc, the others on dark ones
    if (elite) style.color = {58, 0, 0};
    const TextStroke stroke = elite ? TextStroke::none : TextStroke(1, ccBLACK, {0, -1});
    _number = Textfield::create(std::to_string(_case->getCaseNumber()), style, stroke);
    _number->setScale(kPinScale * 1.15f);
    _number->setAnchorPoint({0.5f, 0});
    // The lower edge of the number lies 66 units below the top of the frame, before scaling: with
    // a frame 166 high that is (166 - 66) * 0.8 = 80 above the sprite's position.
    _number->setPosition(getPinSprite()->getPosition() + CCPoint(0, (getPinSprite()->getContentSize().height - 66) * kPinScale));
    _number->setVisible(isVisible());
    getLayers().numbers->addChild(_number);
}

// Every further play of a case adds its stars to the total.
void MapPinCase::_buildStars() {
    // Past this line the case can't be null, because a pin without one is Locked and so has no
    // results.
    if (!_hasResults()) return _stars.remove();
    const Player* player = Player::getInstance();
    const int plays = _case->isReplayed() ? 3 : _case->isElite() ? 2 : 1, total = _case->getTotalStars();
    const CCPoint place = getPoint() + CCPoint(-80, player->getCaseMedal(_caseId) > kGoldMedal ? 15 : 35) * 0.85f;
    // With 5 stars to a play and 3 earned in the second one, this shows 3 + 5 * 1 = 8 of 5 * 2 =
    // 10.
    _stars.show(getLayers(), "map_pin_case", "_star_ico", place, player->getCaseStarsEarned(_caseId) + total * (plays - 1), total * plays);
}

void MapPinCase::_buildMedals() {
    const int best = Player::getInstance()->getCaseMedal(_caseId);
    for (int i = 0; i < 6; ++i) {
        // Medals are asked for one by one, but rings follow from the best result: a value of 5
        // gives the bronze and silver rings, not the gold one, which needs 6. Places go by index,
        // so a medal not won leaves a gap.
        const bool won = _hasResults() && _case && (i < 3 ? _case->hasMedal(i + 1) : best >= i + 1);
        const CCPoint offset(i < 3 ? -50 - 30 * i : -52 - 30 * (i - 3), i < 3 ? 75 : 118);
        replacePiece(_medals[i], won ? std::string("map_pin_case_") + kMedals[i] : "", 0.425f, getPoint() + offset * 0.85f);
    }
}

std::vector<CCNodeRGBA*> MapPinCase::getDetails() const {
    std::vector<CCNodeRGBA*> details = _stars.getPieces();
    // Slots of medals not won are null and must not get into the list.
    std::copy_if(std::begin(_medals), std::end(_medals), std::back_inserter(details), [](CCSprite* medal) { return medal; });
    return details;
}

void MapPinCase::setVisible(bool isShown) {
    MapPin::setVisible(isShown);
    for (CCNode* piece : {static_cast<CCNode*>(_downloadIcon), static_cast<CCNode*>(_happyHour), static_cast<CCNode*>(_progressRing)}) {
        if (piece) piece->setVisible(isVisible());
    }
    // In a folded pile only the first thumb may show; the others lie hidden beneath it.
    for (MapTeammateThumb* thumb : _thumbs) thumb->setVisible(isVisible() && (_thumbsExpanded || thumb == _thumbs[0]));
}

void MapPinCase::setFaceVisible(bool visible) {
    if (_number) _number->setVisible(visible);
    if (_lock) _lock->setVisible(visible);
}

void MapPinCase::onZoomChanged(float zoom, float duration) {
    MapPin::onZoomChanged(zoom, duration);
    for (MapTeammateThumb* thumb : _thumbs) thumb->setScale(getThumbScale(zoom));
    // Below this zoom _isThumbTouched() refuses touches, so a spread pile could no longer be
    // folded by hand.
    if (zoom < kThumbZoom) collapseThumbs();
}

// --- happy hours

CCPoint MapPinCase::getIndicatorOffset() const { return MapPin::getIndicatorOffset() + CCPoint(0, _happyHour ? 20 : 0); }

void MapPinCase::refreshHappyHour() {
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(_caseId);
    if (_happyHour) _happyHour->removeFromParent();
    _happyHour = nullptr;
    if (!event || !getPinSprite()) return;
    _happyHour = addGroup(getLayers().badges, getPoint() + CCPoint(2, 122));  // on top of the pin's head
    _happyHour->setScale(0.5f);
    _happyHour->setVisible(isVisible());
    addSprite(_happyHour, "map_happyhour_pin_flag")->setColor(event->getThemeColor());
    CCNode* icon = event->createIcon();
    icon->setScale(0.6f);
    _happyHour->addChild(icon);
}

void MapPinCase::fadeHappyHour(float duration) {
    if (!_happyHour) return;
    // The flag removes itself after fading. The pointer is dropped at once, so that
    // refreshHappyHour() can put up a new flag meanwhile without touching the old one.
    _happyHour->runAction(CCSequence::create(CCFadeTo::create(duration, 0), CCRemoveSelf::create()));
    _happyHour = nullptr;
}

// --- downloads

void MapPinCase::_setDownloadIcon(const std::string& frame) {
    if (!getPinSprite()) return;
    replacePiece(_downloadIcon, frame, 0.5f, getPinSprite()->getPosition() + kIconOffset);
    // Each change of the icon ends a failure; showDownloadFailed() therefore sets the flag again
    // after its call. An empty frame also takes away the ring and puts the progress back to -1,
    // which stops update().
    _downloadFailed = false;
    if (!frame.empty()) return;
    _shownProgress = _targetProgress = -1;
    if (_progressRing) _progressRing->removeFromParent();
    _progressRing = nullptr;
}

void MapPinCase::showDownloading(bool withProgress) {
    _setDownloadIcon("map_case_icon_download");
    // 0 instead of -1 lets update() start drawing as soon as setDownloadProgress() moves the
    // target, even if no ring is drawn here.
    _shownProgress = _targetProgress = 0;
    const FileDownload* download = CaseDownloadManager::getInstance()->getDownload(_caseId);
    if (!withProgress || !download) return;
    _shownProgress = _targetProgress = download->getProgress();
    _drawProgress(false);
}

void MapPinCase::showDownloadFailed() {
    _setDownloadIcon("map_case_icon_failed");
    _downloadFailed = true;
    // Jumps to the last known percentage, so the red ring shows how far the download came.
    _shownProgress = _targetProgress;
    _drawProgress(true);
}

void MapPinCase::update(float dt) {
    // A failed download is left alone, or the next step would paint its ring blue again.
    if (_downloadFailed || _shownProgress < 0 || _shownProgress == _targetProgress) return;
    utils::smoothTowardF(_shownProgress, _targetProgress, 8, 0.05f);
    _drawProgress(false);
}

void MapPinCase::_drawProgress(bool failed) {
    if (!_progressRing) {
        _progressRing = QBDrawNode::create();
        _progressRing->setPosition(getPoint() + CCPoint(1, 58));
        _progressRing->setVisible(isVisible());
        getLayers().progress->addChild(_progressRing);
    }
    // Whole degrees: 33 percent is 118.8 and gives 118.
    const float angle = std::floor(utils::mapRange(_shownProgress, 0, 100, 0, 360, true));
    _progressRing->drawSectorAt(CCPointZero, 32, 21, failed ? ccColor4F{1, 0, 0, 1} : ccColor4F{0, 0, 1, 1}, 0, angle);
}

// --- teammates

void MapPinCase::showTeammates(std::vector<const Teammate*> teammates) {
    // The list is emptied before the old thumbs go, so it doesn't keep pointers to them. If there
    // are more than kThumbs teammates, random ones are dropped until four are left.
    for (MapTeammateThumb* thumb : std::exchange(_thumbs, {})) thumb->removeFromParent();
    _thumbsExpanded = false;
    while (teammates.size() > kThumbs) teammates.erase(teammates.begin() + utils::randomInt(0, static_cast<int>(teammates.size()) - 1));
    for (const Teammate* teammate : teammates) {
        MapTeammateThumb* thumb = MapTeammateThumb::create(teammate);
        thumb->setPosition(getPoint() + kThumbOffset);
        thumb->setScale(getThumbScale(getZoom()));
        // The list is still empty for the first thumb only, so that one alone becomes visible.
        thumb->setVisible(isVisible() && _thumbs.empty());
        // The order falls from thumb to thumb, with four of them 4, 3, 2, 1, which puts the first
        // on top.
        getLayers().overlay->addChild(thumb, static_cast<int>(teammates.size() - _thumbs.size()));
        _thumbs.push_back(thumb);
    }
}

bool MapPinCase::_isThumbTouched(CCTouch* touch) const {
    if (_thumbs.size() < 2 || !_thumbs[0]->isVisible() || getZoom() < kThumbZoom) return false;
    CCPoint point = _thumbs[0]->convertTouchToNodeSpace(touch);
    // The pile spreads downwards while y grows upwards; turned round, one square from the corner
    // covers it.
    point.y = -point.y;
    // Measured in the space of the first thumb, which is scaled. At zoom 2 the scale is 0.6, so a
    // neighbour 45 away on the map is 75 away here, and the spread pile needs the larger square.
    const float side = _thumbsExpanded ? 195 : 85;
    return CCRect(-10, -10, side, side).containsPoint(point);
}

void MapPinCase::_expandThumbs() {
    // _thumbsExpanded is still false here, so if this reaches collapseThumbs() of this very pin,
    // it returns at once.
    getScreen()->collapseThumbs();
    for (int i = 1; i < static_cast<int>(_thumbs.size()); ++i) {
        // Two columns, with the first thumb staying in the corner: thumb 1 goes to (45, 0), 2 to
        // (0, -45) and 3 to (45, -45).
        const CCPoint place = getPoint() + kThumbOffset + CCPoint(i % 2 ? 45 : 0, -45 * (i / 2));
        // A fold still running would end in CCHide and make the thumb vanish after it has spread.
        _thumbs[i]->stopAllActions();
        _thumbs[i]->setVisible(true);
        _thumbs[i]->runAction(CCEaseBackOut::create(CCMoveTo::create(0.35f, place)));
    }
    _thumbsExpanded = true;
}

void MapPinCase::collapseThumbs() {
    if (!_thumbsExpanded) return;
    for (size_t i = 1; i < _thumbs.size(); ++i) {
        _thumbs[i]->stopAllActions();
        // Hidden only on arrival, so they are seen sliding under the first thumb, which never
        // moves.
        _thumbs[i]->runAction(CCSequence::create(CCMoveTo::create(0.15f, _thumbs[0]->getPosition()), CCHide::create()));
    }
    _thumbsExpanded = false;
}

// --- touches

bool MapPinCase::touchBegan(CCTouch* touch) {
    // Folding or spreading doesn't decide who gets the touch; the base still does that.
    if (_isThumbTouched(touch)) _thumbsExpanded ? collapseThumbs() : _expandThumbs();
    return MapPin::touchBegan(touch);
}

void MapPinCase::setPressed(bool pressed) {
    MapPin::setPressed(pressed);
    // Pressed, the number shrinks by 5 percent, from 0.92 to 0.874. The normal value must match
    // the one in _buildNumber().
    if (_number) _number->setScale(kPinScale * (pressed ? 1.0925f : 1.15f));
}

void MapPinCase::onTapped() {
    if (!_case) return;
    if (_case->getStatus() != Case::Available) CaseComingSoonPopup::create(_case)->open();
    else getScreen()->showCasePreview(this);
}

}  // namespace vorlane
