/*
 * Turns the nodes and rewards of one step into a queue of popups and runs a continuation once the
 * last of them has closed. Each batch notes its latest popup in _last; _finishBatch() then makes
 * the manager that popup's delegate, or goes on at once if there is none. Nodes are grouped on the
 * way, so that one popup can tell of several attributes or pieces of evidence. The delegate calls
 * are also passed to NewsTeller.
 */
#include "Popups/Rewards/UnlockPopupManager.h"

#include <algorithm>
#include <map>

#include "App/CheckpointTracker.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Player/Player.h"
#include "Popups/Avatar/AvatarCreatorPopup.h"
#include "Popups/Avatar/EnterNamePopup.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Rewards/SuspectProfileUpdatedPopup.h"
#include "Popups/Rewards/UnlockPopup.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

// Accepts a null suspect, which _enqueueNode() passes for nodes that aren't suspects.
bool isAttributeOf(const Node* node, const SuspectNode* suspect) {
    return suspect && node->getKind() == NodeKind::Attribute && suspect->hasAttribute(node->getId());
}

// If several suspects share the attribute, the first in the case's order is taken.
SuspectNode* findSuspectWith(const Case* current, const Node* attribute) {
    for (SuspectNode* suspect : current->getSuspectNodes()->as<SuspectNode>()) {
        if (suspect->hasAttribute(attribute->getId())) return suspect;
    }
    return nullptr;
}

// The nodes of one popup.
template <class Fits>
std::vector<Node*> select(const std::vector<Node*>& nodes, Fits fits) {
    std::vector<Node*> selected;
    std::copy_if(nodes.begin(), nodes.end(), std::back_inserter(selected), fits);
    return selected;
}

}  // namespace

UnlockPopupManager* UnlockPopupManager::getInstance() {
    static auto* manager = new UnlockPopupManager;
    return manager;
}

// --- batches

void UnlockPopupManager::showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<RewardItemData>& rewards, Continuation continuation) {
    // Without an open case the ids are passed over, but rewards are still granted.
    if (Case* current = CurrentCity::getInstance()->getCurrentCase()) _enqueueNodes(current, nodeIds);
    if (!rewards.empty()) _grant(rewards);
    _finishBatch(std::move(continuation));
}

void UnlockPopupManager::_grant(const std::vector<RewardItemData>& rewards) {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        // Works on a copy, because grantReward() gets a pointer and the granted flag is read back
        // from it; the caller's list stays as it was.
        for (RewardItemData reward : rewards) {
            if (!player->isAvatarItemForMyGender(reward.type)) continue;
            player->grantReward(&reward);
            if (reward.granted) player->addPrizeNews(reward);
        }
        player->saveGameState();
    });
    // Runs after the nodes were enqueued, so a popup for the prizes takes over as the one whose
    // closing ends the batch. Null leaves the earlier one in place.
    if (Popup* popup = NewsTeller::getInstance()->tellOnly(News::kPrize)) _last = popup;
}

void UnlockPopupManager::showPlayerNamePopups(Continuation continuation) {
    NewsTeller::getInstance()->tell();  // of the medal
    if (!Player::getInstance()->hasChosenLook()) _enqueue(AvatarCreatorPopup::create());
    if (Player::getInstance()->getDisplayFirstName().empty()) _enqueue(EnterNamePopup::create());
    else CheckpointTracker::getInstance()->passCheckpoint("PLAYER_NAME_ALREADY_KNOWN");
    _finishBatch(std::move(continuation));
}

void UnlockPopupManager::_enqueue(Popup* popup) {
    // Lets creators answer null for "nothing to show" without disturbing the batch.
    if (!popup) return;
    popup->enqueue(Popup::kLast);
    _last = popup;
}

void UnlockPopupManager::_finishBatch(Continuation continuation) {
    // Emptied before anything else runs, so a continuation that is called right here can begin a
    // new batch with a clean start.
    Popup* last = std::exchange(_last, nullptr);
    if (!last) return continuation();
    _continuation = std::move(continuation);
    // Only the last popup reports to the manager; the closing of earlier ones doesn't set off the
    // continuation.
    last->setDelegate(this);
}

