#pragma once

#include <atomic>
#include <chrono>
#include <cstddef>
#include <cstdint>
#include <ctime>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "gameserver/HTTPServer.h"

class Bridge;

// How the server misbehaves, for tests.
struct Faults {
    std::chrono::milliseconds delay{0};                                // before each answer
    int status = 0;                                                    // instead of an answer
    std::size_t cutAfter = 0;                                          // bytes of a file, then the connection ends
    std::function<std::string(const std::string& reply)> changeReply;  // to calls
};

// The game server and the content server in one, reached from this machine alone. It keeps its players in one folder and serves the
// version files and archives of another.
class GameServer {
public:
    // Listens from now on; port 0 takes a free one. Its clock counts seconds since 1970.
    GameServer(
        const std::string& playersFolder, const std::string& filesFolder, int port = 0,
        const std::function<int64_t()>& clock = [] { return std::time(nullptr); });
    ~GameServer();

    bool isListening() const { return _server.isListening(); }
    std::string getAddress() const { return _server.getAddress(); }
    // The address, "#" and the key that signs the calls, which is another one for each server. For THISTLEGROVE_SERVER.
    std::string getAccess() const { return getAddress() + "#" + _key; }

    // Several people play here, unless this is said before the first call: else whoever has lost the only account gets it back.
    void setShared(bool isShared);

    void setFaults(const Faults& faults);
    int getRequestCount() const { return _requests; }
    int getMostAtOnce() const { return _server.getMostDelayed(); }  // requests, while there is a delay

private:
    HTTPServer::Answer _answer(const HTTPServer::Request& request);
    HTTPServer::Answer _findPage(const std::string& path) const;
    Faults _getFaults() const;

    const std::filesystem::path _filesFolder;
    const std::string _key;
    const std::unique_ptr<Bridge> _bridge;
    mutable std::mutex _mutex;  // guards _faults
    Faults _faults;
    std::atomic<int> _requests{0};
    HTTPServer _server;  // the last one: it ends before what it uses
};
