#pragma once

#include <cstdint>
#include <deque>

namespace vorlane {

// Notices when somebody taps wildly: six misses within two and a half seconds.
class MissCounter {
public:
    // True when this miss is the one too many; the count then begins anew.
    bool add(int64_t now) {
        if (!_times.empty() && now - _times.back() > kPause) _times.clear();
        _times.push_back(now);
        if (_times.size() > kTooMany) _times.pop_front();
        if (_times.size() < kTooMany || now - _times.front() > kSpan) return false;
        _times.clear();
        return true;
    }

private:
    static constexpr std::size_t kTooMany = 6;
    static constexpr int64_t kSpan = 2499, kPause = 2000;  // ms

    std::deque<int64_t> _times;
};

}  // namespace vorlane
