/*
 * Puts the HTTP server in front of the bridge and of a folder of files. Each request comes to
 * _answer on the HTTP server's thread: a POST to bridge.php goes to the bridge, a GET to
 * _findPage, and the rest gets a 404. The faults set by a test can replace or change the answer on
 * its way out. They are shared with the thread of the test, so a mutex guards them.
 */
#include "gameserver/GameServer.h"

#include <random>
#include <regex>

#include "gameserver/Bridge.h"
#include "gameserver/Parameters.h"
#include "gameserver/calendar.h"

namespace {

constexpr const char* kJson = "application/json";

std::string drawKey() {
    std::random_device source;
    std::string key;
    // There are 16 digits and the source's range is a multiple of 16, so the remainder favours
    // none of them.
    for (int i = 0; i < 32; ++i) key += "0123456789abcdef"[source() % 16];
    return key;
}

}  // namespace

// The folder and the key are declared before the bridge, which is built from them.
GameServer::GameServer(const std::string& playersFolder, const std::string& filesFolder, int port, const std::function<int64_t()>& clock)
    : _filesFolder(filesFolder), _key(drawKey()), _bridge(std::make_unique<Bridge>(playersFolder, _filesFolder, _key, clock)), _server(port) {
    // Without a port there is no address to hand on and no thread to start; the caller sees it by
    // isListening().
    if (!isListening()) return;
    _bridge->setAddress(getAddress());
    _server.start([this](const HTTPServer::Request& request) { return _answer(request); });
}

// Defined here, where Bridge is a complete type: the header only declares it, and unique_ptr needs
// the whole type to delete it.
GameServer::~GameServer() = default;

void GameServer::setShared(bool isShared) { _bridge->setShared(isShared); }

HTTPServer::Answer GameServer::_answer(const HTTPServer::Request& request) {
    ++_requests;
    // One copy for the whole request, so a change by setFaults in the meantime can't mix two sets.
    const Faults faults = _getFaults();
    HTTPServer::Answer answer{404};
    // Comes first, so a call that meets this fault never reaches the bridge and changes no
    // account.
    if (faults.status != 0) {
        answer = {faults.status, "<html>Error</html>", "text/html"};
    } else if (request.method == "GET") {
        answer = _findPage(request.path);
    } else if (request.method == "POST" && request.path == "bridge.php") {
        // The call is carried out before its reply is changed, so its effects stay even if the
        // game can't read the reply.
        const std::string reply = _bridge->answer(request.body);
        answer = {200, faults.changeReply ? faults.changeReply(reply) : reply, kJson};
    }
    answer.delay = faults.delay;
    answer.cutAfter = faults.cutAfter;
    return answer;
}

HTTPServer::Answer GameServer::_findPage(const std::string& path) const {
    static const std::regex parameters("parameters/([a-z]{1,20})-(\\d{1,12})\\.json");
    std::filesystem::path file = _filesFolder / path;
    // An empty path or one that ends with "/" means the index page of that folder.
    if (!file.has_filename()) file /= "index.html";
    if (path.rfind("og/share/", 0) == 0) file = _filesFolder / "og/share/index.html";  // whatever is shared
    std::error_code error;                                                             // such as a name that is too long
    std::smatch season;
    // A file that exists wins over the made-up answers below. Only its path is handed on;
    // HTTPServer reads it while sending.
    if (std::filesystem::is_regular_file(file, error)) return {200, "", "", file};
    // At most 12 digits, so stoll can't overflow: "parameters/abc-12.json" reads the parameters of
    // "abc" and 12.
    if (std::regex_match(path, season, parameters)) {
        return {200, Parameters(_filesFolder / "parameters").read({season[1], std::stoll(season[2])}), "application/octet-stream"};
    }
    // Without files of these names there is nothing new.
    if (path == "iosappupdate/app_update.json") return {200, R"({"latest_version":0,"version":0,"optional_since":0})", kJson};
    if (path == "ioscasesupdate/cases_version.json") return {200, "{}", kJson};
    return {404};
}

void GameServer::setFaults(const Faults& faults) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _faults = faults;
}

Faults GameServer::_getFaults() const {
    const std::lock_guard<std::mutex> lock(_mutex);
    return _faults;
}
