/*
 * Checks for the cities 1 to 8 that unlocking a district reports its end to the delegate exactly
 * once, with pictures of the districts or without. Each city gets a small file of its own, is
 * loaded, and then has its covers built twice.
 */
#include "Screens/Map/MapDistrictCover.h"

#include "Case/CurrentCity.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

struct Listener : MapDistrictCoverDelegate {
    void onCoverUnlocked() override { ++count; }
    int count = 0;
};

}  // namespace

// The map waits for it.
TEST_F(WidgetTest, EveryCityTellsThatADistrictIsUncoveredAlsoWithoutArt) {
    const std::string picture = FileUtils::readFile(os::getResourcePath() + "data/app/ui/map/map_case_preview_default.webp");
    ASSERT_FALSE(picture.empty());
    for (int city = 1; city <= 8; ++city) {
        const std::string number = std::to_string(city), folder = "city_" + number + "/common/";
        download((city <= 2 ? "city_" : folder + "city_") + number + ".json",
                 R"({"districts": {"1": {"district_id": 1}, "2": {"district_id": 2}, "3": {"district_id": 3}}})");
        CurrentCity::getInstance()->loadCity(city);
        // Without pictures comes first, because those written in the second pass stay on the disk.
        for (const bool hasPictures : {false, true}) {
            for (const char* district : {"2", "3"}) {
                if (hasPictures) write(FileUtils::getContentUpdatePath() + folder + "ui/map_" + number + "_district_" + district + ".webp", picture);
            }
            auto* covers = add(MapDistrictCover::create(city, 1, {2000, 1400}));
            // From city 3 on the number is fixed: one cover each for the districts 2 and 3, or
            // none without pictures.
            if (city > 2) {
                EXPECT_EQ(covers->getChildrenCount(), hasPictures ? 2 : 0) << city;
            }
            Listener listener;
            covers->playUnlock(&listener);
            run(6);
            EXPECT_EQ(listener.count, 1) << city << (hasPictures ? " with pictures" : " without");
            covers->removeFromParent();
        }
    }
    // CurrentCity is shared by the whole program, so city 8 would otherwise stay loaded for the
    // tests that follow.
    CurrentCity::getInstance()->loadCity(1);
}
