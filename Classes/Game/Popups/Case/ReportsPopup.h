#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Managers/Shop/PurchaseManager.h"
#include "Network/RPCRequest.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Textfield;

// Some cases can't begin before three reports on the last one are written: by teammates, by the city's people after a while, or at once
// for money. Shows who has written one, and how long the others take.
class ReportsPopup : public Popup, public RPCRequestDelegate, public PurchaseRequestDelegate {
public:
    static ReportsPopup* create(std::function<void()> completed, std::function<void()> dismissed = {});
    ~ReportsPopup() override;

    std::string getName() const override { return "ReportsPopup"; }
    void onRPCResponses(const std::vector<RPCResponse>& responses) override;
    void onPurchaseResult(bool success) override;
    bool isStillWanted() const override;
    void onTapOutside() override;

protected:
    void onCloseButtonClicked(CCObject* sender, unsigned event) override { onTapOutside(); }

private:
    ReportsPopup(std::function<void()> completed, std::function<void()> dismissed);
    void _buildRoom();
    void _buildButtons();
    void _buildCountdown();
    Textfield* _addText(const std::string& text, float y, float maxScale);

    void _askServer();
    void _showAnswer();
    void _showReports();
    void _addReport(const std::string& writer, int index);
    void _addSlot(int index);
    void _buildOffer();
    int _countMissing() const;
    std::string _getProduct() const { return "report_" + std::to_string(_countMissing()); }

    void _countDown(float dt);
    void _complete();
    void _onBuy();
    void _onAskFriends();
    void _onLogin();

    const LoadedSheet _sheet{"data/app/ui/popup/reports/reports_popup.plist"};
    std::function<void()> _completed, _dismissed;
    std::vector<std::string> _writers;  // ids of players, and of the city's people once they are paid
    RefPtr<RPCRequest> _request;        // while the server is asked
    int64_t _askedAt = 0;

    // children
    CCNode* _slots = nullptr;
    CCNode* _spinner = nullptr;
    Textfield* _waitText = nullptr;
    Textfield* _countdown = nullptr;
    CCNode* _clock = nullptr;  // beside it
};

}  // namespace vorlane
