/*
 * Announces a node under the lab sample heading, with the same layout values as the popup for
 * clues.
 */
#include "Popups/Rewards/NewLabSamplePopup.h"

namespace vorlane {

NewLabSamplePopup* NewLabSamplePopup::create(Node* node) { return autoreleased(new NewLabSamplePopup(node, kBlue, 920)); }

void NewLabSamplePopup::buildContent() {
    addHeading("TitleNewLabSample");
    addPicture("", 30);
    addNodePicture();
    addNameAndButton(0, 0);
}

}  // namespace vorlane
