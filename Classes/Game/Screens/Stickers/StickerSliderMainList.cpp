/*
 * Fills a vertical table with one row per district: its name, and a sign when its cases are
 * complete or have new stickers. The list is the table's data source and its delegate at once. It
 * asks the slider for the chosen district, the names and the news whenever a cell is filled, and
 * hands the district of a tapped row back to it.
 */
#include "Screens/Stickers/StickerSliderMainList.h"

#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/StickerCollectionSlider.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

StickerSliderMainList* StickerSliderMainList::create(StickerCollectionSlider* slider, const std::vector<int>& districts, const CCSize& size,
                                                     float rowHeight) {
    auto* list = autoreleased(new StickerSliderMainList(slider, districts, size, rowHeight));
    list->_table = SimpleTableView::create(list, size, SimpleTableView::Vertical, SimpleTableView::TopDown, false, true, true);
    list->_table->setTableDelegate(list);
    list->addChild(list->_table);
    // Loading makes the table ask the list for its cells, so it comes after the constructor has
    // stored districts and sizes.
    list->_table->reloadData(true);
    return list;
}

void StickerSliderMainList::setBlocked(bool blocked) {
    _table->setTouchDisabled(blocked);
    _table->setCellTouchEnabled(!blocked);
}

SimpleTableViewCell* StickerSliderMainList::getCellAtIndex(SimpleTableView* table, int index) {
    SimpleTableViewCell* cell = table->dequeueCell();
    if (!cell) cell = SimpleTableViewCell::create();
    // A dequeued cell still carries the label and sign of the row that it showed before.
    cell->removeAllChildren();
    const int district = _districts[index];
    TextStyle style(44, district == _slider->getDistrict() ? ccColor3B{255, 216, 100} : ccWHITE);
    addLabel(cell, _slider->getName(district), style, TextStroke::defaultShadow, {_size.width / 2, _rowHeight / 2}, {_size.width - 150, _rowHeight});
    _addSign(cell, district);
    return cell;
}

void StickerSliderMainList::_addSign(CCNode* cell, int district) const {
    // Completeness wins over news: a complete district with new stickers gets the complete sign.
    const bool isComplete = StickerCollection::getInstance()->areCasesComplete(_slider->getAvailableCases(district));
    if (!_slider->hasNewStickers(district) && !isComplete) return;
    addSprite(cell, isComplete ? "stickers_book_complete_ico" : "stickers_book_new_ico", {_size.width - 45, _rowHeight / 2});
}

void StickerSliderMainList::onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    _slider->onListItemChosen(_districts[cell->getIndex()]);
}

}  // namespace vorlane
