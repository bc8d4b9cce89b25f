#include "Popups/DailySpin/DailySpinPopup.h"

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popups/DailySpin/DailySpinReward.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/DailySpinWheel.h"
#include "Popups/Shop/ShopPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1340, kHeight = 1402;
constexpr CCPoint kMiddle{0, -132};  // of the wheel
constexpr float kGroundTop = 453;
constexpr int kWatchPriority = -13, kContinuePriority = -99;
constexpr int kCards = 20, kLastDay = 5;
enum { kWheelZ = 2, kTitleZ = 97, kOfferZ, kRewardZ, kMessageZ, kButtonZ = 123 };

std::vector<RewardItemData> readPrizes(CCArray* parts) {
    std::vector<RewardItemData> prizes;
    for (int i = 0; parts && i < parts->count(); ++i) {
        auto* part = dynamic_cast<CCArray*>(parts->objectAtIndex(i));
        prizes.push_back(FlashVars::makeRewardItem(utils::getStringAtIndex(part, 0), utils::getIntAtIndex(part, 1)));
    }
    return prizes;
}

}  // namespace

DailySpinPopup* DailySpinPopup::create() { return autoreleased(new DailySpinPopup); }

DailySpinPopup::DailySpinPopup() : Popup(kBlue, kWidth, kHeight) {
    setVerticalOffset(-28);
    _buildBackground();
    _buildTitle();
    _buildOffer();
    _spinner = utils::createWaitSpinner();
    _spinner->setPosition(kMiddle);
    getContentNode()->addChild(_spinner, kOfferZ);
}

DailySpinPopup::~DailySpinPopup() { _dropRequest(); }

// --- building

// One quarter of the picture, mirrored to all sides.
void DailySpinPopup::_buildBackground() {
    const CCSize quarter(static_cast<float>(kWidth) / 2, (kGroundTop + static_cast<float>(kHeight) / 2) / 2);
    const CCPoint middle(0, kGroundTop - quarter.height);
    for (const CCPoint anchor : {CCPoint(0, 0), CCPoint(1, 0), CCPoint(0, 1), CCPoint(1, 1)}) {
        CCSprite* part = AssetManager::getInstance()->createSprite("dailyspin_popup_bg");
        if (!part) return;
        utils::scaleToSize(part, quarter.width, quarter.height);
        part->setAnchorPoint(anchor);
        part->setPosition(middle);
        part->setFlipX(anchor.x > 0);
        part->setFlipY(anchor.y > 0);
        getContentNode()->addChild(part);
    }
}

// The shop keeper stands on the picture's edge, beside the title.
void DailySpinPopup::_buildTitle() {
    constexpr float kKeeperX = -430, kTextX = 190;
    CCNode* content = getContentNode();
    if (CCSprite* keeper = AssetManager::getInstance()->createSprite(ShopPopup::getShopCharacterFrame())) {
        keeper->setScale(utils::getCityId() == 3 ? 1.7f : 1.8f);
        keeper->setAnchorPoint({0.5f, 0});
        keeper->setPosition(kKeeperX, kGroundTop);
        content->addChild(keeper, kTitleZ);
    }
    const auto addText = [&](const char* key, float fontSize, const CCSize& room, float y) {
        Textfield* text = Textfield::create(TextManager::getText(key), TextStyle(0, fontSize), TextStroke(4));
        if (!text) return;
        text->setScale(utils::getNodeFitScaleCapped(text, room, 1));
        text->setPosition(kTextX, y);
        content->addChild(text, kTitleZ);
    };
    addText("DailySpinPopupTitle", 120, {700, 130}, kGroundTop + 155);
    addText("DailySpinPopupSubtitle", 58, {800, 60}, kGroundTop + 55);
}

void DailySpinPopup::_buildOffer() {
    getContentNode()->addChild(_offer = CCNodeRGBA::create(), kOfferZ);
    _offer->setPosition(kMiddle);
    _offer->setCascadeOpacityEnabled(true);
    _offer->setVisible(false);
    _watchButton = ControlButton::createWithFrame("dailyspin_watch_button", this, &DailySpinPopup::_onWatch);
    _watchButton->setPressZoom(true, 0.8f);
    _watchButton->setTouchPriority(kWatchPriority);
    _offer->addChild(_watchButton);
    TextStyle style(0, 72);
    if (Textfield* text = Textfield::create(TextManager::getText("DailySpinVideoTxt"), style, TextStroke(4), {800, 0})) {
        text->setScale(utils::getNodeFitScaleCapped(text, {800, 300}, 1));
        text->setAnchorPoint({0.5f, 1});
        text->setPositionY(-200);
        _offer->addChild(text);
    }
    style.fontSize = 50;
    style.color = {220, 220, 220};
    _skip = Textfield::create(TextManager::getText("BtnSkip"), style, TextStroke(3));
    if (!_skip) return;
    _skip->setScale(utils::getNodeFitScaleCapped(_skip, {300, 100}, 1));
    _skip->setAnchorPoint({1, 0});
    _skip->setPosition(640, -550);
    _offer->addChild(_skip);
}

