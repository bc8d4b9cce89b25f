/*
 * Builds the column once, for the sign-in state found at that moment, and does not switch by
 * itself when that state changes. A signed-in player gets the message button, perhaps the gift
 * button, and a badge that follows the MessageCenter, with which the column registers until its
 * destructor. Others get a single button with a speech bubble. Each button opens a popup through
 * _open.
 */
#include "Screens/Map/MapFriendsColumn.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/MessageCenterPopup.h"
#include "Screens/Map/mapBadge.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFirstY = 220, kStep = 185, kX = 100;

}  // namespace

// The delegate is stored before _build, and the buttons are placed relative to the column, whose
// origin is the middle of the top button.
MapFriendsColumn* MapFriendsColumn::create(PopupDelegate* popupDelegate) {
    auto* column = autoreleased(new MapFriendsColumn);
    column->_popupDelegate = popupDelegate;
    column->setPosition(platform::getSafeAreaInsets().left + kX, getWindowSize().height / 2 + kFirstY);
    column->_build();
    return column;
}

// Once registered, the column is called by the MessageCenter, so it has to sign off before it is
// gone.
MapFriendsColumn::~MapFriendsColumn() { MessageCenter::getInstance()->removeDelegate(this); }

void MapFriendsColumn::_build() {
    if (Player::getInstance()->isFacebookConnected()) {
        // The message button has to be added first, since the badge is put on _buttons.front().
        _addButton("map_btn_messagecenter", &MapFriendsColumn::_onMessages);
        if (Player::hasTeammates()) _addButton("map_btn_freegift", &MapFriendsColumn::_onGifts);
        // Registered before refresh, so that a change it brings is not missed. The direct call
        // after it shows the count that is known already.
        MessageCenter::getInstance()->addDelegate(this);
        MessageCenter::getInstance()->refresh();
        onPendingCountChanged();
    } else {
        _addBubble(_addButton("map_btn_facebook", &MapFriendsColumn::_onLogin), "VR_ConnectToFacebookButtonBubble");
    }
}

ControlButton* MapFriendsColumn::_addButton(const char* frame, CCControlSelector action) {
    ControlButton* button = ControlButton::createWithFrame(frame, this, action);
    button->setPressZoom(true);
    // The place follows from the number of buttons so far: 0 for the first, -185 for the second.
    // The button must therefore be pushed into the list after this line.
    button->setPositionY(-kStep * static_cast<float>(_buttons.size()));
    addChild(button);
    _buttons.push_back(button);
    return button;
}

// Beside the button, and nods now and then.
void MapFriendsColumn::_addBubble(ControlButton* button, const std::string& textKey) {
    CCScale9Sprite* bubble = AssetManager::getInstance()->createScale9WithInsets("map_btn_messagecenter_txt_bg", {36, 36, 2, 1});
    TextStyle style(0, 36);
    style.color = ccBLACK;
    Textfield* text = Textfield::create(TextManager::getText(textKey), style, TextStroke(0));
    if (!bubble || !text) return;
    // The bubble grows with the translated text and leaves 25 on each side: a text 300 wide gives
    // a bubble of 350, with the text centred at 175. The left anchor keeps its near edge in place.
    const CCSize size(text->boundingBox().size.width + 50, 76);
    bubble->setPreferredSize(size);
    bubble->setAnchorPoint({0, 0.5f});
    bubble->setPosition(70, button->getPositionY() + 60);
    text->setPosition(size.width / 2, size.height / 2);
    bubble->addChild(text);
    // One round takes 8 + 0.1 + 0.2 + 0.1 = 8.4 seconds. The angles are absolute and end at 0, so
    // the tilt does not build up.
    bubble->runAction(CCRepeatForever::create(
        CCSequence::create(CCDelayTime::create(8), CCRotateTo::create(0.1f, 4), CCRotateTo::create(0.2f, -4), CCRotateTo::create(0.1f, 0))));
    addChild(bubble);
}

// The old badge is removed first, or they would pile up on the button. This needs at least one
// button, which holds because _build registers the column after adding the message button.
void MapFriendsColumn::onPendingCountChanged() {
    if (_badge) _badge->removeFromParent();
    _badge = addMapBadge(_buttons.front(), MessageCenter::getInstance()->getPendingCount());
}

// Subtracting the position gives the column's own space only while its parent lies unscaled at the
// world's origin and the column itself is not scaled or turned. The bubble does not count as part
// of the column.
bool MapFriendsColumn::containsPoint(const CCPoint& world) const {
    const CCPoint local = world - getPosition();
    return std::any_of(_buttons.begin(), _buttons.end(), [&](ControlButton* button) { return button->boundingBox().containsPoint(local); });
}

void MapFriendsColumn::setInteractionBlocked(bool blocked) {
    for (ControlButton* button : _buttons) button->setInteractionBlocked(blocked);
}

// --- buttons

void MapFriendsColumn::_open(Popup* popup) {
    popup->setDelegate(_popupDelegate);
    popup->enqueue(Popup::kLast);
}

void MapFriendsColumn::_onMessages(CCObject*, unsigned) {
    // The count is read anew at the tap. With nothing waiting, the player is offered to ask
    // friends instead of seeing an empty list.
    if (MessageCenter::getInstance()->getPendingCount() > 0) _open(MessageCenterPopup::create());
    else _open(InviteFriendsPopup::create(InviteFriendsPopup::AskForEnergy, "MapScreen"));
}

void MapFriendsColumn::_onGifts(CCObject*, unsigned) { _open(InviteFriendsPopup::create(InviteFriendsPopup::FreeGifts, "MapScreen")); }
void MapFriendsColumn::_onLogin(CCObject*, unsigned) { _open(InviteFriendsPopup::create(InviteFriendsPopup::AskForEnergy, "MapScreen")); }

}  // namespace vorlane
