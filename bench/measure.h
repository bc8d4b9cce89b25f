#pragma once

#include <chrono>
#include <cstdio>

// Runs `work` for a quarter of a second at least and tells what one run costs. Answers whether that is within the limit.
template <typename Work>
bool measure(const char* name, double limitMicroseconds, Work work) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    std::chrono::duration<double, std::micro> spent{};
    long runs = 0;
    while (spent.count() < 250000) {
        for (int i = 0; i < 100; i++) work();
        runs += 100;
        spent = Clock::now() - start;
    }
    const double cost = spent.count() / runs;
    std::printf("%s: %.2f us (limit %.2f)\n", name, cost, limitMicroseconds);
    return cost <= limitMicroseconds;
}
