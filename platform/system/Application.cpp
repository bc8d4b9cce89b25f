#include "system/Application.h"

#include <chrono>
#include <cstring>
#include <memory>
#include <thread>

#include "cocos2d/director/CCDirector.h"
#include "system/Device.h"
#include "system/Network.h"
#include "system/Threads.h"
#include "system/Window.h"

using namespace cocos2d;

namespace os {

namespace {

// The program between open and close.
struct Program {
    std::unique_ptr<Window> window;
    ApplicationDelegate* delegate = nullptr;
    bool active = false;
    bool inBackground = false;
    bool ending = false;
};
Program program;

LaunchOptions readArguments(int argc, char** argv) {
    LaunchOptions options;
    for (int i = 1; i < argc; ++i) {
        if (std::strstr(argv[i], "://")) options.url = argv[i];
    }
    return options;
}

// Waits until the next frame is due. Frames keep their pace on average; time lost is not made up for.
class FramePace {
public:
    void wait() {
        const auto now = Clock::now();
        const std::chrono::duration<double> interval(CCDirector::sharedDirector()->getAnimationInterval());
        _next += std::chrono::duration_cast<Clock::duration>(interval);
        if (_next < now) {
            _next = now;
        } else {
            std::this_thread::sleep_until(_next);
        }
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _next = Clock::now();
};

}  // namespace

int run(int argc, char** argv, ApplicationDelegate& delegate) {
    WindowOptions window;
    window.title = getAppName();
    if (!open(window, readArguments(argc, argv), delegate)) return 1;
    FramePace pace;
    while (frame()) pace.wait();
    close();
    return 0;
}

bool open(const WindowOptions& options, const LaunchOptions& launch, ApplicationDelegate& delegate) {
    CCAutoreleasePool pool;
    auto window = std::make_unique<Window>();
    if (!window->open(options)) return false;
    program = Program();
    program.window = std::move(window);
    program.delegate = &delegate;
    const bool wantsUrl = delegate.applicationDidFinishLaunchingWithOptions(launch);
    if (wantsUrl && !launch.url.empty()) delegate.applicationOpenURL(launch.url);
    setActive(true);
    return true;
}

bool frame() {
    CCAutoreleasePool pool;
    makeLaterCalls();
    if (takeReachabilityChange()) program.delegate->reachabilityChanged();
    program.window->handleInput();
    if (!program.ending) CCDirector::sharedDirector()->mainLoop();
    return !program.ending;
}

void close() {
    if (!program.window) return;
    CCAutoreleasePool pool;
    program.window->hide();
    setInBackground(true);
    program.delegate->applicationWillTerminate();
    program = Program();
    waitForPosts();
    dropLaterCalls();
}

void setActive(bool active) {
    if (active == program.active || program.inBackground) return;
    if (!active) program.window->cancelTouches();
    program.active = active;
    active ? program.delegate->applicationDidBecomeActive() : program.delegate->applicationWillResignActive();
}

void setInBackground(bool hidden) {
    if (hidden == program.inBackground) return;
    if (hidden) setActive(false);
    program.inBackground = hidden;
    hidden ? program.delegate->applicationDidEnterBackground() : program.delegate->applicationWillEnterForeground();
    if (!hidden) setActive(true);
}

bool isActive() { return program.active; }

void requestEnd() { program.ending = true; }

}  // namespace os
