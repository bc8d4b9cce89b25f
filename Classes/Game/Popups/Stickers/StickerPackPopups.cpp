/*
 * Fills the popups about packs waiting to be opened, packs just won and new album pages. They are
 * built alike: title, illustration with the prize between shine and sparkles, description,
 * buttons. The sheets are loaded in the constructors, before buildContent asks for their frames.
 * Closing the popup of waiting packs leads on to the opening screen.
 */
#include "Popups/Stickers/StickerPackPopups.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/popup/";

// Uses the wording of rewards, so that packs are named here as they are there.
std::string countPacks(int count) { return describeReward({"sticker_pack", count}); }

// The place of a prize, between light and sparks. Their frames begin with the name of their popup.
CCNode* addShiningPlace(ComposedPopupIllustration* picture, const std::string& sheet, const std::string& frames) {
    // The order makes the layers: shine, then the empty group, then sparkles. What the caller puts
    // into the group later still lies between the two.
    addShine(picture->getFront(), frames + "_shine", CCPointZero, 5)->setScale(2.4f);
    CCNode* place = addGroup(picture->getFront());
    // The path goes in without its ending, unlike the one that the constructors give to
    // LoadedSheet.
    addSparkles(picture->getFront(), kFolder + sheet, frames + "_particle", CCPointZero, 240, 300, 0.5f, 1.2f);
    return place;
}

}  // namespace

// --- packs to open

StickersPacksToOpenPopup* StickersPacksToOpenPopup::create() { return autoreleased(new StickersPacksToOpenPopup); }
StickersPurchaseSuccessfulPopup* StickersPurchaseSuccessfulPopup::create() { return autoreleased(new StickersPurchaseSuccessfulPopup); }

StickersPacksToOpenPopup::StickersPacksToOpenPopup()
    : ComposedPopup(kBlue, 1100),
      _sheet(kFolder + "purchasesuccessful/purchasesuccessful_common.plist"),
      _packsSheet(StickerCollection::kPacksSheet) {}

void StickersPacksToOpenPopup::buildContent() {
    StickerCollection* collection = StickerCollection::getInstance();
    addTitle(TextManager::getText(getTitleKey()));
    // The height is so large that in practice the width alone limits the title.
    getTitle()->fitToWidth({850, 9999});
    addIllustration(665, 465, 20);
    // Shows the pack that will be opened next, not the one that came last.
    addShiningPlace(getIllustration(), "purchasesuccessful/purchasesuccessful_common", "purchasesuccessful")
        ->addChild(StickerCollection::createPackNode(collection->getNextPackToOpen(), true));
    addDescription(TextManager::getTextWithArgs("CollectionPacksToOpenPopupDesc", {countPacks(collection->getPackCount())}), 1000, 30, 10);
    const std::string title = TextManager::toUpperCase(TextManager::getText("CollectionPurchaseButtonOpen"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(430, 140), this, &StickersPacksToOpenPopup::_onOpen), 20, 0, 0);
}

// Moves on to the opening however the popup is closed, by its button or otherwise.
void StickersPacksToOpenPopup::close() {
    // A repeated call returns here; otherwise the change of screen would be started twice.
    if (std::exchange(_isDone, true)) return;
    disableButtons();
    ComposedPopup::close();
    VorlaneGame* game = VorlaneGame::getInstance();
    const auto* album = dynamic_cast<StickerCollectionScreen*>(game->getCurrentScreen());
    const auto* table = dynamic_cast<StickersPackOpeningScreen*>(game->getCurrentScreen());
    // The opening keeps to the city of the album or of the opening screen from which the player
    // comes. From other screens it gets -1, for no particular city.
    game->goToStickersPackOpening(album ? album->getCityId() : table ? table->getCityId() : -1);
}

// --- new packs

NewStickersPackPopup* NewStickersPackPopup::create(int caseId, int packCount, bool caseFinished) {
    // Null if such a reward can't be given at present, so callers must check before they open the
    // popup.
    return canBeGiven({"sticker_pack", packCount}) ? autoreleased(new NewStickersPackPopup(caseId, packCount, caseFinished)) : nullptr;
}

