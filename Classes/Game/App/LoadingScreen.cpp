/*
 * Runs the start of the game as a chain of steps. build() leads to _start(), which goes on to
 * onScreenReady() once the saves can be read and the disk has room; that starts the content, the
 * update check and the server sync. From then on update() decides frame by frame whether to wait,
 * ask about a new version or finish. _finishLoading() fades the emblem and the word,
 * _loadGameData() reads the data and creates the home screen, and update() switches to it when its
 * textures are loaded.
 */
#include "App/LoadingScreen.h"

#include <algorithm>
#include <utility>

#include "App/VorlaneGame.h"
#include "Content/CaseUpdateManager.h"
#include "Content/ContentManager.h"
#include "Content/FlashVars.h"
#include "Effect/QBDrawNode.h"
#include "Font/FontManager.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Shop/SalesManager.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/FriendManager.h"
#include "Network/Http7zRequest.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Screens/Home/HomeScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Text/builtinTexts.h"
#include "Util/crashLog.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kShortestStay = 1, kLongestWait = 10;  // for the server
constexpr float kTickTime = 0.7f;
constexpr float kPrintStart = 0.2f, kPrintTime = 2.5f;

bool isUpdateDeclined = false;  // since the program began: the game may start again several times

// Asks about font 0 alone, so the word may appear before the other fonts are there.
bool canDrawText() {
    const Font* font = FontManager::getInstance()->getFont(0);
    return font && font->isLoaded();
}

}  // namespace

LoadingScreen::LoadingScreen() : Layer("LoadingScreen") {}

LoadingScreen* LoadingScreen::create() {
    auto* screen = autoreleased(new LoadingScreen);
    screen->init();
    SoundManager::getInstance()->playMainMusic(false);
    return screen;
}

// The message popup and the sync manager were given this screen as their delegate, so both have to
// drop it before it is gone.
LoadingScreen::~LoadingScreen() {
    NativeMessagePopup::getInstance()->forget(this);
    _leaveServer();
}

// The order matters: _start() may draw the word at once, which needs _baseText and takes its
// height from the container that _buildEmblem() makes.
void LoadingScreen::build() {
    _baseText = getBuiltinText(builtin::loading);
    _buildBackdrop();
    _buildEmblem();
    _start();
}

void LoadingScreen::_buildBackdrop() {
    const CCSize window = getWindowSize();
    addChild(CCLayerColor::create(HomeScreen::getBackgroundColor(), window.width, window.height));
    if (CCSprite* town = CCSprite::createWithSpriteFrameName("loadingscreen_bg")) {
        town->setScale(4);
        town->setPosition(window.width / 2, window.height / 2);
        addChild(town);
    }
}

void LoadingScreen::_buildEmblem() {
    const CCPoint middle(getWindowSize().width / 2, getWindowSize().height / 2);
    _container = CCNodeRGBA::create();
    _container->setCascadeOpacityEnabled(true);
    _container->setPosition(middle - CCPoint(0, 190));
    addChild(_container);
    _stencil = QBDrawNode::create();
    // A square of 190 around the container's origin. Children of the clip node show just where it
    // lies, and _animateScanline() moves it.
    _stencil->drawRect(CCRect(-95, -95, 190, 190), ccColor4F{0, 0, 0, 1});
    _clipNode = CCClippingNode::create(_stencil);
    _container->addChild(_clipNode);
    if (CCSprite* logo = CCSprite::createWithSpriteFrameName("loadingscreen_logo")) {
        const CCSize size = logo->boundingBox().size;
        // With the anchor in its middle, the logo gets its left edge 445 left of the window's
        // middle and its lower edge 128 below it, whatever its size.
        logo->setPosition(middle + CCPoint(size.width / 2 - 445, size.height / 2 - 128));
        addChild(logo);
    }
}

// Runs again after an answer to one of its questions. _mayStart is false until the checks are
// passed, which keeps update() from finishing while a question is open.
void LoadingScreen::_start() {
    _mayStart = false;
    if (Player::getInstance()->hasUnreadableSaves()) return _askAboutSaves();
    // The flag is cleared as it is read, so a further pass through _start() doesn't show the
    // message again. It has no delegate, and the start goes on behind it.
    if (std::exchange(Player::getInstance()->formerSaveOpened, false)) {
        NativeMessagePopup::getInstance()->show(nullptr, getBuiltinText(builtin::formerGameTitle), getBuiltinText(builtin::formerGameMessage),
                                                getBuiltinText(builtin::ok), "", false);
    }
    // Short of space, the parts left by downloads are removed first, and then the space is
    // measured again before the player is bothered.
    if (!utils::hasMinimumFreeDiskSpace()) Http7zRequest::removeParts();
    _mayStart = utils::hasMinimumFreeDiskSpace();
    if (_mayStart) return onScreenReady();
    NativeMessagePopup::getInstance()->show(this, getBuiltinText(builtin::notEnoughStorageTitle), getBuiltinText(builtin::notEnoughStorageMessage),
                                            getBuiltinText(builtin::ok), "", false);
}

