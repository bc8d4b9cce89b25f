/*
 * Holds the game's one scene: the current screen, the layers above it, and the curtain that hides
 * a change of screens. The goTo methods prepare a city, a curtain and a screen, then call
 * switchLayer(), which keeps the screen as _pendingScreen. With a curtain ready, it closes first,
 * onTransitionClosed swaps the screens behind it and opens it again, and onTransitionOpened
 * removes it; with none, or one already on the scene, an animated switch swaps at once.
 * _pendingScreen and _transitionScreen together tell which stage a change is in, and touches and
 * news depend on them.
 */
#include "App/VorlaneGame.h"

#include <algorithm>

#include "App/GameCaseView.h"
#include "App/LoadingScreen.h"
#include "App/SettingsPopup.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/CaseDownloadManager.h"
#include "Content/CaseUpdateManager.h"
#include "Content/CitiesStatus.h"
#include "Content/CityDownloadManager.h"
#include "Content/ContentManager.h"
#include "Content/ExclusiveCases.h"
#include "Content/FeatureDownloadManager.h"
#include "Font/FontManager.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/OpenedGift.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Managers/SyncManager.h"
#include "Network/HTTPManager.h"
#include "Player/Player.h"
#include "Player/stageFare.h"
#include "Popup/PopupManager.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Shop/CoinShopPopup.h"
#include "Popups/Shop/FoodShopPopup.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Trophies/TrophyBanners.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/PremiumCity/PremiumCityScreen.h"
#include "Screens/Stickers/StickerBookshelfScreen.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Screens/Travel/ChangeCityAnimScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/StarCounter.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "TopBar/UITopBarXpGauge.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utils.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "cocos2d/touches/CCTouchDispatcher.h"
#include "system/Alert.h"

