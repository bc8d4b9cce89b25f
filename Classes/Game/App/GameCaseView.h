/*
 * Implements the case's view without any state of its own: what it needs it gets from the game's
 * singletons at the time of the call.
 */
#pragma once

#include "Case/CaseView.h"

namespace vorlane {

// Shows what a case asks for: on the game's screens, behind its curtain.
class GameCaseView : public CaseView {
public:
    void showCase(CaseTab tab, bool skipSave) override;
    void playDialog(DialogNode* dialog, DialogScreenDelegate* delegate, bool isHeard) override;
    void prepareStage(StageNode* stage) override;
    void playStage(StageNode* stage, Teammate* partner) override;
    // False if the clue has no minigame screen; nothing has been switched then.
    bool playMinigame(ClueNode* clue) override;
    void leaveCase() override;
    void reportDamagedCase() override;

    void showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<RewardItemData>& rewards, Continuation continuation) override;
    void showPlayerNamePopups(Continuation continuation) override;

    // These set the curtain for a screen switch that is still to come.
    void announceCase(bool elite) override;
    void announceChapter(ChapterNode* chapter) override;
    void announceProgress(Node* task) override;

    // Both do nothing while the counter or the case screen isn't there.
    void refreshStars() override;
    void refreshRanks(bool known) override;
};

}  // namespace vorlane
