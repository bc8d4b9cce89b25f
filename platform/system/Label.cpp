/*
 * Draws a string into a texture at the window's pixel scale and shows it as a sprite. The factory
 * makes the sprite first and draws afterwards, so an empty text, or one whose drawing fails, still
 * gives a label that keeps its string but has no picture.
 */
#include "system/Label.h"

#include <cmath>

#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/textures/CCImage.h"
#include "system/Faces.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr ccColor3B kOutline{11, 28, 46};
constexpr int kCentred = 0x33;

}  // namespace

Label* Label::create(const std::string& text, const LabelStyle& style) {
    auto* label = autoreleased(new Label);
    label->init();
    label->_text = text;
    if (!text.empty()) label->_draw(style);
    return label;
}

void Label::fitInto(float width) {
    // The bounding box already includes the present scale, so the ratio multiplies that scale: at
    // 0.5 and 300 wide, a limit of 200 gives 0.333.
    if (getSize().width > width) setScale(getScale() * width / getSize().width);
}

void Label::_draw(const LabelStyle& style) {
    const float pixelsPerPoint = CCEGLView::sharedOpenGLView()->getScaleY();
    const auto pixels = [=](float points) { return static_cast<int>(std::lround(points * pixelsPerPoint)); };
    const auto image = RefPtr<CCImage>::adopt(new CCImage);
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    const bool drawn = image->initWithStringShadowStroke(_text, pixels(style.width), 0, kCentred, style.font.empty() ? findFace(_text) : style.font,
                                                         pixels(style.size), style.color, false, CCSizeZero, 0, 0, style.stroke > 0, kOutline,
                                                         style.stroke * pixelsPerPoint);
    if (!drawn || !texture->initWithImage(image)) return;
    setTexture(texture);
    setTextureRect(CCRect(CCPointZero, texture->getContentSize()));
    // The picture was made in pixels; at 2 pixels a point, size 60 is drawn 120 high and shown at
    // half scale.
    setScale(1 / pixelsPerPoint);
}

}  // namespace os
