#pragma once

#include <optional>
#include <string>

#include "Effect/VRSpriteEmitter.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ShopPopupList;
class Textfield;

// The base of all shops: a wide popup with the shop keeper in its head and a list of goods below. A shop may have a counter in its head;
// what the player gets flies there.
class ShopPopup : public Popup, public PurchaseRequestDelegate, public VRSpriteEmitterFactory, public VRSpriteEmitterDelegate {
public:
    ~ShopPopup() override;

    void open() override;
    void close() override;
    void enableButtons() override;

    void buy(const std::string& productId, CCNode* card);  // one at a time; blocked meanwhile
    void onPurchaseResult(bool success) override { onPurchaseFinished(success); }
    virtual void onPurchaseFinished(bool success);

    CCNode* createParticle(VRSpriteEmitter* emitter) override;
    void onParticleRemoved(VRSpriteEmitter* emitter) override { _showCounter(); }

    static std::string getShopCharacterFrame();  // the keeper in the present city

protected:
    // The sheet of its own art, and the frame of what flies to the counter; each may be "".
    ShopPopup(const std::string& sheet, int height, const std::string& particleFrame);

    // --- what a shop is built of, in drawing order
    virtual void buildContent() = 0;
    void addBackground();
    void addHead(const std::string& title, const std::string& hint);
    void addCounter();
    void setList(ShopPopupList* list);  // null: there is nothing to sell
    void addDarkPanel();                // the shadow of the head upon the list

    virtual std::string getCounterText() const { return ""; }
    void sendToCounter(CCNode* card);
    ShopPopupList* getList() const { return _list; }

private:
    void _showCounter();
    void _onSecond(float dt);

    const LoadedSheet _commonSheet{"data/app/ui/popup/shop/shopPopup.plist"};
    std::optional<LoadedSheet> _ownSheet;
    const std::string _particleFrame;
    bool _isBuilt = false, _isBuying = false;
    WeakPtr<CCNode> _card;  // whose goods are being bought
    RefPtr<VRSpriteEmitter> _flight;

    // children
    ShopPopupList* _list = nullptr;
    CCNode* _counterIcon = nullptr;
    Textfield* _counter = nullptr;
};

}  // namespace vorlane
