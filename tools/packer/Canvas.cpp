#include "Canvas.h"

#include <jpeglib.h>
#include <png.h>
#include <webp/encode.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <vector>

namespace packer {

Box Box::within(const Box& other) const {
    const int left = std::max(x, other.x), top = std::max(y, other.y);
    const int right = std::min(x + width, other.x + other.width), bottom = std::min(y + height, other.y + other.height);
    return {left, top, std::max(0, right - left), std::max(0, bottom - top)};
}

Canvas::Canvas(int width, int height)
    : _width(std::max(1, width)),
      _height(std::max(1, height)),
      _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, _width, _height), cairo_surface_destroy) {
    if (cairo_surface_status(_surface.get()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error("a picture of that size cannot be made");
}

uint32_t* Canvas::row(int y) {
    unsigned char* pixels = cairo_image_surface_get_data(_surface.get());
    return reinterpret_cast<uint32_t*>(pixels + static_cast<size_t>(y) * cairo_image_surface_get_stride(_surface.get()));
}

Box Canvas::bounds() const {
    int left = width(), right = -1, top = height(), bottom = -1;
    for (int y = 0; y < height(); ++y) {
        const uint32_t* pixels = row(y);
        int first = 0;
        while (first < width() && pixels[first] >> 24 == 0) ++first;
        if (first == width()) continue;
        int last = width() - 1;
        while (pixels[last] >> 24 == 0) --last;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y;
    }
    return right < 0 ? Box{} : Box{left, top, right - left + 1, bottom - top + 1};
}

Canvas Canvas::cut(const Box& box) const {
    Canvas part(box.width, box.height);
    const Box shared = box.within(whole());
    for (int y = shared.y; y < shared.y + shared.height; ++y) {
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
                out[channel] = static_cast<unsigned char>(std::min(255u, (value * 255 + alpha / 2) / alpha));
            }
            out[3] = static_cast<unsigned char>(alpha);
        }
    }
    return bytes;
}

std::string Canvas::png() const {
    const std::string pixels = _straightPixels();
    std::string file;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    const auto write = [](png_structp writer, png_bytep data, size_t size) {
        static_cast<std::string*>(png_get_io_ptr(writer))->append(reinterpret_cast<char*>(data), size);
    };
    png_set_write_fn(png, &file, write, nullptr);
    png_set_IHDR(png, info, width(), height(), 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                 PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, 4);
    png_set_filter(png, 0, PNG_FILTER_SUB | PNG_FILTER_UP | PNG_FILTER_PAETH);
    png_write_info(png, info);
    for (int y = 0; y < height(); ++y) {
        png_write_row(png, reinterpret_cast<const unsigned char*>(pixels.data()) + static_cast<size_t>(y) * width() * 4);
    }
    png_write_end(png, nullptr);
    png_destroy_write_struct(&png, &info);
    return file;
}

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
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;  // colours as sharp as shapes
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<unsigned char> line(width() * 3);
    for (int y = 0; y < height(); ++y) {
        const uint32_t* pixels = row(y);
        for (int x = 0; x < width(); ++x) {
            for (int channel = 0; channel < 3; ++channel) line[x * 3 + channel] = pixels[x] >> (16 - 8 * channel) & 0xff;
        }
        unsigned char* begin = line.data();
        jpeg_write_scanlines(&jpeg, &begin, 1);
    }
    jpeg_finish_compress(&jpeg);
    const std::string file(reinterpret_cast<char*>(data), size);
    jpeg_destroy_compress(&jpeg);
    std::free(data);
    return file;
}

std::string Canvas::webp(int quality) const {
    const std::string pixels = _straightPixels();
    const auto* begin = reinterpret_cast<const uint8_t*>(pixels.data());
    uint8_t* data = nullptr;
    const size_t size = quality >= 100 ? WebPEncodeLosslessRGBA(begin, width(), height(), width() * 4, &data)
                                       : WebPEncodeRGBA(begin, width(), height(), width() * 4, quality, &data);
    const std::string file(reinterpret_cast<char*>(data), size);
    WebPFree(data);
    return file;
}

void drawScaled(Canvas& canvas, const Canvas& picture, double x, double y, double scale) {
    Pen pen(canvas);
    cairo_translate(pen, x, y);
    cairo_scale(pen, scale, scale);
    cairo_set_source_surface(pen, picture.surface(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(pen), CAIRO_FILTER_GOOD);
    cairo_paint(pen);
}

}  // namespace packer
