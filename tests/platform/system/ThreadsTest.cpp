/*
 * Checks that os::callLater() keeps each thread's order and that a round of os::makeLaterCalls()
 * leaves newly queued calls for the next.
 */
#include "system/Threads.h"

#include <gtest/gtest.h>

#include <numeric>
#include <thread>
#include <vector>

TEST(CallLater, MakesTheCallsOfEachThreadInItsOrder) {
    constexpr int kThreads = 4, kCalls = 200;
    std::vector<std::vector<int>> made(kThreads);
    std::vector<std::thread> threads;
    for (int thread = 0; thread < kThreads; ++thread) {
        threads.emplace_back([&made, thread] {
            const os::BackgroundWork work;
            // The calls run on the test's thread, so made needs no lock.
            for (int call = 0; call < kCalls; ++call) os::callLater([&made, thread, call] { made[thread].push_back(call); });
        });
    }
    while (os::BackgroundWork::isRunning()) os::makeLaterCalls();
    for (std::thread& thread : threads) thread.join();
    // With the threads joined, all calls are queued; this round makes those that came after the
    // loop's last one.
    os::makeLaterCalls();

    std::vector<int> inOrder(kCalls);
    std::iota(inOrder.begin(), inOrder.end(), 0);
    for (const auto& calls : made) EXPECT_EQ(inOrder, calls);
}

TEST(CallLater, LeavesCallsOfACallToTheNextFrame) {
    int calls = 0;
    os::callLater([&] {
        ++calls;
        os::callLater([&] { ++calls; });
    });
    EXPECT_EQ(0, calls);
    os::makeLaterCalls();
    EXPECT_EQ(1, calls);
    os::makeLaterCalls();
    EXPECT_EQ(2, calls);
}
