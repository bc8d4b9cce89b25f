// What the map shows first, and how it presents a case that has just become playable.

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popups/DailySpin/DailySpinPopup.h"
#include "Popups/Downloads/DownloadCityPopup.h"
#include "Popups/Map/NewDistrictPopup.h"
#include "Popups/Rewards/RewardEnergyPopup.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/RecruitPopup.h"
#include "Screens/Map/MapDistrictNameSign.h"
#include "Screens/Map/MapHappyHourBanner.h"
#include "Screens/Map/MapPath.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPinKing.h"
#include "Screens/Map/MapScreen.h"
#include "Sound/SoundManager.h"
#include "TopBar/UITopBar.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCPoint kAbovePins(0, 42);  // what stands on two points reaches above them
constexpr float kHudHeight = 700;  // of the bars above and below the map, and of the pins themselves
constexpr float kHop = 30;

}  // namespace

// --- where the player looks

// The case that was last opened, else the present one; when that has ended, the one after it.
void MapScreen::_focus() {
    const Player* player = Player::getInstance();
    const City& city = CurrentCity::getInstance()->getCity();
    const bool justOpened = player->selectedCase > 0 && _isInCity(player->selectedCase);
    int target = justOpened ? player->selectedCase : player->getCurrentCase();
    if (!_isInCity(target)) target = city.getHighestCaseId();
    else if (!justOpened && player->getEndCaseTime() > 0) target = std::min(target + 1, city.getHighestCaseId());

    MapPinCase* pin = _findPin(_caseToReveal > 0 ? CurrentCity::getPreviousCaseId(_caseToReveal) : target);
    if (!pin) return;
    const MapPinCase* revealed = _findPin(_caseToReveal);
    if (revealed) _focusBetween(pin->getPoint(), revealed->getPoint(), false);
    else _panZoom->focusOn(pin->getPoint(), _maxScale, false);
    _highlight(pin);
}

void MapScreen::_focusBetween(const CCPoint& from, const CCPoint& to, bool animated) {
    const float height = getWindowSize().height;
    const float scale = std::clamp((height - kHudHeight) / from.getDistance(to), _minScale, _maxScale);
    _panZoom->focusOn(from.getMidpoint(to) + kAbovePins, scale, animated);
}

// The arrow hops above the pin.
void MapScreen::_highlight(MapPinCase* pin) {
    _arrow->stopAllActions();
    _arrow->setVisible(true);
    _arrow->setPosition(pin->getPoint() + pin->getIndicatorOffset() + CCPoint(0, 60));
    _arrow->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(0.5f, {0, kHop})),
                                                                 CCEaseSineIn::create(CCMoveBy::create(0.5f, {0, -kHop})))));
}

// --- arriving

void MapScreen::_arrive() {
    if (_newCity && _caseToReveal < 0) _caseToReveal = CurrentCity::getFirstCaseIdOfCity(_cityId);
    if (_findPin(_caseToReveal)) {
        _startReveal();
    } else {
        _welcomeBack();
        _offerDailySpin();
        _offerAtLaunch();
    }
    Player::getInstance()->socialPromptPending = false;
}

void MapScreen::_welcomeBack() {
    Player* player = Player::getInstance();
    if (!player->hasReengagementBonus()) return;
    player->clearReengagementBonus();
    RewardEnergyPopup::create()->enqueue(Popup::kLast);
}

// Once a day by itself.
void MapScreen::_offerDailySpin() {
    constexpr int kSpinVideos = 2;
    if (Player::getInstance()->isDailyBonusCollected() || !platform::isNetworkReachable()) return;
    if (AdsConfig::getInstance()->canShowRewardedVideo(kSpinVideos)) _openPopup(DailySpinPopup::create());
}

void MapScreen::_offerAtLaunch() {
    VorlaneGame* game = VorlaneGame::getInstance();
    if (!game->areLaunchPopupsPending()) return;
    game->setLaunchPopupsPending(false);
    if (Player::isFacebookConnectedAndOnline()) _offerFriends();
    _offerDownloads();
}

void MapScreen::_offerFriends() {
    Popup* popup = Player::hasTeammates() ? static_cast<Popup*>(InviteFriendsPopup::create(InviteFriendsPopup::FreeGifts, "MapScreen"))
                                          : RecruitPopup::create();
    popup->enqueue(Popup::kNext);
}

void MapScreen::_offerDownloads() {
    const int nextCity = CurrentCity::getCityIdOfCase(Player::getInstance()->getCurrentCase());
    if (nextCity <= _cityId || !CurrentCity::isCityAvailable(nextCity)) return;
    if (!CityDownloadManager::getInstance()->isCityInstalled(nextCity)) DownloadCityPopup::create(nextCity)->enqueue(Popup::kLast);
}

// --- a case that has just become playable

void MapScreen::_startReveal() {
    _setInteractionLocked(true);
    if (_happyHour) _happyHour->setVisible(false);
    utils::callAfterDelay(this, &MapScreen::_enterDistrict, 0.7f);
}

void MapScreen::_enterDistrict() {
    CurrentCity* city = CurrentCity::getInstance();
    const int district = _findPin(_caseToReveal)->getCase()->getDistrictId();
    const MapPinCase* previous = _findPin(CurrentCity::getPreviousCaseId(_caseToReveal));
    if (!previous || previous->getCase()->getDistrictId() == district) {
        _driveToCase();
        return;
    }
    city->setCurrentDistrictId(district);
    for (MapDistrictNameSign* sign : _signs) {
        if (sign->getDistrictId() == district) sign->setReached(true);
    }
    _cover->playUnlock(this);
}

// The car drives on when the popup has closed.
void MapScreen::onCoverUnlocked() {
    Popup* popup = NewDistrictPopup::create(CurrentCity::getInstance()->getCurrentDistrictId());
    popup->setTag(kNewDistrictPopup);
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void MapScreen::_driveToCase() {
    _arrow->setVisible(false);
    const int number = _findPin(_caseToReveal)->getCase()->getCaseNumber();
    _path->showUpTo(number);
    if (!_path->drive(number, this, &MapScreen::_onCarArrived)) {
        _onCarArrived();
        return;
    }
    _driveSound = SoundManager::getInstance()->playEffect("map/mm_carmove", true);
}

void MapScreen::_onCarArrived() {
    SoundManager* sounds = SoundManager::getInstance();
    if (_driveSound) {
        sounds->stopEffect(_driveSound);
        sounds->playEffect("map/mm_carmovestop");
    }
    MapPinCase* pin = _findPin(_caseToReveal);
    pin->refresh(false);
    pin->setVisible(true);
    pin->appear();
    sounds->playEffect("map/mm_pinpop");
    _highlight(pin);
    utils::callAfterDelay(this, &MapScreen::_endReveal, 0.3f);
}

void MapScreen::_endReveal() {
    _caseToReveal = -1;
    Player::getInstance()->selectedCase = -1;
    _setInteractionLocked(false);
    if (_happyHour) _happyHour->setVisible(true);
}

// The player takes the next case from whoever waits with it.
void MapScreen::goToNextCase() {
    const int next = _waitingPin->getCaseId();
    Player::getInstance()->restartCase(next);
    _waitingPin->disappear();
    _waitingPin->setTouchBlocked(true);
    _caseToReveal = next;
    const MapPinCase *pin = _findPin(next), *previous = _findPin(CurrentCity::getPreviousCaseId(next));
    if (previous) _focusBetween(previous->getPoint(), pin->getPoint(), true);
    _startReveal();
}

}  // namespace vorlane
