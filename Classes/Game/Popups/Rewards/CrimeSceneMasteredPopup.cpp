#include "Popups/Rewards/CrimeSceneMasteredPopup.h"

#include "Content/FlashVars.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

CrimeSceneMasteredPopup* CrimeSceneMasteredPopup::create(Node* stage) { return autoreleased(new CrimeSceneMasteredPopup(stage)); }

void CrimeSceneMasteredPopup::buildContent() {
    addHeading("TitleFiveStarsCompleted");
    addSubtitle(TextManager::getText("SubtitleFiveStarsCompleted"), 0, 0, -1, 1.4f);
    addPicture("", 50);
    setScenePicture();
    if (GAFAsset* stars = GAFAsset::create("data/app/ui/popup/crimescenemastered/StarsAnimation.gaf")) {
        GAFAnimatedObject* film = stars->createObjectAndRun(true);
        film->setScale(1.4f);
        getIllustration()->getFront()->addChild(film);
    }
    _addDescription();
    addButtons(nullptr, 20);
}

// The energy that the scene costs now stands at the end of the text.
void CrimeSceneMasteredPopup::_addDescription() {
    const std::string energy = std::to_string(FlashVars::getRuleInt("all_stars_start_stage_cost"));
    addDescription(TextManager::getTextWithArgs("DescriptionFiveStarsCompleted", {energy}), -1, 20, -10);
    CCSprite* icon = addSprite(getDescription(), "IconEnergy.png");
    const CCSize text = getDescription()->getSize(), sign = icon->getContentSize();
    icon->setPosition(text.width / 2 + sign.width / 2 + 6, sign.height / 2 - text.height / 2);
}

}  // namespace vorlane
