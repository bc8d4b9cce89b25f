/*
 * Builds a notepad of two pages that pairs pictures of symbols with digits, and unfolds it from
 * its binding. The factory lays the background first, then the pages, then the entries, because
 * the rows take their places from sizes that the earlier steps have set. Until it opens, the lower
 * page lies under a cover and the upper one is squeezed to no height; open() moves both about the
 * binding.
 */
#include "Screens/Minigames/MGDecryptCodex.h"

#include "Font/Textfield.h"
#include "Screens/Minigames/machineParts.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kScale = 2, kBinding = 11.55f;  // from the middle to each page
constexpr CCPoint kUp{0.5f, 0}, kDown{0.5f, 1};

void addText(CCNode* parent, const std::string& text, float x) {
    const ccColor3B color = utils::getCityId() <= 4 ? ccColor3B{105, 42, 0} : ccColor3B{189, 242, 255};
    Textfield* label = Textfield::create(text, TextStyle(60), TextStroke::none);
    if (!label) return;
    label->setColor(color);
    label->setAnchorPoint({0.5f, 0.6f});
    label->setPosition(x, 0);
    parent->addChild(label);
}

}  // namespace

MGDecryptCodex* MGDecryptCodex::create(const std::vector<std::string>& symbols, const std::vector<int>& order) {
    auto* codex = autoreleased(new MGDecryptCodex);
    codex->_buildBackground();
    codex->_buildPages();
    int row = 0;
    for (const int symbol : order) {
        // An index outside the symbols is skipped without using up a row, so the list has no gap:
        // with 5 symbols the order {2, 9, 0} puts the digit 3 in row 0 and the digit 1 in row 1.
        const bool isUsed = symbol >= 0 && symbol < static_cast<int>(symbols.size());
        if (isUsed) codex->_addEntry(row++, symbols[static_cast<std::size_t>(symbol)], symbol + 1);
    }
    // Added after the entries, the cover is drawn over those of the lower page. Its anchor at the
    // upper edge makes it shrink towards the binding.
    codex->_cover = addPart(codex->_lowerPage, "decrypt_codex_cover", kScale, kDown);
    return codex;
}

void MGDecryptCodex::_buildBackground() {
    CCSprite* background = addPart(this, "decrypt_codex_background", kScale);
    setContentSize(background->getContentSize() * kScale);
    const float edge = getContentSize().width / 2;
    addPart(this, "decrypt_codex_pipe_end", kScale)->setPositionX(-edge);
    addPart(this, "decrypt_middle_pipe_connector", kScale)->setPositionX(edge);
}

// The upper page is folded away until the notepad opens.
void MGDecryptCodex::_buildPages() {
    constexpr int kShadeZ = 1;
    _lowerPage = CCNode::create();
    _lowerPage->setPositionY(-kBinding);
    addPart(_lowerPage, "decrypt_codex_page", kScale, kDown);
    addChild(_lowerPage);

    _upperPage = CCNode::create();
    _upperPage->setPositionY(kBinding);
    _upperPage->setScaleY(0);
    addChild(_upperPage);
    CCSprite* page = addPart(_upperPage, "decrypt_codex_page", kScale, kUp);
    // The box is told in the coordinates of the upper page: it includes kScale, but not that
    // page's own scale of 0, which would leave no height to place the rows by.
    _pageHeight = page->boundingBox().size.height;
    addPart(_upperPage, "decrypt_codex_title", kScale)->setPositionY(0.9f * _pageHeight);
    _shade = addPart(_upperPage, "decrypt_codex_page", kScale, kUp);
    _shade->setColor(ccBLACK);
    // Entries are added later with the default order, and would hide the shade without this.
    _shade->setZOrder(kShadeZ);

    if (!utils::hasOwnInterface()) return;
    page->setFlipY(true);
    _shade->setFlipY(true);
    for (int i = 0; i < 10; ++i) addPart(this, "decrypt_codex_spiral", kScale)->setPositionX(-204 + 45 * static_cast<float>(i));
}

// Four rows on each page.
void MGDecryptCodex::_addEntry(int row, const std::string& symbol, int digit) {
    constexpr int kRowsOfPage = 4;
    const bool isAbove = row < kRowsOfPage;
    CCNode* page = isAbove ? _upperPage : _lowerPage;
    // Row 5 is the second of the lower page: it lies at -0.15 of the page's height, less 0.08 of
    // the notepad's. Eight rows have places of their own; row 8 would fall on row 4.
    const float firstY = (isAbove ? 0.7f : -0.15f) * _pageHeight;

    CCNode* entry = CCNode::create();
    entry->setPositionY(firstY - static_cast<float>(row % kRowsOfPage) * 0.08f * getContentSize().height);
    page->addChild(entry);
    const CCSize size = addPart(entry, "decrypt_codex_entry_background", kScale)->boundingBox().size;
    CCSprite* picture = addSprite(entry, symbol, {-size.width / 4, 0});
    utils::scaleToHeight(picture, 0.8f * size.height, true);
    addText(entry, "=", 0);
    addText(entry, std::to_string(digit), size.width / 4);
}

void MGDecryptCodex::open() {
    constexpr float kTurn = 0.18f;
    // The cover folds within 0.18 s. Page and shade wait just as long, so the notepad is open
    // after 0.36 s.
    _cover->runAction(CCScaleTo::create(kTurn, kScale, 0));
    _upperPage->runAction(CCSequence::create(CCDelayTime::create(kTurn), CCScaleTo::create(kTurn, 1, 1)));
    _shade->runAction(CCSequence::create(CCDelayTime::create(kTurn), CCFadeOut::create(kTurn)));
}

}  // namespace vorlane
