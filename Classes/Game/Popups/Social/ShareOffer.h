#pragma once

#include <functional>
#include <string>

#include "Managers/Social/FBHelper.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class ComposedPopup;
class ControlButton;

// The share button of a popup that celebrates something. A popup that has been shared closes. Players who are signed out get the usual
// button.
class ShareOffer : public CCNode, public SyncManagerDelegate {
public:
    struct Look {
        std::string textKey = "BtnShare", iconFrame;
        CCSize size{540, 130};
        int marginBottom = 20, marginTop = 0;
    };
    using Share = std::function<void(const FBHelper::Completion& end)>;

    // Adds the buttons' part of the popup. Null when there is nothing to share.
    static ShareOffer* addTo(ComposedPopup* popup, const Look& look, const Share& share);
    ~ShareOffer() override;

    void fetchGift(bool hasRankUp);  // whose key the link carries; waits for it unless it is there
    void onRewardKeysReceived(bool success, CCDictionary* result) override;

private:
    ShareOffer(ComposedPopup* popup, const Share& share) : _popup(popup), _share(share) {}
    ControlButton* _createButton(const Look& look);
    void _onShare();
    void _onShared(bool success);

    ComposedPopup* const _popup;  // the parent
    const Share _share;
};

}  // namespace vorlane
