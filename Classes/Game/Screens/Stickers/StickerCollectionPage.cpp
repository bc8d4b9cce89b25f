/*
 * Fills the right-hand page of the album and plays the reveal of the stickers that are new on it.
 * _build clears what the last page left and chooses one of four kinds of content by page number,
 * title flag and whether the case unlocks stickers. While a sticker page is built, _onSticker and
 * _onPicture collect and hide what is new, and input is blocked if there is something. onAppeared
 * then starts _revealNext, which calls itself after each step until _endReveal stores the stickers
 * as seen and lets input through again.
 */
#include "Screens/Stickers/StickerCollectionPage.h"

#include <algorithm>
#include <iterator>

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
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr ccColor3B kInk{84, 58, 26}, kHighlight{2, 150, 60}, kIncomplete{207, 134, 48}, kComplete{49, 166, 31};
const CCRect kBorderInsets{8, 8, 12, 12};

}  // namespace

StickerCollectionPage* StickerCollectionPage::create(StickerCollectionScreen* screen) { return autoreleased(new StickerCollectionPage(screen)); }

StickerCollectionPage::StickerCollectionPage(StickerCollectionScreen* screen) : AlbumPage({978, 3}), _screen(screen) {}

std::string StickerCollectionPage::getTitle() const {
    CCDictionary* page = _layout.getPage(_address.caseId, _address.page);
    // A page can name a text with one argument; without the argument the plain text is used, and
    // without a name the title stays empty.
    const std::string name = utils::getStringForKey(page, "name", false, true), argument = utils::getStringForKey(page, "name_arg", false, true);
    if (name.empty()) return "";
    return argument.empty() ? TextManager::getText(name) : TextManager::getTextWithArgs(name, {argument});
}

std::string StickerCollectionPage::getStickerCount() const {
    CCDictionary* page = _layout.getPage(_address.caseId, _address.page);
    const std::vector<int> numbers = StickerPagesLayout::getNumbers(utils::getDictionaryForKey(page, "stickers", false, true));
    // Each number on the page is turned into a sticker of the current address, so the count holds
    // for this page and not for the whole case.
    const auto owned = std::count_if(numbers.begin(), numbers.end(),
                                     [this](int number) { return StickerCollection::getInstance()->isStickerOwned(_getSticker(number)); });
    return TextManager::getTextWithArgs("CollectionAlbumPageFrontStickersCollected", {std::to_string(owned), std::to_string(numbers.size())});
}

void StickerCollectionPage::_build(CCDictionary* page) {
    // The same object shows one page after another. Lists kept from the page before would point to
    // cards that are no longer the ones on show, and a step count above zero would skip the first
    // reveals.
    _shownNew.clear();
    _newStickers.clear();
    _newPictures.clear();
    _revealed = 0;
    // Page 0 is the explanation and never counts as a sticker page. A missing page dictionary
    // makes hasStickers false too, which hides the titles and the lines.
    const bool isTitle = utils::getBoolForKey(page, "isTitle"), hasStickers = page && !isTitle && _address.page > 0;
    _screen->setTitlesVisible(hasStickers);
    _screen->setLinesVisible(hasStickers && utils::getBoolForKey(page, "show_lines"));
    if (_address.page == 0) _buildExplanation();
    else if (hasStickers) _buildStickerPage(page);
    else if (isTitle && StickerCollection::getInstance()->isCaseUnlockingCollection(_address.caseId)) _buildCaseTitle();
    else if (isTitle) _buildLockedTitle();
}

Textfield* StickerCollectionPage::_addText(const std::string& text, float size, const ccColor3B& color, const CCPoint& position, const CCSize& room) {
    return addLabel(this, text, TextStyle(size, color), TextStroke::none, _origin + position, room);
}

// --- pages without stickers

void StickerCollectionPage::_addBorder(const CCPoint& position, const CCSize& size) {
    CCScale9Sprite* border = addPanel(this, "stickers_book_title_border", size, _origin + position, kBorderInsets);
    // The scale doubles the given size, so {560, 418} covers 1120 by 836. The position is not
    // affected.
    border->setScale(2);
    border->setOpacity(80);
}

void StickerCollectionPage::_buildExplanation() {
    _addText(TextManager::getText("CollectionAlbumPageInfoTitle"), 68, kInk, {0, 470}, {1400, 120});
    _addBorder({0, -20}, {560, 418});
    utils::scaleToWidth(_addArt("stickers_book_tuto_illu", {0, 125}), 900, true);
    std::string text = TextManager::getText("CollectionAlbumPageInfoExplanation");
    // The ranges are one flat list of starts and ends, hence the step of two below. The condition
    // i + 1 < size keeps an empty list or an unpaired last entry from being read past its end.
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    Textfield* explanation = addText(this, text, TextStyle(50, kInk), TextStroke::none, _origin + CCPoint(0, -275), {1020, 280});
    for (std::size_t i = 0; i + 1 < marked.size(); i += 2) explanation->setColor(kHighlight, marked[i], marked[i + 1]);
}

