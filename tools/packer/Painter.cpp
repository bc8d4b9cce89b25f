/*
 * Draws the layers of a picture, given as nested lines of words and options, onto a cairo canvas.
 * `draw` makes the canvas and the outermost Place; `_drawLine` then fills in a line's names, finds
 * its block or kind, works out its area, enters it and paints. Groups, blocks, `repeat` and
 * `inside` lead back to `_drawLines`, so the recursion follows the nesting. Layers with effects or
 * blends are drawn on a canvas of their own first and then put into the outer one. Shapes and text
 * become small SVG documents for librsvg, while light is painted with cairo itself. A Place
 * carries matrix, size and names; deeper levels change a copy, so nothing leaks to the layers
 * beside them.
 */
#include "Painter.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <regex>
#include <sstream>

#include "Effects.h"
#include "Icon.h"
#include "Lettering.h"

namespace packer {

namespace {

constexpr double kPi = 3.14159265358979;

std::string hex(const Colour& colour) {
    char text[8];
    const auto byte = [](double value) { return static_cast<int>(std::lround(value * 255)); };
    std::snprintf(text, sizeof text, "#%02x%02x%02x", byte(colour.red), byte(colour.green), byte(colour.blue));
    return text;
}

// A gradient fits the box of its shape, and isn't painted where that has no width or height, as below a level line. Then these
// attributes lay it on the line as thick as it is.
std::string boxOfFlatLine(const std::string& shape, double thickness) {
    // The shape comes without its end, so the id can still be added as one more attribute before
    // it is closed.
    const std::string document = "<svg xmlns=\"http://www.w3.org/2000/svg\">" + shape + " id=\"line\"/></svg>";
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(document.data()), document.size(), nullptr);
    if (!handle) return "";
    const RsvgRectangle viewport = {0, 0, 1, 1};
    RsvgRectangle painted, box;
    const bool measured = rsvg_handle_get_geometry_for_layer(handle, "#line", &viewport, &painted, &box, nullptr);
    g_object_unref(handle);
    // With both a width and a height the gradient's usual box works, and no attributes are needed.
    if (!measured || (box.width > 0 && box.height > 0)) return "";
    std::ostringstream attributes;
    // The gradient's unit square is stretched over the stroke. A level line from 0,5 to 10,5 that
    // is 2 thick gives translate(-1 4) scale(12 2), so the colours run from y 4 to y 6.
    attributes << " gradientUnits=\"userSpaceOnUse\" gradientTransform=\"translate(" << box.x - thickness / 2 << " " << box.y - thickness / 2
               << ") scale(" << box.width + thickness << " " << box.height + thickness << ")\"";
    return attributes.str();
}

// What an SVG shape is filled or stroked with; several colours become a gradient, added to `definitions`, which
// fits the shape unless `box` says another place.
std::string paintOf(const std::vector<Colour>& colours, const std::string& way, const std::string& property, std::string& definitions,
                    const std::string& box = "") {
    std::ostringstream paint;
    // A single colour needs no gradient, and returning here also keeps the division by size() - 1
    // below from being one by zero.
    if (colours.size() == 1) {
        paint << " " << property << "=\"" << hex(colours[0]) << "\" " << property << "-opacity=\"" << colours[0].alpha << "\"";
        return paint.str();
    }
    std::ostringstream gradient;
    const bool radial = way == "out";
    gradient << (radial ? "<radialGradient" : "<linearGradient") << " id=\"" << property << "\"" << box;
    if (radial) {
        gradient << " cx=\".5\" cy=\".5\" r=\".5\"";
    } else {
        // Degrees, with 0 pointing down and 90 to the right. A word that isn't a number gives 0
        // from atof, thus down.
        const double angle = way == "down" ? 0 : way == "across" ? 90 : std::atof(way.c_str());
        // Half the way from the middle to either end: 0 runs from .5,0 to .5,1 and 90 from 0,.5 to
        // 1,.5. A slanted way keeps the length 1, so 45 runs from about .15,.15 to .85,.85.
        const double x = std::sin(angle * kPi / 180) / 2, y = std::cos(angle * kPi / 180) / 2;
        gradient << " x1=\"" << .5 - x << "\" y1=\"" << .5 - y << "\" x2=\"" << .5 + x << "\" y2=\"" << .5 + y << "\"";
    }
    gradient << ">";
    for (size_t i = 0; i < colours.size(); ++i) {
        // Stops are spread evenly: three colours lie at 0, .5 and 1.
        gradient << "<stop offset=\"" << double(i) / (colours.size() - 1) << "\" stop-color=\"" << hex(colours[i]) << "\" stop-opacity=\""
                 << colours[i].alpha << "\"/>";
    }
    definitions += gradient.str() + (radial ? "</radialGradient>" : "</linearGradient>");
    // The property is also the gradient's id, so a document has room for one gradient to fill and
    // one to stroke.
    return " " + property + "=\"url(#" + property + ")\"";
}

// No blend at all means the plain "over". The code relies on `fault` not returning, since `found`
// can't be read when the name is unknown.
cairo_operator_t operatorOf(const std::string& blend, const Line& line) {
    static const std::map<std::string, cairo_operator_t> ways = {
        {"", CAIRO_OPERATOR_OVER},         {"inside", CAIRO_OPERATOR_ATOP},     {"below", CAIRO_OPERATOR_DEST_OVER},
        {"cut", CAIRO_OPERATOR_DEST_OUT},  {"keep", CAIRO_OPERATOR_DEST_IN},    {"multiply", CAIRO_OPERATOR_MULTIPLY},
        {"screen", CAIRO_OPERATOR_SCREEN}, {"overlay", CAIRO_OPERATOR_OVERLAY}, {"add", CAIRO_OPERATOR_ADD}};
    const auto found = ways.find(blend);
    if (found == ways.end()) line.fault("there is no blend=" + blend);
    return found->second;
}

// The default stands in only for a missing option; one that is there but empty comes back empty.
std::string optionOf(const Line& line, const std::string& name, const std::string& otherwise = "") {
    const auto found = line.options.find(name);
    return found == line.options.end() ? otherwise : found->second;
}

// Whether layers cut or fill only what lies beside them; a `repeat` is no layer, so what it repeats lies beside them, too.
bool hasBlend(const std::vector<Line>& lines) {
    return std::any_of(lines.begin(), lines.end(), [](const Line& line) {
        const bool isRepeat = !line.words.empty() && line.words[0] == "repeat";
        return line.has("blend") || (isRepeat && hasBlend(line.lines));
    });
}

// Whether a layer is drawn for itself first: for its own effects, or for those of layers in it on each other.
bool needsCanvas(const Line& line) {
    const bool hasEffect = std::any_of(line.options.begin(), line.options.end(), [](const auto& option) { return isEffect(option.first); });
    return hasEffect || hasBlend(line.lines);
}

// Puts a tree of lines back into one text, each line followed by the lines nested in it, so that
// `_paintSvg` can use them as markup.
std::string textOf(const std::vector<Line>& lines) {
    std::string text;
    for (const Line& line : lines) text += line.text + "\n" + textOf(line.lines);
    return text;
}

// The root of the area's growth, so turning or flipping doesn't change it. Uneven scales give a
// mean: 2 by 8 counts as 4.
double scaleOf(const cairo_matrix_t& matrix) { return std::sqrt(std::abs(matrix.xx * matrix.yy - matrix.xy * matrix.yx)); }

// The pixels that a place of that size covers.
Box boxAround(const cairo_matrix_t& matrix, double width, double height) {
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    // All four corners are needed, since a turned place can have any of them outermost. Bit 0 of
    // the count picks the right side, bit 1 the lower one.
    for (int corner = 0; corner < 4; ++corner) {
        double x = corner % 2 ? width : 0, y = corner / 2 ? height : 0;
        cairo_matrix_transform_point(&matrix, &x, &y);
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    }
    // Rounded outwards, so pixels that are only partly covered count: 1.2 to 3.4 becomes x 1 with
    // width 3.
    const int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(top));
    return {x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(bottom)) - y};
}

}  // namespace

