#pragma once

#include <vector>

#include "Popups/Rewards/UnlockPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class SuspectNode;

// Tells what has become known: of the killer, or of one suspect, who may be new himself. "Known" is what the player has seen before;
// all of it stands in a row of boxes, where what is new glows.
class SuspectProfileUpdatedPopup : public UnlockPopup {
public:
    // Without a suspect it is about the killer.
    static SuspectProfileUpdatedPopup* create(const std::vector<Node*>& known, const std::vector<Node*>& found, SuspectNode* suspect,
                                              bool isNewSuspect);

    std::string getName() const override { return "SuspectProfileUpdatedPopup"; }
    void buildContent() override;

private:
    SuspectProfileUpdatedPopup(const std::vector<Node*>& known, const std::vector<Node*>& found, SuspectNode* suspect, bool isNewSuspect);
    bool _belongsToProfile(const Node* node) const;
    int _addBoxes();  // answers how wide the row is
    std::string _getSummary() const;

    const LoadedSheet _sheet{"data/app/ui/popup/profileupdated/profileupdated_popup.plist"};
    const std::vector<RefPtr<Node>> _known, _found;
    const RefPtr<SuspectNode> _suspect;
    const bool _isNewSuspect;
};

}  // namespace vorlane
