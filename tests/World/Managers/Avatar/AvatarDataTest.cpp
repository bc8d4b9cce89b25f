/*
 * Checks how AvatarData moves items between what is worn and the wardrobe, and that the wardrobe
 * survives being saved and read.
 */
#include "Managers/Avatar/AvatarData.h"

#include "Managers/Avatar/AvatarManager.h"
#include "World/GameTest.h"

using namespace vorlane;

using AvatarDataTest = GameTest;

TEST_F(AvatarDataTest, TakesOffWhatCantBeWornTogether) {
    write(folders.library + "data/content/avatar/shop_items.json", R"({"item_20":{"item_type":"hat"},"item_21":{"item_type":"hat"},
        "item_22":{"item_type":"glasses"},"item_23":{"item_type":"mask"}})");
    AvatarManager::getInstance()->loadShopItems();
    AvatarData avatar;
    // A new avatar wears 6, 2 and 64. Hat 21 sends hat 20 to the wardrobe but leaves the glasses;
    // mask 23 sends the glasses after it and leaves the hat. Equipping 20 again takes it out of
    // the wardrobe, and 21 goes in at the end.
    const struct {
        int item;
        std::vector<int> worn, wardrobe;
    } steps[] = {{20, {6, 2, 64, 20}, {}},
                 {22, {6, 2, 64, 20, 22}, {}},
                 {21, {6, 2, 64, 22, 21}, {20}},
                 {23, {6, 2, 64, 21, 23}, {20, 22}},
                 {20, {6, 2, 64, 23, 20}, {22, 21}}};
    for (const auto& step : steps) {
        avatar.equip(step.item);
        EXPECT_EQ(avatar.getEquipped(), step.worn);
        EXPECT_EQ(avatar.getOwned(), step.wardrobe);
    }
    AvatarData read;
    read.initWithDictionary(avatar.toDictionary());
    EXPECT_EQ(read.getOwned(), avatar.getOwned());
}
