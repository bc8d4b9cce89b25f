#pragma once

#include "Case/Node.h"

namespace vorlane {

class DialogLine;

// One dialog. As a task it is a talk with a suspect; others are played around the nodes that name them.
class DialogNode : public Node {
public:
    DialogNode(int caseId, int id, CCDictionary* record);
    ~DialogNode() override;

    int getFirstSuspectId() const { return _suspectIds.empty() ? -1 : _suspectIds.front(); }  // -1: not a talk
    bool isStartLeft() const { return _startLeft; }
    const std::string& getAction() const { return _action; }  // a text key, for the notebook
    const std::vector<RefPtr<DialogLine>>& getLines() const { return _lines; }
    const std::string& getSplitScreenResource() const { return _splitScreenResource; }
    const std::string& getSplitScreenSide() const { return _splitScreenSide; }
    const std::string& getStyle() const { return _style; }       // "flashback" or ""
    CCDictionary* getIntertitle() const { return _intertitle; }  // "caption" and "type"; or null

    void repeat();  // without what it brings; then the game goes on with the suspects

    int getStarCost() const override;
    bool hasUnlockPopups() const override;
    void showUnlockPopups(Continuation continuation) override;
    void unlock() override;
    void launch() override;
    void onCompleted() override;

private:
    std::vector<RewardItemData> _takeRewards() const;

    std::vector<int> _suspectIds;
    bool _startLeft;
    std::string _action, _splitScreenResource, _splitScreenSide, _style;
    std::vector<RefPtr<DialogLine>> _lines;
    RefPtr<CCDictionary> _intertitle;
};

// Something that a dialog line can show as a card, maybe from another case.
class QuoteNode : public Node {
public:
    QuoteNode(int caseId, int id, CCDictionary* record);
    const std::string& getSourceCaseId() const { return _sourceCaseId; }  // as text; "" for none

private:
    std::string _sourceCaseId;
};

}  // namespace vorlane
