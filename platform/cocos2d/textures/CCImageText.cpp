// Texts drawn into a picture: for alerts and text entry, which have no text fields of the game.
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <utility>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/files/CCUnicode.h"
#include "cocos2d/textures/CCImageCodecs.h"

namespace cocos2d {

namespace {

// How much of each pixel a drawing covers.
struct Mask {
    // One byte a pixel, row after row from the top: 0 is untouched, 255 fully covered.
    int width, height;
    std::vector<unsigned char> cover;

    Mask(int width, int height) : width(width), height(height), cover(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}
    // Outside the picture nothing is covered. moved() and averaged() rely on this when they look
    // beyond the edges.
    unsigned char get(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height ? cover[_index(x, y)] : 0; }
    // The larger value wins, so where neighbouring letters or outlines overlap, the later one
    // cannot wipe out the edge of the earlier. What falls outside the mask is dropped.
    void raise(int x, int y, unsigned char to) {
        if (x >= 0 && y >= 0 && x < width && y < height) cover[_index(x, y)] = std::max(cover[_index(x, y)], to);
    }

private:
    std::size_t _index(int x, int y) const { return static_cast<std::size_t>(y * width + x); }  // small enough for an int
};

// An open font face at one size. Lengths are pixels.
class Face {
public:
    // A failure at any step leaves the face not ready. Ask isReady() before the metrics or
    // letters, which use _face without a check.
    Face(const std::string& path, int size) {
        if (size <= 0 || FT_Init_FreeType(&_library) != 0) return;
        if (FT_New_Face(_library, path.c_str(), 0, &_face) != 0) _face = nullptr;
        if (_face) _ready = FT_Set_Pixel_Sizes(_face, 0, static_cast<FT_UInt>(size)) == 0;
    }
    // The face goes first: closing the library releases its faces too, so the other order would
    // release this one twice.
    ~Face() {
        if (_face) FT_Done_Face(_face);
        if (_library) FT_Done_FreeType(_library);
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    bool isReady() const { return _ready; }
    // FreeType counts in 64ths of a pixel. An ascender of 1184 is 18.5 pixels and gives 19, so the
    // letters' tops keep their room.
    int getAscent() const { return static_cast<int>(std::ceil(_face->size->metrics.ascender / 64.0)); }
    // The descender is negative below the base line, hence the minus: -290 is 4.53 pixels and
    // gives 5, which with an ascent of 19 makes lines of 24.
    int getLineHeight() const { return getAscent() + static_cast<int>(std::ceil(-_face->size->metrics.descender / 64.0)); }

    // Loads the letter into the face's one glyph slot, replacing what was there. A letter that
    // cannot be loaded counts as 0 wide, which matches draw(), where it is skipped without moving
    // on.
    float getAdvance(char32_t code) const {
        return FT_Load_Char(_face, code, FT_LOAD_NO_BITMAP) == 0 ? static_cast<float>(_face->glyph->advance.x) / 64 : 0;
    }
    float getWidth(const std::u32string& text) const {
        float width = 0;
        for (const char32_t code : text) width += getAdvance(code);
        return width;
    }

    // How far the letters at the ends of a line, where they lean, reach beyond its width.
    float getOverhang(const std::u32string& text) const {
        if (text.empty()) return 0;
        const auto edges = [this](char32_t code) {
            if (FT_Load_Char(_face, code, FT_LOAD_DEFAULT) != 0) return std::pair<FT_Pos, FT_Pos>(0, 0);
            const FT_Glyph_Metrics& letter = _face->glyph->metrics;
            // How far the letter reaches out to the left of its start, and to the right of its
            // advance. With a bearing of -128, a width of 900 and an advance of 700 these are 128
            // and 72, or 2 and 1.125 pixels.
            return std::pair(-letter.horiBearingX, letter.horiBearingX + letter.width - _face->glyph->advance.x);
        };
        // The larger of the two counts for both sides. The 0 is for letters that stay within their
        // advance, whose numbers are negative.
        return std::ceil(static_cast<float>(std::max({edges(text.front()).first, edges(text.back()).second, FT_Pos(0)})) / 64);
    }

    // Draws a line from a point on its base line; with a stroke width only the widened outline.
    void draw(const std::u32string& text, float x, int baseLine, float strokeWidth, Mask& mask) const {
        for (const char32_t code : text) {
            if (FT_Load_Char(_face, code, FT_LOAD_NO_BITMAP) != 0) continue;
            const FT_Pos advance = _face->glyph->advance.x;
            FT_Glyph glyph = nullptr;
            // FT_Get_Glyph makes a copy outside the slot. _drawGlyph takes it over and releases
            // it.
            if (FT_Get_Glyph(_face->glyph, &glyph) == 0) _drawGlyph(glyph, x, baseLine, strokeWidth, mask);
            x += static_cast<float>(advance) / 64;
        }
    }

private:
    void _drawGlyph(FT_Glyph glyph, float x, int baseLine, float strokeWidth, Mask& mask) const {
        FT_Stroker stroker = nullptr;
        if (strokeWidth > 0 && FT_Stroker_New(_library, &stroker) == 0) {
            // The stroker wants a radius in 64ths of a pixel, so half the width times 64: a stroke
            // 3 wide gives 96, which is 1.5 pixels to either side of the letter's edge.
            FT_Stroker_Set(stroker, std::lround(strokeWidth * 32), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            // The 1 lets FreeType release the old glyph and put the stroked one in its place, so
            // there is still a single glyph to release at the end.
            FT_Glyph_Stroke(&glyph, stroker, 1);
            FT_Stroker_Done(stroker);
        }
        // The fraction of x goes into the rendering, so letters keep their exact distances instead
        // of snapping to whole pixels. The base line is a whole row and is added afterwards.
        FT_Vector origin{std::lround(x * 64), 0};
        if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, 1) == 0) {
            const auto* placed = reinterpret_cast<FT_BitmapGlyph>(glyph);
            _copy(placed->bitmap, placed->left, baseLine - placed->top, mask);
        }
        FT_Done_Glyph(glyph);
    }

