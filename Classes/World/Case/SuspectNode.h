#pragma once

#include "Case/Node.h"

namespace vorlane {

class DialogNode;

// Somebody who may be the killer.
class SuspectNode : public Node {
public:
    SuspectNode(int caseId, int id, CCDictionary* record);

    const std::vector<int>& getAttributes() const { return _attributes; }
    bool hasAttribute(int id) const;
    bool matchesEvidence(Node* evidence) const;
    CCDictionary* getFeatures() const { return _features; }  // "age", "weight", "height", "eyes", "blood"; may be null
    float getHeight() const { return _height; }              // in feet; 0 when unknown
    int getMultiple() const { return _multiple; }            // how many people it stands for

    // --- the talk that waits with this suspect
    void setDialogNode(DialogNode* dialog) { _dialog = dialog; }
    void talk(bool repeat);
    int getTalkStarCost() const;
    NodeState getTalkState() const;

    bool isAccused() const;
    void assignOrder() override;
    bool isTask() const override { return false; }

private:
    std::vector<int> _attributes, _matchingEvidence;
    RefPtr<CCDictionary> _features;
    float _height;
    int _multiple;
    DialogNode* _dialog = nullptr;
};

// What is known of the killer, and what a suspect can be: a habit, a trait, a piece of clothing.
class AttributeNode : public Node {
public:
    using Node::Node;
    void unlock() override;
    bool isTask() const override { return false; }
    bool isSavable() const override { return false; }
};

class EvidenceNode : public Node {
public:
    EvidenceNode(int caseId, int id, CCDictionary* record);

    const std::string& getRelatedTo() const { return _relatedTo; }  // "feature", "attribute", "height" or another word
    void unlock() override;
    void addEndCinematicsOf(Node* unlocked) override;  // for those that trigger it
    bool isTask() const override { return false; }
    bool isSavable() const override { return false; }

private:
    std::string _relatedTo;
};

}  // namespace vorlane
