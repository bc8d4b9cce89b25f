#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"
#include "cocos2d/forward.h"

// What was drawn. (0, 0) is the lower left corner, as for nodes.
class Picture {
public:
    Picture(int width, int height) : _width(width), _height(height), _pixels(static_cast<std::size_t>(width * height)) {}

    cocos2d::ccColor4B at(int x, int y) const { return _pixels[static_cast<std::size_t>(y * _width + x)]; }
    // Whether every pixel of the box has the colour, give or take the tolerance in each channel; prints the first that has not.
    bool shows(const cocos2d::ccColor4B& color, const cocos2d::CCRect& box, int tolerance = 2) const;
    bool operator==(const Picture& other) const { return _width == other._width && _pixels == other._pixels; }
    bool operator!=(const Picture& other) const { return !(*this == other); }
    void save(const std::string& pngPath) const;  // to look at

    cocos2d::ccColor4B* rows() { return _pixels.data(); }

private:
    int _width, _height;
    std::vector<cocos2d::ccColor4B> _pixels;
};

// Base of tests that draw, without a display:
//
//     using SpriteTest = Canvas;
//
//     TEST_F(SpriteTest, ShowsItsTexture) {
//         CCSprite* sprite = CCSprite::createWithTexture(makeTexture(20, 10, kRed));
//         const Picture picture = draw(sprite);          // picture.save("/tmp/look.png") when it fails
//         EXPECT_TRUE(picture.shows(kRed, {0, 0, 10, 5}));
//     }
//
// All tests share one off-screen window of 1024 x 768 pixels, opened on first use and never closed; one point is one pixel. It is
// cleared to opaque black before each draw, after which ccTakeDrawCount() tells its draw calls. What a test creates is released
// at its end.
class Canvas : public testing::Test {
public:
    static constexpr int kWidth = 1024, kHeight = 768;
    static constexpr cocos2d::ccColor4B kBlack{0, 0, 0, 255}, kWhite{255, 255, 255, 255}, kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255},
        kBlue{0, 0, 255, 255}, kClear{0, 0, 0, 0};

    Canvas() { open(); }

    static void open();  // for what needs GL outside such a test
    static Picture draw(cocos2d::CCNode* node);

    // Textures without a file: rows from the top, filtered to the nearest pixel.
    static cocos2d::CCTexture2D* makeTexture(int width, int height, const std::vector<cocos2d::ccColor4B>& pixels);
    static cocos2d::CCTexture2D* makeTexture(int width, int height, const cocos2d::ccColor4B& color);

private:
    cocos2d::CCAutoreleasePool _pool;
};
