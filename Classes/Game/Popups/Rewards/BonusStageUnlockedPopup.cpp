#include "Popups/Rewards/BonusStageUnlockedPopup.h"

#include "Case/StageNode.h"
#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr struct {
    const char *mode, *titleKey;
} kTitles[] = {{"puzzle", "NewPuzzleStage"}, {"time_attack", "NewTimeAttackStage"}, {"differences", "NewDifferencesStage"}};

const char* getTitleKey(const std::string& mode) {
    for (const auto& title : kTitles) {
        if (mode == title.mode) return title.titleKey;
    }
    return "NewStage";
}

}  // namespace

BonusStageUnlockedPopup* BonusStageUnlockedPopup::create(StageNode* stage) { return autoreleased(new BonusStageUnlockedPopup(stage)); }

BonusStageUnlockedPopup::BonusStageUnlockedPopup(StageNode* stage) : UnlockPopup(stage, kGrey, 920), _stage(stage) {}

void BonusStageUnlockedPopup::buildContent() {
    addTitle(TextManager::getText(getTitleKey(_stage->getMode())), 0, 0);
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 50);
    setScenePicture();
    _addDescription();
    addButtons(nullptr, 20);
}

void BonusStageUnlockedPopup::_addDescription() {
    addDescription(TextManager::getTextWithArgs("BonusStageUnlocked_v2", {std::to_string(_stage->getNeededStars())}), 800, true, 3, 0, 6, 40);
    ComposedPopupDescription* text = getDescription();
    const std::vector<int>& marked = text->getMarkupRanges();
    if (marked.size() >= 2) text->setTextColorRange(marked[0], marked[1], {244, 179, 15});
    if (CCSprite* star = AssetManager::getInstance()->createSprite("starcounter_star")) {
        const float scale = text->getTextScale();
        star->setScale(scale);
        text->setIcon(star, CCPoint(35, 20) * scale);
    }
}

}  // namespace vorlane
