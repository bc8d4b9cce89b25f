/*
 * Runs the map while it is on screen: sorts touches between pins, preview and map, opens popups
 * and acts on their closing, and passes download news on to pins and preview. A touch first
 * chooses its target, then either turns into a drag, which lets the pin go, or ends as a tap that
 * the pin answers. _locked is the shared gate: while an arrival plays, touches reach no pin and
 * the map stands still. The step queue of an arrival can wait for a popup, so popupDidClose also
 * drives it on.
 */
#include "Screens/Map/MapScreen.h"

#include <algorithm>
#include <cmath>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadCityPopup.h"
#include "Popups/Downloads/DownloadFeaturePopup.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Popups/Map/ChangeCityPopup.h"
#include "Popups/Map/ComingSoonPopup.h"
#include "Popups/Pets/PetShopPopup.h"
#include "Popups/Pets/petPopups.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Popups/Social/RecruitPopup.h"
#include "Popups/Stickers/CollectionLockedPopup.h"
#include "Screens/Map/Map.h"
#include "Screens/Map/MapAnimatedButton.h"
#include "Screens/Map/MapCasePreview.h"
#include "Screens/Map/MapDistrictNameSign.h"
#include "Screens/Map/MapDock.h"
#include "Screens/Map/MapHappyHourBanner.h"
#include "Screens/Map/MapLandmarks.h"
#include "Screens/Map/MapPinAirport.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPinPet.h"
#include "Screens/Map/MapSeasonalEvent.h"
#include "Sound/SoundManager.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kTapWay = 20;  // a finger that goes further doesn't tap
constexpr float kZoomFadeTime = 0.3f;

}  // namespace

void MapScreen::update(float dt) {
    if (!_hasArrived && !VorlaneGame::getInstance()->getTransitionScreen()) _arrive();
    // While _zoom still has its initial -1 the sizes are set at once; later changes fade over 0.3
    // seconds.
    if (_panZoom->getScale() != _zoom) _onZoomChanged(_panZoom->getScale(), _zoom < 0 ? 0 : kZoomFadeTime);
    for (MapPin* pin : _pins) {
        pin->update(dt);
        pin->hideBehind(*_dock);
    }
    // Comes after the loop, so that it goes by where the pins are in this frame. Without a
    // highlighted pin, _highlight has hidden the arrow already.
    if (_highlightedPin) _arrow->setVisible(!_highlightedPin->isCovered());
}

void MapScreen::visit() {
    // Decided anew for each drawing, because panning and zooming change what the map covers.
    // Behind a map that fills the window the ground would be drawn for nothing.
    if (_ground) _ground->setVisible(!utils::fillsArea(_map, CCRect(CCPointZero, getWindowSize())));
    Layer::visit();
}

// It shows the same part of the map, and doesn't greet the player once more.
Layer* MapScreen::createAgain() {
    // A running arrival or a pressed pin can't be carried over to a new screen.
    if (!_hasArrived || _locked || _pressedPin) return nullptr;
    // A case or city end that was played isn't passed on, but the pet shop is: _focus points the
    // arrow at it until its popup has closed.
    MapScreen* map = create(-1, false, _petShopToReveal);
    // Makes _findArrival return Ordinary and keeps update from calling _arrive.
    map->_hasArrived = true;
    map->_view = _panZoom->getFocus();
    map->_zoom = _zoom;
    if (_previewOpen) map->_caseToPreview = _preview->getCaseId();
    return map;
}

void MapScreen::_refresh(float dt) {
    constexpr float kFadeTime = 0.5f;
    _dock->refresh();
    if (_inviteButton) _inviteButton->setVisible(!FriendManager::getInstance()->isTeamComplete());
    FoodBonusManager::getInstance()->getPizzaState();
    if (_season) _season->update(dt);
    if (FriendManager::getInstance()->getTeammatesDictionary()->count() != _teammatesShown) _placeTeammates();
    if (!_happyHour || !_happyHour->isOver()) return;
    _happyHour->runAction(CCSequence::create(CCFadeTo::create(kFadeTime, 0), CCRemoveSelf::create()));
    // Forgotten at once, though it fades for another half second: the action then removes the
    // node, and the next refresh must neither touch it nor start the fade again.
    _happyHour = nullptr;
    for (MapPinCase* pin : _casePins) pin->fadeHappyHour(kFadeTime);
}

