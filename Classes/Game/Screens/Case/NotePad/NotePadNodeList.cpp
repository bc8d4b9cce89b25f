/*
 * Keeps the column of open tasks and offers, and plays its changes one after another. _nodes holds
 * the open nodes, _entries what is on the page from top to bottom, and _offersToCome what waits
 * for its turn. Construction fills the page with what was known before; refresh() then starts one
 * change, whose end comes back through onEntryAppeared or onEntryLeft, _layOut and _onLaidOut to
 * refresh() again, until nothing is left and the delegate is told. On destruction the list can
 * hand its unfinished nodes to the case for the next list.
 */
#include "Screens/Case/NotePad/NotePadNodeList.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/SampleNode.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/NotePad/NotePadAdNodes.h"
#include "Screens/Case/NotePad/NotePadOfferNodes.h"
#include "Screens/Case/NotePad/NotePadSampleNode.h"
#include "Screens/Case/NotePad/NotePadTaskNodes.h"
#include "Screens/Case/NotePad/notePadOffers.h"
#include "Text/TextManager.h"
#include "Widget/SimpleScrollView.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kViewSize(891, 1024);
constexpr int kTouchPriority = -3;
constexpr float kLeft = 15, kGap = 12, kMargin = 24;
constexpr float kMoveTime = 0.3f;
constexpr int kMoveTag = 1;
constexpr ccColor3B kPencil{74, 53, 104};

// Scenes first, then samples that wait for their analysis; what is being analysed comes last.
int getRank(Node* node) {
    const NodeState state = node->getState();
    // Tested first, since a sample in this state would otherwise get rank 1. A sample with
    // ResultReady no longer counts as waiting and ranks 2, beside clues and talks.
    if (state == NodeState::Analysing) return 3;
    if (node->getKind() == NodeKind::Investigate) return 0;
    return node->getKind() == NodeKind::Sample && state != NodeState::ResultReady ? 1 : 2;
}

// New tasks appear in another order: samples, scenes, all others.
int getRevealRank(Node* node) { return node->getKind() == NodeKind::Sample ? 0 : node->getKind() == NodeKind::Investigate ? 1 : 2; }

// Works on a copy, so the array keeps its order. The sort is stable: nodes of equal rank stay as
// the case gave them.
std::vector<Node*> getSorted(CCArray* nodes, int (*rank)(Node*)) {
    std::vector<Node*> sorted;
    for (Node* node : nodes->as<Node>()) sorted.push_back(node);
    std::stable_sort(sorted.begin(), sorted.end(), [rank](Node* a, Node* b) { return rank(a) < rank(b); });
    return sorted;
}

// --- the entry of each kind of task

template <class Entry, class Task>
NotePadNodeListNode* createTask(Node* node) {
    return createNotePadEntry<Entry>(static_cast<Task*>(node));
}

NotePadNodeListNode* createChapterEntry(Node* node) {
    // The same node gives a purchase entry or a chapter entry depending on what the player owns at
    // this moment; onEntryLeft counts on this when it asks again after a purchase.
    const bool isForSale = CurrentCity::getInstance()->isInPremiumCity() && !Player::getInstance()->hasExclusiveCase(node->getCaseId());
    return isForSale ? createTask<NotePadBuyCaseNode, Node>(node) : createTask<NotePadChapterNode, ChapterNode>(node);
}

// Only talks that the player asks for are tasks.
NotePadNodeListNode* createTalkEntry(Node* node) {
    return static_cast<DialogNode*>(node)->getFirstSuspectId() == -1 ? nullptr : createTask<NotePadDialogNode, DialogNode>(node);
}

