#pragma once

#include <string>

#include "Effect/VRSpriteEmitter.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ShopPopupList;
class Textfield;

// The base of all shops: a room whose keeper stands behind the counter, with the goods on the shelves below it. What the player gets flies to
// the gauge in the room, if the shop has one.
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
    void onParticleRemoved(VRSpriteEmitter* emitter) override { _showGauge(); }

    static std::string getShopCharacterFrame();  // the keeper in the present city
    std::string getOwnFrame(const std::string& part) const { return _name + "_" + part; }
    float getShelvesHeight() const;  // of what lies below the counter

protected:
    // The sheet of its room and goods, whose frames begin with the sheet's name; and what flies to the gauge, "" when there is none.
    ShopPopup(const std::string& sheet, int height, const std::string& particleFrame);

    // --- what a shop is built of, in drawing order
    virtual void buildContent() = 0;
    void addShelves(ShopPopupList* list);  // the wall below the counter, and what stands before it
    void addRoom(CCNode* view = nullptr);  // above the counter; with what is seen through its window
    void addKeeper(const std::string& title, const std::string& hint);
    void addGauge();

    virtual std::string getGaugeText() const { return ""; }
    void sendToGauge(CCNode* card);
    ShopPopupList* getList() const { return _list; }

private:
    void _showGauge();
    void _onSecond(float dt);

    const LoadedSheet _commonSheet{"data/app/ui/popup/shop/shopPopup.plist"};
    const LoadedSheet _ownSheet;
    const std::string _name;
    const std::string _particleFrame;
    bool _isBuilt = false, _isBuying = false;
    WeakPtr<CCNode> _card;  // whose goods are being bought
    RefPtr<VRSpriteEmitter> _flight;

    // children
    ShopPopupList* _list = nullptr;
    CCNode* _gaugeIcon = nullptr;
    Textfield* _gauge = nullptr;
};

}  // namespace vorlane
