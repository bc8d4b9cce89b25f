/*
 * Runs the daily wheel from opening to the last button, as a chain of server calls and animations.
 * _ask sends one request, onRPCResponses hands its answer to _answer, and that either sets a prize
 * and enables the wheel or shows the state of a day already begun. When the wheel stops,
 * DailySpinReward gives the prize and _goOn chooses what follows: the free turn, a turn already
 * paid for, the offer of a video, or the end. _request, _call, _canRespin and _prize carry the
 * state between these steps, and _end runs its course only once.
 */
#include "Popups/DailySpin/DailySpinPopup.h"

#include <utility>

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popups/DailySpin/DailySpinReward.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/DailySpinWheel.h"
#include "Popups/DailySpin/DayRow.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Rewards/prizes.h"
#include "Popups/Shop/ShopPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1340, kHeight = 1430;
constexpr CCPoint kMiddle{0, -22};  // of the wheel
constexpr float kWheelScale = 0.82f, kStatusY = 512;
// The row of days and the foot buttons share this place, so whoever shows one has to hide the
// other.
constexpr CCPoint kFoot{170, -566};  // beside the keeper
// Cocos2d offers a touch to lower numbers first, so the foot button is asked before the watch
// button.
constexpr int kWatchPriority = -13, kFootPriority = -99;
constexpr int kUsualPrizes = 10;

std::vector<RewardItemData> readPrizes(CCArray* parts) {
    std::vector<RewardItemData> prizes;
    // A missing array gives an empty list, which _showWheel turns down. Each part holds the kind
    // of prize at index 0 and its quantity at index 1.
    for (int i = 0; parts && i < parts->count(); ++i) {
        auto* part = dynamic_cast<CCArray*>(parts->objectAtIndex(i));
        prizes.push_back(FlashVars::makeRewardItem(utils::getStringAtIndex(part, 0), utils::getIntAtIndex(part, 1)));
    }
    return prizes;
}

}  // namespace

DailySpinPopup* DailySpinPopup::create() { return autoreleased(new DailySpinPopup); }

// The wheel is there from the first moment; its prizes come from the server.
DailySpinPopup::DailySpinPopup() : Popup(kReward, kWidth, kHeight, kTapOutside) {
    setVerticalOffset(-14);
    CCNode* content = getContentNode();
    for (CCSprite* ground : {createCelebration("dailyspin_popup_bg"), createSprite("dailyspin_popup_street")}) {
        // Scaled to 1340 by 1330 and moved down by 50, the ground reaches from -715, the popup's
        // lower edge, to 615. That leaves the top 100 free.
        utils::scaleToSize(ground, kWidth, kHeight - 100);
        ground->setPositionY(-50);
        content->addChild(ground);
    }
    CCSprite* keeper = addSprite(content, ShopPopup::getShopCharacterFrame(), {-495, 20 - kHeight / 2});
    keeper->setScale(2);
    keeper->setAnchorPoint({0.5f, 0});
    _stage = addGroup(content, kMiddle);
    _stage->setScale(kWheelScale);
    // Ten blank prizes stand in until the server's arrive, so _wheel is never null for the code
    // that follows.
    _showWheel(std::vector<RewardItemData>(kUsualPrizes));
    content->addChild(_days = DayRow::create());
    _days->setPosition(kFoot);
    addRibbon(TextManager::getText("DailySpinPopupTitle"));
    _say(TextManager::getText("DailySpinPopupSubtitle"));
    _buildOffer();
    content->addChild(_spinner = utils::createWaitSpinner());
    _spinner->setPosition(kMiddle);
    _spinner->setScale(1.5f);
    _spinner->setVisible(false);
}

DailySpinPopup::~DailySpinPopup() { _dropRequest(); }

// --- building

bool DailySpinPopup::_showWheel(const std::vector<RewardItemData>& prizes) {
    // Checked before the old wheel is removed: on failure that one stays, and _end can still turn
    // it off.
    if (prizes.empty()) return false;
    if (_wheel) _wheel->removeFromParent();
    _wheel = DailySpinWheel::create(prizes, [this] { _onWheelStopped(); });
    _stage->addChild(_wheel);
    return true;
}

// In place of the wheel's own button one with the sign of a film; the way out lies below.
void DailySpinPopup::_buildOffer() {
    _offer = addGroup(getContentNode());
    _offer->setVisible(false);
    _watchButton = ControlButton::createWithFrame("dailyspin_watch_button", this, &DailySpinPopup::_onWatch);
    _watchButton->setPressZoom(true, 0.9f);
    // The button lies outside _stage and doesn't inherit its scale, so it needs the same one to
    // match the wheel.
    _watchButton->setScale(kWheelScale);
    _watchButton->setTouchPriority(kWatchPriority);
    _watchButton->setPosition(kMiddle);
    _offer->addChild(_watchButton);
    _offer->addChild(_createFootButton(TextManager::getText("BtnSkip"), kButtonBlue));
}

