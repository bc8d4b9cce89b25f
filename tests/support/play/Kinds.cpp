#include "support/play/Kinds.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Popup/Popup.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HOScreen.h"
#include "cocos2d/cocos2d.h"
#include "system/Cover.h"
#include "system/Label.h"

using namespace cocos2d;

namespace kinds {

namespace {

const vorlane::HOScreen* getScene() {
    return dynamic_cast<const vorlane::HOScreen*>(vorlane::VorlaneGame::getInstance()->getCurrentScreen());
}

}  // namespace

bool isScreen(const CCNode& node) {
    const CCNode* parent = node.getParent();
    return parent && parent == CCDirector::sharedDirector()->getRunningScene() && node.getZOrder() == 0 && dynamic_cast<const CCLayer*>(&node);
}

bool isPopup(const CCNode& node) { return dynamic_cast<const os::Cover*>(&node) || dynamic_cast<const vorlane::Popup*>(&node); }

std::string getText(const CCNode& node) {
    if (const auto* text = dynamic_cast<const vorlane::Textfield*>(&node)) return text->getString();
    const auto* label = dynamic_cast<const os::Label*>(&node);
    return label ? label->getString() : "";
}

bool isSearching() {
    const vorlane::HOScreen* scene = getScene();
    return scene && scene->isPlaying();
}

std::optional<CCPoint> findGoal() {
    const vorlane::HOScreen* scene = getScene();
    if (!scene || scene->isPaused()) return {};
    for (auto* goal : scene->getItems()->as<vorlane::HOItem>()) {
        if (goal->isFound() || !scene->getBottomBar()->hasItem(goal)) continue;
        const CCSize size = goal->getNode()->getContentSize();
        return goal->getNode()->convertToWorldSpace({size.width / 2, size.height / 2});
    }
    return {};
}

}  // namespace kinds
