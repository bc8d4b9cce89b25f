#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/forward.h"

// Looks at what nodes draw, without a display:
//
//     const Picture picture = Canvas::draw(sprite);
//     EXPECT_TRUE(picture.shows({255, 0, 0, 255}, {10, 10, 50, 20}));    // a red box
//     picture.save("/tmp/look.png");
//
// All tests share one off-screen window of 1024 x 768 pixels, opened on first use and never closed. One point is one pixel;
// (0, 0) is the lower left corner.

// What was drawn.
class Picture {
public:
    Picture(int width, int height) : _width(width), _height(height), _pixels(static_cast<std::size_t>(width * height)) {}

    cocos2d::ccColor4B at(int x, int y) const { return _pixels[static_cast<std::size_t>(y * _width + x)]; }
    // Whether every pixel of the box has the colour, give or take the tolerance in each channel. Alpha counts too: the
    // window is opaque black before a draw.
    bool shows(const cocos2d::ccColor4B& color, const cocos2d::CCRect& box, int tolerance = 2) const;
    bool operator==(const Picture& other) const { return _width == other._width && _pixels == other._pixels; }
    bool operator!=(const Picture& other) const { return !(*this == other); }
    void save(const std::string& pngPath) const;

    int width() const { return _width; }
    int height() const { return _height; }
    cocos2d::ccColor4B* rows() { return _pixels.data(); }  // from the bottom

private:
    int _width, _height;
    std::vector<cocos2d::ccColor4B> _pixels;
};

namespace Canvas {

constexpr int kWidth = 1024, kHeight = 768;

// Opens the window; for tests that need GL before they draw: textures, programs, sprites.
void open();
// Clears the window, visits the node and reads the window back.
Picture draw(cocos2d::CCNode* node);

// A texture without a file: 4 bytes a pixel, rows from the top, filtered to the nearest pixel.
cocos2d::CCTexture2D* makeTexture(int width, int height, const std::vector<cocos2d::ccColor4B>& pixels);
cocos2d::CCTexture2D* makeTexture(int width, int height, const cocos2d::ccColor4B& color);

}  // namespace Canvas