void LoadingScreen::_askAboutSaves() {
    NativeMessagePopup::getInstance()->show(this, getBuiltinText(builtin::unreadableGameTitle), getBuiltinText(builtin::unreadableGameMessage),
                                            getBuiltinText(builtin::tryAgain), getBuiltinText(builtin::goOnWithout), false);
}

// Answers both questions of _start(): with unreadable saves it means trying them again, otherwise
// it means looking once more for free space.
void LoadingScreen::onCancelButton() {
    if (Player::getInstance()->hasUnreadableSaves()) Player::getInstance()->retryUnreadableSaves();
    _start();
}

void LoadingScreen::onOtherButton() {
    // Must come before _start(), which would ask the same question again while there are
    // unreadable saves.
    Player::getInstance()->giveUpUnreadableSaves();
    _start();
}

void LoadingScreen::onScreenReady() {
    _updateProgressText();
    runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kTickTime), CCCallFunc::create(this, &LoadingScreen::_onProgressTick))));
    VorlaneGame::getInstance()->setLaunchPopupsPending(true);
    Player::getInstance()->dailyWheelFailed = false;
    Player::getInstance()->incrementLaunchCount();
    Player::getInstance()->settleTimes();
    CaseUpdateManager::getInstance()->checkForUpdates();
    ContentManager::getInstance()->start(true);
    _updateCheck.start();
    _syncWithServer();
    // The first pass starts after 0.2 seconds and takes 0.8, so it is through when the shortest
    // stay of one second ends.
    utils::callAfterDelay(this, &LoadingScreen::_animateScanline, kPrintStart);
}

// Sends the start requests of a player without a connected account; others go through
// _syncAccount(). The server's time is asked for if a bonus has been claimed before, otherwise the
// bonus is simply marked as not collected. flush() comes last, and update() waits for the request
// it returns.
void LoadingScreen::_syncWithServer() {
    SyncManager* sync = SyncManager::getInstance();
    Player* player = Player::getInstance();
    if (player->isFacebookConnected()) return _syncAccount();
    if (player->hasDailyBonusClaimTime()) sync->getServerTime();
    else player->setDailyBonusCollected(false);
    sync->getABGroupOffers();
    _syncRequest = sync->flush(this);
}

// The friends of last time are there at once; those of today come while the game goes on.
void LoadingScreen::_syncAccount() {
    FriendManager::getInstance()->loadFriends();
    FriendManager::getInstance()->loadTeammates();
    SyncManager* sync = SyncManager::getInstance();
    // If the state is synced already, no request is kept here, and update() waits one second
    // instead of up to ten.
    if (!sync->isGameStateSynced()) {
        sync->syncGameState(false, "", false);  // who has lost his game is in the tutorial, and gets it back
        sync->getDailyBonus();
        sync->getABGroupOffers();
        _syncRequest = sync->flush(this);
    }
    // Loading doesn't wait for this login: it has no callback and isn't stored in _syncRequest.
    FBHelper::getInstance()->login("LoadingScreen", {FBHelper::kSyncTeammates}, nullptr);
}

// Success and failure count the same: the wait is over, and the game goes on with what it has.
void LoadingScreen::onSyncFinished(bool, const std::unordered_set<std::string>&) { _syncRequest = nullptr; }

// An answer that comes later no longer counts.
void LoadingScreen::_leaveServer() {
    SyncManager::getInstance()->cancelDelegate(this);
    // The local reference keeps the request alive until cancel() returns, even if the member is
    // cleared meanwhile.
    if (const RefPtr<RPCRequest> request = std::move(_syncRequest)) request->cancel();
}

// An optional one lets the player go on, any other one stays.
void LoadingScreen::_tellOfUpdate() {
    // update() comes here frame after frame, and nothing below looks for a popup that is already
    // open, so this relies on takeUpdate() handing out an update just once.
    const AppUpdateCheck::Update update = _updateCheck.takeUpdate();
    const bool isOptional = update == AppUpdateCheck::Update::Optional;
    if (update == AppUpdateCheck::Update::None || (isOptional && isUpdateDeclined)) return;
    AppUpdatePopup* popup = AppUpdatePopup::create(isOptional);
    popup->setUpdateDelegate(this);
    popup->enqueue(Popup::kNext);
    _isUpdateOpen = true;
}

