#pragma once

#include <filesystem>
#include <string>

namespace calendar {
struct Season;
}

// The game's parameters, as packed with it, but for what the season changes. The game fetches them with the updates of its content.
class Parameters {
public:
    explicit Parameters(const std::filesystem::path& folder) : _folder(folder) {}

    std::string read(const calendar::Season& season) const;  // the encrypted file; "" without one

private:
    const std::filesystem::path _folder;  // of the packed file and the key of the content
};
