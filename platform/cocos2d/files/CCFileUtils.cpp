/*
 * Reads and replaces whole files. Both reading methods go through _read, which opens the file and
 * leaves the limit on its length to read. Writing fills a temporary file, has it stored and then
 * renames it over the target. Failures are logged with errno, so nothing may change errno between
 * the failing call and the log line.
 */
#include "cocos2d/files/CCFileUtils.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <limits>
#include <memory>

#include "cocos2d/base/CCLog.h"
#include "system/Folders.h"

namespace cocos2d {

namespace {

struct CloseFile {
    // unique_ptr does not call this for null, so a failed fopen needs no care.
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, CloseFile>;

bool read(std::FILE* file, std::size_t longest, std::string& data) {
    struct stat status;
    if (fstat(fileno(file), &status) != 0) return false;
    if (!S_ISREG(status.st_mode)) {
        // fopen can open a folder for reading, so the kind is checked here. No call has failed,
        // and the log line needs a reason.
        errno = EISDIR;
        return false;
    }
    data.resize(std::min(static_cast<std::size_t>(status.st_size), longest));
    // Cuts off the rest if the file gave fewer bytes than its size promised.
    data.resize(std::fread(data.data(), 1, data.size(), file));
    return !std::ferror(file);
}

// Also asks the disk to store it, since the rename that follows may reach the disk first.
bool writeAll(int descriptor, const std::string& data) {
    std::size_t written = 0;
    while (written < data.size()) {
        const ssize_t step = write(descriptor, data.data() + written, data.size() - written);
        // An interrupted write is tried again, and a partial one goes on from where it stopped.
        if (step < 0 && errno != EINTR) return false;
        if (step > 0) written += static_cast<std::size_t>(step);
    }
    return fdatasync(descriptor) == 0;
}

}  // namespace

CCFileUtils* CCFileUtils::sharedFileUtils() {
    static auto* utils = new CCFileUtils;
    return utils;
}

std::string CCFileUtils::fullPathForFilename(const std::string& name) const {
    return name.empty() || name.front() == '/' ? name : os::getResourcePath() + name;
}

bool CCFileUtils::isFileExist(const std::string& path) const { return !path.empty() && access(fullPathForFilename(path).c_str(), F_OK) == 0; }

std::string CCFileUtils::getFileData(const std::string& path, const char* mode) const {
    return _read(path, mode, std::numeric_limits<std::size_t>::max());
}

std::string CCFileUtils::getFileStart(const std::string& path, std::size_t length) const { return _read(path, "rb", length); }

std::string CCFileUtils::_read(const std::string& path, const char* mode, std::size_t longest) const {
    std::string data;
    const File file(std::fopen(fullPathForFilename(path).c_str(), mode));
    if (file && read(file.get(), longest, data)) return data;
    CCLog("Cocos2d: cannot read %s: %s", path.c_str(), std::strerror(errno));
    return "";
}

bool CCFileUtils::writeFileData(const std::string& path, const std::string& data) const {
    std::string temporary = path + ".XXXXXX";
    // Fills in the six X and creates the file in the same folder, since rename cannot cross file
    // systems.
    const int descriptor = mkstemp(temporary.data());
    bool stored = descriptor >= 0 && writeAll(descriptor, data);
    // close stands first so that it runs even after a failed write. Its own failure counts too, as
    // it may report a late write error.
    if (descriptor >= 0) stored = close(descriptor) == 0 && stored;
    if (stored && std::rename(temporary.c_str(), path.c_str()) == 0) return true;
    CCLog("Cocos2d: cannot write %s: %s", path.c_str(), std::strerror(errno));
    // Comes after the log line, since unlink may change errno.
    if (descriptor >= 0) unlink(temporary.c_str());
    return false;
}

}  // namespace cocos2d
