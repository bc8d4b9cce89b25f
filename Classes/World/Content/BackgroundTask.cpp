#include "Content/BackgroundTask.h"

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCObject.h"
#include "system/Threads.h"

namespace vorlane {

BackgroundTask::~BackgroundTask() {
    if (_thread.joinable()) _thread.join();
}

void BackgroundTask::run(const std::function<void()>& work) {
    if (_thread.joinable()) _thread.join();
    _isRunning = true;
    _thread = std::thread([this, work] {
        ccSetThreadName(_threadName);
        const os::BackgroundWork background;
        const CCAutoreleasePool pool;
        work();
        _isRunning = false;
    });
}

}  // namespace vorlane
