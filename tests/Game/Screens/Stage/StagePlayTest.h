/*
 * Base for tests that open a playable screen on a small made-up scene and touch it as a player
 * would. The constructor lays down rules, a city with one case and the files of the scene, so that
 * open can build a stage node, create a screen from it and let its intro run. A test then looks up
 * nodes with findBelow, turns them into world points with placeOf and sends these through tap or
 * pinch.
 */
#pragma once

#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Social/Teammate.h"
#include "World/WidgetTest.h"
#include "support/OverlayTap.h"

// Plays scenes with real touches. In the scene "room" things have places, but no pictures.
class StagePlayTest : public WidgetTest {
protected:
    StagePlayTest() {
        setRules(R"({"presets": {"1": [50000, 100000, 150000, 200000, 250000]}, "ho_medium_time_per_goal": 10,
            "items_repartition": [[2, 2, 2]],
            "pets": {"7": {"reward": [{"type": "coins", "quantity": 5}, {"type": "score", "quantity": 7000}]}},
            "goals_per_mode": {"hidden_object": [6], "differences": [[3, 5]], "puzzle": [[4, 3, 2]], "time_attack": [20]},
            "skill_score_per_mode": {"hidden_object": [15000, 20000, 25000, 30000, 35000, 40000], "puzzle": [1, 2, 3, 4, 5, 6],
                "differences": [1, 2, 3, 4, 5, 6]}})");
        player().setTutorialMode(0);
        download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {"1": {"case_number": 1}}}}})");
        vorlane::CurrentCity::getInstance()->loadCity(1);
        // The folder comes from the loaded city, so loadCity has to run first, and the city file
        // has to be in place before that.
        const std::string folder = vorlane::CurrentCity::getInstance()->getCaseFolder() + "/",
                          room = vorlane::FileUtils::getContentUpdatePath() + folder + "room";
        write(room + ".webp", vorlane::FileUtils::readFile(vorlane::FileUtils::getBundlePath() + "data/content/" + folder + "c1_street.webp"));
        write(room + ".plist",
              "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>room.webp</string></dict>"
              "<key>frames</key><dict></dict></dict></plist>");
        write(room + ".json",
              R"([["header"], ["lamp", "600,200", "", 1], ["clock", "500,200", "", 1], ["key", "700,200", "", "2"],
                  ["coin", "600,500", "", 2, -1], ["ring", "500,500", "", 3, -1], ["pin", "700,500", "", 3], ["table", "20,600"],
                  ["letter", "600,600", "", 1, 301]])");
    }

    template <class Screen>
    Screen* open(float introTime, const std::string& scene = "room", const std::string& mode = "normal") {
        // With the defaults this gives {"type": "stage", "app_resource": "room", "mode":
        // "normal"}.
        const std::string record = R"({"type": "stage", "app_resource": ")" + scene + R"(", "mode": ")" + mode + "\"}";
        // The member takes over the one reference that new gives, and a second call of open lets
        // go of the node of the first.
        stage = cocos2d::RefPtr<vorlane::StageNode>::adopt(new vorlane::StageNode(1, 1011, parse(record)));
        Screen* screen = add(Screen::create(stage, vorlane::Teammate::create(parse(R"({"id": "7", "hints": 3})"))));
        screen->scheduleUpdate();  // the game scene's part
        screen->preloadSounds();
        screen->onScreenReady();
        run(introTime);
        return screen;
    }

    // It will find points.
    static void takePetAlong() {
        vorlane::PetManager::getInstance()->loadPets();
        player().adoptPet(7);
        player().equipPet(7);
    }

    static void tap(const cocos2d::CCPoint& point) {
        overlay::tap(point);
        run(0.1f);
    }
    // Two fingers that hardly move.
    static void pinch(const cocos2d::CCPoint& first, const cocos2d::CCPoint& second) {
        using Phase = cocos2d::CCTouchDispatcher::Phase;
        cocos2d::CCDirector* director = cocos2d::CCDirector::sharedDirector();
        // The dispatcher is fed UI coordinates, while callers pass world points such as those from
        // placeOf.
        const cocos2d::CCPoint places[] = {director->convertToUI(first), director->convertToUI(second)};
        // Both fingers are down before either is lifted: 0 and 1 begin, then 0 and 1 end at the
        // same places.
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            for (int finger = 0; finger < 2; ++finger) director->getTouchDispatcher()->handleFingers(phase, {{finger, places[finger]}});
        }
    }
    // The node needs a parent, since its position is measured in the parent's space.
    static cocos2d::CCPoint placeOf(const cocos2d::CCNode* node) { return node->getParent()->convertToWorldSpace(node->getPosition()); }

    // Searches depth first, starting with the node itself, and returns the first match in child
    // order, or null if there is none.
    template <class T>
    static T* findBelow(cocos2d::CCNode* node) {
        if (auto* found = dynamic_cast<T*>(node)) return found;
        for (cocos2d::CCNode* child : node->getChildren()->as<cocos2d::CCNode>()) {
            if (T* found = findBelow<T>(child)) return found;
        }
        return nullptr;
    }

    cocos2d::RefPtr<vorlane::StageNode> stage;
};