namespace vorlane {

namespace {

// What lies above what.
enum { kRootZ = 2, kCurtainZ = 3, kPopupZ = 4, kCurtainAbovePopupsZ = 5, kTooltipZ = 6, kNotificationZ = 7, kTutorialZ = 8 };

// Lower numbers are asked first, so the tutorial gets a touch before controls such as the settings
// switches at -100.
constexpr int kTutorialPriority = -128;
const std::vector<std::string> kCommonSounds = {"common/ui_button",    "common/ui_levelup", "common/ui_mouseover", "common/ui_staruseout",
                                                "common/ui_starusein", "common/ui_popup",   "common/ui_storebuy"};

}  // namespace

VorlaneGame* VorlaneGame::getInstance() {
    static VorlaneGame* game = nullptr;
    if (!game) {
        // The pointer is set before init() runs, so a nested call gets this game, still being
        // built, and doesn't make a second one.
        game = new VorlaneGame;
        game->init();  // asks for the instance again
    }
    return game;
}

// --- building

bool VorlaneGame::init() {
    if (!CCScene::init()) return false;
    // Static, because CaseView is handed its address and uses it after init() has returned.
    static GameCaseView caseView;
    CaseView::setInstance(&caseView);
    _initStorage();
    // The language comes before the texts and the fonts, since _loadFonts chooses its atlases by
    // it.
    initDeviceLanguage();
    TextManager::init();
    _loadFonts();
    _buildLayers();
    Player::getInstance();
    PurchaseManager::getInstance()->init();
    TrophyManager::getInstance()->loadDefinitions();
    CurrentCity::getInstance()->loadCity(1);
    _preloadCommonSounds();
    // There is no curtain yet, so this takes the direct way in switchLayer() and the loading
    // screen is in place when init() returns.
    switchLayer(LoadingScreen::create(), true, false);
    scheduleUpdate();
    return true;
}

void VorlaneGame::_initStorage() {
    const std::string folder = FileUtils::getContentUpdatePath();
    if (!FileUtils::isDirectory(folder)) FileUtils::createDirectory(folder, true);
    CaseDownloadManager::getInstance()->init();
    CityDownloadManager::getInstance()->init();
    FeatureDownloadManager::getInstance()->init();
    ContentManager::getInstance();
    CaseUpdateManager::getInstance();
    CitiesStatus::getInstance()->load();
    ExclusiveCases::getInstance()->load();
    AvatarManager::getInstance()->loadCaches();
}

void VorlaneGame::_loadFonts() {
    FontAtlasConfig config;
    // Chinese, Japanese and Korean get atlases of 1024 by 1024, and other languages keep the
    // default size. Traditional Chinese is one of them and also has its own atlas name and its own
    // character set for font 0; font 1 uses the same config.
    if (isCJKLanguage()) config.width = config.height = 1024;
    const bool isTraditionalChinese = isLanguage("zh_TW");
    if (isTraditionalChinese) config.name = "Atlas_zh_TW";
    FontManager* fonts = FontManager::getInstance();
    fonts->loadFont(0, isTraditionalChinese ? FontManager::kTraditionalChineseCharacters : FontManager::kLatinCharacters, config);
    fonts->loadFont(1, FontManager::kLowerCaseCharacters, config);
}

SimpleLayer* VorlaneGame::_addLayer(const std::string& name, bool targetedAlways, int z) {
    SimpleLayer* layer = SimpleLayer::create(name, targetedAlways);
    addChild(layer, z);
    return layer;
}

void VorlaneGame::_buildLayers() {
    // Screens are added at 0, so these layers lie above them. Each manager gets its layer here,
    // before the first screen can open a popup or a tooltip.
    _rootLayer = _addLayer("", false, kRootZ);
    _popupLayer = _addLayer("layerPopups", true, kPopupZ);
    _popupLayer->setTouchEnabled(true);
    _popupLayer->setVisible(false);
    PopupManager::getInstance()->setRoot(_popupLayer);
    _tooltipLayer = _addLayer("", false, kTooltipZ);
    TooltipManager::getInstance()->setContainer(_tooltipLayer);
    _notificationLayer = _addLayer("", false, kNotificationZ);
    _notificationLayer->addChild(TrophyBanners::create());
    _tutorialLayer = _addLayer("", true, kTutorialZ);
    _tutorialLayer->setTouchPriority(kTutorialPriority);
    _tutorialLayer->setTouchEnabled(true);
    TutorialManager::getInstance()->setRootNode(_tutorialLayer);
}

void VorlaneGame::_preloadCommonSounds() {
    SoundManager::getInstance()->preloadEffects(kCommonSounds);
    SoundManager::getInstance()->preloadBackgroundMusic("bgm_main.mp3");
    // The lambda keeps just the pointer, which is fine for string literals; a name built at run
    // time would be gone when the sound is played.
    const auto getSound = [](const char* name) { return [name] { SoundManager::getInstance()->playEffect(name); }; };
    os::setAlertSounds({getSound("common/ui_popup"), getSound("common/ui_button")});
}

// --- screens

void VorlaneGame::switchLayer(Layer* layer, bool animated, bool onTop) {
    if (!layer) return;
    crashLog("[SwitchLayer] Switching to layer... " + layer->getName());
    if (_currentScreen) PopupManager::getInstance()->dropOffersOf(_currentScreen);
    // A screen still waiting here is replaced and won't be shown: the last request wins.
    _pendingScreen = layer;
    _pendingSounds.load(layer->getSoundEffects());
    // Without animation the screen merely waits. A curtain already under way brings it in through
    // onTransitionClosed, or through onTransitionOpened, which closes the curtain again.
    if (!animated) return;
    // A curtain with a parent is already closing, closed or opening. It isn't started a second
    // time; the screens change at once, and finishLoading() blocks until the textures are there.
    if (!_transitionScreen || _transitionScreen->getParent()) {
        _swapToPendingLayer();
        CCTextureCache::sharedTextureCache()->finishLoading();  // nothing hides a screen that isn't whole yet
        return;
    }
    addChild(_transitionScreen, onTop ? kCurtainAbovePopupsZ : kCurtainZ);
    _transitionScreen->close(0, onTop);
    CCDirector::sharedDirector()->getTouchDispatcher()->cancelAllTouches();  // what was pressed lies below it now
}

// From the touch that leads away until the next screen is there. A screen behind a curtain that opens is the player's already.
bool VorlaneGame::_isLeaving() const { return _pendingScreen && _transitionScreen && _transitionScreen->getParent(); }

// While the player is leaving, what lies at or above the curtain still gets touches. With the
// curtain at 3, popups at 4 do and the root layer at 2 doesn't; with the curtain at 5, popups are
// shut out and tooltips at 6 are not.
bool VorlaneGame::letsInto(const CCNode* layer) const { return !_isLeaving() || layer->getZOrder() >= _transitionScreen->getZOrder(); }

void VorlaneGame::_swapToPendingLayer() {
    if (_currentScreen) {
        _currentScreen->unloadSounds();
        removeChild(_currentScreen);
        _currentScreen = nullptr;
    }
    // Done while no screen is on the scene, so just the lasting parts have to be fitted.
    if (CCEGLView::sharedOpenGLView()->followWindow()) _fitWindow();
    if (_topBar) _topBar->setInteractionBlocked(false);  // whoever blocked it has gone
    CCClickSeries::shared().changeStage();
    _showPendingLayer();
}

// The window has another shape than the last screen was made for. What stays on the screen follows, too.
void VorlaneGame::_fitWindow() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    if (_transitionScreen) _transitionScreen->fitWidth(window.width);
    PopupManager::getInstance()->fitWindow();
    rebuildTopBar();
    // The counter is shown or hidden again according to its present state, so a new window doesn't
    // change whether it is seen.
    if (_starCounter) _starCounter->isShown() ? _starCounter->show(true) : _starCounter->hide(true);
}

