/*
 * Lays out a shop's cards on boards in a scrolling view. refresh empties the list, calls the
 * subclass's buildItems, and then sets how far it scrolls. buildItems adds cards through addItem,
 * which builds a card and places it at _x and _y, the upper left corner of the next free place;
 * beginRow moves these to a new row below. A card works out its stand and plate from its size and
 * shape, and its parts are placed by them. Its onBuyClicked hands the product to the popup.
 */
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

constexpr float kWidth = 1984;
constexpr float kLeft = 70, kRight = 1914, kGap = 35, kMargin = 30;
constexpr float kBoardHeight = 48, kBoardShadow = 24;
constexpr float kStandWidth = 250, kPlateCorner = 30;    // beside the plate of a low card, and on behind its corners
constexpr float kPlateHeight = 260, kPlateDistance = 8;  // below the board of a tall one
constexpr float kButtonHeight = 130, kButtonY = 86, kAmountY = 204;
// Lower numbers get touches first in cocos2d, so a button is asked before the list it lies on.
constexpr int kListPriority = -11, kButtonPriority = -12;

}  // namespace

// --- a card

ShopPopupListItem::ShopPopupListItem(const ProductInfo& product, ShopPopup* popup, const CCSize& size, Shape shape)
    : _product(product), _popup(popup) {
    // Cards are made with a plain new. The pool owns them until the list adds them as children,
    // and frees those it turns away.
    autorelease();
    setContentSize(size);
    const bool isTall = shape == kTall;
    // y is 0 at the upper edge and falls. A tall card of 434 by 816 has its board at 48 + 268 -
    // 816 = -500, its stand at (217, -500) and its plate from -816 to -556. A low one of 590 by
    // 374 has the board at -326, the stand at (125, -326) and the plate beside it, from x 250 to
    // 590.
    const float boardY = kBoardHeight + (isTall ? kPlateHeight + kPlateDistance : 0) - size.height;
    _stand = {(isTall ? size.width : kStandWidth) / 2, boardY};
    _plate = isTall ? CCRect(0, -size.height, size.width, kPlateHeight) : CCRect(kStandWidth, boardY, size.width - kStandWidth, -boardY);
}

bool ShopPopupListItem::build() {
    addNiche();
    addPicture(shopGoods::getPicture(_product), {getContentSize().width - 40, -_stand.y - 30});
    addPlate();
    addAmount(shopGoods::getText(_product));
    addButton(kButtonGold, getPriceText());
    addRibbon();
    return true;
}

void ShopPopupListItem::addNiche() {
    const bool isTall = _plate.origin.x == 0;
    CCSprite* niche = addSprite(this, _popup->getOwnFrame(isTall ? "niche" : "nook"), {0, _stand.y});
    niche->setAnchorPoint(CCPointZero);
    utils::scaleToSize(niche, isTall ? _plate.size.width : kStandWidth + kPlateCorner, -_stand.y);
}

void ShopPopupListItem::addPicture(const std::string& frame, const CCSize& room) {
    CCSprite* picture = addSprite(this, frame, _stand);
    picture->setAnchorPoint({0.5f, 0});
    picture->setScale(utils::getNodeFitScale(picture, room));
}

void ShopPopupListItem::addPlate() { addPanel(this, "shop_plate", _plate.size, {_plate.getMidX(), _plate.getMidY()}); }

void ShopPopupListItem::addAmount(const std::string& text) {
    // The text's middle is 204 above the plate's lower edge, which leaves 56 up to the top; twice
    // that, less 8, gives a height of 104.
    const CCSize room(_plate.size.width - 40, 2 * (_plate.size.height - kAmountY) - 8);
    addLabel(this, text, TextStyle(68, kGold), TextStroke(4), {_plate.getMidX(), _plate.getMinY() + kAmountY}, room);
}

std::string ShopPopupListItem::getPriceText() const { return _product.price.empty() ? TextManager::getText("ItemBuyButton") : _product.price; }

ControlButton* ShopPopupListItem::addButton(int color, const std::string& title) {
    constexpr float kWidest = 400, kEdge = 28;
    ControlButton* button = ControlButton::createColored(color, this, &ShopPopupListItem::onButton);
    button->setTitle(title);
    button->setPreferredSize({std::min(kWidest, _plate.size.width - 2 * kEdge), kButtonHeight});
    button->fitContent();
    button->setTouchPriority(kButtonPriority);
    button->setPosition(_plate.getMidX(), _plate.getMinY() + kButtonY);
    addChild(button);
    return button;
}

