/*
 * Runs the screen from which a case is played: it builds the tabs, bar and notebook holder, shows
 * one tab and forwards touches and updates to it. Once built, it queues news and offers left by
 * the last scene, and popups report back here when they close. A tab change goes through showTab,
 * which moves the light in the bar, swaps the tabs and closes the notebook. Opening, closing and
 * buying block the interaction until a callback releases it. Leaving sets a flag that stops
 * updates and keeps the screen from being created again.
 */
#include "Screens/Case/CaseScreen.h"

#include <algorithm>
#include <utility>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Content/ExclusiveCases.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Rewards/starBurners.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Case/BackToMapPopup.h"
#include "Popups/Rewards/EliteUnlockedPopup.h"
#include "Popups/Rewards/HappyHourStartedPopup.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Shop/BuyNoAdsPopup.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreenBar.h"
#include "Screens/Case/CaseScreenLocations.h"
#include "Screens/Case/Examine/CaseScreenForensic.h"
#include "Screens/Case/Lab/CaseScreenLab.h"
#include "Screens/Case/NotePad/NotePadNodeListNode.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"
#include "TopBar/StarCounter.h"
#include "TopBar/UITopBar.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTabCooldown = 5, kSliding = 1;
constexpr float kSlideTime = 0.25f;
enum { kTabZ = -2, kLeavingTabZ };                                           // some tabs are wider than the window
enum { kBackToMapPopup = 0, kHappyHourPopup = 1, kEliteUnlockedPopup = 2 };  // tags

}  // namespace

CaseScreen* CaseScreen::create(int initialTab, bool skipSave) { return autoreleased(new CaseScreen(initialTab, skipSave)); }

CaseScreen::CaseScreen(int initialTab, bool skipSave)
    : Layer("CaseScreen"), _case(CurrentCity::getInstance()->getCurrentCase()), _nodes(_case->getNodes()), _initialIndex(initialTab) {
    // createAgain passes true here, as a rebuilt screen brings no new progress.
    if (!skipSave) _case->saveProgress();
}

CaseScreen::~CaseScreen() {
    PurchaseManager::getInstance()->setBusy(false);
    // This screen may go before an interstitial has closed, and must not be called back then.
    InterstitialAdHelper::getInstance()->clearCallbackOwner(this);
}

std::vector<std::string> CaseScreen::getSoundEffects() {
    std::vector<std::string> sounds = {"common/ui_popup"};
    for (const auto& ofTab : {CaseScreenLocations::getSoundEffects(), CaseScreenForensic::getSoundEffects(), CaseScreenLab::getSoundEffects(),
                              CaseScreenSuspects::getSoundEffects()}) {
        sounds.insert(sounds.end(), ofTab.begin(), ofTab.end());
    }
    return sounds;
}

// --- coming and going

void CaseScreen::build() {
    _sheet.emplace("data/app/ui/case_screen/casescreen_elements.plist");
    HappyHourManager::getInstance()->clearCache();
    // Decided before the news is told, because the result holds back both the notebook and the
    // interstitial.
    _happyHourBegins = HappyHourManager::getInstance()->startIfDue();
    _buildTabs();
    addChild(_notePadHolder = CCNode::create());
    addChild(_bar = CaseScreenBar::create(this));
    // The bar has to exist by now, since showTab selects in it. No tab is current yet, so nothing
    // slides.
    showTab(_initialIndex, true);
    // Still -1 on a fresh screen; createAgain fills it in between creation and build.
    getCurrentTab()->choose(_chosenNode);
    setTouchEnabled(true);
    setDelegate(this);
    _showTopBar();
    _announceNews();
    if (Player::getInstance()->isInTutorial()) getCurrentTab()->setInteractionBlocked(true);
    _built = true;
}

void CaseScreen::_buildTabs() {
    _tabs = {CaseScreenLocations::create(this), CaseScreenForensic::create(this), CaseScreenLab::create(this), CaseScreenSuspects::create(this)};
    for (CaseScreenTab* tab : _tabs) {
        tab->build();
        tab->setVisible(false);
        addChild(tab, kTabZ);
    }
}

void CaseScreen::_showTopBar() {
    VorlaneGame* game = VorlaneGame::getInstance();
    game->setFullResumeEnabled(true);  // no scene is played
    game->refreshTopBar(true);
    if (UITopBar* topBar = game->getTopBar()) topBar->setSettingsButtonVisible(true);
    if (StarCounter* stars = game->getStarCounter()) stars->show(true);
}

void CaseScreen::unloadSounds() {
    Layer::unloadSounds();
    if (StarCounter* stars = VorlaneGame::getInstance()->getStarCounter()) stars->hide(true);
}

