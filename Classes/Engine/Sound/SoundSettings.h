#pragma once

namespace vorlane {

// The two switches, the same for all who play on this machine. The player's record registers itself before anything is played; without it both are on.
class SoundSettings {
public:
    virtual ~SoundSettings() = default;
    virtual bool areSoundsEnabled() const = 0;
    virtual void setSoundsEnabled(bool on) = 0;  // saves them
    virtual bool isMusicEnabled() const = 0;
    virtual void setMusicEnabled(bool on) = 0;
};

}  // namespace vorlane
