// What the map shows first, and how it plays what has just happened.

#include <algorithm>
#include <cmath>

#include "App/VorlaneGame.h"
#include "App/cityLook.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Popups/DailySpin/DailySpinPopup.h"
#include "Popups/Map/NewDistrictPopup.h"
#include "Popups/Map/NewExclusiveCasePopup.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/RecruitPopup.h"
#include "Screens/Map/Map.h"
#include "Screens/Map/MapAnimatedButton.h"
#include "Screens/Map/MapDistrictNameSign.h"
#include "Screens/Map/MapHappyHourBanner.h"
#include "Screens/Map/MapPath.h"
#include "Screens/Map/MapPinAirport.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPinKing.h"
#include "Screens/Map/MapPinPet.h"
#include "Screens/Map/MapScreen.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCPoint kAbovePins(0, 42);   // what stands on two points reaches above them
constexpr float kHudHeight = 700;  // of the bars above and below the map, and of the pins themselves
constexpr float kHop = 30;
constexpr float kCameraTime = 0.8f;

}  // namespace

std::vector<std::string> MapScreen::getSoundEffects() {
    const CityDrive& drive = getCityLook().drive;
    return {"common/ui_popup", "map/mm_pinpop", drive.move, drive.stop};
}

// --- where the player looks

void MapScreen::_focus() {
    const City& city = CurrentCity::getInstance()->getCity();
    const MapPinCase *revealed = _findPin(_caseToReveal), *previous = _findPin(CurrentCity::getPreviousCaseId(_caseToReveal));
    MapPin* shown = _findPlayablePin();
    if (_arrival == Arrival::NewCity) {
        return _panZoom->focusOn({_map->getContentSize().width / 2, _map->getContentSize().height / 2}, _minScale, false);
    }
    if (_view) {
        _panZoom->focusOn(*_view, _zoom, false);
        if (MapPinPet* opened = _findPetShop(_petShopToReveal)) shown = opened;  // until it has been visited
    } else if (_arrival == Arrival::NewCase && previous) {
        if (previous->getCase()->getDistrictId() == revealed->getCase()->getDistrictId()) {
            _focusBetween(previous->getPoint(), revealed->getPoint(), false);
        } else {
            _panZoom->focusOn(revealed->getPoint(), _minScale, false);
        }
    } else if (_arrival == Arrival::CityEnd) {
        _focusBetween(_findPin(city.getEndCityCaseId())->getPoint(), _endAirport->getPoint(), false);
    } else if (shown) {
        _panZoom->focusOn(shown->getPoint(), _maxScale, false);
    }
    if (shown) _highlight(shown);
}

void MapScreen::_focusBetween(const CCPoint& from, const CCPoint& to, bool animated) {
    const float height = getWindowSize().height;
    const float scale = std::clamp((height - kHudHeight) / from.getDistance(to), _minScale, _maxScale);
    _panZoom->focusOn(from.getMidpoint(to) + kAbovePins, scale, animated);
}

// The case that was opened last, else the present one, or whoever waits with the next; in a finished city the way out of it. Where none of
// them can be played yet, the highest case that can.
MapPin* MapScreen::_findPlayablePin() const {
    const Player* player = Player::getInstance();
    const auto isPlayable = [](const MapPinCase* pin) {
        return pin && pin->getState() != MapPinCase::Locked && pin->getState() != MapPinCase::NotAvailable;
    };
    MapPinCase *chosen = _findPin(player->selectedCase), *present = _findPin(player->getCurrentCase());
    if (isPlayable(chosen)) return chosen;
    if (_waitingPin && _waitingPin->isShown()) return _waitingPin;
    if (isPlayable(present)) return present;
    if (_endAirport && _endAirport->isShown() && CurrentCity::isCityAvailable(_endAirport->getTargetCity())) return _endAirport;
    MapPinCase* highest = nullptr;
    for (MapPinCase* pin : _casePins) {
        if (isPlayable(pin) && (!highest || pin->getCase()->getCaseNumber() > highest->getCase()->getCaseNumber())) highest = pin;
    }
    return highest;
}

