#pragma once

#include <cstdint>
#include <functional>
#include <string>

// What the game asks about the machine and about its own build.
namespace os {

// --- screen
struct Insets {
    float top = 0, left = 0, bottom = 0, right = 0;
};
Insets getSafeAreaInsets();
void setSafeAreaInsets(const Insets& insets);
int getDotsPerInch();  // 160 unless set, so that both layouts can be seen
void setDotsPerInch(int dpi);

// --- program and machine
std::string getAppName();
std::string getAppVersion();
std::string getBuildNumber();    // a whole number
std::string getSystemVersion();  // new enough for everything that the game tests it for
std::string getMachineName();
std::string getDeviceModel();
uint64_t getFreeDiskSpace();  // bytes, where the library folder lies

// --- clock
int64_t getTimeMillis();
void setTime(std::function<int64_t()> millis);  // null: the system's again

}  // namespace os
