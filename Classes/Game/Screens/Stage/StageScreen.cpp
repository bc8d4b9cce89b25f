#include "Screens/Stage/StageScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Content/FlashVars.h"
#include "Managers/Social/Teammate.h"
#include "Player/Player.h"
#include "TopBar/StarCounter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kMaxStars = 5;
constexpr int kMaxCombo = 5;

int getStars(int stageId) {
    const StageScore score = Player::getInstance()->getStageScore(CurrentCity::getInstance()->getCurrentCaseId(), stageId);
    return std::min(score.stars, kMaxStars);
}

// A rule's value for a number of stars: one number or several.
std::vector<int> readNumbers(CCArray* rule, int stars) {
    if (auto* several = dynamic_cast<CCArray*>(utils::getObjectAtIndex(rule, stars))) {
        std::vector<int> numbers;
        for (int i = 0; i < several->count(); ++i) numbers.push_back(utils::getIntAtIndex(several, i));
        return numbers;
    }
    return {utils::getIntAtIndex(rule, stars)};
}

}  // namespace

StageScreen::StageScreen(StageNode* stage, Teammate* partner, const std::string& mode)
    : Layer("StageScreen"),
      _stageNode(stage),
      _partner(partner),
      _mode(mode),
      _stageId(stage->getStageId()),
      _sceneName(utils::cutAtFirstDot(stage->getAppResource())),
      _starsAtStart(getStars(_stageId)) {}

StageScreen::~StageScreen() = default;

Teammate* StageScreen::getPartner() const { return _partner; }

float StageScreen::getTopBarHeight() { return utils::getScreenHeightInches() >= 3 ? 70 : 96; }

CCRect StageScreen::getPlayArea() const {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    return {0, 0, window.width, window.height - getTopBarHeight()};
}

// --- life

std::vector<std::string> StageScreen::getSoundEffects() {
    return {"ho/ho_bonus2", "ho/ho_bonus3", "ho/ho_bonus4", "ho/ho_bonus5", "ho/ho_bonus6"};
}

void StageScreen::preloadSounds() {
    Layer::preloadSounds();
    _build();
    initBars();
}

void StageScreen::unloadSounds() {
    Layer::unloadSounds();
    if (StarCounter* stars = VorlaneGame::getInstance()->getStarCounter()) stars->hide(true);
}

void StageScreen::onScreenReady() {
    playIntro();
    onIntroLaunched();
}

void StageScreen::_build() {
    Player::getInstance()->levelUpShown = false;
    _sceneLayer = CCNode::create();
    _overlayLayer = CCNode::create();
    _effectsLayer = CCNode::create();
    for (CCNode* layer : {_sceneLayer, _overlayLayer, _effectsLayer}) addChild(layer);
    buildContent();
}

// --- the clock

void StageScreen::startPlay() {
    _playing = true;
    onPlayStarted();
    schedule(&StageScreen::_onClockTick, 1);
    onClockStarted();
}

void StageScreen::stopPlay() {
    unschedule(&StageScreen::_onClockTick);
    onPlayStopped();
}

void StageScreen::_onClockTick(float) {
    if (_paused) return;
    ++_elapsed;
    onSecondElapsed();
}

void StageScreen::onTimeAway(long seconds) {
    if (_playing && !_paused) _elapsed += static_cast<int>(seconds);
}

void StageScreen::limitElapsedTime(int seconds) { _elapsed = std::min(_elapsed, seconds); }

void StageScreen::setPaused(bool paused) {
    if (_paused == paused) return;
    _paused = paused;
    onPauseChanged(paused);
}

// --- rules and files

CCArray* StageScreen::_getRule(const std::string& name) const {
    return FlashVars::getRuleArray((CurrentCity::getInstance()->isCurrentCaseElite() ? "elite_" : "") + name);
}

std::vector<int> StageScreen::getGoalsRule() const { return readNumbers(_getRule("goals_per_mode." + _mode), _starsAtStart); }

std::vector<int> StageScreen::getItemsRepartition() const { return readNumbers(_getRule("items_repartition"), _starsAtStart); }

int StageScreen::getFindScore(int comboLevel) const {
    return utils::getIntAtIndex(_getRule("skill_score_per_mode." + _mode), std::min(comboLevel, kMaxCombo));
}

std::string StageScreen::resolveStagePath(const std::string& fileName) const {
    return FileUtils::resolveContentPath(CurrentCity::getInstance()->getCaseFolder() + "/" + fileName);
}

}  // namespace vorlane
