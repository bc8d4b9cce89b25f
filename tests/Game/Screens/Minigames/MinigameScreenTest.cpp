/*
 * Checks what the minigames have in common: score, clock, energy reward, music and end popup.
 * EmptyGame adds no play of its own and opens up the steps that a real game takes itself, so that
 * each test can call them in the order it needs. The fixture opens a small case with one clue, and
 * setMeanTime() supplies the rule from which the score is worked out.
 */
#include "Screens/Minigames/MinigameScreen.h"

#include "Game/CasePopupsTest.h"
#include "Screens/Minigames/MinigameEndPopup.h"
#include "Sound/SoundManager.h"
#include "audio/SimpleAudioEngine.h"

using namespace vorlane;

namespace {

class EmptyGame : public MinigameScreen {
public:
    EmptyGame(ClueNode* clue, MinigameKind kind, int parts) : MinigameScreen(clue, kind) { setScoreDivisor(parts); }
    using MinigameScreen::endGame;
    using MinigameScreen::showEndPopup;
    using MinigameScreen::startGame;
};

}  // namespace

class MinigameScreenTest : public CasePopupsTest {
protected:
    MinigameScreenTest() {
        openCase(1, R"({"start": 1, "nodes": {"1": {"type": "chapter", "weight_sum": 1}, "302": {"type": "clue", "mode": "restore_1_0"}},
            "graph": {"302": {"triggered_by": [1]}}})");
    }

    // Gives all four kinds the same value, so that differences between scores come from the kind,
    // the parts and the seconds.
    void setMeanTime(int value) {
        std::string times;
        for (const char* kind : {"cleaner", "microscope", "restore", "reveal"}) {
            times += (times.empty() ? "\"" : ", \"") + std::string(kind) + "\": " + std::to_string(value);
        }
        setRules("{\"minigames_mean_times\": {" + times + "}}");
    }
    RefPtr<EmptyGame> makeGame(MinigameKind kind, int parts = 0) {
        return RefPtr<EmptyGame>::adopt(new EmptyGame(&node<ClueNode>(302), kind, parts));
    }
};

TEST_F(MinigameScreenTest, ScoresByTimeKindAndParts) {
    const struct {
        MinigameKind kind;
        int meanTime, parts;
        float seconds;
        int score;
    } scores[] = {{MinigameKind::Cleaner, 100, 0, 0, 9999},  {MinigameKind::Cleaner, 100, 0, 10, 8999}, {MinigameKind::Microscope, 300, 0, 3, 9699},
                  {MinigameKind::Restore, 200, 4, 10, 9499}, {MinigameKind::Reveal, 60, 2, 10, 9899},   {MinigameKind::Cleaner, 100, 0, 100, 1000},
                  {MinigameKind::Restore, 200, 0, 10, 1000}};
    for (const auto& expected : scores) {
        setMeanTime(expected.meanTime);
        EXPECT_EQ(makeGame(expected.kind, expected.parts)->computeScore(expected.seconds), expected.score);
    }
    // Without any mean times the score is the floor of 1000, even after a single second.
    setRules("{}");
    EXPECT_EQ(makeGame(MinigameKind::Cleaner)->computeScore(1), 1000);
}

TEST_F(MinigameScreenTest, CountsTheTimeOfTheGameAlone) {
    setMeanTime(1000);
    const RefPtr<EmptyGame> game = makeGame(MinigameKind::Cleaner);
    add(game.get())->preloadSounds();
    game->onTimeAway(30);  // it has not begun
    game->startGame();
    run(1);
    EXPECT_NEAR(game->getElapsedTime(), 1, 0.1f);
    game->setPaused(true);
    // Neither time away nor frames count during the pause. The one second played before and the
    // two seconds away after it make the 3 expected below.
    game->onTimeAway(30);
    run(1);
    game->setPaused(false);
    game->onTimeAway(2);
    EXPECT_NEAR(game->getElapsedTime(), 3, 0.1f);
    EXPECT_GT(game->getEnergyReward(), 5);
    run(20);
    EXPECT_EQ(game->getEnergyReward(), 1);
    // At 1000 points per second the floor of 1000 is reached after about 9 seconds, and the clock
    // stops there although 20 more have passed.
    EXPECT_LT(game->getElapsedTime(), 10);  // the score has reached its floor
}

TEST_F(MinigameScreenTest, PaysOnceAndLeadsBackToTheCase) {
    const int energy = player().getEnergy();
    const RefPtr<EmptyGame> game = makeGame(MinigameKind::Cleaner);
    add(game.get())->preloadSounds();
    log.take();
    game->endGame();
    // endGame() itself pays the energy and marks the clue as done. The popup that follows must not
    // pay again, hence the same sum at the end.
    EXPECT_EQ(player().getEnergy(), energy + 9);  // before anything tells of it
    EXPECT_EQ(node(302).getState(), NodeState::Done);
    game->showEndPopup(true, true);
    run(0.1f);
    closePopups();
    EXPECT_EQ(player().getEnergy(), energy + 9);
}

TEST_F(MinigameScreenTest, LetsTheMusicGoOnWhereItStopped) {
    auto* engine = CocosDenshion::SimpleAudioEngine::sharedEngine();
    SoundManager::getInstance()->playMainMusic(false);
    // A place far from the start tells music that goes on from music that begins anew, which would
    // be near 0 after the popup.
    engine->seekBackgroundMusic(50);
    const RefPtr<EmptyGame> game = makeGame(MinigameKind::Cleaner);
    add(game.get())->preloadSounds();
    game->showEndPopup(true, true);
    run(1);
    EXPECT_FALSE(engine->isBackgroundMusicPlaying());
    closePopups();
    EXPECT_TRUE(engine->isBackgroundMusicPlaying());
    EXPECT_NEAR(engine->backgroundMusicCurrentTime(), 50, 5);
}

TEST_F(MinigameScreenTest, TellsTimeAndScore) {
    ClueNode* clue = &node<ClueNode>(302);
    const struct {
        int reward, rest;
        float seconds;
        const char *time, *score;
    } ends[] = {{9, 456, 65, "01:05", "9,400"}, {1, 0, 5999, "99:59", "1,000"}, {19, 999, 100000, "99:59", "19,900"}};
    for (const auto& end : ends) {
        const std::string texts = getTexts(MinigameEndPopup::create(end.reward, end.rest, end.seconds, MinigameKind::Restore, clue, false));
        EXPECT_NE(texts.find(end.time), std::string::npos) << texts;
        EXPECT_NE(texts.find(end.score), std::string::npos) << texts;
    }
}
