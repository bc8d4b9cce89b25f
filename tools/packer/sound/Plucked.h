#pragma once

#include "sound/Instrument.h"

namespace packer::sound {

// Plucked strings: a wave that runs to and fro and loses its edges on the way, heard through a wooden body.
class Plucked : public Instrument {
public:
    struct Build {
        double place;  // where it is plucked, as a share of its length
        double edge;   // frequency above which the pluck is soft
        double dull;   // how fast the high tones die, 0 to 1
        double decay;  // seconds at middle C
        double ring;   // seconds until a finger has stopped it
        double body;   // frequency of the wood
        double wood;   // its level
    };
    explicit Plucked(const Build& build) : _build(build) {}

    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;

private:
    Samples _pluck(size_t length, const Note& note, const Manner& manner, Noise& noise) const;

    Build _build;
};

}  // namespace packer::sound
