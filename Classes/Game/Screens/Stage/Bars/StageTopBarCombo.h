#pragma once

#include <vector>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class StageTopBarComboItem;

// The combo gauge: each find in quick succession raises its level, up to 5. The cell of the level runs out, faster on higher levels;
// then the level drops by one.
class StageTopBarCombo : public CCNode {
public:
    static constexpr int kMaxLevel = 5;
    static constexpr float kWindows[kMaxLevel] = {6000, 4400, 4000, 3000, 2400};  // ms until a level runs out
    static constexpr float kWidth = 1010;

    static StageTopBarCombo* create();

    int getLevel() const { return _level; }
    // The last item keeps the level of a combo that runs.
    void addStep(bool slowFill, bool lastItem, bool withSound);
    void dropLevel();  // the time of the level has run out

    // The combo booster: fills all cells, which run out only after cap.
    void playFill();
    void cap(bool toFive);

    void pause();
    void resume();  // with the whole time of the level
    void stop();    // for good; what was reached stays lit

private:
    void _build();
    void _addFillStep(float dt);
    StageTopBarComboItem* _getItem(int level) const;  // null for level 0

    const LoadedSheet _sheet{"data/app/ui/ho/ho_top.plist"};
    int _level = 0;
    int _fillSteps = 0;  // still to come
    bool _isStopped = false;
    std::vector<StageTopBarComboItem*> _items;  // children; of levels 1 to 5
};

}  // namespace vorlane
