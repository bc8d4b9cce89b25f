#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "system/Threads.h"
#include "vorlane.h"

namespace vorlane {

class HTTPWorker;
class HTTPWorkerDelegate;

// Runs transfers on a thread of its own, ten at once, and owns their workers until their delegates have heard of the end.
// Used on the main thread, or by a delegate that is called on the transfer thread.
class HTTPManager : public CCObject {
public:
    static HTTPManager* getInstance();  // for server calls and downloads

    explicit HTTPManager(const std::string& name);  // of its thread
    ~HTTPManager() override;

    // Takes the worker over. One without an address is ignored, and stays the caller's. The last one added starts first.
    void addWorker(HTTPWorker* worker);
    void addWorkers(const std::set<HTTPWorker*>& workers);

    // The delegate hears of it before this returns: "cancelled", or the real end when there was one already. Nothing happens to a
    // worker that isn't here any more.
    void cancel(HTTPWorker* worker);
    void cancelAll();

    // The main thread hears of ends so much later, by the game's clock, as with a slow server. For plays.
    static void setLateness(float seconds);

private:
    friend class HTTPWorker;

    enum class State { Waiting, Running, Cancelled, Ended };
    struct Transfer {
        std::unique_ptr<HTTPWorker> worker;
        State state = State::Waiting;
        bool error = true;
        int64_t code = 0;
        std::unique_ptr<os::BackgroundWork> work;  // until its end is on the way
    };
    using Transfers = std::map<HTTPWorker*, Transfer>;
    struct Report {
        HTTPWorker* worker;
        bool isEnd;
        int64_t downloadTotal, downloadNow, uploadTotal, uploadNow;
    };

    // --- any thread
    Transfer _take(Transfers::iterator place);
    void _end(HTTPWorker* worker, bool error, int64_t code);
    void _endAt(int64_t due, HTTPWorker* worker, bool error, int64_t code);  // milliseconds since 1970
    void _queueReport(const Report& report);
    HTTPWorkerDelegate* _takeDelegate(HTTPWorker* worker);
    static void _tellEnd(const Transfer& transfer);
    static void _tellProgress(const Report& progress);
    void _wake();

    // --- main thread
    void _deliverReports();
    void _deliverEnd(HTTPWorker* worker);

    // --- transfer thread
    void _runTransfers();
    void _collectEnded();
    void _detachCancelled();
    void _startWaiting();
    HTTPWorker* _nextWaiting();
    bool _start(HTTPWorker* worker);
    void _detach(HTTPWorker* worker);
    void _reportProgress(const Report& progress);

    class All;  // managers there are
    void _stop();

    const std::string _name;
    const WeakPtr<HTTPManager> _self;
    void* _multiHandle;

    std::mutex _mutex;  // guards the next four; never held during a call to a delegate
    Transfers _transfers;
    std::vector<HTTPWorker*> _waiting;
    std::deque<Report> _reports;  // for the main thread
    bool _isDeliveryPosted = false;
    // Held while a delegate hears of progress on the transfer thread: whoever cancels may free it right afterwards.
    std::recursive_mutex _progressMutex;

    int _runningCount = 0;            // for the transfer thread alone
    std::vector<void*> _idleHandles;  // likewise; they keep connections open
    std::atomic<bool> _isStopping{false};
    std::thread _thread;
};

}  // namespace vorlane
