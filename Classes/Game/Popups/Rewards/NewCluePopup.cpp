/*
 * Announces a node under the clue heading, leaving picture, name and button to UnlockPopup.
 */
#include "Popups/Rewards/NewCluePopup.h"

namespace vorlane {

NewCluePopup* NewCluePopup::create(Node* node) { return autoreleased(new NewCluePopup(node, kBlue, 920)); }

void NewCluePopup::buildContent() {
    addHeading("TitleNewClue");
    addPicture("", 30);
    addNodePicture();
    addNameAndButton(0, 0);
}

}  // namespace vorlane
