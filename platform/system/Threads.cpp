/*
 * Keeps calls from any thread in one locked queue and counts the background work that exists. A
 * batch is moved out under the lock and made after its release.
 */
#include "system/Threads.h"

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

namespace os {

namespace {

using Calls = std::vector<std::function<void()>>;

// Never freed: threads may still ask while the program ends.
struct Queue {
    std::mutex mutex;
    Calls calls;

    Calls takeAll() {
        std::lock_guard<std::mutex> lock(mutex);
        return std::exchange(calls, {});
    }
};

Queue& queue() {
    static auto* queue = new Queue;
    return *queue;
}

std::atomic<int> runningWork{0};

}  // namespace

void callLater(std::function<void()> call) {
    std::lock_guard<std::mutex> lock(queue().mutex);
    queue().calls.push_back(std::move(call));
}

void makeLaterCalls() {
    // A call may ask for another without a deadlock; that one waits in the emptied queue for the
    // next round.
    for (auto& call : queue().takeAll()) call();
}

void dropLaterCalls() { queue().takeAll(); }

BackgroundWork::BackgroundWork() { ++runningWork; }
BackgroundWork::~BackgroundWork() { --runningWork; }
bool BackgroundWork::isRunning() { return runningWork > 0; }

}  // namespace os
