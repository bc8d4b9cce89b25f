#pragma once

#include <atomic>
#include <cstdint>
#include <string>

#include "Network/HTTPWorker.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class FileDownload;
class Http7zRequest;

enum class DownloadState { Idle, Running, Done, Failed };

// Whoever starts a download and hears of it on the main thread.
class FileDownloadOwner {
public:
    virtual ~FileDownloadOwner() = default;
    // At most once a frame. An estimate rests on the size that an earlier attempt has told.
    virtual void onDownloadProgress(FileDownload* download, bool isEstimate) {}
    virtual void onDownloadSizeKnown(FileDownload* download, int64_t size) {}  // of the whole archive; not when it was resumed
    virtual void onDownloadFinished(FileDownload* download) = 0;
};

// Fetches one archive into a folder. Each attempt is a new one, which goes on where the last one was cut off, and begins again by itself when
// the server has another archive now. It lives until its end has been told; so must its owner.
class FileDownload : public CCObject, public HTTPWorkerDelegate {
public:
    enum class Mode { Unpack, Keep };  // Keep: the archive itself goes into the folder, and is always fetched from its start

    static FileDownload* create(FileDownloadOwner* owner);

    void start(const std::string& url, const std::string& folder, Mode mode = Mode::Unpack);
    void setExpectedSize(int64_t size) { _expectedSize = size; }  // beforehand

    const std::string& getUrl() const { return _url; }
    const std::string& getFolder() const { return _folder; }
    DownloadState getState() const { return _state; }
    float getProgress() const { return _progress; }  // percent

    // --- on the transfer thread
    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;
    void onRequestProgress(HTTPWorker* worker, int64_t downloadTotal, int64_t downloadNow, int64_t, int64_t) override;

protected:
    explicit FileDownload(FileDownloadOwner* owner) : _owner(owner) {}
    virtual bool install(Http7zRequest* request);  // on the transfer thread

private:
    void _fetch();  // on either thread
    float _measure(int64_t resumedFrom, int64_t total, int64_t now);
    void _wake();
    void _report(float dt);  // runs only after a wake-up

    FileDownloadOwner* const _owner;
    std::string _url, _folder;
    Mode _mode = Mode::Unpack;
    int64_t _expectedSize = 0;
    bool _isSizeTold = false;

    // written on the transfer thread
    std::atomic<DownloadState> _state{DownloadState::Idle};
    std::atomic<float> _progress{0};
    std::atomic<bool> _isEstimate{false};
    std::atomic<int64_t> _size{0};
};

// A case brings the stickers that can be found in it. They go into the player's albums, where none is ever replaced.
class CaseDownload : public FileDownload {
public:
    static CaseDownload* create(FileDownloadOwner* owner, int caseId);

protected:
    bool install(Http7zRequest* request) override;

private:
    CaseDownload(FileDownloadOwner* owner, int caseId) : FileDownload(owner), _caseId(caseId) {}
    void _moveStickers() const;

    const int _caseId;
};

}  // namespace vorlane
