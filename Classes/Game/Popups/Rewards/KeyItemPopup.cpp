/*
 * Shows a found node with heading, picture, name and button, and plays a sound on opening; only
 * the type "suspect" changes the heading, any other counts as a clue.
 */
#include "Popups/Rewards/KeyItemPopup.h"

#include "Case/Node.h"
#include "Sound/SoundManager.h"

namespace vorlane {

KeyItemPopup* KeyItemPopup::create(Node* node) { return autoreleased(new KeyItemPopup(node, kBlue, 920)); }

void KeyItemPopup::buildContent() {
    addHeading(getNode()->getType() == "suspect" ? "NewSuspect" : "TitleNewClue");
    addPicture("newclue_background", 20);
    addNodePicture();
    addNameAndButton(-18, 30);
}

void KeyItemPopup::playOpenAnimation() {
    UnlockPopup::playOpenAnimation();
    SoundManager::getInstance()->playEffect("ho/ho_clue");
}

}  // namespace vorlane
