/*
 * Lets a finger drag a loose sprite and makes it glide on when let go. startDrag stores the grip,
 * dragTo follows the finger and sets a target from its latest step, and endDrag decides whether
 * update carries the sprite on towards that target.
 */
#include "Screens/Minigames/MGFindTrash.h"

#include "Effect/AlphaMask.h"
#include "Util/utils.h"
#include "cocos2d/touches/CCTouch.h"

namespace vorlane {

MGFindTrash* MGFindTrash::create(const std::string& frame, std::shared_ptr<const AlphaMask> mask) {
    auto* trash = autoreleased(new MGFindTrash(std::move(mask)));
    // A failed sprite is left to the autorelease pool, and the caller gets null.
    return trash->initWithSpriteFrameName(frame) ? trash : nullptr;
}

bool MGFindTrash::isOpaqueAt(const CCPoint& point) const { return _mask->isOpaqueAt(convertToNodeSpace(point)); }

void MGFindTrash::startDrag(CCTouch* touch) {
    _touch = touch;
    _grip = touch->getLocation() - getPosition();
}

void MGFindTrash::dragTo(const CCPoint& point) {
    constexpr float kReach = 10;  // last steps that it would still go
    _glide = getPosition();
    setPosition(point - _grip);
    // A step from x 100 to 104 sets the target at 100 + 4 * 10 = 140.
    _glideTarget = _glide + (getPosition() - _glide) * kReach;
    _isGliding = false;
}

void MGFindTrash::endDrag() {
    _touch = nullptr;
    // A last step of 0.1 points or less doesn't start a glide.
    _isGliding = _glide.getDistance(_glideTarget) > 1;
}

void MGFindTrash::update(float) {
    constexpr float kSlowness = 16, kSmallestStep = 0.05f;
    if (!_isGliding) return;
    utils::smoothTowardF(_glide.x, _glideTarget.x, kSlowness, kSmallestStep);
    utils::smoothTowardF(_glide.y, _glideTarget.y, kSlowness, kSmallestStep);
    setPosition(_glide);
    _isGliding = _glide.getDistance(_glideTarget) >= 0.5f;
}

void MGFindTrash::cleanup() {
    _isGliding = false;
    CCSprite::cleanup();
}

}  // namespace vorlane
