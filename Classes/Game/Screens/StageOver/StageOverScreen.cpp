/*
 * Plays the end of a stage as a chain of timed steps: the stage darkens, a report runs, then the
 * score, stars, rewards and ranking follow, then the points of the pet, and last the news and the
 * buttons. Most steps start the next one by a delayed call or by a callback from a gauge, the
 * leader board or a popup. _step tells which part is running; it decides what a tap does and
 * whether the pet's points are counted yet. A tap goes through _settleScore, which stops what is
 * under way and sets the end values directly.
 */
#include "Screens/StageOver/StageOverScreen.h"

#include <algorithm>
#include <utility>

#include "App/CheckpointTracker.h"
#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Player/Player.h"
#include "Popup/PopupTitle.h"
#include "Popups/Pets/LuckyFindPopup.h"
#include "Popups/Rewards/NewCrownPopup.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Social/FriendPassedPopup.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/RecruitPopup.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/Bars/StarsBox.h"
#include "Screens/Stage/StageScreen.h"
#include "Screens/Stage/backdrop.h"
#include "Screens/StageOver/FinalScoreBox.h"
#include "Screens/StageOver/RewardsBox.h"
#include "Screens/StageOver/ScoreBubble.h"
#include "Screens/StageOver/StagePraise.h"
#include "Screens/StageOver/StageReport.h"
#include "Screens/StageOver/flyingPicture.h"
#include "Screens/StageOver/partnerThanks.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "TopBar/StarCounter.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr GLubyte kDarkness = 140;
constexpr float kDarkeningTime = 1.2f;
constexpr CCSize kPanel{1080, 1110};
constexpr float kPanelX = 436, kLeaderBoardX = -570;  // from the middle of the window
// The panel covers 691 - 555 = 136 to 691 + 555 = 1246 in height, so the leader board starts level
// with its upper edge and the buttons lie about on its lower one.
constexpr float kPanelY = 691, kFinalScoreY = 1000, kStarsY = 716, kRewardsY = 327, kButtonY = 142, kLeaderBoardTop = 1246;
constexpr float kAboveBar = 64;  // how much higher the panel stands while the scene has its bar
constexpr int kFillTime = 300;   // ms, of each star

// In a window 2000 wide, x is 1000 + 436 = 1436.
CCPoint getPanelPlace(float y) { return {getWindowSize().width / 2 + kPanelX, y}; }

// A box slides in from below, while it appears.
void slideIn(CCNodeRGBA* box, float way, float time) {
    // The current position is taken as the goal, so the box must stand at its final place before
    // the call. A negative way lets it come from above.
    const CCPoint place = box->getPosition();
    box->setVisible(true);
    box->setOpacity(0);
    box->setPosition(place - CCPoint(0, way));
    box->runAction(CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(time, place)), CCFadeTo::create(time, 255)));
}

void showAt(CCNodeRGBA* box, const CCPoint& place) {
    // Ends a slideIn at any point of its way. The place is passed in because the box's own
    // position may be one in between.
    box->stopAllActions();
    box->setVisible(true);
    box->setOpacity(255);
    box->setPosition(place);
}

}  // namespace

// --- making

StageOverScreen::StageOverScreen(StageScreen* stage, const StageOutcome& outcome)
    : SimpleLayer("StageOverScreen", true), _stage(stage), _outcome(outcome) {}

StageOverScreen* StageOverScreen::create(StageScreen* stage, const StageOutcome& outcome) {
    auto* screen = autoreleased(new StageOverScreen(stage, outcome));
    // The screen is already autoreleased, so a failed init needs no clean-up here. _prepare adds
    // children and starts the clock, and so comes after init.
    if (!screen->init()) return nullptr;
    screen->_prepare();
    return screen;
}

std::vector<std::string> StageOverScreen::getSoundEffects() {
    return {"ho/ho_stageclear", "ho/ho_scorestar", "ho/ho_scoreup", "ho/ho_finalscoreup", "ho/ho_scorecoins", "ho/ho_score", "ho/ho_highscore"};
}

