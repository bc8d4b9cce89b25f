/*
 * Packs pictures onto one texture and records where they went. layOut picks the part of each
 * picture to keep, adds room for a doubled edge and hands the sizes to findSmallest, which runs
 * arrange once for each trial width; arrange feeds a fresh Skyline, longest frames first. Only the
 * cheapest layout is drawn. The lists of frames, parts, sizes and spots share one index, so
 * arrange sorts a list of indices and leaves the lists themselves in order.
 */
#include "Atlas.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <stdexcept>
#include <utility>

namespace packer {

namespace {

constexpr int kLargestSide = 8192;
constexpr int kSharpSide = 2048;  // what is larger reaches small graphics chips halved, and its frames mix with their neighbours

struct Size {
    int width = 0, height = 0;
};

struct Spot {
    int x = 0, y = 0;
    bool turned = false;
};

// The upper edge of what is filled so far, as steps from left to right; new frames go where they come to lie highest.
class Skyline {
public:
    // The steps go up in x, the first at 0, and each reaches to the next one's x or to the right
    // border; _lowest and _fill count on that.
    explicit Skyline(int width) : _width(width), _steps{{0, 0}} {}

    Spot place(const Size& size, bool mayTurn) {
        Spot best = _lowest(size);
        // The lower edges decide: on an empty line a frame 4 wide and 10 high ends at 10, turned
        // at 4, so it is turned. On a tie it stays upright.
        if (mayTurn) {
            const Spot turned = _lowest({size.height, size.width});
            if (turned.y + size.width < best.y + size.height) best = {turned.x, turned.y, true};
        }
        _fill(best.x, best.turned ? size.height : size.width, best.y + (best.turned ? size.width : size.height));
        return best;
    }

    int height() const {
        int height = 0;
        for (const Step& step : _steps) height = std::max(height, step.y);
        return height;
    }

private:
    struct Step {
        int x, y;
    };

    Spot _lowest(const Size& size) const {
        // A frame wider than the sheet keeps this huge y; the height then passes kLargestSide and
        // findSmallest drops the width. Half the maximum leaves room to add the frame's height
        // without overflow.
        Spot best = {0, std::numeric_limits<int>::max() / 2, false};
        for (const Step& step : _steps) {
            if (step.x + size.width > _width) break;
            int y = 0;
            for (size_t i = 0; i < _steps.size(); ++i) {
                const int end = i + 1 < _steps.size() ? _steps[i + 1].x : _width;
                if (end > step.x && _steps[i].x < step.x + size.width) y = std::max(y, _steps[i].y);
            }
            if (y < best.y) best = {step.x, y, false};
        }
        return best;
    }

    void _fill(int x, int width, int y) {
        int behind = 0;  // height of the old line where the new step ends
        std::vector<Step> steps;
        for (const Step& step : _steps) {
            // A step that starts just where the new one ends gives its height here and is left out
            // by the > below, so no x comes twice. Filling x 6 to 11 down to y 7 turns {0, 10},
            // {6, 4} into {0, 10}, {6, 7}, {11, 4}.
            if (step.x <= x + width) behind = step.y;
            if (step.x < x) steps.push_back(step);
        }
        steps.push_back({x, y});
        if (x + width < _width) steps.push_back({x + width, behind});
        for (const Step& step : _steps) {
            if (step.x > x + width) steps.push_back(step);
        }
        _steps = steps;
    }

