#pragma once

#include <cmath>
#include <cstdint>
#include <vector>

// The small parts that instruments and rooms are built of.
namespace packer::sound {

constexpr int kRate = 44100;  // samples a second
constexpr double kTurn = 6.283185307179586;

using Samples = std::vector<float>;
struct Stereo {
    Samples left, right;
};

inline size_t samplesIn(double seconds) { return seconds > 0 ? static_cast<size_t>(seconds * kRate) : 0; }
inline double frequencyOf(double pitch) { return 440 * std::pow(2, (pitch - 69) / 12); }

// What a level is multiplied with for each sample, to fall by 60 dB in a time.
inline double decayOver(double seconds) { return std::pow(0.001, 1 / (seconds * kRate)); }

// The same noise in every build.
class Noise {
public:
    explicit Noise(uint32_t seed) : _state(seed * 2654435761u + 1) {}
    float next() {  // -1 to 1
        _state = _state * 1664525u + 1013904223u;
        return static_cast<float>(static_cast<int32_t>(_state)) / 2147483648.0f;
    }

private:
    uint32_t _state;
};

// Takes away what lies above a frequency, gently.
class LowPass {
public:
    explicit LowPass(double frequency) { set(frequency); }
    void set(double frequency) { _share = static_cast<float>(1 - std::exp(-kTurn * frequency / kRate)); }
    float next(float sample) { return _value += _share * (sample - _value); }

private:
    float _share = 0, _value = 0;
};

// Lets a band around a frequency through; a width of 1 is about an octave.
class BandPass {
public:
    BandPass(double frequency, double width) { set(frequency, width); }
    void set(double frequency, double width) {
        _step = static_cast<float>(2 * std::sin(kTurn / 2 * std::fmin(frequency, kRate / 7.0) / kRate));
        _damping = static_cast<float>(width);
    }
    float next(float sample) {
        _low += _step * _band;
        _band += _step * (sample - _low - _damping * _band);
        return _damping * _band;
    }

private:
    float _step = 0, _damping = 0, _low = 0, _band = 0;
};

}  // namespace packer::sound
