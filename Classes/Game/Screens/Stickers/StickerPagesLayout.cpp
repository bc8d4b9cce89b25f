/*
 * Reads the arrangement of the album's pages from a JSON file once, at construction, and answers
 * lookups in it. A case and a page lead to a dictionary whose "stickers" entry is keyed by sticker
 * number; getNumbers turns those keys into ints and hasNewSticker asks Player about them. Nothing
 * of Player's answers is kept, so they follow its present state.
 */
#include "Screens/Stickers/StickerPagesLayout.h"

#include <algorithm>

#include "Json/CCJSONConverter.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

StickerPagesLayout::StickerPagesLayout()
    : _cases(CCJSONConverter::sharedConverter()->dictionaryFromString(
          FileUtils::readFile(StickerCollection::getArt("stickers_book_pages_layout.json")))) {}

int StickerPagesLayout::getPageCount(int caseId) {
    if (!StickerCollection::getInstance()->isCaseUnlockingCollection(caseId)) return 1;
    return caseId == 1 ? 8 : 9;
}

CCDictionary* StickerPagesLayout::getPage(int caseId, int page) const {
    // Page 3 is looked up as "case_1.3" for case 1, but as "case.3" for case 7.
    const std::string path = (caseId == 1 ? "case_1." : "case.") + std::to_string(page);
    return dynamic_cast<CCDictionary*>(utils::getObjectForPath(_cases, path));
}

std::string StickerPagesLayout::getScribble(const char* kind, int turn) const {
    CCArray* names = utils::getArrayForKey(_cases, kind, false, true);
    // The turn wraps round the list: with 3 names, turn 5 gives index 2. It must not be negative,
    // as % would keep the sign.
    return names && names->count() > 0 ? utils::getStringAtIndex(names, turn % static_cast<int>(names->count())) : "";
}

std::vector<int> StickerPagesLayout::getNumbers(CCDictionary* byNumber) {
    std::vector<int> numbers;
    if (!byNumber || byNumber->hasIntegerKeys()) return numbers;
    for (auto* key : byNumber->allKeys()->as<CCString>()) numbers.push_back(key->intValue());
    return numbers;
}

bool StickerPagesLayout::hasNewSticker(int caseId, int page) const {
    const std::vector<int> numbers = getNumbers(utils::getDictionaryForKey(getPage(caseId, page), "stickers", false, true));
    return std::any_of(numbers.begin(), numbers.end(), [=](int number) { return Player::getInstance()->isStickerNew({"C", caseId, number}); });
}

int StickerPagesLayout::findFirstNewPage(int caseId) const {
    for (int page = 1; page <= getPageCount(caseId); ++page) {
        if (hasNewSticker(caseId, page)) return page;
    }
    // Page 1 is also the answer when page 1 itself has something new, so the result alone does not
    // tell whether anything is.
    return 1;
}

}  // namespace vorlane
