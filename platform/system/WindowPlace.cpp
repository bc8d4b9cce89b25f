/*
 * Stores size, state and display of the window as three strings in the user settings and works out
 * a size that suits a display. Numbers that can't be read become 0, and a size is taken only if
 * both sides are positive; otherwise fit treats it as the first time.
 */
#include "system/WindowPlace.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>

#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/files/CCUserDefault.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr const char *kSizeKey = "window_size", *kStateKey = "window_state", *kDisplayKey = "window_display";
constexpr const char *kMaximised = "maximised", *kFullScreen = "full screen", *kBoth = "maximised, full screen";
constexpr float kRoomForPicture = 0.9f;  // of the height; the window's frame and title take the rest

}  // namespace

WindowPlace WindowPlace::recall() {
    CCUserDefault* settings = CCUserDefault::sharedUserDefault();
    const std::string state = settings->getStringForKey(kStateKey);
    WindowPlace place;
    place.isMaximised = state == kMaximised || state == kBoth;
    place.isFullScreen = state == kFullScreen || state == kBoth;
    place.display = std::atoi(settings->getStringForKey(kDisplayKey).c_str());
    int width = 0, height = 0;
    std::istringstream(settings->getStringForKey(kSizeKey)) >> width >> height;
    if (width > 0 && height > 0) place.size = CCSize(static_cast<float>(width), static_cast<float>(height));
    return place;
}

void WindowPlace::remember() const {
    CCUserDefault* settings = CCUserDefault::sharedUserDefault();
    const auto write = [](float length) { return std::to_string(std::lround(length)); };
    settings->setStringForKey(kSizeKey, write(size.width) + " " + write(size.height));
    settings->setStringForKey(kStateKey, isFullScreen && isMaximised ? kBoth : isFullScreen ? kFullScreen : isMaximised ? kMaximised : "");
    settings->setStringForKey(kDisplayKey, std::to_string(display));
}

CCSize WindowPlace::fit(const CCSize& display, const CCSize& room) const {
    if (size != CCSizeZero && size.width <= room.width && size.height <= room.height) return size;
    // The shape of the display, kept between the narrowest and the widest picture of the view.
    const float shape =
        std::clamp(display.width / display.height, CCEGLView::kNarrowest / CCEGLView::kHeight, CCEGLView::kWidest / CCEGLView::kHeight);
    const CCSize wanted = size == CCSizeZero ? CCSize(room.width, room.width / shape) : size;
    // The smallest factor wins and never enlarges. For the first time on 1920 by 1080 with a room
    // of 1920 by 1040, and a shape within the limits, 1920 by 1080 is wanted; 0.9 * 1040 / 1080
    // gives 0.867 and so 1664 by 936.
    const CCSize fitted = wanted * std::min({1.0f, room.width / wanted.width, kRoomForPicture * room.height / wanted.height});
    return {std::round(fitted.width), std::round(fitted.height)};
}

}  // namespace os
