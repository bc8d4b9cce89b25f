/*
 * Puts torn pictures together with a finger and checks when pieces join. start() opens a case with
 * one torn clue and gathers its pieces and the layer that takes the touches. Joined pieces share a
 * group that is led by one of them, so the tests compare getGroup() and drag the leader. Where a
 * piece belongs is asked from getPlaceBeside(), relative to another piece.
 */
#include "Screens/Minigames/MGRestore.h"

#include "Game/CasePopupsTest.h"
#include "Screens/Minigames/MGRestorePiece.h"
#include "support/Finger.h"

using namespace vorlane;

class MGRestoreTest : public CasePopupsTest {
protected:
    void start(int caseId, const std::string& picture) {
        if (screen) screen->removeFromParent();
        openCase(caseId, R"({"start": 1, "nodes": {"1": {"type": "chapter", "weight_sum": 1},
            "302": {"type": "clue", "mode": "restore_1_0", "additional_resource": [")" +
                             picture + R"("]}},
            "graph": {"302": {"triggered_by": [1]}}})");
        // In the tutorial the pieces always lie apart.
        screen = add(MGRestore::create(&node<ClueNode>(302)));
        screen->preloadSounds();
        screen->onScreenReady();
        run(4);
        // The old pointers belong to the screen that was removed above.
        pieces.clear();
        collectPieces(screen);
    }
    void collectPieces(CCNode* below) {
        for (CCNode* child : below->getChildren()->as<CCNode>()) {
            if (auto* layer = dynamic_cast<SimpleLayer*>(child)) table = layer;
            // A piece is not searched any further, only the other nodes are.
            if (auto* piece = dynamic_cast<MGRestorePiece*>(child)) pieces.push_back(piece);
            else collectPieces(child);
        }
    }
    // By its shape, where no other lies over it.
    void drag(MGRestorePiece* piece, const CCPoint& to) {
        // The box is measured from the piece's position, so a grip is added to that position to
        // get a point on the table. The piece has to lead its group: otherwise its own group would
        // count as covering it.
        const CCRect box = piece->getGroupBox();
        for (int i = 0; i < 400; ++i) {
            const CCPoint grip =
                box.origin + CCPoint(box.size.width * static_cast<float>(i % 20) / 20, box.size.height * static_cast<float>(i / 20) / 20);
            const auto covers = [&](MGRestorePiece* other) { return other->getGroup() != piece && other->isOpaqueAt(piece->getPosition() + grip); };
            if (!piece->isOpaqueAt(piece->getPosition() + grip) || std::any_of(pieces.begin(), pieces.end(), covers)) continue;
            // The same grip is added at both ends, so the piece's position, and not the finger,
            // arrives at the target. If no free grip is found, nothing is dragged and the caller
            // has to try again.
            return Finger(table).drag(piece->getPosition() + grip, to + grip);
        }
    }

    MGRestore* screen = nullptr;
    SimpleLayer* table = nullptr;  // takes the touches
    std::vector<MGRestorePiece*> pieces;
};

TEST_F(MGRestoreTest, EveryTornThingOfTheCasesCanBePutTogether) {
    const std::pair<int, const char*> clues[] = {{1, "c1_shirt"}, {2, "c2_letter"}};
    for (const auto& [caseId, picture] : clues) {
        const CCAutoreleasePool pool;  // the pieces of both have the same names
        start(caseId, picture);
        ASSERT_GT(pieces.size(), 2u);
        // The first piece into a corner, the others beside it. A covered one has to wait until the next round.
        drag(pieces.front(), {100, CCDirector::sharedDirector()->getWinSize().height * 0.9f});
        for (int round = 0; round < 6; ++round) {
            for (MGRestorePiece* piece : pieces) {
                // Asked anew for every piece, because each join can change who leads. Pieces that
                // already belong to the first group are left where they are.
                MGRestorePiece *group = piece->getGroup(), *first = pieces.front()->getGroup();
                if (group != first) drag(group, group->getPlaceBeside(first));
            }
        }
        for (MGRestorePiece* piece : pieces) EXPECT_EQ(piece->getGroup(), pieces.front()->getGroup()) << picture;
        run(3);
        EXPECT_NE(popups->getTopPopup(), nullptr);
        closePopups();
        EXPECT_EQ(node(302).getState(), NodeState::Done);
    }
}

