#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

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

template <typename Work>
double millisecondsOf(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

inline double median(std::vector<double>& times) {
    std::nth_element(times.begin(), times.begin() + times.size() / 2, times.end());
    return times[times.size() / 2];
}

// Answers whether ours took at most so many times as long as the other.
inline bool report(const char* title, double limit, std::vector<double>& ours, std::vector<double>& others) {
    const double our = median(ours), their = median(others);
    std::printf("%-42s %6.2f ms : %6.2f ms = %.2f (limit %.2f)\n", title, our, their, our / their, limit);
    return our <= their * limit;
}

// Runs both in turns, each with the number of the turn, and reports.
template <typename Ours, typename Other>
bool compare(const char* title, double limit, int turns, Ours ours, Other other) {
    std::vector<double> times[2];
    for (int turn = 0; turn < turns; ++turn) {
        times[0].push_back(millisecondsOf([&] { ours(turn); }));
        times[1].push_back(millisecondsOf([&] { other(turn); }));
    }
    return report(title, limit, times[0], times[1]);
}
