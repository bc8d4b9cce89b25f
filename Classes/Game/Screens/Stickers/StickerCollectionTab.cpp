/*
 * A stack of grounds, label, arrow, lock and icons, of which the state of the tab shows some.
 * setCase gives the tab its id and may do so again later, so one tab serves different cases in
 * turn. The id decides most of the rest: below kPreviousDistrict it is a case, which may be open
 * or shut, and from there on the tab leads elsewhere. Taps are passed to the bar, which acts on
 * them.
 */
#include "Screens/Stickers/StickerCollectionTab.h"

#include "Case/CurrentCity.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Screens/Stickers/StickerCollectionTabBar.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// The part of 4 by 4 at (30, 7) is stretched, while the corners around it keep their size.
const CCRect kInsets{30, 7, 4, 4};
constexpr ccColor3B kDark{40, 26, 10}, kPale{120, 100, 70};
constexpr float kGroundX = -10, kIconY = 30;

CCScale9Sprite* createGround(const char* frame) {
    CCScale9Sprite* ground = CCScale9Sprite::createWithSpriteFrameName(frame, kInsets);
    ground->setScale(2);
    ground->setPositionX(kGroundX);
    return ground;
}

template <class Base>
ShaderGrey<Base>* greyed(ShaderGrey<Base>* node) {
    // The pool takes over the reference from new, so the node has to be added to a parent before
    // the pool is drained.
    node->autorelease();
    node->setShaderProgram(getShaderGrey());
    return node;
}

}  // namespace

StickerCollectionTab* StickerCollectionTab::create(StickerCollectionTabBar* bar) {
    auto* tab = autoreleased(new StickerCollectionTab(bar));
    tab->_build();
    return tab;
}

void StickerCollectionTab::_build() {
    _button = ControlButton::createWithFrame("stickers_book_tab_off", this, &StickerCollectionTab::_onTapped, kInsets);
    _button->setClickSound("");
    _button->setScale(2);
    _button->setPositionX(kGroundX);
    addChild(_button);
    _selectedGround = createGround("stickers_book_tab_on");
    _selectedGround->setVisible(false);
    addChild(_selectedGround);
    auto* grey = greyed(new ShaderGrey<CCScale9Sprite>);
    grey->initWithSpriteFrameName("stickers_book_tab_off", kInsets);
    grey->setGreyContrast(0.875f);
    grey->setScale(2);
    grey->setPositionX(kGroundX);
    addChild(_greyGround = grey);

    _label = Textfield::create("XXXX", TextStyle(42), TextStroke::none);
    // There may be no label, so each later use checks for it.
    if (_label) addChild(_label);
    _arrow = CCSprite::createWithSpriteFrameName("stickers_book_tab_arrow");
    _arrow->setScale(0.8f);
    _arrow->setPositionY(2);
    addChild(_arrow);
    _lock = greyed(new ShaderGrey<CCSprite>);
    _lock->initWithSpriteFrameName("stickers_book_tab_lock");
    _lock->setScale(1.3f);
    addChild(_lock);
    _newIcon = CCSprite::createWithSpriteFrameName("stickers_book_new_ico");
    _completeIcon = CCSprite::createWithSpriteFrameName("stickers_book_complete_ico");
    for (CCSprite* icon : {_newIcon, _completeIcon}) {
        icon->setPositionY(kIconY);
        icon->setVisible(false);
        addChild(icon);
    }
    pulseForeverWithDelay(_newIcon, 0.9f, 1, 0.3f, 0.3f, 0.6f);
    // The tab stays hidden until setCase gives it an id.
    setInUse(false);
}

// --- what it is for

bool StickerCollectionTab::isOpen() const { return !isCaseTab() || StickerCollection::getInstance()->isCaseUnlockingCollection(_id); }

void StickerCollectionTab::setInUse(bool inUse) {
    _inUse = inUse;
    setVisible(inUse);
}

void StickerCollectionTab::setCase(int id, bool reachable) {
    _reachable = reachable;
    setInUse(true);
    // Has to come before the rest, as the sizes, the label, the icons and the lock all depend on
    // the id.
    _id = id;
    const float height = isCaseTab() ? 46 : 36;
    _button->setPreferredSize({113, height});
    _greyGround->setPreferredSize({113, height});
    _selectedGround->setPreferredSize({123, height});
    _writeLabel();
    setSelected(false);
    _refreshLock();
}

