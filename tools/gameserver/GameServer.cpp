#include "gameserver/GameServer.h"

#include <algorithm>
#include <random>

#include "gameserver/BoundedServer.h"
#include "gameserver/Bridge.h"
#include "gameserver/Parameters.h"
#include "gameserver/calendar.h"
#include "gameserver/readFile.h"

namespace {

constexpr const char* kHost = "127.0.0.1";
constexpr const char* kJson = "application/json; charset=utf-8";  // the plain type would be compressed, which takes longer here
constexpr std::size_t kLargestBody = 16 << 20;  // what is cut off has no valid signature
constexpr int kThreads = 24;  // more than the game has transfers at once

std::string readBody(const httplib::ContentReader& reader) {
    std::string body;
    reader([&](const char* data, std::size_t size) {
        if (body.size() + size > kLargestBody) return false;
        body.append(data, size);
        return true;
    });
    return body;
}

std::string drawKey() {
    std::random_device source;
    std::string key;
    for (int i = 0; i < 32; ++i) key += "0123456789abcdef"[source() % 16];
    return key;
}

}  // namespace

GameServer::GameServer(const std::string& playersFolder, const std::string& filesFolder, int port, const std::function<int64_t()>& clock)
    : _filesFolder(filesFolder),
      _key(drawKey()),
      _bridge(std::make_unique<Bridge>(playersFolder, _filesFolder, _key, clock)),
      _server(std::make_unique<BoundedServer>()) {
    _server->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    _route();
    socket_t listener = INVALID_SOCKET;
    _server->set_socket_options([&](socket_t socket) {
        httplib::default_socket_options(socket);
        listener = socket;
    });
    _port = port == 0 ? _server->bind_to_any_port(kHost) : _server->bind_to_port(kHost, port) ? port : -1;
    if (!isListening()) return;
    _bridge->setAddress(getAddress());
    listen(listener, kThreads);  // the library lets five wait; others would come back only after a second
    _thread = std::thread([this] { _server->listen_after_bind(); });
    while (!_server->is_running()) std::this_thread::yield();
}

GameServer::~GameServer() {
    _server->stop();
    if (_thread.joinable()) _thread.join();
}

std::string GameServer::getAddress() const { return std::string("http://") + kHost + ":" + std::to_string(_port) + "/"; }

std::string GameServer::getAccess() const { return getAddress() + "#" + _key; }

void GameServer::_route() {
    using Routing = httplib::Server::HandlerResponse;
    _server->set_pre_routing_handler([this](const Request& request, Response& response) {
        ++_requests;
        const int atOnce = ++_atOnce;
        for (int most = _mostAtOnce; atOnce > most && !_mostAtOnce.compare_exchange_weak(most, atOnce);) {}
        const bool isAnswered = _refuseStrangers(request, response) || _misbehave(request, response);
        --_atOnce;
        return isAnswered ? Routing::Handled : Routing::Unhandled;
    });
    _server->Post("/bridge.php", [this](const Request&, Response& response, const httplib::ContentReader& reader) {
        const std::string reply = _bridge->answer(readBody(reader));
        const auto change = _getFaults().changeReply;
        response.set_content(change ? change(reply) : reply, kJson);
    });
    if (!_filesFolder.empty()) _server->set_mount_point("/", _filesFolder);
    _server->Get("/og/share/.*", [this](const Request&, Response& response) {  // whatever is shared
        response.set_content(readFile(_filesFolder + "/og/share/index.html"), "text/html");
    });
    _server->Get("/parameters/([a-z]+)-(\\d{1,12})\\.json", [this](const Request& request, Response& response) {
        const calendar::Season season{request.matches[1], std::stoll(request.matches[2])};
        response.set_content(Parameters(_filesFolder + "/parameters").read(season), "application/octet-stream");
    });
    // Without files of these names there is nothing new.
    _server->Get("/iosappupdate/app_update.json", [](const Request&, Response& response) {
        response.set_content(R"({"latest_version":0,"version":0,"optional_since":0})", kJson);
    });
    _server->Get("/ioscasesupdate/cases_version.json", [](const Request&, Response& response) { response.set_content("{}", kJson); });
}

// A web page could reach this machine's ports through its reader's browser, which then names the page's server.
bool GameServer::_refuseStrangers(const Request& request, Response& response) const {
    const std::string own = getAddress(), host = "http://" + request.get_header_value("Host") + "/";
    const std::string origin = request.get_header_value("Origin") + "/";
    if (host == own && (origin == "/" || origin == own)) return false;
    response.status = 403;
    return true;
}

// --- faults

void GameServer::setFaults(const Faults& faults) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _faults = faults;
}

Faults GameServer::_getFaults() const {
    const std::lock_guard<std::mutex> lock(_mutex);
    return _faults;
}

bool GameServer::_misbehave(const Request& request, Response& response) {
    const Faults faults = _getFaults();
    std::this_thread::sleep_for(faults.delay);
    if (faults.status != 0) {
        response.status = faults.status;
        response.set_content("<html>Error</html>", "text/html");
    } else if (faults.cutAfter > 0 && request.method == "GET" && request.path.find("..") == std::string::npos) {
        _sendCutFile(_filesFolder + request.path, faults.cutAfter, response);
    } else {
        return false;
    }
    return true;
}

void GameServer::_sendCutFile(const std::string& path, std::size_t cutAfter, Response& response) const {
    const std::string file = readFile(path);
    response.set_content_provider(file.size(), "application/octet-stream",
                                  [file, left = cutAfter](std::size_t offset, std::size_t length, httplib::DataSink& sink) mutable {
                                      const std::size_t size = std::min(left, length);
                                      left -= size;
                                      return size > 0 && sink.write(file.data() + offset, size);
                                  });
}
