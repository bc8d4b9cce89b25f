/*
 * Carries a step of a case from locked to done. tryUnlockBy() opens it once its triggers are done,
 * start() plays its first dialogs and calls launch(), and complete() first updates and saves the
 * graph in markDone(), then plays the last dialogs in showEnd() and ends in onCompleted(). The
 * case remembers the node whose end is still untold, so that resumeEnd() can tell it after a
 * restart.
 */
#include "Case/Node.h"

#include <algorithm>
#include <iterator>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Case/NodeFactory.h"
#include "Case/TheaterApp.h"
#include "Case/nodeRecord.h"
#include "Case/stageIds.h"
#include "Content/FlashVars.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/crashLog.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCLog.h"

namespace vorlane {

namespace {

// "reward" holds either one dictionary or a list of them. Both forms are tried, and add() drops
// what isn't a dictionary.
std::vector<RewardItemData> readRewards(CCDictionary* record) {
    std::vector<RewardItemData> rewards;
    const auto add = [&rewards](CCDictionary* reward) {
        if (reward) rewards.push_back(FlashVars::makeRewardItem(utils::getStringForKey(reward, "type"), utils::getIntForKey(reward, "quantity")));
    };
    add(utils::getDictionaryForKey(record, "reward"));
    CCArray* list = utils::getArrayForKey(record, "reward");
    for (int i = 0; list && i < list->count(); ++i) add(dynamic_cast<CCDictionary*>(list->objectAtIndex(i)));
    return rewards;
}

}  // namespace

Node::Node(int caseId, int id, CCDictionary* record)
    : _endCinematics(readInts(record, "end_cinematic")),
      _caseId(caseId),
      _id(id),
      _weight(utils::getIntForKey(record, "weight")),
      _starCost(utils::getIntForKey(record, "star_cost")),
      _kind(NodeFactory::findKind(utils::getStringForKey(record, "type"))),
      _name(utils::getStringForKey(record, "name")),
      _info(utils::getStringForKey(record, "info")),
      _viewResource(readPicture(record, "view_resource")),
      _appResource(readPicture(record, "app_resource")),
      _startCinematics(readInts(record, "start_cinematic")),
      _onUnlockedCinematics(readInts(record, "on_unlocked_cinematic")),
      _popupNodes(readInts(record, "show_popup")),
      _rewards(readRewards(record)),
      _triggers(CCArray::create()),
      _children(CCArray::create()) {}

Node::~Node() = default;

Case* Node::getCase() const { return CurrentCity::getInstance()->getCase(_caseId); }

int Node::_getStarCostForGroup(CCDictionary* variants) const {
    const int group = Player::getInstance()->getAbGroup();
    // Without a group, or without an entry for it, the cost of the record applies.
    return group > 0 ? readInt(variants, std::to_string(group), _starCost) : _starCost;
}

// --- the graph

void Node::addTrigger(Node* trigger) {
    if (_triggers->containsObject(trigger)) return;
    _triggers->addObject(trigger);
    trigger->_children->addObject(this);
}

void Node::clearLinks() {
    // The arrays retain their nodes, so a trigger and its child keep each other alive until both
    // are emptied here.
    _triggers->removeAllObjects();
    _children->removeAllObjects();
    _theater.reset();
}

bool Node::tryUnlockBy(Node* done) {
    if (_state != NodeState::Locked) return false;
    for (const Node* trigger : _triggers->as<Node>()) {
        if (trigger->getState() != NodeState::Done) return false;
    }
    setState(NodeState::Open);
    // With triggers A and B, the one that is done last gets here and takes over the dialogs of the
    // opened node. This must happen before its showEnd(), or they wouldn't be heard.
    done->addEndCinematicsOf(this);
    return true;
}

// --- from opening to its end

void Node::setState(NodeState state) {
    if (state == _state) return;
    // Opening goes through unlock(), so that the node also gets its order and joins the open
    // nodes. A done node isn't opened again.
    if (state != NodeState::Open) _state = state;
    else if (_state != NodeState::Done) unlock();
}

void Node::unlock() {
    assignOrder();
    _state = NodeState::Open;
    getCase()->addOpenNode(this);
}

void Node::start() {
    // Noted before markDone() changes the state, as flagAnnounce() needs the answer afterwards.
    _firstCompletion = getState() != NodeState::Done;
    if (shouldPlayCinematics(_startCinematics)) launchDialog(_startCinematics, [this] { launch(); });
    else launch();
}

void Node::launch() {
    CCLog("[Node] start node %d (%s)", _id, NodeFactory::getName(_kind));
    _theater.reset();
}

// Scenes and talks can be played again, which changes nothing in the graph.
void Node::markDone() {
    Player::getInstance()->saveTogether([this] {
        Case* owner = getCase();
        const bool isFirst = _state != NodeState::Done;
        // Kept for _onEndTold(), which runs when the state is already Done and can't tell a first
        // time from a replay. A node of weight 0 shows no progress.
        _showsProgress = isFirst && _weight > 0;
        if (isFirst) {
            // Must come before the children are unlocked, since tryUnlockBy() wants each trigger
            // to be done.
            setState(NodeState::Done);
            owner->removeOpenNode(this);
            owner->unlockChildren(this);
        }
        _checkEndNode();
        flagAnnounce();
        // While a saved game is being restored, the graph is rebuilt but no stars are committed
        // and nothing is saved.
        if (owner->isRestoring()) return;
        Player::getInstance()->commitAvailableStars();
        // Saved together with the new state; if the game stops before the last dialogs are over,
        // the mark is still there.
        if (isFirst) owner->setUntoldNode(_id);
        owner->saveProgress();
    });
}

void Node::showEnd() {
    if (getCase()->isRestoring()) return;
    if (shouldPlayCinematics(_endCinematics)) launchDialog(_endCinematics, [this] { _onEndTold(); });
    else _onEndTold();
}

void Node::resumeEnd() {
    // The flag isn't saved, so it is worked out again from the weight. Only a first completion
    // leaves an untold node, so that needs no test.
    _showsProgress = _weight > 0;
    showEnd();
}

// Where no entry of the notebook leads out of a case, it ends by itself with its last task.
void Node::_checkEndNode() {
    Case* owner = getCase();
    const Node* last = owner->getNodeById(kEndCaseNode);
    if (!last || last->getState() != NodeState::Open) return;
    // Goes on only for case 1, elite cases and premium cities.
    if (_caseId != 1 && !owner->isElite() && !CurrentCity::getInstance()->isInPremiumCity()) return;
    // The end of the city goes before that of the case when there are both.
    EndCaseNode* end = owner->getEndCityNode() ? owner->getEndCityNode() : owner->getEndCaseNode();
    if (!end) return;
    end->prepareEnd();
    owner->removeOpenNode(end);
}

// The progress screen pays when it is made.
void Node::_onEndTold() {
    _theater.reset();
    Player::getInstance()->saveTogether([this] {
        if (_showsProgress) CaseView::getInstance()->announceProgress(this);
        // Leaves only the lambda: in a replay, or when the mark belongs to another node, it stays
        // as it is, and onCompleted() still follows.
        if (getCase()->getUntoldNode() != this) return;
        getCase()->setUntoldNode(-1);
        getCase()->saveProgress();
    });
    onCompleted();
}

void Node::flagAnnounce() {
    if (_firstCompletion) getCase()->announce = true;
}

int Node::_getNextOrder(CCArray* nodesOfKind) const {
    int taken = 0;
    // Counts the nodes that have a place already: orders 0, 1 and -1 give 2, the next free one.
    for (const Node* node : nodesOfKind->as<Node>()) taken += node->_order >= 0;
    return taken;
}

// --- dialogs and popups

bool Node::shouldPlayCinematics(const std::vector<int>& dialogs) const {
    const NodeState state = getState();
    // Done is among them because showEnd() comes after markDone(). Locked nodes, scenes that deal
    // with stars and samples in analysis stay silent.
    return !dialogs.empty() && (state == NodeState::Open || state == NodeState::Done || state == NodeState::ResultReady);
}

void Node::_tellStartAtEnd() {
    // Start dialogs 1 and end dialogs 2 become 1, 2; clearing the first list keeps them from being
    // played twice.
    _endCinematics.insert(_endCinematics.begin(), _startCinematics.begin(), _startCinematics.end());
    _startCinematics.clear();
}

void Node::launchDialog(const std::vector<int>& dialogs, Continuation continuation, bool skipUnlockPopups) {
    // The continuation must run even with nothing to play, or the game would stop at this step.
    if (dialogs.empty()) return continuation();
    std::string line = "[Node] launch dialog for node " + std::to_string(_id) + " - cinematics: ";
    for (const int id : dialogs) line += std::to_string(id) + " ";
    crashLog(line);
    // The local reference keeps the theater alive until start() returns, even if the continuation
    // resets _theater by then.
    const RefPtr<TheaterApp> theater = TheaterApp::create(dialogs, std::move(continuation), skipUnlockPopups);
    _theater = theater;
    theater->start();
}

void Node::addEndCinematicsOf(Node* unlocked) {
    for (const int id : unlocked->getOnUnlockedCinematics()) {
        // Two opened nodes may name the same dialog; it is heard once.
        if (!utils::contains(_endCinematics, id)) _endCinematics.push_back(id);
    }
}

std::vector<int> Node::getPopupNodes() const {
    std::vector<int> nodes;
    std::copy_if(_popupNodes.begin(), _popupNodes.end(), std::back_inserter(nodes), [this](int id) {
        const Node* node = getCase()->getNodeById(id);
        // An id that the case doesn't know is kept; only nodes known to be locked are dropped.
        return !node || node->getState() != NodeState::Locked;
    });
    return nodes;
}

void Node::showUnlockPopups(Continuation continuation) { CaseView::getInstance()->showUnlockPopups(getPopupNodes(), {}, std::move(continuation)); }

// --- the saved game

bool Node::restore(CCDictionary* record) {
    Case* owner = getCase();
    // Goes straight to Done without unlock(), and plays no dialogs.
    setState(NodeState::Done);
    owner->removeOpenNode(this);
    return owner->unlockChildren(this);
}

void Node::save(CCDictionary* record) const { putInt(record, "id", _id); }

void Node::saveInto(CCArray* records) const {
    if (!isSavable() || _unsaved) return;
    for (CCObject* each : *records) {
        auto* record = dynamic_cast<CCDictionary*>(each);
        // A record with this id is updated in place, so repeated saving adds no duplicates.
        if (record && utils::parseIntForKey(record, "id") == _id) return save(record);
    }
    CCDictionary* record = CCDictionary::create();
    save(record);
    records->addObject(record);
}

bool Node::allowDropRecord() {
    // From now on saveInto() passes this node over; a record already in the list isn't removed
    // here.
    _unsaved = true;
    return true;
}

}  // namespace vorlane
