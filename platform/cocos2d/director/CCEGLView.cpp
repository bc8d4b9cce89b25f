/*
 * Works out how the design points lie over the pixels of the window. A change of either size ends
 * in _placePicture, which derives the scale and the viewport from both, and drawing and
 * convertFromPixels rely on these two.
 */
#include "cocos2d/director/CCEGLView.h"

#include <algorithm>
#include <cmath>

namespace cocos2d {

CCEGLView* CCEGLView::sharedOpenGLView() {
    static auto* view = new CCEGLView;
    return view;
}

void CCEGLView::setDesignResolutionSize(float width, float height, int policy) {
    _designSize = CCSize(policy == kResolutionFixedHeight ? _widthFor(height) : width, height);
    _placePicture();
}

float CCEGLView::_widthFor(float height) const { return std::clamp(std::ceil(_frameSize.width * height / _frameSize.height), kNarrowest, kWidest); }

bool CCEGLView::fitsWindow() const { return _designSize.width == _widthFor(_designSize.height); }

bool CCEGLView::followWindow() {
    const CCSize before = _designSize;
    setDesignResolutionSize(before.width, before.height, kResolutionFixedHeight);
    return !(_designSize == before);
}

void CCEGLView::setFrameSize(const CCSize& pixels) {
    // A window without area would lead to divisions by zero.
    if (pixels.width < 1 || pixels.height < 1) return;
    _frameSize = pixels;
    _placePicture();
}

// As large as fits, in the middle. Widths are rounded up to whole points, which may not cost the height a pixel.
void CCEGLView::_placePicture() {
    const float byHeight = _frameSize.height / _designSize.height;
    // A window of 1920 x 1080 gets 2730.67 points, rounded up to 2731. At 1080 / 1536 pixels a
    // point, 2730 of them take 1919.5 pixels, so the full height is kept and the width is cut to
    // 1920.
    const bool fitsByHeight = (_designSize.width - 1) * byHeight < _frameSize.width;
    _scale = fitsByHeight ? byHeight : _frameSize.width / _designSize.width;
    const float width = std::min(_frameSize.width, std::round(_designSize.width * _scale));
    const float height = std::min(_frameSize.height, std::round(_designSize.height * _scale));
    _viewPort = CCRect(std::floor((_frameSize.width - width) / 2), std::floor((_frameSize.height - height) / 2), width, height);
}

CCPoint CCEGLView::convertFromPixels(const CCPoint& pixel) const {
    // The viewport counts from the bottom of the window, the pixel from the top.
    const float top = _frameSize.height - _viewPort.getMaxY();
    return (pixel - CCPoint(_viewPort.origin.x, top)) / _scale;
}

}  // namespace cocos2d
