#pragma once

#include <string>
#include <vector>

#include "Managers/Shop/PurchaseManager.h"
#include "Widget/SimpleScrollView.h"

namespace vorlane {

class ControlButton;
class ShopPopup;

// A card with a product: what it holds, and a button with its price. Its position is its upper left corner.
class ShopPopupListItem : public CCNode {
public:
    ShopPopupListItem(const ProductInfo& product, ShopPopup* popup, const CCSize& size = CCSize(590, 920));
    virtual bool build();  // false when it can't be shown
    virtual void onBuyClicked();

protected:
    // --- parts, in drawing order
    void addGround();
    void addPicture(const std::string& frame, const CCPoint& center, float size);
    void addText(const std::string& text, const CCPoint& center, const CCSize& room);
    void addButton(ControlButton* button, float width);
    void addRibbon(const std::string& frame, const std::string& textKey, const ccColor3B& color);  // across the upper left corner
    void addCornerLabel(const std::string& text, const ccColor3B& color);                          // on the ribbon; with an outline
    void onButton(CCObject* sender, unsigned event) { onBuyClicked(); }

    std::string getPriceText() const;  // "Buy" when the store gave no price
    const ProductInfo& getProduct() const { return _product; }
    ShopPopup* getPopup() const { return _popup; }

private:
    ProductInfo _product;
    ShopPopup* _popup;
    ControlButton* _button = nullptr;
};

// The goods of a shop: cards in rows that scroll when they need more room than there is.
class ShopPopupList : public CCNode, public SimpleScrollViewDelegate {
public:
    // The first row hangs at the start, counted from the lower edge of the list.
    ShopPopupList(ShopPopup* popup, int productGroup, float startY);

    bool refresh();  // builds the cards anew; false when there are none
    void scrollViewDidScroll(SimpleScrollView* view, const CCPoint& delta) override { _placeSlider(); }

protected:
    virtual void buildItems();              // the products of the group
    void addItem(ShopPopupListItem* item);  // behind the last one, or below it when the row is full
    void beginRow();                        // the next card comes below the others
    void startHere() { _seenFirst = _y; }   // the list opens with the row that has begun

    ShopPopup* getPopup() const { return _popup; }
    int getProductGroup() const { return _group; }

private:
    void _setExtent();
    void _placeSlider();

    ShopPopup* _popup;
    const int _group;
    const CCSize _viewSize;
    const float _startY;
    float _x = 0, _y = 0, _rowHeight = 0;    // where the next card comes
    float _seenFirst;                        // the upper edge of a row
    std::vector<ShopPopupListItem*> _items;  // children of the container

    // children
    SimpleScrollView* _view = nullptr;
    CCScale9Sprite* _slider = nullptr;  // null when everything fits
};

}  // namespace vorlane
