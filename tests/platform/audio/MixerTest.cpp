/*
 * Checks the sound code by numbers instead of by ear. Tones of a known pitch and loudness are
 * written to files, loaded or streamed, and rendered by calling the mixer directly without a
 * device. The frames are then measured for loudness, pitch, peak and the largest jump between
 * neighbours, which is how a click shows. The last tests cover the store that shares decoded
 * sounds and the engine's bookkeeping when no device exists.
 */
#include "audio/Mixer.h"

#include <gtest/gtest.h>
#include <sndfile.h>
#include <unistd.h>
#include <memory>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <thread>

#include "audio/SimpleAudioEngine.h"
#include "audio/SoundStore.h"
#include "system/Device.h"

using namespace CocosDenshion;

namespace {

constexpr double kTurn = 6.283185307179586;

// The process id keeps test programs that run at the same time off each other's files.
std::string temporaryFile(const std::string& name) { return "/tmp/" + std::to_string(getpid()) + "_" + name; }

constexpr int kWav = SF_FORMAT_WAV | SF_FORMAT_FLOAT;

// A tone of 440 Hz: a whole number of waves in every tenth of a second. The mixer plays it twice as loud.
struct ToneFile {
    // Start is given in turns, so 0.25 begins at the top of the wave. Every tone uses the same
    // path and deletes it at the end, so only one may exist at a time. One made within a call
    // lives until that statement ends, long enough to be loaded.
    ToneFile(double seconds, int rate = 44100, int format = kWav, float peak = 0.25f, double start = 0) : path(temporaryFile("tone")) {
        std::vector<float> samples(static_cast<std::size_t>(seconds * rate));
        for (std::size_t i = 0; i < samples.size(); ++i) {
            samples[i] = peak * static_cast<float>(std::sin(kTurn * (start + 440 * static_cast<double>(i) / rate)));
        }
        SF_INFO info = {};
        info.samplerate = rate;
        info.channels = 1;
        info.format = format;
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        sf_write_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
        sf_close(file);
    }
    ~ToneFile() { std::remove(path.c_str()); }
    std::string path;
};

struct Measure {
    double loudness = 0, frequency = 0, largestStep = 0, peak = 0;
};

// Frames must not be empty, as both averages divide by their number. The first frame is compared
// with silence, so a sudden beginning counts as a step. Pitch is counted in rises through zero:
// half a second of 440 Hz that starts at zero has 220 waves but 219 such rises, which gives 438
// Hz.
Measure measure(const Sound& frames, float Frame::*side = &Frame::left) {
    Measure result;
    int waves = 0;
    for (std::size_t i = 0; i < frames.size(); ++i) {
        const double sample = frames[i].*side, before = i > 0 ? frames[i - 1].*side : 0;
        result.loudness += sample * sample;
        result.peak = std::max(result.peak, std::abs(sample));
        result.largestStep = std::max(result.largestStep, std::abs(sample - before));
        waves += before < 0 && sample >= 0;
    }
    result.loudness = std::sqrt(result.loudness / static_cast<double>(frames.size()));
    result.frequency = static_cast<double>(waves) * kFramesPerSecond / static_cast<double>(frames.size());
    return result;
}

Sound render(Mixer& mixer, double seconds) {
    Sound frames(static_cast<std::size_t>(seconds * kFramesPerSecond));
    mixer.render(frames.data(), frames.size());
    return frames;
}

// Waits for the decoder where the sound device would go on with silence.
Sound readMusic(Music& music, double seconds) {
    // The result is shorter than asked for if the piece ends first. One that loops gives the full
    // length.
    Sound frames(static_cast<std::size_t>(seconds * kFramesPerSecond));
    std::size_t count = 0;
    while (count < frames.size() && !music.hasEnded()) {
        count += music.read(&frames[count], std::min<std::size_t>(1000, frames.size() - count));
        std::this_thread::yield();
    }
    frames.resize(count);
    return frames;
}

std::shared_ptr<Music> startMusic(const std::string& path) {
    auto music = std::make_shared<Music>(SoundFile::open(path, true), true);
    music->startDecoding();
    return music;
}

// What is heard while a piece goes on for some seconds; waits for its decoder, too.
Sound render(Mixer& mixer, Music& music, double seconds) {
    // Fetches single frames and keeps only those during which the piece moved on, so the silence
    // of a late decoder isn't mistaken for a click. The piece must be playing or fading in this
    // mixer, or the loop never ends.
    Sound frames;
    while (static_cast<double>(frames.size()) < seconds * kFramesPerSecond) {
        const double before = music.getSeconds();
        Frame frame;
        mixer.render(&frame, 1);
        if (music.getSeconds() != before) frames.push_back(frame);
        else std::this_thread::yield();
    }
    return frames;
}

// One that begins at the top of a wave.
struct SteepTone : ToneFile {
    explicit SteepTone(double seconds) : ToneFile(seconds, 44100, kWav, 0.25f, 0.25) {}
};

// A peak of 0.25 in the file comes out as 0.5. The loudness of a sine is its peak divided by the
// root of 2, about 0.354. Its steepest step is the peak times the angle per frame, about 0.031 at
// 44100 frames a second.
constexpr double kToneLoudness = 0.5 / 1.41421356, kToneStep = 0.5 * kTurn * 440 / kFramesPerSecond;

}  // namespace