void StageOverScreen::_prepare() {
    preloadSounds();
    const Player* player = Player::getInstance();
    _darkenScene();
    // The flying pictures have a node of their own, so that _settleScore can remove them all at
    // once. Order 5 puts them above the boxes (2) and the buttons (3).
    _flights = CCNode::create();
    addChild(_flights, 5);
    setTouchEnabled(true);
    CCClickSeries::shared().changeStage();  // a tap after the last find doesn't mean the report
    if (player->isInTutorial()) CheckpointTracker::getInstance()->passCheckpoint("FIRST_HO_STAGE_OVER_SCREEN");
    // The wait equals the fade of the darkness, so the report starts when the stage is fully
    // dimmed. Until then _step is Darkening, and a tap skips nothing.
    utils::callAfterDelay(this, &StageOverScreen::_startReport, kDarkeningTime);
}

// Below the bars.
void StageOverScreen::_darkenScene() {
    _darkness = CCLayerColor::create({0, 0, 0, 0}, getWindowSize().width, getWindowSize().height);
    _darkness->runAction(CCFadeTo::create(kDarkeningTime, kDarkness));
    // This is a child of the stage's overlay and not of this screen. The picture from _fillScene
    // joins it there with 1001 and so covers it.
    _stage->getOverlayLayer()->addChild(_darkness, 1000);
}

// Where its bars were, the scene ends. So it goes dark, and its picture comes out of the dark, larger and out of focus.
void StageOverScreen::_fillScene() {
    constexpr float kTime = 0.25f;
    const std::string picture = FileUtils::resolveContentPath(utils::resolveResourcePath(_stage->getStageNode()->getAppResource(), ".webp"));
    const CCSize window = getWindowSize();
    CCSprite* backdrop = createBackdrop(picture, CCRect(0, 0, window.width, window.height - UITopBar::kHeight / 2));
    // Without a picture the scene stays visible under its half-dark layer, since nothing has been
    // hidden yet.
    if (!backdrop) return;
    CCCallFunc* hideScene = CCCallFunc::create([scene = _stage->getSceneLayer()](CCNode*) { scene->setVisible(false); });
    // The scene is hidden once the layer is fully black, so its going can't be seen. Then the
    // layer can go too, and the picture fades in after the same 0.25 s.
    _darkness->runAction(CCSequence::create(CCFadeTo::create(kTime, 255), hideScene, CCHide::create()));  // black is what remains
    backdrop->setOpacity(0);
    backdrop->runAction(CCSequence::create(CCDelayTime::create(kTime), CCFadeTo::create(kTime, 255)));
    _stage->getOverlayLayer()->addChild(backdrop, 1001);
}

// --- taps

bool StageOverScreen::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (!Layer::ccTouchBegan(touch, event)) return false;
    // _finalScore exists from _buildBoxes on, so the step has to be tested before it is used.
    if (_step == Step::Finished && _finalScore->getTouchArea().containsPoint(_finalScore->convertTouchToNodeSpace(touch))) {
        SoundManager::getInstance()->playEffect("common/ui_mouseover");
        _scoreBubble->stopAllActions();
        _scoreBubble->runAction(CCEaseBackOut::create(CCScaleTo::create(0.3f, 1.2f)));
    }
    // The touch is claimed in every step, as ccTouchEnded, which does the skipping, comes only for
    // a claimed touch.
    return true;
}

void StageOverScreen::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    // Before the end, lifting the finger skips the current step; after it, this just closes the
    // bubble that ccTouchBegan opened.
    if (_step != Step::Finished) return _finishStep();
    ccTouchCancelled(touch, event);
}

void StageOverScreen::ccTouchCancelled(CCTouch*, CCEvent*) {
    // The bubble is made with the results, but a touch can be cancelled before that.
    if (!_scoreBubble) return;
    _scoreBubble->stopAllActions();
    _scoreBubble->runAction(CCEaseBackIn::create(CCScaleTo::create(0.2f, 0)));
}

void StageOverScreen::_finishStep() {
    CCClickSeries::shared().dropRepeats();
    if (_step == Step::Report) {
        _report->finish();
        _startResults();
    } else if (_step == Step::Results) {
        _finishResults();
    } else if (_step == Step::PetPoints) {
        // The score is settled while the step is still PetPoints, which already counts the pet's
        // bonus. _finish then moves on to the news and the buttons.
        _settleScore();
        _finish();
    }
}

// --- the report

