/*
 * Shows the scenes of a case as boxes on a board, with a panel beside them for the player's rank
 * and crowns. build() makes what stays for good. Everything tied to one visit lives in _shown,
 * which onShow() fills and onHide() takes down and resets. A touch goes through _canSelect() to
 * _selectBox(), as does a choice restored by choose(). update() then drives what changes over
 * time: the opening of new scenes, the rank and the end of a happy hour.
 */
#include "Screens/Case/CaseScreenLocations.h"

#include <algorithm>
#include <array>

#include "Case/Case.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/BoardThread.h"
#include "Screens/Case/CaseBoard.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/LocationsHappyHourBanner.h"
#include "Screens/Case/StageBox.h"
#include "Screens/Case/caseLabels.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPanelMiddle = 170;  // from the left edge
constexpr float kBoardHeight = 1300;
constexpr float kShineInterval = 4;
// For first, second and third rank, in that order.
constexpr float kCrownsY[] = {732, 573, 424};
// One for each place of the grid, by the same index as kStageIds and the boxes.
constexpr std::array<float, 9> kTurns{-1.4f, 1, -0.8f, 1.2f, -1, 1.5f, -1.2f, 0.9f, -1.5f};  // degrees, as somebody has pinned them

CCSprite* createPart(const std::string& part) { return createSprite("casescreen_locations_" + part); }

Textfield* createPanelTitle(const std::string& textKey, float aboveMiddle, float cap) {
    Textfield* title = createCaseTitle(textKey);
    title->fitInto(CCSize(260, 300), cap);
    title->setPosition(kPanelMiddle, getWindowSize().height / 2 + aboveMiddle);
    return title;
}

}  // namespace

CaseScreenLocations* CaseScreenLocations::create(CaseScreen* screen) { return autoreleased(new CaseScreenLocations(screen)); }

std::vector<std::string> CaseScreenLocations::getSoundEffects() { return {"common/ui_mouseover", "case/cse_newstage", "case/ui_suspectinfo"}; }

// --- building

void CaseScreenLocations::build() {
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2 + 20);
    CCSprite* wall = createCityPicture(getCase()->isElite() ? "case_board_elite" : "case_board");
    utils::repeatSprite(wall, window.width, 1024);
    wall->setScale(1.3f);
    wall->setPosition(window.width / 2, window.height / 2 + 10);
    addChild(wall);
    utils::scaleToSize(addSprite(this, "casescreen_locations_lamplight", middle), window.width, kBoardHeight);
    addSprite(this, "casescreen_locations_lamp", {middle.x + 110, 1398})->setScale(2);
    addChild(_board = CaseBoard::create(getCase()));
    _board->setPosition(middle.x + 110, 753);
    _board->setScale(2);
    _buildRoom(middle);
    // It stays empty here; _buildPanel() fills it at each show and onHide() clears it.
    addChild(_panel = CCNode::create());
}

// What lies beside the scenes: the right end of the board and, in a wide window, the room behind it and a poster on the left.
void CaseScreenLocations::_buildRoom(const CCPoint& middle) {
    constexpr float kBoardEnd = 924, kRoomLeast = 200, kPosterLeast = 340;
    // Wide means a window of more than 2248. At 2732 the middle is 1366, so the plank stands at
    // 2290 with the room to its right. At 2048 the plank stands at 2028, just inside the right
    // edge, and there is no room.
    const bool isWide = middle.x > kBoardEnd + kRoomLeast;
    const float plankX = isWide ? middle.x + kBoardEnd : 2 * middle.x - 20;
    if (isWide) _addPicture("case_room", {plankX, middle.y}, {0, 0.5f});
    utils::scaleToSize(addSprite(this, "casescreen_locations_plank", {plankX, middle.y}), 48, kBoardHeight);
    const float panelEnd = 2 * kPanelMiddle, scenesBegin = middle.x - 640;
    // The poster needs more than 340 between panel and scenes. At 2732 the scenes begin at 726 and
    // the panel ends at 340, which leaves 386, so it hangs at 533.
    if (scenesBegin - panelEnd > kPosterLeast) _addPicture("case_poster", {(panelEnd + scenesBegin) / 2, 860}, {0.5f, 0.5f});
}

