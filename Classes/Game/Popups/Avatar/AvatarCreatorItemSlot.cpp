/*
 * Draws one card of the avatar creator's grid and passes its clicks to the popup that owns it.
 * setItem() only notes the id and shows a spinner; the picture comes when the owner calls
 * loadArt(), so the grid can be filled before its pictures are built. A selected card hides its
 * button and shows three marks in its place.
 */
#include "Popups/Avatar/AvatarCreatorItemSlot.h"

#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Avatar/AvatarCreatorPopup.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kContentY = 6;

}  // namespace

AvatarCreatorItemSlot* AvatarCreatorItemSlot::create(AvatarCreatorPopup* owner) { return autoreleased(new AvatarCreatorItemSlot(owner)); }

AvatarCreatorItemSlot::AvatarCreatorItemSlot(AvatarCreatorPopup* owner)
    : _sheet("data/app/ui/popup/avatarcreator/avatarcreator_popup.plist"), _owner(owner) {
    _button = ControlButton::createWithFrame("avatarcreator_item_slot_bg", this, &AvatarCreatorItemSlot::_onClicked);
    _button->setPressBrightness(1.2f);
    _button->setTouchAreaExtension(CCSizeZero, CCSizeZero);
    _button->setTouchPriority(-128);
    _button->setPressZoom(false);
    _button->setScale(2);
    addChild(_button);
    _selectedBackground = _addMark("avatarcreator_item_slot_selected_bg", 2);
    _selectHighlight = _addMark("avatarcreator_item_slot_select_hl", 2);
    _artContainer = addGroup(this, {0, kContentY});
    addChild(_spinner = utils::createWaitSpinner());
    _spinner->setScale(0.5f);
    _spinner->setPositionY(kContentY);
    _spinner->setVisible(false);
    // Its upper right corner ends at (110, 104) whatever the frame's size: a mark 40 wide has its
    // middle at x = 110 - 20 = 90.
    _checkMark = _addMark("avatarcreator_select_check", 1);
    const CCSize size = _checkMark->boundingBox().size;
    _checkMark->setPosition(110 - size.width / 2, 104 - size.height / 2);
}

CCSprite* AvatarCreatorItemSlot::_addMark(const char* frame, float scale) {
    CCSprite* mark = addSprite(this, frame, {0, kContentY});
    mark->setScale(scale);
    mark->setVisible(false);
    return mark;
}

void AvatarCreatorItemSlot::setItem(int id) {
    _itemId = id;
    _artContainer->removeAllChildren();
    _spinner->setVisible(true);
    _artLoaded = false;
}

bool AvatarCreatorItemSlot::loadArt() {
    constexpr float kMargin = 22;
    if (_artLoaded) return false;
    // Set before the picture is asked for, so an item without one counts as done and isn't tried
    // again.
    _artLoaded = true;
    _spinner->setVisible(false);
    _artContainer->removeAllChildren();
    if (CCSprite* art = AvatarManager::getInstance()->getShopItemPicture(_itemId, true)) {
        // The box of the button includes its scale of 2, so the picture is measured against the
        // card as it is seen.
        utils::scaleToHeight(art, _button->boundingBox().size.height - kMargin, true);
        _artContainer->addChild(art);
    }
    return true;
}

void AvatarCreatorItemSlot::setSelected(bool selected) {
    if (_selected == selected) return;
    _selected = selected;
    _button->setVisible(!selected);
    for (CCSprite* mark : {_selectedBackground, _selectHighlight, _checkMark}) mark->setVisible(selected);
}

void AvatarCreatorItemSlot::_onClicked() { _owner->onSlotClicked(this); }

}  // namespace vorlane
