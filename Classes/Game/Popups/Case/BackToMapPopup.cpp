/*
 * Asks whether to leave the case, with a speaker and a bubble in front of a picture of the city's
 * map. buildContent has to add the illustration first, since the map, the speaker and the bubble
 * are all put into it. hasMap decides who speaks and which question is asked, because one city
 * leads back to a list of cases. Confirming sends the case screen back and closes the popup;
 * cancelling only closes it.
 */
#include "Popups/Case/BackToMapPopup.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Font/Textfield.h"
#include "Screens/Case/CaseScreen.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kPictureWidth = 930, kPictureHeight = 460;
// In cocos2d the lower number is offered a touch first.
constexpr int kButtonPriority = -12;
constexpr int kCityOfChosenCases = 90;  // there is no map, but a list of cases

bool hasMap() { return CurrentCity::getInstance()->getCityId() != kCityOfChosenCases; }

ControlButton* createButton(const std::string& textKey, int color, BackToMapPopup* popup, CCControlSelector selector) {
    const std::string text = TextManager::toUpperCase(TextManager::getText(textKey));
    ControlButton* button = ControlButton::createColoredWithTitle(text, color, CCSize(430, 140), popup, selector);
    button->setTouchPriority(kButtonPriority);
    return button;
}

}  // namespace

BackToMapPopup* BackToMapPopup::create() { return autoreleased(new BackToMapPopup); }

void BackToMapPopup::buildContent() {
    addIllustration(kPictureWidth, kPictureHeight, 20, 90);
    _addMap();
    _addSpeaker();
    _addBubble();
    _addButtons();
}

// The first city's map comes with the popup, the others with their city.
void BackToMapPopup::_addMap() {
    const int city = CurrentCity::getInstance()->getCityId();
    if (city == 1) return getIllustration()->setPicture("backtomap_map");
    const std::string folder = "city_" + std::to_string(city);
    // For city 7 this is "city_7/common/ui/backtomap_map_city_7.webp". If the picture can't be
    // loaded, the popup goes on without a map.
    CCSprite* map = CCSprite::create(FileUtils::resolveContentPath(folder + "/common/ui/backtomap_map_" + folder + ".webp"));
    if (!map) return;
    utils::scaleToWidth(map, kPictureWidth, true);
    getIllustration()->setPicture(map, false);
}

void BackToMapPopup::_addSpeaker() {
    // Without this character in the city the question still appears, with nobody beside it.
    const Npc* speaker = CurrentCity::getInstance()->getNpcByName(hasMap() ? "partner" : "policeChief");
    if (!speaker) return;
    NpcGAF* film = NpcGAF::create(utils::resolveGafPath(speaker->getId()), "dynamic", "");
    film->setScale(1.2f);
    getIllustration()->addNode(film, {-500, 200}, 0, false);
}

void BackToMapPopup::_addBubble() {
    const CCSize size(450, 200);
    CCNode* bubble = addGroup(getIllustration()->getFront(), {150, 70});
    addPanel(bubble, "backtomap_bubble", size);
    CCSprite* arrow = addSprite(bubble, "backtomap_bubble_arrow");
    arrow->setFlipX(true);
    arrow->setScale(0.8f);
    // Makes the arrow overlap the lower edge of the bubble, at -100. An arrow 60 high is centred
    // at -100 - 30 + 43 = -87; scaled to 0.8 about its middle it reaches up to -63, so no gap
    // shows between the two.
    arrow->setPosition(-150, -size.height / 2 - arrow->getContentSize().height / 2 + 43);
    const std::string question = TextManager::getText(hasMap() ? "BackToMap" : "BackToSelector");
    addText(bubble, question, TextStyle(64, ccBLACK), TextStroke::none, CCPointZero, {size.width - 40, size.height - 40}, 1.25f);
}

void BackToMapPopup::_addButtons() {
    addButtons(createButton("BtnOkay", kButtonGreen, this, &BackToMapPopup::onButtonClicked), 20, 0, 0);
    getButtons()->setSecondButton(createButton("BtnCancel", kButtonBlue, this, &BackToMapPopup::_onCancel), 0);
}

void BackToMapPopup::onButtonClicked(CCObject* sender, unsigned event) {
    auto* screen = dynamic_cast<CaseScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    // On any other screen there is nothing to leave, and the popup stays open.
    if (!screen) return;
    screen->goBackToMap();
    close();
}

}  // namespace vorlane
