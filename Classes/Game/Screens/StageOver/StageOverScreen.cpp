#include "Screens/StageOver/StageOverScreen.h"

#include "Player/Player.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

StageOverScreen::StageOverScreen(StageScreen* stage, const StageOutcome& outcome)
    : SimpleLayer("StageOverScreen", true), _stage(stage), _outcome(outcome) {}

StageOverScreen* StageOverScreen::create(StageScreen* stage, const StageOutcome& outcome) {
    auto* screen = new StageOverScreen(stage, outcome);
    screen->autorelease();
    if (!screen->init()) return nullptr;
    Player::getInstance()->addCoins(outcome.result.coins, true);
    Player::getInstance()->addXp(outcome.result.xp, true);
    screen->runAction(CCSequence::create(CCDelayTime::create(1), CCCallFunc::create(screen, &StageOverScreen::_leave)));
    return screen;
}

void StageOverScreen::_leave() {
    if (_stageOverDelegate) _stageOverDelegate->onStageOverContinue();
}

}  // namespace vorlane
