/*
 * Plays both the data source and the delegate of a table view, then compares which cells it shows,
 * where they stand and what touches report. The tests move the table by offset or by finger and
 * read its cells back by index. Touch callbacks append to one log, so their order is checked too.
 */
#include "Widget/SimpleTableView.h"

#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"
#include "support/Finger.h"

using namespace vorlane;

namespace {

// Cells of 100 points in a view of 350.
class TableTest : public Canvas, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
protected:
    CCSize getCellSize(SimpleTableView*) override { return {100, 100}; }
    int getCellCount(SimpleTableView*) override { return count; }
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int) override {
        if (SimpleTableViewCell* cell = table->dequeueCell()) return cell;
        ++made;
        return SimpleTableViewCell::create();
    }
    void onCellTapped(SimpleTableView*, SimpleTableViewCell* cell, CCTouch*) override { log += " tap" + std::to_string(cell->getIndex()); }
    void onCellTouchBegan(SimpleTableView*, SimpleTableViewCell* cell, CCTouch*) override { log += " began" + std::to_string(cell->getIndex()); }
    void onCellTouchEnded(SimpleTableView*, SimpleTableViewCell*, CCTouch*, bool released) override { log += released ? " released" : " dragged"; }

    SimpleTableView* makeTable(int direction, int fillOrder = SimpleTableView::TopDown) {
        SimpleTableView* table = SimpleTableView::create(this, CCSize(350, 350), direction, fillOrder);
        table->setTableDelegate(this);
        return table;
    }
    static std::string getVisible(SimpleTableView* table) {
        std::string indices;
        // Indices past the last cell find nothing. The digits are joined without a gap, so the
        // result is clear only for indices below 10.
        for (int i = 0; i < 20; ++i) {
            if (table->cellAtIndex(i)) indices += std::to_string(i);
        }
        return indices;
    }

    int count = 10, made = 0;
    std::string log;
};

}  // namespace

TEST_F(TableTest, ShowsTheCellsInViewAndUsesTheOthersAgain) {
    // Ten cells reach 1000 points, so the far end lies at 1000 - 350 = 650. From the top down,
    // cell 9 stands at 350 - 1000 = -650; in the other two cases nine cells come before it, which
    // gives 900.
    const struct {
        int direction, fillOrder;
        CCPoint end, lastCell;
    } cases[] = {
        {SimpleTableView::Vertical, SimpleTableView::TopDown, {0, 650}, {0, -650}},
        {SimpleTableView::Vertical, SimpleTableView::BottomUp, {0, -650}, {0, 900}},
        {SimpleTableView::Horizontal, SimpleTableView::TopDown, {-650, 0}, {900, 0}},
    };
    for (const auto& c : cases) {
        made = 0;
        SimpleTableView* table = makeTable(c.direction, c.fillOrder);
        EXPECT_EQ(getVisible(table), "0123");
        table->setOffset(c.end);
        table->updateNow();
        EXPECT_EQ(table->getOffset(), c.end);
        EXPECT_EQ(getVisible(table), "6789");
        EXPECT_EQ(table->cellAtIndex(9)->getPosition(), c.lastCell);
        EXPECT_EQ(table->getContainer()->getChildrenCount(), 4);
        EXPECT_LE(made, 4);
    }
}

TEST_F(TableTest, ShowsWhatAQuickFingerPullsIntoView) {
    SimpleTableView* table = makeTable(SimpleTableView::Vertical);
    Finger finger(table);
    finger.press({100, 10});
    // One move of 330 points makes the view span 330 to 680, from cell 3 to cell 6.
    finger.move({100, 340});
    EXPECT_EQ(getVisible(table), "3456");
}

TEST_F(TableTest, TellsTapsOnCellsFromDrags) {
    SimpleTableView* table = makeTable(SimpleTableView::Vertical);
    // A y of 200 is 150 below the upper edge, thus in cell 1. A shift of 10 points each way is
    // still a tap, while 40 points make a drag that no tap follows.
    Finger(table).drag({100, 200}, {110, 210});
    EXPECT_EQ(log, " began1 released tap1");
    log.clear();
    Finger(table).drag({100, 200}, {100, 240});
    EXPECT_EQ(log, " began1 dragged");
}

TEST_F(TableTest, KeepsASecondFingerFromWhatLiesBelow) {
    SimpleTableView* table = makeTable(SimpleTableView::Vertical);
    Finger first(table), second(table, 1);
    first.press({100, 200});
    // The second finger is claimed but not reported, and it must not spoil the tap of the first.
    EXPECT_TRUE(second.press({100, 100}));
    second.move({100, 300});
    second.release();
    EXPECT_EQ(log, " began1");
    first.release();
    EXPECT_EQ(log, " began1 released tap1");
}

TEST_F(TableTest, KeepsItsPlaceWhenCellsGoAsFarAsTheyReach) {
    SimpleTableView* table = makeTable(SimpleTableView::Vertical);
    table->setOffset({0, 650});
    table->updateNow();
    // Five cells reach 500, so the offset falls back from 650 to 500 - 350 = 150. Two cells are
    // shorter than the view, which leaves 0.
    count = 5;
    table->reloadData(false);
    EXPECT_EQ(table->getOffset(), CCPoint(0, 150));
    EXPECT_EQ(getVisible(table), "1234");
    count = 2;
    table->reloadData(false);
    EXPECT_EQ(table->getOffset(), CCPoint(0, 0));
    EXPECT_EQ(getVisible(table), "01");
    count = 0;
    table->reloadData(false);
    EXPECT_EQ(table->getContainer()->getChildrenCount(), 0);
}
