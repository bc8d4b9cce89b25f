/*
 * Shows the open album of one city and handles turning its pages by arrow, swipe, tab and district
 * slider. _address holds the district, case and page on show, and _show is the one place that
 * brings a page in and updates titles, tabs and arrows for it. Within a district _goTo calls _show
 * itself; a change of district goes through the slider, and setDistrict, the tab bar and showCase
 * take part in it. _pendingPage and _pendingDirection carry a choice across that detour and are
 * used up by showCase. While _isBlocked is set, touches, bars and arrows do not react.
 */
#include "Screens/Stickers/StickerCollectionScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/CityDownloadManager.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Popups/Stickers/StickerPackPopups.h"
#include "Popups/Stickers/StickerShopPopup.h"
#include "Screens/Case/Desk.h"
#include "Screens/Stickers/AlbumPageBefore.h"
#include "Screens/Stickers/StickerBookshelfScreen.h"
#include "Screens/Stickers/StickerCollectionPage.h"
#include "Screens/Stickers/StickerCollectionSlider.h"
#include "Screens/Stickers/StickerCollectionTabBar.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBookWidth = 1820, kBookHeight = 1410;
constexpr float kSwipeWay = 50;
constexpr int kAppearTag = 1;
// Only the y value reaches the labels of the title; their x values are set in _buildTitles.
const CCPoint kTitleCorner{1769, 580};  // of the title's border, from the book: its lower right one

}  // namespace

StickerCollectionScreen* StickerCollectionScreen::create(int cityId, const AlbumPageAddress& address, bool openWithPacksPopup) {
    return autoreleased(new StickerCollectionScreen(cityId, address, openWithPacksPopup));
}

StickerCollectionScreen::StickerCollectionScreen(int cityId, const AlbumPageAddress& address, bool openWithPacksPopup)
    : Layer("StickerCollectionScreen"),
      _sheet(StickerCollection::getArt("stickers_book.plist")),
      _cityId(cityId),
      _address(address),
      _arePacksDue(openWithPacksPopup && StickerCollection::getInstance()->getPackCount() > 0),
      _pendingPage(address.page) {
    _city.load(cityId);
}

AlbumPageAddress StickerCollectionScreen::getFirstPageAddress(int cityId) { return {1, CurrentCity::getFirstCaseIdOfCity(cityId), 1}; }

// Both arguments keep their values if no installed city has something new, so the caller should
// fill them with a fallback first.
void StickerCollectionScreen::findFirstNewStickerPage(int& cityId, AlbumPageAddress& address) {
    for (int city = 1; CurrentCity::isCityAvailable(city); ++city) {
        const std::string key = Player::getInstance()->getFirstNewStickerInCity(city);
        // A city that is not installed is passed over even if it has new stickers, and the search
        // goes on with the next.
        if (key.empty() || !CityDownloadManager::getInstance()->isCityInstalled(city)) continue;
        City model;
        model.load(city);
        const int caseId = StickerCollection::parseStickerKey(key).caseId;
        const District* district = model.getDistrictOfCase(caseId);
        cityId = city;
        // No screen exists yet in this static method, so it uses a layout of its own instead of
        // the one of the page. A case found in no district is put into district 1.
        address = {district ? district->getId() : 1, caseId, StickerPagesLayout().findFirstNewPage(caseId)};
        return;
    }
}

bool StickerCollectionScreen::isCaseToCome(int caseId) const {
    const Case* asked = _city.getCase(caseId);
    // A case the city does not know is not called one to come.
    return asked && asked->getStatus() != Case::Available;
}

std::vector<std::string> StickerCollectionScreen::getSoundEffects() {
    return {StickerCollection::getSound("tc_book_pages"), StickerCollection::getSound("tc_book_tabs"), StickerCollection::getSound("tc_pack_open"),
            StickerCollection::getSound("tc_pack_explode")};
}

const StickerPagesLayout& StickerCollectionScreen::_getLayout() const { return _page->getLayout(); }

// --- building

// Not while something new is shown on its page.
Layer* StickerCollectionScreen::createAgain() { return _isBlocked ? nullptr : create(_cityId, _address, false); }