    static void _copy(const FT_Bitmap& bitmap, int left, int top, Mask& mask) {
        if (bitmap.pixel_mode != FT_PIXEL_MODE_GRAY) return;  // fonts of ready-made pictures
        for (int row = 0; row < static_cast<int>(bitmap.rows); ++row) {
            for (int column = 0; column < static_cast<int>(bitmap.width); ++column) {
                // Rows lie pitch bytes apart, which can be more than the width.
                mask.raise(left + column, top + row, bitmap.buffer[row * bitmap.pitch + column]);
            }
        }
    }

    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
    bool _ready = false;
};

// Appends the text's code points to codes; false when the text cannot be converted.
bool toCodes(const std::string& text, std::u32string& codes) {
    std::u16string units;
    if (!ccUtf8ToUtf16(text, units)) return false;
    for (std::size_t i = 0; i < units.size(); ++i) {
        const bool pair = (units[i] & 0xFC00) == 0xD800;
        // Joins the two halves of a surrogate pair: D83D and DE00 give 0x10000 + 0xF400 + 0x200 =
        // 0x1F600. It counts on ccUtf8ToUtf16 to put a second half behind every first one.
        codes += pair ? 0x10000 + ((units[i] - 0xD800u) << 10) + (units[i + 1] - 0xDC00u) : units[i];
        if (pair) ++i;
    }
    return true;
}

// Letters that no line begins with.
bool hangs(char32_t code) { return std::u32string(U" 、。，！？）」").find(code) != std::u32string::npos; }

// Lines as the text has them, broken where they are wider than the limit: between words, behind the slashes of a link, or within a
// word that fills a line, as texts without spaces do. No limit: 0.
std::vector<std::u32string> breakLines(const Face& face, const std::u32string& text, float limit) {
    // Starting with one empty line keeps lines.back() valid, and an empty text still yields a
    // line.
    std::vector<std::u32string> lines(1);
    float width = 0;
    std::size_t end = 0, next = 0;  // of the line, and where another one can begin
    for (const char32_t code : text) {
        std::u32string& line = lines.back();
        if (code == '\n') {
            lines.emplace_back();
        } else {
            line += code;
            width += face.getAdvance(code);
            const bool fits = limit <= 0 || width <= limit;
            // A space may lie beyond the limit, since it is left out at a break. A slash stays on
            // its line and so has to fit.
            if (code == ' ' || (code == '/' && fits)) {
                next = line.size();
                end = code == ' ' ? next - 1 : next;
            }
            // A hanging mark stays on the line even beyond the limit. So does a lone letter wider
            // than the limit: moving it down would leave an empty line and help nothing.
            if (fits || hangs(code) || line.size() == 1) continue;
            // Without a place to break, the newest letter moves down. If four letters fit, "abcde"
            // becomes "abcd" and "e", while "ab cd" breaks at its space into "ab" and "cd".
            if (next == 0) end = next = line.size() - 1;
            std::u32string rest = line.substr(next);
            line.resize(end);
            // Adding to the vector can move its lines, so the reference above must not be used
            // after this.
            lines.push_back(std::move(rest));
        }
        // What moved down already takes up part of the new line, and the places to break belonged
        // to the old one.
        width = face.getWidth(lines.back());
        end = next = 0;
    }
    return lines;
}

// Where something lies in a free length: 1 at its start, 2 at its end, else in the middle.
float align(int digit, float freeLength) { return digit == 1 ? 0 : digit == 2 ? freeLength : freeLength / 2; }

struct Line {
    std::u32string text;
    float x;
    int baseLine;
};

struct Layout {
    int width, height;
    std::vector<Line> lines;
};

// The box grows to hold the text, and by the room for stroke and shadow, which lies on the side where they are.
Layout layOut(const Face& face, const std::u32string& text, const CCSize& box, int alignment, float stroke, const CCSize& shadow) {
    const std::vector<std::u32string> lines = breakLines(face, text, box.width);
    const float textHeight = static_cast<float>(lines.size()) * static_cast<float>(face.getLineHeight());
    float width = box.width, overhang = 0;
    for (const std::u32string& line : lines) {
        // The text can be wider than the box even after breaking, through hanging marks or single
        // wide letters, or when the box sets no limit.
        width = std::max(width, std::ceil(face.getWidth(line)));
        overhang = std::max(overhang, face.getOverhang(line));
    }
    const float height = std::max(box.height, textHeight);

    // The shadow's height points up, so a shadow to the left or upwards pushes the text away from
    // that edge. An offset of (-3, 2) without stroke gives left 3 and top 2; (3, -2) gives 0 and
    // 0, and the room added below ends up right and bottom.
    const float left = overhang + std::max(stroke / 2, -shadow.width), top = std::max(stroke / 2, shadow.height);
    Layout layout{static_cast<int>(width + 2 * overhang + std::ceil(std::max(stroke, std::abs(shadow.width)))),
                  static_cast<int>(height + std::ceil(std::max(stroke, std::abs(shadow.height)))),
                  {}};
    // The upper digit of the alignment places the text vertically, the lower one each line
    // horizontally: 0x12 is top right. In a height of 100, centred text 48 high starts at 26, and
    // an ascent of 19 puts its first base line at 45, plus top.
    int baseLine = static_cast<int>(std::lround(top + align(alignment >> 4, height - textHeight))) + face.getAscent();
    for (const std::u32string& line : lines) {
        layout.lines.push_back({line, left + align(alignment & 15, width - face.getWidth(line)), baseLine});
        baseLine += face.getLineHeight();
    }
    return layout;
}

Mask moved(const Mask& mask, const CCSize& offset) {
    // Rows count downwards, so the height changes its sign: an offset of (3, -2) fills the pixel
    // (10, 10) from (7, 8).
    const int dx = static_cast<int>(std::lround(offset.width)), dy = static_cast<int>(std::lround(-offset.height));
    Mask result(mask.width, mask.height);
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) result.raise(x, y, mask.get(x - dx, y - dy));
    }
    return result;
}

