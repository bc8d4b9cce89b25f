/*
 * Changes finished pictures pixel by pixel, in cairo's form: alpha in the top byte and colours
 * already multiplied by it. Changes of colour go through changePixels, which undoes that
 * multiplication and leaves alpha alone. Edge, outline and the shadows take the cover of the
 * shape, reshape it, paint it in one colour and lay it over or under the picture. Whatever writes
 * to pixels directly marks the surface as dirty afterwards, since cairo may otherwise go on with
 * what it knew before.
 */
#include "Effects.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace packer {

namespace {

constexpr double kPi = 3.14159265358979;

// How far each pixel is covered, 0 to 1.
using Cover = std::vector<float>;

Cover coverOf(const Canvas& canvas) {
    Cover cover(static_cast<size_t>(canvas.width()) * canvas.height());
    for (int y = 0; y < canvas.height(); ++y) {
        const uint32_t* pixels = canvas.row(y);
        for (int x = 0; x < canvas.width(); ++x) cover[static_cast<size_t>(y) * canvas.width() + x] = (pixels[x] >> 24) / 255.f;
    }
    return cover;
}

Canvas paint(const Cover& cover, int width, int height, const Colour& colour) {
    Canvas canvas(width, height);
    for (int y = 0; y < height; ++y) {
        uint32_t* pixels = canvas.row(y);
        for (int x = 0; x < width; ++x) {
            const double alpha = cover[static_cast<size_t>(y) * width + x] * colour.alpha * 255;
            // Colours are multiplied by alpha here, as cairo expects them: half cover of an opaque
            // colour gives 127.5, so alpha becomes 128, and a red of 0.5 becomes 64.
            const auto channel = [alpha](double value) { return static_cast<uint32_t>(std::lround(alpha * value)); };
            pixels[x] = channel(1) << 24 | channel(colour.red) << 16 | channel(colour.green) << 8 | channel(colour.blue);
        }
    }
    cairo_surface_mark_dirty(canvas.surface());
    return canvas;
}

// One pass of a moving average along a line of `count` values that lie `step` apart. Beyond its ends it goes on as it ends, so that
// figures that are cut by the frame keep their full strength there.
void average(float* values, int count, int step, int reach, std::vector<float>& line) {
    // The values are overwritten as the window moves on, so it reads from a copy.
    line.resize(count);
    for (int i = 0; i < count; ++i) line[i] = values[static_cast<size_t>(i) * step];
    const auto at = [&](int i) { return line[std::clamp(i, 0, count - 1)]; };
    float sum = 0;
    // The sum starts one value short of a full window, and each step adds the newest before it
    // divides and drops the oldest after. With reach 1, the values 0 0 3 become 0 1 2, as the last
    // 3 counts again beyond the end.
    for (int i = -reach; i < reach; ++i) sum += at(i);
    for (int i = 0; i < count; ++i) {
        sum += at(i + reach);
        values[static_cast<size_t>(i) * step] = sum / static_cast<float>(2 * reach + 1);
        sum -= at(i - reach);
    }
}

// Three moving averages look like a Gauss curve.
void soften(Cover& cover, int width, int height, double radius) {
    // Radius 4 gives reach 2, which is windows of 5 and, after three passes, an effect up to 6
    // pixels away. A radius below 1 rounds to reach 0 and changes nothing.
    const int reach = static_cast<int>(std::lround(radius / 2));
    if (reach < 1) return;
    std::vector<float> line;
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < height; ++y) average(&cover[static_cast<size_t>(y) * width], width, 1, reach, line);
        for (int x = 0; x < width; ++x) average(&cover[x], height, width, reach, line);
    }
}

// Hands `change` the red, green and blue of each pixel as 0 to 1, without alpha. Clear pixels are
// skipped, as there is no colour to get back and the division would be by zero. Results are
// clamped before they are multiplied again, so no channel can exceed alpha or spill into the next
// byte: with alpha 128, a red of 64 arrives as 0.5, and a result of 1.5 is stored as 128.
template <typename Change>
void changePixels(Canvas& canvas, Change change) {
    for (int y = 0; y < canvas.height(); ++y) {
        uint32_t* pixels = canvas.row(y);
        for (int x = 0; x < canvas.width(); ++x) {
            const uint32_t alpha = pixels[x] >> 24;
            if (alpha == 0) continue;
            double channels[3];
            for (int i = 0; i < 3; ++i) channels[i] = (pixels[x] >> (16 - 8 * i) & 0xff) / double(alpha);
            change(channels);
            uint32_t pixel = alpha << 24;
            for (int i = 0; i < 3; ++i) {
                pixel |= static_cast<uint32_t>(std::lround(std::clamp(channels[i], 0., 1.) * alpha)) << (16 - 8 * i);
            }
            pixels[x] = pixel;
        }
    }
    cairo_surface_mark_dirty(canvas.surface());
}

}  // namespace

