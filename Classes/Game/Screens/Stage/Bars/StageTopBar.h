#pragma once

#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class StageNode;
class StageTopBarBonusPanel;
class StageTopBarCombo;
class StageTopBarValueBox;

// The strip along the top of a scene: its clock, the combo gauge, the score, and the boosters taken along.
class StageTopBar : public CCNode {
public:
    static StageTopBar* create(StageNode* stage);  // at its place

    void setTime(const std::string& text);
    void setInfiniteTime(bool infinite);
    void setScore(const std::string& points);  // digits
    int getScore() const { return _score; }
    StageTopBarValueBox* getTimeBox() const { return _timeBox; }
    CCPoint getTimeBoxPosition() const;  // of the shown value, in the bar's parent
    CCPoint getScorePosition() const;
    static float getHeight();  // what it covers of the screen

    // --- combo
    int getComboLevel() const;
    void addComboStep(bool lastItem);  // an item was found; the last one doesn't raise a combo that runs
    void freezeCombo(bool toFive);     // once: what was filled in advance begins to run out
    void pauseCombo();
    void resumeCombo();
    void stopCombo();
    void playComboFill();  // the combo booster

private:
    void _buildBackground();
    void _buildBoxes(const std::string& mode);
    void _buildBoosters();
    void _add(CCNode* part, float largeX, float phoneX);

    const LoadedSheet _sheet{"data/app/ui/ho/ho_top.plist"};
    int _score = 0;
    bool _hasBoosters = false;
    bool _comboFrozen = false;
    StageTopBarValueBox *_timeBox = nullptr, *_scoreBox = nullptr;
    StageTopBarCombo* _combo = nullptr;
    StageTopBarBonusPanel* _boosters = nullptr;
};

}  // namespace vorlane
