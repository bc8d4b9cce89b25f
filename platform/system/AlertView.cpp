/*
 * Lays out a panel with an optional title, a message and its buttons, all from labels and painted
 * boxes. create builds the view once; message and buttons are measured first, since their heights
 * decide the panel's. Touches arrive through the buttons of Cover and keys through press, and both
 * end in _onTap with a button's index. The view does not take itself away after an answer: that is
 * left to the callback.
 */
#include "system/AlertView.h"

#include <algorithm>
#include <utility>

#include "cocos2d/director/CCDirector.h"
#include "system/Application.h"
#include "system/BoxPainting.h"
#include "system/Label.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr float kPanelWidth = 1340, kMargin = 90, kGap = 40;
constexpr float kTitleHeight = 150, kButtonHeight = 150;
constexpr float kLargestMessage = 700;  // height; a longer one gets smaller letters
constexpr float kShadow = 60;           // around the panel
constexpr ccColor3B kMessageColor{217, 239, 255};
constexpr ccColor4B kInk{11, 28, 46, 255};

// In lines of about the same length: as narrow as it gets without another one. It gets its outline, which takes the most time, when that is known.
Label* createMessage(const std::string& message) {
    constexpr float kStep = 20;
    float width = kPanelWidth - 2 * kMargin, tooNarrow = 0, height = 0;
    LabelStyle style{0, kMessageColor, 0, width};
    const auto measureHeight = [&] { return Label::create(message, style)->getSize().height; };
    // Stops at the first size that fits. If even 34 is too high, it is used all the same and the
    // panel grows with the message.
    for (const float size : {72.0f, 62.0f, 52.0f, 42.0f, 34.0f}) {
        style.size = size;
        height = measureHeight();
        if (height <= kLargestMessage) break;
    }
    // Halves the span between a width that keeps the height and one that is too narrow, so width
    // is at each moment a valid answer. With a very short text it goes 1160, 580, 290, 145, 72.5,
    // 36.25, 18.125 and stops.
    while (width - tooNarrow > kStep) {
        style.width = (tooNarrow + width) / 2;
        (measureHeight() <= height ? width : tooNarrow) = style.width;
    }
    style.width = width;
    style.stroke = 8;
    return Label::create(message, style);
}

// One or two short buttons stand side by side, others below one another. From the first to the last.
std::vector<CCRect> placeButtons(const std::vector<std::string>& texts) {
    // (1340 - 180 - 40) / 2 = 560. One text that needs more sends both buttons into the column.
    const float halfWidth = (kPanelWidth - 2 * kMargin - kGap) / 2;
    const bool sideBySide = texts.size() <= 2 && std::all_of(texts.begin(), texts.end(), [&](const std::string& text) {
                                return Cover::measureButton(text, kButtonHeight) <= halfWidth;
                            });
    const float width = sideBySide ? halfWidth : 900, count = static_cast<float>(texts.size());
    std::vector<CCRect> boxes;
    for (float i = 0; i < count; ++i) {
        // Counted from the panel's middle: two buttons in a row begin at -580 and 20, one alone at
        // -280.
        const float x = sideBySide ? (i - count / 2) * (width + kGap) + kGap / 2 : -width / 2;
        // Counted upwards from the lowest button, so three lie at 380, 190 and 0. The first must
        // stay the highest: _build takes its upper edge as the height of the whole group.
        const float y = sideBySide ? 0 : (count - 1 - i) * (kButtonHeight + kGap);
        boxes.emplace_back(x, y, width, kButtonHeight);
    }
    return boxes;
}

}  // namespace

AlertView::AlertView(const AlertText& text, std::function<void(int button)> onTap) : Cover(0.6f), _text(text), _onTap(std::move(onTap)) {}

AlertView* AlertView::create(const AlertText& text, std::function<void(int button)> onTap) {
    auto* view = autoreleased(new AlertView(text, std::move(onTap)));
    view->_build();
    return view;
}

