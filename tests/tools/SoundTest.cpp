#include <gtest/gtest.h>

#include <algorithm>

#include "MemoryPack.h"
#include "SoundMakers.h"
#include "sound/Loudness.h"
#include "sound/Mix.h"

using namespace packer;
using namespace packer::sound;

namespace {

Stereo playEffect(const std::string& recipe) { return mix(readEffect(readLines("test.sounds", recipe)[0])); }

// How much of a frequency a sound holds.
double shareOf(double frequency, const Samples& samples) {
    double sine = 0, cosine = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sine += samples[i] * std::sin(kTurn * frequency * static_cast<double>(i) / kRate);
        cosine += samples[i] * std::cos(kTurn * frequency * static_cast<double>(i) / kRate);
    }
    return std::hypot(sine, cosine);
}

}  // namespace

TEST(Sound, InstrumentsAreInTune) {
    for (const std::string name : {"vibraphone", "marimba", "piano", "guitar", "harp", "bass", "flute", "clarinet"}) {
        const Samples heard = playEffect("a step=1\n  " + name + " room=0 A4").left;
        const double right = shareOf(440, heard);
        for (const double cents : {-15, 15}) EXPECT_GT(right, shareOf(440 * std::pow(2, cents / 1200), heard)) << name;
    }
}

TEST(Sound, EffectsHaveTheirLoudnessAndEndInSilence) {
    const Stereo bell = playEffect("find loudness=-20\n  bell F5 A5 C6\n  bass F2--");
    EXPECT_NEAR(loudnessOfEffect(bell), -20, 0.5);
    EXPECT_LT(std::abs(bell.left.back()), 0.001);
}

TEST(Sound, MusicLoopsWithoutASeam) {
    const std::string piece = "music tempo=100\npart a\n  chords Dm7 G7\n  strings *-------\n  bass 1--- 5---\nplay a a";
    const Stereo music = mix(readMusic(readLines("test.music", piece)));
    EXPECT_EQ(music.left.size(), samplesIn(4 * 4 * 0.6));
    double largest = 0;
    for (size_t i = 1; i < music.left.size(); ++i) largest = std::max<double>(largest, std::abs(music.left[i] - music.left[i - 1]));
    EXPECT_LT(std::abs(music.left.front() - music.left.back()), largest);
}

TEST(Sound, RecipesTellTheirMistakes) {
    const struct { std::string recipe, fault; } cases[] = {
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
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4- | D4\nplay a")), Fault);
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4 D4 E4\nplay a")), Fault);
    EXPECT_THROW(readMusic(readLines("test.music", part + "C4\nplay b")), Fault);
}

TEST(Sound, MakersNameTheirFiles) {
    MemoryPack pack;
    EffectsMaker().make({"ho.sounds", "sound/ho.sounds", "bonus{1,2}\n  wood C$1"}, pack);
    EXPECT_EQ(pack.files.size(), 2u);
    EXPECT_EQ(pack.files.at("sound/ho/bonus2.caf").substr(0, 4), "OggS");
}
