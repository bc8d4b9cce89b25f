#pragma once

#include <string>

#include "cocos2d/nodes/CCSprite.h"

namespace os {

// How a text of the system looks. Lengths are design points.
struct LabelStyle {
    float size = 60;
    cocos2d::ccColor3B color = cocos2d::ccWHITE;
    float stroke = 0;       // width of the dark outline
    float width = 0;        // lines break there; 0: nowhere
    std::string font = "";  // a file; "": one that has the letters
};

// A text that the system shows above the game, in an alert or while it is typed. Drawn into a picture of its own, sharp at
// the window's present size. Whoever plays the user finds buttons by it.
class Label : public cocos2d::CCSprite {
public:
    static Label* create(const std::string& text, const LabelStyle& style);

    const std::string& getString() const { return _text; }
    cocos2d::CCSize getSize() const { return boundingBox().size; }
    void fitInto(float width);  // gets smaller where it is wider

private:
    void _draw(const LabelStyle& style);

    std::string _text;
};

}  // namespace os
