#pragma once

#include <memory>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"
#include "cocos2d/base/CCSelector.h"
#include "cocos2d/touches/CCClickSeries.h"

namespace cocos2d {

class CCAction;
class CCActionList;
class CCArray;
class CCGLProgram;
class CCTouch;

// An element of the scene graph: everything that is placed, drawn or moved. It holds its children, owns its actions and
// timers, and runs from onEnter to onExit, that is, while it hangs below the running scene.
class CCNode : public CCObject {
public:
    static CCNode* create();
    CCNode();
    ~CCNode() override;
    virtual bool init() { return true; }

    // --- tree; children are drawn by z, those of equal z in the order of adding
    virtual void addChild(CCNode* child);  // with the child's own z and tag
    virtual void addChild(CCNode* child, int z);
    virtual void addChild(CCNode* child, int z, int tag);
    // Without clean-up the child's actions and timers only pause and go on when it enters again.
    virtual void removeChild(CCNode* child, bool cleanup = true);
    virtual void removeAllChildrenWithCleanup(bool cleanup);
    void removeAllChildren() { removeAllChildrenWithCleanup(true); }
    void removeFromParent() { removeFromParentAndCleanup(true); }
    void removeFromParentAndCleanup(bool cleanup);    // harmless without a parent
    virtual void reorderChild(CCNode* child, int z);  // on top of its equals
    void setZOrder(int z);
    int getZOrder() const { return _zOrder; }
    CCNode* getParent() const { return _parent; }
    CCArray* getChildren() const;  // never null
    int getChildrenCount() const;
    CCNode* getChildByTag(int tag) const;
    int getTag() const { return _tag; }  // -1 in a new node
    void setTag(int tag) { _tag = tag; }
    CCObject* getUserObject() const { return _userObject; }
    void setUserObject(CCObject* object) { _userObject = object; }

    // --- place; the short forms end in the virtual ones
    virtual void setPosition(const CCPoint& position);
    virtual CCPoint getPosition() const { return _position; }
    void setPosition(float x, float y) { setPosition(CCPoint(x, y)); }
    void setPositionX(float x) { setPosition(CCPoint(x, getPosition().y)); }
    void setPositionY(float y) { setPosition(CCPoint(getPosition().x, y)); }
    float getPositionX() const { return getPosition().x; }
    float getPositionY() const { return getPosition().y; }
    virtual void setScale(float scale);
    virtual void setScale(float x, float y);
    virtual void setScaleX(float x);
    virtual void setScaleY(float y);
    virtual float getScale() const { return _scaleX; }
    virtual float getScaleX() const { return _scaleX; }
    virtual float getScaleY() const { return _scaleY; }
    virtual void setRotation(float degrees);
    virtual void setRotationX(float degrees);
    virtual void setRotationY(float degrees);
    virtual float getRotation() const { return _rotationX; }
    virtual float getRotationX() const { return _rotationX; }
    virtual float getRotationY() const { return _rotationY; }
    void setSkewX(float degrees) { _change(_skewX, degrees); }
    void setSkewY(float degrees) { _change(_skewY, degrees); }
    float getSkewX() const { return _skewX; }
    float getSkewY() const { return _skewY; }
    void setAnchorPoint(const CCPoint& share);
    const CCPoint& getAnchorPoint() const { return _anchorPoint; }
    void ignoreAnchorPointForPosition(bool ignore);
    virtual void setContentSize(const CCSize& size);
    virtual CCSize getContentSize() const { return _contentSize; }
    virtual void setVisible(bool visible);
    bool isVisible() const { return _visible; }
    // The content box in the parent's space, always of positive size; children do not count.
    virtual CCRect boundingBox() const;

    // --- spaces
    virtual CCAffineTransform nodeToParentTransform() const;  // of the stored values, never of the virtual getters
    CCAffineTransform parentToNodeTransform() const { return nodeToParentTransform().inverted(); }
    CCAffineTransform nodeToWorldTransform() const;
    CCAffineTransform worldToNodeTransform() const { return nodeToWorldTransform().inverted(); }
    CCPoint convertToNodeSpace(const CCPoint& world) const { return worldToNodeTransform().apply(world); }
    CCPoint convertToWorldSpace(const CCPoint& local) const { return nodeToWorldTransform().apply(local); }
    CCPoint convertTouchToNodeSpace(CCTouch* touch) const;

    // --- life
    virtual void onEnter();
    virtual void onExit();
    virtual void cleanup();  // ends actions and timers, here and below
    bool isRunning() const { return _running; }
    // Whether it has entered or become visible during the touch's series of clicks, which then wasn't meant for it; see CCClickSeries.
    bool isNewTo(const CCTouch* touch, bool decides = false) const;

    // --- drawing
    virtual void visit();
    virtual void draw() {}
    void sortAllChildren();
    void transform();  // puts the node's transform onto the matrix stack
    // Decides among children of equal z before the order of adding does; 0 unless set.
    int getOrderOfArrival() const { return _orderOfArrival; }
    void setOrderOfArrival(int order);
    float getVertexZ() const { return 0; }
    virtual void setShaderProgram(CCGLProgram* program);
    virtual CCGLProgram* getShaderProgram() const;

    // --- actions and timers; those of a node that does not run wait until it enters
    CCAction* runAction(CCAction* action);
    void stopAction(CCAction* action);
    void stopAllActions();
    void stopActionByTag(int tag);
    CCAction* getActionByTag(int tag) const;  // null once it has ended
    void scheduleUpdate() { scheduleUpdateWithPriority(0); }
    void scheduleUpdateWithPriority(int priority);
    void unscheduleUpdate();
    void schedule(CCTimeSelector timer, float interval = 0);
    void scheduleOnce(CCTimeSelector timer, float delay);
    void unschedule(CCTimeSelector timer);
    void unscheduleAllSelectors();
    void pauseSchedulerAndActions();
    void resumeSchedulerAndActions();

protected:
    virtual void onParentChanged() {}  // also to none

private:
    friend class CCClippingNode;  // the parent of its stencil, which is no child

    // Stores a value that the transform depends on.
    template <class Value>
    void _change(Value& stored, const Value& value) {
        if (stored == value) return;
        stored = value;
        _transformIsOld = true;
    }
    CCAffineTransform _computeTransform() const;

    bool _isBelow(const CCNode* node) const;
    bool _isDrawnBefore(const CCNode* sibling) const;
    void _arrive();
    void _append(CCNode* child);
    void _forget(CCNode* child);
    void _letGo(CCNode* child, bool cleanup);

    CCNode* _parent = nullptr;
    mutable RefPtr<CCArray> _children;  // made on first use
    RefPtr<CCActionList> _actions;      // made on first use
    RefPtr<CCObject> _userObject;
    RefPtr<CCGLProgram> _shaderProgram;
    mutable CCAffineTransform _transform;
    CCPoint _position;
    float _scaleX = 1, _scaleY = 1;
    float _rotationX = 0, _rotationY = 0;
    float _skewX = 0, _skewY = 0;
    CCPoint _anchorPoint;
    CCSize _contentSize;
    int _zOrder = 0;
    int _tag = -1;
    int _orderOfArrival = 0;
    CCClickSeries::Moment _arrival;  // when it entered or became visible
    mutable bool _transformIsOld = false;
    bool _visible = true;
    bool _running = false;
    bool _paused = true;  // actions and timers wait
    bool _ignoresAnchor = false;
    bool _childrenNeedSorting = false;
};

}  // namespace cocos2d
