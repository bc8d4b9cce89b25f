/*
 * Ranks the player among the others and plays his climb from the old place to the new one.
 * _readScores() sorts the others and works out both places, _buildRows() makes a row for each, and
 * show() starts a chain of _nextStep() calls that lower _place by one until it meets _lastPlace.
 * finishSteps() jumps to the same end. Both ways lead to _finish(), which tells the delegate a
 * single time. The entries, users and rows share their indices; the player isn't in them but is
 * slotted in at _place.
 */
#include "Screens/StageOver/LeaderBoard.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Font/Textfield.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Screens/StageOver/LeaderBoardItem.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/nodes/CCLayer.h"

namespace vorlane {

namespace {

constexpr int kVisibleRows = 5;
constexpr CCSize kCard{812, 748};
constexpr float kTitleY = -70, kRowsY = -114;
constexpr float kFadeTime = 0.5f, kStepTime = 0.45f;

// Null for somebody who is no longer a teammate.
Teammate* findUser(const std::string& id) {
    constexpr const char* kNpc = "npc_";
    if (id.rfind(kNpc, 0) != 0) return FriendManager::getInstance()->getTeammate(id);
    // Skips the 4 characters of the prefix: "npc_12" gives 12.
    Npc* npc = CurrentCity::getInstance()->getNpc(std::atoi(id.c_str() + 4));
    return npc ? Teammate::createNpc(npc) : nullptr;
}

}  // namespace

LeaderBoard* LeaderBoard::create(CCDictionary* scores, int scoreBefore) {
    auto* board = autoreleased(new LeaderBoard);
    board->setCascadeOpacityEnabled(true);
    board->_readScores(scores, scoreBefore);
    board->_buildRows();
    return board;
}

// Defined here, where User is a complete type, since destroying the held users needs it.
LeaderBoard::~LeaderBoard() = default;

void LeaderBoard::_readScores(CCDictionary* scores, int scoreBefore) {
    for (auto* key : scores->allKeys()->as<CCString>()) {
        const std::string id = key->getString();
        // Ids without a user are dropped here, so that _buildRows() can use each user without a
        // check.
        if (id != kPlayerId && findUser(id)) _entries.push_back({id, utils::parseIntForKey(scores, id)});
    }
    // Equal scores are ordered by id, so that the order doesn't depend on that of the dictionary.
    std::sort(_entries.begin(), _entries.end(), [](const Entry& a, const Entry& b) { return a.score != b.score ? a.score > b.score : a.id < b.id; });
    _playerScore = std::max(scoreBefore, utils::parseIntForKey(scores, kPlayerId));
    // Without an earlier score he starts below everybody. With others at 900, 700 and 500, a best
    // of 600 and now 800, he goes from place 2 to place 1. As _playerScore is never below
    // scoreBefore, the way never leads down.
    _firstPlace = _place = scoreBefore > 0 ? _countBetter(scoreBefore) : static_cast<int>(_entries.size());
    _lastPlace = _countBetter(_playerScore);
}

int LeaderBoard::_countBetter(int score) const {
    // Counts strictly better scores, so the player stands above those who have the same.
    return static_cast<int>(std::count_if(_entries.begin(), _entries.end(), [score](const Entry& entry) { return entry.score > score; }));
}

void LeaderBoard::_buildRows() {
    addPanel(this, "score_panel", kCard, {0, -kCard.height / 2});
    addLabel(this, TextManager::getText("LeaderBoardTitle"), TextStyle(48, {255, 214, 107}), TextStroke(4), {0, kTitleY}, CCSize(600, 60));
    _buildList();
    for (const Entry& entry : _entries) {
        _users.push_back(findUser(entry.id));
        _rows.push_back(LeaderBoardItem::create(_users.back(), _users.back()->getFirstName(), entry.score, false));
        _list->addChild(_rows.back());
    }
    _buildPlayerRow();
    // Needs the player's row, so it comes after _buildPlayerRow().
    _arrange(false);
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    if (isConnected && FriendManager::getInstance()->isTeamComplete()) return;
    const std::string title = TextManager::getText(isConnected ? "RecruitTitle" : "LeaderBoardInvite");
    _invitation = ControlButton::createColoredWithTitle(title, kButtonBlue, {kWidth, 92}, this, &LeaderBoard::_onInvite);
    _invitation->setPosition(0, kRowsY - LeaderBoardItem::kHeight * (kVisibleRows + 0.5f) - 6);
    // Blocked during the climb; _finish() opens it.
    _invitation->setInteractionBlocked(true);
    addChild(_invitation);
}

void LeaderBoard::_buildPlayerRow() {
    // The score is fixed when a row is built, so a raised one needs a new row. It lies above the
    // others, which it passes.
    if (_playerRow) _playerRow->removeFromParent();
    const std::string name = Player::getInstance()->getDisplayFirstName();
    _playerRow = LeaderBoardItem::create(Player::getInstance(), name.empty() ? TextManager::getText("LeaderBoardYou") : name, _playerScore, true);
    _list->addChild(_playerRow, 1);
}

// --- rows

// A window, behind whose edges rows come and go.
void LeaderBoard::_buildList() {
    constexpr float kHeight = LeaderBoardItem::kHeight * kVisibleRows, kRim = 5;
    _list = autoreleased(new CCColoredNode<CCClippingNode>);
    _list->setCascadeOpacityEnabled(true);
    _list->setPositionY(kRowsY);
    addChild(_list);
    // Five rows of 98 and a rim of 5 above and below: the opening reaches from 5 down to -495 in
    // the list.
    CCLayerColor* opening = CCLayerColor::create({255, 255, 255, 255}, kCard.width, kHeight + 2 * kRim);
    opening->setPosition(-kCard.width / 2, -kHeight - kRim);
    _list->setStencil(opening);
}

// So many that the player is among those that are seen.
int LeaderBoard::_getFirstVisible() const {
    const int count = static_cast<int>(_rows.size()) + 1;
    // Keeps him in the middle line where possible. With 10 rows, place 4 shows 2 to 6, and place 9
    // shows 5 to 9. The inner max keeps the upper bound from falling below 0 when there are fewer
    // than five rows.
    return std::clamp(_place - kVisibleRows / 2, 0, std::max(0, count - kVisibleRows));
}

void LeaderBoard::_arrange(bool animated) {
    // While rows move, one more line on each side stays visible, so that a row slides behind the
    // edge instead of vanishing at once.
    const int first = _getFirstVisible(), behindEdges = animated ? 1 : 0;
    const auto put = [&](LeaderBoardItem* row, int place) {
        const int line = place - first;
        row->setPlace(place);
        row->setVisible(line >= -behindEdges && line < kVisibleRows + behindEdges);
        row->moveTo(-LeaderBoardItem::kHeight * (static_cast<float>(line) + 0.5f), animated);
    };
    // Those from _place on move down by one to leave a gap for the player. When _place goes from 2
    // to 1, the row with index 1 changes from place 1 to 2.
    for (int i = 0; i < static_cast<int>(_rows.size()); ++i) put(_rows[static_cast<std::size_t>(i)], i < _place ? i : i + 1);
    put(_playerRow, _place);
}

// --- the player's way up

void LeaderBoard::show() {
    setOpacity(0);
    SoundManager::getInstance()->playEffect("ho/ho_score");
    runAction(CCFadeTo::create(kFadeTime, 255));
    utils::callAfterDelay(this, &LeaderBoard::_nextStep, kFadeTime);
}

void LeaderBoard::_nextStep() {
    if (!hasPendingSteps()) return _finish();
    --_place;
    _arrange(true);
    SoundManager::getInstance()->playEffect("ho/ho_scoreup");
    // The step is longer than the 0.35 s move of a row, so each row arrives before the next step.
    utils::callAfterDelay(this, &LeaderBoard::_nextStep, kStepTime);
}

void LeaderBoard::finishSteps() {
    stopAllActions();
    setOpacity(255);
    // Should a _nextStep() still come, it finds no pending step, and _finish() ignores the second
    // call.
    _place = _lastPlace;
    _finish();
}

void LeaderBoard::_finish() {
    if (_isFinished) return;
    // Set before the delegate is called, so that a finishSteps() from there does nothing more.
    _isFinished = true;
    _arrange(false);
    _list->setStencil(nullptr);  // the player's row may grow beyond it
    if (_lastPlace < _firstPlace) _playerRow->celebrate();
    if (_invitation) _invitation->setInteractionBlocked(false);
    if (_delegate) _delegate->onLeaderBoardFinished();
}

void LeaderBoard::raiseScore(int score) {
    if (score <= _playerScore) return;
    _playerScore = score;
    // Jumps without steps. _firstPlace stays, so getPassedUsers() and getPodiumIndex() count the
    // new gain too.
    _place = _lastPlace = _countBetter(score);
    _buildPlayerRow();
    _arrange(false);
    _playerRow->celebrate();
}

void LeaderBoard::_onInvite() {
    // Looks again every half second, as the team may fill up while the board is still open.
    schedule(&LeaderBoard::_hideInvitation, 0.5f);
    if (_delegate) _delegate->onLeaderBoardInvite();
}

// Once nobody is left to be asked.
void LeaderBoard::_hideInvitation(float dt) {
    _invitation->setVisible(!Player::getInstance()->isFacebookConnected() || !FriendManager::getInstance()->isTeamComplete());
}

std::vector<User*> LeaderBoard::getPassedUsers() const {
    std::vector<User*> passed;
    // These are the rows between the new place and the old one: from place 2 to 1, just index 1.
    // People of the city are left out.
    for (int i = _lastPlace; i < _firstPlace; ++i) {
        User* user = _users[static_cast<std::size_t>(i)];
        if (!static_cast<Teammate*>(user)->isNpc()) passed.push_back(user);
    }
    return passed;
}

}  // namespace vorlane
