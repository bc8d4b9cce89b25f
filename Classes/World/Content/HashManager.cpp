/*
 * Keeps a map from content keys to SHA-1 fingerprints and mirrors it in a JSON file. On the first
 * use the constructor either parses that file or starts a thread that hashes the entries and
 * writes it. From then on getHash answers from the map and computes what it lacks, while the
 * update methods hash again, replace the old values and save. The files behind a key come from the
 * bundle and the library folder together. _mutex guards the map and sets, and _saving, taken
 * before it, admits one save at a time.
 */
#include "Content/HashManager.h"

#include <yajl/yajl_parse.h>

#include <algorithm>
#include <fstream>
#include <memory>

#include "Json/CCJSONConverter.h"
#include "Player/storedValues.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"
#include "cocos2d/base/CCLog.h"
#include "system/Threads.h"

namespace vorlane {

namespace {

constexpr char kContent[] = "data/content";
constexpr char kNotHashed[] = "-1";  // a single file that is excluded

std::string getHashesPath() { return FileUtils::getLibraryPath() + "data/content/hashes.json"; }

bool startsWith(const std::string& text, const std::string& start) { return text.compare(0, start.size(), start) == 0; }

// Gives a path one spelling, so that the map holds it once: "pets/" and "data/content/pets" both
// become "data/content/pets".
std::string toKey(const std::string& path) {
    std::string key = startsWith(path, kContent) ? path : FileUtils::joinPath(kContent, path);
    if (key.back() == '/') key.pop_back();
    return key;
}

// Downloaded content last: it wins.
std::vector<std::string> getRoots() { return {FileUtils::getBundlePath(), FileUtils::getLibraryPath()}; }

// An unreadable file gives "", which adds nothing to the fingerprint of its folder.
std::string hashFile(const std::string& path) { return std::ifstream(path).good() ? crypto::sha1HexOfFile(path) : ""; }

std::set<std::string> buildEntries(const std::vector<int>& cityIds) {
    std::set<std::string> entries{"assets/",
                                  "avatar/",
                                  "default_product_info.json",
                                  "flashvars.json",
                                  "font/",
                                  "languages/",
                                  "pets/",
                                  "rules.json",
                                  "ads_config.json",
                                  "video_ad_mediation.json",
                                  "interstitial_ad_mediation.json"};
    for (const int id : cityIds) {
        const std::string city = "city_" + std::to_string(id);
        entries.insert(city + "/common/");
        // Only cities below 3 have a JSON entry: ids 1 and 5 add "city_1/common/", "city_1.json"
        // and "city_5/common/".
        if (id < 3) entries.insert(city + ".json");
    }
    return entries;
}

}  // namespace

HashManager* HashManager::getInstance() {
    static HashManager manager;
    return &manager;
}

// The entries must be set before _load, because the thread that it may start reads them. City 1
// stands alone until setInstalledCities replaces the set.
HashManager::HashManager() : _entries(buildEntries({1})) { _load(); }

HashManager::~HashManager() {
    // Set before the join, so that a running rebuild stops after the entry it is hashing. Without
    // the join, destroying a thread that is still joinable would end the program.
    _ending = true;
    if (_saveThread.joinable()) _saveThread.join();
}

void HashManager::_load() {
    if (!hashesFileExists()) {
        _saveThread = std::thread([this, work = std::make_shared<os::BackgroundWork>()] {
            ccSetThreadName("HashManager -- saveHashes");
            saveHashes(true);
        });
        return;
    }
    HashManagerParser parser;
    _hashes = parser.parse(FileUtils::readFile(getHashesPath()));
    // After a failed parse the map is empty and getHash computes on demand. With the file gone,
    // the next start builds it again, unless a save has written one by then.
    if (parser.hasFailed()) FileUtils::removeFile(getHashesPath());
}

bool HashManager::hashesFileExists() { return FileUtils::fileExists(getHashesPath()); }

void HashManager::setInstalledCities(const std::vector<int>& cityIds) {
    const std::lock_guard lock(_mutex);
    _entries = buildEntries(cityIds);
}

// --- fingerprints

std::string HashManager::getHash(const std::string& path) {
    const std::string key = toKey(path);
    // Held while hashing too, so other callers wait instead of computing the same key twice.
    // _computeHash locks the mutex again, which is why it is recursive.
    const std::lock_guard lock(_mutex);
    const auto known = _hashes.find(key);
    if (known != _hashes.end()) return known->second;
    const std::string hash = _computeHash(key);
    // An empty result is remembered as well, and stays until _replaceHash changes it. That of an
    // excluded file is not stored.
    return hash == kNotHashed ? "" : _hashes[key] = hash;
}

std::string HashManager::_computeHash(const std::string& key) {
    const std::vector<std::string> files = listEntryFiles(key);
    if (files.empty()) return "";
    std::vector<std::string> hashes;
    for (const std::string& file : files) {
        // Locked just for the lookup, so that a caller who doesn't hold the mutex leaves it free
        // during the slow hashing.
        std::unique_lock lock(_mutex);
        const bool excluded = _excludedFiles.count(file) > 0;
        lock.unlock();
        if (!excluded) hashes.push_back(hashFile(file));
    }
    const std::vector<std::string> roots = getRoots();
    const bool isFolder = std::any_of(roots.begin(), roots.end(), [&](const std::string& root) { return FileUtils::isDirectory(root + key); });
    // A single file yields one hash, or none when it is excluded.
    if (!isFolder) return hashes.size() == 1 ? hashes.front() : kNotHashed;
    // Sorting makes the result independent of the order in which the files were listed.
    std::sort(hashes.begin(), hashes.end());
    std::string all;
    for (const std::string& hash : hashes) all += hash;
    return crypto::sha1HexOfString(all);
}

// Also forgets those of everything below the key.
void HashManager::_replaceHash(const std::string& key, const std::string& hash) {
    // An excluded file leaves the map as it was.
    if (hash == kNotHashed) return;
    const std::lock_guard lock(_mutex);
    // The map is sorted, so the keys that begin with this one stand together from here on.
    auto place = _hashes.lower_bound(key);
    while (place != _hashes.end() && startsWith(place->first, key)) place = _hashes.erase(place);
    _hashes[key] = hash;
}

// Expects a finished key, since toKey is not applied here. _replaceHash has released _mutex before
// saveHashes takes _saving; holding it across that call could deadlock with a rebuild, which locks
// them in the opposite order.
void HashManager::updateHash(const std::string& key) {
    _replaceHash(key, _computeHash(key));
    saveHashes(false);
}

void HashManager::updateCityHashes(int cityId) { updateHash(std::string(kContent) + "/city_" + std::to_string(cityId) + "/common"); }

void HashManager::updateHashesForFiles(const std::vector<std::string>& paths, const std::set<std::string>& excluded) {
    // A set, so an entry with many changed files is hashed once. Paths outside the entries are
    // skipped.
    std::set<std::string> keys;
    for (const std::string& path : paths) {
        if (const std::string entry = findEntry(path); !entry.empty()) keys.insert(toKey(entry));
    }
    {
        const std::lock_guard lock(_mutex);
        // Must come before the hashing below, which looks these files up.
        _excludedFiles.insert(excluded.begin(), excluded.end());
    }
    for (const std::string& key : keys) _replaceHash(key, _computeHash(key));
    saveHashes(false);
}

// --- the file

void HashManager::saveHashes(bool rebuild) {
    const std::lock_guard saving(_saving);
    // Frees the autoreleased dictionary of _writeFile on return, whichever thread this runs on.
    const CCAutoreleasePool pool;
    if (rebuild) {
        // Removed first, so that a rebuild cut short leaves no file and _load starts another one
        // next time.
        FileUtils::removeFile(getHashesPath());
        for (const std::string& entry : getContentEntries()) {
            if (_ending) return;  // the next start goes on
            getHash(entry);
        }
    }
    // What a failed write may have left must not be read at the next start.
    if (!_writeFile()) FileUtils::removeFile(getHashesPath());
}

bool HashManager::_writeFile() {
    CCDictionary* hashes = CCDictionary::create();
    {
        // The lock covers only the copying; converting and writing work on the copy.
        const std::lock_guard lock(_mutex);
        for (const auto& [key, hash] : _hashes) putText(hashes, key, hash);
    }
    FileUtils::createDirectory(FileUtils::getDirectory(getHashesPath()), true);
    return FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromDictionary(hashes), getHashesPath(), false, "");
}

