#pragma once

#include "Case/Node.h"

namespace vorlane {

class InvestigateNode;

// A scene of the case. Some open only when enough stars were earned. While an investigation of it is open, it speaks for the scene.
class StageNode : public Node {
public:
    StageNode(int caseId, int id, CCDictionary* record);

    int getStageId() const override { return getId(); }
    const std::string& getMode() const { return _mode; }  // "normal", "puzzle", "time_attack", "differences"
    int getNeededStars() const { return _neededStars; }   // 0: opened by the story
    CCDictionary* getPresetDictionary() const;            // "preset" and "preset_variants"
    virtual bool isStarGated() const { return _neededStars != 0; }
    NodeState getStarStatus() const;  // Open (not star-gated), NotEnoughStars or EnoughStars
    int getStars() const;             // of the player, 0 to 5
    bool hasAllStars() const { return getStars() > 4; }
    int getStartCost() const;  // in energy; what a task costs in stars is getStarCost()
    bool isPlayable() const;
    bool isNewlyUnlocked() const { return _newlyUnlocked; }
    void setNewlyUnlocked(bool newlyUnlocked) { _newlyUnlocked = newlyUnlocked; }

    virtual bool isInvestigate() const { return false; }
    virtual const std::vector<int>& getKeyItems() const;  // node ids of what is to be found
    virtual bool hasKeyItem(int nodeId) const { return false; }
    virtual bool isHintWanted() const;

    InvestigateNode* getInvestigation() const { return _investigation; }  // the open one, or null
    void linkInvestigation(InvestigateNode* node) { _investigation = node; }

    NodeState getState() const override;
    void start() override;
    void launch() override;
    void markDone() override;
    void onCompleted() override;
    bool allowDropRecord() override { return false; }
    bool isSavable() const override { return false; }  // its scores are kept by the scene itself

private:
    std::string _mode;
    int _neededStars;
    int _preset;
    RefPtr<CCDictionary> _presetVariants;
    InvestigateNode* _investigation = nullptr;
    bool _newlyUnlocked = false;
};

// A task that sends the player to a scene, to find what belongs to the case.
class InvestigateNode : public StageNode {
public:
    InvestigateNode(int caseId, int id, CCDictionary* record);

    int getStageId() const override { return _stageId; }
    StageNode* getStage() const;  // or null
    std::string getName() const override;
    std::string getViewResource() const override;
    std::string getAppResource() const override;

    bool isInvestigate() const override { return true; }
    const std::vector<int>& getKeyItems() const override { return _keyItems; }
    bool hasKeyItem(int nodeId) const override;
    bool isHintWanted() const override { return true; }

    void setState(NodeState state) override;
    void unlock() override;
    bool allowDropRecord() override { return Node::allowDropRecord(); }
    bool isSavable() const override { return Node::isSavable(); }

private:
    int _stageId;
    std::vector<int> _keyItems;
};

}  // namespace vorlane
