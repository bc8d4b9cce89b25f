/*
 * Checks the sticker albums: which pack is opened next, what a received sticker changes, when
 * albums open and when they are full. The tests write the player's state as JSON, act through the
 * collection and read the state back. Stickers are named by letter, case and index, packs by
 * source and case. Which cities count depends on the parameter last_city_available, which some
 * tests change on the way.
 */
#include "Managers/Stickers/StickerCollection.h"

#include "World/GameTest.h"

using namespace vorlane;

namespace {

class StickerCollectionTest : public GameTest {
protected:
    void setState(const std::string& json) { ASSERT_TRUE(player().setGameState(parse(json))); }
    std::string getPacks() { return toText(player().getStickersPack()); }
    std::string getNextPack() {
        const StickerPackId pack = collection->getNextPackToOpen();
        // Without any pack the source is empty and the case is -1, which gives " -1".
        return pack.source + " " + std::to_string(pack.caseId);
    }

    StickerCollection* const collection = StickerCollection::getInstance();
};

}  // namespace

TEST_F(StickerCollectionTest, PacksAreOpenedBySourceThenByLatestCase) {
    setState(R"({"stickers_pack": {"win": {"101": 1, "305": 2, "9": 0}, "buy": {}}})");
    // 1 + 2 + 0: the entry with no packs adds nothing.
    EXPECT_EQ(collection->getPackCount(), 3);
    EXPECT_EQ(getNextPack(), "win 305");
    collection->addPacks({"trade", 102}, 1, false);
    // The source goes before the case: trade 102 comes ahead of win 305, although its case is the
    // earlier one.
    EXPECT_EQ(getNextPack(), "trade 102");
    collection->removePack({"trade", 102}, false);
    collection->removePack({"trade", 102}, false);  // there is none left
    collection->removePack({"win", 305}, false);
    // The entry for case 102 is gone with its last pack, but the empty source stays. The second
    // removal has not made a negative count, and 305 went from 2 to 1.
    EXPECT_EQ(getPacks(), R"({"buy":{},"trade":{},"win":{"101":1,"305":1,"9":0}})");
    setState("{}");
    EXPECT_EQ(collection->getPackCount(), 0);
    EXPECT_EQ(getNextPack(), " -1");
    EXPECT_EQ(StickerCollection::getPackCase(9001), 2);  // whose stickers are in no album
    EXPECT_EQ(StickerCollection::getPackCase(201), 201);
}

TEST_F(StickerCollectionTest, KeepsWhatIsReceivedAndKnowsDoubles) {
    setState("{}");
    // The rows build on each other. A double adds 1 to the xp but is neither owned twice nor
    // counted as new. Keys with an index beyond the page, an unknown letter, case 0 or a missing
    // part change nothing at all.
    const struct {
        const char* key;
        int owned, xp;
        bool isNew;
    } received[] = {{"C1_44", 1, 1, true}, {"C1_44", 1, 2, false}, {"C1_1", 2, 3, true}, {"C1_45", 2, 3, false},
                    {"D1_3", 2, 3, false}, {"C0_1", 2, 3, false},  {"C1", 2, 3, false},  {"", 2, 3, false}};
    for (const auto& each : received) {
        SCOPED_TRACE(each.key);
        const int before = player().getNewStickersCount();
        collection->addStickerByKey(each.key, false);
        EXPECT_EQ(collection->getOwnedCount(1), each.owned);
        EXPECT_EQ(player().getStickersXp(), each.xp);
        EXPECT_EQ(player().getNewStickersCount() - before, each.isNew ? 1 : 0);
    }
    for (int index = 1; index <= 44; ++index) collection->addSticker({"C", 1, index}, false);
    EXPECT_TRUE(collection->isCaseComplete(1));
    EXPECT_EQ(collection->countCompleteCases(), 1);
    // A value that can't be read counts as no stickers, not as an error.
    player().setStickersCase(1, "broken", false);
    EXPECT_EQ(collection->getOwnedCount(1), 0);
}

TEST_F(StickerCollectionTest, AlbumsOpenByMedals) {
    setParameters(R"({"last_city_available": 4})");
    const struct {
        const char* medals;
        bool isUnlocked;
        // A city's album opens with a medal of at least 2 in the right case. For city 1 that is
        // case 2, so gold in case 1 does not help. In the last row 201 has too low a medal, and
        // 501 lies beyond the last available city, 4.
        std::vector<int> cities;
    } cases[] = {{R"({"1": 3, "2": 1})", false, {}}, {R"({"2": 2})", true, {1}}, {R"({"2": 3, "301": 2, "201": 1, "501": 3})", true, {1, 3}}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.medals);
        setState(std::string(R"({"medals": )") + each.medals + "}");
        EXPECT_EQ(collection->isUnlocked(), each.isUnlocked);
        EXPECT_EQ(collection->getUnlockedCities(), each.cities);
    }
}

// The third case has no medal yet.
TEST_F(StickerCollectionTest, AnAlbumIsFullWhenItsOpenPagesAre) {
    download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {"1": {"case_number": 1, "status": "available"},
        "2": {"case_number": 2, "status": "available"}, "3": {"case_number": 3, "status": "available"}}}}})");
    setState(R"({"medals": {"1": 1, "2": 2}})");
    // The page that needs the most stickers decides, so the album is not full before the 59th.
    // Case 3 is left out, having no medal.
    for (int index = 1; index <= 59; ++index) {
        EXPECT_FALSE(collection->isAlbumFull(1)) << index;
        collection->addSticker({"C", 1, index}, false);
        collection->addSticker({"C", 2, index}, false);
    }
    EXPECT_TRUE(collection->isAlbumFull(1));

    // Who still misses a sticker anywhere goes on winning packs.
    setParameters(R"({"last_city_available": 1})");
    for (int index = 1; index <= 59; ++index) {
        EXPECT_FALSE(collection->isComplete()) << index;
        collection->addSticker({"C", 3, index}, false);
    }
    EXPECT_TRUE(collection->isComplete());
    setParameters(R"({"last_city_available": 2})");
    EXPECT_FALSE(collection->isComplete());
}

TEST_F(StickerCollectionTest, DustBuysAPack) {
    setState(R"({"stickers_dust": 130})");
    collection->tradeDustForPack({"trade", 2}, 100);
    // A pack costs the 100 that are passed in: 130 - 100.
    EXPECT_EQ(collection->getDust(), 30);
    EXPECT_EQ(getPacks(), R"({"trade":{"2":1}})");
}
