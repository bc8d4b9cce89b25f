/*
 * Puts a dark layer and buttons into the director's overlay and handles their touches itself.
 * While it is on stage it is a touch handler that claims each touch, so nothing behind it gets
 * one. One finger counts at a time: its button is remembered when it goes down, shown as held
 * while the finger is over it, and called if the finger is lifted there.
 */
#include "system/Cover.h"

#include <climits>

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/touches/CCTouchDispatcher.h"
#include "system/BoxPainting.h"
#include "system/Label.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr int kPriority = INT_MIN;  // as a touch handler: before all others
constexpr int kAboveTextEntry = 1;  // among the children of the overlay

struct ButtonLook {
    ccColor4B top, bottom, lip;
};
// Indexed by ButtonColor, so the order must match that of the enum.
constexpr ButtonLook kLooks[] = {
    {{150, 220, 98, 255}, {85, 168, 52, 255}, {45, 102, 28, 255}},
    {{120, 200, 250, 255}, {48, 130, 208, 255}, {26, 78, 128, 255}},
};
constexpr ccColor4B kOutline{11, 28, 46, 255}, kGloss{255, 255, 255, 72};
constexpr float kLine = 5, kLip = 10;
const LabelStyle kButtonText{74, ccWHITE, 10};

// Four boxes, from the back to the front. At 560 by 150 the outline leaves 550 by 140 for the lip,
// the face covers all of that but the lowest 10, and the gloss takes 52 of the face's 130.
CCSprite* paintButton(const CCSize& size, const ButtonLook& look) {
    const float radius = size.height / 3;
    const CCRect all(0, 0, size.width, size.height);
    const CCRect inside(kLine, kLine, size.width - 2 * kLine, size.height - 2 * kLine);
    const CCRect face(inside.origin, CCSize(inside.size.width, inside.size.height - kLip));
    const CCRect gloss(face.origin + CCPoint(kLine, kLine), CCSize(face.size.width - 2 * kLine, face.size.height * 0.4f));
    BoxPainting painting(size);
    painting.add(all, radius, kOutline, kOutline);
    painting.add(inside, radius - kLine, look.lip, look.lip);
    painting.add(face, radius - kLine, look.top, look.bottom);
    painting.add(gloss, radius - 2 * kLine, kGloss, kGloss);
    return painting.createSprite();
}

}  // namespace

Cover::Cover(float darkness) { addChild(CCLayerColor::create({0, 0, 0, static_cast<GLubyte>(darkness * 255)})); }

void Cover::show() { CCDirector::sharedDirector()->getOverlay()->addChild(this, kAboveTextEntry); }

Cover* Cover::getShown() {
    for (CCNode* node : CCDirector::sharedDirector()->getOverlay()->getChildren()->as<CCNode>()) {
        if (auto* cover = dynamic_cast<Cover*>(node)) return cover;
    }
    return nullptr;
}

void Cover::onEnter() {
    CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, kPriority, true);
    CCNode::onEnter();
}

void Cover::onExit() {
    CCNode::onExit();
    CCDirector::sharedDirector()->getTouchDispatcher()->removeDelegate(this);
}

// The same half height that addButton keeps free beside the text: at a height of 150, a text of
// 485 just fits into 560.
float Cover::measureButton(const std::string& text, float height) { return Label::create(text, kButtonText)->getSize().width + height / 2; }

void Cover::addButton(const std::string& text, const CCRect& box, ButtonColor color, std::function<void()> onTap) {
    CCNode* node = CCNode::create();
    node->setContentSize(box.size);
    // _press scales the node, which has to shrink towards its middle.
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(box.getMidX(), box.getMidY());
    addChild(node);

    CCSprite* face = paintButton(box.size, kLooks[static_cast<int>(color)]);
    face->setPosition(box.size.width / 2, box.size.height / 2);
    node->addChild(face);

    Label* label = Label::create(text, kButtonText);
    // The face sits above the lip, so its middle is 5 higher than that of the button.
    label->setPosition(box.size.width / 2, (box.size.height + kLip) / 2);
    label->fitInto(box.size.width - box.size.height / 2);
    node->addChild(label);
    // _pressed points into this vector, which may move its elements as it grows: add all buttons
    // before a finger can go down.
    _buttons.push_back({node, std::move(onTap)});
}

bool Cover::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (!_finger) {
        _finger = touch;
        // With null here the touch is still taken but presses nothing, even if it slides onto a
        // button later.
        _pressed = isNewTo(touch, _buttons.size() > 1) ? nullptr : _buttonAt(touch);
        _press(_pressed);
    }
    // Further fingers are claimed too, or they would reach the game.
    return true;
}

void Cover::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    // Sliding off the button lets it go, and coming back holds it down again.
    if (touch == _finger) _press(_buttonAt(touch) == _pressed ? _pressed : nullptr);
}

void Cover::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    if (touch != _finger) return;
    const Button* button = _buttonAt(touch) == _pressed ? _pressed : nullptr;
    // The finger is forgotten before the callback runs, as that may remove this cover or show
    // another. Nothing here is used after onTap.
    ccTouchCancelled(touch, event);
    if (!button) return;
    CCClickSeries::shared().dropRepeats();
    CCClickSeries::shared().changeStage();
    button->onTap();
}

void Cover::ccTouchCancelled(CCTouch* touch, CCEvent* event) {
    if (touch != _finger) return;
    _press(nullptr);
    _finger = nullptr;
}

const Cover::Button* Cover::_buttonAt(CCTouch* touch) const {
    for (const Button& button : _buttons) {
        if (button.node->boundingBox().containsPoint(convertTouchToNodeSpace(touch))) return &button;
    }
    return nullptr;
}

// Shows this one as held down and all others as free.
void Cover::_press(const Button* button) {
    for (const Button& other : _buttons) other.node->setScale(&other == button ? 0.95f : 1);
}

}  // namespace os
