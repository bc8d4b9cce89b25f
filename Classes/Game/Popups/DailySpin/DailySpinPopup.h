#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Network/RPCRequest.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class DailySpinWheel;
class DayRow;
class Textfield;

// The daily wheel of fortune: one turn a day, and more for videos. The game server says what lies on the wheel, what each turn wins and
// whether there is another one; the popup gives the prize.
class DailySpinPopup : public Popup, public RPCRequestDelegate, public VideoAdDelegate {
public:
    static DailySpinPopup* create();
    ~DailySpinPopup() override;

    std::string getName() const override { return "DailySpinPopup"; }
    void close() override;
    std::vector<std::string> getResourceNames() override;
    void onTouchInside(const CCPoint&) override { _finishCounting(); }
    void onTapOutside() override { _finishCounting(); }

    void onRPCResponses(const std::vector<RPCResponse>& responses) override;

    int getRewardedVideoKind() const override { return kSpinVideo; }
    void onVideoAdClosed() override;

protected:
    void playOpenAnimation() override;

private:
    enum class Call { DailyTurn, VideoTurn, Wheel };  // the last one only asks what lies on it
    enum class End { Error, Done };

    DailySpinPopup();
    bool _showWheel(const std::vector<RewardItemData>& prizes);  // false when there are none
    void _buildOffer();
    ControlButton* _createFootButton(const std::string& title, int color);  // which closes the popup
    void _say(const std::string& text);

    // --- the server
    void _claimDay();  // its free turn
    static std::string _getAction(Call call);
    void _ask(Call call);
    void _dropRequest();
    void _setWaiting(bool waiting);
    void _answer(const RPCResponse& response);
    void _onClaimed(CCDictionary* result);
    void _onDaysCounted(int days);
    void _finishCounting();  // for whoever doesn't want to wait
    void _openWheel();
    void _onReopened(CCDictionary* result);
    void _onRespun(CCDictionary* result);
    bool _setPrize(CCDictionary* result);  // false when the server names one that is not on the wheel

    void _onWheelStopped();
    void _givePrize();
    void _onPrizeShown();

    // --- what comes then
    void _watchDay(float dt);
    bool _canWatchVideo() const;
    void _goOn();
    void _showOffer(bool visible);
    void _onWatch();
    void _end(End kind);
    std::string _getEndText(End kind) const;
    void _onContinue(CCObject* sender, unsigned event) { close(); }

    const LoadedSheet _sheet{"data/app/ui/popup/dailyspin/dailyspin_popup.plist"};
    const LoadedSheet _shopSheet{"data/app/ui/popup/shop/shopPopup.plist"};  // the shop keeper

    RefPtr<RPCRequest> _request;  // while it is under way
    Call _call = Call::Wheel;
    bool _canRespin = true;
    bool _hasEnded = false;
    bool _isOpening = false;  // days are counted before the wheel can be turned
    RewardItemData _prize;    // of the present turn

    // children
    CCNode* _stage = nullptr;  // of the wheel and what comes off it
    DailySpinWheel* _wheel = nullptr;
    DayRow* _days = nullptr;
    CCNode* _spinner = nullptr;  // while the server thinks
    CCNode* _offer = nullptr;    // of a video
    ControlButton* _watchButton = nullptr;
    Textfield* _status = nullptr;
};

}  // namespace vorlane