void StageOverScreen::_startReport() {
    _step = Step::Report;
    SoundManager::getInstance()->playEffect("ho/ho_stageclear");
    _addPanel();
    // Outside "time_attack" the text is the same for every outcome. In that mode a timeScore above
    // 0 means that the race was won.
    const char* text = _stage->getMode() != "time_attack" ? "StageClearBubbleText"
                       : _outcome.timeScore > 0           ? "RaceWonBubbleText"
                                                          : "TimeUpBubbleText";
    _praise = StagePraise::create(TextManager::getText(text), _stage->getBottomBar()->getHeight());
    addChild(_praise);
    _praise->enter();
    _report = StageReport::create(_stage, _outcome);
    addChild(_report, 1);
    // The report leads on by itself when it is through; a tap takes the other way, through
    // _finishStep.
    _report->start([this] { _startResults(); });
}

// The name of the scene lies on its upper edge.
void StageOverScreen::_addPanel() {
    _panel = addGroup(this, getPanelPlace(kPanelY + kAboveBar));
    addPanel(_panel, "score_panel", kPanel);
    PopupTitle* title = PopupTitle::create(TextManager::getText(_stage->getStageNode()->getName()));
    title->fit(CCSize(660, 100), 1.25f);
    title->setPositionY(kPanel.height / 2);
    _panel->addChild(title);
    // With -100 the panel drops in from above, unlike the boxes, which rise.
    slideIn(_panel, -100, 0.3f);
}

// --- the results

void StageOverScreen::_startResults() {
    _step = Step::Results;
    _changeBars();
    _fillScene();
    _panel->stopAllActions();  // a quick tap finds it on its way
    // The slide that was just stopped may have left the panel half transparent.
    _panel->setOpacity(255);
    _panel->runAction(CCEaseSineInOut::create(CCMoveTo::create(0.5f, getPanelPlace(kPanelY))));
    _praise->lower();
    // The boxes have to be built before the next line, which folds the report into the place of
    // the final score.
    _buildBoxes();
    _report->foldInto(_finalScore->getPosition());
    utils::callAfterDelay(this, &StageOverScreen::_showFinalScore, 0.6f);
}

// The bars of the scene go, those of the game come.
void StageOverScreen::_changeBars() {
    constexpr float kTime = 0.5f, kWay = 300;
    const auto leave = [](CCNode* bar, float way) {
        // The bars are hidden after their way out and not removed, as they belong to the stage.
        bar->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(kTime, CCPoint(0, way))), CCHide::create()));
    };
    leave(_stage->getTopBar(), kWay);
    leave(_stage->getBottomBar(), -kWay);

    VorlaneGame* game = VorlaneGame::getInstance();
    if (UITopBar* bar = game->getTopBar()) {
        bar->setVisible(true);
        const CCPoint place(bar->getPositionX(), getWindowSize().height);
        bar->setInteractionBlocked(Player::getInstance()->isInTutorial());
        // The bar starts just outside the window, its own height and 10 more above its place, and
        // comes down while the stage's bars leave.
        bar->setPosition(place + CCPoint(0, UITopBar::kHeight + 10));
        bar->runAction(CCEaseSineOut::create(CCMoveTo::create(kTime, place)));
    }
    if (StarCounter* counter = game->getStarCounter()) {
        // The count is set before the counter is shown, so that it doesn't give away the new
        // stars.
        _countStars(counter);
        counter->show(false);
    }
}

// Without those that are still to fly there.
void StageOverScreen::_countStars(StarCounter* counter) const {
    counter->setFromPlayer();
    // The player's count already holds the stars won here. With 20 stars, 2 of them new, it shows
    // 18 at first and 19 once one has been sent.
    counter->setCount(counter->getCount() - _outcome.starsWon + _starsSent);
}

