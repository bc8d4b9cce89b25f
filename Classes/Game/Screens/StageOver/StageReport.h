#pragma once

#include <functional>
#include <vector>

#include "Screens/Stage/StageOutcome.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ReportLine;
class StageScreen;

// Counts up what a play has brought for accuracy, time and hints, one line after the other. The points come flying from the bars of the
// scene; each hint that is left empties a slice of the hint button.
class StageReport : public CCNode {
public:
    static StageReport* create(StageScreen* stage, const StageOutcome& outcome);

    void start(const std::function<void()>& onCounted);
    void finish();  // at once; the call doesn't come
    void foldInto(const CCPoint& place);

private:
    StageReport(StageScreen* stage, const StageOutcome& outcome) : _stage(stage), _outcome(outcome) {}
    ReportLine* _addLine(const char* titleKey, float y);
    void _countAccuracy();
    void _countTime();
    void _countHints();
    void _count(ReportLine* line, int value, const CCPoint& source);
    void _end();

    StageScreen* const _stage;
    const StageOutcome& _outcome;  // of the screen that holds the report
    std::function<void()> _onCounted;
    ReportLine *_accuracy = nullptr, *_time = nullptr, *_hints = nullptr;
    CCNode* _sparks = nullptr;
};

}  // namespace vorlane