TEST(Mixer, PlaysFilesOfEveryRateAtTheirPitch) {
    for (int rate : {44100, 22050, 48000}) {
        Mixer mixer;
        mixer.play(1, loadSound(ToneFile(0.5, rate).path), false, 1, 0, 1);
        const Measure heard = measure(render(mixer, 0.5));
        EXPECT_NEAR(heard.frequency, 440, 3) << rate;
        EXPECT_NEAR(heard.loudness, kToneLoudness, 0.01) << rate;
        // The tone has been played to its end, so what follows must be exactly silent.
        EXPECT_EQ(measure(render(mixer, 0.1)).peak, 0) << rate;
    }
}

TEST(Mixer, FollowsPitchPanAndGain) {
    const auto tone = loadSound(ToneFile(1).path);
    const struct {
        float pitch, pan, gain, volume;
        double frequency, left, right;
    } cases[] = {
        {2, 0, 1, 1, 880, 1, 1},      {0.5f, 0, 1, 1, 220, 1, 1},          {1, -1, 1, 1, 440, 1, 0},
        {1, 0.5f, 1, 1, 440, 0.5, 1}, {1, 0, 0.5f, 0.5f, 440, 0.25, 0.25},
    };
    for (const auto& c : cases) {
        Mixer mixer;
        mixer.setEffectsVolume(c.volume);
        mixer.play(1, tone, false, c.pitch, c.pan, c.gain);
        const Sound frames = render(mixer, 0.4);
        EXPECT_NEAR(measure(frames).frequency, c.frequency, 5);
        EXPECT_NEAR(measure(frames).loudness, c.left * kToneLoudness, 0.01);
        EXPECT_NEAR(measure(frames, &Frame::right).loudness, c.right * kToneLoudness, 0.01);
    }
}

TEST(Mixer, NeverClips) {
    Mixer mixer;
    const auto tone = loadSound(ToneFile(0.5).path);
    // Simply added up, the twenty tones would reach 20 * 3 * 0.5 = 30.
    for (unsigned id = 1; id <= 20; ++id) mixer.play(id, tone, false, 1, 0, 3);
    EXPECT_LE(measure(render(mixer, 0.5)).peak, 1);
}

TEST(Mixer, LoopsAndStopsWithoutClicks) {
    Mixer mixer;
    mixer.play(7, loadSound(SteepTone(0.1).path), true, 1, 0, 1);
    // 0.5005 seconds are 220.22 waves, so the gain changes away from a zero crossing. The tone has
    // looped five times by then, and as it starts at the top of a wave, its beginning needs a fade
    // too.
    Sound heard = render(mixer, 0.5005);  // somewhere within a wave
    mixer.setGain(7, 0.2f);
    const Sound quiet = render(mixer, 0.1007);
    mixer.stop(7);
    const Sound after = render(mixer, 0.1);
    // Joined in the order of playing, so the steps where one part meets the next are measured as
    // well.
    heard.insert(heard.end(), quiet.begin(), quiet.end());
    heard.insert(heard.end(), after.begin(), after.end());
    EXPECT_LT(measure(heard).largestStep, 1.05 * kToneStep);
    EXPECT_LT(std::abs(heard.back().left), 0.001);
}

