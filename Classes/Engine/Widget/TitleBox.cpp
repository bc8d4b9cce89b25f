/*
 * Makes the outlined title text and adds it at a fixed height; when the text can't be made, init
 * fails with nothing added.
 */
#include "Widget/TitleBox.h"

#include "Font/Textfield.h"

namespace vorlane {

bool TitleBox::init(const std::string& title) {
    if (!CCNodeRGBA::init()) return false;
    _title = title;
    TextStyle style(48);
    TextStroke shadow = TextStroke::defaultShadow;
    shadow.size = 6;
    shadow.offset = CCPointZero;
    shadow.opacity = 255;
    titleText = Textfield::createWithGradient(title, style, shadow, 8);
    if (!titleText) return false;
    titleText->setPosition(0, kTitleY);
    // The height of 9999 leaves the width of 660 as the only real limit.
    titleText->fitInto(CCSize(660, 9999));
    addChild(titleText);
    return true;
}

}  // namespace vorlane
