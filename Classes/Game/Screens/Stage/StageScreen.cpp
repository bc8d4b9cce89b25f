/*
 * Runs the play of one scene from setup to scores, and leaves the content to its subclasses.
 * build() makes layers and bars, onScreenReady() starts the intro or leaves a damaged scene, and
 * startPlay() sets the clock going. Each find adds to _accuracyScore; stopPlay() turns score, time
 * and hints into _outcome and the player's record before the subclass shows its ending.
 * showStageOver() then only presents _outcome, so it must come after stopPlay().
 */
#include "Screens/Stage/StageScreen.h"

#include <algorithm>
#include <cmath>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Content/FlashVars.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/Teammate.h"
#include "Player/Player.h"
#include "Player/stageFare.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/findEffects.h"
#include "Sound/SoundManager.h"
#include "TopBar/StarCounter.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kMaxStars = 5;
constexpr int kMaxCombo = 5;
constexpr float kComboStart = 1.3f;  // seconds of play, after which combos run out

int getStars(int caseId, int stageId) {
    const StageScore score = Player::getInstance()->getStageScore(caseId, stageId);
    // Capped, since the number also serves as an index into the rules.
    return std::min(score.stars, kMaxStars);
}

// A rule's value for a number of stars: one number or several.
std::vector<int> readNumbers(CCArray* rule, int stars) {
    // With a rule of 4, [6, 3, 2] a player without stars gets {4} and one with a single star gets
    // {6, 3, 2}.
    if (auto* several = dynamic_cast<CCArray*>(utils::getObjectAtIndex(rule, stars))) return utils::readInts(several);
    return {utils::getIntAtIndex(rule, stars)};
}

}  // namespace

// _starsAtStart is read through _caseId and _stageId, which are declared, and so set, before it.
// It stays fixed, so the rules don't change when this play wins stars.
StageScreen::StageScreen(StageNode* stage, Teammate* partner, const std::string& mode)
    : Layer("StageScreen"),
      _stageNode(stage),
      _partner(partner),
      _mode(mode),
      _caseId(CurrentCity::getInstance()->getCurrentCaseId()),
      _stageId(stage->getStageId()),
      _sceneName(utils::cutAtFirstDot(stage->getAppResource())),
      _starsAtStart(getStars(_caseId, _stageId)) {
    // _isDamaged() looks the texture up under this same path, so the two must stay alike.
    CCTextureCache::sharedTextureCache()->addImage(resolveStagePath(_sceneName + ".webp"));  // it loads while the curtain closes
}

StageScreen::~StageScreen() = default;

Teammate* StageScreen::getPartner() const { return _partner; }

float StageScreen::getTopBarHeight() { return StageTopBar::getHeight(); }

// Needs the bottom bar, so it can't be asked before _build() has made it. In a window 1000 high,
// with bars of 150 below and 80 above, the area starts at 150 and is 770 high.
CCRect StageScreen::getPlayArea() const {
    const CCSize window = getWindowSize();
    const float bottom = _bottomBar->getHeight();
    return {0, bottom, window.width, window.height - bottom - getTopBarHeight()};
}

// --- life

std::vector<std::string> StageScreen::getSoundEffects() { return {"ho/ho_bonus2", "ho/ho_bonus3", "ho/ho_bonus4", "ho/ho_bonus5", "ho/ho_bonus6"}; }

void StageScreen::build() {
    VorlaneGame::getInstance()->refreshTopBar(false);  // it has bars of its own
    Player::getInstance()->levelUpShown = false;
    _build();
}

void StageScreen::_build() {
    _sceneLayer = CCNode::create();
    _overlayLayer = CCNode::create();
    _topBar = StageTopBar::create(_stageNode);
    _bottomBar = StageBottomBar::create();
    _effectsLayer = CCNode::create();
    for (CCNode* part : std::initializer_list<CCNode*>{_sceneLayer, _overlayLayer, _topBar, _bottomBar, _effectsLayer}) addChild(part);
    loadSheet("data/app/ui/common/hintpanel.plist");
    loadSheet("data/app/ui/ho/ho_fx.plist");
    // Last, because the subclasses already use the layers and bars here.
    buildContent();
}

void StageScreen::unloadSounds() {
    Layer::unloadSounds();
    if (StarCounter* stars = VorlaneGame::getInstance()->getStarCounter()) stars->hide(true);
}

// A scene whose files can't be read has nothing to find, or nothing to see, and would never end.
bool StageScreen::_isDamaged() const {
    const CCTexture2D* picture = CCTextureCache::sharedTextureCache()->textureForKey(resolveStagePath(_sceneName + ".webp"));
    const bool lacksThings = _things && (resolveStagePath(_sceneName + ".plist").empty() || _things->isDamaged());
    // The goal count is set by buildContent() in a puzzle, so this check makes sense only after
    // build(). Things count only for a kind of scene that has called loadThings().
    return getGoalCount() == 0 || !picture || picture->isDamaged() || lacksThings;
}

void StageScreen::_leaveDamaged() {
    _stageNode->getCase()->giveUpDamaged();
    stageFare::returnUnused();
    VorlaneGame::getInstance()->returnToMap();
}

