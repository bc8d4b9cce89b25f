#pragma once

#include <array>

#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class SlidingButton;

using SwitchSelector = CCMemberSelector<bool>;

// A row of the settings: an icon, a label and a switch.
class SettingsPopupSlot : public CCNode {
public:
    static SettingsPopupSlot* create(const std::string& iconFrame, const std::string& textKey, bool on, CCObject* target, SwitchSelector selector);
    void update(float dt) override;  // keeps what lies behind the knob with it

private:
    void _build(const std::string& iconFrame, const std::string& textKey);
    void _buildSwitch(bool on);
    void _onFrameClicked(CCObject* sender, unsigned event);
    void _onKnobMoved();

    WeakPtr<CCObject> _target;
    SwitchSelector _selector;
    SlidingButton* _knob = nullptr;
    ControlButton* _frame = nullptr;
    CCSprite* _background = nullptr;
};

// Behind the settings button of the top bar: music and sound, the player's account, the downloaded cases, and the pages that explain the
// game.
class SettingsPopup : public Popup, public RestorePurchasesRequestDelegate {
public:
    static SettingsPopup* create();
    ~SettingsPopup() override;
    std::string getName() const override { return "SettingsPopup"; }
    void close() override;
    void onEnter() override;
    void update(float dt) override;
    void onRestoreFinished() override;

private:
    SettingsPopup();
    static int _getHeightFor(bool isAdFree);
    void _build();
    void _addSeparator(float y);
    // Each answers where the next part may begin.
    float _buildSwitches(float y);
    float _addRow(ControlButton* button, float y);
    float _buildAccountButton(float y);
    float _buildNoAdsButton(float y);
    float _buildStorageButton(float y);
    void _onMusic(bool on);
    void _onSound(bool on);
    void _onLogin();
    void _onLogout();
    void _onBuyNoAds();
    void _onRestore();
    void _onStorage();
    void _onHelp();
    void _onPrivacy();

    const LoadedSheet _sheet{"data/app/ui/popup/settings/settings_popup.plist"};
    static constexpr int kSwitches = 2;  // music and sound; the popup grows with them
    std::array<SettingsPopupSlot*, kSwitches> _switches{};
    ControlButton* _noAdsButton = nullptr;  // null for who has bought it
    bool _isRestoring = false;
};

}  // namespace vorlane
