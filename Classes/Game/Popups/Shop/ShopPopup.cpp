/*
 * Builds and runs what the shops share: the shelves, the room above them, the keeper, the gauge,
 * and one purchase at a time. The first open calls the subclass's buildContent, which adds the
 * parts from back to front. A card's click reaches buy, which blocks the buttons until
 * onPurchaseFinished. On success particles fly from the card to the gauge, and its number is shown
 * anew as they are removed. Positions are measured from the middle of the popup, so the upper edge
 * lies at half the height.
 */
#include "Popups/Shop/ShopPopup.h"

#include "App/cityLook.h"
#include "Font/Textfield.h"
#include "Popup/PopupTitle.h"
#include "Popups/Shop/ShopPopupList.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1984;
constexpr float kCounterTop = 290, kCounterMiddle = 321, kCounterBottom = 352;  // from the upper edge, as the rooms are drawn
constexpr float kKeeperX = -750, kKeeperScale = 1.54f;
constexpr float kGaugeX = 590;
const CCSize kGaugeSize(430, 100);

}  // namespace

// The part after the last slash begins the frame names: "data/app/ui/popup/shop/coin_shop" gives
// "coin_shop_wall" and "coin_shop_room".
ShopPopup::ShopPopup(const std::string& sheet, int height, const std::string& particleFrame)
    : Popup(kBlue, kWidth, height, kCloseButton | kTapOutside),
      _ownSheet(sheet + ".plist"),
      _name(sheet.substr(sheet.rfind('/') + 1)),
      _particleFrame(particleFrame) {
    PurchaseManager::getInstance()->requestCatalogueUpdate();
}

ShopPopup::~ShopPopup() {
    // The flight has this popup as its factory and delegate, so it must not outlive it.
    if (_flight) _flight->stop();
    PurchaseManager::getInstance()->setBusy(false);
}

std::string ShopPopup::getShopCharacterFrame() { return std::string("shop_") + getCityLook().partner; }

// --- life

void ShopPopup::open() {
    // Not done in the constructor, where a call to the pure virtual method could not reach the
    // subclass. Opening again keeps the parts already built.
    if (!_isBuilt) buildContent();
    _isBuilt = true;
    Popup::open();
}

// A purchase ends before its shop does.
void ShopPopup::close() {
    if (!_isBuying) Popup::close();
}

void ShopPopup::enableButtons() {
    // Other callers cannot wake the buttons while a purchase runs. onPurchaseFinished clears
    // _isBuying first, or its own call would be refused too.
    if (!_isBuying) Popup::enableButtons();
}

// --- buying

void ShopPopup::buy(const std::string& productId, CCNode* card) {
    if (_isBuying) return;
    _isBuying = true;
    _card = card;
    disableButtons();
    PurchaseManager::getInstance()->purchase(productId, this);
}

void ShopPopup::onPurchaseFinished(bool success) {
    _isBuying = false;
    enableButtons();
    if (!success) return;
    // Held weakly, as the list may have been rebuilt during the purchase; then nothing flies.
    if (CCNode* card = _card.get()) sendToGauge(card);
}

// --- parts

float ShopPopup::getShelvesHeight() const { return static_cast<float>(getHeight()) - kCounterBottom; }

void ShopPopup::addShelves(ShopPopupList* list) {
    // With a height of 1250 the bottom is at -625 and the shelves are 1250 - 352 = 898 high. The
    // list's origin is put in the lower left corner.
    const float bottom = -static_cast<float>(getHeight()) / 2;
    CCSprite* wall = addSprite(getContentNode(), getOwnFrame("wall"), {0, bottom + getShelvesHeight() / 2});
    utils::scaleToSize(wall, kWidth, getShelvesHeight());
    _list = list;
    list->setPosition(-kWidth / 2, bottom);
    getContentNode()->addChild(list);
    list->refresh();
}

void ShopPopup::addRoom(CCNode* view) {
    const float top = static_cast<float>(getHeight()) / 2;
    if (view) {
        utils::scaleToSize(view, kWidth, kCounterTop);
        view->setPosition(0, top - kCounterTop / 2);
        getContentNode()->addChild(view);
    }
    CCSprite* room = addSprite(getContentNode(), getOwnFrame("room"), {0, top});
    room->setAnchorPoint({0.5f, 1});
    utils::scaleToWidth(room, kWidth, true);
}

void ShopPopup::addKeeper(const std::string& title, const std::string& hint) {
    const float top = static_cast<float>(getHeight()) / 2;
    CCSprite* keeper = addSprite(this, getShopCharacterFrame(), {kKeeperX, top - kCounterTop});
    keeper->setAnchorPoint({0.5f, 0});
    keeper->setScale(kKeeperScale);
    const float x = keeper->boundingBox().getMaxX() + 50;
    // Space for the ribbon ends at 820, or 60 before the gauge: 590 - 215 - 60 = 315. Its text
    // gets 180 less, 90 for each end.
    const float room = (_particleFrame.empty() ? 820 : kGaugeX - kGaugeSize.width / 2 - 60) - x;
    PopupTitle* ribbon = PopupTitle::create(title);
    ribbon->fit({room - 180, 130}, 1.2f);
    ribbon->setPosition(x + ribbon->getTextSize().width / 2 + 90, top - 100);
    addChild(ribbon);
    addLabel(this, hint, TextStyle(46), TextStroke(3), {0, top - kCounterMiddle}, {kWidth - 200, 60});
}

void ShopPopup::addGauge() {
    CCNode* gauge = addGroup(this, {kGaugeX, static_cast<float>(getHeight()) / 2 - 110});
    addPanel(gauge, "shop_gauge", kGaugeSize, CCPointZero, {30, 30, 4, 4});
    _gaugeIcon = addSprite(gauge, _particleFrame, {-kGaugeSize.width / 2 + 20, 0});
    _gauge = addLabel(gauge, "", TextStyle(60), TextStroke(4), {25, 0});
    _showGauge();
    schedule(&ShopPopup::_onSecond, 1);
}

// --- the gauge

void ShopPopup::_showGauge() {
    if (!_gauge) return;
    _gauge->setString(getGaugeText());
    _gauge->fitInto({kGaugeSize.width - 130, kGaugeSize.height});
}

// Energy grows by itself.
void ShopPopup::_onSecond(float dt) {
    if (!_flight) _showGauge();
}

void ShopPopup::sendToGauge(CCNode* card) {
    constexpr int kCount = 12, kInterval = 50, kDuration = 600;  // milliseconds
    if (!_gaugeIcon || _gauge->getString() == getGaugeText()) return;
    if (_flight) _flight->stop();
    const CCSize size = card->getContentSize();
    // A card hangs down from its origin, the upper left corner, so its middle is half the height
    // below it.
    const CCPoint start = convertToNodeSpace(card->convertToWorldSpace({size.width / 2, -size.height / 2}));
    const CCPoint end = convertToNodeSpace(_gaugeIcon->getParent()->convertToWorldSpace(_gaugeIcon->getPosition()));
    const CCPoint bend = utils::getArcControlPoint(start, end, 1, 0.25f);
    _flight = VRSpriteEmitter::createWithFactory(this, this, start, end, bend, kCount, kInterval, kDuration);
    _flight->setSound("common/ui_staruseout", 50);
    _flight->setDelegate(this);
    _flight->start();
}

CCNode* ShopPopup::createParticle(VRSpriteEmitter* emitter) { return createSprite(_particleFrame); }

}  // namespace vorlane
