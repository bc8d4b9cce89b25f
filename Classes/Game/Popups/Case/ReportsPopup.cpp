/*
 * Shows which reports have been written and offers three ways to the missing ones: asking friends,
 * buying, or waiting for a countdown. The constructor builds the room, the buttons and the
 * countdown, then asks the server if it can, or shows the slots at once. The server's answer fills
 * _writers, from which the slots, the number missing and the offer follow. A full answer, a
 * purchase and the end of the countdown all lead to _complete, which closes the popup and runs
 * _completed; a tap outside runs _dismissed instead.
 */
#include "Popups/Case/ReportsPopup.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Player/Player.h"
#include "Popups/Case/reportSlots.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/RecruitPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMoulding = 460, kDesk = -60;  // upper edges
constexpr float kSlotY = 134, kSlotDistance = 380;
constexpr float kInfoY = 385, kCountdownY = -585;
constexpr int64_t kLeastWait = 2;  // seconds, to read what for

}  // namespace

ReportsPopup* ReportsPopup::create(std::function<void()> completed, std::function<void()> dismissed) {
    return autoreleased(new ReportsPopup(std::move(completed), std::move(dismissed)));
}

ReportsPopup::ReportsPopup(std::function<void()> completed, std::function<void()> dismissed)
    : Popup(kBlue, 1350, 1400, kCloseButton | kTapOutside), _completed(std::move(completed)), _dismissed(std::move(dismissed)) {
    _buildRoom();
    addReportTitle(this, "partner", "MsgDoYourReports", kMoulding);
    _buildButtons();
    _buildCountdown();
    // Without a connection _writers stays empty, so all reports count as missing.
    if (Player::isFacebookConnectedAndOnline()) _askServer();
    else _showReports();
}

ReportsPopup::~ReportsPopup() {
    PurchaseManager::getInstance()->setBusy(false);
    // The request may outlive the popup, and its answer must not reach a destroyed delegate.
    if (_request) _request->setDelegate(nullptr);
}

// --- building

// There live a mouse, whose report is short, and what didn't become one.
void ReportsPopup::_buildRoom() {
    constexpr int kDrawers = 4;
    addTypingRoom(getContentNode(), {static_cast<float>(getWidth()), static_cast<float>(getHeight())}, kMoulding, kDesk, kDrawers);
    addSprite(getContentNode(), "reportspopup_mouse", {-544, -473});
    addSprite(getContentNode(), "reportspopup_basket", {560, -594});
    // The group carries the height, so the slots need only an x, and _showReports can remove them
    // all at once.
    _slots = addGroup(this, {0, kSlotY});
    for (int i = 0; i < kReportCount; ++i) _addReport("", i);
}

Textfield* ReportsPopup::_addText(const std::string& text, float y, float maxScale) {
    return addText(this, text, TextStyle(), TextStroke::none, {0, y}, {1240, 140}, maxScale);
}

void ReportsPopup::_buildButtons() {
    // Asks only whether an account is connected, not whether the player is online, so offline he
    // still sees the button for friends.
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    ControlButton* friends = isConnected ? ControlButton::createColoredWithTitle(TextManager::getText("VR_Reports_AskFriends"), kButtonGreen,
                                                                                 CCSize(520, 120), this, &ReportsPopup::_onAskFriends)
                                         : ControlButton::createColoredWithTitle(TextManager::getText("VR_FbButtonLogin"), kButtonDarkBlue,
                                                                                 CCSize(520, 120), this, &ReportsPopup::_onLogin);
    friends->setPositionY(-165);
    addControl(friends, 0);
}

// Its price is that of the reports which are missing.
void ReportsPopup::_buildOffer() {
    // Depends on how many reports are missing, so it must be called after _writers has been
    // filled; _showReports does so.
    const ProductInfo product = PurchaseManager::getInstance()->getProduct(_getProduct());
    ControlButton* button = ControlButton::createColoredWithTitle(product.price.empty() ? TextManager::getText("ItemBuyButton") : product.price,
                                                                  kButtonGold, CCSize(600, 140), this, &ReportsPopup::_onBuy);
    button->setPositionY(-430);
    addControl(button, 0);
    _addText(TextManager::getText("VR_Reports_BuyNowDesc"), -310, 1.4f);
}

