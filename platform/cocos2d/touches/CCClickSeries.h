#pragma once

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCTouch;

// People double-click, and click on. Clicks at one place, each within half a second of the one before, are a series.
//
// What a click does it does once: the rest of its series reaches nobody for 0.4 seconds. What comes under the finger during a
// series was not meant by it, and hears none of it for a second and a half; what decides something never does. Both times begin with what
// has happened, not with clicks that nobody has heard, so who clicks on gets on.
class CCClickSeries {
public:
    static CCClickSeries& shared();  // of the director's dispatcher

    // --- from whoever does something with a click
    void dropRepeats();  // it has counted
    void changeStage();  // something has gone, and what lay below it is new to the finger, too
    void startAnew();    // the next click begins a series, wherever it falls

    // --- from pictures in which one looks for things. They hear every click, as the next thing may lie beside the last one; but the rest of a
    // series that has been answered is no mistake, and undoes nothing.
    void setAnswered(const CCTouch& touch);
    bool isAnswered(const CCTouch& touch) const;
    bool isMistake(const CCTouch& touch) const;  // when it has met nothing, or the wrong thing; several fingers zoom, or rest

    // --- from nodes: when they have come, and whether a touch belongs to a series that had begun by then
    struct Moment {
        int series = 0;   // counted from 1
        double time = 0;  // seconds; the game may run for days
    };
    Moment getNow() const { return {_series, _time}; }
    bool isNew(const Moment& arrival, const CCTouch& touch, bool decides) const;

    // --- from the dispatcher
    void begin(CCTouch& touch);
    void goOn(const CCTouch& touch);  // it has moved or ended
    bool isDropped(const CCTouch& touch) const;
    void update(float dt) { _time += dt; }

private:
    bool _isRepeated(const CCTouch& touch) const;

    RefPtr<CCTouch> _last;
    double _time = 0, _lastTime = 0;
    int _series = 0, _answered = 0;
    Moment _stageChange;
    Moment _silence;  // the series that reaches nobody, and until when
};

}  // namespace cocos2d
