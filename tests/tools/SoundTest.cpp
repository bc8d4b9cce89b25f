/*
 * Plays short recipes and pieces and measures the samples: pitch, loudness, peaks, echo and the
 * seam of a loop. Text goes through readLines, then readEffect or readMusic, then mix, and a
 * mistake in it surfaces as a Fault on the way. Other tests stop at the notes that were read and
 * check their times and distances. One test reads music from the content folder, by a path
 * relative to the working folder.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "MemoryPack.h"
#include "SoundMakers.h"
#include "sound/Harmony.h"
#include "sound/Loudness.h"
#include "sound/Mix.h"
#include "sound/Room.h"

using namespace packer;
using namespace packer::sound;

namespace {

Stereo playEffect(const std::string& recipe) { return mix(readEffect(readLines("test.sounds", recipe)[0])); }

// How much of a frequency a sound holds.
double shareOf(double frequency, const Samples& samples) {
    // Multiplies the sound with a sine and a cosine and takes the length of both sums together, so
    // the phase of the tone doesn't matter. The sums grow with the number of samples: compare
    // results only for the same sound.
    double sine = 0, cosine = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sine += samples[i] * std::sin(kTurn * frequency * static_cast<double>(i) / kRate);
        cosine += samples[i] * std::cos(kTurn * frequency * static_cast<double>(i) / kRate);
    }
    return std::hypot(sine, cosine);
}

}  // namespace

TEST(Sound, InstrumentsAreInTune) {
    for (const std::string name : {"vibraphone", "marimba", "celesta", "piano", "guitar", "harp", "bass", "strings", "flute", "clarinet", "horn"}) {
        const Samples heard = playEffect("a step=1\n  " + name + " room=0 A4").left;
        const double right = shareOf(440, heard);
        // Ten cents are a factor of 2^(10/1200), so the neighbours lie at about 437.5 and 442.5
        // Hz, and the sound must hold more of 440 than of either.
        for (const double cents : {-10, 10}) EXPECT_GT(right, shareOf(440 * std::pow(2, cents / 1200), heard)) << name;
    }
}

TEST(Sound, EffectsHaveTheirLoudnessAndEndInSilence) {
    const Stereo bell = playEffect("find loudness=-20\n  bell F5 A5 C6\n  bass F2--");
    EXPECT_NEAR(loudnessOfEffect(bell), -20, 0.5);
    // A sound that stops far from zero would end in a click.
    EXPECT_LT(std::abs(bell.left.back()), 0.001);
}

TEST(Sound, LoudOnesAreTurnedDownAtTheirPeaks) {
    const Samples heard = playEffect("knock loudness=-8\n  wood A3!").left;
    // Looks at the highest positive sample only, which has to end up between 0.87 and 0.97.
    EXPECT_NEAR(*std::max_element(heard.begin(), heard.end()), 0.92, 0.05);
}

TEST(Sound, TheRoomAnswersBeforeItsHall) {
    // A single full sample in a stretch of silence. As the first loud sample must come after about
    // 7.5 ms, the result of echo may not hold the click itself, which would be found at 0.
    Stereo click{Samples(kRate), Samples(kRate)};
    click.left[0] = click.right[0] = 1;
    const Stereo heard = echo(click);
    for (const Samples* side : {&heard.left, &heard.right}) {
        const auto first = std::find_if(side->begin(), side->end(), [](float sample) { return std::abs(sample) > 0.05f; });
        EXPECT_NEAR(static_cast<double>(first - side->begin()) / kRate, 0.0075, 0.001);
    }
}

TEST(Sound, ChordsAreSpreadFromBelow) {
    for (const char* name : {"Dm7", "Bbmaj7", "Fmaj9", "A7b9", "Dmmaj7"}) {
        const std::vector<int> tones = Chord::read(name)->voicing(48);
        EXPECT_TRUE(std::is_sorted(tones.begin(), tones.end())) << name;
    }
}

// Between two players; a chord may have one within itself.
TEST(Sound, NobodyHoldsAHalfToneBesideAnother) {
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/data/app/sound")) {
        if (file.path().extension() != ".music") continue;
        std::ifstream text(file.path());
        const Piece piece = readMusic(readLines(file.path().string(), {std::istreambuf_iterator<char>(text), {}}));
        std::vector<std::pair<const Track*, Note>> heard;
        for (const Track& track : piece.tracks) {
            for (const Note& note : track.notes) {
                for (const auto& [player, other] : heard) {
                    const double apart = std::abs(note.pitch - other.pitch), from = std::max(note.start, other.start);
                    // Skips notes of the same player and all distances but a half-tone, 1, and a
                    // half-tone with an octave between, 13. Eleven, the half-tone turned upside
                    // down, is allowed.
                    if (player == &track || (apart != 1 && apart != 13)) continue;
                    // The overlap is the earlier end minus the later start, and negative if the
                    // notes never sound together. Notes from 0 to 2 s and from 1.8 to 3 s overlap
                    // by 0.2 s and pass.
                    EXPECT_LT(std::min(note.start + note.length, other.start + other.length) - from, 0.5) << file.path() << " after " << from << " s";
                }
                // Added after its own comparisons, so a note meets just the earlier ones and each
                // pair is checked once.
                heard.emplace_back(&track, note);
            }
        }
    }
}

TEST(Sound, MusicLoopsWithoutASeam) {
    const std::string piece = "music tempo=100\npart a\n  chords Dm7 G7\n  strings *-------\n  bass 1--- 5---\nplay a a";
    const Stereo music = mix(readMusic(readLines("test.music", piece)));
    // Two chords of a bar each are played twice: 4 bars of 4 beats at 0.6 s, 9.6 s in all. Tones
    // that ring on may not make the music longer, or it would not repeat in time.
    EXPECT_EQ(music.left.size(), samplesIn(4 * 4 * 0.6));
    double largest = 0;
    // The largest step between neighbours tells how fast this sound moves by itself; the jump from
    // the last sample back to the first has to stay below it.
    for (size_t i = 1; i < music.left.size(); ++i) largest = std::max<double>(largest, std::abs(music.left[i] - music.left[i - 1]));
    EXPECT_LT(std::abs(music.left.front() - music.left.back()), largest);
}

TEST(Sound, PartsMayHaveATimeOfTheirOwn) {
    const std::string text =
        "music tempo=120\npart a\n  chords F\n  bass 1-------\npart b tempo=60 bar=6 swing=.6\n  chords F\n  bass F2 F2----\nplay a b a";
    const Piece piece = readMusic(readLines("test.music", text));
    std::vector<double> starts;
    for (const Track& track : piece.tracks) {
        for (const Note& note : track.notes) starts.push_back(note.start);
    }
    // Part a lasts 4 beats of 0.5 s. Part b has six eighths at 60 beats a minute, 3 s, and its
    // swing puts the second eighth at 0.6 of the beat: 2.6 instead of 2.5. So a returns at 5 and
    // ends at 7.
    const std::vector<double> right = {0, 2, 2.6, 5};
    ASSERT_EQ(starts.size(), right.size());
    for (size_t i = 0; i < right.size(); ++i) EXPECT_NEAR(starts[i], right[i], 1e-9);
    EXPECT_NEAR(piece.length, 7, 1e-9);
}

TEST(Sound, RecipesTellTheirMistakes) {
    const struct {
        std::string recipe, fault;
    } cases[] = {
        {"a\n  kazoo C4", "test.sounds:2: there is no instrument kazoo"},
        {"a\n  harp H4", "test.sounds:2: \"H4\" is no tone"},
        {"a\n  harp C4 loud=3", "test.sounds:2: there is no option loud here"},
        {"a\n  brushes C4", "test.sounds:2: \"C4\" is none of the strokes ktsh"},
        {"a\n  harp 5", "test.sounds:2: there are no chords here"},
        {"a\n  harp . .", "test.sounds:2: this line has no notes"},
    };
    for (const auto& c : cases) {
        try {
            playEffect(c.recipe);
            ADD_FAILURE() << "no fault: " << c.fault;
        } catch (const Fault& fault) {
            EXPECT_EQ(fault.what(), c.fault);
        }
    }
    const std::string part = "music\npart a\n  chords Dm7 G7\n  harp ";
    // These three check the type of the exception, not its message. The last one plays a part b
    // that is nowhere written.
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4- | D4\nplay a")), Fault);
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4 D4 E4\nplay a")), Fault);
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4\nplay b")), Fault);
}

TEST(Sound, MakersNameTheirFiles) {
    MemoryPack pack;
    EffectsMaker().make({"ho.sounds", "sound/ho.sounds", "bonus{1,2}\n  wood C$1"}, pack);
    // The braces make one effect for each value, and $1 in the recipe takes that value.
    EXPECT_EQ(pack.files.size(), 2u);
    // The folder is named after the source and the file after the effect. The bytes begin as those
    // of an Ogg file, though the name ends in .caf.
    EXPECT_EQ(pack.files.at("sound/ho/bonus2.caf").substr(0, 4), "OggS");
}
