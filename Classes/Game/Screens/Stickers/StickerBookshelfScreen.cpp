/*
 * Shows a scrolling row of albums and opens the one that is tapped. build() lays out the ground,
 * the row in its scroll view and the bottom bar, and may block them all for the popup with
 * unopened packs. A touch presses an album, a sideways drag lets it go, and a release over the
 * same album opens its city or offers the download. The screen listens to the download manager for
 * as long as it lives, so that a plain album can change into the city's own.
 */
#include "Screens/Stickers/StickerBookshelfScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadCityForCollectionPopup.h"
#include "Popups/Stickers/StickerPackPopups.h"
#include "Popups/Stickers/StickerShopPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/SimpleScrollView.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Each album takes one step of the row, which makes the row as wide as the number of albums times
// this.
constexpr float kStep = 900, kViewHeight = 980, kBookY = 490;
constexpr float kTapWay = 33;  // a finger that goes further moves the shelf

}  // namespace

// --- an album

StickerBookshelfSlot* StickerBookshelfSlot::create(int cityId) {
    auto* slot = autoreleased(new StickerBookshelfSlot(cityId));
    slot->setCascadeOpacityEnabled(true);
    slot->_book = slot->_addBook();
    slot->_addSigns();
    return slot;
}

CCSprite* StickerBookshelfSlot::_addBook() {
    const std::string number = std::to_string(_cityId);
    const std::string own = FileUtils::resolveContentPath("city_" + number + "/common/city_book_" + number + ".webp");
    // Both are needed: an installed city whose book picture can't be found still gets the plain
    // one.
    const bool isInstalled = CityDownloadManager::getInstance()->isCityInstalled(_cityId) && !own.empty();
    CCSprite* book = CCSprite::create(isInstalled ? own : StickerCollection::getArt("city_book_generic.webp"));
    if (book) addChild(book);
    return book;
}

void StickerBookshelfSlot::_addSigns() {
    if (_signs) _signs->removeFromParent();
    // Above the book, and it stays so when refresh() adds a new book later.
    _signs = addGroup(this, CCPointZero, 1);
    if (Player::getInstance()->hasNewStickersInCity(_cityId)) {
        pulseForeverWithDelay(addSprite(_signs, "stickers_bookshelf_new_ico", {-270, 400}), 1, 1.1f, 0.3f, 0.3f, 0.6f);
    }
    if (StickerCollection::getInstance()->isCityComplete(_cityId)) addSprite(_signs, "stickers_bookshelf_complete_ico", {230, 410});
}

// The bounding box is in the coordinates of the slot, as the point must be. The signs don't count,
// and a slot without a book can't be hit.
bool StickerBookshelfSlot::containsPoint(const CCPoint& local) const { return _book && _book->boundingBox().containsPoint(local); }

void StickerBookshelfSlot::press(bool pressed) { runAction(CCScaleTo::create(0.05f, pressed ? 0.95f : 1)); }

void StickerBookshelfSlot::refresh() {
    constexpr float kFadeTime = 0.4f;
    CCSprite* before = _book;
    _book = _addBook();
    if (_book) _book->runAction(CCEaseSineOut::create(CCFadeIn::create(kFadeTime)));
    // The old book stays beneath until the new one has faded in; removed at once, it would leave a
    // gap on the shelf.
    if (before) before->runAction(CCSequence::create(CCDelayTime::create(kFadeTime), CCRemoveSelf::create()));
    _addSigns();
}

// --- the shelf

StickerBookshelfScreen* StickerBookshelfScreen::create(bool openWithPacksPopup) {
    return autoreleased(new StickerBookshelfScreen(openWithPacksPopup));
}

StickerBookshelfScreen::StickerBookshelfScreen(bool openWithPacksPopup)
    : Layer("StickerBookshelfScreen"), _sheet(StickerCollection::getArt("stickers_bookshelf.plist")), _openWithPacksPopup(openWithPacksPopup) {
    // Paired with the destructor. A call that comes before build() finds no slots and does
    // nothing.
    CityDownloadManager::getInstance()->addDelegate(this);
}