void StickerCollectionTab::_writeLabel() {
    if (!_label) return;
    // In the order of Special, because the id picks the entry: for the next district 66668 - 66667
    // = 1.
    const char* const special[] = {"CollectionAlbumCaseMenuPrevious", "CollectionAlbumCaseMenuNext", "CollectionAlbumCaseMenuAbout"};
    // From city 2 on, the hundreds of the city are taken off: case 305 of city 3 is written as 5.
    const int city = CurrentCity::getCityIdOfCase(_id);
    _label->setString(isCaseTab() ? TextManager::getTextWithArgs("CollectionAlbumCaseMenuCase", {std::to_string(city < 2 ? _id : _id - city * 100)})
                                  : TextManager::getText(special[_id - kPreviousDistrict]));
    _label->fitInto({isCaseTab() ? 160.0f : 130.0f, 80}, isCaseTab() ? 1 : 0.8f);
}

void StickerCollectionTab::setSelected(bool selected) {
    _isSelected = selected;
    // The button and the selected ground take turns, so one of them is always visible.
    _button->setVisible(!selected);
    _selectedGround->setVisible(selected);
    _placeLabel();
    _refreshIcons(false);
}

void StickerCollectionTab::_placeLabel() {
    const bool pointsOn = _id == kNextDistrict;
    _arrow->setVisible(!isCaseTab());
    _arrow->setFlipX(pointsOn);
    _arrow->setPositionX(pointsOn ? 74 : -86);
    if (!_label) return;
    _label->setColor(isCaseTab() && !_isSelected ? kPale : kDark);
    // The label of a case moves from -6 to 8 when selected. That of the next district goes left to
    // -12, since its arrow stands on the right; the other two have theirs on the left.
    _label->setPosition(isCaseTab() ? (_isSelected ? 8 : -6) : pointsOn ? -12 : 8, 2);
}

// --- how it looks

void StickerCollectionTab::_refreshLock() {
    // There are three states. An open tab shows its label; a shut one within reach shows a plain
    // lock and can still be tapped; a shut one out of reach gets the grey ground and lock, and its
    // button is blocked.
    const bool isShut = !isOpen();
    _lock->setVisible(isShut);
    _lock->setGreyContrast(1);
    _lock->setShaderProgram(_reachable ? CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture) : getShaderGrey());
    _greyGround->setVisible(isShut && !_reachable);
    if (_label) _label->setVisible(!isShut);
    _button->setInteractionBlocked(isShut && !_reachable);
}

void StickerCollectionTab::setInteractionBlocked(bool blocked) {
    _button->setInteractionBlocked(blocked);
    // The lock has the last word, so a shut tab out of reach stays blocked when the block is
    // lifted.
    if (!blocked) _refreshLock();
}

void StickerCollectionTab::refreshNewIcon() {
    if (_inUse) _refreshIcons(true);
}

void StickerCollectionTab::_refreshIcons(bool fade) {
    const bool hasNew = isCaseTab() && Player::getInstance()->hasNewStickersInCase(_id);
    // Both icons share one place, so a case with new stickers doesn't show as complete as well.
    const bool isComplete = isCaseTab() && !hasNew && StickerCollection::getInstance()->isCaseComplete(_id);
    const float x = _isSelected ? 92 : 80;
    const auto show = [=](CCSprite* icon, bool shown) {
        icon->setPositionX(x);
        if (shown) {
            icon->setVisible(true);
            // An earlier fade may have left the icon at 0.
            icon->setOpacity(255);
        } else if (fade && icon->isVisible()) {
            icon->runAction(CCSequence::create(CCFadeTo::create(0.1f, 0), CCHide::create()));
        } else {
            icon->setVisible(false);
        }
    };
    show(_newIcon, hasNew);
    show(_completeIcon, isComplete);
}

void StickerCollectionTab::_onTapped() {
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_book_tabs"));
    _bar->onTabTapped(this);
}

}  // namespace vorlane
