/*
 * Holds the table of playable instruments and looks them up by name. The table is built at the
 * first lookup and then lives as long as the program, so callers may keep the pointers they get.
 * An entry pairs an instrument, which the table owns, with the pitch from which its chords are
 * laid out. Most of the sound is set by the numbers handed to a few shared classes, so a new
 * instrument is often just one more line here.
 */
#include <map>

#include "sound/Drum.h"
#include "sound/Instrument.h"
#include "sound/Mallet.h"
#include "sound/Plucked.h"
#include "sound/Sustained.h"
#include "sound/Voice.h"

namespace packer::sound {

namespace {

constexpr Voice::Vowel kAh = {780, 1200, 2700}, kOh = {480, 850, 2500}, kOo = {330, 700, 2300};

// The table is filled inside a static initializer, which runs once even if several threads ask at
// the same time. It is const afterwards, so no entry moves or goes away while a track points to
// its instrument.
const std::map<std::string, Player>& players() {
    static const std::map<std::string, Player> players = [] {
        std::map<std::string, Player> all;
        const auto add = [&all](const char* name, double lowest, Instrument* instrument) {
            // The map takes ownership of the bare pointer. Adding a name twice would destroy the
            // first instrument and keep the second.
            all[name] = {std::unique_ptr<Instrument>(instrument), lowest};
        };

        // ratio, level, decay of each mode; attack, knock, ring, tremolo
        add("vibraphone", 53, new Mallet({{{1, 0.9, 4}, {4, 0.24, 1.1}, {10.1, 0.07, 0.3}}, 0.003, 0.1, 0.45, 0.22}));
        add("marimba", 48, new Mallet({{{1, 0.9, 1.1}, {3.93, 0.22, 0.3}, {9.6, 0.09, 0.1}}, 0.002, 0.2, 0.6, 0}));
        // The decays are so short that little is left for the ring: at pitch 72 the main mode has
        // 0.16 * 2^(-12/20), about 0.11 seconds.
        add("wood", 60, new Mallet({{{1, 0.9, 0.16}, {2.57, 0.35, 0.09}, {5.1, 0.12, 0.04}}, 0.001, 0.25, 0.3, 0}));
        add("celesta", 65, new Mallet({{{1, 0.8, 2.4}, {2.01, 0.12, 1.4}, {4.1, 0.12, 0.5}, {8.9, 0.02, 0.15}}, 0.002, 0.05, 0.8, 0}));
        // The first mode lies an octave below the written note, and 1.19 is close to a minor third
        // above it.
        add("bell", 60,
            new Mallet({{{0.5, 0.25, 4}, {1, 0.6, 3.2}, {1.19, 0.22, 2.2}, {2, 0.3, 1.8}, {2.74, 0.12, 1}, {4.07, 0.08, 0.5}}, 0.002, 0.08, 1.5, 0}));
        // Stiff strings: each overtone a little too high. Two hardly different ones make a tone that fades fast, then slowly.
        add("piano", 52,
            new Mallet({{{1.0002, 0.6, 6},
                         {1.0011, 0.15, 20},
                         {2.0016, 0.55, 5.2},
                         {2.0033, 0.1375, 17},
                         {3.0054, 0.38, 4.5},
                         {3.008, 0.095, 15},
                         {4.0128, 0.28, 3.8},
                         {5.0249, 0.2, 3.2},
                         {6.043, 0.14, 2.6},
                         {7.0683, 0.08, 2.2},
                         {8.1018, 0.06, 1.8},
                         {9.1446, 0.045, 1.5},
                         {10.198, 0.03, 1.3},
                         {11.2631, 0.02, 1.1},
                         {12.3408, 0.015, 0.9}},
                        0.002,
                        0.15,
                        0.25,
                        0}));
        // The ratios are not whole numbers and the levels nearly alike, so that no single pitch
        // stands out.
        add("cymbal", 72,
            new Mallet({{{1, 0.1, 1.2},
                         {1.53, 0.12, 1.4},
                         {2.27, 0.13, 1.5},
                         {3.41, 0.14, 1.3},
                         {4.17, 0.14, 1.1},
                         {5.43, 0.13, 1},
                         {6.79, 0.12, 0.9},
                         {8.21, 0.1, 0.7},
                         {9.87, 0.08, 0.5}},
                        0.001,
                        0.2,
                        1,
                        0}));

        // place, edge, dull, decay, ring, body, wood
        add("guitar", 52, new Plucked({0.2, 2800, 0.3, 3.5, 0.15, 110, 0.5}));
        // The longest ring of the plucked ones, so that its notes run into each other.
        add("harp", 55, new Plucked({0.35, 3400, 0.2, 5, 1.2, 180, 0.3}));
        add("pizzicato", 55, new Plucked({0.35, 2400, 0.7, 0.55, 0.3, 280, 0.8}));
        add("bass", 31, new Plucked({0.25, 700, 0.4, 2.2, 0.08, 95, 0.6}));

        // slope, even, voices, apart, vibrato, breath, attack, ring, mouth, waver
        add("strings", 48, new Sustained({1.6, 0.9, 6, 0.1, 0.12, 0.02, 0.35, 0.6, 2600}));
        add("flute", 60, new Sustained({2.8, 0.7, 1, 0, 0.16, 0.12, 0.07, 0.12, 0}));
        // The tenth value, the waver, is given just for this one and the horn.
        add("clarinet", 50, new Sustained({1.5, 0.12, 1, 0, 0.07, 0.03, 0.05, 0.08, 2200, 1}));
        add("horn", 48, new Sustained({1.2, 1, 1, 0, 0.1, 0.02, 0.06, 0.1, 1500, 1}));
        add("motor", 33, new Sustained({0.8, 1, 3, 0.3, 0.2, 0.8, 0.3, 0.3, 900}));

        add("ah", 50, new Voice(kAh, kAh, 0.08));
        add("wah", 50, new Voice(kOo, kAh, 0.05));
        // The same two vowels as the line above in the opposite order; swapping them would make
        // the two names trade places.
        add("woof", 50, new Voice(kAh, kOo, 0.5));
        add("ooh", 50, new Voice(kOh, kOo, 0.05));

        // letter; from, to, skin and its decay; band, width, noise, attack, decay
        add("brushes", 0,
            new Drum({{'k', 95, 48, 0.9, 0.3, 900, 1, 0.08, 0.001, 0.03},
                      {'t', 200, 175, 0.12, 0.12, 2200, 1, 0.9, 0.002, 0.16},
                      {'s', 200, 175, 0, 0.1, 3200, 0.8, 0.55, 0.08, 0.3},
                      {'h', 200, 175, 0, 0.1, 6000, 0.7, 0.8, 0.001, 0.07}}));
        add("air", 60, new Air);
        return all;
    }();
    return players;
}

}  // namespace

// The name must match exactly, including its case. The caller does not own the result.
const Player* findPlayer(const std::string& name) {
    const auto player = players().find(name);
    return player == players().end() ? nullptr : &player->second;
}

}  // namespace packer::sound
