#include "sound/Mix.h"

#include <algorithm>
#include <numeric>

#include "sound/Loudness.h"
#include "sound/Room.h"

namespace packer::sound {

namespace {

constexpr double kTail = 3;        // seconds for what sounds on
constexpr float kCeiling = 0.92f;  // of what is played at half volume, which the mixer doubles

double loudnessOf(const Stereo& sound, bool isMusic) { return isMusic ? loudnessOfMusic(sound) : loudnessOfEffect(sound); }

// Adds a sound from a sample on; what lies behind the end is cut.
void add(const Samples& samples, size_t from, double gain, Samples& sum) {
    const size_t count = std::min(samples.size(), sum.size() - std::min(from, sum.size()));
    for (size_t i = 0; i < count; ++i) sum[from + i] += static_cast<float>(gain) * samples[i];
}

double meanPitchOf(const std::vector<Note>& notes) {
    const double sum = std::accumulate(notes.begin(), notes.end(), 0.0, [](double before, const Note& note) { return before + note.pitch; });
    return sum / static_cast<double>(notes.size());
}

// What one track plays, from its first note on.
Stereo play(const Track& track, bool loosely, uint32_t seed, size_t size) {
    Stereo sum{Samples(size), Samples(size)};
    Noise noise(seed);
    const double start = track.notes.front().start;
    const double middle = meanPitchOf(track.notes);
    for (Note note : track.notes) {
        note.start -= start;
        if (loosely) {  // nobody plays like a clock, and a tune grows where it climbs
            note.start = std::max(0.0, note.start + 0.006 * noise.next());
            note.strength *= std::clamp(1 + 0.02 * (note.pitch - middle), 0.75, 1.25) + 0.06 * noise.next();
        }
        const Samples samples = track.instrument->play(note, track.manner, noise);
        const double place = track.pan + (note.pitch < 50 ? 0 : (note.pitch - 70) / 80);  // like a keyboard; the lowest stay in the middle
        const double angle = (std::clamp(place, -1.0, 1.0) + 1) * kTurn / 8;
        add(samples, samplesIn(note.start), std::cos(angle), sum.left);
        add(samples, samplesIn(note.start), std::sin(angle), sum.right);
    }
    return sum;
}

// Plays a track at its level, into the sum and to the walls.
void addTrack(const Track& track, bool isMusic, uint32_t seed, Stereo& sum, Stereo& room) {
    const size_t from = samplesIn(track.notes.front().start), end = samplesIn(track.notes.back().start + track.notes.back().length + kTail);
    const Stereo played = play(track, isMusic, seed, std::min(sum.left.size(), end) - from);
    const double gain = std::pow(10, (track.level - 20 - loudnessOf(played, isMusic)) / 20);
    add(played.left, from, gain, sum.left);
    add(played.right, from, gain, sum.right);
    add(played.left, from, gain * track.room, room.left);
    add(played.right, from, gain * track.room, room.right);
}

// What sounds on behind the end is added to the beginning, where the next round begins.
void closeLoop(Samples& samples, size_t length) {
    for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

// Lifts the high tones, from which a small speaker lives, by up to 5 dB.
void brighten(Samples& samples) {
    LowPass low(2500);
    for (float& sample : samples) sample += 0.78f * (sample - low.next(sample));
}

// Ends where nothing is heard any more.
void cutSilence(Stereo& sound) {
    size_t end = sound.left.size();
    while (end > 1 && std::abs(sound.left[end - 1]) + std::abs(sound.right[end - 1]) < 0.0006f) --end;
    const size_t fade = std::min(end, samplesIn(0.03));
    for (Samples* side : {&sound.left, &sound.right}) {
        side->resize(end);
        for (size_t i = 0; i < fade; ++i) (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    }
}

// Turns peaks down, and what is around them, as cut ones would crackle. The end goes round to the beginning, for what loops.
void limit(Stereo& sound, float ceiling) {
    const size_t size = sound.left.size();
    const auto before = static_cast<float>(decayOver(0.02)), after = static_cast<float>(decayOver(0.4));
    Samples less(size);
    for (size_t i = 0; i < size; ++i) less[i] = 1 - ceiling / std::max({ceiling, std::abs(sound.left[i]), std::abs(sound.right[i])});
    for (size_t i = 2 * size; i-- > 0;) less[i % size] = std::max(less[i % size], before * less[(i + 1) % size]);
    for (size_t i = 0; i < 2 * size; ++i) less[(i + 1) % size] = std::max(less[(i + 1) % size], after * less[i % size]);
    for (Samples* side : {&sound.left, &sound.right}) {
        for (size_t i = 0; i < size; ++i) (*side)[i] *= 1 - less[i];
    }
}

void setLoudness(Stereo& sound, const Piece& piece) {
    for (int round = 0; round < 2; ++round) {  // the second one makes up for what the first has turned down
        const auto gain = static_cast<float>(std::pow(10, (piece.loudness - loudnessOf(sound, piece.isMusic)) / 20));
        for (Samples* side : {&sound.left, &sound.right}) {
            for (float& sample : *side) sample *= gain;
        }
        limit(sound, static_cast<float>(kCeiling * 0.5 / piece.played));
    }
}

}  // namespace

Stereo mix(const Piece& piece) {
    const size_t length = samplesIn(piece.length), total = length + samplesIn(kTail);
    Stereo sum{Samples(total), Samples(total)}, room = sum;
    uint32_t seed = 0;
    for (const Track& track : piece.tracks) addTrack(track, piece.isMusic, ++seed, sum, room);
    const Stereo echoes = echo(room);
    add(echoes.left, 0, 1, sum.left);
    add(echoes.right, 0, 1, sum.right);
    brighten(sum.left);
    brighten(sum.right);
    if (piece.loops) {
        closeLoop(sum.left, length);
        closeLoop(sum.right, length);
    }
    setLoudness(sum, piece);
    if (!piece.loops) cutSilence(sum);
    return sum;
}

}  // namespace packer::sound
