/*
 * Draws a download's progress by moving a window over a bar that stands still, so that only the
 * part under the window shows. setPercentage() sets the target position, and update() moves the
 * window towards it frame by frame. The number is read from the window's actual position, so it
 * climbs with the bar; at 100 it gives way to the end text with its three dots.
 */
#include "Popups/Downloads/DownloadBar.h"

#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kSize(550, 152), kBarSize(533, 135);

}  // namespace

DownloadBar* DownloadBar::create(const std::string& backgroundFrame, const std::string& barFrame, const std::string& endTextKey) {
    auto* bar = autoreleased(new DownloadBar);
    // The empty position, a full width to the left. It must be set before _build(), which places
    // the window there.
    bar->_target = -kBarSize.width;
    bar->_build(backgroundFrame, barFrame);
    bar->_buildTexts(endTextKey);
    return bar;
}

void DownloadBar::_build(const std::string& backgroundFrame, const std::string& barFrame) {
    addPanel(this, backgroundFrame, kSize, CCPointZero, {24, 24, 4, 4});
    _window = QBDrawNode::create();
    _window->drawRect(CCRect(-266, -67, kBarSize.width, kBarSize.height), {0, 0, 0, 1});
    _window->setPositionX(_target);
    // The window serves as the stencil: the panel added below is visible only where the rectangle
    // covers it.
    CCClippingNode* clip = CCClippingNode::create(_window);
    addChild(clip);
    addPanel(clip, barFrame, kBarSize, CCPointZero, {24, 46, 4, 4});
}

void DownloadBar::_buildTexts(const std::string& endTextKey) {
    constexpr float kGap = 2, kY = -6;
    _percentage = Textfield::createWithStyle("", TextStyle(64));
    _percentage->setScale(1.3f);
    _percentage->setAnchorPoint({1, 0.5f});
    _percentage->setPosition(255, kY);
    addChild(_percentage);

    _installing = Textfield::createWithStyle(TextManager::getText(endTextKey), TextStyle(32));
    _installing->fitInto({470, 500}, 1.8f);
    _installing->setAnchorPoint({1, 0.5f});
    addChild(_installing);
    for (int i = 0; i < 3; ++i) {
        Textfield* dot = Textfield::createWithStyle(".", TextStyle(32));
        dot->setScale(_installing->getScale());
        dot->setAnchorPoint(CCPointZero);
        addChild(dot);
        _dots.push_back(dot);
    }
    // Leaves room for the dots to the right of the text. With dots 8 wide a step is 10, the text
    // ends at 227, and the dots start at 227, 237 and 247.
    const float step = _dots[0]->boundingBox().size.width + kGap;
    _installing->setPosition(257 - 3 * step, kY);
    for (int i = 0; i < 3; ++i) {
        _dots[static_cast<std::size_t>(i)]->setPosition(_installing->getPositionX() + static_cast<float>(i) * step,
                                                        _installing->boundingBox().getMinY() - 1);
    }
    // Also hides the end text and the dots, which would otherwise be visible from the start.
    _showPercentage();
}

void DownloadBar::setPercentage(float percentage, bool immediately) {
    // 0 gives -533 and 100 gives 0. 50 gives floor(266.5) - 533 = -267.
    _target = std::floor(percentage * kBarSize.width / 100) - kBarSize.width;
    // Without this, only the target changes and update() does the moving.
    if (!immediately) return;
    _window->setPositionX(_target);
    _showPercentage();
}

void DownloadBar::onEnter() {
    CCNode::onEnter();
    scheduleUpdate();
}

void DownloadBar::update(float dt) {
    float x = _window->getPositionX();
    if (x == _target) return;
    utils::smoothTowardF(x, _target, 8, 0.05f);
    _window->setPositionX(x);
    _showPercentage();
}

void DownloadBar::_showPercentage() {
    const int percent = static_cast<int>(utils::mapRange(_window->getPositionX(), -kBarSize.width, 0, 0, 100, true));
    // The number is cut off, not rounded, so the end text waits until the window has fully
    // arrived.
    const bool isInstalling = percent >= 100;
    _percentage->setString(std::to_string(percent) + "%");
    _percentage->setVisible(!isInstalling);
    _installing->setVisible(isInstalling);
    // Must be checked before the loop below shows the dots. It starts them only on the change to
    // visible; otherwise further calls would set them back to the beginning.
    if (isInstalling && !_dots[0]->isVisible()) _startDots();
    for (Textfield* dot : _dots) dot->setVisible(isInstalling);
}

// They come one after another and go together.
void DownloadBar::_startDots() {
    constexpr float kStep = 0.4f, kFade = 0.2f;
    for (std::size_t i = 0; i < _dots.size(); ++i) {
        // Both waits add up to three steps for each dot, so all cycles last 1.6 seconds and stay
        // in time. The dots appear at 0, 0.4 and 0.8 seconds, and all fade out from 1.4.
        const auto before = static_cast<float>(i), after = static_cast<float>(_dots.size() - i);
        _dots[i]->stopAllActions();
        _dots[i]->setOpacity(0);
        _dots[i]->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(before * kStep), CCFadeIn::create(kFade),
                                                                       CCDelayTime::create(after * kStep), CCFadeOut::create(kFade))));
    }
}

}  // namespace vorlane
