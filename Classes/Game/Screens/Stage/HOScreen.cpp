/*
 * Runs a hidden-object stage from building the scene to the last find. Items come from the scene
 * file, goals from the items and the bottom bar from the goals, so the building steps depend on
 * their order. Touches on the picture are resolved to a goal and end in _find, which sends the
 * item to the list, for things of the case after a scanner and before a popup. _keyNode is set
 * during that show and makes the end of the stage wait for the popup.
 */
#include "Screens/Stage/HOScreen.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/SampleNode.h"
#include "Case/StageNode.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Rewards/UnlockPopup.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HOScene.h"
#include "Screens/Stage/HOTutorial.h"
#include "Screens/Stage/HintGuide.h"
#include "Screens/Stage/IdleHelp.h"
#include "Screens/Stage/WrongTaps.h"
#include "Screens/Stage/findEffects.h"
#include "Screens/Stage/sceneGoals.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kTapReach = 100;  // a finger that goes further moves the picture
constexpr int kSixth = 6;
constexpr int kKeyItemPopup = 1;  // a tag
constexpr IdleHelp::Delays kUsualDelays{10, 5}, kTutorialDelays{5, 3};

}  // namespace

HOScreen::HOScreen(StageNode* stage, Teammate* partner, const std::string& mode)
    : StageScreen(stage, partner, mode), _items(CCArray::create()), _goals(CCArray::create()) {}

HOScreen::~HOScreen() = default;

HOScreen* HOScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = autoreleased(new HOScreen(stage, partner, "hidden_object"));
    return screen->init() ? screen : nullptr;
}

std::vector<std::string> HOScreen::getSoundEffects() {
    std::vector<std::string> effects = StageScreen::getSoundEffects();
    effects.insert(effects.end(), {"ho/ho_start", "ho/ho_find", "ho/ho_wrong", "ho/ho_help", "ho/ho_start_Slots", "bonus/bns_timeclock"});
    return effects;
}

// --- building

void HOScreen::buildContent() {
    TextManager::loadStageTexts(getCaseFolder() + "/" + getSceneName());
    _scene = HOScene::create(resolveStagePath(getSceneName() + ".webp"), getPlayArea());
    getSceneLayer()->addChild(_scene);
    _buildItems();
    _chooseGoals();
    _buildBottomBar();
    _buildHelp();
    _tutorial = HOTutorial::create(this);
    if (_tutorial) stopClock();
}

void HOScreen::_buildItems() {
    loadThings();
    const std::string animations = resolveStagePath("animations/" + getSceneName());
    int z = 0;
    for (const HOItem::Record& record : HOItem::readRecords(resolveStagePath(getSceneName() + ".json"))) {
        // Counted for skipped records too, so an item's depth is its position in the file whatever
        // is left out.
        ++z;
        if (record.nodeId >= 0 && !getStageNode()->hasKeyItem(record.nodeId)) continue;
        HOItem* item = HOItem::create(record, getSceneName());
        item->addTo(_scene->getItemLayer(), z, animations);
        _items->addObject(item);
    }
}

void HOScreen::_chooseGoals() {
    const std::vector<std::string> fixed = HOTutorial::getGoals(getStageNode());
    _goals = fixed.empty() ? sceneGoals::choose(_items, getQuotas()) : sceneGoals::findByNames(_items, fixed);
    // Kept apart from the array, which shrinks as found items reach the list, so its later count
    // would not tell how many there were.
    _goalCount = _goals->count();
    // The loop runs over a copy because bringForward changes the order of _goals.
    const RefPtr<CCArray> goals = CCArray::createWithArray(_goals);
    for (auto* item : goals->as<HOItem>()) {
        const auto* sample = dynamic_cast<SampleNode*>(_getKeyNode(item));
        // Goals fixed by the tutorial keep their given order.
        if (sample && fixed.empty() && sample->getAnalysisKind() == "autopsy") {
            sceneGoals::bringForward(_goals, item, getBottomBar()->getSlotCount());
        }
    }
}

