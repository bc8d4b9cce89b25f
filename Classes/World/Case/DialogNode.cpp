/*
 * Makes a dialog a step of the case. Unlocking it opens its suspect; launching it completes it at
 * once, and the dialog itself is then heard as the first of its end cinematics, where the
 * constructor puts its own id. After that onCompleted() leads to the suspects tab. Rewards are
 * handed out with the popups, at most once per telling of the case.
 */
#include "Case/DialogNode.h"

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/DialogLine.h"
#include "Case/SuspectNode.h"
#include "Case/nodeRecord.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

constexpr int kFirstContactCase = 1, kFirstContactDialog = 80110;
constexpr int kLastCaseWithFreeTalks = 56;

std::vector<RefPtr<DialogLine>> readLines(CCArray* records) {
    std::vector<RefPtr<DialogLine>> lines;
    // A null list gives no lines, and entries that aren't dictionaries are skipped.
    for (int i = 0; records && i < records->count(); ++i) {
        if (auto* record = dynamic_cast<CCDictionary*>(records->objectAtIndex(i))) lines.emplace_back(DialogLine::create(record));
    }
    return lines;
}

}  // namespace

DialogNode::DialogNode(int caseId, int id, CCDictionary* record)
    : Node(caseId, id, record),
      _suspectIds(readInts(record, "suspect_id")),
      _startLeft(utils::getBoolForKey(record, "start_left")),
      _action(utils::getStringForKey(record, "action")),
      _splitScreenResource(readPicture(record, "splitscreen_resource")),
      _splitScreenSide(utils::getStringForKey(record, "splitscreen_side")),
      _style(utils::getStringForKey(record, "style")),
      _lines(readLines(utils::getArrayForKey(record, "lines"))),
      _intertitle(utils::getDictionaryForKey(record, "intertitle")) {
    _endCinematics.insert(_endCinematics.begin(), id);  // as a task, it is paid and done with the touch; then it is heard
}

DialogNode::~DialogNode() = default;

int DialogNode::getStarCost() const {
    const Case* owner = getCase();
    const bool free = Player::getInstance()->isAbGroup56AfterTutorial() && getCaseId() >= 1 && getCaseId() <= kLastCaseWithFreeTalks;
    // All three conditions must hold: the player's group, a case from 1 to 56, and the charge
    // chapter. Otherwise the usual cost applies.
    return free && owner->isInChargeChapter() ? 0 : Node::getStarCost();
}

// --- what is announced after it

bool DialogNode::hasUnlockPopups() const { return Node::hasUnlockPopups() || !getRewards().empty(); }

void DialogNode::showUnlockPopups(Continuation continuation) {
    CaseView* view = CaseView::getInstance();
    // Here the name popups replace the usual ones, and _takeRewards() isn't reached, so nothing is
    // marked as paid.
    if (getCaseId() == kFirstContactCase && getId() == kFirstContactDialog && Player::getInstance()->isInTutorial()) {
        return view->showPlayerNamePopups(std::move(continuation));
    }
    view->showUnlockPopups(getPopupNodes(), _takeRewards(), std::move(continuation));
}

// Each telling of the story pays once, however often a talk is heard. Who shows the rewards grants and saves them.
std::vector<RewardItemData> DialogNode::_takeRewards() const {
    if (getRewards().empty()) return {};
    const Player* player = Player::getInstance();
    // A case that isn't elite has telling 0 for good. Talk 80200 in elite case 12 after two
    // replays has telling 3 and the key "12.3.80200", so another replay pays again.
    const int telling = getCase()->isElite() ? 1 + player->getCaseReplayCount(getCaseId()) : 0;
    const std::string name = std::to_string(getCaseId()) + "." + std::to_string(telling) + "." + std::to_string(getId());
    CCDictionary* paid = utils::getDictionaryForKey(player->getGameState(), "paid_talks", true, true);
    if (paid->objectForKey(name)) return {};
    // Marked before the rewards are returned, so a second call in the same telling gets an empty
    // list.
    putInt(paid, name, 1);
    return getRewards();
}

// --- as a task

// The talk brings its suspect into the case.
void DialogNode::unlock() {
    if (SuspectNode* suspect = getCase()->getSuspectNodeById(getFirstSuspectId())) {
        suspect->setDialogNode(this);
        // Only a locked suspect is opened; one that is further along keeps its state and just gets
        // this talk as its dialog.
        if (suspect->getState() == NodeState::Locked) suspect->setState(NodeState::Open);
    }
    Node::unlock();
}

void DialogNode::launch() {
    Node::launch();
    complete();
}

void DialogNode::repeat() {
    // Goes around complete(), so nothing is marked done again; the last argument leaves out the
    // unlock popups, and with them the rewards.
    launchDialog(
        {getId()}, [this] { onCompleted(); }, true);
}

void DialogNode::onCompleted() { CaseView::getInstance()->showCase(kSuspectsTab, false); }

// --- quotes

QuoteNode::QuoteNode(int caseId, int id, CCDictionary* record) : Node(caseId, id, record), _sourceCaseId(utils::getStringForKey(record, "case_id")) {}

}  // namespace vorlane
