/*
 * Makes the game run frame by frame. Each mainLoop call measures the time since the last one,
 * splits it into whole steps for touches, actions and timers, then draws the running scene with
 * the overlay on top and presents it. The methods share their data through State. Those that break
 * the flow of time, such as resume, startAnimation and setClock, clear hasLastFrame, so that the
 * next frame counts as a normal one.
 */
#include "cocos2d/director/CCDirector.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <vector>

#include "cocos2d/actions/CCActionList.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/director/CCScheduler.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace cocos2d {

namespace {

// A frame above 0.2 s is cut to 0.2 s, which is about 12 steps, or counts as 1/60 s if the one
// before it took no more than 0.15 s.
constexpr double kLongestFrame = 0.2, kSlowFrame = 0.15;
constexpr double kNormalFrame = 1.0 / 60;

// Drivers that draw in software need a tenth of a second for the first mipmaps. That is spent while the launch image shows.
void makeFirstMipmaps() {
    constexpr int kSide = 64;
    const std::vector<ccColor4B> pixels(kSide * kSide);
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(pixels.data(), kCCPixelFormatRGBA8888, kSide, kSide, CCSize(kSide, kSide));
    texture->generateMipmap();
}

double wallClock() {
    const std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
    return now.count();
}

}  // namespace

struct CCDirector::State {
    RefPtr<CCScene> scene;
    RefPtr<CCNode> overlay;
    RefPtr<CCEGLView> view;
    const RefPtr<CCScheduler> scheduler = RefPtr<CCScheduler>::adopt(new CCScheduler);
    const RefPtr<CCTouchDispatcher> touches = RefPtr<CCTouchDispatcher>::adopt(new CCTouchDispatcher);
    std::function<double()> clock = wallClock;
    double lastFrame = 0;
    double lastTime = 0;  // from the frame before it
    bool hasLastFrame = false;
    int steps = 1;
    double due = 0;  // steps that the last frames have made too few, or too many
    double interval = kNormalFrame;
    bool paused = false;
    bool animating = true, draws = true;
    bool launchImageWasShown = false;
    int drawCount = 0;
};

CCDirector* CCDirector::sharedDirector() {
    static auto* director = new CCDirector;
    return director;
}

CCDirector::CCDirector() : _state(new State) {}
// Defined here because unique_ptr needs the complete State to delete it, and the header only
// declares it.
CCDirector::~CCDirector() = default;

// --- scenes

void CCDirector::showLaunchImage() {
    // Set even without a window, so runWithScene does not try again.
    _state->launchImageWasShown = true;
    CCEGLView* view = _state->view;
    if (!view || !view->hasWindow()) return;
    _beginPicture();
    if (CCSprite* sprite = CCSprite::create("LaunchImage.png")) {
        sprite->getTexture()->finishLoading();
        const CCSize window = getWinSize();
        sprite->setPosition(window.width / 2, window.height / 2);
        // The height alone decides: an image 768 points high gets scale 2 in a window of 1536. The
        // box is measured before the scale is set.
        sprite->setScale(window.height / sprite->boundingBox().size.height);
        sprite->visit();
    }
    view->swapBuffers();
    makeFirstMipmaps();
}

void CCDirector::runWithScene(CCScene* scene) {
    if (!CCAssert(scene, "The director needs a scene")) return;
    if (!_state->launchImageWasShown) showLaunchImage();
    // The new scene is in place before the old one gets onExit, so getRunningScene answers the new
    // one in both callbacks. The local pointer keeps the old scene alive until its onExit is done.
    const RefPtr<CCScene> last = std::exchange(_state->scene, scene);
    // Running the same scene again neither exits nor enters it, and a stopped animation stays
    // stopped.
    if (last == scene) return;
    if (last) last->onExit();
    scene->onEnter();
    // Also forgets the last frame, so the time that onEnter took is not played.
    startAnimation();
}

CCScene* CCDirector::getRunningScene() const { return _state->scene; }

CCNode* CCDirector::getOverlay() const {
    if (!_state->overlay) {
        _state->overlay = CCNode::create();
        _state->overlay->onEnter();
    }
    return _state->overlay;
}

// --- window

CCSize CCDirector::getWinSize() const { return CCEGLView::sharedOpenGLView()->getDesignResolutionSize(); }
CCPoint CCDirector::convertToGL(const CCPoint& view) const { return {view.x, getWinSize().height - view.y}; }
// The flip undoes itself: in a height of 1536, 100 becomes 1436 and 1436 becomes 100.
CCPoint CCDirector::convertToUI(const CCPoint& gl) const { return convertToGL(gl); }

CCScheduler* CCDirector::getScheduler() const { return _state->scheduler; }
CCTouchDispatcher* CCDirector::getTouchDispatcher() const { return _state->touches; }
void CCDirector::setOpenGLView(CCEGLView* view) { _state->view = view; }
CCEGLView* CCDirector::getOpenGLView() const { return _state->view; }

