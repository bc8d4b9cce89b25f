#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// A speech bubble around whatever its owner puts on it, with an arrow on one edge. Its position is the middle of its background.
class ComicBubble : public CCNodeRGBA {
public:
    enum { ArrowLeft = 1, ArrowRight = 2, ArrowTop = 3, ArrowBottom = 4 };

    // Padding goes around the inner size on each side; the offset moves the arrow into the bubble.
    static ComicBubble* create(const std::string& backgroundFrame, const std::string& arrowFrame, int arrowSide, const CCSize& innerSize, int padding,
                               float arrowOffset = 0);
    ComicBubble(const std::string& backgroundFrame, const std::string& arrowFrame, int arrowSide, const CCSize& innerSize, int padding,
                float arrowOffset = 0);
    ~ComicBubble() override;

    void setInnerSize(const CCSize& size);
    const CCSize& getSize() const { return _size; }  // with half of the arrow
    CCSprite* getArrow() const { return _arrow; }    // null when its frame isn't loaded

private:
    float _placeArrow(const CCSize& background);

    int _arrowSide;
    int _padding;
    float _arrowOffset;
    CCSize _size;
    CCScale9Sprite* _background;
    CCSprite* _arrow;
};

}  // namespace vorlane
