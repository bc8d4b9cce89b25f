#include "gameserver/Accounts.h"

#include <fstream>
#include <stdexcept>

#include "Util/crypto.h"

namespace fs = std::filesystem;
using nlohmann::json;

namespace {

json readAccount(const fs::path& path) {
    std::ifstream file(path);
    json account = json::parse(file, nullptr, false);
    return account.is_object() ? account : json::object();
}

}  // namespace

Accounts::Accounts(const fs::path& folder) : _folder(folder) {
    fs::create_directories(_folder);
    fs::permissions(_folder, fs::perms::owner_all);  // the players are nobody else's business
}

// Ids come from outside, so they don't become names as they are.
fs::path Accounts::_fileOf(const std::string& playerId) const {
    return _folder / (vorlane::crypto::sha1HexOfString(playerId) + ".json");
}

json Accounts::read(const std::string& playerId) const { return readAccount(_fileOf(playerId)); }

std::vector<json> Accounts::readOthers(const std::string& playerId) const {
    std::vector<json> others;
    for (const fs::directory_entry& entry : fs::directory_iterator(_folder)) {
        if (entry.path().extension() != ".json") continue;
        json account = readAccount(entry.path());
        const auto id = account.find("id");
        if (id != account.end() && id->is_string() && *id != playerId) others.push_back(std::move(account));
    }
    return others;
}

void Accounts::write(const std::string& playerId, const json& account) const {
    const fs::path path = _fileOf(playerId), draft = path.string() + ".new";
    std::ofstream file(draft);
    file << account;
    file.close();
    if (!file) throw std::runtime_error("can't write " + draft.string());
    fs::rename(draft, path);
}

void Accounts::addPlayers(const json& players) const {
    for (const auto& [id, known] : players.items()) {
        json account = read(id);
        account.update(known);
        account["id"] = id;
        write(id, account);
    }
}