void CaseScreenLocations::_addPicture(const std::string& name, const CCPoint& place, const CCPoint& anchor) {
    CCSprite* picture = createCityPicture(name);
    picture->setAnchorPoint(anchor);
    picture->setPosition(place);
    picture->setScale(2);
    addChild(picture);
}

// The order matters: _buildPanel() makes the nodes that _updateRank() and _updateCrowns() fill,
// and _buildBoxes() finds out whether an unlock is pending. In that case the threads wait for
// _playUnlocks(), because _hangThreads() passes over locked scenes.
void CaseScreenLocations::onShow() {
    getCase()->ensureScores();
    _board->refresh();
    _buildPanel();
    _updateRank();
    _updateCrowns();
    _buildBoxes();
    if (!_shown.unlockPending) _hangThreads();
}

void CaseScreenLocations::onHide() {
    // _sweepShine() uses _shown.shine without a check, so it must stop before the panel's children
    // go and the pointer is reset.
    unschedule(&CaseScreenLocations::_sweepShine);
    _panel->removeAllChildren();
    for (StageBox* box : _getBoxes()) box->removeFromParent();
    // Either may be null: the threads while an unlock is pending, the banner when no happy hour
    // runs. Medal and crowns have already gone with the panel's children.
    for (CCNode* part : std::initializer_list<CCNode*>{_shown.threads, _shown.happyHour}) {
        if (part) part->removeFromParent();
    }
    _shown = {};
}

void CaseScreenLocations::_buildPanel() {
    const float inset = platform::getSafeAreaInsets().left, middle = getWindowSize().height / 2;
    CCSprite* ground = addSprite(_panel, "casescreen_locations_caserank_bg_empty", {0, middle + 28});
    ground->setScale(inset > 0 ? 2.5f : 2);
    // With an inset the panel moves right, and the anchor makes its ground reach back over the
    // left edge. An inset of 90 moves the panel by 60, while the ground begins 60 * 2.5 = 150 left
    // of the panel's origin, so at -90. Without an inset, 28% of the picture lies beyond the edge.
    ground->setAnchorPoint({inset > 0 ? (inset - 30) / ground->getContentSize().width : 0.28f, 0.5f});
    _panel->setPositionX(inset > 0 ? inset - 30 : 0);
    _panel->addChild(createPanelTitle("TitlePageLocationsRanking", 570, 2));
    _panel->addChild(createPanelTitle("VR_LocationsCrownsWon", 75, 1.25f));
    _panel->addChild(_shown.medal = CCNode::create());
    _shown.medal->setPosition(kPanelMiddle, middle + 390);
    // This group stays at the panel's origin, so the crowns are placed in panel coordinates, while
    // the parts of the medal are placed around the medal's middle.
    _panel->addChild(_shown.crowns = CCNode::create());
}

void CaseScreenLocations::_buildBoxes() {
    const CCSize window = getWindowSize();
    const bool isRaised = platform::getSafeAreaInsets().bottom > 0;
    // The gap grows from 15 at a width of 2048 without a jump; at 2732 it is about 28.
    const float gap = window.width > 2048 ? (window.width / 2048 - 1) * 40 + 15 : 15;
    // This comes before the boxes, since their scale and first row depend on whether there is a
    // banner.
    _buildHappyHourBanner(gap);
    float scale = isRaised ? 0.98f : 1, firstY = isRaised ? 1220 : 1200;
    if (_shown.happyHour) {  // the scenes make room for it
        scale = isRaised ? 0.9f : 0.92f;
        firstY = isRaised ? 1230 : 1220;
    }
    for (std::size_t i = 0; i < _shown.boxes.size(); ++i) {
        StageNode* stage = getCase()->getStageNodeById(kStageIds[i]);
        // The place stays null and its gap stays open; later scenes don't move up.
        if (!stage) continue;
        StageBox* box = StageBox::create(scale, stage, this, true);
        const auto column = static_cast<float>(i % 3), row = static_cast<float>(i / 3);
        // Index 5 is column 2, row 1. At scale 1 the rows lie at 1200, 824 and 448. With a banner
        // and no bottom inset they lie at about 1220, 874 and 528.
        box->setPosition(window.width / 2 - 400 + (gap + StageBox::kWidth) * column, firstY - scale * 376 * row);
        box->hang(kTurns[i]);
        addChild(box);
        _shown.boxes[i] = box;
        // update() sees this flag and calls _playUnlocks() until the opening is over.
        if (stage->isNewlyUnlocked()) _shown.unlockPending = true;
    }
}

