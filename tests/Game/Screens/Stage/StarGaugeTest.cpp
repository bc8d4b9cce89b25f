/*
 * Runs a gauge of three stars through a rise in score and through one that is stopped early, and
 * counts what it tells its two delegates.
 */
#include "Screens/Stage/Bars/StarGauge.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class StarGaugeTest : public WidgetTest, public StarDelegate, public GaugeDelegate {
protected:
    StarGaugeTest() {
        CCArray* points = CCArray::create();
        // Each figure is the length of its own star, so the stars are full at 100, 300 and 600
        // points.
        for (const int each : {100, 200, 300}) points->addObject(CCInteger::create(each));
        gauge = add(StarGauge::create(points));
        gauge->setStarDelegate(this);
        gauge->setGaugeDelegate(this);
    }
    void onStarReached(StarGauge*, StarItem*) override { ++stars; }
    void onGaugeFilled(StarGauge*) override { ++ends; }

    StarGauge* gauge;
    int stars = 0, ends = 0;
};

}  // namespace

TEST_F(StarGaugeTest, FillsAcrossStarsAndTellsEachAndTheEnd) {
    gauge->setScore(false, 50);
    // The score goes from 50 to 350, past 100 and 300, which leaves 250 to the third star at 600.
    gauge->addScore(300, 500);
    gauge->start();
    run(3);
    EXPECT_EQ(stars, 2);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(gauge->getStarCount(), 2);
    gauge->showNextStarTooltip();
    EXPECT_NE(getTexts(gauge).find("250 more points"), std::string::npos);

    gauge->addScore(900, 500);
    gauge->start();
    // Stopping puts the gauge at its final score at once, without telling the delegate of an end.
    gauge->stop();
    run(1);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(gauge->isFull());
    EXPECT_TRUE(gauge->getStar(2)->isFull());
    gauge->showNextStarTooltip();
    EXPECT_NE(getTexts(gauge).find("all five stars"), std::string::npos);
}
