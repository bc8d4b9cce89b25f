/*
 * Shows the cases of a special city as a list under a band with a train, and carries out what the
 * rows ask for. playCase opens an installed case and otherwise goes to _offerDownload; a purchase
 * runs through _buy to the store and comes back in onPurchaseResult, which may end in the same
 * download offer. _isBusy keeps these paths apart: it is set when one begins and cleared by the
 * store's answer or by the closing popup.
 */
#include "Screens/PremiumCity/PremiumCityScreen.h"

#include <algorithm>
#include <utility>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/CaseDownloadManager.h"
#include "Content/ExclusiveCases.h"
#include "Effect/QBDrawNode.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadCasePopup.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Screens/Map/MapAnimatedButton.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/PremiumCity/PremiumCityCaseList.h"
#include "TopBar/UITopBar.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

PremiumCityScreen::PremiumCityScreen(int premiumCityId, int returnCityId, int focusCaseId)
    : Layer("PremiumCityScreen"), _cityId(premiumCityId), _returnCityId(returnCityId), _focusCaseId(focusCaseId) {}

PremiumCityScreen* PremiumCityScreen::create(int premiumCityId, int returnCityId, int focusCaseId) {
    auto* screen = autoreleased(new PremiumCityScreen(premiumCityId, returnCityId, focusCaseId));
    return screen->init() ? screen : nullptr;
}

// _boughtCases is filled from _buy until the answer comes. If it still holds something here, the
// screen goes in the middle of a purchase, and the manager would otherwise stay busy.
PremiumCityScreen::~PremiumCityScreen() {
    if (!_boughtCases.empty()) PurchaseManager::getInstance()->setBusy(false);
}

// --- building

void PremiumCityScreen::build() {
    VorlaneGame::getInstance()->setFullResumeEnabled(true);
    VorlaneGame::getInstance()->refreshTopBar(true);
    // The city comes first: the path of the sheet is made from its folder, and the pictures below
    // need the sheet.
    CurrentCity::getInstance()->loadCity(_cityId);
    _sheet.emplace(FileUtils::resolveContentPath(CurrentCity::getInstance()->getCityFolder() + "/common/ui/premium_city.plist"));
    _buildGround();
    addChild(_list = PremiumCityCaseList::create(this));
    _list->scrollToCase(_focusCaseId);
    _list->setHighlighted(_focusCaseId, true);
    // Added after the list, so that the shadow is drawn over the upper rows.
    _buildBand();
    addChild(_mapButton = PremiumBtnMap::create(this, &PremiumCityScreen::_onMap));
    _mapButton->placeInCorner();
}

// While a popup or the store still has this screen as its delegate, no second one is made, and the
// caller gets null.
Layer* PremiumCityScreen::createAgain() { return _isBusy ? nullptr : create(_cityId, _returnCityId, _focusCaseId); }

// Below a short list the night goes on.
void PremiumCityScreen::_buildGround() {
    constexpr ccColor4B kNight{10, 18, 48, 255};
    const CCSize window = getWindowSize();
    addChild(CCLayerColor::create(kNight, window.width, window.height));
    CCSprite* halt = createCityPicture("halt");
    halt->setAnchorPoint({0.5f, 0});
    halt->setPositionX(window.width / 2);
    utils::scaleToWidth(halt, window.width, true);
    addChild(halt);
}

// Between the top bar and the list, on which it throws its shadow.
void PremiumCityScreen::_buildBand() {
    constexpr ccColor4F kDark = {0, 0, 0, 0.65f}, kClear = {0, 0, 0, 0};
    constexpr float kBottom = PremiumCityCaseList::kHeight - 4, kShadow = 32, kRail = 64;
    const CCSize window = getWindowSize();
    QBDrawNode* shadow = QBDrawNode::create();
    shadow->drawRect(CCRect(0, PremiumCityCaseList::kHeight - kShadow, window.width, kShadow), {kClear, kClear, kDark, kDark});
    addChild(shadow);
    CCSprite* ground = addSprite(this, "premium_city_top_bg", {window.width / 2, kBottom});
    ground->setAnchorPoint({0.5f, 0});
    // From its bottom edge the ground reaches up to 8 points behind the top bar, so no gap shows
    // between them.
    utils::scaleToSize(ground, window.width, window.height - UITopBar::kHeight - kBottom + 8);
    // Between ground and rails in the drawing order: the rails cover the foot of the train.
    _buildTrain();
    for (float x = 0; x < window.width; x += kRail) addSprite(this, "premium_city_top_rail", {x, kBottom})->setAnchorPoint(CCPointZero);
    addSprite(this, "premium_city_logo", {window.width / 2, 1357});
}

// It comes in from the left, once.
void PremiumCityScreen::_buildTrain() {
    constexpr float kTime = 2.2f, kY = 1352, kEngine = 650, kCar = 264;
    const float width = getWindowSize().width;
    CCNode* train = addGroup(this, {-width, kY});
    // Places are those of the train at rest. In a window 1536 wide the engine stands at 1418,
    // beyond the right edge, and the cars at 1118, 854, 590, 326 and 62; the next, at -202, would
    // be out of sight.
    float x = width / 2 + kEngine;
    _addSmoke(train, {x + 83, 52});
    addSprite(train, "premium_city_top_engine", {x, 4});
    _addLamplight(train, {x + 130, 6});
    for (x -= kCar + 36; x > -kCar / 2; x -= kCar) addSprite(train, "premium_city_top_band", {x, 0});
    train->runAction(CCEaseSineOut::create(CCMoveTo::create(kTime, {0, kY})));
}