// The arrow hops above the pin.
void MapScreen::_highlight(MapPin* pin) {
    _highlightedPin = pin;
    _arrow->stopAllActions();
    _arrow->setVisible(pin);
    if (!pin) return;
    _arrow->setPosition(pin->getPoint() + pin->getIndicatorOffset() + CCPoint(0, 60));
    _arrow->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(0.5f, {0, kHop})), CCEaseSineIn::create(CCMoveBy::create(0.5f, {0, -kHop})))));
}

// --- arriving

MapScreen::Arrival MapScreen::_findArrival() const {
    if (_hasArrived) return Arrival::Ordinary;
    const Player* player = Player::getInstance();
    const CurrentCity* city = CurrentCity::getInstance();
    const auto hasPin = [&](const Case* which) { return which && _points.getCase(which->getCaseNumber()); };
    const int first = CurrentCity::getFirstCaseIdOfCity(_cityId);
    if (_caseToReveal >= 2 && hasPin(city->getCase(_caseToReveal))) return Arrival::NewCase;
    if (player->newCityId == _cityId && player->getCurrentCase() == first && hasPin(city->getCase(first))) return Arrival::NewCity;
    if (_points.getPetShop(_petShopToReveal)) return Arrival::NewPetShop;
    const bool hasWayOut = _points.getEndAirport() && hasPin(city->getCase(city->getCity().getEndCityCaseId()));
    return _cityEnded && hasWayOut ? Arrival::CityEnd : Arrival::Ordinary;
}

// Without its map nothing can be played there. It can be downloaded again.
void MapScreen::_leaveDamagedCity() {
    CityDownloadManager::getInstance()->deleteCity(_cityId);
    VorlaneGame::getInstance()->goToMap();
}

// Once the curtain has gone, or popups would lie in front of it.
void MapScreen::_arrive() {
    _hasArrived = true;
    if (_cityId > 1 && (_map->isDamaged() || !_points.getCase(1))) return _leaveDamagedCity();
    const bool isGiftComing = SyncManager::getInstance()->consumeReward();
    SyncManager::getInstance()->flush(VorlaneGame::getInstance());
    switch (_arrival) {
        case Arrival::NewCase: _play({&MapScreen::_pause, &MapScreen::_uncoverDistrict, &MapScreen::_driveToCase, &MapScreen::_showNewCase}); break;
        case Arrival::NewCity: _play({&MapScreen::_partClouds, &MapScreen::_showWay, &MapScreen::_driveToCase, &MapScreen::_showNewCase}); break;
        case Arrival::NewPetShop: _play({&MapScreen::_pause, &MapScreen::_goToPetShop, &MapScreen::_openPetShop}); break;
        case Arrival::CityEnd: _play({&MapScreen::_pause, &MapScreen::_driveToAirport, &MapScreen::_showAirport}); break;
        case Arrival::Ordinary:
            _welcomeBack();
            if (isGiftComing) break;  // offers wait for the next time
            _offerDailySpin();
            _offerAtLaunch();
    }
    if (_arrival == Arrival::NewCity) Player::getInstance()->newCityId = 0;
}

void MapScreen::_play(const std::deque<Step>& steps) {
    _setInteractionLocked(true);
    if (_happyHour) _happyHour->setVisible(false);
    _steps = steps;
    _next();
}

void MapScreen::_next() {
    if (_steps.empty()) return _endArrival();
    const Step step = _steps.front();
    _steps.pop_front();
    (this->*step)();
}

void MapScreen::_nextAfter(float seconds) { utils::callAfterDelay(this, &MapScreen::_next, seconds); }

