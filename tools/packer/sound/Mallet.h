#pragma once

#include <vector>

#include "sound/Instrument.h"

namespace packer::sound {

// Bars, bells and tines that are struck: each has a few ways to swing, which die away by themselves.
class Mallet : public Instrument {
public:
    struct Mode {
        double ratio;  // to the frequency of the note
        double level;
        double decay;  // seconds at middle C; higher notes are shorter
    };
    struct Build {
        std::vector<Mode> modes;
        double attack;   // seconds; the softer the mallet, the longer
        double knock;    // level of the stroke itself
        double ring;     // seconds until the damper has stopped it
        double tremolo;  // depth of the motor, 0 to 1
    };
    explicit Mallet(const Build& build) : _build(build) {}

    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;

private:
    void _addMode(Samples& samples, const Mode& mode, const Note& note, const Manner& manner, double level) const;

    Build _build;
};

}  // namespace packer::sound