// --- life

std::vector<std::string> DailySpinPopup::getResourceNames() {
    return {"common/db_fill",         "common/db_unlock",     "case/cse_transitionfx1", "case/cse_transitionfx3",  "common/ui_storebuy",
            "ho/ho_clue", "case/cse_newstage", "common/ui_staruseout", "bonus/bns_timeclockend", "dialog/md_goodjob"};
}

// Until the server has answered, there is nothing to press.
void DailySpinPopup::playOpenAnimation() {
    Popup::playOpenAnimation();
    disableButtons();
}

void DailySpinPopup::onOpenAnimationDone() {
    Popup::onOpenAnimationDone();
    disableButtons();
    const bool isReopened = Player::getInstance()->isDailyBonusCollected();
    _ask(isReopened ? "reclaimDailySpin" : "claimDailyBonus", isReopened);
}

void DailySpinPopup::close() {
    _dropRequest();
    Popup::close();
}

void DailySpinPopup::enableButtons() {
    Popup::enableButtons();
    if (_wheel) _wheel->setTouchBlocked(false);
    _watchButton->setInteractionBlocked(false);
}

void DailySpinPopup::disableButtons() {
    Popup::disableButtons();
    if (_wheel) _wheel->setTouchBlocked(true);
    _watchButton->setInteractionBlocked(true);
}

void DailySpinPopup::onTouchInside(const CCPoint& local) {
    const bool isOffered = _offer->isVisible() && !_message && !VideoAdHelper::getInstance()->isPlaying();
    if (isOffered && _skip && _skip->boundingBox().containsPoint(local - _offer->getPosition())) close();
}

// --- the server

void DailySpinPopup::_ask(const char* action, bool isReopened) {
    constexpr int kTimeout = 10;  // seconds
    Player* player = Player::getInstance();
    CCDictionary* params = CCDictionary::create();
    const auto put = [params](const char* key, const std::string& value) { params->setObject(CCString::create(value), key); };
    put("spin_count", std::to_string(player->getSpinCount() + 1));
    put("device_day", std::to_string(player->getDailyBonusDay()));
    put("level", std::to_string(player->getLevel()));
    if (player->isFacebookConnected()) put("fb_id", player->getId());
    if (isReopened) params->setObject(CCInteger::create(1), "refresh_wheel");
    _spinner->setVisible(true);
    _request = RPCRequest::create();
    _request->setDelegate(this);
    _request->setTimeout(kTimeout);
    _callId = _request->addAction(action, params);
    const RefPtr<RPCRequest> request = _request;  // without a network it is answered, and dropped, at once
    request->send();
}

void DailySpinPopup::_dropRequest() {
    if (!_request) return;
    const RefPtr<RPCRequest> request = _request;
    _request = nullptr;
    request->setDelegate(nullptr);
    request->cancel();
}

void DailySpinPopup::onRPCResponses(const std::vector<RPCResponse>& responses) {
    _spinner->setVisible(false);
    // The turn counts as used from here on, and its prize as won.
    Player::getInstance()->saveTogether([&] {
        for (const RPCResponse& response : responses) {
            if (_request && response.id == _callId) _answer(response);
        }
    });
    if (_request) _request->setDelegate(nullptr);
    _request = nullptr;
}

void DailySpinPopup::_answer(const RPCResponse& response) {
    if (!response.success || !response.result) return _end(End::Error);
    if (_request->getActionName(_callId) == "claimDailyBonus") _onClaimed(response.result);
    else if (utils::getIntForKey(response.result, "refresh_wheel") != 0) _onReopened(response.result);
    else _onRespun(response.result);
}

void DailySpinPopup::_onClaimed(CCDictionary* result) {
    Player* player = Player::getInstance();
    player->setMaxSpinCount(utils::getIntForKey(result, "max_spin"));
    player->setSpinCount(1);
    if (player->isFacebookConnected()) player->setDailyBonusCollected(true);
    else player->claimDailyBonus(utils::parseLongForKey(result, "time"));
    if (!_buildWheel(result) || !_setPrize(result)) return _end(End::Error);
    player->setDailyBonusNotifTime();
    _wheel->countDays(player->getDailyBonusDay());
    enableButtons();
}

void DailySpinPopup::_onReopened(CCDictionary* result) {
    Player* player = Player::getInstance();
    player->setSpinCount(utils::getIntForKey(result, "daily_spin"));
    player->setMaxSpinCount(utils::getIntForKey(result, "max_spin"));
    if (!_buildWheel(result)) return _end(End::Error);
    _wheel->showButton();
    _wheel->disable(true);
    _canRespin = player->getSpinCount() < player->getMaxSpinCount();
    _offerVideoOrEnd();
    enableButtons();
}

void DailySpinPopup::_onRespun(CCDictionary* result) {
    if (!_wheel || !_setPrize(result)) return _end(End::Error);
    Player::getInstance()->addSpin();
    enableButtons();
    _wheel->enable(true);
}

