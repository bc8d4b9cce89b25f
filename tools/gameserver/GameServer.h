#pragma once

#include <atomic>
#include <chrono>
#include <cstddef>
#include <cstdint>
#include <ctime>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

class BoundedServer;
class Bridge;
namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

// How the server misbehaves, for tests.
struct Faults {
    std::chrono::milliseconds delay{0};  // before each answer
    int status = 0;                      // instead of an answer
    std::size_t cutAfter = 0;            // bytes of a file, then the connection ends
    std::function<std::string(const std::string& reply)> changeReply;  // to calls
};

// The game server and the content server in one, reached from this machine alone. It keeps its players in one folder and serves the
// version files and archives of another.
class GameServer {
public:
    // Listens from now on; port 0 takes a free one. Its clock counts seconds since 1970.
    GameServer(const std::string& playersFolder, const std::string& filesFolder, int port = 0,
               const std::function<int64_t()>& clock = [] { return std::time(nullptr); });
    ~GameServer();

    bool isListening() const { return _port > 0; }
    std::string getAddress() const;  // ends with "/"
    // The address, "#" and the key that signs the calls, which is another one for each server. For THISTLEGROVE_SERVER.
    std::string getAccess() const;

    void setFaults(const Faults& faults);
    int getRequestCount() const { return _requests; }
    int getMostAtOnce() const { return _mostAtOnce; }  // requests

private:
    using Request = httplib::Request;
    using Response = httplib::Response;

    void _route();
    bool _refuseStrangers(const Request& request, Response& response) const;
    bool _misbehave(const Request& request, Response& response);  // whether that was the answer
    void _sendCutFile(const std::string& path, std::size_t cutAfter, Response& response) const;
    Faults _getFaults() const;

    const std::string _filesFolder, _key;
    const std::unique_ptr<Bridge> _bridge;
    const std::unique_ptr<BoundedServer> _server;
    int _port = 0;
    mutable std::mutex _mutex;  // guards _faults
    Faults _faults;
    std::atomic<int> _requests{0}, _atOnce{0}, _mostAtOnce{0};
    std::thread _thread;
};