ControlButton* DailySpinPopup::_createFootButton(const std::string& title, int color) {
    ControlButton* button = ControlButton::createColoredWithTitle(title, color, {500, 140}, this, &DailySpinPopup::_onContinue);
    button->setTouchPriority(kFootPriority);
    button->setPosition(kFoot);
    setWayOut(button);
    return button;
}

// Between the title and the wheel, where nothing is covered.
void DailySpinPopup::_say(const std::string& text) {
    if (_status) _status->removeFromParent();
    _status = addLabel(getContentNode(), text, TextStyle(56), TextStroke(5, kEveningStroke), {0, kStatusY}, {1180, 70});
    _status->setOpacity(0);
    _status->runAction(CCFadeTo::create(0.3f, 255));
}

// --- life

std::vector<std::string> DailySpinPopup::getResourceNames() {
    // Covers the sounds that DailySpinReward plays as well, such as common/ui_staruseout for its
    // flying parts.
    return {"common/db_fill", "common/db_unlock",  "case/cse_transitionfx1", "case/cse_transitionfx3", "common/ui_storebuy",
            "ho/ho_clue",     "case/cse_newstage", "common/ui_staruseout",   "bonus/bns_timeclockend", "dialog/md_goodjob"};
}

// The server is asked on the way, so that the prizes are there when the popup is. Until then there is nothing to press.
void DailySpinPopup::playOpenAnimation() {
    Popup::playOpenAnimation();
    // With today's turn already taken, only the wheel's contents are asked for; _onReopened then
    // leads on to _goOn.
    if (Player::getInstance()->isDailyBonusCollected()) _ask(Call::Wheel);
    else _claimDay();
    schedule(&DailySpinPopup::_watchDay, 1);
}

// While the offer of a video stands another day may begin.
void DailySpinPopup::_watchDay(float) {
    // The offer is also visible during a long wait, with its skip button alone, and the buttons
    // are disabled during a video. Both have to be ruled out, or a second request could start
    // beside the first.
    const bool isOffering = _offer->isVisible() && !_request && areButtonsEnabled();
    if (isOffering && !Player::getInstance()->isDailyBonusCollected()) _goOn();
}

void DailySpinPopup::close() {
    if (_request) Player::getInstance()->dailyWheelFailed = true;  // whoever doesn't wait for it isn't asked to again
    _dropRequest();
    Popup::close();
}

// --- the server

void DailySpinPopup::_claimDay() {
    _days->show(0);
    _ask(Call::DailyTurn);
}

// Call::Wheel shares the action of the video turn. In _ask the refresh_wheel parameter tells them
// apart, and no ticket goes with it.
std::string DailySpinPopup::_getAction(Call call) { return call == Call::DailyTurn ? Player::kDailyTurn : Player::kVideoTurn; }

void DailySpinPopup::_ask(Call call) {
    constexpr int kTimeout = 10;  // seconds
    Player* player = Player::getInstance();
    const std::string action = _getAction(call);
    CCDictionary* params = CCDictionary::create();
    const auto put = [params](const char* key, const std::string& value) { params->setObject(CCString::create(value), key); };
    // The number of the turn being asked for: after one turn today it is 2.
    put("spin_count", std::to_string(player->getSpinCount() + 1));
    const bool hasAccount = player->isFacebookConnected();  // whose days the server counts
    put("device_day", std::to_string(hasAccount ? player->getDailyBonusDay() : player->countDailyBonusDays(utils::currentTime())));
    put("level", std::to_string(player->getLevel()));
    if (hasAccount) put("fb_id", player->getId());
    if (call == Call::Wheel) params->setObject(CCInteger::create(1), "refresh_wheel");
    else put("ticket", player->getTicket(action));
    // Waiting state, _request and _call must all be set before send, because the answer may come
    // inside that call and onRPCResponses relies on them.
    _setWaiting(true);
    _request = RPCRequest::create();
    _request->setDelegate(this);
    _request->setTimeout(kTimeout);
    _request->addAction(action, params);
    _call = call;
    const RefPtr<RPCRequest> request = _request;  // without a network it is answered, and dropped, at once
    request->send();
}

void DailySpinPopup::_dropRequest() {
    if (!_request) return;
    // The local reference keeps the request alive until cancel returns. Member and delegate are
    // cleared first, so nothing that cancel sets off can reach the popup through them.
    const RefPtr<RPCRequest> request = _request;
    _request = nullptr;
    request->setDelegate(nullptr);
    request->cancel();
}

