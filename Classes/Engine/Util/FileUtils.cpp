/*
 * Finds, reads and writes the game's files on top of the platform layer, the C library and
 * cocos2d. Content names are looked up among the downloaded files before the shipped ones.
 * Protected texts are encrypted first and then take the same way as plain ones: into a synced
 * temporary file, renamed over the target, with the folder synced last. Helpers return false after
 * logging, so the steps are chained with && and stop at the first failure.
 */
#include "Util/FileUtils.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "Util/crashLog.h"
#include "Util/crypto.h"
#include "Util/platform.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "vorlane.h"

namespace vorlane::FileUtils {

namespace {

constexpr char kContentFolder[] = "data/content/";

// Reads errno, so it has to run before another call can change it.
std::string describeError(const std::string& what, const std::string& name) {
    return "[FileUtils] Error " + what + " " + name + " - " + std::strerror(errno);
}

// Returns false so that "step || fail(...)" logs a failed step and still yields its result.
bool fail(const std::string& what, const std::string& name) {
    crashLog(describeError(what, name));
    return false;
}

// A rename changes the folder, not the file, so the folder needs a sync of its own before the new
// name is sure to survive a power cut.
bool syncDirectory(const std::string& path) {
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY);
    if (folder < 0) return fail("opening directory", path);
    const bool synced = fsync(folder) == 0 || fail("syncing directory", path);
    close(folder);
    return synced;
}

bool writeAndSync(const std::string& path, const void* bytes, std::size_t size) {
    const std::string name = getFileNameOrPath(path);
    std::FILE* file = std::fopen(path.c_str(), "wb");
    if (!file) return fail("opening file", name);
    // The order matters: fflush() hands the buffer of the C library to the system, and fsync()
    // brings it from there to the disk. Syncing first would miss the bytes still in the buffer.
    const bool written = (std::fwrite(bytes, 1, size, file) == size || fail("writing to file", name)) &&
                         (std::fflush(file) == 0 || fail("flushing file", name)) && (fsync(fileno(file)) == 0 || fail("syncing file", name));
    // Reached after a failed step too, so the handle is not leaked. After success nothing is left
    // in the buffer, so the result of closing is not needed.
    std::fclose(file);
    return written;
}

bool keepOutOfBackup(const std::string& path, bool keepInBackup) { return keepInBackup || platform::excludeFromBackup(path); }

std::size_t lastSeparator(const std::string& path) { return path.find_last_of("/\\"); }

using KeyReader = bool (*)(const std::string& path, std::string& password, std::string& salt, std::string& iv);

std::string readEncrypted(const std::string& path, const std::string& keyPath, KeyReader readKey) {
    const std::string file = readFile(path);
    std::string text, password, salt, iv;
    // The key is not read when there is nothing to decrypt.
    if (file.empty() || keyPath.empty() || !readKey(keyPath, password, salt, iv)) return "";
    crypto::decryptText(file, text, password, salt, iv);
    return text;
}

}  // namespace

std::string getLibraryPath() { return platform::getWritablePath(); }

std::string getTemporaryPath() { return platform::getTemporaryPath(); }

std::string getBundlePath() { return platform::getResourcePath(); }

std::string getContentUpdatePath() { return getLibraryPath() + kContentFolder; }

uint64_t getFreeDiskSpace() { return platform::getFreeDiskSpace(); }

std::string resolveContentPath(const std::string& name) {
    // The front is the downloaded copy if there is one, by the order in which findContentCopies()
    // looks.
    const std::vector<std::string> copies = findContentCopies(name);
    return copies.empty() ? "" : copies.front();
}

// Names also come from downloaded files: none may lead out of the content.
std::vector<std::string> findContentCopies(const std::string& name) {
    const std::filesystem::path path = name;
    std::vector<std::string> copies;
    // Compares whole path elements: "a/../b" is refused although it would end inside the content,
    // while "a..b" is allowed.
    if (path.is_absolute() || std::find(path.begin(), path.end(), "..") != path.end()) return copies;
    // The order of the two roots decides which copy wins.
    for (const std::string& root : {getContentUpdatePath(), getBundlePath() + kContentFolder}) {
        if (fileExists(root + name) || isDirectory(root + name)) copies.push_back(root + name);
    }
    return copies;
}

// An empty folder gives "/" plus the name, which undoes getDirectory("/a"), where the folder is
// "".
std::string joinPath(const std::string& folder, const std::string& name) {
    return folder + (!folder.empty() && folder.back() == '/' ? "" : "/") + name;
}

std::string getDirectory(const std::string& path) {
    const std::size_t place = lastSeparator(path);
    return place == std::string::npos ? "" : path.substr(0, place);
}

std::string getDirectoryName(const std::string& path) { return getDirectory(path); }

std::string getFileName(const std::string& path) {
    const std::size_t place = lastSeparator(path);
    return place == std::string::npos ? "" : path.substr(place + 1);
}

std::string getFileNameOrPath(const std::string& path) { return path.substr(lastSeparator(path) + 1); }  // npos + 1 is 0

bool staysInFolder(const std::string& name) {
    // The added slashes let one search find ".." at the start, in the middle and at the end:
    // "a/.." becomes "/a/../". A name such as "..a" passes.
    const std::string steps = "/" + name + "/";
    return !name.empty() && name[0] != '/' && name.find('\\') == std::string::npos && steps.find("/../") == std::string::npos;
}

