#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A title and a value in a dark box, such as the clock and the score of a scene.
class StageTopBarValueBox : public CCNode {
public:
    struct Look {
        std::string title;
        std::string icon;  // a frame; "": none
        float boxWidth = 139;
        float valueInset = 0;        // of the value's right end; 0: the value stands in the middle
        float fitWidth = 9999;       // the value shrinks into it
        bool showsCaseIcon = false;  // that the case is played again
    };
    static StageTopBarValueBox* create(const Look& look);

    virtual void setValue(const std::string& value, bool isFrame);
    CCPoint getValuePosition() const;  // in the box's parent

protected:
    explicit StageTopBarValueBox(const Look& look);
    void build();  // its background
    virtual void buildContent();

    CCNode* shownValue = nullptr;

private:
    void _buildTitle();
    void _buildCaseIcon();
    void _showText(const std::string& text);

    const Look _look;
    CCScale9Sprite* _box = nullptr;
    CCSprite* _icon = nullptr;
};

}  // namespace vorlane
