#pragma once

#include "Game/CasePopupsTest.h"
#include "Screens/Minigames/MinigameScreen.h"
#include "support/installDownload.h"

// Plays the game of a clue with fingers on the window. Points are those of the window.
class ClueGameTest : public CasePopupsTest {
protected:
    using Phase = cocos2d::CCTouchDispatcher::Phase;

    ClueGameTest() { installDownload("city_1/case_3/"); }  // its pictures

    // The record is that of the clue, without its braces.
    void start(const std::string& record, int caseId = 3, int id = 303) {
        const std::string name = std::to_string(id);
        openCase(caseId, R"({"start": 1, "nodes": {"1": {"type": "chapter", "weight_sum": 1}, ")" + name + R"(": {"type": "clue", )" + record +
                             R"(}}, "graph": {")" + name + R"(": {"triggered_by": [1]}}})");
        if (screen) screen->removeFromParent();
        clue = &node<vorlane::ClueNode>(id);
        screen = add(vorlane::MinigameScreen::create(clue));
        screen->scheduleUpdate();  // the game scene's part
        screen->preloadSounds();
        screen->onScreenReady();
        run(10);
    }

    static void touch(Phase phase, const cocos2d::CCPoint& point, int finger = 1) {
        cocos2d::CCDirector* director = cocos2d::CCDirector::sharedDirector();
        director->getTouchDispatcher()->handleFingers(phase, {{finger, director->convertToUI(point)}});
    }
    static void drag(const cocos2d::CCPoint& from, const cocos2d::CCPoint& to) {
        touch(Phase::Began, from);
        touch(Phase::Moved, to);
        touch(Phase::Ended, to);
    }
    static void tap(const cocos2d::CCPoint& point) {
        touch(Phase::Began, point);
        touch(Phase::Ended, point);
    }

    // Everything of a class below a node, in the order of drawing.
    template <class Kind>
    static std::vector<Kind*> findAll(cocos2d::CCNode* below) {
        std::vector<Kind*> found;
        for (cocos2d::CCNode* child : below->getChildren()->as<cocos2d::CCNode>()) {
            if (auto* one = dynamic_cast<Kind*>(child)) found.push_back(one);
            const std::vector<Kind*> deeper = findAll<Kind>(child);
            found.insert(found.end(), deeper.begin(), deeper.end());
        }
        return found;
    }
    bool isWon() {
        run(6);
        return popups->getTopPopup() != nullptr;
    }

    vorlane::MinigameScreen* screen = nullptr;
    vorlane::ClueNode* clue = nullptr;
};
