#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// An animal that breathes and blinks. Its position is where it sits.
class PetFigure : public CCNodeRGBA {
public:
    static PetFigure* create(int petId, int level, float scale);

    void hop();  // it is glad
    void eat();  // bends to the right and chews
    void dig(float time);
    void turnWhite(float time);  // until only its shape is left
    void turnBack(float time);   // from there

private:
    CCSprite* _addShape();

    enum { kHop = 1 };  // tags of actions

    CCNode* _animal = nullptr;
};

}  // namespace vorlane
