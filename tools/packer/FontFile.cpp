/*
 * Splits a font file into its named tables, replaces the glyphs of the ten digits with reshaped
 * ones from another font, and joins the tables into a file again. The constructor and bytes() are
 * the two ends of that path; takeDigits() works between them on the tables in memory and keeps
 * glyph data, offsets, widths and kerning in step with each other. FontChoice decides whether any
 * of this happens: without a font for the digits, load() hands out the file's bytes as they were
 * read.
 */
#include "FontFile.h"

#include "Face.h"

#include FT_OUTLINE_H

#include <cmath>
#include <cstdint>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <utility>

namespace packer {

namespace {

constexpr double kBolder = .012;  // of the em, on each side of a digit

// The big-endian numbers of font files.
uint32_t numberAt(const std::string& bytes, size_t place, int size = 4) {
    uint32_t number = 0;
    // at() throws when a number would reach past the end, so a font that is cut short ends in an
    // exception, not in a read outside the string.
    for (int i = 0; i < size; ++i) number = number << 8 | static_cast<unsigned char>(bytes.at(place + i));
    return number;
}

void setNumber(std::string& bytes, size_t place, int64_t number, int size = 4) {
    // Fills in from the last byte to the first. Negative numbers come out in two's complement: -2
    // in two bytes is FF FE.
    for (int i = size - 1; i >= 0; --i, number >>= 8) bytes.at(place + i) = static_cast<char>(number & 255);
}

void addNumber(std::string& bytes, int64_t number, int size) {
    bytes.append(size, '\0');
    setNumber(bytes, bytes.size() - size, number, size);
}

// Rounds the length up to a multiple of four: 5 becomes 8, and 8 stays 8.
void fillUp(std::string& bytes) { bytes.resize((bytes.size() + 3) / 4 * 4, '\0'); }

// An outline as the table of shapes holds it: all points with numbers of 16 bits.
std::string shapeOf(const FT_Outline& outline) {
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    std::string shape;
    for (const FT_Pos number : {FT_Pos(outline.n_contours), box.xMin, box.yMin, box.xMax, box.yMax}) addNumber(shape, number, 2);
    for (int i = 0; i < outline.n_contours; ++i) addNumber(shape, outline.contours[i], 2);
    addNumber(shape, 0, 2);  // no instructions
    // One byte of flags per point, 1 on the curve and 0 off it. No flag for short or repeated
    // coordinates is set, which is why each coordinate below takes two full bytes.
    for (int i = 0; i < outline.n_points; ++i) addNumber(shape, FT_CURVE_TAG(outline.tags[i]) == FT_CURVE_TAG_ON, 1);
    for (const auto axis : {&FT_Vector::x, &FT_Vector::y}) {
        FT_Pos last = 0;
        // First all x, then all y, each as the step from the point before, starting at 0: 100,
        // 150, 120 are stored as 100, 50, -30.
        for (int i = 0; i < outline.n_points; last = outline.points[i++].*axis) addNumber(shape, outline.points[i].*axis - last, 2);
    }
    fillUp(shape);
    return shape;
}

}  // namespace

FontFile::FontFile(const std::string& bytes) : _kind(bytes.substr(0, 4)) {
    const size_t count = numberAt(bytes, 4, 2);
    for (size_t i = 0; i < count; ++i) {
        // The header has 12 bytes and each entry 16: name, checksum, offset, length. The second
        // entry starts at 28, with its offset at 36 and its length at 40. The checksum is skipped,
        // as bytes() counts it anew.
        const size_t entry = 12 + 16 * i;
        _tables[bytes.substr(entry, 4)] = bytes.substr(numberAt(bytes, entry + 8), numberAt(bytes, entry + 12));
    }
}

std::string FontFile::bytes() const {
    // The largest power of two that is not above the number of tables. For 10 tables it is 8 with
    // log 3, and the header gets 10, 128, 3 and 32.
    size_t power = 1, log = 0;
    while (power * 2 <= _tables.size()) power *= 2, ++log;
    std::string font = _kind;
    for (const size_t number : {_tables.size(), power * 16, log, (_tables.size() - power) * 16}) addNumber(font, static_cast<int64_t>(number), 2);
    size_t place = font.size() + 16 * _tables.size();
    std::string content;
    // The map goes through the names in order, and the directory of a font must be sorted that
    // way.
    for (const auto& [name, table] : _tables) {
        std::string filled = table;
        fillUp(filled);
        uint32_t sum = 0;
        for (size_t i = 0; i < filled.size(); i += 4) sum += numberAt(filled, i);
        font += name;
        // The directory tells the length without the filling, while the next place counts it.
        for (const size_t number : {size_t(sum), place, table.size()}) addNumber(font, static_cast<int64_t>(number), 4);
        place += filled.size();
        content += filled;
    }
    return font + content;
}

void FontFile::takeDigits(const std::string& otherFont, double lean) {
    const Face own(bytes()), other(otherFont);
    // A digit grows on both sides: with 1000 units to the em this is 12 * 2 = 24.
    const FT_Pos bold = std::lround(kBolder * own->units_per_EM) * 2;
    // Leaves room for the bolder outline: with capitals of 700 here and 1400 there, the scale is
    // (700 - 24) / 1400, and emboldening adds the other 24.
    const double scale = (own.capitalHeight() - static_cast<double>(bold)) / other.capitalHeight();
    const auto fixed = [](double number) { return static_cast<FT_Fixed>(number * 0x10000); };
    const FT_Matrix size = {fixed(scale), 0, 0, fixed(scale)}, slant = {fixed(1), fixed(lean), 0, fixed(1)};
    std::string& widths = _tables.at("hmtx");
    std::map<unsigned, std::string> shapes;
    for (char digit = '0'; digit <= '9'; ++digit) {
        const unsigned place = FT_Get_Char_Index(own, static_cast<FT_ULong>(digit));
        const FT_GlyphSlot glyph = other.loadLetter(static_cast<FT_ULong>(digit));
        FT_Outline& outline = glyph->outline;
        FT_Outline_Transform(&outline, &size);
        // Comes after scaling, because the strength is in units of this font.
        FT_Outline_Embolden(&outline, bold);
        FT_Outline_Transform(&outline, &slant);
        // Slanting moves the tops but not the baseline, so half of that goes back. With a lean of
        // .2 and capitals of 700, the top ends 70 to the right and the baseline 70 to the left.
        FT_Outline_Translate(&outline, std::lround(-lean * own.capitalHeight() / 2), 0);
        shapes[place] = shapeOf(outline);

        FT_BBox box;
        FT_Outline_Get_CBox(&outline, &box);
        // Four bytes per glyph, the advance and then the left bearing: glyph 20 has them at 80 and
        // 82.
        setNumber(widths, 4 * place, std::lround(static_cast<double>(glyph->metrics.horiAdvance) * scale) + bold, 2);
        setNumber(widths, 4 * place + 2, box.xMin, 2);
    }
    _replaceShapes(shapes);
    _dropKerningOf(shapes);
    _tables.erase("hdmx");  // more widths, for small sizes
}

// Writes all glyphs anew, because a shape of another length moves every glyph behind it.
void FontFile::_replaceShapes(const std::map<unsigned, std::string>& shapes) {
    std::string &head = _tables.at("head"), &places = _tables.at("loca");
    constexpr size_t kPlaceSize = 50;  // in the head: whether places are halved and have 16 bits
    const bool isLong = numberAt(head, kPlaceSize, 2) != 0;
    // Keeps a copy of the old places, since the table itself is emptied and refilled while they
    // are still needed. Short places are stored halved, so they are doubled here.
    const auto placeOf = [&, old = places](size_t glyph) { return isLong ? numberAt(old, 4 * glyph) : 2 * numberAt(old, 2 * glyph, 2); };
    const size_t count = places.size() / (isLong ? 4 : 2) - 1;
    const std::string old = std::exchange(_tables.at("glyf"), "");
    std::string& glyphs = _tables.at("glyf");
    places.clear();
    // Runs one past the last glyph: there is one more place than glyphs, and the last one tells
    // where the last glyph ends.
    for (size_t glyph = 0; glyph <= count; ++glyph) {
        addNumber(places, static_cast<int64_t>(glyphs.size()), 4);
        const auto replaced = shapes.find(static_cast<unsigned>(glyph));
        if (replaced != shapes.end()) glyphs += replaced->second;
        else if (glyph < count) glyphs += old.substr(placeOf(glyph), placeOf(glyph + 1) - placeOf(glyph));
    }
    setNumber(head, kPlaceSize, 1, 2);
}

void FontFile::_dropKerningOf(const std::map<unsigned, std::string>& shapes) {
    const auto found = _tables.find("kern");
    if (found == _tables.end()) return;
    std::string& kerning = found->second;
    constexpr size_t kFirstPair = 18, kPair = 6;  // the left letter, the right one, and how much they move together
    for (size_t pair = kFirstPair; pair + kPair <= kerning.size(); pair += kPair) {
        // The pair stays with a move of 0, so that the counts and lengths in the table's headers
        // still hold.
        if (shapes.count(numberAt(kerning, pair, 2)) || shapes.count(numberAt(kerning, pair + 2, 2))) setNumber(kerning, pair + 4, 0, 2);
    }
}

std::string readFont(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("the font " + path + " is not installed");
    return {std::istreambuf_iterator<char>(file), {}};
}

FontChoice::FontChoice(const std::string& path, const Line& line) : path(path) {
    if (line.has("digits")) digits = line.options.at("digits");
    // Has an effect only together with digits, as load() passes it on to takeDigits() alone.
    if (line.has("lean")) lean = evaluate(line.options.at("lean"), {}, line);
}

std::string FontChoice::load() const {
    if (digits.empty()) return readFont(path);
    FontFile font(readFont(path));
    font.takeDigits(readFont(digits), lean);
    return font.bytes();
}

std::vector<std::string> FontChoice::files() const {
    if (digits.empty()) return {path};
    return {path, digits};
}

}  // namespace packer
