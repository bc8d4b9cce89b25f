#pragma once

#include <string>

#include "cocos2d/base/CCSelector.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// The speech box of the tutorial: somebody on the left, and the words beside them. Its position is its middle.
class TutoMessageBox : public CCNodeRGBA {
public:
    static TutoMessageBox* create(const std::string& textKey, int speaker, int mood, const CCSize& size, float speakerOffset);

    void appearAt(const CCPoint& position);
    void leave(float seconds);  // slides out and is gone
    void addContinueButton(CCObject* target, CCControlSelector selector);

private:
    explicit TutoMessageBox(const CCSize& size) : _size(size) {}
    void _buildPanel();
    void _buildSpeaker(int speaker, int mood, float offset);
    void _buildText(const std::string& textKey);

    const CCSize _size;
    CCSize _textRoom;
    Textfield* _text = nullptr;
    CCNode* _button = nullptr;
};

}  // namespace vorlane
