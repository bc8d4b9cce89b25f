#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Screens/Case/NotePad/NotePadTaskNodes.h"

// What the notebook offers once a case is solved: medals to improve, prizes for stars, another play.
namespace vorlane {

// Unlock the next city: the end of a city's last case.
class NotePadEndCityNode : public NotePadEndCaseNode {
public:
    using NotePadEndCaseNode::NotePadEndCaseNode;

protected:
    std::string getActionText() const override;
    CCNode* createPictureSprite() override;
};

// Win the gold medal, or in elite mode the gold ring: leads to the scenes that still lack stars.
class NotePadGoldMedalNode : public NotePadNodeListNode {
public:
    NotePadGoldMedalNode();
    void onPress() override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "VR_NotePadGoldMedalButton"; }
    CCNode* createPictureSprite() override;
};

// Turn stars into a prize.
class NotePadStarBurnerNode : public NotePadNodeListNode {
public:
    explicit NotePadStarBurnerNode(const RewardItemData& prize);
    int getStars() const { return _prize.cost; }

    void onPress() override;
    void onStarsSpent() override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "BtnGetFor"; }
    CCNode* createPictureSprite() override;
    ControlButton* createButton() override;

private:
    const RewardItemData _prize;
};

// Buy the rest of a case that is sold by itself: takes the place of its next chapter.
class NotePadBuyCaseNode : public NotePadNodeListNode {
public:
    explicit NotePadBuyCaseNode(Node* node);
    void build() override;
    void onPress() override;

protected:
    ControlButton* createButton() override;

private:
    void _addText(const std::string& textKey, float y, float maxScale);
};

// Play the case again: in elite mode after the gold medal, and for the collection after that.
class NotePadReplayNode : public NotePadNodeListBigNode {
public:
    explicit NotePadReplayNode(bool forCollection);
    void onPress() override;
    void popupWillClose(Popup* popup) override;
    void popupDidClose(Popup* popup) override;

protected:
    std::string getActionText() const override;
    std::string getDescriptionKey() const override { return _forCollection ? "CollectionModeTaskDescription" : "VR_NotePadEliteModeDesc"; }
    std::string getButtonTextKey() const override { return "ActionUnlock"; }
    CCNode* createPictureSprite() override;
    std::string getBadgeFrame() const override { return _forCollection ? "notepad_collection_mode_icon" : "notepad_elite_mode_icon"; }

private:
    const bool _forCollection;
};

}  // namespace vorlane
