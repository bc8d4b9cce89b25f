/*
 * Drives the sync manager against a server running in the same process and checks what the player,
 * the delegate and the server agree on afterwards. Calls are queued on the manager first, and a
 * flush then sends them. The outcome comes back through the fixture, which is the delegate itself
 * and keeps the last result for the tests to read. Trouble is made by stopping the server,
 * altering its replies or taking the network away. A new installation is played by deleting the
 * player's files and restarting.
 */
#include "Managers/SyncManager.h"

#include "Managers/Social/FBHelper.h"
#include "Network/RPCRequest.h"
#include "World/GameTest.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

using Methods = std::unordered_set<std::string>;

class SyncManagerTest : public GameTest, public SyncManagerDelegate {
protected:
    // The counter is what flush() waits for. Results are stored before it rises, so whoever sees
    // the new count also sees the matching result.
    void onSyncFinished(bool allOk, const Methods& methods) override {
        ok = allOk;
        answered = methods;
        ++endCount;
    }

    bool flush() {
        // Taken before the flush because the delegate can be told within that very call, as
        // happens without a network. A count read afterwards would then never be exceeded and the
        // wait would fail.
        const int before = endCount;
        sync->flush(this);
        EXPECT_TRUE(runUntil([&] { return endCount > before; }));
        return ok;
    }
    bool syncState() {
        sync->syncGameState(false, "", false);
        return flush();
    }

    LocalServer server{folders.library + "players", ""};
    SyncManager* const sync = SyncManager::getInstance();
    bool ok = false;
    Methods answered;
    int endCount = 0;
};

TEST_F(SyncManagerTest, ProgressOutlivesALostConnectionAndAReinstalledGame) {
    player().setId("1234");
    player().setTutorialMode(0);
    // These 5 coins reach the server. The 7 added after it stops exist only on the device until
    // the later sync succeeds.
    player().addCoins(5, false);
    EXPECT_TRUE(syncState());
    EXPECT_TRUE(sync->isGameStateSynced());
    EXPECT_EQ(player().getArrival(), Player::kNoArrival);

    server.stop();
    player().addCoins(7, false);
    player().hasProgressed = true;
    const int coins = player().getCoins();
    EXPECT_FALSE(syncState());
    // A failed sync has to leave the flag set, as it marks progress the server hasn't got. Only
    // the successful sync below may clear it.
    EXPECT_TRUE(player().hasProgressed);
    EXPECT_EQ(player().getCoins(), coins);
    server.start();
    // Four stars are committed, then the number drops to one without a commit. The reinstalled
    // game must get 4 back, so what is sent has to be the committed number and not the current
    // one.
    player().setAvailableStars(1, 4);
    player().commitAvailableStars();
    player().setAvailableStars(1, 1);  // spent on a talk that isn't over
    EXPECT_TRUE(syncState());
    EXPECT_FALSE(player().hasProgressed);

    removePlayersFiles();
    restart().setId("1234");
    // Proves that the restarted player really is a new one. Otherwise the coins and stars compared
    // below could simply have survived on the device.
    ASSERT_TRUE(player().isInTutorial());
    EXPECT_TRUE(syncState());
    EXPECT_EQ(player().getArrival(), Player::kGameCame);
    EXPECT_EQ(player().getCoins(), coins);
    EXPECT_EQ(player().getAvailableStars(1), 4);
    EXPECT_FALSE(player().isInTutorial());
}

TEST_F(SyncManagerTest, AnOlderCopyGivesWayThoughItIsAsFarAndRicher) {
    player().setId("1234");
    player().setTutorialMode(0);
    player().saveGameState();
    // Holds the state from before 500 coins were spent. Put back later, it is the older of the two
    // though it has 500 coins more, so neither wealth nor tutorial progress can decide which one
    // wins.
    const std::string copy = FileUtils::readFile(folders.library + "game_state.json");
    player().addCoins(-500, false);
    player().saveGameState();
    const int coins = player().getCoins();
    EXPECT_TRUE(syncState());
    EXPECT_EQ(player().getArrival(), Player::kNoArrival);

    write(folders.library + "game_state.json", copy);
    ASSERT_GT(restart().getCoins(), coins);
    EXPECT_TRUE(syncState());
    EXPECT_EQ(player().getCoins(), coins);
}

