#include "Popups/Rewards/HowToGainMedalsPopup.h"

#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

HowToGainMedalsPopup* HowToGainMedalsPopup::create() { return autoreleased(new HowToGainMedalsPopup); }

void HowToGainMedalsPopup::buildContent() {
    AssetManager* assets = AssetManager::getInstance();
    addTitle(TextManager::getText("PetHowToGetGoldMedalsTitle"), 0, 0);
    getTitle()->fitToWidth({810, 9999});
    addIllustration(760, 460, 0);
    if (CCSprite* shine = assets->createSprite("howtogainmedals_shine")) {
        shine->setScale(2);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        getIllustration()->addNode(shine, CCPointZero, 0, false);
    }
    _addSprite("arrow", 1, CCPointZero);
    _addSprite("stage_pic", 2, {-200, 0});
    _addSprite("medals", 2, {200, 0});

    addDescription(TextManager::getText("PetHowToGetGoldMedalsDescription"), 1018, false, 0, 10, 3, 10);
    ComposedPopupDescription* text = getDescription();
    const std::vector<int>& marked = text->getMarkupRanges();
    if (marked.size() >= 2) text->setTextColorRange(marked[0], marked[1], {244, 179, 15});
    if (CCSprite* medal = assets->createSprite("howtogainmedals_goldmedal")) {
        medal->setScale(0.8f);
        text->setIcon(medal, {20, 20});
    }
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnOkay"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, {430, 140}, this, &HowToGainMedalsPopup::onButtonClicked), 0);
}

void HowToGainMedalsPopup::_addSprite(const char* part, float scale, const CCPoint& place) {
    CCSprite* sprite = AssetManager::getInstance()->createSprite(std::string("howtogainmedals_") + part);
    if (!sprite) return;
    sprite->setScale(scale);
    getIllustration()->addNode(sprite, place, 0, false);
}

}  // namespace vorlane
