#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "audio/Music.h"
#include "audio/SoundFile.h"

namespace CocosDenshion {

// Adds up the music and the playing effects. The sound device fetches the sum on a thread of its own; everything else is called
// by the engine.
class Mixer {
public:
    void play(unsigned id, std::shared_ptr<const Sound> sound, bool loop, float pitch, float pan, float gain);
    void stop(unsigned id);
    void stopAll();
    void stopLoops(const Sound* sound);
    void setGain(unsigned id, float gain);
    void setEffectsVolume(float volume);

    void setMusic(std::shared_ptr<Music> music);  // null: none; the one before sinks below it
    void setMusicVolume(float volume);

    void setHalted(bool halted);  // fades out and holds all effects where they are, then fades in and goes on

    void render(Frame* frames, std::size_t count);
    void skip(std::size_t count);  // lets the time pass without a device

private:
    struct Voice {
        unsigned id;
        std::shared_ptr<const Sound> sound;
        bool loop;
        double step;  // frames of the sound for one of the mix
        float pan, gain;
        double position = 0;
        Frame level = {};  // as reached; it follows gain and volume smoothly
        Frame last = {};
    };

    struct LeavingMusic {
        std::shared_ptr<Music> music;
        float level;
        float fall;  // in each frame
    };

    Frame _levelOf(const Voice& voice) const;
    void _renderVoice(Voice& voice, Frame* frames, std::size_t count);
    void _renderMusic(Frame* frames, std::size_t count);
    void _renderLeavingMusic(Frame* frames, std::size_t count);
    template <class Condition>
    void _remove(Condition condition);

    std::mutex _mutex;
    std::vector<Voice> _voices;
    float _effectsVolume = 1;
    std::shared_ptr<Music> _music;
    float _musicVolume = 1;
    float _musicLevel = 0;                    // rises to the volume at once, but smoothly: a piece may go on in the middle of a wave
    std::vector<LeavingMusic> _leavingMusic;  // kept when it is silent: the device's thread must not wait for that of a piece to end
    bool _isHalted = false;
    float _presence = 1;  // follows that
    Frame _tail;          // what is stopped fades from its last value, so that it doesn't click
};

}  // namespace CocosDenshion
