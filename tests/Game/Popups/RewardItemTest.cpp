/*
 * Checks the number a reward shows while it counts up and when it is done.
 */
#include "Popups/Rewards/RewardItem.h"

#include "Managers/Rewards/HappyHourManager.h"
#include "World/WidgetTest.h"

using namespace vorlane;

using RewardItemTest = WidgetTest;

TEST_F(RewardItemTest, CountsUpToWhatAHappyHourHasMultiplied) {
    // With 3 the count starts at 301 / 3 = 100 and is at 200 halfway. With 0 there is nothing to
    // divide by, so it starts at 0 and is at 150.
    const struct {
        int multiplier;
        const char* halfWay;
    } cases[] = {{3, "200"}, {0, "150"}};
    for (const auto& c : cases) {
        const HappyHourInfo happyHour{"coins_earned", c.multiplier, "orange"};
        RewardItem* item = add(RewardItem::create("score_goldcoin", "coins", 301, ccWHITE, &happyHour));
        item->playAppear();
        run(0.75f);
        EXPECT_NE(getTexts(item).find(c.halfWay), std::string::npos) << getTexts(item);
        run(1);
        EXPECT_NE(getTexts(item).find("301"), std::string::npos) << getTexts(item);
    }
}
