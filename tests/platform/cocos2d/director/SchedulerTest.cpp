/*
 * Checks in which order and how often the scheduler calls its targets, and what happens when
 * targets are paused, resumed, unscheduled or released during a call. The tests schedule counting
 * nodes, let the director run frames and compare the counts. Updates and timers of such a node end
 * in the same callback, through which a test can change the schedule from inside. Two tests also
 * resume a paused target from other threads.
 */
#include "cocos2d/director/CCScheduler.h"

#include <functional>
#include <thread>

#include "../SceneTest.h"

using namespace cocos2d;

namespace {

// Counts updates and timer calls together. The count is raised before the callback runs, so a
// callback that looks at it sees 1 in the first call.
class Ticker : public CCNode {
public:
    static Ticker* create() { return autoreleased(new Ticker); }
    void update(float) override { _call(); }
    void onTimer(float dt) {
        lastStep = dt;
        _call();
    }

    int calls = 0;
    float lastStep = 0;
    std::function<void()> onCall;

private:
    void _call() {
        ++calls;
        if (onCall) onCall();
    }
};

// The member belongs to Ticker, so the conversion to the general selector type has to be explicit.
// The result may be used only with targets that really are Tickers.
constexpr CCTimeSelector (*onTimer)() = [] { return CCTimeSelector(&Ticker::onTimer); };

class SchedulerTest : public SceneTest {
protected:
    CCScheduler* const scheduler = director->getScheduler();
    // Not in the scene yet: a test either adds it or hands it to the scheduler directly.
    RefPtr<Ticker> ticker = Ticker::create();
};

TEST_F(SchedulerTest, CallsByPriorityAndThenTimers) {
    std::string order;
    const auto make = [&](char name) {
        Ticker* made = add<Ticker>();
        made->onCall = [&order, name] { order += name; };
        return made;
    };
    // The nodes are made in a different order from the one expected, so the order of creation
    // cannot produce the right result by chance.
    Ticker* timer = make('t');
    timer->schedule(onTimer());
    make('c')->scheduleUpdateWithPriority(1);
    make('a')->scheduleUpdateWithPriority(-1);
    make('b')->scheduleUpdate();
    make('d')->scheduleUpdateWithPriority(1);
    timer->runAction(CCCallFunc::create([&](CCNode*) { order += '!'; }));
    frame();
    // Actions come first, then updates from low to high priority, with the plain update of b at 0,
    // then timers. c and d share priority 1 and keep the order in which they were scheduled.
    EXPECT_EQ(order, "!abcdt");
}

TEST_F(SchedulerTest, TimersKeepTheirPace) {
    // The last two cases wait one second, then call and repeat twice at intervals of 0.5, so calls
    // are due at 1, 1.5 and 2. Two have come by 1.55 seconds, and there are still three after 9.
    const struct {
        const char* what;
        std::function<void(Ticker*)> schedule;
        double seconds;
        int calls;
    } cases[] = {
        {"not before the first interval", [](Ticker* t) { t->schedule(onTimer(), 1); }, 0.95, 0},
        {"after the first interval", [](Ticker* t) { t->schedule(onTimer(), 1); }, 1.05, 1},
        {"sixty a minute", [](Ticker* t) { t->schedule(onTimer(), 1); }, 60.05, 60},
        {"faster than the frames", [](Ticker* t) { t->schedule(onTimer(), 0.025f); }, 1.0, 40},
        {"once", [](Ticker* t) { t->scheduleOnce(onTimer(), 0.5f); }, 3, 1},
        {"not twice for two requests",
         [](Ticker* t) {
             t->schedule(onTimer(), 5);
             // The second request replaces the interval of the first. In 3.05 seconds an interval
             // of 1 gives three calls; one of 5 would give none.
             t->schedule(onTimer(), 1);
         },
         3.05, 3},
        {"a delay and two more", [this](Ticker* t) { scheduler->scheduleSelector(onTimer(), t, 0.5f, 2, 1, false); }, 1.55, 2},
        {"and no more", [this](Ticker* t) { scheduler->scheduleSelector(onTimer(), t, 0.5f, 2, 1, false); }, 9, 3},
    };
    for (const auto& one : cases) {
        Ticker* made = add<Ticker>();
        one.schedule(made);
        // Frames of 0.1 seconds and a shorter last one: 0.95 is nine of 0.1 and one of 0.05. The
        // small margin prevents an extra frame caused by rounding in the sum. A timer of 0.025
        // seconds has to be called four times per frame here to reach 40 in ten frames.
        for (double time = 0; time < one.seconds - 1e-6; time += 0.1) frame(std::min(0.1, one.seconds - time));
        EXPECT_EQ(made->calls, one.calls) << one.what;
    }
}

TEST_F(SchedulerTest, CallbacksMayEndAndBeginTimers) {
    Ticker* other = add<Ticker>();
    Ticker* later = add<Ticker>();
    scene->addChild(ticker);
    ticker->scheduleUpdate();
    other->scheduleUpdate();
    // The first target ends itself, ends the one whose turn would be next, and starts a third
    // while the scheduler is going through its targets.
    ticker->onCall = [&] {
        ticker->unscheduleUpdate();
        other->unscheduleUpdate();
        later->scheduleUpdate();
        later->schedule(onTimer());
    };
    frame();
    // Only the first target was called: the second was removed before its turn, and what begins
    // during a frame waits for the next one.
    EXPECT_EQ(ticker->calls + other->calls + later->calls, 1);
    frame();
    EXPECT_EQ(ticker->calls + other->calls, 1);
    // One call from the update and one from the timer.
    EXPECT_EQ(later->calls, 2);
}

TEST_F(SchedulerTest, HoldsItsTargetsUntilTheyUnschedule) {
    const WeakPtr<Ticker> weak = ticker.get();
    // From here on the scheduler is an owner of the ticker too.
    scheduler->scheduleUpdateForTarget(ticker, 0, false);
    bool livedThroughTheCall = false;
    ticker->onCall = [&] {
        // Gives up the last reference while the ticker's own update is still running. The object
        // must survive until that call has returned.
        scheduler->unscheduleAllForTarget(weak.get());
        livedThroughTheCall = weak.get() != nullptr;
    };
    // The pool still holds a reference from the creation. Once it is drained and the fixture's
    // pointer is reset, the scheduler is the only owner.
    CCAutoreleasePool::drainInnermost();
    ticker.reset();
    EXPECT_TRUE(weak);
    frame();
    EXPECT_TRUE(livedThroughTheCall);
    EXPECT_FALSE(weak);
}

TEST_F(SchedulerTest, WakeUpsAreNeverLost) {
    // The last argument schedules the target paused, so the first frame calls nothing.
    scheduler->scheduleSelector(onTimer(), ticker, 0, true);
    frame();
    EXPECT_EQ(ticker->calls, 0);
    ticker->onCall = [&] {
        // The other thread has finished before the pause below is requested, so the wake-up is the
        // older of the two requests. It must win all the same, or work announced by a thread would
        // be left lying.
        if (ticker->calls == 1) std::thread([&] { scheduler->resumeTarget(ticker); }).join();
        scheduler->pauseTarget(ticker);
    };
    scheduler->resumeTarget(ticker);
    run(1);
    // The first call was woken again and brought the second, which only pauses. Without the pause
    // a second of frames would bring about 60 calls.
    EXPECT_EQ(ticker->calls, 2);
    EXPECT_TRUE(scheduler->isTargetPaused(ticker));
    scheduler->unscheduleAllForTarget(ticker);
    scheduler->resumeTarget(ticker);  // unknown now
}

// Threads fill a queue that its owner empties on the main thread, pausing itself each time.
TEST_F(SchedulerTest, ThreadsCanWakeAQueue) {
    std::atomic<int> queued{0};
    int taken = 0;
    scheduler->scheduleSelector(onTimer(), ticker, 0, true);
    ticker->onCall = [&] {
        // Takes the whole queue before pausing. What a thread adds between these two lines comes
        // with a wake-up of its own, which the pause must not swallow.
        taken += queued.exchange(0);
        scheduler->pauseTarget(ticker);
    };
    std::vector<std::thread> threads;
    for (int i = 0; i < 3; ++i) {
        threads.emplace_back([&] {
            for (int j = 0; j < 500; ++j) {
                // Counted first and announced second. The other way round, the owner could wake
                // up, find nothing and rest before the item arrives.
                ++queued;
                scheduler->resumeTarget(ticker);
            }
        });
    }
    for (int i = 0; i < 200; ++i) frame();
    for (std::thread& thread : threads) thread.join();
    // No more wake-ups come after the join, so these two frames must collect what is left. All 3 *
    // 500 = 1500 items have to arrive.
    frame();
    frame();
    EXPECT_EQ(taken, 1500);
    // The callback refers to local variables of this test, so it must not be called after the end.
    scheduler->unscheduleAllForTarget(ticker);
}

TEST_F(SchedulerTest, NodesThatLeaveRestUntilTheyEnterAgain) {
    scene->addChild(ticker);
    ticker->scheduleUpdate();
    ticker->onCall = [&] {
        // Removal without cleanup keeps the update scheduled but at rest. Of several changes
        // within one call the last one decides, so the ticker ends up outside and a whole second
        // brings no further call.
        scene->removeChild(ticker, false);
        scene->addChild(ticker);
        scene->removeChild(ticker, false);
    };
    run(1);
    EXPECT_EQ(ticker->calls, 1);
    scene->addChild(ticker);
    frame();
    EXPECT_EQ(ticker->calls, 2);
}

}  // namespace
