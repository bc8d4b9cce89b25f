/*
 * Plays several people in turn on one machine and checks what passes between them through the
 * server: friends, gifts, requests and reward links. play() signs one in with a score, and leave()
 * removes all traces of him here, so the next one learns of him only from the server. Nearly
 * everything is answered later, so tests wait with runUntil() for a callback or a count of
 * messages. Answers about reward links and keys come to the fixture itself, which hands itself to
 * flush() as the delegate.
 */
#include "Managers/Social/FriendManager.h"

#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/MessageCenter.h"
#include "Managers/Social/OpenedGift.h"
#include "Network/HTTPManager.h"
#include "Util/utilsData.h"
#include "World/GameTest.h"
#include "support/LocalServer.h"
#include "support/Samples.h"

using namespace vorlane;

namespace {

// Two players on one server, one after the other on this machine.
class FriendManagerTest : public GameTest, public SyncManagerDelegate {
protected:
    // Runs before the server and the folders are destroyed, so the logout still finds both.
    ~FriendManagerTest() override { FBHelper::getInstance()->logout(); }

    // Takes friends as the inside of a JSON list; an empty text gives an empty list. The score and
    // the current case are set before the login, so that they go to the server with it and others
    // can see them.
    void play(const std::string& id, const std::string& name, const std::string& friends, int score) {
        write(folders.library + "social.json", R"({"me":{"id":")" + id + R"(","first_name":")" + name + R"("},"friends":[)" + friends + "]}");
        player().setTutorialMode(0);
        player().getGameState()->setObject(parse(R"({"3":[{"id":1011,"high_score":)" + std::to_string(score) + "}]}"), "cases");
        player().setCurrentCase(3);
        ASSERT_TRUE(logIn());
    }

    // False if the login fails or doesn't end in time. With an empty list it asks for no syncing.
    bool logIn(const std::vector<FBHelper::SyncRequest>& requests = {FBHelper::kSyncGameState, FBHelper::kSyncTeammates}) {
        int ends = 0;
        bool success = false;
        FBHelper::getInstance()->login("Test", requests, [&](bool ok, FBException::ErrorType) {
            success = ok;
            ++ends;
        });
        return runUntil([&] { return ends > 0; }) && success;
    }

    // The files have to go before restart(), or the new player would read the old one's game.
    void leave() {
        FBHelper::getInstance()->logout();
        removePlayersFiles();
        restart();
    }

    void onRewardKeysReceived(bool success, CCDictionary*) override { answered = success; }
    void onRewardConsumed(const OpenedGift& gift) override {
        answered = true;
        // Either the error or sender, type and whether it is claimed today: "1 0 1" is a gift of
        // type 0 from player 1, claimed today.
        answer = gift.error.empty() ? gift.senderId + " " + std::to_string(gift.type) + " " + std::to_string(gift.claimedToday) : gift.error;
    }

    // The link is first kept as the pending reward, then consumed by a request that flush() sends.
    // The pending reward must be gone afterwards even if the server refuses it, or it would be
    // tried again.
    std::string open(const std::string& link) {
        answered = false;
        EXPECT_TRUE(FBHelper::getInstance()->processRewardLink(link));
        SyncManager::getInstance()->consumeReward();
        SyncManager::getInstance()->flush(this);
        EXPECT_TRUE(runUntil([&] { return answered; }));
        EXPECT_EQ(FBHelper::getInstance()->getPendingReward(), nullptr);
        return answer;
    }

    LocalServer server{folders.library + "players", folders.shipped};
    bool answered = false;
    std::string answer;
};

TEST_F(FriendManagerTest, PlayersOfOneServerAreTeammates) {
    play("1", "Ada", "", 700);
    EXPECT_EQ(FriendManager::getInstance()->getTeammateIds()->count(), 0);
    leave();
    // Has to be there before the login, which fetches the pictures of friends.
    folders.ship("ada.png", samples::kPng);
    // The true in the list is no friend at all; the entry after it must still be read.
    play("2", "Ben", R"(true,{"id":"1","first_name":"Ada","is_silhouette":0,"picture":")" + server->getAddress() + "ada.png\"}", 900);
    const auto countPictures = [] { return FileUtils::listFiles(FileUtils::getTemporaryPath() + "images", false).size(); };
    EXPECT_TRUE(runUntil([&] { return countPictures() == 1; }));  // fetched ahead
    // The first round sees what the login brought, the second what the files hold.
    for (int start = 0; start < 2; ++start) {
        Teammate* ada = FriendManager::getInstance()->getTeammate("1");
        ASSERT_NE(ada, nullptr);
        EXPECT_EQ(ada->getFirstName(), "Ada");
        EXPECT_EQ(ada->getCurrentCase(), 3);
        ASSERT_NE(FriendManager::getInstance()->getFriend("1"), nullptr);
        EXPECT_EQ(FriendManager::getInstance()->getTeammate("2"), nullptr);
        FriendManager::getInstance()->loadFriends();  // from the files, as the next start does
        FriendManager::getInstance()->loadTeammates();
    }
    leave();
    EXPECT_EQ(countPictures(), 0u);
    // Loads again after leaving, so that friends left behind in the files would be found too.
    FriendManager::getInstance()->loadFriends();
    FriendManager::getInstance()->loadTeammates();
    EXPECT_EQ(FriendManager::getInstance()->getFriend("1"), nullptr);
    EXPECT_FALSE(Player::hasTeammates());
}

