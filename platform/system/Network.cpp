/*
 * Answers whether there is a network, reads the proxy settings, opens addresses in the user's
 * programs and posts data on threads of its own. Reachability comes from a fixed status first,
 * then from whether the server is local, and last from the machine's interfaces. Posts are kept as
 * futures until a later call finds them ended or waitForPosts drops them. Results for the caller
 * go through callLater rather than being delivered on the worker threads.
 */
#include "system/Network.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <future>
#include <memory>
#include <thread>
#include <utility>
#include <vector>

#include "cocos2d/base/CCLog.h"
#include "system/Threads.h"

namespace os {

namespace {

using Clock = std::chrono::steady_clock;

constexpr int kNone = 0, kNetwork = 1;
constexpr auto kLookInterval = std::chrono::seconds(2);

// Negative means that no status is fixed.
std::atomic<int> fixedStatus{-1};
std::atomic<bool> serverIsLocal{false};

// A part of an address, "" where it has none.
std::string partOfUrl(const std::string& url, CURLUPart part) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parser(curl_url(), curl_url_cleanup);
    char* text = nullptr;
    // Guessing the scheme lets a bare "proxy:8080" be taken apart as well.
    if (curl_url_set(parser.get(), CURLUPART_URL, url.c_str(), CURLU_GUESS_SCHEME) != CURLUE_OK) return "";
    if (curl_url_get(parser.get(), part, &text, 0) != CURLUE_OK) return "";
    const std::string result = text;
    curl_free(text);
    return result;
}

bool hasNetwork() {
    ifaddrs* first = nullptr;
    // When the interfaces can't be listed, a network is assumed, so that a failed look doesn't
    // keep the game offline.
    if (getifaddrs(&first) != 0) return true;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        // The loopback interface runs without a network too and would make the answer true on
        // nearly every machine.
        const bool up = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        if (up && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

// Looked at every two seconds, by whichever thread asks first.
int lookAtNetwork() {
    static std::atomic<int> status{kNone};
    static std::atomic<Clock::rep> nextLook{0};
    const Clock::rep now = Clock::now().time_since_epoch().count();
    if (now >= nextLook.load()) {
        // Set before the look, so that threads asking meanwhile mostly take the old status instead
        // of looking as well.
        nextLook = now + Clock::duration(kLookInterval).count();
        status = hasNetwork() ? kNetwork : kNone;
    }
    return status;
}

// The environment's proxy for web pages; libcurl reads the same variables for itself.
std::string proxyAddress() {
    for (const char* name : {"https_proxy", "HTTPS_PROXY", "http_proxy"}) {
        const char* value = std::getenv(name);
        if (value && *value) return value;
    }
    return "";
}

// The largest time means no limit. waitForPosts lowers it for the posts that are running.
std::atomic<Clock::time_point> lastMoment{Clock::time_point::max()};  // for posts

// libcurl calls this during the transfer and gives up when the answer isn't 0.
int isTooLate(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return Clock::now() > lastMoment.load(); }

// Has to claim all the bytes; libcurl takes a smaller number for a write error and would fail the
// post.
std::size_t ignoreReply(char*, std::size_t size, std::size_t count, void*) { return size * count; }

int post(const std::string& url, const std::string& body, const std::string& header, int timeoutSeconds) {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> transfer(curl_easy_init(), curl_easy_cleanup);
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(header.empty() ? nullptr : curl_slist_append(nullptr, header.c_str()),
                                                                              curl_slist_free_all);
    CURL* curl = transfer.get();
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // The size is given because the body may contain zero bytes. libcurl doesn't copy the body, so
    // it must live until the transfer is over.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.data());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, static_cast<long>(timeoutSeconds));
    curl_easy_setopt(curl, CURLOPT_NOPROXY, getProxyExceptions().c_str());
    // Keeps libcurl from using signals for its timeouts, which doesn't go with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // does not wait for a name that nobody resolves
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, ignoreReply);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, isTooLate);
    const CURLcode result = curl_easy_perform(curl);
    if (result != CURLE_OK) cocos2d::CCLog("Cocos2d: post in the background failed: %s", curl_easy_strerror(result));
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    // A transfer that broke off after the status line arrived counts as no answer too.
    return result == CURLE_OK ? static_cast<int>(status) : 0;
}

// Those that still run; letting go of one waits for it.
std::vector<std::future<void>>& posts() {
    // Never destroyed, so the end of the program doesn't wait here for posts. There is no lock:
    // the functions that use the list belong on one thread.
    static auto* posts = new std::vector<std::future<void>>;
    return *posts;
}

}  // namespace