// Each entry holds the painter, how the numbers of the line place the layer, how many words come
// before these numbers, and whether the painting stays inside its place. The last one must be
// false for a kind that can reach out, because `_drawWithEffects` otherwise gives it a canvas
// hardly larger than the place.
const std::map<std::string, Painter::Kind>& Painter::_kinds() {
    static const std::map<std::string, Kind> kinds = {
        {"box", {&Painter::_paintBox, Kind::Corner, 0, true}},      {"oval", {&Painter::_paintOval, Kind::Corner, 0, true}},
        {"group", {&Painter::_paintGroup, Kind::Corner, 0, false}}, {"star", {&Painter::_paintStar, Kind::Centre, 0, true}},
        {"light", {&Painter::_paintLight, Kind::Centre, 0, true}},  {"icon", {&Painter::_paintIcon, Kind::Centre, 1, true}},
        {"text", {&Painter::_paintText, Kind::Centre, 1, false}},   {"path", {&Painter::_paintPath, Kind::Whole, 1, false}},
        {"svg", {&Painter::_paintSvg, Kind::Whole, 0, true}}};
    return kinds;
}

// With room the canvas is three times as wide and high, and the frame lies in its middle, so
// layers may reach over the edges. For 100 by 50 the canvas has 300 by 150 and the origin is at
// 100,50; coordinates in the lines stay the same.
Canvas Painter::draw(const Line& frame, int width, int height, bool withRoom) const {
    Canvas canvas(withRoom ? 3 * width : width, withRoom ? 3 * height : height);
    Place place;
    place.w = width;
    place.h = height;
    place.names = {{"w", std::to_string(width)}, {"h", std::to_string(height)}};
    cairo_matrix_init_translate(&place.matrix, withRoom ? width : 0, withRoom ? height : 0);
    _drawLines(frame.lines, place, canvas);
    return canvas;
}

