#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// The game's files: where they lie, how they are found, and writers that leave either the old file or the whole new one.
// Failures are logged and answered with false or "". Callable from any thread.
namespace vorlane::FileUtils {

// --- folders; each ends with "/"
std::string getLibraryPath();  // saves, caches, key files
std::string getTemporaryPath();
std::string getBundlePath();         // shipped, read-only
std::string getContentUpdatePath();  // downloaded content
uint64_t getFreeDiskSpace();
// Where an item of the content lies: downloaded, else shipped, else "".
std::string resolveContentPath(const std::string& name);
std::vector<std::string> findContentCopies(const std::string& name);  // all of them in that order, for those who can do without a damaged one

// --- paths as texts; "/" and "\" both separate
std::string joinPath(const std::string& folder, const std::string& name);
std::string getDirectory(const std::string& path);       // without the separator; "" when there is none
std::string getDirectoryName(const std::string& path);   // the same
std::string getFileName(const std::string& path);        // "" without a separator
std::string getFileNameOrPath(const std::string& path);  // the whole path without one
// Whether it stays below the folder that it is put behind: for names that come from files and servers.
bool staysInFolder(const std::string& name);

// --- files and folders
bool fileExists(const std::string& path);  // also true for a folder
bool isDirectory(const std::string& path);
int64_t getFileSize(const std::string& path);  // 0 when there is none
// Names relative to the folder: what lies in it, or with everything below it the files alone.
std::vector<std::string> listFiles(const std::string& folder, bool recursive);
bool createDirectory(const std::string& path, bool withParents);
bool removeFile(const std::string& path);  // also true when there is none
bool removeDirectory(const std::string& path);
bool renameFile(const std::string& from, const std::string& to);
bool moveToDirectory(const std::string& from, const std::string& folder, const std::string& name);  // makes the folder

// --- readers
std::string readFile(const std::string& path);
std::string readProtectedFile(const std::string& path);  // encrypted with the key of the stores
std::string readContentFile(const std::string& path);    // encrypted with the key of the content

// --- writers
std::string getSaveKeyPath();
// Encrypts with the key file when one is named, making it on first use. A password (base64) replaces that of the key file.
bool writeProtectedFile(const std::string& text, const std::string& path, bool keepInBackup, const std::string& keyPath,
                        const std::string& password = "");
bool writeFileAtomically(const void* bytes, std::size_t size, const std::string& path, bool keepInBackup);
bool appendToFile(const void* bytes, std::size_t size, const std::string& path, bool keepInBackup);

}  // namespace vorlane::FileUtils
