/*
 * Travels between cities through the real game object, map screen and popups, and checks which
 * city is loaded in the end and which screens were seen. The fixture installs a second city and
 * puts the map of city 1 on screen; travel then opens the travel popup, presses its button if
 * there is one and watches the screens change. Game, popups and current city are shared instances,
 * so the destructor puts them back for later tests.
 */
#include "App/VorlaneGame.h"
#include "Popup/PopupManager.h"
#include "Screens/Map/MapScreen.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class TravelTest : public WidgetTest {
protected:
    TravelTest() {
        popups->setRoot(add(SimpleLayer::create("popups", true)));
        download("city_2.json", R"({"districts": {"1": {"district_id": 1, "cases": {"201": {"case_number": 1, "status": "available"}}}}})");
        write(FileUtils::getContentUpdatePath() + "city_2/common/city_map.json", R"({"case_pin_coord_list": {"1": [0, 0]}})");
        setParameters(R"({"last_city_available": 2})");
        FlashVars::loadDownloadCache();
        // City 2 has to count as installed.
        FlashVars::getDownloadCache()->setObject(parse(R"({"2": 1})"), "installed_cities");
        CurrentCity::getInstance()->loadCity(1);
        game->onEnter();
        game->switchLayer(MapScreen::create(), true, false);
    }
    ~TravelTest() override {
        game->removeTransitionScreen();
        // An empty layer takes the place of the last screen before the game is left.
        game->switchLayer(SimpleLayer::create("", false), true, false);
        game->onExit();
        popups->closeAll();
        CurrentCity::getInstance()->loadCity(1);
    }

    // Searches the visible part of the tree depth first and presses the first button that carries
    // the travel text. A hidden node hides its whole branch, so a button the player could not see
    // is not pressed. Returns whether one was pressed.
    static bool pressTravel(CCNode* node) {
        if (!node->isVisible()) return false;
        auto* button = dynamic_cast<ControlButton*>(node);
        if (button && getTexts(button).find(TextManager::getText("BtnTravel")) != std::string::npos) {
            button->sendActionsForControlEvents(CCControlEventTouchUpInside);
            return true;
        }
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            if (pressTravel(child)) return true;
        }
        return false;
    }

    // The city that is loaded in the end, and the screens that were shown on the way.
    std::string travel(int city) {
        // The cast holds only while a map is on screen, so each journey has to end on one before
        // the next begins.
        static_cast<MapScreen*>(game->getCurrentScreen())->openTravel(city);
        run(2);
        if (Popup* popup = popups->getTopPopup()) pressTravel(popup);
        std::string screens, last;
        // Looks ten times a second for ten seconds and notes a name only when it changes. A
        // journey to city 2 gives "2 MapScreen ChangeCityAnimScreen MapScreen".
        for (int i = 0; i < 100; ++i) {
            const std::string screen = game->getCurrentScreen()->getName();
            if (screen != last) screens += " " + screen;
            last = screen;
            run(0.1f);
        }
        return std::to_string(CurrentCity::getInstance()->getCityId()) + screens;
    }

    VorlaneGame* game = VorlaneGame::getInstance();  // takes the popups when it is made
    PopupManager* popups = PopupManager::getInstance();
};

}  // namespace

TEST_F(TravelTest, AnInstalledCityIsReachedOnceThePlayerHasComeSoFar) {
    // The player has not reached case 201, the first of city 2, so he stays in city 1 on the same
    // map.
    EXPECT_EQ(travel(2), "1 MapScreen");
    popups->closeAll();
    player().setCurrentCase(201);
    EXPECT_EQ(travel(2), "2 MapScreen ChangeCityAnimScreen MapScreen");
    EXPECT_EQ(travel(1), "1 MapScreen ChangeCityAnimScreen MapScreen");
}

// Each has its own way of travelling, driving and uncovering a district. None of them may keep the player waiting for pictures that it lacks.
TEST_F(TravelTest, EveryLaterCityShowsItsNewCaseAlsoWithoutArt) {
    for (int city = 3; city <= 8; ++city) {
        // City 3 gets the cases 301 in district 1 and 302 in district 2, of which 302 is
        // available.
        const std::string id = std::to_string(city), folder = "city_" + id + "/common/";
        download(folder + "city_" + id + ".json", R"({"districts": {"1": {"district_id": 1, "cases": {")" + id + R"(01": {"case_number": 1}}},
            "2": {"district_id": 2, "cases": {")" + id +
                                                      R"(02": {"case_number": 2, "status": "available"}}}}})");
        write(FileUtils::getContentUpdatePath() + folder + "city_map.json",
              R"({"case_pin_coord_list": {"1": [100, 100], "2": [500, 100], "AirportStart": [50, 50], "AirportEnd": [900, 100]}})");
        game->goToChangeCityAnim(city);
        run(10);
        ASSERT_EQ(CurrentCity::getInstance()->getCityId(), city);
        player().setCurrentCase(city * 100 + 2);
        // The map is opened for the second case while the first is still selected, so the way
        // leads into a new district.
        player().selectedCase = city * 100 + 1;
        game->switchLayer(MapScreen::create(city * 100 + 2), true, false);
        run(8);
        // Without a popup the next lines would use a null pointer, so the test stops here.
        ASSERT_TRUE(popups->getTopPopup()) << city;
        EXPECT_EQ(popups->getTopPopup()->getName(), "NewDistrictPopup") << city;
        popups->getTopPopup()->close();
        run(20);
        EXPECT_EQ(player().selectedCase, -1) << city;  // the map is the player's again
    }
}
