#pragma once

#include <string>

// The life of the program: its window, its frames, and what the system tells it.
namespace os {

struct LaunchOptions {
    std::string url;             // an address that the game was opened with
    std::string notificationId;  // a notification that it was opened with
};

// Keys that work wherever no text is edited: Escape leaves what is on top, Return presses a button that stands alone.
enum class Key { Escape, Return };

// Told of the program's life, on the main thread. Becoming active is also sent once after the launch.
class ApplicationDelegate {
public:
    virtual ~ApplicationDelegate() = default;
    virtual bool applicationDidFinishLaunchingWithOptions(const LaunchOptions& options) { return true; }  // false: not told of the url again
    virtual void applicationWillResignActive() {}
    virtual void applicationDidBecomeActive() {}
    virtual void applicationDidEnterBackground() {}
    virtual void applicationWillEnterForeground() {}
    virtual void applicationDidReceiveMemoryWarning() {}
    virtual void applicationWillTerminate() {}
    virtual bool applicationOpenURL(const std::string& url) { return false; }
    virtual void reachabilityChanged() {}
    virtual void keyPressed(Key key) {}  // while no message of the system is shown, which is asked first
};

// The program's main: open, 60 frames a second until the end, close. Answers the exit code. While another window has the focus, the
// still picture is drawn only when the system asks for it, and now and then.
int run(int argc, char** argv, ApplicationDelegate& delegate);

// The three steps of run, for programs that make the frames themselves.
struct WindowOptions {
    std::string title;
    int width = 0, height = 0;  // pixels; 0: as the user left it, at first most of the display
    bool offscreen = false;     // needs no display
};
bool open(const WindowOptions& window, const LaunchOptions& launch, ApplicationDelegate& delegate);
bool frame();  // input, then one frame of the director; false once the program should end, and has saved
void close();  // resigns, enters the background, terminates, waits a little for background posts; the window goes first

// What the window tells, callable by whoever plays the user.
void setActive(bool active);        // focus lost or back
void setInBackground(bool hidden);  // minimised or shown again
bool isActive();
void requestEnd();  // as closing the window does
void press(Key key);

}  // namespace os