void CCDirector::purgeCachedData() {
    CCSpriteFrameCache::sharedSpriteFrameCache()->removeUnusedSheets();
    CCTextureCache::sharedTextureCache()->removeUnusedTextures();
}

// --- time

void CCDirector::setAnimationInterval(double seconds) { _state->interval = seconds; }
double CCDirector::getAnimationInterval() const { return _state->interval; }
void CCDirector::pause() { _state->paused = true; }

void CCDirector::resume() {
    _state->paused = false;
    // If no frames were made during the break, the next one would otherwise take the whole break
    // as its time.
    _state->hasLastFrame = false;
}

void CCDirector::stopAnimation() { _state->animating = false; }

void CCDirector::startAnimation() {
    _state->animating = true;
    _state->hasLastFrame = false;
}

void CCDirector::setDrawing(bool on) { _state->draws = on; }

void CCDirector::setClock(std::function<double()> seconds) {
    _state->clock = seconds ? std::move(seconds) : wallClock;
    // Readings of two different clocks cannot be subtracted.
    _state->hasLastFrame = false;
}

// The time since the last frame. A long one among short ones has built a screen, and the curtain that opens right after it has to be seen. On a
// slow computer all are long.
double CCDirector::_takeTime() {
    const double now = _state->clock();
    const double time = _state->hasLastFrame ? now - _state->lastFrame : 0;
    _state->lastFrame = now;
    _state->hasLastFrame = true;
    const bool isSlow = std::exchange(_state->lastTime, time) > kSlowFrame;
    // After a frame of 0.016 s, one of 0.5 s counts as 1/60 s; if the next takes 0.5 s too, it
    // counts as 0.2 s. A first frame, or a clock that stands still or goes back, gives 1/60 s as
    // well.
    if (time <= 0 || (time > kLongestFrame && !isSlow)) return kNormalFrame;
    return std::min(time, kLongestFrame);
}

// So many as sixtieths of a second have gone by, on the average.
void CCDirector::_countSteps(double time) {
    // Frames of 0.04 s are 2.4 steps each: the first makes 2 and leaves 0.4, the second has 2.8,
    // makes 3 and leaves -0.2.
    _state->due += time / kNormalFrame;
    _state->steps = std::max(1, static_cast<int>(std::lround(_state->due)));
    // On a fast screen one step a frame is already too many, and due would sink without end. The
    // limit keeps that debt from holding back steps once frames get longer.
    _state->due = std::max(_state->due - _state->steps, -0.5);
}

int CCDirector::getStepCount() const { return _state->steps; }

// --- a frame

void CCDirector::mainLoop() {
    if (!_state->animating) return;
    const double time = _takeTime();
    _countSteps(time);
    for (int left = _state->steps; left > 0; --left) {
        _step(static_cast<float>(time / _state->steps));
        // Objects autoreleased in one step go before the next step; those of the last one stay
        // until the picture is drawn.
        if (left > 1) CCAutoreleasePool::drainInnermost();
    }
    const bool hasWindow = _state->view && _state->view->hasWindow(), draws = hasWindow && _state->draws;
    if (hasWindow) CCTextureCache::sharedTextureCache()->takeLoaded();
    if (draws) _drawFrame();
    CCAutoreleasePool::drainInnermost();
    if (draws) _state->view->swapBuffers();
}

void CCDirector::_step(float dt) {
    // Comes before the test for the pause, so the touch dispatcher keeps running while actions and
    // timers stand still.
    _state->touches->update(dt);
    if (_state->paused) return;
    CCActionList::stepAll(dt);
    _state->scheduler->update(dt);
    CCActionList::beginNew();
}

void CCDirector::_drawFrame() {
    _beginPicture();
    // Held for the visit, in case something called from it runs another scene.
    if (const RefPtr<CCScene> scene = _state->scene) scene->visit();
    if (_state->overlay) _state->overlay->visit();
    _state->drawCount = ccTakeDrawCount();
}

// Clears the window and lays design points over the part of it that shows the picture.
void CCDirector::_beginPicture() {
    const CCRect picture = _state->view->getViewPortRect();
    glViewport(static_cast<GLint>(picture.origin.x), static_cast<GLint>(picture.origin.y), static_cast<GLsizei>(picture.size.width),
               static_cast<GLsizei>(picture.size.height));
    glClearColor(0, 0, 0, 1);
    // glClear ignores the viewport, so the bars around the picture turn black too.
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const CCSize window = getWinSize();
    ccGLSetProjection(window.width, window.height);
    ccGLLoadIdentity();
}

int CCDirector::getDrawCount() const { return _state->drawCount; }

}  // namespace cocos2d
