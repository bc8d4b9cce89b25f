/*
 * Builds an album page from its record in the layout: setPage() clears the old content and hands
 * the record to _build() of the derived class, which can call _buildStickers(). That lays out the
 * titles with text keys first, then the pictures of complete groups, then the stickers that no
 * picture has taken. Positions count from _origin, and what ends left of _leftEdge is left out or
 * cut. Derived classes decide through _isShown() what counts as present and receive the finished
 * cards in _onSticker() and _onPicture().
 */
#include "Screens/Stickers/AlbumPage.h"

#include <algorithm>
#include <cmath>

#include "Font/Textfield.h"
#include "Screens/Stickers/StickerSprite.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

float getNumber(CCArray* numbers, int index) { return static_cast<float>(utils::getIntAtIndex(numbers, index)); }
CCPoint getPoint(CCArray* numbers) { return {getNumber(numbers, 0), getNumber(numbers, 1)}; }
CCPoint getPlace(CCDictionary* record) { return getPoint(utils::getArrayForKey(record, "pos", false, true)); }
CCSize getSize(CCDictionary* record, const char* key) {
    const CCPoint size = getPoint(utils::getArrayForKey(record, key, false, true));
    return {size.x, size.y};
}
// Upright and lying cards differ in width; the edge calculations add half of this to the middle of
// a card.
float getCardWidth(const StickerId& sticker) { return StickerCollection::isUpright(sticker) ? 338.0f : 469.0f; }
CCDictionary* getSticker(CCDictionary* stickers, int number) { return utils::getDictionaryForKey(stickers, std::to_string(number), false, true); }

// Stickers that make one picture together, row by row.
struct Picture {
    std::vector<StickerId> stickers;
    CCPoint place;
    CCSize grid, gap;

    // Leaves out the columns that end left of there.
    void cut(float leftEdge) {
        constexpr float kCell = 449;
        // The gap is the sum for a whole row, so each column takes its share. With 4 columns and a
        // gap of 4 a column is 450 wide, and a picture in the middle at 0 begins at -900.
        const float columns = grid.width, column = kCell + gap.width / columns, left = place.x - column * columns / 2;
        // In that example an edge at -400 hides floor(500 / 450) = 1 column; the second is only
        // partly covered and stays.
        const float hidden = std::floor((leftEdge - left) / column);
        // The default edge, the lowest float, gives a negative number and leaves the picture
        // whole. An edge beyond the last column changes nothing either.
        if (hidden < 1 || hidden >= columns) return;
        // Moving the middle by half of what is cut keeps the right edge in place: 3 columns around
        // 225 still end at 900, as 4 around 0 did.
        place.x += hidden * column / 2;
        gap.width -= hidden * gap.width / columns;
        grid.width -= hidden;
        std::vector<StickerId> seen;
        for (std::size_t i = 0; i < stickers.size(); ++i) {
            // The list runs row by row, so the remainder is the column. It needs the old number of
            // columns, not the reduced grid.
            if (i % static_cast<std::size_t>(columns) >= static_cast<std::size_t>(hidden)) seen.push_back(stickers[i]);
        }
        stickers = std::move(seen);
    }
};

}  // namespace

AlbumPage::AlbumPage(const CCPoint& origin) : _origin(origin) { setCascadeOpacityEnabled(true); }

// The same address again builds nothing, even if the player has got new stickers since. The
// address is stored before _build() because _getSticker() takes the case from it.
void AlbumPage::setPage(const AlbumPageAddress& address) {
    if (address == _address) return;
    _address = address;
    stopAllActions();
    removeAllChildren();
    _build(_layout.getPage(address.caseId, address.page));
}

void AlbumPage::_add(CCNode* node, const CCPoint& position) {
    node->setPosition(_origin + position);
    addChild(node);
}

CCSprite* AlbumPage::_addArt(const std::string& frame, const CCPoint& position) { return addSprite(this, frame, _origin + position); }

