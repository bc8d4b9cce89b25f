/*
 * Carries an action from the button to its outcome. onSuspectAction checks the stars and remembers
 * the box in actionTarget; once they are spent, onStarsSpent leads to a talk or an arrest. An
 * arrest is recorded first and then played by ArrestScene, which needs the suspect shown large and
 * calls back with the killer's or the innocent's ending. Interaction is blocked from the payment
 * on, and each path has to release it itself or leave the tab.
 */
#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popups/Rewards/NotEnoughStarsPopup.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/Suspects/ArrestScene.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"
#include "Screens/Case/Suspects/SuspectBox.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

// What is done with a suspect: talks, and the arrest.
namespace vorlane {

// --- the announcement: a banner across the wall, then the buttons

void CaseScreenSuspects::_announceArrest() {
    _playMoodMusic();
    _addBanner();
    // The buttons wait for the banner to pass, then fade in while they shrink to their size. Fade
    // and scale are separate actions so that they overlap.
    for (ControlButton* button : _shown.actionButtons) {
        if (!button) continue;
        button->setOpacity(0);
        button->setScale(1.6f);
        button->runAction(CCSequence::create(CCDelayTime::create(2.1f), CCFadeIn::create(0.5f)));
        button->runAction(CCSequence::create(CCDelayTime::create(2.1f), CCEaseSineOut::create(CCScaleTo::create(0.8f, 1))));
    }
    // The banner is gone by then, though the buttons go on shrinking until 2.9 seconds.
    utils::callAfterDelay(this, &CaseScreenSuspects::_onAnnounced, 2.5f);
}

void CaseScreenSuspects::_addBanner() {
    const CCSize window = getWindowSize();
    CCNode* banner = CCNode::create();
    banner->setPosition(window.width / 2, window.height / 2 - 60);
    CCSprite* ground = addSprite(banner, "casescreen_suspect_charge_anim_gradient");
    // Starts flat and opens in height; the width reaches past both edges of the window.
    ground->setScale((window.width + 200) / ground->getContentSize().width, 0);
    ground->setOpacity(0);
    ground->runAction(CCSequence::create(CCFadeTo::create(0.2f, 200), CCDelayTime::create(1.7f), CCFadeOut::create(0.3f)));
    const float width = ground->getScaleX();
    // Runs beside the fade above; both last 2.2 seconds, as do the two of the text, so everything
    // vanishes together before the banner removes itself at 2.5.
    ground->runAction(
        CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.4f, width, 1)), CCDelayTime::create(1.5f), CCScaleTo::create(0.3f, width, 0)));

    const std::string words = TextManager::toUpperCase(TextManager::getText("MsgCharge"));
    Textfield* text = Textfield::createWithGradient(words, TextStyle(64), TextStroke(2, {103, 19, 4}), 6);
    text->fitInto(CCSize(0.85f * window.width, window.height), 2.4f);
    text->setPositionX(1000);
    text->setOpacity(0);
    text->runAction(CCSequence::create(CCFadeIn::create(0.2f), CCDelayTime::create(1.7f), CCFadeOut::create(0.3f)));
    // Rushes in from the right, drifts slowly across the middle and rushes out to the left.
    text->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(0.4f, {100, 0})), CCMoveTo::create(1.5f, {-100, 0}),
                                       CCMoveTo::create(0.3f, {-1000, 0})));
    banner->addChild(text);
    banner->runAction(CCSequence::create(CCDelayTime::create(2.5f), CCRemoveSelf::create()));
    addChild(banner, 1);
}

void CaseScreenSuspects::_onAnnounced() { setInteractionBlocked(false); }

// Cuts off an announcement that may be running, so scale and opacity are set to their final values
// by hand. While a lesson is on, the buttons stay hidden even if they are asked to show.
void CaseScreenSuspects::_fadeActionButtons(bool show) {
    for (ControlButton* button : _shown.actionButtons) {
        if (!button) continue;
        button->stopAllActions();
        button->setScale(1);
        button->setVisible(show && _shown.lesson == Lesson::None);
        button->setOpacity(255);
    }
}

// --- what the player does with a suspect

void CaseScreenSuspects::onSuspectAction(SuspectBox* box, ControlButton* button) {
    if (_shown.moving || _blocked) return;
    // Repeating a talk is free: it skips the stars, the blocking and actionTarget.
    if (box->getAction() == SuspectBox::kRepeat) return _talk(box, true);
    const int cost = box->getStarCost();
    if (Player::getInstance()->getAvailableStars(getCase()->getId()) < cost) return NotEnoughStarsPopup::create()->enqueue(Popup::kLast);
    // Set before anything is spent, because onStarsSpent learns from it what was paid for.
    _shown.actionTarget = box;
    setInteractionBlocked(true);
    getScreen()->closeAllPopups();
    StarCounter* stars = VorlaneGame::getInstance()->getStarCounter();
    // With nothing to pay, or no counter to pay from, no stars fly and the action follows at once.
    if (cost < 1 || !stars) return onStarsSpent();
    // The button's place is known in its parent's coordinates and the stars fly in those of the
    // counter's parent, so it goes through world space.
    const CCPoint target = button->getParent()->convertToWorldSpace(button->getPosition());
    stars->spendStars(cost, stars->getParent()->convertToNodeSpace(target), this, 1);
}

