#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

#include "audio/SoundFile.h"
#include "system/Workers.h"

namespace CocosDenshion {

// The decoded effects. A thread of its own decodes those that will be played, so that the main thread, which calls everything here,
// waits only for a sound that it wants at once. Each stays until its last user lets it go.
class SoundStore {
public:
    void addUser(const std::string& path);                             // begins to decode
    std::shared_ptr<const Sound> removeUser(const std::string& path);  // answers what nobody wants any more, when it was ever asked for
    std::shared_ptr<const Sound> get(const std::string& path);         // null when it can't be read; needs no user

private:
    // One file. Who asks first decodes it, others wait for him.
    struct Entry {
        explicit Entry(const std::string& path) : path(path) {}
        std::shared_ptr<const Sound> decode();

        const std::string path;
        int users = 0;
        std::shared_ptr<const Sound> given;  // what was asked for

    private:
        std::once_flag _decoded;
        std::shared_ptr<const Sound> _sound;
    };

    Entry& _entryOf(const std::string& path);

    std::unordered_map<std::string, std::shared_ptr<Entry>> _entries;
    os::Workers _decoder{"sounds", 1};
};

}  // namespace CocosDenshion
