#pragma once

#include "Content/City.h"
#include "Screens/Stickers/AlbumPageAddress.h"
#include "Screens/Stickers/StickerBottomBar.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;
class AlbumPageBefore;
class StickerCollectionPage;
class StickerCollectionSlider;
class StickerCollectionTabBar;
class StickerPagesLayout;
class Textfield;

// The sticker album of a city, open at one page: with tabs for its cases, a menu of its districts, and arrows to leaf through it.
class StickerCollectionScreen : public Layer, public StickerBottomBarDelegate {
public:
    // May begin with the news that there are packs to open.
    static StickerCollectionScreen* create(int cityId, const AlbumPageAddress& address, bool openWithPacksPopup);
    static AlbumPageAddress getFirstPageAddress(int cityId);
    static void findFirstNewStickerPage(int& cityId, AlbumPageAddress& address);  // both stay as they are when nothing is new

    int getCityId() const { return _cityId; }
    const City& getCity() const { return _city; }
    int getCaseNumber(int caseId) const { return _cityId < 2 ? caseId : caseId - _cityId * 100; }
    bool isCaseToCome(int caseId) const;  // with a later version of the game

    std::vector<std::string> getSoundEffects() override;
    void build() override;
    Layer* createAgain() override;  // at the same page
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override { _isSwiping = _beganOnSlider = false; }
    void onBottomBarButton(int button) override;
    bool goBack() override;

    // --- from the tabs and the slider
    void showCase(int caseId, bool animated, bool toLastPage, bool keepPage);
    void showInfoPage();
    void setDistrict(int district, bool backwards);
    void selectDistrictInSlider(int district, bool backwards);
    bool hasPreviousDistrict(int district) const;
    bool hasNextDistrict(int district) const;

    // --- from the page
    void setInputBlocked(bool blocked);
    void setTitlesVisible(bool visible) { _titles->setVisible(visible); }
    void setLinesVisible(bool visible) { _lines->setVisible(visible); }
    void refreshNewIcons();

private:
    StickerCollectionScreen(int cityId, const AlbumPageAddress& address, bool openWithPacksPopup);

    // --- building
    void _buildDesk();
    void _buildBook();
    void _buildPages();
    void _buildLines();
    void _buildTitles();
    void _buildArrows();
    ControlButton* _addArrow(const CCPoint& position, bool pointsOn, CCControlSelector selector, CCSprite*& newIcon);
    void _buildBars();

    // --- pages
    AlbumPageAddress _getPrevious() const;
    AlbumPageAddress _getNext() const;
    void _goTo(const AlbumPageAddress& address, int direction);
    void _show(const AlbumPageAddress& address, int direction);
    void _writeTitles();
    void _setTitle(Textfield* label, const std::string& text, float width);
    void _refreshArrows();
    bool _hasNewBefore() const;
    bool _hasNewAfter() const;
    static void _showArrow(ControlButton* arrow, CCSprite* newIcon, bool visible, bool hasNew);
    void _onPrevious(CCObject* sender, unsigned event) { _goTo(_getPrevious(), -1); }
    void _onNext(CCObject* sender, unsigned event) { _goTo(_getNext(), 1); }
    void _showPageBefore();
    void _onPageAppeared();
    const StickerPagesLayout& _getLayout() const;

    const LoadedSheet _sheet;
    const int _cityId;
    City _city;
    AlbumPageAddress _address;
    const bool _arePacksDue;  // a popup leads to them
    int _pendingPage;         // the next case opens there; -1: where it wants
    int _pendingDirection = 0;
    bool _isBlocked = false;
    bool _isSwiping = false, _beganOnSlider = false;
    CCPoint _bookPosition, _swipeStart;

    // children
    CCNode *_titles = nullptr, *_lines = nullptr;
    Textfield *_pageNumber = nullptr, *_stickerCount = nullptr, *_cityTitle = nullptr, *_pageTitle = nullptr;
    StickerCollectionPage* _page = nullptr;
    AlbumPageBefore* _pageBefore = nullptr;  // none in a narrow window
    StickerCollectionSlider* _slider = nullptr;
    StickerCollectionTabBar* _tabBar = nullptr;
    StickerBottomBar* _bottomBar = nullptr;
    ControlButton *_left = nullptr, *_right = nullptr;
    CCSprite *_leftNew = nullptr, *_rightNew = nullptr;
};

}  // namespace vorlane
