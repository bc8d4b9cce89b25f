#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Managers/Rewards/TrophyManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

class PlayerFilesTest : public GameTest {
protected:
    std::string pathOf(const std::string& name) const { return folders.library + name; }
    std::string read(const std::string& name) const { return FileUtils::readProtectedFile(pathOf(name)); }
    void store(const std::string& name, const std::string& text) const {
        ASSERT_TRUE(FileUtils::writeProtectedFile(text, pathOf(name), true, FileUtils::getSaveKeyPath()));
    }
    // The file that was set aside under another name.
    std::string findSetAside(const std::string& name) const {
        for (const std::string& file : FileUtils::listFiles(folders.library, false)) {
            if (file.size() > name.size() && file.compare(0, name.size(), name) == 0) return FileUtils::readFile(pathOf(file));
        }
        return "";
    }
};

// Reports its first save through the pipe.
[[noreturn]] void earnAndSaveForEver(Player& player, bool settings, int report) {
    for (;;) {
        if (settings) {
            player.setEnergy(player.getEnergy() + 1, false, true, false);
            player.saveImprovedHighScores();
        } else {
            player.addCoins(1, false);
            player.addInventoryItem("food_0", 1);
            player.saveGameState();
        }
        if (write(report, "", 1) != 1) _exit(1);
    }
}

}  // namespace

TEST_F(PlayerFilesTest, NewPlayerIsStoredInFull) {
    ASSERT_TRUE(player().saveGameState());
    EXPECT_EQ(read("user_settings.json"),
              R"({"country":"default","dailybonus_claim_time":0,"day":1,"energy_last_time":"1700000000","last_app_version":")" +
                  platform::getAppVersion() + R"(","last_seen":"1700000000","user_name":""})");
    EXPECT_EQ(read("game_state.json"),
              R"({"achievements":{},"available_stars":{},"avatar":{"equipped":[6,2,64],"gender":2},"coins":10000,)"
              R"("creation_time_ios":1700000000,"current_case":1,"energy":110,"inventory":{"food_0":1},"level":1,"medals":[],)"
              R"("rank":0,"tutorial_mode":1,"version":0,"xp_for_level_up":22})");
}

TEST_F(PlayerFilesTest, EverythingComesBackAfterARestart) {
    player().addCoins(250, true);
    player().adoptPet(3);
    player().addReplayingCase(7, false);
    player().saveUserName("Ann");
    player().setMusicEnabled(false);
    player().saveGameState();
    const std::string state = read("game_state.json");

    TrophyManager::getInstance()->resetProgress();  // it outlives the player here
    restart();
    EXPECT_EQ(player().getCoins(), 10250);
    EXPECT_TRUE(player().hasPet(3));
    EXPECT_EQ(TrophyManager::getInstance()->getProgress(TrophyManager::kCoinsEarned), 250);
    EXPECT_EQ(player().getDisplayFirstName(), "Ann");
    EXPECT_FALSE(player().isMusicEnabled());
    player().saveGameState();
    EXPECT_EQ(read("game_state.json"), state);
}

TEST_F(PlayerFilesTest, SavesTheCommittedStarsAlone) {
    player().setAvailableStars(1, 4);
    player().commitAvailableStars();
    player().setAvailableStars(1, 1);
    player().saveGameState();
    EXPECT_EQ(player().getAvailableStars(1), 1);
    EXPECT_EQ(restart().getAvailableStars(1), 4);
}

TEST_F(PlayerFilesTest, UnreadableFilesAreSetAsideBeforeTheFirstSave) {
    player().saveGameState();
    player().saveImprovedHighScores();
    for (const std::string name : {"user_settings.json", "game_state.json", "best_scores.json"}) write(pathOf(name), "broken " + name);

    EXPECT_EQ(restart().getCoins(), 10000);
    player().saveGameState();
    player().saveImprovedHighScores();
    for (const std::string name : {"user_settings.json", "game_state.json", "best_scores.json"}) {
        EXPECT_EQ(findSetAside(name), "broken " + name);
        EXPECT_NE(read(name), "") << name;
    }
}

TEST_F(PlayerFilesTest, AReloadThatFailsKeepsWhatIsInMemory) {
    player().addCoins(5, false);
    player().saveGameState();
    player().setLastSeen(1234);
    write(pathOf("user_settings.json"), "broken");
    write(pathOf("game_state.json"), "broken");
    EXPECT_EQ(player().getLastSeen(), 1234);
    player().loadGameState();
    EXPECT_EQ(player().getCoins(), 10005);
    player().saveGameState();
    EXPECT_EQ(restart().getCoins(), 10005);
}

TEST_F(PlayerFilesTest, AnIncompleteGameStateIsNotWritten) {
    player().saveGameState();
    const std::string state = read("game_state.json");
    player().getGameState()->removeObjectForKey("current_case");
    EXPECT_FALSE(player().saveGameState());
    EXPECT_EQ(read("game_state.json"), state);
}

TEST_F(PlayerFilesTest, AnAccountFindsItsSettingsAgain) {
    player().setId("ann");
    player().setEnergy(42, false, true, false);
    ASSERT_TRUE(player().keepSettingsForNextLogin());
    player().clearSocialUser();
    player().resetAll();

    player().setId("ben");
    EXPECT_EQ(player().getEnergy(), 110);
    player().setId("ann");
    EXPECT_EQ(player().getEnergy(), 42);
    EXPECT_FALSE(FileUtils::fileExists(pathOf("logout")));
}

TEST_F(PlayerFilesTest, OnlyAPlainNameOrAReadableCopySwitchesTheSettings) {
    player().saveUserName("Ann");
    store("stolen", R"({"user_name":"Eve"})");
    write(pathOf("logout/damaged"), "broken");
    for (const char* id : {"../stolen", "..", "", "damaged"}) {
        player().setId(id);
        EXPECT_EQ(player().getUserName(), "Ann") << id;
    }
}

TEST_F(PlayerFilesTest, AKillWhileSavingLosesNothing) {
    for (int round = 0; round < 300; ++round) {
        int report[2];
        char saved;
        ASSERT_EQ(pipe(report), 0);
        const bool settings = round % 2 == 0;
        const int coins = player().getCoins(), energy = player().getEnergy();
        const pid_t game = fork();
        if (game == 0) earnAndSaveForEver(player(), settings, report[1]);
        ASSERT_EQ(::read(report[0], &saved, 1), 1);
        usleep(static_cast<useconds_t>(utils::randomInt(0, 10000)));
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        close(report[0]);
        close(report[1]);

        restart();
        ASSERT_GT(player().getCoins() + player().getEnergy(), coins + energy);
        ASSERT_EQ(player().getInventoryItemCount("food_0"), player().getCoins() - 9999);
        for (const char* name : {"user_settings.json", "game_state.json", "best_scores.json"}) ASSERT_EQ(findSetAside(name), "") << name;
    }
}
