#pragma once

#include "system/Cover.h"

namespace os {
class Label;
}

namespace sdk {

// Stands in for a video: counts the seconds down. Its button leaves early. Counts frames, since the game pauses the director
// while a video runs.
class AdView : public os::Cover {
public:
    // Told once, whether the player saw it to the end.
    static AdView* create(std::function<void(bool finished)> end);

private:
    explicit AdView(std::function<void(bool finished)> end);
    void _build();
    void _countFrame();
    void _showSeconds();
    void _close(bool finished);

    std::function<void(bool finished)> _end;
    int _framesLeft;
    os::Label* _seconds = nullptr;  // a child
};

}  // namespace sdk
