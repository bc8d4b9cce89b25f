/*
 * Runs work on a thread that is joined before the next piece starts or the object goes.
 */
#include "Content/BackgroundTask.h"

#include <memory>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCObject.h"
#include "system/Threads.h"

namespace vorlane {

BackgroundTask::~BackgroundTask() {
    if (_thread.joinable()) _thread.join();
}

void BackgroundTask::run(const std::function<void()>& work) {
    // A piece that has ended leaves its thread joinable, and assigning to a joinable std::thread
    // would terminate the program.
    if (_thread.joinable()) _thread.join();
    _isRunning = true;
    _thread = std::thread([this, work, background = std::make_shared<os::BackgroundWork>()] {
        ccSetThreadName(_threadName);
        const CCAutoreleasePool pool;
        work();
        _isRunning = false;
    });
}

}  // namespace vorlane
