#pragma once

#include "Screens/Case/Suspects/FactBox.h"

namespace vorlane {

// One thing that is known of the killer or of a suspect, in the popup that tells of news about them.
class ProfileBox : public FactBox {
public:
    static constexpr int kSize = 176, kHeight = 184;

    static ProfileBox* create(Node* node, SuspectNode* suspect, bool isNew);  // no suspect: the killer

protected:
    std::string getTooltipText() const override;

private:
    ProfileBox(Node* node, SuspectNode* suspect, bool isNew);
    void _addHighlight();

    const RefPtr<SuspectNode> _suspect;
};

}  // namespace vorlane
