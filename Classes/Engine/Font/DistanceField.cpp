/*
 * Turns a bitmap of grey coverage into a signed distance field, one byte a pixel. It estimates
 * where the edge runs within partly covered pixels, then sweeps over the image, passing each pixel
 * the nearest edge its neighbours know. This is done once for the shape and once for its inverse,
 * and the two results are subtracted. The passes share the member buffers, so one object can't
 * render two bitmaps at the same time.
 */
#include "Font/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace vorlane {

namespace {

constexpr double kFar = 1000000;
constexpr double kRoot2 = 1.4142136;
// Each accepted change must gain more than this, so rounding can't keep the sweeps going forever.
constexpr double kLeastGain = 0.001;

// How far the edge lies from the middle of a pixel that it covers in part, across the given direction.
double edgeDistance(double gx, double gy, double coverage) {
    // The result is positive while the middle is uncovered. For an edge along an axis, a coverage
    // of 0.25 gives 0.25 and 0.75 gives -0.25.
    if (gx == 0 || gy == 0) return 0.5 - coverage;
    const double length = std::sqrt(gx * gx + gy * gy);
    gx = std::abs(gx / length);
    gy = std::abs(gy / length);
    // By symmetry the signs and the order of the two parts don't matter, so one octant serves all
    // directions.
    if (gx < gy) std::swap(gx, gy);
    // This is the coverage at which the edge stops cutting off a mere triangle. On a diagonal it
    // is 0.5; a coverage of 0.125 then gives 0.707 - 0.354 = 0.354.
    const double corner = 0.5 * gy / gx;
    if (coverage < corner) return 0.5 * (gx + gy) - std::sqrt(2 * gx * gy * coverage);
    if (coverage < 1 - corner) return (0.5 - coverage) * gx;
    return -0.5 * (gx + gy) + std::sqrt(2 * gx * gy * (1 - coverage));
}

}  // namespace

const std::vector<unsigned char>& DistanceField::render(const unsigned char* bitmap, int width, int height, int rowLength, int spread) {
    // The margin leaves room for distances outside the shape: 20 by 30 pixels with a spread of 4
    // become 28 by 38.
    _width = width + 2 * spread;
    _height = height + 2 * spread;
    const auto count = static_cast<std::size_t>(_width) * static_cast<std::size_t>(_height);
    _coverage.assign(count, 0);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) _coverage[static_cast<std::size_t>((y + spread) * _width + x + spread)] = bitmap[y * rowLength + x] / 255.0;
    }
    _computeGradient();
    _computeDistances(_outside);
    // Inverted in place, the same steps now measure from inside the shape to its outside.
    for (double& coverage : _coverage) coverage = 1 - coverage;
    _computeGradient();
    _computeDistances(_inside);

    _result.resize(count);
    for (std::size_t i = 0; i < count; ++i) {
        // Edge pixels can have negative distances, which the other pass holds as positive ones.
        // Cutting both at 0 avoids counting them twice: a coverage of 0.75 on a straight edge
        // gives 0 - 0.25.
        const auto distance = static_cast<float>(std::max(_outside[i], 0.0) - std::max(_inside[i], 0.0));
        // The edge is 128 and a pixel of distance is 16 steps: 2 pixels outside gives 96, 2 inside
        // 160, and 8 or more outside 0.
        _result[i] = static_cast<unsigned char>(std::clamp(128 - 16 * distance, 0.0f, 255.0f));
    }
    // The caller gets a reference to the member, which the next render overwrites.
    return _result;
}

void DistanceField::_computeGradient() {
    _gradientX.assign(_coverage.size(), 0);
    _gradientY.assign(_coverage.size(), 0);
    // The outermost pixels lack neighbours and keep a gradient of 0, for which edgeDistance falls
    // back to 0.5 - coverage.
    for (int y = 1; y < _height - 1; ++y) {
        for (int x = 1; x < _width - 1; ++x) {
            const int i = y * _width + x;
            const double* a = &_coverage[static_cast<std::size_t>(i)];
            if (*a <= 0 || *a >= 1) continue;
            const double gx = -a[-_width - 1] - kRoot2 * a[-1] - a[_width - 1] + a[-_width + 1] + kRoot2 * a[1] + a[_width + 1];
            const double gy = -a[-_width - 1] - kRoot2 * a[-_width] - a[-_width + 1] + a[_width - 1] + kRoot2 * a[_width] + a[_width + 1];
            const double length = std::sqrt(gx * gx + gy * gy);
            if (length <= 0) continue;
            _gradientX[static_cast<std::size_t>(i)] = gx / length;
            _gradientY[static_cast<std::size_t>(i)] = gy / length;
        }
    }
}

