/*
 * Lets two players log in one after the other against a local server and checks what they learn of
 * each other and how shared gifts are claimed. A player starts with play(), which writes the
 * social data and the progress and then logs in, and ends with leave(), which wipes the local
 * state. Only the server's own folder carries anything from one player to the next. Rewards are
 * requested first and sent by flush(), whose answers come back to the fixture as delegate.
 */
#include "Managers/Social/FriendManager.h"

#include "Game/GameTest.h"
#include "Managers/Social/FBHelper.h"
#include "Util/utilsData.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

// Two players on one server, one after the other on this machine.
class FriendManagerTest : public GameTest, public SyncManagerDelegate {
protected:
    ~FriendManagerTest() override { FBHelper::getInstance()->logout(); }

    void play(const std::string& id, const std::string& name, const std::string& friends, int score) {
        // The friends are a ready piece of JSON, put between the brackets as it is; an empty
        // string gives an empty list.
        write(folders.library + "social.json", R"({"me":{"id":")" + id + R"(","first_name":")" + name + R"("},"friends":[)" + friends + "]}");
        player().setTutorialMode(0);
        player().getGameState()->setObject(parse(R"({"3":[{"id":1011,"high_score":)" + std::to_string(score) + "}]}"), "cases");
        player().setCurrentCase(3);
        ASSERT_TRUE(logIn());
    }

    bool logIn() {
        int ends = 0;
        bool success = false;
        FBHelper::getInstance()->login("Test", {FBHelper::kSyncGameState, FBHelper::kSyncTeammates}, [&](bool ok, FBException::ErrorType) {
            success = ok;
            ++ends;
        });
        // Waits for the callback, whatever its result, and only then looks at the success.
        return runUntil([&] { return ends > 0; }) && success;
    }

    void leave() {
        FBHelper::getInstance()->logout();
        // Without these files the restart begins with a fresh player instead of the one who left.
        for (const char* file : {"user_settings.json", "game_state.json"}) FileUtils::removeFile(folders.library + file);
        restart();
    }

    // A refusal leaves answered false, so the waiting test fails instead of going on without keys.
    void onRewardKeysReceived(bool success, CCDictionary* keys) override { answered = success; }
    void onRewardConsumed(const std::string& error, const std::string& senderId, int rewardType, int quantity, int claimedToday, int maxPerDay,
                          int luckyCardId, bool wheelOfFortune, const std::vector<int>& wheelItems, bool fanPage,
                          const std::string& compensationKey) override {
        answered = true;
        // A gift from player 1 of type 0, the first one today, becomes "1 0 1"; a failure gives
        // just its error.
        answer = error.empty() ? senderId + " " + std::to_string(rewardType) + " " + std::to_string(claimedToday) : error;
    }

    std::string open(const std::string& link) {
        answered = false;
        EXPECT_TRUE(FBHelper::getInstance()->processRewardLink(link));
        SyncManager::getInstance()->consumeReward();
        SyncManager::getInstance()->flush(this);
        EXPECT_TRUE(runUntil([&] { return answered; }));
        // The pending reward has to be gone after a refusal too, or it would be in the way of the
        // next link.
        EXPECT_EQ(FBHelper::getInstance()->getPendingReward(), nullptr);
        return answer;
    }

    LocalServer server{folders.library + "players", ""};
    bool answered = false;
    std::string answer;
};

TEST_F(FriendManagerTest, PlayersOfOneServerAreTeammates) {
    play("1", "Ada", "", 700);
    EXPECT_EQ(FriendManager::getInstance()->getTeammateIds()->count(), 0);
    leave();
    play("2", "Ben", R"({"id":"1","first_name":"Ada"})", 900);
    // The first round sees what the login brought, the second what was saved from it.
    for (int start = 0; start < 2; ++start) {
        Teammate* ada = FriendManager::getInstance()->getTeammate("1");
        ASSERT_NE(ada, nullptr);
        EXPECT_EQ(ada->getFirstName(), "Ada");
        // Case 3 is what Ada played; it reached Ben by way of the server.
        EXPECT_EQ(ada->getCurrentCase(), 3);
        ASSERT_NE(FriendManager::getInstance()->getFriend("1"), nullptr);
        EXPECT_EQ(FriendManager::getInstance()->getTeammate("2"), nullptr);
        FriendManager::getInstance()->loadFriends();  // from the files, as the next start does
        FriendManager::getInstance()->loadTeammates();
    }
    leave();
    FriendManager::getInstance()->loadFriends();
    FriendManager::getInstance()->loadTeammates();
    EXPECT_EQ(FriendManager::getInstance()->getFriend("1"), nullptr);
    EXPECT_FALSE(Player::hasTeammates());
}

TEST_F(FriendManagerTest, ASharedLinkGivesEachPlayerOneGift) {
    play("1", "Ada", "", 700);
    SyncManager::getInstance()->getRewardKeys("level_up", false);
    SyncManager::getInstance()->flush(this);
    ASSERT_TRUE(runUntil([&] { return answered; }));
    const std::string key = utils::getStringForKey(FBHelper::getInstance()->getShareReward(), "levelUp");
    const std::string link = "https://game.example/share?event=reward&sender=1&reward_type=0&reward_key=";
    // Ada cannot claim the link she shares herself.
    EXPECT_EQ(open(link + key), "OWN");
    leave();
    play("2", "Ben", "", 900);
    EXPECT_EQ(open(link + "invented"), "EXPIRED");
    // The failed try with an invented key has not used up Ben's claim, but the second try with the
    // real one is refused.
    EXPECT_EQ(open(link + key), "1 0 1");
    EXPECT_EQ(open(link + key), "ALREADY_CONSUMED");
    EXPECT_FALSE(FBHelper::getInstance()->processRewardLink("https://game.example/?event=news"));
}

}  // namespace
