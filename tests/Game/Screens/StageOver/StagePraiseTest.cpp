/*
 * Lowers a praise that is still entering and checks that it ends exactly as far down as the
 * distance it was created with.
 */
#include "Screens/StageOver/StagePraise.h"

#include "Widget/LoadedSheet.h"
#include "World/WidgetTest.h"

using namespace vorlane;

using StagePraiseTest = WidgetTest;

TEST_F(StagePraiseTest, FindsHisPlaceThoughATapCutsHisWayShort) {
    const LoadedSheet sheet("data/app/ui/score_panel/score_panel.plist");
    StagePraise* praise = add(StagePraise::create("Well done!", 200));
    praise->enter();
    run(0.1f);
    praise->lower();
    run(1);
    EXPECT_EQ(praise->getPosition(), CCPoint(0, -200));
}
