#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

// The files of the cities that are downloaded. A game that has other ones gets them with the updates of its content.
class Cities {
public:
    explicit Cities(const std::filesystem::path& folder) : _folder(folder) {}

    // The fingerprints of all files, by their names, of each city whose own fingerprint isn't the game's.
    std::map<std::string, std::string> listChanged(const nlohmann::json& fingerprints) const;

private:
    const std::filesystem::path _folder;
};