bool DailySpinPopup::_buildWheel(CCDictionary* result) {
    if (_wheel) _wheel->removeFromParent();
    _wheel = DailySpinWheel::create(readPrizes(utils::getArrayForKey(result, "spin_parts")), [this] { _onWheelStopped(); });
    if (!_wheel) return false;
    _wheel->setPosition(kMiddle);
    getContentNode()->addChild(_wheel, kWheelZ);
    return true;
}

// False when the server names a prize that is not on the wheel.
bool DailySpinPopup::_setPrize(CCDictionary* result) {
    _canRespin = utils::getIntForKey(result, "can_respin") != 0;
    _isPrizeOpen = _wheel->setPrize(utils::getIntForKey(result, "spin_reward"));
    if (!_isPrizeOpen) return false;
    _prize = _wheel->getPrizeSlice()->getPrize();
    if (_prize.type == "lucky_card" && _prize.cardId == 0) _prize.cardId = utils::randomInt(1, kCards);
    Player::getInstance()->promiseReward(_prize);
    return true;
}

// --- the prize

void DailySpinPopup::_onWheelStopped() {
    disableButtons();
    DailySpinSlice* slice = _wheel->getPrizeSlice();
    if (slice->isJackpot()) {
        slice->startHighlight();
        SoundManager::getInstance()->playEffectWithParams("dialog/md_goodjob", false, 1, 0, 0.4f);
    }
    auto* reward = DailySpinReward::create(*slice, [this] { _givePrize(); }, [this] { _onPrizeShown(); });
    reward->setPosition(kMiddle);
    getContentNode()->addChild(reward, kRewardZ);
}

void DailySpinPopup::_givePrize() {
    _isPrizeOpen = false;
    Player::getInstance()->saveTogether([this] {
        Player::getInstance()->grantReward(&_prize);
        Player::getInstance()->saveGameState();
    });
}

void DailySpinPopup::onForcedClose() {
    if (_isPrizeOpen) _givePrize();
}

// A new level has its own popups; the buttons work again after them.
void DailySpinPopup::_onPrizeShown() {
    _offerVideoOrEnd();
    if (!Player::getInstance()->showLevelUpPopups(nullptr, true, true)) enableButtons();
}

// --- another turn for a video

bool DailySpinPopup::_canWatchVideo() const {
    return _canRespin && AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind()) &&
           VideoAdHelper::getInstance()->areVideoAdsAvailable() && platform::isNetworkReachable();
}

void DailySpinPopup::_offerVideoOrEnd() {
    if (_canWatchVideo()) _showOffer(true);
    else _end(End::Done);
}

void DailySpinPopup::_showOffer(bool visible) {
    _offer->stopAllActions();
    _offer->setVisible(visible);
    _offer->setOpacity(0);
    if (visible) _offer->runAction(CCFadeTo::create(0.5f, 255));
}

void DailySpinPopup::_onWatch(CCObject*, unsigned) {
    disableButtons();
    _wheel->getPrizeSlice()->stopHighlight();
    watchVideoAd();
}

void DailySpinPopup::onVideoAdRewarded() {
    _showOffer(false);
    _isRespinPending = true;
    _ask("reclaimDailySpin", false);
}

// Without a reward the offer still stands.
void DailySpinPopup::onVideoAdClosed() {
    SoundManager::getInstance()->playMainMusic(true);
    if (!_isRespinPending) {
        _offerVideoOrEnd();
        enableButtons();
    }
    _isRespinPending = false;
}

// --- the end

std::string DailySpinPopup::_getEndText(End kind) const {
    if (kind == End::Error) return "DailySpinMessageError";
    if (_canRespin && AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind())) return "DailySpinMessageLater";
    return Player::getInstance()->getDailyBonusDay() == kLastDay ? "DailySpinMessageEnd" : "DailySpinMessageEndDay1";
}

void DailySpinPopup::_end(End kind) {
    if (_message) return;
    if (_wheel) _wheel->disable(true);
    _showOffer(false);
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
    _message = Textfield::create(TextManager::getText(_getEndText(kind)), TextStyle(0, 64), TextStroke(4), {900, 0});
    if (_message) {
        _message->setScale(utils::getNodeFitScaleCapped(_message, {900, 400}, 1));
        _message->setPosition(0, -82);
        _message->setOpacity(0);
        _message->runAction(CCSpawn::create(CCFadeTo::create(0.5f, 255), CCEaseSineOut::create(CCMoveBy::create(0.5f, {0, -50}))));
        getContentNode()->addChild(_message, kMessageZ);
    }
    _showContinueButton();
    enableButtons();
}

void DailySpinPopup::_showContinueButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    ControlButton* button = ControlButton::createColoredWithTitle(title, kButtonGreen, {500, 140}, this, &DailySpinPopup::_onContinue);
    button->setTouchPriority(kContinuePriority);
    button->setPosition(0, -432);
    button->setOpacity(0);
    button->runAction(CCFadeTo::create(0.5f, 255));
    getContentNode()->addChild(button, kButtonZ);
}

}  // namespace vorlane
