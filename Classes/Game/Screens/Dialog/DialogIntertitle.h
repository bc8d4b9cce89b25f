#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// A title on a black window before a dialog: "Later that night ...". The place behind it dawns slowly; a tap closes it.
class DialogIntertitle : public CCNodeRGBA {
public:
    static DialogIntertitle* create(CCDictionary* record);  // "caption", a text key, and "type": "center" or low on the left
    void close();                                           // fades, and is gone

private:
    void _buildCaption(const std::string& text, bool isCentred);
    void _buildContinueText();

    CCNode* _black = nullptr;
};

}  // namespace vorlane
