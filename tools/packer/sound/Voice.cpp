/*
 * Sings one note by sending a pulse mixed with noise through three band-passes side by side, whose
 * frequencies slide from one vowel to the other while the pitch glides. What changes slowly is set
 * at every 32nd sample, beginning with the first; the filters keep their state through it, so the
 * vowel moves without a restart.
 */
#include "sound/Voice.h"

#include <algorithm>

namespace packer::sound {

Samples Voice::play(const Note& note, const Manner& manner, Noise& noise) const {
    const double attack = std::max(0.005, manner.attack >= 0 ? manner.attack : 0.03), ring = std::max(0.01, manner.ring >= 0 ? manner.ring : 0.08);
    const double frequency = frequencyOf(note.pitch);
    Samples samples(samplesIn(note.length + ring));
    BandPass low(500, 0.2), middle(1500, 0.12), high(2500, 0.1);
    LowPass soft(2500);
    double phase = 0, step = 0, level = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % 32 == 0) {
            // place stops at 1 once note.length is reached, so the ring sounds on the second vowel
            // with the glide completed.
            const double time = static_cast<double>(i) / kRate, place = std::min(1.0, time / note.length);
            const auto between = [place](double from, double to) { return from + (to - from) * place; };
            low.set(between(_from.low, _to.low), 0.2);
            middle.set(between(_from.middle, _to.middle), 0.12);
            high.set(between(_from.high, _to.high), 0.1);
            step = frequency * std::pow(2, (manner.glide * place + 0.15 * std::sin(kTurn * 5.5 * time)) / 12) / kRate;
            const double rise = std::min(1.0, time / attack), fall = std::min(1.0, (note.length + ring - time) / ring);
            level = std::sin(kTurn / 4 * rise) * fall * note.strength;
        }
        phase += step;
        if (phase >= 1) phase -= 1;
        // Climbs from -0.6 to 0.4 at phase 0.3 and back, then rests for the remaining 0.4 of the
        // round.
        const auto throat = static_cast<float>(phase < 0.6 ? std::sin(kTurn / 2 * phase / 0.6) - 0.6 : -0.6);  // the vocal cords open and close
        const float air = soft.next(throat * (1 + 2 * static_cast<float>(_rough) * noise.next()) + static_cast<float>(_rough) * noise.next());
        samples[i] = (low.next(air) + 0.6f * middle.next(air) + 0.3f * high.next(air)) * static_cast<float>(3 * level);
    }
    return samples;
}

}  // namespace packer::sound
