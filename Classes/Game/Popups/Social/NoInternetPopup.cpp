/*
 * Shows a plain notice with a fixed title and text, for whoever finds that there is no network.
 */
#include "Popups/Social/NoInternetPopup.h"

#include "Text/TextManager.h"

namespace vorlane {

NoInternetPopup* NoInternetPopup::create() { return autoreleased(new NoInternetPopup); }

void NoInternetPopup::buildContent() {
    addTitle(TextManager::getText("VR_NoInternet_Title"));
    addDescription(TextManager::getText("VR_NoInternet_Desc"), 1100, 0, 30, false);
    addButtons(nullptr, 0, 60, 0);
}

}  // namespace vorlane
