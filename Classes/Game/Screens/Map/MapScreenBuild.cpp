// How the map is put together, when the game shows it.

#include <algorithm>
#include <cmath>
#include <map>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Screens/Map/Map.h"
#include "Screens/Map/MapAnimatedButton.h"
#include "Screens/Map/MapCasePreview.h"
#include "Screens/Map/MapDistrictNameSign.h"
#include "Screens/Map/MapDock.h"
#include "Screens/Map/MapHappyHourBanner.h"
#include "Screens/Map/MapLandmarks.h"
#include "Screens/Map/MapPath.h"
#include "Screens/Map/MapPinAirport.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPinKing.h"
#include "Screens/Map/MapPinPet.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/Map/MapSeasonalEvent.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/map/";
// The city with this id gets a smallest zoom that fits its map in both directions; for the others
// only the height decides.
constexpr int kCityAsAWhole = 6;  // which is seen whole at the smallest zoom
// In map units, what fills the view from top to bottom at the smallest zoom: a view 770 high gives
// a smallest scale of 770 / 1540 = 0.5.
constexpr float kVisibleHeight = 1540;

// What lies around the map; a later city may bring its own.
std::string findGround() {
    // An empty result means that the city has no ground of its own, and the shared one is taken.
    // The extension is cut off again, so that both branches return a path without it.
    const std::string own = FileUtils::resolveContentPath(CurrentCity::getInstance()->getCityFolder() + "/common/ui/" + utils::getPvrPath("map_bg"));
    return own.empty() ? kFolder + "map_bg" : own.substr(0, own.size() - utils::getPvrExtension().size());
}

}  // namespace

MapScreen::MapScreen(int caseToReveal, bool cityEnded, int petShopToReveal, int cityToLoad)
    : Layer("MapScreen"), _caseToReveal(caseToReveal), _petShopToReveal(petShopToReveal), _cityEnded(cityEnded), _cityToLoad(cityToLoad) {}

MapScreen* MapScreen::create(int caseToReveal, bool cityEnded, int petShopToReveal, int cityToLoad) {
    // Autoreleased before init() runs, so a failure needs no delete: the caller gets null and the
    // pool frees the screen.
    auto* screen = autoreleased(new MapScreen(caseToReveal, cityEnded, petShopToReveal, cityToLoad));
    return screen->init() ? screen : nullptr;
}

MapScreen::~MapScreen() {
    // Undoes the three addDelegate calls at the end of build(); otherwise the managers would be
    // left with a pointer to a destroyed screen.
    CaseDownloadManager::getInstance()->removeDelegate(this);
    CaseUpdateManager::getInstance()->removeDelegate(this);
    CityDownloadManager::getInstance()->removeDelegate(this);
}

