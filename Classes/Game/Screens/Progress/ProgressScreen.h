#pragma once

#include <string>
#include <vector>

#include "App/TransitionScreen.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Managers/SyncManager.h"

namespace vorlane {

class Case;
class ChapterScenery;
class ChapterTheatre;
class ControlButton;
class Node;
class Textfield;

// The curtain after a task of the case. It stops half open before the picture of the chapter, and shows how far that has come and what
// the task has earned; the player sends it on.
class ProgressScreen : public TransitionScreen, public SyncManagerDelegate {
public:
    static ProgressScreen* create(Node* task);  // pays the rewards, too
    ~ProgressScreen() override;
    void update(float dt) override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void onRewardKeysReceived(bool success, CCDictionary* keys) override;

protected:
    void onCloseFinished() override;
    void onOpenFinished() override;

private:
    explicit ProgressScreen(Node* task);

    // --- what the task has brought. The case may be closed before the curtain shows it
    void _collectRewards();
    void _awardMedals(Case* current);
    void _awardStickers(const Case* current);
    std::string _findNextName(const Case* current) const;

    // --- the theatre in the opening
    void _buildTheatre();
    void _moveTheatre();

    // --- above and below it
    void _build();
    void _buildTitle();
    void _buildBar();
    void _buildRewards();
    float _addReward(CCNode* row, const RewardItemData& reward, float x) const;
    void _buildNextChapterLine();
    float _getButtonY() const;
    void _buildContinueButton();

    // --- the bar fills; then what comes of it
    void _startBar();
    void _showProgress(float width);
    void _celebrateChapter();
    void _finish();
    bool _isRatingWanted() const;
    void _setButtonsBlocked(bool blocked);
    void _onContinue();

    // --- now and then it is worth telling, and brings the neighbours a gift
    void _askForGift();
    void _makeRoomForGift();
    void _addShareButton();
    void _onShare();

    const int _caseId;
    std::string _chapterName, _picture, _killer;
    std::string _nextName;                               // of what the chapter has opened; "" when that isn't told
    float _barWidth = 0, _barTarget = 0, _barSpeed = 0;  // points, points a second
    bool _isChapterCompleted = false;
    std::vector<RewardItemData> _rewards;

    const bool _isWide;
    float _raise = 0;  // of everything below the picture, and lowering of what is above, where the picture leaves more room
    bool _isBuilt = false;
    enum { kWaiting, kRunning, kFull } _barPhase = kWaiting;
    int _shownPercent = -1;
    std::string _giftKey;  // "" when there is none
    bool _isAskingForGift = false, _isRatingDue = false;

    // children
    ChapterScenery* _scenery = nullptr;
    ChapterTheatre* _theatre = nullptr;
    CCNode* _giftSpinner = nullptr;
    CCNodeRGBA *_content = nullptr, *_earnings = nullptr;
    CCNode* _barHolder = nullptr;
    CCScale9Sprite* _bar = nullptr;
    Textfield* _percent = nullptr;
    ControlButton *_continueButton = nullptr, *_shareButton = nullptr;
};

}  // namespace vorlane