void MapScreen::_onZoomChanged(float zoom, float duration) {
    // Noted first, as update compares against it and so reports a zoom only when it differs.
    _zoom = zoom;
    for (MapPin* pin : _pins) pin->onZoomChanged(zoom, duration);
    for (MapDistrictNameSign* sign : _signs) sign->onZoomChanged(zoom, duration);
    for (MapLandmarks* landmarks : {_groundLandmarks, _landmarks}) landmarks->onZoomChanged(zoom, duration);
}

// Null where this map has no pin for the case, so callers that get their id from download news or
// from -1 have to check.
MapPinCase* MapScreen::_findPin(int caseId) const {
    const auto found = std::find_if(_casePins.begin(), _casePins.end(), [=](MapPinCase* pin) { return pin->getCaseId() == caseId; });
    return found == _casePins.end() ? nullptr : *found;
}

MapPinPet* MapScreen::_findPetShop(int shopId) const {
    const auto found = std::find_if(_petPins.begin(), _petPins.end(), [=](MapPinPet* pin) { return pin->getShop() == shopId; });
    return found == _petPins.end() ? nullptr : *found;
}

// --- touches

bool MapScreen::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    // Once the layer has accepted the touch, each path returns true, also where no pin is hit: the
    // later moves must still arrive to close the preview.
    if (!Layer::ccTouchBegan(touch, event)) return false;
    _touchBeganInPreview = _previewOpen && _preview->containsTouch(touch);
    // The map would otherwise slide along under a finger that is on the preview. The end or
    // cancelling of the touch frees it again, unless the screen is locked.
    if (_touchBeganInPreview) _setMapMovable(false);
    if (_pressedPin || _touchBeganInPreview || _locked) return true;
    const CCPoint place = touch->getLocation();
    const auto isTouched = [=](MapAnimatedButton* button) { return button->containsTouch(touch); };
    // Dock and corner buttons lie above the map, so a pin beneath them must not take the touch.
    if (place.x < MapDock::kReach || place.y < MapDock::kReach || std::any_of(_cornerButtons.begin(), _cornerButtons.end(), isTouched)) return true;
    const auto pin = std::find_if(_pins.begin(), _pins.end(), [=](MapPin* each) { return each->touchBegan(touch); });
    if (pin == _pins.end()) return true;
    _pressedPin = *pin;
    return true;
}

void MapScreen::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    const CCPoint way = touch->getLocation() - touch->getStartLocation();
    // The two directions are added up: 12 across and 7 up make 19 and still tap, 12 and 9 make 21
    // and drag.
    if (std::abs(way.x) + std::abs(way.y) < kTapWay) return;
    if (!_touchBeganInPreview) _closePreview();
    if (!_pressedPin) return;
    _pressedPin->touchCancelled();
    _pressedPin = nullptr;
}

void MapScreen::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    const auto* casePin = dynamic_cast<MapPinCase*>(_pressedPin);
    // A tap on the pin whose preview is open leaves it open; the pin is only released, or the
    // preview would pop up anew.
    const bool showsItAlready = _previewOpen && casePin && casePin->getCaseId() == _preview->getCaseId();
    if (_touchBeganInPreview) _setMapMovable(!_locked);
    else if (!showsItAlready) _closePreview();
    _touchBeganInPreview = false;
    // Follows the closing of the old preview, since the tap may open the next one. The pointer is
    // cleared before the pin reacts.
    if (MapPin* pin = std::exchange(_pressedPin, nullptr)) showsItAlready ? pin->touchCancelled() : pin->touchEnded();
}

void MapScreen::ccTouchCancelled(CCTouch* touch, CCEvent* event) {
    if (_touchBeganInPreview) _setMapMovable(!_locked);
    if (MapPin* pin = std::exchange(_pressedPin, nullptr)) pin->touchCancelled();
}

void MapScreen::collapseThumbs() {
    for (MapPinCase* pin : _casePins) pin->collapseThumbs();
}

void MapScreen::_setMapMovable(bool movable) {
    _panZoom->setPanEnabled(movable);
    _panZoom->setZoomEnabled(movable);
}

// Locks or frees everything the player can touch here, together. _play locks and _endArrival
// frees, so a step that never leads to _next would leave the screen locked.
void MapScreen::_setInteractionLocked(bool locked) {
    _locked = locked;
    _setMapMovable(!locked);
    _preview->setButtonsBlocked(locked);
    _dock->setInteractionBlocked(locked);
    for (MapAnimatedButton* button : _cornerButtons) button->setInteractionBlocked(locked);
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setInteractionBlocked(locked);
}

// --- the preview of a case

