/*
 * Gives a connection one request and two deadlines, counted from when its stream is made: waiting
 * for input ends after 5 seconds, waiting to send after 60. httplib reads and answers through the
 * stream, which tries the socket first and polls only when it isn't ready. The socket is closed
 * afterwards, answered or not.
 */
#include "gameserver/BoundedServer.h"

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>

namespace {

using Time = std::chrono::steady_clock;

constexpr std::chrono::seconds kLongestRequest(5), kLongestExchange(60);

// A connection that fails once its time is over.
class BoundedStream : public httplib::Stream {
public:
    explicit BoundedStream(socket_t socket) : _socket(socket) {}

    bool is_readable() const override { return _wait(POLLIN, _requestEnd); }
    bool is_writable() const override { return _wait(POLLOUT, _exchangeEnd); }
    ssize_t read(char* data, std::size_t size) override {
        return _transfer([=] { return recv(_socket, data, size, MSG_DONTWAIT); }, [this] { return is_readable(); });
    }
    ssize_t write(const char* data, std::size_t size) override {
        // Without MSG_NOSIGNAL, sending to a peer that has gone could end the whole process by
        // SIGPIPE.
        return _transfer([=] { return send(_socket, data, size, MSG_DONTWAIT | MSG_NOSIGNAL); }, [this] { return is_writable(); });
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}  // nobody asks who it is
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return _socket; }

private:
    bool _wait(short event, Time::time_point end) const {
        pollfd state = {_socket, event, 0};
        const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Time::now()).count();
        // A negative timeout would let poll wait forever, so a deadline that has passed fails
        // before it.
        return left > 0 && poll(&state, 1, static_cast<int>(left)) > 0;
    }
    template <class Step, class Wait>
    static ssize_t _transfer(const Step& step, const Wait& wait) {
        while (true) {
            const ssize_t count = step();
            // A 0 from recv is the peer's orderly end, so it is returned, not retried.
            if (count >= 0 || (errno != EAGAIN && errno != EINTR)) return count;
            if (!wait()) return -1;
        }
    }

    const socket_t _socket;
    // _start must stay declared first, since the others are initialised from it. A request read in
    // 4 seconds leaves 56 for the answer.
    const Time::time_point _start = Time::now(), _requestEnd = _start + kLongestRequest, _exchangeEnd = _start + kLongestExchange;
};

}  // namespace

bool BoundedServer::process_and_close_socket(socket_t socket) {
    BoundedStream stream(socket);
    bool isClosed = false;
    // The true has httplib announce that the connection closes.
    const bool isAnswered = process_request(stream, true, isClosed, [](httplib::Request& request) {
        if (request.ranges.size() > 1) request.ranges.clear();  // the whole file, then
    });
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return isAnswered;
}
