/*
 * Plays one finger for a single touch handler, calling it directly without the dispatcher. press()
 * remembers whether the handler claimed the touch, and the later steps reach it just in that case,
 * as they would in the game.
 */
#pragma once

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouch.h"

// A finger on one touch handler, in points of the window.
class Finger {
public:
    explicit Finger(cocos2d::CCTouchDelegate* handler, int id = 0)
        : _id(id), _handler(handler), _touch(cocos2d::RefPtr<cocos2d::CCTouch>::adopt(new cocos2d::CCTouch)) {}

    bool press(const cocos2d::CCPoint& point) {
        // A new touch for each press, so nothing of the last gesture carries over.
        _touch = cocos2d::RefPtr<cocos2d::CCTouch>::adopt(new cocos2d::CCTouch);
        _putAt(point);
        return _claimed = _handler->ccTouchBegan(_touch, nullptr);
    }
    void move(const cocos2d::CCPoint& point) {
        _putAt(point);
        if (_claimed) _handler->ccTouchMoved(_touch, nullptr);
    }
    void release() {
        if (_claimed) _handler->ccTouchEnded(_touch, nullptr);
    }
    void breakOff() {
        if (_claimed) _handler->ccTouchCancelled(_touch, nullptr);
    }
    void drag(const cocos2d::CCPoint& from, const cocos2d::CCPoint& to) {
        press(from);
        move(to);
        release();
    }

private:
    void _putAt(const cocos2d::CCPoint& point) {
        // Touches hold view coordinates, while tests give points of the window.
        const cocos2d::CCPoint inView = cocos2d::CCDirector::sharedDirector()->convertToUI(point);
        _touch->setTouchInfo(_id, inView.x, inView.y);
    }

    int _id;
    // Not retained, so the handler has to outlive the finger.
    cocos2d::CCTouchDelegate* _handler;
    cocos2d::RefPtr<cocos2d::CCTouch> _touch;
    bool _claimed = false;
};
