#include "Screens/Map/MapScreen.h"

#include "App/VorlaneGame.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Player/Player.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/map/";
constexpr int kParts = 2;
constexpr float kOverlap = 1;
constexpr float kTopBarHeight = 104;

std::string getPart(int number) { return kFolder + "map_city1_part_" + std::to_string(number) + ".plist"; }

}  // namespace

MapScreen* MapScreen::create(int caseToReveal, bool newCity, int petShopToReveal, int cityToLoad) {
    auto* screen = new MapScreen;
    screen->autorelease();
    return screen->init() ? screen : nullptr;
}

MapScreen::~MapScreen() {
    for (int part = 1; part <= kParts; ++part) utils::unloadSpriteSheet(getPart(part));
}

bool MapScreen::init() {
    for (int part = 1; part <= kParts; ++part) utils::loadSpriteSheet(getPart(part));
    if (!Layer::init()) return false;
    _buildGround();
    _buildMap();
    // Whoever has come this far has left behind what the start does once for a new version.
    Player* player = Player::getInstance();
    if (player->isAppUpdated()) player->setLastAppVersion(platform::getAppVersion());
    PurchaseManager::getInstance()->deliverPendingPurchases();
    return true;
}

void MapScreen::_buildGround() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    CCSprite* ground = utils::createRepeatedSprite(kFolder + "map_bg", window.width, window.height, true);
    if (!ground) return;
    ground->setScale(1.3f);
    ground->setPosition(window.width / 2, window.height / 2);
    addChild(ground);
}

// As high as the window below the top bar at its smallest.
void MapScreen::_buildMap() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    _map = LayerPanZoom::create();
    addChild(_map);
    float width = 0, height = 1;
    for (int part = 1; part <= kParts; ++part) {
        CCSprite* half = AssetManager::getInstance()->createSprite("map_city1_" + std::to_string(part));
        if (!half) continue;
        half->setAnchorPoint(CCPointZero);
        half->setPositionX(width);
        _map->addChild(half);
        width += half->getContentSize().width - kOverlap;
        height = half->getContentSize().height;
    }
    const CCRect view(0, 0, window.width, window.height - kTopBarHeight);
    const float fit = view.size.height / height;
    _map->setPannableSize(width, height);
    _map->setMinScale(fit);
    _map->setMaxScale(fit * 2);
    _map->setPanBounds(view);
    _map->setTouchArea(view);
    _map->focusOn(CCPoint(width / 4, height / 2), fit, false);
    _map->setTouchEnabledWithSwallow(true, true);
}

void MapScreen::preloadSounds() {
    Layer::preloadSounds();
    VorlaneGame::getInstance()->refreshTopBar(true);
}

}  // namespace vorlane
