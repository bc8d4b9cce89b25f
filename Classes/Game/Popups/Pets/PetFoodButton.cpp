#include "Popups/Pets/PetFoodButton.h"

#include "Font/Textfield.h"
#include "Managers/Shop/AdsConfig.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

PetFoodButton::PetFoodButton(int foodId, CCDictionary* food, std::function<void(const PetFoodButton*)> chosen)
    : _foodId(foodId),
      _loyalty(utils::getIntForKey(food, "loyalty")),
      _time(foodId == kVideoFood ? 0 : utils::getIntForKey(food, "time")),
      _chosen(std::move(chosen)) {}

PetFoodButton* PetFoodButton::create(int foodId, CCDictionary* food, std::function<void(const PetFoodButton*)> chosen) {
    auto* button = autoreleased(new PetFoodButton(foodId, food, std::move(chosen)));
    button->_build();
    return button;
}

void PetFoodButton::_build() {
    _button = ControlButton::createColored(_foodId == kVideoFood ? kButtonGold : kButtonGreen, this, &PetFoodButton::_onPressed);
    _button->setPreferredSize({215, 260});
    _button->setTouchPriority(-128);
    addChild(_button);
    CCNodeRGBA* content = CCNodeRGBA::create();
    const auto addText = [content](const std::string& text, float y) {
        Textfield* field = Textfield::create(text, TextStyle(0, 46), TextStroke(4));
        if (!field) return;
        field->setScale(utils::getNodeFitScaleCapped(field, {180, 56}, 1));
        field->setPositionY(y);
        content->addChild(field);
    };
    if (CCSprite* food = AssetManager::getInstance()->createSprite("pethouse_food" + std::to_string(_foodId))) content->addChild(food);
    if (CCSprite* heart = AssetManager::getInstance()->createSprite("pethouse_heart")) {
        heart->setPosition(-56, 90);
        content->addChild(heart);
    }
    addText("+" + std::to_string(_loyalty), 90);
    addText(_time > 0 ? utils::formatShortDuration(_time) : TextManager::getText("PetHouseVideoAdButton"), -84);
    content->setPosition(_button->getContentSize().width / 2, _button->getContentSize().height / 2 + 6);
    _button->addChild(content, 5);
}

// A pet eats one thing at a time; what a video brings is eaten at once.
void PetFoodButton::refresh(bool isPetEating) {
    if (_foodId != kVideoFood) return _button->setEnabled(!isPetEating);
    const bool isAllowed = AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind());
    _button->setEnabled(isAllowed && VideoAdHelper::getInstance()->areVideoAdsAvailable());
}

void PetFoodButton::_onPressed(CCObject*, unsigned) {
    if (_foodId == kVideoFood) watchVideoAd();
    else _chosen(this);
}

void PetFoodButton::onVideoAdClosed() { SoundManager::getInstance()->playMainMusic(true); }

}  // namespace vorlane
