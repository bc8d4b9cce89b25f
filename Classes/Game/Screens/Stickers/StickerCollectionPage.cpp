#include "Screens/Stickers/StickerCollectionPage.h"

#include <algorithm>
#include <cmath>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Screens/Stickers/StickerSprite.h"
#include "Screens/Stickers/newPictureFX.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr ccColor3B kInk{84, 58, 26}, kHighlight{2, 150, 60}, kIncomplete{207, 134, 48}, kComplete{49, 166, 31};
const CCRect kBorderInsets{8, 8, 12, 12};

float getNumber(CCArray* numbers, int index) { return static_cast<float>(utils::getIntAtIndex(numbers, index)); }
CCPoint getPoint(CCArray* numbers) { return {getNumber(numbers, 0), getNumber(numbers, 1)}; }
CCPoint getPlace(CCDictionary* record) { return getPoint(utils::getArrayForKey(record, "pos", false, true)); }
CCSize getSize(CCDictionary* record, const char* key) {
    const CCPoint size = getPoint(utils::getArrayForKey(record, key, false, true));
    return {size.x, size.y};
}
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
        const float columns = grid.width, column = kCell + gap.width / columns, left = place.x - column * columns / 2;
        const float hidden = std::floor((leftEdge - left) / column);
        if (hidden < 1 || hidden >= columns) return;
        place.x += hidden * column / 2;
        gap.width -= hidden * gap.width / columns;
        grid.width -= hidden;
        std::vector<StickerId> seen;
        for (std::size_t i = 0; i < stickers.size(); ++i) {
            if (i % static_cast<std::size_t>(columns) >= static_cast<std::size_t>(hidden)) seen.push_back(stickers[i]);
        }
        stickers = std::move(seen);
    }
};

}  // namespace

StickerCollectionPage* StickerCollectionPage::create(StickerCollectionScreen* screen) { return createBefore(screen, 0); }

StickerCollectionPage* StickerCollectionPage::createBefore(StickerCollectionScreen* screen, float seenWidth) {
    return autoreleased(new StickerCollectionPage(screen, seenWidth));
}

StickerCollectionPage::StickerCollectionPage(StickerCollectionScreen* screen, float seenWidth)
    : _screen(screen), _seenWidth(seenWidth), _origin(978, 3) {
    setCascadeOpacityEnabled(true);
}

std::string StickerCollectionPage::getTitle() const {
    CCDictionary* page = _layout.getPage(_address.caseId, _address.page);
    const std::string name = utils::getStringForKey(page, "name", false, true), argument = utils::getStringForKey(page, "name_arg", false, true);
    if (name.empty()) return "";
    return argument.empty() ? TextManager::getText(name) : TextManager::getTextWithArgs(name, {argument});
}

std::string StickerCollectionPage::getStickerCount() const {
    CCDictionary* page = _layout.getPage(_address.caseId, _address.page);
    const std::vector<int> numbers = StickerPagesLayout::getNumbers(utils::getDictionaryForKey(page, "stickers", false, true));
    const auto owned = std::count_if(numbers.begin(), numbers.end(),
                                     [this](int number) { return StickerCollection::getInstance()->isStickerOwned(_getSticker(number)); });
    return TextManager::getTextWithArgs("CollectionAlbumPageFrontStickersCollected", {std::to_string(owned), std::to_string(numbers.size())});
}

void StickerCollectionPage::setPage(const AlbumPageAddress& address) {
    if (address == _address) return;
    _address = address;
    stopAllActions();
    removeAllChildren();
    _shownNew.clear();
    _newStickers.clear();
    _newPictures.clear();
    _revealed = 0;
    CCDictionary* page = _layout.getPage(address.caseId, address.page);
    const bool isTitle = utils::getBoolForKey(page, "isTitle"), hasStickers = page && !isTitle && address.page > 0;
    if (_isBefore()) return _buildBefore(hasStickers ? page : nullptr);
    _screen->setTitlesVisible(hasStickers);
    _screen->setLinesVisible(hasStickers && utils::getBoolForKey(page, "show_lines"));
    if (address.page == 0) _buildExplanation();
    else if (hasStickers) _buildStickers(page);
    else if (isTitle && StickerCollection::getInstance()->isCaseUnlockingCollection(address.caseId)) _buildCaseTitle();
    else if (isTitle) _buildLockedTitle();
}

void StickerCollectionPage::_add(CCNode* node, const CCPoint& position) {
    node->setPosition(_origin + position);
    addChild(node);
}

CCSprite* StickerCollectionPage::_addArt(const std::string& frame, const CCPoint& position) { return addSprite(this, frame, _origin + position); }

