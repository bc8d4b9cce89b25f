#include "Popups/Shop/ShopPopup.h"

#include "App/cityLook.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Popup/PopupTitle.h"
#include "Popups/Shop/ShopPopupList.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1984;
constexpr float kHeadHeight = 240;
constexpr float kKeeperX = -750, kKeeperScale = 1.54f;
constexpr float kCounterX = 590;
const CCSize kCounterSize(430, 100);

}  // namespace

ShopPopup::ShopPopup(const std::string& sheet, int height, const std::string& particleFrame)
    : Popup(kBlue, kWidth, height, kCloseButton | kTapOutside), _particleFrame(particleFrame) {
    if (!sheet.empty()) _ownSheet.emplace(sheet);
    PurchaseManager::getInstance()->requestCatalogueUpdate();
}

ShopPopup::~ShopPopup() {
    if (_flight) _flight->stop();
    PurchaseManager::getInstance()->setBusy(false);
}

std::string ShopPopup::getShopCharacterFrame() { return std::string("shop_") + getCityLook().partner; }

// --- life

void ShopPopup::open() {
    if (!_isBuilt) buildContent();
    _isBuilt = true;
    Popup::open();
}

// A purchase ends before its shop does.
void ShopPopup::close() {
    if (!_isBuying) Popup::close();
}

void ShopPopup::enableButtons() {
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
    if (CCNode* card = _card.get()) sendToCounter(card);
}

// --- parts

void ShopPopup::addBackground() {
    CCSprite* background = addSprite(getContentNode(), "shop_background", {0, -kHeadHeight / 2});
    utils::scaleToSize(background, kWidth, static_cast<float>(getHeight()) - kHeadHeight);
}

void ShopPopup::addHead(const std::string& title, const std::string& hint) {
    const float top = static_cast<float>(getHeight()) / 2;
    CCSprite* keeper = addSprite(this, getShopCharacterFrame(), {kKeeperX, top - 107});
    keeper->setScale(kKeeperScale);
    const float x = keeper->boundingBox().getMaxX() + 50;
    const float room = (_particleFrame.empty() ? 820 : kCounterX - kCounterSize.width / 2 - 60) - x;
    PopupTitle* ribbon = PopupTitle::create(title);
    ribbon->fit({room - 180, 130}, 1.2f);
    ribbon->setPosition(x + ribbon->getTextSize().width / 2 + 90, top - 90);
    addChild(ribbon);
    addLabel(this, hint, TextStyle(40), TextStroke(3), {x, top - 195}, {room, 60})->setAnchorPoint({0, 0.5f});
}

void ShopPopup::addCounter() {
    CCNode* counter = addGroup(this, {kCounterX, static_cast<float>(getHeight()) / 2 - 120});
    addPanel(counter, "shop_counter", kCounterSize, CCPointZero, {30, 30, 4, 4});
    _counterIcon = addSprite(counter, _particleFrame, {-kCounterSize.width / 2 + 20, 0});
    _counter = addLabel(counter, "", TextStyle(60), TextStroke(4), {25, 0});
    _showCounter();
    schedule(&ShopPopup::_onSecond, 1);
}

void ShopPopup::setList(ShopPopupList* list) {
    _list = list;
    if (!list) return;
    list->setPosition(-kWidth / 2, -static_cast<float>(getHeight()) / 2);
    getContentNode()->addChild(list);
}

void ShopPopup::addDarkPanel() {
    constexpr float kDepth = 24;
    const float bottom = static_cast<float>(getHeight()) / 2 - kHeadHeight - kDepth;
    QBDrawNode* shadow = QBDrawNode::create();
    const ccColor4F dark{0.02f, 0.07f, 0.13f, 0.5f}, clear{0.02f, 0.07f, 0.13f, 0};
    shadow->drawRect(CCRect(-kWidth / 2, bottom, kWidth, kDepth), {clear, clear, dark, dark});
    getContentNode()->addChild(shadow);
}

// --- the counter

void ShopPopup::_showCounter() {
    if (!_counter) return;
    _counter->setString(getCounterText());
    _counter->fitInto({kCounterSize.width - 130, kCounterSize.height});
}

// Energy grows by itself.
void ShopPopup::_onSecond(float dt) {
    if (!_flight) _showCounter();
}

void ShopPopup::sendToCounter(CCNode* card) {
    constexpr int kCount = 12, kInterval = 50, kDuration = 600;  // milliseconds
    if (!_counterIcon || _counter->getString() == getCounterText()) return;
    if (_flight) _flight->stop();
    const CCSize size = card->getContentSize();
    const CCPoint start = convertToNodeSpace(card->convertToWorldSpace({size.width / 2, -size.height / 2}));
    const CCPoint end = convertToNodeSpace(_counterIcon->getParent()->convertToWorldSpace(_counterIcon->getPosition()));
    const CCPoint bend = utils::getArcControlPoint(start, end, 1, 0.25f);
    _flight = VRSpriteEmitter::createWithFactory(this, this, start, end, bend, kCount, kInterval, kDuration);
    _flight->setSound("common/ui_staruseout", 50);
    _flight->setDelegate(this);
    _flight->start();
}

CCNode* ShopPopup::createParticle(VRSpriteEmitter* emitter) { return createSprite(_particleFrame); }

}  // namespace vorlane
