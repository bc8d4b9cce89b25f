/*
 * Shows how long the analysis of a sample still takes, and leads to the result once it is there.
 * buildContent lays out the picture, the bubble and the buttons, then calls _refresh at once and
 * every second from then on. While the analysis runs, _refresh rewrites the clock and lets
 * _showOffer keep the paid second button up to date; afterwards it stops its own timer and
 * exchanges the buttons. The bubble must be built before the first _refresh, which writes into its
 * texts.
 */
#include "Popups/Case/AnalysisInProgressPopup.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/SampleNode.h"
#include "Case/instantAnalysis.h"
#include "Effect/NpcGAF.h"
#include "Font/Textfield.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/Lab/SampleBox.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1200, kPictureHeight = 480;
constexpr int kHoursMinutesSeconds = 3;

}  // namespace

AnalysisInProgressPopup* AnalysisInProgressPopup::create(SampleBox* box) { return autoreleased(new AnalysisInProgressPopup(box)); }

// The box must not be null, as its sample is read here. The sample is then kept alive by the
// popup, while the box is held weakly and may go first.
AnalysisInProgressPopup::AnalysisInProgressPopup(SampleBox* box)
    : ComposedPopup(kBlue, kWidth, kCloseButton | kTapOutside | kCityThemed), _box(box), _sample(box->getSample()) {}

void AnalysisInProgressPopup::buildContent() {
    addTitle(TextManager::getText(_sample->getName()));
    getTitle()->fitToWidth(CCSize(kWidth - 240, 9999));
    addIllustration(kWidth - 60, kPictureHeight, 30, 0, 0);
    getIllustration()->setPicture(createCityPicture("bg_forensics"), true);
    _addExpert();
    _addBubble();
    addButtons(_createButton(TextManager::toUpperCase(TextManager::getText("LabPopupConfirm")), kButtonGreen, &AnalysisInProgressPopup::_onConfirm),
               20);
    // Without an offer at this moment there is no description at all, which is why _refresh checks
    // for one.
    if (!_sample->getInstantOfferId().empty()) addDescription(TextManager::getText("LabPopupHint"), kWidth - 100, 24);
    // The timer first fires after a second; until then the bubble would be empty.
    _refresh(0);
    schedule(&AnalysisInProgressPopup::_refresh, 1);
}

// Stands on the lower edge of the picture.
void AnalysisInProgressPopup::_addExpert() {
    constexpr float kFilmSize = 400;
    const Npc* expert = _sample->getExpert();
    if (!expert) return;
    NpcGAF* character = NpcGAF::create(CurrentCity::getInstance()->getCityFolder() + "/" + expert->getResourcePath() + ".gaf", "dynamic", "");
    // 480 / 400 = 1.2, which makes the film as high as the picture.
    character->setScale(kPictureHeight / kFilmSize);
    getIllustration()->addNode(character, CCPoint(-561, kPictureHeight / 2.f), 0, false);
}

void AnalysisInProgressPopup::_addBubble() {
    CCNode* bubble = addGroup(getIllustration()->getFront(), {180, 60});
    addSprite(bubble, "analysisinprogress_bubble")->setScale(2);
    TextStyle style(32, ccBLACK);
    _words = Textfield::create("", style, TextStroke::none, CCSize(420, 0));
    _words->setPosition(25, 55);
    bubble->addChild(_words);
    style.fontSize = 76;
    _time = addLabel(bubble, "", style, TextStroke::none, {60, -45});
    addSprite(bubble, "analysisinprogress_timer", {-140, -43});
}

void AnalysisInProgressPopup::_refresh(float) {
    // Comes before the state and the times are read, so that they are up to date in this round.
    _sample->updateAnalysis();
    const bool isRunning = _sample->getState() == NodeState::Analysing;
    // Of 3600 seconds with 1290 elapsed, 2310 are left. Should the elapsed time run past the
    // whole, the clock below stays at zero.
    const int64_t left = isRunning ? _sample->getAnalysisTime() - _sample->getElapsedTime() : 0;
    _words->setString(TextManager::getText(isRunning ? "LabPopupReadyIn" : "LabPopupReady"));
    _words->fitInto(CCSize(480, 110), 1.4f);
    _time->setString(utils::formatClock(std::max<int64_t>(0, left), kHoursMinutesSeconds));
    if (getDescription()) getDescription()->setVisible(isRunning && !_sample->getInstantOfferId().empty());
    if (isRunning) {
        // _offer starts empty, so a sample without an offer never gets the second button.
        // Comparing ids also spares building a new button every second, perhaps under the player's
        // finger.
        if (_sample->getInstantOfferId() != _offer) _showOffer();
        return;
    }
    // Reached once, when the analysis is no longer running: the buttons set here are final.
    unschedule(&AnalysisInProgressPopup::_refresh);
    getButtons()->removeSecondButton();
    const std::string results = TextManager::toUpperCase(TextManager::getText("BtnGetResults"));
    getButtons()->setButton(_createButton(results, kButtonGreen, &AnalysisInProgressPopup::_onConfirm), 1);
}

void AnalysisInProgressPopup::_showOffer() {
    // Noted before anything else, so that the next _refresh finds nothing changed.
    _offer = _sample->getInstantOfferId();
    if (_offer.empty()) return getButtons()->removeSecondButton();
    // A price may not be known; the button then says in general words that it buys.
    std::string price = instantAnalysis::getPrice(_sample);
    if (price.empty()) price = TextManager::getText("ItemBuyButton");
    const std::string words = TextManager::toUpperCase(TextManager::getText("BtnInstantAnalyze"));
    ControlButton* button = _createButton(words + "\n" + price, kButtonGold, &AnalysisInProgressPopup::_onInstant);
    button->setContentFitRatio(0.9f, 0.85f);
    button->fitContent();
    getButtons()->setSecondButton(button, 1);
}

ControlButton* AnalysisInProgressPopup::_createButton(const std::string& text, int color, CCControlSelector selector) {
    return ControlButton::createColoredWithTitle(text, color, CCSize(430, 140), this, selector);
}

// --- buttons

void AnalysisInProgressPopup::_onInstant() {
    // Otherwise _refresh could still exchange the buttons while the popup closes.
    unschedule(&AnalysisInProgressPopup::_refresh);
    // If the box has gone in the meantime, nothing is bought and the popup just closes.
    if (_box) _box->buyResult();
    close();
}

// Serves both the first button and the one for the results. The state decides: only a finished
// result on the case screen leads to the lab tab, and in other cases the popup simply closes.
void AnalysisInProgressPopup::_onConfirm() {
    auto* screen = dynamic_cast<CaseScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    if (screen && _sample->getState() == NodeState::ResultReady) screen->showLabTab();
    close();
}

}  // namespace vorlane