StickerBookshelfScreen::~StickerBookshelfScreen() { CityDownloadManager::getInstance()->removeDelegate(this); }

void StickerBookshelfScreen::build() {
    setTouchEnabledWithSwallow(true, false);
    VorlaneGame::getInstance()->refreshTopBar(false);
    _buildGround();
    _buildBooks();
    _bottomBar = StickerBottomBar::create(this);
    _bottomBar->setUpForScreen(getName());
    _bottomBar->setButtonEnabled(StickerBottomBar::kBookshelf, false);
    _bottomBar->setPosition(getWindowSize().width / 2, -4);
    addChild(_bottomBar, 1);
    if (!_openWithPacksPopup || StickerCollection::getInstance()->getPackCount() == 0) return;
    // Blocking reaches into the scroll view and the bottom bar, so it has to wait until both
    // exist.
    _setBlocked(true);
    StickersPacksToOpenPopup::create()->enqueue(Popup::kLast);
}

void StickerBookshelfScreen::_buildGround() {
    const CCSize window = getWindowSize();
    CCSprite* ground = addSprite(this, "stickers_bookshelf_bg", {window.width / 2, window.height / 2});
    utils::scaleToSize(ground, window.width, window.height);
    constexpr float kFilesWidth = 1024;
    // The pieces lie evenly around the middle with a joint on it. In a window of 1366 they stand
    // at -853, 171 and 1195, and the last one reaches to 1707.
    for (float x = window.width / 2 - 1.5f * kFilesWidth; x < window.width + kFilesWidth / 2; x += kFilesWidth) {
        addSprite(this, "stickers_bookshelf_files", {x, 126})->setScale(2);
    }
    addLabel(this, TextManager::getText("CollectionBookshelfTitle"), TextStyle(90), TextStroke::defaultShadow,
             {window.width / 2, window.height - 110}, {window.width - 200, 140});
}

void StickerBookshelfScreen::_buildBooks() {
    const CCSize window = getWindowSize();
    CCNode* row = CCNode::create();
    const std::vector<int> cities = StickerCollection::getInstance()->getUnlockedCities();
    for (const int cityId : cities) {
        StickerBookshelfSlot* slot = StickerBookshelfSlot::create(cityId);
        // Albums stand in the middle of their steps, at 450, 1350, 2250 and so on.
        slot->setPosition(kStep * (static_cast<float>(_slots.size()) + 0.5f), kBookY);
        row->addChild(slot);
        _slots.push_back(slot);
    }
    // One more than there are albums, because the things stand on the borders between the steps,
    // both ends included.
    for (std::size_t i = 0; i <= _slots.size(); ++i) _addThing(row, i);
    _view = SimpleScrollView::create(row, {window.width, kViewHeight}, true);
    _view->setPositionY(window.height / 2 - kViewHeight / 2 + 20);
    _view->setTouchOutsideAllowed(true);
    _view->setVerticalLimits(true, 0, 0);
    addChild(_view);
    const float width = kStep * static_cast<float>(_slots.size());
    // A row that fits is centred and held there: two albums take 1800, so a window of 2000 leaves
    // 100 on either side. An empty row ends here too.
    if (window.width > width) {
        const float middle = (window.width - width) / 2;
        _view->setHorizontalLimits(true, middle, middle);
        _view->setOffset({middle, 0});
        return;
    }
    _view->setHorizontalScroll(true, true, true, window.width - width, 0);
    const auto current = std::find(cities.begin(), cities.end(), CurrentCity::getInstance()->getCityId());
    // If the current city has no album here, the shelf opens at the first.
    const auto index = static_cast<float>(current == cities.end() ? 0 : current - cities.begin());
    // Brings the album to the middle without showing space beyond the ends. With four albums in a
    // window of 1366, the third gives 683 - 2250 = -1567; the fourth would give -2467 and is held
    // at -2234. The lower limit can't exceed 0, as narrower rows have returned above.
    _view->setOffset({std::clamp(window.width / 2 - kStep * (index + 0.5f), window.width - width, 0.0f), 0});
}

