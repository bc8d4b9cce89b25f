/*
 * Tests the pins of the map, the points read from a city's map file and the dots along a path. A
 * pin spreads its parts over several layers, so the tests look into these layers for what is
 * shown. The fixture sets up city 1 with four cases, a list of installed ones and a player's
 * progress; together they decide the state of each pin.
 */
#include "Case/CurrentCity.h"
#include "Screens/Map/MapDock.h"
#include "Screens/Map/MapPath.h"
#include "Screens/Map/MapPinCase.h"
#include "Screens/Map/MapPoints.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/LoadedSheet.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class MapPinsTest : public WidgetTest {
protected:
    MapPinsTest() {
        download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {
            "1": {"case_number": 1, "total_stars": 10, "status": "available"}, "2": {"case_number": 2, "total_stars": 10, "status": "available"},
            "3": {"case_number": 3, "total_stars": 10, "status": "coming_soon"}, "4": {"case_number": 4, "total_stars": 10, "status": "available"}}}}})");
        CurrentCity::getInstance()->loadCity(1);
        FlashVars::loadDownloadCache();
        // Case 2 is missing here, and case 4 is missing from the player's cases below. So 2 is
        // reached but not downloaded, and 4 is downloaded but still locked.
        FlashVars::getDownloadCache()->setObject(parse(R"({"1": 1, "3": 1, "4": 1})"), "installed_cases");
        player().getGameState()->setObject(parse(R"({"1": [{"id": 1}, {"id": 1011, "current_star": 3}], "2": [{"id": 1}], "3": [{"id": 1}]})"),
                                           "cases");
        // Loaded before a test makes its first pin and unloaded in the destructor, so that the two
        // stay paired.
        utils::loadSpriteSheet(kSheet);
        // Walks over the addresses of the members, so that each new node is stored in the struct
        // itself and not in a copy.
        for (CCNode** layer : {&layers.progress, &layers.pins, &layers.counts, &layers.numbers, &layers.badges, &layers.overlay}) {
            *layer = add(CCNode::create());
        }
    }
    ~MapPinsTest() override { utils::unloadSpriteSheet(kSheet); }

    static constexpr const char* kSheet = "data/app/ui/map/map_ui_batch.plist";
    MapPinLayers layers{};
};

}  // namespace

TEST_F(MapPinsTest, TellsWhichCasesCanBePlayed) {
    // The stars come from total_stars and current_star: case 1 has 10 and 3 and shows "/10 3 ",
    // while case 2 has no current_star and shows 0. Cases that are locked or not available show
    // none.
    const struct {
        int caseId;
        bool locked;
        MapPinCase::State state;
        const char *number, *stars;
    } cases[] = {
        {1, false, MapPinCase::Ready, "1 ", "/10 3 "},
        {1, true, MapPinCase::Locked, "1 ", ""},  // its coming is still to be played
        {2, false, MapPinCase::NotDownloaded, "2 ", "/10 0 "},
        {3, false, MapPinCase::NotAvailable, "3 ", ""},  // reached before it is out
        {4, false, MapPinCase::Locked, "4 ", ""},
        {5, false, MapPinCase::Locked, "", ""},  // has a place, but is in no city file
    };
    for (const auto& c : cases) {
        // The pin of the round before has left its number and stars here, and getTexts() would
        // read them as well.
        layers.numbers->removeAllChildren();
        layers.counts->removeAllChildren();
        const MapPinCase* pin = add(MapPinCase::create(nullptr, layers, {100, 100}, c.caseId, c.locked));
        EXPECT_EQ(pin->getState(), c.state) << c.caseId;
        EXPECT_EQ(getTexts(layers.numbers), c.number) << c.caseId;
        EXPECT_EQ(getTexts(layers.counts), c.stars) << c.caseId;
    }
}

