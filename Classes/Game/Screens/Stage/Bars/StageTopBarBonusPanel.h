#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The three boosters in the top bar of a scene; those that were not taken along are grey.
class StageTopBarBonusPanel : public CCNode {
public:
    static StageTopBarBonusPanel* create();  // while the sheet of the top bar is loaded

    void setMagnifierActive(bool active) { _show(_magnifier, active); }
    void setHintActive(bool active) { _show(_hint, active); }
    void setComboActive(bool active) { _show(_combo, active); }

private:
    CCNode* _addGroup(const std::string& frame, float x);
    static void _show(CCNode* group, bool active);

    CCNode *_magnifier = nullptr, *_hint = nullptr, *_combo = nullptr;
};

}  // namespace vorlane
