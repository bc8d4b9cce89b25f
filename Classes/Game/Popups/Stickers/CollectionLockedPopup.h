/*
 * Declares a popup that is complete once constructed and whose button does nothing but close it.
 */
#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Tells how to come by the sticker album.
class CollectionLockedPopup : public Popup {
public:
    static CollectionLockedPopup* create();
    std::string getName() const override { return "CollectionLockedPopup"; }

private:
    CollectionLockedPopup();
    void _buildPicture();
    void _buildDescription();
    void _buildButton();
    void _onOkay(CCObject* sender, unsigned event) { close(); }

    // Being a member, it is loaded before the body of the constructor creates its sprites.
    const LoadedSheet _sheet{"data/app/ui/popup/downloadcity/downloadcity_popup.plist"};
};

}  // namespace vorlane
