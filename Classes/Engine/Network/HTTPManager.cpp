/*
 * Moves workers from the caller through curl to their delegates. addWorker queues one and wakes
 * the transfer thread, whose loop starts it, collects its result and passes that to _end. From
 * there the delegate is called on the transfer thread, or a report is queued that _deliverReports
 * handles on the main thread. _mutex guards the transfers, the queue and the reports, and is
 * released before a delegate is called, since delegates may call back into the manager. The curl
 * handles belong to the transfer thread while it runs.
 */
#include "Network/HTTPManager.h"

#include <curl/curl.h>

#include <algorithm>
#include <utility>

#include "Network/HTTPWorker.h"
#include "Util/SchedulerHelper.h"
#include "cocos2d/base/CCLog.h"
#include "system/Device.h"

namespace vorlane {

namespace {

constexpr int kMaxRunning = 10;
constexpr int kLongestSleep = 60000;  // milliseconds; whoever has something to do wakes the thread

std::atomic<int64_t> lateness{0};  // milliseconds

}  // namespace

// Ends the threads with the program, before the libraries that they use are taken down.
class HTTPManager::All {
public:
    static All& get() {
        static All all;
        return all;
    }

    ~All() {
        for (HTTPManager* manager : _managers) manager->_stop();
    }

    void add(HTTPManager* manager) {
        const std::lock_guard<std::mutex> lock(_mutex);
        _managers.insert(manager);
    }
    void remove(HTTPManager* manager) {
        const std::lock_guard<std::mutex> lock(_mutex);
        _managers.erase(manager);
    }

private:
    All() { curl_global_init(CURL_GLOBAL_ALL); }

    std::mutex _mutex;
    std::set<HTTPManager*> _managers;
};

HTTPManager* HTTPManager::getInstance() {
    static auto* manager = new HTTPManager("Default");
    return manager;
}

HTTPManager::HTTPManager(const std::string& name) : _name(name), _self(this) {
    SchedulerHelper::getInstance();  // made on the main thread
    // Comes before curl_multi_init, because the first call of get runs curl_global_init.
    All::get().add(this);
    _multiHandle = curl_multi_init();
    _thread = std::thread([this] { _runTransfers(); });
}

HTTPManager::~HTTPManager() {
    All::get().remove(this);
    // Once the thread has ended, its handles may be touched here. cancelAll only marks running
    // transfers; _detachCancelled then brings their handles back among the idle ones, which are
    // freed next.
    _stop();
    cancelAll();
    _detachCancelled();
    for (void* handle : _idleHandles) curl_easy_cleanup(handle);
    curl_multi_cleanup(_multiHandle);
}

void HTTPManager::_stop() {
    // Set before the wake-up, or the thread could go back to sleep for up to a minute. A second
    // call finds nothing to join.
    _isStopping = true;
    _wake();
    if (_thread.joinable()) _thread.join();
}

// A wake-up that comes while the thread isn't polling makes its next poll return at once, so none
// is lost.
void HTTPManager::_wake() { curl_multi_wakeup(_multiHandle); }

// --- adding and cancelling

void HTTPManager::addWorker(HTTPWorker* worker) {
    if (!worker || worker->url.empty()) return;
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        Transfer& transfer = _transfers[worker];
        // A new entry has no worker yet; one that is filled means that this worker was added
        // before.
        if (transfer.worker) return;
        transfer.worker.reset(worker);
        transfer.code = HTTPWorker::kCancelled;  // unless it ends otherwise
        transfer.work = std::make_unique<os::BackgroundWork>();
        worker->_manager = this;
        _waiting.push_back(worker);
    }
    _wake();
}

void HTTPManager::addWorkers(const std::set<HTTPWorker*>& workers) {
    for (HTTPWorker* worker : workers) addWorker(worker);
}

void HTTPManager::cancel(HTTPWorker* worker) {
    std::unique_lock<std::mutex> lock(_mutex);
    const auto place = _transfers.find(worker);
    if (place == _transfers.end() || place->second.state == State::Cancelled) return;
    // A waiting worker has no curl handle yet, and an ended one has given its handle back, so both
    // can be taken out and deleted here. The first reports kCancelled from addWorker, the second
    // its stored result.
    if (place->second.state != State::Running) {
        const Transfer transfer = _take(place);
        lock.unlock();
        return _tellEnd(transfer);
    }
    // The transfer thread lets go of it first; then it is deleted on the main thread.
    place->second.state = State::Cancelled;
    lock.unlock();
    _wake();
    if (HTTPWorkerDelegate* delegate = _takeDelegate(worker)) delegate->onRequestFinished(true, HTTPWorker::kCancelled, worker);
}

