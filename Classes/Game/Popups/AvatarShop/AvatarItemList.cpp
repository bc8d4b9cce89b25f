/*
 * Shows item ids as a scrolling table of rows with three cards each and draws their pictures bit
 * by bit. The table asks for rows through getCellAtIndex, which reuses old ones and fills them
 * from _ids. Touches come in through the table's delegate calls and go to the card under the
 * finger. While touches are active, update draws missing pictures, at most one per interval, so
 * that scrolling stays smooth.
 */
#include "Popups/AvatarShop/AvatarItemList.h"

#include <algorithm>

#include "Managers/Avatar/AvatarManager.h"
#include "Popups/AvatarShop/AvatarItemListSlot.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

// --- a row

AvatarItemListLine* AvatarItemListLine::create(AvatarShopPopup* shop) {
    auto* line = autoreleased(new AvatarItemListLine);
    line->setContentSize(CCSize(kWidth, kHeight));
    for (int i = 0; i < kColumns; ++i) {
        AvatarItemListSlot* slot = line->_slots[i] = AvatarItemListSlot::create(shop);
        // A card's origin is its middle: the three stand at 180, 540 and 900.
        slot->setPosition(kWidth / kColumns * (static_cast<float>(i) + 0.5f), kHeight / 2);
        line->addChild(slot);
    }
    return line;
}

// Places past the end get -1, which hides their card: with 7 ids the third row starts at 6 and
// shows one card.
void AvatarItemListLine::setItems(const std::vector<int>& ids, int first) {
    for (int i = 0; i < kColumns; ++i) {
        const auto place = static_cast<std::size_t>(first + i);
        _slots[i]->setItem(place < ids.size() ? ids[place] : -1);
    }
}

// The box lies around the card's origin, in the card's own coordinates. Hidden cards are skipped,
// so the empty end of the last row takes no taps.
AvatarItemListSlot* AvatarItemListLine::findSlot(CCTouch* touch) const {
    constexpr float kCardWidth = AvatarItemListSlot::kWidth, kCardHeight = AvatarItemListSlot::kHeight;
    const CCRect box(-kCardWidth / 2, -kCardHeight / 2, kCardWidth, kCardHeight);
    for (AvatarItemListSlot* slot : _slots) {
        if (slot->isVisible() && box.containsPoint(slot->convertTouchToNodeSpace(touch))) return slot;
    }
    return nullptr;
}

// --- the list

AvatarItemList* AvatarItemList::create(AvatarShopPopup* shop) {
    auto* list = autoreleased(new AvatarItemList);
    list->_shop = shop;
    list->_table = SimpleTableView::create(list, CCSize(AvatarItemListLine::kWidth, kViewHeight));
    list->_table->setTableDelegate(list);
    list->_table->setTouchPriority(-11);
    list->addChild(list->_table);
    list->_thumb = addPanel(list, "avatar_shop_slider", {32, 40}, {AvatarItemListLine::kWidth + 14, 0}, {15, 18, 2, 4});
    list->_thumb->setAnchorPoint({0.5f, 1});
    list->setTouchActive(false);
    return list;
}

// _table holds a reference of its own, so the table is still there to be told that its delegate
// goes.
AvatarItemList::~AvatarItemList() { _table->setTableDelegate(nullptr); }

void AvatarItemList::onEnter() {
    CCNode::onEnter();
    scheduleUpdate();
}

// The thumb comes last, as it reads the table's limits and offset after the reload.
void AvatarItemList::setItems(std::vector<int> ids) {
    _ids = std::move(ids);
    _table->reloadData(true);
    _placeThumb();
}

// Rounds up: 7 ids make (7 + 2) / 3 = 3 rows, none make 0.
int AvatarItemList::getCellCount(SimpleTableView* table) {
    return (static_cast<int>(_ids.size()) + AvatarItemListLine::kColumns - 1) / AvatarItemListLine::kColumns;
}

