#include "Popups/Case/ReportsPopup.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Popups/Case/reportSlots.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Popups/Social/RecruitPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kPicture(1326, 700);
constexpr float kPictureY = 110, kSlotDistance = 380;

}  // namespace

ReportsPopup* ReportsPopup::create(std::function<void()> completed) { return autoreleased(new ReportsPopup(std::move(completed))); }

ReportsPopup::ReportsPopup(std::function<void()> completed) : Popup(kBlue, 1350, 1400, kCloseButton | kTapOutside), _completed(std::move(completed)) {
    utils::scaleToSize(addSprite(getContentNode(), "reportspopup_bg", {0, kPictureY}), kPicture.width, kPicture.height);
    addRibbon(TextManager::getText("MsgDoYourReports"), {0, 580}, CCSize(950, 150), 1.4f);
    _buildButtons();
    _buildCountdown();
    if (Player::isFacebookConnectedAndOnline()) _askServer();
    else _showReports();
}

ReportsPopup::~ReportsPopup() {
    PurchaseManager::getInstance()->setBusy(false);
    if (_request) _request->setDelegate(nullptr);
}

// --- building

Textfield* ReportsPopup::_addText(const std::string& text, float y, float maxScale) {
    Textfield* field = Textfield::createWithStyle(text, TextStyle(), CCSize(1200, 0));
    field->setScale(utils::getNodeFitScaleCapped(field, CCSize(1200, 140), maxScale));
    field->setPositionY(y);
    addChild(field);
    return field;
}

void ReportsPopup::_buildButtons() {
    const ProductInfo product = PurchaseManager::getInstance()->getProduct(_getProduct());
    _addText(TextManager::getText("VR_Reports_BuyNowDesc"), -310, 1.4f);
    _buyButton = ControlButton::createColoredWithTitle(product.price.empty() ? TextManager::getText("ItemBuyButton") : product.price, kButtonGold,
                                                       CCSize(600, 140), this, &ReportsPopup::_onBuy);
    _buyButton->setPositionY(-430);
    addControl(_buyButton, 0);
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    ControlButton* friends = isConnected ? ControlButton::createColoredWithTitle(TextManager::getText("VR_Reports_AskFriends"), kButtonGreen,
                                                                         CCSize(520, 120), this, &ReportsPopup::_onAskFriends)
                                 : ControlButton::createColoredWithTitle(TextManager::getText("VR_FbButtonLogin"), kButtonDarkBlue, CCSize(520, 120),
                                                                         this, &ReportsPopup::_onLogin);
    friends->setPositionY(-165);
    addControl(friends, 0);
}

void ReportsPopup::_buildCountdown() {
    _countdown = _addText("", -585, 1.5f);
    _countdown->setScale(1.4f);
    schedule(&ReportsPopup::_countDown, 1);
    _countDown(0);
}

// --- the reports

void ReportsPopup::_askServer() {
    CCDictionary* params = CCDictionary::create();
    params->setObject(CCString::create(Player::getInstance()->getId()), "fb_id");
    addChild(_spinner = utils::createWaitSpinner());
    _spinner->setPositionY(kPictureY);
    _buyButton->setInteractionBlocked(true);
    _request = RPCRequest::create();
    _request->setDelegate(this);
    _request->addAction("getReports", params);
    _request->send();
}

// A failure counts as no reports.
void ReportsPopup::onRPCResponses(const std::vector<RPCResponse>& responses) {
    for (const RPCResponse& response : responses) {
        CCArray* reports = response.success ? utils::getArrayForKey(response.result, "reports") : nullptr;
        for (int i = 0; reports && i < std::min(reports->count(), kReportCount); ++i) _writers.push_back(utils::getStringAtIndex(reports, i));
    }
    _request = nullptr;
    _spinner->removeFromParent();
    _buyButton->setInteractionBlocked(false);
    if (_countMissing() > 0) return _showReports();
    Player::getInstance()->setReportsAllComplete(_writers);
    _complete();
}

int ReportsPopup::_countMissing() const { return kReportCount - static_cast<int>(_writers.size()); }

void ReportsPopup::_showReports() {
    addChild(_slots = CCNode::create());
    _slots->setPositionY(kPictureY - 20);
    for (int i = 0; i < kReportCount; ++i) {
        CCNode* slot = createReportSlot(i < static_cast<int>(_writers.size()) ? _writers[static_cast<std::size_t>(i)] : "", i);
        slot->setPositionX(static_cast<float>(i - 1) * kSlotDistance);
        _slots->addChild(slot);
    }
    _addText(TextManager::getTextWithArgs("MsgDoYourReportsInfo", {std::to_string(_countMissing())}), 385, 1.5f);
}

// --- waiting

void ReportsPopup::_countDown(float) {
    const Player* player = Player::getInstance();
    const int left = static_cast<int>(std::max<int64_t>(0, player->getEndCaseTime() + FlashVars::getFreeReportsIn() - utils::currentTime()));
    _countdown->setString(TextManager::getTextWithArgs("VR_Reports_UnlockInCountdown", {utils::formatDuration(left)}));
    if (left == 0 && areButtonsEnabled() && !_request) _complete();
}

void ReportsPopup::_complete() {
    if (getState() == kClosing || getState() == kClosed) return;
    unschedule(&ReportsPopup::_countDown);
    close();
    if (_completed) _completed();
}

// --- buttons

void ReportsPopup::_onBuy(CCObject*, unsigned) {
    disableButtons();
    PurchaseManager::getInstance()->purchase(_getProduct(), this);
}

void ReportsPopup::onPurchaseResult(bool success) {
    enableButtons();
    if (success) _complete();
}

void ReportsPopup::_onAskFriends(CCObject*, unsigned) {
    Popup* popup = Player::hasTeammates() ? static_cast<Popup*>(InviteFriendsPopup::create(InviteFriendsPopup::AskForReports, "ReportsPopup"))
                                          : RecruitPopup::create();
    popup->enqueue(Popup::kLast);
    close();
}

void ReportsPopup::_onLogin(CCObject*, unsigned) {
    if (!Player::isOnline()) return NoInternetPopup::create()->open();
    disableButtons();
    const auto end = [self = WeakPtr<ReportsPopup>(this)](bool success, FBException::ErrorType) {
        if (!self) return;
        self->enableButtons();
        if (success) self->close();
        else FBSyncFailPopup::create()->open();
    };
    FBHelper::getInstance()->login(
        "ReportsPopup", {FBHelper::kSyncGameState, FBHelper::kSyncTeammates, FBHelper::kSyncDailyBonus, FBHelper::kSyncTeammatesScores}, end);
}

}  // namespace vorlane