void CaseScreenSuspects::onStarsSpent() {
    // Nothing awaits payment, for instance because onHide has reset _shown meanwhile.
    if (!_shown.actionTarget) return;
    if (_shown.actionTarget->getAction() == SuspectBox::kArrest) _arrest();
    else _talk(_shown.actionTarget, false);
}

void CaseScreenSuspects::_talk(SuspectBox* box, bool repeat) {
    getScreen()->closeAllPopups();
    // Only a new talk counts towards the trophies.
    if (!repeat) TrophyManager::getInstance()->onSuspectTalked();
    box->getNode()->talk(repeat);
}

// --- the arrest

void CaseScreenSuspects::_arrest() {
    _removeLargeButton();
    _recordArrest(_shown.actionTarget->getNode()->getId());
    if (_shown.zoomedBox) return _playArrest();
    // Set before zooming in, as the scene can't start until the large portrait is there.
    _shown.arrestPending = true;
    _zoomIn(_shown.actionTarget, false);
}

// Before the player sees anything of it, so that nobody can take an arrest back by leaving the game.
void CaseScreenSuspects::_recordArrest(int suspectId) {
    Player* player = Player::getInstance();
    player->saveTogether([=] {
        const bool isKiller = getCase()->isKiller(suspectId);
        TrophyManager::getInstance()->onArrest(isKiller);
        if (isKiller) {
            if (player->isInTutorial()) player->winMedal(getCase()->getId(), kBronzeMedal);
            // Leaves early, so what follows is for the innocent only: he is noted as accused, the
            // stars are committed and the progress is saved.
            return getCase()->getChargeNode()->markDone();
        }
        getCase()->addAccusedSuspect(suspectId);
        player->commitAvailableStars();
        getCase()->saveProgress();
    });
}

void CaseScreenSuspects::_playArrest() {
    SuspectNode* suspect = _shown.actionTarget->getNode();
    const bool isKiller = getCase()->isKiller(suspect->getId());
    const auto goOn = [this, isKiller] {
        if (isKiller) _onKillerArrested();
        else _onInnocentArrested();
    };
    // Portrait, evidence and panel are lent to the scene and remain the tab's; the scene itself
    // goes away after a wrong arrest.
    _shown.arrestScene = ArrestScene::create(suspect, isKiller, _shown.portrait, _shown.evidence, _shown.panel, goOn);
    addChild(_shown.arrestScene, 1);
    _shown.arrestScene->start();
}

// Interaction stays blocked, since the case moves on to its end from here.
void CaseScreenSuspects::_onKillerArrested() {
    TrophyManager::getInstance()->announceArrest();
    endMoodMusic();
    getScreen()->closeAllPopups();
    getCase()->getChargeNode()->showEnd();
}

void CaseScreenSuspects::_onInnocentArrested() {
    // Cleared first: the action is over, and the next one sets its own target.
    SuspectBox* box = std::exchange(_shown.actionTarget, nullptr);
    box->endAction();
    // A reference to the slot, which is emptied but not erased, so that the other buttons keep the
    // index of their box.
    ControlButton*& button = _shown.actionButtons[static_cast<std::size_t>(box->getIndex())];
    if (button) button->removeFromParent();
    button = nullptr;
    _shown.arrestScene->removeFromParent();
    _shown.arrestScene = nullptr;
    _showStoredVerdict();
    // The killer is still free, so the mood of the arrest goes on.
    _playMoodMusic();
    // In the tutorial the block lasts until the explanation has been read; _onWrongArrestExplained
    // lifts it.
    if (!Player::getInstance()->isInTutorial()) return setInteractionBlocked(false);
    utils::callAfterDelay(this, &CaseScreenSuspects::_explainWrongArrest, 1);  // the stamp is seen for a while before words cover it
}

// The first time the chief says what was wrong.
void CaseScreenSuspects::_explainWrongArrest() {
    TutorialManager* tutorial = TutorialManager::getInstance();
    const CCPoint place(getWindowSize().width / 2 + 425, getWindowSize().height / 2 - 105);  // leaves free what is to be compared
    tutorial->showMessage(place.x, place.y, "VR_TutoArrestWrongGuy", TutorialManager::kChief, TutorialManager::kThinking, 1060, 400);
    tutorial->showContinueButton(this, &CaseScreenSuspects::_onWrongArrestExplained);
}

void CaseScreenSuspects::_onWrongArrestExplained() {
    setInteractionBlocked(false);
    _zoomOut();
}

}  // namespace vorlane