void DistanceField::_computeDistances(std::vector<double>& distances) {
    distances.resize(_coverage.size());
    _offsets.assign(_coverage.size(), {0, 0});
    for (std::size_t i = 0; i < _coverage.size(); ++i) {
        const double coverage = _coverage[i];
        // An offset of (0, 0) makes each pixel its own edge at first; the empty ones are far until
        // a neighbour offers something better.
        distances[i] = coverage <= 0 ? kFar : coverage < 1 ? edgeDistance(_gradientX[i], _gradientY[i], coverage) : 0;
    }
    bool changed = true;
    while (changed) {
        const bool down = _sweep(distances, 0, _height - 1, 1);
        const bool up = _sweep(distances, _height - 1, 0, -1);
        changed = down || up;
    }
}

// Carries distances row by row in one direction, and to and fro within each row.
bool DistanceField::_sweep(std::vector<double>& distances, int firstRow, int lastRow, int step) {
    bool changed = false;
    for (int y = firstRow; y != lastRow + step; y += step) {
        const bool hasRowBehind = y != firstRow;
        for (int x = 0; x < _width; ++x) {
            const int i = y * _width + x;
            // Such a pixel is already covered or on the edge, and no neighbour can improve it.
            if (distances[static_cast<std::size_t>(i)] <= 0) continue;
            if (x > 0) changed |= _tryNeighbour(distances, i, 1, 0);
            if (!hasRowBehind) continue;
            if (x > 0) changed |= _tryNeighbour(distances, i, 1, step);
            // The row behind was finished earlier in this sweep, so a distance can cross the whole
            // image in one go.
            changed |= _tryNeighbour(distances, i, 0, step);
            if (x < _width - 1) changed |= _tryNeighbour(distances, i, -1, step);
        }
        for (int x = _width - 2; x >= 0; --x) {
            const int i = y * _width + x;
            if (distances[static_cast<std::size_t>(i)] > 0) changed |= _tryNeighbour(distances, i, -1, 0);
        }
    }
    return changed;
}

// Whether the edge that the pixel at (-dx, -dy) knows of is nearer than the one known here.
bool DistanceField::_tryNeighbour(std::vector<double>& distances, int pixel, int dx, int dy) {
    const int neighbour = pixel - dx - dy * _width;
    const Offset offset = _offsets[static_cast<std::size_t>(neighbour)];
    // Offsets lead from the edge pixel to this one. If the left neighbour has (2, 0), this pixel
    // would have (3, 0).
    const int x = offset.x + dx, y = offset.y + dy;
    double& known = distances[static_cast<std::size_t>(pixel)];
    const double most = known + 1;  // an edge lies less than a pixel from the middle of its pixel
    // This spares the costlier estimate: with 3 known, an offset of (3, 3) is out because 18
    // exceeds 16.
    if (static_cast<double>(x * x + y * y) > most * most) return false;
    const double distance = _distanceFrom(neighbour, offset, x, y);
    if (distance >= known - kLeastGain) return false;
    known = distance;
    _offsets[static_cast<std::size_t>(pixel)] = {static_cast<short>(x), static_cast<short>(y)};
    return true;
}

double DistanceField::_distanceFrom(int pixel, Offset offset, int dx, int dy) const {
    const auto edge = static_cast<std::size_t>(pixel - offset.x - offset.y * _width);
    const double coverage = std::clamp(_coverage[edge], 0.0, 1.0);
    // The neighbour has not yet heard of an edge, so it has nothing to offer.
    if (coverage == 0) return kFar;
    const double length = std::sqrt(static_cast<double>(dx * dx + dy * dy));
    // A length of 0 means the neighbour's edge is this very pixel, so its gradient is used.
    // Otherwise the direction to the edge pixel stands in for it: 3 pixels away along a row, a
    // coverage of 0.25 gives 3.25 and full coverage 2.5.
    return length + (length == 0 ? edgeDistance(_gradientX[edge], _gradientY[edge], coverage) : edgeDistance(dx, dy, coverage));
}

}  // namespace vorlane
