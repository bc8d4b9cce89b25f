/*
 * Plays the three bonus stages, finding differences, a puzzle and a race against time, by tapping
 * and dragging at the places of their nodes. Each test opens its screen, acts on what the screen
 * lists as still open and looks at how that list shrinks. A stage stops playing when its list is
 * empty or, in the race, when the time is up. The random seed is set before a picture with
 * differences opens, since the choice is made while it opens.
 */
#include "Game/Screens/Stage/StagePlayTest.h"
#include "Popup/PopupManager.h"
#include "Screens/Stage/DifferenceScreen.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/PuzzlePiece.h"
#include "Screens/Stage/PuzzleScreen.h"
#include "Screens/Stage/TimeAttackScreen.h"
#include "Screens/Stage/WrongTaps.h"
#include "Util/utils.h"

using namespace vorlane;

class BonusStagesTest : public StagePlayTest {};

TEST_F(BonusStagesTest, DifferencesAreFoundOnEitherSide) {
    utils::seedRandom(1);  // which part of the picture is seen
    auto* screen = open<DifferenceScreen>(6);
    ASSERT_TRUE(screen->isPlaying());
    // A copy, because the screen drops each pair that is found while the loop and the last check
    // still need all three.
    const std::vector<DifferenceScreen::Pair> differences = screen->getDifferences();
    ASSERT_EQ(differences.size(), 3U);
    for (std::size_t i = 0; i < differences.size(); ++i) {
        const DifferenceScreen::Pair& pair = differences[i];
        EXPECT_EQ(pair.isMissingLeft, i % 2 == 0);
        EXPECT_FALSE(pair.getMissing()->getNode()->isVisible());
        // The first difference is tapped where the thing is missing, the others where it can be
        // seen; both ways count.
        tap(placeOf((i == 0 ? pair.getMissing() : pair.getVisible())->getNode()));
        EXPECT_EQ(screen->getDifferences().size(), 2 - i);
    }
    EXPECT_FALSE(screen->isPlaying());
    // Each find is worth one more than the one before, so three in a row without a miss give 6.
    EXPECT_EQ(screen->getAccuracyScore(), 1 + 2 + 3);
    run(0.95f);  // the copies have arrived
    for (const DifferenceScreen::Pair& pair : differences) EXPECT_TRUE(pair.getMissing()->getNode()->isVisible());
}

TEST_F(BonusStagesTest, OfTwoDifferencesTheOneBelowTheFingerIsFound) {
    utils::seedRandom(1);
    auto* screen = open<DifferenceScreen>(6);
    const DifferenceScreen::Pair first = screen->getDifferences()[0], second = screen->getDifferences()[1];
    const CCNode* node = first.getVisible()->getNode();
    // Both halves of the second pair move, so that on either side it lies 20 beside the first and
    // within reach of the same tap.
    for (const HOItem* item : {second.left.get(), second.right.get()}) item->getNode()->setPosition(node->getPosition() + CCPoint(20, 0));
    tap(placeOf(node));
    ASSERT_EQ(screen->getDifferences().size(), 2U);
    EXPECT_EQ(screen->getDifferences().front().left, second.left);
}

TEST_F(BonusStagesTest, AHintEndsWithTheNextFind) {
    utils::seedRandom(1);
    auto* screen = open<DifferenceScreen>(6);
    ASSERT_TRUE(screen->onHintPanelPressed());
    run(1);
    // While one hint is showing, another is refused.
    EXPECT_FALSE(screen->onHintPanelPressed());
    const HOItem *first = screen->getDifferences()[0].getVisible(), *second = screen->getDifferences()[1].getVisible();
    // Taps a thing that is not the hinted one: any find ends the hint, not just the one it points
    // at.
    tap(placeOf((first->isHinted() ? second : first)->getNode()));
    ASSERT_EQ(screen->getDifferences().size(), 2U);
    EXPECT_TRUE(screen->onHintPanelPressed());
}

