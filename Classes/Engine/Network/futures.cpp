/*
 * Runs posted tasks one by one on a thread of their own; executor and thread hold the queue
 * jointly, so the loop stays valid when the executor goes first.
 */
#include "Network/futures.h"

namespace vorlane::cf {

async_queued_executor::async_queued_executor() : _thread([queue = _queue] { _run(*queue); }) {}

async_queued_executor::~async_queued_executor() {
    {
        const std::lock_guard<std::mutex> lock(_queue->mutex);
        _queue->isStopped = true;
    }
    _queue->changed.notify_all();
    // A thread can't join itself, which would happen when a task drops the last reference.
    _thread.get_id() == std::this_thread::get_id() ? _thread.detach() : _thread.join();
}

void async_queued_executor::post(Task task) {
    {
        const std::lock_guard<std::mutex> lock(_queue->mutex);
        _queue->tasks.push_back(std::move(task));
    }
    _queue->changed.notify_all();
}

void async_queued_executor::_run(Queue& queue) {
    std::unique_lock<std::mutex> lock(queue.mutex);
    for (;;) {
        queue.changed.wait(lock, [&] { return queue.isStopped || !queue.tasks.empty(); });
        if (queue.isStopped) return;
        Task task = std::move(queue.tasks.front());
        queue.tasks.pop_front();
        // Unlocked, so that the task can post more.
        lock.unlock();
        task();
        task = nullptr;  // what it holds may come back here
        lock.lock();
    }
}

}  // namespace vorlane::cf
