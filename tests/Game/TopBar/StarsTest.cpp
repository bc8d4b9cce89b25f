/*
 * Checks the stars of the top bar: a counter that pays them out, a single star that fills up, and
 * the emitter that lets particles fly. The fixture is delegate to all three and factory for the
 * particles, and it only counts the calls, so a test lets time run and compares the counts before
 * and after the moment when something should happen.
 */
#include "Effect/VRSpriteEmitter.h"
#include "TopBar/StarCounter.h"
#include "TopBar/StarItem.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class StarsTest : public WidgetTest,
                  public StarCounterDelegate,
                  public StarItemDelegate,
                  public VRSpriteEmitterFactory,
                  public VRSpriteEmitterDelegate {
protected:
    void onStarsSpent() override { ++spent; }
    void onStarItemFilled(StarItem*) override { ++filled; }
    void onStarItemFull(StarItem*) override { ++full; }
    CCNode* createParticle(VRSpriteEmitter*) override { return CCNode::create(); }
    void onParticleRemoved(VRSpriteEmitter*) override { ++arrived; }
    void onEmitterFinished(VRSpriteEmitter*) override { ++finished; }

    int spent = 0, filled = 0, full = 0, arrived = 0, finished = 0;
};

}  // namespace

TEST_F(StarsTest, SpendsNoMoreStarsThanThereAre) {
    player().setAvailableStars(1, 3);
    StarCounter* counter = add(StarCounter::create());
    counter->setFromPlayer();
    counter->show(true);
    // Four stars are more than the three there are, so nothing is taken.
    counter->spendStars(4, {100, 100}, this, 0.5f);
    EXPECT_EQ(player().getAvailableStars(1), 3);
    counter->spendStars(2, {100, 100}, this, 0.5f);
    // Player and counter lose the stars at once, but the delegate hears of it only when the flight
    // is over, between 1.4 and 1.6 seconds later.
    EXPECT_EQ(player().getAvailableStars(1), 1);
    EXPECT_EQ(counter->getCount(), 1);
    run(1.4f);
    EXPECT_EQ(spent, 0);
    run(0.2f);
    EXPECT_EQ(spent, 1);
    EXPECT_EQ(root->getChildrenCount(), 1);  // what flew is gone
    counter->spendStars(1, {100, 100}, this, 0.5f);
    counter->hide(true);  // the screen has changed
    // Hiding at once also removes the stars in flight, so only the counter is left below the root.
    EXPECT_EQ(root->getChildrenCount(), 1);
}

TEST_F(StarsTest, SlidesOutAndBack) {
    StarCounter* counter = add(StarCounter::create());
    counter->show(true);
    const CCPoint place = counter->getPosition();
    counter->hide(false);
    run(0.2f);
    // The hiding under way must be dropped, or its end would make the counter invisible after it
    // has come back.
    counter->show(false);  // before it has gone
    run(1);
    EXPECT_TRUE(counter->isVisible());
    EXPECT_EQ(counter->getPosition(), place);
    counter->hide(false);
    run(0.5f);
    EXPECT_FALSE(counter->isVisible());
}

TEST_F(StarsTest, ShowsHowFullAStarIs) {
    const struct {
        int value;
        const char* texts;
        bool full;
    } cases[] = {
        {50, "", false},      {100, "", false},          {101, "", false},          {150, "25% ", false},
        {299, "99% ", false}, {300, "New star! ", true}, {900, "New star! ", true},
    };
    for (const auto& c : cases) {
        StarItem* item = StarItem::create(100, 300);
        item->setValue(c.value, true, true);
        EXPECT_EQ(getTexts(item), c.texts) << c.value;
        EXPECT_EQ(item->isFull(), c.full) << c.value;
        item->reset();
        EXPECT_EQ(getTexts(item), "");
        EXPECT_FALSE(item->isFull());
    }
}

TEST_F(StarsTest, FillsAStarAndTellsWhenItIsFull) {
    StarItem* item = add(StarItem::create(0, 1000));
    item->setDelegate(this);
    item->setRange(600, 500);
    item->startUpdate();
    run(0.7f);
    EXPECT_TRUE(item->isRunning());
    run(0.2f);
    EXPECT_FALSE(item->isRunning());
    EXPECT_EQ(item->getValue(), 600);
    // The run to 600 has ended, but the star needs 1000 to be full.
    EXPECT_EQ(filled, 1);
    EXPECT_EQ(full, 0);
    // A target beyond the star's end fills it, and both calls come.
    item->setRange(2000, 500);
    item->startUpdate();
    run(0.9f);
    EXPECT_EQ(filled, 2);
    EXPECT_EQ(full, 1);
}

TEST_F(StarsTest, AnEmitterEndsWithItsLastParticle) {
    for (const int interval : {0, 50, 400}) {  // also longer than a flight takes
        arrived = finished = 0;
        CCNode* container = add(CCNode::create());
        VRSpriteEmitter* emitter = VRSpriteEmitter::createWithFactory(container, this, {0, 0}, {100, 0}, {50, 50}, 5, interval, 200);
        emitter->setDelegate(this);
        emitter->start();
        // The fifth particle starts after four intervals, and 0.1 seconds later it is halfway
        // through its flight of 200 milliseconds. At an interval of 400 the container is empty
        // between two flights, which must not be taken for the end.
        run(4 * static_cast<float>(interval) / 1000 + 0.1f);
        EXPECT_GT(container->getChildrenCount(), 0) << interval;
        EXPECT_EQ(finished, 0) << interval;
        run(0.4f);
        EXPECT_EQ(arrived, 5) << interval;
        EXPECT_EQ(finished, 1) << interval;
        EXPECT_EQ(container->getChildrenCount(), 0) << interval;
    }
}
