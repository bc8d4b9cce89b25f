#pragma once

#include "Content/ContentManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Case;
class Textfield;

// Tells when a case will come. Whoever has solved all that there are sees it look for the next one on the server, too.
class CaseComingSoonPopup : public Popup, public ContentManagerDelegate {
public:
    static CaseComingSoonPopup* create(Case* announced);
    ~CaseComingSoonPopup() override;
    std::string getName() const override { return "CaseComingSoonPopup"; }
    void onContentUpdateDownloaded() override;

private:
    CaseComingSoonPopup() : Popup(kBlue, 1514, 1289) {}
    void _buildPicture();
    void _buildTexts(Case* announced);
    void _buildButton();
    void _startCheck();
    static bool _hasNextCaseArrived();
    void _endCheck();
    void _onContinue(CCObject* sender, unsigned event) { close(); }

    const LoadedSheet _sheet{"data/app/ui/popup/comingsoon/comingsoon_popup.plist"};
    Textfield *_message = nullptr, *_checking = nullptr;
    CCNode* _spinner = nullptr;
    ControlButton* _button = nullptr;
    bool _checkPending = false;
};

}  // namespace vorlane
