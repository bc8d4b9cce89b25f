/*
 * Updates the content in two steps spread over two starts. A start installs the staged files if
 * they are complete, then posts the hashes of what is installed; the reply lists the wanted files,
 * and those that differ are downloaded into the staging folder for a later start. Installing runs
 * on the task's thread, replies and downloads on the transfer thread. The mutex guards _call and
 * _downloads, which together tell whether a transfer is under way, and start does nothing new
 * during one. Two atomic flags carry readiness and news back to the main thread.
 */
#include "Content/ContentManager.h"

#include <yajl/yajl_parse.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <set>
#include <vector>

#include "Content/City.h"
#include "Content/HashManager.h"
#include "Json/CCJSONConverter.h"
#include "Network/HTTPManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"

namespace vorlane {

namespace {

// What a new version of the game brings itself.
constexpr const char* kShippedEntries[] = {"assets/",
                                           "city_1/case_1/",
                                           "city_1/case_2/",
                                           "city_1/common/",
                                           "languages/",
                                           "city_1.json",
                                           "city_2.json",
                                           "default_product_info.json",
                                           "flashvars.json",
                                           "font/",
                                           "hashes.json",
                                           "rules.json",
                                           "ads_config.json",
                                           "video_ad_mediation.json",
                                           "interstitial_ad_mediation.json"};

// What is being fetched waits here until it is whole: the server's list, and the files by their names.
std::string getStagingFolder() { return FileUtils::getTemporaryPath() + "content_update/"; }
// The list lies beside the download folder, not in it, so listing that folder gives nothing but
// content files.
std::string getListPath() { return getStagingFolder() + "content_update.json"; }
std::string getDownloadFolder() { return getStagingFolder() + "download/"; }

// The server's names are relative to the content folder, while HashManager's keys start at
// data/content/.
std::string getInstalledHash(const std::string& name) { return HashManager::getInstance()->getHash("data/content/" + name); }

// A missing list and an unreadable one both come back empty. Where the difference matters, check
// for the file first, as _areDownloadsComplete does.
ContentManagerParser::Assets readList() {
    if (!FileUtils::fileExists(getListPath())) return {};
    return ContentManagerParser().parse(FileUtils::readFile(getListPath()));
}

std::string makeNonce() {
    std::string nonce;
    for (int i = 0; i < 4; ++i) nonce += static_cast<char>('a' + utils::randomInt(0, 25));
    return nonce;
}

std::string buildRequest(const std::string& nonce) {
    CCDictionary* hashes = CCDictionary::create();
    for (const std::string& entry : HashManager::getInstance()->getContentEntries()) {
        const std::string hash = getInstalledHash(entry);
        // Folders are sent without their slash: "city_1/common/" becomes "city_1/common", while
        // "rules.json" stays as it is.
        const std::string name = entry.back() == '/' ? entry.substr(0, entry.size() - 1) : entry;
        if (!hash.empty()) putText(hashes, name, hash);
    }
    CCDictionary* params = CCDictionary::create();
    putText(params, "asset_type", "pvr");
    params->setObject(hashes, "hashes");
    CCDictionary* call = CCDictionary::create();
    putText(call, "action", "checkContentUpdate");
    putInt(call, "id", 1);
    call->setObject(params, "params");
    CCArray* batch = CCArray::create();
    batch->addObject(call);
    // The outer object is put together as plain text, so the nonce and the build number go in
    // unescaped and mustn't contain quotes.
    return R"({"id":1,"nonce":")" + nonce + R"(","bundle":")" + platform::getBuildNumber() + R"(","batch":)" +
           CCJSONConverter::sharedConverter()->stringFromArray(batch) + "}";
}

// Of what waits for the next start, only what the new list names, and in the same version.
std::set<std::string> keepOnly(const ContentManagerParser::Assets& assets) {
    std::set<std::string> waiting;
    for (const std::string& name : FileUtils::listFiles(getDownloadFolder(), true)) {
        const auto asset = assets.find(name);
        const std::string path = getDownloadFolder() + name;
        // A staged file of another version is deleted like an unlisted one. The names returned
        // needn't be downloaded again.
        if (asset != assets.end() && crypto::sha1HexOfFile(path) == asset->second.hash) waiting.insert(name);
        else FileUtils::removeFile(path);
    }
    return waiting;
}

}  // namespace

ContentManager* ContentManager::getInstance() {
    static ContentManager manager;
    return &manager;
}

ContentManager::ContentManager()
    : _exchange(getDownloadFolder(), FileUtils::getContentUpdatePath(), FileUtils::getLibraryPath() + "data/content_moves.json"),
      _http(RefPtr<HTTPManager>::adopt(new HTTPManager("ContentManager"))),
      _task("ContentManager") {
    HashManager::getInstance();  // made on the main thread, and gone after this
    _exchange.undoInterrupted();
}

// Members are destroyed in reverse order, so _task goes first, while the mutex, the exchange and
// the HTTP manager that its functions use still exist.
ContentManager::~ContentManager() = default;

void ContentManager::start(bool install) {
    const std::string nonce = makeNonce();  // in any case: how quick the threads are mustn't change what the game draws next
    if (_task.isRunning()) return;
    if (Player::getInstance()->isAppUpdated()) {
        _isReady = false;
        _task.run([this] { _clearContent(); });
    } else if (_isTransferring()) {
        return;
    } else if (HashManager::hashesFileExists()) {
        _isReady = false;
        // Set before the task begins, because _sendCall reads it on the other thread.
        _nonce = nonce;
        _task.run([=] { _installAndCheck(install); });
    } else {
        _isReady = true;  // the hashes are still being made; the next start asks for news
    }
}

// _call stays set until the reply has been handled and its downloads are registered, so there is
// no idle moment between the two.
bool ContentManager::_isTransferring() {
    const std::lock_guard<std::mutex> lock(_mutex);
    return _call || !_downloads.empty();
}

// The files are looked at last, once neither a transfer nor the task can be changing them.
bool ContentManager::isUpdateDownloaded() {
    return !_isTransferring() && HashManager::hashesFileExists() && !_task.isRunning() && _areDownloadsComplete();
}

bool ContentManager::_areDownloadsComplete() {
    if (!FileUtils::fileExists(getListPath())) return false;
    const ContentManagerParser::Assets assets = readList();
    return std::all_of(assets.begin(), assets.end(), [](const auto& entry) {
        // Being there is enough for a staged file: _keepDownload saves only what matches its hash,
        // and keepOnly deletes what the current list doesn't want. With three assets, one
        // installed and two staged, the update is complete.
        return entry.second.hash == getInstalledHash(entry.first) || FileUtils::fileExists(getDownloadFolder() + entry.first);
    });
}

int ContentManager::findNextAvailableCase(int caseId, int cityId) const {
    const std::string path = getDownloadFolder() + City::getFileName(cityId);
    return FileUtils::fileExists(path) ? CityParser::findNextAvailableCase(FileUtils::readContentFile(path), caseId) : -1;
}

void ContentManager::notifyDelegates() {
    // Reading and clearing the flag is one step, so news set by the transfer thread meanwhile
    // isn't lost, and each piece is told once.
    if (_hasNews.exchange(false)) _delegates.tell([](ContentManagerDelegate* each) { each->onContentUpdateDownloaded(); });
}

// --- installing

void ContentManager::_clearContent() {
    FileUtils::removeDirectory(getStagingFolder());
    // Only what the game ships is wiped; other fetched content, such as the folder of city 3,
    // stays.
    for (const std::string entry : kShippedEntries) {
        const std::string path = FileUtils::getContentUpdatePath() + entry;
        if (FileUtils::isDirectory(path)) FileUtils::removeDirectory(path);
        else FileUtils::removeFile(path);
    }
    _exchange.removeBackups();
    _exchange.close();
    // The files are final from here on, so they may be read while the hashes are still being made.
    // The task counts as running until those are done, which holds off another start.
    _isReady = true;
    const std::set<std::string> entries = HashManager::getInstance()->getContentEntries();
    HashManager::getInstance()->updateHashesForFiles({entries.begin(), entries.end()}, {});
}

// A game that was built anew has newer files than those that were once fetched.
void ContentManager::_removeOutdatedFiles() {
    namespace fs = std::filesystem;
    std::vector<std::string> outdated;
    for (const std::string entry : kShippedEntries) {
        std::error_code isMissing;
        const fs::path fetched = FileUtils::getContentUpdatePath() + entry, shipped = FileUtils::getBundlePath() + "data/content/" + entry;
        // With the error code a missing file gives false instead of throwing. Folders such as
        // "assets/" are skipped too, as only regular files are compared.
        if (!fs::is_regular_file(fetched, isMissing) || !fs::is_regular_file(shipped, isMissing)) continue;
        // Files of the same age stay; only a fetched file older than the shipped one goes.
        if (fs::last_write_time(fetched, isMissing) < fs::last_write_time(shipped, isMissing)) outdated.push_back(entry);
    }
    for (const std::string& entry : outdated) FileUtils::removeFile(FileUtils::getContentUpdatePath() + entry);
    if (!outdated.empty()) HashManager::getInstance()->updateHashesForFiles(outdated, {});
}

void ContentManager::_installAndCheck(bool install) {
    _removeOutdatedFiles();
    // An exchange that is still open comes from an installation that wasn't finished. Nothing new
    // is moved then, and the next line finishes the old one, whatever install says.
    if (install && !_exchange.isOpen() && _areDownloadsComplete()) _exchange.run(FileUtils::listFiles(getDownloadFolder(), true));
    if (_exchange.isOpen()) _finishInstallation();
    _isReady = true;
    // Comes last because the request carries the hashes that the installation has just renewed.
    _sendCall();
}

// Done again from its start when the game was killed meanwhile.
void ContentManager::_finishInstallation() {
    std::vector<std::string> changed = _exchange.getNames();
    _exchange.removeBackups();
    // Needs the staged list, so it has to run before the staging folder is removed.
    const std::set<std::string> excluded = _removeStaleFiles(changed);
    _isReady = true;
    HashManager::getInstance()->updateHashesForFiles(changed, excluded);
    FileUtils::removeDirectory(getStagingFolder());
    // Closing is the last step: until then a killed game finds the exchange open and repeats the
    // work. If the staging folder is already gone by then, the list reads as empty and no stale
    // files are looked for.
    _exchange.close();
}

// An entry that holds more files than the server has listed loses the others. Shipped ones can't be removed, but count no more.
std::set<std::string> ContentManager::_removeStaleFiles(std::vector<std::string>& changed) const {
    const ContentManagerParser::Assets assets = readList();
    std::set<std::string> entries, installed, excluded;
    // Only entries touched by the list are examined. A name that belongs to no entry gives "",
    // which is dropped below.
    for (const auto& [name, asset] : assets) entries.insert(HashManager::getInstance()->findEntry(name));
    entries.erase("");
    for (const std::string& entry : entries) {
        installed.merge(HashManager::toContentRelativePaths(HashManager::listEntryFiles("data/content/" + entry)));
    }
    // With 12 files installed and 12 listed nothing is removed; with 14 installed, those that the
    // list doesn't name go.
    if (installed.size() <= assets.size()) return {};
    for (const std::string& name : installed) {
        if (assets.count(name) > 0) continue;
        FileUtils::removeFile(FileUtils::getContentUpdatePath() + name);
        // Added to the changed names so that the caller has the hash of its entry made again.
        changed.push_back(name);
        const std::string shipped = FileUtils::getBundlePath() + "data/content/" + name;
        if (FileUtils::fileExists(shipped)) excluded.insert(shipped);
    }
    return excluded;
}

// --- asking for news

void ContentManager::_sendCall() {
    const std::string request = buildRequest(_nonce);
    CCLog("ContentManager::_sendRPC query=%s", request.c_str());
    auto* worker = new HTTPWorker(getEndpoints().bridge);
    worker->delegate = this;
    worker->deliverOnMainThread = false;
    worker->method = HTTPWorker::Method::Post;
    worker->body = "query=" + crypto::signPayload(request, getEndpoints().serverKey);
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        // Registered before the worker is handed over: the answer comes on another thread, and
        // onRequestFinished must recognize it by this pointer.
        _call = worker;
    }
    _http->addWorker(worker);
}

