/*
 * Tells whether a scene can be played and at what cost, and lets an investigation act on behalf of
 * its scene. getState asks the stars first, then the linked investigation, and falls back to the
 * node's own state. InvestigateNode::setState makes that link when the task opens and cuts it when
 * the task is done. Shared methods go through the virtual getStageId, so that an investigation
 * reads the stars of its scene, and records that scene as the last played, instead of using its
 * own id.
 */
#include "Case/StageNode.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/nodeRecord.h"
#include "Case/stageIds.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

StageNode::StageNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _mode(utils::getStringForKey(record, "mode")),
      _neededStars(utils::getIntForKey(record, "needed_stars")),
      _preset(readInt(record, "preset", -1)),
      _presetVariants(utils::getDictionaryForKey(record, "preset_variants")) {
    if (_mode.empty()) _mode = "normal";
}

CCDictionary* StageNode::getPresetDictionary() const {
    CCDictionary* presets = CCDictionary::create();
    putInt(presets, "preset", _preset);
    if (_presetVariants) presets->setObject(_presetVariants, "preset_variants");
    return presets;
}

const std::vector<int>& StageNode::getKeyItems() const {
    // The list is returned by reference, so the empty one has to outlive the call.
    static const std::vector<int> none;
    return none;
}

// --- stars

NodeState StageNode::getStarStatus() const {
    if (!isStarGated()) return NodeState::Open;
    const int earned = Player::getInstance()->getCaseStarsEarned(getCaseId());
    return earned < _neededStars ? NodeState::NotEnoughStars : NodeState::EnoughStars;
}

int StageNode::getStars() const { return Player::getInstance()->getStageStars(getCaseId(), getStageId(), getCase()->isElite()); }

int StageNode::getStartCost() const {
    const int cost = FlashVars::getRuleInt(hasAllStars() ? "all_stars_start_stage_cost" : "start_stage_cost");
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(getCaseId());
    // An event can lower the price but not raise it: a cost of 20 becomes 10 with an event value
    // of 10, and stays 20 with a value of 30.
    return event && event->kind == "energy_cost" ? std::min(cost, event->value) : cost;
}

bool StageNode::isPlayable() const {
    const NodeState state = getState();
    return state == NodeState::Open || state == NodeState::Done || state == NodeState::EnoughStars;
}

// Whether the notebook shall point out what the new stars can pay.
bool StageNode::isHintWanted() const {
    const Case* owner = getCase();
    if (!owner->hasAffordableTask()) return false;
    const Node* chapter = owner->getCurrentChapter();
    if (getCaseId() <= 2 && chapter && chapter->getId() == kStartNode) return true;
    const Player* player = Player::getInstance();
    // Exactly one available star counts here. With two or more unspent the hint stays away, except
    // in the start chapter handled above.
    return player->starsEarned && player->getAvailableStars(getCaseId()) == 1;
}

// --- from opening to its end

NodeState StageNode::getState() const {
    // For a star-gated scene the stars outrank the rest, so neither its stored _state nor a linked
    // investigation shows here.
    if (isStarGated()) return getStarStatus();
    return _investigation ? _investigation->getState() : _state;
}

void StageNode::start() {
    if (_investigation) _investigation->start();
    else Node::start();
}

void StageNode::launch() {
    Node::launch();
    HappyHourManager::getInstance()->refreshCurrent(HappyHourManager::getInstance()->getCurrentEventId());
    CaseView::getInstance()->prepareStage(this);
}

void StageNode::markDone() {
    _firstCompletion = isHintWanted();
    getCase()->lastPlayedStage = getStageId();
    Node::markDone();
}

void StageNode::onCompleted() { CaseView::getInstance()->showCase(kLocationsTab, false); }

// --- investigations

InvestigateNode::InvestigateNode(int caseId, int id, CCDictionary* record)
    : StageNode(caseId, id, record), _stageId(readInt(record, "stage", -1)), _keyItems(readInts(record, "key_items")) {}

StageNode* InvestigateNode::getStage() const { return getCase()->getStageNodeById(_stageId); }

std::string InvestigateNode::getName() const {
    const StageNode* stage = getStage();
    return stage ? stage->getName() : "";
}

std::string InvestigateNode::getViewResource() const {
    const StageNode* stage = getStage();
    return stage ? stage->getViewResource() : "";
}

std::string InvestigateNode::getAppResource() const {
    const StageNode* stage = getStage();
    return stage ? stage->getAppResource() : "";
}

bool InvestigateNode::hasKeyItem(int nodeId) const { return utils::contains(_keyItems, nodeId); }

// The scene is open, and done, with its investigation.
void InvestigateNode::setState(NodeState state) {
    StageNode* stage = getStage();
    // Only a task that isn't done takes over the scene, so opening a finished one again leaves the
    // link as it is.
    if (stage && _state != NodeState::Done && state == NodeState::Open) stage->linkInvestigation(this);
    if (stage && _state != NodeState::Done && state == NodeState::Done) {
        stage->setState(NodeState::Done);
        // Another investigation may have been linked to the scene meanwhile, and its link must
        // survive. If this one stayed linked, the scene would go on answering with a finished
        // task.
        if (stage->getInvestigation() == this) stage->linkInvestigation(nullptr);
    }
    StageNode::setState(state);
}

void InvestigateNode::unlock() {
    StageNode::unlock();
    Player::getInstance()->copyHighScoreToElite(getCaseId(), _stageId);
}

}  // namespace vorlane
