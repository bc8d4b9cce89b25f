#pragma once

#include "Managers/Stickers/StickerCollection.h"
#include "Popups/Shop/ShopPopup.h"

namespace vorlane {

// Sells sticker packs of the cities whose albums are open, unless nothing is missing there. What was bought can be opened at once.
class StickerShopPopup : public ShopPopup {
public:
    static StickerShopPopup* create();
    static std::vector<int> getCities();            // the first one always
    static std::vector<ProductInfo> getProducts();  // by city, then by the number of packs
    std::string getName() const override { return "StickerShopPopup"; }
    void onPurchaseFinished(bool success) override;

protected:
    void buildContent() override;

private:
    StickerShopPopup();
    void _addGlances();

    const LoadedSheet _packsSheet{StickerCollection::kPacksSheet};
};

}  // namespace vorlane