HTTPWorkerDelegate* HTTPManager::_takeDelegate(HTTPWorker* worker) {
    // Waits until a progress call on the transfer thread has returned. The mutex is recursive
    // because a delegate may cancel from within that call.
    const std::lock_guard<std::recursive_mutex> lock(_progressMutex);
    return worker->delegate.exchange(nullptr);
}

void HTTPManager::cancelAll() {
    std::vector<HTTPWorker*> workers;
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        // Copied first, since cancel removes entries from the map.
        for (const auto& entry : _transfers) workers.push_back(entry.first);
    }
    for (HTTPWorker* worker : workers) cancel(worker);
}

// The caller holds _mutex. Queued reports go too, as they would point to a deleted worker; the
// returned Transfer owns it and deletes it when it goes out of scope.
HTTPManager::Transfer HTTPManager::_take(Transfers::iterator place) {
    HTTPWorker* worker = place->first;
    Transfer transfer = std::move(place->second);
    _transfers.erase(place);
    _waiting.erase(std::remove(_waiting.begin(), _waiting.end(), worker), _waiting.end());
    const auto isItsOwn = [worker](const Report& report) { return report.worker == worker; };
    _reports.erase(std::remove_if(_reports.begin(), _reports.end(), isItsOwn), _reports.end());
    return transfer;
}

void HTTPManager::_tellEnd(const Transfer& transfer) {
    HTTPWorker* worker = transfer.worker.get();
    if (HTTPWorkerDelegate* delegate = worker->delegate.exchange(nullptr)) {
        delegate->onRequestFinished(transfer.error, transfer.code, worker);
    }
}

void HTTPManager::_tellProgress(const Report& progress) {
    HTTPWorkerDelegate* delegate = progress.worker->delegate;
    if (!delegate) return;
    delegate->onRequestProgress(progress.worker, progress.downloadTotal, progress.downloadNow, progress.uploadTotal, progress.uploadNow);
}

// --- late ends

void HTTPManager::setLateness(float seconds) { lateness = static_cast<int64_t>(seconds * 1000); }

void HTTPManager::_endAt(int64_t due, HTTPWorker* worker, bool error, int64_t code) {
    // Before the due time the call posts itself again and checks the clock anew: an end at 5000
    // with a lateness of 1500 is delivered from 6500 on.
    if (os::getTimeMillis() >= due) return _end(worker, error, code);
    // Locked before posting, so that the posted call can't remove the transfer before its work is
    // reset below; the [] would then add an empty entry.
    const std::lock_guard<std::mutex> lock(_mutex);
    SchedulerHelper::getInstance()->post([=, manager = _self] {
        if (manager) manager->_endAt(due, worker, error, code);
    });
    _transfers[worker].work.reset();  // nothing works for the game meanwhile
}

// --- reports to the main thread

void HTTPManager::_queueReport(const Report& report) {
    _reports.push_back(report);
    // The caller holds _mutex. One posted delivery serves all reports that gather until it has
    // run.
    if (std::exchange(_isDeliveryPosted, true)) return;
    SchedulerHelper::getInstance()->post([manager = _self] {
        if (manager) manager->_deliverReports();
    });
}

void HTTPManager::_deliverReports() {
    // A delegate may release the manager during the loop.
    const RefPtr<HTTPManager> self(this);
    std::unique_lock<std::mutex> lock(_mutex);
    while (!_reports.empty()) {
        const Report report = _reports.front();
        _reports.pop_front();
        lock.unlock();
        if (report.isEnd) _deliverEnd(report.worker);
        else _tellProgress(report);
        lock.lock();
    }
    // Cleared under the same lock that saw the queue empty, so a report that comes next posts a
    // new delivery.
    _isDeliveryPosted = false;
}

void HTTPManager::_deliverEnd(HTTPWorker* worker) {
    std::unique_lock<std::mutex> lock(_mutex);
    const Transfer transfer = _take(_transfers.find(worker));
    lock.unlock();
    _tellEnd(transfer);
}

// --- the transfer thread

