/*
 * Announces a suspect through UnlockPopup, drawing the character with the node's id instead of the
 * node's picture.
 */
#include "Popups/Rewards/NewSuspectPopup.h"

#include "Case/Node.h"

namespace vorlane {

NewSuspectPopup* NewSuspectPopup::create(Node* node) { return autoreleased(new NewSuspectPopup(node, kBlue, 920)); }

void NewSuspectPopup::buildContent() {
    addHeading("NewSuspect");
    addPicture("newsuspect_background", 20);
    addCharacter(getNode()->getId());
    addNameAndButton(-18, 30);
}

}  // namespace vorlane