void StageOverScreen::_buildBoxes() {
    _finalScore = FinalScoreBox::create();
    _rewards = RewardsBox::create(_outcome.result.xp, _outcome.result.coins);
    _finalScore->setPosition(getPanelPlace(kFinalScoreY));
    _rewards->setPosition(getPanelPlace(kRewardsY));
    std::vector<CCNodeRGBA*> boxes{_finalScore, _rewards};
    // Without star points there is no box, _stars stays null, and _showStars goes straight on to
    // the rewards.
    if (_outcome.starPoints) {
        _stars = StarsBox::create(_outcome.starPoints);
        _stars->setPosition(getPanelPlace(kStarsY));
        // The gauge begins with the points from before this play, so that the filling shows just
        // what is new.
        _stars->getStarGauge()->setScore(false, _outcome.starPointsBefore);
        _stars->getStarGauge()->setStarDelegate(this);
        _stars->getStarGauge()->setGaugeDelegate(this);
        boxes.push_back(_stars);
    }
    for (CCNodeRGBA* box : boxes) {
        // slideIn fades the box alone; its parts follow because the opacity cascades.
        box->setCascadeOpacityEnabled(true);
        box->setVisible(false);
        addChild(box, 2);
    }
    _scoreBubble = ScoreBubble::create(_outcome);
    // The bubble is there but has no size until a touch on the final score lets it grow.
    _scoreBubble->setScale(0);
    _scoreBubble->setPosition(getPanelPlace(kFinalScoreY - 210));
    addChild(_scoreBubble, 10);
}

// This relies on the order of the Step values: PetPoints and Finished come after Results and
// include the bonus. Whoever adds a step must put it on the right side.
int StageOverScreen::_getScore() const { return _outcome.getTotalScore() + (_step > Step::Results ? _outcome.getPetBonus() : 0); }

// What the pet adds is the rest, also where it is more than the stars take.
int StageOverScreen::_getStarPoints() const {
    const int all = Player::getInstance()->getStageStarScoreTarget(_stage->getStageId());
    if (_step > Step::Results) return all;
    // With a target of 1000, a pet bonus of 100, 300 points before and a score of 500, this is
    // max(900, 800) = 900, and 100 are left for the pet. With 800 before, the stars take all 1000
    // at once and nothing is left.
    return std::max(all - _outcome.getPetBonus(), std::min(all, _outcome.starPointsBefore + _outcome.getTotalScore()));
}

void StageOverScreen::_showHighScore(bool animated) {
    // The test is made again once the pet's points are in. With an old record of 1000, a score of
    // 950 shows nothing yet, but 1050 does.
    if (_outcome.result.improved && _getScore() > _outcome.before.high) _finalScore->showHighScore(animated);
}

void StageOverScreen::_showFinalScore() {
    SoundManager::getInstance()->playEffect("ho/ho_finalscoreup");
    slideIn(_finalScore, 200, 0.8f);
    _finalScore->animateTo(_getScore());
    utils::callAfterDelay(this, &StageOverScreen::_showStars, FinalScoreBox::kCountingTime + 0.3f);
}

void StageOverScreen::_showStars() {
    _showHighScore(true);
    if (!_stars) return _showRewards();
    slideIn(_stars, 300, 0.6f);
    _stars->getStarGauge()->showNextStarTooltip();
    // These are the points that neither the earlier plays nor the score explain: in the example at
    // _getStarPoints 900 - 300 - 500 = 100. Where the target caps the sum the difference can be
    // negative, hence the 0.
    _bonusPoints = std::max(0, _getStarPoints() - _outcome.starPointsBefore - _outcome.getTotalScore());
    utils::callAfterDelay(this, &StageOverScreen::_fillStars, 0.8f);
}

// First with the points of the scene, then with what a happy hour adds to them.
void StageOverScreen::_fillStars() {
    StarGauge* gauge = _stars->getStarGauge();
    // This adds the distance to the goal and not a fixed amount, so it serves both rounds. In the
    // example the first one adds 900 - 100 - 300 = 500; after the pet, with no bonus open, it adds
    // 1000 - 900 = 100.
    gauge->addScore(_getStarPoints() - _bonusPoints - gauge->getScore(), kFillTime);
    gauge->start();
}

void StageOverScreen::onStarReached(StarGauge*, StarItem* star) {
    SoundManager::getInstance()->playEffect("ho/ho_scorestar");
    _stars->land(star);
}

