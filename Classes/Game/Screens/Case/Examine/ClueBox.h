#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreenForensic;
class ClueNode;
class ControlButton;

// A place on the table of the clues: the clue, and the button that examines it or a check mark. Its position is its middle.
class ClueBox : public CCNodeRGBA {
public:
    static ClueBox* create(ClueNode* clue, CaseScreenForensic* tab);  // without a clue: an empty place

    ClueNode* getClue() const { return _clue; }
    ControlButton* getButton() const { return _button; }  // null when there is nothing to examine
    void setOpacity(GLubyte opacity) override;            // of all that it shows
    void addSleeper();                                    // who lies on an empty place
    void explain();                                       // large, what was found out; nothing before that

private:
    ClueBox(ClueNode* clue, CaseScreenForensic* tab);
    ~ClueBox() override;
    CCSprite* _createPicture(const CCSize& room) const;  // null without its file
    void _buildPicture();
    void _buildButton();
    void _buildNotice();
    void _buildName();
    void _onExamine();

    ClueNode* const _clue;
    CaseScreenForensic* const _tab;
    CCSize _size;
    ControlButton* _button = nullptr;  // a child
};

}  // namespace vorlane
