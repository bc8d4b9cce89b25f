/*
 * Turns a touch's view coordinates into design points when asked, and records its movement.
 */
#include "cocos2d/touches/CCTouch.h"

#include "cocos2d/director/CCDirector.h"

namespace cocos2d {

CCPoint CCTouch::getLocation() const { return CCDirector::sharedDirector()->convertToGL(_point); }
CCPoint CCTouch::getPreviousLocation() const { return CCDirector::sharedDirector()->convertToGL(_previous); }
CCPoint CCTouch::getStartLocation() const { return CCDirector::sharedDirector()->convertToGL(_start); }

void CCTouch::setTouchInfo(int id, float x, float y) {
    const CCPoint point(x, y);
    // The first call sets all three points alike, so a new touch has not moved: 10, then 14 gives
    // previous 10.
    if (!_started) _start = _point = point;
    _started = true;
    _id = id;
    _previous = _point;
    _point = point;
}

}  // namespace cocos2d
