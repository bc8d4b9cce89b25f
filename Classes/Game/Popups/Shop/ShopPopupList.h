#pragma once

#include <string>
#include <vector>

#include "Managers/Shop/PurchaseManager.h"
#include "Widget/SimpleScrollView.h"

namespace vorlane {

class ControlButton;
class ShopPopup;

// A card with a product, which stands in a lit niche on the board of its row. Tall ones have the plate with the amount and the price below the
// board, low ones have it beside the product. The position of a card is its upper left corner.
class ShopPopupListItem : public CCNode {
public:
    enum Shape { kTall, kLow };

    ShopPopupListItem(const ProductInfo& product, ShopPopup* popup, const CCSize& size, Shape shape = kTall);
    virtual bool build();  // false when it can't be shown
    virtual void onBuyClicked();
    const CCPoint& getStand() const { return _stand; }  // where the product touches the board

protected:
    static constexpr ccColor3B kGold{255, 222, 110};  // of names and amounts

    // --- parts, in drawing order
    void addNiche();
    void addPicture(const std::string& frame, const CCSize& room);
    void addPlate();
    void addAmount(const std::string& text);
    ControlButton* addButton(int color, const std::string& title);
    void addRibbon();  // across the upper left corner, for what the shop recommends
    void onButton(CCObject* sender, unsigned event) { onBuyClicked(); }

    std::string getPriceText() const;  // "Buy" when the store gave no price
    const ProductInfo& getProduct() const { return _product; }
    ShopPopup* getPopup() const { return _popup; }
    const CCRect& getPlate() const { return _plate; }

private:
    ProductInfo _product;
    ShopPopup* _popup;
    CCRect _plate;
    CCPoint _stand;
};

// The goods of a shop: cards in rows that scroll when they need more room than there is.
class ShopPopupList : public CCNode, public SimpleScrollViewDelegate {
public:
    ShopPopupList(ShopPopup* popup, int productGroup);

    bool refresh();  // builds the cards anew; false when there are none
    void scrollViewDidScroll(SimpleScrollView* view, const CCPoint& delta) override { _placeSlider(); }

protected:
    virtual void buildItems() = 0;
    void addProducts(const CCSize& cardSize);  // those of the group
    void addItem(ShopPopupListItem* item);     // behind the last one, or below it when the row is full
    void addAlone(ShopPopupListItem* item);    // in the middle of a new row
    void beginRow();                           // the next card comes below the others
    void startHere() { _seenFirst = _y; }      // the list opens with the row that has begun

    ShopPopup* getPopup() const { return _popup; }

private:
    void _addBoard(float y);
    void _setExtent();
    void _placeSlider();

    ShopPopup* _popup;
    const int _group;
    const CCSize _viewSize;
    float _x = 0, _y = 0, _rowHeight = 0;    // where the next card comes
    float _seenFirst;                        // the upper edge of a row
    std::vector<ShopPopupListItem*> _items;  // children of the container

    // children
    SimpleScrollView* _view = nullptr;
    CCScale9Sprite* _slider = nullptr;  // null when everything fits
};

}  // namespace vorlane
