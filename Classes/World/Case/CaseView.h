#pragma once

#include <functional>
#include <vector>

#include "vorlane.h"

namespace vorlane {

class ChapterNode;
class ClueNode;
class DialogNode;
class DialogScreenDelegate;
class Node;
struct RewardItemData;
class StageNode;
class Teammate;

// In the order of CaseScreen::_buildTabs, and of kTabs in CaseScreenBar.cpp.
enum CaseTab { kLocationsTab, kExamineTab, kLabTab, kSuspectsTab };

// What the steps of a case ask the game to show. Keeps the story apart from the screens that tell it: the game hands its view over when it
// starts, before any case is opened.
class CaseView {
public:
    static CaseView* getInstance() { return _instance; }
    static void setInstance(CaseView* view) { _instance = view; }  // not held
    virtual ~CaseView() = default;

    // --- screens
    virtual void showCase(CaseTab tab, bool skipSave) = 0;
    virtual void playDialog(DialogNode* dialog, DialogScreenDelegate* delegate, bool isHeard) = 0;  // then only its last line
    virtual void prepareStage(StageNode* stage) = 0;                                                // partner and ride; then the case plays it
    virtual void playStage(StageNode* stage, Teammate* partner) = 0;
    virtual bool playMinigame(ClueNode* clue) = 0;  // false when its mode names no game
    virtual void leaveCase() = 0;                   // it is solved; whatever screen shows

    // --- popups; the case goes on after the last one, or at once when there is none
    using Continuation = std::function<void()>;
    virtual void showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<RewardItemData>& rewards, Continuation continuation) = 0;
    virtual void showPlayerNamePopups(Continuation continuation) = 0;
    virtual void reportDamagedCase() = 0;  // it couldn't be opened

    // --- curtains for the next change of screens
    virtual void announceCase(bool elite) = 0;
    virtual void announceChapter(ChapterNode* chapter) = 0;
    virtual void announceProgress(Node* task) = 0;

    virtual void refreshStars() = 0;
    virtual void refreshRanks(bool known) = 0;  // the teammates' scores have come, or won't

private:
    static inline CaseView* _instance = nullptr;
};

}  // namespace vorlane
