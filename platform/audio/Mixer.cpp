/*
 * Sums voices, music and pieces that make way into the device's buffer, and shapes the result so
 * that changes don't click. Calls for volume and gain only store targets; render, on the device's
 * thread, moves the levels towards them frame by frame. Stopped voices live on in one shared tail,
 * and a limiter and the halting fade close the chain. The mutex isn't recursive: methods with an
 * underscore expect it to be held already.
 */
#include "audio/Mixer.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace CocosDenshion {

namespace {

constexpr float kSmoothing = 0.01f;  // share of a change of level that one frame makes: done in some 10 ms
// A stopped voice's last value shrinks by this in each frame: after 441 frames, 10 ms, 1.2 % of it
// is left.
constexpr float kTailDecay = 0.99f;
constexpr float kSilent = 0.0005f;
constexpr float kMusicChange = 1, kMusicEnd = 0.1f;  // seconds in which a piece makes way for another one, and for silence
constexpr float kLoudness = 2;                       // the game plays its music softly, so that effects have room above it
constexpr float kKnee = 0.7f;                        // up to here the sum is left as it is

// Bends what lies above the knee towards 1, with no break in slope: 1.0 becomes 0.7 + 0.3 *
// tanh(1), about 0.93.
float limit(float sample) {
    const float over = std::abs(sample) - kKnee;
    return over <= 0 ? sample : std::copysign(kKnee + (1 - kKnee) * std::tanh(over / (1 - kKnee)), sample);
}

// The frame that starts at a whole number, silence outside a sound that ends.
Frame frameAt(const Sound& sound, int64_t index, bool loop) {
    const auto size = static_cast<int64_t>(sound.size());
    // Adding size first turns -1, the neighbour before the start, into size - 1, since % keeps the
    // sign. An empty sound must not get here.
    if (loop) index = (index + size) % size;
    return index >= 0 && index < size ? sound[static_cast<std::size_t>(index)] : Frame{};
}

Frame soundAt(const Sound& sound, double position, bool loop) {
    const auto index = static_cast<int64_t>(position);
    const auto t = static_cast<float>(position - static_cast<double>(index));
    return t == 0 ? frameAt(sound, index, loop)
                  : interpolate(frameAt(sound, index - 1, loop), frameAt(sound, index, loop), frameAt(sound, index + 1, loop),
                                frameAt(sound, index + 2, loop), t);
}

}  // namespace

void Mixer::play(unsigned id, std::shared_ptr<const Sound> sound, bool loop, float pitch, float pan, float gain) {
    const std::lock_guard<std::mutex> lock(_mutex);
    // The limited pitch becomes the step: 2 reads two frames of the sound for one of the mix.
    Voice voice{id, std::move(sound), loop, std::min(10.0f, std::max(0.1f, pitch)), std::clamp(pan, -1.0f, 1.0f), gain};
    if (!loop) voice.level = _levelOf(voice);  // a loop may begin in the middle of a wave, and rises
    _voices.push_back(std::move(voice));
}

template <class Condition>
void Mixer::_remove(Condition condition) {
    // The condition has a side effect, but remove_if asks it just once for each voice, so no last
    // value is added twice.
    const auto end = std::remove_if(_voices.begin(), _voices.end(), [&](const Voice& voice) {
        if (!condition(voice)) return false;
        _tail += voice.last;
        return true;
    });
    _voices.erase(end, _voices.end());
}

void Mixer::stop(unsigned id) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _remove([id](const Voice& voice) { return voice.id == id; });
}

void Mixer::stopAll() {
    const std::lock_guard<std::mutex> lock(_mutex);
    _remove([](const Voice&) { return true; });
}

void Mixer::stopLoops(const Sound* sound) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _remove([sound](const Voice& voice) { return voice.loop && voice.sound.get() == sound; });
}

void Mixer::setGain(unsigned id, float gain) {
    const std::lock_guard<std::mutex> lock(_mutex);
    for (Voice& voice : _voices) {
        if (voice.id == id) voice.gain = gain;
    }
}

void Mixer::setEffectsVolume(float volume) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _effectsVolume = volume;
}

void Mixer::setMusic(std::shared_ptr<Music> music) {
    std::vector<LeavingMusic> before;  // what is silent ends outside the lock
    const std::lock_guard<std::mutex> lock(_mutex);
    before.swap(_leavingMusic);
    // No music means level 0, as does a piece that was never rendered, so the check below keeps
    // both out of the list.
    before.push_back({std::move(_music), _musicLevel, 0});
    for (LeavingMusic& old : before) {
        if (old.level <= 0) continue;
        // Set anew for pieces that are fading already. The engine sets null before it sets a new
        // piece, so the fall for 0.1 s is stretched to a second right away.
        old.fall = old.level / (music ? kMusicChange : kMusicEnd) / kFramesPerSecond;
        _leavingMusic.push_back(std::move(old));
    }
    _music = std::move(music);
    _musicLevel = 0;
}

