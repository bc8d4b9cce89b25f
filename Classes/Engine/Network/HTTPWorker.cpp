/*
 * Carries one transfer through libcurl and collects what it brings. _attach keeps the easy handle,
 * sets its options from the public fields and adds it to the multi handle. From then on libcurl
 * calls _onData, which gives each block to _takeData for memory or the file, and _onProgress,
 * which hands the counts to _manager. Both find the worker through a raw pointer, so it must
 * outlive the transfer, and its fields must be settled before _attach.
 */
#include "Network/HTTPWorker.h"

#include <curl/curl.h>
#include <sys/utsname.h>

#include <exception>

#include "Network/HTTPManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utilsMath.h"
#include "system/Locale.h"
#include "system/Network.h"

namespace vorlane {

namespace {

constexpr std::size_t kMaxResponse = 32 << 20;  // bytes kept in memory; what is longer is no answer of ours
constexpr long kSlowSeconds = 10, kSlowBytes = 1000;
constexpr long kConnectSeconds = 6;

std::string describeUserAgent() {
    utsname system = {};
    // Should uname fail, the zeroed struct still yields empty strings.
    uname(&system);
    const os::Locale locale = os::getPreferredLocale();
    // "en" with the country "GB" becomes "en-GB"; without a country it stays "en".
    const std::string country = locale.country.empty() ? "" : "-" + locale.country;
    return "Thistlegrove/" + platform::getBuildNumber() + " (" + platform::getDeviceModel() + "; CPU " + system.sysname + " " + system.release +
           "; " + locale.language + country + ")";
}

}  // namespace

const std::string& HTTPWorker::getUserAgent() {
    // Built once, at the first call, so a later change of the locale doesn't show. It is never
    // deleted, which lets other threads read it while the program ends.
    static const auto* text = new std::string(describeUserAgent());
    return *text;
}

// --- output

std::string HTTPWorker::getOutputFolder() const {
    if (!outputFolder.empty() && !FileUtils::isDirectory(outputFolder)) FileUtils::createDirectory(outputFolder, true);
    return outputFolder;
}

// Joins the path itself, since getOutputPath would create a missing folder just to remove a file
// from it.
void HTTPWorker::discardOutput() { FileUtils::removeFile(outputFolder + outputFileName); }

bool HTTPWorker::saveResponseToFile(const std::string& path) const {
    const std::string folder = FileUtils::getDirectory(path);
    if (!FileUtils::isDirectory(folder) && !FileUtils::createDirectory(folder, true)) return false;
    return FileUtils::writeFileAtomically(response.data(), response.size(), path, false);
}

bool HTTPWorker::_takeData(const char* data, std::size_t size) {
    if (output == Output::Memory) {
        // Compared by subtraction, so that the sum can't overflow; this needs response to stay
        // within the limit. With 33554000 of the 33554432 bytes taken, a block of 432 still fits
        // and one of 433 ends the transfer.
        if (size > kMaxResponse - response.size()) return false;
        response.append(data, size);
        return true;
    }
    // The text of an error page must not end up in the file.
    long status = 0;
    curl_easy_getinfo(_easyHandle, CURLINFO_RESPONSE_CODE, &status);
    // Answering true drops the block but lets the transfer run to its end, so that the status is
    // reported and not a write error.
    if (status != getExpectedStatus()) return true;
    // Appending is what makes resuming work: the new bytes land right behind those that resumeFrom
    // counted.
    if (_hasRoomFor(size)) return FileUtils::appendToFile(data, size, getOutputPath(), false);
    discardOutput();  // it could never be completed
    return false;
}

// A download must not fill the disk: the game would not start any more.
bool HTTPWorker::_hasRoomFor(std::size_t size) const {
    curl_off_t announced = -1;
    curl_easy_getinfo(_easyHandle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
    const int64_t present = FileUtils::getFileSize(getOutputPath());
    // An unknown length leaves announced at -1. Then the file may grow to largestFile, by default
    // 52428800 bytes; with a known length only the free disk space counts.
    return (announced >= 0 || present + static_cast<int64_t>(size) <= largestFile) && utils::hasMinimumFreeDiskSpace();
}

// What was to be resumed is of no use when the server sends all of it anew.
void HTTPWorker::_finishOutput(int64_t status) {
    // After a 200 in place of the 206, _takeData has dropped the whole body and the old part is
    // still there. Removing it makes the next attempt start from nothing.
    if (output == Output::File && resumeFrom > 0 && status == 200) discardOutput();
}

std::size_t HTTPWorker::_onData(char* data, std::size_t size, std::size_t count, void* worker) {
    try {
        // Any count other than the one given makes libcurl abort the transfer with a write error.
        return static_cast<HTTPWorker*>(worker)->_takeData(data, size * count) ? size * count : 0;
    } catch (const std::exception&) {  // no memory left; must not pass through the library
        return 0;
    }
}

int HTTPWorker::_onProgress(void* data, int64_t downloadTotal, int64_t downloadNow, int64_t uploadTotal, int64_t uploadNow) {
    auto* worker = static_cast<HTTPWorker*>(data);
    worker->_manager->_reportProgress({worker, false, downloadTotal, downloadNow, uploadTotal, uploadNow});
    // Anything but 0 would abort the transfer.
    return 0;
}

// --- the transfer

bool HTTPWorker::_attach(void* multiHandle, void* easyHandle) {
    // Set first, because _setOptions works on _easyHandle. When adding fails it is cleared again,
    // and the easy handle remains the caller's to clean up.
    _easyHandle = easyHandle;
    _setOptions();
    if (curl_multi_add_handle(multiHandle, easyHandle) == CURLM_OK) return true;
    _easyHandle = nullptr;
    return false;
}

void HTTPWorker::_setOptions() {
    CURL* handle = _easyHandle;
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
    // libcurl copies strings such as this one, so they may be temporary. The body in _setMethod is
    // the exception.
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_USERAGENT, getUserAgent().c_str());
    curl_easy_setopt(handle, CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https,file");
    // With 1000 bytes present this asks for the range from byte 1000 on, which a server grants
    // with 206; 0 asks for everything.
    curl_easy_setopt(handle, CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(resumeFrom));
    if (output == Output::Memory) {
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip");  // a file could not be resumed by its size then
        // Turns down an announced length that is too large before any of it arrives. _takeData
        // still has to count, as the length may be missing or be that of the compressed data.
        curl_easy_setopt(handle, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(kMaxResponse));
    }
    _setMethod();
    _setProxy();

    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    // Narrower than the list above: a server must not redirect to a local file.
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Keeps a POST a POST after 301, 302 and 303, where libcurl would otherwise go on with GET and
    // lose the body.
    curl_easy_setopt(handle, CURLOPT_POSTREDIR, static_cast<long>(CURL_REDIR_POST_ALL));
    curl_easy_setopt(handle, CURLOPT_AUTOREFERER, 1L);

    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(handle, CURLOPT_SSLVERSION, static_cast<long>(CURL_SSLVERSION_TLSv1_2));

    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    // Gives up when fewer than 1000 bytes a second come through for 10 seconds. This catches a
    // stalled transfer even when timeout is -1.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, kSlowSeconds);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, kSlowBytes);
    if (timeout != -1) curl_easy_setopt(handle, CURLOPT_TIMEOUT, static_cast<long>(timeout));
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPALIVE, 1L);
    curl_easy_setopt(handle, CURLOPT_DNS_CACHE_TIMEOUT, 60L);
    // Without this libcurl may use signals to time out name lookups, which a program with several
    // threads can't bear.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);

    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &HTTPWorker::_onData);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, reportProgress ? 0L : 1L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &HTTPWorker::_onProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
}