// The order of the steps matters. The city is loaded before its id is read, the map gives the
// height that the points need, and the pins must stand before the path, the signs and the covers,
// which take the reached district from the pins' states. The corner buttons become children of the
// dock, so the dock comes first.
void MapScreen::build() {
    CurrentCity* city = CurrentCity::getInstance();
    // Zero or less keeps the city that is already loaded.
    if (_cityToLoad > 0) city->loadCity(_cityToLoad);
    _cityId = city->getCityId();
    _updatePlayer();
    CaseUpdateManager::getInstance()->resumeUpdates();
    VorlaneGame::getInstance()->setFullResumeEnabled(true);  // also when the player comes from a scene
    VorlaneGame::getInstance()->refreshTopBar(true);
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setSettingsButtonVisible(true);

    _sheet.emplace(kFolder + "map_ui.plist");
    _pinSheet.emplace(kFolder + "map_ui_batch.plist");
    _buildGround();
    _buildMap();
    // Settled before there are any pins, because the case to reveal, the pet shops, the end
    // airport and the length of the path all depend on it.
    _arrival = _findArrival();
    // From here on the value given to the constructor no longer counts by itself: a new city
    // reveals its first case, a new case keeps the given id, and for the rest -1 stands for none.
    if (_arrival == Arrival::NewCity) _caseToReveal = CurrentCity::getFirstCaseIdOfCity(_cityId);
    else if (_arrival != Arrival::NewCase) _caseToReveal = -1;
    _buildLayers();
    _buildPins();
    _buildPathAndSigns();
    _hideClosedDistricts();
    _buildArrow();
    addChild(_dock = MapDock::create(this));
    _buildCornerButtons();
    _buildHappyHour();
    if ((_season = MapSeasonalEvent::create())) addChild(_season);
    // Made once and kept hidden. It has to exist before showCasePreview() is called further down.
    _preview = MapCasePreview::create(this);
    _preview->setVisible(false);
    addChild(_preview);

    // The screen joins the managers only now, when pins, dock and preview exist, so that a report
    // from them meets a complete map.
    CaseDownloadManager::getInstance()->addDelegate(this);
    CaseUpdateManager::getInstance()->addDelegate(this);
    CityDownloadManager::getInstance()->addDelegate(this);
    PurchaseManager::getInstance()->deliverPendingPurchases();
    setTouchEnabled(true);
    CCTextureCache::sharedTextureCache()->removeUnusedTextures();  // of the case that was left
    _focus();
    // Comes after _focus(), so that the scale read here is the one with which the map opens.
    _onZoomChanged(_panZoom->getScale(), 0);
    if (MapPinCase* pin = _findPin(_caseToPreview)) showCasePreview(pin);
    schedule(&MapScreen::_refresh, 1);
    if (_arrival == Arrival::NewCity) _buildClouds();
    // Nothing in build() unlocks the map again; that is left to whatever plays the arrival.
    if (_arrival != Arrival::Ordinary) _setInteractionLocked(true);
    // As an action it runs on a later tick and not inside build(), so the loading does not hold up
    // the building of the map.
    runAction(CCCallFunc::create([](CCNode*) { AvatarManager::getInstance()->loadArtAhead(); }));  // for popups with neighbours
}

// Whoever has come this far has also left behind what the start does once for a new version.
void MapScreen::_updatePlayer() {
    Player* player = Player::getInstance();
    player->ensureCurrentCaseStarted();
    player->ensureEndCaseTime();
    player->ensureGoldMedals();
    if (player->updateCurrentCaseForCity(_cityId)) player->newCityId = 0;
    player->clearFinishedReplayingCases();
    // Called on a line of its own because it also changes the player: behind the || it could be
    // skipped. It must come before getCurrentCase() is read, as it may move the player on.
    const bool endedNow = player->startNextCityIfCityEnded();
    // The city also counts as finished when that step was taken earlier: if its highest case is
    // 56, a player at case 57 is past it.
    _cityFinished = endedNow || player->getCurrentCase() > CurrentCity::getInstance()->getCity().getHighestCaseId();
    if (player->isAppUpdated()) player->setLastAppVersion(platform::getAppVersion());
}

void MapScreen::_buildGround() {
    const CCSize window = getWindowSize();
    _ground = utils::createRepeatedSprite(findGround(), window.width, window.height, true);
    if (!_ground) return;
    // Grown about its centre, the ground reaches beyond the window by 15% on each side, which is
    // 150 for a window 1000 wide.
    _ground->setScale(1.3f);
    _ground->setPosition(window.width / 2, window.height / 2);
    addChild(_ground, kGroundZ);
}

void MapScreen::_buildMap() {
    _map = Map::create(_cityId, _hasArrived);
    // The pannable area is the map with a margin on all four sides, hence twice the margin in each
    // direction.
    const CCSize size = _map->getContentSize(), whole(size.width + 2 * MapPoints::kMargin, size.height + 2 * MapPoints::kMargin);
    const CCRect view(0, 0, getWindowSize().width, getWindowSize().height - UITopBar::kHeight);
    _minScale = view.size.height / kVisibleHeight;
    // The smaller ratio lets both directions fit: a view of 1000 by 600 and a whole of 2000 by
    // 1500 give min(0.5, 0.4) = 0.4.
    if (_cityId == kCityAsAWhole) _minScale = std::min(view.size.width / whole.width, view.size.height / whole.height);
    _maxScale = isLargeScreen() ? 2 : 2.3f;
    // Needs the map's height, so it cannot move above Map::create. Landmarks, path, pins and signs
    // are all placed from these points.
    _points.load(_cityId, size.height);

    _panZoom = LayerPanZoom::create();
    _panZoom->setMinScale(_minScale);
    _panZoom->setMaxScale(_maxScale);
    _panZoom->setPannableSize(whole.width, whole.height);
    _panZoom->setPanBounds(view);
    _panZoom->setTouchArea(view);
    _panZoom->focusOn({whole.width / 2, whole.height / 2}, _minScale, false);
    _panZoom->setTouchEnabledWithSwallow(true, true);
    addChild(_panZoom, kMapZ);
    _map->setPosition(MapPoints::kMargin, MapPoints::kMargin);
    _panZoom->addChild(_map);
}