void AlertView::press(Key key) {
    // The callback may remove the view from the overlay; this reference keeps it and its _onTap
    // alive until the call is over.
    const RefPtr<AlertView> held = this;
    if (key == Key::Escape) _onTap(_text.wayOut);
    else if (_text.buttons.size() == 1) _onTap(0);
}

void AlertView::_build() {
    Label* message = createMessage(_text.message);
    const std::vector<CCRect> buttons = placeButtons(_text.buttons);
    const float messageHeight = message->getSize().height, buttonsHeight = buttons.front().getMaxY();
    // The title's plate is centred on the panel's upper edge, so half of it, 75, hangs into the
    // panel and the message starts at 165 instead of 90.
    const float top = _text.title.empty() ? kMargin : kMargin + kTitleHeight / 2;
    const CCSize size(kPanelWidth, top + messageHeight + kMargin / 2 + buttonsHeight + kMargin);
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    const CCRect panel((window.width - size.width) / 2, (window.height - size.height) / 2, size.width, size.height);

    _buildPanel(panel);
    if (!_text.title.empty()) _buildTitle(_text.title, {panel.getMidX(), panel.getMaxY()});
    message->setPosition(panel.getMidX(), panel.getMaxY() - top - messageHeight / 2);
    addChild(message);
    for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
        const CCPoint corner = buttons[i].origin + CCPoint(panel.getMidX(), panel.getMinY() + kMargin);
        addButton(_text.buttons[i], CCRect(corner, buttons[i].size), i == _text.preferred ? ButtonColor::Green : ButtonColor::Blue,
                  [this, i] { _onTap(i); });
    }
}

void AlertView::_buildPanel(const CCRect& box) {
    const CCSize size = box.size;
    const auto inset = [size](float by) { return CCRect(kShadow + by, kShadow + by, size.width - 2 * by, size.height - 2 * by); };
    BoxPainting painting(CCSize(size.width + 2 * kShadow, size.height + 2 * kShadow));
    // Softness 60 lets the shadow fade out 30 beyond its box. As it also lies 16 lower, it reaches
    // 46 below the panel, within the 60 that the picture has to spare.
    painting.add(CCRect(kShadow, kShadow + 16, size.width, size.height), 56, {0, 0, 0, 130}, {0, 0, 0, 130}, kShadow);
    // From here each box leaves a rim of the one before, so the order matters. The radius shrinks
    // with the inset to keep the rims even round the corners.
    painting.add(inset(0), 62, kInk, kInk);
    painting.add(inset(5), 57, {184, 230, 255, 255}, {79, 159, 216, 255});
    painting.add(inset(18), 46, kInk, kInk);
    painting.add(inset(22), 42, {44, 95, 138, 255}, {23, 50, 79, 255});
    painting.add(inset(36), 30, {15, 39, 64, 255}, {22, 58, 92, 255});
    CCSprite* sprite = painting.createSprite();
    sprite->setPosition(box.getMidX(), box.getMidY());
    addChild(sprite);
}

void AlertView::_buildTitle(const std::string& title, const CCPoint& centre) {
    Label* label = Label::create(title, {92, ccWHITE, 12});
    label->fitInto(kPanelWidth - 2 * kMargin);
    // A title 300 wide would need 480 and gets 700; a long one stops at the panel's width.
    const CCSize size(std::clamp(label->getSize().width + 2 * kMargin, 700.0f, kPanelWidth), kTitleHeight);

    BoxPainting painting(size);
    const auto inset = [size](float by) { return CCRect(by, by, size.width - 2 * by, size.height - 2 * by); };
    painting.add(inset(0), 18, kInk, kInk);
    painting.add(inset(6), 12, {255, 240, 190, 255}, {255, 214, 120, 255});
    painting.add(inset(11), 9, {255, 224, 138, 255}, {217, 138, 19, 255});
    CCSprite* plate = painting.createSprite();
    plate->setPosition(centre);
    addChild(plate);
    label->setPosition(centre);
    addChild(label);
}

}  // namespace os
