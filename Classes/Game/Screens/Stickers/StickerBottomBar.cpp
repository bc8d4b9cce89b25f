/*
 * Puts together the row of buttons at the foot of the sticker screens and passes a tap on to the
 * delegate as a button number. setUpForScreen picks the buttons by the name of the screen, and
 * _addButton places each one and then centres the row anew. The buttons are kept by number in
 * _buttons, where enabling, blocking, going back and the new mark look them up; a number that was
 * not added is passed over.
 */
#include "Screens/Stickers/StickerBottomBar.h"

#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kStep = 280, kHeight = 162, kSmallestWidth = 414;

// Indexed by the values of Button, so the order here must follow that enum.
constexpr struct {
    const char *frame, *text;
} kLooks[] = {{"stickers_bottombar_ico_store", "CollectionBarShop"},
              {"stickers_bottombar_ico_book", "CollectionBarAlbums"},
              {"stickers_bottombar_ico_map", "CollectionBarMap"}};

}  // namespace

StickerBottomBar* StickerBottomBar::create(StickerBottomBarDelegate* delegate) { return autoreleased(new StickerBottomBar(delegate)); }

StickerBottomBar::StickerBottomBar(StickerBottomBarDelegate* delegate)
    : _sheet(StickerCollection::getArt("stickers_bottombar.plist")), _delegate(delegate) {
    _background = CCScale9Sprite::createWithSpriteFrameName("stickers_bottombar_bg", CCRect(74, 42, 268, 120));
    _background->setAnchorPoint({0.5f, 0});
    _background->setPreferredSize({kSmallestWidth, kHeight});
    addChild(_background);
    _row = addGroup(this);
}

void StickerBottomBar::setUpForScreen(const std::string& layerName) {
    const bool isAlbum = layerName == "StickerCollectionScreen", isShelf = layerName == "StickerBookshelfScreen";
    // Buttons stand from left to right in the order they are added. A name other than these two
    // gets no buttons.
    if (isShelf || (isAlbum && StickerCollection::getInstance()->hasSeveralCitiesUnlocked())) _addButton(kBookshelf);
    if (!isAlbum && !isShelf) return;
    _addButton(kStore);
    _addButton(kMap);
}

void StickerBottomBar::_addButton(Button button) {
    // The count is read before the new button goes into the map, so three buttons get 0, 280 and
    // 560.
    const float x = kStep * static_cast<float>(_buttons.size());
    constexpr float kIconY = 128, kTextY = 34;
    ControlButton* control = ControlButton::createWithFrame(kLooks[button].frame, this, &StickerBottomBar::_onButton);
    control->setPressZoom(true);
    control->setPosition(x, kIconY);
    control->setTag(button);
    _row->addChild(control);
    _buttons[button] = control;
    addLabel(_row, TextManager::getText(kLooks[button].text), TextStyle(44), TextStroke(4), {x, kTextY}, {kStep - 20, 60});
    if (button == kStore) {
        addSparkles(_row, StickerCollection::getArt("stickers_bottombar"), "stickers_bottombar_particle", control->getPosition(), 80, 70, 0.6f);
    }
    const auto count = static_cast<float>(_buttons.size());
    // With three buttons the row moves to -280, which puts the middle one at 0, and the background
    // becomes 840 wide. A single button keeps the smallest width.
    _row->setPositionX(-(count - 1) * kStep / 2);
    _background->setPreferredSize({count < 2 ? kSmallestWidth : count * kStep, kHeight});
}

void StickerBottomBar::_onButton(CCObject* sender, unsigned event) { _delegate->onBottomBarButton(static_cast<CCNode*>(sender)->getTag()); }

void StickerBottomBar::setButtonEnabled(int button, bool enabled) {
    const auto found = _buttons.find(button);
    if (found != _buttons.end()) found->second->setEnabled(enabled);
}

void StickerBottomBar::setInteractionBlocked(bool blocked) {
    for (const auto& button : _buttons) button.second->setInteractionBlocked(blocked);
}

// On the shelf its own button is there, but off.
void StickerBottomBar::goBack() {
    // The first of the two that is there and enabled is tapped, so a shelf button that is switched
    // off lets the map have its turn.
    for (const int way : {kBookshelf, kMap}) {
        const auto found = _buttons.find(way);
        if (found != _buttons.end() && found->second->isEnabled()) return found->second->tap();
    }
}

void StickerBottomBar::showNewMark() {
    const auto found = _buttons.find(kBookshelf);
    CCSprite* mark = found == _buttons.end() ? nullptr : CCSprite::createWithSpriteFrameName("stickers_bottombar_new_ico");
    if (!mark) return;
    // The mark is a child of the row, like the button, so it shares its coordinates and moves
    // along when the row is centred again.
    mark->setPosition(found->second->getPosition() + CCPoint(70, 70));
    _row->addChild(mark, 1);
    pulseForeverWithDelay(mark, 1, 1.1f, 0.3f, 0.3f, 0.6f);
}

}  // namespace vorlane