void Mixer::setMusicVolume(float volume) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _musicVolume = volume;
}

Frame Mixer::_levelOf(const Voice& voice) const {
    const float level = std::clamp(voice.gain, 0.0f, 3.0f) * _effectsVolume;
    // Pan only takes from the far side: 0.5 gives left 0.5 and right 1, and the centre leaves both
    // full.
    return {level * std::min(1.0f, 1 - voice.pan), level * std::min(1.0f, 1 + voice.pan)};
}

void Mixer::_renderVoice(Voice& voice, Frame* frames, std::size_t count) {
    const auto size = static_cast<double>(voice.sound->size());
    const Frame target = _levelOf(voice);
    for (std::size_t i = 0; i < count && voice.position < size; ++i) {
        voice.level += (target - voice.level) * kSmoothing;
        voice.last = soundAt(*voice.sound, voice.position, voice.loop) * voice.level;
        frames[i] += voice.last;
        voice.position += voice.step;
        // The fraction is kept: with 4 frames and a step of 1.5, position 3 is followed by 0.5.
        if (voice.loop) voice.position = std::fmod(voice.position, size);
    }
    // It has played out, so _remove must find nothing to add to the tail.
    if (voice.position >= size) voice.last = {};
}

void Mixer::_renderMusic(Frame* frames, std::size_t count) {
    if (!_music) return;
    // This overwrites the buffer, so it has to run before anything is added there. Frames that are
    // missing stay silent, and the level waits for them.
    const std::size_t heard = _music->read(frames, count);
    for (std::size_t i = 0; i < heard; ++i) {
        _musicLevel += (_musicVolume - _musicLevel) * kSmoothing;
        frames[i] = frames[i] * _musicLevel;
    }
}

void Mixer::_renderLeavingMusic(Frame* frames, std::size_t count) {
    Frame block[256];
    for (LeavingMusic& old : _leavingMusic) {
        for (std::size_t begin = 0; begin < count && old.level > 0; begin += std::size(block)) {
            const std::size_t heard = old.music->read(block, std::min(std::size(block), count - begin));
            for (std::size_t i = 0; i < heard; ++i) {
                frames[begin + i] += block[i] * old.level;
                old.level = std::max(0.0f, old.level - old.fall);
            }
        }
    }
}

void Mixer::setHalted(bool halted) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _isHalted = halted;
}

void Mixer::render(Frame* frames, std::size_t count) {
    const std::lock_guard<std::mutex> lock(_mutex);
    std::fill_n(frames, count, Frame{});
    // Once faded out, no voice is read or moved, which holds the effects in place. Leaving pieces
    // are marked silent, for the next setMusic to release.
    if (_isHalted && _presence < kSilent) {
        for (LeavingMusic& old : _leavingMusic) old.level = 0;
        return;
    }
    // Taken out first, because _remove below adds to _tail for the next buffer; what remains of
    // this one joins it at the end.
    Frame tail = _tail;
    _tail = {};
    _renderMusic(frames, count);
    _renderLeavingMusic(frames, count);
    for (Voice& voice : _voices) _renderVoice(voice, frames, count);
    _remove([](const Voice& voice) { return voice.position >= static_cast<double>(voice.sound->size()); });
    for (std::size_t i = 0; i < count; ++i) {
        frames[i] += tail;
        tail = tail * kTailDecay;
        _presence += ((_isHalted ? 0.0f : 1.0f) - _presence) * kSmoothing;
        // The loudness comes before the limiter, so bending begins at a sum of 0.35. The halting
        // fade comes after it and isn't bent.
        frames[i] = Frame{limit(kLoudness * frames[i].left), limit(kLoudness * frames[i].right)} * _presence;
    }
    _tail += tail;
}

void Mixer::skip(std::size_t count) {
    const std::lock_guard<std::mutex> lock(_mutex);
    if (_music) _music->skip(count);
    for (Voice& voice : _voices) voice.position += voice.step * static_cast<double>(count);
    // One-shots leave when their time is up, though nobody heard them.
    _remove([](const Voice& voice) { return !voice.loop && voice.position >= static_cast<double>(voice.sound->size()); });
}

}  // namespace CocosDenshion
