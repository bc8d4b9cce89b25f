#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreenSuspects;
class ControlButton;
class SuspectNode;
class SuspectPortrait;

// One suspect on the wall, with what can be done with him now. Its position is the top of the head.
class SuspectBox : public CCNode {
public:
    enum Action { kNone = -1, kTalk = 0, kRepeat = 1, kArrest = 2 };

    static SuspectBox* create(SuspectNode* suspect, CaseScreenSuspects* tab, int index);

    SuspectNode* getNode() const { return _suspect; }
    int getIndex() const { return _index; }
    Action getAction() const { return _action; }
    int getStarCost() const;
    float getPortraitWidth() const;
    float getPortraitScale() const;
    CCPoint getPortraitWorldPosition() const;
    bool isArrested() const;  // rightly or not

    // A new one each time, for the wall and for the large suspect; null when there is nothing to do. It asks the tab.
    ControlButton* createActionButton();
    void endAction();  // the suspect was arrested

    void fade(bool show, bool immediate);

private:
    SuspectBox(SuspectNode* suspect, CaseScreenSuspects* tab, int index);
    Action _findAction() const;
    void _onAction(CCObject* sender, unsigned event);

    SuspectNode* _suspect;
    CaseScreenSuspects* _tab;
    int _index;
    Action _action;
    SuspectPortrait* _portrait;  // a child
};

}  // namespace vorlane
