#pragma once

#include <functional>

// How work on other threads meets the main loop.
namespace os {

// Runs a call on the main thread, in a later frame than this one, in the order of asking. Callable from any thread.
void callLater(std::function<void()> call);
// Makes the calls asked for so far; the main loop does so at the start of each frame.
void makeLaterCalls();
void dropLaterCalls();

// Exists while a thread works for the game, so that a clock that runs faster than the wall can wait for it. Whoever starts the thread makes
// it: the thread may begin later.
class BackgroundWork {
public:
    BackgroundWork();
    ~BackgroundWork();
    BackgroundWork(const BackgroundWork&) = delete;
    BackgroundWork& operator=(const BackgroundWork&) = delete;
    static bool isRunning();
};

}  // namespace os
