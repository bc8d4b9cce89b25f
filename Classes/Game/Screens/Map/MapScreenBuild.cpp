// How the map is put together, when the game shows it.

#include <algorithm>
#include <string_view>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Screens/Map/Map.h"
#include "Screens/Map/MapAnimatedButton.h"
#include "Screens/Map/MapCasePreview.h"
#include "Screens/Map/MapDistrictNameSign.h"
#include "Screens/Map/MapFriendsColumn.h"
#include "Screens/Map/MapHappyHourBanner.h"
#include "Screens/Map/MapPath.h"
#include "Screens/Map/MapPinAirport.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPinKing.h"
#include "Screens/Map/MapPinPet.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/Map/mapBadge.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/map/";
constexpr int kCityAsAWhole = 6;  // which is seen whole at the smallest zoom
constexpr float kVisibleHeight = 1540;
constexpr float kDockStep = 190, kDockHeight = 114;

// What lies around the map; a later city may bring its own.
std::string findGround() {
    const std::string own = FileUtils::resolveContentPath(CurrentCity::getInstance()->getCityFolder() + "/common/ui/" + utils::getPvrPath("map_bg"));
    return own.empty() ? kFolder + "map_bg" : own.substr(0, own.size() - utils::getPvrExtension().size());
}

}  // namespace

MapScreen::MapScreen(int caseToReveal, bool newCity, int cityToLoad)
    : Layer("MapScreen"), _caseToReveal(caseToReveal), _newCity(newCity), _cityToLoad(cityToLoad) {}

MapScreen* MapScreen::create(int caseToReveal, bool newCity, int petShopToReveal, int cityToLoad) {
    auto* screen = autoreleased(new MapScreen(caseToReveal, newCity, cityToLoad));
    return screen->init() ? screen : nullptr;
}

MapScreen::~MapScreen() {
    CaseDownloadManager::getInstance()->removeDelegate(this);
    CaseUpdateManager::getInstance()->removeDelegate(this);
    CityDownloadManager::getInstance()->removeDelegate(this);
    if (!_panZoom) return;  // never shown
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setInteractionBlocked(false);
}

void MapScreen::preloadSounds() {
    Layer::preloadSounds();
    CurrentCity* city = CurrentCity::getInstance();
    if (_cityToLoad > 0) city->loadCity(_cityToLoad);
    _cityId = city->getCityId();
    if (_caseToReveal < 2 || _caseToReveal > city->getCity().getHighestCaseId()) _caseToReveal = -1;
    _updatePlayer();
    CaseUpdateManager::getInstance()->resumeUpdates();
    VorlaneGame::getInstance()->refreshTopBar(true);
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setSettingsButtonVisible(true);

    _sheet.emplace(kFolder + "map_ui.plist");
    _pinSheet.emplace(kFolder + "map_ui_batch.plist");
    _buildGround();
    _buildMap();
    _buildLayers();
    _buildPins();
    _buildPathAndSigns();
    _buildArrow();
    _buildDock();
    _buildLuckButtons();
    _buildAirportButton();
    _buildHappyHourBanner();
    addChild(_friendsColumn = MapFriendsColumn::create(this));
    _preview = MapCasePreview::create(this);
    _preview->setVisible(false);
    addChild(_preview);

    CaseDownloadManager::getInstance()->addDelegate(this);
    CaseUpdateManager::getInstance()->addDelegate(this);
    CityDownloadManager::getInstance()->addDelegate(this);
    PurchaseManager::getInstance()->deliverPendingPurchases();
    SyncManager::getInstance()->consumeReward();
    SyncManager::getInstance()->flush(VorlaneGame::getInstance());
    setTouchEnabled(true);
    _focus();
    update(0);
    _arrive();
}

// Whoever has come this far has also left behind what the start does once for a new version.
void MapScreen::_updatePlayer() {
    Player* player = Player::getInstance();
    player->ensureCurrentCaseStarted();
    player->ensureEndCaseTime();
    if (player->updateCurrentCaseForCity(_cityId)) player->newCityId = 0;
    player->clearFinishedReplayingCases();
    const bool endedNow = player->startNextCityIfCityEnded();
    _cityFinished = endedNow || player->getCurrentCase() > CurrentCity::getInstance()->getCity().getHighestCaseId();
    if (player->isAppUpdated()) player->setLastAppVersion(platform::getAppVersion());
}

void MapScreen::_buildGround() {
    const CCSize window = getWindowSize();
    CCSprite* ground = utils::createRepeatedSprite(findGround(), window.width, window.height, true);
    if (!ground) return;
    ground->setScale(1.3f);
    ground->setPosition(window.width / 2, window.height / 2);
    addChild(ground);
}

