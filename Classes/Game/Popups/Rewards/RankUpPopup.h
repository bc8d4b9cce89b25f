#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Celebrates a new rank: its badge among turning light and twinkling stars.
class RankUpPopup : public ComposedPopup {
public:
    static RankUpPopup* create();

    std::string getName() const override { return "RankUpPopup"; }
    std::vector<std::string> getResourceNames() override { return {"common/ui_levelup"}; }
    bool isShareable() const override { return true; }
    void open() override;
    void buildContent() override;

private:
    RankUpPopup();

    const LoadedSheet _sheet{"data/app/ui/popup/rankup/rankup_popup.plist"};
};

}  // namespace vorlane