// Children of the same order are drawn as they were added, so this sequence is the stacking from
// bottom to top: the path lies between two sets of landmarks, covers hide both, and pins and signs
// lie above the border.
void MapScreen::_buildLayers() {
    const CCSize size = _map->getContentSize();
    const std::string city = std::to_string(_cityId);
    // For city 2 this is city_2/common/ui/city2_map_ui.plist. The landmarks are created after it,
    // when its frames are there.
    _landmarkSheet.emplace(FileUtils::resolveContentPath("city_" + city + "/common/ui/city" + city + "_map_ui.plist"));
    _panZoom->addChild(_groundLandmarks = MapLandmarks::create(_points, {"landmark_ground"}));
    _panZoom->addChild(_path = MapPath::create(_cityId, _points));
    _panZoom->addChild(_landmarks = MapLandmarks::create(_points, {"landmark", "path_mask"}));
    _coverLayer = addGroup(_panZoom);
    // Being 16 larger than the map and centred on it, the border stands out by 8 on each side.
    addPanel(_panZoom, "map_borders", {size.width + 16, size.height + 16},
             {size.width / 2 + MapPoints::kMargin, size.height / 2 + MapPoints::kMargin}, {17, 17, 2, 2})
        ->setHollow(true);

    _pinLayers.progress = addGroup(_panZoom);
    // A batch node draws its sprites together but takes only those of its own texture. Whatever
    // else belongs to a pin goes to the groups around it: progress below, counts, numbers, badges
    // and overlay above.
    _panZoom->addChild(_pinLayers.pins = CCSpriteBatchNode::create(utils::getPvrPath(kFolder + "map_ui_batch"), 512));
    _signLayer = addGroup(_panZoom);
    _pinLayers.counts = addGroup(_panZoom);
    _pinLayers.numbers = addGroup(_panZoom);
    _pinLayers.badges = addGroup(_panZoom);
    _pinLayers.overlay = addGroup(_panZoom);
}

// --- pins

// Cases whose coming is still to be played look locked until then.
void MapScreen::_buildPins() {
    const City& city = CurrentCity::getInstance()->getCity();
    for (auto* key : city.getCases()->allKeys()->as<CCInteger>()) {
        const Case* entry = city.getCase(key->getValue());
        const auto point = _points.getCase(entry->getCaseNumber());
        // A case without a point on the map gets no pin, so callers of _findPin() must be ready
        // for null.
        if (!point) continue;
        MapPinCase* pin = MapPinCase::create(this, _pinLayers, *point, entry->getId(), entry->getId() == _caseToReveal);
        _panZoom->addChild(pin);
        _casePins.push_back(pin);
        _pins.push_back(pin);
    }
    // These steps look up case pins or add to _pins, so they follow the loop.
    _buildWaitingCase();
    _buildPetShops();
    _buildAirports();
    _placeTeammates();
}

// While a case has ended and the next one has not begun, somebody stands in its place. When that is news, he comes with the car.
void MapScreen::_buildWaitingCase() {
    const Player* player = Player::getInstance();
    const int next = CurrentCity::getNextCaseId(player->getCurrentCase());
    MapPinCase* below = _findPin(next);
    // Nobody waits when the next case has no pin here or when no end time is set.
    if (!below || player->getEndCaseTime() <= 0) return;
    _waitingPin = MapPinKing::create(this, _pinLayers, below->getPoint(), next);
    _panZoom->addChild(_waitingPin);
    _pins.push_back(_waitingPin);
    // Just one of the two pins is visible. If the next case is about to be revealed, its own pin
    // stays in view and the waiting one is hidden at first; otherwise it is the other way round.
    _waitingPin->setVisible(next != _caseToReveal);
    below->setVisible(next == _caseToReveal);
}