// Something small stands on either side of each album.
void StickerBookshelfScreen::_addThing(CCNode* row, std::size_t place) {
    constexpr std::size_t kThings = 3;
    constexpr float kBoardY = 84;
    CCSprite* thing = addSprite(row, "stickers_bookshelf_thing_" + std::to_string(place % kThings), {kStep * static_cast<float>(place), kBoardY});
    // Anchored at the foot, so that things of different heights all stand on the board.
    thing->setAnchorPoint({0.5f, 0});
    thing->setScale(2);
}

void StickerBookshelfScreen::_setBlocked(bool blocked) {
    _isBlocked = blocked;
    _view->setTouchDisabled(blocked);
    _bottomBar->setInteractionBlocked(blocked);
}

// The state isn't read: refresh() asks the manager whether the city is installed, so without it
// the plain book simply comes back.
void StickerBookshelfScreen::onCityDownloadFinished(int cityId, DownloadState state) {
    for (StickerBookshelfSlot* slot : _slots) {
        if (slot->getCityId() == cityId) slot->refresh();
    }
}

// --- touches

StickerBookshelfSlot* StickerBookshelfScreen::_findSlot(CCTouch* touch) const {
    // Converted for each slot, which takes the scrolling of the row into account.
    const auto isTouched = [=](StickerBookshelfSlot* slot) { return slot->containsPoint(slot->convertToNodeSpace(touch->getLocation())); };
    const auto found = std::find_if(_slots.begin(), _slots.end(), isTouched);
    return found == _slots.end() ? nullptr : *found;
}

// Can be called repeatedly; without a pressed album it does nothing.
void StickerBookshelfScreen::_letGo() {
    if (_pressed) _pressed->press(false);
    _pressed = nullptr;
}

bool StickerBookshelfScreen::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (_isBlocked || !Layer::ccTouchBegan(touch, event)) return false;
    _touchStart = touch->getLocation();
    _pressed = _findSlot(touch);
    if (_pressed) _pressed->press(true);
    return true;
}

void StickerBookshelfScreen::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    // Only the sideways way counts. Once let go, the album isn't pressed again by the same touch,
    // even if the finger returns.
    if (std::abs(touch->getLocation().x - _touchStart.x) >= kTapWay) _letGo();
}

void StickerBookshelfScreen::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    // Remembered first, because _letGo() clears the member.
    const StickerBookshelfSlot* slot = _pressed;
    _letGo();
    // The screen may have been blocked since the touch began, so this is checked again. The finger
    // must also still be over the album it pressed.
    if (!_isBlocked && slot && slot == _findSlot(touch)) _open(slot->getCityId());
}

void StickerBookshelfScreen::_open(int cityId) {
    // A city that isn't on the device can't be entered; the popup offers it and the shelf stays.
    if (!CityDownloadManager::getInstance()->isCityInstalled(cityId)) {
        DownloadCityForCollectionPopup::create(cityId)->enqueue(Popup::kLast);
        return;
    }
    SoundManager::getInstance()->playEffect("common/ui_button");
    VorlaneGame::getInstance()->goToCaseForCity(0, cityId, false);
}

bool StickerBookshelfScreen::goBack() {
    _bottomBar->goBack();
    return true;
}

// Other buttons are ignored here.
void StickerBookshelfScreen::onBottomBarButton(int button) {
    if (button == StickerBottomBar::kStore) StickerShopPopup::create()->enqueue(Popup::kLast);
    if (button == StickerBottomBar::kMap) VorlaneGame::getInstance()->returnToMap();
}

}  // namespace vorlane