void StageScreen::onScreenReady() {
    if (_isDamaged()) return _leaveDamaged();
    TrophyManager::getInstance()->startStage();
    playIntro();
    if (BoosterManager::getInstance()->isSelected(kComboBooster)) _topBar->playComboFill();
}

void StageScreen::update(float dt) {
    // Measures the real time of play in parts of a second. _elapsed is another clock: it counts
    // whole seconds, takes in time away and stops at kMaxTime.
    if (_playing && !_paused) _playTime += dt;
    if (_playing && _playTime >= kComboStart) _topBar->freezeCombo(true);
    _bottomBar->update(dt);
}

void StageScreen::startPlay() {
    _playing = true;
    schedule(&StageScreen::_onClockTick, 1);
    onPlayStarted();
}

void StageScreen::stopPlay() {
    // Lets a second call pass without effect, so that scores and rewards are recorded only once.
    if (!_playing) return;
    _playing = false;
    unschedule(&StageScreen::_onClockTick);
    // Must precede _recordOutcome(), or the bar would take up the new numbers too early.
    _prepareTopBar();
    Player::getInstance()->saveTogether([this] { _recordOutcome(); });
    onPlayStopped();
}

void StageScreen::setPaused(bool paused) {
    // onPauseChanged() hears only of real changes, so the combo isn't paused or resumed twice in a
    // row.
    if (_paused == paused) return;
    _paused = paused;
    onPauseChanged(paused);
}

void StageScreen::onPauseChanged(bool paused) {
    if (paused) getTopBar()->pauseCombo();
    else getTopBar()->resumeCombo();
    getBottomBar()->setEnabled(!paused);
}

void StageScreen::onStageOverContinue() {
    if (StarCounter* stars = VorlaneGame::getInstance()->getStarCounter()) stars->hide(true);
    _stageNode->showEnd();
}

// --- the clock

void StageScreen::_onClockTick(float) {
    // The tick stays scheduled during a pause and just doesn't count.
    if (_paused) return;
    ++_elapsed;
    onSecondElapsed();
}

void StageScreen::onTimeAway(long seconds) {
    // Not shown at once; the next tick does that and also applies the limit. 590 seconds and 60
    // away make 650, and the tick after it goes back to 600.
    if (_playing && !_paused) _elapsed += static_cast<int>(seconds);
}

void StageScreen::onSecondElapsed() {
    // 600 is still shown as a time. The tick to 601 sets the clock back to 600 and shows it as
    // endless, and so does each later one, as the ticks go on.
    if (_elapsed <= kMaxTime) {
        _topBar->setTime(utils::formatClock(_elapsed, 2));
        return;
    }
    stopClock();
}

void StageScreen::stopClock() {
    _elapsed = kMaxTime;
    _topBar->setInfiniteTime(true);
}

// --- scores

int StageScreen::addFind(const CCPoint& point, bool last) {
    // Read before addComboStep(), so a find is paid at the level that the earlier ones have built.
    // The cap keeps it within the levels that _getPerfectScore() reckons with.
    const int combo = std::min(_topBar->getComboLevel(), kMaxCombo);
    const int points = _getFindScore(combo);
    _accuracyScore += points;
    findEffects::showScore(_effectsLayer, point, points, combo);
    findEffects::showBurst(_effectsLayer, point, combo);
    _topBar->setScore(std::to_string(_accuracyScore));
    _topBar->addComboStep(last);
    return combo;
}

int StageScreen::_getFindScore(int comboLevel) const { return utils::getIntAtIndex(_getRule("skill_score_per_mode." + _mode), comboLevel); }

// Every find on the highest level of the combo that it can have.
int StageScreen::_getPerfectScore() const {
    const bool boosted = BoosterManager::getInstance()->isSelected(kComboBooster);
    int score = 0;
    // Eight goals count at levels 0, 1, 2, 3, 4, 5, 5, 5; with the booster all of them count at 5.
    for (int i = 0; i < getGoalCount(); ++i) score += _getFindScore(boosted ? kMaxCombo : std::min(i, kMaxCombo));
    return score;
}

int StageScreen::getTimeScore() const {
    const std::string rules = _mode == "hidden_object" ? "ho" : _mode;
    const auto usual = static_cast<float>(FlashVars::getRuleInt(rules + "_medium_time_per_goal") * getGoalCount());
    // A missing rule or no goals would mean a division by zero below.
    if (usual <= 0) return 0;
    const float share = static_cast<float>(_elapsed) / usual;
    // Falls from 300000 at no time to half of it at the usual time, rounded down to hundreds. With
    // 20 seconds per goal and 6 goals, 120 is usual: 60 seconds give 240000, 120 give 150000 and
    // 180 give 92300.
    return static_cast<int>(std::floor(300000 / (share * share + 1) / 100)) * 100;
}

void StageScreen::showStageOver() {
    SoundManager::getInstance()->fadeOutMusic(true, 2000);
    _topBar->stopCombo();
    _bottomBar->setEnabled(false);
    StageOverScreen* end = StageOverScreen::create(this, _outcome);
    end->setStageOverDelegate(this);
    addChild(end);
}

