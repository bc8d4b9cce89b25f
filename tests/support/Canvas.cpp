/*
 * Opens the tests' shared off-screen window, draws nodes into it and compares or saves the result.
 * A draw goes from clearing through visit() to glReadPixels(), which copies the pixels into a
 * Picture of its own, so later draws don't change it. Drawing and making textures open the window
 * themselves if need be.
 */
#include "support/Canvas.h"

#include <GLES2/gl2.h>
#include <png.h>

#include <cstdio>
#include <cstdlib>

#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "system/Application.h"

using namespace cocos2d;

namespace {

bool openWindow() {
    // Static, because the window outlives this function.
    static os::ApplicationDelegate delegate;
    os::WindowOptions window;
    window.title = "tests";
    window.width = Canvas::kWidth;
    window.height = Canvas::kHeight;
    window.offscreen = true;
    if (os::open(window, {}, delegate)) return true;
    std::fputs("These tests need an off-screen window\n", stderr);
    // Ends the whole run, as no drawing test could work without a window.
    std::exit(1);
}

bool isClose(int a, int b, int tolerance) { return std::abs(a - b) <= tolerance; }

}  // namespace

bool Picture::shows(const ccColor4B& color, const CCRect& box, int tolerance) const {
    // The upper edges are left out: a box of {0, 0, 10, 5} covers x from 0 to 9 and y from 0 to 4.
    // An empty box matches any colour.
    for (int y = static_cast<int>(box.getMinY()); y < static_cast<int>(box.getMaxY()); ++y) {
        for (int x = static_cast<int>(box.getMinX()); x < static_cast<int>(box.getMaxX()); ++x) {
            const ccColor4B pixel = at(x, y);
            const bool matches = isClose(pixel.r, color.r, tolerance) && isClose(pixel.g, color.g, tolerance) &&
                                 isClose(pixel.b, color.b, tolerance) && isClose(pixel.a, color.a, tolerance);
            if (matches) continue;
            std::printf("pixel (%d, %d) is %d %d %d %d\n", x, y, pixel.r, pixel.g, pixel.b, pixel.a);
            return false;
        }
    }
    return true;
}

void Picture::save(const std::string& pngPath) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(_width);
    image.height = static_cast<png_uint_32>(_height);
    image.format = PNG_FORMAT_RGBA;
    // The negative stride tells libpng that the rows are stored from the bottom up; without it the
    // image would be upside down.
    png_image_write_to_file(&image, pngPath.c_str(), 0, _pixels.data(), -_width * 4, nullptr);
}

void Canvas::open() {
    // A local static is initialised once, so later calls do nothing.
    static const bool isOpen = openWindow();
    static_cast<void>(isOpen);
}

Picture Canvas::draw(CCNode* node) {
    open();
    // Textures still loading would be missing from the picture.
    CCTextureCache::sharedTextureCache()->finishLoading();
    glViewport(0, 0, kWidth, kHeight);
    ccGLSetProjection(kWidth, kHeight);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    // Drops the count of earlier draws, so that the next take tells of this node alone.
    ccTakeDrawCount();
    node->visit();
    Picture picture(kWidth, kHeight);
    // OpenGL returns the lowest row first, which is the order Picture expects.
    glReadPixels(0, 0, kWidth, kHeight, GL_RGBA, GL_UNSIGNED_BYTE, picture.rows());
    return picture;
}

CCTexture2D* Canvas::makeTexture(int width, int height, const std::vector<ccColor4B>& pixels) {
    open();
    // Belongs to the current autorelease pool, so a test that needs it longer must retain it.
    auto* texture = autoreleased(new CCTexture2D);
    texture->setAliasTexParameters();
    const CCSize size(static_cast<float>(width), static_cast<float>(height));
    texture->initWithData(pixels.data(), kCCPixelFormatRGBA8888, width, height, size);
    return texture;
}

CCTexture2D* Canvas::makeTexture(int width, int height, const ccColor4B& color) {
    return makeTexture(width, height, std::vector<ccColor4B>(static_cast<std::size_t>(width * height), color));
}