void ReportsPopup::_buildCountdown() {
    _countdown = addLabel(this, "", TextStyle(), TextStroke(), {30, kCountdownY});
    _countdown->setScale(1.4f);
    _clock = addSprite(this, "reportspopup_clock");
    // The timer first fires after a second, so the text is filled in by hand. The clock has to
    // exist by then, as _countDown moves it.
    schedule(&ReportsPopup::_countDown, 1);
    _countDown(0);
}

// --- the reports

void ReportsPopup::_askServer() {
    CCDictionary* params = CCDictionary::create();
    params->setObject(CCString::create(Player::getInstance()->getId()), "fb_id");
    addChild(_spinner = utils::createWaitSpinner());
    _spinner->setPositionY(kSlotY);
    _waitText = _addText(TextManager::getText("VR_Reports_WaitRPC"), kInfoY, 1.5f);
    _request = RPCRequest::create();
    _request->setDelegate(this);
    _request->addAction("getReports", params);
    // Taken just before sending: onRPCResponses measures from here how long the waiting text has
    // been seen.
    _askedAt = utils::currentTime();
    _request->send();
}

// A failure counts as no reports.
void ReportsPopup::onRPCResponses(const std::vector<RPCResponse>& responses) {
    for (const RPCResponse& response : responses) {
        CCArray* reports = response.success ? utils::getArrayForKey(response.result, "reports") : nullptr;
        for (int i = 0; reports && i < std::min(reports->count(), kReportCount); ++i) _writers.push_back(utils::getStringAtIndex(reports, i));
    }
    // Tops the wait up to kLeastWait: an answer within the same second waits 2 more, one after a
    // second waits 1, one after five gives -3 and so 0. The upper limit matters if the clock was
    // set back meanwhile.
    const int64_t wait = std::clamp<int64_t>(kLeastWait - (utils::currentTime() - _askedAt), 0, kLeastWait);
    utils::callAfterDelay(this, &ReportsPopup::_showAnswer, static_cast<float>(wait));
}

void ReportsPopup::_showAnswer() {
    // Only now, not when the answer came: while _request is set, _countDown can't complete the
    // popup during the delay.
    _request = nullptr;
    _spinner->removeFromParent();
    _waitText->removeFromParent();
    if (_countMissing() > 0) return _showReports();
    // Stored before _complete, so that the callback already finds the writers with the player.
    Player::getInstance()->setReportsAllComplete(_writers);
    _complete();
}

int ReportsPopup::_countMissing() const { return kReportCount - static_cast<int>(_writers.size()); }

void ReportsPopup::_showReports() {
    // Takes away the empty slots that stood there during the wait.
    _slots->removeAllChildren();
    for (int i = 0; i < kReportCount; ++i) _addSlot(i);
    _addText(TextManager::getTextWithArgs("MsgDoYourReportsInfo", {std::to_string(_countMissing())}), kInfoY, 1.5f);
    _buildOffer();
}

void ReportsPopup::_addReport(const std::string& writer, int index) {
    CCNode* slot = createReportSlot(writer, index);
    slot->setPositionX(static_cast<float>(index - 1) * kSlotDistance);
    _slots->addChild(slot);
}

// Where a writer is missing, the player can ask for him.
void ReportsPopup::_addSlot(int index) {
    const bool isWritten = index < static_cast<int>(_writers.size());
    _addReport(isWritten ? _writers[static_cast<std::size_t>(index)] : "", index);
    if (isWritten) return;
    const CCControlSelector ask = Player::getInstance()->isFacebookConnected() ? &ReportsPopup::_onAskFriends : &ReportsPopup::_onLogin;
    ControlButton* button =
        ControlButton::createColoredWithTitle(TextManager::getText("VR_Reports_AskFriends"), kButtonGreen, CCSize(260, 80), this, ask);
    // The button belongs to the popup and not to _slots, so it needs the slot's height as well:
    // 134 - 112 = 22.
    button->setPosition(static_cast<float>(index - 1) * kSlotDistance, kSlotY - 112);
    addControl(button, 0);
}

