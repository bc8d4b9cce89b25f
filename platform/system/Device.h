#pragma once

#include <cstdint>
#include <functional>
#include <string>

// What the game asks about the machine, the user's language and the network.
namespace os {

// --- folders; each ends with "/" and exists
std::string getResourcePath();   // shipped files, read-only
std::string getLibraryPath();    // saves, caches, downloads
std::string getTemporaryPath();  // beside the library on the same file system, private to the user
void setLibraryPath(const std::string& path);  // for tests and several players; the temporary folder moves along
void setResourcePath(const std::string& path);

// --- opening addresses
bool openUrl(const std::string& url);  // http, https and mailto

// --- network
int getReachability();             // 0 none, 1 network, 2 mobile
void setReachability(int status);  // holds from then on; -1: look at the network again
std::string getProxyHost();        // "" when there is none
int getProxyPort();                // -1 when there is none

// --- language
struct Locale {
    std::string language, country, script;  // all empty: English
};
Locale getPreferredLocale();
void setPreferredLocale(const Locale& locale);
std::string formatCurrency(const std::string& code, float amount);

// --- screen
struct Insets {
    float top = 0, left = 0, bottom = 0, right = 0;
};
Insets getSafeAreaInsets();
void setSafeAreaInsets(const Insets& insets);
int getDotsPerInch();
void setDotsPerInch(int dpi);

// --- program and machine
std::string getAppVersion();
std::string getBuildNumber();  // a whole number
std::string getAppName();
std::string getSystemVersion();
std::string getMachineName();
std::string getDeviceModel();
std::string getAdvertisingId();
uint64_t getFreeDiskSpace();

// --- clock
int64_t getTimeMillis();
void setTime(std::function<int64_t()> millis);  // null: the system's again

}  // namespace os