void blur(Canvas& canvas, double radius) {
    const int width = canvas.width(), height = canvas.height();
    Cover channel(static_cast<size_t>(width) * height);
    // Alpha and the three colours are softened as separate planes. As the colours are multiplied
    // by alpha, clear pixels add no dark rim. An average stays within 0 to 255, so the value fits
    // its byte.
    for (int shift = 0; shift < 32; shift += 8) {
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) channel[static_cast<size_t>(y) * width + x] = canvas.row(y)[x] >> shift & 0xff;
        }
        soften(channel, width, height, radius);
        for (int y = 0; y < height; ++y) {
            uint32_t* pixels = canvas.row(y);
            for (int x = 0; x < width; ++x) {
                const auto value = static_cast<uint32_t>(std::lround(channel[static_cast<size_t>(y) * width + x]));
                pixels[x] = (pixels[x] & ~(0xffu << shift)) | value << shift;
            }
        }
    }
    cairo_surface_mark_dirty(canvas.surface());
}

void lengthen(Canvas& canvas, double by) {
    constexpr int kSoftRows = 3;  // where the shape is cut off
    const Box shape = canvas.bounds();
    // The last rows of a shape are often half clear, so a row above them is repeated and they are
    // overwritten. A shape in rows 10 to 29 has `last` 26; with `by` 10, rows 27 to 35 become
    // copies of row 26, cut at the end of the canvas.
    const int last = shape.y + shape.height - 1 - kSoftRows, end = std::min(canvas.height(), last + static_cast<int>(std::lround(by)));
    for (int y = last + 1; by > 0 && y < end; ++y) std::copy_n(canvas.row(last), canvas.width(), canvas.row(y));
    cairo_surface_mark_dirty(canvas.surface());
}

void shiftColours(Canvas& canvas, double hue, double saturation, double brightness) {
    const double cosine = std::cos(hue * kPi / 180), sine = std::sin(hue * kPi / 180);
    changePixels(canvas, [=](double* colour) {
        // The three weights add up to 1, so a grey has offsets of zero below and keeps its hue
        // whatever the angle.
        const double light = 0.213 * colour[0] + 0.715 * colour[1] + 0.072 * colour[2];
        const double red = colour[0] - light, blue = colour[2] - light;  // turned around the grey axis
        const double turnedRed = cosine * red - sine * (0.072 * red + 0.928 * blue) * 0.9;
        const double turnedBlue = cosine * blue + sine * (0.787 * red + 0.213 * blue) * 0.9;
        // Green is chosen so that the weighted offsets cancel out, which keeps the light whatever
        // the turn and saturation. For pure red at hue 0, the offsets 0.787 and -0.213 give -0.213
        // for green, just what it was.
        const double green = -(0.213 * turnedRed + 0.072 * turnedBlue) / 0.715;
        colour[0] = (light + saturation * turnedRed) * brightness;
        colour[1] = (light + saturation * green) * brightness;
        colour[2] = (light + saturation * turnedBlue) * brightness;
    });
}

void dye(Canvas& canvas, const Colour& colour) {
    changePixels(canvas, [&colour](double* channels) {
        const double light = 0.213 * channels[0] + 0.715 * channels[1] + 0.072 * channels[2];
        const double wanted[] = {colour.red, colour.green, colour.blue};
        for (int i = 0; i < 3; ++i) {
            // Dark pixels run from black to the colour, light ones from the colour to white. For a
            // wanted 0.6, light 0.25 gives 0.3, light 0.5 gives 0.6 and light 0.75 gives 0.8.
            const double dyed = light < .5 ? wanted[i] * 2 * light : wanted[i] + (1 - wanted[i]) * (2 * light - 1);
            channels[i] += (dyed - channels[i]) * colour.alpha;
        }
    });
}

void tint(Canvas& canvas, const Colour& colour) {
    changePixels(canvas, [&colour](double* channels) {
        channels[0] += (colour.red - channels[0]) * colour.alpha;
        channels[1] += (colour.green - channels[1]) * colour.alpha;
        channels[2] += (colour.blue - channels[2]) * colour.alpha;
    });
}

