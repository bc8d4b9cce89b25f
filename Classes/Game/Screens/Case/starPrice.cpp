#include "Screens/Case/starPrice.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "TopBar/StarCounter.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

void setStarPrice(ControlButton* button, const std::string& textKey, int stars, const CCSize& room) {
    constexpr float kGap = 4;
    const std::string words = TextManager::toUpperCase(TextManager::getText(textKey));
    Textfield* label = Textfield::createWithStyle(stars > 0 ? words + "  " + std::to_string(stars) : words, TextStyle());
    if (!label) return;
    const CCSize size = label->boundingBox().size;
    float width = size.width;
    CCSprite* star = stars > 0 ? createSprite("starcounter_star") : nullptr;
    if (star) {
        star->setScale(0.5f);
        const float starWidth = star->boundingBox().size.width + kGap;
        width += starWidth;
        label->setPositionX(-starWidth / 2);
        star->setPosition((size.width + kGap) / 2, 3);
    }
    button->setContent(label, star);
    if (stars > 0) button->setDecides();
    button->getContent()->setScale(utils::getFitScale(room, width, size.height));
}

void payStars(int stars, CCNode* target, StarCounterDelegate* delegate) {
    if (stars < 1) return delegate->onStarsSpent();
    StarCounter* counter = VorlaneGame::getInstance()->getStarCounter();
    const CCPoint place = target->getParent()->convertToWorldSpace(target->getPosition());
    counter->spendStars(stars, counter->getParent()->convertToNodeSpace(place), delegate, 1);
}

}  // namespace vorlane
