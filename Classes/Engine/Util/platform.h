#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What the game asks of the system it runs on. Callable from any thread.
namespace vorlane::platform {

// --- folders; each ends with "/"
std::string getWritablePath();   // saves, caches, downloads
std::string getTemporaryPath();
std::string getResourcePath();   // shipped, read-only

// --- files; failures are answered with false or nothing
bool directoryExists(const std::string& path);
bool createDirectory(const std::string& path, bool withParents = true);
bool removePath(const std::string& path);  // a folder with everything in it; false when there is nothing
std::string readFile(const std::string& path);
// Everything below a folder, relative to it; a sub-folder ends with "/" and stands before what is in it.
std::vector<std::string> listDirectory(const std::string& path);
uint64_t getFreeDiskSpace();
bool excludeFromBackup(const std::string& path);

}  // namespace vorlane::platform
