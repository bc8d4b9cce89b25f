/*
 * Checks how things unlocked in a case turn into popups, and when the case may go on.
 * UnlockPopupManager takes a batch of node ids and rewards, shows popups one after the other and
 * calls back when the last is closed. The fixture opens a small case whose nodes cover the kinds
 * that matter here; show() plays a batch through and returns the popup names in order. The last
 * two tests look at what a profile popup holds and at the news of a medal.
 */
#include "Popups/Rewards/UnlockPopupManager.h"

#include "Game/CasePopupsTest.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Rewards/ProfileBox.h"
#include "Popups/Rewards/SuspectProfileUpdatedPopup.h"

using namespace vorlane;

namespace {

class UnlockPopupManagerTest : public CasePopupsTest {
protected:
    UnlockPopupManagerTest() {
        // Suspect 601 has the attributes 901 and 902, while 903 belongs to no suspect. Of the
        // evidence only 503 and 504 carry an info text, and the charge names 502 as the weapon.
        openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter"},
          "301": {"type": "clue"}, "401": {"type": "sample"}, "1011": {"type": "stage"}, "1001": {"type": "investigate", "stage": 1011},
          "501": {"type": "evidence"}, "502": {"type": "evidence"}, "503": {"type": "evidence", "info": "TitleVictim"}, "504": {"type": "evidence", "info": "TitleWeapon"},
          "505": {"type": "evidence"},
          "601": {"type": "suspect", "attributes": [901, 902]}, "602": {"type": "suspect"},
          "901": {"type": "attribute"}, "902": {"type": "attribute"}, "903": {"type": "attribute"},
          "777": {"type": "charge", "killer": 601, "victim": 501, "weapon": 502}}})");
    }

    // The popups that a batch shows before the case goes on.
    std::string show(const std::vector<int>& ids) {
        bool finished = false;
        std::string names;
        UnlockPopupManager::getInstance()->showUnlockPopups(ids, {}, [&finished] { finished = true; });
        // The second condition ends the loop when no popup is left although the callback has not
        // come; the check below then fails.
        while (!finished && popups->getTopPopup()) {
            names += popups->getTopPopup()->getName() + " ";
            popups->getTopPopup()->close();
            // Closing the popup is not enough: the callback comes only once time has passed.
            EXPECT_FALSE(finished);
            run(1);
        }
        EXPECT_TRUE(finished);
        EXPECT_EQ(popups->getTopPopup(), nullptr);
        return names;
    }

    // Collects the node ids of the profile boxes in the order of the children, without looking
    // inside a box.
    static std::vector<int> getBoxes(CCNode* node) {
        if (auto* box = dynamic_cast<ProfileBox*>(node)) return {box->getNode()->getId()};
        std::vector<int> ids;
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            const std::vector<int> found = getBoxes(child);
            ids.insert(ids.end(), found.begin(), found.end());
        }
        return ids;
    }
};

}  // namespace

TEST_F(UnlockPopupManagerTest, TellsOfRelatedThingsTogether) {
    const std::string profile = "SuspectProfileUpdatedPopup ";
    // The batches run one after the other in the same case, so 601 is already known when 901 comes
    // again. An id that the case lacks, such as 12345, shows no popup but still lets the case go
    // on. Things that belong to one profile share a popup, which stands where the first of them
    // would: 901 and 902 give one profile popup before that of suspect 602.
    const std::pair<std::vector<int>, std::string> batches[] = {
        {{}, ""},
        {{12345}, ""},
        {{1001, 301, 401}, "NewCrimeScenePopup NewCluePopup NewLabSamplePopup "},
        {{601, 901, 902}, profile},  // a suspect with his attributes
        {{901, 602, 902}, profile + "NewSuspectPopup "},
        {{903}, ""},                                   // nobody has it
        {{503, 301, 504}, profile + "NewCluePopup "},  // evidence
        {{502, 503}, "MurderWeaponPopup " + profile},
    };
    for (const auto& [ids, names] : batches) EXPECT_EQ(show(ids), names) << testing::PrintToString(ids);
    EXPECT_EQ(current().getUnlockedNodes().size(), 2u);
    EXPECT_EQ(current().getUpdatedNodes().size(), 2u);
}

TEST_F(UnlockPopupManagerTest, WhatATalkBringsStaysNewsUntilItHasBeenRead) {
    bool finished = false;
    UnlockPopupManager::getInstance()->showUnlockPopups({}, {{"food_1", 2}}, [&finished] { finished = true; });
    // No popup has been shown yet, so this checks that the food is given at once and that its news
    // is kept over a restart.
    restart();
    EXPECT_EQ(player().getInventoryItemCount("food_1"), 2);
    EXPECT_TRUE(player().hasNews(News::kPrize));
    run(1);
    EXPECT_NE(getTexts(popups->getTopPopup()).find("2 portions of chips"), std::string::npos);
    // The news is dropped as soon as the popup shows, while the callback waits until it is closed.
    EXPECT_FALSE(player().hasNews(News::kPrize));
    EXPECT_FALSE(finished);
    popups->getTopPopup()->close();
    run(1);
    EXPECT_TRUE(finished);
}

// Row and sentence differ: the row holds all that is known, what is new at its end.
TEST_F(UnlockPopupManagerTest, ShowsTheWholeProfileAndTellsWhatIsNew) {
    const auto nodes = [this](const std::vector<int>& ids) {
        std::vector<Node*> found;
        for (const int id : ids) found.push_back(current().getNodeById(id));
        return found;
    };
    // The first list is what was known, the second what is new. 503 is in both and appears once,
    // among the new ones, which gives 505, 503, 504. The sentence names only 503 and 504.
    Popup* popup = SuspectProfileUpdatedPopup::create(nodes({503, 505}), nodes({503, 504}), nullptr, false);
    popup->enqueue(Popup::kLast);
    EXPECT_EQ(getBoxes(popup), std::vector<int>({505, 503, 504}));
    EXPECT_NE(getTexts(popup).find("The killer Victim and Weapon."), std::string::npos) << getTexts(popup);
}

TEST_F(UnlockPopupManagerTest, AMedalOfAnEliteCaseIsARingAndBringsClothes) {
    // One silver ring is enough to unlock this hat.
    write(FileUtils::getContentUpdatePath() + "avatar/shop_items.json", R"({"item_175":{"item_symbol":"hat_top","item_unlock_ring":{"silver":1}}})");
    AvatarManager::getInstance()->loadShopItems();
    AvatarManager::getInstance()->loadItemPlists();
    current().startElite();
    // This medal value is out of range and its news comes first, yet the first popup is already
    // that of the silver ring.
    player().addNews({News::kMedal, 2, -99999});  // of a damaged file
    player().winMedal(2, kSilverMedal);
    NewsTeller::getInstance()->tell();
    EXPECT_NE(getTexts(popups->getTopPopup()).find("silver ring"), std::string::npos) << getTexts(popups->getTopPopup());
    popups->getTopPopup()->close();
    run(1);
    // Stops the test before a missing popup is used.
    ASSERT_NE(popups->getTopPopup(), nullptr);
    EXPECT_EQ(popups->getTopPopup()->getName(), "NewAvatarOutfitPopup");
}
