#include "Screens/Case/Suspects/SuspectRuler.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Screens/Case/Suspects/SuspectRoom.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kMarks = 14;
constexpr float kFirstMark = 2;  // feet
constexpr float kSpan = 400;     // points from the smallest to the tallest
constexpr float kSmallestHeadY = 996;

}  // namespace

SuspectRuler* SuspectRuler::create(const std::vector<float>& heights, SuspectRoom* room, bool isRed) {
    auto* ruler = autoreleased(new SuspectRuler);
    ruler->addChild(ruler->_room = room);
    ruler->_build(heights, isRed);
    return ruler;
}

void SuspectRuler::_build(const std::vector<float>& heights, bool isRed) {
    for (const float height : heights) {
        if (height <= 0) continue;  // unknown
        _minHeight = std::min(_minHeight, height);
        _maxHeight = std::max(_maxHeight, height);
    }
    _pointsPerFoot = kSpan / (_maxHeight - _minHeight);
    for (int i = 0; i < kMarks; ++i) _addMark(i, isRed);
    showWall(0);
}

// "5'0" and a smaller "5'6", each with its line across the wall.
void SuspectRuler::_addMark(int halfFeet, bool isRed) {
    const bool isSmall = halfFeet % 2 == 1;
    const std::string ending = std::string(isSmall ? "_small" : "") + (isRed ? "_charge" : "");
    CCSprite* line = createSprite("casescreen_suspect_line" + ending);
    line->setAnchorPoint({0, 0.5f});
    utils::scaleToWidth(line, getWindowSize().width, false);
    _room->hang(line);
    CCNode* mark = CCNode::create();
    addSprite(mark, "casescreen_suspect_line_tag" + ending)->setAnchorPoint({0, 0.5f});

    TextStyle style(32);
    if (isRed) style.color = {255, 200, 180};
    const std::string text = std::to_string(static_cast<int>(kFirstMark) + halfFeet / 2) + "'" + (isSmall ? "6" : "0") + "\"";
    Textfield* label = Textfield::create(text, style, TextStroke(2, {11, 28, 46}, {}, 160));
    label->setScale(isSmall ? 0.9f : 1.2f);
    label->setPosition(isSmall ? 52 : 62, -2);
    mark->addChild(label);
    addChild(mark);
    _marks.push_back({line, mark});
}

float SuspectRuler::getHeadY(float height) const {
    return kSmallestHeadY + (std::clamp(height, _minHeight, _maxHeight) - _minHeight) * _pointsPerFoot;
}

void SuspectRuler::showWall(float duration) {
    _moveMarks(platform::getSafeAreaInsets().left - 8, kSmallestHeadY + (kFirstMark - _minHeight) * _pointsPerFoot, _pointsPerFoot, duration);
}

// Closer, so that the marks lie wider apart, and beside the profile.
void SuspectRuler::showSuspect(float height, float duration) {
    const float pointsPerFoot = (_pointsPerFoot - 209) * 1.18f + 260;
    const float shown = std::clamp(height, _minHeight, _maxHeight);
    _moveMarks(getWindowSize().width / 2 - 95, kLargeHeadY + (kFirstMark - shown) * pointsPerFoot, pointsPerFoot, duration);
}

void SuspectRuler::_moveMarks(float x, float twoFeetY, float pointsPerFoot, float duration) {
    for (std::size_t i = 0; i < _marks.size(); ++i) {
        const CCPoint place(x, twoFeetY + static_cast<float>(i) * pointsPerFoot / 2);
        for (CCNode* part : {_marks[i].line, _marks[i].tag}) {
            part->stopAllActions();
            if (duration > 0) part->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, place)));
            else part->setPosition(place);
        }
    }
    _room->show(twoFeetY, pointsPerFoot, duration);
}

}  // namespace vorlane
