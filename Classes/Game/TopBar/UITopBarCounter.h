#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCSelector.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class Textfield;

// What the counters of the top bar share: a frame, on it a dark box for a bar or a number, and an icon at its left end. Two of them are
// also buttons to a shop. Places are counted from the counter's upper left corner.
class UITopBarCounter : public CCNode {
public:
    CCPoint getIconPosition() const;  // its middle in the world, where rewards fly to; (0, 0) before it is built
    void setInteractionBlocked(bool blocked);

protected:
    static constexpr CCRect kFrameInsets{48, 28, 8, 4}, kWideInsets{40, 40, 8, 8}, kRoundInsets{32, 32, 4, 4};

    // --- parts, added on top of each other. One whose art is missing is empty.
    void removeParts();
    CCSprite* addSprite(const std::string& frame, const CCPoint& upperLeft, float width = 0);  // as wide as it is drawn
    CCScale9Sprite* createPart(const std::string& frame, const CCRect& capInsets, float width);
    CCScale9Sprite* addBox(const std::string& frame, float counterWidth, float width);
    // Shows the bar inside the box, from "start" on over "length".
    void addBar(CCScale9Sprite* bar, float start, float length);
    void addIcon(const std::string& frame, const CCPoint& upperLeft);
    void showValue(const std::string& text, const ccColor3B& color, const CCPoint& rightEnd);

    // --- as a button: the whole frame works, with a margin at its sides, and lights up the small button that is drawn on it
    void addFrameButton(float width, CCObject* target, CCControlSelector selector, float touchMargin);
    ControlButton* createBuyButton(const std::string& normalFrame, const std::string& highlightedFrame);
    void addBuyButton(ControlButton* button, const CCPoint& upperLeft);

    CCPoint boxPlace;
    CCSprite* icon = nullptr;
    Textfield* valueText = nullptr;
    ControlButton *frameButton = nullptr, *buyButton = nullptr;

private:
    void _onFramePressed();
    void _onFrameLeft();
};

}  // namespace vorlane
