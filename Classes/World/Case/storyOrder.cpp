#include "Case/storyOrder.h"

#include <set>
#include <string>
#include <vector>

#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane::storyOrder {

namespace {

// Lies in a scene, or follows from what does.
bool isFound(const Node* node) {
    const NodeKind kind = node->getKind();
    return kind == NodeKind::Clue || kind == NodeKind::Sample || kind == NodeKind::Evidence || kind == NodeKind::Attribute;
}

// A chapter, the arrest, an end.
bool isMilestone(const Node* node) { return !isFound(node) && node->getKind() != NodeKind::Investigate && node->getKind() != NodeKind::Dialog; }

std::vector<Node*> listAncestors(const Node* node) {
    std::vector<Node*> ancestors;
    std::set<const Node*> known = {node};
    const auto addTriggersOf = [&](const Node* each) {
        for (Node* trigger : each->getTriggers()->as<Node>()) {
            if (known.insert(trigger).second) ancestors.push_back(trigger);
        }
    };
    addTriggersOf(node);
    for (std::size_t i = 0; i < ancestors.size(); ++i) addTriggersOf(ancestors[i]);
    return ancestors;
}

bool isForSale(Node* node) {
    const int caseId = node->getCaseId();
    if (!CurrentCity::isPremiumCity(CurrentCity::getCityIdOfCase(caseId)) || Player::getInstance()->hasExclusiveCase(caseId)) return false;
    const ChapterNode* chapter = getChapterOf(node);
    return chapter && chapter->getState() != NodeState::Done;
}

}  // namespace

ChapterNode* getChapterOf(Node* node) {
    auto* latest = dynamic_cast<ChapterNode*>(node);
    if (latest) return latest;
    for (Node* ancestor : listAncestors(node)) {
        auto* chapter = dynamic_cast<ChapterNode*>(ancestor);
        if (chapter && (!latest || chapter->getId() > latest->getId())) latest = chapter;
    }
    return latest;
}

// What lies in a scene can be examined once that was searched. All else waits for everything before it, of which an older version may have
// asked for the last part first.
void waitForAncestors(CCDictionary* nodes) {
    for (const auto& [id, node] : utils::getRecords<Node>(nodes)) {
        if (isFound(node)) continue;
        for (Node* ancestor : listAncestors(node)) node->addTrigger(ancestor);
    }
}

// They have been paid, so that nothing new is asked there.
void keepCompletedChapters(CCDictionary* nodes, CCDictionary* records) {
    for (const auto& [id, node] : utils::getRecords<Node>(nodes)) {
        if (isMilestone(node) || records->objectForKey(std::to_string(id))) continue;
        const ChapterNode* chapter = getChapterOf(node);
        CCDictionary* saved = chapter ? utils::getDictionaryForKey(records, std::to_string(chapter->getId())) : nullptr;
        if (!saved || !saved->objectForKey("completed")) continue;
        CCDictionary* record = CCDictionary::create();
        putInt(record, "id", id);
        records->setObject(record, std::to_string(id));
    }
}

// What a chapter brings that is for sale waits for it.
bool openFoundNode(CCDictionary* nodes, CCDictionary* records) {
    for (const auto& [id, node] : utils::getRecords<Node>(nodes)) {
        if (node->getState() != NodeState::Locked || !records->objectForKey(std::to_string(id))) continue;
        if (node->getTriggers()->count() == 0 || isMilestone(node) || isForSale(node)) continue;
        node->setState(NodeState::Open);
        return true;
    }
    return false;
}

}  // namespace vorlane::storyOrder
