/*
 * Fits a text into a box of fixed width. create() measures it and leaves it as it is, shrinks it
 * slightly, or marks it for scrolling; _build then puts a scrolling text behind a clipping window,
 * and startScrolling runs it to and fro in an endless loop.
 */
#include "Widget/ScrollingTextfieldH.h"

#include <cmath>

#include "Effect/QBDrawNode.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCClippingNode.h"

namespace vorlane {

namespace {

constexpr float kSpeed = 140;       // points a second
constexpr float kSmallest = 0.87f;  // letters that are a little smaller are read more easily than those that move

}  // namespace

ScrollingTextfieldH* ScrollingTextfieldH::create(CCNode* text, int boxWidth, int margin, bool autoStart, float extraHeight) {
    // With a box of 200 and a margin of 10, a text of 230 needs 0.91 and is shrunk, while one of
    // 300 needs 0.7 and scrolls at full size.
    const float needed = (static_cast<float>(boxWidth) + static_cast<float>(margin)) / text->boundingBox().size.width;
    if (needed < 1 && needed >= kSmallest) text->setScale(text->getScale() * needed);
    auto* field = autoreleased(new ScrollingTextfieldH);
    field->_text = text;
    field->_boxWidth = static_cast<float>(boxWidth);
    field->_textWidth = text->boundingBox().size.width;
    field->_scrolls = needed < kSmallest;
    field->_build(extraHeight);
    if (autoStart) field->startScrolling();
    return field;
}

void ScrollingTextfieldH::_build(float extraHeight) {
    const float height = _text->boundingBox().size.height + extraHeight;
    setContentSize(CCSize(_textWidth, height));
    if (!_scrolls) return addChild(_text);
    QBDrawNode* window = QBDrawNode::create();
    window->drawRect(CCRect(-std::floor(_boxWidth / 2), -height / 2, _boxWidth, height), {0, 0, 0, 1});
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->addChild(_text);
    addChild(clip);
    // Shows the beginning, given a text anchored in its middle: 300 in a box of 200 is moved by
    // 50, so both left edges lie at -100.
    _text->setPositionX((_textWidth - _boxWidth) / 2);
}

void ScrollingTextfieldH::startScrolling() {
    if (!_scrolls) return;
    const float way = _textWidth - _boxWidth;
    const CCPoint start(way / 2, 0);
    // Ends an earlier loop, so that calling this twice doesn't leave two of them moving the text.
    _text->stopAllActions();
    _text->setPosition(start);
    if (auto* colored = dynamic_cast<CCRGBAProtocol*>(_text.get())) colored->setOpacity(0);
    // The way back to the start takes place while the text is faded out, so it isn't seen.
    _text->runAction(
        CCRepeatForever::create(CCSequence::create(CCFadeTo::create(0.25f, 255), CCDelayTime::create(1), CCMoveTo::create(way / kSpeed, -start),
                                                   CCDelayTime::create(0.5f), CCFadeTo::create(0.25f, 0), CCMoveTo::create(0.1f, start))));
}

void ScrollingTextfieldH::stopScrolling() { _text->stopAllActions(); }

void ScrollingTextfieldH::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    // While the text scrolls, the loop's next fade overrides this value, as it goes to 255 and 0
    // whatever was set.
    if (auto* colored = dynamic_cast<CCRGBAProtocol*>(_text.get())) colored->setOpacity(opacity);
}

}  // namespace vorlane