void HOScreen::_buildBottomBar() {
    StageBottomBar* bar = getBottomBar();
    bar->initForItems(_goals);
    bar->buildHintPanel(getPartner());
    bar->getHintPanel()->setDelegate(this);
    // The factor is 1 for a window 2048 wide and 0.75 for one of 1536.
    bar->buildItemList(getWindowSize().width / 2048);
    bar->setEnabled(false);
}

void HOScreen::_buildHelp() {
    _wrongTaps = WrongTaps::create();
    _hint = HintGuide::create();
    // The first item is looked up through a function when the help needs it, since the list
    // changes with each find.
    _idleHelp = IdleHelp::create(
        Player::getInstance()->isInTutorial() ? kTutorialDelays : kUsualDelays, [this] { return getBottomBar()->getItemList()->getFirstItem(); },
        resolveStagePath("animations/" + getSceneName()));
    getOverlayLayer()->addChild(_wrongTaps, 1);
    getEffectsLayer()->addChild(_hint);
    addChild(_idleHelp);
}

// --- life

void HOScreen::playIntro() {
    _scene->playIntro();
    getBottomBar()->playSlotsIntro();
    SoundManager::getInstance()->playEffect("ho/ho_start");
    _addIntro();
}

void HOScreen::_addIntro() {
    const CCSize window = getWindowSize();
    // The animation carries startPlay as its callback, so the play begins from there and not from
    // playIntro.
    CCNode* intro = utils::loadCCBI("data/app/anim", "ho_intro_final.ccbi", "loop", this, &HOScreen::startPlay);
    if (!intro) return;
    intro->setPosition(window.width / 2 + 13, window.height / 2 - 160);
    intro->setScale(2.1f);
    // It rises from 160 points below the window's middle to 60 above it while it shrinks from 2.1
    // to 1.
    intro->runAction(CCEaseSineIn::create(CCMoveBy::create(2.15f, {0, 220})));
    intro->runAction(CCEaseSineIn::create(CCScaleTo::create(2.15f, 1)));
    getEffectsLayer()->addChild(intro);
}

void HOScreen::onPlayStarted() {
    _scene->getPanZoom()->setPanZoomDelegate(this);
    _scene->getPanZoom()->setTouchEnabledWithSwallow(true, true);
    getBottomBar()->setEnabled(true);
    if (_tutorial) _tutorial->start();
}

void HOScreen::update(float dt) {
    StageScreen::update(dt);
    // Stands before the return below, so the hint's visibility is also kept up to date during a
    // pause.
    _hint->setVisible(!_wrongTaps->isPausing());
    if (!isPlaying() || isPaused()) return;
    // Idle time does not count while a hint is showing or a popup is open.
    if (!_hint->getItem() && !PopupManager::getInstance()->getTopPopup()) _idleHelp->update(dt);
    if (_tutorial) _tutorial->update(dt);
    if (!_tutorial || !_tutorial->isFirstScene()) getBottomBar()->getItemList()->dimItemsOutside(_scene->getVisibleArea());
}

void HOScreen::onPauseChanged(bool paused) {
    _scene->getPanZoom()->setPanEnabled(!paused);
    _scene->getPanZoom()->setZoomEnabled(!paused);
    if (paused) getTopBar()->pauseCombo();
    else getTopBar()->resumeCombo();
    // Left alone for the pause around a thing of the case. That works because _showKeyItem sets
    // _keyNode before it pauses, and popupDidClose clears it only after resuming.
    if (!_keyNode) getBottomBar()->setEnabled(!paused);
}

void HOScreen::onPlayStopped() {
    _tutorial = nullptr;
    _hint->clear();
    _wrongTaps->endPause();
    _idleHelp->setEnabled(false);
    _scene->getPanZoom()->setTouchEnabled(false);
    for (auto* item : _items->as<HOItem>()) item->stopAnimation();
    // If the last find was a thing of the case, its popup is still to come, and popupDidClose
    // shows the end instead.
    if (!_keyNode) showStageOver();
}

// --- touches