void HTTPManager::_runTransfers() {
    ccSetThreadName("HTTPManager -- " + _name);
    while (!_isStopping) {
        const CCAutoreleasePool pool;
        int running = 0;
        curl_multi_perform(_multiHandle, &running);
        // Ended and cancelled transfers go before new ones start, so their places are filled in
        // the same round.
        _collectEnded();
        _detachCancelled();
        _startWaiting();
        curl_multi_poll(_multiHandle, nullptr, 0, kLongestSleep, nullptr);
    }
}

void HTTPManager::_collectEnded() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multiHandle, &left)) {
        const CURLcode result = message->data.result;
        HTTPWorker* worker = nullptr;
        long status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &worker);
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        // A range error is a full reply to a request for the rest.
        const bool isComplete = result == CURLE_OK || result == CURLE_RANGE_ERROR;
        if (!isComplete) CCLog("Transfer of %s failed: %s", worker->url.c_str(), curl_easy_strerror(result));
        // Result and status are read before this, because the message doesn't survive the removal
        // of its handle.
        _detach(worker);
        if (isComplete) worker->_finishOutput(status);
        const int64_t due = worker->deliverOnMainThread && lateness > 0 ? os::getTimeMillis() + lateness : 0;
        // The error flag tells of the transfer, not of the status: a 404 that curl ends with
        // CURLE_OK arrives as no error with code 404.
        _endAt(due, worker, !isComplete, isComplete ? status : HTTPWorker::kFailed);
    }
}

void HTTPManager::_detachCancelled() {
    std::vector<HTTPWorker*> cancelled;
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        for (const auto& [worker, transfer] : _transfers) {
            // A cancelled worker without a handle is left alone, such as one whose late end is
            // still to come. The list is worked off after the lock, which _end takes itself.
            if (transfer.state == State::Cancelled && worker->_easyHandle) cancelled.push_back(worker);
        }
    }
    for (HTTPWorker* worker : cancelled) {
        _detach(worker);
        _end(worker, true, HTTPWorker::kCancelled);
    }
}

void HTTPManager::_startWaiting() {
    while (_runningCount < kMaxRunning) {
        HTTPWorker* worker = _nextWaiting();
        if (!worker) return;
        if (!_start(worker)) _end(worker, true, HTTPWorker::kFailed);
    }
}

HTTPWorker* HTTPManager::_nextWaiting() {
    const std::lock_guard<std::mutex> lock(_mutex);
    if (_waiting.empty()) return nullptr;
    HTTPWorker* worker = _waiting.back();
    _waiting.pop_back();
    // Changed under the lock that takes it off the queue, so cancel sees it either waiting or
    // running.
    _transfers[worker].state = State::Running;
    return worker;
}

bool HTTPManager::_start(HTTPWorker* worker) {
    CURL* handle = _idleHandles.empty() ? curl_easy_init() : _idleHandles.back();
    if (!_idleHandles.empty()) _idleHandles.pop_back();
    if (!handle) return false;
    if (!worker->_attach(_multiHandle, handle)) {
        curl_easy_cleanup(handle);
        return false;
    }
    ++_runningCount;
    return true;
}

void HTTPManager::_detach(HTTPWorker* worker) {
    void* handle = std::exchange(worker->_easyHandle, nullptr);
    curl_multi_remove_handle(_multiHandle, handle);
    // Clears the options of the last request, so that the next worker doesn't inherit them.
    curl_easy_reset(handle);
    _idleHandles.push_back(handle);
    --_runningCount;
}

void HTTPManager::_end(HTTPWorker* worker, bool error, int64_t code) {
    std::unique_lock<std::mutex> lock(_mutex);
    const auto place = _transfers.find(worker);
    Transfer& transfer = place->second;
    const bool wasCancelled = transfer.state == State::Cancelled;
    transfer.state = State::Ended;
    transfer.error = error;
    transfer.code = code;
    // A cancelled worker is always deleted by way of the main thread, since cancel still passes it
    // to the delegate after releasing the lock.
    if (worker->deliverOnMainThread || wasCancelled) {
        _queueReport({worker, true, 0, 0, 0, 0});
        transfer.work.reset();
        return;
    }
    const Transfer ended = _take(place);
    lock.unlock();
    _tellEnd(ended);
}

void HTTPManager::_reportProgress(const Report& progress) {
    if (progress.worker->deliverOnMainThread) {
        const std::lock_guard<std::mutex> lock(_mutex);
        return _queueReport(progress);
    }
    // Held while the delegate is read and called, so _takeDelegate can't return in between.
    const std::lock_guard<std::recursive_mutex> lock(_progressMutex);
    _tellProgress(progress);
}

}  // namespace vorlane
