#include "sound/Room.h"

#include <array>

namespace packer::sound {

namespace {

constexpr size_t kLines = 8;
constexpr double kSeconds = 1.5;  // until an echo has gone

// What the nearest walls throw back: seconds on the left and on the right, and how much. Without it all would play in front of the hall.
struct FirstEcho {
    double left, right;
    float level;
};
constexpr FirstEcho kFirst[] = {{0.007, 0.0083, 0.3},   {0.0117, 0.0101, 0.26}, {0.0163, 0.0189, 0.22},
                                {0.0241, 0.0222, 0.18}, {0.0307, 0.0331, 0.15}, {0.0409, 0.0387, 0.12}};

class Delay {
public:
    explicit Delay(size_t length) : _samples(length) {}
    float read() const { return _samples[_place]; }
    void write(float sample) {
        _samples[_place] = sample;
        if (++_place == _samples.size()) _place = 0;
    }

private:
    Samples _samples;
    size_t _place = 0;
};

// Spreads a sound in time without colouring it.
class Diffuser {
public:
    explicit Diffuser(size_t length) : _delay(length) {}
    float next(float sample) {
        const float late = _delay.read(), in = sample - 0.6f * late;
        _delay.write(in);
        return late + 0.6f * in;
    }

private:
    Delay _delay;
};

// Delay lines that feed each other, each sounding duller and softer with every round.
class Hall {
public:
    void next(float& left, float& right) {
        for (Diffuser& diffuser : _left) left = diffuser.next(left);
        for (Diffuser& diffuser : _right) right = diffuser.next(right);
        std::array<float, kLines> echoes;
        float sum = 0;
        for (size_t i = 0; i < kLines; ++i) sum += echoes[i] = _walls[i].next(_lines[i].read());
        for (size_t i = 0; i < kLines; ++i) {
            const float mixed = echoes[i] - sum * 2 / kLines;  // all lines into all others, nothing gained or lost
            _lines[i].write(_keep[i] * mixed + (i % 2 == 0 ? left : right));
        }
        left = echoes[0] - echoes[2] + echoes[4] - echoes[6];
        right = echoes[1] - echoes[3] + echoes[5] - echoes[7];
    }

private:
    static constexpr std::array<size_t, kLines> kLengths = {1559, 1747, 1933, 2137, 2341, 2557, 2789, 3023};

    std::array<Diffuser, 3> _left = {Diffuser(347), Diffuser(113), Diffuser(557)}, _right = {Diffuser(359), Diffuser(127), Diffuser(571)};
    std::vector<Delay> _lines{kLengths.begin(), kLengths.end()};
    std::vector<LowPass> _walls{kLines, LowPass(4200)};
    std::array<float, kLines> _keep = [] {
        std::array<float, kLines> keep;
        for (size_t i = 0; i < kLines; ++i) keep[i] = static_cast<float>(std::pow(0.001, static_cast<double>(kLengths[i]) / kRate / kSeconds));
        return keep;
    }();
};

// Adds a side's echo of what was played, dulled by the plaster.
void addFirst(const Samples& played, double seconds, float level, Samples& echoes) {
    LowPass plaster(6000);
    for (size_t i = 0, late = samplesIn(seconds); i + late < played.size(); ++i) echoes[i + late] += level * plaster.next(played[i]);
}

}  // namespace

Stereo echo(const Stereo& played) {
    const size_t late = samplesIn(0.012), size = played.left.size();
    Stereo echoes{Samples(size), Samples(size)};
    Hall hall;
    for (size_t i = late; i < size; ++i) {
        float left = played.left[i - late], right = played.right[i - late];
        hall.next(left, right);
        echoes.left[i] = 0.35f * left;
        echoes.right[i] = 0.35f * right;
    }
    for (const FirstEcho& first : kFirst) {
        addFirst(played.left, first.left, first.level, echoes.left);
        addFirst(played.right, first.right, first.level, echoes.right);
    }
    return echoes;
}

}  // namespace packer::sound