void HTTPWorker::_setMethod() {
    CURL* handle = _easyHandle;
    switch (method) {
        case Method::Get: curl_easy_setopt(handle, CURLOPT_HTTPGET, 1L); break;
        case Method::Post: curl_easy_setopt(handle, CURLOPT_POST, 1L); break;
        // Changes only the word in the request line; a body goes along only through the fields set
        // below.
        case Method::Put: curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "PUT"); break;
        case Method::Delete: curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "DELETE"); break;
        case Method::Head: curl_easy_setopt(handle, CURLOPT_NOBODY, 1L); break;
    }
    // A Post sets its fields even when the body is empty, otherwise libcurl would try to read one
    // through its read callback.
    const bool sendsBody = method == Method::Post || (method == Method::Put && !body.empty());
    if (!sendsBody) return;
    // The explicit size lets the body contain zero bytes; libcurl would else measure it with
    // strlen.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    // Not copied: body must stay unchanged until the transfer has ended.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.data());
}

void HTTPWorker::_setProxy() {
    const std::string host = platform::getHttpProxyHost();
    const int port = platform::getHttpProxyPort();
    // Without a host the option stays untouched, and libcurl follows its own defaults, such as the
    // proxy variables of the environment.
    if (!host.empty()) curl_easy_setopt(_easyHandle, CURLOPT_PROXY, host.c_str());
    if (port != -1) curl_easy_setopt(_easyHandle, CURLOPT_PROXYPORT, static_cast<long>(port));
    curl_easy_setopt(_easyHandle, CURLOPT_NOPROXY, os::getProxyExceptions().c_str());
}

}  // namespace vorlane
