/*
 * Opens an SDL window with an OpenGL ES 2 context and turns SDL's events into touches, text input
 * and changes in the state of the program. Presses and releases go out as they are read, while
 * moves are gathered by finger and sent before the next press, release or turn of the wheel, or
 * once the event queue is empty. Points go from window units to pixels and then through the GL
 * view. A window opened without a size takes its place from the settings, notes it at changes of
 * size and writes it back when it is hidden.
 */
#include "system/Window.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <utility>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/textures/CCImage.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "system/Application.h"
#include "system/TextField.h"
#include "system/WindowPlace.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr int64_t kMouse = -1;  // the left button's key among the fingers

struct Setting {
    SDL_GLattr name;
    int value;
};
// SDL reads these when it creates the window and the context, so open sets them before both.
constexpr Setting kContextSettings[] = {
    {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
    {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
    {SDL_GL_CONTEXT_MINOR_VERSION, 0},
    {SDL_GL_RED_SIZE, 8},
    {SDL_GL_GREEN_SIZE, 8},
    {SDL_GL_BLUE_SIZE, 8},
    {SDL_GL_ALPHA_SIZE, 8},
    {SDL_GL_DEPTH_SIZE, 24},
    {SDL_GL_STENCIL_SIZE, 8},
    {SDL_GL_MULTISAMPLEBUFFERS, 0},
};

// For the second try only: three colours of 10 bits make 30, and alpha gives up its 8 bits. The
// other context settings stay as they were set.
constexpr Setting kDeepColours[] = {{SDL_GL_RED_SIZE, 10}, {SDL_GL_GREEN_SIZE, 10}, {SDL_GL_BLUE_SIZE, 10}, {SDL_GL_ALPHA_SIZE, 0}};

struct Key {
    SDL_Keycode code;
    TextField::Key meaning;
};
constexpr Key kKeys[] = {
    {SDLK_BACKSPACE, TextField::Key::Backspace}, {SDLK_DELETE, TextField::Key::Delete},   {SDLK_LEFT, TextField::Key::Left},
    {SDLK_RIGHT, TextField::Key::Right},         {SDLK_HOME, TextField::Key::Home},       {SDLK_END, TextField::Key::End},
    {SDLK_RETURN, TextField::Key::Return},       {SDLK_KP_ENTER, TextField::Key::Return}, {SDLK_ESCAPE, TextField::Key::Escape},
};

// By its letter where the keyboard has latin ones, else by its place.
bool isV(const SDL_Keysym& key) { return key.sym == SDLK_v || (key.sym > 127 && key.scancode == SDL_SCANCODE_V); }

// A key that isn't in the table does nothing here; letters arrive as SDL_TEXTINPUT instead.
void press(SDL_Keycode code, bool isHeld) {
    for (const Key& key : kKeys) {
        if (key.code == code) TextField::press(key.meaning, isHeld);
    }
}

// Asks SDL for the current window, as a plain function has no Window to take it from.
void presentPicture() { SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow()); }

// A software renderer takes and frees megabytes in every frame. Handing them back to the system each time costs far more than
// the drawing, so they are kept.
void keepFreedMemory() {
    // Blocks below 32 MiB come from the heap; those from mmap would go back to the system at each
    // free.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // The top of the heap is given back only once more than 64 MiB of it lie free.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

// Returns false so that a step can report and give up in one statement. Call it right after the
// failure, before another SDL call replaces the error text.
bool fail(const char* step) {
    CCLog("Cocos2d: no window, %s failed: %s", step, SDL_GetError());
    return false;
}

constexpr int kLeastWidth = 640, kLeastHeight = 480;
constexpr int kTitleHeight = 40;  // or a little less; the desktop puts it above the window

CCSize sizeOf(const SDL_Rect& rect) { return {static_cast<float>(rect.w), static_cast<float>(rect.h)}; }

}  // namespace

// Textures and shaders have to go while their context still exists, and the view must not keep a
// swap function for a context that is gone. Both members are null until their step of open has
// succeeded, so a window that failed halfway can be destroyed as well.
Window::~Window() {
    if (_context) {
        CCSpriteFrameCache::sharedSpriteFrameCache()->removeAllSpriteFrames();
        CCTextureCache::sharedTextureCache()->removeAllTextures();
        CCShaderCache::sharedShaderCache()->purge();
        ccGLInvalidateStateCache();
        CCEGLView::sharedOpenGLView()->setSwapBuffers(nullptr);
        SDL_GL_DeleteContext(_context);
    }
    if (_window) SDL_DestroyWindow(_window);
}

void Window::tell(const std::string& title, const std::string& message) {
    CCLog("%s", message.c_str());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), message.c_str(), nullptr);
}

