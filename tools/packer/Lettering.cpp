/*
 * Sets a line of text in a font and gives its outlines as one SVG path, bent, slanted and centred.
 * shapeLetters() first places the glyphs on a straight line, where Tracer turns each curve into a
 * row of close points; only then, with the full width known, does it move every point. The bending
 * needs that width, so it cannot happen while tracing.
 */
#include "Lettering.h"

#include "Face.h"

#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <vector>

namespace packer {

namespace {

struct Point {
    double x = 0, y = 0;
};

std::vector<FT_ULong> decode(const std::string& utf8) {
    std::vector<FT_ULong> letters;
    for (const unsigned char byte : utf8) {
        // The first byte keeps the bits behind its length mark, and each later byte adds six. E2
        // 82 AC gives 2, then 82, then 20AC. The text must start with a first byte, as a later one
        // is added to the letter before it.
        if ((byte & 0xc0) == 0x80) letters.back() = letters.back() << 6 | (byte & 0x3f);
        else letters.push_back(byte < 0x80 ? byte : byte & (byte < 0xe0 ? 0x1f : byte < 0xf0 ? 0x0f : 0x07));
    }
    return letters;
}

// Collects outlines as closed rows of close points, which can be bent without corners.
class Tracer {
public:
    std::vector<std::vector<Point>> shapes;

    void trace(FT_Outline& outline, double scale, double x) {
        _scale = scale;
        _x = x;
        FT_Outline_Funcs steps = {};
        // FreeType takes plain functions, which cannot capture anything, so the tracer travels as
        // the last argument. Returning 0 lets the decomposing go on.
        steps.move_to = [](const FT_Vector* to, void* self) { return static_cast<Tracer*>(self)->_begin(*to); };
        steps.line_to = [](const FT_Vector* to, void* self) { return static_cast<Tracer*>(self)->_curve(*to, *to, *to, 1); };
        steps.conic_to = [](const FT_Vector* by, const FT_Vector* to, void* self) { return static_cast<Tracer*>(self)->_curve(*by, *by, *to, 2); };
        steps.cubic_to = [](const FT_Vector* by, const FT_Vector* by2, const FT_Vector* to, void* self) {
            return static_cast<Tracer*>(self)->_curve(*by, *by2, *to, 3);
        };
        FT_Outline_Decompose(&outline, &steps, this);
    }

private:
    // Fonts count y upwards and SVG counts it downwards, hence the minus.
    Point _place(const FT_Vector& point) const { return {_x + point.x * _scale, -point.y * _scale}; }

    int _begin(const FT_Vector& to) {
        shapes.push_back({_place(to)});
        return 0;
    }

    // Straight lines are divided as well, or they would stay straight when the line of text is
    // bent. Lines and conic curves repeat a point for the arguments they don't need.
    int _curve(const FT_Vector& by, const FT_Vector& by2, const FT_Vector& to, int degree) {
        const Point from = shapes.back().back(), a = _place(by), b = _place(by2), end = _place(to);
        const double length = std::hypot(end.x - from.x, end.y - from.y);
        // About one point for every two units between the ends: 40 units give 20 steps. Short
        // pieces still get 6, since a curve can bulge far between close ends, and long ones stop
        // at 60.
        const int steps = std::clamp(static_cast<int>(length / 2), 6, 60);
        for (int i = 1; i <= steps; ++i) {
            const double t = double(i) / steps, u = 1 - t;
            const auto mix = [=](double p, double q, double r, double s) {
                if (degree == 1) return u * p + t * s;
                if (degree == 2) return u * u * p + 2 * u * t * q + t * t * s;
                return u * u * u * p + 3 * u * u * t * q + 3 * u * t * t * r + t * t * t * s;
            };
            shapes.back().push_back({mix(from.x, a.x, b.x, end.x), mix(from.y, a.y, b.y, end.y)});
        }
        return 0;
    }

    double _scale = 1, _x = 0;
};

}  // namespace

LetterShapes shapeLetters(const std::string& text, const Lettering& look) {
    const Face face(look.font.load());
    const double scale = look.size / face->units_per_EM;
    Tracer tracer;
    double x = 0;
    FT_UInt last = 0;
    for (const FT_ULong letter : decode(text)) {
        const FT_UInt glyph = FT_Get_Char_Index(face, letter);
        FT_Vector kerning = {};
        if (last) FT_Get_Kerning(face, last, glyph, FT_KERNING_UNSCALED, &kerning);
        // Nothing goes before the first letter, so the spacing lies between letters only. Glyph 0,
        // the missing one, counts as no letter before.
        if (last) x += kerning.x * scale + look.spacing;
        const FT_GlyphSlot shape = face.load(glyph);
        tracer.trace(shape->outline, scale, x);
        x += shape->metrics.horiAdvance * scale;
        last = glyph;
    }

    const double capital = face.capitalHeight() * scale;
    LetterShapes letters;
    // The width of the straight line, before arch, growth and slant.
    letters.width = x;
    for (const std::vector<Point>& shape : tracer.shapes) {
        for (size_t i = 0; i < shape.size(); ++i) {
            const double side = x > 0 ? 2 * shape[i].x / x - 1 : 0;  // -1 at the left end, 1 at the right
            const double height = shape[i].y + capital / 2;          // from the middle of the capitals, down
            // In the middle, side is 0 and the full arch lifts the point; at both ends it is 1 or
            // -1, and only the growth works. With capitals of 70, an arch of 10 and a growth of
            // .2, the top of a capital at -35 goes to -45 in the middle and to -42 at the ends.
            const double y = height * (1 + look.grow * side * side) - look.arch * (1 - side * side);
            // Height is negative above the middle, so subtracting moves the tops to the right and
            // the feet to the left.
            const double px = shape[i].x - x / 2 - look.slant * height;
            letters.path += (i == 0 ? "M" : "L") + std::to_string(px) + " " + std::to_string(y);
        }
        letters.path += "Z";
    }
    return letters;
}

}  // namespace packer