void edge(Canvas& canvas, double dx, double dy, double radius, const Colour& colour) {
    const int width = canvas.width(), height = canvas.height();
    Cover soft = coverOf(canvas);
    soften(soft, width, height, radius);
    Cover lit(soft.size());
    const int x0 = static_cast<int>(std::lround(dx)), y0 = static_cast<int>(std::lround(dy));
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Each pixel looks back against the shift: with dx 3 it takes the cover 3 to its left,
            // which is thin at a left edge, so that edge is lit. Beyond the frame the outermost
            // pixel counts, so a shape that the frame cuts gets no edge there.
            const int fromX = std::clamp(x - x0, 0, width - 1), fromY = std::clamp(y - y0, 0, height - 1);
            lit[static_cast<size_t>(y) * width + x] = 1 - soft[static_cast<size_t>(fromY) * width + fromX];
        }
    }
    // ATOP paints only where the shape is and leaves its alpha as it was.
    canvas.draw(paint(lit, width, height, colour), 0, 0, 1, CAIRO_OPERATOR_ATOP);
}

// A round brush goes along the edge. In each pixel there it reaches as much further as the pixel is covered, so the line is as smooth as
// the edge.
void outline(Canvas& canvas, double lineWidth, const Colour& colour) {
    const int width = canvas.width(), height = canvas.height(), reach = static_cast<int>(std::ceil(lineWidth));
    const Cover cover = coverOf(canvas);
    const auto at = [width](int x, int y) { return static_cast<size_t>(y) * width + x; };
    // Places outside the frame do not count as clear, so no line is drawn where the frame cuts the
    // shape.
    const auto isClear = [&](int x, int y) { return x >= 0 && y >= 0 && x < width && y < height && cover[at(x, y)] < 0.02f; };
    Cover line(cover.size());
    const auto dab = [&](int middleX, int middleY) {
        for (int y = std::max(0, middleY - reach); y <= std::min(height - 1, middleY + reach); ++y) {
            for (int x = std::max(0, middleX - reach); x <= std::min(width - 1, middleX + reach); ++x) {
                const int away = (x - middleX) * (x - middleX) + (y - middleY) * (y - middleY);
                // With a width of 2, a fully covered pixel gives 3 - 2.24 = 0.76 to one that lies
                // 2 across and 1 down, and a half covered one gives 0.26.
                const double inside = lineWidth + cover[at(middleX, middleY)] - std::sqrt(away);
                // The strongest dab wins. Added up, overlapping dabs would harden the smooth rim.
                line[at(x, y)] = std::max(line[at(x, y)], static_cast<float>(std::clamp(inside, 0., 1.)));
            }
        }
    };
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (isClear(x, y)) continue;
            // The line also fills the ground below the shape, so nothing shines through between it
            // and half covered pixels.
            line[at(x, y)] = 1;
            if (isClear(x - 1, y) || isClear(x + 1, y) || isClear(x, y - 1) || isClear(x, y + 1)) dab(x, y);
        }
    }
    canvas.draw(paint(line, width, height, colour), 0, 0, 1, CAIRO_OPERATOR_DEST_OVER);
}

void shadow(Canvas& canvas, double dx, double dy, double radius, const Colour& colour) {
    Cover soft = coverOf(canvas);
    soften(soft, canvas.width(), canvas.height(), radius);
    const Canvas shape = paint(soft, canvas.width(), canvas.height(), colour);
    // DEST_OVER lays the shadow below what is there, so it shows only where the picture is not
    // opaque.
    canvas.draw(shape, static_cast<int>(std::lround(dx)), static_cast<int>(std::lround(dy)), 1, CAIRO_OPERATOR_DEST_OVER);
}

void cast(Canvas& canvas, double lean, double height, double radius, const Colour& colour) {
    const Box standing = canvas.bounds();
    const double foot = standing.y + standing.height;
    const Canvas shape = paint(coverOf(canvas), canvas.width(), canvas.height(), colour);
    Canvas ground(canvas.width(), canvas.height());
    {
        // A point that stands `up` above the foot lies lean * up to the right of it, and height * up behind it.
        cairo_matrix_t flat;
        // The foot stays in place. With foot 100, lean 0.5 and height 0.3, a point at row 60
        // stands 40 up and lands 20 to the right, in row 88.
        cairo_matrix_init(&flat, 1, 0, -lean, height, lean * foot, foot * (1 - height));
        // The pen lives only in this block, so it is gone before blur works on the pixels.
        Pen pen(ground);
        cairo_set_matrix(pen, &flat);
        cairo_set_source_surface(pen, shape.surface(), 0, 0);
        cairo_paint(pen);
    }
    blur(ground, radius);
    canvas.draw(ground, 0, 0, 1, CAIRO_OPERATOR_DEST_OVER);
}

}  // namespace packer
