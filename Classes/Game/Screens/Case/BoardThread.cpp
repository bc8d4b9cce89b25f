/*
 * Draws the thread as an arc of a large circle whose middle lies above the pins. The circle is
 * worked out once at creation; each update then draws a larger share of the arc until it is whole.
 */
#include "Screens/Case/BoardThread.h"

#include <algorithm>
#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kSag = 18, kDrawTime = 0.5f;
constexpr ccColor4F kEdge{0.478f, 0.078f, 0.157f, 1}, kStrand{0.941f, 0.322f, 0.353f, 1};

float getAngle(const CCPoint& way) {  // from straight up, to the right
    const float angle = std::atan2(way.x, way.y) * 180 / static_cast<float>(M_PI);
    // Keeps both ends near 180 degrees, such as 197 and 163; with -163 for the first, the arc
    // would run the long way round.
    return angle < 0 ? angle + 360 : angle;
}

}  // namespace

BoardThread* BoardThread::create(const CCPoint& from, const CCPoint& to) {
    auto* thread = autoreleased(new BoardThread);
    const CCPoint way = to - from;
    const float length = way.getLength();
    // The circle passes through both pins, and its arc bulges kSag from the line between them:
    // pins 240 apart give (14400 + 324) / 36 = 409. They must not coincide, as their distance is a
    // divisor below.
    thread->_radius = (length * length / 4 + kSag * kSag) / (2 * kSag);
    thread->_middle = (from + to) / 2 + CCPoint(-way.y, way.x) * ((thread->_radius - kSag) / length);
    thread->_start = getAngle(from - thread->_middle);
    thread->_end = getAngle(to - thread->_middle);
    thread->addChild(thread->_edge = QBDrawNode::create());
    thread->addChild(thread->_strand = QBDrawNode::create());
    for (const CCPoint& pin : {from, to}) addSprite(thread, "casescreen_locations_pin_red", pin);
    thread->_draw(0);
    thread->scheduleUpdate();
    return thread;
}

void BoardThread::update(float dt) {
    _elapsed = std::min(kDrawTime, _elapsed + dt);
    _draw(_elapsed / kDrawTime);
    if (_elapsed == kDrawTime) unscheduleUpdate();
}

void BoardThread::_draw(float share) {
    constexpr int kSegments = 24;
    const float end = _start + (_end - _start) * share;
    _edge->drawRing(_middle, kSegments, _radius - 3.5f, _radius + 3.5f, kEdge, kEdge, _start, end);
    _strand->drawRing(_middle, kSegments, _radius - 2, _radius + 2, kStrand, kStrand, _start, end);
}

}  // namespace vorlane
