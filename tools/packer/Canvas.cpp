/*
 * Holds pictures as cairo image surfaces, changes them and writes them as files. row opens the
 * pixels directly for bounds, cut and the encoders, while draw and drawScaled go through a cairo
 * context in a Pen. Pixels are premultiplied in memory: png and webp get them through
 * _straightPixels, which undoes that, and jpeg takes them as they are.
 */
#include "Canvas.h"

#include <jpeglib.h>
#include <webp/encode.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <vector>

#include "PngFile.h"

namespace packer {

// Spans from 0 to 10 and from 8 to 20 share 8 to 10, a width of 2. Boxes that lie apart get a size
// of 0, never a negative one.
Box Box::within(const Box& other) const {
    const int left = std::max(x, other.x), top = std::max(y, other.y);
    const int right = std::min(x + width, other.x + other.width), bottom = std::min(y + height, other.y + other.height);
    return {left, top, std::max(0, right - left), std::max(0, bottom - top)};
}

Canvas::Canvas(int width, int height)
    : _width(std::max(1, width)),
      _height(std::max(1, height)),
      _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, _width, _height), cairo_surface_destroy) {
    // cairo returns a surface in an error state instead of null, so the status has to be asked;
    // its pixels could not be used.
    if (cairo_surface_status(_surface.get()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error("a picture of that size cannot be made");
}

uint32_t* Canvas::row(int y) {
    unsigned char* pixels = cairo_image_surface_get_data(_surface.get());
    // The stride counts bytes and may be more than four times the width, so the step to a row is
    // made on bytes before the cast.
    return reinterpret_cast<uint32_t*>(pixels + static_cast<size_t>(y) * cairo_image_surface_get_stride(_surface.get()));
}

Box Canvas::bounds() const {
    int left = width(), right = -1, top = height(), bottom = -1;
    for (int y = 0; y < height(); ++y) {
        const uint32_t* pixels = row(y);
        int first = 0;
        while (first < width() && pixels[first] >> 24 == 0) ++first;
        if (first == width()) continue;
        // Needs no check for the left border: the pixel at first can be seen and stops the search.
        int last = width() - 1;
        while (pixels[last] >> 24 == 0) --last;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y;
    }
    // right is still -1 if no row had anything to see.
    return right < 0 ? Box{} : Box{left, top, right - left + 1, bottom - top + 1};
}

Canvas Canvas::cut(const Box& box) const {
    Canvas part(box.width, box.height);
    const Box shared = box.within(whole());
    for (int y = shared.y; y < shared.y + shared.height; ++y) {
        // For a box that starts at x -1, the canvas's column 0 lands in column 1 of the part;
        // column 0 stays clear.
        std::memcpy(part.row(y - box.y) + shared.x - box.x, row(y) + shared.x, shared.width * sizeof(uint32_t));
    }
    cairo_surface_mark_dirty(part.surface());
    return part;
}

void Canvas::draw(const Canvas& other, int x, int y, double opacity, cairo_operator_t way) {
    Pen pen(*this);
    cairo_set_operator(pen, way);
    cairo_set_source_surface(pen, other.surface(), x, y);
    cairo_rectangle(pen, x, y, other.width(), other.height());
    // Without the clip, painting would reach the whole canvas, and CAIRO_OPERATOR_SOURCE would
    // clear everything around the picture.
    cairo_clip(pen);
    cairo_paint_with_alpha(pen, opacity);
}

std::string Canvas::_straightPixels() const {
    std::string bytes(static_cast<size_t>(width()) * height() * 4, '\0');
    auto* out = reinterpret_cast<unsigned char*>(bytes.data());
    for (int y = 0; y < height(); ++y) {
        const uint32_t* pixels = row(y);
        for (int x = 0; x < width(); ++x, out += 4) {
            const uint32_t alpha = pixels[x] >> 24;
            if (alpha == 0) continue;
            for (int channel = 0; channel < 3; ++channel) {
                const uint32_t value = pixels[x] >> (16 - 8 * channel) & 0xff;
                // Half of alpha is added to round: 64 at alpha 128 gives (16320 + 64) / 128 = 128.
                // The limit catches a channel greater than its alpha, which would not fit into a
                // byte.
                out[channel] = static_cast<unsigned char>(std::min(255u, (value * 255 + alpha / 2) / alpha));
            }
            out[3] = static_cast<unsigned char>(alpha);
        }
    }
    return bytes;
}

std::string Canvas::png() const { return writePng(_straightPixels(), width(), height()); }

std::string Canvas::jpeg(int quality) const {
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &data, &size);
    jpeg.image_width = width();
    jpeg.image_height = height();
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    // Chooses by in_color_space, so that is set before; quality and sampling come after, as this
    // call would overwrite them.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg.optimize_coding = TRUE;
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;  // colours as sharp as shapes
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<unsigned char> line(width() * 3);
    for (int y = 0; y < height(); ++y) {
        const uint32_t* pixels = row(y);
        for (int x = 0; x < width(); ++x) {
            // A premultiplied channel is already what the colour looks like on black, so alpha can
            // be left out.
            for (int channel = 0; channel < 3; ++channel) line[x * 3 + channel] = pixels[x] >> (16 - 8 * channel) & 0xff;
        }
        unsigned char* begin = line.data();
        jpeg_write_scanlines(&jpeg, &begin, 1);
    }
    jpeg_finish_compress(&jpeg);
    // Data and size are final only after jpeg_finish_compress. The buffer comes from malloc within
    // the library and is ours to free, so it is copied first.
    const std::string file(reinterpret_cast<char*>(data), size);
    jpeg_destroy_compress(&jpeg);
    std::free(data);
    return file;
}

std::string Canvas::webp(int quality) const {
    constexpr int kSpared = 5;  // colours that keep their edges look as good with less
    WebPConfig config;
    WebPConfigPreset(&config, WEBP_PRESET_DEFAULT, static_cast<float>(std::max(0, quality - kSpared)));
    config.lossless = quality >= 100;
    config.method = 6;
    config.use_sharp_yuv = 1;
    std::string file;
    WebPPicture picture;
    WebPPictureInit(&picture);
    picture.width = width();
    picture.height = height();
    picture.use_argb = 1;
    picture.custom_ptr = &file;
    // The encoder may hand over the file in several pieces, so they are appended. A plain function
    // pointer is wanted here, which rules out captures: the string comes through custom_ptr.
    picture.writer = [](const uint8_t* data, size_t size, const WebPPicture* written) {
        static_cast<std::string*>(written->custom_ptr)->append(reinterpret_cast<const char*>(data), size);
        return 1;
    };
    const std::string pixels = _straightPixels();
    const bool isWritten =
        WebPPictureImportRGBA(&picture, reinterpret_cast<const uint8_t*>(pixels.data()), width() * 4) && WebPEncode(&config, &picture);
    // Freed before the throw, so a failure leaves nothing behind.
    WebPPictureFree(&picture);
    if (!isWritten) throw std::runtime_error("a picture cannot be written as .webp");
    return file;
}

void drawScaled(Canvas& canvas, const Canvas& picture, double x, double y, double scale) {
    Pen pen(canvas);
    // Moved before scaled, so x and y count in canvas pixels: at x 10 and scale 2, the picture's
    // column 3 starts at 16.
    cairo_translate(pen, x, y);
    cairo_scale(pen, scale, scale);
    cairo_set_source_surface(pen, picture.surface(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(pen), CAIRO_FILTER_GOOD);
    cairo_paint(pen);
}

}  // namespace packer
