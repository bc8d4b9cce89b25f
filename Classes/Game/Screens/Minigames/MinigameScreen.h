#pragma once

#include <deque>
#include <string>
#include <vector>

#include "Popup/Popup.h"
#include "Screens/Minigames/MinigameKind.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ClueNode;
class MinigameTopBar;

// The base of every minigame with a clue. It owns what all share: background, top bar, the banner that starts the game, a score that
// falls with the time, the popup at the end, and the way back. A game can't be lost or left; the score never falls below 1000.
//
// A minigame builds itself in buildGame, and starts its intro in onShown, which ends with showIntroBanner. The touch that wins it
// calls endGame, or recordWin where something is to be seen before that; then it plays its ending, and calls showEndPopup.
class MinigameScreen : public Layer, public PopupDelegate {
public:
    static MinigameScreen* create(ClueNode* clue);  // null when its mode names no game

    MinigameKind getKind() const { return _kind; }
    int computeScore(float seconds) const;
    int getEnergyReward() const { return _energyReward; }
    float getElapsedTime() const { return _elapsed; }
    void setPaused(bool paused);

    // --- from the game scene
    void onTimeAway(long seconds) override;
    void build() override;
    void onScreenReady() override;
    std::vector<std::string> getSoundEffects() override;
    void popupWillClose(Popup* popup) override;

protected:
    MinigameScreen(ClueNode* clue, MinigameKind kind);

    // --- what a minigame fills in, in the order of the calls
    virtual bool hasFreeCorner() const { return true; }  // the desk's lower right one, where somebody sleeps
    virtual void buildGame() {}
    virtual void onEntered() {}
    virtual void onShown() {}  // the curtain has opened
    virtual void playStartSound() {}
    virtual void onGameStarted() {}  // the banner has gone
    virtual void onTimerStarted() {}
    virtual void onPauseChanged(bool paused) {}
    virtual void onGameEnded() {}

    // --- what a minigame calls
    void setScoreDivisor(int parts) { _scoreDivisor = parts; }  // pieces, problems or codes; more of them cost less each
    void showIntroBanner();
    void showBanner(const std::string& text, CCSelector atEnd);
    virtual void startGame();
    virtual void startScoring();
    void recordWin();  // stops the time; energy and clue are the player's from here on, and what follows only shows them
    virtual void endGame();
    void showEndPopup(bool fadeIn, bool withEndSound);
    void playEndSound();
    void showWinText(const std::string& key, const CCPoint& place);  // rises from there
    static float keepBetweenSides(float x, float width);             // where the middle of a text can stand in the window
    // Files of the clue: its additional resources by number, its own picture, and that of what it turns out to be. "" without one.
    std::string findResource(std::size_t number, const char* extension) const;
    CCJSONObject* readLayout() const;  // the first resource's ".json" file, or null
    std::string findViewPicture() const;
    std::string findResultPicture() const;
    static int countFrames(const std::string& sheet, const std::string& name);  // name1, name2 ... without a gap
    void loadSheet(const std::string& path) { _sheets.emplace_back(path); }     // for as long as the screen lives
    void addDesk(CCNode* parent, bool withSleeper = true);                      // in the middle of the window
    void addBackground(const std::string& frame, const CCPoint& anchor);
    void addTiledBackground(const std::string& frame, bool multiply, const std::string& sheet, float scale);

    ClueNode* getClue() const { return _clue; }
    int getCityId() const { return _cityId; }
    MinigameTopBar* getTopBar() const { return _topBar; }
    CCNode* getBackgroundLayer() const { return _backgroundLayer; }  // its origin is the middle of the window, or its corner
    CCNode* getOverlayLayer() const { return _overlayLayer; }
    bool isPaused() const { return _paused; }
    bool isPlaying() const { return _playing; }  // from the end of the banner on
    bool isScoring() const { return _scoring; }

private:
    void _buildCommonUi();
    void _buildBackground();
    void _buildTopBar();
    void _startTimer();
    void _stopTimer();
    void _onTimerTick();

    ClueNode* _clue;  // of the case
    std::deque<LoadedSheet> _sheets;
    const MinigameKind _kind;
    const int _cityId;
    bool _paused = false, _playing = false, _scoring = false, _isRecorded = false;
    float _elapsed = 0;
    int _energyReward, _remainder = 1000;  // of the score: its thousands, and the rest
    int _scoreDivisor = 0;
    RefPtr<CCAction> _timer;
    // children
    MinigameTopBar* _topBar = nullptr;
    CCNode *_backgroundLayer = nullptr, *_overlayLayer = nullptr;
};

}  // namespace vorlane
