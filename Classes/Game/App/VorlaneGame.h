#pragma once

#include "App/TransitionScreen.h"
#include "Managers/SyncManager.h"
#include "Sound/LoadedSounds.h"
#include "Widget/TouchGate.h"
#include "cocos2d/nodes/CCLayer.h"

namespace vorlane {

class StarCounter;
class UITopBar;

// The game's one scene and its hub: holds the screen, the curtain, popups and all that lies above them in layers, changes screens, and
// follows the life of the program. Built whole before the first frame.
class VorlaneGame : public CCScene, public TransitionScreenDelegate, public SyncManagerDelegate, public TouchGate {
public:
    static VorlaneGame* getInstance();
    bool init() override;
    void update(float dt) override;

    // --- screens. Animated: behind the curtain when one is set, else at once. Not animated: when the caller's own curtain has closed.
    void switchLayer(Layer* layer, bool animated, bool onTop);
    Layer* getCurrentScreen() const { return _currentScreen; }
    void notifyScreenReady();
    bool letsInto(const CCNode* layer) const override;   // not into what lies below a closing curtain
    void setTransitionScreen(TransitionScreen* screen);  // ignored while there is one
    TransitionScreen* getTransitionScreen() const { return _transitionScreen; }
    void removeTransitionScreen();
    void restart();

    void goToMap();                               // of the city where the player is with his cases
    void goToPetShop(int shopId, int cityId);     // on the map, in place of the case screen that may be on its way
    void goToCaseScreen(int tab, bool skipSave);  // of the current case
    // To the sticker albums. The origin tells whether packs to open are announced; a city below 1 means any, with several to choose from
    // unless new stickers are looked for and found.
    void goToCaseForCity(int origin, int city, bool checkNewStickers);
    void goToStickersPackOpening(int cityId);                         // whose album comes afterwards
    void goToChangeCityAnim(int city);                                // the flight there, which ends on its map
    void goToPremiumCity(int city, int focusCaseId);                  // by its id or its number from 1 on; -1: no case in particular
    void returnToMap(int caseToReveal = -1, bool cityEnded = false);  // of the city that is loaded; in a premium one to its list

    // --- what stays on the screen everywhere. A new top bar is hidden until a screen shows it.
    void showTopBar();
    void refreshTopBar(bool visible);  // while it is seen, the player tells it of each change
    void rebuildTopBar();              // for the art of another city
    UITopBar* getTopBar() const { return _topBar; }
    StarCounter* getStarCounter() const { return _starCounter; }
    void openSettings();
    void showFoodShop();  // once, like the other
    void showCoinShop();

    // --- from the program's life (VorlaneGameLife.cpp)
    void onApplicationWillResignActive();
    void onApplicationDidBecomeActive();
    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;

    // --- from the keyboard. What lies on top is asked first.
    void goBack();           // closes a popup, or what is open in the screen, or leaves it; else it opens the settings
    void pressOnlyButton();  // of a lesson, a popup or a curtain

    void setFullResumeEnabled(bool enabled) { _fullResumeEnabled = enabled; }  // off while a scene is played

    bool areLaunchPopupsPending() const { return _launchPopupsPending; }
    void setLaunchPopupsPending(bool pending) { _launchPopupsPending = pending; }

    // --- gifts behind links
    void offerLoginForReward();  // once, when a link was opened while nobody was signed in
    void onRewardConsumed(const OpenedGift& gift) override;

    void onTransitionClosed(TransitionScreen* sender) override;
    void onTransitionOpened(TransitionScreen* sender) override;

private:
    void _initStorage();
    void _loadFonts();
    void _buildLayers();
    SimpleLayer* _addLayer(const std::string& name, bool targetedAlways, int z);
    void _preloadCommonSounds();
    void _ensureTransitionScreen();
    void _ensureStarCounter();
    bool _openFirstCase();
    bool _isLeaving() const;
    void _swapToPendingLayer();
    void _fitWindow();
    void _showPendingLayer();
    void _tellGift();
    bool _isAtRest() const;  // in a screen that may be interrupted, and not on the way to another one

    // --- the program's life (VorlaneGameLife.cpp)
    bool _isStarting() const;  // the player has not begun to play yet
    void _resume(int64_t secondsAway);
    void _watchSaves(float dt);
    void _watchWindow(float dt);
    void _watchDay();
    void _renewDailyBonus(float dt = 0);

    // layers, from below; the screen itself lies under them
    SimpleLayer *_rootLayer = nullptr, *_popupLayer = nullptr, *_tooltipLayer = nullptr, *_notificationLayer = nullptr, *_tutorialLayer = nullptr;

    // children of the root layer, once they exist
    UITopBar* _topBar = nullptr;
    StarCounter* _starCounter = nullptr;

    Layer* _currentScreen = nullptr;  // a child
    RefPtr<Layer> _pendingScreen;
    LoadedSounds _pendingSounds;  // decoded while the curtain closes; what the old screen has stays
    RefPtr<TransitionScreen> _transitionScreen;
    const LoadedSheet _curtainSheet{TransitionScreen::kSheet};  // for good: a curtain has to move right after the tap
    bool _launchPopupsPending = false;
    bool _fullResumeEnabled = true;
    bool _hasNewGift = false;  // that has not been told since it came
    int _cityWithMap = 1;      // to which a premium city leads back
    float _unsavedTime = 0;    // seconds since a save has failed
    float _misfitTime = 0;     // seconds since the window has another shape than the screen
    int64_t _today = 0;        // days since 1970, by those of UTC
};

}  // namespace vorlane
