#include "Screens/Stage/HOTutorial.h"

#include <algorithm>

#include "App/CheckpointTracker.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HOScene.h"
#include "Screens/Stage/HOScreen.h"
#include "Screens/Stage/IdleHelp.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kCloseUp = 2;
constexpr float kReminderTime = 7;
constexpr int kTop = 9999;

}  // namespace

HOTutorial::HOTutorial(HOScreen* screen, bool isFirstScene) : _screen(screen), _isFirstScene(isFirstScene) {}

HOTutorial::~HOTutorial() { _clear(); }

HOTutorial* HOTutorial::create(HOScreen* screen) {
    if (getGoals(screen->getStageNode()).empty()) return nullptr;
    auto* tutorial = autoreleased(new HOTutorial(screen, screen->getStageNode()->getId() == kFirstInvestigation));
    return tutorial;
}

std::vector<std::string> HOTutorial::getGoals(StageNode* stage) {
    if (!Player::getInstance()->isInTutorial()) return {};
    if (stage->getId() == kFirstInvestigation) return {"newspaper", "car", "tricycle", "fx_cigarette", "knife", "fx_deadbody"};
    if (stage->getId() == kSecondInvestigation) return {"watermelon", "tricycle", "wheel", "tornfabric", "wateringcan", "mailbox"};
    return {};
}

void HOTutorial::start() {
    if (!_isFirstScene) return;
    _screen->getIdleHelp()->setEnabled(false);
    _screen->getBottomBar()->getHintPanel()->setEnabled(false);
    _allowZoom(false);
    _enter(Step::FindByName);
}

// --- steps. Each one has its item; a scene without it goes on to the next.

namespace {

const char* const kSubjects[] = {"newspaper", "tricycle", "fx_cigarette", "fx_cigarette"};

}  // namespace

void HOTutorial::_enter(Step step) {
    _clear();
    _step = step;
    const auto index = static_cast<std::size_t>(step);
    const HOItem* item = index < std::size(kSubjects) ? _screen->findGoal(kSubjects[index]) : nullptr;
    if (index < std::size(kSubjects) && !item) {
        _enter(static_cast<Step>(index + 1));
        return;
    }
    const CCSize window = getWindowSize();
    switch (step) {
        case Step::FindByName:
            _screen->getBottomBar()->getItemList()->showTutorialHighlight(true);
            _explain("VR_TutoFindNewspaper", item->getNode()->getPosition());
            _pointOut(item, 1);
            break;
        case Step::UseHint:
            _screen->getBottomBar()->getHintPanel()->setEnabled(true);
            _pointAtHints();
            _explain("VR_TutoFoundNewspaper", CCPointZero);
            break;
        case Step::ZoomIn:
            _allowZoom(true);
            _showFingers("tuto_anim_zoom.gaf");
            _explain("VR_TutoZoomIn", {0, window.height});
            break;
        case Step::FindSmall:
            _allowZoom(false);
            _screen->getScene()->zoomTo(item, kCloseUp, 0.6f);
            _explain("VR_TutoFindCigarette", {0, window.height});
            _pointOut(item, kCloseUp);
            break;
        case Step::ZoomOut:
            _allowZoom(true);
            _showFingers("tuto_anim_dezoom.gaf");
            _explain("VR_TutoZoomOut", {0, window.height});
            break;
        case Step::FindRest:
            _screen->getScene()->zoomOut(0.6f);
            _explain("VR_TutoFind3Remaining", CCPointZero);
            TutorialManager::getInstance()->showContinueButton(this, &HOTutorial::_letPlay, true);
            break;
    }
}

void HOTutorial::_enterSoon(Step step) {
    _screen->runAction(CCSequence::create(CCDelayTime::create(1.5f), CCCallFunc::create([this, step](CCNode*) { _enter(step); })));
}

void HOTutorial::_letPlay() {
    _clear();
    _allowZoom(true);
    _screen->getIdleHelp()->setEnabled(true);
    _screen->getBottomBar()->getHintPanel()->setEnabled(true);
    _screen->getTopBar()->resumeCombo();
}