TEST_F(FriendManagerTest, AStartWithoutTheServerKeepsTheFriends) {
    play("1", "Ada", "", 700);
    leave();
    play("2", "Ben", "", 900);
    server.stop();
    // Ben is logged in already and his friends are known. This login asks the server for nothing,
    // so it succeeds though the server is off.
    ASSERT_TRUE(logIn({}));
    FriendManager::getInstance()->loadFriends();
    EXPECT_NE(FriendManager::getInstance()->getFriend("1"), nullptr);
}

// A gift goes out with the touch, though the server is off and the program ends; and nobody is offered it twice in a day.
TEST_F(FriendManagerTest, EverybodyGetsAGiftOnceADay) {
    play("1", "Ada", "", 700);
    leave();
    play("2", "Ben", "", 900);
    MessageCenter* post = MessageCenter::getInstance();
    const auto countLeft = [=] { return post->findRecipients(MessageCenter::kGift).size(); };
    const auto countSent = [] { return TrophyManager::getInstance()->getProgress(TrophyManager::kGiftsSent); };
    ASSERT_EQ(countLeft(), 1u);
    server.stop();
    int failures = 0;
    // Both sends fail, yet Ada is no longer offered after the first. The second must not become a
    // second gift, as the count of 1 further down shows.
    for (int touch = 1; touch <= 2; ++touch) {
        post->send(MessageCenter::kGift, {"1"}, [&](bool success) { failures += !success; });
        EXPECT_EQ(countLeft(), 0u);
        ASSERT_TRUE(runUntil([&] { return failures == touch; }));
    }
    // The gift that hasn't gone out must survive in the files, together with the mark that Ada has
    // had hers.
    restart();
    EXPECT_EQ(countLeft(), 0u);
    server.start();
    // Sends what was left waiting. The next refresh and restart mustn't send it or offer her
    // again.
    post->refresh();
    ASSERT_TRUE(runUntil([&] { return countSent() > 0; }));
    post->refresh();
    restart();
    EXPECT_EQ(countLeft(), 0u);
    // A whole day later she can be given something again, but nothing is sent by itself.
    now += 86400;
    EXPECT_EQ(countLeft(), 1u);
    EXPECT_EQ(countSent(), 1);

    leave();
    play("1", "Ada", "", 700);
    post->refresh();
    ASSERT_TRUE(runUntil([=] { return post->getPendingCount() > 0; }));
    EXPECT_EQ(post->getPendingCount(), 1);
}

// Ada tells of her new level: Ben opens the gift with her letter, Cal behind a link.
TEST_F(FriendManagerTest, GoodNewsGiveEachPlayerOneGift) {
    // Ben plays first so that the server knows him when Ada tells everybody.
    play("2", "Ben", "", 900);
    leave();
    play("1", "Ada", "", 700);
    FBHelper* social = FBHelper::getInstance();
    SyncManager* sync = SyncManager::getInstance();
    const auto askForKeys = [&] {
        answered = false;
        sync->getRewardKeys("level_up", false);
        sync->flush(this);
    };
    askForKeys();
    // Ada rises a level while the answer is on its way, so the keys in it belong to the old level
    // and are dropped.
    player().addXp(player().getXpForLevelUp(), false);
    ASSERT_TRUE(runUntil([&] { return answered; }));
    EXPECT_EQ(social->getShareReward(), nullptr);  // those came too late
    askForKeys();
    ASSERT_TRUE(runUntil([&] { return answered; }));
    // Copied now, because the next step makes the game forget its keys.
    const std::string key = utils::getStringForKey(social->getShareReward(), "levelUp");
    player().setGameState(player().copyGameState());
    EXPECT_EQ(social->getShareReward(), nullptr);  // a game that comes from another computer may be further
    MessageCenter* post = MessageCenter::getInstance();
    post->tellEverybody(MessageCenter::kNewLevel, key);
    const std::string link = "https://game.example/share?event=reward&sender=1&reward_type=0&reward_key=";
    EXPECT_EQ(open(link + key), "OWN");
    leave();
    play("3", "Cal", "", 800);
    // A key that the server never gave out counts as expired, not as an error of its own.
    EXPECT_EQ(open(link + "invented"), "EXPIRED");
    EXPECT_EQ(open(link + key), "1 0 1");
    EXPECT_EQ(open(link + key), "ALREADY_CONSUMED");
    leave();
    play("2", "Ben", "", 900);
    post->refresh();
    ASSERT_TRUE(runUntil([&] { return post->getPendingCount() == 1; }));
    post->accept({post->getMessages().front().id}, [&](bool success) { answered = success; });
    ASSERT_TRUE(runUntil([&] { return answered && post->getPendingCount() == 0; }));
    // The letter and the link carry the same key, so having opened one uses up the other for Ben.
    // Cal's claim didn't take it from him.
    EXPECT_EQ(open(link + key), "ALREADY_CONSUMED");
    EXPECT_FALSE(FBHelper::getInstance()->processRewardLink("https://game.example/?event=news"));
}