std::map<std::string, std::string> HashManagerParser::parse(const std::string& text) {
    // Static, so that the callbacks below can use it without a capture and still convert to the
    // plain function pointers that yajl takes.
    static constexpr auto self = [](void* context) { return static_cast<HashManagerParser*>(context); };
    static constexpr auto toText = [](const unsigned char* characters, std::size_t length) {
        return std::string(reinterpret_cast<const char*>(characters), length);
    };
    yajl_callbacks callbacks{};
    callbacks.yajl_map_key = [](void* context, const unsigned char* name, std::size_t length) {
        self(context)->_key = toKey(toText(name, length));
        // Zero would cancel the parse.
        return 1;
    };
    callbacks.yajl_string = [](void* context, const unsigned char* value, std::size_t length) {
        // Files the value under the key read last, which suits the flat object that _writeFile
        // makes.
        self(context)->_hashes[self(context)->_key] = toText(value, length);
        return 1;
    };
    const std::unique_ptr<yajl_handle_t, decltype(&yajl_free)> parser(yajl_alloc(&callbacks, nullptr, this), yajl_free);
    // yajl_complete_parse is not called, so a text that stops halfway still counts as ok.
    _failed = yajl_parse(parser.get(), reinterpret_cast<const unsigned char*>(text.data()), text.size()) != yajl_status_ok;
    if (_failed) _hashes.clear();
    return _hashes;
}

