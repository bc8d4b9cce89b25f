#include "ContactSheet.h"

#include <librsvg/rsvg.h>

#include <algorithm>

#include "Icon.h"

namespace packer {

namespace {

constexpr int kPageWidth = 1600;
constexpr int kGap = 16;
constexpr int kCaption = 18;

void write(Canvas& page, const std::string& text, int x, int y) {
    Pen pen(page);
    cairo_select_font_face(pen, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen, 12);
    cairo_set_source_rgb(pen, 1, 1, 1);
    cairo_move_to(pen, x, y);
    cairo_show_text(pen, text.c_str());
}

void fill(Canvas& page, double red, double green, double blue) {
    Pen pen(page);
    cairo_set_source_rgb(pen, red, green, blue);
    cairo_paint(pen);
}

void drawFramed(Canvas& page, const Canvas& picture, int x, int y, double scale) {
    drawScaled(page, picture, x, y, scale);
    Pen pen(page);
    cairo_rectangle(pen, x - .5, y - .5, picture.width() * scale + 1, picture.height() * scale + 1);
    cairo_set_source_rgba(pen, 1, 1, 1, .25);
    cairo_set_line_width(pen, 1);
    cairo_stroke(pen);
}

Canvas drawIcon(const std::string& svg, int size, double opacity) {
    Canvas icon(size, size);
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), nullptr);
    if (!handle) return icon;
    const RsvgRectangle box = {0, 0, double(size), double(size)};
    {
        Pen pen(icon);
        rsvg_handle_render_document(handle, pen, &box, nullptr);
    }
    g_object_unref(handle);
    Canvas faded(size, size);
    faded.draw(icon, 0, 0, opacity);
    return faded;
}

}  // namespace

Canvas showFrames(const Drawing& drawing, Pack& pack) {
    const std::vector<Canvas> pictures = drawing.draw(pack);
    struct Spot {
        int x, y;
        double scale;
    };
    std::vector<Spot> spots;
    int x = kGap, y = kGap, rowHeight = 0;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const double scale = std::min(1., 720. / std::max(pictures[i].width(), pictures[i].height()));
        const int captionWidth = static_cast<int>(drawing.frames()[i].name.size()) * 7;
        const int width = std::max(static_cast<int>(pictures[i].width() * scale), captionWidth),
                  height = static_cast<int>(pictures[i].height() * scale);
        if (x > kGap && x + width + kGap > kPageWidth) {
            x = kGap;
            y += rowHeight + kGap;
            rowHeight = 0;
        }
        spots.push_back({x, y, scale});
        x += width + kGap;
        rowHeight = std::max(rowHeight, height + kCaption);
    }
    Canvas page(kPageWidth, y + rowHeight + kGap);
    fill(page, .36, .42, .45);
    for (size_t i = 0; i < pictures.size(); ++i) {
        drawFramed(page, pictures[i], spots[i].x, spots[i].y, spots[i].scale);
        const int below = spots[i].y + static_cast<int>(pictures[i].height() * spots[i].scale) + 13;
        write(page, drawing.frames()[i].name, spots[i].x, below);
    }
    return page;
}

Canvas showParts(const std::string& svg) {
    constexpr int size = 150, columns = 10;
    const int count = countParts(svg);
    Canvas page(columns * size, (count / columns + 1) * size);
    fill(page, .36, .42, .45);
    for (int part = 1; part <= count; ++part) {
        const int x = (part - 1) % columns * size, y = (part - 1) / columns * size;
        page.draw(drawIcon(svg, size, .2), x, y);
        page.draw(drawIcon(chooseParts(svg, std::to_string(part)), size, 1), x, y);
        write(page, std::to_string(part), x + 4, y + 14);
    }
    return page;
}

}  // namespace packer
