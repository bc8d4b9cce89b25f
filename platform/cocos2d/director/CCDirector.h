#pragma once

#include <functional>
#include <memory>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCEGLView;
class CCNode;
class CCScene;
class CCScheduler;
class CCTouchDispatcher;

// Makes the frames: hands out the time, runs actions and timers, draws the running scene and presents it.
class CCDirector : public CCObject {
public:
    static CCDirector* sharedDirector();

    void showLaunchImage();
    void runWithScene(CCScene* scene);  // shows the launch image first if nobody did
    CCScene* getRunningScene() const;
    // Holds what lies above every scene: alerts, text entry.
    CCNode* getOverlay() const;

    CCSize getWinSize() const;  // design points
    CCSize getVisibleSize() const { return getWinSize(); }
    CCPoint getVisibleOrigin() const { return CCPointZero; }
    float getContentScaleFactor() const { return 1; }
    CCPoint convertToGL(const CCPoint& view) const;  // from y down to y up
    CCPoint convertToUI(const CCPoint& gl) const;

    CCScheduler* getScheduler() const;
    CCTouchDispatcher* getTouchDispatcher() const;
    void setOpenGLView(CCEGLView* view);
    CCEGLView* getOpenGLView() const;

    void setAnimationInterval(double seconds);
    double getAnimationInterval() const;  // 1/60
    void pause();                         // no action and no timer runs, so the picture stays
    void resume();                        // time goes on without a jump
    void stopAnimation();                 // the loop makes no frames
    void startAnimation();
    void purgeCachedData();  // unused textures, dropped sheets

    // One frame: a picture, and steps of about a sixtieth of a second for the time since the last one. Many motions are counted in steps, so
    // they keep their pace on a slow computer.
    void mainLoop();
    void setClock(std::function<double()> seconds);
    void setDrawing(bool on);  // off: frames go on without a picture, where nobody looks
    int getStepCount() const;  // of the last frame
    int getDrawCount() const;  // draw calls of the last frame

private:
    CCDirector();
    ~CCDirector() override;

    double _takeTime();
    void _countSteps(double time);
    void _step(float dt);
    void _drawFrame();
    void _beginPicture();

    struct State;
    const std::unique_ptr<State> _state;
};

}  // namespace cocos2d
