/*
 * Supplies the parts from which the counters of the top bar are put together. Most are anchored at
 * their upper left corner and placed from the counter's origin, so negative y leads down. A
 * rebuild starts with removeParts, and addBox has to precede whatever uses boxPlace, such as
 * addBar. The frame button takes the touches for the whole counter, while the buy button merely
 * lights up along with it.
 */
#include "TopBar/UITopBarCounter.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kTouchPriority = -4;
constexpr CCPoint kUpperLeft{0, 1};
constexpr float kBelowBar = 12;  // how much of the frame hangs over what belongs to the screen

}  // namespace

CCPoint UITopBarCounter::getIconPosition() const {
    if (!icon) return CCPointZero;
    // The box is in the counter's coordinates, whatever the icon's anchor or scale, so it is the
    // counter that converts its middle.
    const CCRect box = icon->boundingBox();
    return convertToWorldSpace(CCPoint(box.getMidX(), box.getMidY()));
}

void UITopBarCounter::setInteractionBlocked(bool blocked) {
    for (ControlButton* button : {frameButton, buyButton}) {
        // Either button may be missing, before building or in a counter without a buy button.
        if (button) button->setInteractionBlocked(blocked);
    }
}

// --- parts

void UITopBarCounter::removeParts() {
    // The children are gone after this, so the pointers must be cleared: showValue would otherwise
    // remove a text that no longer exists. boxPlace keeps its old value until the next addBox.
    removeAllChildren();
    icon = nullptr;
    valueText = nullptr;
    frameButton = buyButton = nullptr;
}

CCSprite* UITopBarCounter::addSprite(const std::string& frame, const CCPoint& upperLeft, float width) {
    CCSprite* sprite = createSprite(frame);
    sprite->setAnchorPoint(kUpperLeft);
    sprite->setPosition(upperLeft);
    const float ownWidth = sprite->getContentSize().width;
    // Stretches in width only, and to the right because of the anchor: a frame 40 wide asked to be
    // 120 gets a scale of 3. A width of 0 keeps its own.
    if (width > 0 && ownWidth > 0) sprite->setScaleX(width / ownWidth);
    addChild(sprite);
    return sprite;
}

CCScale9Sprite* UITopBarCounter::createPart(const std::string& frame, const CCRect& capInsets, float width) {
    CCScale9Sprite* part = createPanel(frame, CCSizeZero, capInsets);
    part->setAnchorPoint(kUpperLeft);
    // Only the width is free; the height stays that of the art.
    part->setPreferredSize(CCSize(width, part->getOriginalSize().height));
    return part;
}

CCScale9Sprite* UITopBarCounter::addBox(const std::string& frame, float counterWidth, float width) {
    CCScale9Sprite* box = createPart(frame, kWideInsets, width);
    // Leaves 9 to the right of the box: a counter 236 wide with a box of 128 puts it at x 99. Kept
    // for the parts that are placed relative to the box.
    boxPlace = CCPoint(counterWidth - width - 9, -19);
    box->setPosition(boxPlace);
    addChild(box);
    return box;
}

void UITopBarCounter::addBar(CCScale9Sprite* bar, float start, float length) {
    const float height = bar->getContentSize().height;
    QBDrawNode* window = QBDrawNode::create();
    // The bar shows only inside this window, which stays put when the bar is moved. In height it
    // has 5 to spare at each end: for a bar 30 high it reaches from -35 to 5, so only the sides
    // cut anything off.
    window->drawRect(CCRect(start, -5 - height, length, height + 10), {0, 0, 0, 1});
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->setPosition(boxPlace + CCPoint(5, -6));
    clip->addChild(bar);
    addChild(clip);
}

void UITopBarCounter::addIcon(const std::string& frame, const CCPoint& upperLeft) { icon = addSprite(frame, upperLeft); }

void UITopBarCounter::showValue(const std::string& text, const ccColor3B& color, const CCPoint& rightEnd) {
    if (valueText) valueText->removeFromParent();
    valueText = Textfield::create(text, TextStyle(43.2f, color), {4, {11, 28, 46}, {}, 255});
    if (!valueText) return;
    // Anchored at the right end, so that longer numbers grow to the left, away from what stands
    // beside them.
    valueText->setAnchorPoint(CCPoint(1, 0.5f));
    valueText->setPosition(rightEnd);
    addChild(valueText);
}

// --- as a button

void UITopBarCounter::addFrameButton(float width, CCObject* target, CCControlSelector selector, float touchMargin) {
    const std::string frame = "BevelBackground.png";
    // The same art for both states: a press is shown by the buy button instead.
    frameButton = ControlButton::create(frame, frame, target, selector, kFrameInsets);
    frameButton->addTargetWithActionForControlEvents(this, &UITopBarCounter::_onFramePressed, CCControlEventTouchDown);
    // Every way in which a touch can leave or end is listed, since a missing one would leave the
    // buy button lit.
    frameButton->addTargetWithActionForControlEvents(
        this, &UITopBarCounter::_onFrameLeft,
        CCControlEventTouchDragOutside | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    frameButton->setPreferredSize(CCSize(width, frameButton->getContentSize().height));
    frameButton->setAnchorPoint(kUpperLeft);
    frameButton->setTouchPriority(kTouchPriority);
    frameButton->setTouchAreas({-touchMargin, kBelowBar, 2 * touchMargin, -kBelowBar}, {-50, -50, 100, 100});
    addChild(frameButton);
}

ControlButton* UITopBarCounter::createBuyButton(const std::string& normalFrame, const std::string& highlightedFrame) {
    // Without target and touch, so that a tap on it reaches the frame button below. It is not
    // added yet, because callers need its size to place it.
    ControlButton* button = ControlButton::create(normalFrame, highlightedFrame, nullptr, nullptr);
    button->setAnchorPoint(kUpperLeft);
    button->setTouchEnabled(false);
    return button;
}

void UITopBarCounter::addBuyButton(ControlButton* button, const CCPoint& upperLeft) {
    buyButton = button;
    button->setPosition(upperLeft);
    addChild(button);
}

void UITopBarCounter::_onFramePressed() {
    if (buyButton) buyButton->setHighlighted(true);
}

void UITopBarCounter::_onFrameLeft() {
    if (buyButton) buyButton->setHighlighted(false);
}

}  // namespace vorlane