// Its numbers are those of before, until the rewards are shown.
void StageScreen::_prepareTopBar() {
    VorlaneGame* game = VorlaneGame::getInstance();
    game->showTopBar();
    game->refreshTopBar(true);
    // Brought up to date but kept out of sight; the scene's own bar is still showing.
    if (UITopBar* bar = game->getTopBar()) bar->setVisible(false);
}

void StageScreen::_recordOutcome() {
    Player* player = Player::getInstance();
    _outcome.accuracyScore = _accuracyScore;
    _outcome.timeScore = getTimeScore();
    const HintPanel* hints = _bottomBar->getHintPanel();
    const bool hasFound = _accuracyScore > 0;  // a race can end without a find, and then nothing else brings points
    _outcome.hintsLeft = hints && hasFound ? hints->getHintsLeft() : 0;
    _outcome.perfect = _accuracyScore == _getPerfectScore();
    // Has to be read before addStageScore() changes it. The stars won are the difference: from 2
    // before to 4 after makes 2.
    _outcome.before = player->getStageScore(_caseId, _stageId);
    _outcome.starPointsBefore = player->getStageStarScoreTarget(_stageId);
    _outcome.starPoints = FlashVars::getPreset(_stageId);
    // Drawn before the score is added, because points found by the pet go into the same call, as a
    // sum of their own beside the total.
    if (hasFound && !player->isInTutorial()) _outcome.find = PetManager::getInstance()->drawReward(_outcome.before.stars == kMaxStars);
    if (_outcome.find) {
        TrophyManager::getInstance()->addLuckyFind();
        for (const RewardItemData& prize : _outcome.find->getPrizes()) player->promiseReward(prize);
    }
    _outcome.result = player->addStageScore(_stageId, _outcome.getTotalScore(), _outcome.getPetBonus());
    player->addCoins(_outcome.result.coins, false);
    player->addXp(_outcome.result.xp, false);
    _stageNode->markDone();
    stageFare::confirm();
    _outcome.starsWon = getStars(_caseId, _stageId) - _outcome.before.stars;
    // From here on the new stars are in the record, which both of these steps build on.
    if (!player->isInTutorial()) _recordStars();
    _countTrophies();
}

// With its last star a solved case earns the gold medal.
void StageScreen::_recordStars() {
    Player* player = Player::getInstance();
    // Only for the play that brought the last star, not for later ones with all stars already won.
    if (_outcome.starsWon > 0 && getStars(_caseId, _stageId) == kMaxStars) player->addNews({News::kMasteredScene, _caseId, _stageId});
    Case* current = CurrentCity::getInstance()->getCurrentCase();
    if (!current) return;
    const RefPtr<CCArray> opened = current->collectStarUnlockedStages();
    for (int i = 0; opened && i < opened->count(); ++i) {
        const int stage = static_cast<StageNode*>(opened->objectAtIndex(i))->getId();
        player->copyHighScoreToElite(_caseId, stage);
        player->addNews({News::kBonusScene, _caseId, stage});
    }
    // Gold takes the place of silver only. A case that still lacks stars, or has any other medal
    // or none, stops here, so gold is won and told of once.
    if (player->getMissingStars(_caseId) > 0 || player->getCaseMedal(_caseId, true) != kSilverMedal) return;
    player->winMedal(_caseId, kGoldMedal);
    if (!current->isElite() && current->isFinishedWithAllStars() && current->canBeReplayed()) player->addNews({News::kEliteMode, _caseId});
}

void StageScreen::_countTrophies() {
    TrophyManager* trophies = TrophyManager::getInstance();
    // Filled in completely before the two calls at the end, which tell the manager that the stage
    // is done.
    TrophyStageData* data = trophies->getStageData();
    data->playTime = static_cast<int>(_playTime);  // the clock can stand still
    data->partnerHasAllHints = _partner && _partner->hasAllHints();
    data->stage = _stageNode;
    data->score = _outcome.getTotalScore();
    if (_mode == "time_attack") data->timeAttackStars = _outcome.starsWon;
    trophies->onStageCompleted();
    trophies->onStageScore();
}

// --- rules

CCArray* StageScreen::_getRule(const std::string& name) const {
    // For the goals of a puzzle this asks for "goals_per_mode.puzzle", or
    // "elite_goals_per_mode.puzzle" in an elite case.
    return FlashVars::getRuleArray((CurrentCity::getInstance()->isCurrentCaseElite() ? "elite_" : "") + name);
}

std::vector<int> StageScreen::getGoalsRule() const { return readNumbers(_getRule("goals_per_mode." + _mode), _starsAtStart); }

std::vector<int> StageScreen::getItemsRepartition() const { return readNumbers(_getRule("items_repartition"), _starsAtStart); }

// --- files

std::string StageScreen::getCaseFolder() const { return CurrentCity::getInstance()->getCaseFolder(); }

std::string StageScreen::resolveStagePath(const std::string& fileName) const {
    return FileUtils::resolveContentPath(getCaseFolder() + "/" + fileName);
}

}  // namespace vorlane