void StickerCollectionScreen::build() {
    setTouchEnabledWithSwallow(true, false);
    VorlaneGame::getInstance()->refreshTopBar(false);
    // The point is the middle of the book's left edge. In a window 2048 wide x is 0 and the book
    // starts at the window's edge; at 2732 it is 342, which leaves room for a page on the left.
    _bookPosition = {getWindowSize().width / 2 - 1024, getWindowSize().height / 2};
    _buildDesk();
    _buildBook();
    _buildLines();
    _buildTitles();
    _buildPages();
    _buildArrows();
    _buildBars();
    // This comes after all the parts are built, because choosing a case leads to showCase and
    // _show, which use the slider, page, titles and arrows.
    _tabBar->setup(_address.district, _address.caseId, false);
    if (!_arePacksDue) return;
    // Blocking reaches into the bars and arrows, so it too must wait until they exist.
    setInputBlocked(true);
    StickersPacksToOpenPopup::create()->enqueue(Popup::kNext);
}

// Who sleeps there lies beside the book, and leaves a narrow window before the book does.
void StickerCollectionScreen::_buildDesk() {
    const CCSize window = getWindowSize();
    Desk* desk = Desk::create(window.width);
    desk->setPosition(window.width / 2, window.height / 2);
    addChild(desk);
    CCSprite* sleeper = Desk::createSleeper(1.6f);
    // At a width of 2732 the larger value is 2502, measured from the window's edge. At 2048 it is
    // 2070, measured from the book, which puts the middle of the sleeper outside the window.
    sleeper->setPosition(std::max(window.width - 230, _bookPosition.x + kBookWidth + 250), window.height / 2 - 580);
    addChild(sleeper);
}

void StickerCollectionScreen::_buildBook() {
    const float end = _bookPosition.x + kBookWidth + 70;
    // Sizes are halved because of the scale of 2. The shadow is thus end + 200 wide and, hung by
    // its right edge, begins 200 left of the window.
    CCScale9Sprite* shadow = addPanel(this, "stickers_book_shadow", {end / 2 + 100, kBookHeight / 2 + 70}, {end, _bookPosition.y - 16});
    shadow->setAnchorPoint({1, 0.5f});
    shadow->setScale(2);
    const auto add = [this](const char* frame, const CCPoint& anchor, float x) {
        CCSprite* part = CCSprite::createWithSpriteFrameName(frame);
        part->setAnchorPoint(anchor);
        part->setScale(2);
        part->setPosition(x, _bookPosition.y);
        addChild(part);
        // The width as shown, after scaling, which the loop below needs to place the next piece.
        return part->getContentSize().width * 2;
    };
    add("stickers_book_book", {0, 0.5f}, _bookPosition.x);
    // The left part is repeated until the window's edge is covered, each piece overlapping the
    // last by 2 so that no gap shows. From x = 344 with pieces 200 wide, the next one hangs at
    // 146, and at -52 the loop ends.
    for (float x = _bookPosition.x + 2; x > -20;) x -= add("stickers_book_book_repeat_left", {1, 0.5f}, x) - 2;
}

void StickerCollectionScreen::_buildPages() {
    // Where the book begins at the window's edge there is no page on the left. _pageBefore then
    // stays null, which _show checks.
    if (_bookPosition.x > 0) {
        _pageBefore = AlbumPageBefore::create(_bookPosition.x);
        _pageBefore->setPosition(_bookPosition);
        addChild(_pageBefore);
    }
    CCSprite* fold = addSprite(this, "stickers_book_middle_shadow", _bookPosition + CCPoint(96, 0));
    utils::scaleToSize(fold, 420, kBookHeight - 60);
    fold->setOpacity(85);
    _page = StickerCollectionPage::create(this);
    _page->setPosition(_bookPosition);
    addChild(_page);
}

void StickerCollectionScreen::_buildLines() {
    _lines = CCNode::create();
    addChild(_lines);
    // Two blocks of four lines, 100 apart within a block, for the two rows of a page.
    for (const float y : {465, 365, 265, 165, -75, -175, -275, -375}) {
        CCSprite* line = CCSprite::createWithSpriteFrameName("stickers_book_line");
        line->setAnchorPoint({1, 0});
        line->setScale(2);
        line->setOpacity(40);
        line->setPosition(_bookPosition + CCPoint(1743, y));
        _lines->addChild(line);
    }
}