Layer* CaseScreen::createAgain() {
    if (_leaving || _interactionBlocked || Player::getInstance()->isInTutorial()) return nullptr;
    _case->announce |= _notePadOpen;  // opens it again
    CaseScreen* screen = create(_currentIndex, true);
    // What the player had before him moves to the new screen: the tab, the node chosen in it, the
    // highlights and the arrow.
    screen->_chosenNode = getCurrentTab()->getChosenNode();
    // While the locations are shown, they hold the highlights themselves; otherwise the ids still
    // wait in this screen.
    screen->_highlightedStages = _currentIndex == kLocationsTab ? _getLocations()->getHighlightedStages() : _highlightedStages;
    // Has to be asked before the arrow is hidden on the next line.
    screen->_pointsAtEliteEntry = TutorialManager::getInstance()->hasArrow();
    TutorialManager::getInstance()->hideArrow();
    return screen;
}

bool CaseScreen::goBack() {
    if (Player::getInstance()->isInTutorial()) return false;
    // An open notebook takes the back key first; only without one may the tab use it.
    if (!_notePad) return getCurrentTab() && getCurrentTab()->goBack();
    _notePad->pressCloseButton();
    return true;
}

// A happy hour and a new mode come before the notebook, which then points at the mode.
void CaseScreen::_announceNews() {
    if (_case->lastPlayedStage >= 0) _offerAfterStage();
    // Makes the offer come once per played scene, not again whenever the screen is rebuilt.
    _case->lastPlayedStage = -1;
    if (_happyHourBegins) _announce(HappyHourStartedPopup::create(), kHappyHourPopup);
    NewsTeller::getInstance()->tell();
    // The notebook is not opened here for a new mode: popupDidClose does that once the popup has
    // gone.
    if (_isEliteModeNews()) {
        _announce(EliteUnlockedPopup::create(), kEliteUnlockedPopup);
    } else if (_case->announce && !_happyHourBegins) {
        openNotePad(VorlaneGame::getInstance()->getTransitionScreen() ? 1.1f : 0.5f);
        _case->announce = false;
    }
}

bool CaseScreen::_isEliteModeNews() const { return Player::getInstance()->hasNews(News::kEliteMode, _case->getId()); }

