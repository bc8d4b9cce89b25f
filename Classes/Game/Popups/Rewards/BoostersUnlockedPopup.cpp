#include "Popups/Rewards/BoostersUnlockedPopup.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

struct BoosterName {
    const char* textKey;
    int gradient;
    CCPoint place, russianPlace;
};
const BoosterName kNames[] = {
    {"BoosterTitle0", 18, {-260, -145}, {-240, -190}}, {"BoosterTitle1", 20, {0, -55}, {0, -55}}, {"BoosterTitle2", 19, {260, -145}, {260, -190}}};

}  // namespace

BoostersUnlockedPopup* BoostersUnlockedPopup::create() { return autoreleased(new BoostersUnlockedPopup); }

void BoostersUnlockedPopup::buildContent() {
    addTitle(TextManager::getText("BoostersUnlockedTitle"));
    getTitle()->fitToWidth(CCSize(860, 9999));
    addIllustration(880, 624, 20);
    getIllustration()->setPicture(createCelebration("boosters_unlocked_bg"), true);
    addSprite(getIllustration()->getFront(), "boosters_unlocked_signs");
    _addNames();
    addDescription(TextManager::getText("BoostersUnlockedDesc"), 860);
    getDescription()->setMarkedColor({22, 154, 244});
    addButtons(nullptr, 20, 20);
}

void BoostersUnlockedPopup::_addNames() {
    constexpr float kWidth = 380;
    for (const BoosterName& name : kNames) {
        const TextStroke stroke(6, {28, 12, 44});
        Textfield* text = Textfield::createWithGradient(TextManager::getText(name.textKey), TextStyle(64), stroke, name.gradient, {kWidth, 0});
        text->fitInto({kWidth, 400});
        text->setPosition(isRussianLanguage() ? name.russianPlace : name.place);
        getIllustration()->getFront()->addChild(text);
    }
}

void BoostersUnlockedPopup::close() {
    ComposedPopup::close();
    BoosterManager::getInstance()->setState(true);
}

}  // namespace vorlane