// From each open scene to the next one in its row.
void CaseScreenLocations::_hangThreads() {
    _shown.threads = addGroup(this, CCPointZero, StageBox::kThreadZ);
    for (std::size_t i = 1; i < _shown.boxes.size(); ++i) {
        const StageBox *left = _shown.boxes[i - 1], *right = _shown.boxes[i];
        // Indices 3 and 6 begin a new row, so nothing leads to them from the row above. A locked
        // or missing scene in the middle of a row leaves that row without threads, as none skips
        // over it.
        if (i % 3 == 0 || !left || !right || left->isLocked() || right->isLocked()) continue;
        _shown.threads->addChild(BoardThread::create(left->getPinPlace(), right->getPinPlace()));
    }
}

void CaseScreenLocations::_buildHappyHourBanner(float gap) {
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(getCase()->getId());
    if (!event) return;
    _shown.happyHour = LocationsHappyHourBanner::create(*event);
    // The same x as that of the middle column in _buildBoxes().
    _shown.happyHour->setPosition(gap + StageBox::kWidth + getWindowSize().width / 2 - 400, platform::getSafeAreaInsets().bottom + 240);
    addChild(_shown.happyHour);
}

void CaseScreenLocations::_endHappyHour() {
    _shown.happyHour->runAction(CCSequence::create(CCFadeTo::create(0.5f, 0), CCRemoveSelf::create()));
    // Forgotten at once, although the banner still fades for half a second and then removes
    // itself. Otherwise update() would find it over again in the next frame and start another
    // fade. The boxes keep their smaller scale until the tab is shown anew.
    _shown.happyHour = nullptr;
    for (StageBox* box : _getBoxes()) box->refreshEnergyCost();
}

std::vector<StageBox*> CaseScreenLocations::_getBoxes() const {
    std::vector<StageBox*> boxes;
    std::copy_if(_shown.boxes.begin(), _shown.boxes.end(), std::back_inserter(boxes), [](const StageBox* box) { return box != nullptr; });
    return boxes;
}

// --- choosing a scene

void CaseScreenLocations::setInteractionBlocked(bool blocked) {
    // touchBegan() looks at this flag of its own, which the tutorial can clear without unblocking
    // the rest of the screen.
    _blocked = blocked;
    CaseScreenTab::setInteractionBlocked(blocked);
}

bool CaseScreenLocations::_canSelect(const StageBox* box) const {
    const bool isAllowed = !Player::getInstance()->isInTutorial() || box->getNode()->getStageId() == kTutorialStage;
    // The selected box is refused too, so touching it again neither repeats the sound nor selects
    // it anew.
    return isAllowed && box != _shown.selectedBox && !box->isLocked();
}

bool CaseScreenLocations::touchBegan(CCTouch* touch, CCEvent* event) {
    if (_blocked) return true;
    const CCPoint point = convertTouchToNodeSpace(touch);
    for (StageBox* box : _getBoxes()) {
        const float width = StageBox::kWidth * box->getScale(), height = StageBox::kHeight * box->getScale();
        // The box's position is the middle of this area, which follows the scale chosen in
        // _buildBoxes().
        const CCRect area(box->getPositionX() - width / 2, box->getPositionY() - height / 2, width, height);
        if (!_canSelect(box) || !area.containsPoint(point)) continue;
        _selectBox(box);
        break;
    }
    return true;
}

void CaseScreenLocations::_selectBox(StageBox* box) {
    if (_shown.selectedBox) _shown.selectedBox->deselect();
    SoundManager::getInstance()->playEffect("common/ui_mouseover");
    _shown.selectedBox = box;
    box->select();
    if (Player::getInstance()->isInTutorial()) TutorialManager::getInstance()->showArrow(box->getPositionX() + 130, box->getPositionY() + 20, 130);
}