NewStickersPackPopup::NewStickersPackPopup(int caseId, int packCount, bool caseFinished)
    : ComposedPopup(kReward, 1050, kCloseButton | kTapOutside | kCityThemed),
      _sheet(kFolder + "newstickerspack/newstickerspack_popup.plist"),
      _packsSheet(StickerCollection::kPacksSheet),
      _caseId(caseId),
      _packCount(packCount),
      _caseFinished(caseFinished) {}

void NewStickersPackPopup::buildContent() {
    addTitle(TextManager::getText("NewStickersPackPopupTitle"));
    getTitle()->fitToWidth({850, 9999});
    addIllustration(880, 650, 10);
    _buildIllustration();
    const std::string packs = countPacks(_packCount);
    // The same packs are announced as the reward for a finished case or for a chapter.
    addDescription(TextManager::getTextWithArgs(_caseFinished ? "NewStickersPackPopupDescCase" : "NewStickersPackPopupDescChapter", {packs}), 1010,
                   10, 0, true, 0, 4);
    // Looks for the very words that were filled in above, so both must use the same string.
    getDescription()->setTextColor(packs, {15, 179, 244});
    getDescription()->setIcon("newstickerspack_popup_ico_pack");
    addButtons(nullptr, 10, 10);
    addHint(TextManager::getText("CollectionRewardHint"), 850, 0, 0);
    getHint()->setIcon("newstickerspack_popup_ico_book");
}

void NewStickersPackPopup::_buildIllustration() {
    constexpr float kBadgeY = 275;
    getIllustration()->setPicture("newstickerspack_popup_bg");
    // The stack is cut to a few packs, so the exact number is told by the badge below. The case of
    // the pack comes from getPackCase and needn't be the one that was played.
    addShiningPlace(getIllustration(), "newstickerspack/newstickerspack_popup", "newstickerspack_popup")
        ->addChild(StickerCollection::createPackStackNode(_packCount, {"win", StickerCollection::getPackCase(_caseId)}));
    CCNode* front = getIllustration()->getFront();
    // Added after the shining place, so that badge and number lie over packs and sparkles.
    addPanel(front, "newstickerspack_popup_nb_packs_bg", {342, 72}, {0, kBadgeY})->setOpacity(160);
    const std::string count = TextManager::getTextWithArgs("CollectionPackNb", {std::to_string(_packCount)});
    // The limits of 320 by 65 keep the number inside the badge of 342 by 72.
    addLabel(front, count, TextStyle(64), TextStroke::defaultShadow, {0, kBadgeY}, {320, 65});
}

// --- new pages

NewStickerPagesPopup* NewStickerPagesPopup::create() { return autoreleased(new NewStickerPagesPopup); }

NewStickerPagesPopup::NewStickerPagesPopup()
    : ComposedPopup(kReward, 1120, kCloseButton | kTapOutside | kCityThemed), _sheet(kFolder + "newstickerspages/newstickerspages_popup.plist") {}

void NewStickerPagesPopup::buildContent() {
    addTitle(TextManager::getText("NewStickersPagesPopupTitle"));
    getTitle()->fitToWidth({850, 9999});
    addIllustration(920, 600, 10);
    getIllustration()->setPicture("newstickerspages_popup_bg");
    // The book goes into the returned group, not straight into the illustration, or it would cover
    // the sparkles.
    addSprite(addShiningPlace(getIllustration(), "newstickerspages/newstickerspages_popup", "newstickerspages_popup"), "newstickerspages_popup_book");
    addDescription(TextManager::getText("NewStickersPagesPopupDesc"), 1020);
    // Nothing is filled into this text, so there is no string to colour by, as the popup for new
    // packs has.
    getDescription()->setMarkedColor({15, 179, 244});
    addButtons(nullptr, 20, 20);
}

}  // namespace vorlane