// After a false the object can only be destroyed; what was made up to then is freed by the
// destructor.
bool Window::open(const WindowOptions& options) {
    keepFreedMemory();
    if (options.offscreen) {
        // The override priority wins over environment variables, so an offscreen run never depends
        // on the display or sound of the machine.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    }
    // The hints come before SDL_InitSubSystem, as the video driver is chosen and set up there.
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    // Otherwise each touch would arrive a second time, as a mouse event.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // SDL asks X11 window managers to stop compositing for its windows unless it is told not to.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");      // some displays have nothing else
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // who goes to lunch finds the display dark and locked, as always
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return fail("starting the display");
    for (const Setting& setting : kContextSettings) SDL_GL_SetAttribute(setting.name, setting.value);
    SDL_GL_LoadLibrary(nullptr);  // held to the end: a driver that is unloaded leaves memory behind

    _window = _create(options);
    if (!_window) {  // the display may have 30 bits a pixel
        for (const Setting& setting : kDeepColours) SDL_GL_SetAttribute(setting.name, setting.value);
        _window = _create(options);
    }
    if (!_window) return fail("opening it");
    if (!options.offscreen) _showIcon();
    return _createContext();
}

SDL_Window* Window::_create(const WindowOptions& options) {
    CCSize size(static_cast<float>(options.width), static_cast<float>(options.height));
    Uint32 state = 0;
    SDL_Rect display, room;
    // A size of 0 by 0 asks for the place of the last time. With a given size the settings are
    // neither read here nor written by hide.
    _isRemembered = size == CCSizeZero;
    if (_isRemembered) {
        // Stays only where the bounds of the display can't be read; otherwise fit decides.
        size = CCSize(1280, 960);
        _place = WindowPlace::recall();
    }
    const int at = _place.display > 0 && _place.display < SDL_GetNumVideoDisplays() ? _place.display : 0;  // it may be gone
    const int middle = static_cast<int>(SDL_WINDOWPOS_CENTERED_DISPLAY(at));
    int top = middle;
    if (_isRemembered && SDL_GetDisplayBounds(at, &display) == 0 && SDL_GetDisplayUsableBounds(at, &room) == 0) {
        size = _place.fit(sizeOf(display), sizeOf(room));
        // Centres the window together with its title. In a room that starts at y 30 and is 1040
        // high, a window of 900 gets 30 + (1040 - 40 - 900) / 2 = 80. The max keeps a window that
        // is too tall from starting above the room.
        top = room.y + std::max(0, (room.h - kTitleHeight - static_cast<int>(size.height)) / 2);
        // Full screen wins where both are set; the maximised state stays in _place until
        // _switchFullScreen needs it.
        state = _place.isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : _place.isMaximised ? SDL_WINDOW_MAXIMIZED : 0;
    }
    // Noted now, because a window that starts maximised or full never shows its own size to
    // _notePlace.
    _place.size = size;
    SDL_Window* window = SDL_CreateWindow(options.title.c_str(), middle, top, static_cast<int>(size.width), static_cast<int>(size.height),
                                          SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | state);
    // A least size would enlarge a smaller window, which an offscreen one may be.
    if (window && !options.offscreen) SDL_SetWindowMinimumSize(window, kLeastWidth, kLeastHeight);
    return window;
}

void Window::_showIcon() {
    const auto icon = RefPtr<CCImage>::adopt(new CCImage);
    if (!icon->initWithImageFile("icon.png") || !icon->hasAlpha()) return;
    const int width = icon->getWidth(), height = icon->getHeight();
    // The surface borrows the pixels of the image, 4 bytes each in rows of width * 4, so the icon
    // has to outlive it. SDL keeps its own copy for the window, which lets the surface go at once.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<unsigned char*>(icon->getData()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(_window, surface);
    SDL_FreeSurface(surface);
}

bool Window::_createContext() {
    _context = SDL_GL_CreateContext(_window);
    if (!_context) return fail("its GL context");
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput();  // until a text field asks for it
    // A new context starts with the default state of GL, so whatever was cached before no longer
    // holds.
    ccGLInvalidateStateCache();
    CCEGLView::sharedOpenGLView()->setSwapBuffers(presentPicture);
    _updateSize();
    return true;
}

// Needs an open window. The place is read before the window disappears, while its flags and
// display still describe what the user saw.
void Window::hide() {
    if (_isRemembered) _rememberPlace();
    SDL_HideWindow(_window);
}

// The size and the maximised state aren't asked for here, since _notePlace has kept them from the
// last change of size. SDL gives a negative index where it can't tell the display, which becomes
// 0.
void Window::_rememberPlace() {
    _place.isFullScreen = SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN;
    _place.display = std::max(0, SDL_GetWindowDisplayIndex(_window));
    _place.remember();
}

// At each change of size, as only that is sure: SDL takes a maximised window that was minimised in between for a plain one.
void Window::_notePlace() {
    const Uint32 state = SDL_GetWindowFlags(_window);
    // Size and maximised state stay as they were before full screen, so that leaving it can bring
    // them back.
    if (state & SDL_WINDOW_FULLSCREEN) return;
    _place.isMaximised = state & SDL_WINDOW_MAXIMIZED;
    SDL_Rect display, window = {};
    SDL_GetWindowSize(_window, &window.w, &window.h);
    if (_place.isMaximised || SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(_window), &display) != 0) return;
    if (sizeOf(window) != sizeOf(display)) _place.size = sizeOf(window);  // else the desktop made it full, or is yet to shrink it
}

