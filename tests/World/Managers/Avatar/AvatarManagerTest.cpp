/*
 * Checks the pictures that AvatarManager draws of avatars and shop items, when it may use a kept
 * one again, and how it sorts and unlocks items. Pictures are drawn on a canvas and compared,
 * while the kept ones are PNG files with a JSON index beside them. Those files are written in the
 * background, so a test calls finishFiles() before it looks at them or asks whether a picture is
 * kept. Tests that need other items or sheets write them to the update folder and load again.
 */
#include "Managers/Avatar/AvatarManager.h"

#include <algorithm>
#include <thread>

#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"
#include "World/WidgetTest.h"
#include "system/Threads.h"

using namespace cocos2d;
using namespace vorlane;

// With the shipped items and their art.
class AvatarManagerTest : public WidgetTest {
protected:
    AvatarManagerTest() {
        manager.loadShopItems();
        manager.loadItemPlists();
        manager.loadCaches();
    }

    // Written as plain JSON, unlike the files of download(). The manager keeps its old items until
    // it loads them again.
    void useItems(const std::string& json) {
        write(FileUtils::getContentUpdatePath() + "avatar/shop_items.json", json);
        manager.loadShopItems();
    }

    // Their threads write them later.
    static void finishFiles() {
        while (os::BackgroundWork::isRunning()) std::this_thread::yield();
    }
    // Puts the picture in the middle of the 512 by 512 points that the tests look at.
    static Picture draw(CCNode* picture) {
        picture->setPosition(256, 256);
        return Canvas::draw(picture);
    }
    // The avatar wears exactly these items: whatever reset() has put on is taken off first.
    static AvatarData dress(std::vector<int> items, int gender = 2) {
        AvatarData avatar;
        avatar.reset(gender);
        avatar.unequipAll();
        for (const int item : items) avatar.addEquipped(item);
        return avatar;
    }
    Picture drawAvatar(const AvatarData& avatar) { return draw(manager.createAvatarPicture(avatar)); }
    static std::string readCache() { return FileUtils::readFile(FileUtils::getLibraryPath() + "data/avatars/avatars_cache.json"); }

    AvatarManager& manager = *AvatarManager::getInstance();
};

TEST_F(AvatarManagerTest, EveryItemHasArtAndAName) {
    // Each failure prints the id, so one run names all the items that lack something.
    for (const int id : manager.getItemIds()) {
        EXPECT_TRUE(manager.hasItemArt(id)) << id;
        EXPECT_TRUE(TextManager::hasText("item_" + std::to_string(id))) << id;
    }
}

TEST_F(AvatarManagerTest, DrawsWhatBelongsToEveryAvatarAlsoWhenItIsNotWorn) {
    const Picture complete = drawAvatar(dress({6, 2, 64}));
    EXPECT_EQ(drawAvatar(dress({64})), complete);        // face and hair
    EXPECT_EQ(drawAvatar(dress({64, 2, 6})), complete);  // layers, not the order of the items, decide
    EXPECT_NE(drawAvatar(dress({6, 2})), complete);      // in underwear
    EXPECT_NE(drawAvatar(dress({64}, 1)), complete);
    // Face and hair are added only to an avatar that wears something; without items nothing is
    // drawn at all.
    EXPECT_TRUE(drawAvatar(dress({})).shows(Canvas::kBlack, {0, 0, 512, 512}));
}

