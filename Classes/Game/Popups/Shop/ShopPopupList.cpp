#include "Popups/Shop/ShopPopupList.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Popups/Shop/ShopPopup.h"
#include "Popups/Shop/shopGoods.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kWidth = 1984, kHeadHeight = 240;
constexpr float kLeft = 70, kRight = 1914, kGap = 35;
constexpr float kButtonHeight = 130, kButtonRoom = 190;
constexpr int kListPriority = -11, kButtonPriority = -12;

}  // namespace

// --- a card

ShopPopupListItem::ShopPopupListItem(const ProductInfo& product, ShopPopup* popup, const CCSize& size) : _product(product), _popup(popup) {
    autorelease();
    setContentSize(size);
}

bool ShopPopupListItem::build() {
    const CCSize size = getContentSize();
    const float textY = kButtonRoom - size.height + 50;
    addGround();
    addPicture(shopGoods::getPicture(_product), {size.width / 2, (textY + 50) / 2}, std::min(size.width - 120, -textY - 110));
    addText(shopGoods::getText(_product), {size.width / 2, textY}, {size.width - 60, 100});
    ControlButton* button = ControlButton::createColored(kButtonGold, this, &ShopPopupListItem::onButton);
    button->setTitle(getPriceText());
    addButton(button, std::min(400.0f, size.width - 60));
    if (_product.isBest) addRibbon("shop_cornerpink", "CashCoinsBestValue", {116, 18, 74});
    else if (_product.isPopular) addRibbon("shop_cornerorange", "CashCoinsMostPopular", {134, 58, 14});
    return true;
}

std::string ShopPopupListItem::getPriceText() const { return _product.price.empty() ? TextManager::getText("ItemBuyButton") : _product.price; }

void ShopPopupListItem::addGround() {
    const CCSize size = getContentSize();
    addPanel(this, "shop_windowbase", size, CCPointZero, {19, 19, 2, 2})->setAnchorPoint({0, 1});
    CCSprite* light = addSprite(this, "shop_windowcenterlight");
    light->setAnchorPoint({0, 1});
    utils::scaleToSize(light, size.width, size.height);
}

void ShopPopupListItem::addPicture(const std::string& frame, const CCPoint& center, float size) {
    CCSprite* picture = addSprite(this, frame, center);
    picture->setScale(utils::getNodeFitScale(picture, {size, size}));
}

void ShopPopupListItem::addText(const std::string& text, const CCPoint& center, const CCSize& room) {
    addLabel(this, text, TextStyle(61), TextStroke(4), center, room);
}

void ShopPopupListItem::addButton(ControlButton* button, float width) {
    const CCSize size = getContentSize();
    _button = button;
    button->setPreferredSize({width, kButtonHeight});
    button->fitContent();
    button->setTouchPriority(kButtonPriority);
    button->setPosition(size.width / 2, kButtonRoom / 2 + 10 - size.height);
    addChild(button);
}

void ShopPopupListItem::addRibbon(const std::string& frame, const std::string& textKey, const ccColor3B& color) {
    CCSprite* ribbon = addSprite(this, frame, {5, -5});
    ribbon->setAnchorPoint({0, 1});
    ribbon->setScale(2);
    addCornerLabel(TextManager::getText(textKey), color);
}

void ShopPopupListItem::addCornerLabel(const std::string& text, const ccColor3B& color) {
    addLabel(this, text, TextStyle(40), TextStroke(4, color), {98, -98}, {230, 60})->setRotation(-45);
}

void ShopPopupListItem::onBuyClicked() { _popup->buy(_product.id, this); }

// --- the list

ShopPopupList::ShopPopupList(ShopPopup* popup, int productGroup, float startY)
    : _popup(popup),
      _group(productGroup),
      _viewSize(kWidth, static_cast<float>(popup->getHeight()) - kHeadHeight),
      _startY(startY),
      _seenFirst(startY) {
    autorelease();
}

bool ShopPopupList::refresh() {
    const bool isOpen = _view;
    const CCPoint offset = isOpen ? _view->getOffset() : CCPointZero;
    removeAllChildren();
    _items.clear();
    _slider = nullptr;
    _view = SimpleScrollView::create(CCNode::create(), _viewSize);
    _view->setDelegate(this);
    _view->setTouchPriority(kListPriority);
    addChild(_view);
    _x = kLeft;
    _y = _startY;
    _rowHeight = 0;
    buildItems();
    _view->setOffset(offset);
    _setExtent();
    if (!isOpen) _view->setOffset({0, std::min(_startY - _seenFirst, _view->getVerticalLimits().y)});
    _placeSlider();
    return !_items.empty();
}

void ShopPopupList::buildItems() {
    for (const ProductInfo& product : PurchaseManager::getInstance()->getProductsOfGroup(_group)) {
        addItem(new ShopPopupListItem(product, _popup));
    }
}

void ShopPopupList::addItem(ShopPopupListItem* item) {
    if (!item->build()) return;
    const CCSize size = item->getContentSize();
    if (_x + size.width > kRight) beginRow();
    item->setPosition(_x, _y);
    _view->getContainer()->addChild(item);
    _items.push_back(item);
    _x += size.width + kGap;
    _rowHeight = std::max(_rowHeight, size.height);
}

void ShopPopupList::beginRow() {
    if (_rowHeight > 0) _y -= _rowHeight + kGap;
    _x = kLeft;
    _rowHeight = 0;
}

void ShopPopupList::_setExtent() {
    const float extent = std::max(0.0f, _rowHeight + kGap - _y);
    _view->setScrollLimits(true, true, false, 0, 0, 0, extent);
    _view->setTouchDisabled(extent == 0);
    if (extent == 0) return;
    const float length = (_viewSize.height - 20) * _viewSize.height / (extent + _viewSize.height);
    _slider = addPanel(this, "shop_slider", {32, length}, CCPointZero, {15, 18, 2, 4});
    _slider->setAnchorPoint({0, 1});
    _placeSlider();
}

void ShopPopupList::_placeSlider() {
    if (!_slider) return;
    const float top = _viewSize.height - 10, way = _viewSize.height - 20 - _slider->getPreferredSize().height;
    const CCPoint limits = _view->getVerticalLimits();
    _slider->setPosition(1944, utils::mapRange(_view->getOffset().y, limits.x, limits.y, top, top - way, true));
}

}  // namespace vorlane
