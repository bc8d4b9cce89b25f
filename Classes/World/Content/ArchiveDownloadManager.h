#pragma once

#include <map>
#include <string>
#include <type_traits>

#include "Content/DelegateList.h"
#include "Content/DownloadRecords.h"
#include "Content/FileDownload.h"
#include "cocos2d/director/CCDirector.h"

namespace vorlane {

// What the download managers of cases, cities and features have in common: they start downloads, hold them while they run, remember
// how they ended and pass all of it on. Main thread only.
template <class Key, class Delegate>
class ArchiveDownloadManager : public FileDownloadOwner {
public:
    virtual void init() { _records.failInterrupted(); }  // at the start of the game

    void addDelegate(Delegate* delegate) { _delegates.add(delegate); }
    void removeDelegate(Delegate* delegate) { _delegates.remove(delegate); }

    bool hasDownloadStarted(Key key) const { return _records.has(DownloadRecords::Started, toText(key)); }
    bool hasDownloadFailed(Key key) const { return _records.has(DownloadRecords::Failed, toText(key)); }
    int64_t getDownloadSize(Key key) const { return _records.getSize(toText(key)); }  // 0 when unknown
    bool isDownloading(Key key) const { return getDownload(key) != nullptr; }
    FileDownload* getDownload(Key key) const {  // the running one, or null
        const auto found = _running.find(key);
        return found == _running.end() ? nullptr : found->second.get();
    }

    // False when it is installed or under way already.
    bool startDownload(Key key) { return !isInstalled(key) && renew(key); }

    // Downloads what is installed once more. It serves until then, and goes on to when that fails.
    bool renew(Key key) {
        if (isDownloading(key)) return false;
        if (hasDownloadFailed(key)) _records.set(DownloadRecords::Failed, toText(key), false);
        _records.set(DownloadRecords::Started, toText(key));
        const RefPtr<FileDownload> download = createDownload(key);
        download->setExpectedSize(getDownloadSize(key));
        _running[key] = download;
        download->start(getUrl(key), getFolder(key));
        return true;
    }

    void onDownloadProgress(FileDownload* download, bool isEstimate) override {
        const auto key = _findKey(download);
        _delegates.tell([&](Delegate* delegate) { tellProgress(delegate, key, isEstimate, download->getProgress()); });
    }
    void onDownloadSizeKnown(FileDownload* download, int64_t size) override { _records.setSize(toText(_findKey(download)), size); }
    void onDownloadFinished(FileDownload* download) override {
        const auto key = _findKey(download);
        const DownloadState state = download->getState();
        _records.set(DownloadRecords::Started, toText(key), false);
        if (state == DownloadState::Done) {
            CCDirector::sharedDirector()->purgeCachedData();  // it may have replaced an older version
            onInstalled(key);
            _records.removeSize(toText(key));
        } else {
            _records.set(DownloadRecords::Failed, toText(key));
        }
        _delegates.tell([&](Delegate* delegate) { tellEnd(delegate, key, state); });
        _running.erase(key);
    }

protected:
    ArchiveDownloadManager(const std::string& kind, const std::string& installedSection) : _records(kind, installedSection) {}

    virtual bool isInstalled(Key key) const { return _records.has(DownloadRecords::Installed, toText(key)); }
    virtual void onInstalled(Key key) { _records.set(DownloadRecords::Installed, toText(key)); }
    virtual FileDownload* createDownload(Key key) { return FileDownload::create(this); }
    virtual std::string getUrl(Key key) const = 0;
    virtual std::string getFolder(Key key) const = 0;
    virtual void tellProgress(Delegate* delegate, Key key, bool isEstimate, float percent) const = 0;
    virtual void tellEnd(Delegate* delegate, Key key, DownloadState state) const = 0;

    const DelegateList<Delegate>& getDelegates() const { return _delegates; }

    static std::string toText(int number) { return std::to_string(number); }
    static std::string toText(const std::string& name) { return name; }

    DownloadRecords _records;

private:
    using StoredKey = std::decay_t<Key>;

    StoredKey _findKey(FileDownload* download) const {
        const auto isIt = [=](const auto& entry) { return entry.second == download; };
        return std::find_if(_running.begin(), _running.end(), isIt)->first;
    }

    DelegateList<Delegate> _delegates;
    std::map<StoredKey, RefPtr<FileDownload>> _running;
};

}  // namespace vorlane