// Measured from the middle of the page and never below 0. An upright card at 200 ends at 200 + 169
// = 369.
float AlbumPage::_getRightEdge(CCDictionary* stickers) const {
    float edge = 0;
    for (const int number : StickerPagesLayout::getNumbers(stickers)) {
        edge = std::max(edge, getPlace(getSticker(stickers, number)).x + getCardWidth(_getSticker(number)) / 2);
    }
    return edge;
}

void AlbumPage::_buildStickers(CCDictionary* page) {
    // The order matters: the pictures pass these titles on to _onPicture(), and the numbers they
    // return keep their stickers from being built a second time below.
    const std::vector<CCNodeRGBA*> keyTitles = _buildKeyTitles(page);
    const std::vector<int> inPictures = _buildPictures(page, keyTitles);
    CCDictionary* stickers = utils::getDictionaryForKey(page, "stickers", false, true);
    for (const int number : StickerPagesLayout::getNumbers(stickers)) {
        const bool isShown = utils::contains(inPictures, number);
        if (!isShown) _buildSticker(number, getSticker(stickers, number));
    }
    // They already have this z order; setting it again brings them in front of the titles added
    // there since.
    for (CCNodeRGBA* title : keyTitles) reorderChild(title, 1);
}

bool AlbumPage::_isShown(const StickerId& sticker) const { return StickerCollection::getInstance()->isStickerOwned(sticker); }

std::vector<StickerId> AlbumPage::_getStickers(CCArray* numbers) const {
    std::vector<StickerId> stickers;
    for (int i = 0; numbers && i < numbers->count(); ++i) {
        stickers.push_back(_getSticker(utils::getIntAtIndex(numbers, i)));
        // One sticker that isn't shown empties the whole answer, so callers can't tell an
        // incomplete list from an empty or absent one.
        if (!_isShown(stickers.back())) return {};
    }
    return stickers;
}

std::vector<CCNodeRGBA*> AlbumPage::_buildKeyTitles(CCDictionary* page) {
    std::vector<CCNodeRGBA*> titles;
    CCArray* records = utils::getArrayForKey(page, "titles_from_key", false, true);
    for (int i = 0; records && i < records->count(); ++i) {
        auto* record = dynamic_cast<CCDictionary*>(records->objectAtIndex(i));
        CCArray* needed = utils::getArrayForKey(record, "needed_stickers", false, true);
        // A title that names no needed stickers is shown in any case, which is why the count is
        // checked before the empty answer is taken as incomplete.
        if (needed && needed->count() > 0 && _getStickers(needed).empty()) continue;
        CCArray* box = utils::getArrayForKey(record, "config", false, true);
        CCNodeRGBA* title = _addTitle(TextManager::getText(utils::getStringForKey(record, "key")), box);
        if (title) titles.push_back(title);
    }
    return titles;
}

// Groups that the player owns as a whole make one picture; answers the numbers of their stickers.
std::vector<int> AlbumPage::_buildPictures(CCDictionary* page, const std::vector<CCNodeRGBA*>& keyTitles) {
    std::vector<int> numbers;
    CCDictionary* groups = utils::getDictionaryForKey(page, "composed_stickers", false, true);
    // The loop reads the keys as strings, so a dictionary with integer keys is passed over.
    if (!groups || groups->hasIntegerKeys()) return numbers;
    for (auto* key : groups->allKeys()->as<CCString>()) {
        CCDictionary* group = utils::getDictionaryForKey(groups, key->getString(), false, true);
        const std::vector<StickerId> stickers = _getStickers(utils::getArrayForKey(group, "list", false, true));
        Picture picture{stickers, getPlace(group), getSize(group, "grid"), getSize(group, "size_delta")};
        picture.cut(_leftEdge);
        StickerSprite* card = StickerSprite::createBlock(picture.stickers, picture.grid, picture.gap, true);
        // Without a card the numbers stay out of the result, and _buildSticker() shows the members
        // one by one, with placeholders for those that aren't there.
        if (!card) continue;
        _add(card, picture.place);
        // Taken from the uncut list, so that stickers in the hidden columns aren't built singly
        // either.
        for (const StickerId& sticker : stickers) numbers.push_back(sticker.index);
        const std::vector<CCNodeRGBA*> titles = _buildTitles(utils::getDictionaryForKey(group, "titles", false, true));
        // The stickers are the full list, while the grid is the one left after the cut. Titles
        // from keys take the place of the group's own.
        _onPicture(stickers, {card, picture.grid, keyTitles.empty() ? titles : keyTitles});
    }
    return numbers;
}

