/*
 * Announces a stage through UnlockPopup, with setScenePicture() in the place where its siblings
 * call addNodePicture().
 */
#include "Popups/Rewards/NewCrimeScenePopup.h"

namespace vorlane {

NewCrimeScenePopup* NewCrimeScenePopup::create(Node* node) { return autoreleased(new NewCrimeScenePopup(node, kBlue, 920)); }

void NewCrimeScenePopup::buildContent() {
    addHeading("NewStage");
    addPicture("", 20);
    setScenePicture();
    addNameAndButton(-18, 30);
}

}  // namespace vorlane
