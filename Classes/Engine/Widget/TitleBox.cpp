#include "Widget/TitleBox.h"

#include "Font/Textfield.h"
#include "Util/utilsNodes.h"

namespace vorlane {

bool TitleBox::init(const std::string& title) {
    if (!CCNodeRGBA::init()) return false;
    _title = title;
    TextStyle style{0, 64};
    TextStroke shadow = TextStroke::defaultShadow;
    shadow.size = 6;
    shadow.offset = CCPointZero;
    shadow.opacity = 255;
    titleText = Textfield::createWithGradient(title, style, shadow, 8);
    if (!titleText) return false;
    titleText->setAnchorPoint(CCPoint(0, 0.5f));
    titleText->setPosition(-400, 140);
    titleText->setScale(utils::getNodeFitScaleCapped(titleText, CCSize(660, 9999), 1));
    addChild(titleText);
    return true;
}

}  // namespace vorlane