SimpleTableViewCell* AvatarItemList::getCellAtIndex(SimpleTableView* table, int index) {
    SimpleTableViewCell* used = table->dequeueCell();
    // The cast holds because this method puts nothing but AvatarItemListLine into the table.
    auto* line = used ? static_cast<AvatarItemListLine*>(used) : AvatarItemListLine::create(_shop);
    line->setItems(_ids, index * AvatarItemListLine::kColumns);
    return line;
}

// Rows for which the table has no cell are skipped. They need no call, since setItems refreshes
// each card when its row is filled again. The empty cards of the last row are visited too.
void AvatarItemList::_forEachSlot(const std::function<void(AvatarItemListSlot*)>& call) const {
    for (int row = 0; row * AvatarItemListLine::kColumns < static_cast<int>(_ids.size()); ++row) {
        const auto* line = static_cast<AvatarItemListLine*>(_table->cellAtIndex(row));
        for (int column = 0; line && column < AvatarItemListLine::kColumns; ++column) call(line->getSlot(column));
    }
}

void AvatarItemList::refreshItem(int id) {
    _forEachSlot([id](AvatarItemListSlot* slot) {
        if (slot->getItemId() == id) slot->refresh();
    });
}

void AvatarItemList::refreshAll() {
    _forEachSlot([](AvatarItemListSlot* slot) { slot->refresh(); });
}

void AvatarItemList::loadArt() {
    _forEachSlot([](AvatarItemListSlot* slot) { slot->loadArt(); });
}

// What can be seen comes first, then what the other tabs and the rest of the list will need.
void AvatarItemList::update(float dt) {
    constexpr float kInterval = 0.05f;
    // The clock stands still while touches are off, so nothing is drawn then.
    if (!_isTouchActive || (_sinceArt += dt) < kInterval) return;
    _sinceArt = 0;
    bool loaded = false;
    // Once loadArt has returned true, the short circuit keeps the other cards from drawing in the
    // same turn.
    _forEachSlot([&loaded](AvatarItemListSlot* slot) { loaded = loaded || slot->loadArt(); });
    // Only reached when the cards in the table need nothing more. The first false from the manager
    // ends drawing ahead for good in this list.
    if (!loaded && _drawsAhead) _drawsAhead = AvatarManager::getInstance()->drawShopItemAhead();
}

// --- touches

void AvatarItemList::setTouchActive(bool active) {
    _isTouchActive = active;
    _table->setCellTouchEnabled(active);
}

void AvatarItemList::onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    AvatarItemListSlot* slot = static_cast<AvatarItemListLine*>(cell)->findSlot(touch);
    if (slot) slot->touch(slot->convertTouchToNodeSpace(touch), true);
}

void AvatarItemList::onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) {
    // All three are cleared, as the finger may have left the card it began on.
    for (int i = 0; i < AvatarItemListLine::kColumns; ++i) static_cast<AvatarItemListLine*>(cell)->getSlot(i)->touch(CCPointZero, false);
}

void AvatarItemList::onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    AvatarItemListSlot* slot = static_cast<AvatarItemListLine*>(cell)->findSlot(touch);
    if (slot) slot->tap(slot->convertTouchToNodeSpace(touch));
}

// As long as the part of the list that can be seen.
void AvatarItemList::_placeThumb() {
    constexpr float kTrack = 1000, kShortest = 60, kMargin = 15;
    const float content = AvatarItemListLine::kHeight * static_cast<float>(getCellCount(_table));
    _thumb->setVisible(content > kViewHeight);
    if (!_thumb->isVisible()) return;
    // Four rows are 1780 high, so the thumb takes 1030 / 1780 of the track, about 579. From 39
    // rows on it would fall below 60 and is held there.
    const float length = std::clamp(kViewHeight / content * kTrack, kShortest, kTrack);
    const CCPoint limits = _table->getVerticalLimits();
    _thumb->setPreferredSize(CCSize(32, length));
    // The thumb hangs from its upper edge, so that edge runs from 1015 down to 15 + length, which
    // leaves a margin of 15 at both ends.
    _thumb->setPositionY(utils::mapRange(_table->getOffset().y, limits.x, limits.y, kViewHeight - kMargin, kMargin + length, true));
}

}  // namespace vorlane
