/*
 * Checks that the desk covers its whole width without gaps or distorted ends, and that the first
 * city's picture serves when another city's is unreadable.
 */
#include "Screens/Case/Desk.h"

#include "Case/CurrentCity.h"
#include "Widget/parts.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class DeskTest : public WidgetTest {};

TEST_F(DeskTest, FillsItsWidthAndKeepsTheShapeOfWhatLiesAtItsEnds) {
    for (const float width : {1800.f, 2048.f, 2732.f, 3600.f}) {
        const CCAutoreleasePool frame;
        const Desk* desk = Desk::create(width);
        // The desk is centred on 0, so at 1800 it goes from -900 to 900. Each part must begin
        // where the one before it ended, or earlier.
        float reached = -width / 2;
        for (CCSprite* part : desk->getChildren()->as<CCSprite>()) {
            EXPECT_LE(part->boundingBox().getMinX(), reached + 0.5f) << width;
            reached = part->boundingBox().getMaxX();
            // Only the middle part, cut from the texture at 480, may be stretched in one
            // direction.
            const bool isMiddle = part->getTextureRect().getMinX() == 480;
            EXPECT_TRUE(isMiddle || part->getScaleX() == part->getScaleY()) << width;
        }
        EXPECT_NEAR(reached, width / 2, 0.5f) << width;
    }
}

TEST_F(DeskTest, IsThatOfTheFirstCityWhereAnotherCitysCannotBeRead) {
    const CCSize known = createCityPicture("desk")->getContentSize();
    download("city_2.json", R"({"districts": {"1": {"district_id": 1}}})");
    CurrentCity::getInstance()->loadCity(2);
    write(FileUtils::getContentUpdatePath() + "city_2/common/desk.webp", "no picture");
    EXPECT_EQ(createCityPicture("desk")->getContentSize().width, known.width);
    // The city is shared state, so the first one is loaded again for later tests.
    CurrentCity::getInstance()->loadCity(1);
}

}  // namespace
