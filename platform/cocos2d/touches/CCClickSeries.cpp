#include "cocos2d/touches/CCClickSeries.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace cocos2d {

namespace {

constexpr float kPause = 0.5f, kWay = 30;           // seconds and points between two clicks of a series
constexpr float kOnceTime = 0.4f, kNewTime = 1.5f;  // seconds

}  // namespace

CCClickSeries& CCClickSeries::shared() { return CCDirector::sharedDirector()->getTouchDispatcher()->getClicks(); }

void CCClickSeries::dropRepeats() { _silence = {_series, _time + kOnceTime}; }

void CCClickSeries::changeStage() { _stageChange = getNow(); }

void CCClickSeries::startAnew() { _last = nullptr; }

bool CCClickSeries::isNew(const Moment& arrival, const CCTouch& touch, bool decides) const {
    const Moment& last = arrival.time < _stageChange.time ? _stageChange : arrival;
    return touch.getSeries() <= last.series && (decides || _time - last.time < kNewTime);
}

// What a click does comes when the finger leaves, so that is when the time begins. A drag is no click.
bool CCClickSeries::_isRepeated(const CCTouch& touch) const {
    if (!_last || _time - _lastTime >= kPause) return false;
    const CCPoint place = touch.getLocation();
    return place.getDistance(_last->getStartLocation()) <= kWay && place.getDistance(_last->getLocation()) <= kWay;
}

void CCClickSeries::begin(CCTouch& touch) {
    if (!_isRepeated(touch)) ++_series;
    touch.setSeries(_series);
    _last = &touch;
    _lastTime = _time;
}

void CCClickSeries::goOn(const CCTouch& touch) {
    if (_last == &touch) _lastTime = _time;
}

void CCClickSeries::setAnswered(const CCTouch& touch) { _answered = touch.getSeries(); }

bool CCClickSeries::isAnswered(const CCTouch& touch) const { return touch.getSeries() == _answered; }

bool CCClickSeries::isMistake(const CCTouch& touch) const { return touch.wasAlone() && !isAnswered(touch); }

// It may have come a frame ago, which is long on a slow computer.
bool CCClickSeries::isDropped(const CCTouch& touch) const {
    const CCDirector* director = CCDirector::sharedDirector();
    const double frame = director->getStepCount() * director->getAnimationInterval();
    return touch.getSeries() == _silence.series && _time - frame < _silence.time;
}

}  // namespace cocos2d
