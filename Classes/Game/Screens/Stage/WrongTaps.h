#pragma once

#include "Screens/Stage/MissCounter.h"
#include "Screens/Stage/Tilt.h"

namespace vorlane {

// Answers taps on nothing: a cross where the finger was, and a pause for the player who only guesses. Lies over the scene, below the bars.
class WrongTaps : public CCNode, public TiltDelegate {
public:
    static WrongTaps* create();

    // False when it is no mistake: the second half of a double click on a find, or one of several fingers.
    bool add(const CCTouch* touch);
    static void showMark(CCNode* layer, const CCPoint& point);
    bool isPausing() const { return _tilt != nullptr; }
    void endPause();  // at once; the music stays as it is
    void onTiltEnded() override;

private:
    void _startTilt();

    MissCounter _counter;
    Tilt* _tilt = nullptr;  // a child, while it runs
};

}  // namespace vorlane