NotePadNodeListNode* createEntry(Node* node) {
    static const std::map<NodeKind, NotePadNodeListNode* (*)(Node*)> kMakers = {
        {NodeKind::Investigate, createTask<NotePadInvestigateNode, InvestigateNode>},
        {NodeKind::Sample, createTask<NotePadSampleNode, SampleNode>},
        {NodeKind::Clue, createTask<NotePadClueNode, ClueNode>},
        {NodeKind::Charge, createTask<NotePadChargeNode, ChargeNode>},
        {NodeKind::Chapter, createChapterEntry},
        {NodeKind::EndCase, createTask<NotePadEndCaseNode, EndCaseNode>},
        {NodeKind::UnlockCaseTwo, createTask<NotePadEndCaseNode, EndCaseNode>},
        {NodeKind::EndCity, createTask<NotePadEndCityNode, EndCaseNode>},
        {NodeKind::Dialog, createTalkEntry},
    };
    // A kind that isn't in the map gives null, as does a talk without a suspect. Callers skip it,
    // and the node stays in _nodes without an entry.
    const auto maker = kMakers.find(node->getKind());
    return maker == kMakers.end() ? nullptr : maker->second(node);
}

}  // namespace

NotePadNodeList* NotePadNodeList::create(NotePadNodeListDelegate* delegate) { return autoreleased(new NotePadNodeList(delegate)); }

NotePadNodeList::NotePadNodeList(NotePadNodeListDelegate* delegate)
    : _case(CurrentCity::getInstance()->getCurrentCase()), _delegate(delegate), _nodes(CCArray::create()) {
    // The order matters: the known nodes must be in _nodes before new ones are looked for, and
    // both steps can set _isPending, which tells _buildOffers whether offers appear at once or
    // wait.
    _buildView();
    _buildKnownNodes();
    _collectNewNodes();
    _buildOffers();
    _layOut();
}

// What lies open now is what the next notebook begins with.
NotePadNodeList::~NotePadNodeList() {
    for (NotePadNodeListNode* entry : _entries) entry->setDelegate(nullptr);
    if (_keepsNodes || !_case->isOpened()) return;
    CCArray* open = CCArray::create();
    for (Node* node : _nodes->as<Node>()) {
        // Done nodes are left out, so a task whose completion has not been played yet doesn't come
        // back in the next list.
        if (node->getState() != NodeState::Done) open->addObject(node);
    }
    _case->setNewNodes(open);
}

// --- building

void NotePadNodeList::_buildView() {
    setContentSize(kViewSize);
    addChild(_scribbles = createCityPicture("notepad_scribbles"));
    // With the anchor at the lower left, cropping lines from the top in _showScribbles leaves the
    // rest in place.
    _scribbles->setAnchorPoint(CCPointZero);
    _scribbles->setScale(2);
    _container = CCNode::create();
    _scrollView = SimpleScrollView::create(_container, kViewSize);
    _scrollView->setTouchPriority(kTouchPriority);
    addChild(_scrollView);
}

void NotePadNodeList::_buildKnownNodes() {
    for (Node* node : getSorted(_case->getNewNodes(), getRank)) {
        _nodes->addObject(node);
        // A node that is already finished still gets its entry here, so that refresh() has
        // something to play the completion on.
        if (node->getState() == NodeState::Done) _isPending = true;
        _addEntry(createEntry(node));
    }
}

// They get their entries when the notebook lies open.
void NotePadNodeList::_collectNewNodes() {
    for (Node* node : _case->getOpenNodes()->as<Node>()) {
        if (_nodes->containsObject(node)) continue;
        _nodes->addObject(node);
        _isPending = true;
    }
}

// Offers appear after the changes of the tasks.
void NotePadNodeList::_buildOffers() {
    using namespace notePadOffers;
    const bool comeLast = _isPending;
    _case->announce = false;
    _addOffer(createMedal(_case), comeLast);
    _starBurners = createStarBurners(_case);
    for (NotePadStarBurnerNode* prize : _starBurners) _addOffer(prize, comeLast);
    _addOffer(_replayEntry = createReplay(_case), comeLast);
    // The entry made by _createNextEntry is only a probe: if there is one, a task is still to come
    // and the message would be wrong.
    if (_entries.empty() && _offersToCome.empty() && !_createNextEntry() && isNothingLeft(_case)) _showEmptyMessage();
}

void NotePadNodeList::_addOffer(NotePadNodeListNode* offer, bool comesLast) {
    if (!offer) return;
    if (!comesLast) return _addEntry(offer);
    _offersToCome.emplace_back(offer);
    _isPending = true;
}

