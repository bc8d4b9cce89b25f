#include "Popups/Elite/EliteTooManyCasesPopup.h"

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const std::string kSheet = "data/app/ui/popup/elite/elitetoomanycases_popup.plist";

}  // namespace

EliteTooManyCasesPopup* EliteTooManyCasesPopup::create(bool collectionMode) { return autoreleased(new EliteTooManyCasesPopup(collectionMode)); }

EliteTooManyCasesPopup::EliteTooManyCasesPopup(bool collectionMode)
    : ComposedPopup(kBlue, 1200, kTapOutside | kCityThemed), _collectionMode(collectionMode) {
    utils::loadSpriteSheet(kSheet);
}

EliteTooManyCasesPopup::~EliteTooManyCasesPopup() { utils::unloadSpriteSheet(kSheet); }

void EliteTooManyCasesPopup::buildContent() {
    const Player* player = Player::getInstance();
    const int completed = player->getEliteCasesWithMedalCount(), needed = player->getEliteCasesCount() - (kLimit - 1);
    addTitle(TextManager::getText("VR_EliteTooManyCasesPopupTitle"));
    getTitle()->fitToWidth(CCSize(1000, 9999));
    addIllustration(900, 480, 20);
    getIllustration()->setPicture(AssetManager::getInstance()->createSprite("elitetoomanycases_popup_bg"), true);
    _addCounter(completed, needed);
    const std::string mode = TextManager::getText(_collectionMode ? "CollectionMode" : "VR_EliteMode");
    const std::string key = player->getReplayingCasesCount() < 1 ? "CollectionModeProhibitedPopupDescription1" : "CollectionModeProhibitedPopupDescription2";
    addDescription(TextManager::getTextWithArgs(key, {std::to_string(needed - completed), mode}), 1100, 20);
    addButtons(nullptr, 0);
}

// Rings that were won, of those that it takes.
void EliteTooManyCasesPopup::_addCounter(int completed, int needed) {
    CCNode* counter = CCNode::create();
    if (CCSprite* ground = AssetManager::getInstance()->createSprite("elitetoomanycases_counter_bg")) counter->addChild(ground);
    TextStyle style(0, 64);
    style.color = {79, 36, 7};
    Textfield* text = Textfield::create(std::to_string(completed) + "/" + std::to_string(needed), style, TextStroke::none);
    if (text) counter->addChild(text);
    getIllustration()->addNode(counter, CCPoint(240, 110), 0, false);
}

}  // namespace vorlane