TEST_F(BonusStagesTest, ADoubleClickOrASecondFingerIsNoMistakeThere) {
    utils::seedRandom(1);
    auto* screen = open<DifferenceScreen>(6);
    const CCPoint thing = placeOf(screen->getDifferences().front().getVisible()->getNode()), nothing(500, 1300);
    const auto countMarks = [&] { return findBelow<WrongTaps>(screen)->getChildrenCount(); };
    for (int i = 0; i < 3; ++i) tap(thing);
    EXPECT_EQ(screen->getDifferences().size(), 2U);
    // Two fingers down on empty places leave no marks, and neither did the repeated taps on the
    // thing that was already found.
    pinch(nothing, {1500, 1300});
    EXPECT_EQ(countMarks(), 0);
    run(1);
    tap(nothing);
    EXPECT_EQ(countMarks(), 2);  // on both sides
}

TEST_F(BonusStagesTest, ADoubleClickTakesAPieceAndKeepsIt) {
    auto* screen = open<PuzzleScreen>(7, "c1_street");
    const RefPtr<PuzzlePiece> piece = screen->getPieces().front();
    const CCPoint home = piece->getParent()->convertToWorldSpace(piece->getHome());
    // The first two taps must pick the piece up without putting it down again, the next two must
    // put it down at home without picking it up again.
    for (const CCPoint& place : {placeOf(piece), home}) {
        for (int i = 0; i < 2; ++i) {
            overlay::tap(place);
            run(0.4f);
        }
    }
    EXPECT_TRUE(piece->isAtHome());
}

TEST_F(BonusStagesTest, PuzzleIsSolvedBySwapping) {
    auto* screen = open<PuzzleScreen>(7, "c1_street");
    ASSERT_TRUE(screen->isPlaying());
    ASSERT_EQ(screen->getPieces().size(), 4U);
    for (const PuzzlePiece* piece : screen->getPieces()) EXPECT_FALSE(piece->isAtHome());

    // Every swap brings at least one piece home, and the last one brings two, so three are enough
    // for four pieces. Two pairs that had merely changed places would be done after two swaps and
    // fail the check for an empty list.
    for (int swaps = 0; swaps < 3; ++swaps) {
        ASSERT_FALSE(screen->getPieces().empty());
        // The reference keeps the piece alive after it has come home and left the list.
        const RefPtr<PuzzlePiece> piece = screen->getPieces().front();
        const CCPoint home = piece->getParent()->convertToWorldSpace(piece->getHome());
        if (swaps == 0) {
            tap(placeOf(piece));
            tap(home);
        } else {
            overlay::drag(placeOf(piece), home);
        }
        run(0.3f);
        EXPECT_TRUE(piece->isAtHome());
    }
    EXPECT_TRUE(screen->getPieces().empty());
    EXPECT_FALSE(screen->isPlaying());
    EXPECT_GT(player().getStageScore(1, 1011).high, 0);  // before the picture shines
}

TEST_F(BonusStagesTest, RaceBeginsWhenThePlayerIsReadyAndEndsInTime) {
    PopupManager* popups = PopupManager::getInstance();
    // The root has to be there before the stage opens, because the race starts with a popup and
    // waits until it is closed.
    popups->setRoot(add(SimpleLayer::create("popups", true)));
    takePetAlong();
    auto* screen = open<TimeAttackScreen>(6, "room", "time_attack");
    EXPECT_FALSE(screen->isPlaying());
    ASSERT_TRUE(popups->getTopPopup());
    popups->getTopPopup()->close();
    run(3);
    EXPECT_TRUE(screen->isPlaying());
    // Together with the 3 seconds above, play still goes on 19 seconds after the popup was closed
    // and is over after 23.
    run(16);
    EXPECT_TRUE(screen->isPlaying());
    run(4);
    EXPECT_FALSE(screen->isPlaying());
    EXPECT_EQ(player().getStageScore(1, 1011).high, 0);  // nothing was found
}
