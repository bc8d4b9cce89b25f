/*
 * Shares the items of a list among a fixed number of slots. Filling sets the slot sizes and gives
 * each slot the next item that is neither found nor shown. A find goes through two calls:
 * onItemFound starts the slot's reaction, and replaceItem later brings in the next item or empties
 * the slot. Time and the looks that concern several slots are passed on from here.
 */
#include "Screens/Stage/Bars/HOItemPanel.h"

#include <algorithm>

#include "Screens/Stage/Bars/HOItemPanelSlot.h"
#include "Screens/Stage/HOItem.h"
#include "Sound/SoundManager.h"

namespace vorlane {

namespace {

constexpr float kGap = 3;
constexpr int kMostInRow = 4;

}  // namespace

HOItemPanel* HOItemPanel::create(int slotCount) {
    auto* panel = autoreleased(new HOItemPanel);
    for (int i = 0; i < slotCount; ++i) {
        // The vector holds plain pointers; the slots live as children of the panel.
        panel->_slots.push_back(HOItemPanelSlot::create(panel, slotCount));
        panel->addChild(panel->_slots.back());
    }
    return panel;
}

void HOItemPanel::fill(CCArray* items, float width) {
    _items = items;
    // Sizes come first, because a slot fits the name into its size as soon as it gets an item.
    _layOut(width);
    for (HOItemPanelSlot* slot : _slots) {
        // Each item set here counts as shown at once, so the next search goes past it.
        if (HOItem* item = _findNextItem()) slot->setItem(item, false);
    }
}

// In one row, or in two when there are many.
void HOItemPanel::_layOut(float width) {
    const int count = static_cast<int>(_slots.size());
    // Rounds up: 4 slots make one row of 4, while 5 or 6 make two rows of 3 columns.
    const int rows = count > kMostInRow ? 2 : 1, columns = (count + rows - 1) / rows;
    const CCSize slot((width - kGap * static_cast<float>(columns - 1)) / static_cast<float>(columns), rows > 1 ? 78 : 128);
    for (int i = 0; i < count; ++i) {
        const float x = static_cast<float>(i % columns) * (slot.width + kGap) + slot.width / 2;
        // The rows lie around y = 0, the first one above: with slots 78 high, at 40.5 and -40.5.
        const float y = rows > 1 ? (i < columns ? 0.5f : -0.5f) * (slot.height + kGap) : 0;
        _slots[static_cast<std::size_t>(i)]->setSize(slot);
        _slots[static_cast<std::size_t>(i)]->setPosition(x, y);
    }
    setContentSize(CCSize(width, slot.height * static_cast<float>(rows) + kGap * static_cast<float>(rows - 1)));
}

// The first one that no slot shows.
HOItem* HOItemPanel::_findNextItem() const {
    if (!_items) return nullptr;
    for (HOItem* item : _items->as<HOItem>()) {
        if (!item->isFound() && !hasItem(item)) return item;
    }
    return nullptr;
}

// --- play

HOItemPanelSlot* HOItemPanel::findSlot(HOItem* item) const {
    const auto slot = std::find_if(_slots.begin(), _slots.end(), [item](HOItemPanelSlot* each) { return each->getItem() == item; });
    // Without the test for null, a search for no item would find an empty slot.
    return item && slot != _slots.end() ? *slot : nullptr;
}

void HOItemPanel::onItemFound(HOItem* item) {
    closeScanners();
    // No slot equals null, so all of them get their normal look back.
    setOthersDisabled(nullptr, false);
    if (HOItemPanelSlot* slot = findSlot(item)) slot->onFound();
}

void HOItemPanel::replaceItem(HOItem* foundItem) {
    HOItemPanelSlot* slot = findSlot(foundItem);
    if (!slot) return;
    // The slot still holds the found item during this search, which keeps it from being chosen
    // again.
    if (HOItem* next = _findNextItem()) slot->setItem(next, true);
    else slot->clearItem();
}

CCPoint HOItemPanel::getItemPosition(HOItem* item) const {
    HOItemPanelSlot* slot = findSlot(item);
    return slot ? nodeToParentTransform().apply(slot->getPosition()) : CCPointZero;
}

HOItem* HOItemPanel::getFirstItem() const {
    // A slot whose item is found but not yet replaced isn't filled and is passed over.
    const auto slot = std::find_if(_slots.begin(), _slots.end(), [](HOItemPanelSlot* each) { return each->isFilled(); });
    return slot == _slots.end() ? nullptr : (*slot)->getItem();
}

// --- looks

void HOItemPanel::setEnabled(bool on) {
    for (HOItemPanelSlot* slot : _slots) slot->setEnabled(on);
    if (!on) closeScanners();
}

void HOItemPanel::dimItemsOutside(const CCRect& visible) {
    for (HOItemPanelSlot* slot : _slots) {
        CCNode* node = slot->isFilled() ? slot->getItem()->getNode() : nullptr;
        // The position is in the space of the node's parent, so the parent converts it. A slot
        // whose item has no node on the stage keeps the dimming it had.
        if (node && node->getParent()) slot->setDimmed(!visible.containsPoint(node->getParent()->convertToWorldSpace(node->getPosition())));
    }
}

void HOItemPanel::playIntro(bool withSound) {
    for (HOItemPanelSlot* slot : _slots) slot->showName();
    if (withSound && getFirstItem()) SoundManager::getInstance()->playEffect("ho/ho_start_Slots");
}

void HOItemPanel::showTutorialHighlight(bool on) {
    for (HOItemPanelSlot* slot : _slots) slot->showTutorialHighlight(on);
}

void HOItemPanel::update(float dt) {
    for (HOItemPanelSlot* slot : _slots) slot->update(dt);
}

// --- for the slots

void HOItemPanel::setOthersDisabled(HOItemPanelSlot* pressed, bool disabled) {
    for (HOItemPanelSlot* slot : _slots) {
        if (slot != pressed) slot->setDisabledLook(disabled);
    }
}

void HOItemPanel::closeScanners() {
    for (HOItemPanelSlot* slot : _slots) slot->closeScanner();
}

}  // namespace vorlane
