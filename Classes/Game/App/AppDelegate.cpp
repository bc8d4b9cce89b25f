/*
 * Sets up the view and the frame rate, then runs the game's scene; drawing stops in the background
 * and starts again in the foreground.
 */
#include "App/AppDelegate.h"

#include "App/VorlaneGame.h"
#include "Util/crashLog.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "vorlane.h"

namespace vorlane {

namespace {

AppDelegate application;

}  // namespace

bool AppDelegate::applicationDidFinishLaunching() {
    CCDirector* director = CCDirector::sharedDirector();
    CCEGLView* view = CCEGLView::sharedOpenGLView();
    director->setOpenGLView(view);
    // The height is 1536 units on every screen and the width follows its shape: 2048 at 4:3, about
    // 2731 at 16:9.
    view->setDesignResolutionSize(2048, 1536, kResolutionFixedHeight);
    director->setAnimationInterval(1.0 / 60);
    director->showLaunchImage();
    director->runWithScene(VorlaneGame::getInstance());
    return true;
}

void AppDelegate::applicationDidEnterBackground() {
    CCDirector::sharedDirector()->stopAnimation();
    crashLog("[App] background");
}

void AppDelegate::applicationWillEnterForeground() {
    CCDirector::sharedDirector()->startAnimation();
    crashLog("[App] foreground");
}

}  // namespace vorlane
