#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/touches/CCTouch.h"

namespace cocos2d {

class CCGLProgram;

// A node as large as the window that can take touches. Its position is its lower left corner; the anchor is only the
// centre of its scale and turn. Usable without init.
class CCLayer : public CCNode, public CCTouchDelegate {
public:
    static CCLayer* create();
    CCLayer();

    virtual void setTouchEnabled(bool on);
    bool isTouchEnabled() const { return _touchEnabled; }
    virtual void setTouchPriority(int priority);
    int getTouchPriority() const { return _touchPriority; }
    virtual void registerWithTouchDispatcher();  // as a standard handler

    void onEnter() override;
    void onExit() override;

private:
    bool _touchEnabled = false;
    int _touchPriority = 0;
};

// A rectangle of one colour, by default as large as the window.
class CCLayerColor : public CCColoredNode<CCLayer> {
public:
    static CCLayerColor* create(const ccColor4B& color);
    static CCLayerColor* create(const ccColor4B& color, float width, float height);

    void setBlendFunc(ccBlendFunc blend) { _blend = blend; }
    ccBlendFunc getBlendFunc() const { return _blend; }
    void draw() override;

private:
    ccBlendFunc _blend{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};
};

// The root of what the director shows. The whole game is one scene.
class CCScene : public CCNode {
public:
    static CCScene* create();
    CCScene();
};

}  // namespace cocos2d
