/*
 * Fills the notebook with entries that advertise instead of naming a task: a sale, the daily wheel
 * and a rewarded video. Each extends build with its own texts and starts a timer there, and each
 * answers a press by opening a popup or a video. An entry leaves through slideOut once its offer
 * is over. The sale and the video put that off while the player is still busy with them, and the
 * wheel decides when its popup closes.
 */
#include "Screens/Case/NotePad/NotePadAdNodes.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Popups/DailySpin/DailySpinPopup.h"
#include "Popups/Shop/SalesPopup.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/caseLabels.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

using utils::kDay;
constexpr int kHoursMinutesSeconds = 3;
constexpr float kCheckInterval = 0.5f, kPatience = 10;

}  // namespace

// --- what they share

NotePadAdNode::NotePadAdNode(const std::string& sheet) : NotePadNodeListNode(nullptr), _sheet("data/app/ui/popup/" + sheet) {}

void NotePadAdNode::describe(const std::string& text) {
    // The wheel calls this every second, so an unchanged text must not be built anew.
    if (_description && _description->getString() == text) return;
    if (_description) _description->removeFromParent();
    TextStyle style(38, notePadArt::getHighlightColor());
    style.horizontalAlignment = kTextLeft;
    _description = addText(this, text, style, TextStroke::none, getTitleCorner() - CCPoint(0, 54), {350, 125});
    // Anchored at its upper left, so longer texts grow downwards from the title.
    _description->setAnchorPoint({0, 1});
}

// --- a sale

NotePadSalesNode::NotePadSalesNode(const Sale& sale) : NotePadAdNode("sales/sales_notepad.plist"), _sale(sale) {}

std::string NotePadSalesNode::getActionText() const { return TextManager::getText("VR_SalesNotePadTitle"); }
ccColor3B NotePadSalesNode::getTitleColor() const { return notePadArt::getCostColor(); }

CCNode* NotePadSalesNode::createPictureSprite() {
    const std::vector<std::string> parts = utils::split(_sale.id, ".");
    // The second part of the id names the picture: "a.b.c" gives notepad_sales_b. An id without a
    // dot has no picture.
    return parts.size() < 2 ? nullptr : createSprite("notepad_sales_" + parts[1]);
}

void NotePadSalesNode::build() {
    NotePadAdNode::build();
    const CCPoint place(getTitleCorner().x, 52);
    addSprite(this, "notepad_sales_time", place + CCPoint(22, 3));
    _time = Textfield::createWithStyle("", TextStyle());
    if (!_time) return;
    _time->setAnchorPoint({0, 0.5f});
    _time->setPosition(place + CCPoint(54, 0));
    addChild(_time);
    schedule(&NotePadSalesNode::_updateTime, 1);
    // The timer first fires after a second, so this call fills the label at once.
    _updateTime(0);
}

void NotePadSalesNode::_updateTime(float) {
    // Whole days are split off and the clock shows the rest. With one day and ten seconds left,
    // days is 1, the clock shows ten seconds, and the text is the one for a single day. Below one
    // day the clock stands alone.
    const int left = static_cast<int>(_sale.endTime - utils::currentTime()), days = left / kDay;
    if (left <= 0) {
        // A sale that ends while its popup is open keeps its entry. The timer goes on, so the
        // entry leaves at the first tick after the popup has closed.
        if (_isPopupOpen) return;
        unschedule(&NotePadSalesNode::_updateTime);
        return slideOut();
    }
    const std::string clock = utils::formatClock(left % kDay, kHoursMinutesSeconds);
    const char* key = days == 1 ? "VR_SalesNotePadTimeLeft2" : "VR_SalesNotePadTimeLeft";
    _time->setString(days < 1 ? clock : TextManager::getTextWithArgs(key, {std::to_string(days), clock}));
    _time->fitInto(CCSize(300, 75), 1.5f);
}

void NotePadSalesNode::onPress() {
    NotePadAdNode::onPress();
    Popup* popup = SalesPopup::create(_sale);
    // Set only if there really is a popup: without one popupDidClose would not come to clear the
    // flag, and the entry would outlast its sale.
    _isPopupOpen = popup != nullptr;
    openPopup(popup);
}

void NotePadSalesNode::popupDidClose(Popup* popup) {
    _isPopupOpen = false;
    NotePadAdNode::popupDidClose(popup);
}

// --- the wheel

NotePadSpinTheWheelNode::NotePadSpinTheWheelNode() : NotePadAdNode("spin_the_wheel/notepad_spin_the_wheel.plist") {}

std::string NotePadSpinTheWheelNode::getActionText() const { return TextManager::getText("DailySpinPopupTitle"); }
CCNode* NotePadSpinTheWheelNode::createPictureSprite() { return createSprite("notepad_spin_the_wheel_icon"); }

