/*
 * Shows three boosters side by side, each as a pair of pictures of which one is visible. Every
 * group starts out grey, and the setters only switch between its two pictures.
 */
#include "Screens/Stage/Bars/StageTopBarBonusPanel.h"

#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

enum { kActive, kEmpty };  // tags in a group

}  // namespace

StageTopBarBonusPanel* StageTopBarBonusPanel::create() {
    auto* panel = autoreleased(new StageTopBarBonusPanel);
    panel->_magnifier = panel->_addGroup("top_booster_magnifier", -70);
    panel->_hint = panel->_addGroup("top_booster_hint", 0);
    panel->_combo = panel->_addGroup("top_booster_combo", 70);
    return panel;
}

CCNode* StageTopBarBonusPanel::_addGroup(const std::string& frame, float x) {
    CCNode* group = CCNode::create();
    group->setPositionX(x);
    // Both pictures lie on the same spot and are found again by tag, so each frame needs a partner
    // whose name ends in "_empty".
    addSprite(group, frame)->setTag(kActive);
    addSprite(group, frame + "_empty")->setTag(kEmpty);
    addChild(group);
    _show(group, false);
    return group;
}

void StageTopBarBonusPanel::_show(CCNode* group, bool active) {
    group->getChildByTag(kActive)->setVisible(active);
    group->getChildByTag(kEmpty)->setVisible(!active);
}

}  // namespace vorlane