TEST_F(AvatarManagerTest, KeepsThePictureOfAnAvatarUntilItsClothesChange) {
    const std::string path = FileUtils::getLibraryPath() + "data/avatars/player.png";
    const Picture drawn = draw(manager.createTeammateAvatar(&player(), false));
    // The picture is returned before its file is written, and the next lines need the file.
    finishFiles();
    ASSERT_TRUE(manager.hasTeammateAvatar(&player(), false));
    const std::string file = FileUtils::readFile(path);
    const Picture read = draw(manager.createTeammateAvatar(&player(), false));  // from the file
    // Compares single points, so the picture from the file needn't match the drawn one in every
    // pixel.
    for (const CCPoint& point : {CCPoint(256, 300), CCPoint(256, 60), CCPoint(20, 480)}) {
        const auto x = static_cast<int>(point.x), y = static_cast<int>(point.y);
        EXPECT_TRUE(read.shows(drawn.at(x, y), {point.x, point.y, 1, 1})) << x << " " << y;
    }

    // The file still shows the old clothes here, so its existence alone mustn't count as having
    // the picture.
    player().getAvatarData()->equip(115);
    EXPECT_FALSE(manager.hasTeammateAvatar(&player(), false));
    EXPECT_NE(draw(manager.createTeammateAvatar(&player(), false)), drawn);
    finishFiles();
    EXPECT_NE(FileUtils::readFile(path), file);
}

TEST_F(AvatarManagerTest, DrawsAnAvatarAgainOnceItsMissingArtHasCome) {
    const std::string items =
        R"({"item_6":{"item_type":"face","item_symbol":"face_woman_1"},"item_2":{"item_type":"hair","item_symbol":"hair_woman_long_brown"},
        "item_900":{"item_type":"face","item_symbol":"FACE"},"item_901":{"item_type":"hat","item_symbol":"HAT"}})";
    // Fills in the two placeholders in capitals. The search minds the case, so "face" and "hat" in
    // the item types stay as they are.
    const auto withArt = [items](const char* face, const char* hat) {
        std::string text = items;
        text.replace(text.find("FACE"), 4, face);
        return text.replace(text.find("HAT"), 3, hat);
    };
    // First the hat has no art, then the face. Either way the incomplete picture is kept, so it
    // isn't drawn again and again, but it stops counting as soon as the items name art that
    // exists.
    for (const auto& [face, hat] : {std::pair("face_woman_5", "nowhere"), std::pair("nowhere", "hat_top")}) {
        useItems(withArt(face, hat));
        *player().getAvatarData() = dress({900, 901});
        manager.createTeammateAvatar(&player(), false);
        finishFiles();
        EXPECT_TRUE(manager.hasTeammateAvatar(&player(), false));
        useItems(withArt("face_woman_5", "hat_top"));
        EXPECT_FALSE(manager.hasTeammateAvatar(&player(), false));
    }
}

TEST_F(AvatarManagerTest, DrawsKeptPicturesAgainWhenTheArtHasChanged) {
    manager.createTeammateAvatar(&player(), false);
    manager.getShopItemPicture(89, false);
    finishFiles();
    ASSERT_TRUE(manager.hasTeammateAvatar(&player(), false) && manager.isShopItemPictureCached(89));

    const std::string shipped = FileUtils::getBundlePath() + "data/content/avatar/", changed = FileUtils::getContentUpdatePath() + "avatar/";
    // The hair sheet gets the contents of the faces sheet: the same name with other bytes, which
    // is what has to be noticed once the sheets are loaded again.
    write(changed + "avatar_hair_0.pvr.ccz", FileUtils::readFile(shipped + "avatar_faces_0.pvr.ccz"));
    manager.loadItemPlists();
    EXPECT_FALSE(manager.hasTeammateAvatar(&player(), false));
    EXPECT_FALSE(manager.isShopItemPictureCached(89));
}

