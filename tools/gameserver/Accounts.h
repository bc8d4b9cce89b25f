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

    nlohmann::json read(const std::string& playerId) const;  // an empty object for a new one
    std::vector<nlohmann::json> readOthers(const std::string& playerId) const;  // who have played so far
    void write(const std::string& playerId, const nlohmann::json& account) const;
    // What the work writes reaches the disk at its end, each account in one piece; nothing when it throws.
    void writeTogether(const std::function<void()>& work) const;
    // What is known of them from a file, by their ids; the rest of their accounts stays.
    void addPlayers(const nlohmann::json& players) const;

private:
    std::filesystem::path _fileOf(const std::string& playerId) const;
    void _writeFile(const std::string& playerId, const nlohmann::json& account) const;

    const std::filesystem::path _folder;
    mutable std::optional<std::map<std::string, nlohmann::json>> _waiting;  // while the writes of some work are gathered
};
