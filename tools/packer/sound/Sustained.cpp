/*
 * Renders one note of a bowed or blown instrument by running one or more voices, slightly detuned
 * against each other, through a single precomputed round of the wave. play has _wave sum the
 * overtones once, then for each sample adds up the voices and some breath, filters the sum and
 * shapes its level. Pitch, level and filters are worked out anew at every kControl-th sample,
 * beginning with the first, and hold in between.
 */
#include "sound/Sustained.h"

#include <algorithm>

namespace packer::sound {

namespace {

constexpr size_t kWave = 2048;   // samples of one round
constexpr size_t kControl = 32;  // samples between two looks at what changes slowly

// Blends two neighbouring samples: phase 0.25 falls exactly on 512, while 0.9998 lies between 2047
// and 0, which is why the index wraps.
float waveAt(const Samples& wave, double phase) {
    const double place = phase * kWave;
    const auto index = static_cast<size_t>(place);
    const auto share = static_cast<float>(place - static_cast<double>(index));
    return wave[index % kWave] * (1 - share) + wave[(index + 1) % kWave] * share;
}

struct Voice {
    double phase, detune, step = 0;
};

// Between -1 and 1, two to three times a second, and never the same way twice.
double wander(double time, double phase) { return 0.6 * std::sin(kTurn * (2.1 * time + phase)) + 0.4 * std::sin(kTurn * (3.3 * time + 2.7 * phase)); }

}  // namespace

Samples Sustained::_wave(double frequency, const Manner& manner) const {
    Samples wave(kWave);
    const double slope = std::max(0.5, _build.slope - manner.bright);
    // Staying below 9000 Hz keeps the overtones well under half of kRate, beyond which they would
    // fold back as false tones; at 440 Hz, 20 of them fit.
    for (int overtone = 1; overtone <= 40 && overtone * frequency < 9000; ++overtone) {
        const double level = std::pow(overtone, -slope) * (overtone % 2 == 0 ? _build.even : 1);
        for (size_t i = 0; i < kWave; ++i) wave[i] += static_cast<float>(level * std::sin(kTurn * overtone * static_cast<double>(i) / kWave));
    }
    return wave;
}

Samples Sustained::play(const Note& note, const Manner& manner, Noise& noise) const {
    // A negative attack or ring in the manner leaves the choice to the build; the lower bounds
    // keep the divisions further down from meeting zero.
    const double attack = std::max(0.002, manner.attack >= 0 ? manner.attack : _build.attack);
    const double ring = std::max(0.005, manner.ring >= 0 ? manner.ring : _build.ring);
    const double frequency = frequencyOf(note.pitch);
    const Samples wave = _wave(frequency, manner);
    std::vector<Voice> voices;
    for (int i = 0; i < _build.voices; ++i) {
        // Three voices with apart 0.2 get -0.1, 0 and 0.1 half tones. The one in the middle starts
        // at phase 0 and draws no noise, so another number of voices also shifts the noise that
        // follows.
        const double place = _build.voices > 1 ? static_cast<double>(i) / (_build.voices - 1) - 0.5 : 0;
        voices.push_back({place == 0 ? 0 : 0.5 + 0.5 * noise.next(), place * _build.apart});
    }

    Samples samples(samplesIn(note.length + ring));
    const double mood = _build.waver > 0 ? noise.next() : 0, force = 1 + _build.waver * (2 * note.strength * note.strength - 1);
    BandPass air(std::min(5000.0, frequency * 2), 1);
    LowPass mouth(9000), lips(9000);
    double level = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % kControl == 0) {
            const double time = static_cast<double>(i) / kRate;
            // fall stays at 1 until note.length, then sinks to 0 as the ring runs out.
            const double rise = std::min(1.0, time / attack), fall = std::min(1.0, (note.length + ring - time) / ring);
            const auto waver = [&](double phase) { return _build.waver * wander(time, mood + phase); };
            level = 0.5 * std::sin(kTurn / 4 * rise) * fall * fall * note.strength * (1 + 0.15 * waver(0));
            const double glide = manner.glide * std::min(1.0, time / note.length) + 0.025 * waver(0.3);
            for (Voice& voice : voices) {
                const double vibrato = _build.vibrato * std::min(1.0, time / 0.5) * std::sin(kTurn * (5.1 * (time + note.start) + 40 * voice.detune));
                voice.step = frequency * std::pow(2, (glide + vibrato + voice.detune) / 12) / kRate;
            }
            const double open = 300 + _build.mouth * rise * fall * force * (1 + 0.25 * waver(0.6));
            if (_build.mouth > 0) mouth.set(open), lips.set(open);
        }
        float sum = 0;
        for (Voice& voice : voices) {
            voice.phase += voice.step;
            if (voice.phase >= 1) voice.phase -= 1;
            sum += waveAt(wave, voice.phase);
        }
        // Voices out of step add up in power, not in height, hence the root: four are divided by
        // 2.
        sum = sum / std::sqrt(static_cast<float>(voices.size())) + static_cast<float>(_build.breath) * air.next(noise.next());
        samples[i] = lips.next(mouth.next(sum)) * static_cast<float>(level);
    }
    return samples;
}

}  // namespace packer::sound