void ContentManager::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    std::unique_lock<std::mutex> lock(_mutex);
    const bool isCall = worker == _call, isSuccess = !error && code == 200;
    const auto download = _downloads.find(worker);
    // Copied, so that nothing refers into the map once the lock is released.
    const Asset asset = download == _downloads.end() ? Asset() : download->second;
    // _handleReply takes the same mutex, which can't be locked twice by one thread, so it has to
    // be free here.
    lock.unlock();

    if (isSuccess && isCall) _handleReply(worker->response);
    if (isSuccess && !isCall) _keepDownload(asset, *worker);

    lock.lock();
    if (isCall) _call = nullptr;
    _downloads.erase(worker);
    // Failed downloads count as finished too. A reply that starts three downloads gives no news
    // until the third is over, while a call that fails or brings nothing to fetch gives it at
    // once.
    if (_downloads.empty()) _hasNews = true;
}

// A file with the wrong hash is dropped without a word. The update then stays incomplete and isn't
// installed; the next check asks for that file again, while the good ones stay staged.
void ContentManager::_keepDownload(const Asset& asset, const HTTPWorker& worker) {
    if (crypto::sha1HexOfString(worker.response) == asset.hash) worker.saveResponseToFile(getDownloadFolder() + asset.name);
}

void ContentManager::_handleReply(const std::string& text) {
    ContentManagerParser parser;
    const ContentManagerParser::Assets assets = parser.parse(text);
    // A broken reply leaves the earlier list and its downloads as they were.
    if (parser.hasFailed()) return;

    // Without a list nothing counts as complete, so a game killed during the clearing below can't
    // install a half emptied folder.
    FileUtils::removeFile(getListPath());
    const std::set<std::string> waiting = keepOnly(assets);
    if (assets.empty()) return;
    FileUtils::createDirectory(getStagingFolder(), true);
    if (!FileUtils::writeFileAtomically(text.data(), text.size(), getListPath(), false)) return;

    std::set<HTTPWorker*> workers;
    for (const auto& [name, asset] : assets) {
        // Skips what has no address, is already staged in this version, or is installed with the
        // same hash.
        if (asset.url.empty() || waiting.count(name) > 0 || asset.hash == getInstalledHash(name)) continue;
        auto* worker = new HTTPWorker(asset.url);
        worker->delegate = this;
        worker->deliverOnMainThread = false;
        workers.insert(worker);
        const std::lock_guard<std::mutex> lock(_mutex);
        // All downloads are entered before any is started. Otherwise a quick one could finish,
        // leave the map empty and announce the end too early.
        _downloads[worker] = {name, asset.hash};
    }
    // Has to precede addWorkers, or it could wipe out the news that the last download sets.
    _hasNews = false;
    if (workers.empty()) return;
    HashManager::getInstance()->saveHashes(false);
    _http->addWorkers(workers);
}

