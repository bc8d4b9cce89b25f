#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Celebrates a new level. When the level has filled up the energy, it flies to its gauge before the popup closes.
class LevelUpPopup : public ComposedPopup {
public:
    static LevelUpPopup* create(bool hasRankUp, bool energyRefilled);
    ~LevelUpPopup() override;

    std::string getName() const override { return "LevelUpPopup"; }
    std::vector<std::string> getResourceNames() override { return {"common/ui_levelup"}; }
    bool isShareable() const override { return true; }
    void open() override;
    void close() override;  // at once when the energy is on its way
    void buildContent() override;

protected:
    void onOpenAnimationDone() override;

private:
    LevelUpPopup(bool hasRankUp, bool energyRefilled);
    void _buildIllustration();
    CCNode* _createBubble() const;
    CCNode* _createLevelLine() const;
    void _addEnergyTexts();
    CCNode* _createEnergyMark();

    const bool _hasRankUp, _energyRefilled;
    const std::string _sheet;
    CCSprite* _energyIcon = nullptr;
    bool _energySent = false;  // to its gauge
};

}  // namespace vorlane
