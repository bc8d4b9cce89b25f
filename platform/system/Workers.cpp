/*
 * Runs tasks on a fixed number of threads that share one locked queue. Each add wakes one of them;
 * the destructor sets the stop flag, wakes all and joins them.
 */
#include "system/Workers.h"

#include <utility>

#include "cocos2d/base/CCLog.h"

namespace os {

Workers::~Workers() {
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        _stopping = true;
    }
    _changed.notify_all();
    for (std::thread& thread : _threads) thread.join();
}

// Looks at _threads without the lock, so calls have to come from one thread.
void Workers::add(std::function<void()> task) {
    while (_threads.size() < _count) _threads.emplace_back(&Workers::_work, this);
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        _tasks.push_back(std::move(task));
    }
    _changed.notify_one();
}

void Workers::_work() {
    cocos2d::ccSetThreadName(_name);
    std::unique_lock<std::mutex> lock(_mutex);
    while (true) {
        _changed.wait(lock, [this] { return _stopping || !_tasks.empty(); });
        // Tested before the queue, so tasks that still wait are dropped.
        if (_stopping) return;
        std::function<void()> task = std::move(_tasks.front());
        _tasks.pop_front();
        lock.unlock();
        task();
        task = nullptr;  // what it holds ends here, not under the lock
        lock.lock();
    }
}

}  // namespace os