void MapScreen::showCasePreview(MapPinCase* pin) {
    // A closing that is still running would hide the preview again at its end.
    _preview->stopAllActions();
    _preview->setScale(1);
    _preview->setCase(pin);
    const CCSize window = getWindowSize();
    const CCPoint place = _pinLayers.pins->convertToWorldSpace(pin->getPoint() + CCPoint(10, 0));
    // In a window 1536 high the limit is 936: a pin at 900 gets the preview above it, one at 1000
    // below it, at zoom 1 at 1000 - 215 - 30 = 755.
    const bool fitsAbove = place.y <= window.height - 600;
    const float y = fitsAbove ? place.y + _preview->getDepth() + 92 * _zoom : place.y - 215 - 30 * _zoom;
    // The inner max keeps the clamp's bounds in order in windows narrower than 1014, where the
    // right bound would fall below 550.
    _preview->setPosition(std::clamp(place.x, 550.0f, std::max(550.0f, window.width - 464)), std::min(y, window.height - 340));
    _preview->setVisible(true);
    _preview->setScale(0.2f);
    _preview->setOpacity(0);
    _preview->runAction(CCEaseBackOut::create(CCScaleTo::create(0.35f, 1)));
    _preview->runAction(CCFadeTo::create(0.15f, 255));
    _previewOpen = true;
    SoundManager::getInstance()->playEffect("common/ui_popup");
}

bool MapScreen::isBelowPreview(CCTouch* touch) const { return _preview->covers(touch); }

void MapScreen::_closePreview() {
    if (!_previewOpen) return;
    // Counts as closed from here on, while the picture still fades, so repeated calls during a
    // drag do nothing.
    _previewOpen = false;
    _preview->stopAllActions();
    _preview->runAction(CCSequence::create(CCScaleTo::create(0.15f, 1.2f), CCHide::create()));
    _preview->runAction(CCFadeTo::create(0.15f, 0));
    _setMapMovable(!_locked);
}

bool MapScreen::goBack() {
    const bool wasOpen = _previewOpen;
    if (!_locked) _closePreview();
    // True when a preview was open, even if the lock has kept it open.
    return wasOpen;
}

void MapScreen::openCase(Case* chosen) {
    CurrentCity::getInstance()->setCurrentCase(chosen->getId());
    // _findPlayablePin prefers this case, so the next map points at it.
    Player::getInstance()->selectedCase = chosen->getId();
    if (!chosen->open(false)) _refreshCase(chosen->getId());  // it has to be downloaded again
}

void MapScreen::startCaseDownload(Case* wanted) {
    if (_canDownload() && CaseDownloadManager::getInstance()->startDownload(wanted->getId())) _refreshCase(wanted->getId());
}

// Shows at most one popup; a missing connection is reported before missing space.
bool MapScreen::_canDownload() {
    const bool isOnline = platform::isNetworkReachable(), hasSpace = utils::hasFreeDiskSpace(NotEnoughDiskSpacePopup::kUsualNeed);
    if (!isOnline) NoInternetPopup::create()->enqueue(Popup::kLast);
    else if (!hasSpace) NotEnoughDiskSpacePopup::create()->enqueue(Popup::kLast);
    return isOnline && hasSpace;
}

// --- buttons

