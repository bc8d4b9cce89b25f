#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Network/RPCRequest.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class DailySpinWheel;
class Textfield;

// The daily wheel of fortune: one turn a day, and more for videos. The game server says what lies on the wheel, what each turn wins and
// whether there is another one; the popup gives the prize.
class DailySpinPopup : public Popup, public RPCRequestDelegate, public VideoAdDelegate {
public:
    static DailySpinPopup* create();
    ~DailySpinPopup() override;

    std::string getName() const override { return "DailySpinPopup"; }
    void close() override;
    void enableButtons() override;
    void disableButtons() override;
    std::vector<std::string> getResourceNames() override;
    void onTouchInside(const CCPoint& local) override;
    void onForcedClose() override;  // gives what the wheel would have shown

    void onRPCResponses(const std::vector<RPCResponse>& responses) override;

    int getRewardedVideoKind() const override { return 2; }
    void onVideoAdRewarded() override;
    void onVideoAdClosed() override;

protected:
    void playOpenAnimation() override;
    void onOpenAnimationDone() override;

private:
    enum class End { Error, Done };

    DailySpinPopup();
    void _buildTitle();
    void _buildBackground();
    void _buildOffer();

    // --- the server
    void _ask(const char* action, bool isReopened);
    void _dropRequest();
    void _answer(const RPCResponse& response);
    void _onClaimed(CCDictionary* result);
    void _onReopened(CCDictionary* result);
    void _onRespun(CCDictionary* result);
    bool _buildWheel(CCDictionary* result);
    bool _setPrize(CCDictionary* result);

    void _onWheelStopped();
    void _givePrize();
    void _onPrizeShown();

    // --- what comes then
    bool _canWatchVideo() const;
    void _offerVideoOrEnd();
    void _showOffer(bool visible);
    void _onWatch(CCObject* sender, unsigned event);
    void _end(End kind);
    std::string _getEndText(End kind) const;
    void _showContinueButton();
    void _onContinue(CCObject* sender, unsigned event) { close(); }

    const LoadedSheet _sheet{"data/app/ui/popup/dailyspin/dailyspin_popup.plist"};
    const LoadedSheet _shopSheet{"data/app/ui/popup/shop/shopPopup.plist"};  // the shop keeper

    RefPtr<RPCRequest> _request;  // while it is under way
    int _callId = 0;
    bool _canRespin = true, _isRespinPending = false;
    RewardItemData _prize;
    bool _isPrizeOpen = false;  // the server has named it, and the player hasn't got it

    // children
    DailySpinWheel* _wheel = nullptr;
    CCNode* _spinner = nullptr;  // while the server thinks
    CCNodeRGBA* _offer = nullptr;
    ControlButton* _watchButton = nullptr;
    Textfield* _skip = nullptr;
    Textfield* _message = nullptr;
};

}  // namespace vorlane
