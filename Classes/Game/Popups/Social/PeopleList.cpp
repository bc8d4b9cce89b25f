#include "Popups/Social/PeopleList.h"

#include "Font/Textfield.h"
#include "Player/User.h"
#include "Popup/ComposedPopup.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kRowHeight = 150, kPictureSize = 100, kTextX = 170;

}  // namespace

// --- a row, from its lower left corner

class PeopleList::Row : public SimpleTableViewCell {
public:
    explicit Row(float width) : _width(width) {
        addPanel(this, "friends_row", {width, kRowHeight - 10}, {width / 2, kRowHeight / 2}, {40, 40, 16, 16});
        _text = addLabel(this, "", TextStyle(48), TextStroke(4), {kTextX, kRowHeight / 2});
        _text->setAnchorPoint({0, 0.5f});
    }

    void fill(const Entry& entry) {
        if (_picture) _picture->setUser(entry.person);
        else addChild(_picture = UserPicture::create(entry.person, kPictureSize, "friends_frame"));
        _picture->setPosition(90, kRowHeight / 2);
        _text->setString(entry.text);
        _text->fitInto({_width - kTextX - 140, 110});
        setTicked(entry.isTicked);
    }

    void setTicked(bool ticked) {
        if (_tick) _tick->removeFromParent();
        _tick = addSprite(this, ticked ? "friends_tick_on" : "friends_tick_off", {_width - 80, kRowHeight / 2});
    }

private:
    const float _width;
    UserPicture* _picture = nullptr;
    Textfield* _text = nullptr;
    CCSprite* _tick = nullptr;
};

// --- the list

PeopleList::PeopleList(const CCSize& size, const std::vector<Entry>& entries) : _width(size.width), _entries(entries) {
    _table = SimpleTableView::create(this, size);
    _table->setTableDelegate(this);
    _table->setTouchPriority(-11);
    _table->setPosition(-size.width / 2, -size.height / 2);
    addChild(_table);
}

PeopleList* PeopleList::addTo(ComposedPopup* popup, int height, const std::vector<Entry>& entries) {
    constexpr int kWidth = 1180, kMargin = 15;
    popup->addIllustration(kWidth, height, 20, 0, 22);
    CCLayerColor* ground = CCLayerColor::create({15, 39, 64, 255}, kWidth, static_cast<float>(height));
    popup->getIllustration()->setPicture(ground, false);
    ground->setPosition(-kWidth / 2, static_cast<float>(-height / 2));
    auto* list = autoreleased(new PeopleList({kWidth - 2 * kMargin, static_cast<float>(height)}, entries));
    popup->getIllustration()->addNode(list, {}, 0, false);
    return list;
}

PeopleList::~PeopleList() { _table->setTableDelegate(nullptr); }

CCSize PeopleList::getCellSize(SimpleTableView* table) { return {_width, kRowHeight}; }

SimpleTableViewCell* PeopleList::getCellAtIndex(SimpleTableView* table, int index) {
    auto* row = static_cast<Row*>(table->dequeueCell());
    if (!row) (row = new Row(_width))->autorelease();
    row->fill(_entries[static_cast<std::size_t>(index)]);
    return row;
}

void PeopleList::onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    Entry& entry = _entries[static_cast<std::size_t>(cell->getIndex())];
    entry.isTicked = !entry.isTicked;
    static_cast<Row*>(cell)->setTicked(entry.isTicked);
}

std::vector<int> PeopleList::getTicked() const {
    std::vector<int> ticked;
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        if (_entries[i].isTicked) ticked.push_back(static_cast<int>(i));
    }
    return ticked;
}

}  // namespace vorlane
