#pragma once

#include <atomic>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "Content/BackgroundTask.h"
#include "Content/DelegateList.h"
#include "Content/FileExchange.h"
#include "Network/HTTPWorker.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class HTTPManager;

class ContentManagerDelegate {
public:
    virtual ~ContentManagerDelegate() = default;
    virtual void onContentUpdateDownloaded() {}  // the downloads of a check are over
};

// Keeps the game's data files current without a new version of the game. Each start installs what was downloaded as a whole, then asks
// the game server what has changed and downloads that for the next start. A new version of the game wipes the downloaded files instead,
// since it brings its own. Main thread, unless told otherwise.
class ContentManager : public HTTPWorkerDelegate {
public:
    static ContentManager* getInstance();
    ContentManager();  // puts back what a killed installation has left half done; so before anybody reads the content
    ~ContentManager() override;

    void start(bool install);                  // nothing happens while it is at work
    bool isReady() const { return _isReady; }  // the content may be read
    bool isUpdateDownloaded();
    int findNextAvailableCase(int caseId, int cityId) const;  // in the downloaded file of the city; -1: none

    void addDelegate(ContentManagerDelegate* delegate) { _delegates.add(delegate); }
    void removeDelegate(ContentManagerDelegate* delegate) { _delegates.remove(delegate); }
    void notifyDelegates();  // every frame

    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;  // on the transfer thread

private:
    struct Asset {
        std::string name, hash;
    };

    // --- on the thread of the task
    void _clearContent();
    void _installAndCheck(bool install);
    static void _removeOutdatedFiles();
    void _finishInstallation();
    std::set<std::string> _removeStaleFiles(std::vector<std::string>& changed) const;
    void _sendCall();

    // --- on the transfer thread
    void _handleReply(const std::string& text);
    static void _keepDownload(const Asset& asset, const HTTPWorker& worker);

    bool _isTransferring();
    static bool _areDownloadsComplete();

    DelegateList<ContentManagerDelegate> _delegates;
    std::atomic<bool> _isReady{false};
    std::atomic<bool> _hasNews{false};  // for the delegates
    FileExchange _exchange;
    std::string _nonce;  // of the next call

    std::mutex _mutex;  // guards the next two
    HTTPWorker* _call = nullptr;
    std::map<HTTPWorker*, Asset> _downloads;

    const RefPtr<HTTPManager> _http;
    BackgroundTask _task;
};

// Reads the server's list of assets: by name, the hash and the address of each file that is to be installed.
class ContentManagerParser {
public:
    struct Asset {
        std::string hash, url;
    };
    using Assets = std::map<std::string, Asset>;

    Assets parse(const std::string& text);
    bool hasFailed() const { return _failed; }  // no list, but a broken text or an error

private:
    void _takeKey(const std::string& key);
    void _takeText(const std::string& text);

    Assets _assets;
    std::string _name;
    bool _isInArray = false, _hasList = false, _hasError = false;
    bool _failed = true;
};

}  // namespace vorlane
