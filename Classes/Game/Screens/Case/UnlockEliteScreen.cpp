#include "Screens/Case/UnlockEliteScreen.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Screens/Case/caseLabels.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

constexpr float kIconHeight = 480;  // above the seam

}  // namespace

UnlockEliteScreen* UnlockEliteScreen::create() { return autoreleased(new UnlockEliteScreen); }

UnlockEliteScreen::UnlockEliteScreen() : TransitionScreen(true, false) {
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    _addBar(getTopPart(), {0, 0}, -2);
    _addBar(getBottomPart(), {0, 1}, 6);
    _addMode(current && current->isReplayed());
    if (current) _addCase(current);
}

// A golden edge along the seam.
void UnlockEliteScreen::_addBar(CCNode* part, const CCPoint& anchor, float y) {
    CCSprite* bar = addSprite(part, "transition_elite_bar", {0, y});
    bar->setAnchorPoint(anchor);
    bar->setScaleX(getWindowSize().width / bar->getContentSize().width);
}

void UnlockEliteScreen::_addMode(bool isCollection) {
    const float middle = getWindowSize().width / 2;
    const char* icon = isCollection ? "transition_icon_collection_big" : "transition_icon_elite_big";
    addSprite(getTopPart(), icon, {middle, kIconHeight})->setScale(2);
    const std::string name = TextManager::toUpperCase(TextManager::getText(isCollection ? "CollectionMode" : "VR_EliteMode"));
    Textfield* title = Textfield::createWithGradient(name, TextStyle(64), TextStroke(4, ccBLACK, {0, -1}, 200), 13);
    title->setScale(1.8f);
    title->setPosition(middle, kIconHeight - 230);
    getTopPart()->addChild(title);
}

void UnlockEliteScreen::_addCase(const Case* current) {
    const std::string number = std::to_string(CurrentCity::getInstance()->getCurrentCaseNumber());
    float y = -360;
    for (const std::string& line : {TextManager::getTextWithArgs("CaseNumberLowerCase", {number}), current->getName()}) {
        Textfield* text = createCaseLabel(line, 64, 3);
        text->fitInto(CCSize(getWindowSize().width - 300, 9999), 1.25f);
        text->setPosition(getWindowSize().width / 2, y);
        getBottomPart()->addChild(text);
        y -= 90;
    }
}

// --- the lock opens between the closed halves

void UnlockEliteScreen::onCloseFinished() { utils::callAfterDelay(this, &UnlockEliteScreen::_playUnlock, 0.75f); }

void UnlockEliteScreen::_playUnlock() {
    if (GAFAsset* asset = GAFAsset::create("data/app/anim/cs_anim_unlock.gaf")) {
        GAFAnimatedObject* film = asset->createObjectAndRun(false);
        film->setScale(2);
        film->setPosition(getWindowSize().width / 2, getWindowSize().height / 2 - 18);
        addChild(film);
    }
    utils::callAfterDelay(this, &UnlockEliteScreen::_playUnlockSound, 0.2f);
    utils::callAfterDelay(this, &UnlockEliteScreen::_finishClosing, 1.3595f);
}

void UnlockEliteScreen::_playUnlockSound() { SoundManager::getInstance()->playEffect("case/cse_newstage"); }

}  // namespace vorlane
