#include "Popups/Rewards/EliteUnlockedPopup.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Effect/ShineParticleEmitter.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kArt = "data/app/ui/popup/elite/elitemodeunlocked_popup";
constexpr CCPoint kPreviewPlace{0, -30}, kIconPlace{-150, 170};
constexpr float kPreviewWidth = 414;

std::string findPreview() {
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId();
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath("common:case_preview_" + std::to_string(caseId), ".webp"));
    return path.empty() ? "data/app/ui/map/map_case_preview_default.webp" : path;
}

}  // namespace

EliteUnlockedPopup* EliteUnlockedPopup::create() { return autoreleased(new EliteUnlockedPopup); }

EliteUnlockedPopup::EliteUnlockedPopup() : ComposedPopup(kGrey, 1140, kCloseButton | kTapOutside | kCityThemed) {
    utils::loadSpriteSheet(kArt + ".plist");
}

EliteUnlockedPopup::~EliteUnlockedPopup() { utils::unloadSpriteSheet(kArt + ".plist"); }

void EliteUnlockedPopup::buildContent() {
    addTitle(TextManager::getText("VR_EliteModeUnlockedPopupTitle"), 0);
    getTitle()->fitToWidth(CCSize(910, 9999));
    addIllustration(900, 646, 20);
    getIllustration()->setPicture(AssetManager::getInstance()->createSprite("elitemodeunlocked_popup_bg"), true);
    _addShine(CCPointZero, 1.25f, 8);
    _addPreview();
    _addShine({-180, 170}, 0.6f, 5);
    if (CCSprite* icon = AssetManager::getInstance()->createSprite("elitemodeunlocked_popup_icon")) {
        icon->setScale(0.9f);
        getIllustration()->addNode(icon, kIconPlace, 0, false);
    }
    _addSparkles();
    addDescription(TextManager::getText("VR_EliteModeUnlockedPopupDesc"), 880, 0, 0, false);
    addButtons(nullptr, 0, 20);
}

void EliteUnlockedPopup::_addShine(const CCPoint& position, float scale, float secondsPerTurn) {
    CCSprite* shine = AssetManager::getInstance()->createSprite("elitemodeunlocked_shine");
    if (!shine) return;
    shine->setScale(scale);
    shine->runAction(CCRepeatForever::create(CCRotateBy::create(secondsPerTurn, 360)));
    getIllustration()->addNode(shine, position, 0, false);
}

void EliteUnlockedPopup::_addPreview() {
    if (CCSprite* preview = CCSprite::create(findPreview())) {
        utils::scaleToWidth(preview, kPreviewWidth, true);
        getIllustration()->addNode(preview, kPreviewPlace, 0, false);
    }
    if (CCSprite* border = AssetManager::getInstance()->createSprite("elitemodeunlocked_popup_case_border"))
        getIllustration()->addNode(border, kPreviewPlace, 0, false);
}

void EliteUnlockedPopup::_addSparkles() {
    ShineParticleEmitter* sparkles =
        ShineParticleEmitter::create(utils::getPvrPath(kArt), "elitemodeunlocked_particle_star", 100, 100, 0.5f, 0.75f);
    if (!sparkles) return;
    sparkles->start();
    getIllustration()->addNode(sparkles, kIconPlace, 0, false);
}

}  // namespace vorlane
