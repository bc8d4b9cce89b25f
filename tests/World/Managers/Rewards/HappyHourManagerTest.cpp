/*
 * Checks when a timed event starts and ends, which cases it applies to and when it is announced.
 * Each test hands the manager a list of events through start, then moves the time by update, by
 * the clock or by both. The manager is shared by the tests, so it is reset before each start and
 * after each test. The player has begun cases 1 and 2, with case 2 as the current one.
 */
#include "Managers/Rewards/HappyHourManager.h"

#include "Case/CurrentCity.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

struct HappyHourManagerTest : GameTest {
    ~HappyHourManagerTest() override { manager->reset(); }

    void SetUp() override {
        setRules(R"({"boosters_unlock_level":3,"special_events":{"1":["coins_earned",2,"all_crime_scenes","blue",1],
                     "2":["star_points_earned",2,"all_crime_scenes","",2],"3":["xp_earned",3,"current_case","",3],"4":["xp_earned",3,"solved_cases","",4],
                     "5":["booster_hint",0,"all_crime_scenes","",6],"9":["wrong",2,"all_crime_scenes","",1]}})");
        // Needed for nearly all tests here, since no event starts in tutorial mode.
        player().setTutorialMode(0);
        player().setCurrentCase(2);
        download("city_1.json", R"({"districts":{"1":{"district_id":1,"cases":{"1":{"status":"available"},"2":{"status":"available"},"3":{}}}}})");
        CurrentCity::getInstance()->loadCity(1);
        for (const int begun : {1, 2}) player().getStageRecord(begun, 1, true);
    }

    // From now on, for so many seconds.
    bool start(int id, int length, int delay = 0) {
        // Without the reset a running event would make startIfDue answer false. The first entry of
        // the list ended long ago, so the manager has to pass over it to find the second one. True
        // means that this very call has begun the event.
        manager->reset();
        const std::string from = std::to_string(now + delay), to = std::to_string(now + delay + length);
        manager->setState(CCJSONConverter::sharedConverter()->arrayFromString(R"([{"id":1,"start_time":1,"end_time":2},{"start_time":)" + from +
                                                                              R"(,"end_time":)" + to + R"(,"id":)" + std::to_string(id) + "}]"));
        return manager->startIfDue();
    }

    HappyHourManager* const manager = HappyHourManager::getInstance();
};

}  // namespace

TEST_F(HappyHourManagerTest, BeginsWhenItIsWorthWhileAndEndsInTime) {
    // An event with 60 seconds left is too short to begin, one with 61 is long enough.
    EXPECT_FALSE(start(1, 60));
    EXPECT_FALSE(start(1, 600, 10));
    EXPECT_FALSE(start(9, 600));
    EXPECT_TRUE(start(1, 61));
    EXPECT_FALSE(manager->startIfDue());  // it runs already
    // Of the 61 seconds one is left here, so the event still runs. The next second ends it, and
    // the time left becomes -1 rather than 0.
    manager->update(60);
    EXPECT_TRUE(manager->getRunning());
    manager->update(1);
    EXPECT_FALSE(manager->getRunning());
    EXPECT_EQ(manager->getSecondsLeft(), -1);

    ASSERT_TRUE(start(1, 600));
    now += 700;
    player().updateHighestSeen();
    now -= 700;  // the clock is set back
    manager->reset();
    // The player has seen a time 100 seconds past the end of the event, so setting the clock back
    // does not bring it to life again.
    EXPECT_FALSE(manager->startIfDue());
    // The highest time seen, 700 seconds ahead, lies within this event, which lasts from 300 to
    // 900. The clock itself has not reached its start, and that is enough to refuse it.
    EXPECT_FALSE(start(1, 600, 300));  // nor another one before its time
    player().setTutorialMode(1);
    EXPECT_FALSE(start(1, 9999));
}

TEST_F(HappyHourManagerTest, EndsByTheClock) {
    ASSERT_TRUE(start(1, 600));
    now -= 3600;  // the clock is set back
    manager->update(10);
    // The clock is an hour behind, so the seconds passed to update count: 600 - 10. Below it is
    // 500 seconds after the start, and the clock counts although update gets 0: 600 - 500.
    EXPECT_EQ(manager->getSecondsLeft(), 590);
    now += 3600 + 500;  // the computer has slept
    manager->update(0);
    EXPECT_EQ(manager->getSecondsLeft(), 100);
}

TEST_F(HappyHourManagerTest, AppliesToTheCasesThatItIsMeantFor) {
    player().winMedal(1, 3);
    const struct {
        int event;
        bool first, second;  // the first case has its gold medal, the second one is under way
    } events[] = {{1, true, true}, {2, false, true}, {3, false, true}, {4, true, false}};
    // Event 1 is for all begun cases. Event 2 gives star points, of which a case with gold has
    // none left. Event 3 is for the current case, here the second, and event 4 for solved ones,
    // here the first.
    for (const auto& each : events) {
        ASSERT_TRUE(start(each.event, 600));
        EXPECT_EQ(manager->getActiveHappyHour(1) != nullptr, each.first) << each.event;
        EXPECT_EQ(manager->getActiveHappyHour(2) != nullptr, each.second) << each.event;
        EXPECT_FALSE(manager->getActiveHappyHour(3)) << each.event;  // not begun
    }
    player().setCurrentCase(3);  // which is still to come
    player().getStageRecord(3, 1, true);
    ASSERT_TRUE(start(3, 600));
    // The city gives case 3 no status, so being current and having a stage record do not make it
    // count. The event falls to case 2 instead.
    EXPECT_TRUE(manager->getActiveHappyHour(2));
    EXPECT_FALSE(manager->getActiveHappyHour(3));

    manager->refreshCurrent(4);  // a scene begins
    manager->update(600);
    // The 600 seconds are over, yet what refreshCurrent has kept for the scene still holds. It
    // takes clearCache to drop it.
    EXPECT_TRUE(manager->getActiveHappyHour(1));
    manager->clearCache();
    EXPECT_FALSE(manager->getActiveHappyHour(1));
}

TEST_F(HappyHourManagerTest, IsAnnouncedToWhomItGivesSomething) {
    EXPECT_FALSE(start(4, 600));  // no case is solved
    EXPECT_FALSE(start(5, 600));  // no boosters yet
    // Level 3 is the boosters_unlock_level of the rules, so the same event can start from here on.
    player().getGameState()->setObject(CCInteger::create(3), "level");
    EXPECT_TRUE(start(5, 600));
    EXPECT_TRUE(start(2, 600));
    EXPECT_TRUE(manager->getAnnounced());
    for (const int caseId : {1, 2}) player().winMedal(caseId, kGoldMedal);  // no stars are left
    // The event was announced a moment ago. With gold in both begun cases it has nothing to give,
    // so it is neither announced now nor started anew.
    EXPECT_FALSE(manager->getAnnounced());
    EXPECT_FALSE(start(2, 600));
}