TEST(Mixer, HaltsAndGoesOnWithoutClicks) {
    Mixer mixer;
    mixer.play(7, loadSound(ToneFile(0.1).path), true, 1, 0, 1);
    Sound heard = render(mixer, 0.5005);
    for (const bool halted : {true, false}) {
        mixer.setHalted(halted);
        const Sound next = render(mixer, 0.2);
        heard.insert(heard.end(), next.begin(), next.end());
        // By now the fade is over: a halted mixer gives exact zeros, a running one doesn't. These
        // frames aren't added to the rest, which is harmless for the join because the halted ones
        // are silent.
        EXPECT_EQ(render(mixer, 0.1).back().left == 0, halted);
    }
    EXPECT_LT(measure(heard).largestStep, 1.05 * kToneStep);
}

TEST(Mixer, MusicBeginsAndMakesWayWithoutAClick) {
    const SteepTone tone(10);
    for (const bool isFollowed : {true, false}) {
        Mixer mixer;
        const auto music = startMusic(tone.path);
        mixer.setMusic(music);
        Sound heard = render(mixer, *music, 0.1007);
        mixer.setMusic(nullptr);
        // Silences the piece that follows, so only the one making way is measured. That one is
        // expected to fade from its old loudness all the same.
        mixer.setMusicVolume(0);  // what follows will fade in
        if (isFollowed) mixer.setMusic(startMusic(tone.path));
        // A piece makes way over one second if another follows and over a tenth if none does.
        const double time = isFollowed ? 1 : 0.1;
        // Average level of each half of a straight fade. The measured loudness is a root of
        // squares and so slightly higher, about 0.76 and 0.29, which the tolerance of 0.1 covers.
        for (const double share : {0.75, 0.25}) {
            const Sound next = render(mixer, *music, time / 2);
            EXPECT_NEAR(measure(next).loudness, share * kToneLoudness, 0.1 * kToneLoudness) << isFollowed;
            heard.insert(heard.end(), next.begin(), next.end());
        }
        EXPECT_LT(measure(heard).largestStep, 1.05 * kToneStep);
        EXPECT_LT(measure(render(mixer, 0.1)).peak, 0.001);
    }
}