void UnlockPopupManager::popupDidOpen(Popup* popup) { NewsTeller::getInstance()->popupDidOpen(popup); }
void UnlockPopupManager::popupWillClose(Popup* popup) { NewsTeller::getInstance()->popupWillClose(popup); }

void UnlockPopupManager::popupDidClose(Popup* popup) {
    // Taken out before it is called: the continuation may start another batch that stores its own,
    // and clearing the field afterwards would lose that one.
    if (const Continuation continuation = std::exchange(_continuation, nullptr)) continuation();
}

// --- nodes

void UnlockPopupManager::_enqueueNodes(Case* current, const std::vector<int>& ids) {
    std::vector<Node*> nodes, announced;
    for (const int id : ids) {
        // Ids that the case doesn't know are dropped here. An id given twice yields the same node
        // twice, and the check against the announced nodes catches it.
        if (Node* node = current->getNodeById(id)) nodes.push_back(node);
    }
    for (Node* node : nodes) {
        if (utils::contains(announced, node)) continue;
        // For a suspect S and his attributes A and B, in the order A, B, S: A opens one popup for
        // A and B, B is skipped as announced, and S adds no popup because his attributes have told
        // of him.
        const std::vector<Node*> group = _enqueueNode(current, nodes, node);
        announced.insert(announced.end(), group.begin(), group.end());
    }
}

// Answers which nodes the popup tells of. Attributes announce their suspect with them.
std::vector<Node*> UnlockPopupManager::_enqueueNode(Case* current, const std::vector<Node*>& nodes, Node* node) {
    if (node->getKind() == NodeKind::Attribute) {
        SuspectNode* suspect = findSuspectWith(current, node);
        // An attribute that no suspect has is passed over without a popup.
        if (!suspect) return {};
        const std::vector<Node*> group = select(nodes, [suspect](const Node* each) { return isAttributeOf(each, suspect); });
        // The last argument is true when the suspect himself is among the nodes, which makes the
        // popup introduce him as new.
        _enqueue(SuspectProfileUpdatedPopup::create(current->getUpdatedNodes(), group, suspect, utils::contains(nodes, suspect)));
        // From now on these count as known when the next popup about a suspect is made. Evidence
        // below goes into the unlocked nodes instead.
        for (Node* each : group) current->addUpdatedNode(each);
        return group;
    }
    // All evidence but the murder weapon shares one popup about the killer; the weapon goes on to
    // a popup of its own.
    if (node->getKind() == NodeKind::Evidence && !current->isMurderWeapon(node)) {
        const std::vector<Node*> group =
            select(nodes, [current](Node* each) { return each->getKind() == NodeKind::Evidence && !current->isMurderWeapon(each); });
        _enqueue(SuspectProfileUpdatedPopup::create(current->getUnlockedNodes(), group, nullptr, false));
        for (Node* each : group) current->addUnlockedNode(each);
        return group;
    }
    const auto* suspect = dynamic_cast<SuspectNode*>(node);
    // Looks through the whole list and not just what was announced, so the result is the same
    // whether the suspect comes before or after his attributes.
    const bool toldWithAttributes = std::any_of(nodes.begin(), nodes.end(), [suspect](const Node* each) { return isAttributeOf(each, suspect); });
    if (!toldWithAttributes) _enqueue(_createPopup(current, node));
    return {node};
}

Popup* UnlockPopupManager::_createPopup(Case* current, Node* node) const {
    static const std::map<NodeKind, UnlockPopup::Kind> kKinds = {
        {NodeKind::Stage, UnlockPopup::kScene},
        {NodeKind::Investigate, UnlockPopup::kScene},
        {NodeKind::Suspect, UnlockPopup::kSuspect},
        {NodeKind::Sample, UnlockPopup::kSample},
    };
    // The kind and the weapon test must be read before the node is swapped below. An investigation
    // is shown with its stage's name and picture, and without a stage there is no popup.
    const auto found = kKinds.find(node->getKind());
    const bool isWeapon = current->isMurderWeapon(node);
    if (node->getKind() == NodeKind::Investigate) node = current->getStageNodeById(node->getStageId());
    if (!node) return nullptr;
    // The weapon test goes first, and kinds missing from the map appear as clues.
    return UnlockPopup::create(isWeapon ? UnlockPopup::kWeapon : found == kKinds.end() ? UnlockPopup::kClue : found->second, node);
}

}  // namespace vorlane
