#include "Popups/Rewards/UnlockPopup.h"

#include "Case/Node.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

UnlockPopup* UnlockPopup::create(Node* node, int style, int contentWidth) {
    auto* popup = new UnlockPopup(node, style, contentWidth);
    popup->autorelease();
    return popup;
}

UnlockPopup::UnlockPopup(Node* node, int style, int contentWidth) : ComposedPopup(style, contentWidth, true, true, true), _node(node) {}

void UnlockPopup::buildContent() {
    addTitle("UNLOCK NODE", 100, 0);
    addDescription("Unlocked Node " + std::to_string(_node->getId()) + "\n Type : " + _node->getType(), 0, 120, false, 0, 0, 0);
    addButtons(nullptr, 0, 0, 1);
}

void UnlockPopup::setScenePicture() {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_node->getViewResource(), ".webp"));
    if (CCSprite* scene = path.empty() ? nullptr : CCSprite::create(path)) getIllustration()->setPicture(scene, true);
}

}  // namespace vorlane