void MapScreen::_buildMap() {
    _map = Map::create(_cityId);
    const CCSize size = _map->getContentSize(), whole(size.width + 2 * MapPoints::kMargin, size.height + 2 * MapPoints::kMargin);
    const CCRect view(0, 0, getWindowSize().width, getWindowSize().height - UITopBar::kHeight);
    _minScale = view.size.height / kVisibleHeight;
    if (_cityId == kCityAsAWhole) _minScale = std::min(view.size.width / whole.width, view.size.height / whole.height);
    _maxScale = 2.3f;
    _points.load(_cityId, size.height);

    _panZoom = LayerPanZoom::create();
    _panZoom->setMinScale(_minScale);
    _panZoom->setMaxScale(_maxScale);
    _panZoom->setPannableSize(whole.width, whole.height);
    _panZoom->setPanBounds(view);
    _panZoom->setTouchArea(view);
    _panZoom->focusOn({whole.width / 2, whole.height / 2}, _minScale, false);
    _panZoom->setTouchEnabledWithSwallow(true, true);
    addChild(_panZoom);
    _map->setPosition(MapPoints::kMargin, MapPoints::kMargin);
    _panZoom->addChild(_map);
}

void MapScreen::_buildLayers() {
    const CCSize size = _map->getContentSize();
    _panZoom->addChild(_path = MapPath::create(_cityId, _points));
    _coverLayer = addGroup(_panZoom);
    addPanel(_panZoom, "map_borders", {size.width + 16, size.height + 16},
             {size.width / 2 + MapPoints::kMargin, size.height / 2 + MapPoints::kMargin}, {17, 17, 2, 2});

    _pinLayers.progress = addGroup(_panZoom);
    _panZoom->addChild(_pinLayers.pins = CCSpriteBatchNode::create(utils::getPvrPath(kFolder + "map_ui_batch"), 512));
    _signLayer = addGroup(_panZoom);
    _pinLayers.starTexts = addGroup(_panZoom);
    _pinLayers.numbers = addGroup(_panZoom);
    _pinLayers.overlay = addGroup(_panZoom);
}

// --- pins

// Cases whose coming is still to be played look locked until then.
void MapScreen::_buildPins() {
    const City& city = CurrentCity::getInstance()->getCity();
    for (auto* key : city.getCases()->allKeys()->as<CCInteger>()) {
        const Case* entry = city.getCase(key->getValue());
        const auto point = _points.getCase(entry->getCaseNumber());
        if (!point) continue;
        MapPinCase* pin = MapPinCase::create(this, _pinLayers, *point, entry->getId(), entry->getId() == _caseToReveal);
        _panZoom->addChild(pin);
        _casePins.push_back(pin);
        _pins.push_back(pin);
    }
    _buildWaitingCase();
    _buildPetShops();
    _buildAirports();
    _placeTeammates();
}

// While a case has ended and the next one has not begun, somebody stands in its place.
void MapScreen::_buildWaitingCase() {
    const Player* player = Player::getInstance();
    const int next = CurrentCity::getNextCaseId(player->getCurrentCase());
    MapPinCase* below = _findPin(next);
    if (!below || _caseToReveal > 0 || player->getEndCaseTime() <= 0) return;
    _waitingPin = MapPinKing::create(this, _pinLayers, below->getPoint(), next);
    _panZoom->addChild(_waitingPin);
    _pins.push_back(_waitingPin);
    below->setVisible(false);
}

void MapScreen::_buildPetShops() {
    CCDictionary* medalsNeeded = FlashVars::getRuleDictionary("pet_shops");
    for (const int shop : CurrentCity::getInstance()->getCity().getPetShops()) {
        const auto point = _points.getPetShop(shop);
        if (!point) continue;
        MapPinPet* pin = MapPinPet::create(this, _pinLayers, *point, shop, utils::getIntForKey(medalsNeeded, std::to_string(shop)));
        _panZoom->addChild(pin);
        _pins.push_back(pin);
    }
}

void MapScreen::_buildAirports() {
    for (const auto kind : {MapPinAirport::Start, MapPinAirport::End}) {
        const auto point = kind == MapPinAirport::Start ? _points.getStartAirport() : _points.getEndAirport();
        if (!point) continue;
        MapPinAirport* pin = MapPinAirport::create(this, _pinLayers, *point, kind);
        pin->setVisible(kind == MapPinAirport::Start || (_cityFinished && !_newCity));
        _panZoom->addChild(pin);
        _airportPins.push_back(pin);
        _pins.push_back(pin);
    }
}

// Who has gone on to a later city stands at the last case of this one.
void MapScreen::_placeTeammates() {
    CCDictionary* teammates = FriendManager::getInstance()->getTeammatesDictionary();
    const int last = CurrentCity::getInstance()->getCity().getHighestAvailableCaseId();
    for (auto* key : teammates->allKeys()->as<CCString>()) {
        auto* teammate = static_cast<Teammate*>(teammates->objectForKey(key->getCString()));
        const int caseId = teammate->getCurrentCase();
        MapPinCase* pin = _findPin(CurrentCity::getCityIdOfCase(caseId) > _cityId ? last : caseId);
        if (pin) pin->addTeammate(teammate);
    }
    for (MapPinCase* pin : _casePins) pin->buildTeammateThumbs();
}

// --- the way so far