Textfield* StickerCollectionPage::_addText(const std::string& text, float size, const ccColor3B& color, const CCPoint& position, const CCSize& room) {
    return addLabel(this, text, TextStyle(size, color), TextStroke::none, _origin + position, room);
}

// --- the page before

// Where it has no stickers, whoever collects keeps a list.
void StickerCollectionPage::_buildBefore(CCDictionary* page) {
    constexpr float kSmallest = 180, kWithList = 330;
    if (_seenWidth < (page ? kSmallest : kWithList)) return;
    if (page) {
        _moveToFold(utils::getDictionaryForKey(page, "stickers", false, true));
        _buildStickers(page);
    } else {
        _origin.x = -236;
        _addArt(_address.page > 0 ? "stickers_book_swaps" : "stickers_book_owner", CCPointZero)->setScale(2);
    }
}

// Its last column ends there, however narrow it is.
void StickerCollectionPage::_moveToFold(CCDictionary* stickers) {
    constexpr float kFold = 135;
    float end = 0;
    for (const int number : StickerPagesLayout::getNumbers(stickers)) {
        end = std::max(end, getPlace(getSticker(stickers, number)).x + getCardWidth(_getSticker(number)) / 2);
    }
    _origin.x = -kFold - end;
    _leftEdge = end + kFold - _seenWidth;
}

// --- pages without stickers

void StickerCollectionPage::_addBorder(const CCPoint& position, const CCSize& size) {
    CCScale9Sprite* border = addPanel(this, "stickers_book_title_border", size, _origin + position, kBorderInsets);
    border->setScale(2);
    border->setOpacity(80);
}

void StickerCollectionPage::_buildExplanation() {
    _addText(TextManager::getText("CollectionAlbumPageInfoTitle"), 68, kInk, {0, 470}, {1400, 120});
    _addBorder({0, -20}, {560, 418});
    utils::scaleToWidth(_addArt("stickers_book_tuto_illu", {0, 125}), 900, true);
    std::string text = TextManager::getText("CollectionAlbumPageInfoExplanation");
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    Textfield* explanation = addText(this, text, TextStyle(50, kInk), TextStroke::none, _origin + CCPoint(0, -275), {1020, 280});
    for (std::size_t i = 0; i + 1 < marked.size(); i += 2) explanation->setColor(kHighlight, marked[i], marked[i + 1]);
}

void StickerCollectionPage::_buildCaseTitle() {
    StickerCollection* collection = StickerCollection::getInstance();
    const int caseId = _address.caseId, city = CurrentCity::getCityIdOfCase(caseId);
    const std::string folder = "city_" + std::to_string(city) + "/common/city_book_" + std::to_string(city) + ".webp";
    if (CCSprite* album = CCSprite::create(FileUtils::resolveContentPath(folder))) {
        album->setScale(0.47f);
        _add(album, {0, 330});
    }
    const std::string name = TextManager::getTextWithArgs("CollectionAlbumPageFrontCaseTitle",
                                                          {Case::getNameForId(caseId), std::to_string(_screen->getCaseNumber(caseId))});
    _addBorder({0, -60}, {563, 170});
    _addText(name, 64, kInk, {0, 0}, {1060, 110});

    const bool isComplete = collection->isCaseComplete(caseId);
    const std::string owned = std::to_string(collection->getOwnedCount(caseId)),
                      total = "/" + std::to_string(StickerCollection::getCaseStickerCount(caseId));
    const std::string line = TextManager::getTextWithArgs("CollectionAlbumPageFrontStickersCollected", {owned, total.substr(1)});
    Textfield* count = _addText(line, 38, kInk, {50, -130}, {900, 110});
    const int first = utils::findUtf8(line, owned + total, 0), second = first + static_cast<int>(owned.size());
    if (first >= 0) {
        count->setCharScale(first, second - 1, 2);
        count->setCharScale(second, second + static_cast<int>(total.size()) - 1, 1.5f);
        count->setColor(isComplete ? kComplete : kIncomplete, first, second + static_cast<int>(total.size()) - 1);
    }
    CCSprite* sign =
        _addArt(isComplete ? "stickers_book_complete_ico" : "stickers_book_collection_icon", {-count->boundingBox().size.width / 2 - 40, -130});
    if (isComplete) sign->setScale(2);
    _addArt("stickers_book_empty_badge_normal", {0, -335})->setOpacity(150);
}

