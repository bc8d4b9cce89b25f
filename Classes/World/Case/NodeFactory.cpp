#include "Case/NodeFactory.h"

#include <map>
#include <string>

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

using Maker = Node* (*)(int caseId, int id, CCDictionary* record);
const std::map<std::string, Maker> kMakers = {
    {"stage", make<StageNode>},         {"investigate", make<InvestigateNode>},
    {"clue", make<ClueNode>},           {"sample", make<SampleNode>},
    {"chapter", make<ChapterNode>},     {"suspect", make<SuspectNode>},
    {"attribute", make<AttributeNode>}, {"evidence", make<EvidenceNode>},
    {"charge", make<ChargeNode>},       {"end_case", make<EndCaseNode>},
    {"end_city", make<EndCityNode>},    {"unlock_case_two", make<EndCaseNode>},
    {"location", make<LocationNode>},   {"dialog", make<DialogNode>},
    {"quote", make<QuoteNode>},
};

}  // namespace

Node* createNode(int caseId, int id, CCDictionary* record) {
    const auto maker = kMakers.find(utils::getStringForKey(record, "type"));
    Node* node = (maker == kMakers.end() ? make<Node> : maker->second)(caseId, id, record);
    node->autorelease();
    return node;
}

}  // namespace vorlane::NodeFactory
