#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// Finds, reads and writes whole files. An absolute path is taken as it is; a relative one lies in the shipped files. Callable
// from any thread.
class CCFileUtils : public CCObject {
public:
    static CCFileUtils* sharedFileUtils();

    std::string fullPathForFilename(const std::string& name) const;
    bool isFileExist(const std::string& path) const;  // true for folders too
    // The whole file; empty when unreadable, with a log line.
    std::string getFileData(const std::string& path, const char* mode = "rb") const;
    std::string getFileStart(const std::string& path, std::size_t length) const;  // the same, but no more than that
    // Writes beside the file and renames, so that a reader finds the old content or the new one. False with a log line.
    bool writeFileData(const std::string& path, const std::string& data) const;

private:
    CCFileUtils() = default;
    std::string _read(const std::string& path, const char* mode, std::size_t longest) const;
};

}  // namespace cocos2d
