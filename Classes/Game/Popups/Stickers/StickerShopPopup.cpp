/*
 * Fills the sticker shop with pack offers for each unlocked city and follows up a successful
 * purchase. getCities() gives the rows and getProducts() the sorted offers; StickerShopList joins
 * the two by the city number read from each product's first item. Both ask their managers anew on
 * each call, so nothing is cached here. A city whose album is full has its offers filtered out and
 * shows a picture of the album instead.
 */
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
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kHeight = 1250;
constexpr int kStickerProducts = 10;

// City and pack count are both read from the first item alone. If that isn't a dictionary, the
// cast gives null, which goes on to the utils getters.
CCDictionary* getGoods(const ProductInfo& product) { return dynamic_cast<CCDictionary*>(utils::getObjectAtIndex(product.items, 0)); }
int getPacks(const ProductInfo& product) { return utils::getIntForKey(getGoods(product), "quantity"); }

// "stickers_3" are those of the third city.
int getCity(const ProductInfo& product) {
    const std::string id = utils::getStringForKey(getGoods(product), "id", false, true);
    // In "stickers_3" the underscore is at 8, so reading starts at 9 and gives 3. Without an
    // underscore, npos + 1 wraps to 0 and the whole id is read, which gives 0 if it doesn't start
    // with a number.
    return std::atoi(id.c_str() + id.find('_') + 1);
}

// A pile of packs with their number.
class StickerShopItem : public ShopPopupListItem {
public:
    StickerShopItem(const ProductInfo& product, ShopPopup* popup) : ShopPopupListItem(product, popup, {590, 816}) {}

    bool build() override {
        addNiche();
        const int packs = getPacks(getProduct());
        CCNode* stack = StickerCollection::createPackStackNode(packs, {"buy", StickerCollection::getUnlockCaseId(getCity(getProduct()))});
        stack->setPosition(getStand() + CCPoint(0, 230));
        addChild(stack);
        _addSparkles(stack->getPosition(), packs);
        addPlate();
        addAmount(TextManager::getTextWithArgs("CollectionPackNb", {std::to_string(packs)}));
        addButton(kButtonGold, getPriceText());
        addRibbon();
        return true;
    }

private:
    // More of them for more packs.
    void _addSparkles(const CCPoint& middle, int packs) {
        // The seconds between sparkles shrink in four steps: 1 or 2 packs give 0.5, 3 or 4 give
        // 0.25, and from 7 packs on it stays at 0.125. The lower bound of 1 also keeps the
        // division from meeting a zero.
        const float interval = 0.5f / static_cast<float>(std::clamp((packs + 1) / 2, 1, 4));
        const std::string texture = utils::getPvrPath(StickerCollection::getArt("stickers_shop"));
        auto* sparkles = ShineParticleEmitter::create(texture, "stickers_shop_popup_particle", 220, 200, interval, 1.2f);
        // Without an emitter only the sparkles are left out; the item is still built.
        if (!sparkles) return;
        sparkles->setPosition(middle);
        addChild(sparkles);
        sparkles->start();
    }
};

// In place of the packs of a city.
class FullAlbumItem : public ShopPopupListItem {
public:
    // The base gets an empty product, as nothing is sold here. So build() must not ask for a price
    // or packs, and it adds no button.
    FullAlbumItem(int cityId, ShopPopup* popup) : ShopPopupListItem({}, popup, {760, 816}), _city(std::to_string(cityId)) {}

    bool build() override {
        addNiche();
        // If the picture can't be loaded, the niche stays empty, but plate and text still follow.
        if (CCSprite* album = CCSprite::create(FileUtils::resolveContentPath("city_" + _city + "/common/city_book_" + _city + ".webp"))) {
            utils::scaleToHeight(album, 470, true);
            // At a height of 470 the anchor lies about 19 units above the lower edge, so that
            // strip reaches below the stand point.
            album->setAnchorPoint({0.5f, 0.04f});
            album->setPosition(getStand());
            addChild(album);
        }
        addPlate();
        addLabel(this, TextManager::getText("CollectionAlbumFull"), TextStyle(72, kGold), TextStroke(4), {getPlate().getMidX(), getPlate().getMidY()},
                 {getPlate().size.width - 60, 120});
        return true;
    }

private:
    const std::string _city;
};

