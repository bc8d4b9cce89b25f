/*
 * A menu whose moving parts hang on one container node, which slides between a closed and an open
 * height. open and close set _isOpen and start a move, and _onMoved settles the list and the icon
 * once it has arrived. A choice in the list comes back through onListItemChosen to selectDistrict,
 * which remembers the district, tells the screen and then refreshes title and icon. Questions
 * about districts are answered with the help of the screen's city, the player and the sticker
 * collection.
 */
#include "Screens/Stickers/StickerCollectionSlider.h"

#include <algorithm>

#include "Case/District.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Screens/Stickers/StickerSliderMainList.h"
#include "Sound/SoundManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kClosedHeight = 210, kOpenHeight = 1080;  // of what is seen of it
constexpr float kButtonY = 84, kTitleY = 50;
constexpr int kMoveTag = 1;

}  // namespace

StickerCollectionSlider* StickerCollectionSlider::create(StickerCollectionScreen* screen, float x, int district) {
    auto* slider = autoreleased(new StickerCollectionSlider(screen, x, district));
    slider->_build();
    return slider;
}

void StickerCollectionSlider::_build() {
    const float top = getWindowSize().height;
    // The origin of the container is its lower edge, so both are heights of that edge: in a window
    // 1280 high it rests at 1070 and comes down to 200.
    _closedY = top - kClosedHeight;
    _openY = top - kOpenHeight;
    _container = CCNode::create();
    _container->setPosition(_x, _closedY);
    addChild(_container);
    _background = addSprite(_container, "stickers_book_slide_menu_main");
    _background->setAnchorPoint({0.5f, 0});
    _background->setScale(2);

    const City& city = _screen->getCity();
    // Ids without a district are skipped. Counting upwards keeps the ids sorted, which
    // isFirstDistrict and the binary search in isLastReachableDistrict rely on.
    for (int id = 1; id <= city.getDistrictCount(); ++id) {
        if (city.getDistrict(id)) _districts.push_back(id);
    }
    // A city without districts gets no list, hence the checks of _list further down.
    if (!_districts.empty()) {
        _list = StickerSliderMainList::create(this, _districts, {480, 832}, 104);
        _list->setPosition(-240, 148);
        _list->setVisible(false);
        _list->setBlocked(true);
        _container->addChild(_list);
    }
    _buildButtons();
    // Added to the slider and not to the container, so the title stays in place while the menu
    // moves.
    _title = addLabel(this, "X", TextStyle(48), TextStroke::defaultShadow, {_x, top - kTitleY});
    _showTitle();
    refreshNewIcon();
}

void StickerCollectionSlider::_buildButtons() {
    _down = _addButton("stickers_book_slide_menu_down", &StickerCollectionSlider::_onDown);
    _up = _addButton("stickers_book_slide_menu_up", &StickerCollectionSlider::_onUp);
    _up->setVisible(false);
    _newIcon = addSprite(_container, "stickers_book_new_ico", {60, kButtonY + 34});
    pulseForeverWithDelay(_newIcon, 1, 1.1f, 0.3f, 0.3f, 0.6f);
}

ControlButton* StickerCollectionSlider::_addButton(const char* frame, CCControlSelector selector) {
    ControlButton* button = ControlButton::createWithFrame(frame, this, selector);
    button->setPressZoom(true);
    button->setTouchAreas(CCRect(-200, -60, 400, 140), CCRect(-200, -60, 400, 140));
    button->setPositionY(kButtonY);
    _container->addChild(button);
    return button;
}

// --- moving

void StickerCollectionSlider::open() {
    // Refused during a move, so a menu that is closing can't be opened again before it has
    // arrived.
    if (_isOpen || _isMoving) return;
    _isOpen = true;
    _newIcon->setVisible(false);
    if (_list) _list->setVisible(true);
    _move(_openY, 0.32f, 1.1f);
}

void StickerCollectionSlider::close() {
    if (!_isOpen) return;
    _isOpen = false;
    _move(_closedY, 0.4f, 1.2f);
}

void StickerCollectionSlider::_move(float y, float duration, float overshoot) {
    _isMoving = true;
    // Stopping the old sequence also drops its call of _onMoved, so only the newest move settles
    // the state. _isOpen has to be set before, as it picks the button shown below.
    _container->stopActionByTag(kMoveTag);
    CCAction* move = CCSequence::create(CCEaseBackOut::create(CCMoveTo::create(duration, {_x, y}), overshoot),
                                        CCCallFunc::create(this, &StickerCollectionSlider::_onMoved));
    move->setTag(kMoveTag);
    _container->runAction(move);
    _down->setVisible(!_isOpen);
    _up->setVisible(_isOpen);
}

void StickerCollectionSlider::_onMoved() {
    _isMoving = false;
    if (_list) {
        _list->setVisible(_isOpen);
        _list->setBlocked(!_isOpen);
    }
    refreshNewIcon();
}

bool StickerCollectionSlider::hitTest(CCTouch* touch) const {
    // Measured from the container, so the area moves with the menu: everything above its lower
    // edge counts, within the width of the background at its scale of 2.
    const CCPoint point = _container->convertToNodeSpace(touch->getLocation());
    const float width = _background->getContentSize().width * 2;
    return std::abs(point.x) <= width / 2 && point.y >= 0;
}

// --- districts

bool StickerCollectionSlider::isFirstDistrict(int district) const { return _districts.empty() || district <= _districts.front(); }

bool StickerCollectionSlider::isLastReachableDistrict(int district) const {
    // The first id above this one, even across a gap: with districts 1, 2 and 4, the one after 2
    // is 4. If no case of 4 unlocks the collection, 2 is the last.
    const auto next = std::upper_bound(_districts.begin(), _districts.end(), district);
    return next == _districts.end() || !StickerCollection::getInstance()->isAnyCaseUnlockingCollection(getAvailableCases(*next));
}

std::string StickerCollectionSlider::getName(int district) const {
    const District* found = _screen->getCity().getDistrict(district);
    return found ? found->getName() : "";
}

std::vector<int> StickerCollectionSlider::getAvailableCases(int district) const { return _screen->getCity().getAvailableCases(district); }

bool StickerCollectionSlider::hasNewStickers(int district) const {
    return Player::getInstance()->hasNewStickersInDistrict(_screen->getCityId(), district, _screen->getCity().getDistrict(district));
}

void StickerCollectionSlider::selectDistrict(int district, bool backwards) {
    // Set first, since the title and the icon below are worked out from it.
    _district = district;
    _screen->setDistrict(district, backwards);
    _showTitle();
    refreshNewIcon();
}

void StickerCollectionSlider::onListItemChosen(int district) {
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_book_tabs"));
    if (district == _district) close();
    else selectDistrict(district, false);
}

void StickerCollectionSlider::_showTitle() {
    _title->setString(getName(_district));
    _title->fitInto({410, 80});
}

// --- state

void StickerCollectionSlider::setInteractionBlocked(bool blocked) {
    _down->setInteractionBlocked(blocked);
    _up->setInteractionBlocked(blocked);
    // Lifting the block must not wake the list of a closed menu.
    if (_list) _list->setBlocked(blocked || !_isOpen);
}

void StickerCollectionSlider::refreshNewIcon() {
    // The district on show doesn't count, as the icon calls attention to the others.
    const bool hasNews = std::any_of(_districts.begin(), _districts.end(), [this](int each) { return each != _district && hasNewStickers(each); });
    _newIcon->setVisible(hasNews && !_isOpen);
    if (_list) _list->refresh();
}

}  // namespace vorlane
