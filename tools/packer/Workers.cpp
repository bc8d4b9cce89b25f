/*
 * Shares pieces of work between the calling thread and helpers, which are drawn from one count of
 * idle threads for the whole process, so that nested calls do not multiply the threads. The caller
 * works too, so a call gets done even when no helper is free.
 */
#include "Workers.h"

#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace packer {

namespace {

// The 1 taken off is the calling thread. Where the number is unknown, hardware_concurrency gives
// 0, the count starts at -1 and no helper is started.
std::atomic<int>& idleThreads() {
    static std::atomic<int> idle{static_cast<int>(std::thread::hardware_concurrency()) - 1};
    return idle;
}

bool takeThread() {
    int idle = idleThreads();
    while (idle > 0) {
        // A failed exchange loads the present count into idle, so the loop tests it anew.
        if (idleThreads().compare_exchange_weak(idle, idle - 1)) return true;
    }
    return false;
}

}  // namespace

void inParallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next{0};
    std::exception_ptr failure;
    std::mutex guard;
    const auto doNext = [&] {
        const size_t i = next++;
        if (i >= count) return false;
        try {
            work(i);
        } catch (...) {
            const std::lock_guard<std::mutex> lock(guard);
            if (!failure) failure = std::current_exception();
            // Pieces not yet begun are dropped; those under way run to their end.
            next = count;
        }
        return true;
    };
    std::vector<std::thread> helpers;
    do {  // threads become idle while others work, so ask again before each piece
        while (next + 1 < count && takeThread()) {
            helpers.emplace_back([&doNext] {
                while (doNext()) {
                }
                ++idleThreads();
            });
        }
    } while (doNext());
    // Helpers hold this call's locals by reference, so they must end before it returns or throws.
    for (std::thread& helper : helpers) helper.join();
    if (failure) std::rethrow_exception(failure);
}

}  // namespace packer