class StickerShopList : public ShopPopupList {
public:
    explicit StickerShopList(ShopPopup* shop) : ShopPopupList(shop, kStickerProducts) {}

protected:
    // Rows for each city, those of an open album first in sight. Large offers are for those who have bought something before.
    void buildItems() override {
        // Null if another screen is current; then no row is marked as the start.
        const auto* album = dynamic_cast<StickerCollectionScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
        // Fetched once before the loop, since each call filters and sorts the list again.
        const std::vector<ProductInfo> products = StickerShopPopup::getProducts();
        for (const int city : StickerShopPopup::getCities()) {
            beginRow();
            if (album && album->getCityId() == city) startHere();
            // getProducts() uses the same isAlbumFull() test, so the loop below finds no product
            // for this city and the album stays alone in its row.
            if (StickerCollection::getInstance()->isAlbumFull(city)) addAlone(new FullAlbumItem(city, getPopup()));
            for (const ProductInfo& product : products) {
                // Size isn't measured: either of the two flags is enough to hide an offer from a
                // player who hasn't paid yet.
                const bool isTooLarge = !Player::getInstance()->isPayingUser() && (product.isBest || product.isPopular);
                if (getCity(product) == city && !isTooLarge) addItem(new StickerShopItem(product, getPopup()));
            }
        }
    }
};

}  // namespace

std::vector<int> StickerShopPopup::getCities() {
    std::vector<int> cities = StickerCollection::getInstance()->getUnlockedCities();
    // An empty list becomes {1}, and {2, 3} becomes {1, 2, 3}. Only the front is checked, which
    // relies on city 1 standing there if it is in the list at all.
    if (cities.empty() || cities.front() != 1) cities.insert(cities.begin(), 1);
    return cities;
}

std::vector<ProductInfo> StickerShopPopup::getProducts() {
    std::vector<int> cities = getCities();
    const auto isFull = [](int city) { return StickerCollection::getInstance()->isAlbumFull(city); };
    // With the full cities gone from the list, the single filter below drops products of locked
    // cities and of full ones alike.
    cities.erase(std::remove_if(cities.begin(), cities.end(), isFull), cities.end());
    std::vector<ProductInfo> products = PurchaseManager::getInstance()->getProductsOfGroup(kStickerProducts);
    const auto isForOtherCity = [&](const ProductInfo& product) { return !utils::contains(cities, getCity(product)); };
    products.erase(std::remove_if(products.begin(), products.end(), isForOtherCity), products.end());
    // Pairs compare the city first: 10 packs of city 1 come before 1 pack of city 2. Products
    // equal in both keep the order in which the manager gave them.
    std::stable_sort(products.begin(), products.end(), [](const ProductInfo& a, const ProductInfo& b) {
        return std::pair(getCity(a), getPacks(a)) < std::pair(getCity(b), getPacks(b));
    });
    return products;
}

StickerShopPopup* StickerShopPopup::create() { return autoreleased(new StickerShopPopup); }

StickerShopPopup::StickerShopPopup() : ShopPopup(StickerCollection::getArt("stickers_shop"), kHeight, "") {}

void StickerShopPopup::buildContent() {
    addShelves(new StickerShopList(this));
    addRoom(createCityPicture("newsstand_street"));
    _addGlances();
    addKeeper(TextManager::getText("CollectionPopupTitle"), TextManager::getText("VR_StickersOddsNotice"));
}

// "Nobody is watching", says the newspaper at the counter. Its reader is.
void StickerShopPopup::_addGlances() {
    constexpr float kReach = 9;
    CCSprite* pupils = addSprite(getContentNode(), "stickers_shop_pupils", {675, kHeight / 2 - 248});
    const auto look = [](float x, float pause) {
        return CCSequence::create(CCDelayTime::create(pause), CCEaseSineInOut::create(CCMoveBy::create(0.15f, {x, 0})));
    };
    // The moves of -9, +18 and -9 add up to zero, so the pupils don't drift however often this
    // repeats. Each glance waits before it moves; one round takes 4.95 seconds.
    pupils->runAction(CCRepeatForever::create(CCSequence::create(look(-kReach, 2.2f), look(2 * kReach, 1.4f), look(-kReach, 0.9f))));
}

void StickerShopPopup::onPurchaseFinished(bool success) {
    // The base class hears of either result. After a failure nothing more is done here, and the
    // shop isn't closed by this method.
    ShopPopup::onPurchaseFinished(success);
    if (!success) return;
    close();
    StickersPurchaseSuccessfulPopup::create()->enqueue(Popup::kLast);
}

}  // namespace vorlane