void ShopPopupListItem::addRibbon() {
    if (!_product.isBest && !_product.isPopular) return;
    CCSprite* ribbon = addSprite(this, _product.isBest ? "shop_cornerpink" : "shop_cornerorange", {3, -3});
    ribbon->setAnchorPoint({0, 1});
    ribbon->setScale(2);
    const ccColor3B edge = _product.isBest ? ccColor3B{116, 18, 74} : ccColor3B{134, 58, 14};
    const std::string text = TextManager::getText(_product.isBest ? "CashCoinsBestValue" : "CashCoinsMostPopular");
    addLabel(this, text, TextStyle(40), TextStroke(4, edge), {96, -96}, {230, 60})->setRotation(-45);
}

void ShopPopupListItem::onBuyClicked() { _popup->buy(_product.id, this); }

// --- the list

ShopPopupList::ShopPopupList(ShopPopup* popup, int productGroup)
    : _popup(popup), _group(productGroup), _viewSize(kWidth, popup->getShelvesHeight()), _seenFirst(_viewSize.height - kMargin) {
    autorelease();
}

bool ShopPopupList::refresh() {
    // The offset must be read before the children go, as the view is one of them. On the first
    // build there is none, and _seenFirst decides where the view starts.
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
    _y = _viewSize.height - kMargin;
    _rowHeight = 0;
    buildItems();
    _view->setOffset(offset);
    _setExtent();
    if (!isOpen) _view->setOffset({0, _viewSize.height - kMargin - _seenFirst});
    _placeSlider();
    return !_items.empty();
}

void ShopPopupList::addProducts(const CCSize& cardSize) {
    for (const ProductInfo& product : PurchaseManager::getInstance()->getProductsOfGroup(_group)) {
        addItem(new ShopPopupListItem(product, _popup, cardSize));
    }
}

void ShopPopupList::addItem(ShopPopupListItem* item) {
    if (!item->build()) return;
    const CCSize size = item->getContentSize();
    if (_x + size.width > kRight) beginRow();
    // The first card sets the board of its row, so cards that share a row need the same stand
    // height.
    if (_rowHeight == 0) _addBoard(_y + item->getStand().y);
    item->setPosition(_x, _y);
    _view->getContainer()->addChild(item);
    _items.push_back(item);
    _x += size.width + kGap;
    _rowHeight = std::max(_rowHeight, size.height);
}

void ShopPopupList::addAlone(ShopPopupListItem* item) {
    beginRow();
    _x = (kWidth - item->getContentSize().width) / 2;
    addItem(item);
}

void ShopPopupList::beginRow() {
    // Without a card in the row nothing moves down, so calling this twice leaves no empty row.
    if (_rowHeight > 0) _y -= _rowHeight + kGap;
    _x = kLeft;
    _rowHeight = 0;
}

// One for the row, behind its cards.
void ShopPopupList::_addBoard(float y) {
    const float height = kBoardHeight + kBoardShadow;
    CCScale9Sprite* board = createPanel("shop_board", {kWidth, height});
    board->setPosition(kWidth / 2, y - height / 2);
    _view->getContainer()->addChild(board, -1);
}

// The row that is seen first gets to the upper edge, also when it is the last one.
void ShopPopupList::_setExtent() {
    // How far the last row and its margin reach below the view. In a view 898 high, one row of 816
    // gives 816 + 30 - 868 = -22, so 0 is taken and there is no slider; two rows give 816 + 30 -
    // 17 = 829.
    const float extent = std::max(_viewSize.height - kMargin - _seenFirst, _rowHeight + kMargin - _y);
    _view->setScrollLimits(true, true, false, 0, 0, 0, extent);
    _view->setTouchDisabled(extent == 0);
    if (extent == 0) return;
    // The slider is to its track as the view is to the whole content: 878 * 898 / (829 + 898) is
    // about 457.
    const float length = (_viewSize.height - 20) * _viewSize.height / (extent + _viewSize.height);
    _slider = addPanel(this, "shop_slider", {16, length}, CCPointZero, {7, 18, 2, 4});
    _slider->setAnchorPoint({0, 1});
    _placeSlider();
}

void ShopPopupList::_placeSlider() {
    if (!_slider) return;
    // Ten units stay free above and below, so the slider can move by what is left: 878 - 457 =
    // 421.
    const float top = _viewSize.height - 10, way = _viewSize.height - 20 - _slider->getPreferredSize().height;
    const CCPoint limits = _view->getVerticalLimits();
    _slider->setPosition(1944, utils::mapRange(_view->getOffset().y, limits.x, limits.y, top, top - way, true));
}

}  // namespace vorlane