void MapScreen::_endArrival() {
    _caseToReveal = -1;
    Player::getInstance()->selectedCase = -1;
    _setInteractionLocked(false);
    if (_happyHour) _happyHour->setVisible(true);
    if (_arrival != Arrival::NewPetShop) _highlight(_findPlayablePin());  // a case that is still to come has been shown, too
    if (_arrival == Arrival::CityEnd) _offerNextCity();
}

// --- steps

// The clouds fly from the middle of the window, one after the other.
void MapScreen::_partClouds() {
    constexpr float kStep = 0.07f, kFlight = 1.5f;
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    const float diagonal = std::hypot(window.width, window.height);
    float delay = 0.7f;
    for (CCNode* cloud : _clouds->getChildren()->as<CCNode>()) {
        const CCPoint way = cloud->getPosition() - middle;
        CCMoveBy* flight = CCMoveBy::create(kFlight, way * (diagonal / std::max(1.0f, way.getLength())));
        cloud->runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseSineIn::create(flight), CCRemoveSelf::create()));
        delay += kStep;
    }
    _nextAfter(delay + kFlight);
}

// From where the team stands to the case that it drives to.
void MapScreen::_showWay() {
    const MapPinCase *pin = _findPin(_caseToReveal), *previous = _findPin(CurrentCity::getPreviousCaseId(_caseToReveal));
    const CCPoint from = previous ? previous->getPoint() : _startAirport ? _startAirport->getPoint() : pin->getPoint();
    _focusBetween(from, pin->getPoint(), true);
    _nextAfter(kCameraTime);
}

void MapScreen::_uncoverDistrict() {
    const int district = _findPin(_caseToReveal)->getCase()->getDistrictId();
    const MapPinCase* previous = _findPin(CurrentCity::getPreviousCaseId(_caseToReveal));
    if (!previous || previous->getCase()->getDistrictId() == district) return _next();
    CurrentCity::getInstance()->setCurrentDistrictId(district);
    for (MapDistrictNameSign* sign : _signs) {
        if (sign->getDistrictId() == district) sign->setReached(true);
    }
    _cover->playUnlock(this);
}

// What lay below the cover pops up. The team drives on when the popup has closed.
void MapScreen::onCoverUnlocked() {
    const int district = CurrentCity::getInstance()->getCurrentDistrictId();
    for (MapPin* pin : _pins) {
        if (pin->isShown() || pin->getDistrictId() != district) continue;
        pin->setVisible(true);
        pin->appear();
    }
    Popup* popup = NewDistrictPopup::create(district);
    popup->setTag(kNewDistrictPopup);
    openPopup(popup);
}

void MapScreen::_driveToCase() { _drive(_findPin(_caseToReveal)->getCase()->getCaseNumber()); }

// The last way leads out of the city.
void MapScreen::_driveToAirport() { _drive(_findPin(CurrentCity::getInstance()->getCity().getEndCityCaseId())->getCase()->getCaseNumber() + 1); }

void MapScreen::_drive(int way) {
    _highlight(nullptr);
    _path->showUpTo(way);
    if (!_path->drive(way, this, &MapScreen::_onCarArrived)) return _next();
    _driveSound = SoundManager::getInstance()->playEffect(getCityLook().drive.move, true);
}

void MapScreen::_onCarArrived() {
    SoundManager::getInstance()->stopEffect(_driveSound);
    SoundManager::getInstance()->playEffect(getCityLook().drive.stop);
    _next();
}

// Where the next case waits for reports on the last one, whoever waits with it.
void MapScreen::_showNewCase() {
    MapPinCase* pin = _findPin(_caseToReveal);
    const bool waits = _waitingPin && Player::getInstance()->getEndCaseTime() > 0;
    pin->refresh(false);
    pin->setVisible(!waits);
    _popUp(waits ? static_cast<MapPin*>(_waitingPin) : pin);
}

void MapScreen::_showAirport() {
    _popUp(_endAirport);
    if (_airportButton) _airportButton->bounce(0.5f);
}

