#include "Popups/Social/NoInternetPopup.h"

#include "Text/TextManager.h"

namespace vorlane {

NoInternetPopup* NoInternetPopup::create() {
    auto* popup = new NoInternetPopup;
    popup->autorelease();
    return popup;
}

void NoInternetPopup::buildContent() {
    addTitle(TextManager::getText("VR_NoInternet_Title"));
    addDescription(TextManager::getText("VR_NoInternet_Desc"), 1100, 0, false, 0, 30, 0);
    addButtons(nullptr, 0, 60, 0);
}

}  // namespace vorlane
