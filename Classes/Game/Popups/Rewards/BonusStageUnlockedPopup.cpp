#include "Popups/Rewards/BonusStageUnlockedPopup.h"

#include "Case/StageNode.h"
#include "Text/TextManager.h"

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

BonusStageUnlockedPopup::BonusStageUnlockedPopup(StageNode* stage) : UnlockPopup(stage, kReward), _stage(stage) {}

void BonusStageUnlockedPopup::buildContent() {
    addHeading(getTitleKey(_stage->getMode()));
    addPicture("", 50);
    setScenePicture();
    _addDescription();
    addButtons(nullptr, 20);
}

void BonusStageUnlockedPopup::_addDescription() {
    addDescription(TextManager::getTextWithArgs("BonusStageUnlocked_v2", {std::to_string(_stage->getNeededStars())}), 800, 40, 0, true, 3, 6);
    getDescription()->setMarkedColor({244, 179, 15});
    getDescription()->setIcon("starcounter_star");
}

}  // namespace vorlane
