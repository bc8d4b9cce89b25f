#pragma once

#include <vector>

#include "Script.h"
#include "sound/Instrument.h"

// The notes of a sound, read from its recipe. content/data/app/sound/README.md tells how recipes are written.
namespace packer::sound {

struct Track {
    const Instrument* instrument = nullptr;
    Manner manner;
    double level = 0;  // decibels against the others, which all begin equally loud
    double pan = 0;    // -1 left to 1 right
    double room = 0;   // how much of it is thrown back by the walls
    std::vector<Note> notes;
};

struct Piece {
    std::vector<Track> tracks;
    bool isMusic = false;  // played by people, so a little loosely
    double length = 0;     // seconds up to the end of the last step
    bool loops = false;    // what sounds on at the end is heard at the beginning
    double loudness = 0;   // of the finished sound
    double played = 0.5;   // at which volume the game plays it: what it plays softly may have higher peaks
};

Piece readEffect(const Line& line);               // a line with the instruments below it
Piece readMusic(const std::vector<Line>& lines);  // parts, and the order in which they are played

}  // namespace packer::sound