void CaseScreen::_announce(Popup* popup, int tag) {
    popup->setTag(tag);
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

// Food when there is too little energy to play the same scene again, unless there is something better to do.
void CaseScreen::_offerAfterStage() {
    Player* player = Player::getInstance();
    // Read and cleared before the early return, so that an old level-up cannot suppress an
    // interstitial after a later scene.
    const bool levelUpShown = std::exchange(player->levelUpShown, false);
    if (_case->announce || player->isInTutorial()) return;
    StageNode* stage = _case->getStageNodeById(_case->lastPlayedStage);
    // With a cost of 20, an energy of 19 leads to the food shop, while 20 is enough and leaves
    // room for an interstitial. An unknown stage never leads to the shop.
    if (stage && player->getEnergy() < stage->getStartCost()) VorlaneGame::getInstance()->showFoodShop();
    else if (!levelUpShown && !_happyHourBegins) InterstitialAdHelper::getInstance()->showIfAllowed("score_panel", this);
}

void CaseScreen::onInterstitialClosed() {
    AdsConfig* ads = AdsConfig::getInstance();
    if (!ads->shouldOfferNoAds()) return;
    ads->resetNoAdsCount();
    BuyNoAdsPopup::show(nullptr);
}

void CaseScreen::update(float dt) {
    if (!_built || _leaving) return;
    // The reference keeps the tab alive until its update returns, whatever that sets off.
    const RefPtr<CaseScreenTab> tab = getCurrentTab();
    tab->update(dt);
    // Counts updates, not seconds. After a change, further requests are dropped until five updates
    // have run.
    _tabCooldown = std::max(_tabCooldown - 1, 0);
}

// --- tabs

CaseScreenTab* CaseScreen::getCurrentTab() const { return _currentIndex < 0 ? nullptr : _tabs[static_cast<std::size_t>(_currentIndex)].get(); }

CaseScreenLocations* CaseScreen::_getLocations() const { return static_cast<CaseScreenLocations*>(_tabs[kLocationsTab].get()); }

CaseScreenSuspects* CaseScreen::_getSuspects() const { return static_cast<CaseScreenSuspects*>(_tabs[kSuspectsTab].get()); }

void CaseScreen::showTab(int index, bool instant) {
    // A refused request is neither queued nor reported; a caller that depends on the change must
    // look at the current index afterwards.
    if (_tabCooldown > 0 || index == _currentIndex) return;
    _tabCooldown = kTabCooldown;
    _bar->selectTab(index, instant);
    _activateTab(index);
    closeNotePad();
}

void CaseScreen::_activateTab(int index) {
    const RefPtr<CaseScreenTab> old = getCurrentTab();
    const int former = _currentIndex;
    if (old) {
        // The picture has to be taken before onHide and while the tab is visible, or there would
        // be nothing left to show leaving. From tab 0 to tab 2 the old one leaves to the left and
        // the new one enters from the right; going back, it is the other way round.
        _slideAway(old, former < index ? -1.0f : 1.0f);
        old->onHide();
        old->setVisible(false);
    }
    _currentIndex = index;
    _bar->setTabsBlocked(_interactionBlocked || Player::getInstance()->isInTutorial());
    getCurrentTab()->onShow();
    getCurrentTab()->setVisible(true);
    if (old) _slide(getCurrentTab(), former < index ? 1.0f : -1.0f, 0);
    if (index != kLocationsTab) return;
    // Ids that came while another tab was shown are handed over now and then forgotten, so that
    // they don't light up again on the next visit.
    _getLocations()->highlightStages(&_highlightedStages);
    _highlightedStages.clear();
}

// From one place to another, told in windows to the right.
void CaseScreen::_slide(CCNode* node, float from, float to) {
    const float width = getWindowSize().width, start = node->getPositionX();
    // With a window 1024 wide, from 1 to 0 starts the node 1024 points to the right of its place
    // and brings it back there; from 0 to -1 takes it out to the left.
    node->setPositionX(start + from * width);
    CCAction* slide = CCEaseSineOut::create(CCMoveTo::create(kSlideTime, {start + to * width, node->getPositionY()}));
    // The tag lets _slideAway stop this movement without touching other actions of the node.
    slide->setTag(kSliding);
    node->runAction(slide);
}

// The tab takes its content away at once, and a picture of it leaves.
void CaseScreen::_slideAway(CaseScreenTab* tab, float way) {
    // A tab left in the middle of its slide would be pictured off its place, and would start from
    // there the next time.
    tab->stopActionByTag(kSliding);
    tab->setPosition(CCPointZero);
    const CCSize window = getWindowSize();
    const float fineness = std::min(1.0f, CCEGLView::sharedOpenGLView()->getScaleY());  // no more than the window shows
    CCRenderTexture* picture = CCRenderTexture::create(static_cast<int>(window.width * fineness), static_cast<int>(window.height * fineness));
    // Without a texture the old tab just vanishes, and the new one slides in all the same.
    if (!picture) return;
    picture->begin();
    // Shrinks the drawing to fit the smaller texture. At a fineness of 0.5, a window of 1024 by
    // 768 is drawn at 512 by 384, and the scale of 2 below brings it back to full size.
    ccGLMultMatrix({fineness, 0, 0, fineness, 0, 0});
    tab->visit();
    picture->end();
    picture->setScale(1 / fineness);
    picture->setPosition(window.width / 2, window.height / 2);
    // One level above the tabs, so the leaving picture covers the arriving one, but still below
    // the bar and the notebook.
    addChild(picture, kLeavingTabZ);
    _slide(picture, 0, way);
    picture->runAction(CCSequence::create(CCDelayTime::create(kSlideTime), CCRemoveSelf::create()));
}

void CaseScreen::showSuspectsTab(int suspectId) {
    showTab(kSuspectsTab, false);
    // The tab may not have changed because of the cooldown, hence the second check. If the
    // suspects were already shown, the choice still takes effect.
    if (suspectId > 0 && _currentIndex == kSuspectsTab) _getSuspects()->choose(suspectId);
}

void CaseScreen::setHighlightedIds(const std::vector<int>* stageIds) {
    if (!stageIds) return;
    if (_currentIndex == kLocationsTab) _getLocations()->highlightStages(stageIds);
    else _highlightedStages = *stageIds;
}

void CaseScreen::refreshLocations(bool updated) {
    if (_currentIndex == kLocationsTab) _getLocations()->refreshRanks(updated);
}

bool CaseScreen::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) { return getCurrentTab()->touchBegan(touch, event); }

void CaseScreen::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) { getCurrentTab()->touchMoved(touch, event); }

void CaseScreen::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) { getCurrentTab()->touchEnded(touch, event); }

void CaseScreen::layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) { getCurrentTab()->touchCancelled(); }

// --- interaction

void CaseScreen::setInteractionBlocked(bool blocked) {
    // A plain flag without a count: a single release ends the block, however many calls had set
    // it.
    _interactionBlocked = blocked;
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setInteractionBlocked(blocked);
    _bar->setInteractionBlocked(blocked);
    setNotePadInteractionBlocked(blocked);
}

void CaseScreen::_blockUnlessGuided(bool blocked) {
    // In the tutorial the notebook's opening and closing must not release what the guidance keeps
    // blocked.
    if (!Player::getInstance()->isInTutorial()) setInteractionBlocked(blocked);
}