void VorlaneGame::_showPendingLayer() {
    if (!_pendingScreen) return;
    const RefPtr<Layer> screen = std::move(_pendingScreen);
    // Emptied before addChild(), because a screen may ask for another change while it is being
    // added, and a later reset would lose that request. The local reference keeps the screen alive
    // until the scene holds it.
    _pendingScreen.reset();
    _currentScreen = screen;
    addChild(screen, 0);
    screen->preloadSounds();
    // Released after the screen has preloaded its own sounds, so there is no moment at which
    // neither holds them.
    _pendingSounds.clear();
}

void VorlaneGame::notifyScreenReady() {
    if (_currentScreen) _currentScreen->onScreenReady();
}

// --- the curtain

void VorlaneGame::setTransitionScreen(TransitionScreen* screen) {
    // The first curtain stays: one passed while another is set is ignored and doesn't get this
    // delegate.
    if (!screen || _transitionScreen) return;
    _transitionScreen = screen;
    screen->setDelegate(this);
}

void VorlaneGame::removeTransitionScreen() {
    if (const RefPtr<TransitionScreen> screen = std::move(_transitionScreen)) screen->removeFromParent();
    _transitionScreen.reset();
}

void VorlaneGame::_ensureTransitionScreen() {
    if (_transitionScreen) return;
    TransitionScreen* screen = TransitionScreen::create(false, true);
    screen->showWaitText();
    setTransitionScreen(screen);
}

// A second change may have shown its screen while the curtain was closing: then it only opens again.
void VorlaneGame::onTransitionClosed(TransitionScreen* sender) {
    if (sender != _transitionScreen) return;
    if (_pendingScreen) _swapToPendingLayer();
    // A distance below 1 opens it all the way. The curtain waits for textures still loading, so
    // the new screen needs no finishLoading() here.
    sender->open(-1);
}

void VorlaneGame::onTransitionOpened(TransitionScreen* sender) {
    if (sender != _transitionScreen) return;
    // The curtain is kept and closes once more, and onTransitionClosed then brings in the waiting
    // screen.
    if (_pendingScreen) return sender->close(0, false);  // asked for while it opened
    removeTransitionScreen();
}

// --- ways through the game

void VorlaneGame::goToMap() {
    Player::getInstance()->selectedCase = -1;  // it shows the present one
    SoundManager::getInstance()->playMainMusic(true);
    CurrentCity::getInstance()->loadCity(Player::getInstance()->getPlayableCity());
    _ensureStarCounter();
    showTopBar();
    stageFare::returnUnused();
    Player::getInstance()->refillEnergy();
    _renewDailyBonus();  // when the call at midnight has failed
    // If the first case can't be opened, the way goes on to the map, for which the city, the top
    // bar and the star counter are ready by now.
    if (Player::getInstance()->isInTutorial() && _openFirstCase()) return;
    _ensureTransitionScreen();
    switchLayer(MapScreen::create(), true, false);
}

