/*
 * Answers questions about screen, build, machine and time from settable values, build constants
 * and the system. Only the clock has a lock, as it is the one that other threads ask. A function
 * given to setTime replaces the system's time for all callers until null is set.
 */
#include "system/Device.h"

#include <sys/utsname.h>

#include <chrono>
#include <filesystem>
#include <mutex>
#include <utility>

#include "buildSettings.h"
#include "system/Folders.h"

namespace os {

namespace {

Insets safeArea;
int dotsPerInch = 160;

// Asked on every thread.
struct Clock {
    std::mutex mutex;
    std::function<int64_t()> millis;
};

// Never deleted, so that a thread still running at the program's end can ask the time.
Clock& clock() {
    static auto* clock = new Clock;
    return *clock;
}

}  // namespace

Insets getSafeAreaInsets() { return safeArea; }
void setSafeAreaInsets(const Insets& insets) { safeArea = insets; }
int getDotsPerInch() { return dotsPerInch; }
void setDotsPerInch(int dpi) { dotsPerInch = dpi; }

std::string getAppName() { return APP_NAME; }
std::string getAppVersion() { return APP_VERSION; }
std::string getBuildNumber() { return APP_BUILD_NUMBER; }
std::string getSystemVersion() { return "16.0"; }

std::string getMachineName() {
    utsname machine;
    return uname(&machine) == 0 ? machine.machine : "";
}

std::string getDeviceModel() { return "Linux"; }

uint64_t getFreeDiskSpace() {
    std::error_code error;
    const auto space = std::filesystem::space(getLibraryPath(), error);
    // A failure counts as a full disk instead of throwing.
    return error ? 0 : space.available;
}

int64_t getTimeMillis() {
    std::lock_guard<std::mutex> lock(clock().mutex);
    // Runs with the mutex held, so the function must not call getTimeMillis or setTime itself: it
    // would lock up.
    if (clock().millis) return clock().millis();
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count();
}

void setTime(std::function<int64_t()> millis) {
    std::lock_guard<std::mutex> lock(clock().mutex);
    clock().millis = std::move(millis);
}

}  // namespace os
