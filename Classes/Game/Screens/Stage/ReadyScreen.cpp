/*
 * Draws the curtain before a scene or a clue. When it opens, the base's animation starts first,
 * then tutorial steps are marked and the first scene's music begins, and at last the game learns
 * that the screen is ready.
 */
#include "Screens/Stage/ReadyScreen.h"

#include "App/CheckpointTracker.h"
#include "App/VorlaneGame.h"
#include "Case/stageIds.h"
#include "Player/Player.h"
#include "Sound/SoundManager.h"

namespace vorlane {

namespace {

// Null for every other stage or clue; _playOpenAnimation() then passes no checkpoint.
const char* getCheckpoint(int stageId) {
    switch (stageId) {
        case kFirstStage: return "FIRST_HO_READY_SCREEN";
        case kTutorialStage: return "LAUNCH_SECOND_STAGE";
        case kTutorialClue: return "FIRST_EXAMINE_START";
        default: return nullptr;
    }
}

}  // namespace

ReadyScreen::ReadyScreen(Kind kind, int stageId) : TransitionScreen(true, true), _stageId(stageId) {
    if (kind == kForScene) showWaitText();
    // Loaded while the curtain is still closed; _playOpenAnimation() starts it under the same
    // condition.
    if (_leadsToFirstScene()) SoundManager::getInstance()->preloadBackgroundMusic(SoundManager::kSceneMusic);
}

ReadyScreen* ReadyScreen::create(Kind kind, int stageId) { return autoreleased(new ReadyScreen(kind, stageId)); }

bool ReadyScreen::_leadsToFirstScene() const { return _stageId == kFirstStage && Player::getInstance()->isInTutorial(); }

void ReadyScreen::_playOpenAnimation() {
    TransitionScreen::_playOpenAnimation();
    if (const char* checkpoint = getCheckpoint(_stageId); checkpoint && Player::getInstance()->isInTutorial()) {
        CheckpointTracker::getInstance()->passCheckpoint(checkpoint);
    }
    if (_leadsToFirstScene()) SoundManager::getInstance()->playSceneMusic();
    // Comes last, so that checkpoint and music precede whatever the game begins on this notice.
    VorlaneGame::getInstance()->notifyScreenReady();
}

}  // namespace vorlane