// The server has taken the state, but the game doesn't know its number.
TEST_F(SyncManagerTest, ALostAnswerLosesNothing) {
    player().setId("1234");
    player().setTutorialMode(0);
    EXPECT_TRUE(syncState());
    Faults mute;
    // The request still reaches the server and only the reply is emptied, so the two sides now
    // disagree about whether the state was stored.
    mute.changeReply = [](const std::string&) { return ""; };
    server->setFaults(mute);
    player().addCoins(-100, false);
    EXPECT_FALSE(syncState());

    server->setFaults({});
    // The second 100 coins are spent after a restart, so the doubt about the lost reply has to
    // survive in the saved game. The server's copy, which is 100 coins richer, must not replace
    // this one.
    restart().addCoins(-100, false);
    const int coins = player().getCoins();
    EXPECT_TRUE(syncState());
    EXPECT_EQ(player().getArrival(), Player::kNoArrival);
    EXPECT_EQ(player().getCoins(), coins);
}

TEST_F(SyncManagerTest, AStateThatArrivesLateReplacesNoLaterOne) {
    player().setId("1234");
    player().setTutorialMode(0);
    EXPECT_TRUE(syncState());
    player().addCoins(5, false);
    sync->syncGameState(false, "", true);
    // Keeps the body of a state with the first 5 coins, and the queue is then cleared so that
    // nothing sends it yet. The state with 70 more is synced first, and the old body is posted by
    // hand afterwards.
    const std::string late = sync->buildPendingBody();
    sync->clearPending();
    player().addCoins(70, false);
    const int coins = player().getCoins();
    EXPECT_TRUE(syncState());
    int status = 0;
    os::postInBackground(getEndpoints().bridge, late, "", 20, [&](int result) { status = result; });
    // Status 200 only says that the server answered the late body. Whether it kept the newer state
    // shows after the account is left and entered again.
    EXPECT_TRUE(runUntil([&] { return status == 200; }));

    EXPECT_TRUE(Player::leaveAccount());
    player().setId("1234");
    EXPECT_TRUE(syncState());
    EXPECT_EQ(player().getCoins(), coins);
}

TEST_F(SyncManagerTest, WhatIsLostWhenTheGameGoesToTheBackgroundIsSentLater) {
    player().setId("1234");
    player().setTutorialMode(0);
    player().hasProgressed = true;
    server.stop();
    sync->canCrossPromo();
    sync->syncGameState(false, "", true);
    sync->postInBackground();
    // The flag is cleared as soon as the post is under way and comes back when the post fails. The
    // two checks depend on this order: the second one runs the loop, the first must not.
    EXPECT_FALSE(player().hasProgressed);
    EXPECT_TRUE(runUntil([&] { return player().hasProgressed; }));
    server.start();
    EXPECT_TRUE(flush());
    // The promo call is queued again by itself. The game state isn't: the flag set again above is
    // what remains of it.
    EXPECT_EQ(answered, Methods{"canCrossPromo"});
}

TEST_F(SyncManagerTest, AGiftWaitsForAConnection) {
    player().setId("1234");
    FBHelper* social = FBHelper::getInstance();
    social->setPendingReward(parse(R"({"event": "reward", "reward_key": "5eed", "sender": "1"})"));
    server.stop();
    sync->consumeReward();
    EXPECT_FALSE(flush());
    EXPECT_TRUE(social->getPendingReward());
    server.start();
    sync->consumeReward();
    flush();
    EXPECT_FALSE(social->getPendingReward());
}