void MapScreen::_buildPetShops() {
    for (const int shop : CurrentCity::getInstance()->getCity().getPetShops()) {
        const auto point = _points.getPetShop(shop);
        if (!point) continue;
        // Only the shop that is the news of this arrival is created as new; the others look as
        // usual.
        MapPinPet* pin = MapPinPet::create(this, _pinLayers, *point, shop, _arrival == Arrival::NewPetShop && shop == _petShopToReveal);
        _panZoom->addChild(pin);
        _petPins.push_back(pin);
        _pins.push_back(pin);
    }
}

void MapScreen::_buildAirports() {
    const auto build = [this](MapPinAirport::Kind kind, const std::optional<CCPoint>& point) -> MapPinAirport* {
        // A city may lack either airport; the member then stays null and has to be checked before
        // use.
        if (!point) return nullptr;
        MapPinAirport* pin = MapPinAirport::create(this, _pinLayers, *point, kind);
        _panZoom->addChild(pin);
        _pins.push_back(pin);
        return pin;
    };
    _startAirport = build(MapPinAirport::Start, _points.getStartAirport());
    _endAirport = build(MapPinAirport::End, _points.getEndAirport());
    // When the end of the city is itself the news, the airport stays hidden here although the city
    // is finished.
    if (_endAirport) _endAirport->setVisible(_cityFinished && _arrival != Arrival::CityEnd);
}

// Who has gone on to a later city stands at the last case of this one.
void MapScreen::_placeTeammates() {
    std::map<const MapPinCase*, std::vector<const Teammate*>> places;
    CCDictionary* teammates = FriendManager::getInstance()->getTeammatesDictionary();
    const int last = CurrentCity::getInstance()->getCity().getHighestAvailableCaseId();
    for (auto* key : teammates->allKeys()->as<CCString>()) {
        const auto* teammate = static_cast<Teammate*>(teammates->objectForKey(key->getCString()));
        const int caseId = teammate->getCurrentCase();
        // Teammates whose case has no pin here gather under the null key, and the loop below does
        // not show them. While city 2 is on screen, one who plays in city 3 is put at the last
        // available case of city 2.
        places[_findPin(CurrentCity::getCityIdOfCase(caseId) > _cityId ? last : caseId)].push_back(teammate);
    }
    // Pins without teammates are called too, with the empty list that the lookup creates.
    for (MapPinCase* pin : _casePins) pin->showTeammates(places[pin]);
    _teammatesShown = teammates->count();
}

// --- the way so far

MapPinCase* MapScreen::_findReachedPin() const {
    MapPinCase* reached = nullptr;
    for (MapPinCase* pin : _casePins) {
        // Locked pins do not count, so a case still to be revealed is not yet reached. The highest
        // number wins, whatever the order of the pins; null if all are locked.
        if (pin->getState() == MapPinCase::Locked) continue;
        if (!reached || pin->getCase()->getCaseNumber() > reached->getCase()->getCaseNumber()) reached = pin;
    }
    return reached;
}

int MapScreen::_findReachedDistrict() const {
    const MapPinCase* reached = _findReachedPin();
    // With no open case the first district still counts as reached.
    return reached ? reached->getCase()->getDistrictId() : 1;
}

void MapScreen::_buildPathAndSigns() {
    const MapPinCase* reached = _findReachedPin();
    _cover = MapDistrictCover::create(_cityId, _findReachedDistrict(), _map->getContentSize());
    _coverLayer->addChild(_cover);
    const int number = reached ? reached->getCase()->getCaseNumber() : 0;
    // With case 56 reached the path is shown up to 56, or up to 57 once the city is finished.
    // While the city's end is still to be played, the extra piece is held back.
    _path->showUpTo(_cityFinished && _arrival != Arrival::CityEnd ? number + 1 : number);  // behind the last case it leads out of the city
    if (_cityId != 1) return;                                                              // later cities have the names on their maps
    const int district = _findReachedDistrict();
    for (int id = 1; id <= CurrentCity::getInstance()->getCity().getDistrictCount(); ++id) {
        const auto point = _points.getDistrictName(id);
        if (!point) continue;
        MapDistrictNameSign* sign = MapDistrictNameSign::create(id, id <= district);
        sign->setPosition(*point);
        _signLayer->addChild(sign);
        _signs.push_back(sign);
    }
}

