#pragma once

#include <deque>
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
class MapDock;
class MapHappyHourBanner;
class MapLandmarks;
class MapPath;
class MapPinAirport;
class MapPinCase;
class MapPinKing;
class MapPinPet;
class MapSeasonalEvent;

// The hub of the game: the map of a city, which is moved and zoomed by finger, with a pin for every case, and the buttons around it. Builds
// itself when it is shown, and plays what has just happened: a case that became playable, a pet shop that opened, the end of a city, the
// arrival in a new one.
class MapScreen : public Layer,
                  public PopupDelegate,
                  public CaseDownloadManagerDelegate,
                  public CaseUpdateManagerDelegate,
                  public CityDownloadManagerDelegate,
                  public MapDistrictCoverDelegate {
public:
    // What has just happened: a case that became playable, the end of the city, a pet shop that opened; -1 where nothing has. A city to load
    // replaces the present one.
    static MapScreen* create(int caseToReveal = -1, bool cityEnded = false, int petShopToReveal = -1, int cityToLoad = -1);
    ~MapScreen() override;
    void build() override;
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    void visit() override;
    Layer* createAgain() override;
    bool goBack() override;
    bool mayBeInterrupted() const override { return !_locked; }

    // --- from pins, buttons, the preview and popups
    void openPopup(Popup* popup);  // the map hears of its end
    void showCasePreview(MapPinCase* pin);
    void openCase(Case* chosen);
    void startCaseDownload(Case* wanted);
    void onPetShopPinTapped(MapPinPet* pin);
    void openTravel(int cityId);  // from the airport that leads there
    void showChangeCityPopup();
    void openStickers();
    void goToNextCase();
    void collapseThumbs();
    bool isBelowPreview(CCTouch* touch) const;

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
    bool requestCityDownload(int cityId) override;
    void onCityDownloadProgress(int cityId, bool isEstimate, float percent) override;
    void onCityDownloadFinished(int cityId, DownloadState state) override;
    void onCoverUnlocked() override;

private:
    enum { kNewDistrictPopup = 1, kPetShopPopup = 2, kAirportPopup = 6, kExclusiveCasesPopup = 8 };  // tags
    enum { kGroundZ = -3, kMapZ = -2, kCloudZ = -1 };
    enum class Arrival { Ordinary, NewCase, NewPetShop, CityEnd, NewCity };
    using Step = void (MapScreen::*)();

    MapScreen(int caseToReveal, bool cityEnded, int petShopToReveal, int cityToLoad);

    // --- building (MapScreenBuild.cpp)
    void _updatePlayer();
    Arrival _findArrival() const;
    void _buildGround();
    void _buildMap();
    void _buildLayers();
    void _buildPins();
    void _buildWaitingCase();
    void _buildPetShops();
    void _buildAirports();
    void _placeTeammates();
    void _buildPathAndSigns();
    void _hideClosedDistricts();
    void _buildArrow();
    void _buildCornerButtons();
    void _buildHappyHour();
    void _buildClouds();

    // --- arriving (MapScreenArrival.cpp)
    void _focus();
    void _focusBetween(const CCPoint& from, const CCPoint& to, bool animated);
    MapPin* _findPlayablePin() const;
    void _highlight(MapPin* pin);  // null: none
    void _arrive();
    void _leaveDamagedCity();

    // What an arrival plays, one step after the other. Each step ends with _next, also where its art is missing.
    void _play(const std::deque<Step>& steps);
    void _next();
    void _nextAfter(float seconds);
    void _endArrival();
    void _pause() { _nextAfter(0.7f); }
    void _partClouds();
    void _showWay();
    void _uncoverDistrict();
    void _driveToCase();
    void _driveToAirport();
    void _drive(int way);
    void _onCarArrived();
    void _showNewCase();
    void _showAirport();
    void _popUp(MapPin* pin);
    void _goToPetShop();
    void _openPetShop();

    // --- an ordinary arrival
    void _welcomeBack();
    void _offerDailySpin();
    void _offerAtLaunch();
    void _offerFriends();
    bool _offerNextCity();
    void _offerExclusiveCase();

    MapPinCase* _findPin(int caseId) const;
    MapPinPet* _findPetShop(int shopId) const;
    MapPinCase* _findReachedPin() const;  // of the highest case that has begun
    int _findReachedDistrict() const;
    void _setInteractionLocked(bool locked);
    void _setMapMovable(bool movable);
    void _closePreview();
    void _refreshCase(int caseId);
    void _refreshAirports();
    static bool _canDownload();  // else says why not
    void _offerCity(int cityId);
    void _refresh(float dt);  // what waits for the player, once a second
    void _onZoomChanged(float zoom, float duration);
    void _onAirport();
    void _onInviteFriends();
    void _onExclusiveCases();

    int _caseToReveal, _petShopToReveal;
    const bool _cityEnded;
    const int _cityToLoad;
    int _cityId = 1;
    Arrival _arrival = Arrival::Ordinary;
    bool _hasArrived = false;      // the curtain has gone
    bool _cityFinished = false;    // the player has gone on to the next one
    int _teammatesShown = 0;       // the others came later
    std::optional<CCPoint> _view;  // the point of the map in the middle, where it is given
    int _caseToPreview = -1;
    MapPoints _points;
    std::optional<LoadedSheet> _sheet, _pinSheet, _landmarkSheet;  // from when it is shown
    float _minScale = 1, _maxScale = 2, _zoom = -1;

    // --- nodes of the map, from below
    LayerPanZoom* _panZoom = nullptr;
    CCSprite* _ground = nullptr;  // around the map
    Map* _map = nullptr;
    MapLandmarks *_groundLandmarks = nullptr, *_landmarks = nullptr;  // below the way and above it
    MapPath* _path = nullptr;
    CCNode* _coverLayer = nullptr;
    MapDistrictCover* _cover = nullptr;
    MapPinLayers _pinLayers{};
    CCNode* _signLayer = nullptr;
    CCSprite* _arrow = nullptr;  // above the highlighted pin
    CCNode* _clouds = nullptr;   // over a new city

    std::vector<MapPin*> _pins;  // in the order in which they are asked for touches
    std::vector<MapPinCase*> _casePins;
    std::vector<MapPinPet*> _petPins;
    MapPinAirport *_startAirport = nullptr, *_endAirport = nullptr;
    MapPinKing* _waitingPin = nullptr;
    std::vector<MapDistrictNameSign*> _signs;

    // --- above the map
    MapDock* _dock = nullptr;
    std::vector<MapAnimatedButton*> _cornerButtons;
    MapAnimatedButton* _inviteButton = nullptr;          // one of them, seen while the team isn't complete
    MapAnimatedButton* _airportButton = nullptr;         // another one, once there is somewhere to go
    MapAnimatedButton* _exclusiveCasesButton = nullptr;  // another one, while there are special cases
    MapHappyHourBanner* _happyHour = nullptr;            // while one runs
    MapSeasonalEvent* _season = nullptr;                 // in some seasons
    MapCasePreview* _preview = nullptr;
    bool _previewOpen = false, _touchBeganInPreview = false;

    MapPin *_pressedPin = nullptr, *_highlightedPin = nullptr;
    bool _locked = false;
    std::deque<Step> _steps;  // still to be played
    unsigned _driveSound = 0;
};

}  // namespace vorlane