void StageOverScreen::onGaugeFilled(StarGauge* gauge) {
    gauge->showNextStarTooltip();
    // The bonus is taken out here, so that the second filling, which ends in this method again,
    // finds 0 and goes on to the stars.
    const int bonus = std::exchange(_bonusPoints, 0);
    if (bonus == 0 || gauge->isFull()) return _sendStar();
    gauge->flyHappyHourFlag(CCPoint(0, kFinalScoreY - kStarsY));
    gauge->addScore(bonus, kFillTime);
    // The flag flies from the final score to the gauge; the filling waits 1.5 s for it.
    runAction(CCSequence::create(CCDelayTime::create(1.5f), CCCallFunc::create([gauge](CCNode*) { gauge->start(); })));
}

// The new stars fly to the counter, one by one.
void StageOverScreen::_sendStar() {
    StarCounter* counter = VorlaneGame::getInstance()->getStarCounter();
    // This counts the stars that the gauge shows beyond those from before the play. _starsSent
    // goes on over both rounds, so stars that the pet's points bring are sent without repeating
    // the earlier ones.
    const int reached = _stars->getStarGauge()->getStarCount() - _outcome.before.stars;
    if (!counter || _starsSent >= reached) {
        // The stars are sent once in the results and perhaps once more after the pet's points; the
        // step tells which way to go on.
        if (_step == Step::Results) _showRewards();
        else utils::callAfterDelay(this, &StageOverScreen::_finish, 0.8f);
        return;
    }
    // Stars count from 0 here. With 1 star before and 3 now, stars 1 and 2 fly, at the pitches
    // 1.26 and 1.498.
    const int star = _outcome.before.stars + _starsSent;
    const CCPoint start = _stars->getStarPosition(star);
    ++_starsSent;
    constexpr float kPitches[] = {1, 1.26f, 1.498f, 1.682f, 2};  // F A C D F
    SoundManager::getInstance()->playEffectWithParams("ho/ho_highscore", false, kPitches[std::clamp(star, 0, 4)], 0, 1);
    addFlyingPicture(_flights, "starcounter_star", start, counter->getStarPosition(), 0, [counter] { counter->addStar(); });
    utils::callAfterDelay(this, &StageOverScreen::_sendStar, 0.4f);
}

void StageOverScreen::_showRewards() {
    slideIn(_rewards, 200, 0.6f);
    _rewards->playXpBonus();
    utils::callAfterDelay(this, &StageOverScreen::_showCoins, 0.6f);
    if (_outcome.result.coins > 0) utils::callAfterDelay(this, &StageOverScreen::_sendCoins, 0.6f);
    // The partner waits until the bonus on the coins, if there is one, has been played.
    utils::callAfterDelay(this, &StageOverScreen::_letPartnerLeave, _rewards->hasCoinsBonus() ? 3.3f : 1.8f);
}

void StageOverScreen::_sendCoins() {
    // The number of flying coins is the same for any gain.
    constexpr int kFlying = 6;
    RewardFlight::start(RewardFlight::Kind::Coins, kFlying, _flights, _rewards->getCoinsPosition(), nullptr);
}

// They are in the player's purse since the end of the play.
void StageOverScreen::_showCoins() {
    // The delayed call and a tap can both lead here, and the coins item must be added once.
    if (_areCoinsShown) return;
    _areCoinsShown = true;
    _rewards->addCoinsItem(_outcome.result.coins, true);
    if (_outcome.result.coins > 0) SoundManager::getInstance()->playEffect("ho/ho_scorecoins");
    if (UITopBar* bar = VorlaneGame::getInstance()->getTopBar()) bar->showGains();
}

// For the ranking; without one he stays.
void StageOverScreen::_letPartnerLeave() {
    // In the tutorial no leader board is made, so the end follows directly.
    if (Player::getInstance()->isInTutorial()) return _end();
    _praise->leave();
    // leave removes the partner from the screen when he is out, so the pointer must not be used
    // again. The 0.4 s give him time for his way of 0.3 s.
    _praise = nullptr;
    utils::callAfterDelay(this, &StageOverScreen::_showLeaderBoard, 0.4f);
}

void StageOverScreen::_showLeaderBoard() {
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId();
    CCDictionary* scores = Player::getInstance()->getTeammateScores(caseId, _stage->getStageId(), true);
    // The player's score is put among the others just while the board is made. It is the score
    // without the pet's bonus, which raiseScore adds later.
    scores->setObject(CCInteger::create(_outcome.getTotalScore()), LeaderBoard::kPlayerId);
    _leaderBoard = LeaderBoard::create(scores, _outcome.before.high);
    scores->removeObjectForKey(LeaderBoard::kPlayerId);  // they are the player's records of the others
    _leaderBoard->setDelegate(this);
    _leaderBoard->setPosition(getWindowSize().width / 2 + kLeaderBoardX, kLeaderBoardTop);
    addChild(_leaderBoard, 2);
    _leaderBoard->show();
}

