#include "Case/ChargeNode.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/nodeRecord.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

ChargeNode::ChargeNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _killer(utils::getIntForKey(record, "killer")),
      _victim(utils::getIntForKey(record, "victim")),
      _weapon(utils::getIntForKey(record, "weapon")),
      _evidence(readInts(record, "evidence")) {
    _tellStartAtEnd();
}

void ChargeNode::linkTriggers(CCDictionary* nodes) {
    std::vector<int> ids = _evidence;
    ids.insert(ids.end(), {_victim, _weapon});
    for (const int id : ids) {
        if (auto* node = static_cast<Node*>(nodes->objectForKey(std::to_string(id)))) addTrigger(node);
    }
}

void ChargeNode::addAccused(int suspectId) {
    if (!utils::contains(_accused, suspectId)) _accused.push_back(suspectId);
}

// After the arrest nobody can be accused any more, until the last chapter brings new talks.
bool ChargeNode::isAccused(int suspectId) const {
    if (_state != NodeState::Done) return utils::contains(_accused, suspectId);
    const ChapterNode* chapter = getCase()->getChargeChapter();
    return !chapter || chapter->getState() != NodeState::Done;
}

void ChargeNode::unlock() {
    Node::unlock();
    if (!getCase()->isRestoring()) getCase()->chargeAnnouncementPending = true;
}

void ChargeNode::markDone() {
    _firstCompletion = true;
    Player::getInstance()->saveTogether([this] {
        Node::markDone();
        _accused.clear();
        getCase()->compactAfterCharge();
        if (getCase()->isReplayed()) Player::getInstance()->removeReplayingCase(getCaseId(), false);
    });
}

void ChargeNode::onCompleted() { CaseView::getInstance()->showCase(kSuspectsTab, false); }

// --- the saved game

bool ChargeNode::restore(CCDictionary* record) {
    if (!record->objectForKey("already_accused")) return Node::restore(record);
    _accused = readInts(record, "already_accused");
    _accused.erase(std::remove(_accused.begin(), _accused.end(), _killer), _accused.end());  // a case can be told anew, with another killer
    return false;
}

bool ChargeNode::isSavable() const { return _state == NodeState::Done || (_state == NodeState::Open && !_accused.empty()); }

void ChargeNode::save(CCDictionary* record) const {
    Node::save(record);
    if (_state == NodeState::Done) return record->removeObjectForKey("already_accused");
    CCArray* accused = CCArray::create();
    for (const int id : _accused) accused->addObject(CCInteger::create(id));
    record->setObject(accused, "already_accused");
}

}  // namespace vorlane