int CaseScreenLocations::getChosenNode() const { return _shown.selectedBox ? _shown.selectedBox->getNode()->getId() : -1; }

// Takes the node's id as getChosenNode() gives it, not the stage id. An id without a box, or one
// of a locked scene, selects nothing.
void CaseScreenLocations::choose(int nodeId) {
    for (StageBox* box : _getBoxes()) {
        if (box->getNode()->getId() == nodeId && _canSelect(box)) _selectBox(box);
    }
    touchCancelled();  // no finger is on it
}

void CaseScreenLocations::touchCancelled() {
    if (_shown.selectedBox) _shown.selectedBox->unblockPlayButton();
}

void CaseScreenLocations::highlightStages(const std::vector<int>* stageIds) {
    // Null keeps the present highlights, whereas an empty list takes them all away.
    if (!stageIds) return;
    const auto isMeant = [&](int id) { return utils::contains(*stageIds, id); };
    for (StageBox* box : _getBoxes()) {
        box->unhighlight();
        if (isMeant(box->getNode()->getStageId())) box->highlight();
    }
    // During the tutorial the board opens to touches once its one allowed scene is highlighted.
    // Only the tab's own flag is cleared; the screen around it is not told.
    if (Player::getInstance()->isInTutorial() && isMeant(kTutorialStage)) _blocked = false;
}

std::vector<int> CaseScreenLocations::getHighlightedStages() const {
    std::vector<int> ids;
    for (const StageBox* box : _getBoxes()) {
        if (box->isHighlighted()) ids.push_back(box->getNode()->getStageId());
    }
    return ids;
}

// --- the player among the teammates

void CaseScreenLocations::refreshRanks(bool updated) {
    // The scores may come while the tab is hidden; then there is no medal to fill, and the next
    // onShow() reads them.
    if (!_shown.medal) return;
    _updateRank();  // or only takes the sign of waiting away
    if (updated) _updateCrowns();
    for (StageBox* box : _getBoxes()) {
        if (updated) box->refreshRankFlag();
        else box->clearRankFlag();
    }
}

void CaseScreenLocations::_updateRank() {
    if (!_shown.rank.set(Player::getInstance()->getCaseRankAverage(getCase()->getId()))) return;
    // The timer goes first, as the light it moves is removed with the medal's children.
    // _addShine() starts it again if there is a medal to shine on.
    unschedule(&CaseScreenLocations::_sweepShine);
    _shown.medal->removeAllChildren();
    _shown.shine = nullptr;
    const int rank = _shown.rank.get();
    // A shown rank of 2 gives the second medal with its shine, and 7 gives the empty one with "#7"
    // on it. While no rank is shown but scores are awaited, a spinner turns on the empty one.
    const bool isMedal = _shown.rank.isShown() && rank >= 1 && rank <= 3;
    _showMedal(isMedal ? std::to_string(rank) : "empty");
    if (_shown.rank.isShown() && rank > 3) _addRankNumber(rank);
    if (!_shown.rank.isShown() && Player::areScoresAwaited()) _shown.medal->addChild(utils::createWaitSpinner());
}

void CaseScreenLocations::_showMedal(const std::string& kind) {
    const std::string frame = "rankmedal_" + kind;
    CCSprite* medal = addSprite(_shown.medal, "casescreen_locations_" + frame);
    medal->setScale(2);
    // Passed without the common prefix, which createPart() puts before it.
    if (kind != "empty") _addShine(frame);
}

// A light that runs over the medal now and then.
void CaseScreenLocations::_addShine(const std::string& medalFrame) {
    CCSprite* shape = createPart(medalFrame);
    shape->setScale(2);
    // A second copy of the medal serves as the stencil, so the light is seen only where the
    // picture is opaque enough.
    CCClippingNode* clip = CCClippingNode::create(shape);
    clip->setAlphaThreshold(0.5f);
    CCSprite* light = createPart("reflect");
    light->setScale(2.5f);
    light->setOpacity(150);
    // Starts a full scaled width to the left, outside the medal. _sweepShine() takes the length of
    // its way from this position.
    light->setPositionX(-shape->boundingBox().size.width);
    clip->addChild(_shown.shine = light);
    _shown.medal->addChild(clip);
    schedule(&CaseScreenLocations::_sweepShine, kShineInterval);
}

