#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Celebrates a new level. The energy that it has brought flies to its gauge before the popup closes, unless a curtain covers that.
class LevelUpPopup : public ComposedPopup {
public:
    static LevelUpPopup* create();

    std::string getName() const override { return "LevelUpPopup"; }
    std::vector<std::string> getResourceNames() override { return {"common/ui_levelup"}; }
    bool isShareable() const override { return true; }
    void open() override;
    void close() override;  // at once when the energy is on its way
    void buildContent() override;

protected:
    void onOpenAnimationDone() override;

private:
    LevelUpPopup();
    void _addBubble(CCNode* picture);
    void _addLevelLine(CCNode* bubble);
    void _addEnergyTexts(CCNode* picture);
    void _addEnergyMark(CCNode* picture);

    const LoadedSheet _sheet{"data/app/ui/popup/levelup/levelup_popup.plist"};
    CCSprite* _energyIcon = nullptr;
    bool _energySent = false;  // to its gauge
};

}  // namespace vorlane
