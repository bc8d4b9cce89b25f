/*
 * Runs libmicrohttpd on the local address with one thread of its own. The library calls _receive
 * several times for each connection; what is known so far lies in the connection's Exchange, from
 * the notice of its start to that of its end. _run alternates between the library's work and
 * _endWhatIsDue, which ends delays and cuts off whoever has taken too long. The constructor
 * already listens, but requests are answered only after start(). The exchanges need no lock,
 * because only that thread touches them until the destructor has joined it.
 */
#include "gameserver/HTTPServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <sys/socket.h>

#include <algorithm>
#include <cstdint>
#include <exception>
#include <fstream>
#include <regex>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr const char* kHost = "127.0.0.1";
// Also the longest that one round of _run waits for something to happen.
constexpr int kTick = 20;  // milliseconds by which an end may be late
constexpr std::chrono::seconds kLongestRequest(5), kLongestAnswer(60);
constexpr std::size_t kLargestBody = 16 << 20, kLongestPath = 1000;
constexpr unsigned kMostConnections = 200;  // others wait for their turn

std::string readHeader(MHD_Connection* connection, const char* name) {
    const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    return value ? value : "";
}

std::string findType(const fs::path& file) {
    static const std::map<std::string, std::string> types = {
        {".html", "text/html"}, {".css", "text/css"}, {".json", "application/json"}, {".webp", "image/webp"}, {".jpg", "image/jpeg"}};
    // The comparison is by the exact extension, so ".HTML" counts as unknown and goes out as plain
    // bytes.
    const auto found = types.find(file.extension());
    return found == types.end() ? "application/octet-stream" : found->second;
}

// --- sending

bool send(MHD_Connection* connection, int status, MHD_Response* response, const std::string& type) {
    if (!type.empty()) MHD_add_response_header(response, "Content-Type", type.c_str());
    MHD_add_response_header(response, "Connection", "close");
    const bool isSent = MHD_queue_response(connection, status, response) == MHD_YES;
    // Gives up only this function's hold on the response: the library keeps a queued one until it
    // is sent. Without this each answer would leak.
    MHD_destroy_response(response);
    return isSent;
}

bool sendText(MHD_Connection* connection, int status, const std::string& text = "", const std::string& type = "") {
    char* data = const_cast<char*>(text.data());
    // The library copies the text, as the caller's string may be gone before it is sent. So the
    // cast above leads to no writing.
    return send(connection, status, MHD_create_response_from_buffer(text.size(), data, MHD_RESPMEM_MUST_COPY), type);
}

// What is still to be sent of one file. The response owns it and deletes it when it is done.
struct FilePart {
    std::ifstream file;
    int64_t left;
};

// The position is ignored, since the file is read from front to back and already stands at the
// right place. When nothing is left, or the file has become shorter, the end with an error closes
// the connection before the promised length is reached.
ssize_t readOn(void* part, uint64_t, char* buffer, std::size_t size) {
    auto& [file, left] = *static_cast<FilePart*>(part);
    file.read(buffer, std::min<int64_t>(left, size));
    left -= file.gcount();
    return file.gcount() > 0 ? file.gcount() : MHD_CONTENT_READER_END_WITH_ERROR;
}

