/*
 * Runs the score report after a scene as a chain of delayed calls. start() shows the three lines,
 * then accuracy, time and hints are counted in turn, each step scheduling the next until _end()
 * reports back. Points travel as sparks in the _sparks layer, and a line begins to count when its
 * spark lands. finish() can cut the chain short at any moment and puts the final values in place,
 * while foldInto() sends the lines away afterwards.
 */
#include "Screens/StageOver/StageReport.h"

#include <utility>

#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/StageScreen.h"
#include "Screens/StageOver/ReportLine.h"
#include "Screens/StageOver/flyingPicture.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"

namespace vorlane {

namespace {

// The lines stand at heights of 950, 790 and 630.
constexpr float kFirstY = 950, kLineDistance = 160, kLeft = -14;  // from the middle of the window
constexpr float kLineTime = 1, kHintTime = 0.25f, kPause = 0.9f;
constexpr const char* kSpark = "score_particle_star";

}  // namespace

// The outcome is kept as a reference, so it has to outlive the report.
StageReport* StageReport::create(StageScreen* stage, const StageOutcome& outcome) {
    auto* report = autoreleased(new StageReport(stage, outcome));
    report->_accuracy = report->_addLine("TooltipFinalScoreAccuracy", kFirstY);
    report->_time = report->_addLine("TooltipFinalScoreTime", kFirstY - kLineDistance);
    report->_hints = report->_addLine("TooltipFinalScoreHint", kFirstY - 2 * kLineDistance);
    report->_sparks = CCNode::create();
    report->addChild(report->_sparks, 1);
    return report;
}

ReportLine* StageReport::_addLine(const char* titleKey, float y) {
    ReportLine* line = ReportLine::create(TextManager::getText(titleKey));
    line->setPosition(getWindowSize().width / 2 + kLeft, y);
    addChild(line);
    return line;
}

void StageReport::start(const std::function<void()>& onCounted) {
    _onCounted = onCounted;
    float delay = 0.6f;
    // The delay grows before it is passed on, so the lines appear after 0.7, 0.8 and 0.9 seconds,
    // ahead of the first count at 1.5.
    for (ReportLine* line : {_accuracy, _time, _hints}) line->show(delay += 0.1f);
    utils::callAfterDelay(this, &StageReport::_countAccuracy, 1.5f);
}

// --- counting

void StageReport::_count(ReportLine* line, int value, const CCPoint& source) {
    // Without points there is neither a sound nor a spark, but the step still takes its full time
    // in the chain.
    if (value == 0) return line->setValue(0);
    SoundManager::getInstance()->playEffect("ho/ho_scorestar");
    addFlyingPicture(_sparks, kSpark, source, line->getValuePosition(), 0, [line, value] { line->countTo(value); });
}

void StageReport::_countAccuracy() {
    _count(_accuracy, _outcome.accuracyScore, _stage->getTopBar()->getScorePosition());
    utils::callAfterDelay(this, &StageReport::_countTime, kLineTime);
}

void StageReport::_countTime() {
    if (_outcome.perfect) _accuracy->showPerfect(true);
    _count(_time, _outcome.timeScore, _stage->getTopBar()->getTimeBoxPosition());
    utils::callAfterDelay(this, &StageReport::_countHints, kLineTime);
}

void StageReport::_countHints() {
    HintPanel* panel = _stage->getBottomBar()->getHintPanel();
    const CCPoint source = panel ? _stage->getBottomBar()->getPosition() + panel->getPosition() : CCPointZero;
    for (int i = 0; i < _outcome.hintsLeft; ++i) {
        const int points = (i + 1) * StageOutcome::kPointsPerHint;
        // Each spark brings the running total, not its own share: with three hints the line counts
        // to one, two and three times kPointsPerHint. The sparks hold the panel's pointer, so it
        // must live until they have landed or been removed.
        addFlyingPicture(_sparks, kSpark, source, _hints->getValuePosition(), kHintTime * static_cast<float>(i), [this, points, panel] {
            if (panel) panel->useHint(true);
            _hints->countTo(points);
        });
    }
    // The last of three sparks leaves after 0.5 seconds and lands at 1.2. The end is set for 0.75
    // + 0.9 plus the counting time, which leaves 0.45 seconds to look at the total.
    const float time = _outcome.hintsLeft > 0 ? kHintTime * static_cast<float>(_outcome.hintsLeft) + ReportLine::kCountingTime : 0;
    utils::callAfterDelay(this, &StageReport::_end, time + kPause);
}

void StageReport::_end() {
    // The member is emptied before the call, so the callback runs once at most and may itself call
    // finish().
    if (const auto onCounted = std::exchange(_onCounted, nullptr)) onCounted();
}

void StageReport::finish() {
    stopAllActions();
    _onCounted = nullptr;
    // Sparks still in the air would start their lines counting again over the final values;
    // removing them drops their calls.
    _sparks->removeAllChildren();
    _accuracy->setValue(_outcome.accuracyScore);
    _time->setValue(_outcome.timeScore);
    _hints->setValue(_outcome.hintsLeft * StageOutcome::kPointsPerHint);
    if (_outcome.perfect) _accuracy->showPerfect(false);
    if (HintPanel* panel = _stage->getBottomBar()->getHintPanel()) panel->useHint(false, true);
}

void StageReport::foldInto(const CCPoint& place) {
    float delay = 0;
    for (ReportLine* line : {_accuracy, _time, _hints}) line->foldInto(place, delay += 0.1f);
}

}  // namespace vorlane
