/*
 * Walks through the game's own screens until a scene of case 1 is played. createScene() hangs a
 * node into the game's scene, and its _go() looks once a second at which screen is current and
 * takes the step that leads on from there.
 */
#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Managers/Social/FriendManager.h"
#include "cocos2d/cocos2d.h"
#include "support/play/TestScenes.h"

namespace vorlane {

namespace {

// Opens the first scene of the first case.
class StageOverScene : public CCNode {
public:
    static CCScene* createScene() {
        CCScene* game = VorlaneGame::getInstance();
        auto* player = autoreleased(new StageOverScene);
        player->schedule(&StageOverScene::_go, 1);
        game->addChild(player);
        return game;
    }

private:
    // Each screen leads to the next one, once its curtain has gone.
    void _go(float) {
        VorlaneGame* game = VorlaneGame::getInstance();
        if (!game->getCurrentScreen() || game->getTransitionScreen()) return;
        // A copy taken before any step, so that at most one step runs in a call, even if it
        // changes the screen at once.
        const std::string name = game->getCurrentScreen()->getName();
        if (name == "HomeScreen") game->goToMap();
        if (name == "MapScreen") _openCase();
        if (name == "CaseScreen") _playScene();
    }

    void _openCase() {
        CurrentCity::getInstance()->setCurrentCase(1);
        CurrentCity::getInstance()->getCurrentCase()->open(false);
    }

    void _playScene() {
        constexpr int kFirstScene = 1011;
        Case* first = CurrentCity::getInstance()->getCurrentCase();
        first->playStage(first->getStageNodeById(kFirstScene), FriendManager::getInstance()->getCurrentTeammate());
        // Else the next tick could still find the CaseScreen and start the scene again.
        unscheduleAllSelectors();
    }
};

const TestScene stageOver("stage-over", &StageOverScene::createScene);

}  // namespace

}  // namespace vorlane