Canvas Painter::drawStandIn(const Line& frame, const std::string& name, int width, int height) const {
    const std::string text = "standin \"" + name + "\"";
    std::vector<Line> lines = readLines(*frame.file, text);
    // The line was made up here, so it takes the frame's number, and a fault in it points to the
    // frame.
    lines[0].number = frame.number;
    Line drawn = frame;
    // A block called standin gets the name as its first word; without such a block a plain box is
    // drawn, its corners an eighth of the shorter side.
    if (_blocks.find("standin")) drawn.lines = lines;
    else drawn.lines = readLines(*frame.file, "box fill=#8a93a0@60 border=2,#ffffff@60 r=min(w,h)/8");
    return draw(drawn, width, height);
}

// The order of the lines is the order of painting: later ones lie above earlier ones unless their
// blend says otherwise.
void Painter::_drawLines(const std::vector<Line>& lines, const Place& place, Canvas& canvas) const {
    for (const Line& line : lines) _drawLine(line, place, canvas);
}

// Takes the line as a copy, because its words, options and nested lines are replaced on the way.
void Painter::_drawLine(Line line, const Place& place, Canvas& canvas) const {
    if (line.words.empty()) line.fault("a layer begins with a word");
    // Done before the first word is looked up, so even the kind of a layer may come from a name.
    // Nested lines aren't filled in here but when their own turn comes, with the names that hold
    // there.
    for (std::string& word : line.words) word = fillIn(word, place.names, line);
    for (auto& option : line.options) option.second = fillIn(option.second, place.names, line);
    // `repeat` and `inside` have no place of their own; they draw straight onto the canvas around
    // them and leave before effects are looked at.
    if (line.words[0] == "repeat") return _repeat(line, place, canvas);
    if (line.words[0] == "inside") return _drawInside(line, place, canvas);

    const Block* block = _blocks.find(line.words[0]);
    // A block is painted like a group. It is placed as Whole since its words are arguments, not
    // numbers, so only `in` can give it another area.
    static const Kind group = {&Painter::_paintGroup, Kind::Whole, 0, false};
    const auto found = _kinds().find(line.words[0]);
    if (!block && found == _kinds().end()) line.fault("there is no layer or block called " + line.words[0]);
    // A block wins over a built-in kind of the same name.
    const Kind& kind = block ? group : found->second;

    // Area, turn and zoom are worked out in the outer place, but painters get the inner one. So
    // `w` in a box's position is the width around it, and `w` in its radius is its own.
    Place inner = _enter(line, _areaOf(line, kind, place), place);
    if (block) {
        // Has to come before `line.lines` is replaced below: these are the caller's lines, kept
        // with the caller's names for `_drawInside`.
        inner.inside = std::make_shared<Inside>(Inside{line.lines, place.names, place.inside});
        for (const auto& [name, value] : _argumentsOf(line, *block, place)) inner.names[name] = value;
        line.lines = block->lines;
    }
    // Asked only now, since for a block the blends among the block's own lines count.
    if (needsCanvas(line)) _drawWithEffects(line, kind, inner, place, canvas);
    else (this->*kind.paint)(line, inner, canvas);
}

void Painter::_repeat(const Line& line, const Place& place, Canvas& canvas) const {
    if (line.words.size() < 2) line.fault("repeat takes a number");
    // Fractions are dropped, and zero or less draws nothing.
    const int count = static_cast<int>(evaluate(line.words[1], place.names, line));
    const std::string name = line.words.size() > 2 ? line.words[2] : "i";
    // The counter is set in a copy, so lines after the repeat don't see it. Rounds count from 0:
    // `repeat 3 k` draws with k as 0, 1 and 2. A repeat within another needs a different name to
    // see both counters.
    Place each = place;
    for (int i = 0; i < count; ++i) {
        each.names[name] = std::to_string(i);
        _drawLines(line.lines, each, canvas);
    }
}

void Painter::_drawInside(const Line& line, const Place& place, Canvas& canvas) const {
    if (!place.inside) line.fault("only a block has an inside");
    Place callers = place;
    callers.names = place.inside->names;
    // The lines keep the caller's names, but sizes mean the place where the block has put its
    // inside.
    callers.names["w"] = place.names.at("w");
    callers.names["h"] = place.names.at("h");
    // An `inside` among the caller's lines means that of the block around the caller. Without this
    // step it would find itself again and never end.
    callers.inside = place.inside->outer;
    _drawLines(place.inside->lines, callers, canvas);
}

