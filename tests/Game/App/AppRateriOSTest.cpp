/*
 * Answers the rating prompt through the system alert and checks when it comes back. "Later" leaves
 * the question open, while the other two buttons settle it for the current version.
 */
#include "App/AppRateriOS.h"

#include "World/WidgetTest.h"
#include "cocos2d/files/CCUserDefault.h"
#include "support/OverlayTap.h"
#include "system/Alert.h"
#include "system/Network.h"
#include "system/Threads.h"

using namespace vorlane;

class AppRateriOSTest : public WidgetTest {
protected:
    static bool asks() {
        AppRateriOS::getInstance()->showPrompt(true);
        return os::isAlertShown();
    }
    static void answer(const std::string& button) {
        // The tap only queues the answer; the later calls deliver it.
        overlay::tap(button);
        os::makeLaterCalls();
    }
};

TEST_F(AppRateriOSTest, AsksEachVersionUntilItIsAnswered) {
    const std::string rate = "Recommend " + os::getAppName();
    os::setReachability(0);  // so that no page is opened
    for (const std::string& last : {rate, std::string("No, thanks")}) {
        // A different stored version makes the prompt due again, also after the answer of the
        // first round.
        CCUserDefault::sharedUserDefault()->setStringForKey("kAppRateCurrentVersion", "an older one");
        ASSERT_TRUE(asks());
        EXPECT_TRUE(overlay::shows("Do you like " + os::getAppName() + "?"));
        answer("Later");
        ASSERT_TRUE(asks()) << last;
        answer(last);
        EXPECT_FALSE(asks()) << last;
    }
    os::setReachability(-1);
}
