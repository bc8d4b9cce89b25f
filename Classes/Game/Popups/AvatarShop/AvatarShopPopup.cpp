/*
 * Runs the avatar shop: sorts the items into lists by mode and category, shows the chosen one, and
 * carries out what the cards ask for. Each change of mode, category or filter ends in
 * _refreshList, which fills the list and lets _showPanel decide whether a message or the download
 * stands in its place. Items tried on are kept in _triedOn and only dress the preview; equip and
 * unequip change the player's avatar and save. Cards read their state back through the isItem
 * methods.
 */
#include "Popups/AvatarShop/AvatarShopPopup.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popups/Avatar/AvatarPreview.h"
#include "Popups/Avatar/ChangeGenderPopup.h"
#include "Popups/AvatarShop/AvatarEliteDownload.h"
#include "Popups/AvatarShop/AvatarItemList.h"
#include "Popups/AvatarShop/avatarShopPlaces.h"
#include "Popups/Shop/BuyConfirmPopup.h"
#include "Popups/Shop/CoinShopPopup.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

using namespace avatarShopPlaces;

namespace {

constexpr int kEliteCase = 2;  // what opens the elite items

AvatarData* getAvatar() { return Player::getInstance()->getAvatarData(); }
AvatarItem* getItem(int id) { return AvatarManager::getInstance()->getItem(id); }

// An unknown category falls to index 0, with the clothes.
int getCategoryIndex(const std::string& name) {
    const char* const names[] = {"clothes", "accessories", "hair", "face"};
    const auto* found = std::find(std::begin(names), std::end(names), name);
    return found == std::end(names) ? 0 : static_cast<int>(found - names);
}

}  // namespace

AvatarShopPopup* AvatarShopPopup::create() { return autoreleased(new AvatarShopPopup); }

AvatarShopPopup::AvatarShopPopup()
    : Popup(kAvatarShop, 1935, 1430, kCloseButton | kTapOutside), _sheet("data/app/ui/popup/avatarshop/avatar_shop.plist") {
    AvatarManager::getInstance()->loadArtAhead();
}

// --- life

void AvatarShopPopup::playOpenAnimation() {
    // Runs once, even if the opening is played again. The items are sorted first because selecting
    // a mode or category fills the list from _itemIds.
    if (!_list) {
        _sortItems();
        _build();
        _selectMode(kNormal);
        _selectCategory(0);
        // Draws all visible cards at once, as the list draws nothing by itself until its touches
        // are on.
        _list->loadArt();
    }
    Popup::playOpenAnimation();
}

// Preview and touches wait for the end of the animation; turning touches on also starts the list's
// drawing of pictures.
void AvatarShopPopup::onOpenAnimationDone() {
    Popup::onOpenAnimationDone();
    _buildPreview();
    _list->setTouchActive(true);
}

void AvatarShopPopup::close() {
    _list->setTouchActive(false);
    Popup::close();
}

void AvatarShopPopup::onCloseAnimationDone() {
    const RefPtr<CCDictionary> seen = _seenItems;  // the popup is gone after the next line
    Popup::onCloseAnimationDone();
    Player::getInstance()->updateNewItems(seen);
}

// --- other popups above this one

// Called whenever it is the topmost popup again, so also after coins were bought.
void AvatarShopPopup::enableButtons() {
    Popup::enableButtons();
    // The counter may not exist yet when the buttons are first enabled.
    if (_coinCounter) _coinCounter->refresh();
}

// --- the list

void AvatarShopPopup::_sortItems() {
    const int gender = Player::getInstance()->getGender();
    std::vector<RefPtr<AvatarItem>> items;
    for (const int id : AvatarManager::getInstance()->getItemIds()) {
        AvatarItem* item = getItem(id);
        if (!item->isForGender(gender) || !item->isVisible()) continue;
        item->refreshIsNew();
        items.emplace_back(item);
    }
    std::sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return AvatarItem::compare(a, b); });
    for (auto& mode : _itemIds) {
        for (auto& category : mode) category.clear();
    }
    for (const auto& item : items) {
        // Sorting before the split gives each list the same order.
        auto& mode = _itemIds[item->needsRings() ? kElite : kNormal];
        mode[getCategoryIndex(item->getCategory())].push_back(item->getId());
    }
}

