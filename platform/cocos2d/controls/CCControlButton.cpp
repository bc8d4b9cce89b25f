/*
 * Draws a button from one sprite for each state and turns touches into control events. Touch
 * handlers change the highlight, which changes the state in CCControl and comes back through
 * needsLayout(), where one sprite is shown and the rest are hidden. A touch has to be claimed in
 * ccTouchBegan, which sets pushed, before moves are reported. The highlight doubles as the memory
 * of whether the finger was last inside.
 */
#include "cocos2d/controls/CCControlButton.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/textures/CCSpriteFrame.h"

namespace cocos2d {

namespace {

CCScale9Sprite* createPlainBox() {
    const ccColor4B grey{128, 128, 128, 255};
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(&grey, kCCPixelFormatRGBA8888, 1, 1, CCSize(1, 1));
    // One grey pixel, which the layout stretches to the button's size.
    return CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame::createWithTexture(texture, CCRect(0, 0, 1, 1)));
}

}  // namespace

CCControlButton::CCControlButton() = default;

CCControlButton::~CCControlButton() = default;

bool CCControlButton::initWithBackgroundSprite(CCScale9Sprite* normal) {
    CCAssert(normal, "A button needs a sprite for its normal state");
    setBackgroundSpriteForState(normal ? normal : createPlainBox(), CCControlStateNormal);
    return true;
}

void CCControlButton::setBackgroundSpriteForState(CCScale9Sprite* sprite, int forState) {
    // Holds the old sprite while it leaves both the children and the map. The lookup adds an empty
    // entry for a new state, which is why loops over the map test for null.
    const RefPtr<CCScale9Sprite> old = _backgrounds[forState];
    if (old == sprite) return;
    if (old) removeChild(old);
    _backgrounds[forState] = sprite;
    if (sprite) {
        addChild(sprite, 0);
        // setOpacity reaches only the sprites present at the time, so a later one has to catch up.
        sprite->setOpacity(getOpacity());
        _raiseContent();
    }
    needsLayout();
}

// Whatever lies on the button stays above a sprite that comes later.
void CCControlButton::_raiseContent() {
    // Walks a copy, because reorderChild works on the list of children itself.
    const RefPtr<CCArray> children = CCArray::createWithArray(getChildren());
    for (CCNode* child : children->as<CCNode>()) {
        const auto isChild = [&](const auto& background) { return background.second == child; };
        if (std::none_of(_backgrounds.begin(), _backgrounds.end(), isChild)) reorderChild(child, child->getZOrder());
    }
}

CCScale9Sprite* CCControlButton::getBackgroundSpriteForState(int wanted) const {
    const auto found = _backgrounds.find(wanted);
    return found == _backgrounds.end() ? nullptr : found->second.get();
}

void CCControlButton::setPreferredSize(const CCSize& size) {
    _preferredSize = size;
    needsLayout();
}

void CCControlButton::setOpacity(GLubyte opacity) {
    CCControl::setOpacity(opacity);
    for (const auto& [forState, sprite] : _backgrounds) {
        if (sprite) sprite->setOpacity(opacity);
    }
}

// The children take part in the fading of a panel around the button, but not a second time in its own.
void CCControlButton::updateDisplayedOpacity(GLubyte parentOpacity) {
    CCControl::updateDisplayedOpacity(parentOpacity);
    // Without cascading, children get the parent's opacity alone. With a parent at 128 and a
    // button at 100, a label is handed 128, and the 100 reaches the sprites through setOpacity
    // only.
    if (isCascadeOpacityEnabled()) return;
    for (CCObject* child : *getChildren()) {
        if (auto* colored = dynamic_cast<CCRGBAProtocol*>(child)) colored->updateDisplayedOpacity(parentOpacity);
    }
}

GLubyte CCControlButton::getOpacityForChildren() const { return isCascadeOpacityEnabled() ? CCControl::getOpacityForChildren() : getParentOpacity(); }

void CCControlButton::needsLayout() {
    CCScale9Sprite* shown = getBackgroundSpriteForState(getShownState());
    // A state without a sprite of its own falls back to the normal one.
    if (!shown) shown = getBackgroundSpriteForState(CCControlStateNormal);
    for (const auto& [forState, sprite] : _backgrounds) {
        if (sprite) sprite->setVisible(sprite == shown);
    }
    if (!shown) return;
    // A preferred size of zero stands for none, and the sprite's original size is used. The button
    // takes the size too, so the area that answers touches follows the sprite shown.
    const CCSize size = _preferredSize == CCSizeZero ? shown->getOriginalSize() : _preferredSize;
    shown->setPreferredSize(size);
    shown->setPosition(size.width / 2, size.height / 2);
    setContentSize(size);
}

bool CCControlButton::_isInside(CCTouch* touch) const {
    // The bounding box is in the parent's space, so the touch is converted to that space, not the
    // button's. Without a parent nothing is inside.
    return getParent() && boundingBox().containsPoint(getParent()->convertTouchToNodeSpace(touch));
}

bool CCControlButton::_isVisibleOnScreen() const {
    // A hidden ancestor hides the button though its own flag is still set, so the whole chain is
    // asked.
    for (const CCNode* node = this; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

bool CCControlButton::ccTouchBegan(CCTouch* touch, CCEvent*) {
    if (!isEnabled() || !_isInside(touch) || !_isVisibleOnScreen()) return false;
    pushed = true;
    // Set before the event goes out, so that targets already see the button highlighted.
    setHighlighted(true);
    sendActionsForControlEvents(CCControlEventTouchDown);
    return true;
}

void CCControlButton::ccTouchMoved(CCTouch* touch, CCEvent*) {
    const bool wasInside = isHighlighted();
    // A button disabled or selected during the touch loses its highlight and reports no more
    // drags.
    if (!isEnabled() || !pushed || isSelected()) {
        if (wasInside) setHighlighted(false);
        return;
    }
    const bool inside = _isInside(touch);
    if (inside != wasInside) setHighlighted(inside);
    // From outside to inside gives DragEnter, then DragInside for each further move; leaving gives
    // DragExit once, then DragOutside. The old value was read before setHighlighted replaced it.
    if (inside) sendActionsForControlEvents(wasInside ? CCControlEventTouchDragInside : CCControlEventTouchDragEnter);
    else sendActionsForControlEvents(wasInside ? CCControlEventTouchDragExit : CCControlEventTouchDragOutside);
}

void CCControlButton::ccTouchEnded(CCTouch* touch, CCEvent*) {
    pushed = false;
    if (isHighlighted()) setHighlighted(false);
    if (!isEnabled()) return;
    // Tests the position afresh, since the highlight has just been cleared.
    sendActionsForControlEvents(_isInside(touch) ? CCControlEventTouchUpInside : CCControlEventTouchUpOutside);
}

void CCControlButton::ccTouchCancelled(CCTouch*, CCEvent*) {
    pushed = false;
    if (isHighlighted()) setHighlighted(false);
    // Sent even when disabled, unlike the events of an ended touch, so targets can undo what
    // TouchDown began.
    sendActionsForControlEvents(CCControlEventTouchCancel);
}

}  // namespace cocos2d
