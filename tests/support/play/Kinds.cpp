#include "support/play/Kinds.h"

#include "cocos2d/cocos2d.h"

using namespace cocos2d;

namespace kinds {

bool isScreen(const CCNode& node) {
    const CCNode* parent = node.getParent();
    return parent && parent == CCDirector::sharedDirector()->getRunningScene() && node.getZOrder() == 0 && dynamic_cast<const CCLayer*>(&node);
}

bool isPopup(const CCNode& node) {
    const CCNode* parent = node.getParent();
    return parent && parent == CCDirector::sharedDirector()->getOverlay();
}

std::string getText(const CCNode& node) {
    const auto* text = dynamic_cast<CCString*>(node.getUserObject());
    return text ? text->getString() : "";
}

}  // namespace kinds
