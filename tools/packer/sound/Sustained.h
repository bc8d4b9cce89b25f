#pragma once

#include "sound/Instrument.h"

namespace packer::sound {

// What sounds as long as it is bowed or blown.
class Sustained : public Instrument {
public:
    struct Build {
        double slope;         // how fast the overtones fall: 1 sharp, 3 dull
        double even;          // level of every second overtone
        int voices;           // players
        double apart;         // half tones between the first and the last of them
        double vibrato;       // half tones
        double breath;        // level of the air or the bow
        double attack, ring;  // seconds
        double mouth;         // frequency that opens with the attack, 0: none
        double waver = 0;     // 1 for who blows alone: level, pitch and mouth wander, and the mouth opens with his strength
    };
    explicit Sustained(const Build& build) : _build(build) {}

    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;

private:
    Samples _wave(double frequency, const Manner& manner) const;

    Build _build;
};

}  // namespace packer::sound