int getReachability() {
    // Read once, so that the value tested is the value returned even if another thread sets it in
    // between.
    const int fixed = fixedStatus;
    if (fixed >= 0) return fixed;
    return serverIsLocal ? kNetwork : lookAtNetwork();
}

void setReachability(int status) { fixedStatus = status; }

void setServerAddress(const std::string& url) {
    const std::string host = partOfUrl(url, CURLUPART_HOST);
    // libcurl gives an IPv6 host with its brackets. The whole range 127.x.x.x is this machine.
    serverIsLocal = host == "localhost" || host == "[::1]" || host.rfind("127.", 0) == 0;
}

bool takeReachabilityChange() {
    // The first call sets the mark, so it reports no change unless the status turns between the
    // two looks.
    static int last = getReachability();
    const int now = getReachability();
    return std::exchange(last, now) != now;
}

std::string getProxyHost() { return partOfUrl(proxyAddress(), CURLUPART_HOST); }

int getProxyPort() {
    const std::string port = partOfUrl(proxyAddress(), CURLUPART_PORT);
    // A proxy address that names no port gives -1 as well, not the scheme's usual port.
    return port.empty() ? -1 : std::atoi(port.c_str());
}

std::string getProxyExceptions() {
    std::string hosts = "localhost,127.0.0.1,::1";
    for (const char* name : {"no_proxy", "NO_PROXY"}) {
        const char* value = std::getenv(name);
        if (value && *value) hosts += std::string(",") + value;
    }
    return hosts;
}

bool openUrl(const std::string& url, const std::function<void()>& onFailure) {
    constexpr std::chrono::seconds kSoon(10);  // the program may run as long as the page is open, and end in any way then
    const std::string scheme = url.substr(0, url.find(':'));
    const char* allowed[] = {"http", "https", "mailto"};
    if (std::find(std::begin(allowed), std::end(allowed), scheme) == std::end(allowed)) return false;
    // Copies, because the argument list wants text that can be written to. No shell is involved,
    // so signs in the address keep their plain meaning.
    std::string program = "xdg-open", address = url;
    char* const words[] = {program.data(), address.data(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, words[0], nullptr, nullptr, words, environ) != 0) return false;
    // Somebody has to wait for the child, or it would stay behind as a zombie; a thread does it so
    // that the caller goes on at once.
    std::thread([=, start = Clock::now()] {
        int status = 0;
        waitpid(opener, &status, 0);
        if (status != 0 && Clock::now() - start < kSoon) callLater(onFailure);
    }).detach();
    return true;
}

void postInBackground(const std::string& url, const std::string& body, const std::string& header, int timeoutSeconds,
                      std::function<void(int status)> end) {
    const auto hasEnded = [](const std::future<void>& post) { return post.wait_for(std::chrono::seconds(0)) == std::future_status::ready; };
    // Only ended ones are dropped, as dropping a running one would block the caller until it is
    // through.
    posts().erase(std::remove_if(posts().begin(), posts().end(), hasEnded), posts().end());
    posts().push_back(std::async(std::launch::async, [=, work = std::make_shared<BackgroundWork>()]() mutable {
        cocos2d::ccSetThreadName("post in background");
        const int status = post(url, body, header, timeoutSeconds);
        if (end) callLater([=] { end(status); });
        work = nullptr;  // this function lives until somebody looks whether it has ended
    }));
}

void waitForPosts(int longestSeconds) {
    // The limit makes isTooLate break off transfers that are under way, and clear() then waits for
    // each future. libcurl asks about once a second when little moves, so the wait can last
    // slightly longer than was given.
    lastMoment = Clock::now() + std::chrono::seconds(longestSeconds);
    posts().clear();
    // Later posts have just their own timeout again.
    lastMoment = Clock::time_point::max();
}

}  // namespace os
