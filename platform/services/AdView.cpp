#include "services/AdView.h"

#include <utility>

#include "cocos2d/director/CCDirector.h"
#include "system/Application.h"
#include "system/Label.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace sdk {

namespace {

constexpr int kFramesPerSecond = 60, kSeconds = 5;

}  // namespace

AdView::AdView(std::function<void(bool finished)> end) : Cover(0.92f), _end(std::move(end)), _framesLeft(kSeconds * kFramesPerSecond) {}

AdView* AdView::create(std::function<void(bool finished)> end) {
    auto* view = autoreleased(new AdView(std::move(end)));
    view->_build();
    view->_countFrame();
    return view;
}

void AdView::_build() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    os::Label* title = os::Label::create("Your reward comes in", {80, ccWHITE});
    title->setPosition(window.width / 2, window.height / 2 + 240);
    addChild(title);
    addButton("Leave without it", CCRect(window.width / 2 - 400, 200, 800, 150), ButtonColor::Blue, [this] { _close(false); });
}

void AdView::_countFrame() {
    if (!_end) return;
    if (_framesLeft == 0) return _close(true);
    if (_framesLeft % kFramesPerSecond == 0) _showSeconds();
    if (os::isActive()) --_framesLeft;
    os::callLater([held = RefPtr<AdView>(this)] { held->_countFrame(); });
}

void AdView::_showSeconds() {
    if (_seconds) _seconds->removeFromParent();
    _seconds = os::Label::create(std::to_string(_framesLeft / kFramesPerSecond), {300, {255, 208, 108}});
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    _seconds->setPosition(window.width / 2, window.height / 2);
    addChild(_seconds);
}

void AdView::_close(bool finished) {
    removeFromParent();
    os::callLater([end = std::exchange(_end, nullptr), finished] { end(finished); });
}

}  // namespace sdk