void CaseScreenLocations::_sweepShine(float dt) {
    // The light rests at either end, so its distance from the middle is the way to go. From -200
    // it runs to 200; four seconds after the last start it jumps back to -200 and runs again.
    const float end = std::abs(_shown.shine->getPositionX());
    _shown.shine->setPositionX(-end);
    _shown.shine->runAction(CCEaseSineOut::create(CCMoveTo::create(1, {end, 0})));
}

void CaseScreenLocations::_addRankNumber(int rank) {
    Textfield *sign = createCaseLabel("#", 64, 3), *number = createCaseLabel(std::to_string(rank), 64, 3);
    number->setScale(1.4f);
    // Measured after scaling, so that the pair is centred as one. With widths of 40 and 100 the
    // sign's middle is at -50 and the number's at 20: together they reach from -70 to 70.
    const float signWidth = sign->boundingBox().size.width, numberWidth = number->boundingBox().size.width;
    sign->setPosition(-numberWidth / 2, 19);
    number->setPosition(signWidth / 2, 24);
    _shown.medal->addChild(sign);
    _shown.medal->addChild(number);
}

// How often the player is first, second and third on a scene of the case.
void CaseScreenLocations::_updateCrowns() {
    _shown.crowns->removeAllChildren();
    std::array<int, 3> counts{};
    for (const int stage : kStageIds) {
        if (!getCase()->getStageNodeById(stage)) continue;
        const int rank = Player::getInstance()->getStageRank(getCase()->getId(), stage);
        // Ranks outside 1 to 3 don't count. Ranks of 1, 1, 3 and 5 give the counts 2, 0 and 1.
        if (rank >= 1 && rank <= 3) ++counts[static_cast<std::size_t>(rank - 1)];
    }
    for (std::size_t i = 0; i < counts.size(); ++i) {
        // A count of zero still gets its row, with the disabled crown and a 0.
        CCSprite* crown = createPart((counts[i] ? "crown_" : "crown_disabled_") + std::to_string(i + 1));
        crown->setScale(2);
        crown->setPosition(kPanelMiddle, kCrownsY[i]);
        _shown.crowns->addChild(crown);
        Textfield *times = createCaseLabel("x"), *count = createCaseLabel(std::to_string(counts[i]));
        times->setScale(1.3f);
        times->setPosition(261, kCrownsY[i] - 25);
        count->setScale(1.9f);
        count->setPosition(289, kCrownsY[i] - 21);
        _shown.crowns->addChild(times);
        _shown.crowns->addChild(count);
    }
}

// --- each frame

void CaseScreenLocations::update(float dt) {
    const std::vector<StageBox*> boxes = _getBoxes();
    if (_shown.unlockPending) _playUnlocks();
    for (StageBox* box : boxes) box->update(dt);
    if (_shown.rank.update(dt)) _updateRank();
    if (_shown.happyHour && _shown.happyHour->isOver()) _endHappyHour();
}

// Once the notebook is out of the way, all new scenes together.
void CaseScreenLocations::_playUnlocks() {
    // Called in each frame while an unlock is pending. It waits for the notebook to close, starts
    // the boxes once, then returns early until all of them are idle.
    const std::vector<StageBox*> boxes = _getBoxes();
    if (!_shown.unlockRunning) {
        if (getScreen()->isNotePadOpen()) return;
        _shown.unlockRunning = true;
        setInteractionBlocked(true);
        for (StageBox* box : boxes) box->playUnlock();
    }
    if (!std::all_of(boxes.begin(), boxes.end(), [](const StageBox* box) { return box->isIdle(); })) return;
    _shown.unlockPending = _shown.unlockRunning = false;
    // onShow() left the threads out; now the new scenes are open and get theirs too.
    _hangThreads();
    // In the tutorial only the board is freed, and the block on the rest of the screen is not
    // lifted here.
    if (Player::getInstance()->isInTutorial()) _blocked = false;
    else setInteractionBlocked(false);
}

}  // namespace vorlane