void StickerCollectionScreen::_buildTitles() {
    constexpr float kCenter = 1090, kCounterCenter = 1600, kUpperLine = 80, kLowerLine = 32;
    _titles = addGroup(this, _bookPosition);
    CCScale9Sprite* border = addPanel(_titles, "stickers_book_title_border", {515, 58}, kTitleCorner - CCPoint(30, 0), {8, 8, 12, 12});
    border->setAnchorPoint({1, 0});
    border->setScale(2);
    border->setOpacity(80);
    CCSprite* outline = addSprite(_titles, "stickers_book_title_page_outline", {kCounterCenter, kTitleCorner.y + 58});
    outline->setScaleX(2.9f);
    outline->setScaleY(2);
    outline->setOpacity(80);
    const auto add = [this](float size, const CCPoint& position) {
        // The text is a placeholder until _writeTitles runs for the first page.
        return addLabel(_titles, "X", TextStyle(size, {84, 58, 26}), TextStroke::none, position);
    };
    _pageNumber = add(42, {kCounterCenter + 8, kTitleCorner.y + kUpperLine});
    _stickerCount = add(36, {kCounterCenter + 8, kTitleCorner.y + kLowerLine});
    _cityTitle = add(36, {kCenter, kTitleCorner.y + kUpperLine});
    _pageTitle = add(42, {kCenter, kTitleCorner.y + kLowerLine});
}

void StickerCollectionScreen::_buildArrows() {
    // _addArrow also creates the new icon and hands it back through its last argument.
    _left = _addArrow({250, -540}, false, &StickerCollectionScreen::_onPrevious, _leftNew);
    _right = _addArrow({1640, -540}, true, &StickerCollectionScreen::_onNext, _rightNew);
}

ControlButton* StickerCollectionScreen::_addArrow(const CCPoint& position, bool pointsOn, CCControlSelector selector, CCSprite*& newIcon) {
    ControlButton* arrow = ControlButton::createWithFrame("stickers_book_button_arrow_left", this, selector);
    arrow->setCountsEachClick();
    arrow->setClickSound("");
    arrow->setPressZoom(true);
    arrow->setTouchAreaExtension({80, 80}, {80, 80});
    // Both arrows use the picture of the left one; the one that points on is mirrored.
    if (pointsOn) arrow->flipBackground(1);
    arrow->setPosition(_bookPosition + position);
    addChild(arrow, 1);
    newIcon = CCSprite::createWithSpriteFrameName("stickers_book_new_ico");
    newIcon->setPosition(arrow->getPosition() + CCPoint(pointsOn ? 40 : -40, 45));
    addChild(newIcon, 1);
    return arrow;
}

void StickerCollectionScreen::_buildBars() {
    constexpr float kTabsX = 1784, kTabsY = 690;
    _slider = StickerCollectionSlider::create(this, _bookPosition.x + 437, _address.district);
    addChild(_slider, 2);
    _tabBar = StickerCollectionTabBar::create(this);
    _tabBar->setPosition(_bookPosition + CCPoint(kTabsX, kTabsY));
    addChild(_tabBar, 1);
    _bottomBar = StickerBottomBar::create(this);
    _bottomBar->setUpForScreen(getName());
    _bottomBar->setPosition(getWindowSize().width / 2, -4);
    addChild(_bottomBar, 1);
    const std::vector<int> cities = StickerCollection::getInstance()->getUnlockedCities();
    // The mark stands for other albums only. What is new in this one shows on the arrows, the tabs
    // and the slider.
    const auto hasNews = [this](int city) { return city != _cityId && Player::getInstance()->hasNewStickersInCity(city); };
    if (std::any_of(cities.begin(), cities.end(), hasNews)) _bottomBar->showNewMark();
}

// --- which page