void AvatarShopPopup::_refreshList() {
    // A mode can be selected before any category; a category below 0 then counts as the first.
    std::vector<int> ids = _itemIds[_mode][std::max(_category, 0)];
    const auto isForeign = [this](int id) { return !isItemOwned(id) && !isItemEquipped(id); };
    if (_viewOwned) ids.erase(std::remove_if(ids.begin(), ids.end(), isForeign), ids.end());
    // Has to come before the ids are moved away, or empty() would no longer tell anything about
    // the list.
    _showPanel(ids.empty());
    _list->setItems(std::move(ids));
}

// The chosen one stays lit and can't be pressed again.
void AvatarShopPopup::_select(std::vector<ControlButton*>& group, int chosen) {
    for (ControlButton* button : group) {
        button->setHighlighted(button->getTag() == chosen);
        button->setInteractionBlocked(button->getTag() == chosen);
    }
}

// The tag of a button is the number of its mode or category.
void AvatarShopPopup::_onMode(CCObject* sender, unsigned event) { _selectMode(static_cast<ControlButton*>(sender)->getTag()); }
void AvatarShopPopup::_onCategory(CCObject* sender, unsigned event) { _selectCategory(static_cast<ControlButton*>(sender)->getTag()); }

void AvatarShopPopup::_selectMode(int mode) {
    if (mode == _mode) return;
    _mode = mode;
    _select(_modes, mode);
    for (int i = 0; i < kModeCount; ++i) {
        _eliteIcons[i]->setVisible(i == mode);
    }
    _refreshList();
}

void AvatarShopPopup::_selectCategory(int category) {
    if (category == _category) return;
    _category = category;
    _select(_categories, category);
    _refreshList();
}

void AvatarShopPopup::_onViewOwned() {
    _viewOwned = !_viewOwned;
    _viewOwnedMark->setVisible(_viewOwned);
    _refreshList();
}

// --- in place of the list

void AvatarShopPopup::_showPanel(bool isEmpty) {
    const AvatarManager* manager = AvatarManager::getInstance();
    bool hasEliteItems = false;
    // needsEliteDownload also fills hasEliteItems, so it has to be the first operand: behind the
    // other one it would be skipped during a download and leave false.
    const bool isIncomplete = manager->needsEliteDownload(&hasEliteItems) || AvatarManager::isEliteDownloading();
    std::string message;
    if (_mode == kElite && Player::getInstance()->getCaseMedal(kEliteCase, true) < kSilverMedal) {
        const int number = CurrentCity::getCaseNumberOfCase(kEliteCase);
        message = TextManager::getTextWithArgs("VR_AvatarShop_UnlockElite2", {std::to_string(number), Case::getNameForId(kEliteCase)});
    } else if (_mode == kElite && !hasEliteItems) {
        message = TextManager::getText("VR_AvatarShop_NoEliteItem");
    }
    const bool downloads = _mode == kElite && message.empty() && isIncomplete;
    // Created when first needed and then only hidden, so it keeps its state while the player looks
    // at other tabs.
    if (downloads && !_download) {
        _download = AvatarEliteDownload::create([this] { _onEliteItemsInstalled(); }, [this] { close(); });
        _download->setPosition(kListMiddle);
        addChild(_download);
    }
    if (_download) _download->setVisible(downloads);
    if (isEmpty && !downloads && message.empty()) message = TextManager::getText("VR_AvatarShop_NothingOwned");
    _showMessage(message);
    _list->setVisible(message.empty() && !downloads);
}

void AvatarShopPopup::_showMessage(const std::string& text) {
    if (_message) _message->removeFromParent();
    _message = nullptr;
    if (text.empty()) return;
    constexpr float kMargin = 70;
    Textfield* words = Textfield::createWithStyle(text, TextStyle(64), CCSize(900, 0));
    // The panel is made to fit the text: words of 900 by 130 get one of 970 by 200, and stand at
    // its middle, (485, 100).
    const CCSize inside = words->boundingBox().size, size(inside.width + kMargin, inside.height + kMargin);
    _message = addPanel(this, "avatar_shop_dl_bg", size, kListMiddle);
    words->setPosition(size.width / 2, size.height / 2);
    _message->addChild(words);
}

// The download may have brought items, so they are sorted anew; _refreshList then also puts the
// list back in place of the panel.
void AvatarShopPopup::_onEliteItemsInstalled() {
    _sortItems();
    _refreshList();
    _buildPreview();
}

// --- the avatar

void AvatarShopPopup::_buildPreview() {
    // Dresses a copy, so items tried on don't get into the player's avatar or a saved game.
    AvatarData avatar;
    avatar.copyAllFrom(*getAvatar());
    for (const int id : _triedOn) avatar.equip(id);
    _preview->showAvatar(avatar);
}

