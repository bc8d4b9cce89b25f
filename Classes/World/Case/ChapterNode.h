#pragma once

#include "Case/Node.h"

namespace vorlane {

// A chapter of the story. Its tasks add their weights up to the whole.
class ChapterNode : public Node {
public:
    ChapterNode(int caseId, int id, CCDictionary* record);

    int getPartner() const { return _partner; }  // -1: the case's
    int getWeightSum() const { return _weightSum; }
    int getDoneWeight() const { return _doneWeight; }
    void addDoneWeight(Node* task);                                // kept with the game
    void setCompleted(bool completed) { _completed = completed; }  // another chapter follows it

    int getStarCost() const override { return _getStarCostForGroup(_starCostVariants); }
    bool shouldPlayCinematics(const std::vector<int>& dialogs) const override { return !dialogs.empty(); }
    void unlock() override;
    void launch() override;
    void onCompleted() override;
    void save(CCDictionary* record) const override;

private:
    bool _beginsTutorial() const;

    int _weightSum, _partner;
    int _doneWeight = 0;
    bool _completed = false, _told = false;  // its opening has been heard to the end
    RefPtr<CCDictionary> _starCostVariants;
};

// The last step of a case. In the first case it also stands for the way to the second one ("unlock_case_two"), and keeps the records.
class EndCaseNode : public Node {
public:
    EndCaseNode(int caseId, int id, CCDictionary* record);

    int getStarCost() const override { return _getStarCostForGroup(_starCostVariants); }
    void unlock() override;
    void launch() override;
    void prepareEnd() override;
    void onCompleted() override;

private:
    bool _keepsRecords;
    RefPtr<CCDictionary> _starCostVariants;
};

// The last step of a city's last case.
class EndCityNode : public EndCaseNode {
public:
    using EndCaseNode::EndCaseNode;
    void unlock() override;
};

// A place of the story, with its scenes.
class LocationNode : public Node {
public:
    using Node::Node;
};

}  // namespace vorlane
