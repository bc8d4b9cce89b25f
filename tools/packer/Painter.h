#pragma once

#include <string>

#include "Blocks.h"
#include "Canvas.h"

// Draws the layers of a frame: each line is a layer, from back to front. content/README.md tells the language.
namespace packer {

// A higher one draws everything anew: raise it when the same source comes out different.
constexpr int kPainterVersion = 9;

class Painter {
public:
    Painter(const Blocks& blocks, const Pack& pack) : _blocks(blocks), _pack(pack) {}

    // The lines below `frame`, on a canvas of that size; with room, on one three times as large, in its middle.
    Canvas draw(const Line& frame, int width, int height, bool withRoom = false) const;

    // A plain picture for a frame that nobody has drawn yet.
    Canvas drawStandIn(const Line& frame, const std::string& name, int width, int height) const;

private:
    // The lines below the call of a block, which the block draws where it says "inside".
    struct Inside {
        std::vector<Line> lines;
        Names names;
        std::shared_ptr<const Inside> outer;
    };
    // Where lines are drawn: the names that they may use (w and h among them) and how their points lie on the canvas.
    struct Place {
        Names names;
        cairo_matrix_t matrix;
        double w = 0, h = 0;
        std::shared_ptr<const Inside> inside;
    };
    // The part of its place that a layer takes up.
    struct Area {
        double x = 0, y = 0, w = 0, h = 0;
    };
    using Layer = void (Painter::*)(const Line&, const Place&, Canvas&) const;
    struct Kind {
        Layer paint;
        enum { Corner, Centre, Whole } placed;  // numbers behind the word: x y w h from the corner, x y size around the centre, none
        size_t words;                           // that stand before the numbers
        bool staysInside;                       // draws nothing out of its place
    };
    static const std::map<std::string, Kind>& _kinds();

    void _drawLines(const std::vector<Line>& lines, const Place& place, Canvas& canvas) const;
    void _drawLine(Line line, const Place& place, Canvas& canvas) const;
    void _drawWithEffects(const Line& line, const Kind& kind, const Place& inner, const Place& outer, Canvas& canvas) const;
    int _reachOf(const Line& line, const Place& place, const Box& layer) const;
    std::pair<int, int> _wayToGround(const Line& line, const Place& place, const Box& layer) const;
    void _applyEffects(const Line& line, const Place& place, Canvas& layer) const;
    std::vector<double> _amounts(const Line& line, const std::string& option, size_t count, const Place& place) const;
    void _repeat(const Line& line, const Place& place, Canvas& canvas) const;
    void _drawInside(const Line& line, const Place& place, Canvas& canvas) const;

    Area _areaOf(const Line& line, const Kind& kind, const Place& place) const;
    Place _enter(const Line& line, const Area& area, const Place& place) const;
    Names _argumentsOf(const Line& line, const Block& block, const Place& place) const;

    void _paintBox(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintOval(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintStar(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintPath(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintText(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintLight(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintIcon(const Line& line, const Place& place, Canvas& canvas) const;
    void _placeIcon(const std::string& icon, const Line& line, const Place& place, Canvas& canvas) const;
    void _paintSvg(const Line& line, const Place& place, Canvas& canvas) const;
    void _paintGroup(const Line& line, const Place& place, Canvas& canvas) const;

    double _number(const Line& line, const std::string& option, double otherwise, const Place& place) const;
    std::vector<double> _numbers(const std::string& list, const Line& line, const Place& place) const;
    void _paintShape(const std::string& shape, const Line& line, const Place& place, Canvas& canvas, bool strokeBelow = false) const;
    void _paintDocument(const std::string& body, const Line& line, const Place& place, Canvas& canvas) const;

    const Blocks& _blocks;
    const Pack& _pack;
};

}  // namespace packer
