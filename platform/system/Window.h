#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "cocos2d/touches/CCTouchDispatcher.h"
#include "system/WindowPlace.h"

union SDL_Event;
struct SDL_Window;

namespace os {

struct WindowOptions;

// The window with its GL context. Hands on what the user does with it: touches to the director, keys to the text field, the
// rest to the life of the program. There is one at a time.
class Window {
public:
    Window() = default;
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    bool open(const WindowOptions& options);
    void hide();
    void handleInput();                // everything since the last call; all moves of fingers in one piece
    void waitForInput(float longest);  // seconds

    static void tell(const std::string& title, const std::string& message);  // a box of the system, for when there is no window

private:
    using Phase = cocos2d::CCTouchDispatcher::Phase;

    SDL_Window* _create(const WindowOptions& options);
    bool _createContext();
    void _showIcon();
    void _rememberPlace();
    void _notePlace();
    void _switchFullScreen();
    void _fitRoom();
    void _updateSize();
    void _handle(const SDL_Event& event);
    void _handleWindow(int event);
    void _handleKey(const SDL_Event& event);
    void _handleMouseButton(const SDL_Event& event);
    void _handleFinger(const SDL_Event& event);
    void _handleWheel(const SDL_Event& event);
    void _tell(Phase phase, int64_t key, const cocos2d::CCPoint& pixel);
    void _move(int64_t key, const cocos2d::CCPoint& pixel);
    void _sendMoves();
    cocos2d::CCPoint _pointInPixels(float x, float y) const;

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    bool _isRemembered = false;                              // where and how large it was when it closes
    WindowPlace _place;                                      // as it was when last seen outside full screen
    float _pixelsPerUnit = 1;                                // pixels of the picture for one unit of the window system
    std::vector<cocos2d::CCTouchDispatcher::Finger> _moves;  // of this frame, the last one of each finger
};

}  // namespace os
