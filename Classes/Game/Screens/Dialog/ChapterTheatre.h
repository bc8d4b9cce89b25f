#pragma once

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// The theatre around the picture of a chapter: velvet above it, the audience below. Lies over the halves of the curtain, whose edges it hides,
// and leaves the middle calm for titles and buttons.
class ChapterTheatre : public CCNodeRGBA {
public:
    static ChapterTheatre* create(float opening);  // how high the picture is seen, in the middle of the window

    static CCNode* createGround(float opening);  // black behind the picture; what the halves hide needs none

    void leave();  // before the curtain closes

private:
    explicit ChapterTheatre(float opening);

    void _buildVelvet(float bottom);
    void _buildHall(float top);
    void _addAudience(const char* frame, int side, float top);
    CCSprite* _stretch(const char* frame, float bottom, float height);

    const LoadedSheet _sheet{"data/app/ui/dialog_screen/theatre.plist"};
};

}  // namespace vorlane
