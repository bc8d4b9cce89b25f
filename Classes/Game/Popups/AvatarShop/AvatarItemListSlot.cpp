#include "Popups/AvatarShop/AvatarItemListSlot.h"

#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Popups/AvatarShop/AvatarShopPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kButtonSize(310, 92);

const char* const kRings[] = {"BronzeRing", "SilverRing", "GoldRing"};

// What opens an item: a level, or rings.
std::string getLockText(const AvatarItem* item) {
    // The level goes first, as in the shop's isItemLocked: an item with both a level and rings
    // names only the level.
    if (!item->needsRings() || item->getUnlockLevel() > 0) {
        return TextManager::getTextWithArgs("VR_AvatarShopUnlockAt", {std::to_string(item->getUnlockLevel())});
    }
    const auto [ring, count] = item->getRingRequirement();
    // kRings starts at bronze, so a lower ring has no name here and would index before the array.
    const std::string name = ring < kBronzeRing ? "" : TextManager::getText(kRings[ring - kBronzeRing]);
    return TextManager::getTextWithArgs("VR_AvatarShopUnlockWith", {std::to_string(count), name});
}

}  // namespace

AvatarItemListSlot* AvatarItemListSlot::create(AvatarShopPopup* shop) { return autoreleased(new AvatarItemListSlot(shop)); }

// Members are set up in the order of their declaration and each call adds a child, so that order
// is also the drawing order. _badgeScale reads _newBadge and has to stay behind it.
AvatarItemListSlot::AvatarItemListSlot(AvatarShopPopup* shop)
    : _shop(shop),
      _background(addGroup(this)),
      _art(addGroup(this)),
      _selection(addPanel(this, "avatar_shop_slot_select", {kWidth, kHeight})),
      _ownedMark(addSprite(this, "avatar_shop_owned", {135, 176})),
      _state(addGroup(this, {0, -158})),
      _newBadge(addLabel(this, TextManager::getText("NewAvatarItem"), TextStyle(36), TextStroke(), {-95, 180}, {280, 60})),
      _badgeScale(_newBadge->getScale()) {
    _newBadge->setColor({255, 222, 60});
}

void AvatarItemListSlot::setItem(int id) {
    // The same id keeps its picture, so a reload of the list doesn't fall back to the figure. The
    // state is refreshed in either case, as it may have changed meanwhile.
    if (id != _itemId) {
        _itemId = id;
        _artLoaded = false;
        if (id >= 0 && AvatarManager::getInstance()->isShopItemPictureCached(id)) loadArt();
        else _showFigure();
    }
    setVisible(id >= 0);
    refresh();
}

void AvatarItemListSlot::_setPicture(CCSprite* picture) {
    constexpr float kMargin = 26;
    _art->removeAllChildren();
    // Null leaves the card without a picture.
    if (!picture) return;
    utils::scaleToWidth(picture, kWidth - kMargin, true);
    picture->setPositionY(40);
    _art->addChild(picture);
}

// Until the item's picture is drawn.
void AvatarItemListSlot::_showFigure() {
    const AvatarItem* item = _itemId < 0 ? nullptr : AvatarManager::getInstance()->getItem(_itemId);
    if (!item) return _setPicture(nullptr);
    if (item->getCategory() == "accessories") return _setPicture(createSprite("avatar_shop_dummy_accessory"));
    _setPicture(CCSprite::create("data/app/ui/popup/avatarshop/avatar_dummy_" + std::string(item->getGender() == 1 ? "1" : "2") + ".png"));
}

bool AvatarItemListSlot::loadArt() {
    if (_artLoaded || _itemId < 0) return false;
    // Set before drawing, so an item whose picture can't be made is not tried again at each turn
    // of the list.
    _artLoaded = true;
    _setPicture(AvatarManager::getInstance()->getShopItemPicture(_itemId, true));
    return true;
}

// --- what the player has of it

void AvatarItemListSlot::refresh() {
    const AvatarItem* item = _itemId < 0 ? nullptr : AvatarManager::getInstance()->getItem(_itemId);
    if (!item) return;
    _locked = _shop->isItemLocked(_itemId);
    _equipped = _shop->isItemEquipped(_itemId);
    _triedOn = !_equipped && !_locked && _shop->isTriedOn(_itemId);
    _owned = _equipped || _shop->isItemOwned(_itemId);
    _background->removeAllChildren();
    const char* frame = _locked ? "avatar_shop_slot_bg_locked" : _equipped ? "avatar_shop_slot_bg_equipped" : "avatar_shop_slot_bg";
    addPanel(_background, frame, {kWidth, kHeight});
    _selection->setVisible(_equipped || _triedOn);
    _ownedMark->setVisible(_owned);
    _markNew(item);
    _buildState(item);
}