TEST_F(SyncManagerTest, QueuesOnlyWhatHasAPlace) {
    const auto queueAll = [&] {
        sync->syncGameState(true, "", false);
        sync->getTeammates();
        sync->getTeammatesScores();
        sync->consumeReward();
        sync->getRewardKeys("level_up", false);
        sync->getDailyBonus();
        sync->getServerTime();
        sync->canCrossPromo();
        sync->getABGroupOffers();
    };
    // Without an account, four of the nine calls go out. With one, reward keys and the daily bonus
    // join them, while the server time is no longer asked for.
    queueAll();
    EXPECT_TRUE(flush());
    EXPECT_EQ(answered, (Methods{"getTeammates", "getServerTime", "canCrossPromo", "getABGroupOffers"}));
    EXPECT_TRUE(player().isBreakfastEligible());

    player().setId("1234");
    // Set to true beforehand, so that the false expected below can only come from the answer.
    player().setDailyBonusCollected(true);
    queueAll();
    EXPECT_TRUE(flush());
    EXPECT_EQ(answered, (Methods{"getTeammates", "getRewardKeys", "getDailyBonus", "canCrossPromo", "getABGroupOffers"}));
    EXPECT_FALSE(player().isDailyBonusCollected());
}

TEST_F(SyncManagerTest, TheFreeTurnBeforeALoginCountsForTheAccount) {
    player().claimDailyBonus(now);
    player().setId("1234");  // by a login that ended before it had told the server
    // Asked twice, because the first answer must not make the server or the player forget the turn
    // already taken.
    for (int i = 0; i < 2; ++i) {
        sync->getDailyBonus();
        EXPECT_TRUE(flush());
        EXPECT_TRUE(player().isDailyBonusCollected());
    }
}

TEST_F(SyncManagerTest, FailsAtOnceWithoutANetwork) {
    // An empty queue gives no request and no callback. A full one without a network gives no
    // request either, but the delegate hears once, within the call, that every queued method
    // failed.
    EXPECT_EQ(sync->flush(this), nullptr);
    EXPECT_EQ(endCount, 0);
    os::setReachability(0);
    sync->canCrossPromo();
    sync->getServerTime();
    EXPECT_EQ(sync->flush(this), nullptr);
    EXPECT_EQ(endCount, 1);
    EXPECT_FALSE(ok);
    EXPECT_EQ(answered, (Methods{"canCrossPromo", "getServerTime"}));
}

TEST_F(SyncManagerTest, TellsNobodyWhoHasLeft) {
    sync->getABGroupOffers();
    sync->syncGameState(false, "1234", false);
    const RefPtr<RPCRequest> request = sync->flush(this);
    sync->cancelDelegate(this);
    // The end can't be seen through endCount, which has to stay 0. A count of one means that only
    // this test still holds the request, so the network side is done with it.
    ASSERT_TRUE(runUntil([&] { return request->retainCount() == 1; }));
    EXPECT_EQ(endCount, 0);
    EXPECT_TRUE(player().isBreakfastEligible());
    EXPECT_FALSE(sync->isGameStateSynced());  // the game of an account that nobody logs in to any more
}

TEST_F(SyncManagerTest, WhatAnAnswerLeavesOutHasFailed) {
    Faults half;
    half.changeReply = [](const std::string& reply) {  // the first call only
        // Cuts from the border between the first two results up to the end of the list:
        // [{A},{B}],"nonce" becomes [{A}],"nonce". The reply stays well formed but lacks the
        // second answer.
        const std::size_t end = reply.find("},{");
        return reply.substr(0, end) + "}" + reply.substr(reply.find("],\"nonce\""));
    };
    server->setFaults(half);
    sync->canCrossPromo();
    sync->getServerTime();
    EXPECT_FALSE(flush());
    // The set names what was asked, not what succeeded, so both methods are in it although one got
    // its answer.
    EXPECT_EQ(answered, (Methods{"canCrossPromo", "getServerTime"}));
}

}  // namespace