void HOTutorial::update(float dt) {
    const float scale = _screen->getScene()->getPanZoom()->getScale();
    if (_step == Step::ZoomIn && scale > 1.05f) _enter(Step::FindSmall);
    if (_step == Step::ZoomOut && scale < kCloseUp * 0.95f) _enter(Step::FindRest);
    if (_isFirstScene || _idleTime < 0) return;
    _idleTime += dt;
    if (_idleTime < kReminderTime || _screen->getBottomBar()->getHintPanel()->getHintsLeft() == 0) return;
    _idleTime = -1;
    _pointAtHints();
}

bool HOTutorial::mayFind(const HOItem* item) const {
    switch (_step) {
        case Step::FindByName: return item->getName() == "newspaper";
        case Step::UseHint: return item->getName() == "tricycle";
        case Step::ZoomIn:  // who sees it already needs no closer look
        case Step::FindSmall: return item->getName() == "fx_cigarette";
        case Step::ZoomOut: return false;
        case Step::FindRest: break;
    }
    return true;
}

void HOTutorial::onFound(HOItem* item) {
    _clear();
    _idleTime = 0;
    if (_step == Step::FindRest) return;
    _screen->getTopBar()->pauseCombo();
    _enterSoon(static_cast<Step>(static_cast<int>(_step) + 1));
}

void HOTutorial::onHintGiven() {
    _clear();
    _idleTime = 0;
    if (_step != Step::UseHint) return;
    _screen->getBottomBar()->getHintPanel()->setEnabled(false);
    CheckpointTracker::getInstance()->passCheckpoint("FIRST_HO_HINT_USED");
}

// --- what the player sees

// Somebody speaks, in the half of the window where the subject isn't.
void HOTutorial::_explain(const char* text, const CCPoint& subject) {
    const CCRect area = _screen->getPlayArea();
    const float y = subject.y > area.getMidY() ? area.getMinY() + 190 : area.getMaxY() - 220;
    TutorialManager::getInstance()->showMessage(area.getMidX(), y, text, TutorialManager::kHarper, TutorialManager::kSmiling, 1300, 340);
}

// A ring of light around an item, which moves and grows with the picture.
void HOTutorial::_pointOut(const HOItem* item, float zoom) {
    const CCNode* node = item->getNode();
    const CCSize size = node->getContentSize();
    CCSprite* ring = CCSprite::createWithSpriteFrameName("tuto_highlight");
    Textfield* label = Textfield::create(TextManager::getText("VR_TutoTap"), TextStyle(64), TextStroke(4));
    if (!ring || !label) return;
    const float ringScale = (std::max(size.width, size.height) + 60) / ring->getContentSize().width;
    ring->setScale(ringScale);
    pulseForever(ring, ringScale, ringScale * 1.15f, 0.4f, 0.4f);
    label->setPosition(0, size.height / 2 + 110 / zoom);
    pulseForever(label, 1 / zoom, 1.15f / zoom, 0.4f, 0.4f);
    _mark = CCNode::create();
    _mark->setPosition(node->getPosition());
    _mark->addChild(ring);
    _mark->addChild(label);
    node->getParent()->addChild(_mark, kTop);
}

void HOTutorial::_pointAtHints() {
    const CCPoint place = _screen->getBottomBar()->getHintPanel()->getPosition();
    TutorialManager::getInstance()->showArrow(place.x, place.y + 110, 0);
}

void HOTutorial::_showFingers(const char* film) {
    GAFAsset* asset = GAFAsset::create(std::string("data/app/anim/") + film);
    if (!asset) return;
    const CCRect area = _screen->getPlayArea();
    _fingers = asset->createObjectAndRun(true);
    _fingers->setPosition(area.getMidX(), area.getMidY());
    _screen->getEffectsLayer()->addChild(_fingers);
}

void HOTutorial::_allowZoom(bool on) {
    LayerPanZoom* picture = _screen->getScene()->getPanZoom();
    picture->setPanEnabled(on);
    picture->setZoomEnabled(on);
}

void HOTutorial::_clear() {
    TutorialManager* guide = TutorialManager::getInstance();
    guide->hideMessage();
    guide->hideArrow();
    guide->hideHighlight();
    if (_fingers) _fingers->removeFromParent();
    _fingers = nullptr;
    if (_mark) _mark->removeFromParent();
    _mark = nullptr;
}

}  // namespace vorlane
