/*
 * Makes a plucked string from one short wave that is read round and round. _pluck fills the wave
 * for a single period; play then reads it, writes each sample back softer and duller, and adds the
 * resonance of the body. The length of the wave and the reading point between two samples together
 * set the pitch.
 */
#include "sound/Plucked.h"

#include <algorithm>

namespace packer::sound {

// One round of the wave as the finger leaves it: a bent string, with a little of the finger's noise.
Samples Plucked::_pluck(size_t length, const Note& note, const Manner& manner, Noise& noise) const {
    Samples wave(length);
    for (size_t i = 0; i < length; ++i) {
        const bool before = static_cast<double>(i) < _build.place * static_cast<double>(length);
        // The two levels cancel out over the wave: at a place of 0.2 they are 1 and -0.25, and 0.2
        // * 1 = 0.8 * 0.25.
        wave[i] = static_cast<float>(before ? 1 : -_build.place / (1 - _build.place)) + 0.25f * noise.next();
    }
    const double edge = _build.edge * std::pow(2.5, manner.bright) * (0.5 + note.strength);
    LowPass first(edge), second(edge);
    for (int round = 0; round < 2; ++round) {  // in the first round the filters settle, so that the ends meet in the second
        for (float& sample : wave) {
            const float soft = second.next(first.next(sample));
            if (round == 1) sample = soft;
        }
    }
    float mean = 0, peak = 1e-6f;
    for (const float sample : wave) mean += sample / static_cast<float>(length);
    // The peak starts just above zero so that the next loop cannot divide by zero.
    for (float& sample : wave) peak = std::max(peak, std::abs(sample -= mean));
    for (float& sample : wave) sample *= static_cast<float>(note.strength) / peak;
    return wave;
}

Samples Plucked::play(const Note& note, const Manner& manner, Noise& noise) const {
    const double frequency = frequencyOf(note.pitch), ring = manner.ring >= 0 ? manner.ring : _build.ring;
    const auto soft = static_cast<float>(_build.dull / 2);
    const double period = kRate / frequency - soft;  // softening delays the wave too
    const auto share = static_cast<float>(period - std::floor(period));
    const double decay = _build.decay * std::pow(2, (60 - note.pitch) / 24);
    // Applied once a round, this leaves a thousandth of the level after decay * frequency rounds,
    // which is after decay seconds.
    const auto keep = static_cast<float>(std::pow(0.001, 1 / (decay * frequency)));
    const double finger = ring > 0 ? decayOver(ring) : 0;

    Samples wave = _pluck(static_cast<size_t>(period) + 1, note, manner, noise);
    Samples samples(samplesIn(note.length + ring));
    BandPass wood(_build.body, 0.5), belly(_build.body * 2.1, 0.4);
    double damping = 1;
    float last = 0;
    size_t place = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const size_t next = (place + 1) % wave.size();
        // For a period of 100.3 the wave has 101 samples and is read 0.7 ahead, which makes a
        // round of 100.3.
        const float sample = wave[place] + (wave[next] - wave[place]) * (1 - share);  // between two samples, for the right pitch
        // The old value has been used by now, and wave[next] is still untouched. last holds the
        // sample before softening.
        wave[place] = keep * ((1 - soft) * sample + soft * last);
        last = sample;
        place = next;
        if (static_cast<double>(i) > note.length * kRate) damping *= finger;
        const float body = static_cast<float>(_build.wood) * (wood.next(sample) + belly.next(sample));
        // The first 60 samples fade in, as a sudden start would click.
        samples[i] = (sample + body) * static_cast<float>(damping * std::min(1.0, static_cast<double>(i) / 60));
    }
    return samples;
}

}  // namespace packer::sound
