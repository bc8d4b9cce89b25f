/*
 * Blends a node's opacity or colour from a start value to an end value. Starting reads the present
 * value from the node, the two fixed fades then overwrite it, and update() blends by t. Copies
 * carry the settings only and find their own start when they begin.
 */
#include "cocos2d/actions/CCColorActions.h"

#include "cocos2d/nodes/CCNodeRGBA.h"

namespace cocos2d {

namespace {

CCRGBAProtocol* colored(CCNode* node) { return dynamic_cast<CCRGBAProtocol*>(node); }

// The fraction is cut off: 0 to 255 at t 0.5 is 127.5 and gives 127. The limits come before the
// cast, because converting a float outside the byte's range is undefined; 200 to 250 at t 1.2 is
// 260 and gives 255.
GLubyte between(GLubyte start, GLubyte end, float t) {
    const float value = static_cast<float>(start) + static_cast<float>(end - start) * t;
    return static_cast<GLubyte>(value <= 0 ? 0 : value >= 255 ? 255 : value);  // an easing may go beyond both ends
}

}  // namespace

CCFadeTo* CCFadeTo::create(float duration, GLubyte opacity) {
    auto* action = autoreleased(new CCFadeTo);
    action->initWithDuration(duration);
    action->end = opacity;
    return action;
}

CCObject* CCFadeTo::copyWithZone() const { return asCopy(create(duration, end)); }

void CCFadeTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    if (CCRGBAProtocol* node = colored(target)) start = node->getOpacity();
}

void CCFadeTo::update(float t) {
    if (CCRGBAProtocol* node = colored(getTarget())) node->setOpacity(between(start, end, t));
}

CCFadeIn* CCFadeIn::create(float duration) {
    auto* action = autoreleased(new CCFadeIn);
    action->initWithDuration(duration);
    action->end = 255;
    return action;
}

// Needs its own version: the one of CCFadeTo would make a plain CCFadeTo, which begins at the
// node's present opacity.
CCObject* CCFadeIn::copyWithZone() const { return asCopy(create(duration)); }

void CCFadeIn::startWithTarget(CCNode* target) {
    CCFadeTo::startWithTarget(target);
    // Must come after the base call, which sets start from the node.
    start = 0;
}

CCFadeOut* CCFadeOut::create(float duration) {
    auto* action = autoreleased(new CCFadeOut);
    action->initWithDuration(duration);
    // end keeps its default of 0.
    return action;
}

CCObject* CCFadeOut::copyWithZone() const { return asCopy(create(duration)); }

void CCFadeOut::startWithTarget(CCNode* target) {
    CCFadeTo::startWithTarget(target);
    start = 255;
}

CCTintTo* CCTintTo::create(float duration, GLubyte r, GLubyte g, GLubyte b) {
    auto* action = autoreleased(new CCTintTo);
    action->initWithDuration(duration);
    action->_end = {r, g, b};
    return action;
}

CCObject* CCTintTo::copyWithZone() const { return asCopy(create(duration, _end.r, _end.g, _end.b)); }

void CCTintTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    if (CCRGBAProtocol* node = colored(target)) _start = node->getColor();
}

void CCTintTo::update(float t) {
    CCRGBAProtocol* node = colored(getTarget());
    if (!node) return;
    node->setColor({between(_start.r, _end.r, t), between(_start.g, _end.g, t), between(_start.b, _end.b, t)});
}

}  // namespace cocos2d