void NotePadNodeList::_addEntry(NotePadNodeListNode* entry, int index) {
    if (!entry) return;
    _entries.insert(index < 0 ? _entries.end() : _entries.begin() + index, entry);
    entry->setDelegate(this);
    entry->setEnabled(!_isBlocked);
    entry->setGrey(_isPending);
    // The same sum as in _layOut, so a new entry starts at its final place: below one of height
    // 200, an entry of 150 gets y = 1024 - 212 - 162 = 650.
    float y = kViewSize.height;
    for (NotePadNodeListNode* above : _entries) {
        y -= above->getContentSize().height + kGap;
        if (above == entry) break;
    }
    entry->setPosition(kLeft, y);
    _container->addChild(entry);
    _showScribbles();
    if (Player::getInstance()->isInTutorial() && entry->getNode() && entry->getNode()->getId() == kTutorialSample) {
        entry->showButton(false);  // until it is introduced
    }
}

// No line of them is cut off by a task.
void NotePadNodeList::_showScribbles() {
    constexpr float kLines[] = {0, 107, 213, 319, 425}, kTolerance = 4;  // where lines begin, from the top of the picture
    // Read from the texture, because setTextureRect changes the sprite's own size with each crop.
    const CCSize page = _scribbles->getTexture() ? _scribbles->getTexture()->getContentSize() : CCSizeZero;
    float tasks = 0;
    for (const NotePadNodeListNode* entry : _entries) tasks += entry->getContentSize().height + kGap;
    // Finds the first line that begins below the tasks. At a scale of 2 the limits are 8, 222,
    // 434, 646 and 858: a single task of 200 takes 212 with its gap, so the picture is cropped to
    // start at 107. Past 858 no line is left and the picture is hidden; the pointer is then the
    // end of the array and must not be read.
    const auto* line =
        std::find_if(std::begin(kLines), std::end(kLines), [&](float y) { return (y + kTolerance) * _scribbles->getScale() >= tasks; });
    _scribbles->setVisible(!_emptyMessage && line != std::end(kLines));
    if (_scribbles->isVisible()) _scribbles->setTextureRect(CCRect(0, *line, page.width, page.height - *line));
}

void NotePadNodeList::_showEmptyMessage() {
    if (_emptyMessage) return;
    _emptyMessage = CCNode::create();
    _showScribbles();
    _emptyMessage->setPosition(kViewSize.width / 2, kViewSize.height / 2);
    addChild(_emptyMessage);
    CCSprite* star = addSprite(_emptyMessage, "notepad_empty_star", CCPoint(0, 80));
    addText(_emptyMessage, TextManager::getText("NoMoreTasksMessage"), TextStyle(64, kPencil), TextStroke::none,
            {0, star->boundingBox().getMinY() - 20}, {kViewSize.width - 20, 400}, 0.8f)
        ->setAnchorPoint({0.5f, 1});
}

// --- showing what has changed, one thing at a time

void NotePadNodeList::refresh() {
    // Set first, so that _onLaidOut knows to come back here after the change. Finished tasks leave
    // before new ones appear, and queued offers come last; a branch starts one change and returns.
    _isRevealing = true;
    if (NotePadNodeListNode* done = _findDoneEntry()) return done->playCompletion();
    if (NotePadNodeListNode* entry = _createNextEntry()) return _reveal(entry);
    if (!_offersToCome.empty()) {
        const RefPtr<NotePadNodeListNode> offer = _offersToCome.front();
        _offersToCome.erase(_offersToCome.begin());
        return _reveal(offer);
    }
    // Cleared before the delegate is called, so that whatever it does in reply meets a list at
    // rest.
    _isRevealing = _isPending = false;
    _delegate->onListBusy(false);
    _delegate->onListRevealFinished();
}

void NotePadNodeList::_reveal(NotePadNodeListNode* entry, int index) {
    _addEntry(entry, index);
    entry->appear();
}

