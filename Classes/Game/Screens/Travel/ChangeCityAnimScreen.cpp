/*
 * Shows the journey between two cities and then loads the new one. build() chooses between the
 * film of the travel through time and a flight put together from sky, clouds and plane; missing
 * art is left out and the ground colour shows instead. The pictures don't wait for the curtain,
 * but update() starts the clock for _arrive() when it has gone. The old city stays current until
 * _arrive(), which loads the target and opens its map behind a new curtain.
 */
#include "Screens/Travel/ChangeCityAnimScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Screens/Map/MapScreen.h"
#include "Sound/SoundManager.h"
#include "TopBar/StarCounter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

const std::string kEngineSound = "map/mm_plane_engine";
constexpr int kCityInThePast = 4;
constexpr float kFlightTime = 2.5f, kArrivalTime = 1.95f;
constexpr float kFilmHeight = 405;  // of the travel through time
const ccColor4B kGround = {35, 44, 76, 255};

CCNode* createFilm(const std::string& path) {
    // Null for a missing file as well as for a film that can't be loaded; callers then add
    // nothing.
    GAFAsset* film = path.empty() ? nullptr : GAFAsset::create(path);
    return film ? film->createObjectAndRun(false) : nullptr;
}

// Fast to the middle of the window, a moment there, and away.
CCAction* createPlaneAction(CCActionInterval* coming, CCActionInterval* leaving) {
    // Position and scale both run through this with the same times, 1.2 + 0.1 + 1.3 s, so the
    // plane is largest while it pauses.
    return CCSequence::create(CCEaseSineOut::create(coming), CCDelayTime::create(0.1f), CCEaseIn::create(leaving, 2));
}

}  // namespace

ChangeCityAnimScreen* ChangeCityAnimScreen::create(int targetCity) {
    auto* screen = autoreleased(new ChangeCityAnimScreen(targetCity));
    return screen->init() ? screen : nullptr;
}

ChangeCityAnimScreen::ChangeCityAnimScreen(int targetCity)
    : Layer("ChangeCityAnimScreen"), _fromCity(CurrentCity::getInstance()->getCityId()), _targetCity(targetCity) {}

std::vector<std::string> ChangeCityAnimScreen::getSoundEffects() { return {kEngineSound}; }

// --- building

void ChangeCityAnimScreen::build() {
    VorlaneGame::getInstance()->refreshTopBar(false);
    addChild(CCLayerColor::create(kGround, getWindowSize().width, getWindowSize().height));
    if (_fromCity == kCityInThePast || _targetCity == kCityInThePast) _buildTimeTravel();
    else _buildFlight();
}

// The later city brings the pictures: the first one has none.
std::string ChangeCityAnimScreen::_getFile(const std::string& name) const {
    const bool isThroughTime = _fromCity == kCityInThePast || _targetCity == kCityInThePast;
    // Both directions share their art: from 1 to 3 and from 3 to 1 the files come from city_3.
    // Once the fourth city is at either end, its folder is used, even if the other number is
    // higher.
    const int city = isThroughTime ? kCityInThePast : std::max(_fromCity, _targetCity);
    return FileUtils::resolveContentPath("city_" + std::to_string(city) + "/common/" + name);
}

void ChangeCityAnimScreen::_buildTimeTravel() {
    CCNode* film = createFilm(_getFile("timetravel_anim.gaf"));
    if (!film) return;
    // The film is fitted by height: a window 1536 high gives a scale of about 3.8.
    film->setScale(getWindowSize().height / kFilmHeight);
    film->setPosition(getWindowSize().width / 2 - 1400, getWindowSize().height);
    addChild(film);
}

void ChangeCityAnimScreen::_buildFlight() {
    const CCPoint middle(getWindowSize().width / 2, getWindowSize().height / 2);
    _addSky();
    _addCloud(2.5f, middle + CCPoint(500, 300), -1000);
    _addPlane();
    // Added after the plane, so it passes in front of it. It covers 3500 in the time the cloud
    // behind takes for 1000, which makes it look nearer.
    _addCloud(2, middle + CCPoint(2000, -200), -3500);
    SoundManager::getInstance()->playEffectWithParams(kEngineSound, false, 1, 0, 0.3f);
}

void ChangeCityAnimScreen::_addSky() {
    const std::string path = _getFile("plane_anim_sky.jpg");
    CCSprite* sky = path.empty() ? nullptr : CCSprite::create(path);
    if (!sky) return;
    const CCSize window = getWindowSize(), size = sky->getContentSize();
    // The sky fills the height and is at least 100 wider than the window, so that there is
    // something to slide. In a window of 2048 by 1536, art of 1024 by 512 becomes 3072 wide and
    // slides by 1024; art of 512 by 512 is stretched from 1536 to 2148 and slides by 100.
    const float scale = window.height / size.height, width = std::max(size.width * scale, window.width + 100);
    sky->setScaleX(width / size.width);
    sky->setScaleY(scale);
    sky->setAnchorPoint({0, 0.5f});
    sky->setPosition(0, window.height / 2);
    // Ends with the right edge of the sky on the right edge of the window, so no gap opens.
    sky->runAction(CCMoveBy::create(kFlightTime, CCPoint(window.width - width, 0)));
    addChild(sky);
}

void ChangeCityAnimScreen::_addCloud(float scale, const CCPoint& place, float way) {
    const std::string path = _getFile("plane_anim_cloud.png");
    CCSprite* cloud = path.empty() ? nullptr : CCSprite::create(path);
    if (!cloud) return;
    cloud->setScale(scale);
    cloud->setPosition(place);
    cloud->runAction(CCMoveBy::create(kFlightTime, CCPoint(way, 0)));
    addChild(cloud);
}

void ChangeCityAnimScreen::_addPlane() {
    CCNode* plane = createFilm(_getFile("plane_anim.gaf"));
    if (!plane) return;
    // From 500 left of the middle the plane comes to 100 right of it, pauses, and leaves for 700
    // right.
    plane->setPosition(getWindowSize().width / 2 - 500, getWindowSize().height / 2);
    plane->runAction(createPlaneAction(CCMoveBy::create(1.2f, CCPoint(600, 0)), CCMoveBy::create(1.3f, CCPoint(600, 0))));
    plane->runAction(createPlaneAction(CCScaleTo::create(1.2f, 2.5f), CCScaleTo::create(1.3f, 1)));
    addChild(plane);
}

// --- the flight: it ends some time after the curtain has gone

void ChangeCityAnimScreen::update(float dt) {
    if (_started || VorlaneGame::getInstance()->getTransitionScreen()) return;
    // Keeps later frames from setting the timer again, so _arrive() runs once.
    _started = true;
    utils::callAfterDelay(this, &ChangeCityAnimScreen::_arrive, kArrivalTime);
}

void ChangeCityAnimScreen::_arrive() {
    VorlaneGame* game = VorlaneGame::getInstance();
    // Has to come first: the map screen is created without a city number, so the new city must be
    // current by then.
    CurrentCity::getInstance()->loadCity(_targetCity);
    game->rebuildTopBar();
    if (StarCounter* stars = game->getStarCounter()) stars->build();
    TransitionScreen* curtain = TransitionScreen::create(false, true);
    curtain->showWaitText();
    game->setTransitionScreen(curtain);
    game->switchLayer(MapScreen::create(), true, false);
}

}  // namespace vorlane
