#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// A new case has been downloaded. The game has to start again to read it, which is what the button does.
class NewCasePopup : public Popup {
public:
    static NewCasePopup* create();
    std::string getName() const override { return "NewCasePopup"; }

private:
    NewCasePopup();
    void _buildPicture();
    void _buildBubble();
    void _onRestart();

    const LoadedSheet _sheet{"data/app/ui/popup/newcase/popup_newcase.plist"};
};

}  // namespace vorlane