void MapScreen::_popUp(MapPin* pin) {
    constexpr float kTime = 0.3f;
    pin->setVisible(true);
    pin->appear();
    SoundManager::getInstance()->playEffect("map/mm_pinpop");
    _highlight(pin);
    _panZoom->focusOn(pin->getPoint(), _maxScale, true);
    _nextAfter(kTime);
}

void MapScreen::_goToPetShop() {
    _highlight(nullptr);
    _panZoom->focusOn(_findPetShop(_petShopToReveal)->getPoint(), _maxScale, true);
    _nextAfter(kCameraTime);
}

void MapScreen::_openPetShop() {
    MapPinPet* pin = _findPetShop(_petShopToReveal);
    pin->playUnlock();
    SoundManager::getInstance()->playEffect("map/mm_pinpop");
    _highlight(pin);
    _nextAfter(1);
}

// The player takes the next case from whoever waits with it.
void MapScreen::goToNextCase() {
    _caseToReveal = _waitingPin->getCaseId();
    Player::getInstance()->restartCase(_caseToReveal);
    _waitingPin->disappear();
    _waitingPin->setTouchBlocked(true);
    _play({&MapScreen::_showWay, &MapScreen::_uncoverDistrict, &MapScreen::_driveToCase, &MapScreen::_showNewCase});
}

// --- an ordinary arrival

void MapScreen::_welcomeBack() {
    Player* player = Player::getInstance();
    if (player->hasReengagementBonus()) player->takeReengagementBonus();
    player->takeRecruitRewards();
    NewsTeller::getInstance()->tell();
}

// Once a day by itself. One that has failed waits for the player, the next day or the next start.
void MapScreen::_offerDailySpin() {
    const Player* player = Player::getInstance();
    if (player->isDailyBonusCollected() || player->dailyWheelFailed || !platform::isNetworkReachable()) return;
    if (AdsConfig::getInstance()->canShowRewardedVideo(kSpinVideo)) openPopup(DailySpinPopup::create());
}

void MapScreen::_offerAtLaunch() {
    VorlaneGame* game = VorlaneGame::getInstance();
    if (!game->areLaunchPopupsPending()) return;
    game->setLaunchPopupsPending(false);
    if (Player::isFacebookConnectedAndOnline()) _offerFriends();
    if (!_offerNextCity()) _offerExclusiveCase();
}

// A special case that is new. Before the first one the city that has it is downloaded.
void MapScreen::_offerExclusiveCase() {
    Player* player = Player::getInstance();
    const int city = CurrentCity::getPremiumCityId(1);
    if (player->getCurrentCase() < 2 || player->shouldShowPremiumCasePopup() < 1) return;
    if (CityDownloadManager::getInstance()->isCityInstalled(city)) {
        return openPopup(NewExclusiveCasePopup::create(city, CurrentCity::getFirstCaseIdOfCity(city)));
    }
    player->incrementPremiumCasePopupSeen();
    _offerCity(city);
}

// Gifts, while somebody hasn't had one today. Nobody is asked to build a team while his friends are still on their way.
void MapScreen::_offerFriends() {
    if (!MessageCenter::getInstance()->findRecipients(MessageCenter::kGift).empty()) {
        openPopup(InviteFriendsPopup::create(MessageCenter::kGift, {"MapScreen"}));
    } else if (!Player::hasTeammates() && !FriendManager::getInstance()->isTeamComplete() && !FBHelper::getInstance()->isLoginRunning()) {
        openPopup(RecruitPopup::create());
    }
}

// Unless the player has it.
bool MapScreen::_offerNextCity() {
    const int next = CurrentCity::getCityIdOfCase(Player::getInstance()->getCurrentCase());
    if (next <= _cityId || !CurrentCity::isCityAvailable(next) || CityDownloadManager::getInstance()->isCityInstalled(next)) return false;
    _offerCity(next);
    return true;
}

}  // namespace vorlane
