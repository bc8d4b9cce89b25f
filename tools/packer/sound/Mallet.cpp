/*
 * Builds a struck sound by adding decaying sine waves into one buffer. play sizes the buffer for
 * the note and its ring and has _addMode add the modes of the build. Then it goes over the sum
 * once more for the knock, the attack, the tremolo and the damper.
 */
#include "sound/Mallet.h"

#include <algorithm>

namespace packer::sound {

void Mallet::_addMode(Samples& samples, const Mode& mode, const Note& note, const Manner& manner, double level) const {
    const double frequency = frequencyOf(note.pitch) * mode.ratio;
    // Such modes are left out before they come near half the sample rate, above which they would
    // fold back as wrong tones.
    if (frequency > kRate / 2.5) return;
    // 20 half tones up halve the time: 4 seconds at pitch 60 are 2 at pitch 80.
    const double seconds = mode.decay * std::pow(2, (60 - note.pitch) / 20);
    const double decay = decayOver(seconds);
    const double glide = std::pow(2, manner.glide / 12 / static_cast<double>(samples.size()));
    double phase = 0, step = kTurn * frequency / kRate;
    for (float& sample : samples) {
        sample += static_cast<float>(level * std::sin(phase));
        phase += step;
        step *= glide;
        level *= decay;
        if (level < 1e-5) return;
    }
}

Samples Mallet::play(const Note& note, const Manner& manner, Noise& noise) const {
    const double ring = manner.ring >= 0 ? manner.ring : _build.ring, attack = manner.attack >= 0 ? manner.attack : _build.attack;
    Samples samples(samplesIn(note.length + ring));
    for (size_t i = 0; i < _build.modes.size(); ++i) {
        const Mode& mode = _build.modes[i];
        const double softness = i == 0 ? 1 : std::pow(note.strength, 1.2) * std::pow(3, manner.bright);  // soft strokes wake the high ones less
        _addMode(samples, mode, note, manner, mode.level * note.strength * softness);
    }

    LowPass wood(1500);
    double knock = _build.knock * note.strength;
    const double knockDecay = decayOver(0.03), damper = ring > 0 ? decayOver(ring) : 0;
    double damping = 1;
    for (size_t i = 0; i < samples.size(); ++i) {
        const double time = static_cast<double>(i) / kRate;
        const double rise = time < attack ? 0.5 - 0.5 * std::cos(kTurn / 2 * time / attack) : 1;
        // The note's start is added so that the tremolo runs on from note to note instead of
        // beginning anew.
        const double motor = 1 - _build.tremolo * (0.5 - 0.5 * std::cos(kTurn * 4.6 * (note.start + time)));
        if (time > note.length) damping *= damper;
        samples[i] = static_cast<float>((samples[i] * motor + knock * wood.next(noise.next())) * rise * damping);
        knock *= knockDecay;
    }
    return samples;
}

}  // namespace packer::sound
