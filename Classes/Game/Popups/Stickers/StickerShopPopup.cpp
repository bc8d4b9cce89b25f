#include "Popups/Stickers/StickerShopPopup.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "App/VorlaneGame.h"
#include "Effect/ShineParticleEmitter.h"
#include "Player/Player.h"
#include "Popups/Shop/ShopPopupList.h"
#include "Popups/Stickers/StickerPackPopups.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kHeight = 1250;
constexpr int kStickerProducts = 10;

CCDictionary* getGoods(const ProductInfo& product) { return dynamic_cast<CCDictionary*>(utils::getObjectAtIndex(product.items, 0)); }
int getPacks(const ProductInfo& product) { return utils::getIntForKey(getGoods(product), "quantity"); }

// "stickers_3" are those of the third city.
int getCity(const ProductInfo& product) {
    const std::string id = utils::getStringForKey(getGoods(product), "id", false, true);
    return std::atoi(id.c_str() + id.find('_') + 1);
}

// A pile of packs with their number.
class StickerShopItem : public ShopPopupListItem {
public:
    using ShopPopupListItem::ShopPopupListItem;

    bool build() override {
        addGround();
        const CCPoint middle(getContentSize().width / 2, -350);
        const int packs = getPacks(getProduct());
        CCNode* stack = StickerCollection::createPackStackNode(packs, {"buy", StickerCollection::getUnlockCaseId(getCity(getProduct()))});
        stack->setPosition(middle);
        addChild(stack);
        _addSparkles(middle, packs);
        addText(TextManager::getTextWithArgs("CollectionPackNb", {std::to_string(packs)}), {middle.x, -685}, {320, 80});
        ControlButton* button = ControlButton::createColored(kButtonGold, this, &StickerShopItem::onButton);
        button->setTitle(getPriceText());
        addButton(button, 400);
        if (getProduct().isBest) addRibbon("shop_cornerpink", "CashCoinsBestValue", {116, 18, 74});
        else if (getProduct().isPopular) addRibbon("shop_cornerorange", "CashCoinsMostPopular", {134, 58, 14});
        return true;
    }

private:
    // More of them for more packs.
    void _addSparkles(const CCPoint& middle, int packs) {
        const float interval = 0.5f / static_cast<float>(std::clamp((packs + 1) / 2, 1, 4));
        const std::string texture = utils::getPvrPath(StickerCollection::getArt("stickers_shop"));
        auto* sparkles = ShineParticleEmitter::create(texture, "stickers_shop_popup_particle", 220, 260, interval, 1.2f);
        if (!sparkles) return;
        sparkles->setPosition(middle);
        addChild(sparkles);
        sparkles->start();
    }
};

// In place of the packs of a city.
class FullAlbumItem : public ShopPopupListItem {
public:
    FullAlbumItem(int cityId, ShopPopup* popup) : ShopPopupListItem({}, popup, CCSize(1844, 920)), _city(std::to_string(cityId)) {}

    bool build() override {
        const CCPoint middle(getContentSize().width / 2, -getContentSize().height / 2);
        addGround();
        if (CCSprite* album = CCSprite::create(FileUtils::resolveContentPath("city_" + _city + "/common/city_book_" + _city + ".webp"))) {
            utils::scaleToHeight(album, 600, true);
            album->setPosition(middle + CCPoint(0, 80));
            addChild(album);
        }
        addText(TextManager::getText("CollectionAlbumFull"), middle - CCPoint(0, 330), {1700, 100});
        return true;
    }

private:
    const std::string _city;
};

class StickerShopList : public ShopPopupList {
public:
    explicit StickerShopList(ShopPopup* shop) : ShopPopupList(shop, kStickerProducts, kHeight - 285) {}

protected:
    // Rows for each city, those of an open album first in sight. Large offers are for those who have bought something before.
    void buildItems() override {
        const auto* album = dynamic_cast<StickerCollectionScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
        const std::vector<ProductInfo> products = StickerShopPopup::getProducts();
        for (const int city : StickerShopPopup::getCities()) {
            beginRow();
            if (album && album->getCityId() == city) startHere();
            if (StickerCollection::getInstance()->isAlbumFull(city)) addItem(new FullAlbumItem(city, getPopup()));
            for (const ProductInfo& product : products) {
                const bool isTooLarge = !Player::getInstance()->isPayingUser() && (product.isBest || product.isPopular);
                if (getCity(product) == city && !isTooLarge) addItem(new StickerShopItem(product, getPopup()));
            }
        }
    }
};

}  // namespace

std::vector<int> StickerShopPopup::getCities() {
    std::vector<int> cities = StickerCollection::getInstance()->getUnlockedCities();
    if (cities.empty() || cities.front() != 1) cities.insert(cities.begin(), 1);
    return cities;
}

std::vector<ProductInfo> StickerShopPopup::getProducts() {
    std::vector<int> cities = getCities();
    const auto isFull = [](int city) { return StickerCollection::getInstance()->isAlbumFull(city); };
    cities.erase(std::remove_if(cities.begin(), cities.end(), isFull), cities.end());
    std::vector<ProductInfo> products = PurchaseManager::getInstance()->getProductsOfGroup(kStickerProducts);
    const auto isForOtherCity = [&](const ProductInfo& product) { return std::find(cities.begin(), cities.end(), getCity(product)) == cities.end(); };
    products.erase(std::remove_if(products.begin(), products.end(), isForOtherCity), products.end());
    std::stable_sort(products.begin(), products.end(), [](const ProductInfo& a, const ProductInfo& b) {
        return std::pair(getCity(a), getPacks(a)) < std::pair(getCity(b), getPacks(b));
    });
    return products;
}

StickerShopPopup* StickerShopPopup::create() { return autoreleased(new StickerShopPopup); }

StickerShopPopup::StickerShopPopup() : ShopPopup(StickerCollection::getArt("stickers_shop.plist"), kHeight, "") {}

void StickerShopPopup::buildContent() {
    addBackground();
    addHead(TextManager::getText("CollectionPopupTitle"), TextManager::getText("VR_StickersOddsNotice"));
    auto* list = new StickerShopList(this);
    list->refresh();
    setList(list);
    addDarkPanel();
}

void StickerShopPopup::onPurchaseFinished(bool success) {
    ShopPopup::onPurchaseFinished(success);
    if (!success) return;
    close();
    StickersPurchaseSuccessfulPopup::create()->enqueue(Popup::kLast);
}

}  // namespace vorlane
