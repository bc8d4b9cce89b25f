#pragma once

#include <string>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class WheelOfFortune;

// A reward link that leads to a wheel: it turns until the player stops it, and rests on the prize of the link. When the server has refused
// the link, the wheel is off and the popup says why.
class WheelOfFortunePopup : public ComposedPopup {
public:
    // Prize and items by the numbers that links and the server use; an error is that of the server, "" without one.
    static WheelOfFortunePopup* create(int prizeType, const std::vector<int>& itemTypes, const std::string& error, int quantity, int cardId);

    std::string getName() const override { return "WheelOfFortunePopup"; }
    void buildContent() override;

protected:
    void onOpenAnimationDone() override;

private:
    WheelOfFortunePopup(int prizeType, const std::vector<int>& itemTypes, const std::string& error, int quantity, int cardId);
    void _replacePrize();
    bool _isOff() const { return !_error.empty(); }
    std::string _getRefusal() const;

    void _buildPicture();
    void _buildPartner();
    void _say(const std::vector<std::string>& texts);  // the later ones smaller
    void _setButton(const char* textKey);
    void _onButton();

    void _onStopped();
    void _givePrize();
    void _presentPrize();

    const LoadedSheet _sheet{"data/app/ui/popup/wheel_of_fortune/wheel_of_fortune_popup.plist"};
    const LoadedSheet _wheelSheet{"data/app/ui/popup/dailyspin/dailyspin_popup.plist"};
    const LoadedSheet _cardSheet{"data/app/ui/popup/luckyCard/lucky_card.plist"};
    const std::string _error;
    std::vector<std::string> _items;
    RewardItemData _prize;
    int _slot = 0;  // of the prize
    bool _isStopped = false;

    // children
    WheelOfFortune* _wheel = nullptr;
    CCNode* _bubble = nullptr;
};

}  // namespace vorlane
