/*
 * Passes system events on to the engine, the game and the services. At launch the services start
 * first, then CCApplication runs and brings up the first scene. Losing and regaining focus pauses
 * and resumes the director, while going to the background and back goes through the application
 * object and also switches the checkpoint tracker.
 */
#include "App/AppController.h"

#include "App/CheckpointTracker.h"
#include "App/VorlaneGame.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Util/Endpoints.h"
#include "buildSettings.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCApplication.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "services/Ads.h"
#include "services/Social.h"
#include "system/Network.h"
#include "vorlane.h"

namespace vorlane {

bool AppController::applicationDidFinishLaunchingWithOptions(const os::LaunchOptions& options) {
    _startServices();
    CCEGLView::sharedOpenGLView()->setMultipleTouchEnabled(true);
    CCApplication::sharedApplication()->run();
    return true;
}

void AppController::_startServices() {
    sdk::Social::activate();
    sdk::Ads::initialize(ADS_KEY, getEndpoints().privacyPolicy, [] {
        CCLog("The ads are ready");
        // The tracker waits for the ads at launch; after that, background and foreground switch it
        // off and on.
        CheckpointTracker::getInstance()->enable();
    });
    os::setServerAddress(getEndpoints().bridge);
}

void AppController::applicationWillResignActive() {
    CCDirector::sharedDirector()->pause();
    VorlaneGame::getInstance()->onApplicationWillResignActive();
}

void AppController::applicationDidBecomeActive() {
    sdk::Social::activate();
    CCDirector::sharedDirector()->resume();
    VorlaneGame::getInstance()->onApplicationDidBecomeActive();
}

void AppController::applicationDidEnterBackground() {
    CCApplication::sharedApplication()->applicationDidEnterBackground();
    // The state is synced before postInBackground is called, and both come after the engine has
    // been told to stop drawing.
    SyncManager::getInstance()->syncGameState(true, "", true);
    SyncManager::getInstance()->postInBackground();
    CheckpointTracker::getInstance()->disable();
}

void AppController::applicationWillEnterForeground() {
    CheckpointTracker::getInstance()->enable();
    CCApplication::sharedApplication()->applicationWillEnterForeground();
}

// What has waited for the network.
void AppController::reachabilityChanged() {
    if (os::getReachability() == 0) return;
    PurchaseManager::getInstance()->requestProducts();
    // Only players who are already connected are logged in again, so a returning network doesn't
    // bring up a login for the others.
    if (Player::getInstance()->isFacebookConnected()) FBHelper::getInstance()->login("reachabilityChanged", {FBHelper::kSyncTeammates}, nullptr);
}

void AppController::keyPressed(os::Key key) {
    // Escape acts as the back button; every other key goes to pressOnlyButton.
    if (key == os::Key::Escape) VorlaneGame::getInstance()->goBack();
    else VorlaneGame::getInstance()->pressOnlyButton();
}

bool AppController::applicationOpenURL(const std::string& url) {
    // The reward link is tried only when the social service hasn't taken the address.
    return sdk::Social::handleUrl(url) || FBHelper::getInstance()->processRewardLink(url);
}

void AppController::applicationDidReceiveMemoryWarning() { CCDirector::sharedDirector()->purgeCachedData(); }

}  // namespace vorlane
