#include "Case/ClueNode.h"

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/nodeRecord.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

// Every list of a list of lists, as one value each.
template <class Value>
std::vector<Value> readEach(CCArray* list, Value (*read)(CCArray*)) {
    std::vector<Value> values;
    for (int i = 0; list && i < list->count(); ++i) {
        if (auto* inner = dynamic_cast<CCArray*>(list->objectAtIndex(i))) values.push_back(read(inner));
    }
    return values;
}

ClueNode::Runes readRunes(CCArray* list) {
    ClueNode::Runes runes;
    for (int i = 0; i < list->count(); ++i) runes.push_back(utils::getStringAtIndex(list, i));
    return runes;
}

// Numbers are written from 1 on.
std::vector<int> readPlaces(CCArray* list) {
    std::vector<int> places;
    for (int i = 0; list && i < list->count(); ++i) places.push_back(utils::getIntAtIndex(list, i) - 1);
    return places;
}

int readExamineResult(CCDictionary* record) {
    if (!record || !record->objectForKey("examine_result")) return -1;
    const std::vector<int> ids = readInts(record, "examine_result");
    return ids.empty() ? 0 : ids.front();
}

}  // namespace

ClueNode::ClueNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _mode(utils::getStringForKey(record, "mode")),
      _examineResult(readExamineResult(record)),
      _additionalResources(readTexts(record, "additional_resource")),
      _findScale(readFloat(record, "find_scale", 1)),
      _findTheSameParams(utils::getArrayForKey(record, "find_the_same_params")) {
    _readDecode(utils::getDictionaryForKey(record, "decode_params"));
    _readCleaner(utils::getDictionaryForKey(record, "cleaner_params"));
    _readMicroscope(utils::getDictionaryForKey(record, "microscope_params"));
    _readDecrypt(utils::getDictionaryForKey(record, "decrypt_params"));
}

void ClueNode::_readDecode(CCDictionary* params) {
    _decodeProblem = readEach(utils::getArrayForKey(params, "problem"), readRunes);
    _decodeSolution = readEach(utils::getArrayForKey(params, "solution"), readRunes);
    _decodeTraps = readEach<std::vector<Runes>>(utils::getArrayForKey(params, "traps"), [](CCArray* trap) { return readEach(trap, readRunes); });
}

void ClueNode::_readCleaner(CCDictionary* params) {
    _cleanerDensity = readInt(params, "density", _cleanerDensity);
    _cleanerWeight = readFloat(params, "weight", _cleanerWeight);
    _cleanerScale = readFloat(params, "scale", _cleanerScale);
}

void ClueNode::_readMicroscope(CCDictionary* params) {
    CCArray* steps = utils::getArrayForKey(params, "steps");
    for (int i = 0; steps && i < steps->count(); ++i) {
        auto* step = dynamic_cast<CCDictionary*>(steps->objectAtIndex(i));
        _microscopeSteps.push_back({utils::getIntForKey(step, "goal"), utils::getIntForKey(step, "type"), utils::getIntForKey(step, "total")});
    }
}

void ClueNode::_readDecrypt(CCDictionary* params) {
    _decryptCodes = readEach(utils::getArrayForKey(params, "codes"), readPlaces);
    _decryptSymbols = readTexts(params, "symbols");
    _decryptOrder = readPlaces(utils::getArrayForKey(params, "force_specific_order"));
}

std::string ClueNode::getKind() const { return _mode.substr(0, _mode.find('_')); }

const Node* ClueNode::getResult() const {
    if (getState() != NodeState::Done) return nullptr;
    if (_examineResult >= 0) return getCase()->getNodeById(_examineResult);
    return getChildren()->count() > 0 ? static_cast<Node*>(getChildren()->objectAtIndex(0)) : nullptr;
}

std::string ClueNode::getExamineViewResource() const {
    const Node* result = getResult();
    return result ? result->getViewResource() : getViewResource();
}

void ClueNode::assignOrder() {
    if (_order < 0) _order = _getNextOrder(getCase()->getClueNodes());
}

// Without a game for it, it would hold up the case for good.
void ClueNode::launch() {
    Node::launch();
    if (!CaseView::getInstance()->playMinigame(this)) complete();
}

void ClueNode::onCompleted() { CaseView::getInstance()->showCase(kExamineTab, false); }

}  // namespace vorlane
