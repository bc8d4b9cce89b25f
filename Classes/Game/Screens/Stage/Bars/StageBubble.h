#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// What the partner calls out above the hint button. Removes itself after a moment.
class StageBubble : public CCNode {
public:
    static StageBubble* create();
    ~StageBubble() override;

    void show(const std::string& text);  // needs a parent
    void hide();

private:
    void _showText(const std::string& text);

    std::string _sheet;
    CCSprite* _bubble = nullptr;
    CCNode* _text = nullptr;
};

}  // namespace vorlane