void LoadingScreen::onUpdateButton(bool update) {
    // _isUpdateOpen stays true, so loading is still held back when the player returns from the
    // store.
    if (update) return platform::openUrlString();
    isUpdateDeclined = true;
    _isUpdateOpen = false;
}

// Runs the stages from the last to the first: switch to the finished home screen, keep the word up
// to date, then decide whether loading may end. The word is handled before the check of
// _finishing, so a popup hides it during the fade too.
void LoadingScreen::update(float dt) {
    if (_next && !CCTextureCache::sharedTextureCache()->isLoading()) return VorlaneGame::getInstance()->switchLayer(_next, true, false);
    _elapsed += dt;
    // Tries again until font 0 is loaded.
    if (!_progressText) _updateProgressText();
    if (_progressText) _progressText->setVisible(!PopupManager::getInstance()->getTopPopup());  // which would cut it in half
    if (_finishing) return;
    if (FontManager::getInstance()->areFontsLoaded()) _tellOfUpdate();
    // With a request open the wait is up to 10 seconds, without one it is 1. If the answer comes
    // after 3 seconds, the next frame gets past this line. An open update popup holds loading for
    // as long as it stays.
    if (_isUpdateOpen || _elapsed < (_syncRequest ? kLongestWait : kShortestStay)) return;
    // Changes just the text; the word on the screen follows at the next tick, at most 0.7 seconds
    // later.
    if (!ContentManager::getInstance()->isReady()) _baseText = getBuiltinText(builtin::updating);
    else if (_mayStart && FontManager::getInstance()->areFontsLoaded()) _finishLoading();
}

// --- the emblem

CCActionInterval* LoadingScreen::_randomFades(float total) const {
    // Chains fades to random opacities until they fill the total, which must be above 0 or the
    // sequence would have no actions. For 2.5 seconds, steps of 0.9 and 0.8 leave 0.8, and a draw
    // of 0.95 is cut to that.
    CCArray* fades = CCArray::create();
    for (float sum = 0; sum < total;) {
        const float step = std::min(utils::randomFloat(0, 1), total - sum);
        fades->addObject(CCFadeTo::create(step, static_cast<GLubyte>(utils::randomInt(100, 255))));
        // A step near 0 still counts as 0.01, so the loop comes to an end.
        sum += std::max(step, 0.01f);
    }
    return CCSequence::create(fades);
}

// The window slides down over the picture, and the light rides on its lower edge. The first time it is quick, so that the picture
// is whole even when the game is loaded at once.
void LoadingScreen::_animateScanline() {
    if (_printSprite) _printSprite->removeFromParent();
    _printSprite = CCSprite::createWithSpriteFrameName("loadingscreen_print");
    // Without the picture the repetition ends here, because the next pass is started by an action
    // of the picture itself.
    if (!_printSprite) return;
    _printSprite->setScale(1.2f);
    _clipNode->addChild(_printSprite);
    // A missing grid sprite marks the first pass: it takes 1 - 0.2 = 0.8 seconds, later ones 2.5.
    const float time = _gridSprite ? kPrintTime : kShortestStay - kPrintStart;
    if (!_gridSprite) {
        _gridSprite = CCSprite::createWithSpriteFrameName("loadingscreen_grid");
        _gridSprite->setPosition(-10, -60);
        _container->addChild(_gridSprite);
        _scanlineSprite = CCSprite::createWithSpriteFrameName("loadingscreen_scanline");
        _scanlineSprite->setAnchorPoint({0.5f, 0.31f});
        _container->addChild(_scanlineSprite);
    }
    for (CCNode* part : std::initializer_list<CCNode*>{_gridSprite, _scanlineSprite, _stencil}) part->stopAllActions();
    _gridSprite->setOpacity(255);
    _scanlineSprite->setOpacity(0);
    _scanlineSprite->setScaleX(0.8f);
    // At 190 the square lies just above the picture with its lower edge at 95, where the light
    // starts. Both move down by 190 in the same time, so the light stays on that edge until it
    // reaches -95.
    _stencil->setPositionY(190);
    _scanlineSprite->setPositionY(95);

    _stencil->runAction(CCMoveTo::create(time, CCPointZero));
    _scanlineSprite->runAction(CCMoveTo::create(time, CCPoint(0, -95)));
    // Fading in, flickering and fading out add up to the time of the move: 0.3 + (time - 0.6) +
    // 0.3. The first pass leaves 0.2 seconds for the flicker, so a time of 0.6 or less would leave
    // none.
    _scanlineSprite->runAction(CCSequence::create(CCSpawn::create(CCScaleTo::create(0.3f, 1, 1), CCFadeIn::create(0.3f)), _randomFades(time - 0.6f),
                                                  CCFadeTo::create(0.3f, 0)));
    _gridSprite->runAction(_randomFades(time));
    // After the pass the picture fades for 0.4 seconds and rests for 0.3 before the next one
    // begins, so later passes start 3.2 seconds apart.
    _printSprite->runAction(CCSequence::create(_randomFades(time), CCFadeTo::create(0.4f, 0), CCDelayTime::create(0.3f),
                                               CCCallFunc::create(this, &LoadingScreen::_animateScanline)));
}

