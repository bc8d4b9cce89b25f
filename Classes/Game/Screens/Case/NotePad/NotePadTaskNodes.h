/*
 * Declares one entry class for each kind of task, each filling in the hooks of a shared base with
 * texts, icon, picture, cost and press. The last one builds on the big entry and supplies a
 * description and a badge as well. Most hooks are protected, as they answer questions of the base
 * class, while a press and a finished payment come in through public methods. The entries point to
 * nodes of the case and don't delete them.
 */
#pragma once

#include "Screens/Case/NotePad/NotePadNodeListBigNode.h"

// The tasks of a case, as the notebook lists them.
namespace vorlane {

// Pointers are all that this header needs of these types. The source file includes the full ones,
// which it needs to pass them on as Node.
class ChapterNode;
class ChargeNode;
class ClueNode;
class DialogNode;
class EndCaseNode;
class InvestigateNode;
class StageNode;

// Go to a crime scene.
class NotePadInvestigateNode : public NotePadNodeListNode {
public:
    // Takes the stage from the node once, here; a stage set later wouldn't be noticed.
    explicit NotePadInvestigateNode(InvestigateNode* node);
    // Adds a timer to the usual build, because this cost can change while the entry is on show.
    void build() override;
    void onPress() override;

protected:
    std::string getActionText() const override;
    std::string getNodeName() const override;
    std::string getButtonTextKey() const override { return "BtnGo"; }
    CCNode* createPictureSprite() override;
    std::string getIconFrame() const override { return "notepad_icon_magnifier"; }
    Cost getCost() const override;

private:
    // The parameter is what the cocos2d scheduler calls with; it isn't used.
    void _updateCost(float dt);

    StageNode* const _stage;  // or null
    // Energy cost found at the last look; build() sets it before the timer can compare.
    int _shownCost = 0;
};

// Talk to a suspect.
class NotePadDialogNode : public NotePadNodeListNode {
public:
    explicit NotePadDialogNode(DialogNode* node);
    void onPress() override;

protected:
    std::string getActionText() const override;
    std::string getNodeName() const override;
    std::string getButtonTextKey() const override { return "BtnTalk"; }
    CCNode* createPictureSprite() override;
    std::string getIconFrame() const override { return "notepad_icon_suspect"; }
    Cost getCost() const override;
    // Swaps the two colours when the title is an action with marked parts.
    void colorTitle(Textfield* title, int nameStart, const std::vector<int>& marked) const override;

private:
    std::string _getSuspectName() const;

    // The same node that the base gets, kept under its own type for its action and suspect.
    DialogNode* const _dialog;
};

// Examine a clue.
class NotePadClueNode : public NotePadNodeListNode {
public:
    explicit NotePadClueNode(ClueNode* node);
    void onPress() override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "BtnGo"; }
    std::string getIconFrame() const override { return "notepad_forensic_icon"; }
    // Shown on the entry but not taken by it: onPress() just leads to the examine tab.
    Cost getCost() const override;
};

// Arrest the killer.
class NotePadChargeNode : public NotePadNodeListNode {
public:
    explicit NotePadChargeNode(ChargeNode* node);
    void onPress() override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "ActionCharge"; }
    // As with a clue, the press doesn't take these stars.
    Cost getCost() const override;
    CCNode* createPictureSprite() override;
    ControlButton* createButton() override;
};

// Begin the next chapter.
class NotePadChapterNode : public NotePadNodeListNode {
public:
    explicit NotePadChapterNode(ChapterNode* node);
    void onPress() override;
    // Begins the chapter; onPress() merely asks for the payment.
    void onStarsSpent() override;

protected:
    std::string getActionText() const override;
    // Depends on whether the chapter costs stars.
    std::string getButtonTextKey() const override;
    CCNode* createPictureSprite() override;
    ControlButton* createButton() override;
};

// Unlock the next case.
class NotePadEndCaseNode : public NotePadNodeListBigNode {
public:
    explicit NotePadEndCaseNode(EndCaseNode* node);
    void onPress() override;
    // Clears the tutorial away if this was its last node, then starts the node.
    void onStarsSpent() override;

protected:
    std::string getActionText() const override;
    // Depends on whether the next case is still marked as coming soon.
    std::string getDescriptionKey() const override;
    std::string getButtonTextKey() const override { return "ActionUnlock"; }
    CCNode* createPictureSprite() override;
    std::string getBadgeFrame() const override { return "notepad_padlock"; }
    float getBadgeTurn() const override { return 15; }
    ControlButton* createButton() override;
};

}  // namespace vorlane
