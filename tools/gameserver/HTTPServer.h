#pragma once

#include <atomic>
#include <chrono>
#include <cstddef>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <thread>

struct MHD_Connection;
struct MHD_Daemon;

// Answers the programs of this machine, one request a connection, all in one thread: who is slow keeps nobody waiting, and is cut off in
// the end. Pages of other servers are refused.
class HTTPServer {
public:
    struct Request {
        std::string method;  // GET for a HEAD, too
        std::string path;    // of a file in some folder: no "/" in front, no ".." in it
        std::string body;
    };
    struct Answer {
        int status = 200;
        std::string text{}, type{};
        std::filesystem::path file{};        // in place of the text; its name tells its type
        std::size_t cutAfter = 0;            // bytes of the file, then the connection ends; 0 for never
        std::chrono::milliseconds delay{0};  // before it is sent; others are answered meanwhile
    };
    using Handler = std::function<Answer(const Request&)>;

    explicit HTTPServer(int port);  // listens from now on; 0 takes a free port
    ~HTTPServer();

    void start(const Handler& handler);  // answers from now on
    bool isListening() const { return _daemon; }
    std::string getAddress() const;                      // ends with "/"
    int getMostDelayed() const { return _mostDelayed; }  // answers at once

private:
    using Clock = std::chrono::steady_clock;
    struct Exchange {
        Clock::time_point end;  // of the request, the delay or the answer
        bool isDelayed = false;
        Request request;
        std::optional<Answer> answer;
    };

    void _run();
    void _excuse(Clock::duration wait);
    void _endWhatIsDue();
    bool _receive(MHD_Connection* connection, const std::string& method, const char* path, const char* data, std::size_t* size);
    Answer _findAnswer(MHD_Connection* connection, const Request& request) const;
    bool _isStranger(MHD_Connection* connection) const;
    void _delay(MHD_Connection* connection, Exchange& exchange);

    MHD_Daemon* _daemon = nullptr;
    int _port = 0;
    Handler _handler;
    std::map<MHD_Connection*, Exchange> _exchanges;
    std::atomic<int> _mostDelayed{0};
    std::atomic<bool> _isOver{false};
    std::thread _thread;
};
