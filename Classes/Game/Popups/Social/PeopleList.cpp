/*
 * Shows people as letters on shelves in a table that scrolls, each of which can be ticked by a
 * tap. The entries hold the state, while the rows only display it and are used again for other
 * entries as the table scrolls. The table asks this class for its rows and reports taps to it. The
 * owner adds the list through addTo and later reads the ticked places, which match the order of
 * the entries it gave.
 */
#include "Popups/Social/PeopleList.h"

#include "Font/Textfield.h"
#include "Player/User.h"
#include "Popups/Social/PostPopup.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kWidth = PostPopup::kRackWidth, kRowHeight = PostPopup::kRowHeight;
// The middle comes to 19 + 63 + 3 = 85 above the lower edge of the row.
constexpr float kShelf = 19, kLetterHeight = 126, kMiddle = kShelf + kLetterHeight / 2 + 3;  // of the letter
constexpr float kPictureSize = 93, kTextX = 216, kTextWidth = 660;
constexpr ccColor3B kInk{58, 30, 52}, kPutBack{200, 184, 198};

}  // namespace

// --- a row, from its lower left corner: a letter on its shelf, with the sender as its stamp

class PeopleList::Row : public SimpleTableViewCell {
public:
    // Makes the parts that are the same for any entry. The picture, the sign and the tick come
    // with the first fill.
    Row() {
        constexpr float kMargin = 25;
        addPanel(this, "post_row", {kWidth, kRowHeight}, {kWidth / 2, kRowHeight / 2});
        _letter = addPanel(this, "post_letter", {kWidth - 2 * kMargin, kLetterHeight}, {kWidth / 2, kShelf + kLetterHeight / 2});
        TextStyle style(48, kInk);
        style.horizontalAlignment = kTextLeft;
        _text = Textfield::create("", style, TextStroke::none, {kTextWidth, 0});
        _text->setAnchorPoint({0, 0.5f});
        _text->setPosition(kTextX, kMiddle);
        addChild(_text);
        _postmark = addSprite(this, "post_mark", {174, kMiddle + 28}, 1);
    }

    void fill(const Entry& entry) {
        // A row that is used again keeps its picture and only changes the user.
        if (_picture) _picture->setUser(entry.person);
        else addChild(_picture = UserPicture::create(entry.person, kPictureSize, "post_stamp"));
        _picture->setPosition(118, kMiddle);
        _text->setString(entry.text);
        // Comes after the new text is set, since the fitting depends on it.
        _text->fitInto({kTextWidth, 104});
        _postmark->setVisible(entry.isPostmarked);
        // The sign is a sprite of its own for each entry, so the one of the last entry has to go
        // before the new one is added.
        if (_sign) _sign->removeFromParent();
        _sign = addSprite(this, entry.sign, {kWidth - 240, kMiddle});
        // Must come last, since it shows or hides the sign made just above.
        setTicked(entry.isTicked);
    }

    void setTicked(bool ticked) {
        if (_tick) _tick->removeFromParent();
        _tick = addSprite(this, ticked ? "friends_tick_on" : "friends_tick_off", {kWidth - 126, kMiddle});
        // A letter that isn't ticked is tinted and loses its sign, so the choice shows on more
        // than the tick.
        _letter->setColor(ticked ? ccWHITE : kPutBack);
        _sign->setVisible(ticked);
    }

private:
    CCScale9Sprite* _letter;
    UserPicture* _picture = nullptr;
    Textfield* _text;
    CCSprite *_postmark, *_sign = nullptr, *_tick = nullptr;
};

// --- the list

PeopleList::PeopleList(float height, const std::vector<Entry>& entries) : _entries(entries) {
    _table = SimpleTableView::create(this, {kWidth, height});
    _table->setTableDelegate(this);
    // In cocos2d-x, a lower number gets a touch earlier.
    _table->setTouchPriority(-11);
    // Shifts the table by half its size, so that the origin of the list is its middle: a height of
    // 640 puts the lower edge at -320.
    _table->setPosition(-kWidth / 2, -height / 2);
    addChild(_table);
    _addHiddenShelf(height);
}

// Above the first letter, for who pulls at a long list.
void PeopleList::_addHiddenShelf(float y) {
    // The shelf starts where the view ends: with y = 640 it reaches up from 640, so it is seen
    // only when the container is pulled down.
    addPanel(_table->getContainer(), "post_row", {kWidth, kRowHeight}, {kWidth / 2, y + kRowHeight / 2});
    addSprite(_table->getContainer(), "post_pigeon_duty", {kWidth * 0.3f, y + kShelf})->setAnchorPoint({0.5f, 0});
}

PeopleList* PeopleList::addTo(PostPopup* popup, int height, const std::vector<Entry>& entries) {
    // The rack behind gets the same height and the number of entries, so that it suits the list
    // laid over it.
    popup->addPigeonholes(height, static_cast<int>(entries.size()));
    auto* list = autoreleased(new PeopleList(static_cast<float>(height), entries));
    popup->getIllustration()->addNode(list, {}, 0, false);
    return list;
}

// Something else may still hold the table when the list goes, and it must not call a delegate that
// no longer exists.
PeopleList::~PeopleList() { _table->setTableDelegate(nullptr); }

CCSize PeopleList::getCellSize(SimpleTableView* table) { return {kWidth, kRowHeight}; }

SimpleTableViewCell* PeopleList::getCellAtIndex(SimpleTableView* table, int index) {
    auto* row = static_cast<Row*>(table->dequeueCell());
    if (!row) (row = new Row)->autorelease();
    // A row from the queue still shows its former entry, so each one is filled anew, whether it is
    // fresh or not.
    row->fill(_entries[static_cast<std::size_t>(index)]);
    return row;
}

void PeopleList::onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    Entry& entry = _entries[static_cast<std::size_t>(cell->getIndex())];
    // The entry is changed first and the row follows it. A tick kept only in the row would be
    // lost, or turn up at another person, once the row is used again.
    entry.isTicked = !entry.isTicked;
    static_cast<Row*>(cell)->setTicked(entry.isTicked);
}

// Gives the places in rising order: with the first and third of three entries ticked, it returns 0
// and 2. With none ticked it is empty.
std::vector<int> PeopleList::getTicked() const {
    std::vector<int> ticked;
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        if (_entries[i].isTicked) ticked.push_back(static_cast<int>(i));
    }
    return ticked;
}

}  // namespace vorlane
