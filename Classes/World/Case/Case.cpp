/*
 * Keeps the record of one case and answers questions about the graph of its steps and the player's
 * progress in it. Nodes are found by id in _nodes, while lists such as _openNodes and _chapters
 * hold those of one state or kind, and the accusation's node leads to victim, weapon and killer.
 * When a node is done, unlockChildren() passes that on to its children and its chapter. Stars,
 * medals and scores are not stored here but asked from the player each time.
 */
#include "Case/Case.h"

#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Case/stageIds.h"
#include "Case/storyOrder.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"

namespace vorlane {

// --- the record

Case::Status Case::parseStatus(const std::string& text) {
    if (text == "available") return Available;
    // An unknown or empty status counts as closed.
    return text == "coming_soon" ? ComingSoon : Closed;
}

Case* Case::create(int caseId, CCDictionary* record, int districtId) { return autoreleased(new Case(caseId, record, districtId)); }

Case::Case(int caseId, CCDictionary* record, int districtId)
    : _id(caseId),
      _caseNumber(utils::getIntForKey(record, "case_number")),
      _districtId(districtId),
      _totalStars(utils::getIntForKey(record, "total_stars")),
      _status(parseStatus(utils::getStringForKey(record, "status"))),
      _releaseDate{utils::getIntForKey(record, "release_day"), utils::getIntForKey(record, "release_month"),
                   utils::getIntForKey(record, "release_year")},
      _endCity(utils::getBoolForKey(record, "end_city")),
      _hasReports(!utils::getBoolForKey(record, "no_reports")),
      _source(utils::getStringForKey(record, "src")) {
    // Methods such as getCurrentChapter() use their lists without a null check, so the graph's
    // fields must be usable from the start.
    _clearGraph();
}

Case::~Case() {
    close(true);
    // A sync still under way must not report to a deleted case.
    SyncManager::getInstance()->cancelDelegate(this);
}

std::string Case::getNameForId(int caseId) {
    const std::string key = "Case" + std::to_string(caseId) + "Name";
    if (TextManager::hasText(key)) return TextManager::getText(key);
    // Only the current city's cases are at hand here. For others the number comes from the id: 203
    // gives 3.
    const Case* here = CurrentCity::getInstance()->getCase(caseId);
    return TextManager::getTextWithArgs("CaseNumberLowerCase", {std::to_string(here ? here->getCaseNumber() : caseId % 100)});
}

// --- nodes

Node* Case::getNodeById(int id) const { return _nodes ? static_cast<Node*>(_nodes->objectForKey(std::to_string(id))) : nullptr; }
// These getters check the type as well: an id that belongs to another kind of node gives null,
// just like an unknown one.
StageNode* Case::getStageNodeById(int id) const { return dynamic_cast<StageNode*>(getNodeById(id)); }
ChapterNode* Case::getChapterNodeById(int id) const { return dynamic_cast<ChapterNode*>(getNodeById(id)); }
SuspectNode* Case::getSuspectNodeById(int id) const { return dynamic_cast<SuspectNode*>(getNodeById(id)); }
DialogNode* Case::getDialogNodeById(int id) const { return dynamic_cast<DialogNode*>(getNodeById(id)); }
EvidenceNode* Case::getEvidenceNodeById(int id) const { return dynamic_cast<EvidenceNode*>(getNodeById(id)); }
Node* Case::getAttributeNodeById(int id) const { return dynamic_cast<AttributeNode*>(getNodeById(id)); }

EvidenceNode* Case::getVictim() const { return _chargeNode ? getEvidenceNodeById(_chargeNode->getVictim()) : nullptr; }
EvidenceNode* Case::getMurderWeapon() const { return _chargeNode ? getEvidenceNodeById(_chargeNode->getWeapon()) : nullptr; }
SuspectNode* Case::getKiller() const { return _chargeNode ? getSuspectNodeById(_chargeNode->getKiller()) : nullptr; }
// The first check matters: without a known weapon, a null node would otherwise be equal to it.
bool Case::isMurderWeapon(Node* node) const { return node && node == getMurderWeapon(); }
bool Case::isKiller(int suspectId) const { return _chargeNode && _chargeNode->getKiller() == suspectId; }

void Case::addAccusedSuspect(int suspectId) {
    if (_chargeNode) _chargeNode->addAccused(suspectId);
}

int Case::getPartnerId() const {
    const ChapterNode* chapter = getCurrentChapter();
    // A partner set by the current chapter goes before that of the case.
    return chapter && chapter->getPartner() > 0 ? chapter->getPartner() : _partnerId;
}

// --- open nodes

bool Case::isOpenNode(int id) const {
    const Node* node = getNodeById(id);
    return node && _openNodes->containsObject(const_cast<Node*>(node));
}

void Case::addOpenNode(Node* node) {
    if (!_openNodes->containsObject(node)) _openNodes->addObject(node);
}

void Case::removeOpenNode(Node* node) { _openNodes->removeObject(node); }

// Takes a copy, so that later changes to the caller's array don't reach it. Null becomes an empty
// list, which lets isNewNode() do without a check.
void Case::setNewNodes(CCArray* nodes) { _newNodes = nodes ? CCArray::createWithArray(nodes) : CCArray::create(); }

bool Case::isNewNode(int id) const {
    Node* node = getNodeById(id);
    return node && _newNodes->containsObject(node);
}

bool Case::unlockChildren(Node* done) {
    bool unlocked = false;
    // Each child is tried, even after one has unlocked; a shortcut with || would skip the rest.
    for (Node* child : done->getChildren()->as<Node>()) unlocked |= child->tryUnlockBy(done);
    // The chapter gets the weight whether or not a child unlocked.
    if (ChapterNode* chapter = storyOrder::getChapterOf(done)) chapter->addDoneWeight(done);
    if (unlocked && !_restoring) _restoreOpened();
    return unlocked;
}

bool Case::hasAffordableTask() const {
    const int stars = Player::getInstance()->getAvailableStars(_id);
    for (const Node* node : _openNodes->as<Node>()) {
        if (node->isTask() && node->getStarCost() <= stars) return true;
    }
    return false;
}

// --- chapters

ChapterNode* Case::getCurrentChapter() const {
    // Runs from the end, so the last finished chapter wins. Before one is finished, the start node
    // stands in, which may itself be null.
    for (int i = _chapters->count() - 1; i >= 0; --i) {
        auto* chapter = static_cast<ChapterNode*>(_chapters->objectAtIndex(i));
        if (chapter->getState() == NodeState::Done) return chapter;
    }
    return getChapterNodeById(kStartNode);
}

float Case::getCurrentChapterProgress(int weight) const {
    const ChapterNode* chapter = getCurrentChapter();
    if (!chapter || chapter->getWeightSum() <= 0) return 0;
    // With a sum of 120, a done weight of 30 gives 0.25, and a given weight of 60 gives 0.5. A
    // weight above the sum is not cut off.
    return static_cast<float>(weight < 0 ? chapter->getDoneWeight() : weight) / static_cast<float>(chapter->getWeightSum());
}

void Case::setCurrentChapter(ChapterNode* chapter) {
    // Setting the same chapter again must not mark it as completed.
    if (_latestChapter && _latestChapter != chapter) _latestChapter->setCompleted(true);
    _latestChapter = chapter;
    if (chapter != _chargeChapter) return;
    // Once the accusation's chapter is reached, the suspects have no dialogs left to offer.
    for (SuspectNode* suspect : _suspects->as<SuspectNode>()) suspect->setDialogNode(nullptr);
}

// Without an accusation there is no such chapter, and a missing current one must not count as
// equal to it.
bool Case::isInChargeChapter() const { return _chargeChapter && getCurrentChapter() == _chargeChapter; }

// --- scenes

void Case::playStage(StageNode* stage, Teammate* partner) {
    if (stage && partner) CaseView::getInstance()->playStage(stage, partner);
}

CCDictionary* Case::getStagePreset(int id) const { return utils::getDictionaryForKey(_stagePresets, std::to_string(id)); }

int Case::getNumberOfStages() const {
    int count = 0;
    for (const int id : kStageIds) count += getStageNodeById(id) != nullptr;
    return count;
}

bool Case::isStageInvestigated(StageNode* stage) const {
    for (const InvestigateNode* node : _investigations->as<InvestigateNode>()) {
        // Investigations name the stage by its node id, whereas the scores in isStagePlayed() are
        // kept under getStageId().
        if (node->getStageId() == stage->getId() && node->getState() == NodeState::Done) return true;
    }
    return false;
}

bool Case::isStagePlayed(StageNode* stage) const {
    const StageScore score = Player::getInstance()->getStageScore(_id, stage->getStageId());
    // A current score of 0 therefore counts as played, and a negative one with no high score does
    // not.
    return score.high > 0 || score.current >= 0;  // a race can bring nothing
}

CCArray* Case::collectStarUnlockedStages() {
    // Null tells the caller that no stage waits for stars; an empty array means that some wait but
    // none has opened.
    if (_starGatedStages->count() == 0) return nullptr;
    CCArray* opened = CCArray::create();
    for (StageNode* stage : _starGatedStages->as<StageNode>()) {
        if (stage->getStarStatus() == NodeState::NotEnoughStars) continue;
        stage->setNewlyUnlocked(true);
        opened->addObject(stage);
    }
    // Removed only now, because the loop above still runs over that list. Each stage is thus
    // reported once.
    for (CCObject* stage : *opened) _starGatedStages->removeObject(stage);
    return opened;
}

// --- progress

bool Case::isStarted() const {
    const CCArray* records = Player::getInstance()->getCaseStages(_id, false, isElite());
    return records && records->count() > 0;
}

bool Case::isElite() const { return Player::getInstance()->isEliteCase(_id); }

bool Case::isReplayed() const { return Player::getInstance()->hasReplayedCase(_id); }

bool Case::canBeReplayed() const { return FlashVars::isIdAllowed(_id) && !CurrentCity::isPremiumCity(CurrentCity::getCityIdOfCase(_id)); }

// Case 1 is never counted, whatever its progress.
bool Case::isSolvedOnce() const { return _id != 1 && (isInChargeChapter() || isElite() || isReplayed()); }

bool Case::isNextCaseWaiting() const {
    const Player* player = Player::getInstance();
    // With case 11 as the current one, only case 12 can be waiting, and only while an end time is
    // set.
    return _id == player->getCurrentCase() + 1 && player->getEndCaseTime() > 0;
}

bool Case::isEndCaseDone() const { return _endCaseNode && _endCaseNode->getState() == NodeState::Done; }

bool Case::isEndCityDone() const { return _endCityNode && _endCityNode->getState() == NodeState::Done; }

// A case that isn't open gives false, even when the player has its stars.
bool Case::hasAllStars() const { return _opened && Player::getInstance()->getMissingStars(_id) == 0; }

bool Case::isFinishedWithAllStars() const { return (isEndCaseDone() || isEndCityDone()) && hasAllStars(); }

bool Case::hasMedal(int level, bool eliteShift) const {
    // Elite medals are counted on above gold: if gold were 3, level 2 would ask for 5. Levels
    // already above gold stay as they are, so they aren't raised twice.
    if (eliteShift && level <= kGoldMedal && isElite()) level += kGoldMedal;
    return Player::getInstance()->getCaseMedal(_id) >= level;
}

// --- what the player knows of the killer

void Case::addUnlockedNode(Node* node) {
    if (utils::contains(_unlockedNodes, node)) return;
    _unlockedNodes.push_back(node);
    // Nodes put back from the saved game were reported when they were first unlocked, so they must
    // not count again for the trophies.
    if (!_restoring) TrophyManager::getInstance()->onEvidenceUnlocked();
}

void Case::addUpdatedNode(Node* node) {
    if (!utils::contains(_updatedNodes, node)) _updatedNodes.push_back(node);
}

}  // namespace vorlane
