#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// Which stickers lie where on the pages of a case. The first case has pages of its own, all others share theirs.
class StickerPagesLayout {
public:
    StickerPagesLayout();

    static int getPageCount(int caseId);                // one while its album is shut
    CCDictionary* getPage(int caseId, int page) const;  // null when it has none
    bool hasNewSticker(int caseId, int page) const;
    int findFirstNewPage(int caseId) const;  // 1 when nothing is new

    std::string getScribble(const char* kind, int turn) const;  // a name out of "notes" or "doodles"

    // The stickers of a page by their numbers.
    static std::vector<int> getNumbers(CCDictionary* byNumber);

private:
    RefPtr<CCDictionary> _cases;
};

}  // namespace vorlane
