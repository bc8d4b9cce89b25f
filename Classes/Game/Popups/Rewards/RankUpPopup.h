#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Celebrates a new rank: its badge among turning light and twinkling stars.
class RankUpPopup : public ComposedPopup {
public:
    static RankUpPopup* create();
    ~RankUpPopup() override;

    std::string getName() const override { return "RankUpPopup"; }
    std::vector<std::string> getResourceNames() override { return {"common/ui_levelup"}; }
    bool isShareable() const override { return true; }
    void open() override;
    void buildContent() override;

private:
    RankUpPopup();
    void _addDescription();
    void _buildIllustration();
};

}  // namespace vorlane