void Painter::_drawWithEffects(const Line& line, const Kind& kind, const Place& inner, const Place& outer, Canvas& canvas) const {
    const cairo_operator_t way = operatorOf(optionOf(line, "blend"), line);
    const bool cutsAround = way == CAIRO_OPERATOR_DEST_IN;  // changes the canvas also where the layer is clear
    // A layer that stays inside needs only the pixels of its place, with 2 to spare for soft
    // edges; others may touch the whole canvas.
    const Box touched = kind.staysInside ? boxAround(inner.matrix, inner.w, inner.h).grown(2).within(canvas.whole()) : canvas.whole();
    Canvas layer(touched.width, touched.height);
    Place moved = inner;
    cairo_matrix_t shift;
    cairo_matrix_init_translate(&shift, -touched.x, -touched.y);
    // The shift comes second in the product, so it counts in pixels, whatever the place's scale or
    // turn: what lay at pixel 120 lies at 20 when `touched` begins at 100.
    cairo_matrix_multiply(&moved.matrix, &inner.matrix, &shift);
    if (!touched.empty()) (this->*kind.paint)(line, moved, layer);

    const Box found = layer.bounds();
    // A clear layer changes nothing, except with `keep`, where it clears the canvas.
    if (found.empty() && !cutsAround) return;
    const Box grown = Box{found.x + touched.x, found.y + touched.y, found.width, found.height}.grown(_reachOf(line, outer, found));
    // `keep` has to reach every pixel of the canvas, so there the layer grows to its full size.
    const Box seen = cutsAround ? canvas.whole() : grown.within(canvas.whole());
    // Back to the layer's own coordinates. They may be negative, since effects need room beyond
    // what was painted: with `touched` at 100 and `seen` at 90 the cut begins at -10.
    layer = layer.cut({seen.x - touched.x, seen.y - touched.y, seen.width, seen.height});
    _applyEffects(line, outer, layer);
    // Measured with the box from before the effects, so a shadow or an outline doesn't count as
    // the layer's foot.
    const auto [right, down] = _wayToGround(line, outer, {found.x + touched.x, found.y + touched.y, found.width, found.height});
    canvas.draw(layer, seen.x + right, seen.y + down, _number(line, "opacity", 100, outer) / 100, way);
}

// How far a layer moves until its lowest pixel stands on the height that is wished. Its place may be turned by quarters.
std::pair<int, int> Painter::_wayToGround(const Line& line, const Place& place, const Box& layer) const {
    if (!line.has("stand")) return {0, 0};
    double x = 0, y = _number(line, "stand", 0, place), downX = 0, downY = 1 / scaleOf(place.matrix);
    cairo_matrix_transform_point(&place.matrix, &x, &y);
    cairo_matrix_transform_distance(&place.matrix, &downX, &downY);
    // The side of the box that lies furthest down: its right one where down points right, its left
    // one where it points left.
    const double footX = layer.x + (downX > 0 ? layer.width : 0), footY = layer.y + (downY > 0 ? layer.height : 0);
    const double way = (x - footX) * downX + (y - footY) * downY;
    return {static_cast<int>(std::lround(way * downX)), static_cast<int>(std::lround(way * downY))};
}

// How many pixels effects add around a layer.
int Painter::_reachOf(const Line& line, const Place& place, const Box& layer) const {
    double reach = 1;
    if (line.has("lengthen")) reach += _amounts(line, "lengthen", 1, place)[0];
    if (line.has("blur")) reach += 2 * _amounts(line, "blur", 1, place)[0];
    if (line.has("outline")) reach += 1 + _amounts(line, "outline", 1, place)[0];
    if (line.has("shadow")) {
        const std::vector<double> shadow = _amounts(line, "shadow", 3, place);
        // The larger shift counts for all sides, and the blur twice: 4,6,3 adds 6 + 6 = 12.
        reach += std::max(std::abs(shadow[0]), std::abs(shadow[1])) + 2 * shadow[2];
    }
    if (line.has("cast")) {
        const std::vector<double> cast = _amounts(line, "cast", 3, place);
        reach += std::max(std::abs(cast[0]), std::abs(cast[1])) / scaleOf(place.matrix) * layer.height + 2 * cast[2];
    }
    return static_cast<int>(std::ceil(reach));
}

// The order is fixed here and doesn't follow the line. Colours are changed before edge, outline
// and shadows are added, so those keep the colours they were given, and a shadow is made from the
// layer with its outline.
void Painter::_applyEffects(const Line& line, const Place& place, Canvas& layer) const {
    // The colour is the last part of the list, which also fits `dye` and `tint` with nothing but a
    // colour.
    const auto colour = [&](const std::string& option) { return _blocks.colour(split(line.options.at(option)).back(), line); };
    if (line.has("lengthen")) lengthen(layer, _amounts(line, "lengthen", 1, place)[0]);
    if (line.has("blur")) blur(layer, _amounts(line, "blur", 1, place)[0]);
    if (line.has("hue") || line.has("sat") || line.has("bright")) {
        shiftColours(layer, _number(line, "hue", 0, place), _number(line, "sat", 1, place), _number(line, "bright", 1, place));
    }
    if (line.has("dye")) dye(layer, colour("dye"));
    if (line.has("tint")) tint(layer, colour("tint"));
    if (line.has("edge")) {
        const std::vector<double> e = _amounts(line, "edge", 3, place);
        edge(layer, e[0], e[1], e[2], colour("edge"));
    }
    if (line.has("outline")) outline(layer, _amounts(line, "outline", 1, place)[0], colour("outline"));
    if (line.has("shadow")) {
        const std::vector<double> s = _amounts(line, "shadow", 3, place);
        shadow(layer, s[0], s[1], s[2], colour("shadow"));
    }
    if (line.has("cast")) {
        const std::vector<double> c = _amounts(line, "cast", 3, place);
        const double scale = scaleOf(place.matrix);  // the first two are shares of the layer's height
        cast(layer, c[0] / scale, c[1] / scale, c[2], colour("cast"));
    }
}