void StageOverScreen::onLeaderBoardFinished() {
    // The board's message counts during the results alone; later steps have their own way on.
    if (_step == Step::Results) _end();
}

void StageOverScreen::onLeaderBoardInvite() {
    // The cast gives both branches one type, as the two popups are different classes.
    Popup* popup = Player::getInstance()->isFacebookConnected() ? static_cast<Popup*>(RecruitPopup::create())
                                                                : InviteFriendsPopup::create(MessageCenter::kGift, {"Leaderboard"});
    popup->open();
}

void StageOverScreen::_finishResults() {
    // The delayed steps are stopped first, so that none of them moves or adds something after the
    // boxes have been put in place.
    _settleScore();
    _report->setVisible(false);
    showAt(_finalScore, getPanelPlace(kFinalScoreY));
    if (_stars) showAt(_stars, getPanelPlace(kStarsY));
    showAt(_rewards, getPanelPlace(kRewardsY));
    _showCoins();
    _rewards->finishBonus();
    if (Player::getInstance()->isInTutorial()) return _end();
    if (_praise) _praise->leave();
    _praise = nullptr;
    // A tap may come before the board's turn. Outside the tutorial, onLeaderBoardFinished is what
    // leads on to _end.
    if (!_leaderBoard) _showLeaderBoard();
    _leaderBoard->finishSteps();
}

void StageOverScreen::_settleScore() {
    stopAllActions();
    // The pet's badge goes too, and with it its pending call of _countPetPoints, which would count
    // the points a second time.
    _flights->removeAllChildren();
    _finalScore->setScore(_getScore());
    _showHighScore(false);
    if (_leaderBoard) _leaderBoard->raiseScore(_getScore());
    if (_stars) {
        _bonusPoints = 0;
        _stars->getStarGauge()->setScore(true, _getStarPoints());
        _stars->getStarGauge()->showNextStarTooltip();
        // The stars in flight count as sent. The gauge has to hold its final score by now, and
        // _countStars below needs the new number.
        _starsSent = _stars->getStarGauge()->getStarCount() - _outcome.before.stars;
    }
    if (StarCounter* counter = VorlaneGame::getInstance()->getStarCounter()) _countStars(counter);
}

// --- the end

void StageOverScreen::_end() {
    // _end can be asked for more than once, but the popups must be queued a single time.
    if (_step != Step::Results) return;
    const std::vector<User*> passed = _leaderBoard ? _leaderBoard->getPassedUsers() : std::vector<User*>();
    // The step is still Results, so the score named here is the one without the pet's bonus.
    if (!passed.empty()) FriendPassedPopup::create(passed.front(), _getScore())->enqueue(Popup::kLast);
    if (_outcome.find) _tellFind();
    // With a bonus, popupDidClose goes on from here, or a tap does. A find without one is just
    // told, and the end comes at once.
    if (_outcome.getPetBonus() > 0) _step = Step::PetPoints;
    else _finish();
}

