// The part of platform that deals with files.
#include <algorithm>
#include <filesystem>

#include "Util/crashLog.h"
#include "Util/platform.h"
#include "cocos2d/files/CCFileUtils.h"
#include "system/Device.h"
#include "system/Folders.h"
#include "vorlane.h"

namespace fs = std::filesystem;

namespace vorlane::platform {

std::string getWritablePath() { return os::getLibraryPath(); }

std::string getTemporaryPath() { return os::getTemporaryPath(); }

std::string getResourcePath() { return os::getResourcePath(); }

bool directoryExists(const std::string& path) {
    std::error_code error;
    // Opening the folder is the test, so a file, a missing folder and one that can't be read all
    // give false.
    fs::directory_iterator(path, error);
    return !error;
}

bool createDirectory(const std::string& path, bool withParents) {
    std::error_code error;
    // A folder that exists already is no error and counts as success, so the answer rests on error
    // and not on the returned bool.
    withParents ? fs::create_directories(path, error) : fs::create_directory(path, error);
    if (error) crashLog("[FileUtils] Error creating directory " + path + " - " + error.message());
    return !error;
}

bool removePath(const std::string& path) {
    std::error_code error;
    // On failure the count is the largest uintmax_t value, which is above 0 too, so error has to
    // be asked as well.
    return fs::remove_all(path, error) > 0 && !error;
}

std::string readFile(const std::string& path) { return CCFileUtils::sharedFileUtils()->getFileData(path); }

std::vector<std::string> listDirectory(const std::string& path) {
    std::vector<std::string> names;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error)) {
        const bool isFolder = entry->is_directory(error);
        names.push_back(entry->path().lexically_relative(path).string() + (isFolder ? "/" : ""));
    }
    // The iterator promises no order within a folder. Sorting also keeps "maps/" before
    // "maps/a.txt", since a prefix sorts first.
    std::sort(names.begin(), names.end());
    return names;
}

uint64_t getFreeDiskSpace() { return os::getFreeDiskSpace(); }

bool excludeFromBackup(const std::string&) { return true; }  // nothing here is backed up by the system

}  // namespace vorlane::platform
