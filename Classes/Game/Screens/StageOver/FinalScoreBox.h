#pragma once

#include "Widget/TitleBox.h"

namespace vorlane {

class ScoreLabel;
class Textfield;

// The sum of a scene's points. Held down, it tells what they are for (see ScoreBubble).
class FinalScoreBox : public TitleBox {
public:
    static constexpr float kCountingTime = 1.5f;

    static FinalScoreBox* create();

    void animateTo(int value);
    void setScore(int value);  // at once
    void showHighScore(bool animated);
    CCPoint getScorePosition() const;  // in the box
    CCRect getTouchArea() const;       // the same

private:
    void _build();
    void _placeInfo();
    void _burst();

    ScoreLabel* _score = nullptr;
    CCSprite* _info = nullptr;
    Textfield* _highScore = nullptr;
};

}  // namespace vorlane
