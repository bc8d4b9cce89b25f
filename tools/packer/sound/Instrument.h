#pragma once

#include <memory>
#include <string>

#include "sound/Signal.h"

namespace packer::sound {

struct Note {
    double start = 0, length = 0;  // seconds
    double pitch = 0;              // in half tones; 69 is the A of 440 Hz
    double strength = 0.7;         // 0 to 1
    char stroke = 0;               // what a drum does instead of a pitch
};

// What a recipe asks of an instrument; without a value it plays as it is.
struct Manner {
    double attack = -1;  // seconds until it has its full level
    double ring = -1;    // seconds that it sounds on after the note
    double bright = 0;   // -1 dull to 1 sharp
    double glide = 0;    // half tones from the beginning to the end of the note
};

// Turns a note into sound, from the note's start on.
class Instrument {
public:
    virtual ~Instrument() = default;
    virtual Samples play(const Note& note, const Manner& manner, Noise& noise) const = 0;
    virtual std::string strokes() const { return ""; }  // of a drum: the letters that it knows
};

// The instruments by name, and the pitch from which on each likes to play its chords.
struct Player {
    std::unique_ptr<Instrument> instrument;
    double lowest = 0;
};
const Player* findPlayer(const std::string& name);  // null when there is none

}  // namespace packer::sound