// Takes off whatever can't be worn with the item, and the item itself: equip wants it out of
// _triedOn, and tryOn puts it back afterwards.
void AvatarShopPopup::_dropConflicts(int id) {
    const AvatarItem* item = getItem(id);
    // Goes through a copy, because erasing from the set in the loop would break its iterator.
    for (const int other : std::set<int>(_triedOn)) {
        const AvatarItem* tried = getItem(other);
        if (other != id && tried && tried->isCompatibleWith(item)) continue;
        _triedOn.erase(other);
        // After the erase, since the card asks isTriedOn again.
        _list->refreshItem(other);
    }
}

void AvatarShopPopup::tryOn(int id) {
    if (!getItem(id)) return;
    _dropConflicts(id);
    _triedOn.insert(id);
    _buildPreview();
}

void AvatarShopPopup::takeOff(int id) {
    _triedOn.erase(id);
    _buildPreview();
}

void AvatarShopPopup::equip(int id) {
    if (!getItem(id)) return;
    getAvatar()->equip(id);
    _dropConflicts(id);
    _buildPreview();
    // Equipping one item can change the state of others, so all cards are refreshed and not just
    // this one.
    _list->refreshAll();
    Player::getInstance()->saveGameState();
}

void AvatarShopPopup::unequip(int id) {
    getAvatar()->unequip(id);
    _buildPreview();
    _list->refreshAll();
    Player::getInstance()->saveGameState();
}

// --- what the player has

bool AvatarShopPopup::isItemOwned(int id) const { return getAvatar()->isOwned(id); }
bool AvatarShopPopup::isItemEquipped(int id) const { return getAvatar()->isEquipped(id); }

// What is owned or equipped is never locked. A level above 0 decides alone: an item for level 10
// is open to a player at level 12, whatever rings it names. Unknown ids count as unlocked, so
// callers check for the item themselves.
bool AvatarShopPopup::isItemLocked(int id) const {
    const AvatarItem* item = getItem(id);
    if (!item || isItemOwned(id) || isItemEquipped(id)) return false;
    const Player* player = Player::getInstance();
    if (item->getUnlockLevel() > 0) return player->getLevel() < item->getUnlockLevel();
    return item->needsRings() && !player->meetsMedalRequirement(item->getUnlockRing());
}

// Stored under its id, so a card that is refreshed many times adds one entry. The player gets the
// collection in onCloseAnimationDone.
void AvatarShopPopup::markSeen(int id) { _seenItems->setObject(CCInteger::create(id), id); }

// --- coins

void AvatarShopPopup::_onCoins() { CoinShopPopup::create()->open(); }

// Nothing is paid here. With too few coins the coin shop opens instead of the confirmation; having
// exactly the price is enough.
void AvatarShopPopup::buy(int id) {
    AvatarItem* item = getItem(id);
    if (!item || isItemLocked(id)) return;
    if (Player::getInstance()->getCoins() < item->getPrice()) return _onCoins();
    BuyConfirmPopup::create(item, [this, id] { _onBuyConfirmed(id); })->open();
}

void AvatarShopPopup::_onBuyConfirmed(int id) {
    const AvatarItem* item = getItem(id);
    Player::getInstance()->addCoins(-item->getPrice(), true);
    _coinCounter->refresh();
    TrophyManager::getInstance()->onAvatarItemBought(item->getCategory());
    // Comes last because equip saves the game, and the payment has to be in that save.
    equip(id);
}

void AvatarShopPopup::_onChangeGender() {
    const Player* player = Player::getInstance();
    if (player->getCoins() < AvatarManager::getSexChangeCost()) return _onCoins();
    ChangeGenderPopup* popup = ChangeGenderPopup::create(player->getGender());
    popup->setCallback(this, &AvatarShopPopup::_changeGender);
    // As delegate the shop hears in popupDidClose when the popup has gone. The coins are taken
    // only in _changeGender, the popup's callback.
    popup->setDelegate(this);
    popup->open();
}

void AvatarShopPopup::_changeGender() {
    Player* player = Player::getInstance();
    player->addCoins(-AvatarManager::getSexChangeCost(), true);
    _coinCounter->refresh();
    // Items tried on were chosen from the old gender's lists.
    _triedOn.clear();
    player->restorePreviousAvatar();
    // The spinner stands in until popupDidClose builds the new preview.
    _preview->showSpinner();
    _sortItems();
    _refreshList();
}

// Also reached when nothing was changed; the preview is then built again from the same avatar.
void AvatarShopPopup::popupDidClose(Popup* popup) { _buildPreview(); }

}  // namespace vorlane