// Nothing is compared here. Starting, seeking, stopping and replacing while another thread renders
// must just not crash or hang, and a thread sanitizer can watch for races.
TEST(Mixer, ChangesWhileTheDeviceFetches) {
    const ToneFile tone(0.3);
    const auto sound = loadSound(tone.path);
    Mixer mixer;
    std::atomic<bool> done{false};
    std::thread device([&] {
        while (!done) render(mixer, 0.02);
    });
    for (unsigned id = 1; id <= 30; ++id) {
        const auto music = startMusic(tone.path);
        mixer.setMusic(music);
        mixer.play(id, sound, id % 2 == 0, 1, 0, 1);
        // Odd rounds seek to 1 second, beyond the end of a tone of 0.3 seconds.
        music->seek(id % 2);
        mixer.setGain(id, 0.5f);
        mixer.stop(id - 1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    mixer.setMusic(nullptr);
    // The device thread uses the mixer, so it has to be joined before the mixer goes. A thread
    // destroyed while joinable would also end the program.
    done = true;
    device.join();
}

TEST(Music, StreamsLoopsWithoutASeam) {
    for (int format : {kWav, SF_FORMAT_OGG | SF_FORMAT_VORBIS}) {
        const ToneFile tone(1.5, 44100, format);
        Music music(SoundFile::open(tone.path, true), true);
        music.startDecoding();
        // Five seconds cover three full rounds of 1.5 seconds and the seams between them. Read
        // without the mixer, the tone isn't doubled, so its own steps are half the limit, which
        // leaves room for the losses of Vorbis.
        const Measure heard = measure(readMusic(music, 5));
        EXPECT_NEAR(heard.frequency, 440, 1);
        EXPECT_LT(heard.largestStep, kToneStep);
        EXPECT_NEAR(music.getSeconds(), 0.5, 0.001);  // of the fourth round
    }
}

TEST(Music, SeeksAndEnds) {
    const ToneFile tone(3);
    Music music(SoundFile::open(tone.path, false), false);
    music.startDecoding();
    readMusic(music, 0.1);
    // The new position must show at once, and frames decoded ahead of the seek must not be heard.
    // From second 2 of 3 one second is left, so 44100 frames come although five seconds are asked
    // for.
    music.seek(2);
    EXPECT_EQ(music.getSeconds(), 2);
    EXPECT_EQ(readMusic(music, 5).size(), 44100u);
    EXPECT_TRUE(music.hasEnded());
}

// The game turns them down.
TEST(SoundFile, KeepsPeaksAboveFullScale) {
    // Vorbis can carry values beyond 1, and the loader must hand them on uncut. The tolerance is
    // for the lossy format.
    const ToneFile tone(0.1, 44100, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2.4f);
    EXPECT_NEAR(measure(*loadSound(tone.path)).peak, 2.4, 0.1);
}

TEST(SoundFile, TrustsNoHeader) {
    const ToneFile tone(0.1, 44100, SF_FORMAT_WAV | SF_FORMAT_PCM_16);
    std::fstream file(tone.path, std::ios::in | std::ios::out | std::ios::binary);
    // In a plain WAV header of 44 bytes the data length stands at byte 40, lowest byte first. The
    // loader has to go by the frames really there: 0.1 seconds at 44100 are 4410.
    file.seekp(40) << "\xF0\xFF\xFF\x7F";  // the length of the data: 2 GiB
    file.close();
    const auto sound = loadSound(tone.path);
    ASSERT_TRUE(sound);
    EXPECT_NEAR(static_cast<double>(sound->size()), 4410, 1);

    std::ofstream(tone.path) << "no sound at all";
    EXPECT_FALSE(loadSound(tone.path));
}

TEST(SoundStore, KeepsASoundUntilItsLastUserHasGone) {
    const ToneFile tone(0.5);
    SoundStore store;
    store.addUser(tone.path);
    store.addUser(tone.path);
    const auto sound = store.get(tone.path);  // while it is decoded, or before
    ASSERT_TRUE(sound);
    // Two users were added, so the first removal returns nothing and the sound stays. The second
    // one hands the sound back to the caller.
    EXPECT_FALSE(store.removeUser(tone.path));
    EXPECT_EQ(store.get(tone.path), sound);
    EXPECT_EQ(store.removeUser(tone.path), sound);
    // The old sound is still held here, so its address can't be used again and a different pointer
    // really means that the store had let go of it.
    EXPECT_NE(store.get(tone.path), sound);
}

TEST(SimpleAudioEngine, EndsSoundsAfterTheirTimeWithoutADevice) {
    // Chosen before the engine is first touched, so that no real device gets opened.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    int64_t now = 0;
    // The lambda refers to a local variable, so the clock has to be reset before the test returns.
    os::setTime([&now] { return now; });
    const ToneFile tone(2.5);
    SimpleAudioEngine* engine = SimpleAudioEngine::sharedEngine();
    EXPECT_FALSE(engine->canPlayBackgroundMusic());

    engine->playBackgroundMusic(tone.path, false);
    now = 2200;
    EXPECT_TRUE(engine->isBackgroundMusicPlaying());
    // Positions are whole seconds: 2200 ms give 2. At 2600 ms the tone of 2.5 seconds is over,
    // though nothing was really played.
    EXPECT_EQ(engine->backgroundMusicCurrentTime(), 2);
    now = 2600;
    EXPECT_FALSE(engine->isBackgroundMusicPlaying());

    engine->playBackgroundMusic(tone.path, true);
    // The looped piece has run for 3.9 seconds, which is 1.4 into its second round and is reported
    // as 1.
    now += 3900;
    engine->applicationDidBecomeInactive();
    EXPECT_FALSE(engine->isBackgroundMusicPlaying());
    EXPECT_EQ(engine->backgroundMusicCurrentTime(), 1);  // where it was stopped, for whoever goes on with it
    os::setTime(nullptr);
}

TEST(SimpleAudioEngine, GivesEveryEffectAnId) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const ToneFile tone(0.1);
    SimpleAudioEngine* engine = SimpleAudioEngine::sharedEngine();
    const unsigned first = engine->playEffect(tone.path);
    EXPECT_GT(first, 0u);
    EXPECT_EQ(engine->playEffect(tone.path, true), first + 1);
    // A file that can't be played gets the mute id instead of a new one, and stopping that id must
    // do no harm.
    for (const char* missing : {"", "/no/such/file.caf"}) EXPECT_EQ(engine->playEffect(missing), SimpleAudioEngine::kMuteId);
    engine->stopEffect(SimpleAudioEngine::kMuteId);
}