TEST_F(MapPinsTest, NothingLooksOutFromBehindAButton) {
    const LoadedSheet sheet("data/app/ui/map/map_ui.plist");
    const MapDock* dock = add(MapDock::create(nullptr));
    CCPoint button;
    // Each button found replaces the one before, so the last one among the dock's own children is
    // used.
    for (CCNode* child : dock->getChildren()->as<CCNode>()) {
        if (dynamic_cast<ControlButton*>(child)) button = child->getPosition();
    }
    const auto isSeen = [](CCNode* layer) {
        for (const CCNode* child : layer->getChildren()->as<CCNode>()) {
            if (child->isVisible()) return true;
        }
        return false;
    };
    // The places are measured from the button. The middle one is far enough to the right for the
    // pin but not for its stars.
    const struct {
        CCPoint place;
        bool pin, stars;
    } cases[] = {
        {{0, -50}, false, false},
        {{118, -30}, true, false},  // the stars hang at its left
        {{400, -50}, true, true},
    };
    for (const auto& c : cases) {
        for (CCNode* layer : {layers.progress, layers.pins, layers.counts}) layer->removeAllChildren();
        MapPinCase* pin = add(MapPinCase::create(nullptr, layers, button + c.place, 1, false));
        pin->onZoomChanged(2, 0);
        pin->hideBehind(*dock);
        pin->refresh(true);
        pin->refresh(false);  // its new pieces hide, too
        // What a failed download brings up must not look out either, hence the check only after
        // it.
        pin->showDownloadFailed();
        EXPECT_EQ(isSeen(layers.pins), c.pin) << c.place.x;
        EXPECT_EQ(isSeen(layers.progress), c.pin) << c.place.x;
        EXPECT_EQ(isSeen(layers.counts), c.stars) << c.place.x;
    }
}

TEST_F(MapPinsTest, FindsPlacesThatAreDrawnOnTheMap) {
    const std::string folder = FileUtils::getContentUpdatePath() + "city_3/common/";
    ASSERT_TRUE(FileUtils::createDirectory(folder, true));
    write(folder + "city_map.json", R"({"case_pin_coord_list": {"1": [0, 0], "2": [100], "AirportStart": [1000, 500], "AirportEnd": [0, 1000]},
        "path_intermediate_points": {"1": [[1000, 0]]}})");
    MapPoints points;
    points.load(3, 1380);
    // The y of the file counts downwards from the top, and both values are scaled by 1.498. So x
    // 1000 becomes 64 + 1498 = 1562, and y 500 becomes 1380 - 749 + 96 = 727.
    EXPECT_EQ(points.getCase(1), CCPoint(64, 1380 + 96));
    // A single coordinate makes no point, and a district that the file does not name has none.
    EXPECT_FALSE(points.getCase(2));
    EXPECT_FALSE(points.getDistrictName(1));
    EXPECT_EQ(points.getStartAirport(), CCPoint(1562, 1380 - 749 + 96));
    const std::vector<std::vector<CCPoint>> ways = points.getWays();
    ASSERT_EQ(ways.size(), 2u);  // to case 1 past a point between, and on to the other airport
    EXPECT_EQ(ways[0], (std::vector<CCPoint>{{1562, 1380 - 749 + 96}, {1562, 1380 + 96}, {64, 1380 + 96}}));
    EXPECT_EQ(ways[1].front(), ways[0].back());
    // This test writes no map file for city 4, and the points of city 3 must be gone after loading
    // it.
    points.load(4, 1380);
    EXPECT_FALSE(points.getCase(1));
}

TEST(MapPathDotsTest, SpreadsDotsEvenlyBetweenTheEnds) {
    const struct {
        MapPathDots::Way way;
        size_t count;
        CCPoint first;
    } cases[] = {
        {{{0, 0}, {20, 0}}, 0, {}},                                                    // shorter than a step
        {{{0, 0}, {100, 0}}, 3, {25, 0}}, {{{0, 0}, {112.5f, 0}}, 3, {28.125f, 0}},    // half a step more gives no further dot
        {{{0, 0}, {115, 0}}, 4, {23, 0}}, {{{0, 0}, {10, 0}, {10, 90}}, 3, {10, 15}},  // around a corner
    };
    for (const auto& c : cases) {
        const MapPathDots::Way dots = MapPathDots::placeDots(c.way, 25);
        ASSERT_EQ(dots.size(), c.count);
        // Without dots there is no first one to measure, and the distance counts as 0.
        const float miss = dots.empty() ? 0 : dots[0].getDistance(c.first);
        EXPECT_LT(miss, 0.01f);
    }
}
