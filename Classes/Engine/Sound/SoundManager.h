#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

class SoundSettings;

// All sounds of the game by id: effects as "common/ui_button", music with its ending, "bgm_main.mp3". Heeds the player's switches,
// fades, and starts the wanted music again after the game was away. Main thread only.
class SoundManager {
public:
    static constexpr unsigned kNothing = 0xFFFFFFFF;  // the effect id of what was not played
    static constexpr const char* kSceneMusic = "ho/ho_bgm.mp3";

    static SoundManager* getInstance();
    void setSettings(SoundSettings* settings);  // not held

    void setSoundEnabled(bool on);
    bool isSoundEnabled() const { return _soundEnabled; }
    void setMusicEnabled(bool on);
    bool isMusicEnabled() const { return _musicEnabled; }

    // --- effects
    unsigned playEffect(const std::string& id, bool loop = false);
    unsigned playEffectWithParams(const std::string& id, bool loop, float pitch, float pan, float gain);
    void stopEffect(unsigned effect);
    void stopAllEffects();
    void setEffectGain(unsigned effect, float gain);
    void fadeEffect(unsigned effect, int ms, float targetGain);                   // from 0
    void fadeOutEffect(unsigned effect, int ms, bool stopAtEnd, float fromGain);  // to 0
    void preloadEffect(const std::string& id);
    void preloadEffects(const std::vector<std::string>& ids);
    void unloadEffect(const std::string& id);
    void unloadEffects(const std::vector<std::string>& ids);
    static std::string getMoodSound(const std::string& mood);  // of a dialog line; "" when it has none

    // --- music
    // What plays already stays where it is, and only fades to its new volume. What played before fades away below the new piece.
    void playBackgroundMusic(const std::string& id, bool loop, float volume);  // fades in
    void playBackgroundMusicLoop(const std::string& id, bool loop, int ms, float startVolume, float targetVolume);
    void playMainMusic(bool fadeIn);  // unless any music plays; goes on where it stopped, with the next phrase
    void playSceneMusic();            // with another tune each time
    void pauseMusic(bool fadeOut);
    void stopBackgroundMusic();
    void setMusicVolume(float volume);
    void fadeMusicTo(bool stopAtEnd, float ms, float target);
    void fadeMusicToKeep(float ms, float target) { fadeMusicTo(false, ms, target); }
    void fadeOutMusic(bool stopAtEnd, float ms) { fadeMusicTo(stopAtEnd, ms, 0); }
    void preloadBackgroundMusic(const std::string& id);

    // --- from the game scene
    void update(float dt);  // seconds
    void applicationDidBecomeInactive();
    void applicationDidBecomeActive();

private:
    struct Fade {
        unsigned effect = kNothing;
        bool stopAtEnd = false, active = false;
        float duration = 0, elapsed = 0;  // ms
        float start = 0, target = 0;

        float advance(float ms);  // the value at that time; no longer active at its end
    };
    struct Music {
        std::string id;
        bool loop = true;
        float volume = 0.5f;
        int position = 0;  // seconds
    };

    bool _mayPlay(const std::string& id) const;
    void _resumeMusic();
    bool _isPlaying(const std::string& id) const;
    void _startMusic(const Music& music);
    void _playMusic(const Music& music, int ms, float volume);

    SoundSettings* _settings = nullptr;
    bool _soundEnabled = true, _musicEnabled = true;
    float _musicVolume = 0.5f;  // that was asked for, wherever a fade has got to
    Music _wanted;
    bool _musicRequested = false;  // there is to be music: no more once it has been stopped, or fades away
    bool _isMusicHeld = false;     // since the window was left; it goes on as soon as it can be heard
    int _mainPhrase = 0;           // seconds at which the main music goes on
    std::size_t _sceneTune = 0;
    Fade _musicFade;
    std::vector<Fade> _effectFades;
};

}  // namespace vorlane
