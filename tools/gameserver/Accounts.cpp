#include "gameserver/Accounts.h"

#include <fcntl.h>
#include <unistd.h>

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

// Or a loss of power could leave an empty file under the account's name.
bool reachesDisk(const fs::path& path) {
    const int file = open(path.c_str(), O_RDONLY);
    const bool isThere = file >= 0 && fsync(file) == 0;
    if (file >= 0) close(file);
    return isThere;
}

fs::path draftOf(const fs::path& path) { return path.string() + ".new"; }

void writeDraft(const fs::path& path, const json& content) {
    const fs::path draft = draftOf(path);
    std::ofstream file(draft);
    file << content;
    file.close();
    if (!file || !reachesDisk(draft)) throw std::runtime_error("can't write " + draft.string());
}

void writeFile(const fs::path& path, const json& content) {
    writeDraft(path, content);
    fs::rename(draftOf(path), path);
}

}  // namespace

Accounts::Accounts(const fs::path& folder) : _folder(folder) {
    fs::create_directories(_folder);
    // The players are nobody else's business, as far as the disk knows of owners.
    std::error_code error;
    fs::permissions(_folder, fs::perms::owner_all, error);
    if (fs::exists(_unfinished)) _writeAll(readAccount(_unfinished));
}

// Ids come from outside, so they don't become names as they are.
fs::path Accounts::_fileOf(const std::string& playerId) const { return _folder / (vorlane::crypto::sha1HexOfString(playerId) + ".json"); }

json Accounts::read(const std::string& playerId) const {
    return _waiting && _waiting->count(playerId) ? _waiting->at(playerId) : readAccount(_fileOf(playerId));
}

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
    if (_waiting) (*_waiting)[playerId] = account;
    else writeFile(_fileOf(playerId), account);
}

void Accounts::writeTogether(const std::function<void()>& work) const {
    _waiting.emplace();
    try {
        work();
    } catch (...) {
        _waiting.reset();
        throw;
    }
    const json accounts = std::move(*_waiting);
    _waiting.reset();
    if (accounts.size() > 1) writeFile(_unfinished, accounts);
    try {
        _writeAll(accounts);
    } catch (...) {
        fs::remove(_unfinished);  // or the next start would bring it back over what has changed since
        throw;
    }
}

// All drafts come first: when the disk is full, nothing has changed yet.
void Accounts::_writeAll(const json& accounts) const {
    for (const auto& [id, account] : accounts.items()) writeDraft(_fileOf(id), account);
    for (const auto& [id, account] : accounts.items()) fs::rename(draftOf(_fileOf(id)), _fileOf(id));
    fs::remove(_unfinished);
}

void Accounts::addPlayers(const json& players) const {
    for (const auto& [id, known] : players.items()) {
        json account = read(id);
        account.update(known);
        account["id"] = id;
        write(id, account);
    }
}
