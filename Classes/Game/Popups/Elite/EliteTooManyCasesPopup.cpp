/*
 * Tells how many elite cases still have to be completed before another can be opened, with a
 * counter on the picture and a sentence below. Both rest on the same two numbers, taken from the
 * player once in buildContent().
 */
#include "Popups/Elite/EliteTooManyCasesPopup.h"

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

EliteTooManyCasesPopup* EliteTooManyCasesPopup::create(bool collectionMode) { return autoreleased(new EliteTooManyCasesPopup(collectionMode)); }

void EliteTooManyCasesPopup::buildContent() {
    const Player* player = Player::getInstance();
    // Enough completed cases to leave kLimit - 1 = 2 open. With 5 elite cases, 2 of them with a
    // medal, needed is 5 - 2 = 3: the counter shows 2/3 and the text asks for 3 - 2 = 1 more.
    const int completed = player->getEliteCasesWithMedalCount(), needed = player->getEliteCasesCount() - (kLimit - 1);
    addTitle(TextManager::getText("VR_EliteTooManyCasesPopupTitle"));
    // The height is practically unlimited, so only the width of 1000 makes the title shrink.
    getTitle()->fitToWidth(CCSize(1000, 9999));
    addIllustration(900, 480, 20);
    getIllustration()->setPicture("elitetoomanycases_popup_bg");
    _addCounter(completed, needed);
    const std::string mode = TextManager::getText(_collectionMode ? "CollectionModeInSentence" : "EliteModeInSentence");
    const std::string key =
        player->getReplayingCasesCount() < 1 ? "CollectionModeProhibitedPopupDescription1" : "CollectionModeProhibitedPopupDescription2";
    addDescription(TextManager::getTextWithArgs(key, {std::to_string(needed - completed), mode}), 1100, 20);
    getDescription()->setMarkedColor({244, 179, 15});
    addButtons(nullptr, 0);
}

// Rings that were won, of those that it takes.
void EliteTooManyCasesPopup::_addCounter(int completed, int needed) {
    CCNode* counter = addGroup(getIllustration()->getFront(), {240, 110});
    addSprite(counter, "elitetoomanycases_counter_bg");
    addLabel(counter, std::to_string(completed) + "/" + std::to_string(needed), TextStyle(64, {79, 36, 7}), TextStroke::none, CCPointZero);
}

}  // namespace vorlane
