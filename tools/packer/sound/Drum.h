#pragma once

#include "sound/Instrument.h"

namespace packer::sound {

// Strokes without a pitch: a skin that gives way, and the noise of what strikes it.
class Drum : public Instrument {
public:
    struct Stroke {
        char letter;
        double from, to, skin, skinDecay;          // frequencies, level and seconds of the skin
        double band, width, noise, attack, decay;  // frequency, width, level and seconds of the noise
    };
    explicit Drum(const std::vector<Stroke>& strokes) : _strokes(strokes) {}

    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;
    std::string strokes() const override;

private:
    std::vector<Stroke> _strokes;
};

// Moving air: noise whose middle glides, from a breath to a gust.
class Air : public Instrument {
public:
    Samples play(const Note& note, const Manner& manner, Noise& noise) const override;
};

}  // namespace packer::sound
