#pragma once

#include <memory>
#include <string>

namespace CocosDenshion {

// Music and effects, mixed for the window's sound device. Without one everything answers as if silent.
// Effect ids count up from 1. An id that is unknown or finished is ignored.
class SimpleAudioEngine {
public:
    static constexpr unsigned kMuteId = 267312043;  // played for a file that can't be loaded

    static SimpleAudioEngine* sharedEngine();

    // --- music: one stream; a new one replaces it
    void preloadBackgroundMusic(const std::string& path);
    void playBackgroundMusic(const std::string& path, bool loop);
    void stopBackgroundMusic(bool release = false);
    bool isBackgroundMusicPlaying();
    float getBackgroundMusicVolume();
    void setBackgroundMusicVolume(float volume);  // 0 to 1
    int backgroundMusicCurrentTime();             // whole seconds, cut off
    void seekBackgroundMusic(unsigned seconds);
    bool canPlayBackgroundMusic();  // there is a sound device

    // --- effects: decoded whole, on first use or ahead by a thread of their own; several of one file play at once
    void preloadEffect(const std::string& path);  // returns at once; each call is a user more
    void unloadEffect(const std::string& path);   // after the last user what plays ends by itself, and loops are stopped
    unsigned playEffect(const std::string& path, bool loop = false);
    unsigned playEffect(const std::string& path, bool loop, float pitch, float pan, float gain);  // 1, -1 to 1, up to 3
    void stopEffect(unsigned id);
    void stopAllEffects();
    void setEffectGain(unsigned id, float gain);
    void setEffectsVolume(float volume);  // 0 to 1

    // Called again and again: looks for a device while there is none. Sound servers begin anew, and devices are plugged in.
    void keepDevice();

    // On resigning, the music stops where it is, and the game starts it again itself; effects only wait.
    void applicationDidBecomeActive();
    void applicationDidBecomeInactive();

private:
    SimpleAudioEngine();
    ~SimpleAudioEngine();

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace CocosDenshion
