/*
 * Celebrates a medal or a ring of a case. The number given to create() picks a row of
 * kDistinctions, which supplies the picture, the text keys and the colour. Closing may also ask
 * for a rating of the app.
 */
#include "Popups/Rewards/NewMedalPopup.h"

#include <iterator>

#include "App/AppRateriOS.h"
#include "App/CheckpointTracker.h"
#include "Player/Player.h"
#include "Popups/Rewards/prizes.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 920;

struct Distinction {
    const char *key, *frame;
    ccColor3B color;
};

constexpr ccColor3B kGold{244, 179, 15}, kSilver{207, 207, 207}, kBronze{216, 111, 38};
// The row is the medal number minus 1: number 5 gives index 4, the silver ring. Medals come before
// rings, and this order has to agree with kGoldMedal, above which buildContent() speaks of a ring.
constexpr Distinction kDistinctions[] = {
    {"BronzeMedal", "newmedal_bronze", kBronze},      {"SilverMedal", "newmedal_silver", kSilver},      {"GoldMedal", "newmedal_gold", kGold},
    {"BronzeRing", "newmedal_elite_bronze", kBronze}, {"SilverRing", "newmedal_elite_silver", kSilver}, {"GoldRing", "newmedal_elite_gold", kGold},
};

}  // namespace

NewMedalPopup* NewMedalPopup::create(int medal, int caseId) {
    // Only 1 to 6 have a row; 0 or 7 gives null, so buildContent() can index without a check.
    const bool exists = medal >= 1 && medal <= static_cast<int>(std::size(kDistinctions));
    return exists ? autoreleased(new NewMedalPopup(medal, caseId)) : nullptr;
}

NewMedalPopup::NewMedalPopup(int medal, int caseId)
    : ComposedPopup(kReward, kWidth, kCloseButton | kTapOutside | kCityThemed), _medal(medal), _caseId(caseId) {}

void NewMedalPopup::buildContent() {
    const Distinction& distinction = kDistinctions[_medal - 1];
    const bool isRing = _medal > kGoldMedal;
    addTitle(TextManager::getText(isRing ? "TitleNewRing" : "TitleNewMedal"));
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 0);
    getIllustration()->setPicture(createCelebration("newmedal_bg"), true);
    CCNode* picture = getIllustration()->getFront();
    addPrizeLight(picture, "newmedal_shine", 2, "newmedal_particle");
    CCSprite* medal = addSprite(picture, distinction.frame);
    medal->setScale(2.4f);
    if (!isRing) medal->setRotation(20);
    presentPrize(medal);

    std::string text = TextManager::getText(std::string(distinction.key) + "Description");
    utils::replace(text, "\n", " ");
    addDescription(text, kWidth - 40);
    // The key alone gives the name of the medal, and where the description contains it, it takes
    // the medal's colour.
    getDescription()->setTextColor(TextManager::getText(distinction.key), distinction.color);
    addButtons(nullptr, 20, 20);

    // Passed in the tutorial as soon as the content is built, whichever medal it shows.
    if (Player::getInstance()->isInTutorial()) CheckpointTracker::getInstance()->passCheckpoint("TALK_ABOUT_BRONZE_MEDAL");
}

void NewMedalPopup::close() {
    // Asks only after a bronze medal and from case 2 on.
    if (_medal == kBronzeMedal && _caseId >= 2) AppRateriOS::getInstance()->showPrompt(true);
    ComposedPopup::close();
}

}  // namespace vorlane
