/*
 * Builds a brush from a handle and a head of hairs, which is swapped between three frames as _bend
 * goes from -1 to 1. sway() adds up sideways strokes until they bend the hairs by a step, and
 * rest() straightens them.
 */
#include "Screens/Minigames/MGScratchBrush.h"

#include <cmath>

#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

float getHandleScale() { return utils::hasOwnInterface() ? 0.5f : 1; }

}  // namespace

MGScratchBrush* MGScratchBrush::create() {
    auto* brush = autoreleased(new MGScratchBrush);
    // Lets fades of the brush reach both of its parts.
    brush->setCascadeOpacityEnabled(true);
    brush->_handle = AssetManager::getInstance()->createSprite("scratch_paint_arm");
    if (!brush->_handle) return nullptr;
    brush->_handle->setAnchorPoint({0.5f, 0});
    brush->_handle->setPosition(-50, 72);
    brush->_handle->setScale(getHandleScale());
    brush->addChild(brush->_handle, 1);
    brush->_showHead();
    return brush;
}

bool MGScratchBrush::containsPoint(const CCPoint& point) const {
    // Undoes the brush's own place, rotation and scale, as its parts' boxes are in its inner
    // coordinates.
    const CCPoint inside = parentToNodeTransform().apply(point);
    return _handle->boundingBox().containsPoint(inside) || (_head && _head->boundingBox().containsPoint(inside));
}

void MGScratchBrush::sway(float stroke, float tilt) {
    constexpr float kBendingDistance = 20;
    // Turning round starts the sum afresh. Strokes of 12 and 12 make 24, which passes 20 and bends
    // one step; going from one side to the other takes two.
    _distance = stroke * _distance < 0 ? 0 : _distance + stroke;
    const int side = _distance > 0 ? 1 : -1;
    if (std::abs(_distance) > kBendingDistance && _bend != side) {
        _bend += side;
        _distance = 0;
        _showHead();
    }
    _handle->setRotation(tilt);
}

void MGScratchBrush::rest() {
    _distance = 0;
    _bend = 0;
    _showHead();
}

// However the brush is held, its hairs hang down from the end of the handle.
void MGScratchBrush::_showHead() {
    static const char* const kFrames[] = {"scratch_paint_brush_left", "scratch_paint_brush", "scratch_paint_brush_right"};
    if (_head) _head->removeFromParent();
    _head = addSprite(this, kFrames[_bend + 1], _handle->getPosition());
    _head->setAnchorPoint({0.5f, 0.85f});
    // Cancels the rotation of this moment only, so after turning the brush the head must be shown
    // again.
    _head->setRotation(-getRotation());
    _head->setScale(getHandleScale());
}

void MGScratchBrush::wobble() {
    constexpr float kTime = 0.15f;
    const float scale = getHandleScale();
    // An interrupted wobble would leave the handle squashed.
    _handle->stopAllActions();
    _handle->setScale(scale);
    _handle->runAction(CCSequence::create(CCScaleTo::create(kTime, 0.85f * scale, 1.15f * scale),
                                          CCScaleTo::create(kTime, 1.15f * scale, 0.85f * scale), CCScaleTo::create(kTime, scale, scale)));
}

}  // namespace vorlane