// All of it, or the one part that was asked for: several would have to be copied together.
bool sendFile(MHD_Connection* connection, const fs::path& path, int64_t cutAfter) {
    constexpr std::size_t kBlock = 1 << 16;
    static const std::regex onePart("bytes=(\\d{1,18})-(\\d{0,18})");
    // Opened at its end, so the position is the size; it is -1 if the file couldn't be opened.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const int64_t size = file.tellg();
    if (size < 0) return sendText(connection, 404);

    const std::string range = readHeader(connection, "Range");
    std::smatch part;
    // A header that doesn't match, such as "bytes=-500" or one with several parts, is ignored, and
    // the whole file is sent.
    const bool isPart = std::regex_match(range, part, onePart), hasEnd = isPart && part[2].length() > 0;
    // For a file of 1000 bytes "bytes=900-" gives 900 to 999, and "bytes=0-4999" is clipped to 0
    // to 999. Up to 18 digits fit into 64 bits.
    const int64_t first = isPart ? std::stoll(part[1]) : 0, last = hasEnd ? std::min<int64_t>(std::stoll(part[2]), size - 1) : size - 1;
    // Also the case of a start behind the end: of 1000 bytes "bytes=1000-" gives 1000 and 999.
    if (isPart && first > last) return sendText(connection, 416);

    file.seekg(first);
    const int64_t length = last - first + 1;
    auto* rest = new FilePart{std::move(file), cutAfter > 0 ? cutAfter : length};
    // The full length is promised even when the file is to be cut, so the receiver can tell that
    // bytes are missing.
    MHD_Response* response = MHD_create_response_from_callback(length, kBlock, readOn, rest, [](void* done) { delete static_cast<FilePart*>(done); });
    const std::string place = "bytes " + std::to_string(first) + "-" + std::to_string(last) + "/" + std::to_string(size);
    if (isPart) MHD_add_response_header(response, "Content-Range", place.c_str());
    return send(connection, isPart ? 206 : 200, response, findType(path));
}

}  // namespace