// Of single stickers, by their numbers.
std::vector<CCNodeRGBA*> AlbumPage::_buildTitles(CCDictionary* boxes) {
    std::vector<CCNodeRGBA*> titles;
    for (const int number : StickerPagesLayout::getNumbers(boxes)) {
        CCArray* box = utils::getArrayForKey(boxes, std::to_string(number), false, true);
        CCNodeRGBA* title = _addTitle(StickerCollection::getStickerTitle(_getSticker(number)), box);
        if (title) titles.push_back(title);
    }
    return titles;
}

void AlbumPage::_buildSticker(int number, CCDictionary* place) {
    constexpr float kSmallestRest = 40;  // less of it looks like dirt
    const StickerId sticker = _getSticker(number);
    // With the edge at 100, an upright card at -40 ends at 129, short of 140, and is left out; one
    // at -20 ends at 149 and is built.
    if (getPlace(place).x + getCardWidth(sticker) / 2 < _leftEdge + kSmallestRest) return;
    if (!_isShown(sticker)) return _addPlaceholder(sticker, getPlace(place));
    StickerSprite* card = StickerSprite::create(sticker, true);
    _add(card, getPlace(place));
    CCArray* box = utils::getArrayForKey(place, "title", false, true);
    CCNodeRGBA* title = box ? _addTitle(StickerCollection::getStickerTitle(sticker), box) : nullptr;
    _onSticker(sticker, card, title);
}

void AlbumPage::_addPlaceholder(const StickerId& sticker, const CCPoint& position) {
    const std::string kind = StickerCollection::isRare(sticker) ? "rare" : "normal";
    CCNode* node = addGroup(this, _origin + position);
    CCSprite* place = addSprite(node, "stickers_book_empty_" + kind);
    place->setScale(2);
    // Only the empty place is turned for a lying card; the badge is its sibling and stays upright.
    if (!StickerCollection::isUpright(sticker)) place->setRotation(-90);
    addSprite(node, "stickers_book_empty_badge_" + kind);
}

// A plate with the text; one that is too long for it slides. The box: middle, width and height.
CCNodeRGBA* AlbumPage::_addTitle(const std::string& text, CCArray* box) {
    constexpr float kUsualWidth = 348, kUsualHeight = 54, kMargin = 40;
    // A box without a positive width or height gets the usual one.
    const float width = getNumber(box, 2) > 0 ? getNumber(box, 2) : kUsualWidth, height = getNumber(box, 3) > 0 ? getNumber(box, 3) : kUsualHeight;
    // Null means that there is nothing to show, so callers have to check before they keep the
    // title.
    if (text.empty() || getNumber(box, 0) + width / 2 < _leftEdge) return nullptr;
    Textfield* label = Textfield::create(text, TextStyle(isCJKLanguage() ? 30 : 36), TextStroke::none);
    CCNodeRGBA* title = addGroup(this, _origin + getPoint(box), 1);
    title->setContentSize({width, height});
    addPanel(title, "stickers_book_sticker_title_bg", {width, height}, CCPointZero, {16, 24, 4, 6});
    CCNode* shown = ScrollingTextfieldH::create(label, static_cast<int>(width - kMargin), 0);
    shown->setPositionY(2);
    title->addChild(shown);
    return title;
}

}  // namespace vorlane
