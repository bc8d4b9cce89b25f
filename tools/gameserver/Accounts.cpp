#include "gameserver/Accounts.h"

#include <fstream>
#include <stdexcept>

#include "Util/crypto.h"

namespace fs = std::filesystem;
using nlohmann::json;

Accounts::Accounts(const fs::path& folder) : _folder(folder) { fs::create_directories(_folder); }

// Ids come from outside, so they don't become names as they are.
fs::path Accounts::_fileOf(const std::string& playerId) const {
    return _folder / (vorlane::crypto::sha1HexOfString(playerId) + ".json");
}

json Accounts::read(const std::string& playerId) const {
    std::ifstream file(_fileOf(playerId));
    const json account = json::parse(file, nullptr, false);
    return account.is_object() ? account : json::object();
}

void Accounts::write(const std::string& playerId, const json& account) const {
    const fs::path path = _fileOf(playerId), draft = path.string() + ".new";
    std::ofstream file(draft);
    file << account;
    file.close();
    if (!file) throw std::runtime_error("can't write " + draft.string());
    fs::rename(draft, path);
}
