// The life of an open case: its graph is read, the saved progress is put into it, and written back.
// The accusation and the end of the case stand in the saved game for all that leads to them.

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/NodeFactory.h"
#include "Case/SampleNode.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Case/stageIds.h"
#include "Case/storyOrder.h"
#include "Content/CaseDownloadManager.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

CCDictionary* makeRecord(int id) {
    CCDictionary* record = CCDictionary::create();
    putInt(record, "id", id);
    return record;
}

void removeRecords(CCArray* records, int id) {
    for (int i = records->count() - 1; i >= 0; --i) {
        auto* record = dynamic_cast<CCDictionary*>(records->objectAtIndex(i));
        if (record && utils::parseIntForKey(record, "id") == id) records->removeObjectAtIndex(i);
    }
}

}  // namespace

// --- opening and closing

bool Case::open(bool withEliteScreen) {
    crashLog("[Case] Opening case: " + std::to_string(_id));
    Player* player = Player::getInstance();
    player->selectedCase = _id;
    CurrentCity::getInstance()->setCurrentCase(_id);
    close(true);
    _askForScores();

    if (!_readFile()) {
        giveUpDamaged();
        return false;
    }
    _prepareStages();
    _opened = true;
    _game = player->getCreationTime();
    _ensureStarsForEnd();
    if (!getUntoldNode()) player->updateCaseMedals(_id);        // else the report that is still to come awards them
    PurchaseManager::getInstance()->deliverPendingPurchases();  // an analysis can only be delivered here
    start(withEliteScreen);
    return true;
}

void Case::_askForScores() {
    SyncManager::getInstance()->getTeammatesScores();
    SyncManager::getInstance()->flush(this);
}

void Case::ensureScores() {
    const Player* player = Player::getInstance();
    if (player->scoresMissing && !player->scoresAsked) _askForScores();
}

void Case::onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) {
    if (methods.count("getTeammatesScores")) CaseView::getInstance()->refreshRanks(allOk);
}

void Case::start(bool withEliteScreen) {
    CaseView::getInstance()->announceCase(withEliteScreen);
    if (_progressed) {
        setNewNodes(_openNodes);
        announce = true;
        if (Node* untold = getUntoldNode()) untold->resumeEnd();
        else CaseView::getInstance()->showCase(kLocationsTab, true);
        return;
    }
    Node* first = getNodeById(_startId);
    announce = true;
    first->setFirstStart(true);
    first->setState(NodeState::Open);
    first->start();
}

void Case::close(bool skipSave) {
    if (!skipSave && _opened) saveProgress();
    _opened = false;
    for (const auto& [id, node] : utils::getRecords<Node>(_nodes)) node->clearLinks();
    // The node that ends the case may be the one that asks for this: it lives until the end of the frame.
    _nodes->retain();
    _nodes->autorelease();
    _clearGraph();
}

void Case::giveUpDamaged() {
    crashLog("[Case] Can't read all of case " + std::to_string(_id));
    close(false);
    CaseDownloadManager::getInstance()->deleteCase(_id);  // it can be downloaded again
    CaseView::getInstance()->reportDamagedCase();
}

Case::Ending Case::finish() {
    Player* player = Player::getInstance();
    const CurrentCity* city = CurrentCity::getInstance();
    if (_id != player->getCurrentCase()) return {};
    const int next = CurrentCity::getNextCaseId(_id);
    const bool isLast = _id == city->getCity().getEndCityCaseId();
    player->saveTogether([&] {
        if (isLast) player->startCity(city->getCityId() + 1);
        else if (city->getCase(next) && _hasReports) player->setEndCaseTime(utils::currentTime());
        else if (city->getCase(next)) player->restartCase(next);
    });
    SyncManager::getInstance()->syncGameState(true, "", true);  // teammates write their reports on the case that the server knows
    SyncManager::getInstance()->flush(nullptr);
    return isLast ? Ending{-1, true} : Ending{next, false};
}

void Case::_clearGraph() {
    _nodes = CCDictionary::create();
    _stagePresets = CCDictionary::create();
    for (RefPtr<CCArray>* list : {&_openNodes, &_newNodes, &_chapters, &_clues, &_samples, &_suspects, &_investigations, &_starGatedStages}) {
        *list = CCArray::create();
    }
    _chargeNode = nullptr;
    _endCaseNode = _endCityNode = nullptr;
    _latestChapter = _chargeChapter = _chapterBeforeCharge = nullptr;
    _unlockedNodes.clear();
    _updatedNodes.clear();
    _startId = _partnerId = lastPlayedStage = -1;
    _progressed = chargeAnnouncementPending = false;
}

// --- the graph

