/*
 * Exercises promises, futures and the executor of cf together with FutureWrapper, which turns
 * synchronous and callback-driven work into steps of a chain. A step finishes when its wrapper
 * completes, and a failure skips the steps behind it and reaches the last future. Threads are
 * steered with promises and joins, so results are read only after the work that writes them has
 * ended.
 */
#include <gtest/gtest.h>

#include <vector>

#include "Network/FutureWrapper.h"

using namespace vorlane;

namespace {

std::string errorOf(const cf::future<bool>& future) {
    try {
        future.get();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST(FuturesTest, KeepsAPromiseOnce) {
    cf::promise<bool> kept;
    kept.set_value(true);
    EXPECT_THROW(kept.set_value(false), cf::future_error);
    EXPECT_TRUE(kept.get_future().get());

    // Held by pointer so that the promise can be destroyed while its future lives on.
    auto broken = std::make_unique<cf::promise<bool>>();
    const cf::future<bool> future = broken->get_future();
    broken.reset();
    EXPECT_EQ(errorOf(future), "broken_promise");
}

TEST(FuturesTest, AChainOfStepsRunsInOrderAndStopsAtAFailure) {
    const auto executor = std::make_shared<cf::async_queued_executor>();
    std::vector<int> steps;
    std::function<void()> endLater;
    const auto step = [&](int number) {
        // number is copied because the parameter is gone by the time the step runs; steps outlives
        // the chain and is taken by reference.
        return FutureWrapper::wait([&, number] { return SyncWrapper::create([&, number] { steps.push_back(number); }); });
    };
    const auto fail = FutureWrapper::wait([] {
        AsyncWrapper* wrapper = AsyncWrapper::create();
        wrapper->setFunction([wrapper] {
            // The first completion counts: the exception stands and the later complete(true)
            // changes nothing.
            wrapper->completeWithException(std::make_exception_ptr(std::runtime_error("declined")));
            wrapper->complete(true);  // too late
        });
        return wrapper;
    });
    cf::promise<bool> begin;
    const auto end = begin.get_future().then(step(1), executor).then(step(2), executor).then(fail, executor).then(step(3), executor);
    begin.set_value(true);
    // get() blocks until the chain has ended, so steps can be read afterwards without a lock.
    EXPECT_EQ(errorOf(end), "declined");
    EXPECT_EQ(steps, (std::vector<int>{1, 2}));
}

TEST(FuturesTest, AStepWaitsForItsCallback) {
    std::thread callback;
    const bool result = FutureWrapper::runBlocking([&] {
        AsyncWrapper* wrapper = AsyncWrapper::create();
        wrapper->setFunction([&, wrapper] { callback = std::thread([wrapper] { wrapper->complete(false); }); });
        return wrapper;
    });
    // Destroying a thread that is still joinable would terminate the program.
    callback.join();
    EXPECT_FALSE(result);
    EXPECT_TRUE(FutureWrapper::runBlocking([] { return AsyncWrapper::create(); }));  // without a function
}

TEST(FuturesTest, AnExecutorThatGoesDropsWhatWaits) {
    std::atomic<int> runs{0};
    auto executor = std::make_unique<cf::async_queued_executor>();
    cf::promise<bool> started, mayEnd;
    executor->post([&] {
        started.set_value(true);
        mayEnd.get_future().get();
        ++runs;
    });
    executor->post([&] { ++runs; });
    // Makes sure the first task is running and the second still queued when the executor goes.
    started.get_future().get();
    std::thread end([&] { executor.reset(); });
    // Gives reset() time to begin. If the first task ended sooner, the executor could still start
    // the second and runs would be 2.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    mayEnd.set_value(true);
    end.join();
    EXPECT_EQ(runs, 1);
}

}  // namespace
