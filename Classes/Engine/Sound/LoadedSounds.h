#pragma once

#include <string>
#include <vector>

namespace vorlane {

// Effects that are ready to be played for as long as this object lives, whoever else loads or unloads them.
class LoadedSounds {
public:
    LoadedSounds() = default;
    LoadedSounds(const LoadedSounds&) = delete;
    LoadedSounds& operator=(const LoadedSounds&) = delete;
    ~LoadedSounds() { clear(); }

    void load(std::vector<std::string> ids);  // in place of those before; what is in both isn't loaded again
    void clear() { load({}); }

private:
    std::vector<std::string> _ids;
};

}  // namespace vorlane
