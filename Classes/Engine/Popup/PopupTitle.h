#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// The title of a popup on its golden ribbon, around the middle of the text.
class PopupTitle : public CCNodeRGBA {
public:
    static PopupTitle* create(const std::string& text);

    void setTextScale(float scale);
    void fit(const CCSize& room, float maxScale);  // as large as the room lets the text be
    void keepWithin(float popupWidth);             // smaller, so that the corners of the frame stay free
    CCSize getTextSize() const;

private:
    explicit PopupTitle(const std::string& text);

    CCScale9Sprite* _ribbon;
    Textfield* _text;
};

}  // namespace vorlane
