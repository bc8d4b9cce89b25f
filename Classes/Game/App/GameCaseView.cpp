/*
 * Turns what a case asks for into screen switches, popups and curtains of the one VorlaneGame. The
 * methods that switch screens themselves put a curtain up first. The announcing methods set just a
 * curtain, and showCase() or playDialog() then keeps it, because ensureCurtain() adds a plain one
 * where none is present. Stages and minigames bring their own curtain and replace a waiting one.
 */
#include "App/GameCaseView.h"

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Popup/MessagePopup.h"
#include "Popups/Rewards/UnlockPopupManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/UnlockEliteScreen.h"
#include "Screens/Dialog/ChapterScreen.h"
#include "Screens/Dialog/DialogScreen.h"
#include "Screens/Minigames/MinigameScreen.h"
#include "Screens/Partner/TeammateSelectorScreen.h"
#include "Screens/Progress/ProgressScreen.h"
#include "Screens/Stage/DifferenceScreen.h"
#include "Screens/Stage/HOScreen.h"
#include "Screens/Stage/PuzzleScreen.h"
#include "Screens/Stage/ReadyScreen.h"
#include "Screens/Stage/TimeAttackScreen.h"
#include "Screens/Travel/CarAnimScreen.h"
#include "Text/TextManager.h"
#include "TopBar/StarCounter.h"

namespace vorlane {

namespace {

VorlaneGame* getGame() { return VorlaneGame::getInstance(); }

// Takes the place of one that hasn't begun to close.
void setCurtain(TransitionScreen* curtain) {
    // A present curtain without a parent is removed first; one that has a parent is left for
    // setTransitionScreen() to deal with.
    const TransitionScreen* present = getGame()->getTransitionScreen();
    if (present && !present->getParent()) getGame()->removeTransitionScreen();
    getGame()->setTransitionScreen(curtain);
}

void ensureCurtain() {
    if (!getGame()->getTransitionScreen()) getGame()->setTransitionScreen(TransitionScreen::create(false, true));
}

// HOScreen is the fallback for a mode that isn't listed, an empty one included, so a new mode
// needs its own line above it.
StageScreen* createStageScreen(StageNode* stage, Teammate* partner) {
    if (stage->getMode() == "differences") return DifferenceScreen::create(stage, partner);
    if (stage->getMode() == "puzzle") return PuzzleScreen::create(stage, partner);
    if (stage->getMode() == "time_attack") return TimeAttackScreen::create(stage, partner);
    return HOScreen::create(stage, partner);
}

}  // namespace

// --- screens

void GameCaseView::showCase(CaseTab tab, bool skipSave) {
    ensureCurtain();
    getGame()->goToCaseScreen(tab, skipSave);
}

void GameCaseView::playDialog(DialogNode* dialog, DialogScreenDelegate* delegate, bool isHeard) {
    ensureCurtain();
    DialogScreen* screen = DialogScreen::create(dialog, isHeard);
    screen->setDelegate(delegate);
    getGame()->switchLayer(screen, true, false);
}

// Chooses what comes between the case and the stage. In the tutorial the first investigation
// starts at once and other stages show the car ride with the current teammate. After the tutorial
// the player picks a teammate, so the partner read here goes unused.
void GameCaseView::prepareStage(StageNode* stage) {
    Teammate* partner = FriendManager::getInstance()->getCurrentTeammate();
    const bool inTutorial = Player::getInstance()->isInTutorial();
    if (!inTutorial) getGame()->setFullResumeEnabled(false);
    if (inTutorial && stage->getId() == kFirstInvestigation) return stage->getCase()->playStage(stage, partner);

    ensureCurtain();
    if (inTutorial) getGame()->switchLayer(CarAnimScreen::create(stage, partner), true, false);
    else getGame()->switchLayer(TeammateSelectorScreen::create(stage), true, false);
}

void GameCaseView::playStage(StageNode* stage, Teammate* partner) {
    // The curtain gets getStageId(), which is a different call from the getId() that
    // prepareStage() compares.
    setCurtain(ReadyScreen::create(ReadyScreen::kForScene, stage->getStageId()));
    getGame()->switchLayer(createStageScreen(stage, partner), true, false);
}

bool GameCaseView::playMinigame(ClueNode* clue) {
    // Made before anything else changes: if there is no screen for the clue, the caller gets
    // false, and the resume setting, the curtain and the current screen are as they were.
    Layer* screen = MinigameScreen::create(clue);
    if (!screen) return false;
    getGame()->setFullResumeEnabled(false);  // it goes on where it was, as scenes do
    setCurtain(ReadyScreen::create(ReadyScreen::kForClue, clue->getId()));
    getGame()->switchLayer(screen, true, false);
    return true;
}

// Needs a current case. finish() comes first, since both ways back to the map need its two
// results. A case screen takes over the return itself; from other screens the case is closed here
// and the game goes to the map directly.
void GameCaseView::leaveCase() {
    Case* solved = CurrentCity::getInstance()->getCurrentCase();
    const auto [caseToReveal, newCity] = solved->finish();
    if (auto* screen = dynamic_cast<CaseScreen*>(getGame()->getCurrentScreen())) return screen->goBackToMap(caseToReveal, newCity);
    solved->close(false);
    getGame()->returnToMap(caseToReveal, newCity);
}

// --- popups

void GameCaseView::showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<RewardItemData>& rewards, Continuation continuation) {
    UnlockPopupManager::getInstance()->showUnlockPopups(nodeIds, rewards, std::move(continuation));
}

void GameCaseView::showPlayerNamePopups(Continuation continuation) {
    UnlockPopupManager::getInstance()->showPlayerNamePopups(std::move(continuation));
}

void GameCaseView::reportDamagedCase() {
    const std::string title = TextManager::getText("DamagedCaseTitle"), text = TextManager::getText("DamagedCaseText");
    // Goes to the end of the popup queue and can be dismissed with the button or a tap beside it.
    MessagePopup::create(title, text, Popup::kBlue, 900, MessagePopup::kOkButton | Popup::kTapOutside)->enqueue(Popup::kLast);
}

// --- curtains

void GameCaseView::announceCase(bool elite) {
    // The elite curtain is shown without the wait text that the plain one gets.
    TransitionScreen* curtain = elite ? UnlockEliteScreen::create() : TransitionScreen::create(false, true);
    if (!elite) curtain->showWaitText();
    setCurtain(curtain);
}

void GameCaseView::announceChapter(ChapterNode* chapter) { setCurtain(ChapterScreen::create(chapter)); }

void GameCaseView::announceProgress(Node* task) {
    // In the tutorial no progress curtain is set, so a following showCase() falls back to the
    // plain one.
    if (!Player::getInstance()->isInTutorial()) setCurtain(ProgressScreen::create(task));
}

void GameCaseView::refreshStars() {
    // Without a star counter there is nothing to refresh.
    if (StarCounter* counter = getGame()->getStarCounter()) counter->setFromPlayer();
}

void GameCaseView::refreshRanks(bool known) {
    // The call is dropped unless the case screen is the current one.
    if (auto* screen = dynamic_cast<CaseScreen*>(getGame()->getCurrentScreen())) screen->refreshLocations(known);
}

}  // namespace vorlane
