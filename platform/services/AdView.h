#pragma once

#include <cstdint>

#include "system/Cover.h"

namespace os {
class Label;
}

namespace sdk {

// Stands in for a video: counts the seconds down while the window is active. Its button leaves early. It looks at the clock itself, since the
// game pauses the director while a video runs.
class AdView : public os::Cover {
public:
    // Told once, whether the player saw it to the end.
    static AdView* create(std::function<void(bool finished)> end);

private:
    explicit AdView(std::function<void(bool finished)> end);
    void _build();
    void _countDown();
    void _showSeconds(int seconds);
    void _close(bool finished);

    std::function<void(bool finished)> _end;
    int64_t _left, _lastFrame;  // ms
    int _shownSeconds = 0;
    os::Label* _seconds = nullptr;  // a child
};

}  // namespace sdk