bool HOScreen::_isInPlay(const CCPoint& point) const { return isPlaying() && !isPaused() && _goalCount > 0 && getPlayArea().containsPoint(point); }

HOItem* HOScreen::_findItemAt(const CCPoint& point) const {
    if (!_isInPlay(point)) return nullptr;
    CCArray* candidates = CCArray::create();
    for (auto* item : _goals->as<HOItem>()) {
        // Only goals the bar is asking for now can be found; one still waiting for a slot does not
        // react to a tap.
        if (!item->isFound() && getBottomBar()->hasItem(item)) candidates->addObject(item);
    }
    HOItem* item = _scene->findItemAt(point, candidates);
    // With no goal near the finger, a tap on the hint's hand counts for the item it points at.
    return !item && _hint->isHandAt(point) ? _hint->getItem() : item;
}

void HOScreen::onPanZoomTouchesBegan(CCSet* touches) {
    _isTap = false;
    // The item under the finger is remembered from the start of the touch; a second finger means
    // no item.
    _touchedItem = touches->count() == 1 ? _findItemAt(static_cast<CCTouch*>(touches->anyObject())->getLocation()) : nullptr;
}

void HOScreen::onPanZoomTap(CCTouch* touch) {
    _isTap = true;
    // A tap that meets nothing here keeps the item from the start of the touch. The tap has to be
    // reported before the end of the touch, which reads both fields.
    if (HOItem* item = _findItemAt(touch->getLocation())) _touchedItem = item;
}

void HOScreen::onPanZoomTouchesEnded(CCSet* touches) {
    // Taken out at once, so the item cannot be used again by a later touch.
    const RefPtr<HOItem> item = std::exchange(_touchedItem, nullptr);
    auto* touch = static_cast<CCTouch*>(touches->anyObject());
    const CCPoint point = touch->getLocation();
    if (!_isInPlay(point)) return;
    // Unless it was reported as a tap, the touch must stay close to its start: moving by 60 and 80
    // makes a distance of 100, which is already too far.
    if (item && !item->isFound() && (_isTap || point.getDistance(touch->getStartLocation()) < kTapReach)) {
        CCClickSeries::shared().setAnswered(*touch);
        _find(item, point);
    } else if (_isTap && !Player::getInstance()->isInTutorial()) {
        _wrongTaps->add(touch);
    }
}

// --- finds

void HOScreen::_find(HOItem* item, const CCPoint& point) {
    // Marked first, because the searches for touches and hints skip found items while this one is
    // still in _goals.
    item->setFound(true);
    item->showStill();
    if (item->isHinted()) _hint->clear();
    _idleHelp->restart();
    ++_foundCount;
    _noteForTrophies(item);
    _cheer(addFind(point, _foundCount == _goalCount));
    getBottomBar()->onItemFound(item);
    // From -1 at the left edge to 1 at the right: x = 500 in a window 2000 wide gives -0.5.
    const float pan = 2 * point.x / getWindowSize().width - 1;  // it is heard where it lies
    SoundManager::getInstance()->playEffectWithParams("ho/ho_find", false, 1, pan, 1);
    if (_getKeyNode(item)) _showKeyItem(item);
    else _flyToList(item);
    if (_tutorial) _tutorial->onFound();
    // Comes last, since stopping drops the tutorial used above and needs _keyNode to decide
    // whether the end is shown now.
    if (_foundCount == _goalCount) stopPlay();
}

void HOScreen::_cheer(int comboLevel) {
    // From level 5 on, a partner speaks up about every second time.
    if (comboLevel >= 5 && getPartner() && utils::random01() < 0.5f) getBottomBar()->showHintBubble(comboLevel);
}

void HOScreen::_noteForTrophies(HOItem* item) {
    TrophyStageData* trophies = TrophyManager::getInstance()->getStageData();
    trophies->itemsFound = _foundCount;
    if (_foundCount == kSixth) trophies->sixthItemTime = getElapsedTime();
    // The first find is in order by itself, and equal names stay in order. Once broken it stays
    // so: after Apple, Boat, Axe the flag is false, whatever follows.
    _isInOrder = !_lastFound || (_isInOrder && item->getText() >= _lastFound->getText());
    trophies->alphabetical = _isInOrder && _foundCount == _goalCount;
    _lastFound = item;
}

