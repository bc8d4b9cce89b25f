/*
 * Writes each line with a UTC time under a mutex, and closes the file again before append()
 * returns.
 */
#include "services/CrashLog.h"

#include <ctime>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "system/Device.h"
#include "system/Folders.h"

namespace sdk {

namespace {

constexpr std::uintmax_t kLargestFile = 256 * 1024;

std::mutex mutex;

std::string timeStamp() {
    const std::time_t now = os::getTimeMillis() / 1000;
    std::tm parts;
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S ", gmtime_r(&now, &parts));
    return text;
}

}  // namespace

void CrashLog::append(const std::string& line) {
    std::lock_guard<std::mutex> lock(mutex);
    const std::string path = os::getLibraryPath() + "crash.log";
    std::error_code missing;
    const std::uintmax_t size = std::filesystem::file_size(path, missing);
    // A file that does not exist yet gives an error and the largest possible size, so without the
    // first test it would count as full.
    const bool isFull = !missing && size >= kLargestFile;
    std::ofstream(path, isFull ? std::ios::trunc : std::ios::app) << timeStamp() << line << '\n';
}

void CrashLog::setUser(const std::string& id) { append("[User] " + id); }

}  // namespace sdk
