/*
 * Plays the microscope game, in which molecules of one kind are tapped among others, and checks
 * the drifting on its own. The fixture starts a game of two steps: 3 of kind 1 among 12, then 2 of
 * kind 3 among 14. The tests pick molecules that move and read the progress from texts such as
 * "0/3".
 */
#include "Screens/Minigames/Molecule.h"
#include "Screens/Stage/Tilt.h"

#include "Game/Screens/Minigames/ClueGameTest.h"

using namespace vorlane;

class MGMicroscopeTest : public ClueGameTest {
protected:
    MGMicroscopeTest() {
        start(R"("mode": "microscope_1_0", "additional_resource": ["c3_oil", "c3_oil_colours"], "microscope_params": {"steps": [
            {"goal": 3, "type": 1, "total": 12}, {"goal": 2, "type": 3, "total": 14}]})");
    }

    // Those that drift, which are the ones in their own size on the slide.
    std::vector<Molecule*> getMolecules(bool ofKind, int kind) {
        std::vector<Molecule*> found;
        for (Molecule* one : findAll<Molecule>(screen)) {
            // With ofKind false the comparison turns round and gives the molecules of the other
            // kinds.
            if (one->getVelocity() != CCPointZero && (one->getKind() == kind) == ofKind) found.push_back(one);
        }
        return found;
    }
    void tapOn(Molecule* molecule) { tap(molecule->convertToWorldSpace(CCPointZero)); }
};

TEST_F(MGMicroscopeTest, IsWonWhenAllOfEachKindAreFound) {
    EXPECT_NE(getTexts(screen).find("0/3"), std::string::npos);
    for (const auto& [kind, goal] : {std::pair(1, 3), std::pair(3, 2)}) {
        // Fetched anew for each step, as the second one brings its own molecules.
        const std::vector<Molecule*> molecules = getMolecules(true, kind);
        ASSERT_EQ(static_cast<int>(molecules.size()), goal);
        for (Molecule* molecule : molecules) tapOn(molecule);       // quickly, one after another
        EXPECT_EQ(clue->getState() == NodeState::Done, kind == 3);  // whatever is still to be seen
        run(4);
    }
    EXPECT_TRUE(isWon());
}

TEST_F(MGMicroscopeTest, HoldsAWrongMoleculeForAWhile) {
    Molecule* wrong = getMolecules(false, 1).front();
    tapOn(wrong);
    run(1);
    EXPECT_NE(getTexts(screen).find("0/3"), std::string::npos);
    run(1.5f);
    // Held means standing still. After 2.5 seconds in all it drifts again.
    EXPECT_NE(wrong->getVelocity(), CCPointZero);
}

// One wrong molecule and five taps beside all of them bring up the Tilt. While it is there, even a
// right tap does not count; after 3.5 seconds it is gone and the same tap does.
TEST_F(MGMicroscopeTest, CalmsWildTapsDown) {
    Molecule* right = getMolecules(true, 1).front();
    tapOn(getMolecules(false, 1).front());
    for (int i = 0; i < 5; ++i) tap({20, 1200});
    ASSERT_EQ(findAll<Tilt>(screen).size(), 1u);
    tapOn(right);
    EXPECT_NE(getTexts(screen).find("0/3"), std::string::npos);
    run(3.5f);
    EXPECT_TRUE(findAll<Tilt>(screen).empty());
    tapOn(right);
    EXPECT_NE(getTexts(screen).find("1/3"), std::string::npos);
}

TEST_F(MGMicroscopeTest, MoleculesStayInTheFieldAndApart) {
    // These molecules are in no scene, so the RefPtr is what keeps them alive.
    std::vector<RefPtr<Molecule>> molecules;
    for (const CCPoint& place : MoleculeField::layOut(20)) {
        molecules.emplace_back(Molecule::create(2));
        molecules.back()->setPosition(place);
        molecules.back()->startDrifting();
    }
    ASSERT_EQ(molecules.size(), 20u);
    for (int frame = 0; frame < 20000; ++frame) MoleculeField::move(molecules);
    for (std::size_t i = 0; i < molecules.size(); ++i) {
        const CCPoint place = molecules[i]->getPosition();
        // Allows 10 units of slack at the edge, and the same below between two molecules, whose
        // centres are normally two radii apart.
        EXPECT_TRUE(MoleculeField::isInside(place, molecules[i]->getRadius() - 10)) << place.x << ", " << place.y;
        for (std::size_t j = 0; j < i; ++j) EXPECT_GT(place.getDistance(molecules[j]->getPosition()), 2 * molecules[j]->getRadius() - 10);
    }
    // A field that is full gives fewer places than asked for, so the size of the result has to be
    // looked at.
    const std::size_t most = MoleculeField::layOut(500).size();  // no room for so many
    EXPECT_GT(most, 20u);
    EXPECT_LT(most, 500u);
}
