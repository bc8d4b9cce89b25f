#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "Screens/StageOver/StageOverScreen.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class StageBottomBar;
class StageNode;
class StageTopBar;
class Teammate;

// The base of the screens that play one scene of a case, whatever its kind. Owns what they share: the scene's node and the partner, the
// clock in whole seconds, the bars, the layers between them, and the end with its scores. A kind of scene fills in the steps of its life.
class StageScreen : public Layer, public StageOverDelegate {
public:
    StageScreen(StageNode* stage, Teammate* partner, const std::string& mode);
    ~StageScreen() override;

    StageNode* getStageNode() const { return _stageNode; }  // of the open case; an investigation, while one runs
    Teammate* getPartner() const;                           // or null
    const std::string& getMode() const { return _mode; }    // "hidden_object", "differences", "puzzle" or "time_attack"
    int getStageId() const { return _stageId; }
    const std::string& getSceneName() const { return _sceneName; }
    int getElapsedTime() const { return _elapsed; }  // seconds of play
    int getAccuracyScore() const { return _accuracyScore; }
    bool isPaused() const { return _paused; }
    bool isPlaying() const { return _playing; }            // from the end of the intro to the end of the play
    virtual CCArray* getItems() const { return nullptr; }  // what the bottom bar lists and counts: HOItem objects, or null

    StageTopBar* getTopBar() const { return _topBar; }
    StageBottomBar* getBottomBar() const { return _bottomBar; }
    static float getTopBarHeight();
    CCRect getPlayArea() const;  // between the bars
    // All in points of the window, in drawing order: the scene, what lies over it, the bars, and effects over everything.
    CCNode* getSceneLayer() const { return _sceneLayer; }
    CCNode* getOverlayLayer() const { return _overlayLayer; }
    CCNode* getEffectsLayer() const { return _effectsLayer; }

    void onTimeAway(long seconds) override;
    void build() override;
    void unloadSounds() override;
    void onScreenReady() override;
    void update(float dt) override;
    std::vector<std::string> getSoundEffects() override;
    void onStageOverContinue() override;

    virtual void startPlay();
    void stopPlay();  // all that it has brought is the player's from here on; what follows only tells of it
    void setPaused(bool paused);

protected:
    // --- steps of a kind of scene, in their order
    virtual void buildContent() {}
    virtual void playIntro() {}  // ends with startPlay()
    virtual void onPlayStarted() {}
    virtual void onPauseChanged(bool paused);
    virtual void onSecondElapsed();  // shows the clock
    void stopClock();                // at its end, which counts as endless
    virtual void onPlayStopped() {}  // what is to be seen before the scores; ends with showStageOver()

    // --- the play's scores
    int addFind(const CCPoint& point, bool last);  // counts and shows its points; answers the level of the combo
    virtual int getGoalCount() const = 0;
    virtual int getTimeScore() const;
    void showStageOver();

    // --- rules of the kind of scene, by the stars that the player has; empty or 0 when missing
    std::vector<int> getGoalsRule() const;         // how many goals, and what else the kind of scene asks
    std::vector<int> getItemsRepartition() const;  // how many items of each class are asked for

    // --- files of the scene, and sheets for as long as the screen lives
    std::string getCaseFolder() const;
    std::string resolveStagePath(const std::string& fileName) const;  // "" when there is none
    void loadSheet(const std::string& path) { _sheets.emplace_back(path); }
    void loadThings() { _things.emplace(resolveStagePath(_sceneName + ".plist")); }

private:
    static constexpr int kMaxTime = 600;  // what takes longer counts like this

    void _build();
    bool _isDamaged() const;
    void _leaveDamaged();
    void _onClockTick(float dt);
    void _prepareTopBar();
    void _recordOutcome();
    void _recordStars();
    void _countTrophies();
    CCArray* _getRule(const std::string& name) const;  // in an elite case its elite form
    int _getFindScore(int comboLevel) const;
    int _getPerfectScore() const;

    StageNode* const _stageNode;
    const RefPtr<Teammate> _partner;
    const std::string _mode;
    const int _caseId, _stageId;
    const std::string _sceneName;
    const int _starsAtStart;
    std::deque<LoadedSheet> _sheets;
    std::optional<LoadedSheet> _things;  // that lie in the scene; a puzzle does without
    int _elapsed = 0, _accuracyScore = 0;
    float _playTime = 0;
    bool _paused = false, _playing = false;
    StageOutcome _outcome;  // of the play, from its end on

    // children
    StageTopBar* _topBar = nullptr;
    StageBottomBar* _bottomBar = nullptr;
    CCNode *_sceneLayer = nullptr, *_overlayLayer = nullptr, *_effectsLayer = nullptr;
};

}  // namespace vorlane
