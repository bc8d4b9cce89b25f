#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <thread>

#include "vorlane.h"

namespace vorlane {

// Long work with files, one piece at a time, on a thread of its own. Its end waits for the piece that runs.
class BackgroundTask {
public:
    explicit BackgroundTask(const std::string& threadName) : _threadName(threadName) {}
    ~BackgroundTask();

    bool isRunning() const { return _isRunning; }
    void run(const std::function<void()>& work);  // not while it is running

private:
    const std::string _threadName;
    std::atomic<bool> _isRunning{false};
    std::thread _thread;
};

}  // namespace vorlane
