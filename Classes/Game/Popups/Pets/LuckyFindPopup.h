#pragma once

#include <vector>

#include "Managers/Pets/Pet.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Popups/Pets/petPopups.h"

namespace vorlane {

// The pet that came along has found something: it searches for a moment, then the player gets it.
class LuckyFindPopup : public PetPopup {
public:
    static LuckyFindPopup* create(const PetReward& reward);  // of the equipped pet

    std::string getName() const override { return "LuckyFindPopup"; }
    std::vector<std::string> getResourceNames() override;
    void buildContent() override;

protected:
    void playOpenAnimation() override;
    void onOpenAnimationDone() override;
    void onCloseAnimationDone() override;

private:
    explicit LuckyFindPopup(const PetReward& reward);
    void _addDust();
    void _showNextIcon();
    void _reveal();
    void _give();
    void _showFind();
    void _sendFind();
    void _showCards();
    CCSprite* _showIcon(const PetReward& reward);

    const LoadedSheet _shopSheet{"data/app/ui/popup/petshop/petshop_popup.plist"};  // of the icons
    const LoadedSheet _cardSheet{"data/app/ui/popup/luckyCard/lucky_card.plist"};
    const PetReward _reward;
    std::size_t _shown = 0;
    std::vector<RewardItemData> _finds;  // one, or several cards; promised with the scene's result
    CCSprite* _icon = nullptr;
};

}  // namespace vorlane