// False when the file is damaged or gone; then nothing of the saved game has been touched.
bool Case::_readFile() {
    const std::string stem = CurrentCity::getInstance()->getCaseFolder() + "/" + _source;
    TextManager::loadCaseTexts(stem);
    const std::string path = FileUtils::resolveContentPath(stem + ".json");
    if (path.empty()) return false;
    CCDictionary* file = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readContentFile(path));
    _startId = utils::getIntForKey(file, "start");
    if (file->objectForKey("partner")) _partnerId = utils::getIntForKey(file, "partner");
    if (CCDictionary* nodes = utils::getDictionaryForKey(file, "nodes")) _readNodes(nodes);
    if (CCDictionary* graph = utils::getDictionaryForKey(file, "graph")) _readGraph(graph);
    if (!getNodeById(_startId)) return false;
    _findChargeChapter();
    _restoreProgress();
    CaseView::getInstance()->refreshStars();
    return true;
}

void Case::_readNodes(CCDictionary* nodes) {
    for (const auto& [id, record] : utils::getRecords(nodes)) {
        Node* node = NodeFactory::createNode(_id, id, record);
        _nodes->setObject(node, std::to_string(node->getId()));
        _sortIn(node);
    }
    for (SampleNode* sample : _samples->as<SampleNode>()) sample->chooseExpert();
    _chapters->sort([](CCObject* a, CCObject* b) { return Node::compareById(static_cast<Node*>(a), static_cast<Node*>(b)); });
}

void Case::_sortIn(Node* node) {
    switch (node->getKind()) {
        case NodeKind::Chapter: return _chapters->addObject(node);
        case NodeKind::Clue: return _clues->addObject(node);
        case NodeKind::Sample: return _samples->addObject(node);
        case NodeKind::Suspect: return _suspects->addObject(node);
        case NodeKind::Investigate: return _investigations->addObject(node);
        case NodeKind::Charge: _chargeNode = static_cast<ChargeNode*>(node); break;
        case NodeKind::EndCase: _endCaseNode = static_cast<EndCaseNode*>(node); break;
        case NodeKind::EndCity: _endCityNode = static_cast<EndCaseNode*>(node); break;
        case NodeKind::Stage: _stagePresets->setObject(static_cast<StageNode*>(node)->getPresetDictionary(), std::to_string(node->getId())); break;
        default: break;
    }
}

void Case::_readGraph(CCDictionary* graph) {
    for (const auto& [id, links] : utils::getRecords(graph)) {
        Node* node = getNodeById(id);
        CCArray* triggers = utils::getArrayForKey(links, "triggered_by");
        for (int i = 0; node && triggers && i < triggers->count(); ++i) {
            if (Node* trigger = getNodeById(utils::getIntAtIndex(triggers, i))) node->addTrigger(trigger);
        }
    }
    if (_chargeNode) _chargeNode->linkTriggers(_nodes);
    storyOrder::waitForAncestors(_nodes);
}

void Case::_findChargeChapter() {
    ChapterNode* before = nullptr;
    for (ChapterNode* chapter : _chapters->as<ChapterNode>()) {
        if (_chargeNode && chapter->getTriggers()->containsObject(_chargeNode)) {
            _chargeChapter = chapter;
            _chapterBeforeCharge = before ? before : chapter;
            return;
        }
        before = chapter;
    }
}

// --- the saved progress

CCArray* Case::_getRecords() const { return Player::getInstance()->getCaseStages(_id, true, isElite()); }

CCDictionary* Case::_getRecordsById() const {
    CCDictionary* records = CCDictionary::create();
    for (CCObject* each : *_getRecords()) {
        auto* record = dynamic_cast<CCDictionary*>(each);
        if (record) records->setObject(record, std::to_string(utils::parseIntForKey(record, "id")));
    }
    return records;
}

void Case::_restoreProgress() {
    CCDictionary* records = _getRecordsById();
    if (records->count() == 0) return recordNode(_startId);

    _restoring = true;
    auto* accusation = utils::getDictionaryForKey(records, std::to_string(kAccusationNode));
    if (records->objectForKey(std::to_string(kEndCaseNode))) {
        _markDoneWithAncestors(getNodeById(kEndCaseNode), records);
        compactAfterEnd();
        records->setObject(makeRecord(kTutorialEnd), std::to_string(kTutorialEnd));
    } else if (accusation && !accusation->objectForKey("already_accused")) {
        _markDoneWithAncestors(getNodeById(kAccusationNode), records);
    }
    storyOrder::keepCompletedChapters(_nodes, records);
    _restoreNodes(records);
    _restoring = false;
}

void Case::_markDoneWithAncestors(Node* last, CCDictionary* records) const {
    CCArray* done = CCArray::create();
    const auto add = [done](Node* node) {
        if (node && !done->containsObject(node)) done->addObject(node);
    };
    add(last);
    for (int i = 0; i < done->count(); ++i) {
        auto* node = static_cast<Node*>(done->objectAtIndex(i));
        records->setObject(makeRecord(node->getId()), std::to_string(node->getId()));
        for (Node* trigger : node->getTriggers()->as<Node>()) add(trigger);
        if (node == _chargeNode) add(getKiller());
        if (const auto* dialog = dynamic_cast<DialogNode*>(node)) add(getSuspectNodeById(dialog->getFirstSuspectId()));
    }
}

