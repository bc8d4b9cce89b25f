/*
 * Turns the names of pitches and chords into numbers of half tones, where C4 is 60. A chord is a
 * root and a row of kKinds; its tones are worked out when asked for, upwards from the lowest pitch
 * the caller wants. A name that cannot be read gives nullopt, not an exception.
 */
#include "sound/Harmony.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace packer::sound {

struct ChordKind {
    const char* name;
    int steps[7];         // half tones of the seven places of its scale
    const char* voicing;  // the places that are played
};

namespace {

// Where the voicing begins with 2, the root is not played: C9 sounds as D, E, G and B flat.
const ChordKind kKinds[] = {
    {"", {0, 2, 4, 5, 7, 9, 11}, "135"},      {"m", {0, 2, 3, 5, 7, 9, 10}, "135"},      {"6", {0, 2, 4, 5, 7, 9, 11}, "1356"},
    {"m6", {0, 2, 3, 5, 7, 9, 11}, "1356"},   {"7", {0, 2, 4, 5, 7, 9, 10}, "1357"},     {"m7", {0, 2, 3, 5, 7, 9, 10}, "1357"},
    {"maj7", {0, 2, 4, 5, 7, 9, 11}, "1357"}, {"9", {0, 2, 4, 5, 7, 9, 10}, "2357"},     {"m9", {0, 2, 3, 5, 7, 9, 10}, "2357"},
    {"maj9", {0, 2, 4, 7, 7, 9, 11}, "2357"}, {"13", {0, 2, 4, 5, 7, 9, 10}, "2367"},    {"7b9", {0, 1, 4, 5, 7, 8, 10}, "2357"},
    {"m7b5", {0, 1, 3, 5, 6, 8, 10}, "1357"}, {"dim7", {0, 2, 3, 5, 6, 8, 9}, "1357"},   {"sus", {0, 2, 5, 5, 7, 9, 10}, "135"},
    {"7sus", {0, 2, 5, 5, 7, 9, 10}, "1357"}, {"mmaj7", {0, 2, 3, 5, 7, 8, 11}, "1357"}, {"add9", {0, 2, 4, 5, 7, 9, 11}, "1235"},
};

// The half tone of a letter with its sign, and how many characters it takes.
std::optional<std::pair<int, size_t>> readLetter(const std::string& name) {
    // Ordered from A but counted from C. A sign can lead out of 0 to 11: Cb is -1, B# is 12.
    static const int steps[] = {9, 11, 0, 2, 4, 5, 7};
    if (name.empty() || name[0] < 'A' || name[0] > 'G') return std::nullopt;
    const int sign = name.size() < 2 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    return std::make_pair(steps[name[0] - 'A'] + sign, sign == 0 ? 1 : 2);
}

// The lowest tone of a name that is not below a pitch.
int raise(int tone, double lowest) { return tone + 12 * static_cast<int>(std::ceil((lowest - tone) / 12)); }

}  // namespace

std::optional<int> readPitch(const std::string& name) {
    const auto letter = readLetter(name);
    if (!letter || name.size() != letter->second + 1 || !std::isdigit(static_cast<unsigned char>(name.back()))) return std::nullopt;
    // The single digit is the octave: A4 is 9 + 12 * 5 = 69, and Cb4 is -1 + 60 = 59.
    return letter->first + 12 * (name.back() - '0' + 1);
}

std::optional<Chord> Chord::read(const std::string& name) {
    const auto letter = readLetter(name);
    if (!letter) return std::nullopt;
    Chord chord;
    chord._root = letter->first;
    for (const ChordKind& kind : kKinds) {
        // The whole rest of the name must match, so the order of the kinds does not matter: Bbm7
        // has root 10 and kind m7.
        if (name.substr(letter->second) == kind.name) chord._kind = &kind;
    }
    return chord._kind ? std::optional<Chord>(chord) : std::nullopt;
}

// Only the root is raised to lowest, and places above 7 go on an octave higher: place 9 of C7 from
// 36 is 36 + 12 + 2 = 50. Places count from 1.
int Chord::tone(int place, double lowest) const { return raise(_root, lowest) + 12 * ((place - 1) / 7) + _kind->steps[(place - 1) % 7]; }

std::vector<int> Chord::voicing(double lowest) const {
    std::vector<int> tones;
    // Each tone is raised by itself, so all lie less than an octave above lowest, whatever their
    // order: C from 62 gives 64, 67, 72.
    for (const char* place = _kind->voicing; *place; ++place) tones.push_back(raise(_root + _kind->steps[*place - '1'], lowest));
    std::sort(tones.begin(), tones.end());
    for (size_t i = 0; i + 1 < tones.size(); ++i) {
        // Cmaj7 from 59 gives 59, 60, 64, 67; the 59 moves up to 71, out of order, hence the
        // second sort.
        if (tones[i + 1] - tones[i] == 1) tones[i] += 12;  // two neighbours rub; an octave apart they shine
    }
    std::sort(tones.begin(), tones.end());
    return tones;
}

}  // namespace packer::sound
