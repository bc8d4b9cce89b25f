/*
 * Rates how loud a stereo sound is. Both entry points weight the samples by ear, gather their
 * power in overlapping windows and turn one figure drawn from these into decibels. Music takes the
 * mean of the windows that are loud enough, so that pauses do not pull it down; an effect takes
 * its strongest window, so that a short hit counts in full.
 */
#include "sound/Loudness.h"

#include <algorithm>

namespace packer::sound {

namespace {

// The ear's weighting: high tones count more, the lowest not at all (ITU-R BS.1770, given for 48 kHz and close enough here).
class Ear {
public:
    float next(float sample) { return static_cast<float>(_second.next(_first.next(sample))); }

private:
    struct Filter {
        double b0, b1, b2, a1, a2;
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        double next(double x) {
            const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1, x1 = x, y2 = y1, y1 = y;
            return y;
        }
    };
    Filter _first{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};
    Filter _second{1, -2, 1, -1.99004745483398, 0.99007225036621};
};

// The power of each window, a quarter of a window apart.
std::vector<double> powers(const Stereo& sound, double seconds) {
    const size_t hop = samplesIn(seconds / 4);
    std::vector<double> hops(sound.left.size() / hop + 4);
    for (const Samples* side : {&sound.left, &sound.right}) {
        Ear ear;
        for (size_t i = 0; i < side->size(); ++i) {
            const double heard = ear.next((*side)[i]);
            // Dividing by four hops makes the sum of four neighbours the mean over a window. The
            // two sides are added, not averaged.
            hops[i / hop] += heard * heard / static_cast<double>(4 * hop);
        }
    }
    std::vector<double> windows;
    // There are at least four hops, so even an empty sound yields a window for max_element.
    for (size_t i = 0; i + 3 < hops.size(); ++i) windows.push_back(hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]);
    return windows;
}

// Silence gives about -120.7 instead of minus infinity.
double decibels(double power) { return 10 * std::log10(power + 1e-12) - 0.691; }

double meanAbove(const std::vector<double>& windows, double loudness) {
    double sum = 0;
    int count = 0;
    for (const double power : windows) {
        if (decibels(power) < loudness) continue;
        sum += power;
        ++count;
    }
    return count > 0 ? sum / count : 0;
}

}  // namespace

double loudnessOfMusic(const Stereo& sound) {
    const std::vector<double> windows = powers(sound, 0.4);
    // The inner mean skips windows below -70, the outer one those more than 10 below that mean.
    return decibels(meanAbove(windows, decibels(meanAbove(windows, -70)) - 10));
}

double loudnessOfEffect(const Stereo& sound) {
    const std::vector<double> windows = powers(sound, 0.2);
    return decibels(*std::max_element(windows.begin(), windows.end()));
}

}  // namespace packer::sound