// Whoever fits two neighbours together sees that he is right, whichever he begins with.
TEST_F(MGRestoreTest, EachTwoNeighboursHoldTogether) {
    // Points of one that lie right beside the other.
    const auto measureSeam = [](const MGRestorePiece* one, const MGRestorePiece* other) {
        // Looks at every fourth unit and from there 4 further in four directions. Along a straight
        // edge each hit therefore stands for about 4 units of seam.
        constexpr float kStep = 4;
        const CCRect box = one->getHomeBox();
        int count = 0;
        for (float y = box.getMinY(); y < box.getMaxY(); y += kStep) {
            for (float x = box.getMinX(); x < box.getMaxX(); x += kStep) {
                const auto isOther = [&](const CCPoint& way) { return other->isOpaqueAtHome(CCPoint(x, y) + way * kStep); };
                count += one->isOpaqueAtHome({x, y}) && (isOther({1, 0}) || isOther({-1, 0}) || isOther({0, 1}) || isOther({0, -1}));
            }
        }
        return count;
    };
    const std::pair<int, const char*> clues[] = {{1, "c1_shirt"}, {2, "c2_letter"}};
    for (const auto& [caseId, picture] : clues) {
        const CCAutoreleasePool pool;  // the pieces of both have the same names
        start(caseId, picture);
        for (std::size_t one = 0; one < pieces.size(); ++one) {
            for (std::size_t other = one + 1; other < pieces.size(); ++other) {
                // Fewer than 20 hits are about 80 units of seam at most.
                if (measureSeam(pieces[one], pieces[other]) < 20) continue;  // corners
                // The pair before has joined, so each pair gets fresh pieces. This refills the
                // list, which is why the loops keep indexes and not pointers.
                start(caseId, picture);
                pieces[0]->setPosition(100, CCDirector::sharedDirector()->getWinSize().height * 0.9f);
                // Both places are worked out from piece 0 while it lies in the corner, and have to
                // be known before the pieces are moved away.
                const CCPoint place = pieces[one]->getPlaceBeside(pieces[0]), target = pieces[other]->getPlaceBeside(pieces[0]);
                // Far outside and 3000 apart, at -3000, -6000 and so on, so that nothing but the
                // neighbour can join what is dropped.
                for (std::size_t i = 0; i < pieces.size(); ++i) pieces[i]->setPosition(-3000 * static_cast<float>(i + 1), 0);
                pieces[one]->setPosition(place);
                drag(pieces[other], target);
                EXPECT_EQ(pieces[other]->getGroup(), pieces[one]->getGroup()) << picture << ": " << one + 1 << " and " << other + 1;
            }
        }
    }
}

TEST_F(MGRestoreTest, JoinsWhatIsDroppedCloseEnough) {
    start(1, "c1_shirt");
    MGRestorePiece *first = pieces[0], *second = pieces[1];
    drag(first, {100, CCDirector::sharedDirector()->getWinSize().height * 0.9f});
    // The limit lies between the two drops: 82 below its place the piece stays alone, 78 below it
    // joins.
    drag(second, second->getPlaceBeside(first) - CCPoint(0, 82));
    EXPECT_EQ(second->getGroup(), second);
    drag(second, second->getPlaceBeside(first) - CCPoint(0, 78));
    EXPECT_EQ(second->getGroup(), first);
}

TEST_F(MGRestoreTest, ThePieceThatWasMissingJoinsAllThatLieInTheirPlaces) {
    start(1, "c1_shirt");
    const CCPoint corner(100, CCDirector::sharedDirector()->getWinSize().height * 0.9f);
    MGRestorePiece* first = pieces.front();
    drag(first, corner);
    // The last one touches only others: it lies there loose until the middle comes.
    for (const int piece : {4, 2, 3, 1}) drag(pieces[piece], pieces[piece]->getPlaceBeside(first));
    // Piece 1 came last. It has to join every piece that lies rightly beside it and not just one,
    // or some would keep a group of their own.
    for (MGRestorePiece* piece : pieces) EXPECT_EQ(piece->getGroup(), first->getGroup());
}

TEST_F(MGRestoreTest, NoLoosePieceIsHiddenByJoinedOnes) {
    start(1, "c1_shirt");
    MGRestorePiece *loose = pieces[4], *first = pieces[0], *second = pieces[1];
    // Dropped right onto the loose piece, which a joined group could then cover. The loose one has
    // to be drawn above it, or nobody could see or grip it.
    drag(first, loose->getPosition());
    drag(second, second->getPlaceBeside(first));
    ASSERT_EQ(second->getGroup(), first);
    EXPECT_GT(loose->getZOrder(), first->getZOrder());
}