void StickerCollectionPage::_buildLockedTitle() {
    const bool isToCome = _screen->isCaseToCome(_address.caseId);
    if (isToCome) _addBorder({0, 62}, {563, 210});
    else _addBorder({0, 0}, {563, 300});
    _addArt("stickers_book_tab_lock", {0, 180})->setScale(3);
    _addText(TextManager::getTextWithArgs("CaseNumberLowerCase", {std::to_string(_screen->getCaseNumber(_address.caseId))}), 64, kInk, {0, 60},
             {1000, 110});
    if (isToCome) {
        _addText(TextManager::getText("ComingSoon"), 46, kInk, {0, -50}, {1020, 90});
        return;
    }
    const std::string medal = TextManager::getText("SilverMedal");
    Textfield* text = _addText(TextManager::getTextWithArgs("CollectionAlbumPageLockedDescription", {medal}), 46, kInk, {0, -50}, {1020, 90});
    text->setColorForSubstring(medal, {120, 120, 120});
    _addArt("stickers_book_silver_medal", {0, -170})->setScale(2);
}

// --- stickers

void StickerCollectionPage::_buildStickers(CCDictionary* page) {
    const std::vector<CCNodeRGBA*> keyTitles = _buildKeyTitles(page);
    const std::vector<int> inPictures = _buildPictures(page, keyTitles);
    CCDictionary* stickers = utils::getDictionaryForKey(page, "stickers", false, true);
    for (const int number : StickerPagesLayout::getNumbers(stickers)) {
        const bool isShown = std::find(inPictures.begin(), inPictures.end(), number) != inPictures.end();
        if (!isShown) _buildSticker(number, getSticker(stickers, number));
    }
    for (CCNodeRGBA* title : keyTitles) reorderChild(title, 1);
    if (_isBefore()) return;
    _addScribbles();
    if (!_shownNew.empty()) _screen->setInputBlocked(true);
}

// What is new is first seen when its own page is open.
bool StickerCollectionPage::_isShown(const StickerId& sticker) const {
    return StickerCollection::getInstance()->isStickerOwned(sticker) && !(_isBefore() && Player::getInstance()->isStickerNew(sticker));
}

std::vector<StickerId> StickerCollectionPage::_getStickers(CCArray* numbers) const {
    std::vector<StickerId> stickers;
    for (int i = 0; numbers && i < numbers->count(); ++i) {
        stickers.push_back(_getSticker(utils::getIntAtIndex(numbers, i)));
        if (!_isShown(stickers.back())) return {};
    }
    return stickers;
}

std::vector<CCNodeRGBA*> StickerCollectionPage::_buildKeyTitles(CCDictionary* page) {
    std::vector<CCNodeRGBA*> titles;
    CCArray* records = utils::getArrayForKey(page, "titles_from_key", false, true);
    for (int i = 0; records && i < records->count(); ++i) {
        auto* record = dynamic_cast<CCDictionary*>(records->objectAtIndex(i));
        CCArray* needed = utils::getArrayForKey(record, "needed_stickers", false, true);
        if (needed && needed->count() > 0 && _getStickers(needed).empty()) continue;
        CCArray* box = utils::getArrayForKey(record, "config", false, true);
        if (getNumber(box, 0) + getNumber(box, 2) / 2 < _leftEdge) continue;
        CCNodeRGBA* title = _addTitle(TextManager::getText(utils::getStringForKey(record, "key")), box);
        if (title) titles.push_back(title);
    }
    return titles;
}

// Groups that the player owns as a whole make one picture; answers the numbers of their stickers.
std::vector<int> StickerCollectionPage::_buildPictures(CCDictionary* page, const std::vector<CCNodeRGBA*>& keyTitles) {
    std::vector<int> numbers;
    CCDictionary* groups = utils::getDictionaryForKey(page, "composed_stickers", false, true);
    if (!groups || groups->hasIntegerKeys()) return numbers;
    for (auto* key : groups->allKeys()->as<CCString>()) {
        CCDictionary* group = utils::getDictionaryForKey(groups, key->getString(), false, true);
        const std::vector<StickerId> stickers = _getStickers(utils::getArrayForKey(group, "list", false, true));
        Picture picture{stickers, getPlace(group), getSize(group, "grid"), getSize(group, "size_delta")};
        picture.cut(_leftEdge);
        StickerSprite* card = StickerSprite::createBlock(picture.stickers, picture.grid, picture.gap, true);
        if (!card) continue;
        _add(card, picture.place);
        std::vector<StickerId> newOnes;
        for (const StickerId& sticker : stickers) {
            numbers.push_back(sticker.index);
            if (Player::getInstance()->isStickerNew(sticker)) newOnes.push_back(sticker);
        }
        if (newOnes.empty()) continue;
        _shownNew.insert(_shownNew.end(), newOnes.begin(), newOnes.end());
        card->setNew();
        for (CCNodeRGBA* title : keyTitles) title->setOpacity(0);
        _newPictures.push_back({card, picture.grid, keyTitles});
    }
    return numbers;
}

