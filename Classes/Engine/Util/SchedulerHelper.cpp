/*
 * Collects tasks from any thread under a lock and runs them from the cocos2d scheduler, which
 * calls back every frame because the interval is 0.
 */
#include "Util/SchedulerHelper.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCScheduler.h"

namespace vorlane {

SchedulerHelper* SchedulerHelper::getInstance() {
    static auto* helper = new SchedulerHelper;
    return helper;
}

SchedulerHelper::SchedulerHelper() {
    CCDirector::sharedDirector()->getScheduler()->scheduleSelector(&SchedulerHelper::_runPendingTasks, this, 0, false);
}

SchedulerHelper::~SchedulerHelper() = default;

void SchedulerHelper::post(std::function<void()> task) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _tasks.push_back(std::move(task));
}

void SchedulerHelper::_runPendingTasks(float dt) {
    std::vector<std::function<void()>> tasks;
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        // Taking the list out lets the tasks run without the lock. A task may then call post()
        // without blocking itself, and what it posts waits for the next frame.
        tasks.swap(_tasks);
    }
    for (const auto& task : tasks) task();
}

}  // namespace vorlane
