#pragma once

#include <functional>
#include <mutex>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// Hands work of any thread to the main thread: what was posted runs in the next frame, in the order of posting. First asked for on
// the main thread.
class SchedulerHelper : public CCObject {
public:
    static SchedulerHelper* getInstance();
    ~SchedulerHelper() override;

    void post(std::function<void()> task);

private:
    SchedulerHelper();
    void _runPendingTasks(float dt);

    std::mutex _mutex;
    std::vector<std::function<void()>> _tasks;
};

}  // namespace vorlane
