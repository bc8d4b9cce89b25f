#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The partner of the city, who praises the player at the end of a scene. Stands in the left half of the window, on the bottom bar.
class StagePraise : public CCNode {
public:
    static StagePraise* create(const std::string& text, float bottom);  // while the sheet "score_panel" is loaded

    void enter();
    void lower();  // to the edge of the window, when the bar goes
    void leave();  // removes itself

private:
    void _buildPicture();
    void _buildBubble(const std::string& text);
    void _fadeParts(float time, GLubyte opacity);

    float _bottom = 0;
    CCSprite* _picture = nullptr;
    CCNodeRGBA *_bubble = nullptr, *_text = nullptr;
};

}  // namespace vorlane