// Ada asks for energy and for a report; Ben accepts both, and Ada finds a drink from him.
TEST_F(FriendManagerTest, RequestsAreAnsweredByAcceptingThem) {
    MessageCenter* center = MessageCenter::getInstance();
    const auto waitForMessages = [&](int count) {
        int frame = 0;  // they may still be on their way to the server
        return runUntil([&] {
            // Asks on the first frame and then on every hundredth, not on each one.
            if (frame++ % 100 == 0) center->refresh();
            return center->getPendingCount() == count;
        });
    };
    const auto acceptAll = [&] {
        // The ids are collected first, since accepting takes messages out of the list.
        std::vector<int> ids;
        for (const MessageCenter::Message& message : center->getMessages()) ids.push_back(message.id);
        center->accept(ids, [&](bool success) { answered = success; });
        return runUntil([&] { return answered && center->getPendingCount() == 0; });
    };
    play("2", "Ben", "", 900);
    leave();
    play("1", "Ada", "", 700);
    // Three requests, but the two for reports are the same, so Ben finds two messages. The unknown
    // "nobody" doesn't keep them from reaching him.
    for (const auto kind : {MessageCenter::kAskForEnergy, MessageCenter::kAskForReports, MessageCenter::kAskForReports}) {
        int ends = 0;
        center->send(kind, {"2", "nobody"}, [&](bool) { ++ends; });
        ASSERT_TRUE(runUntil([&] { return ends > 0; }));
    }
    leave();
    play("2", "Ben", "", 900);
    ASSERT_TRUE(waitForMessages(2));  // the same request waits once
    ASSERT_TRUE(acceptAll());
    leave();
    EXPECT_EQ(center->getPendingCount(), 0);
    play("1", "Ada", "", 700);
    ASSERT_TRUE(waitForMessages(1));
    const int drinks = player().getInventoryItemCount("food_0");
    // Still true from Ben's turn; without this the wait could end before the answer to Ada's own
    // request.
    answered = false;
    ASSERT_TRUE(acceptAll());
    EXPECT_EQ(player().getInventoryItemCount("food_0"), drinks + 1);
}

// Ben has sent a card and a drink. The answer to the card is lost, and comes at last while Ada waits for the drink.
TEST_F(FriendManagerTest, ALateAnswerTakesNoOtherGiftAway) {
    // Calm means ten checks in a row without background work; any work in between starts the count
    // again.
    const auto rest = [] {  // until nothing more happens
        int calm = 0;
        ASSERT_TRUE(runUntil([&] { return (calm = os::BackgroundWork::isRunning() ? 0 : calm + 1) == 10; }));
    };
    MessageCenter* center = MessageCenter::getInstance();
    play("1", "Ada", "", 700);
    leave();
    play("2", "Ben", "", 900);
    // The card is sent first and so stands first in Ada's list, which is how the two ids are told
    // apart below.
    for (const auto kind : {MessageCenter::kCard, MessageCenter::kGift}) center->send(kind, {"1"});
    rest();
    leave();
    play("1", "Ada", "", 700);
    center->refresh();
    rest();
    ASSERT_EQ(center->getPendingCount(), 2);
    const int drinks = player().getInventoryItemCount("food_0"), card = center->getMessages()[0].id, drink = center->getMessages()[1].id;

    Faults mute;
    // The server does what it is asked, but its reply arrives empty: it has handed over the card
    // while the game doesn't know.
    mute.changeReply = [](const std::string&) { return ""; };
    server->setFaults(mute);
    center->accept({card}, [](bool) {});
    rest();
    server->setFaults({});
    HTTPManager::setLateness(5);
    center->refresh();  // asks again
    rest();
    HTTPManager::setLateness(1);
    center->accept({drink}, [&](bool success) { answered = success; });
    rest();
    HTTPManager::setLateness(9);
    // The clock stands 1, 5 and then 14 seconds later, with a rest at each stop for whatever has
    // come due.
    for (const int pause : {1, 4, 9}) {
        now += pause;
        rest();
    }
    // The lateness isn't bound to this test or its server, so it has to be set back for those that
    // follow.
    HTTPManager::setLateness(0);
    EXPECT_TRUE(answered);
    EXPECT_EQ(center->getPendingCount(), 0);
    // Exactly one drink: the late answer about the card neither removes the drink nor gives it
    // twice.
    EXPECT_EQ(player().getInventoryItemCount("food_0"), drinks + 1);
}

}  // namespace
