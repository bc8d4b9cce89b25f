#pragma once

#include "sound/Instrument.h"

namespace packer::sound {

// A throat behind a mouth that goes from one vowel to another: laughs, barks, howls.
class Voice : public Instrument {
public:
    struct Vowel {
        double low, middle, high;  // the frequencies that the mouth makes strong
    };
    Voice(const Vowel& from, const Vowel& to, double rough) : _from(from), _to(to), _rough(rough) {}

    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;

private:
    Vowel _from, _to;
    double _rough;  // share of breath
};

}  // namespace packer::sound