void Window::_switchFullScreen() {
    const bool isFull = SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(_window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    // On the way into full screen nothing more is to do; the rest restores what _notePlace kept.
    if (!isFull) return;
    if (_place.isMaximised) SDL_MaximizeWindow(_window);
    else _fitRoom();
}

// The display may have become smaller since the window was last seen in its own size.
void Window::_fitRoom() {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(_window), &room) != 0) return;
    // The first argument, the shape of the display, counts only where no size is known, and
    // _create has set one.
    const CCSize size = _place.fit(sizeOf(room), sizeOf(room));
    // It still fits, so the window stays where the desktop puts it.
    if (size == _place.size) return;
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    SDL_SetWindowSize(_window, width, height);
    SDL_SetWindowPosition(_window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

// Has to run before points of the mouse are converted, and again at each change of size. On a
// dense display 2560 pixels over 1280 units give 2 pixels per unit; elsewhere it is 1.
void Window::_updateSize() {
    int pixelsWide, pixelsHigh, unitsWide;
    SDL_GL_GetDrawableSize(_window, &pixelsWide, &pixelsHigh);
    SDL_GetWindowSize(_window, &unitsWide, nullptr);
    _pixelsPerUnit = static_cast<float>(pixelsWide) / unitsWide;
    CCEGLView::sharedOpenGLView()->setFrameSize(CCSize(pixelsWide, pixelsHigh));
}

void Window::handleInput() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) _handle(event);
    // Sends what no press, release or wheel has pushed out before, so no move waits for the next
    // round.
    _sendMoves();
}

// The null event leaves the input in SDL's queue for handleInput. 0.5 seconds become 500
// milliseconds; fractions of a millisecond are cut off.
void Window::waitForInput(float longest) { SDL_WaitEventTimeout(nullptr, static_cast<int>(longest * 1000)); }

void Window::_handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: requestEnd(); break;
        case SDL_WINDOWEVENT: _handleWindow(event.window.event); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: _handleMouseButton(event); break;
        case SDL_MOUSEMOTION:
            // The pointer counts as a finger only while the left button is down; a finger in the
            // air gives no moves either.
            if (event.motion.state & SDL_BUTTON_LMASK) _move(kMouse, _pointInPixels(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEWHEEL: _handleWheel(event); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: _handleFinger(event); break;
        case SDL_KEYDOWN: _handleKey(event); break;
        case SDL_TEXTINPUT:
            if (!(SDL_GetModState() & KMOD_CTRL)) TextField::type(event.text.text);  // a command gives letters, too, where they aren't latin
            break;
        case SDL_TEXTEDITING: TextField::compose(event.edit.text); break;
        default: break;
    }
}

