#pragma once

#include "Widget/TitleBox.h"

namespace vorlane {

class ScoreLabel;

// The sum of a scene's points; its place is the middle of the number. Held down, it tells what they are for (see ScoreBubble).
class FinalScoreBox : public TitleBox {
public:
    static constexpr float kCountingTime = 1.5f;

    static FinalScoreBox* create();

    void animateTo(int value);
    void setScore(int value);  // at once
    void showHighScore(bool animated);
    CCRect getTouchArea() const;  // in the box

private:
    void _build();
    void _placeInfo();
    void _burst();

    ScoreLabel* _score = nullptr;
    CCSprite* _info = nullptr;
    CCNodeRGBA* _highScore = nullptr;
};

}  // namespace vorlane
