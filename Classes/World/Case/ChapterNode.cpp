#include "Case/ChapterNode.h"

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/StageNode.h"
#include "Case/nodeRecord.h"
#include "Case/stageIds.h"
#include "Player/Player.h"
#include "Player/stageFare.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

void endWithChargeChapter(const Node* end) {
    if (ChapterNode* chapter = end->getCase()->getChargeChapter()) chapter->setCompleted(true);
}

}  // namespace

// --- chapters

ChapterNode::ChapterNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _weightSum(utils::getIntForKey(record, "weight_sum")),
      _partner(readInt(record, "partner", -1)),
      _starCostVariants(utils::getDictionaryForKey(record, "star_cost_variants")) {
    _tellStartAtEnd();
}

void ChapterNode::addDoneWeight(Node* task) {
    _doneWeight += task->getWeight();
    if (getCase()->getCurrentChapter() == this) Player::getInstance()->setCaseWeight(getCaseId(), _doneWeight);
}

bool ChapterNode::_beginsTutorial() const { return getId() == kStartNode && Player::getInstance()->isInTutorial(); }

void ChapterNode::unlock() {
    Node::unlock();
    getCase()->setCurrentChapter(this);
}

void ChapterNode::launch() {
    Node::launch();
    complete();
}

// A new player finds himself in the first scene at once.
void ChapterNode::onCompleted() {
    if (StageNode* first = _beginsTutorial() ? getCase()->getStageNodeById(kFirstInvestigation) : nullptr) {
        stageFare::pay(first->getStartCost());
        return first->start();
    }
    _told = true;
    getCase()->saveProgress();
    CaseView::getInstance()->announceChapter(this);
    CaseView::getInstance()->showCase(kLocationsTab, isFirstStart());
}

void ChapterNode::save(CCDictionary* record) const {
    Node::save(record);
    if (_completed) putBool(record, "completed", true);
    else record->removeObjectForKey("completed");
    if (_told) putBool(record, "told", true);
}

// --- ends

EndCaseNode::EndCaseNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _keepsRecords(getKind() == NodeKind::UnlockCaseTwo),
      _starCostVariants(utils::getDictionaryForKey(record, "star_cost_variants")) {}

void EndCaseNode::unlock() {
    Node::unlock();
    if (getId() == kEndCaseNode) endWithChargeChapter(this);
}

// In one save with the case that it leads to. The way to the second case is also the way out of the tutorial.
void EndCaseNode::launch() {
    Node::launch();
    Player::getInstance()->saveTogether([this] {
        if (_keepsRecords) Player::getInstance()->setTutorialMode(0);
        complete();
    });
}

void EndCaseNode::prepareEnd() {
    setState(NodeState::Done);
    if (!_keepsRecords) getCase()->compactAfterEnd();
}

void EndCaseNode::onCompleted() {
    if (!_keepsRecords) getCase()->compactAfterEnd();
    CaseView::getInstance()->leaveCase();
}

void EndCityNode::unlock() {
    EndCaseNode::unlock();
    endWithChargeChapter(this);
}

}  // namespace vorlane
