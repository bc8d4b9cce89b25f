/*
 * Checks when objects die: with their last owner, with the autorelease pool that holds them, or
 * with a thread that has no pool. Counted raises a shared counter when it is made and lowers it
 * when it is destroyed, so the tests read who lives from one number. It is atomic because some
 * tests destroy objects on other threads.
 */
#include "cocos2d/base/CCObject.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCWalk.h"

using namespace cocos2d;

namespace {

// Counts those that live, and takes and drops references to itself while it is destroyed, as cleaning up may do.
class Counted : public CCObject {
public:
    explicit Counted(std::atomic<int>& living) : _living(living) { ++_living; }
    ~Counted() override {
        // Raises the reference count and brings it back to zero at the end of this body. That must
        // not start a second destruction, which would lower the counter twice.
        const RefPtr<CCObject> held = this;
        --_living;
    }

private:
    std::atomic<int>& _living;
};

TEST(Object, LivesAsLongAsItsPoolAndItsOwners) {
    std::atomic<int> living{0};
    RefPtr<CCObject> kept;
    {
        CCAutoreleasePool outer;
        (new Counted(living))->autorelease();
        {
            CCAutoreleasePool inner;
            kept = (new Counted(living))->autorelease();
            (new Counted(living))->autorelease();
            // Frees only the third object: the first waits in the outer pool, and the second is
            // also held by kept.
            CCAutoreleasePool::drainInnermost();
            EXPECT_EQ(living, 2);
        }
        EXPECT_EQ(living, 2);
        // The inner pool is gone, so this drains the outer one and leaves only the kept object.
        CCAutoreleasePool::drainInnermost();
        EXPECT_EQ(living, 1);
    }
    const WeakPtr<CCObject> weak = kept.get();
    EXPECT_EQ(weak.get(), kept.get());
    kept.reset();
    EXPECT_EQ(living, 0);
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(Object, IsFreedWithThePoolOfTheThreadThatReleasedIt) {
    std::atomic<int> living{0};
    std::thread([&] {
        {
            CCAutoreleasePool pool;
            (new Counted(living))->autorelease();
        }
        EXPECT_EQ(living, 0);
        (new Counted(living))->autorelease();  // without a pool it goes with the thread
    }).join();
    EXPECT_EQ(living, 0);
}

// Threads share objects by counted and by weak pointers while their owner lets go of them.
TEST(Object, CanBeSharedByThreads) {
    std::atomic<int> living{0};
    for (int round = 0; round < 200; ++round) {
        auto shared = RefPtr<CCObject>::adopt(new Counted(living));
        const WeakPtr<CCObject> weak = shared.get();
        std::vector<std::thread> threads;
        for (int i = 0; i < 3; ++i) {
            // Each thread gets a counted and a weak pointer of its own; mutable lets it reset its
            // copy.
            threads.emplace_back([weak, mine = shared]() mutable {
                CCAutoreleasePool pool;
                for (int j = 0; j < 20; ++j) {
                    mine->retain();
                    // The matching release waits for the end of this thread's pool, so references
                    // also drop while other threads are still at work.
                    mine->autorelease();
                }
                mine.reset();
                for (int j = 0; j < 20; ++j) {
                    const RefPtr<CCObject> locked = weak.lock();
                    EXPECT_TRUE(!locked || locked->retainCount() > 0);
                }
            });
        }
        shared.reset();
        for (std::thread& thread : threads) thread.join();
        EXPECT_EQ(living, 0);
    }
}

// The first round empties the array, yet the walk still visits all three old members, so it has to
// hold them itself. The inner walk begins later and sees only the new member. In the end just the
// last one added is alive.
TEST(Walk, GoesOverTheMembersThatWereThereAtItsBeginning) {
    std::atomic<int> living{0};
    const auto array = RefPtr<CCArray>::adopt(new CCArray);
    for (int i = 0; i < 3; ++i) array->addObject(RefPtr<CCObject>::adopt(new Counted(living)));
    const std::vector<CCObject*> expected = {array->objectAtIndex(0), array->objectAtIndex(1), array->objectAtIndex(2)};
    std::vector<CCObject*> seen;
    for (CCObject* member : CCWalk<CCObject>(*array)) {
        seen.push_back(member);
        array->removeAllObjects();
        array->addObject(RefPtr<CCObject>::adopt(new Counted(living)));
        for (CCObject* inner : CCWalk<CCObject>(*array)) EXPECT_EQ(inner, array->lastObject());
    }
    EXPECT_EQ(seen, expected);
    EXPECT_EQ(living, 1);
}

}  // namespace
