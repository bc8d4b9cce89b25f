#pragma once

#include <string>

#include "Managers/Social/MessageCenter.h"
#include "Managers/SyncManager.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class ComposedPopup;
class ControlButton;

// The button of a popup that celebrates something: it tells everybody, and closes the popup. Where there is nobody to tell, and while the
// server is away, there is the usual button.
class ShareOffer : public CCNode, public SyncManagerDelegate {
public:
    struct Look {
        std::string textKey = "BtnShare", iconFrame;
        CCSize size{540, 130};
        int marginBottom = 20, marginTop = 0;
    };

    // Adds the buttons' part of the popup.
    static void addTo(ComposedPopup* popup, const Look& look, MessageCenter::Kind news);
    ~ShareOffer() override;
    void onRewardKeysReceived(bool success, CCDictionary* keys) override;

private:
    ShareOffer(ComposedPopup* popup, MessageCenter::Kind news) : _popup(popup), _news(news) {}
    ControlButton* _createButton(const Look& look);
    void _fetchGift();
    void _onShare();

    ComposedPopup* const _popup;  // the parent
    const MessageCenter::Kind _news;
};

}  // namespace vorlane
