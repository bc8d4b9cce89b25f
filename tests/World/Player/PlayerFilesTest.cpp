/*
 * Plays through saving, losing and finding again what a player has on disk: whole and damaged
 * files, former versions, a missing key, logins and logouts, and a process killed while it writes.
 * A test typically changes the player, tampers with the files in the library folder and calls
 * restart(), because only a fresh start shows what the disk holds rather than the memory. The kill
 * tests fork a child that shares this folder and dies after a given number of files. The parent
 * waits for it, restarts its own player and checks that values which belong together still agree.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/stageFare.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "World/GameTest.h"
#include "support/killAfterFiles.h"

using namespace vorlane;

namespace {

class PlayerFilesTest : public GameTest {
protected:
    std::string pathOf(const std::string& name) const { return folders.library + name; }
    std::string read(const std::string& name) const { return FileUtils::readProtectedFile(pathOf(name)); }
    // Writes with the save key, so that the game can read the file and has to judge it by its
    // contents. A failing ASSERT leaves this helper alone; the test that called it runs on.
    void store(const std::string& name, const std::string& text) const {
        ASSERT_TRUE(FileUtils::writeProtectedFile(text, pathOf(name), true, FileUtils::getSaveKeyPath()));
    }
    // The file that was set aside under another name.
    std::string findSetAside(const std::string& name) const {
        // Reads the raw bytes, since what is set aside may be unreadable. The first match in the
        // listing wins, and an empty result also stands for no such file.
        for (const std::string& file : FileUtils::listFiles(folders.library, false)) {
            if (file.rfind(name, 0) == 0 && file.find(".unreadable") != std::string::npos) return FileUtils::readFile(pathOf(file));
        }
        return "";
    }
    // Takes two saves: the first one has no former version.
    void saveWithCoins(int coins) {
        // addCoins takes a difference: from 10000 to 100 it is given -9900. After calls for 100
        // and 200 the current file holds 200 and the former version 100, which the tests of lost
        // files count on.
        player().addCoins(coins - player().getCoins(), false);
        player().saveGameState();
    }
};

// What a player has, and what stays the same when it is saved as one.
struct Wealth {
    // The initialisers ask the player when a Wealth is made, so declaring one takes a snapshot.
    int coins = vorlane::Player::getInstance()->getCoins(), energy = vorlane::Player::getInstance()->getEnergy(),
        food = vorlane::Player::getInstance()->getInventoryItemCount("food_0");
};

// Each deed raises getGain by one and leaves getConstant alone, so a deed saved by half shows.
// With 110 energy and 10000 coins the first deed leads to 111 and 9999, and the sum stays 10110;
// with the energy alone on disk it would be 10111.
const struct {
    const char* name;
    void (*perform)(Player& player);
    int (*getGain)(const Wealth& wealth);
    int (*getConstant)(const Wealth& wealth);
} kDeeds[] = {
    {"energy for coins",
     [](Player& player) {
         // The energy and the coin it costs are saved as one, so that a kill between two files
         // can't leave one without the other.
         player.saveTogether([&] {
             player.addEnergy(1, true, false);
             player.addCoins(-1, false);
             player.saveGameState();
         });
     },
     [](const Wealth& wealth) { return wealth.energy; }, [](const Wealth& wealth) { return wealth.energy + wealth.coins; }},
    {"coins and food",
     [](Player& player) {
         // Both counts stand in game_state.json, so a single save carries them without
         // saveTogether.
         player.addCoins(1, false);
         player.addInventoryItem("food_0", 1);
         player.saveGameState();
     },
     [](const Wealth& wealth) { return wealth.food; }, [](const Wealth& wealth) { return wealth.coins - wealth.food; }},
    {"energy alone",
     [](Player& player) {
         player.addEnergy(1, true, false);
         player.saveImprovedHighScores();
     },
     [](const Wealth& wealth) { return wealth.energy; }, [](const Wealth& wealth) { return wealth.coins; }},
};

}  // namespace

// Whole texts are compared, so a key that is added, dropped or renamed fails here until the
// expected text changes with it. The settings keep the time as text, the game keeps it as a
// number.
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
    setRules(R"({"pets": {"3": {}}})");
    player().addCoins(250, true);
    player().adoptPet(3);
    player().addReplayingCase(7, false);
    player().saveUserName("Ann");
    player().setMusicEnabled(false);
    player().saveGameState();
    // Kept to compare with a second save after the restart: a value that loading changes or fills
    // in would show as a difference.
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
    // Four stars are committed, then the count falls to 1 without a commit. The save must write
    // the 4 and still leave the 1 in memory.
    player().setAvailableStars(1, 4);
    player().commitAvailableStars();
    player().setAvailableStars(1, 1);
    player().saveGameState();
    EXPECT_EQ(player().getAvailableStars(1), 1);
    EXPECT_EQ(restart().getAvailableStars(1), 4);
}

TEST_F(PlayerFilesTest, ADamagedFileGivesWayToItsFormerVersion) {
    for (const int coins : {100, 200}) saveWithCoins(coins);
    for (const char* name : {"user_settings.json", "game_state.json"}) {
        // Settings without a former version would have nothing to fall back on once they are
        // broken; one more save makes it.
        if (!FileUtils::fileExists(pathOf(name) + std::string(".former"))) player().saveSettings();
        write(pathOf(name), std::string("broken ") + name);
    }
    EXPECT_EQ(restart().getCoins(), 100);
    EXPECT_TRUE(player().formerSaveOpened);
    EXPECT_FALSE(player().hasUnreadableSaves());
    EXPECT_EQ(findSetAside("game_state.json"), "broken game_state.json");
    // A second start must find the same game, so the first has to leave files behind that can be
    // read.
    EXPECT_EQ(restart().getCoins(), 100);
}

TEST_F(PlayerFilesTest, ALostFileGivesWayToItsFormerVersionAndOneRemovedOnPurposeToNone) {
    for (const int coins : {100, 200}) saveWithCoins(coins);
    player().setMusicEnabled(false);
    player().saveSettings();
    // With both files gone, only the former versions can still tell of the 100 coins and the
    // silent music.
    for (const char* name : {"user_settings.json", "game_state.json"}) FileUtils::removeFile(pathOf(name));
    EXPECT_EQ(restart().getCoins(), 100);
    EXPECT_FALSE(player().isMusicEnabled());
    EXPECT_TRUE(player().formerSaveOpened);

    player().setId("ada");
    saveWithCoins(300);
    // This time the game goes away by a logout. A new guest with 10000 coins has to follow, not
    // the 300 or 100 of a version left behind.
    ASSERT_TRUE(Player::leaveAccount());
    EXPECT_EQ(player().getCoins(), 10000);
    EXPECT_FALSE(player().formerSaveOpened);
}

TEST_F(PlayerFilesTest, APartOfAGameIsNeitherOpenedNorSaved) {
    for (const int coins : {100, 200}) saveWithCoins(coins);
    const std::string whole = read("game_state.json");
    // It lacks level and xp_for_level_up, with which other states here are saved. The memory takes
    // it, but the save is refused and the file stays as it was.
    const RefPtr<CCDictionary> part = parse(R"({"tutorial_mode": 0, "coins": 7})");
    player().setGameState(part);
    EXPECT_FALSE(player().saveGameState());
    EXPECT_EQ(read("game_state.json"), whole);

    // With the right key the part can be read, so only a look at its contents can turn it down for
    // the former version.
    ASSERT_TRUE(FileUtils::writeProtectedFile(toText(part), pathOf("game_state.json"), true, FileUtils::getSaveKeyPath()));
    EXPECT_EQ(restart().getCoins(), 100);
    EXPECT_TRUE(player().formerSaveOpened);
}

TEST_F(PlayerFilesTest, UnreadableFilesWaitForThePlayer) {
    player().setMusicEnabled(false);
    for (const int coins : {100, 200}) saveWithCoins(coins);
    const std::string key = FileUtils::getSaveKeyPath();
    const std::string file = FileUtils::readFile(pathOf("game_state.json"));
    // The copy has to go as well, else it could stand in for the key.
    for (const std::string& name : {key, key + ".copy"}) FileUtils::renameFile(name, name + ".away");

    restart();
    EXPECT_TRUE(player().hasUnreadableSaves());
    // A save now would overwrite a game that can be read again once the key is back, so it must
    // fail and leave the same bytes.
    EXPECT_FALSE(player().saveGameState());
    EXPECT_EQ(FileUtils::readFile(pathOf("game_state.json")), file);

    for (const std::string& name : {key, key + ".copy"}) FileUtils::renameFile(name + ".away", name);
    // A retry without a restart brings the current 200 coins, not the former 100. SoundManager is
    // asked itself below, since settings that are loaded late must reach it too.
    player().retryUnreadableSaves();
    EXPECT_FALSE(player().hasUnreadableSaves());
    EXPECT_EQ(player().getCoins(), 200);
    EXPECT_FALSE(SoundManager::getInstance()->isMusicEnabled());

    // Now the keys are gone for good. Giving up moves the bytes aside unchanged and clears the way
    // for a new game.
    for (const std::string& name : {key, key + ".copy"}) FileUtils::removeFile(name);
    restart().giveUpUnreadableSaves();
    EXPECT_EQ(findSetAside("game_state.json"), file);
    EXPECT_EQ(restart().getCoins(), 10000);
    EXPECT_FALSE(player().hasUnreadableSaves());
}

TEST_F(PlayerFilesTest, AReloadThatFailsKeepsWhatIsInMemory) {
    player().addCoins(5, false);
    player().saveGameState();
    player().setLastSeen(1234);
    // Breaks both files behind the player's back. Whatever is asked from here on can come only
    // from memory.
    write(pathOf("user_settings.json"), "broken");
    write(pathOf("game_state.json"), "broken");
    EXPECT_EQ(player().getLastSeen(), 1234);
    player().loadGameState();
    EXPECT_EQ(player().getCoins(), 10005);
    // A missing file must not bring a former version or a new game either while a game is in
    // memory.
    FileUtils::removeFile(pathOf("game_state.json"));
    player().loadGameState();
    EXPECT_EQ(player().getCoins(), 10005);
    player().saveGameState();
    EXPECT_EQ(restart().getCoins(), 10005);
}

TEST_F(PlayerFilesTest, AGameWithoutItsCurrentCaseGoesOnWithTheLastOne) {
    // As text "12" comes before "3", so the last case has to be found by number. Without cases the
    // game is at case 1.
    for (const auto& [cases, current] : {std::pair(R"({"3": [], "12": []})", 12), std::pair("{}", 1)}) {
        player().setGameState(parse(std::string(R"({"level": 3, "xp_for_level_up": 9, "cases": )") + cases + "}"));
        ASSERT_TRUE(player().saveGameState());
        EXPECT_EQ(restart().getCurrentCase(), current);
    }
}

TEST_F(PlayerFilesTest, ASaveThatFailedIsMadeUpFor) {
    player().saveGameState();
    // The separator at the end goes, so that the folder can be renamed and a plain file put in its
    // place. Below a plain file nothing can be written, whatever rights the user has.
    const std::string library = folders.library.substr(0, folders.library.size() - 1);
    std::filesystem::rename(library, library + ".away");
    std::ofstream(library) << "no folder";
    player().setEnergy(7, false, true, false);
    saveWithCoins(300);
    EXPECT_TRUE(player().hasUnsavedChanges());
    player().getLastSeen();  // asks the file, which is older
    EXPECT_EQ(player().getEnergy(), 7);

    // The plain file has to go first, as a folder can't be renamed onto it.
    std::filesystem::remove(library);
    std::filesystem::rename(library + ".away", library);
    // No change is repeated here: saveChanges alone has to bring the 7 and the 300 to the disk.
    EXPECT_TRUE(player().saveChanges());
    EXPECT_FALSE(player().hasUnsavedChanges());
    EXPECT_EQ(restart().getEnergy(), 7);
    EXPECT_EQ(player().getCoins(), 300);
}

TEST_F(PlayerFilesTest, AnAccountFindsItsSettingsAgain) {
    player().setId("ann");
    player().setTutorialMode(0);
    player().setEnergy(42, false, true, false);
    ASSERT_TRUE(Player::leaveAccount());
    player().setId("ben");
    EXPECT_EQ(player().getEnergy(), 110);
    restart().setId("ann");
    player().setId("ann");  // at each start
    // The second call with the same id must not count as a switch, or the 42 just found could be
    // lost again.
    EXPECT_EQ(player().getEnergy(), 42);
    EXPECT_FALSE(FileUtils::fileExists(pathOf("logout")));
}

TEST_F(PlayerFilesTest, WhatIsOfTheMachineStaysWhoeverPlays) {
    player().setId("ada");
    player().setLastAppVersion("0.0.1");
    player().setMusicEnabled(false);
    ASSERT_TRUE(Player::leaveAccount());
    EXPECT_FALSE(player().isMusicEnabled());
    EXPECT_TRUE(player().areSoundsEnabled());

    // The guest changes all three before ada returns, and these values must win over hers: with
    // her 0.0.1 isAppUpdated would be true.
    player().setLastAppVersion(platform::getAppVersion());
    player().setMusicEnabled(true);
    player().setSoundsEnabled(false);
    player().setId("ada");
    restart();
    EXPECT_TRUE(player().isMusicEnabled());
    EXPECT_FALSE(player().areSoundsEnabled());
    EXPECT_FALSE(player().isAppUpdated());  // else what has been downloaded since would go
}

TEST_F(PlayerFilesTest, AGameWithoutAdvertisementsStaysSoWhoeverPlays) {
    player().setId("ada");
    ASSERT_TRUE(Player::leaveAccount());
    // Comes after ada has left, so what was kept for her lacks it and she gets it from the
    // machine.
    player().setAdFree();
    player().setId("ada");
    EXPECT_TRUE(player().isAdFree());
    ASSERT_TRUE(Player::leaveAccount());
    EXPECT_TRUE(player().isAdFree());

    player().resetSettings();  // who hasn't bought it takes it from nobody
    // Now only ada's settings have it. The music follows the machine, but here either side is
    // enough.
    player().setId("ada");
    EXPECT_TRUE(player().isAdFree());
}

TEST_F(PlayerFilesTest, OnlyAPlainNameOrAReadableCopySwitchesTheSettings) {
    player().saveUserName("Ann");
    // Readable, and one folder above logout, so "../stolen" would lead to it. Only the check of
    // the id keeps Eve out.
    store("stolen", R"({"user_name":"Eve"})");
    // A plain name whose contents can't be read: the settings in use have to stay.
    write(pathOf("logout/damaged"), "broken");
    for (const char* id : {"../stolen", "..", "", "damaged"}) {
        player().setId(id);
        EXPECT_EQ(player().getUserName(), "Ann") << id;
    }
}

TEST_F(PlayerFilesTest, FilesOutsideOfTheFolderAreNobodysBusiness) {
    const std::string outside = folders.library + "../letter";
    // Either file names the outside one twice, by a relative and by an absolute path, so refusing
    // ".." alone isn't enough.
    for (const char* name : {"saves.json", "guest.json"}) {
        write(outside, "Dear Ann");
        player().setId("ada");
        store(name, R"({"../letter":"", ")" + std::filesystem::path(outside).lexically_normal().string() + R"(":"Dear Eve"})");
        restart().saveSettings();
        EXPECT_TRUE(Player::leaveAccount());
        EXPECT_EQ(FileUtils::readFile(outside), "Dear Ann") << name;
    }
}

// As on a disk that is nearly full. What has been saved together counts all the same.
TEST_F(PlayerFilesTest, ALogoutThatCannotWriteAllFilesIsMadeUpFor) {
    saveWithCoins(77);
    player().setTutorialMode(0);
    player().setGameState(parse(R"({"creation_time_ios":5,"level":3,"xp_for_level_up":9,"coins":500})"));
    player().setId("ada");
    player().saveGameState();
    // A plain file where the folder belongs keeps what is ada's from being put there. The logout
    // counts as done all the same.
    write(pathOf("logout"), "no folder");
    ASSERT_TRUE(Player::leaveAccount());
    // The second start shows that the first hasn't dropped what is still to be written. Until that
    // succeeds, saves are refused.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(restart().getCoins(), 77);
        EXPECT_FALSE(player().isFacebookConnected());
        EXPECT_FALSE(player().saveGameState());
    }
    FileUtils::removeFile(pathOf("logout"));
    EXPECT_TRUE(player().saveChanges());
    EXPECT_EQ(restart().getCoins(), 77);
    player().setId("ada");
    EXPECT_EQ(player().getEnergy(), 110);
}

TEST_F(PlayerFilesTest, AGuestsDamagedGameIsSetAside) {
    player().setId("ada");
    write(pathOf("guest.json"), "broken");
    EXPECT_EQ(player().findGuest(), Player::kGuestIsLost);
    // Moves the broken file aside, so that afterwards there is no guest rather than a lost one.
    ASSERT_TRUE(Player::leaveAccount());
    EXPECT_EQ(player().findGuest(), Player::kNoGuest);
    EXPECT_EQ(findSetAside("guest.json"), "broken");
}

// Each round ends the game after some files more; a deed takes up to six.
TEST_F(PlayerFilesTest, AKillWhileSavingLosesNothing) {
    // Sixty rounds let each of the three deeds meet every count from 1 to 20: rounds 0 to 2 stop
    // after 1 file, rounds 57 to 59 after 20.
    constexpr int kMostFiles = 20;
    for (int round = 0; round < 3 * kMostFiles; ++round) {
        const auto& deed = kDeeds[round % 3];
        const int files = 1 + round / 3 % kMostFiles;
        SCOPED_TRACE(std::string(deed.name) + ", killed after " + std::to_string(files) + " files");
        const Wealth before;
        // The child gets a copy of the player. What it does reaches the parent through the files
        // alone, hence the restart before the second snapshot.
        const pid_t game = fork();
        if (game == 0) {
            killAfterFiles(files);
            // Runs until the kill, so the child can't go on into the other tests.
            for (;;) deed.perform(player());
        }
        waitpid(game, nullptr, 0);
        restart();
        const Wealth after;
        ASSERT_EQ(deed.getConstant(after), deed.getConstant(before));
        // Six files may all belong to an unfinished deed, seven mean that one is complete: 6 / 7
        // is 0, 7 / 7 is 1 and 20 / 7 is 2. Smaller deeds get further, hence no exact number.
        ASSERT_GE(deed.getGain(after), deed.getGain(before) + files / 7);
        for (const char* name : {"user_settings.json", "game_state.json", "best_scores.json"}) ASSERT_EQ(findSetAside(name), "") << name;
    }
}

// With the next case ends the waiting for it, also when the game ends after some files.
TEST_F(PlayerFilesTest, AKillOnTheWayToTheNextCaseLeavesItWaitingOrBegun) {
    download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {"2": {"case_number": 2, "status": "available"}}}}})");
    CurrentCity::getInstance()->loadCity(1);
    for (int files = 1; files <= 8; ++files) {
        SCOPED_TRACE("killed after " + std::to_string(files) + " files");
        player().setCurrentCase(1);
        // An earlier round may have begun case 2; its record would otherwise be found after a kill
        // that came too early.
        player().getCaseStages(2, true)->removeAllObjects();
        player().setReportsAllComplete({"-1", "-2", "-3"});
        player().setEndCaseTime(now);
        const pid_t game = fork();
        if (game == 0) {
            killAfterFiles(files);
            player().restartCase(2);
            // Ends the child when the count is higher than the files written. _exit also skips the
            // exit handlers copied from the parent.
            _exit(0);
        }
        waitpid(game, nullptr, 0);
        // The kill may fall on either side of the step, but record, end time and reports must all
        // be on the same one.
        const bool isBegun = restart().getCurrentCase() == 2;
        EXPECT_EQ(player().getStageRecord(2, 1) != nullptr, isBegun);
        EXPECT_EQ(player().getEndCaseTime() == 0, isBegun);
        EXPECT_EQ(player().getReportsAllComplete().empty(), isBegun);
    }
}

TEST_F(PlayerFilesTest, WhatAGuestHasPaidForWaitsWithHisGame) {
    player().setTutorialMode(0);
    player().setEnergy(500, false, true, false);
    player().addBoosters(kMagnifierBooster, 1);
    player().setPizzaStart(now);
    player().claimBreakfast(now);
    player().getTicket(Player::kVideoTurn);
    stageFare::takeBoosters({kMagnifierBooster});  // into a scene that he never reaches
    restart();
    for (const bool isAda : {true, false}) {
        if (isAda) {
            player().mergeServerState(parse(R"({"game_state":{"creation_time_ios":5,"level":3,"xp_for_level_up":9}})"));
            player().setId("ada");
        } else {
            ASSERT_TRUE(Player::leaveAccount());
        }
        // Called for ada first: she must not get the guest's booster, nor may it be forgotten,
        // since the second pass expects it back.
        stageFare::returnUnused();
        EXPECT_EQ(player().getBoosterCount(kMagnifierBooster), isAda ? 0 : 1);
        EXPECT_EQ(player().getEnergy(), isAda ? 110 : 500);
        EXPECT_EQ(player().getPizzaStart(), isAda ? -1 : now);
        EXPECT_EQ(player().getBreakfastClaimTime(), isAda ? -1 : now);
        EXPECT_EQ(player().hasTicket(Player::kVideoTurn), !isAda);
    }
}

// Each round ends the game after some files more, between the game of a guest and that of an account.
TEST_F(PlayerFilesTest, AKillWhileLoggingInOrOutLosesNoGame) {
    constexpr int kGuestsCoins = 77, kAdasCoins = 500, kMostFiles = 40;
    const std::string reply =
        R"({"game_state":{"creation_time_ios":5,"tutorial_mode":0,"level":3,"xp_for_level_up":9,"coins":500},"state_number":1})";
    player().setTutorialMode(0);
    player().claimDailyBonus(now);
    saveWithCoins(kGuestsCoins);
    for (int files = 1; files <= kMostFiles; ++files) {
        SCOPED_TRACE("killed after " + std::to_string(files) + " files");
        const pid_t game = fork();
        if (game == 0) {
            killAfterFiles(files);
            for (;;) {
                // Joins the reply and the id, lest ada's 500 coins be found while the guest is
                // still the one who plays.
                player().saveTogether([&] {
                    player().mergeServerState(parse(reply));
                    player().setId("ada");
                });
                Player::leaveAccount();
            }
        }
        waitpid(game, nullptr, 0);
        const bool isAda = restart().isFacebookConnected();
        ASSERT_EQ(player().getCoins(), isAda ? kAdasCoins : kGuestsCoins);
        ASSERT_EQ(player().findGuest() == Player::kGuestWaits, isAda);
        ASSERT_EQ(player().hasClaimedDailyBonus(now), !isAda);
        // Leaves only if ada is logged in, so that each round starts from the guest.
        ASSERT_TRUE(!isAda || Player::leaveAccount());
        ASSERT_EQ(player().getCoins(), kGuestsCoins);
        ASSERT_FALSE(player().isFacebookConnected());
    }
}