// --- entries and their files

std::set<std::string> HashManager::getContentEntries() {
    const std::lock_guard lock(_mutex);
    // A copy, so callers can loop over it without the lock while setInstalledCities replaces the
    // set.
    return _entries;
}

std::string HashManager::findEntry(const std::string& path) {
    for (const std::string& entry : getContentEntries()) {
        // The "/" at the end of folder entries matters: "font/a.ttf" belongs to "font/", but
        // "fonts/a.ttf" does not.
        if (startsWith(path, entry)) return entry;
    }
    return "";
}

std::set<std::string> HashManager::toContentRelativePaths(const std::vector<std::string>& fullPaths) {
    std::set<std::string> relative;
    for (const std::string& path : fullPaths) {
        for (const std::string& root : getRoots()) {
            const std::string content = root + kContent + "/";
            // The shipped and the downloaded copy of a file give the same relative path, which the
            // set keeps once.
            if (startsWith(path, content)) relative.insert(path.substr(content.size()));
        }
    }
    return relative;
}

std::vector<std::string> HashManager::listEntryFiles(const std::string& key) {
    std::map<std::string, std::string> files;  // by their names below the entry
    for (const std::string& root : getRoots()) {
        const std::string path = FileUtils::joinPath(root, key);
        if (!FileUtils::isDirectory(path)) {
            if (FileUtils::fileExists(path)) files[FileUtils::getFileName(path)] = path;
            continue;
        }
        // The later root overwrites equal names: with a.png and b.png shipped and b.png
        // downloaded, the list has the shipped a.png and the downloaded b.png.
        for (const std::string& name : FileUtils::listFiles(path, true)) files[name] = FileUtils::joinPath(path, name);
    }
    std::vector<std::string> paths;
    for (const auto& [name, path] : files) paths.push_back(path);
    return paths;
}

}  // namespace vorlane
