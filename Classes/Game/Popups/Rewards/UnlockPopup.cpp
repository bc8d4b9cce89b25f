#include "Popups/Rewards/UnlockPopup.h"

#include "Case/Node.h"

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

}  // namespace vorlane