// Each pixel becomes the average of its neighbours along one axis.
Mask averaged(const Mask& mask, int reach, int stepX, int stepY) {
    Mask result(mask.width, mask.height);
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) {
            int sum = 0;
            // Neighbours outside count as 0 but still in the divisor, so the cover fades towards
            // the borders. With reach 2, a lone 255 becomes 51 on five pixels.
            for (int i = -reach; i <= reach; ++i) sum += mask.get(x + i * stepX, y + i * stepY);
            result.raise(x, y, static_cast<unsigned char>(sum / (2 * reach + 1)));
        }
    }
    return result;
}

Mask blurred(const Mask& mask, float blur) {
    const int reach = std::clamp(static_cast<int>(std::lround(blur / 2)), 0, 32);
    // A pass along the rows and one along the columns together average a square. At reach 4 that
    // is 18 reads a pixel instead of 81.
    return reach == 0 ? mask : averaged(averaged(mask, reach, 1, 0), reach, 0, 1);
}

// Lays a colour over the premultiplied picture wherever the mask covers it.
void paint(CCBitmap& bitmap, const Mask& mask, const ccColor3B& color, float opacity) {
    // Alpha is blended like a colour of 255, which keeps the picture premultiplied.
    const GLubyte channels[] = {color.r, color.g, color.b, 255};
    for (std::size_t i = 0; i < mask.cover.size(); ++i) {
        if (mask.cover[i] == 0) continue;
        const float cover = opacity * static_cast<float>(mask.cover[i]) / 255;
        for (std::size_t c = 0; c < 4; ++c) {
            const auto below = static_cast<float>(bitmap.data[4 * i + c]), above = static_cast<float>(channels[c]);
            // White at cover 128 over an empty pixel gives 128 in all four channels. With an
            // opacity from 0 to 1 the sum stays within a byte.
            bitmap.data[4 * i + c] = static_cast<unsigned char>(above * cover + below * (1 - cover) + 0.5f);
        }
    }
}

}  // namespace

