#pragma once

#include <atomic>
#include <cstdint>
#include <string>

#include "vorlane.h"

namespace vorlane {

class HTTPManager;
class HTTPWorker;

// Hears of a transfer, on the thread that the worker names.
class HTTPWorkerDelegate {
public:
    virtual ~HTTPWorkerDelegate() = default;
    // Once, as the last call: the worker is deleted after it. Without an error the code is the HTTP status, else what went wrong.
    virtual void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) = 0;
    virtual void onRequestProgress(HTTPWorker* worker, int64_t downloadTotal, int64_t downloadNow, int64_t uploadTotal, int64_t uploadNow) {}
};

// One transfer. Its user makes it with new, sets what it needs and hands it to a HTTPManager, which owns it from then on.
class HTTPWorker {
public:
    enum class Method { Get, Post, Put, Delete, Head };
    enum class Output { Memory, File };
    static constexpr int64_t kCancelled = -200, kFailed = -300;  // codes of errors

    explicit HTTPWorker(const std::string& url = "") : url(url) {}
    virtual ~HTTPWorker() = default;
    HTTPWorker(const HTTPWorker&) = delete;
    HTTPWorker& operator=(const HTTPWorker&) = delete;

    // --- what to transfer; settled before the manager gets it
    std::string url;
    Method method = Method::Get;
    std::string body;                // for Post and Put
    int64_t timeout = -1;            // seconds for the whole transfer; -1: none
    int64_t resumeFrom = 0;          // bytes that are there already
    int64_t largestFile = 50 << 20;  // bytes of a file whose size isn't announced
    bool reportProgress = false;
    bool deliverOnMainThread = true;  // else the delegate is called on the transfer thread, and has to outlive the call
    std::atomic<HTTPWorkerDelegate*> delegate{nullptr};

    // --- where the body goes
    Output output = Output::Memory;
    std::string response;
    std::string outputFolder;  // ends with "/"
    std::string outputFileName;
    std::string getOutputFolder() const;  // made when it is missing
    std::string getOutputPath() const { return getOutputFolder() + outputFileName; }
    void discardOutput();  // removes the file
    bool saveResponseToFile(const std::string& path) const;

    // --- what its end means
    int64_t getExpectedStatus() const { return resumeFrom > 0 ? 206 : 200; }
    bool isSuccess(bool error, int64_t status) const { return !error && (status == getExpectedStatus() || _wasWhole(status)); }

    static const std::string& getUserAgent();

private:
    friend class HTTPManager;
    bool _attach(void* multiHandle, void* easyHandle);
    void _setOptions();
    void _setProxy();
    void _setMethod();
    bool _takeData(const char* data, std::size_t size);
    bool _hasRoomFor(std::size_t size) const;
    bool _wasWhole(int64_t status) const { return resumeFrom > 0 && status == 416; }  // the server has nothing to add
    void _finishOutput(int64_t status);
    static std::size_t _onData(char* data, std::size_t size, std::size_t count, void* worker);
    static int _onProgress(void* worker, int64_t downloadTotal, int64_t downloadNow, int64_t uploadTotal, int64_t uploadNow);

    HTTPManager* _manager = nullptr;
    void* _easyHandle = nullptr;  // while it runs; for the transfer thread alone
};

}  // namespace vorlane
