/*
 * Announces a node with the building steps of UnlockPopup, and unlike its plainer siblings puts a
 * subtitle between the heading and the picture.
 */
#include "Popups/Rewards/MurderWeaponPopup.h"

#include "Text/TextManager.h"

namespace vorlane {

MurderWeaponPopup* MurderWeaponPopup::create(Node* node) { return autoreleased(new MurderWeaponPopup(node, kBlue, 920)); }

void MurderWeaponPopup::buildContent() {
    addHeading("MurderWeaponFoundTitle", -40);
    addSubtitle(TextManager::getText("MurderWeaponFoundSubtitle"), 0, 0, -1, 1.6f);
    addPicture("", 20);
    addNodePicture();
    addNameAndButton(-18, 30);
}

}  // namespace vorlane
