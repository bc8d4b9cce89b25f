#include "Popups/Rewards/CrimeSceneMasteredPopup.h"

#include "Content/FlashVars.h"
#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

CrimeSceneMasteredPopup* CrimeSceneMasteredPopup::create(Node* stage) { return autoreleased(new CrimeSceneMasteredPopup(stage)); }

void CrimeSceneMasteredPopup::buildContent() {
    addTitle(TextManager::getText("TitleFiveStarsCompleted"), -40, 0);
    getTitle()->fitToWidth(CCSize(700, 9999));
    addSubtitle(TextManager::getText("SubtitleFiveStarsCompleted"), 0, 0, -1, 1.4f);
    addIllustration(720, 512, 50);
    setScenePicture();
    if (GAFAsset* stars = GAFAsset::create("data/app/ui/popup/crimescenemastered/StarsAnimation.gaf")) {
        GAFAnimatedObject* film = stars->createObjectAndRun(true);
        film->setScale(1.4f);
        getIllustration()->addNode(film, CCPointZero, 0, false);
    }
    _addDescription();
    addButtons(nullptr, 20);
}

// The energy that the scene costs now stands at the end of the text.
void CrimeSceneMasteredPopup::_addDescription() {
    const std::string energy = std::to_string(FlashVars::getRuleInt("all_stars_start_stage_cost"));
    addDescription(TextManager::getTextWithArgs("DescriptionFiveStarsCompleted", {energy}), -1, 20, -10);
    CCSprite* icon = AssetManager::getInstance()->createSprite("IconEnergy.png");
    if (!icon) return;
    const CCSize text = getDescription()->getSize(), sign = icon->getContentSize();
    icon->setPosition(text.width / 2 + sign.width / 2 - 15, sign.height / 2 - text.height / 2);
    getDescription()->addChild(icon);
}

}  // namespace vorlane
