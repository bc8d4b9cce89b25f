/*
 * Draws overviews of packed graphics for the eye: the frames of a drawing, the things to be found
 * in a scene, and the parts of an SVG. The first two collect Exhibits and leave it to hang() to
 * set them in rows with captions, while showParts() uses a fixed grid. listThings() gives the
 * things of a scene as text, with the same numbers as their picture.
 */
#include "ContactSheet.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "Columns.h"
#include "Icon.h"

namespace packer {

namespace {

constexpr int kPageWidth = 1600;
constexpr int kGap = 16;
constexpr int kCaption = 18;
constexpr Colour kGrey = {.36, .42, .45}, kViolet = {.42, .3, .6};

// Only refers to its picture, which has to live until hang() has drawn it.
struct Exhibit {
    std::string name;
    const Canvas& picture;
    double scale;
};

// The y is that of the baseline, not of the top of the letters.
void write(Canvas& page, const std::string& text, int x, int y) {
    Pen pen(page);
    cairo_select_font_face(pen, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen, 12);
    cairo_set_source_rgb(pen, 1, 1, 1);
    cairo_move_to(pen, x, y);
    cairo_show_text(pen, text.c_str());
}

void fill(Canvas& page, const Colour& colour) {
    Pen pen(page);
    cairo_set_source_rgb(pen, colour.red, colour.green, colour.blue);
    cairo_paint(pen);
}

void drawFramed(Canvas& page, const Canvas& picture, double x, double y, double scale) {
    drawScaled(page, picture, x, y, scale);
    Pen pen(page);
    // Half a pixel outwards, so that the line of width 1 covers whole pixels around a picture
    // placed at whole numbers.
    cairo_rectangle(pen, x - .5, y - .5, picture.width() * scale + 1, picture.height() * scale + 1);
    cairo_set_source_rgba(pen, 1, 1, 1, .25);
    cairo_set_line_width(pen, 1);
    cairo_stroke(pen);
}

// Pictures in rows, with their names below.
Canvas hang(const std::vector<Exhibit>& exhibits, const Colour& wall, void (*draw)(Canvas&, const Canvas&, double, double, double)) {
    std::vector<std::pair<int, int>> places;
    int x = kGap, y = kGap, rowHeight = 0;
    for (const auto& [name, picture, scale] : exhibits) {
        // Reckons 7 pixels for each byte of the caption, so that a long name below a small picture
        // doesn't run into the next one.
        const int width = std::max(static_cast<int>(picture.width() * scale), static_cast<int>(name.size()) * 7);
        // The first of a row stays there however wide it is; otherwise a very wide one would leave
        // an empty row above it.
        if (x > kGap && x + width + kGap > kPageWidth) {
            x = kGap;
            y += rowHeight + kGap;
            rowHeight = 0;
        }
        places.push_back({x, y});
        x += width + kGap;
        rowHeight = std::max(rowHeight, static_cast<int>(picture.height() * scale) + kCaption);
    }
    Canvas page(kPageWidth, y + rowHeight + kGap);
    fill(page, wall);
    for (size_t i = 0; i < exhibits.size(); ++i) {
        const auto& [name, picture, scale] = exhibits[i];
        draw(page, picture, places[i].first, places[i].second, scale);
        write(page, name, places[i].first, places[i].second + static_cast<int>(picture.height() * scale) + 13);
    }
    return page;
}

Canvas drawIcon(const std::string& svg, int size, double opacity) {
    Canvas icon(size, size);
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), nullptr);
    // An SVG that can't be read gives an empty picture.
    if (!handle) return icon;
    const RsvgRectangle box = {0, 0, double(size), double(size)};
    {
        Pen pen(icon);
        rsvg_handle_render_document(handle, pen, &box, nullptr);
    }
    g_object_unref(handle);
    // Fading the finished icon, not each of its shapes, keeps overlapping shapes from showing
    // through each other.
    Canvas faded(size, size);
    faded.draw(icon, 0, 0, opacity);
    return faded;
}

}  // namespace

Canvas showFrames(const Drawing& drawing, Pack& pack) {
    const std::vector<Canvas> pictures = drawing.draw(pack);
    std::vector<Exhibit> exhibits;
    for (size_t i = 0; i < pictures.size(); ++i) {
        // Shrinks the longer side to 720 but never enlarges: 1440 x 900 gets the scale .5. The
        // names rely on frames() and draw() having the same order.
        exhibits.push_back({drawing.frames()[i].name, pictures[i], std::min(1., 720. / std::max(pictures[i].width(), pictures[i].height()))});
    }
    return hang(exhibits, kGrey, drawFramed);
}

Canvas showThings(const Scene& scene) {
    std::vector<Exhibit> exhibits;
    for (const Scene::Thing& thing : scene.things()) {
        // Numbers only the things asked for, from 1 on.
        if (thing.isAskedFor()) exhibits.push_back({std::to_string(exhibits.size() + 1) + " " + thing.label, thing.picture, .9});
    }
    return hang(exhibits, kViolet, drawScaled);
}

std::string listThings(const Scene& scene) {
    std::vector<std::vector<std::string>> rows = {{"", "name", "label", "class", "place", "size", "covered"}};
    int ofClass[4] = {}, covered = 0;
    for (size_t i = 0; i < scene.things().size(); ++i) {
        const Scene::Thing& thing = scene.things()[i];
        if (!thing.isAskedFor()) continue;
        const Box& box = thing.solid;
        const double part = scene.coveredPart(i);
        // The difficulty is an index here and has to lie within 0 to 3.
        ++ofClass[thing.difficulty];
        covered += part >= .2;
        const auto pair = [](int one, const char* sign, int other) { return std::to_string(one) + sign + std::to_string(other); };
        // The heading is already in rows, so its size is 1 for the first thing.
        rows.push_back({std::to_string(rows.size()), thing.name, thing.label, std::to_string(thing.difficulty),
                        pair(box.x + box.width / 2, ",", box.y + box.height / 2), pair(box.width, "x", box.height),
                        std::to_string(std::lround(100 * part)) + "%"});
    }
    std::ostringstream list;
    list << inColumns(rows) << rows.size() - 1 << " things: " << ofClass[1] << " of class 1, " << ofClass[2] << " of class 2, " << ofClass[3]
         << " of class 3; covered by a fifth or more: " << covered << "\n";
    return list.str();
}

Canvas showParts(const std::string& svg) {
    constexpr int size = 150, columns = 10;
    const int count = countParts(svg);
    // The added row takes what is left over: 25 parts need three rows. It also keeps the page from
    // having no height when there are no parts.
    Canvas page(columns * size, (count / columns + 1) * size);
    fill(page, kGrey);
    for (int part = 1; part <= count; ++part) {
        // Parts count from 1, places from 0: part 12 lies at 150, 150.
        const int x = (part - 1) % columns * size, y = (part - 1) / columns * size;
        // The whole icon faintly below shows where in it the part belongs.
        page.draw(drawIcon(svg, size, .2), x, y);
        page.draw(drawIcon(chooseParts(svg, std::to_string(part)), size, 1), x, y);
        write(page, std::to_string(part), x + 4, y + 14);
    }
    return page;
}

}  // namespace packer
