/*
 * Declares a popup built around one opened gift. The gift and a reward are held by value as
 * constants, so they can't change while the popup lives. Whether the gift counts as given depends
 * only on its error text being empty.
 */
#pragma once

#include <string>

#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Social/OpenedGift.h"
#include "Popup/ComposedPopup.h"
#include "Popups/Rewards/prizes.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Friend;
class Textfield;
class UserPicture;

// Shows a gift, from whom it comes, and lets the player thank him with a card; or tells why there is none.
class RewardPopup : public ComposedPopup {
public:
    static RewardPopup* create(const OpenedGift& gift);

    std::string getName() const override { return "RewardPopup"; }
    void buildContent() override;
    void onContentLaidOut() override;
    void onTouchInside(const CCPoint& local) override;

private:
    explicit RewardPopup(const OpenedGift& gift);
    bool _isGiven() const { return _gift.error.empty(); }

    void _buildGift();
    void _buildSender();
    void _addPerson(CCNode* picture, const std::string& name, float x);
    void _setSender(Friend* sender);
    void _buildBubble();
    std::string _getRefusal() const;
    void _buildLine();
    void _buildButton();
    void _onButton();

    // The three sheets are members and so live exactly as long as the popup.
    const LoadedSheet _sheet{"data/app/ui/popup/reward/reward_popup.plist"};
    const LoadedSheet _prizes{kPrizeSheet};
    const LoadedSheet _cards{"data/app/ui/popup/luckyCard/lucky_card.plist"};
    // Members are initialised in the order of declaration: the reward may be worked out from the
    // gift, but not the other way round.
    const OpenedGift _gift;
    const RewardItemData _reward;

    // children
    UserPicture* _senderPicture = nullptr;
    Textfield *_senderName = nullptr, *_playOnly = nullptr;
};

}  // namespace vorlane