AlbumPageAddress StickerCollectionScreen::_getPrevious() const {
    // The steps back are tried from near to far: page, case, district. They rely on case numbers
    // running on without a gap across districts, so page 1 of case 7 leads to the last page of
    // case 6.
    const auto [district, caseId, page] = _address;
    if (page > 1) return {district, caseId, page - 1};
    if (caseId != _tabBar->getFirstCase()) return {district, caseId - 1, StickerPagesLayout::getPageCount(caseId - 1)};
    if (hasPreviousDistrict(district)) return {district - 1, caseId - 1, StickerPagesLayout::getPageCount(caseId - 1)};
    // At the very start this gives page 0, the explanation. From page 0 it gives the same address
    // again, which hides the arrow and makes _goTo do nothing.
    return {district, caseId, 0};
}

AlbumPageAddress StickerCollectionScreen::_getNext() const {
    const auto [district, caseId, page] = _address;
    if (page < StickerPagesLayout::getPageCount(caseId)) return {district, caseId, page + 1};
    if (caseId < _tabBar->getLastCase()) return {district, caseId + 1, 1};
    // The end of the last reachable district returns the current address as a sign that there is
    // no next page.
    return hasNextDistrict(district) ? AlbumPageAddress{district + 1, caseId + 1, 1} : _address;
}

void StickerCollectionScreen::_goTo(const AlbumPageAddress& address, int direction) {
    if (address == _address) return;
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_book_pages"));
    // The new page is not shown from here: _show is left to showCase, once the slider and the tab
    // bar have changed over. The direction is kept until then, so that the page still comes in
    // from the side of the swipe or arrow.
    if (address.district != _address.district) {
        _pendingDirection = direction;
        _slider->selectDistrict(address.district, address.district < _address.district);
        return;
    }
    if (address.caseId != _address.caseId) _tabBar->selectCase(address.caseId, true, false, true);
    _show(address, direction);
}

void StickerCollectionScreen::showCase(int caseId, bool animated, bool toLastPage, bool keepPage) {
    _slider->close();
    // 0 means no sideways move. A case with the same or a higher number comes in from the right, a
    // lower one from the left.
    int direction = !animated ? 0 : caseId >= _address.caseId ? 1 : -1;
    // A direction left by _goTo outranks the one worked out from the case numbers. std::exchange
    // clears it, so it holds for one call.
    if (_pendingDirection != 0) direction = std::exchange(_pendingDirection, 0);
    // Going backwards lands on the last page, a chosen case on its first page with something new,
    // and all else on page 1.
    int page = toLastPage ? StickerPagesLayout::getPageCount(caseId) : animated && !keepPage ? _getLayout().findFirstNewPage(caseId) : 1;
    // Here -1 means that nothing is pending, because 0 is a real page, the explanation. A pending
    // page outranks the choice above.
    if (_pendingPage >= 0) page = std::exchange(_pendingPage, -1);
    _show({_address.district, caseId, page}, direction);
}

void StickerCollectionScreen::showInfoPage() {
    // Must be set before the case is selected, as showCase would otherwise open an ordinary page
    // of the first case.
    _pendingPage = 0;
    _tabBar->selectCase(CurrentCity::getFirstCaseIdOfCity(_cityId), false, true, true);
}

void StickerCollectionScreen::setDistrict(int district, bool backwards) {
    // The district has to be in _address before the tab bar is set up, since showCase takes it
    // from there.
    _address.district = district;
    _tabBar->setup(district, backwards ? -1 : 0, true);
}

void StickerCollectionScreen::selectDistrictInSlider(int district, bool backwards) { _slider->selectDistrict(district, backwards); }
bool StickerCollectionScreen::hasPreviousDistrict(int district) const { return !_slider->isFirstDistrict(district); }
bool StickerCollectionScreen::hasNextDistrict(int district) const { return !_slider->isLastReachableDistrict(district); }

// --- showing it