// Whoever doesn't want to wait may go after a while: the turn stays his.
void DailySpinPopup::_setWaiting(bool waiting) {
    constexpr float kPatience = 2;
    _spinner->setVisible(waiting);
    // Stops the delayed offer of an earlier wait, which would otherwise show up after the answer
    // has come.
    _spinner->stopAllActions();
    _showOffer(false);
    // Hidden while waiting, so that after two seconds the offer consists of the skip button only.
    _watchButton->setVisible(!waiting);
    if (waiting) _spinner->runAction(CCSequence::create(CCDelayTime::create(kPatience), CCCallFunc::create([this](CCNode*) { _showOffer(true); })));
}

void DailySpinPopup::onRPCResponses(const std::vector<RPCResponse>& responses) {
    _setWaiting(false);
    // Emptied before the answer is handled, as that may call _ask and store a new request, which
    // must not be overwritten afterwards. An answer that finds no request here is ignored.
    const RefPtr<RPCRequest> request = std::exchange(_request, nullptr);  // the answer may lead to the next one
    if (request) request->setDelegate(nullptr);
    // The turn counts as used from here on, and its prize as won.
    if (request && !responses.empty()) Player::getInstance()->saveTogether([&] { _answer(responses.front()); });
}

void DailySpinPopup::_answer(const RPCResponse& response) {
    // A lost answer leaves the ticket in place, so _goOn can still find a paid turn and ask for it
    // again, even in a popup opened later. The wheel query has no ticket to drop.
    if (_call != Call::Wheel && !response.isLost()) Player::getInstance()->dropTicket(_getAction(_call));
    if (!response.success || !response.result) return _end(End::Error);
    // Tested before the kind of call, since a turn can also be answered with the state of the
    // wheel instead of a prize.
    if (utils::getIntForKey(response.result, "refresh_wheel") != 0) _onReopened(response.result);
    else if (_call == Call::DailyTurn) _onClaimed(response.result);
    else _onRespun(response.result);
}

void DailySpinPopup::_onClaimed(CCDictionary* result) {
    Player* player = Player::getInstance();
    player->setMaxSpinCount(utils::getIntForKey(result, "max_spin"));
    player->setSpinCount(1);
    const int days = utils::getIntForKey(result, "day");
    // With an account the server's count of days is stored as it is. Without one, claimDailyBonus
    // gets the server's time, and the row below shows the day that the player object then reports.
    if (player->isFacebookConnected()) {
        player->setDailyBonusCollected(true);
        player->setDailyBonusDay(days);
    } else {
        player->claimDailyBonus(utils::parseLongForKey(result, "time"));
    }
    // The wheel has to be replaced first, because _setPrize looks for the prize on the current
    // one.
    if (!_showWheel(readPrizes(utils::getArrayForKey(result, "spin_parts"))) || !_setPrize(result)) return _end(End::Error);
    player->setDailyBonusNotifTime();
    // From here until _openWheel a tap on the popup or outside it cuts the counting short.
    _isOpening = true;
    _days->count(player->getDailyBonusDay(), [this, days] { _onDaysCounted(days); });
}

void DailySpinPopup::_onDaysCounted(int days) {
    constexpr float kReadTime = 1.3f;
    const char* text = days <= 1 ? "DailySpinHintLabel" : days <= DayRow::kDays ? "DailySpinHintLabelPlural" : "DailySpinHintLabelMore";
    _say(TextManager::getTextWithArgs(text, {std::to_string(days)}));
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
    // The pause runs on _days so that _openWheel can stop it when the player taps during it.
    _days->runAction(CCSequence::create(CCDelayTime::create(kReadTime), CCCallFunc::create([this](CCNode*) { _openWheel(); })));
}

void DailySpinPopup::_finishCounting() {
    if (!_isOpening) return;
    _days->finishCount();
    _openWheel();
    CCClickSeries::shared().dropRepeats();  // a double click doesn't turn it as well
}

void DailySpinPopup::_openWheel() {
    _isOpening = false;
    // Without this a pause still running would enable the wheel a second time, perhaps when it is
    // already turning.
    _days->stopAllActions();
    _wheel->setEnabled(true);
}

void DailySpinPopup::_onReopened(CCDictionary* result) {
    Player* player = Player::getInstance();
    // Must be noted before _goOn, which would otherwise claim the free turn again.
    if (_call == Call::DailyTurn) player->setDailyBonusCollected(true);  // on another computer
    player->setSpinCount(utils::getIntForKey(result, "daily_spin"));
    player->setMaxSpinCount(utils::getIntForKey(result, "max_spin"));
    if (!_showWheel(readPrizes(utils::getArrayForKey(result, "spin_parts")))) return _end(End::Error);
    _days->show(player->getDailyBonusDay());
    // This answer has no can_respin, so it is worked out: 1 turn used of 3 leaves another, 3 of 3
    // doesn't.
    _canRespin = player->getSpinCount() < player->getMaxSpinCount();
    _goOn();
}

