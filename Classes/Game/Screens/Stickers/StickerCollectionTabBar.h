#pragma once

#include <array>

#include "Screens/Stickers/StickerCollectionTab.h"

namespace vorlane {

class District;
class StickerCollectionScreen;

// The tabs of a district's cases, at the right edge of the album. Says which case the album shows.
class StickerCollectionTabBar : public CCNodeRGBA {
public:
    static StickerCollectionTabBar* create(StickerCollectionScreen* screen);

    // A case to select, else (0) the first one, or (-1) the last one.
    void setup(int districtId, int caseToSelect, bool animated);
    void selectCase(int caseId, bool silent, bool animated, bool keepPage);
    void selectFirstCase();  // with its first page
    void selectLastCase();   // with its last page

    int getFirstCase() const { return _firstCase; }  // open or not
    int getLastCase() const { return _lastCase; }    // that is open, or the next one
    void markAsShown(int id);                        // the tab of a case, or the one of the explanation
    void refreshNewIcons();
    void setInteractionBlocked(bool blocked);
    void onTabTapped(StickerCollectionTab* tab);

private:
    explicit StickerCollectionTabBar(StickerCollectionScreen* screen) : _screen(screen) {}
    void _build();
    int _fillCases(const District* district);
    void _select(StickerCollectionTab* tab, bool silent, bool animated, bool toLastPage, bool keepPage);
    void _slideIn();

    StickerCollectionScreen* _screen;
    int _districtId = 0;
    int _firstCase = 0, _lastCase = 0;
    std::array<StickerCollectionTab*, 13> _tabs{};  // from the top
    CCSprite* _cover = nullptr;                     // the seam between the book and the selected one
};

}  // namespace vorlane
