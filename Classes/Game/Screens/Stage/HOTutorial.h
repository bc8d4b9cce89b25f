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

// Shows a new player, in the first two scenes, how things are found: by their names, with hints, and with a closer look. Whatever the
// list asks for counts all the time; somebody speaks when the player has found nothing for a moment, of what he hasn't done yet.
class HOTutorial : public CCObject {
public:
    static HOTutorial* create(HOScreen* screen);  // null where nothing is explained
    ~HOTutorial() override;
    static std::vector<std::string> getGoals(StageNode* stage);  // what these scenes ask for, in this order; empty for others

    bool isFirstScene() const { return _isFirstScene; }
    void start();
    void update(float dt) override;
    HOItem* getHintTarget() const;  // the one that the next hint is to show; null: any
    void onFound();
    void onHintGiven();

private:
    enum class Step { FindByName, UseHint, ZoomIn, FindSmall, ZoomOut, FindRest };

    HOTutorial(HOScreen* screen, bool isFirstScene);
    bool _isOpen(Step step) const;
    void _goOn();
    void _enter(Step step);
    void _guide();
    void _onContinue();
    void _explain(const char* text);
    void _pointOut(const HOItem* item, float zoom);
    void _pointAtHints();
    void _showFingers(const char* film);
    void _allowZoom(bool on);
    void _remindOfHints();
    void _clearMarks();

    HOScreen* const _screen;
    const bool _isFirstScene;
    Step _step = Step::FindByName;
    bool _isAnswered = false;  // something was found since the step began
    float _idleTime = 0;       // since the last find; below 0 once the player was reminded of the hints
    CCNode *_fingers = nullptr, *_mark = nullptr;
};

}  // namespace vorlane