bool fileExists(const std::string& path) { return CCFileUtils::sharedFileUtils()->isFileExist(path); }

bool isDirectory(const std::string& path) { return platform::directoryExists(path); }

int64_t getFileSize(const std::string& path) {
    std::error_code error;
    // The overload with an error code does not throw when the file is missing.
    const uintmax_t size = std::filesystem::file_size(path, error);
    return error ? 0 : static_cast<int64_t>(size);
}

std::vector<std::string> listFiles(const std::string& folder, bool recursive) {
    std::vector<std::string> names;
    for (std::string& name : platform::listDirectory(folder)) {
        // The platform marks folders with a final "/", and entries must not be empty, since back()
        // needs a character. From "a/", "a/b.txt" and "c.txt" a recursive call returns "a/b.txt"
        // and "c.txt", a plain one "a" and "c.txt". The mark has to go before the search for "/",
        // or "a/" would count as something deeper down.
        const bool isFolder = name.back() == '/';
        if (isFolder) name.pop_back();
        if (recursive ? !isFolder : name.find('/') == std::string::npos) names.push_back(name);
    }
    return names;
}

bool createDirectory(const std::string& path, bool withParents) { return platform::createDirectory(path, withParents); }

bool removeFile(const std::string& path) { return !fileExists(path) || std::remove(path.c_str()) == 0 || fail("removing file", path); }

// Unlike removeFile(), answers false when there is nothing to remove.
bool removeDirectory(const std::string& path) { return isDirectory(path) && platform::removePath(path); }

bool renameFile(const std::string& from, const std::string& to) {
    if (std::rename(from.c_str(), to.c_str()) == 0) return true;
    // The text is made once, before CCLog() can change errno.
    const std::string line = describeError("renaming file to", to);
    CCLog("%s", line.c_str());
    crashLog(line);
    return false;
}

bool moveToDirectory(const std::string& from, const std::string& folder, const std::string& name) {
    const std::string target = joinPath(folder, name);
    // Taken from the joined path, since the name may hold folders itself: "x" and "sub/a.txt" need
    // "x/sub".
    const std::string targetFolder = getDirectory(target);
    return (isDirectory(targetFolder) || createDirectory(targetFolder, true)) && renameFile(from, target);
}

std::string readFile(const std::string& path) { return platform::readFile(path); }

std::string readProtectedFile(const std::string& path) { return readEncrypted(path, getSaveKeyPath(), crypto::readKeyMaterialB); }

std::string readContentFile(const std::string& path) {
    std::string text;
    for (const std::string& key : findContentCopies("fuzd.hul")) {
        // The next key file is tried only while there is no text, so an unusable downloaded key
        // falls back to the shipped one.
        if (text.empty()) text = readEncrypted(path, key, crypto::readKeyMaterialA);
    }
    return text;
}

std::string getSaveKeyPath() { return getLibraryPath() + "vackp.gfu"; }

bool writeProtectedFile(const std::string& text, const std::string& path, bool keepInBackup, const std::string& keyPath,
                        const std::string& password) {
    // Without a key file the text is written unencrypted, even when a password is given. Such a
    // file is for readFile(), not for readProtectedFile().
    if (keyPath.empty()) return writeFileAtomically(text.data(), text.size(), path, keepInBackup);
    std::string file, key = password, salt, iv;
    return crypto::readOrCreateKeyMaterial(keyPath, key, salt, iv) && crypto::encryptText(text, file, key, salt, iv) &&
           writeFileAtomically(file.data(), file.size(), path, keepInBackup);
}

// Written under a name of its own in the temporary folder, then moved over the old file.
bool writeFileAtomically(const void* bytes, std::size_t size, const std::string& path, bool keepInBackup) {
    static std::atomic<unsigned> count{0};
    // The path must include a folder, because the file is moved into it and the folder is synced
    // afterwards.
    const std::string name = getFileNameOrPath(path), folder = getDirectory(path);
    // The counter keeps two threads that write the same name apart: "a.dat.1.tmp" and
    // "a.dat.2.tmp". The temporary folder has to be on the file system of the target, since a
    // rename can't cross to another.
    const std::string temporary = getTemporaryPath() + name + "." + std::to_string(++count) + ".tmp";
    if (!writeAndSync(temporary, bytes, size) || !moveToDirectory(temporary, folder, name)) {
        std::remove(temporary.c_str());
        return false;
    }
    // From here on the new file is in place, even if one of these two steps answers false.
    return syncDirectory(folder) && keepOutOfBackup(path, keepInBackup);
}

bool appendToFile(const void* bytes, std::size_t size, const std::string& path, bool keepInBackup) {
    const std::string name = getFileNameOrPath(path);
    // Adds to the file directly, without temporary file or sync, and creates it when missing. The
    // folder must exist.
    std::FILE* file = std::fopen(path.c_str(), "ab");
    if (!file) return fail("opening file", name);
    // Kept apart from the closing, so that the file is closed after a failed write too.
    const bool written = std::fwrite(bytes, 1, size, file) == size;
    const bool closed = std::fclose(file) == 0;  // the last bytes are written here
    return ((written && closed) || fail("writing to file", name)) && keepOutOfBackup(path, keepInBackup);
}

}  // namespace vorlane::FileUtils
