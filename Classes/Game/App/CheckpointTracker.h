#pragma once

#include <string>

namespace vorlane {

// Hears how far a player came in the first session. Nobody evaluates that: reports have no effect.
class CheckpointTracker {
public:
    static CheckpointTracker* getInstance();

    void enable() { _enabled = true; }
    void disable() { _enabled = false; }
    bool isEnabled() const { return _enabled; }
    void passCheckpoint(const std::string& name) {}
    void passCheckpoint(const std::string& section, int, int) {}

private:
    CheckpointTracker() = default;

    bool _enabled = false;
};

}  // namespace vorlane
