#include "support/play/Kinds.h"

#include "Font/Textfield.h"
#include "Popup/Popup.h"
#include "cocos2d/cocos2d.h"
#include "system/Cover.h"
#include "system/Label.h"

using namespace cocos2d;

namespace kinds {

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

}  // namespace kinds
