#pragma once

#include <array>
#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"
#include "Screens/Case/ShownRank.h"

namespace vorlane {

class CaseBoard;
class LocationsHappyHourBanner;
class StageBox;

// The board of the case with its scenes, in a grid of three by three, and beside it how the player ranks among the teammates. A touch
// selects a scene, the next one plays it. New scenes open before the player's eyes.
class CaseScreenLocations : public CaseScreenTab {
public:
    static CaseScreenLocations* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

    void highlightStages(const std::vector<int>* stageIds);  // instead of those before; null changes nothing
    std::vector<int> getHighlightedStages() const;
    void refreshRanks(bool updated);  // the teammates' scores have come, or won't

    void build() override;
    void onShow() override;
    void onHide() override;
    void setInteractionBlocked(bool blocked) override;
    bool touchBegan(CCTouch* touch, CCEvent* event) override;
    void touchEnded(CCTouch* touch, CCEvent* event) override { touchCancelled(); }
    void touchCancelled() override;
    int getChosenNode() const override;
    void choose(int nodeId) override;
    void update(float dt) override;

private:
    using CaseScreenTab::CaseScreenTab;

    void _buildRoom(const CCPoint& middle);
    void _addPicture(const std::string& name, const CCPoint& place, const CCPoint& anchor);
    void _buildPanel();
    void _buildBoxes();
    void _hangThreads();
    std::vector<StageBox*> _getBoxes() const;  // those that the case has
    bool _canSelect(const StageBox* box) const;
    void _selectBox(StageBox* box);

    void _updateRank();
    void _showMedal(const std::string& kind);
    void _addShine(const std::string& medalFrame);
    void _sweepShine(float dt);
    void _addRankNumber(int rank);
    void _updateCrowns();
    void _playUnlocks();
    void _buildHappyHourBanner(float gap);
    void _endHappyHour();

    bool _blocked = false;

    // children
    CaseBoard* _board = nullptr;
    CCNode* _panel = nullptr;

    // While the tab is shown.
    struct Shown {
        bool unlockPending = false, unlockRunning = false;
        ShownRank rank{1.25f};

        // children
        std::array<StageBox*, 9> boxes{};  // by place; null where the case has no scene
        StageBox* selectedBox = nullptr;
        CCNode* threads = nullptr;
        CCNode *medal = nullptr, *crowns = nullptr;     // of the panel; what is counted anew
        CCNode* shine = nullptr;                        // on the medal
        LocationsHappyHourBanner* happyHour = nullptr;  // while one runs for this case
    };
    Shown _shown;
};

}  // namespace vorlane
