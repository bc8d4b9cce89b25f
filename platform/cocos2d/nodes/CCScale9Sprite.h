#pragma once

#include <array>

#include "cocos2d/nodes/CCNodeRGBA.h"

namespace cocos2d {

class CCSpriteFrame;

// A picture of nine parts whose corners keep their size when it is stretched: panels, buttons, bubbles. The insets are the
// rectangle of the stretched middle, in points of the frame from its top left corner; CCRectZero means thirds.
// Content size = preferred size. Anchor (0.5, 0.5).
class CCScale9Sprite : public CCNodeRGBA {
public:
    static CCScale9Sprite* createWithSpriteFrameName(const std::string& name, const CCRect& capInsets = CCRectZero);
    static CCScale9Sprite* createWithSpriteFrame(CCSpriteFrame* frame, const CCRect& capInsets = CCRectZero);
    CCScale9Sprite();
    ~CCScale9Sprite() override;
    virtual bool initWithSpriteFrameName(const std::string& name, const CCRect& capInsets);
    virtual bool initWithSpriteFrame(CCSpriteFrame* frame, const CCRect& capInsets);

    virtual void setPreferredSize(const CCSize& size);
    CCSize getPreferredSize() const;
    CCSize getOriginalSize() const;  // of the frame
    CCSpriteFrame* getSpriteFrame() const { return _frame; }
    void setCapInsets(const CCRect& insets);
    CCRect getCapInsets() const { return _capInsets; }
    void setHollow(bool hollow);  // leaves out the middle: a frame around much that would be drawn for nothing

    void setContentSize(const CCSize& size) override;
    void draw() override;

protected:
    void onDisplayedColorChanged() override;

private:
    void _updateQuads();

    RefPtr<CCSpriteFrame> _frame;
    CCRect _capInsets;
    bool _isHollow = false;
    std::array<ccSpriteQuad, 9> _quads;
};

}  // namespace cocos2d
