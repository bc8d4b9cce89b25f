#pragma once

#include <mutex>
#include <string>
#include <unordered_map>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// Finds and reads files. An absolute path is taken as it is; a relative one is looked up in the shipped files. Callable from
// any thread.
class CCFileUtils : public CCObject {
public:
    static CCFileUtils* sharedFileUtils();

    std::string fullPathForFilename(const std::string& name);
    bool isFileExist(const std::string& path);  // true for folders too
    void purgeCachedEntries();
    // The whole file; empty when unreadable, with a log line.
    std::string getFileData(const std::string& path, const char* mode = "rb");

private:
    std::mutex _mutex;
    std::unordered_map<std::string, std::string> _fullPaths;
};

}  // namespace cocos2d
