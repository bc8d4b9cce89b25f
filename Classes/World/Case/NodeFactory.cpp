/*
 * Turns the records of a case file into nodes, and translates between the kind names written there
 * and NodeKind. Both directions go through one table: createNode calls the maker in the row that
 * matches the record's "type", while findKind and getName read the other columns. A search without
 * a match falls back to the first row, so an unknown type yields a plain node instead of null.
 */
#include "Case/NodeFactory.h"

#include <algorithm>
#include <iterator>

#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/ClueNode.h"
#include "Case/DialogNode.h"
#include "Case/SampleNode.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Util/utilsData.h"

namespace vorlane::NodeFactory {

namespace {

template <class Kind>
Node* make(int caseId, int id, CCDictionary* record) {
    return new Kind(caseId, id, record);
}

// The plain row must stay first, since find falls back to it by position. Two kinds may share a
// class, as "end_case" and "unlock_case_two" do, so the class alone doesn't tell the kind.
constexpr struct Kind {
    const char* name;
    NodeKind kind;
    Node* (*make)(int caseId, int id, CCDictionary* record);
} kKinds[] = {
    {"", NodeKind::Plain, make<Node>},
    {"stage", NodeKind::Stage, make<StageNode>},
    {"investigate", NodeKind::Investigate, make<InvestigateNode>},
    {"clue", NodeKind::Clue, make<ClueNode>},
    {"sample", NodeKind::Sample, make<SampleNode>},
    {"chapter", NodeKind::Chapter, make<ChapterNode>},
    {"suspect", NodeKind::Suspect, make<SuspectNode>},
    {"attribute", NodeKind::Attribute, make<AttributeNode>},
    {"evidence", NodeKind::Evidence, make<EvidenceNode>},
    {"quote", NodeKind::Quote, make<QuoteNode>},
    {"charge", NodeKind::Charge, make<ChargeNode>},
    {"end_case", NodeKind::EndCase, make<EndCaseNode>},
    {"end_city", NodeKind::EndCity, make<EndCityNode>},
    {"unlock_case_two", NodeKind::UnlockCaseTwo, make<EndCaseNode>},
    {"location", NodeKind::Location, make<LocationNode>},
    {"dialog", NodeKind::Dialog, make<DialogNode>},
};

template <class Condition>
const Kind& find(Condition condition) {
    const Kind* found = std::find_if(std::begin(kKinds), std::end(kKinds), condition);
    return found == std::end(kKinds) ? kKinds[0] : *found;
}

const Kind& findByName(const std::string& name) {
    return find([&](const Kind& kind) { return kind.name == name; });
}

}  // namespace

Node* createNode(int caseId, int id, CCDictionary* record) {
    Node* node = findByName(utils::getStringForKey(record, "type")).make(caseId, id, record);
    // The caller gets no ownership and must retain the node to keep it beyond the current
    // autorelease pool.
    node->autorelease();
    return node;
}

NodeKind findKind(const std::string& name) { return findByName(name).kind; }

const char* getName(NodeKind kind) {
    return find([kind](const Kind& each) { return each.kind == kind; }).name;
}

}  // namespace vorlane::NodeFactory
