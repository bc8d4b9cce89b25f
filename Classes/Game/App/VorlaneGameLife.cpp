#include "App/VorlaneGame.h"

#include <algorithm>
#include <utility>

#include "Content/ContentManager.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Shop/SalesManager.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Popup/MessagePopup.h"
#include "Popup/NativeMessagePopup.h"
#include "Popup/PopupManager.h"
#include "Popups/Social/LogOutManager.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Sound/SoundManager.h"
#include "Text/builtinTexts.h"
#include "TopBar/UITopBar.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/director/CCEGLView.h"
#include "system/Cover.h"

namespace vorlane {

namespace {

constexpr int kLongAway = 360;  // seconds after which the game starts again

bool pressOnlyButtonOf(CCNode* node) {
    ControlButton* button = node ? ControlButton::findOnly(node) : nullptr;
    if (button) button->tap();
    return button;
}

}  // namespace

void VorlaneGame::update(float dt) {
    ContentManager::getInstance()->notifyDelegates();
    SoundManager::getInstance()->update(dt);
    FBHelper::getInstance()->update(dt);
    LogOutManager::getInstance()->update(dt);
    TutorialManager::getInstance()->update(dt);
    HappyHourManager::getInstance()->update(dt);
    _watchSaves(dt);
    _watchWindow(dt);
    _watchDay();
    _tellGift();
    if (const RefPtr<Layer> screen = _currentScreen) screen->update(dt);
    if (const RefPtr<TransitionScreen> curtain = _transitionScreen) curtain->update(dt);
}

// A full disk or a lost permission may pass: the player hears of it once, and the game tries again from time to time.
void VorlaneGame::_watchSaves(float dt) {
    constexpr float kPause = 10;
    Player* player = Player::getInstance();
    if (!player->hasUnsavedChanges() || player->hasUnreadableSaves()) {
        _unsavedTime = 0;
        return;
    }
    if (_unsavedTime == 0) {
        NativeMessagePopup::getInstance()->show(nullptr, getBuiltinText(builtin::unsavedGameTitle), getBuiltinText(builtin::unsavedGameMessage),
                                                getBuiltinText(builtin::ok), "", false);
    }
    const float before = _unsavedTime;
    _unsavedTime += dt;
    if (static_cast<int>(before / kPause) != static_cast<int>(_unsavedTime / kPause)) player->saveChanges();
}

// A screen that can be left is built anew. The others keep their shape, with bars beside them, until the next one comes.
void VorlaneGame::_watchWindow(float dt) {
    constexpr float kPause = 0.5f;  // the user may still be dragging its edge
    _misfitTime = CCEGLView::sharedOpenGLView()->fitsWindow() ? 0 : _misfitTime + dt;
    const bool isCovered = !PopupManager::getInstance()->getStack().empty() || os::Cover::getShown();
    if (_misfitTime < kPause || !_currentScreen || _transitionScreen || isCovered) return;
    switchLayer(_currentScreen->createAgain(), true, false);
}

// Whoever plays past midnight, or wakes the computer, finds what the new day brings.
void VorlaneGame::_watchDay() {
    const int64_t before = std::exchange(_today, utils::currentTime() / utils::kDay);
    if (before == 0 || before == _today) return;
    Player::getInstance()->dailyWheelFailed = false;
    if (_today < before) Player::getInstance()->settleTimes();  // the clock was put right
    _renewDailyBonus();
    SalesManager::getInstance()->requestSchedule();
}

void VorlaneGame::_renewDailyBonus(float) {
    SyncManager::getInstance()->renewDailyBonus();
    SyncManager::getInstance()->flush(this);
}

// The free turn of a new day comes as soon as the server is back.
void VorlaneGame::onSyncFinished(bool allOk, const std::unordered_set<std::string>&) {
    constexpr float kPause = 60;
    if (!allOk) scheduleOnce(&VorlaneGame::_renewDailyBonus, kPause);
}

void VorlaneGame::onApplicationWillResignActive() {
    Player::getInstance()->updateHighestSeen();
    Player::getInstance()->setLastSeen(utils::currentTime());
    SoundManager::getInstance()->applicationDidBecomeInactive();
    PurchaseManager::getInstance()->saveCatalogue();
}

void VorlaneGame::onApplicationDidBecomeActive() {
    Player* player = Player::getInstance();
    const int64_t lastSeen = player->getLastSeen();
    const int64_t away = lastSeen ? std::max<int64_t>(0, utils::currentTime() - lastSeen) : 0;
    HappyHourManager::getInstance()->update(static_cast<float>(away));
    if (_currentScreen && away) _currentScreen->onTimeAway(away);
    player->updateHighestSeen();
    player->setLastSeen(utils::currentTime());
    player->checkReengagementBonus(away);
    SoundManager::getInstance()->applicationDidBecomeActive();
    if (!_isStarting()) _resume(away);
    else if (_currentScreen) _currentScreen->onWindowActive();
}

// The settings by a tap on their button, so that whatever covers or blocks it counts here, too.
void VorlaneGame::goBack() {
    if (pressOnlyButtonOf(_tutorialLayer) || PopupManager::getInstance()->pressWayOut() || pressOnlyButtonOf(_transitionScreen)) return;
    if (_isLeaving() || (_currentScreen && _currentScreen->goBack())) return;
    if (_topBar && _topBar->isVisible()) _topBar->getSettingsButton()->tap();
}

void VorlaneGame::pressOnlyButton() {
    if (pressOnlyButtonOf(_tutorialLayer) || PopupManager::getInstance()->pressOnlyButton()) return;
    pressOnlyButtonOf(_transitionScreen);
}

// Whoever has pressed "Play" has begun, though the curtain may still be closing.
bool VorlaneGame::_isStarting() const {
    const Layer* screen = _pendingScreen ? _pendingScreen.get() : _currentScreen;
    return screen && screen->isBeforeGame();
}

// What the server and the calendar offer may have changed after a long time. A tutorial and a scene go on where they were.
void VorlaneGame::_resume(int64_t secondsAway) {
    const bool isInterruptible = _fullResumeEnabled && !Player::getInstance()->isInTutorial();
    const bool isLoggingInOrOut = dynamic_cast<InProgressPopup*>(PopupManager::getInstance()->getTopPopup());
    const bool isAwaited = isLoggingInOrOut || PurchaseManager::getInstance()->isBusy() || VideoAdHelper::getInstance()->isPlaying();
    if (isInterruptible && secondsAway > kLongAway && !isAwaited) {
        SyncManager::getInstance()->expireGameState();
        return restart();
    }
    Player::getInstance()->refillEnergy();
    if (!isInterruptible) return;
    SyncManager::getInstance()->consumeReward();
    SyncManager::getInstance()->flush(this);
    if (_isAtRest()) offerLoginForReward();
}

}  // namespace vorlane