void Window::_handleWindow(int event) {
    switch (event) {
        // Comes for changes made by the program or the desktop as well as by the user, unlike
        // SDL_WINDOWEVENT_RESIZED.
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            _updateSize();
            _notePlace();
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST: setActive(false); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: setActive(true); break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: setInBackground(true); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: setInBackground(false); break;
        default: break;
    }
}

// F11, Alt+Enter and Alt+F4, which not every desktop answers itself, are the window's own; all others go to the text that is edited.
void Window::_handleKey(const SDL_Event& event) {
    const SDL_Keysym& key = event.key.keysym;
    const bool isAltHeld = key.mod & KMOD_ALT;
    if (key.sym == SDLK_F4 && isAltHeld) return requestEnd();
    if (isV(key) && key.mod & KMOD_CTRL) return TextField::paste();
    // Return alone goes to the text; with Alt it passes on to the switch below, as F11 does.
    if (key.sym != SDLK_F11 && !(key.sym == SDLK_RETURN && isAltHeld)) return press(key.sym, event.key.repeat);
    // A held key repeats, and each repeat would switch back again.
    if (!event.key.repeat) _switchFullScreen();
}

void Window::_handleMouseButton(const SDL_Event& event) {
    if (event.button.button != SDL_BUTTON_LEFT) return;
    const CCPoint pixel = _pointInPixels(event.button.x, event.button.y);
    _tell(event.type == SDL_MOUSEBUTTONDOWN ? Phase::Began : Phase::Ended, kMouse, pixel);
}

void Window::_handleFinger(const SDL_Event& event) {
    if (SDL_GetTouchDeviceType(event.tfinger.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;  // a touch pad moves the pointer
    const CCSize frame = CCEGLView::sharedOpenGLView()->getFrameSize();
    // SDL gives fingers as fractions of the window, so the frame in pixels is the factor and not
    // _pixelsPerUnit: 0.5 of a frame 1280 wide is pixel 640.
    const CCPoint pixel(event.tfinger.x * frame.width, event.tfinger.y * frame.height);
    const int64_t key = event.tfinger.fingerId;
    switch (event.type) {
        case SDL_FINGERDOWN: _tell(Phase::Began, key, pixel); break;
        case SDL_FINGERMOTION: _move(key, pixel); break;
        default: _tell(Phase::Ended, key, pixel); break;
    }
}

void Window::_handleWheel(const SDL_Event& event) {
    // Moves made before the turn of the wheel have to arrive before it.
    _sendMoves();
    const CCPoint pixel = _pointInPixels(event.wheel.mouseX, event.wheel.mouseY);
    const CCPoint notches(event.wheel.preciseX, event.wheel.preciseY);
    CCDirector::sharedDirector()->getTouchDispatcher()->handleWheel(CCEGLView::sharedOpenGLView()->convertFromPixels(pixel), notches);
}

CCPoint Window::_pointInPixels(float x, float y) const { return CCPoint(x, y) * _pixelsPerUnit; }

// Pending moves go first, so that a finger reaches its last point before it is lifted, and no move
// from before a press arrives after it.
void Window::_tell(Phase phase, int64_t key, const CCPoint& pixel) {
    _sendMoves();
    const CCPoint point = CCEGLView::sharedOpenGLView()->convertFromPixels(pixel);
    CCDirector::sharedDirector()->getTouchDispatcher()->handleFingers(phase, {{key, point}});
}

// Keeps one entry for each finger, in the order in which they first moved. Three moves of one
// finger between two sendings leave only the third point.
void Window::_move(int64_t key, const CCPoint& pixel) {
    const CCPoint point = CCEGLView::sharedOpenGLView()->convertFromPixels(pixel);
    const auto known = std::find_if(_moves.begin(), _moves.end(), [key](const auto& finger) { return finger.key == key; });
    if (known == _moves.end()) {
        _moves.push_back({key, point});
    } else {
        known->point = point;
    }
}

void Window::_sendMoves() {
    if (_moves.empty()) return;
    // The list is emptied before the dispatcher runs, so anything that leads back here during the
    // call doesn't send the same moves twice.
    const auto moves = std::exchange(_moves, {});
    CCDirector::sharedDirector()->getTouchDispatcher()->handleFingers(Phase::Moved, moves);
}

}  // namespace os
