#pragma once

#include "vorlane.h"

namespace vorlane {

class ChapterNode;
class ClueNode;
class DialogNode;
class DialogScreenDelegate;
class Node;
class StageNode;
class Teammate;

// What the steps of a case ask the game to show. Keeps the story apart from the screens that tell it.
class CaseView {
public:
    static CaseView* getInstance();
    static void setInstance(CaseView* view);  // not held; null: the game's own one
    virtual ~CaseView() = default;

    // --- screens
    virtual void showCase(int tab, bool skipSave);
    virtual void playDialog(DialogNode* dialog, DialogScreenDelegate* delegate);
    virtual void prepareStage(StageNode* stage);  // partner and ride; then the case plays it
    virtual void playStage(StageNode* stage, Teammate* partner);
    virtual bool playMinigame(ClueNode* clue);  // false when its mode names no game
    virtual void leaveCase();                   // it is solved

    // --- curtains for the next change of screens
    virtual void announceCase(bool elite);
    virtual void announceChapter(ChapterNode* chapter);
    virtual void announceProgress(Node* task);

    virtual void refreshStars();
    virtual void refreshRanks(bool known);  // the teammates' scores have come, or won't
};

}  // namespace vorlane