void StageOverScreen::_tellFind() {
    LuckyFindPopup* popup = LuckyFindPopup::create(*_outcome.find);
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

// A badge brings points from where the popup was to the score; then they fill the stars.
void StageOverScreen::popupDidClose(Popup*) {
    // For a find without points the step is already Finished, and there is nothing to count.
    if (_step != Step::PetPoints) return;
    const CCSize window = getWindowSize();
    CCNodeRGBA* badge = addGroup(_flights, {window.width / 2, window.height / 2});
    addShine(badge, "score_shine", CCPointZero, 5)->setScale(1.8f);
    addSprite(badge, "score_pet_bonus");
    // The badge reaches the score after 1 s and starts the counting there, then grows and fades
    // for 2 s while the numbers run.
    badge->runAction(
        CCSequence::create(CCSpawn::create(CCEaseSineInOut::create(CCMoveTo::create(1, _finalScore->getPosition())), CCScaleTo::create(1, 1.5f)),
                           CCCallFunc::create(this, &StageOverScreen::_countPetPoints),
                           CCSpawn::create(CCScaleTo::create(2, 2.5f), CCFadeOut::create(2)), CCRemoveSelf::create()));
}

void StageOverScreen::_countPetPoints() {
    SoundManager::getInstance()->playEffect("ho/ho_finalscoreup");
    _finalScore->animateTo(_getScore());
    _showHighScore(true);
    _leaderBoard->raiseScore(_getScore());
    // By now no happy hour points are open, so _fillStars adds the pet's share alone;
    // onGaugeFilled and _sendStar then lead to _finish.
    utils::callAfterDelay(this, _stars ? &StageOverScreen::_fillStars : &StageOverScreen::_finish, FinalScoreBox::kCountingTime);
}

void StageOverScreen::_finish() {
    _step = Step::Finished;
    _tellNews();
    _showButtons();
}

void StageOverScreen::_tellNews() {
    const int crown = _leaderBoard ? _leaderBoard->getPodiumIndex() : -1;
    // An index below 0 means no place on the podium. The pet's points are already in the board
    // here, so they can win the crown.
    if (crown >= 0) NewCrownPopup::create(_stage->getStageNode(), crown, _getScore(), _outcome.result.improved)->enqueue(Popup::kLast);
    // The teller may call back after this screen is gone, so it gets a weak pointer. When the news
    // is through, the screen leaves without a button.
    NewsTeller::getInstance()->tell([self = WeakPtr<StageOverScreen>(this)] {
        if (self) self->_leave();
    });
}

void StageOverScreen::_showButtons() {
    const CCPoint place = getPanelPlace(kButtonY);
    if (!canThank(_stage->getPartner())) {
        _addButton(TextManager::getText("BtnContinue"), kButtonGreen, 520, place, &StageOverScreen::_onContinue);
        return;
    }
    const std::string thanks = TextManager::getText("HOReportShareBegin") + " " + TextManager::getText("HOReportShareEnd");
    // Thank reaches from -160 to 520 around the place and Skip from -440 to -180, which leaves a
    // gap of 20.
    ControlButton* thank = _addButton(thanks, kButtonGreen, 680, place + CCPoint(180, 0), &StageOverScreen::_onThank);
    thank->setContentFitRatio(0.66f, 0.8f);
    thank->fitContent();
    // 614 is 680 - 66, so the cards have the same distance from both ends; a new button width
    // needs a new number here.
    for (const float x : {66.0f, 614.0f}) addSprite(thank, "score_card", {x, 86});  // on both sides of the words
    _addButton(TextManager::getText("BtnSkip"), kButtonBlue, 260, place - CCPoint(310, 0), &StageOverScreen::_onContinue);
}

// It slides in and pulses.
ControlButton* StageOverScreen::_addButton(const std::string& title, int color, float width, const CCPoint& place, CCControlSelector selector) {
    ControlButton* button = ControlButton::createColoredWithTitle(title, color, CCSize(width, 164), this, selector);
    button->setPosition(place - CCPoint(0, 400));
    addChild(button, 3);
    CCActionInterval* pulse = CCSequence::create(CCScaleTo::create(0.3f, 1.05f), CCScaleTo::create(0.3f, 1), CCDelayTime::create(0.6f));
    // The move and the pulse run side by side, since one changes the position and the other the
    // scale. An endless action can't be part of a sequence.
    button->runAction(CCEaseOut::create(CCMoveTo::create(0.5f, place), 2));
    button->runAction(CCRepeatForever::create(pulse));
    return button;
}

void StageOverScreen::_onContinue() {
    // Continue and Skip share this method; where thanks were possible, the partner is told that
    // none come.
    if (canThank(_stage->getPartner())) leaveWithoutThanks(_stage->getPartner());
    _leave();
}

void StageOverScreen::_onThank() {
    sendThanks(_stage->getPartner());
    _leave();
}

void StageOverScreen::_leave() {
    // Both buttons and the end of the news arrive here. The delegate isn't held, so its owner must
    // clear it before it goes.
    if (_stageOverDelegate) _stageOverDelegate->onStageOverContinue();
}

}  // namespace vorlane