// In later cities covers hide them, in the first one they stand on its stripes.
void MapScreen::_hideClosedDistricts() {
    if (_cityId == 1) return;
    const int reached = _findReachedDistrict();
    for (MapPin* pin : _pins) {
        // Only hides and never shows, so a pin that its builder left hidden remains so. It must
        // run after all pins have been built, since they set their own visibility.
        if (pin->getDistrictId() > reached) pin->setVisible(false);
    }
}

void MapScreen::_buildArrow() {
    _arrow = addSprite(_pinLayers.overlay, "map_arrow_yellow", CCPointZero, 10);
    // The anchor is the middle of the lower edge, so the arrow stands on the point where it is
    // placed.
    _arrow->setAnchorPoint({0.5f, 0});
    _arrow->setVisible(false);
}

// --- around the map

void MapScreen::_buildCornerButtons() {
    const Player* player = Player::getInstance();
    // No airport button in the very first case, nor while the second is being revealed. The
    // exclusive cases depend on the same condition.
    if (_caseToReveal != 2 && player->getCurrentCase() > 1) {
        _cornerButtons.push_back(_airportButton = MapBtnAirport::create(this, &MapScreen::_onAirport));
        if (CurrentCity::hasNewPremiumCase(1)) {
            _cornerButtons.push_back(_exclusiveCasesButton = MapBtnExclusiveCases::create(this, &MapScreen::_onExclusiveCases));
        }
    }
    if (player->isFacebookConnected()) _cornerButtons.push_back(_inviteButton = MapBtnInviteFriends::create(this, &MapScreen::_onInviteFriends));
    // With a complete team the button is hidden rather than left out, so it can be shown again
    // without building it.
    if (_inviteButton) _inviteButton->setVisible(!FriendManager::getInstance()->isTeamComplete());
    for (MapAnimatedButton* button : _cornerButtons) {
        button->placeInCorner();
        _dock->addChild(button);
    }
}

// From afar they lie over a new city, each row before the one above.
void MapScreen::_buildClouds() {
    constexpr float kWidth = 300, kHeight = 200;
    const CCSize window = getWindowSize();
    _clouds = addGroup(this, CCPointZero, kCloudZ);
    // Starts at the top: a window 640 high has rows at 600, 400, 200 and 0. Lower rows are added
    // later and so cover the upper ones.
    for (float y = kHeight * std::floor(window.height / kHeight); y >= 0; y -= kHeight) {
        // One more column than the window needs, because each cloud is shifted left by up to 100.
        for (float x = 0; x < window.width + kWidth; x += kWidth) {
            const CCPoint place(x - utils::randomFloat(0, 100), y - utils::randomFloat(100, 150) + kHeight);
            CCSprite* cloud = addSprite(_clouds, "intro_new_city_cloud" + std::to_string(utils::randomInt(1, 2)), place);
            // At 600 to 650 by 380 to 470, a cloud is about twice its cell of 300 by 200, so
            // neighbours overlap and leave no gaps despite the random shifts.
            utils::scaleToSize(cloud, kWidth + utils::randomFloat(300, 350), kHeight + utils::randomFloat(180, 270));
            cloud->setFlipX(utils::randomInt(0, 1) == 1);
        }
    }
}

// A banner above the map, and a flag on each case for which it counts.
void MapScreen::_buildHappyHour() {
    // Comes first, so that an event which starts right now is already among the announced ones.
    HappyHourManager::getInstance()->startIfDue();
    const HappyHourInfo* event = HappyHourManager::getInstance()->getAnnounced();
    if (!event) return;
    _happyHour = MapHappyHourBanner::create(*event);
    _happyHour->setPosition(getWindowSize().width / 2, 320);
    addChild(_happyHour);
    for (MapPinCase* pin : _casePins) pin->refreshHappyHour();
}

}  // namespace vorlane