// Each node that is put back opens others, until nothing more follows.
void Case::_restoreNodes(CCDictionary* records) {
    if (Node* first = getNodeById(_startId)) first->setState(NodeState::Open);
    for (bool changed = true; changed;) {
        changed = false;
        const RefPtr<CCArray> open = CCArray::createWithArray(_openNodes);
        for (Node* node : open->as<Node>()) {
            CCDictionary* record = utils::getDictionaryForKey(records, std::to_string(node->getId()));
            if (!record || node->getState() != NodeState::Open) continue;
            if (node->restore(record)) {
                changed = true;
                if (node == _chargeNode) compactAfterCharge();
            }
            const bool hasBegun = node->getId() != _startId || record->objectForKey("told");  // else its opening is told again
            _progressed |= hasBegun && node->getState() != NodeState::Open;
        }
        changed = changed || storyOrder::openFoundNode(_nodes, records);
    }
}

// What had to wait for a chapter that was for sale.
void Case::_restoreOpened() {
    _restoring = true;
    _restoreNodes(_getRecordsById());
    _restoring = false;
}

// After a login or logout the game is another one, while the screen of the case is still there.
void Case::saveProgress() {
    if (Player::getInstance()->getCreationTime() != _game) return;
    _writeRecords();
    Player::getInstance()->saveGameState();
}

void Case::_writeRecords() {
    CCArray* records = _getRecords();
    for (const auto& [id, node] : utils::getRecords<Node>(_nodes)) node->saveInto(records);
}

Node* Case::getUntoldNode() const { return getNodeById(Player::getInstance()->getCaseIntValue(_id, "untold_nodes")); }

void Case::setUntoldNode(int id) {
    Player::getInstance()->setCaseIntValue(_id, "untold_nodes", id);
    Player::getInstance()->setCaseIntValue(_id, "heard_dialogs", 0);
}

int Case::getHeardDialogs() const { return getUntoldNode() ? Player::getInstance()->getCaseIntValue(_id, "heard_dialogs") : 0; }

void Case::setHeardDialogs(int count) {
    if (!getUntoldNode()) return;
    Player::getInstance()->setCaseIntValue(_id, "heard_dialogs", count);
    Player::getInstance()->saveGameState();
}

void Case::recordNode(int id) {
    _getRecords();
    Player* player = Player::getInstance();
    if (id < 0 || player->getStageRecord(_id, id, false, isElite())) return;
    player->getStageRecord(_id, id, true, isElite());
    player->saveGameState();
}

// The record that stands for the others is written at the same time: the game may be saved at any moment.
void Case::compactAfterCharge() {
    _dropRecords([this](const Node* node) { return node != _chargeNode && node->getState() == NodeState::Done; });
}

void Case::compactAfterEnd() {
    _dropRecords([this](const Node* node) { return node != _endCaseNode && node != _endCityNode; });
}

void Case::_dropRecords(const std::function<bool(const Node*)>& isCovered) {
    _writeRecords();
    CCArray* records = _getRecords();
    for (const auto& [id, node] : utils::getRecords<Node>(_nodes)) {
        if (isCovered(node) && node->allowDropRecord()) removeRecords(records, id);
    }
}

// --- stars

void Case::_prepareStages() {
    for (const int id : kStageIds) {
        StageNode* stage = getStageNodeById(id);
        if (!stage) continue;
        Player::getInstance()->setStageCurrentScore(id);
        if (stage->getStarStatus() == NodeState::NotEnoughStars) _starGatedStages->addObject(stage);
    }
}

// Whoever has earned every star can pay for the end, whatever he has spent them on.
void Case::_ensureStarsForEnd() {
    Player* player = Player::getInstance();
    const Node* end = _endCaseNode ? _endCaseNode : _endCityNode;
    if (player->getCurrentCase() != _id || !hasAllStars() || !end || end->getState() != NodeState::Open) return;
    if (player->getAvailableStars(_id) >= end->getStarCost()) return;
    player->setAvailableStars(_id, end->getStarCost());
    CaseView::getInstance()->refreshStars();
}

// --- elite play

void Case::startElite() {
    if (isElite()) return;
    Player::getInstance()->getCaseStages(_id, true, true);
    recordNode(kStartNode);
}

void Case::restartElite() {
    Player* player = Player::getInstance();
    player->copyEliteHighScores(_id);
    player->incrementReplayCount(_id, false);
    player->addReplayingCase(_id, false);
    player->getCaseStages(_id, true, true)->removeAllObjects();
    recordNode(kStartNode);
    player->saveGameState();
}

}  // namespace vorlane
