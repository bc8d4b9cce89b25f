#include "Popups/Rewards/UnlockPopupManager.h"

#include "Game/Case/CaseTest.h"

using namespace vorlane;

namespace {

class UnlockPopupManagerTest : public CaseTest {
protected:
    UnlockPopupManagerTest() {
        openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter"},
          "301": {"type": "clue"}, "1011": {"type": "stage"}, "1001": {"type": "investigate", "stage": 1011},
          "501": {"type": "evidence"}, "502": {"type": "evidence"}, "503": {"type": "evidence"}, "504": {"type": "evidence"},
          "601": {"type": "suspect", "attributes": [901, 902]}, "602": {"type": "suspect"},
          "901": {"type": "attribute"}, "902": {"type": "attribute"}, "903": {"type": "attribute"},
          "777": {"type": "charge", "killer": 601, "victim": 501, "weapon": 502}}})");
    }

    // How many popups a batch shows before the case goes on.
    int show(const std::vector<int>& ids) {
        bool finished = false;
        int count = 0;
        UnlockPopupManager::getInstance()->showUnlockPopups(ids, {}, [&finished] { finished = true; });
        for (; !finished && popups->getTopPopup(); ++count) {
            popups->getTopPopup()->close();
            EXPECT_FALSE(finished);
            run(1);
        }
        EXPECT_TRUE(finished);
        EXPECT_EQ(popups->getTopPopup(), nullptr);
        return count;
    }
};

}  // namespace

TEST_F(UnlockPopupManagerTest, TellsOfRelatedThingsTogether) {
    const std::pair<std::vector<int>, int> batches[] = {
        {{}, 0},
        {{12345}, 0},
        {{1001, 301}, 2},
        {{601, 901, 902}, 1},       // a suspect with his attributes
        {{901, 602, 902}, 2},
        {{903}, 0},                 // nobody has it
        {{503, 301, 504}, 2},       // evidence
        {{502, 503}, 2},            // the weapon has a popup of its own
    };
    for (const auto& [ids, count] : batches) EXPECT_EQ(show(ids), count) << testing::PrintToString(ids);
    EXPECT_EQ(current().getUnlockedNodes().size(), 2u);
    EXPECT_EQ(current().getUpdatedNodes().size(), 2u);
}