// --- the word

void LoadingScreen::_onProgressTick() {
    if (!canDrawText()) return;
    // Goes 0, 1, 2, 3 and back to 0.
    _dotCount = _dotCount > 2 ? 0 : _dotCount + 1;
    _updateProgressText();
}

Textfield* LoadingScreen::_createProgressText(const std::string& dots) const {
    return Textfield::create(TextManager::toUpperCase(_baseText + dots), TextStyle(64), TextStroke(2, ccBLACK, {0, -2}, 200));
}

// Replaces the text field by a new one. Without font 0 it leaves _progressText null, which makes
// update() call again.
void LoadingScreen::_updateProgressText() {
    const bool isFirst = !_progressText;
    if (_progressText) _progressText->removeFromParent();
    _progressText = nullptr;
    if (!canDrawText()) return;
    if (isFirst) {
        // The left edge is fixed once, so the word stands still while dots come and go on its
        // right. In a window 2048 wide, a word of 400 starts at 824. A later change of _baseText
        // keeps this place.
        const float width = _createProgressText(".")->boundingBox().size.width;  // the word with one dot is in the middle
        _progressTextPosition = CCPoint((getWindowSize().width - width) / 2, _container->getPositionY() - 150);
    }
    _progressText = _createProgressText(std::string(static_cast<std::size_t>(_dotCount), '.'));
    _progressText->setAnchorPoint({0, 0.5f});
    _progressText->setPosition(_progressTextPosition);
    addChild(_progressText);
}

// --- handing over

void LoadingScreen::_finishLoading() {
    // Set first, so that update() doesn't come here again while the fade is running.
    _finishing = true;
    _leaveServer();
    crashLog("[Player] segment: " + AdsConfig::getInstance()->getSegment());
    crashLog("[Player] country: " + Player::getInstance()->getCountry());
    // Ends the ticks. One more of them would replace the word and with it the action below that
    // leads to _loadGameData().
    stopAllActions();
    for (CCNode* part : std::initializer_list<CCNode*>{_printSprite, _stencil, _scanlineSprite, _gridSprite}) {
        if (part) part->stopAllActions();
    }
    utils::runActionRecursive(_container, CCFadeTo::create(0.2f, 0));
    // Needs the word to exist, since its action carries the loading on: 0.2 seconds of fading and
    // 0.2 of rest, then the data is read in one go.
    _progressText->runAction(
        CCSequence::create(CCFadeTo::create(0.2f, 0), CCDelayTime::create(0.2f), CCCallFunc::create(this, &LoadingScreen::_loadGameData)));
}

// Texts before the rules, and the rules before what reads them.
void LoadingScreen::_loadGameData() {
    HappyHourManager::getInstance()->reset();
    TextManager::setLanguage(getLanguage());
    FlashVars::loadRules();
    FlashVars::loadFlashVars();
    AvatarManager::getInstance()->loadShopItems();
    AvatarManager::getInstance()->loadItemPlists();
    PetManager::getInstance()->loadPets();
    HappyHourManager::getInstance()->loadState();
    SalesManager::getInstance()->requestSchedule();
    Player::getInstance()->grantPromisedRewards();
    PurchaseManager::getInstance()->loadCatalogue();
    PurchaseManager::getInstance()->requestProducts();
    FontManager::getInstance()->reloadAddedFonts();
    // Created last, after the data above is loaded. The reference keeps the screen alive while
    // update() waits for its textures.
    _next = HomeScreen::create();
}

}  // namespace vorlane
