#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

// What the server keeps of each player: a file an account, in one folder.
class Accounts {
public:
    explicit Accounts(const std::filesystem::path& folder);

    nlohmann::json read(const std::string& playerId) const;                     // an empty object for a new one
    std::vector<nlohmann::json> readOthers(const std::string& playerId) const;  // who have played so far
    void write(const std::string& playerId, const nlohmann::json& account) const;
    // What the work writes reaches the disk at its end, all accounts or none, even if the power fails; nothing when it throws.
    void writeTogether(const std::function<void()>& work) const;
    // What is known of them from a file, by their ids; the rest of their accounts stays.
    void addPlayers(const nlohmann::json& players) const;

private:
    std::filesystem::path _fileOf(const std::string& playerId) const;
    void _writeAll(const nlohmann::json& accounts) const;  // by their ids

    const std::filesystem::path _folder;
    const std::filesystem::path _unfinished = _folder / "unfinished";       // accounts that are being written together
    mutable std::optional<std::map<std::string, nlohmann::json>> _waiting;  // while the writes of some work are gathered
};