void AvatarItemListSlot::_markNew(const AvatarItem* item) {
    constexpr float kBeat = 0.3f, kPause = 0.5f, kGrowth = 1.107f;
    // Items with a hot order keep the badge until they are owned, even when they are no longer
    // new.
    const bool isNew = Player::getInstance()->isNewItem(_itemId) || (item->getHotOrder() != 0 && !_owned);
    // Cards are reused and refreshed often: without the stop a second beat would run beside the
    // first, and without the reset below it would start from a half-grown badge.
    _newBadge->stopAllActions();
    _newBadge->setVisible(isNew);
    if (!isNew) return;
    _shop->markSeen(_itemId);
    // The label may have been shrunk to fit its room, so the beat grows from that scale and not
    // from 1. One round takes 0.3 + 0.5 + 0.3 = 1.1 seconds.
    const float scale = _badgeScale;
    _newBadge->setScale(scale);
    _newBadge->runAction(
        CCRepeatForever::create(CCSequence::create(CCEaseSineIn::create(CCScaleTo::create(kBeat, scale * kGrowth)), CCDelayTime::create(kPause),
                                                   CCEaseSineIn::create(CCScaleTo::create(kBeat, scale)))));
}

void AvatarItemListSlot::_buildState(const AvatarItem* item) {
    _state->removeAllChildren();
    // The button went with the children of _state. The pointer must be cleared, as the locked and
    // the essential card get no new one.
    _button = nullptr;
    const bool isEssential = item->getCategory() == "face" || item->getCategory() == "hair";
    // Equipped is asked before owned, because _owned is true for both. Face and hair can be
    // replaced but not taken off, so they get a text instead of a button.
    if (_equipped) {
        if (isEssential) _addText(TextManager::getText("VR_AvatarShopEquipped"));
        else _addButton(TextManager::getText("ItemUnequipButton"), kButtonOrange);
    } else if (_owned) {
        _addButton(TextManager::getText("ItemEquipButton"), kButtonBlue);
    } else if (_locked) {
        _addText(getLockText(item));
    } else {
        CCSprite* coin = createSprite("IconCoins.png");
        _addButton(utils::formatNumber(std::to_string(item->getPrice())), kButtonGreen, coin);
    }
}

void AvatarItemListSlot::_addText(const std::string& text) {
    addSprite(_state, "avatar_shop_locked_price_bg");
    addLabel(_state, text, TextStyle(40), TextStroke(), CCPointZero, {kButtonSize.width - 30, kButtonSize.height - 14});
}

// The list handles the touches, so that cards can be dragged by their buttons.
void AvatarItemListSlot::_addButton(const std::string& text, int color, CCNode* icon) {
    constexpr float kGap = 8;
    _button = ControlButton::createColored(color, nullptr, nullptr);
    _button->setPreferredSize(kButtonSize);
    _button->setTouchEnabled(false);
    const float iconRoom = icon ? 80 : 0;
    Textfield* label = Textfield::create(text, TextStyle(51), TextStroke(3));
    // With an icon the label has 310 - 50 - 80 = 180 to fit into, without one 260.
    label->fitInto(CCSize(kButtonSize.width - 50 - iconRoom, 60));
    if (icon) {
        icon->setScale(72 / icon->getContentSize().height);
        const float iconWidth = icon->boundingBox().size.width, labelWidth = label->boundingBox().size.width;
        // Each moves by half of the other's width and the gap, which centres the pair on the
        // button.
        icon->setPositionX(-(labelWidth + kGap) / 2);
        label->setPositionX((iconWidth + kGap) / 2);
    }
    _button->setContent(label, icon);
    _state->addChild(_button);
}

// --- touches

bool AvatarItemListSlot::_isOnButton(const CCPoint& local) const {
    // The button's box is in the coordinates of _state, the point in those of the card: (0, -158)
    // on the card is (0, 0) there.
    return _button && _button->boundingBox().containsPoint(local - _state->getPosition());
}

void AvatarItemListSlot::touch(const CCPoint& local, bool down) {
    if (_button) _button->setHighlighted(down && _isOnButton(local));
}

// The button acts; the rest of the card tries the item on or takes it off. Locked items can't be
// tried on, and equipped ones are worn already.
void AvatarItemListSlot::tap(const CCPoint& local) {
    if (_itemId < 0) return;
    if (_isOnButton(local)) return _act();
    if (_locked || _equipped) return;
    SoundManager::getInstance()->playEffect("common/ui_button");
    if (_triedOn) _shop->takeOff(_itemId);
    else _shop->tryOn(_itemId);
    // The shop refreshes the cards of items it drops, but not the one that was tapped.
    refresh();
}

void AvatarItemListSlot::_act() {
    SoundManager::getInstance()->playEffect("common/ui_button");
    // An item that isn't owned has a button only when it isn't locked, so this is a purchase.
    // Equipping and unequipping refresh all cards and so replace _button; nothing may use the old
    // one after these calls.
    if (!_owned) _shop->buy(_itemId);
    else if (_equipped) _shop->unequip(_itemId);
    else _shop->equip(_itemId);
}

}  // namespace vorlane