NotePadNodeListNode* NotePadNodeList::_findDoneEntry() const {
    for (NotePadNodeListNode* entry : _entries) {
        if (entry->getNode() && entry->getNode()->getState() == NodeState::Done) return entry;
    }
    return nullptr;
}

NotePadNodeListNode* NotePadNodeList::_createNextEntry() const {
    for (Node* node : getSorted(_nodes, getRevealRank)) {
        const bool isShown = std::any_of(_entries.begin(), _entries.end(), [node](NotePadNodeListNode* entry) { return entry->getNode() == node; });
        if (isShown) continue;
        if (NotePadNodeListNode* entry = createEntry(node)) return entry;
    }
    return nullptr;
}

// Takes no time when all stand where they should.
void NotePadNodeList::_layOut() {
    // The loop adds a gap per entry, one too many, which is taken off in advance: entries of 200
    // and 150 need 12 + 212 + 162 = 386, that is 24 + 350 and one gap.
    float y = kViewSize.height, height = kMargin - kGap;
    bool isMoving = false;
    for (NotePadNodeListNode* entry : _entries) {
        const float room = entry->getContentSize().height + kGap;
        y -= room;
        height += room;
        // An entry that is leaving still takes up its room but isn't moved; the others close the
        // gap when onEntryLeft lays out again.
        if (entry->isLeaving() || entry->getPositionY() == y) continue;
        isMoving = true;
        entry->stopActionByTag(kMoveTag);
        CCAction* move = CCEaseSineOut::create(CCMoveTo::create(kMoveTime, CCPoint(entry->getPositionX(), y)));
        move->setTag(kMoveTag);
        entry->runAction(move);
    }
    _scrollView->setScrollLimits(true, false, true, 0, 0, 0, std::max(0.f, height - kViewSize.height));
    _showScribbles();
    // An end still waiting from an earlier layout is dropped. Otherwise _onLaidOut would run twice
    // and refresh() could start two changes at once.
    stopActionByTag(kMoveTag);
    if (!isMoving) return _onLaidOut();
    CCAction* end = CCSequence::create(CCDelayTime::create(kMoveTime), CCCallFunc::create(this, &NotePadNodeList::_onLaidOut));
    end->setTag(kMoveTag);
    runAction(end);
}

void NotePadNodeList::_onLaidOut() {
    if (_isRevealing) refresh();
}

// --- advertisements

bool NotePadNodeList::_hasRoom() const {
    // Asks whether one more entry of the large height would fit without scrolling, so that
    // advertisements don't make the page longer than the view.
    float height = kMargin + NotePadNodeListNode::kLargeHeight;
    for (NotePadNodeListNode* entry : _entries) height += entry->getContentSize().height + kGap;
    return height <= kViewSize.height;
}

// The wheel comes before the video for who hasn't turned it today, and else in its place.
void NotePadNodeList::addAdvertisements() {
    Player* player = Player::getInstance();
    if (player->isInTutorial() || _entries.empty()) return;
    const auto isMissing = [this](auto* kind) {
        return std::none_of(_entries.begin(), _entries.end(), [=](auto* entry) { return dynamic_cast<decltype(kind)>(entry) != nullptr; });
    };
    NotePadSalesNode* sales = nullptr;
    NotePadSpinTheWheelNode* wheel = nullptr;
    NotePadVideoAdNode* video = nullptr;
    const AdsConfig* ads = AdsConfig::getInstance();
    const Sale* sale = SalesManager::getInstance()->getCurrentSale();
    // _reveal puts an entry into the list at once, so the next _hasRoom already counts it; the
    // order of these calls is therefore the order of preference when room is short.
    if (sale && ads->isNotepadSaleEnabled() && isMissing(sales) && _hasRoom()) _reveal(createNotePadEntry<NotePadSalesNode>(*sale));
    const auto offerWheel = [&] {
        const bool turns = ads->canShowRewardedVideo(kSpinVideo) && player->canSpinDailyWheel();
        if (turns && isMissing(wheel) && _hasRoom()) _reveal(createNotePadEntry<NotePadSpinTheWheelNode>());
    };
    if (!player->isDailyBonusCollected()) offerWheel();
    if (VideoAdHelper::getInstance()->areVideoAdsAvailable() && isMissing(video) && _hasRoom()) {
        for (const auto kind : {kEnergyVideo, kCoinVideo}) {
            if (!ads->canShowRewardedVideo(kind)) continue;
            _reveal(createNotePadEntry<NotePadVideoAdNode>(kind));
            break;
        }
    }
    if (player->isDailyBonusCollected() && isMissing(video)) offerWheel();
}