HTTPServer::HTTPServer(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = inet_addr(kHost);
    // The library takes plain function pointers, so the lambdas capture nothing and get the server
    // as their first argument.
    const MHD_AccessHandlerCallback receive = [](void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                                                 const char* data, std::size_t* size, void**) {
        return static_cast<HTTPServer*>(self)->_receive(connection, method, path, data, size) ? MHD_YES : MHD_NO;
    };
    const MHD_NotifyConnectionCallback notice = [](void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode code) {
        auto& exchanges = static_cast<HTTPServer*>(self)->_exchanges;
        // Makes the exchange that _receive later looks up with at(), and gives the request its
        // time from the moment of connecting.
        if (code == MHD_CONNECTION_NOTIFY_STARTED) exchanges[connection].end = Clock::now() + kLongestRequest;
        else exchanges.erase(connection);
    };
    // No flag for a thread is given, so the library works only while _run calls it. Suspending has
    // to be allowed here for the delays.
    _daemon = MHD_start_daemon(MHD_USE_EPOLL | MHD_ALLOW_SUSPEND_RESUME, 0, nullptr, nullptr, receive, this, MHD_OPTION_SOCK_ADDR, &address,
                               MHD_OPTION_NOTIFY_CONNECTION, notice, this, MHD_OPTION_CONNECTION_LIMIT, kMostConnections, MHD_OPTION_END);
    // Asks for the port, because with 0 the system has chosen it.
    if (_daemon) _port = MHD_get_daemon_info(_daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
}

HTTPServer::~HTTPServer() {
    _isOver = true;
    // The thread has to be over before the exchanges are touched from here.
    if (_thread.joinable()) _thread.join();
    for (const auto& [connection, exchange] : _exchanges) {
        // The library demands that no connection is suspended when the daemon stops.
        if (exchange.isDelayed) MHD_resume_connection(connection);
    }
    if (_daemon) MHD_stop_daemon(_daemon);
}

std::string HTTPServer::getAddress() const { return std::string("http://") + kHost + ":" + std::to_string(_port) + "/"; }

void HTTPServer::start(const Handler& handler) {
    // Set before the thread exists, so the thread sees it without a lock.
    _handler = handler;
    _thread = std::thread([this] { _run(); });
}

void HTTPServer::_run() {
    while (!_isOver) {
        const Clock::time_point before = Clock::now();
        MHD_run_wait(_daemon, kTick);
        // What the round took beyond its wait: one of 320 milliseconds gives 300.
        const Clock::duration busy = Clock::now() - before - std::chrono::milliseconds(kTick);
        if (busy.count() > 0) _excuse(busy);
        _endWhatIsDue();
    }
}

// While one is answered the others wait, on a slow disk for seconds. That is no fault of theirs.
void HTTPServer::_excuse(Clock::duration wait) {
    for (auto& [connection, exchange] : _exchanges) {
        // The end of a delay stays where it is, as it is a time to answer and not a limit for the
        // other side.
        if (!exchange.isDelayed) exchange.end += wait;
    }
}

void HTTPServer::_endWhatIsDue() {
    const Clock::time_point now = Clock::now();
    for (auto& [connection, exchange] : _exchanges) {
        if (now < exchange.end) continue;
        // Moved on at once: a delayed answer gets its time for sending, and a connection that was
        // shut down isn't shut down again in each round.
        exchange.end = now + kLongestAnswer;
        // After this the library calls _receive again, which finds the answer ready.
        if (exchange.isDelayed) MHD_resume_connection(connection);
        else shutdown(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd, SHUT_RDWR);
        exchange.isDelayed = false;
    }
}

// Called for the head of a request, for each piece of its body, at its end, and again after a delay.
bool HTTPServer::_receive(MHD_Connection* connection, const std::string& method, const char* path, const char* data, std::size_t* size) {
    Exchange& exchange = _exchanges.at(connection);
    Request& request = exchange.request;
    // The first call brings only the head. Returning true without an answer lets the body come.
    if (request.method.empty()) {
        request.method = method == "HEAD" ? "GET" : method;
        request.path = fs::path(path).relative_path();
        return true;
    }
    if (*size > 0) {
        // False makes the library close the connection without an answer.
        if (request.body.size() + *size > kLargestBody) return false;
        // Setting the size to 0 tells the library that the whole piece was taken.
        request.body.append(data, std::exchange(*size, 0));
        return true;
    }
    // Kept in the exchange, so the handler runs once for a request even though a delay leads here
    // twice.
    if (!exchange.answer) {
        exchange.answer = _findAnswer(connection, request);
        if (exchange.answer->delay.count() > 0) {
            _delay(connection, exchange);
            return true;
        }
    }
    // From here on the time is for sending, whatever was left for the request.
    exchange.end = Clock::now() + kLongestAnswer;
    const Answer& answer = *exchange.answer;
    return answer.file.empty() ? sendText(connection, answer.status, answer.text, answer.type) : sendFile(connection, answer.file, answer.cutAfter);
}

HTTPServer::Answer HTTPServer::_findAnswer(MHD_Connection* connection, const Request& request) const {
    if (_isStranger(connection)) return {403};
    if (request.path.size() > kLongestPath) return {414};
    const fs::path path = request.path;
    // Compared by whole parts of the path: "a/../b" is refused, while a name like "a..b" is
    // allowed.
    if (std::find(path.begin(), path.end(), "..") != path.end()) return {404};
    try {
        return _handler(request);
    } catch (const std::exception& error) {  // the disk is full, for example
        // Caught here, because an exception must not pass through the library's C code.
        return {500, error.what(), "text/plain"};
    }
}

// A web page could reach this machine's ports through its reader's browser, which then names the page's server.
bool HTTPServer::_isStranger(MHD_Connection* connection) const {
    const std::string host = "http://" + readHeader(connection, "Host") + "/", origin = readHeader(connection, "Origin") + "/";
    return host != getAddress() || (origin != "/" && origin != getAddress());
}

void HTTPServer::_delay(MHD_Connection* connection, Exchange& exchange) {
    exchange.end = Clock::now() + exchange.answer->delay;
    exchange.isDelayed = true;
    MHD_suspend_connection(connection);
    // The flag is already set, so the count includes this one.
    const auto delayed = std::count_if(_exchanges.begin(), _exchanges.end(), [](const auto& each) { return each.second.isDelayed; });
    // Only the server's thread writes it, so reading and storing in two steps loses nothing; it is
    // atomic for those who ask from other threads.
    _mostDelayed = std::max(_mostDelayed.load(), static_cast<int>(delayed));
}
