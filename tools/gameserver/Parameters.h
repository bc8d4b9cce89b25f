#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// The game's parameters, as packed with it, but for what the calendar changes. The game fetches them with the updates of its content.
class Parameters {
public:
    explicit Parameters(const std::filesystem::path& folder) : _folder(folder) {}

    static std::string findSeason(int64_t time);  // "valentine", "easter" or ""
    std::string read(const std::string& season) const;  // the encrypted file; "" without one

private:
    const std::filesystem::path _folder;  // of the packed file and the key of the content
};