MapPinCase* MapScreen::_findReachedPin() const {
    MapPinCase* reached = nullptr;
    for (MapPinCase* pin : _casePins) {
        if (pin->getState() == MapPinCase::Locked) continue;
        if (!reached || pin->getCase()->getCaseNumber() > reached->getCase()->getCaseNumber()) reached = pin;
    }
    return reached;
}

int MapScreen::_findReachedDistrict() const {
    const MapPinCase* reached = _findReachedPin();
    return reached ? reached->getCase()->getDistrictId() : 1;
}

void MapScreen::_buildPathAndSigns() {
    const MapPinCase* reached = _findReachedPin();
    _cover = MapDistrictCover::create(_cityId, _findReachedDistrict(), _map->getContentSize());
    _coverLayer->addChild(_cover);
    const int number = reached && !_newCity ? reached->getCase()->getCaseNumber() : 0;
    _path->showUpTo(_cityFinished && !_newCity ? number + 1 : number);  // behind the last case it leads out of the city
    if (_cityId != 1) return;  // later cities have the names on their maps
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

void MapScreen::_buildArrow() {
    _arrow = addSprite(_pinLayers.overlay, "map_arrow_yellow", CCPointZero, 10);
    _arrow->setAnchorPoint({0.5f, 0});
    _arrow->setVisible(false);
}

// --- around the map

void MapScreen::_buildDock() {
    const struct {
        const char* frame;
        CCControlSelector action;
    } buttons[] = {
        {"map_btn_foodshop", &MapScreen::_onFoodShop},
        {"map_btn_coinshop", &MapScreen::_onCoinShop},
        {"map_btn_avatarshop", &MapScreen::_onAvatarShop},
        {"map_btn_pethouse", &MapScreen::_onPetHouse},
        {"map_btn_trophies", &MapScreen::_onTrophies},
        {"map_btn_stickers", &MapScreen::_onStickers},
    };
    const float count = std::size(buttons), middle = getWindowSize().width / 2;
    _dock = addPanel(this, "map_dock_bottom", {kDockStep * count + 100, kDockHeight}, {middle, kDockHeight / 2});
    float x = middle - kDockStep * (count - 1) / 2;
    for (const auto& button : buttons) {
        addSprite(this, "map_btn_bottom_shadow", {x, 42});
        ControlButton* control = ControlButton::createWithFrame(button.frame, this, button.action);
        control->setPressZoom(true);
        control->setPosition(x, 122);
        addChild(control);
        _dockButtons.push_back(control);
        if (std::string_view(button.frame) == "map_btn_trophies") _trophyButton = control;
        if (std::string_view(button.frame) == "map_btn_stickers") _stickersButton = control;
        if (std::string_view(button.frame) == "map_btn_avatarshop") _avatarShopButton = control;
        x += kDockStep;
    }
    _refreshBadges();
}

// The lower half of the column at the left edge.
void MapScreen::_buildLuckButtons() {
    constexpr float kLeft = 100, kHighest = -150, kStep = 185;
    float y = getWindowSize().height / 2 + kHighest;
    for (const auto& [frame, action] : {std::pair("map_btn_dailyspin", CCControlSelector(&MapScreen::_onDailySpin)),
                                        std::pair("map_btn_cards", CCControlSelector(&MapScreen::_onLuckyCards))}) {
        ControlButton* button = ControlButton::createWithFrame(frame, this, action);
        button->setPressZoom(true);
        button->setPosition(platform::getSafeAreaInsets().left + kLeft, y);
        addChild(button);
        _dockButtons.push_back(button);
        y -= kStep;
    }
}

void MapScreen::_refreshBadges() {
    for (CCNode* badge : _badges) badge->removeFromParent();
    _badges.clear();
    const auto add = [this](ControlButton* button, int count) {
        if (CCNode* badge = addMapBadge(button, count)) _badges.push_back(badge);
    };
    add(_trophyButton, Player::getInstance()->getNewTrophiesCount());
    add(_avatarShopButton, Player::getInstance()->getNewItemsCount());
    const StickerCollection* stickers = StickerCollection::getInstance();
    if (stickers->isUnlocked()) add(_stickersButton, stickers->getPackCount() + Player::getInstance()->getNewStickersCount());
}

// Not while a new case is presented.
void MapScreen::_buildHappyHourBanner() {
    HappyHourManager::getInstance()->startIfDue();
    const HappyHourInfo* event = HappyHourManager::getInstance()->getRunning();
    if (!event || _caseToReveal > 0 || _newCity) return;
    _happyHour = MapHappyHourBanner::create(*event);
    _happyHour->setPosition(getWindowSize().width / 2, 320);
    addChild(_happyHour);
}

void MapScreen::_buildAirportButton() {
    if (_caseToReveal == 2 || Player::getInstance()->getCurrentCase() <= CurrentCity::getFirstCaseIdOfCity(_cityId)) return;
    _airportButton = MapBtnAirport::create(this, &MapScreen::_onAirport);
    const CCSize size = _airportButton->getContentSize();
    _airportButton->setPosition(getWindowSize().width - size.width / 2, size.height / 2);
    addChild(_airportButton);
}

}  // namespace vorlane