// --- told by the entries

void NotePadNodeList::onEntryPressed(NotePadNodeListNode*) {
    _delegate->onListBusy(true);
    stopFocus();
}

void NotePadNodeList::onEntryActionEnded(NotePadNodeListNode*) {
    _delegate->onListBusy(false);
    _dropStarBurners();
}

// Those that the stars don't reach for any more.
void NotePadNodeList::_dropStarBurners() {
    const bool areOffered = notePadOffers::areStarBurnersOffered(_case);
    const int stars = notePadOffers::getStarsToBurn(_case);
    for (NotePadStarBurnerNode* prize : _starBurners) {
        // With 3 stars left, a prize for 2 stays and one for 5 slides out; when prizes are no
        // longer offered, the number of stars doesn't matter and they go.
        if (areOffered && prize->getStars() <= stars) continue;
        prize->slideOut();
    }
}

void NotePadNodeList::onEntryAppeared(NotePadNodeListNode*) { _layOut(); }

void NotePadNodeList::onEntryLeft(NotePadNodeListNode* entry) {
    // Taking the entry from its parent may drop the last other reference, and it is still read
    // below.
    const RefPtr<NotePadNodeListNode> kept(entry);
    const int index = static_cast<int>(_entries.erase(std::find(_entries.begin(), _entries.end(), entry)) - _entries.begin());
    _starBurners.erase(std::remove(_starBurners.begin(), _starBurners.end(), entry), _starBurners.end());
    const bool isBought = dynamic_cast<NotePadBuyCaseNode*>(entry) != nullptr;
    // The node of a bought case stays in _nodes, as its new entry stands for it. Another node must
    // go, or _createNextEntry would find it without an entry and could show it again.
    if (isBought) _reveal(createEntry(entry->getNode()), index);  // its chapter comes in its place
    else if (entry->getNode()) _nodes->removeObject(entry->getNode());
    entry->setDelegate(nullptr);
    entry->removeFromParent();
    _layOut();
    if (isBought || dynamic_cast<NotePadAdNode*>(entry)) addAdvertisements();  // there may be room for another
    if (_entries.empty() && !_isRevealing && notePadOffers::isNothingLeft(_case)) _showEmptyMessage();
}

// --- asked by the notebook

void NotePadNodeList::setBlocked(bool blocked) {
    // Remembered for entries added later, which take it over in _addEntry. Grey is set anew, since
    // _isPending may have changed after an entry was added.
    _isBlocked = blocked;
    _scrollView->setTouchDisabled(blocked);
    for (NotePadNodeListNode* entry : _entries) {
        entry->setEnabled(!blocked);
        entry->setGrey(_isPending);
    }
}

NotePadNodeListNode* NotePadNodeList::getEntryByNodeId(int nodeId) const {
    for (NotePadNodeListNode* entry : _entries) {
        if (entry->getNode() && entry->getNode()->getId() == nodeId) return entry;
    }
    return nullptr;
}

NotePadNodeListNode* NotePadNodeList::getChapterEntry() const {
    for (NotePadNodeListNode* entry : _entries) {
        if (entry->getNode() && entry->getNode()->getKind() == NodeKind::Chapter) return entry;
    }
    return nullptr;
}

void NotePadNodeList::stopFocus() {
    // During the tutorial the arrow and the focus stay as they are, even when an entry is pressed.
    if (Player::getInstance()->isInTutorial()) return;
    TutorialManager::getInstance()->hideArrow();
    for (NotePadNodeListNode* entry : _entries) entry->stopFocus();
}

}  // namespace vorlane