// The page comes in from the side that it lies on.
void StickerCollectionScreen::_show(const AlbumPageAddress& address, int direction) {
    const float duration = direction == 0 ? 0.6f : 0.2f;
    _address = address;
    _tabBar->markAsShown(address.page == 0 ? StickerCollectionTab::kInformation : address.caseId);
    // The page must be set before _writeTitles, which asks it for its title and count, and
    // _address before the arrows, which compare with it.
    _page->setPage(address);
    if (_pageBefore) utils::callAfterDelay(this, &StickerCollectionScreen::_showPageBefore, 0.04f);  // in a frame of its own
    _writeTitles();
    _refreshArrows();
    // A page turned while the last one is still moving would otherwise have two moves and two
    // fades pulling at it.
    _page->stopAllActions();
    _page->setOpacity(0);
    _page->setPosition(_bookPosition + CCPoint(static_cast<float>(direction) * 100, 0));
    _page->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, _bookPosition)));
    _page->runAction(CCFadeTo::create(duration, 255));
    // Only the last page of a quick series counts as appeared. A timer left from the page before
    // would start the reveal too early.
    stopActionByTag(kAppearTag);
    CCAction* appearing = CCSequence::create(CCDelayTime::create(duration), CCCallFunc::create(this, &StickerCollectionScreen::_onPageAppeared));
    appearing->setTag(kAppearTag);
    runAction(appearing);
}

// The address is worked out when the call runs, so after quick turning a late call still shows the
// page before the current one.
void StickerCollectionScreen::_showPageBefore() { _pageBefore->setPage(_getPrevious()); }

// Behind the popup nobody would see what is new.
void StickerCollectionScreen::_onPageAppeared() {
    if (!_arePacksDue) _page->onAppeared();
}

void StickerCollectionScreen::_writeTitles() {
    // Page 1 is left out of the numbering: page 3 of 9 reads as 2 of 8. On page 0 the number would
    // be -1, but there the page has its titles hidden.
    const std::string page = std::to_string(_address.page - 1), last = std::to_string(StickerPagesLayout::getPageCount(_address.caseId) - 1);
    _setTitle(_pageNumber, TextManager::getTextWithArgs("CollectionAlbumPageNumber", {page, last}), 230);
    _setTitle(_stickerCount, _page->getStickerCount(), 230);
    const std::string number = std::to_string(getCaseNumber(_address.caseId));
    _setTitle(_cityTitle, TextManager::getTextWithArgs("CollectionAlbumPageTitleBreadcrumb", {_city.getName(), number}), 640);
    _setTitle(_pageTitle, _page->getTitle(), 640);
}

void StickerCollectionScreen::_setTitle(Textfield* label, const std::string& text, float width) {
    label->setString(text);
    label->fitInto({width, 60});
}

void StickerCollectionScreen::_refreshArrows() {
    // An arrow shows if its neighbour differs from the current address, and its icon only if the
    // arrow shows as well.
    _showArrow(_left, _leftNew, _getPrevious() != _address, _hasNewBefore());
    _showArrow(_right, _rightNew, _getNext() != _address, _hasNewAfter());
}

void StickerCollectionScreen::_showArrow(ControlButton* arrow, CCSprite* newIcon, bool visible, bool hasNew) {
    arrow->setVisible(visible);
    newIcon->setVisible(visible && hasNew);
    // The icon may still be pulsing from the last refresh. Stopping it and resetting the scale
    // keeps pulses from piling up and the size from staying at a value between 1 and 1.175.
    newIcon->stopAllActions();
    newIcon->setScale(1);
    if (newIcon->isVisible()) pulseForeverWithDelay(newIcon, 1, 1.175f, 0.2f, 0.6f, 0.6f);
}

bool StickerCollectionScreen::_hasNewBefore() const {
    const std::vector<int>& districts = _slider->getDistricts();
    // Looks at earlier districts, then at earlier cases of this district, then at earlier pages of
    // this case. The current page is left out, since what is new on it is being shown.
    const auto isNew = [this](int district) { return district < _address.district && _slider->hasNewStickers(district); };
    if (std::any_of(districts.begin(), districts.end(), isNew)) return true;
    for (int caseId = _tabBar->getFirstCase(); caseId < _address.caseId; ++caseId) {
        if (Player::getInstance()->hasNewStickersInCase(caseId)) return true;
    }
    for (int page = 1; page < _address.page; ++page) {
        if (_getLayout().hasNewSticker(_address.caseId, page)) return true;
    }
    return false;
}