void VorlaneGame::goToPetShop(int shopId, int cityId) {
    if (Case* left = CurrentCity::getInstance()->getCurrentCase()) left->close(false);
    PopupManager::getInstance()->closeAllButTop();
    // Read before _ensureTransitionScreen(), which would make it true in each case. If a curtain
    // was there, the map is left pending for it; an animated switch would swap the screens at
    // once, in plain view if the curtain had just begun to close.
    const bool isCurtainClosing = _transitionScreen;
    _ensureTransitionScreen();
    switchLayer(MapScreen::create(-1, false, shopId, cityId), !isCurtainClosing, false);
}

void VorlaneGame::goToCaseScreen(int tab, bool skipSave) {
    SoundManager::getInstance()->playMainMusic(true);
    // No curtain is made here, so without one set beforehand the case screen appears directly.
    switchLayer(CaseScreen::create(tab, skipSave), true, false);
}

void VorlaneGame::goToCaseForCity(int origin, int city, bool checkNewStickers) {
    _ensureTransitionScreen();
    TextManager::loadStickerTexts();
    const std::vector<int> cities = StickerCollection::getInstance()->getUnlockedCities();
    const bool showsNewOnes = checkNewStickers && Player::getInstance()->hasNewStickers();
    // A city below 1 means that none was chosen. With cities 1 and 2 unlocked and no new stickers
    // to show, the shelf lets the player choose; with new ones, or with a single city, the album
    // opens directly, starting from the first unlocked city or from 1 if there is none.
    if (city < 1 && cities.size() > 1 && !showsNewOnes) {
        switchLayer(StickerBookshelfScreen::create(origin != 0), true, false);
        return;
    }
    if (city < 1) city = cities.empty() ? 1 : cities.front();
    AlbumPageAddress page = StickerCollectionScreen::getFirstPageAddress(city);
    if (showsNewOnes) StickerCollectionScreen::findFirstNewStickerPage(city, page);
    switchLayer(StickerCollectionScreen::create(city, page, origin != 0), true, false);
}

void VorlaneGame::goToStickersPackOpening(int cityId) {
    _ensureTransitionScreen();
    TextManager::loadStickerTexts();
    // On top, the curtain covers the popups as well, and they are closed when it starts to open.
    switchLayer(StickersPackOpeningScreen::create(cityId), true, true);
}

void VorlaneGame::goToChangeCityAnim(int city) {
    PopupManager::getInstance()->closeAllButTop();
    // This curtain has no wait text. If another is already set, that one is used instead.
    setTransitionScreen(TransitionScreen::create(false, true));
    switchLayer(ChangeCityAnimScreen::create(city), true, false);
}

void VorlaneGame::goToPremiumCity(int city, int focusCaseId) {
    const CurrentCity* current = CurrentCity::getInstance();
    // Remembered while the present city is not a premium one, so going from one premium city to
    // another keeps the city to return to. An id below 1 becomes 1.
    if (!current->isInPremiumCity()) _cityWithMap = std::max(1, current->getCityId());
    _ensureTransitionScreen();
    const int id = CurrentCity::isPremiumCity(city) ? city : CurrentCity::getPremiumCityId(city);
    switchLayer(PremiumCityScreen::create(id, _cityWithMap, focusCaseId), true, false);
}

void VorlaneGame::returnToMap(int caseToReveal, bool cityEnded) {
    const CurrentCity* city = CurrentCity::getInstance();
    // A premium city has no map of this kind, so the case to reveal and the end of the city are
    // not passed on.
    if (city->isInPremiumCity()) return goToPremiumCity(city->getCityId(), -1);
    _ensureTransitionScreen();
    switchLayer(MapScreen::create(caseToReveal, cityEnded), true, false);
}

// Whoever is new begins in the middle of it, and sees the map later.
bool VorlaneGame::_openFirstCase() {
    CurrentCity::getInstance()->setCurrentCase(1);
    Case* first = CurrentCity::getInstance()->getCurrentCase();
    return first && first->open(false);
}

