#pragma once

#include <string>
#include <vector>

#include "Popup/Popup.h"
#include "Screens/Stage/Bars/StarGauge.h"
#include "Screens/Stage/StageOutcome.h"
#include "Screens/StageOver/LeaderBoard.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;
class FinalScoreBox;
class RewardsBox;
class ScoreBubble;
class StagePraise;
class StageReport;
class StageScreen;
class StarCounter;
class StarsBox;

class StageOverDelegate {
public:
    virtual ~StageOverDelegate() = default;
    virtual void onStageOverContinue() {}  // the player leaves the scene
};

// The end of a scene, laid over its screen: counts up what the play brought, and announces what came with it. A tap goes
// straight to the end of what is being shown.
class StageOverScreen : public SimpleLayer, public StarDelegate, public GaugeDelegate, public LeaderBoardDelegate, public PopupDelegate {
public:
    static StageOverScreen* create(StageScreen* stage, const StageOutcome& outcome);
    void setStageOverDelegate(StageOverDelegate* delegate) { _stageOverDelegate = delegate; }  // not held

    const StageOutcome& getOutcome() const { return _outcome; }

    std::vector<std::string> getSoundEffects() override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;

    void onStarReached(StarGauge* gauge, StarItem* star) override;
    void onGaugeFilled(StarGauge* gauge) override;
    void onLeaderBoardFinished() override;
    void onLeaderBoardInvite() override;
    void popupDidClose(Popup* popup) override;  // with what the pet has found

private:
    enum class Step { Darkening, Report, Results, PetPoints, Finished };

    StageOverScreen(StageScreen* stage, const StageOutcome& outcome);
    void _prepare();
    void _darkenScene();
    void _fillScene();
    void _finishStep();

    // --- the report
    void _startReport();
    void _addPanel();

    // --- the results, in their order
    void _startResults();
    void _changeBars();
    void _countStars(StarCounter* counter) const;
    void _buildBoxes();
    int _getScore() const;  // as far as it is told; so are the next ones
    int _getStarPoints() const;
    void _showHighScore(bool animated);
    void _showFinalScore();
    void _showStars();
    void _fillStars();
    void _sendStar();
    void _showRewards();
    void _sendCoins();
    void _showCoins();
    void _letPartnerLeave();
    void _showLeaderBoard();
    void _finishResults();  // all at once
    void _settleScore();

    // --- the end: what the pet has found, and then all other news
    void _end();
    void _tellFind();
    void _countPetPoints();
    void _finish();
    void _tellNews();
    void _showButtons();
    ControlButton* _addButton(const std::string& title, int color, float width, const CCPoint& place, CCControlSelector selector);
    void _onContinue();
    void _onThank();
    void _leave();

    const LoadedSheet _sheet{"data/app/ui/score_panel/score_panel.plist"}, _ribbonSheet{"data/app/ui/popup/basic_popup.plist"};
    StageScreen* const _stage;  // the parent
    const StageOutcome _outcome;
    StageOverDelegate* _stageOverDelegate = nullptr;

    Step _step = Step::Darkening;
    int _starsSent = 0;    // to their counter
    int _bonusPoints = 0;  // of a happy hour, for the stars; until they are filled in
    bool _areCoinsShown = false;

    // children
    CCLayerColor* _darkness = nullptr;  // over the scene
    CCNodeRGBA* _panel = nullptr;
    StagePraise* _praise = nullptr;
    StageReport* _report = nullptr;
    FinalScoreBox* _finalScore = nullptr;
    StarsBox* _stars = nullptr;  // null in a scene without stars
    RewardsBox* _rewards = nullptr;
    CCNode* _flights = nullptr;
    ScoreBubble* _scoreBubble = nullptr;
    LeaderBoard* _leaderBoard = nullptr;  // null in the tutorial
};

}  // namespace vorlane