// Puffs that follow each other, grow, and stay behind the train.
void PremiumCityScreen::_addSmoke(CCNode* train, const CCPoint& chimney) {
    constexpr int kPuffs = 7;
    constexpr float kTime = 2.5f;
    // Each puff waits a seventh of the rise longer than the one before: 0, about 0.36, about 0.71
    // seconds and so on.
    for (int i = 0; i < kPuffs; ++i) {
        CCSprite* puff = addSprite(train, "premium_city_top_smoke", chimney);
        puff->setOpacity(0);
        CCAction* rise =
            CCSpawn::create(CCMoveTo::create(kTime, chimney + CCPoint(-250, 14)), CCScaleTo::create(kTime, 1.1f), CCFadeTo::create(kTime, 0));
        // The three instant steps put the puff back on the chimney, small and nearly opaque.
        // Without them another round would begin where the last one ended, large and faded out.
        CCAction* again = CCSequence::create(CCPlace::create(chimney), CCScaleTo::create(0, 0.3f), CCFadeTo::create(0, 230), rise);
        puff->runAction(CCSequence::create(CCDelayTime::create(kTime * static_cast<float>(i) / kPuffs), CCRepeatForever::create(again)));
    }
}

void PremiumCityScreen::_addLamplight(CCNode* train, const CCPoint& lamp) {
    constexpr float kTime = 1.4f;
    CCSprite* light = addSprite(train, "premium_city_top_light", lamp);
    // The lamp lies near the left end of the picture, so the light reaches forward from it.
    light->setAnchorPoint({0.1f, 0.5f});
    light->runAction(CCRepeatForever::create(CCSequence::create(CCFadeTo::create(kTime, 170), CCFadeTo::create(kTime, 255))));
}

void PremiumCityScreen::_setBlocked(bool blocked) {
    _list->setBlocked(blocked);
    _mapButton->setInteractionBlocked(blocked);
    // The top bar may be missing, unlike the list and the map button, which build() has made.
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) topBar->setInteractionBlocked(blocked);
}

void PremiumCityScreen::refreshSlots() { _list->refresh(); }

// --- playing

void PremiumCityScreen::playCase(int caseId) {
    Case* chosen = CurrentCity::getInstance()->getCase(caseId);
    // An id that the loaded city doesn't know is ignored, as is a tap while a popup or the store
    // is at work.
    if (_isBusy || !chosen) return;
    _list->setHighlighted(caseId, false);
    if (!CaseDownloadManager::getInstance()->isCaseInstalled(caseId)) return _offerDownload(caseId);
    if (!chosen->open(false)) _list->refresh();
}

void PremiumCityScreen::_offerDownload(int caseId) {
    _isBusy = true;
    // The cast gives both branches one type. Whichever popup it is, its closing must reach
    // popupDidClose, or _isBusy would stay set and the rows would no longer react.
    Popup* popup = platform::isNetworkReachable() ? static_cast<Popup*>(DownloadCasePopup::create(caseId)) : NoInternetPopup::create();
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void PremiumCityScreen::startCaseDownload(int caseId) {
    // Network first, then disk space; the download starts when both are there. Being static, this
    // leaves _isBusy alone, and its popups get no delegate.
    if (!platform::isNetworkReachable()) NoInternetPopup::create()->enqueue(Popup::kLast);
    else if (!utils::hasFreeDiskSpace(NotEnoughDiskSpacePopup::kUsualNeed)) NotEnoughDiskSpacePopup::create()->enqueue(Popup::kLast);
    else CaseDownloadManager::getInstance()->startDownload(caseId);
}

// --- buying

void PremiumCityScreen::buyCase(int caseId) {
    if (!Player::getInstance()->hasExclusiveCase(caseId)) _buy(ExclusiveCases::getInstance()->getCaseProductId(caseId), {caseId});
}

void PremiumCityScreen::buySeason(int seasonId) {
    const District* season = CurrentCity::getInstance()->getDistrict(seasonId);
    if (season) _buy(ExclusiveCases::getInstance()->getSeasonProductId(seasonId), season->getCases());
}

void PremiumCityScreen::_buy(const std::string& productId, const std::vector<int>& caseIds) {
    // An empty list is refused because the destructor knows a running purchase by a filled
    // _boughtCases.
    if (_isBusy || caseIds.empty()) return;
    _isBusy = true;
    // Stored before the store is called, so the answer finds the cases however soon it comes.
    _boughtCases = caseIds;
    _setBlocked(true);
    PurchaseManager::getInstance()->purchase(productId, this);
}

// The first case that was bought is offered for download.
void PremiumCityScreen::onPurchaseResult(bool success) {
    _isBusy = false;
    _setBlocked(false);
    // The member is emptied after a failure, too, since the purchase is over either way; the copy
    // serves the steps below.
    const std::vector<int> cases = std::exchange(_boughtCases, {});
    if (!success) return;
    _list->refresh();
    for (const int id : cases) _list->setHighlighted(id, true);
    // If a season brings cases 4, 5 and 6 and 4 is installed, 5 is offered. This sets _isBusy
    // again, so it has to come after the reset above.
    const auto missing = std::find_if(cases.begin(), cases.end(), [](int id) { return !CaseDownloadManager::getInstance()->isCaseInstalled(id); });
    if (missing != cases.end()) _offerDownload(*missing);
}

// --- leaving

void PremiumCityScreen::_onMap() {
    VorlaneGame* game = VorlaneGame::getInstance();
    TransitionScreen* curtain = TransitionScreen::create(false, true);
    curtain->showWaitText();
    game->setTransitionScreen(curtain);
    // The map gets the city the player came from, because build() has loaded the special one in
    // its place.
    game->switchLayer(MapScreen::create(-1, false, -1, _returnCityId), true, false);
}

}  // namespace vorlane