// The list takes the next item when this one arrives.
void HOScreen::_flyToList(HOItem* item) {
    // The callback holds its own reference to the item, as it runs later and takes the item out of
    // _goals.
    findEffects::flyItem(getEffectsLayer(), item, getBottomBar()->getItemPosition(item), [this, item = RefPtr<HOItem>(item)] {
        _goals->removeObject(item);
        getBottomBar()->replaceItem(item);
    });
}

// --- things of the case

Node* HOScreen::_getKeyNode(const HOItem* item) const {
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    // Null means an ordinary item: no current case, no node id, or no such node in the case.
    return current && item->getNodeId() >= 0 ? current->getNodeById(item->getNodeId()) : nullptr;
}

void HOScreen::_showKeyItem(HOItem* item) {
    _keyNode = _getKeyNode(item);
    ++TrophyManager::getInstance()->getStageData()->keyItems;
    setPaused(true);
    findEffects::showScanner(getEffectsLayer(), item);
    const auto fly = [this, item = RefPtr<HOItem>(item)](CCNode*) { _flyToList(item); };
    const auto announce = [this](CCNode*) {
        Popup* popup = UnlockPopup::create(UnlockPopup::kKeyItem, _keyNode);
        popup->setTag(kKeyItemPopup);
        popup->setDelegate(this);
        popup->enqueue(Popup::kLast);
    };
    // The item flies 1.5 seconds after the scanner appears, and the popup is queued at 2.5.
    runAction(CCSequence::create(CCDelayTime::create(1.5f), CCCallFunc::create(fly), CCDelayTime::create(1), CCCallFunc::create(announce)));
}

void HOScreen::popupDidClose(Popup* popup) {
    if (popup->getTag() != kKeyItemPopup) return;
    setPaused(false);
    _keyNode = nullptr;
    // The play has already stopped if this was the last goal, so the end that onPlayStopped held
    // back is shown now.
    if (!isPlaying()) showStageOver();
}

// --- hints

HOItem* HOScreen::findGoal(const std::string& name) const {
    for (auto* item : _goals->as<HOItem>()) {
        if (item->getName() == name && !item->isFound()) return item;
    }
    return nullptr;
}

bool HOScreen::hasHint() const { return _hint->getItem(); }

// One that the list asks for and that has no hint yet, so that none is wasted.
HOItem* HOScreen::_chooseHintTarget() const {
    // The tutorial's choice goes before the random one and skips the checks below.
    if (HOItem* item = _tutorial ? _tutorial->getHintTarget() : nullptr) return item;
    std::vector<HOItem*> targets;
    for (auto* item : _goals->as<HOItem>()) {
        if (!item->isFound() && !item->isHinted() && getBottomBar()->hasItem(item)) targets.push_back(item);
    }
    return targets.empty() ? nullptr : targets[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(targets.size()) - 1))];
}

bool HOScreen::onHintPanelPressed() {
    HOItem* target = _chooseHintTarget();
    // While an earlier hint is flying, or with nothing left to point at, no state changes and the
    // panel gets false.
    if (!target || !isPlaying() || isPaused() || _hint->isFlying()) return false;
    // A finger already on the picture must not turn into a find when it is lifted.
    _touchedItem = nullptr;
    _idleHelp->restart();
    LayerPanZoom* picture = _scene->getPanZoom();
    picture->cancelTouches();
    // Touch stays off until the hint calls back, so the picture cannot be moved away while the
    // hint flies to its target.
    picture->setTouchEnabled(false);
    _scene->zoomOut(0.45f);
    _hint->start(target, getBottomBar()->getHintPanel()->getPosition(), [picture] { picture->setTouchEnabledWithSwallow(true, true); });
    SoundManager::getInstance()->playEffect("ho/ho_help");
    if (_tutorial) _tutorial->onHintGiven();
    return true;
}

}  // namespace vorlane