// --- the list

ContentManagerParser::Assets ContentManagerParser::parse(const std::string& text) {
    static constexpr auto self = [](void* context) { return static_cast<ContentManagerParser*>(context); };
    static constexpr auto toText = [](const unsigned char* characters, std::size_t length) {
        return std::string(reinterpret_cast<const char*>(characters), length);
    };
    yajl_callbacks callbacks{};
    // yajl takes plain function pointers, so the lambdas capture nothing and get the parser
    // through the context. Returning 1 lets the parsing go on; 0 would cancel it.
    callbacks.yajl_map_key = [](void* context, const unsigned char* key, std::size_t length) {
        self(context)->_takeKey(toText(key, length));
        return 1;
    };
    callbacks.yajl_string = [](void* context, const unsigned char* value, std::size_t length) {
        self(context)->_takeText(toText(value, length));
        return 1;
    };
    callbacks.yajl_start_array = [](void* context) {
        self(context)->_isInArray = true;
        return 1;
    };
    callbacks.yajl_end_array = [](void* context) {
        self(context)->_isInArray = false;
        return 1;
    };
    const std::unique_ptr<yajl_handle_t, decltype(&yajl_free)> parser(yajl_alloc(&callbacks, nullptr, this), yajl_free);
    const auto* bytes = reinterpret_cast<const unsigned char*>(text.data());
    const bool isRead = yajl_parse(parser.get(), bytes, text.size()) == yajl_status_ok;
    // A text that is cut off can pass yajl_parse, which waits for more; only completing the parse
    // reveals it.
    const bool isWhole = isRead && yajl_complete_parse(parser.get()) == yajl_status_ok;
    // An error beside a list is tolerated. A whole text with neither of them counts as read, with
    // no assets.
    _failed = !isWhole || (_hasError && !_hasList);
    if (_failed) _assets.clear();
    return _assets;
}

void ContentManagerParser::_takeKey(const std::string& key) {
    // The strings of an array belong to the last key before it, so "rules.json" followed by an
    // array names the asset for _takeText.
    _name = key;
    if (key == "assets_list") _hasList = true;
    else if (key == "error") _hasError = true;
}

// The hash comes first. Names become paths, so they have to stay among the content.
void ContentManagerParser::_takeText(const std::string& text) {
    constexpr std::size_t kHashLength = 40;
    if (!_hasList || !_isInArray || !FileUtils::staysInFolder(_name)) return;
    const auto known = _assets.find(_name);
    // For "rules.json" with a hash and an address, the first string creates the asset and the
    // second, of another length, fills in the url. After that both branches refuse further
    // strings, and an address without a hash before it is ignored.
    if (text.size() == kHashLength) {
        if (known == _assets.end() || known->second.url.empty()) _assets[_name].hash = text;
    } else if (known != _assets.end() && known->second.url.empty()) {
        known->second.url = text;
    }
}

}  // namespace vorlane