void CaseScreen::closeAllPopups() { PopupManager::getInstance()->closeAll(); }

void CaseScreen::showBackToMapPopup() {
    Popup* popup = BackToMapPopup::create();
    popup->setTag(kBackToMapPopup);
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void CaseScreen::popupWillOpen(Popup* popup) {
    if (popup->getTag() == kBackToMapPopup) setInteractionBlocked(true);
}

void CaseScreen::popupDidClose(Popup* popup) {
    if (popup->getTag() == kBackToMapPopup) setInteractionBlocked(false);
    // When both popups are queued, the notebook waits for the later one: the mode is still news
    // here, so only the branch for that popup opens it.
    if (popup->getTag() == kHappyHourPopup && _case->announce && !_isEliteModeNews()) {
        openNotePad(0);
        _case->announce = false;
    }
    if (popup->getTag() != kEliteUnlockedPopup) return;
    // Set before opening, because notePadReady reads it to move the focus to the entry.
    _pointsAtEliteEntry = true;
    openNotePad(0);
    _case->announce = false;
    // Removed only after the popup has closed; until then a rebuilt screen announces the mode
    // again.
    Player::getInstance()->removeNews({News::kEliteMode, _case->getId()});
}

// --- notebook

void CaseScreen::openNotePad(float delay) {
    // The flag stays set until notePadDidClose, so a request during the closing movement is
    // ignored as well.
    if (_notePadOpen) return;
    _notePadOpen = true;
    _blockUnlessGuided(true);
    const CCSize window = getWindowSize();
    _notePad = NotePad::create();
    _notePad->setPosition(window.width / 2, window.height / 2);
    _notePad->setDelegate(this);
    _notePadHolder->addChild(_notePad);
    _notePad->open(delay);
}

void CaseScreen::closeNotePad() {
    if (!_notePad || !_notePad->isOpen()) return;
    _notePad->close();
    // Stays blocked until notePadDidClose; the notebook remains a child and is referenced until
    // then.
    _blockUnlessGuided(true);
}

void CaseScreen::setNotePadInteractionBlocked(bool blocked) {
    if (_notePad) _notePad->setInteractionBlocked(blocked);
}

void CaseScreen::notePadReady() {
    _blockUnlessGuided(false);
    if (_pointsAtEliteEntry) {
        _pointsAtEliteEntry = false;
        // The entry can be missing, in which case the notebook simply stays as it opened.
        if (NotePadNodeListNode* entry = _notePad->getEliteEntry()) entry->focus(200);
    }
    if (Player::getInstance()->isInTutorial()) _guideInNotePad();
}

void CaseScreen::notePadDidClose() {
    // The member still holds a reference here, so the notebook outlives its removal and is let go
    // on the next line.
    _notePad->removeFromParent();
    _notePad = nullptr;
    _notePadOpen = false;
    _blockUnlessGuided(false);
}

// --- leaving the case

void CaseScreen::goBackToMap(int caseToReveal, bool newCity) {
    // Comes first, so that no further update reaches the tabs while the case is being closed.
    _leaving = true;
    if (_notePad) _notePad->stopFocus();
    if (_currentIndex == kSuspectsTab) _getSuspects()->endMoodMusic();
    _case->close(false);
    VorlaneGame::getInstance()->returnToMap(caseToReveal, newCity);
}

void CaseScreen::replayCase() {
    if (_notePad) _notePad->setKeepNodes();
    // The star burners and the new start of the case belong to one save. A case already in the
    // elite mode starts that mode over; any other enters it.
    Player::getInstance()->saveTogether([this] {
        starBurners::giveAll();
        if (_case->isElite()) _case->restartElite();
        else _case->startElite();
    });
    _leaving = true;
    // If the case can't be opened, the player goes to the map instead of staying on a screen that
    // is already leaving.
    if (!_case->open(true)) VorlaneGame::getInstance()->returnToMap();
}

void CaseScreen::buyExclusiveCase() {
    // Returns before blocking, since without a purchase no result would come to lift the block.
    if (Player::getInstance()->hasExclusiveCase(_case->getId())) return;
    setInteractionBlocked(true);
    PurchaseManager::getInstance()->purchase(ExclusiveCases::getInstance()->getCaseProductId(_case->getId()), this);
}

void CaseScreen::onPurchaseResult(bool success) {
    // Lifted after a failure too; only a success with the notebook present lets the chapter entry
    // slide out.
    setInteractionBlocked(false);
    NotePadNodeListNode* entry = success && _notePad ? _notePad->getChapterEntry() : nullptr;
    if (entry) entry->slideOut();
}

}  // namespace vorlane