void NotePadSpinTheWheelNode::build() {
    NotePadAdNode::build();
    schedule(&NotePadSpinTheWheelNode::_updateDescription, 1);
    _updateDescription(0);
}

// The free turn may have been taken since, or another day have begun.
void NotePadSpinTheWheelNode::_updateDescription(float) {
    const bool hasSpun = Player::getInstance()->isDailyBonusCollected();
    describe(TextManager::getText(hasSpun ? "VR_SpinTheWheelNotepadExtraSpins" : "VR_SpinTheWheelNotepadFirstSpin"));
}

void NotePadSpinTheWheelNode::onPress() {
    NotePadAdNode::onPress();
    openPopup(DailySpinPopup::create());
}

void NotePadSpinTheWheelNode::popupDidClose(Popup* popup) {
    NotePadAdNode::popupDidClose(popup);
    // Checked at closing, since turns are used up inside the popup. While turns remain, the entry
    // stays.
    if (!Player::getInstance()->canSpinDailyWheel()) slideOut();
}

// --- a video

NotePadVideoAdNode::NotePadVideoAdNode(VideoKind kind)
    : NotePadAdNode("videoad/videoad_notepad.plist"), _kind(kind), _reward(AdsConfig::getInstance()->getVideoAdReward(kind)) {}

std::string NotePadVideoAdNode::getActionText() const {
    std::string text = TextManager::getTextWithArgs("VR_VideoAdNotePadTitle", {std::to_string(_reward)});
    TextManager::replaceIndent(text, 0);
    return text;
}

CCNode* NotePadVideoAdNode::createPictureSprite() {
    return createSprite(_kind == kEnergyVideo ? "video_ad_notepad_bg" : "video_ad_notepad_bg_coins");
}

void NotePadVideoAdNode::build() {
    NotePadAdNode::build();
    const std::string amount = std::to_string(_reward);
    describe(TextManager::getTextWithArgs(_kind == kEnergyVideo ? "VR_VideoAdNotePadDesc" : "VR_VideoAdNotePadDescCoins", {amount}));
    Textfield* text = createCaseLabel("+" + amount, 64, 4);
    text->fitInto(CCSize(150, 60), 0.8f);
    text->setPositionY(-55);
    getPictureHolder()->addChild(text);
    schedule(&NotePadVideoAdNode::_checkAvailability, kCheckInterval);
    // Sets the button's state before the first timed check. The zero adds nothing to the waiting
    // time.
    _checkAvailability(0);
}

void NotePadVideoAdNode::_checkAvailability(float dt) {
    // The entry must not leave while its video is playing or its reward is still in flight.
    if (_isWatching) return;
    const bool isReady = VideoAdHelper::getInstance()->areVideoAdsAvailable();
    // Counts only an unbroken wait, as one available video resets it. At a check every half second
    // the entry gives up after about 20 checks in a row without a video.
    _waited = isReady ? 0 : _waited + dt;
    if (getButton()) getButton()->setEnabled(isReady);
    // Patience covers only a missing video. If the configuration no longer allows this kind, the
    // entry leaves at once.
    if (AdsConfig::getInstance()->canShowRewardedVideo(_kind) && _waited < kPatience) return;
    unschedule(&NotePadVideoAdNode::_checkAvailability);
    slideOut();
}

void NotePadVideoAdNode::onPress() {
    NotePadAdNode::onPress();
    // Both flags are set before the video starts, so that its end finds them ready and a reward
    // from an earlier video is not counted again.
    _isWatching = true;
    _isRewarded = false;
    watchVideoAd();
}

void NotePadVideoAdNode::onVideoAdClosed() {
    SoundManager::getInstance()->playMainMusic(true);
    const auto kind = _kind == kEnergyVideo ? RewardFlight::Kind::Energy : RewardFlight::Kind::Coins;
    CaseScreen* screen = _isRewarded ? getCaseScreen() : nullptr;
    // Without a reward, a screen or a button there is nothing to fly from or to, so the action
    // ends directly.
    if (!screen || !getButton()) return _end();
    // The button's place is turned into world coordinates and then into those of the screen, in
    // which the flight takes place.
    const CCPoint start = screen->convertToNodeSpace(convertToWorldSpace(getButton()->getPosition()));
    // The entry may be gone when the flight arrives, so the callback holds it weakly and does
    // nothing in that case.
    const auto arrived = [self = WeakPtr<NotePadVideoAdNode>(this)] {
        if (self) self->_end();
    };
    // The number passed on is capped at 15: a reward of 50 gives 15, one of 5 stays 5. If the
    // flight does not start, the action is ended here instead of on arrival.
    if (!RewardFlight::start(kind, std::min(_reward, 15), screen, start, arrived)) _end();
}

void NotePadVideoAdNode::_end() {
    // Has to be cleared first, because _checkAvailability returns at once while it is set.
    _isWatching = false;
    endAction(false);
    _checkAvailability(0);
}

}  // namespace vorlane
