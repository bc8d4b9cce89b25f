#pragma once

#include <optional>
#include <vector>

#include "Content/CaseDownloadManager.h"
#include "Content/CaseUpdateManager.h"
#include "Content/CityDownloadManager.h"
#include "Popup/Popup.h"
#include "Screens/Map/MapDistrictCover.h"
#include "Screens/Map/MapPin.h"
#include "Screens/Map/MapPoints.h"
#include "Widget/LayerPanZoom.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Case;
class Map;
class MapAnimatedButton;
class MapCasePreview;
class MapDistrictNameSign;
class MapFriendsColumn;
class MapHappyHourBanner;
class MapPath;
class MapPinAirport;
class MapPinCase;
class MapPinKing;

// The hub of the game: the map of a city, which is moved and zoomed by finger, with a pin for every case, and the buttons around it. Builds
// itself when it is shown, and plays what has just happened: a case that became playable, or the arrival in a new city.
class MapScreen : public Layer,
                  public PopupDelegate,
                  public CaseDownloadManagerDelegate,
                  public CaseUpdateManagerDelegate,
                  public CityDownloadManagerDelegate,
                  public MapDistrictCoverDelegate {
public:
    // What has just happened: a case that became playable, the arrival in a new city; -1 where nothing has. A city to load replaces the
    // present one.
    static MapScreen* create(int caseToReveal = -1, bool newCity = false, int petShopToReveal = -1, int cityToLoad = -1);
    ~MapScreen() override;
    void preloadSounds() override;
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;

    // --- from pins, the preview and popups
    void showCasePreview(MapPinCase* pin);
    void openCase(Case* chosen);
    void startCaseDownload(Case* wanted);
    void openTravel(int cityId);
    void goToNextCase();
    void collapseThumbs();

    // --- touches that the map below gets too
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;
    CCWheelUse getWheelUse() const override { return CCWheelUse::Takes; }  // closes the preview when the map below it moves

    // --- news
    void popupDidClose(Popup* popup) override;
    void onCaseDownloadProgress(int caseId, bool isEstimate, float percent) override;
    void onCaseDownloadFinished(int caseId, DownloadState state) override;
    void onCaseDeleted(int caseId) override { _refreshCase(caseId); }
    void onCaseUpdateInstalled(int caseId, bool success) override;
    void onCityDownloadProgress(int cityId, bool isEstimate, float percent) override;
    void onCityDownloadFinished(int cityId, DownloadState state) override;
    void onCoverUnlocked() override;

private:
    enum { kNewDistrictPopup = 1, kAirportPopup = 6 };  // tags

    MapScreen(int caseToReveal, bool newCity, int cityToLoad);

    // --- building (MapScreenBuild.cpp)
    void _updatePlayer();
    void _buildGround();
    void _buildMap();
    void _buildLayers();
    void _buildPins();
    void _buildWaitingCase();
    void _buildPetShops();
    void _buildAirports();
    void _placeTeammates();
    void _buildPathAndSigns();
    void _buildArrow();
    void _buildDock();
    void _buildLuckButtons();
    void _buildAirportButton();
    void _refreshBadges();  // what is new behind the buttons of the dock
    void _buildHappyHourBanner();
    void _updateHappyHour();

    // --- arriving (MapScreenArrival.cpp)
    void _focus();
    void _focusBetween(const CCPoint& from, const CCPoint& to, bool animated);
    void _arrive();
    void _startReveal();
    void _enterDistrict();
    void _driveToCase();
    void _onCarArrived();
    void _endReveal();
    void _welcomeBack();
    void _offerDailySpin();
    void _offerAtLaunch();
    void _offerFriends();
    void _offerDownloads();
    void _highlight(MapPinCase* pin);

    MapPinCase* _findPin(int caseId) const;
    MapPinCase* _findReachedPin() const;  // of the highest case that has begun
    int _findReachedDistrict() const;
    bool _isInCity(int caseId) const;
    void _setInteractionLocked(bool locked);
    void _setMapMovable(bool movable);
    void _closePreview();
    void _refreshCase(int caseId);
    void _onZoomChanged(float zoom, float duration);
    void _onFoodShop(CCObject* sender, unsigned event);
    void _onCoinShop(CCObject* sender, unsigned event);
    void _onAvatarShop(CCObject* sender, unsigned event);
    void _onTrophies(CCObject* sender, unsigned event);
    void _onStickers(CCObject* sender, unsigned event);
    void _openPopup(Popup* popup);
    void _onDailySpin(CCObject* sender, unsigned event);
    void _onPetHouse(CCObject* sender, unsigned event);
    void _onLuckyCards(CCObject* sender, unsigned event);
    void _onAirport(CCObject* sender, unsigned event);

    int _caseToReveal;
    const bool _newCity;
    const int _cityToLoad;
    int _cityId = 1;
    bool _cityFinished = false;
    MapPoints _points;
    std::optional<LoadedSheet> _sheet, _pinSheet;  // from when it is shown
    float _minScale = 1, _maxScale = 2, _zoom = -1;

    // --- nodes of the map, from below
    LayerPanZoom* _panZoom = nullptr;
    Map* _map = nullptr;
    MapPath* _path = nullptr;
    CCNode* _coverLayer = nullptr;
    MapDistrictCover* _cover = nullptr;
    MapPinLayers _pinLayers{};
    CCNode* _signLayer = nullptr;
    CCSprite* _arrow = nullptr;

    std::vector<MapPin*> _pins;  // in the order in which they are asked for touches
    std::vector<MapPinCase*> _casePins;
    std::vector<MapPinAirport*> _airportPins;
    MapPinKing* _waitingPin = nullptr;
    std::vector<MapDistrictNameSign*> _signs;

    // --- above the map
    CCNode* _dock = nullptr;
    std::vector<ControlButton*> _dockButtons;
    ControlButton *_trophyButton = nullptr, *_stickersButton = nullptr, *_avatarShopButton = nullptr;
    std::vector<CCNode*> _badges;
    MapAnimatedButton* _airportButton = nullptr;
    MapHappyHourBanner* _happyHour = nullptr;  // while one runs
    MapFriendsColumn* _friendsColumn = nullptr;
    MapCasePreview* _preview = nullptr;
    bool _previewOpen = false, _touchBeganInPreview = false;

    MapPin* _pressedPin = nullptr;
    bool _locked = false;
    unsigned _driveSound = 0;
};

}  // namespace vorlane
