/*
 * Runs a hidden-object round against a time limit taken from the goals rule. After the intro,
 * startPlay() only queues the popup; the base class's startPlay() follows once that popup has
 * closed. onSecondElapsed() then refreshes the display and the alarm, and calls stopPlay() when
 * nothing is left.
 */
#include "Screens/Stage/TimeAttackScreen.h"

#include <algorithm>

#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/Bars/TimeAttackTimeBox.h"
#include "Screens/Stage/TimeAttackPopup.h"
#include "Screens/Stage/sceneGoals.h"
#include "Sound/SoundManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kPointsPerSecond = 1000;
constexpr int kAlarm = 10;  // seconds before the end

}  // namespace

TimeAttackScreen* TimeAttackScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = autoreleased(new TimeAttackScreen(stage, partner, "time_attack"));
    return screen->init() ? screen : nullptr;
}

std::vector<std::string> TimeAttackScreen::getSoundEffects() {
    std::vector<std::string> effects = HOScreen::getSoundEffects();
    effects.insert(effects.end(), {"bonus/bns_timestart", "bonus/bns_timeclockend", "bonus/bns_timeend"});
    return effects;
}

void TimeAttackScreen::buildContent() {
    // The rule needs at least one number. The limit must be set before _showTimeLeft(), which
    // would show 0 without it.
    _timeLimit = getGoalsRule().front();
    HOScreen::buildContent();
    _showTimeLeft();
}

// Everything in the scene counts, as far as there is room.
std::vector<int> TimeAttackScreen::getQuotas() const { return std::vector<int>(3, sceneGoals::kMostGoals); }

void TimeAttackScreen::playIntro() {
    getBottomBar()->playSlotsIntro();
    runAction(CCSequence::create(CCDelayTime::create(1.5f), CCCallFunc::create([this](CCNode*) { startPlay(); })));
}

void TimeAttackScreen::startPlay() {
    // The cast is unchecked, here and in onSecondElapsed(): the top bar of this screen has to hold
    // a TimeAttackTimeBox.
    TimeAttackPopup* popup = TimeAttackPopup::create(_timeLimit, static_cast<TimeAttackTimeBox*>(getTopBar()->getTimeBox()));
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void TimeAttackScreen::popupDidClose(Popup* popup) {
    HOScreen::popupDidClose(popup);
    // Other popups end at the base class; only the closing of the start popup begins the play.
    if (dynamic_cast<TimeAttackPopup*>(popup)) HOScreen::startPlay();
}

// --- the clock

int TimeAttackScreen::_getTimeLeft() const { return std::max(0, _timeLimit - getElapsedTime()); }

// 12 seconds left give 12000 points. The time left is never below 0, so a late finish cannot cost
// points.
int TimeAttackScreen::getTimeScore() const { return _getTimeLeft() * kPointsPerSecond; }

void TimeAttackScreen::_showTimeLeft() { getTopBar()->setTime(std::to_string(_getTimeLeft())); }

void TimeAttackScreen::onSecondElapsed() {
    // Set anew each second: with a limit of 60 the alarm begins when 50 seconds have passed.
    static_cast<TimeAttackTimeBox*>(getTopBar()->getTimeBox())->setAlarm(_getTimeLeft() <= kAlarm);
    _showTimeLeft();
    SoundManager* sounds = SoundManager::getInstance();
    if (_getTimeLeft() > 0) {
        sounds->playEffect("bonus/bns_timeclock");
        return;
    }
    // At zero these two sounds take the place of the tick.
    sounds->playEffect("bonus/bns_timeclockend");
    sounds->playEffect("bonus/bns_timeend");
    stopPlay();
}

}  // namespace vorlane