// The lengths that an effect's list begins with, in pixels.
std::vector<double> Painter::_amounts(const Line& line, const std::string& option, size_t count, const Place& place) const {
    const std::vector<std::string> parts = split(line.options.at(option));
    // These two have no colour at their end.
    const size_t needed = option == "blur" || option == "lengthen" ? count : count + 1;
    if (parts.size() != needed) line.fault(option + " takes " + std::to_string(count) + (needed > count ? " numbers and a colour" : " number"));
    std::vector<double> amounts;
    for (size_t i = 0; i < count; ++i) amounts.push_back(evaluate(parts[i], place.names, line) * scaleOf(place.matrix));
    return amounts;
}

Painter::Area Painter::_areaOf(const Line& line, const Kind& kind, const Place& place) const {
    // `in` goes before the numbers among the words and works for every kind, blocks included.
    if (line.has("in")) {
        const std::vector<double> box = _numbers(line.options.at("in"), line, place);
        if (box.size() != 4) line.fault("in takes x,y,w,h");
        return {box[0], box[1], box[2], box[3]};
    }
    if (kind.placed == Kind::Whole) return {0, 0, place.w, place.h};
    std::vector<double> numbers;
    // Skips the layer's name and the words its kind needs first. In `icon sword 10 20 32` the
    // numbers begin at the third word, and the area is -6,4 with a size of 32.
    for (size_t i = 1 + kind.words; i < line.words.size(); ++i) numbers.push_back(evaluate(line.words[i], place.names, line));
    if (kind.placed == Kind::Centre) {
        // What is left out falls back to the middle of the place and its shorter side.
        const double x = numbers.size() > 0 ? numbers[0] : place.w / 2, y = numbers.size() > 1 ? numbers[1] : place.h / 2;
        const double size = numbers.size() > 2 ? numbers[2] : std::min(place.w, place.h);
        return {x - size / 2, y - size / 2, size, size};
    }
    if (numbers.empty()) return {0, 0, place.w, place.h};
    if (numbers.size() != 4) line.fault(line.words[0] + " takes x y w h, or nothing");
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Painter::Place Painter::_enter(const Line& line, const Area& area, const Place& place) const {
    const double zoom = _number(line, "zoom", 1, place);
    Place inner = place;
    // A zoom keeps the area but makes the units larger: at zoom 2 an area 100 wide is 50 wide
    // inside.
    inner.w = area.w / zoom;
    inner.h = area.h / zoom;
    inner.names["w"] = std::to_string(inner.w);
    inner.names["h"] = std::to_string(inner.h);
    inner.matrix = place.matrix;
    // Points go through these steps from the last to the first: the middle is moved to the origin,
    // then flipped and zoomed, turned, and set on the middle of the area. So turns and flips leave
    // the middle where it is, and another order would swing the layer away.
    cairo_matrix_translate(&inner.matrix, area.x + area.w / 2, area.y + area.h / 2);
    cairo_matrix_rotate(&inner.matrix, _number(line, "turn", 0, place) * kPi / 180);
    const std::string flip = optionOf(line, "flip");
    cairo_matrix_scale(&inner.matrix, flip == "x" ? -zoom : zoom, flip == "y" ? -zoom : zoom);
    cairo_matrix_translate(&inner.matrix, -inner.w / 2, -inner.h / 2);
    return inner;
}

Names Painter::_argumentsOf(const Line& line, const Block& block, const Place& place) const {
    // Sums mean the place, the round and the dice of the caller, so they are worked out here, once.
    const auto settle = [&](const std::string& value) {
        static const std::regex sum("((\\b[hijkw]|min|max|random)\\b|[0-9.,+*/()-])+");
        // Plain numbers have none of these letters and stay as written. `w/2` at a width of 100
        // becomes 50.000000, `down` fails the pattern, and `w,h` is a list of two and stays text.
        const bool isSum = value.find_first_of("hijkmrw") != std::string::npos && std::regex_match(value, sum) && split(value).size() == 1;
        return isSum ? std::to_string(evaluate(value, place.names, line)) : value;
    };
    Names arguments;
    if (line.words.size() > block.parameters.size() + 1) line.fault(line.words[0] + " takes fewer words");
    // An option with the parameter's name goes first, then the word at its position, then the
    // default; an empty default means that it is required. A parameter given as an option still
    // keeps its position, so later words don't move up.
    for (size_t i = 0; i < block.parameters.size(); ++i) {
        const auto& [name, otherwise] = block.parameters[i];
        if (line.has(name)) arguments[name] = settle(line.options.at(name));
        else if (i + 1 < line.words.size()) arguments[name] = settle(line.words[i + 1]);
        else if (otherwise.empty()) line.fault(line.words[0] + " needs its " + name);
        else arguments[name] = otherwise;
    }
    return arguments;
}

void Painter::_paintBox(const Line& line, const Place& place, Canvas& canvas) const {
    // A stroke lies half on either side of its path. The path is therefore drawn half a border
    // further in, so the border ends at the edge of the place: 100 by 40 with a border of 4 has
    // its path at 2,2 with 96 by 36.
    const double border = line.has("border") ? evaluate(split(line.options.at("border")).front(), place.names, line) : 0;
    const double w = place.w - border, h = place.h - border;
    std::vector<double> radii = _numbers(optionOf(line, "r", "0"), line, place);  // one, or one for each corner from the upper left
    // Corners that aren't given take the first radius.
    radii.resize(4, radii[0]);
    // Less half the border, so the outer edge has the radius asked for: 10 with a border of 4
    // gives a path of 8 and an edge of 10. At most half the shorter side, so neighbouring corners
    // can't overlap.
    for (double& radius : radii) radius = std::clamp(radius - border / 2, 0., std::min(w, h) / 2);
    std::ostringstream path;
    const auto corner = [&path](double radius, double x, double y) {
        path << "a" << radius << " " << radius << " 0 0 1 " << x * radius << " " << y * radius;
    };
    // Goes clockwise from the end of the upper left corner. The element stays open, since
    // `_paintShape` adds its paint and its end.
    path << "<path d=\"M" << border / 2 + radii[0] << " " << border / 2 << "h" << w - radii[0] - radii[1];
    corner(radii[1], 1, 1);
    path << "v" << h - radii[1] - radii[2];
    corner(radii[2], -1, 1);
    path << "h" << -(w - radii[2] - radii[3]);
    corner(radii[3], -1, -1);
    path << "v" << -(h - radii[3] - radii[0]);
    corner(radii[0], 1, -1);
    path << "z\"";
    _paintShape(path.str(), line, place, canvas);
}

void Painter::_paintOval(const Line& line, const Place& place, Canvas& canvas) const {
    const double border = line.has("border") ? evaluate(split(line.options.at("border")).front(), place.names, line) : 0;
    std::ostringstream oval;
    oval << "<ellipse cx=\"" << place.w / 2 << "\" cy=\"" << place.h / 2 << "\" rx=\"" << (place.w - border) / 2 << "\" ry=\""
         << (place.h - border) / 2 << "\"";
    _paintShape(oval.str(), line, place, canvas);
}

void Painter::_paintStar(const Line& line, const Place& place, Canvas& canvas) const {
    const int points = static_cast<int>(_number(line, "points", 5, place));
    const double inner = _number(line, "inner", .5, place);
    const double round = _number(line, "round", 0, place);  // how much the corners are rounded, by a line of that width
    std::ostringstream star;
    for (int i = 0; i < 2 * points; ++i) {
        // Starts at the top and goes clockwise, in turn at a tip and in a notch; five points give
        // ten corners, 36 degrees apart. The tips are drawn in by half the rounding line, which
        // brings them out again.
        const double radius = (place.w / 2 - round / 2) * (i % 2 ? inner : 1), angle = kPi * i / points;
        star << (i ? "L" : "<path d=\"M") << place.w / 2 + radius * std::sin(angle) << " " << place.h / 2 - radius * std::cos(angle);
    }
    star << "Z\"";
    if (round > 0) {
        Line rounded = line;
        // The round joins of a border in the fill's colour make the corners round. It takes the
        // place of a border that the line has itself.
        rounded.options["border"] = std::to_string(round) + "," + optionOf(line, "fill", "#fff");
        _paintShape(star.str(), rounded, place, canvas);
    } else {
        _paintShape(star.str(), line, place, canvas);
    }
}

void Painter::_paintPath(const Line& line, const Place& place, Canvas& canvas) const {
    if (line.words.size() != 2) line.fault("path takes its points in quotes");
    _paintShape("<path d=\"" + line.words[1] + "\"", line, place, canvas);
}

void Painter::_paintText(const Line& line, const Place& place, Canvas& canvas) const {
    if (line.words.size() < 2) line.fault("text takes its letters in quotes");
    Lettering look;
    look.font = _blocks.font(optionOf(line, "font", "lettering"), line);
    look.size = place.h;
    look.spacing = _number(line, "spacing", 0, place);
    look.arch = _number(line, "arch", 0, place);
    look.grow = _number(line, "grow", 0, place);
    look.slant = _number(line, "slant", 0, place);
    LetterShapes letters = shapeLetters(line.words[1], look);
    const double room = _number(line, "fit", 0, place);
    // Only ever shrinks: 200 wide with fit=150 gives .75, while shorter text keeps its size.
    const double scale = room > 0 && letters.width > room ? room / letters.width : 1;
    const std::string anchor = optionOf(line, "anchor", "middle");
    Place written = place;  // as wide as the letters, which may begin beside the canvas and reach into it
    written.w = letters.width * scale;
    // The anchor is the middle of the place, where the letters begin, end or have their own
    // middle. In a place 100 wide, letters 60 wide begin at 50 for left, at -10 for right and at
    // 20 otherwise.
    cairo_matrix_translate(&written.matrix, place.w / 2 - (anchor == "left" ? 0 : anchor == "right" ? written.w : written.w / 2), 0);
    std::ostringstream shape;
    shape << "<path transform=\"translate(" << written.w / 2 << " " << place.h / 2 << ") scale(" << scale << ")\" d=\"" << letters.path << "\"";
    // The border goes below the fill, so a thick one doesn't eat into the letters.
    _paintShape(shape.str(), line, written, canvas, true);
}

void Painter::_paintLight(const Line& line, const Place& place, Canvas& canvas) const {
    Colour colour = _blocks.colour(optionOf(line, "fill", "#fff"), line);
    const double strength = colour.alpha;
    cairo_pattern_t* light = cairo_pattern_create_radial(place.w / 2, place.h / 2, 0, place.w / 2, place.h / 2, place.w / 2);
    for (int i = 0; i <= 16; ++i) {
        // Goes from 1 through .5 at half the radius to 0. Cairo blends in straight lines between
        // stops, so 17 of them are used to follow the curve.
        const double away = i / 16., fall = (1 - away) * (1 - away) * (1 + 2 * away);  // flat in the middle and at the rim
        cairo_pattern_add_color_stop_rgba(light, away, colour.red, colour.green, colour.blue, strength * fall);
    }
    Pen pen(canvas);
    // Must come before the source is set, because cairo ties a pattern to the matrix that holds at
    // that moment.
    cairo_set_matrix(pen, &place.matrix);
    cairo_set_source(pen, light);
    cairo_rectangle(pen, 0, 0, place.w, place.h);
    cairo_fill(pen);
    cairo_pattern_destroy(light);
}

void Painter::_paintIcon(const Line& line, const Place& place, Canvas& canvas) const {
    if (line.words.size() < 2) line.fault("icon takes the name of one");
    const std::string skin = optionOf(line, "skin");
    const std::string name = line.words[1] + (skin.empty() ? "" : "-" + skin);
    std::string icon;
    try {
        icon = _pack.icon(name);
    } catch (const std::exception& missing) {
        // Passed on as a fault of this line, so the message leads to where the icon is named.
        line.fault(missing.what());
    }
    if (line.has("parts")) icon = chooseParts(icon, line.options.at("parts"));

    // Asked only after the icon was fetched, so a wrong name is found even when the icon lies
    // beside the canvas.
    if (!boxAround(place.matrix, place.w, place.h).within(canvas.whole()).empty()) _placeIcon(icon, line, place, canvas);
}

// Filters fail where their picture is cut, turned or flipped, and make edges hard at small sizes. So icons and filters are drawn
// whole and upright, small ones enlarged, and that picture is put into its place.
void Painter::_placeIcon(const std::string& icon, const Line& line, const Place& place, Canvas& canvas) const {
    const double scale = scaleOf(place.matrix), size = std::max(place.w, place.h) * scale;
    // By size in pixels: an icon of 100 is drawn at 400 and shrunk to a quarter when it is put
    // into its place.
    const double enlarged = size < 160 ? 4 : size < 320 ? 3 : size < 1300 ? 2 : 1;
    const double detail = scale * enlarged;
    const bool upright = place.matrix.xx > 0 && place.matrix.yy > 0 && place.matrix.xy == 0 && place.matrix.yx == 0;
    // Whole pixels are left to the pen and only the fraction goes into the picture, so its
    // enlarged pixels line up with those of the canvas. An x0 of 10.3, enlarged 4 times, gives x
    // 10 and 1.2 pixels within the picture.
    const double x = upright ? std::floor(place.matrix.x0) : 0, y = upright ? std::floor(place.matrix.y0) : 0;

    // The extra pixels make up one pixel of the canvas, the room that the fraction needs.
    Canvas picture(static_cast<int>(std::ceil(place.w * detail + enlarged)), static_cast<int>(std::ceil(place.h * detail + enlarged)));
    Place still = place;
    cairo_matrix_init(&still.matrix, detail, 0, 0, detail, upright ? (place.matrix.x0 - x) * enlarged : 0,
                      upright ? (place.matrix.y0 - y) * enlarged : 0);
    _paintDocument(icon, line, still, picture);

    Pen pen(canvas);
    if (upright) cairo_translate(pen, x, y);
    else cairo_set_matrix(pen, &place.matrix);
    // Undoes the enlarging. A turned or flipped place brings its own scale with its matrix, so
    // there the whole detail is taken back.
    const double back = upright ? 1 / enlarged : 1 / detail;
    cairo_scale(pen, back, back);
    cairo_set_source_surface(pen, picture.surface(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(pen), CAIRO_FILTER_GOOD);
    cairo_paint(pen);
}

void Painter::_paintSvg(const Line& line, const Place& place, Canvas& canvas) const {
    std::ostringstream document;
    // The viewBox has the size of the place, so the markup counts in the same units as the layers
    // around it.
    document << "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" viewBox=\"0 0 " << place.w << " " << place.h
             << "\">" << fillIn(textOf(line.lines), place.names, line) << "</svg>";
    const bool hasFilter = document.str().find("<filter") != std::string::npos;
    (this->*(hasFilter ? &Painter::_placeIcon : &Painter::_paintDocument))(document.str(), line, place, canvas);
}

void Painter::_paintGroup(const Line& line, const Place& place, Canvas& canvas) const { _drawLines(line.lines, place, canvas); }

double Painter::_number(const Line& line, const std::string& option, double otherwise, const Place& place) const {
    return line.has(option) ? evaluate(line.options.at(option), place.names, line) : otherwise;
}

std::vector<double> Painter::_numbers(const std::string& list, const Line& line, const Place& place) const {
    std::vector<double> numbers;
    for (const std::string& part : split(list)) numbers.push_back(evaluate(part, place.names, line));
    return numbers;
}

// `shape` is an SVG element without its end; fill, way and border of the line complete it.
void Painter::_paintShape(const std::string& shape, const Line& line, const Place& place, Canvas& canvas, bool strokeBelow) const {
    Place roomy = place;  // on all sides, since shapes may reach out of their place
    cairo_matrix_translate(&roomy.matrix, -place.w, -place.h);
    roomy.w *= 3;
    roomy.h *= 3;
    // Nothing of it could be seen, so the document isn't built; its colours and border aren't
    // checked then, either.
    if (boxAround(roomy.matrix, roomy.w, roomy.h).within(canvas.whole()).empty()) return;

    std::string definitions, stroke = " stroke=\"none\"";
    const std::string way = optionOf(line, "way", "down");
    // A border alone draws only an outline; text, with its border below, stays white.
    const std::string fill = optionOf(line, "fill", line.has("border") && !strokeBelow ? "none" : "#fff");
    const std::string filled = fill == "none" ? " fill=\"none\"" : paintOf(_blocks.colours(fill, line), way, "fill", definitions);
    if (line.has("border")) {
        const std::string border = line.options.at("border");
        const std::string first = split(border).front();
        // The first part is the whole option, so no colour follows. From `2,#fff,#000` the width
        // is 2, and the rest is a list of two colours for a gradient.
        if (first.size() == border.size()) line.fault("border takes a width and a colour");
        const double width = evaluate(first, place.names, line);
        const std::vector<Colour> colours = _blocks.colours(border.substr(first.size() + 1), line);
        std::ostringstream text;
        text << paintOf(colours, way, "stroke", definitions, colours.size() > 1 ? boxOfFlatLine(shape, width) : "") << " stroke-width=\"" << width
             << "\" stroke-linejoin=\"round\" stroke-linecap=\"round\"";
        stroke = text.str();
        if (line.has("dash")) stroke += " stroke-dasharray=\"" + line.options.at("dash") + "\"";
    }
    std::ostringstream document;
    // Begins one width and height before the place and is three of each large, just like `roomy`,
    // so units stay the same: 100 by 40 gives -100 -40 300 120.
    document << "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"" << -place.w << " " << -place.h << " " << 3 * place.w << " " << 3 * place.h
             << "\"><defs>" << definitions << "</defs>";
    // The shape is written twice, its stroke first, so the fill covers the inner half of the
    // border.
    if (strokeBelow) document << shape << " fill=\"none\"" << stroke << "/>" << shape << filled << "/>";
    else document << shape << filled << stroke << "/>";
    document << "</svg>";
    _paintDocument(document.str(), line, roomy, canvas);
}

void Painter::_paintDocument(const std::string& body, const Line& line, const Place& place, Canvas& canvas) const {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(body.data()), body.size(), &error);
    if (handle) {
        Pen pen(canvas);
        cairo_set_matrix(pen, &place.matrix);
        const RsvgRectangle viewport = {0, 0, place.w, place.h};
        rsvg_handle_render_document(handle, pen, &viewport, &error);
        g_object_unref(handle);
    }
    // Reading and drawing both report here, after pen and handle are gone, so that `fault` leaves
    // nothing behind.
    if (!error) return;
    // Copied because the error has to be freed before `fault` leaves the method.
    const std::string message = error->message;
    g_error_free(error);
    if (line.words[0] == "icon") line.fault("the icon " + line.words[1] + " can't be drawn, take another one");
    line.fault("this can't be drawn: " + message);
}

}  // namespace packer
