#include "Popups/Avatar/avatarLabels.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Util/utils.h"

namespace vorlane::avatarLabels {

namespace {

TextStyle centred(float size) {
    TextStyle style(0, size);
    style.horizontalAlignment = kTextCenter;
    return style;
}

}  // namespace

Textfield* createTitle(const std::string& text, const CCSize& room, float maxScale) {
    constexpr int kTitleGradient = 16;
    Textfield* title = Textfield::createWithGradient(text, centred(64), TextStroke::defaultShadow, utils::getCityTextStyle(kTitleGradient, false));
    title->setScale(utils::getNodeFitScaleCapped(title, room, maxScale));
    return title;
}

Textfield* createText(const std::string& text, float maxScale, const CCSize& room, float size) {
    Textfield* label = Textfield::createWithStyle(text, centred(size));
    label->setScale(utils::getNodeFitScaleCapped(label, room, maxScale));
    return label;
}

CCNode* createStrip(const CCPoint& corner, const CCSize& size, const ccColor4F& color) {
    QBDrawNode* strip = QBDrawNode::create();
    strip->drawRect(CCRect(corner, size), color);
    return strip;
}

}  // namespace vorlane::avatarLabels