void StickerCollectionPage::_buildCaseTitle() {
    StickerCollection* collection = StickerCollection::getInstance();
    const int caseId = _address.caseId, city = CurrentCity::getCityIdOfCase(caseId);
    const std::string folder = "city_" + std::to_string(city) + "/common/city_book_" + std::to_string(city) + ".webp";
    // Without the picture of the city's album the rest of the title page is still built.
    if (CCSprite* album = CCSprite::create(FileUtils::resolveContentPath(folder))) {
        album->setScale(0.47f);
        _add(album, {0, 330});
    }
    const std::string name = TextManager::getTextWithArgs("CollectionAlbumPageFrontCaseTitle",
                                                          {Case::getNameForId(caseId), std::to_string(_screen->getCaseNumber(caseId))});
    _addBorder({0, -60}, {563, 170});
    _addText(name, 64, kInk, {0, 0}, {1060, 110});

    const bool isComplete = collection->isCaseComplete(caseId);
    // The total carries its slash so that both parts can be looked for as one piece below;
    // substr(1) takes the slash off again for the text.
    const std::string owned = std::to_string(collection->getOwnedCount(caseId)),
                      total = "/" + std::to_string(StickerCollection::getCaseStickerCount(caseId));
    const std::string line = TextManager::getTextWithArgs("CollectionAlbumPageFrontStickersCollected", {owned, total.substr(1)});
    Textfield* count = _addText(line, 38, kInk, {50, -130}, {900, 110});
    // The position depends on the translation, so it is searched for in the finished line. With
    // owned "12", total "/40" and a find at 5, second is 7: characters 5 to 6 get scale 2, 7 to 9
    // get scale 1.5, and the colour runs from 5 to 9. Both ends of a range are included, hence the
    // - 1.
    const int first = utils::findUtf8(line, owned + total, 0), second = first + static_cast<int>(owned.size());
    // A translation that does not write the two numbers as "12/40" yields no position, and the
    // line then keeps its plain look.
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
    // A case still to come gets a lower border and one line of text; any other locked case also
    // explains the medal and shows it.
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

void StickerCollectionPage::_buildStickerPage(CCDictionary* page) {
    _buildStickers(page);
    _addScribbles();
    // _buildStickers has filled _shownNew by now through _onSticker and _onPicture. The block set
    // here is lifted in _endReveal, so each page that sets it needs onAppeared to follow.
    if (!_shownNew.empty()) _screen->setInputBlocked(true);
}

// Whoever owned the album wrote and drew on each page.
void StickerCollectionPage::_addScribbles() {
    // The sum picks the scribbles, so a page shows the same ones whenever it is opened, and its
    // neighbour asks with the next number.
    const int turn = _address.caseId + _address.page;
    _addArt("stickers_book_note_" + _layout.getScribble("notes", turn), {-488, -545})->setScale(2);
    _addArt("stickers_book_doodle_" + _layout.getScribble("doodles", turn), {508, -540})->setScale(2);
}

// --- what is new

void StickerCollectionPage::_onSticker(const StickerId& sticker, StickerSprite* card, CCNodeRGBA* title) {
    if (!Player::getInstance()->isStickerNew(sticker)) return;
    card->setNew();
    // The title is kept invisible until _revealNext fades it in.
    if (title) title->setOpacity(0);
    _shownNew.push_back(sticker);
    _newStickers.push_back({card, title});
}

void StickerCollectionPage::_onPicture(const std::vector<StickerId>& stickers, const PictureCard& picture) {
    // Several stickers can share one picture. The size before and after copying tells whether at
    // least one of them is new; if none is, the picture stays as it is.
    const std::size_t before = _shownNew.size();
    std::copy_if(stickers.begin(), stickers.end(), std::back_inserter(_shownNew),
                 [](const StickerId& sticker) { return Player::getInstance()->isStickerNew(sticker); });
    if (_shownNew.size() == before) return;
    picture.card->setNew();
    for (CCNodeRGBA* title : picture.titles) title->setOpacity(0);
    _newPictures.push_back(picture);
}

void StickerCollectionPage::onAppeared() {
    if (!_shownNew.empty()) _revealNext();
}

// First the single ones, then the pictures.
void StickerCollectionPage::_revealNext() {
    // The step counts through both lists as if they were one. With two single stickers and one
    // picture, steps 0 and 1 show the stickers, step 2 shows picture 0, and step 3 ends the
    // reveal.
    const std::size_t step = _revealed++;
    if (step < _newStickers.size()) {
        const NewSticker& sticker = _newStickers[step];
        const float time = 0.6f;
        CCSprite* light = createSprite("stickers_book_new_reflect");
        light->setScale(1.5f);
        light->setOpacity(204);
        sticker.card->sweepOver(light, time);
        // Delay and fade take 0.7 seconds together, so the title is still finishing when the next
        // step starts at 0.6.
        if (sticker.title) sticker.title->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCFadeIn::create(0.4f)));
        utils::callAfterDelay(this, &StickerCollectionPage::_revealNext, time);
    } else if (step < _newStickers.size() + _newPictures.size()) {
        _revealPicture(_newPictures[step - _newStickers.size()]);
        utils::callAfterDelay(this, &StickerCollectionPage::_revealNext, newPictureFX::kDuration);
    } else {
        _endReveal();
    }
}

void StickerCollectionPage::_revealPicture(const PictureCard& picture) {
    // The picture is lifted over its neighbours while the effect plays, and its titles one level
    // higher so that it does not cover them.
    reorderChild(picture.card, 2);
    newPictureFX::play(picture.card, picture.grid);
    for (CCNodeRGBA* title : picture.titles) {
        reorderChild(title, 3);
        newPictureFX::presentTitle(title);
    }
}

void StickerCollectionPage::_endReveal() {
    Player* player = Player::getInstance();
    // The stickers lose their new state before refreshNewIcons, since the arrows ask the player
    // what is still new. Clearing _shownNew keeps a further onAppeared from starting the reveal
    // again.
    for (const StickerId& sticker : _shownNew) player->removeNewSticker(sticker);
    player->saveSettings();
    _shownNew.clear();
    _screen->setInputBlocked(false);
    _screen->refreshNewIcons();
}

}  // namespace vorlane
