#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class HOItem;
class HOScreen;
class StageNode;

// Shows a new player, in the first two scenes, how things are found: by their names, with hints, and with a closer look.
class HOTutorial : public CCObject {
public:
    static HOTutorial* create(HOScreen* screen);  // null where nothing is explained
    ~HOTutorial() override;
    static std::vector<std::string> getGoals(StageNode* stage);  // what these scenes ask for, in this order; empty for others

    void start();
    void update(float dt) override;
    bool mayFind(const HOItem* item) const;  // one thing after the other
    void onFound(HOItem* item);
    void onHintGiven();

private:
    enum class Step { FindByName, UseHint, ZoomIn, FindSmall, ZoomOut, FindRest };

    HOTutorial(HOScreen* screen, bool isFirstScene);
    void _enter(Step step);
    void _enterSoon(Step step);  // when what was found has flown away
    void _explain(const char* text, const CCPoint& subject);
    void _pointOut(const HOItem* item, float zoom);
    void _pointAtHints();
    void _showFingers(const char* film);
    void _allowZoom(bool on);
    void _letPlay();
    void _clear();

    HOScreen* const _screen;
    const bool _isFirstScene;
    Step _step = Step::FindRest;
    float _idleTime = 0;  // since the last find; below 0 once the player was reminded of the hints
    CCNode *_fingers = nullptr, *_mark = nullptr;
};

}  // namespace vorlane
