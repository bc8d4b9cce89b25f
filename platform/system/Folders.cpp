#include "system/Folders.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <mutex>

#include "cocos2d/base/CCLog.h"

namespace fs = std::filesystem;

namespace os {

namespace {

int lockedFolder = -1;  // stays open, or the lock would go

std::string environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

fs::path defaultResources() {
    const std::string chosen = environment("THISTLEGROVE_CONTENT");
    if (!chosen.empty()) return chosen;
    std::error_code error;
    const fs::path programFolder = fs::read_symlink("/proc/self/exe", error).parent_path();
    return programFolder.parent_path().parent_path() / "content";
}

fs::path defaultLibrary() {
    const fs::path data = environment("XDG_DATA_HOME");
    const fs::path base = data.is_absolute() ? data : fs::path(environment("HOME")) / ".local/share";
    return base / "thistlegrove";
}

// Absolute, with one "/" at its end.
std::string withSlash(const fs::path& path) { return (fs::absolute(path).lexically_normal() / "").string(); }

// A folder that cannot be made is answered all the same: whoever writes there gets the error.
void make(const std::string& path, fs::perms forbidden) {
    std::error_code error;
    fs::create_directories(path, error);
    if (!error) fs::permissions(path, forbidden, fs::perm_options::remove, error);
    if (error) cocos2d::CCLog("Cocos2d: no folder %s: %s", path.c_str(), error.message().c_str());
}

// Found on first use and read on every thread.
struct Folders {
    std::mutex mutex;
    std::string resources, library, temporary;

    // Saves are written in the temporary folder and moved, which works only within a disk, and within what is mounted: so the library holds it.
    void useLibrary(const fs::path& path) {
        library = withSlash(path);
        temporary = library + ".temporary/";
        make(library, fs::perms::none);
        make(temporary, fs::perms::group_all | fs::perms::others_all);
    }
};

Folders& folders() {
    static auto* folders = new Folders;
    return *folders;
}

// The library folder or the temporary one.
std::string writableFolder(std::string Folders::*which) {
    std::lock_guard<std::mutex> lock(folders().mutex);
    if (folders().library.empty()) folders().useLibrary(defaultLibrary());
    return folders().*which;
}

}  // namespace

std::string getResourcePath() {
    std::lock_guard<std::mutex> lock(folders().mutex);
    if (folders().resources.empty()) folders().resources = withSlash(defaultResources());
    return folders().resources;
}

std::string getLibraryPath() { return writableFolder(&Folders::library); }
std::string getTemporaryPath() { return writableFolder(&Folders::temporary); }

// Whoever is about to end still has a shared lock.
Library lockLibrary() {
    const int folder = open(getLibraryPath().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const auto lock = [folder](int kind) { return folder < 0 || flock(folder, kind | LOCK_NB) == 0 || errno != EWOULDBLOCK; };
    if (lock(LOCK_EX)) {
        lockedFolder = folder;
        return Library::Ours;
    }
    const bool isClosing = lock(LOCK_SH);
    close(folder);
    return isClosing ? Library::Closing : Library::InUse;
}

void announceEnd() { flock(lockedFolder, LOCK_SH | LOCK_NB); }

void setLibraryPath(const std::string& path) {
    std::lock_guard<std::mutex> lock(folders().mutex);
    folders().useLibrary(path);
}

void setResourcePath(const std::string& path) {
    std::lock_guard<std::mutex> lock(folders().mutex);
    folders().resources = withSlash(path);
}

}  // namespace os