void StickerCollectionPage::_buildSticker(int number, CCDictionary* place) {
    constexpr float kSmallestRest = 40;  // less of it looks like dirt
    const StickerId sticker = _getSticker(number);
    if (getPlace(place).x + getCardWidth(sticker) / 2 < _leftEdge + kSmallestRest) return;
    if (!_isShown(sticker)) return _addPlaceholder(sticker, getPlace(place));
    StickerSprite* card = StickerSprite::create(sticker, true);
    _add(card, getPlace(place));
    CCArray* box = utils::getArrayForKey(place, "title", false, true);
    CCNodeRGBA* title = box ? _addTitle(StickerCollection::getStickerTitle(sticker), box) : nullptr;
    if (!Player::getInstance()->isStickerNew(sticker)) return;
    card->setNew();
    if (title) title->setOpacity(0);
    _shownNew.push_back(sticker);
    _newStickers.push_back({card, title});
}

void StickerCollectionPage::_addPlaceholder(const StickerId& sticker, const CCPoint& position) {
    const std::string kind = StickerCollection::isRare(sticker) ? "rare" : "normal";
    CCNode* node = addGroup(this, _origin + position);
    CCSprite* place = addSprite(node, "stickers_book_empty_" + kind);
    place->setScale(2);
    if (!StickerCollection::isUpright(sticker)) place->setRotation(-90);
    addSprite(node, "stickers_book_empty_badge_" + kind);
}

// A plate with the text; one that is too long for it slides. The box: middle, width and height.
CCNodeRGBA* StickerCollectionPage::_addTitle(const std::string& text, CCArray* box) {
    constexpr float kUsualWidth = 348, kUsualHeight = 54, kMargin = 40;
    if (text.empty()) return nullptr;
    Textfield* label = Textfield::create(text, TextStyle(isCJKLanguage() ? 30 : 36), TextStroke::none);
    const float width = getNumber(box, 2) > 0 ? getNumber(box, 2) : kUsualWidth, height = getNumber(box, 3) > 0 ? getNumber(box, 3) : kUsualHeight;
    CCNodeRGBA* title = addGroup(this, _origin + getPoint(box), 1);
    title->setContentSize({width, height});
    addPanel(title, "stickers_book_sticker_title_bg", {width, height}, CCPointZero, {16, 24, 4, 6});
    CCNode* shown = ScrollingTextfieldH::create(label, static_cast<int>(width - kMargin), 0);
    shown->setPositionY(2);
    title->addChild(shown);
    return title;
}

// Whoever owned the album wrote and drew on each page.
void StickerCollectionPage::_addScribbles() {
    const int turn = _address.caseId + _address.page;
    _addArt("stickers_book_note_" + _layout.getScribble("notes", turn), {-488, -545})->setScale(2);
    _addArt("stickers_book_doodle_" + _layout.getScribble("doodles", turn), {508, -540})->setScale(2);
}

// --- what is new

void StickerCollectionPage::onAppeared() {
    if (!_shownNew.empty()) _revealNext();
}

// First the single ones, then the pictures.
void StickerCollectionPage::_revealNext() {
    const std::size_t step = _revealed++;
    if (step < _newStickers.size()) {
        const NewSticker& sticker = _newStickers[step];
        const float time = 0.6f;
        CCSprite* light = createSprite("stickers_book_new_reflect");
        light->setScale(1.5f);
        light->setOpacity(204);
        sticker.card->sweepOver(light, time);
        if (sticker.title) sticker.title->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCFadeIn::create(0.4f)));
        utils::callAfterDelay(this, &StickerCollectionPage::_revealNext, time);
    } else if (step < _newStickers.size() + _newPictures.size()) {
        _revealPicture(_newPictures[step - _newStickers.size()]);
        utils::callAfterDelay(this, &StickerCollectionPage::_revealNext, newPictureFX::kDuration);
    } else {
        _endReveal();
    }
}

void StickerCollectionPage::_revealPicture(const NewPicture& picture) {
    reorderChild(picture.card, 2);
    newPictureFX::play(picture.card, picture.grid);
    for (CCNodeRGBA* title : picture.titles) {
        reorderChild(title, 3);
        newPictureFX::presentTitle(title);
    }
}

void StickerCollectionPage::_endReveal() {
    Player* player = Player::getInstance();
    for (const StickerId& sticker : _shownNew) player->removeNewSticker(sticker);
    player->saveSettings();
    _shownNew.clear();
    _screen->setInputBlocked(false);
    _screen->refreshNewIcons();
}

}  // namespace vorlane
