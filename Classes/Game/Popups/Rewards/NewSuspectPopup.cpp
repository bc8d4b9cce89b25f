#include "Popups/Rewards/NewSuspectPopup.h"

#include "Case/Node.h"

namespace vorlane {

NewSuspectPopup* NewSuspectPopup::create(Node* node) {
    auto* popup = new NewSuspectPopup(node, kBlue, 920);
    popup->autorelease();
    return popup;
}

void NewSuspectPopup::buildContent() {
    addHeading("NewSuspect");
    addPicture("newsuspect_background", 20);
    addCharacter(getNode()->getId());
    addNameAndButton(-18, 30);
}

}  // namespace vorlane
