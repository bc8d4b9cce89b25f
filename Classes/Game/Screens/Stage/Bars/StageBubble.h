#pragma once

#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// What the partner calls out above the hint button. Removes itself after a moment.
class StageBubble : public CCNode {
public:
    static StageBubble* create();

    void show(const std::string& text);  // needs a parent
    void hide();

private:
    void _showText(const std::string& text);

    const LoadedSheet _sheet{"data/app/ui/common/hintpanel.plist"};
    CCSprite* _bubble = nullptr;
    Textfield* _text = nullptr;
};

}  // namespace vorlane
