/*
 * Runs a five-second countdown in rounds that queue one another through os::callLater. The number
 * shown and the film's frame both follow from _left, so they stay in step. The countdown and the
 * button both end in _close(), which empties _end, and the empty _end stops a round that is still
 * queued.
 */
#include "services/AdView.h"

#include <algorithm>
#include <utility>

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFFilm.h"
#include "system/Application.h"
#include "system/Device.h"
#include "system/Label.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace sdk {

namespace {

constexpr int64_t kLength = 5000, kLongestFrame = 1000;  // ms

}  // namespace

AdView::AdView(std::function<void(bool finished)> end) : Cover(0.92f), _end(std::move(end)), _left(kLength), _lastFrame(os::getTimeMillis()) {}

// The film is added first, so that the words lie over it. The first round runs here, so the number
// is there before the view is shown.
AdView* AdView::create(const std::string& film, std::function<void(bool finished)> end) {
    auto* view = autoreleased(new AdView(std::move(end)));
    view->_addFilm(film);
    view->_addWords();
    view->_countDown();
    return view;
}

void AdView::_addFilm(const std::string& path) {
    GAFAsset* asset = path.empty() ? nullptr : GAFAsset::create(path);
    if (!asset) return;
    _film = asset->createObject();
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    _film->setPosition(window.width / 2, window.height / 2);
    _film->setScale(window.height / _film->getContentSize().height);
    addChild(_film);
    for (const GAFAsset::Film::Part& part : asset->getFilm().parts) {
        CCTextureCache::sharedTextureCache()->removeTexture(part.frame->getTexture());  // it is large, and goes with the film
    }
}

void AdView::_addWords() {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    os::Label* title = os::Label::create("Your reward comes in", {80, ccWHITE});
    title->setPosition(window.width / 2, window.height / 2 + 240);
    addChild(title);
    addButton("Leave without it", CCRect(window.width / 2 - 400, 200, 800, 150), ButtonColor::Blue, [this] { _close(false); });
}

// The computer's clock may be set meanwhile, or the computer sleep.
void AdView::_countDown() {
    if (!_end) return;
    // A clock set back counts as 0, and a jump of an hour as one second.
    const int64_t now = os::getTimeMillis(), passed = std::clamp<int64_t>(now - std::exchange(_lastFrame, now), 0, kLongestFrame);
    // _lastFrame has moved on even while the window is inactive, so the time away is not made up
    // later.
    if (os::isActive()) _left -= passed;
    if (_left <= 0) return _close(true);
    // Rounds up: 4001 ms shows 5, 4000 shows 4, and the last millisecond still shows 1.
    _showSeconds(static_cast<int>((_left + 999) / 1000));
    // Of 100 frames, the one at 2500 ms left is 1 + 2500 * 100 / 5000 = 51.
    if (_film) _film->setFrame(1 + static_cast<int>((kLength - _left) * _film->getTotalFrames() / kLength));
    // The RefPtr keeps the view alive until the queued round has run, even if it is closed
    // meanwhile.
    os::callLater([held = RefPtr<AdView>(this)] { held->_countDown(); });
}

void AdView::_showSeconds(int seconds) {
    // A new label is made only when the number changes; the initial 0 differs from the first
    // number, so that one is drawn too.
    if (std::exchange(_shownSeconds, seconds) == seconds) return;
    if (_seconds) _seconds->removeFromParent();
    _seconds = os::Label::create(std::to_string(seconds), {300, {255, 208, 108}});
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    _seconds->setPosition(window.width / 2, window.height / 2);
    addChild(_seconds);
}

void AdView::_close(bool finished) {
    removeFromParent();
    os::callLater([end = std::exchange(_end, nullptr), finished] { end(finished); });
}

}  // namespace sdk