void DailySpinPopup::_onRespun(CCDictionary* result) {
    // Has to come before _setPrize, after which getPrizeSlice answers with the new slice.
    _wheel->getPrizeSlice()->stopHighlight();
    if (!_setPrize(result)) return _end(End::Error);
    Player::getInstance()->addSpin();
    _wheel->setEnabled(true);
    _say(TextManager::getText("DailySpinMessageSpinAgain"));
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
}

bool DailySpinPopup::_setPrize(CCDictionary* result) {
    _canRespin = utils::getIntForKey(result, "can_respin") != 0;
    if (!_wheel->setPrize(utils::getIntForKey(result, "spin_reward"))) return false;
    _prize = _wheel->getPrizeSlice()->getPrize();
    // The prize is promised before the wheel turns; _givePrize grants it once the reward has been
    // shown.
    Player::getInstance()->promiseReward(_prize);
    return true;
}

// --- the prize

void DailySpinPopup::_onWheelStopped() {
    DailySpinSlice* slice = _wheel->getPrizeSlice();
    if (slice->isJackpot()) {
        slice->startHighlight();
        SoundManager::getInstance()->playEffectWithParams("dialog/md_goodjob", false, 1, 0, 0.4f);
    }
    // As a child of _stage the reward shares the wheel's middle and scale. It calls back twice:
    // when the prize is to be given, and when its animation is over.
    auto* reward = DailySpinReward::create(
        *slice, [this] { _givePrize(); }, [this] { _onPrizeShown(); });
    _stage->addChild(reward);
}

void DailySpinPopup::_givePrize() {
    Player::getInstance()->saveTogether([this] {
        Player::getInstance()->grantReward(&_prize);
        Player::getInstance()->saveGameState();
    });
}

// A new level has its own popups; the buttons work again after them.
void DailySpinPopup::_onPrizeShown() {
    _goOn();
    NewsTeller::getInstance()->tellNext();
}

// --- another turn for a video

bool DailySpinPopup::_canWatchVideo() const {
    // _getEndText repeats only the first two conditions. When just the ad supply or the network is
    // lacking, the player is therefore told to come back later.
    return _canRespin && AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind()) &&
           VideoAdHelper::getInstance()->areVideoAdsAvailable() && platform::isNetworkReachable();
}

// The free turn comes first, then one that was paid, also when the connection broke after the video of another day.
void DailySpinPopup::_goOn() {
    if (!Player::getInstance()->isDailyBonusCollected()) {
        _say(TextManager::getText("DailySpinPopupSubtitle"));
        return _claimDay();
    }
    // Comes before the check for videos, since a turn already paid for needs no further video.
    if (Player::getInstance()->hasTicket(Player::kVideoTurn)) return _ask(Call::VideoTurn);
    if (!_canWatchVideo()) return _end(End::Done);
    _say(TextManager::getText("DailySpinVideoTxt"));
    _showOffer(true);
}

void DailySpinPopup::_showOffer(bool visible) {
    _offer->setVisible(visible);
    _days->setVisible(!visible);
}

void DailySpinPopup::_onWatch() {
    disableButtons();  // until the video is over
    watchVideoAd();
}

// Without a reward the offer still stands.
void DailySpinPopup::onVideoAdClosed() {
    SoundManager::getInstance()->playMainMusic(true);
    enableButtons();
    // With a ticket for the video this asks for the turn; without one it comes back to the offer,
    // or to the end if videos have run out.
    _goOn();
}

// --- the end

std::string DailySpinPopup::_getEndText(End kind) const {
    if (kind == End::Error) return "DailySpinMessageError";
    if (_canRespin && AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind())) return "DailySpinMessageLater";
    return Player::getInstance()->getDailyBonusDay() == DayRow::kDays ? "DailySpinMessageEnd" : "DailySpinMessageEndDay1";
}

void DailySpinPopup::_end(End kind) {
    // A second call would add another continue button on top of the first.
    if (_hasEnded) return;
    _hasEnded = true;
    Player::getInstance()->dailyWheelFailed = kind == End::Error;
    _wheel->turnOff();
    _showOffer(false);
    // Must follow _showOffer(false), which makes the row visible again just where the continue
    // button goes.
    _days->setVisible(false);
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
    _say(TextManager::getText(_getEndText(kind)));
    getContentNode()->addChild(_createFootButton(TextManager::toUpperCase(TextManager::getText("BtnContinue")), kButtonGreen));
}

}  // namespace vorlane
