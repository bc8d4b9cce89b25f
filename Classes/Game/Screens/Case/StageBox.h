#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreenLocations;
class StageNode;

// One scene of the case: its picture, its stars and the player's rank, and a lock or, once it is selected, the way into it.
class StageBox : public CCNode {
public:
    static constexpr float kWidth = 480, kHeight = 346;

    // Without a tab it is only a picture.
    static StageBox* create(float scale, StageNode* node, CaseScreenLocations* tab, bool buildNow);
    void build();
    void removeControls();  // picture, name and stars remain

    StageNode* getNode() const { return _node; }
    bool isLocked() const { return _locked; }
    bool isBuilt() const { return _built; }

private:
    StageBox(float scale, StageNode* node, CaseScreenLocations* tab);

    StageNode* _node;
    CaseScreenLocations* _tab;
    float _baseScale;
    bool _locked = false;
    bool _built = false;
};

}  // namespace vorlane