bool StickerCollectionScreen::_hasNewAfter() const {
    const std::vector<int>& districts = _slider->getDistricts();
    const auto isNew = [this](int district) { return district > _address.district && _slider->hasNewStickers(district); };
    if (std::any_of(districts.begin(), districts.end(), isNew)) return true;
    // The case on show is skipped here and searched page by page below, because it can have new
    // stickers on either side of the current page.
    for (int caseId = _address.caseId + 1; caseId <= _tabBar->getLastCase(); ++caseId) {
        if (Player::getInstance()->hasNewStickersInCase(caseId)) return true;
    }
    for (int page = _address.page + 1; page <= StickerPagesLayout::getPageCount(_address.caseId); ++page) {
        if (_getLayout().hasNewSticker(_address.caseId, page)) return true;
    }
    return false;
}

void StickerCollectionScreen::refreshNewIcons() {
    _slider->refreshNewIcon();
    _tabBar->refreshNewIcons();
    // The arrows ask the slider about the districts, so they come after it.
    _refreshArrows();
}

void StickerCollectionScreen::setInputBlocked(bool blocked) {
    // The flag is kept as well as passed on, since the touch methods and createAgain read it.
    _isBlocked = blocked;
    _bottomBar->setInteractionBlocked(blocked);
    _slider->setInteractionBlocked(blocked);
    _tabBar->setInteractionBlocked(blocked);
    for (ControlButton* arrow : {_left, _right}) arrow->setInteractionBlocked(blocked);
}

// --- touches

bool StickerCollectionScreen::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (_isBlocked || !Layer::ccTouchBegan(touch, event)) return false;
    _beganOnSlider = _slider->hitTest(touch);
    // The area for swipes leaves out the book's margins and its lower part with the arrows. With
    // the book at (342, 768) it runs from 432 to 2002 across and from 303 to 1433 upwards.
    const CCRect page(_bookPosition.x + 90, _bookPosition.y - kBookHeight / 2 + 240, kBookWidth - 250, kBookHeight - 280);
    // A touch that begins on the slider, or while the slider is open, can never turn a page.
    _isSwiping = !_slider->isOpen() && !_beganOnSlider && page.containsPoint(touch->getLocation());
    _swipeStart = touch->getLocation();
    return true;
}

void StickerCollectionScreen::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    // Both flags are cleared before any return, so that a touch ended during a block leaves
    // nothing behind for the next one.
    const bool wasSwiping = std::exchange(_isSwiping, false), beganOnSlider = std::exchange(_beganOnSlider, false);
    if (_isBlocked) return;
    if (_slider->isOpen()) {
        // While the slider is open, a touch that both begins and ends outside it closes it and
        // does nothing more.
        if (!beganOnSlider && !_slider->hitTest(touch)) _slider->close();
        return;
    }
    const float way = touch->getLocation().x - _swipeStart.x;
    // A finger that moved 30 to the side turns nothing; at 60 to the left it goes to the next
    // page, as if pulling it in.
    if (!wasSwiping || std::abs(way) < kSwipeWay) return;
    if (way < 0) _goTo(_getNext(), 1);
    else _goTo(_getPrevious(), -1);
}

bool StickerCollectionScreen::goBack() {
    _bottomBar->goBack();
    // Reports the event as handled even if the bar found no button to tap, as during the time both
    // are switched off.
    return true;
}

void StickerCollectionScreen::onBottomBarButton(int button) {
    if (button == StickerBottomBar::kStore) return StickerShopPopup::create()->enqueue(Popup::kLast);
    if (button == StickerBottomBar::kMap) return VorlaneGame::getInstance()->returnToMap();
    // Only the shelf button is left by now. The curtain is set before the layer is switched, so
    // that it is in place for the change.
    TransitionScreen* curtain = TransitionScreen::create(false, true);
    curtain->showWaitText();
    VorlaneGame::getInstance()->setTransitionScreen(curtain);
    VorlaneGame::getInstance()->switchLayer(StickerBookshelfScreen::create(false), true, false);
}

}  // namespace vorlane
