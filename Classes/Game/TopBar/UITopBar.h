#pragma once

#include <optional>

#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class UITopBarCoinCounter;
class UITopBarEnergyGauge;
class UITopBarXpGauge;

// The band across the top of the game's screens: settings, experience, energy and coins. The game scene owns the only one, puts its upper
// left corner into that of the window, and makes its counters known to the player while it is seen.
class UITopBar : public CCNode {
public:
    static constexpr float kHeight = 104;
    static constexpr float kXpGaugeWidth = 27.4f;  // percent

    static UITopBar* create();
    void build();   // again when the city has changed, which may have art of its own
    void layOut();  // places the counters; the energy gauge needs more room with a larger maximum

    void showGains();  // experience, energy and coins that the player has got meanwhile

    void setInteractionBlocked(bool blocked);  // by a screen, until it leaves at the latest
    void setSettingsButtonVisible(bool visible);
    CCSize getSize() const;

    ControlButton* getSettingsButton() const { return _settingsButton; }
    UITopBarXpGauge* getXpGauge() const { return _xpGauge; }
    UITopBarEnergyGauge* getEnergyGauge() const { return _energyGauge; }
    UITopBarCoinCounter* getCoinCounter() const { return _coinCounter; }

    // --- where the counters begin, in percent of the room to the right of the settings button
    float getCounterRoom() const;
    float getXpGaugePercent() const;
    float getEnergyGaugePercent() const;
    float getCoinCounterPercent() const;

private:
    void _buildBand();
    void _buildSettingsButton();
    void _buildCounters();
    void _onSettingsTapped();

    std::optional<LoadedSheet> _sheet;
    ControlButton* _settingsButton = nullptr;
    UITopBarXpGauge* _xpGauge = nullptr;
    UITopBarEnergyGauge* _energyGauge = nullptr;
    UITopBarCoinCounter* _coinCounter = nullptr;
};

}  // namespace vorlane
