/*
 * Runs one transfer on another thread and tells its owner about it on the main thread. The
 * transfer thread writes only atomics and then wakes a scheduled report, which reads them on the
 * next frame, tells the owner and pauses itself again. The end takes the same path, through a
 * state other than Running. For a case, installing also moves its stickers into the player's
 * albums.
 */
#include "Content/FileDownload.h"

#include "Case/CurrentCity.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Network/HTTPManager.h"
#include "Network/Http7zRequest.h"
#include "Util/FileUtils.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCScheduler.h"

namespace vorlane {

namespace {

CCScheduler* scheduler() { return CCDirector::sharedDirector()->getScheduler(); }

}  // namespace

FileDownload* FileDownload::create(FileDownloadOwner* owner) { return autoreleased(new FileDownload(owner)); }

void FileDownload::start(const std::string& url, const std::string& folder, Mode mode) {
    _url = url;
    _folder = folder;
    _mode = mode;
    _state = DownloadState::Running;
    // Interval 0 means each frame, and true starts it paused, so that nothing runs until the first
    // wake-up. It is scheduled before the fetch, as a wake-up has no effect on a target the
    // scheduler doesn't know. The state must be Running by then too, since a report takes any
    // other for the end.
    scheduler()->scheduleSelector(&FileDownload::_report, this, 0, true);
    _fetch();
}

void FileDownload::_fetch() {
    // Both flags follow the mode: when the archive is kept, it is neither unpacked nor resumed.
    const bool unpacks = _mode == Mode::Unpack;
    auto* request = new Http7zRequest(_url, _folder, unpacks, unpacks);
    request->delegate = this;
    HTTPManager::getInstance()->addWorker(request);
}

// --- on the transfer thread

void FileDownload::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    // Unpacking takes place here, off the main thread, so frames go on meanwhile. If a fetch
    // begins again below, the state is still Running and the owner hears of no end.
    const bool isInstalled = worker->isSuccess(error, code) && install(static_cast<Http7zRequest*>(worker));
    // The part that an earlier attempt had left didn't fit, and is gone.
    if (!isInstalled && !error && worker->resumeFrom > 0 && !FileUtils::fileExists(worker->getOutputPath())) return _fetch();
    _state = isInstalled ? DownloadState::Done : DownloadState::Failed;  // from here on the main thread may let go of this
    _wake();
}

void FileDownload::onRequestProgress(HTTPWorker* worker, int64_t downloadTotal, int64_t downloadNow, int64_t, int64_t) {
    _progress = _measure(worker->resumeFrom, downloadTotal, downloadNow);
    _wake();
}

// What a resumed transfer counts is only the rest.
float FileDownload::_measure(int64_t resumedFrom, int64_t total, int64_t now) {
    // The server's size isn't known yet, so the expected one stands in: 30 MB left from before out
    // of 120 MB expected gives 25 percent, marked as an estimate.
    if (total == 0) {
        if (resumedFrom == 0 || _expectedSize == 0) return 0;
        _isEstimate = true;
        return static_cast<float>(resumedFrom) * 100 / static_cast<float>(_expectedSize);
    }
    if (resumedFrom == 0) _size = total;
    // With 30 MB left from before, a rest of 90 MB and 15 MB of it received, this is 45 of 120 MB,
    // or 37.5 percent.
    return static_cast<float>(resumedFrom + now) * 100 / static_cast<float>(resumedFrom + total);
}

bool FileDownload::install(Http7zRequest* request) { return request->install(); }

void FileDownload::_wake() { scheduler()->resumeTarget(this); }

// --- on the main thread

void FileDownload::_report(float dt) {
    if (_state != DownloadState::Running) {
        // Unscheduling drops the scheduler's hold and the owner may drop its own while it is being
        // told, so this reference keeps the object alive until the return.
        const RefPtr<FileDownload> self(this);
        scheduler()->unscheduleSelector(&FileDownload::_report, this);
        _owner->onDownloadFinished(this);
        return;
    }
    // The pause comes before the values are read. A wake-up that arrives during the report then
    // brings another one on the next frame; with the pause last, it would be lost.
    scheduler()->pauseTarget(this);
    _owner->onDownloadProgress(this, _isEstimate.exchange(false));
    // The size is told once, and only by a report that still finds the transfer running; a very
    // short one may end without it.
    if (_isSizeTold || _size == 0) return;
    _isSizeTold = true;
    _owner->onDownloadSizeKnown(this, _size);
}

// --- cases

CaseDownload* CaseDownload::create(FileDownloadOwner* owner, int caseId) { return autoreleased(new CaseDownload(owner, caseId)); }

bool CaseDownload::install(Http7zRequest* request) {
    const bool isInstalled = FileDownload::install(request);
    // Stickers are moved whatever the installation gave, but the result speaks for the archive
    // alone.
    _moveStickers();
    return isInstalled;
}

void CaseDownload::_moveStickers() const {
    const std::string from = getFolder() + "stickers/";
    const std::string city = "city_" + std::to_string(CurrentCity::getCityIdOfCase(_caseId));
    const std::string to = StickerCollection::getCollectionFolder() + city + "/";
    if (!FileUtils::isDirectory(from)) return;
    for (const std::string& name : FileUtils::listFiles(from, false)) {
        // A sticker that the album already has stays as it is and the new copy is deleted; others
        // are moved. Either way the case's folder doesn't keep it.
        if (FileUtils::fileExists(to + name)) FileUtils::removeFile(from + name);
        else FileUtils::moveToDirectory(from + name, to, name);
    }
}

}  // namespace vorlane