TEST_F(AvatarManagerTest, ForgetsTheOldestPictureWhenThereAreTooMany) {
    std::string order, entries;
    // Builds an index with 500 avatars, "0" the oldest and "499" the newest. Only the first two
    // get files, as the test looks at no others.
    for (int i = 0; i < 500; ++i) {
        const std::string comma = i ? "," : "", id = "\"" + std::to_string(i) + "\"";
        order += comma + id;
        entries += comma + id + R"(:{"e":[6]})";
    }
    const std::string folder = FileUtils::getLibraryPath() + "data/avatars/";
    write(folder + "0.png", "old");
    write(folder + "1.png", "old");
    write(folder + "avatars_cache.json", R"({"order":[)" + order + R"(],"teammates":{)" + entries + "}}");
    manager.loadCaches();
    // The 501st avatar pushes out "0" with its file and its entry, and nothing more. Its id would
    // lead out of the folder, so the two dots and the slash become underscores in the file name.
    User stranger;
    stranger.setId("../a");
    manager.createTeammateAvatar(&stranger, true);
    finishFiles();
    EXPECT_FALSE(FileUtils::fileExists(folder + "0.png"));
    EXPECT_TRUE(FileUtils::fileExists(folder + "1.png"));
    EXPECT_TRUE(FileUtils::fileExists(folder + "___a.png"));
    // Searched with its quotes, or the 0 in "10" would be found too.
    EXPECT_EQ(readCache().find("\"0\""), std::string::npos);
}

TEST_F(AvatarManagerTest, DrawsAShopPictureAgainWhenItsSheetChanges) {
    const std::string cache = FileUtils::getLibraryPath() + "data/avatars/shop/items_cache.json";
    ASSERT_TRUE(manager.getShopItemPicture(89, true));
    finishFiles();
    EXPECT_TRUE(manager.isShopItemPictureCached(89));
    // The index now holds another value for this picture than the one stored when it was drawn.
    // The PNG itself is untouched.
    write(cache, R"({"item_89.png":"another"})");
    manager.loadCaches();
    EXPECT_FALSE(manager.isShopItemPictureCached(89));
    // An unknown item gives null, not an empty picture.
    EXPECT_FALSE(manager.getShopItemPicture(12345, true));
}

TEST_F(AvatarManagerTest, SortsTheShop) {
    useItems(R"({"item_1":{"item_hot_order":3},"item_2":{"item_price":20},"item_3":{"item_price":10,"item_unlock_level":2},
        "item_4":{"item_price":10},"item_5":{"item_price":10},"item_6":{"item_price":90}})");
    player().addNewItem(6);
    std::vector<RefPtr<AvatarItem>> items;
    // Sorting comes after refreshIsNew(), since the new item 6 has to lead in spite of its price.
    for (const int id : manager.getItemIds()) items.emplace_back(manager.getItem(id))->refreshIsNew();
    std::sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return AvatarItem::compare(a, b); });
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(item->getId());
    // Then the cheaper items come first. Of the three at 10, the one with an unlock level is last,
    // and 4 stands before 5 by the comparison itself, as std::sort promises no order among equals.
    // Item 1, with its hot order, ends the list.
    EXPECT_EQ(ids, (std::vector<int>{6, 4, 5, 3, 2, 1}));
}

TEST_F(AvatarManagerTest, TellsWhatTheLastRingHasOpened) {
    useItems(
        R"({"item_1":{"item_unlock_ring":{"silver":1}},"item_2":{"item_unlock_ring":{"silver":1,"gold":1}},"item_3":{"item_unlock_ring":{"bronze":1}},
        "item_4":{}})");
    // The player has one ring, of kind 5, which is silver. It opens item 1; item 2 asks for gold
    // as well and stays closed, and item 3 asks for bronze, so this ring doesn't open it.
    player().setGameState(parse(R"({"elite_medals":{"1":5}})"));
    CCArray* opened = manager.getItemsUnlockedByRing(5);
    ASSERT_EQ(opened->count(), 1);
    EXPECT_EQ(utils::getStringAtIndex(opened, 0), "item_1");
    // Of several rings the highest is reported: gold, kind 6, once. Without a requirement both
    // numbers are -1.
    EXPECT_EQ(manager.getItem(2)->getRingRequirement(), std::pair(6, 1));
    EXPECT_EQ(manager.getItem(4)->getRingRequirement(), std::pair(-1, -1));
}
