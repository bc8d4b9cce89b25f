#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "vorlane.h"

// What the game asks of the system it runs on (not to be taken for the folder platform/, the layer below). Callable from any thread.
namespace vorlane::platform {

// --- folders; each ends with "/"
std::string getWritablePath();  // saves, caches, downloads
std::string getTemporaryPath();
std::string getResourcePath();  // shipped, read-only

// --- files; failures are answered with false or nothing
bool directoryExists(const std::string& path);
bool createDirectory(const std::string& path, bool withParents = true);
bool removePath(const std::string& path);  // a folder with everything in it; false when there is nothing
std::string readFile(const std::string& path);
// Everything below a folder, relative to it; a sub-folder ends with "/" and stands before what is in it.
std::vector<std::string> listDirectory(const std::string& path);
uint64_t getFreeDiskSpace();
bool excludeFromBackup(const std::string& path);

// --- network and addresses
bool isNetworkReachable();
std::string getHttpProxyHost();  // "" when there is none
int getHttpProxyPort();          // -1 when there is none
void openUrl(const std::string& url);
void openUrlString();  // the game's page in the store

// --- questions, clock, life
void showNativeAlert(const std::string& title, const std::string& message);
bool getApplicationState();  // true while the game is active

// --- program and device
struct Insets {
    float top, left, bottom, right;
};
Insets getSafeAreaInsets();  // design points
std::string getAppVersion();
std::string getBuildNumber();
std::string getSystemVersion();
bool isSystemVersionAtLeast(const std::string& version);  // part by part, as numbers
std::string getMachineName();
std::string getDeviceModel();
CCDictionary* getDeviceInfo();  // "installed_version" and "device"
std::string stripBundlePrefix(const std::string& productId);
std::string formatPrice(const std::string& currencyCode, float amount);

// --- reminders
void requestNotificationPermission();

}  // namespace vorlane::platform

namespace vorlane {

// Well-formed by the standard: no overlong forms, no surrogates, nothing above U+10FFFF.
bool isValidUtf8(const std::string& text);

}  // namespace vorlane