// --- waiting

void ReportsPopup::_countDown(float) {
    Player* player = Player::getInstance();
    // Must come before the time is read below.
    player->ensureEndCaseTime();
    // If the case ended at 1000 and reports are free after 600 seconds, 150 are left at 1450. From
    // 1600 on it stays at 0.
    const int left = static_cast<int>(std::max<int64_t>(0, player->getEndCaseTime() + FlashVars::getFreeReportsIn() - utils::currentTime()));
    _countdown->setString(TextManager::getTextWithArgs("VR_Reports_UnlockInCountdown", {utils::formatDuration(left)}));
    // The width of the text changes with the time, so the clock is put back beside its left edge
    // every time.
    _clock->setPosition(_countdown->boundingBox().getMinX() - 45, _countdown->getPositionY() + 8);
    // Waits while a purchase has the buttons disabled or the server hasn't been dealt with. As
    // this runs every second, completion is only put off until both are over.
    if (left == 0 && areButtonsEnabled() && !_request) _complete();
}

void ReportsPopup::_complete() {
    // The countdown, the server and a purchase can each get here; the callback must run only once.
    if (getState() == kClosing || getState() == kClosed) return;
    unschedule(&ReportsPopup::_countDown);
    close();
    if (_completed) _completed();
}

// --- buttons

void ReportsPopup::onTapOutside() {
    close();
    if (_dismissed) _dismissed();
}

void ReportsPopup::_onBuy() {
    // Keeps the player from buying twice, and holds back _countDown until onPurchaseResult enables
    // the buttons again.
    disableButtons();
    PurchaseManager::getInstance()->purchase(_getProduct(), this);
}

// Goes by the givers stored with the player, not by _writers.
bool ReportsPopup::isStillWanted() const { return Player::getInstance()->getReportGivers().empty(); }

// Fills the missing places with made-up writers, numbered by their place: after one friend the
// next is "-2", then "-3". Those already in _writers stay in front. After a failure only the
// buttons come back, and the player can try again.
void ReportsPopup::onPurchaseResult(bool success) {
    enableButtons();
    if (!success) return;
    while (_countMissing() > 0) _writers.push_back("-" + std::to_string(_writers.size() + 1));
    Player::getInstance()->setReportsAllComplete(_writers);  // with those that friends have written
    _complete();
}

// Then the reports open again, and show what has been written.
void ReportsPopup::_onAskFriends() {
    // Inviting is also chosen when nobody is left to ask but the team is complete, since there is
    // then nobody to recruit.
    const bool isSomebodyLeft = !MessageCenter::getInstance()->findRecipients(MessageCenter::kAskForReports).empty();
    PostPopup* popup = isSomebodyLeft || FriendManager::getInstance()->isTeamComplete()
                           ? static_cast<PostPopup*>(InviteFriendsPopup::create(MessageCenter::kAskForReports, {"ReportsPopup"}))
                           : RecruitPopup::create();
    // The callbacks are copied into the function, because this popup closes below and may be gone
    // when the message is sent.
    popup->setOnSent([completed = _completed, dismissed = _dismissed] { create(completed, dismissed)->enqueue(Popup::kLast); });
    popup->enqueue(Popup::kLast);
    close();
}

// The game starts again with the player's own progress.
void ReportsPopup::_onLogin() {
    // The function captures nothing, so it doesn't matter whether the popup still exists when the
    // login ends. After a failed login nothing is done here.
    logIn("ReportsPopup", [](bool success) {
        if (success) VorlaneGame::getInstance()->restart();
    });
}

}  // namespace vorlane