bool CCImage::initWithStringShadowStroke(const std::string& text, int width, int height, int alignment, const std::string& fontFile, int size,
                                         const ccColor3B& color, bool shadow, const CCSize& shadowOffset, float shadowOpacity, float shadowBlur,
                                         bool stroke, const ccColor3B& strokeColor, float strokeWidth) {
    // Emptied first, so that a failure leaves no earlier picture behind.
    _bitmap = {};
    const Face face(CCFileUtils::sharedFileUtils()->fullPathForFilename(fontFile), size);
    std::u32string codes;
    if (!face.isReady() || !toCodes(text, codes)) {
        CCLog("Cocos2d: cannot draw a text with the font %s", fontFile.c_str());
        return false;
    }

    const CCSize box(static_cast<float>(width), static_cast<float>(height)), offset = shadow ? shadowOffset : CCSizeZero;
    // The layout reserves room for whole pixels of stroke, while the outline is drawn with the
    // exact width: 2.4 reserves 3.
    const Layout layout = layOut(face, codes, box, alignment, stroke ? std::ceil(strokeWidth) : 0, offset);
    // Has to come before the masks, whose memory and int indices depend on these sizes.
    if (!ccIsImageSize(layout.width, layout.height)) {
        CCLog("Cocos2d: a text of %d x %d pixels is too large for a picture", layout.width, layout.height);
        return false;
    }

    // Letters of all lines are gathered before anything is painted, so no letter's outline can
    // cover its neighbour's fill.
    Mask fill(layout.width, layout.height), outline(layout.width, layout.height);
    for (const Line& line : layout.lines) {
        face.draw(line.text, line.x, line.baseLine, 0, fill);
        if (stroke) face.draw(line.text, line.x, line.baseLine, strokeWidth, outline);
    }
    _bitmap = {layout.width, layout.height, true, true, std::vector<unsigned char>(fill.cover.size() * 4)};
    // Painted from back to front on a transparent picture: shadow, outline, then the fill, which
    // hides the outline's inner half. With a stroke, the shadow is cast by the outline.
    if (shadow) paint(_bitmap, blurred(moved(stroke ? outline : fill, offset), shadowBlur), ccBLACK, shadowOpacity);
    if (stroke) paint(_bitmap, outline, strokeColor, 1);
    paint(_bitmap, fill, color, 1);
    return true;
}

}  // namespace cocos2d
