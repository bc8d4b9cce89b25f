#pragma once

#include "Popups/Rewards/UnlockPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class StageNode;

// Tells that the stars of a case have opened another scene.
class BonusStageUnlockedPopup : public UnlockPopup {
public:
    static BonusStageUnlockedPopup* create(StageNode* stage);

    std::string getName() const override { return "BonusStageUnlockedPopup"; }
    void buildContent() override;

private:
    explicit BonusStageUnlockedPopup(StageNode* stage);
    void _addDescription();

    const LoadedSheet _sheet{"data/app/ui/common/starcounter.plist"};
    const RefPtr<StageNode> _stage;
};

}  // namespace vorlane
