#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class LeaderBoardItem;
class User;

class LeaderBoardDelegate {
public:
    virtual ~LeaderBoardDelegate() = default;
    virtual void onLeaderBoardFinished() {}  // the player has arrived at his place; always comes, and once
    virtual void onLeaderBoardInvite() {}    // then he may ask for more people
};

// The best scores of a scene: the player among teammates and the people of the city. He climbs past everybody whom this play has beaten.
// A card; its place is the middle of its upper edge.
class LeaderBoard : public CCNodeRGBA {
public:
    static constexpr float kWidth = 728;  // of a row
    static constexpr const char* kPlayerId = "0";

    // Scores by id (see Player::getTeammateScores), the player's under "0"; and his best one before this play.
    static LeaderBoard* create(CCDictionary* scores, int scoreBefore);
    ~LeaderBoard() override;
    void setDelegate(LeaderBoardDelegate* delegate) { _delegate = delegate; }  // not held

    void show();
    void finishSteps();          // at once, where the player ends
    void raiseScore(int score);  // of the player, who has got more points since
    bool hasPendingSteps() const { return _place > _lastPlace; }
    // The player's place among the first three (from 0) when this play has brought him there, else -1.
    int getPodiumIndex() const { return _lastPlace < 3 && _lastPlace < _firstPlace ? _lastPlace : -1; }
    std::vector<User*> getPassedUsers() const;  // other players whom this play has beaten, the best one first

private:
    struct Entry {
        std::string id;
        int score;
    };

    void _readScores(CCDictionary* scores, int scoreBefore);
    int _countBetter(int score) const;
    void _buildRows();
    void _buildPlayerRow();
    void _buildList();
    void _nextStep();
    void _arrange(bool animated);
    void _finish();
    void _onInvite();
    void _hideInvitation(float dt);
    int _getFirstVisible() const;

    std::vector<Entry> _entries;                     // of the others, the best one first
    std::vector<RefPtr<User>> _users;                // the same
    std::vector<LeaderBoardItem*> _rows;             // children; the same
    LeaderBoardItem* _playerRow = nullptr;           // child
    ControlButton* _invitation = nullptr;            // child, below them; null when the team is complete
    CCColoredNode<CCClippingNode>* _list = nullptr;  // child; holds them all
    int _playerScore = 0;
    int _firstPlace = 0, _place = 0, _lastPlace = 0;  // of the player: before this play, now shown, and after it
    bool _isFinished = false;
    LeaderBoardDelegate* _delegate = nullptr;
};

}  // namespace vorlane
