/*
 * Makes drum strokes and moving air sample by sample, from noise sent through two equal band
 * filters in a row, which cuts its edges more steeply than one. A drum adds a sine of falling
 * frequency for its skin. Filters and levels are new for each note; only the noise source goes on
 * from one to the next.
 */
#include "sound/Drum.h"

#include <algorithm>

namespace packer::sound {

std::string Drum::strokes() const {
    std::string letters;
    for (const Stroke& stroke : _strokes) letters += stroke.letter;
    return letters;
}

// The note's stroke must be one of the letters that strokes() gives.
Samples Drum::play(const Note& note, const Manner& manner, Noise& noise) const {
    const Stroke& stroke = *std::find_if(_strokes.begin(), _strokes.end(), [&note](const Stroke& s) { return s.letter == note.stroke; });
    // Room for the attack and a fifth more than the longer decay: attack 0.01 with decays 0.2 and
    // 0.1 gives 0.25 seconds.
    Samples samples(samplesIn(stroke.attack + 1.2 * std::max(stroke.skinDecay, stroke.decay)));
    BandPass band(stroke.band * std::pow(1.5, manner.bright), stroke.width), second = band;
    LowPass soft(6000);
    double phase = 0, skin = stroke.skin * note.strength, hiss = stroke.noise * note.strength;
    const double skinDecay = decayOver(stroke.skinDecay), hissDecay = decayOver(stroke.decay);
    for (size_t i = 0; i < samples.size(); ++i) {
        const double time = static_cast<double>(i) / kRate;
        const double rise = std::min(1.0, time / stroke.attack);
        // The phase is summed up because the frequency changes on the way: going from 200 to 50,
        // it is about 105 after 0.03 seconds.
        phase += kTurn * (stroke.to + (stroke.from - stroke.to) * std::exp(-time / 0.03)) / kRate;
        samples[i] =
            static_cast<float>(skin * std::sin(phase) * std::min(1.0, time / 0.002) + hiss * rise * soft.next(second.next(band.next(noise.next()))));
        skin *= skinDecay;
        // The noise starts to fade only when its attack is over; min then gives exactly 1.
        if (rise == 1) hiss *= hissDecay;
    }
    return samples;
}

Samples Air::play(const Note& note, const Manner& manner, Noise& noise) const {
    // A negative attack or ring means not given: the noise then swells over the whole note and
    // rings for 0.2 seconds. The lower limits keep the divisions below away from zero.
    const double attack = std::max(0.003, manner.attack >= 0 ? manner.attack : note.length),
                 ring = std::max(0.01, manner.ring >= 0 ? manner.ring : 0.2);
    Samples samples(samplesIn(note.length + ring));
    BandPass band(1000, 1), second(1000, 1);
    for (size_t i = 0; i < samples.size(); ++i) {
        const double time = static_cast<double>(i) / kRate;
        // The filters are set anew every 32 samples, first at i = 0, so their starting values
        // above are never heard.
        if (i % 32 == 0) {
            const double frequency = frequencyOf(note.pitch + manner.glide * std::min(1.0, time / note.length));
            const double width = std::pow(4, -manner.bright);
            band.set(frequency, width);
            second.set(frequency, width);
        }
        // fall stays 1 until the note ends; halfway through the ring it is 0.5, squared 0.25.
        const double rise = std::min(1.0, time / attack), fall = std::min(1.0, (note.length + ring - time) / ring);
        samples[i] = second.next(band.next(noise.next())) * static_cast<float>(rise * rise * fall * fall * note.strength * 2);
    }
    return samples;
}

}  // namespace packer::sound
