/*
 * Checks what the list of exclusive cases says about status, date and newness, that it survives
 * being loaded again, and that the shipped list steps in for a damaged one.
 */
#include "Content/ExclusiveCases.h"

#include "World/WidgetTest.h"

using namespace vorlane;

using ExclusiveCasesTest = WidgetTest;  // with texts

TEST_F(ExclusiveCasesTest, KnowsWhatIsOutAndKeepsWhatTheServerSaid) {
    ExclusiveCases* cases = ExclusiveCases::getInstance();
    cases->setData(parse(R"({"cases":{"9001":{"status":"coming_soon","is_new":false,"release_day":3,"release_month":4,"release_year":2030},
        "9002":{"status":"coming_soon","release_month":0},"9003":{"status":"available"},"9004":{"status":"locked"}}})"));
    // The first round reads what setData() was given, the second what load() brings back; both
    // must agree.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(cases->getCaseStatus(9001), Case::ComingSoon);
        EXPECT_TRUE(cases->isCaseAvailable(9001));
        EXPECT_FALSE(cases->isCaseAvailable(9004));
        EXPECT_FALSE(cases->isCaseAvailable(9009));
        EXPECT_FALSE(cases->isCaseNew(9001));
        // Without is_new a case in the list counts as new; 9009 is not in the list and does not.
        EXPECT_TRUE(cases->isCaseNew(9002));
        EXPECT_FALSE(cases->isCaseNew(9009));
        EXPECT_EQ(cases->getCaseReleaseDateText(9001), "3 April 2030");
        EXPECT_EQ(cases->getCaseReleaseDateText(9002), "");
        EXPECT_EQ(cases->getHighestUnlockableCase(), -1);  // nothing is on sale
        cases->load();
    }
    // Owning a case beats the locked status from the server.
    player().addExclusiveCase(9004);
    EXPECT_EQ(cases->getCaseStatus(9004), Case::Available);
    EXPECT_EQ(cases->getHighestUnlockableCase(), 9004);
}

TEST_F(ExclusiveCasesTest, TakesTheShippedListWhenTheSavedOneIsDamaged) {
    // The list is emptied first, so 9001 can only come from the shipped one.
    ExclusiveCases::getInstance()->setData(parse("{}"));
    write(folders.library + "exclusive_cases.json", "damaged");
    ExclusiveCases::getInstance()->load();
    EXPECT_NE(ExclusiveCases::getInstance()->getCase(9001), nullptr);
}
