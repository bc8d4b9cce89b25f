#include "Case/SuspectNode.h"

#include <cstdlib>

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/DialogNode.h"
#include "Case/nodeRecord.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

// "5'10" is five feet and ten inches. The ruler on the wall counts an inch as a thirteenth.
float readHeight(const std::string& text) {
    const std::vector<std::string> parts = utils::split(text, "'");
    if (parts.empty()) return 0;
    const int inches = parts.size() > 1 ? std::atoi(parts[1].c_str()) : 0;
    return static_cast<float>(std::atoi(parts[0].c_str())) + static_cast<float>(inches) / 13;
}

}  // namespace

SuspectNode::SuspectNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _attributes(readInts(record, "attributes")),
      _matchingEvidence(readInts(record, "matching_evidence")),
      _features(utils::getDictionaryForKey(record, "features")),
      _height(readHeight(utils::getStringForKey(_features, "height"))),
      _multiple(readInt(record, "multiple", 1)) {}

bool SuspectNode::hasAttribute(int id) const { return utils::contains(_attributes, id); }

bool SuspectNode::matchesEvidence(Node* evidence) const { return evidence && utils::contains(_matchingEvidence, evidence->getId()); }

// What a talk brings is announced, and given, only the first time.
void SuspectNode::talk(bool repeat) {
    if (_dialog && repeat) _dialog->repeat();
    else if (_dialog) _dialog->start();
}

int SuspectNode::getTalkStarCost() const { return _dialog ? _dialog->getStarCost() : 0; }

// At the very end everybody has said everything.
NodeState SuspectNode::getTalkState() const {
    const Case* owner = getCase();
    const ChapterNode* last = owner->getChargeChapter();
    if (last && last->getState() == NodeState::Done && owner->getCurrentChapterProgress() >= 1) return NodeState::Locked;
    return _dialog ? _dialog->getState() : NodeState::Locked;
}

bool SuspectNode::isAccused() const {
    const ChargeNode* charge = getCase()->getChargeNode();
    return charge && charge->isAccused(getId());
}

void SuspectNode::assignOrder() {
    if (_order < 0) _order = _getNextOrder(getCase()->getSuspectNodes());
}

// --- attributes and evidence: known is done

void AttributeNode::unlock() {
    if (getCase()->isRestoring()) getCase()->addUpdatedNode(this);  // else a popup will tell of it
    Node::unlock();
    complete();
}

EvidenceNode::EvidenceNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record), _relatedTo(utils::getStringForKey(record, "related_to")) {}

void EvidenceNode::unlock() {
    Case* owner = getCase();
    if (this != owner->getVictim() && !owner->isMurderWeapon(this)) owner->addUnlockedNode(this);
    Node::unlock();
    complete();
}

void EvidenceNode::addEndCinematicsOf(Node* unlocked) {
    for (Node* trigger : getTriggers()->as<Node>()) trigger->addEndCinematicsOf(unlocked);
}

}  // namespace vorlane