void MapScreen::openPopup(Popup* popup) {
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void MapScreen::popupDidClose(Popup* popup) {
    popup->setDelegate(nullptr);
    _dock->refresh();
    if (popup->getTag() == kAirportPopup && _airportButton) _airportButton->bounce(0);
    if (popup->getTag() == kExclusiveCasesPopup && _exclusiveCasesButton) _exclusiveCasesButton->bounce(0);
    // Takes up the arrival that onCoverUnlocked left waiting: _showWay moves the camera and then
    // calls the next step, the drive.
    if (popup->getTag() == kNewDistrictPopup) _showWay();
    // Only the first closing after a shop has opened moves the arrow from the shop back to a
    // playable pin.
    if (popup->getTag() == kPetShopPopup && _petShopToReveal > 0) {
        _petShopToReveal = -1;
        _highlight(_findPlayablePin());
    }
}

void MapScreen::onPetShopPinTapped(MapPinPet* pin) {
    const int missing = pin->getMedalsMissing();
    Popup* popup = missing > 0 ? static_cast<Popup*>(PetShopLockedPopup::create(missing)) : PetShopPopup::create(pin->getShop());
    popup->setTag(kPetShopPopup);
    openPopup(popup);
}

void MapScreen::openTravel(int cityId) {
    const bool isOut = CurrentCity::isCityAvailable(cityId);
    // City 1 is never offered as a download here. The order matters: an available city that isn't
    // installed must not reach the city choice below.
    if (isOut && cityId > 1 && !CityDownloadManager::getInstance()->isCityInstalled(cityId)) return _offerCity(cityId);
    if (isOut) return showChangeCityPopup();
    Popup* popup = ComingSoonPopup::create();
    popup->setTag(kAirportPopup);
    openPopup(popup);
}

void MapScreen::showChangeCityPopup() {
    Popup* popup = ChangeCityPopup::create(this);
    popup->setTag(kAirportPopup);
    openPopup(popup);
}

void MapScreen::_offerCity(int cityId) {
    DownloadCityPopup* popup = DownloadCityPopup::create(cityId);
    popup->setStarter(this);
    // The tag decides which corner button bounces when the popup closes.
    popup->setTag(CurrentCity::isPremiumCity(cityId) ? kExclusiveCasesPopup : kAirportPopup);
    openPopup(popup);
}

void MapScreen::_onAirport() { showChangeCityPopup(); }

void MapScreen::_onInviteFriends() { openPopup(Player::isOnline() ? static_cast<Popup*>(RecruitPopup::create()) : NoInternetPopup::create()); }

void MapScreen::_onExclusiveCases() {
    const int city = CurrentCity::getPremiumCityId(1);
    if (!CityDownloadManager::getInstance()->isCityInstalled(city)) return _offerCity(city);
    VorlaneGame::getInstance()->goToPremiumCity(city, -1);
}

// The album's art is downloaded once; when it has been damaged since, once more.
void MapScreen::openStickers() {
    const StickerCollection* stickers = StickerCollection::getInstance();
    if (!stickers->isUnlocked()) return openPopup(CollectionLockedPopup::create());
    if (stickers->isContentReady() && !FileUtils::fileExists(StickerCollection::getArt("stickers_book.plist"))) {
        FileUtils::removeDirectory(FeatureDownloadManager::getFeaturePath("stickers"));
        FeatureDownloadManager::getInstance()->setFeatureInstalled("stickers", false);
    }
    // Asked again on purpose, because the lines above may just have reset the installed mark.
    if (!stickers->isContentReady()) return openPopup(DownloadFeaturePopup::create("stickers"));
    VorlaneGame::getInstance()->goToCaseForCity(1, -1, true);
}

// --- downloads and updates

void MapScreen::_refreshCase(int caseId) {
    MapPinCase* pin = _findPin(caseId);
    if (!pin) return;
    pin->refresh(false);
    // Shown again to take over the new state. Not during an arrival, where it would pop up in the
    // middle of the steps.
    if (_previewOpen && !_locked && _preview->getCaseId() == caseId) showCasePreview(pin);
}

void MapScreen::onCaseDownloadProgress(int caseId, bool isEstimate, float percent) {
    if (MapPinCase* pin = _findPin(caseId)) pin->setDownloadProgress(percent);
    if (_preview->getCaseId() == caseId) _preview->setProgress(percent);
}

// The manager still holds the download while it tells.
void MapScreen::onCaseDownloadFinished(int caseId, DownloadState state) {
    // Runs as an action of this node, so it can't fire after the map has been destroyed.
    runAction(CCSequence::create(CCDelayTime::create(0.05f), CCCallFunc::create([this, caseId](CCNode*) { _refreshCase(caseId); })));
}

void MapScreen::onCaseUpdateInstalled(int caseId, bool success) { _refreshCase(caseId); }

bool MapScreen::requestCityDownload(int cityId) {
    // On false, a missing connection or missing space has already been told by a popup.
    if (!_canDownload() || !CityDownloadManager::getInstance()->startDownload(cityId)) return false;
    _refreshAirports();
    return true;
}

void MapScreen::onCityDownloadProgress(int cityId, bool isEstimate, float percent) {
    // Either airport may be missing on a map, and only one that leads to this city shows the
    // progress.
    for (MapPinAirport* pin : {_startAirport, _endAirport}) {
        if (pin && pin->getTargetCity() == cityId) pin->setDownloadProgress(percent);
    }
}

void MapScreen::onCityDownloadFinished(int cityId, DownloadState state) { utils::callAfterDelay(this, &MapScreen::_refreshAirports, 0.05f); }

void MapScreen::_refreshAirports() {
    for (MapPinAirport* pin : {_startAirport, _endAirport}) {
        if (pin) pin->refresh();
    }
}

}  // namespace vorlane