    int _width;
    std::vector<Step> _steps;
};

// The part that can be seen, with a clear pixel around it where the frame has one, and its outermost pixels doubled: neighbours
// never shine through when the frame is scaled.
Canvas withDoubledEdge(const Canvas& picture, const Box& part) {
    Canvas framed = picture.cut(part.grown(1));
    const auto copyRow = [&](int from, int to) { std::copy_n(framed.row(from), framed.width(), framed.row(to)); };
    copyRow(1, 0);
    copyRow(framed.height() - 2, framed.height() - 1);
    for (int y = 0; y < framed.height(); ++y) {
        uint32_t* pixels = framed.row(y);
        pixels[0] = pixels[1];
        pixels[framed.width() - 1] = pixels[framed.width() - 2];
    }
    return framed;
}

Canvas turnedRight(const Canvas& picture) {
    Canvas turned(picture.height(), picture.width());
    for (int y = 0; y < picture.height(); ++y) {
        const uint32_t* pixels = picture.row(y);
        // Rows become columns from the right: in a picture 3 wide and 2 high, the top left pixel
        // goes to column 1 of row 0.
        for (int x = 0; x < picture.width(); ++x) turned.row(x)[picture.height() - 1 - y] = pixels[x];
    }
    cairo_surface_mark_dirty(turned.surface());
    return turned;
}

std::vector<Spot> arrange(const std::vector<Size>& sizes, const std::vector<AtlasFrame>& frames, int width, int& height) {
    std::vector<size_t> order(sizes.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&sizes](size_t a, size_t b) { return std::max(sizes[a].width, sizes[a].height) > std::max(sizes[b].width, sizes[b].height); });
    Skyline skyline(width);
    std::vector<Spot> spots(sizes.size());
    for (const size_t i : order) spots[i] = skyline.place(sizes[i], !frames[i].whole);
    height = skyline.height();
    return spots;
}

struct Layout {
    int width = 0, height = 0;
    std::vector<Spot> spots;
};

// Tries a few widths around a square; the smallest texture wins, of those that every chip takes if there are any.
Layout findSmallest(const std::vector<Size>& sizes, const std::vector<AtlasFrame>& frames) {
    double area = 0;
    int widest = 1;
    for (const Size& size : sizes) {
        area += double(size.width) * size.height;
        widest = std::max(widest, size.width);
    }
    Layout layout;
    std::pair<bool, double> best;
    for (const double shape : {.7, .8, .9, 1., 1.1, 1.25, 1.4, 1.6}) {
        // Frames that cover 10000 pixels are tried on widths from about 70 to 160, but on none
        // narrower than the widest frame, unless that passes kLargestSide.
        const int tried = std::min(kLargestSide, std::max(widest, static_cast<int>(std::ceil(std::sqrt(area) * shape))));
        int needed = 0;
        std::vector<Spot> found = arrange(sizes, frames, tried, needed);
        // Pairs compare their first half first, and false is less than true: 1000 x 2048 wins over
        // 2049 x 100, though it has more pixels.
        const std::pair<bool, double> cost(std::max(tried, needed) > kSharpSide, double(tried) * needed);
        if (needed > kLargestSide || (layout.width && cost >= best)) continue;
        best = cost;
        layout = {tried, needed, std::move(found)};
    }
    return layout;
}

}  // namespace

Atlas layOut(const std::vector<AtlasFrame>& frames) {
    std::vector<Box> parts;
    std::vector<Size> sizes;
    for (const AtlasFrame& frame : frames) {
        const Box seen = frame.picture.bounds();
        // A picture with nothing to see still gets one pixel, so that it has a place on the sheet
        // like the others.
        const Box part = frame.whole ? frame.picture.whole() : seen.empty() ? Box{0, 0, 1, 1} : seen.grown(1).within(frame.picture.whole());
        parts.push_back(part);
        sizes.push_back({part.width + 2, part.height + 2});
    }
    const auto [width, height, spots] = findSmallest(sizes, frames);
    if (!frames.empty() && spots.empty()) throw std::runtime_error("the frames are too large for one sheet");

    Atlas atlas{Canvas(width, height), {}};
    for (size_t i = 0; i < frames.size(); ++i) {
        const Canvas& picture = frames[i].picture;
        const Canvas framed = withDoubledEdge(picture, parts[i]);
        atlas.texture.draw(spots[i].turned ? turnedRight(framed) : framed, spots[i].x, spots[i].y, 1, CAIRO_OPERATOR_SOURCE);
        Placed placed;
        // One pixel further in than the spot, past the doubled edge.
        placed.frame = {spots[i].x + 1, spots[i].y + 1, parts[i].width, parts[i].height};
        placed.rotated = spots[i].turned;
        // In a picture 100 wide and 80 high, a part at 10, 10 that is 30 wide and 40 high has its
        // centre at 25, 30: the offset is -25, 10.
        placed.offsetX = parts[i].x + parts[i].width / 2. - picture.width() / 2.;
        placed.offsetY = picture.height() / 2. - parts[i].y - parts[i].height / 2.;
        placed.sourceWidth = picture.width();
        placed.sourceHeight = picture.height();
        atlas.frames.push_back(placed);
    }
    return atlas;
}

}  // namespace packer
