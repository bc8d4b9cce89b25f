/*
 * Runs logins, logouts and changes of account against a server on this machine, and checks whose
 * game the player has afterwards. The account comes from social.json, which signUp() writes;
 * without it the login gives an account with no name. Logins end in a callback some time after the
 * call, so login() keeps things running until it has come. Deleting the player's files between two
 * logins proves that a game came from the server.
 */
#include "Managers/Social/FBHelper.h"

#include "World/GameTest.h"
#include "services/Social.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

class FBHelperTest : public GameTest {
protected:
    void signUp() { write(folders.library + "social.json", R"({"me":{"id":"1234","first_name":"Ada","name":"Ada Moss"},"friends":[]})"); }

    // The callback must come exactly once and never from within the call. It writes to local
    // variables, so this waits for the end before it returns.
    FBException::ErrorType login() {
        int ends = 0;
        FBException::ErrorType result = FBException::kNone;
        FBHelper::getInstance()->login("Test", {FBHelper::kSyncGameState, FBHelper::kSyncTeammates}, [&](bool success, FBException::ErrorType error) {
            EXPECT_EQ(success, error == FBException::kNone);
            result = error;
            ++ends;
        });
        EXPECT_EQ(ends, 0);
        EXPECT_TRUE(runUntil([&] { return ends > 0 && !FBHelper::getInstance()->isLoginRunning(); }));
        EXPECT_EQ(ends, 1);
        return result;
    }

    // Built after the folders of the base class and destroyed before them, so its own folder
    // exists as long as it runs.
    LocalServer server{folders.library + "players", ""};
};

TEST_F(FBHelperTest, BringsThePlayersGameToANewMachine) {
    signUp();
    player().setTutorialMode(0);
    player().addCoins(70, false);
    const int coins = player().getCoins();
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_EQ(player().getDisplayName(), "Ada Moss");

    FBHelper::getInstance()->logout();
    removePlayersFiles();
    // Makes sure that the coins are really gone, or the next login would prove nothing.
    ASSERT_NE(restart().getCoins(), coins);
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_EQ(restart().getCoins(), coins);  // also in the files
    EXPECT_EQ(player().getId(), "1234");
    EXPECT_FALSE(player().isInTutorial());
}

TEST_F(FBHelperTest, TakesTheNameThatThePlayerGivesAfterTheLogin) {
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_EQ(player().getDisplayFirstName(), "");
    player().saveUserName("Ann");
    // Hands the name to the account too, so that it comes back with the next login after the
    // player has left.
    FBHelper::getInstance()->nameAccount("Ann");
    FBHelper::getInstance()->logout();
    ASSERT_TRUE(Player::leaveAccount());
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_EQ(player().getName(), "Ann");
}

// On a server of several people it may be somebody else's.
TEST_F(FBHelperTest, FindsTheOnlyAccountAgainWhoseNumberIsLost) {
    // Returns the id that a machine gets which knows neither the player nor his account number.
    // Only the server can still connect it with an earlier login.
    const auto loginWithoutNumber = [this] {
        FBHelper::getInstance()->logout();
        removePlayersFiles();
        FileUtils::removeFile(folders.library + "social_account.plist");
        restart();
        EXPECT_EQ(login(), FBException::kNone);
        return player().getId();
    };
    server->setShared(false);
    const std::string id = loginWithoutNumber();
    EXPECT_EQ(loginWithoutNumber(), id);
    // Shared, the server can't tell whose account it is and gives a new one. That makes two, so
    // the last login finds no single account either, though sharing is off again.
    server->setShared(true);
    EXPECT_NE(loginWithoutNumber(), id);
    server->setShared(false);
    EXPECT_NE(loginWithoutNumber(), id);  // there are two now
}

TEST_F(FBHelperTest, AGuestsGameWaitsUntilTheLogout) {
    signUp();
    player().setTutorialMode(0);
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_EQ(player().findGuest(), Player::kNoGuest);  // it has become the account's
    // Ada's coins, to be compared once the guest's game has given way to hers.
    const int adas = player().getCoins();
    ASSERT_TRUE(Player::leaveAccount());

    ++now;
    EXPECT_TRUE(restart().isInTutorial());
    player().setTutorialMode(0);
    player().addCoins(70, false);
    player().addXp(500, false);
    player().setEnergy(33, false, true, false);
    player().claimDailyBonus(now);
    player().saveGameState();
    const int guests = player().getCoins();
    ASSERT_EQ(login(), FBException::kNone);
    EXPECT_FALSE(player().hasClaimedDailyBonus(now));  // he has turned the wheel, she hasn't
    EXPECT_EQ(restart().getCoins(), adas);
    player().setGameState(player().copyGameState());          // as it comes from another computer
    EXPECT_EQ(player().getArrival(), Player::kGuestGaveWay);  // he hasn't been told yet
    // Until this call the news about the guest outlasts further arrivals; after it the same step
    // reports an ordinary one.
    player().forgetArrival();
    player().setGameState(player().copyGameState());
    EXPECT_EQ(player().getArrival(), Player::kGameCame);
    // Music belongs to the machine and stays as she set it. Coins, energy and the daily bonus
    // belong to the game and go back to what the guest had.
    player().setMusicEnabled(false);
    ASSERT_TRUE(Player::leaveAccount());
    EXPECT_FALSE(player().isMusicEnabled());  // he finds the machine as she leaves it
    EXPECT_EQ(restart().getCoins(), guests);
    EXPECT_TRUE(player().hasClaimedDailyBonus(now));
    EXPECT_EQ(player().getEnergy(), 33);
    EXPECT_FALSE(player().isFacebookConnected());
}

TEST_F(FBHelperTest, AFailedLoginLeavesTheGameAsItWas) {
    player().saveUserName("Ada");
    signUp();
    server.stop();
    EXPECT_EQ(login(), FBException::kRequestFailed);
    EXPECT_FALSE(player().isFacebookConnected());
    EXPECT_FALSE(sdk::Social::isLoggedIn());
    EXPECT_EQ(player().getUserName(), "Ada");
    // The same login works once the server is back, so the failure has left nothing behind that
    // blocks it.
    server.start();
    EXPECT_EQ(login(), FBException::kNone);
}

TEST_F(FBHelperTest, RunsOneLoginAtATime) {
    signUp();
    int refused = 0;
    FBHelper::getInstance()->login("Test", {}, nullptr);
    // Refused because the first is still running, but told later through the callback, as with any
    // other result. The first login is not disturbed and still connects the player.
    FBHelper::getInstance()->login("Test", {}, [&](bool success, FBException::ErrorType) { refused += !success; });
    EXPECT_EQ(refused, 0);
    ASSERT_TRUE(runUntil([&] { return refused == 1 && !FBHelper::getInstance()->isLoginRunning(); }));
    EXPECT_TRUE(player().isFacebookConnected());
}

TEST_F(FBHelperTest, ForgetsALoginThatWasAbandoned) {
    signUp();
    int ends = 0;
    FBHelper::getInstance()->login("Test", {}, [&](bool, FBException::ErrorType) { ++ends; });
    // Makes room for the next login at once. That one runs to its end before the count is checked,
    // which gives the abandoned callback time to show up if it were still kept.
    FBHelper::getInstance()->abandonLogin();
    EXPECT_EQ(login(), FBException::kNone);
    EXPECT_EQ(ends, 0);
}

}  // namespace
