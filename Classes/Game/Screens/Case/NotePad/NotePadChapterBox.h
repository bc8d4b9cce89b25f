#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class Textfield;

// The upper half of the notebook's left page: which case it is, and how far its chapter has come. Its position is its middle.
class NotePadChapterBox : public CCNode {
public:
    static NotePadChapterBox* create();

private:
    NotePadChapterBox();
    void _buildPicture();
    void _buildTitle();
    void _buildProgress();
    Textfield* _addLine(const std::string& text, const ccColor3B& color, const CCPoint& left, float maxScale);
    const char* _getModeIcon() const;

    Case* const _case;
    const bool _isElite, _isReplayed;
};

}  // namespace vorlane
