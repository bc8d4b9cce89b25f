#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class StageTopBarComboItem;

// The combo gauge: each find in quick succession raises its level, up to 5. The cell of the level runs out, faster on higher levels;
// then the level drops by one.
class StageTopBarCombo : public CCNode {
public:
    static constexpr int kMaxLevel = 5;

    static StageTopBarCombo* create();
    ~StageTopBarCombo() override;

    int getLevel() const { return _level; }
    // The last item keeps the level of a combo that runs.
    void addStep(bool slowFill, bool lastItem, bool withSound);
    void dropLevel();

    // The combo booster: fills all cells, which run out only after cap.
    void playFill();
    void cap(bool toFive);

    void pause();
    void resume();     // with the whole time of the level
    void stop();       // for good; what was reached stays lit
    void finishAll();  // the same, with the level gone

private:
    void _build();
    void _addFillStep(float dt);
    StageTopBarComboItem* _getCurrentItem() const;

    std::string _sheet;
    int _level = 0;
    int _fillSteps = 0;  // still to come
    bool _isPaused = false;
    std::vector<StageTopBarComboItem*> _items;  // children
};

}  // namespace vorlane