void VorlaneGame::restart() {
    Player::getInstance()->loadGameState();
    // The curtain has to go before the switch below, which then swaps directly to the loading
    // screen and doesn't wait for an animation.
    removeTransitionScreen();
    // A login and requests begun before the restart are dropped, so that their answers don't reach
    // the newly loaded state.
    FBHelper::getInstance()->abandonLogin();
    HTTPManager::getInstance()->cancelAll();
    SoundManager::getInstance()->stopBackgroundMusic();  // a report may have faded it to nothing
    PopupManager::getInstance()->closeAll();
    TutorialManager::getInstance()->hideAll();
    _fullResumeEnabled = true;
    FontManager::getInstance()->reloadAtlases();
    // Hiding the bar also takes its gauges from the player until a screen shows it again.
    if (_topBar) refreshTopBar(false);
    if (_starCounter) _starCounter->hide(true);
    CCDirector::sharedDirector()->purgeCachedData();
    switchLayer(LoadingScreen::create(), true, false);
}

// --- what stays on the screen everywhere

void VorlaneGame::showTopBar() {
    // An existing bar just has its energy refreshed; its visibility stays. A new one begins hidden
    // and with no gauges given to the player.
    if (_topBar) return _topBar->getEnergyGauge()->refresh(true);
    _topBar = UITopBar::create();
    _topBar->setPosition(0, getWindowSize().height);
    refreshTopBar(false);
    _rootLayer->addChild(_topBar);
}

void VorlaneGame::refreshTopBar(bool visible) {
    if (!_topBar) return;
    _topBar->setVisible(visible);
    Player* player = Player::getInstance();
    // The player holds the gauges just while the bar is visible; null or clearEnergyGauge()
    // detaches them when it is hidden.
    player->setXpGauge(visible ? _topBar->getXpGauge() : nullptr);
    player->setCoinCounter(visible ? _topBar->getCoinCounter() : nullptr);
    if (visible) player->setEnergyGauge(_topBar->getEnergyGauge());
    else player->clearEnergyGauge();
}

void VorlaneGame::rebuildTopBar() {
    if (!_topBar) return;
    _topBar->build();
    // Gives the player the gauges anew after build(), and leaves a hidden bar hidden.
    refreshTopBar(_topBar->isVisible());
}

void VorlaneGame::_ensureStarCounter() {
    if (_starCounter) return;
    _starCounter = StarCounter::create();
    _starCounter->hide(true);
    _rootLayer->addChild(_starCounter);
}

void VorlaneGame::openSettings() { SettingsPopup::create()->open(); }

void VorlaneGame::showFoodShop() {
    if (!PopupManager::getInstance()->findPopup("FoodShopPopup")) FoodShopPopup::create()->enqueue(Popup::kLast);
}

void VorlaneGame::showCoinShop() {
    if (!PopupManager::getInstance()->findPopup("CoinShopPopup")) CoinShopPopup::create()->enqueue(Popup::kLast);
}

// --- gifts behind links

void VorlaneGame::offerLoginForReward() {
    FBHelper* social = FBHelper::getInstance();
    // If the invitation is already open, the flag stays set and a later call can still make the
    // offer. Past this point it is cleared, so one reward leads to one offer at most.
    if (!social->rewardNeedsLogin || PopupManager::getInstance()->findPopup("InviteFriendsPopup")) return;
    social->rewardNeedsLogin = false;
    if (Player::getInstance()->isFacebookConnected()) return;  // since then
    InviteFriendsPopup::create(MessageCenter::kGift, {"RewardLink", "InviteLoginForGiftTitle", "InviteLoginForGiftText"})->open();
}

// It would lie over a talk, or over a scene whose clock runs: there it waits like other news.
void VorlaneGame::onRewardConsumed(const OpenedGift& gift) {
    // Without a connected account the gift isn't taken and nothing is announced.
    if (!Player::getInstance()->isFacebookConnected()) return;
    gift.take();
    _hasNewGift = true;
    MessageCenter::getInstance()->refresh();  // the letter with this gift goes
}

void VorlaneGame::_tellGift() {
    if (!_hasNewGift || !_isAtRest()) return;
    // Cleared before the news is told; several gifts taken in the meantime share one announcement.
    _hasNewGift = false;
    NewsTeller::getInstance()->tellOnly(News::kGift);
}

// A curtain that is set but not yet on the scene counts as unrest too, since a change of screens
// is about to follow.
bool VorlaneGame::_isAtRest() const { return _currentScreen && !_pendingScreen && !_transitionScreen && _currentScreen->mayBeInterrupted(); }

}  // namespace vorlane
