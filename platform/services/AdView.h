#pragma once

#include <cstdint>

#include "system/Cover.h"

namespace cocos2d {
class GAFAnimatedObject;
}
namespace os {
class Label;
}

namespace sdk {

// Stands in for a video: counts the seconds down before a film that lasts as long, while the window is active. Its button leaves early. It
// looks at the clock itself, since the game pauses the director while a video runs.
class AdView : public os::Cover {
public:
    // Its end is told once, and whether the player saw it. Without a film it is dark.
    static AdView* create(const std::string& film, std::function<void(bool finished)> end);

private:
    explicit AdView(std::function<void(bool finished)> end);
    void _addFilm(const std::string& path);
    void _addWords();
    void _countDown();
    void _showSeconds(int seconds);
    void _close(bool finished);

    std::function<void(bool finished)> _end;
    int64_t _left, _lastFrame;  // ms
    int _shownSeconds = 0;
    cocos2d::GAFAnimatedObject* _film = nullptr;  // a child, or null
    os::Label* _seconds = nullptr;                // a child
};

}  // namespace sdk
