#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ScoreLabel;

// One line of the report at the end of a scene: what the points are for, and how many. Its position is the middle of its left end.
class ReportLine : public CCNodeRGBA {
public:
    static constexpr float kWidth = 900, kCountingTime = 0.8f;

    static ReportLine* create(const std::string& title);

    void show(float delay);
    void countTo(int value);
    void setValue(int value);         // at once
    void showPerfect(bool animated);  // nothing was missed
    int getValue() const;
    CCPoint getValuePosition() const;                  // in the parent
    void foldInto(const CCPoint& place, float delay);  // disappears there

private:
    void _build(const std::string& title);
    void _flash();

    ScoreLabel* _value = nullptr;
    CCNodeRGBA* _light = nullptr;  // behind the value, when it changes
    CCNodeRGBA* _perfect = nullptr;
};

}  // namespace vorlane
