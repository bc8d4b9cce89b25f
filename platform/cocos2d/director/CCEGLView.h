#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

enum { kResolutionFixedHeight = 3 };

// The window as the scene graph sees it: its pixels and the design points that are laid over them.
// The window is W x 1536 points, with W between 2048 and 3328. While W stays, a resized window shows the same picture larger or
// smaller, with bars: whoever lays everything out anew asks for the W that fits.
class CCEGLView : public CCObject {
public:
    static constexpr float kHeight = 1536, kNarrowest = 2048, kWidest = 3328;
    static CCEGLView* sharedOpenGLView();

    CCSize getFrameSize() const { return _frameSize; }  // pixels of the window
    void setDesignResolutionSize(float width, float height, int policy);
    bool fitsWindow() const;  // whether W is the one for the window as it is now
    bool followWindow();      // chooses W for the window as it is now; answers whether it changed
    CCSize getDesignResolutionSize() const { return _designSize; }
    float getScaleX() const { return _scale; }  // pixels a point
    float getScaleY() const { return _scale; }
    CCRect getViewPortRect() const { return _viewPort; }  // the picture inside the window, in pixels
    void setMultipleTouchEnabled(bool on) {}              // every finger counts

    // For the window that shows it.
    void setFrameSize(const CCSize& pixels);
    void setSwapBuffers(void (*swap)()) { _swap = swap; }
    bool hasWindow() const { return _swap != nullptr; }
    void swapBuffers() {
        if (_swap) _swap();
    }
    // From a pixel of the window, y down, to view coordinates: design points, y down.
    CCPoint convertFromPixels(const CCPoint& pixel) const;

private:
    float _widthFor(float height) const;
    void _placePicture();

    CCSize _frameSize{1024, 768};
    CCSize _designSize{2048, 1536};
    CCRect _viewPort{0, 0, 1024, 768};
    float _scale = 0.5f;
    void (*_swap)() = nullptr;
};

}  // namespace cocos2d
