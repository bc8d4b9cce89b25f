#include "Popups/Rewards/NewCluePopup.h"

namespace vorlane {

NewCluePopup* NewCluePopup::create(Node* node) {
    auto* popup = new NewCluePopup(node, kBlue, 920);
    popup->autorelease();
    return popup;
}

void NewCluePopup::buildContent() {
    addHeading("TitleNewClue");
    addPicture("", 30);
    addNodePicture();
    addNameAndButton(0, 0);
}

}  // namespace vorlane
