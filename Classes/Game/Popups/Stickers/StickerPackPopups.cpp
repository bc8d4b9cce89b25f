#include "Popups/Stickers/StickerPackPopups.h"

#include "App/VorlaneGame.h"
#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/popup/";

std::string countPacks(int count) {
    return count == 1 ? TextManager::getText("CollectionStickerPacksNbOne")
                      : TextManager::getTextWithArgs("CollectionStickerPacksNb", {std::to_string(count)});
}

// Something that shines and glitters in the middle of the picture. Frames begin with the name of their sheet's popup.
void addPrize(ComposedPopupIllustration* illustration, const std::string& sheet, const std::string& frames, CCNode* prize) {
    if (CCSprite* shine = AssetManager::getInstance()->createSprite(frames + "_shine")) {
        shine->setScale(2.4f);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        illustration->addNode(shine, CCPointZero, 0, false);
    }
    if (prize) illustration->addNode(prize, CCPointZero, 0, false);
    ShineParticleEmitter* sparkles =
        ShineParticleEmitter::create(utils::getPvrPath(kFolder + sheet), frames + "_particle", 240, 300, 0.5f, 1.2f);
    if (!sparkles) return;
    sparkles->start();
    illustration->addNode(sparkles, CCPointZero, 0, false);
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
    getTitle()->fitToWidth({850, 9999});
    addIllustration(665, 465, 20);
    addPrize(getIllustration(), "purchasesuccessful/purchasesuccessful_common", "purchasesuccessful",
             StickerCollection::createPackNode(collection->getNextPackToOpen(), true));
    addDescription(TextManager::getTextWithArgs("CollectionPacksToOpenPopupDesc", {countPacks(collection->getPackCount())}), 1000, 30, 10);
    const std::string title = TextManager::toUpperCase(TextManager::getText("CollectionPurchaseButtonOpen"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(430, 140), this, &StickersPacksToOpenPopup::_onOpen), 20, 0, 0);
}

void StickersPacksToOpenPopup::close() {
    if (std::exchange(_isDone, true)) return;
    disableButtons();
    ComposedPopup::close();
    VorlaneGame* game = VorlaneGame::getInstance();
    const auto* album = dynamic_cast<StickerCollectionScreen*>(game->getCurrentScreen());
    const auto* table = dynamic_cast<StickersPackOpeningScreen*>(game->getCurrentScreen());
    game->goToStickersPackOpening(album ? album->getCityId() : table ? table->getCityId() : -1);
}

// --- new packs

NewStickersPackPopup* NewStickersPackPopup::create(int caseId, int packCount, bool caseFinished) {
    return autoreleased(new NewStickersPackPopup(caseId, packCount, caseFinished));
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
    addDescription(TextManager::getTextWithArgs(_caseFinished ? "NewStickersPackPopupDescCase" : "NewStickersPackPopupDescChapter", {packs}),
                   1010, 10);
    getDescription()->setTextColor(packs, {15, 179, 244});
    addButtons(nullptr, 10, 10);
    addHint(TextManager::getText("CollectionRewardHint"), 950, 0, 0);
}

void NewStickersPackPopup::_buildIllustration() {
    AssetManager* assets = AssetManager::getInstance();
    getIllustration()->setPicture(assets->createSprite("newstickerspack_popup_bg"), true);
    addPrize(getIllustration(), "newstickerspack/newstickerspack_popup", "newstickerspack_popup",
             StickerCollection::createPackStackNode(_packCount, {"win", _caseId}));
}

// --- new pages

NewStickerPagesPopup* NewStickerPagesPopup::create() { return autoreleased(new NewStickerPagesPopup); }

NewStickerPagesPopup::NewStickerPagesPopup()
    : ComposedPopup(kReward, 1120, kCloseButton | kTapOutside | kCityThemed), _sheet(kFolder + "newstickerspages/newstickerspages_popup.plist") {}

void NewStickerPagesPopup::buildContent() {
    AssetManager* assets = AssetManager::getInstance();
    addTitle(TextManager::getText("NewStickersPagesPopupTitle"));
    getTitle()->fitToWidth({850, 9999});
    addIllustration(920, 600, 10);
    getIllustration()->setPicture(assets->createSprite("newstickerspages_popup_bg"), true);
    addPrize(getIllustration(), "newstickerspages/newstickerspages_popup", "newstickerspages_popup",
             assets->createSprite("newstickerspages_popup_book"));
    addDescription(TextManager::getText("NewStickersPagesPopupDesc"), 1020);
    getDescription()->setMarkedColor({15, 179, 244});
    addButtons(nullptr, 20, 20);
}

}  // namespace vorlane
