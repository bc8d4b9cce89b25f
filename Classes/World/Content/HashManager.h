#pragma once

#include <atomic>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// A fingerprint for every piece of the content, so that the server can tell what has changed: of a file its SHA-1, of a folder one over
// those of its files, whatever their names. A downloaded file counts in place of the shipped one. All are computed once, on a thread of
// their own, and kept in "data/content/hashes.json". Callable from any thread after the first getInstance().
//
// A key is a path from "data/content" on, without a "/" at its end. Entries are the pieces that are updated as a whole; their names begin
// below "data/content", and folders end with "/".
class HashManager {
public:
    static HashManager* getInstance();
    HashManager();  // reads the file, or begins to make it
    ~HashManager();

    void setInstalledCities(const std::vector<int>& cityIds);  // each adds its entries; told by the downloads

    std::string getHash(const std::string& path);  // "" when there are no files
    void updateHash(const std::string& key);
    void updateCityHashes(int cityId);
    // Paths below "data/content"; the excluded files, by their full paths, count for nothing from then on.
    void updateHashesForFiles(const std::vector<std::string>& paths, const std::set<std::string>& excluded);
    void saveHashes(bool rebuild);  // rebuild: computes what is missing
    static bool hashesFileExists();

    std::set<std::string> getContentEntries();
    std::string findEntry(const std::string& path);                                                  // that holds a path below "data/content"; or ""
    static std::set<std::string> toContentRelativePaths(const std::vector<std::string>& fullPaths);  // others are left out
    static std::vector<std::string> listEntryFiles(const std::string& key);                          // full paths

private:
    using Hashes = std::map<std::string, std::string>;  // by key

    void _load();
    std::string _computeHash(const std::string& key);
    void _replaceHash(const std::string& key, const std::string& hash);
    bool _writeFile();

    std::thread _saveThread;
    std::mutex _saving;  // one save at a time
    std::atomic<bool> _ending{false};

    std::recursive_mutex _mutex;  // guards what follows
    Hashes _hashes;
    std::set<std::string> _excludedFiles;
    std::set<std::string> _entries;
};

// Reads the file of fingerprints. A text that merely ends too early gives what it holds.
class HashManagerParser {
public:
    std::map<std::string, std::string> parse(const std::string& text);
    bool hasFailed() const { return _failed; }

private:
    std::map<std::string, std::string> _hashes;
    std::string _key;
    bool _failed = true;
};

}  // namespace vorlane
