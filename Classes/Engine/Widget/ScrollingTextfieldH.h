#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// A line of text that slides back and forth behind a narrower window when it doesn't fit. Its position is the middle of the window.
class ScrollingTextfieldH : public CCNodeRGBA {
public:
    // The margin is what the text may be too wide without sliding.
    static ScrollingTextfieldH* create(CCNode* text, int boxWidth, int margin, bool autoStart = true, float extraHeight = 0);

    void startScrolling();
    void stopScrolling();  // where it is
    void setOpacity(GLubyte opacity) override;

private:
    void _build(float extraHeight);

    RefPtr<CCNode> _text;
    float _boxWidth = 0, _textWidth = 0;
    bool _scrolls = false;
};

}  // namespace vorlane
