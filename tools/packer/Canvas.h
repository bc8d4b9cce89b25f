#pragma once

#include <cairo.h>

#include <cstdint>
#include <memory>
#include <string>

// A picture in memory: what the painter draws on and the makers store.
namespace packer {

struct Colour {
    double red = 0, green = 0, blue = 0, alpha = 1;  // 0 to 1, not premultiplied
};

// A rectangle of whole pixels.
struct Box {
    int x = 0, y = 0, width = 0, height = 0;

    bool empty() const { return width <= 0 || height <= 0; }
    Box grown(int by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    Box within(const Box& other) const;
};

// 32 bit pixels, premultiplied, in cairo's order (alpha highest). Copies share nothing.
class Canvas {
public:
    Canvas(int width, int height);
    Canvas(const Canvas& other) : Canvas(other.cut(other.whole())) {}
    Canvas(Canvas&&) = default;
    Canvas& operator=(Canvas&&) = default;

    int width() const { return _width; }
    int height() const { return _height; }
    Box whole() const { return {0, 0, width(), height()}; }
    uint32_t* row(int y);
    const uint32_t* row(int y) const { return const_cast<Canvas*>(this)->row(y); }
    cairo_surface_t* surface() const { return _surface.get(); }

    Box bounds() const;                // the smallest box around everything that can be seen
    Canvas cut(const Box& box) const;  // what lies outside the canvas is clear
    void draw(const Canvas& other, int x, int y, double opacity = 1, cairo_operator_t way = CAIRO_OPERATOR_OVER);

    std::string png() const;
    std::string jpeg(int quality) const;  // on black where it is clear
    std::string webp(int quality) const;  // 100: without loss

private:
    std::string _straightPixels() const;  // red, green, blue, alpha; not premultiplied

    int _width, _height;
    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> _surface;
};

// A cairo context that ends with its scope.
class Pen {
public:
    explicit Pen(Canvas& canvas) : _pen(cairo_create(canvas.surface())) {}
    ~Pen() { cairo_destroy(_pen); }
    Pen(const Pen&) = delete;
    Pen& operator=(const Pen&) = delete;
    operator cairo_t*() const { return _pen; }

private:
    cairo_t* _pen;
};

void drawScaled(Canvas& canvas, const Canvas& picture, double x, double y, double scale);

}  // namespace packer
