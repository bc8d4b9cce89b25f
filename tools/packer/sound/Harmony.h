#pragma once

#include <optional>
#include <string>
#include <vector>

// Names of notes and chords. Pitches are half tones; 60 is the middle C, C4.
namespace packer::sound {

std::optional<int> readPitch(const std::string& name);  // "F#4", "Bb3"

class Chord {
public:
    static std::optional<Chord> read(const std::string& name);  // "Dm9", "A7b9"

    // A tone by its place in the chord's scale: 1 the root, 3 the third, 8 the root an octave higher. The root is the lowest
    // one that is not below a pitch.
    int tone(int place, double lowest) const;
    // What accompanies a melody, packed into the octave above a pitch. Rich chords leave their root to the bass.
    std::vector<int> voicing(double lowest) const;

private:
    int _root = 0;
    const struct ChordKind* _kind = nullptr;
};

}  // namespace packer::sound
