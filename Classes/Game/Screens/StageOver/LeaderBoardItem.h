#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ScoreLabel;
class Textfield;
class User;

// One row of the leader board: place, portrait, name and score.
class LeaderBoardItem : public CCNodeRGBA {
public:
    static constexpr float kHeight = 98;

    static LeaderBoardItem* create(User* user, const std::string& name, int score, bool isPlayer);

    void setPlace(int place);  // from 0; the first three wear crowns
    void moveTo(float y, bool animated);
    void celebrate();

private:
    void _build(User* user, const std::string& name, int score, bool isPlayer);
    void _buildPortrait(User* user);

    int _place = -1;
    CCNode* _placeSign = nullptr;
};

}  // namespace vorlane
