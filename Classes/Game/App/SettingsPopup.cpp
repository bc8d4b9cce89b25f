/*
 * Builds the settings popup as a column of rows: two switches, the account button, an offer to
 * remove ads, restoring purchases, storage, and two half rows for help and terms. Each builder
 * takes a y coordinate and returns where the next part starts, so a row left out closes its own
 * gap. A switch row reports its new state through a selector, which the popup passes on to
 * SoundManager. The height is fixed at construction from the player's ad-free state, so the popup
 * closes itself when a purchase or a restore changes that state.
 */
#include "App/SettingsPopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/Shop/InterstitialAdHelper.h"
#include "Player/Player.h"
#include "Popups/Downloads/DeleteCasesPopup.h"
#include "Popups/Shop/BuyNoAdsPopup.h"
#include "Popups/Social/LoggingOutPopups.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Popups/Social/UserPicture.h"
#include "Screens/PremiumCity/PremiumCityScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/Endpoints.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/SlidingButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Two halves and the space between them fill one full row: 467 + 13 + 13 + 467 = 960, where 13 is
// how far help and privacy stand from the middle.
const CCSize kRowSize(960, 140), kHalfRowSize(467, 140);
constexpr float kIconX = -350;  // in every row
constexpr float kGap = 27;
constexpr float kSwitchX = 355;
constexpr float kKnobWay = 52;

Textfield* createLabel(const std::string& textKey, float width) {
    Textfield* label = Textfield::createWithStyle(TextManager::getText(textKey), TextStyle(64));
    label->fitInto({width, kRowSize.height}, 0.8f);
    return label;
}

// His own picture covers the usual one when it has come.
CCNode* createPlayerPicture() {
    constexpr float kSize = 93, kFrameSize = 102;
    CCNode* picture = CCNode::create();
    UserPicture::addFace(picture, Player::getInstance(), kSize, "lb_default_avatar");
    utils::scaleToWidth(addSprite(picture, "settings_picture_frame"), kFrameSize, true);
    return picture;
}

}  // namespace

// --- a row

SettingsPopupSlot* SettingsPopupSlot::create(const std::string& iconFrame, const std::string& textKey, bool on, CCObject* target,
                                             SwitchSelector selector) {
    auto* slot = autoreleased(new SettingsPopupSlot);
    // Held weakly, because the popup is both the owner of the row and its target, and a strong
    // reference would make a cycle.
    slot->_target = target;
    slot->_selector = selector;
    slot->_build(iconFrame, textKey);
    slot->_buildSwitch(on);
    return slot;
}

void SettingsPopupSlot::_build(const std::string& iconFrame, const std::string& textKey) {
    addPanel(this, "settings_slot", kRowSize, CCPointZero, CCRect(30, 30, 8, 8));
    addSprite(this, iconFrame, {kIconX, 0});
    TextStyle style(64);
    style.horizontalAlignment = kTextLeft;
    addText(this, TextManager::getText(textKey), style, TextStroke::none, {-300, -5}, {600, kRowSize.height}, 0.9f)->setAnchorPoint({0, 0.5f});
}

void SettingsPopupSlot::_buildSwitch(bool on) {
    CCClippingNode* clip = CCClippingNode::create(createSprite("settings_button_mask"));
    // Mask pixels with an alpha above 0.35 let the background through; without a threshold the
    // mask's whole rectangle would.
    clip->setAlphaThreshold(0.35f);
    clip->setPositionX(kSwitchX);
    _background = addSprite(clip, "settings_button_bg");
    addChild(clip);

    _frame = ControlButton::createWithFrame("settings_button_border", this, &SettingsPopupSlot::_onFrameClicked);
    _frame->setPressBrightness(1.2f);
    _frame->setTouchPriority(-99);
    _frame->setHighlightOnTouch(false);
    _frame->setPositionX(kSwitchX);
    addChild(_frame);

    _knob = SlidingButton::create("settings_button_cursor", this, &SettingsPopupSlot::_onKnobMoved);
    _knob->setPressBrightness(1.2f);
    // Lower numbers get a touch first, so where the two overlap the knob is asked before the
    // border at -99.
    _knob->setTouchPriority(-100);
    _knob->setBasePosition(CCPoint(kSwitchX, -2));
    _knob->setSlideRange(-kKnobWay, kKnobWay);
    _knob->setOn(on);
    addChild(_knob);
    // Places the background for the first frame; it needs both _knob and _background, so it comes
    // last.
    update(0);
}

// The background lies in the clipping node, which already stands at kSwitchX, while the knob is
// placed in the row's coordinates. A knob at 407 puts the background at 52.
void SettingsPopupSlot::update(float dt) { _background->setPositionX(_knob->getPositionX() - kSwitchX); }

void SettingsPopupSlot::_onFrameClicked(CCObject* sender, unsigned event) {
    // The knob is flipped first, because _onKnobMoved reads the state to report from it.
    _knob->setOn(!_knob->isOn());
    _onKnobMoved();
}

void SettingsPopupSlot::_onKnobMoved() {
    // The strong reference keeps the target alive until the selector returns; if the target has
    // gone, the change is dropped.
    const RefPtr<CCObject> target = _target.get();
    if (target && _selector) _selector(target, _knob->isOn());
}

// --- the popup

int SettingsPopup::_getHeightFor(bool isAdFree) {
    // Each counted row takes 167, a gap included: two rows give 914 + 334 = 1248, and the offer to
    // remove ads makes it 1415. The 914 covers what is there in both cases, so another fixed row
    // has to be added to it.
    const int rows = kSwitches + (isAdFree ? 0 : 1);
    return 914 + rows * static_cast<int>(kRowSize.height + kGap);
}

SettingsPopup::SettingsPopup() : Popup(kBlue, 1070, _getHeightFor(Player::getInstance()->isAdFree()), kCloseButton) { _build(); }

SettingsPopup* SettingsPopup::create() { return autoreleased(new SettingsPopup); }

SettingsPopup::~SettingsPopup() {
    // A popup destroyed while its restore is running clears the busy state itself; after
    // onRestoreFinished the flag is false.
    if (_isRestoring) PurchaseManager::getInstance()->setBusy(false);
}

// Each part hangs below the one before it.
void SettingsPopup::_build() {
    addRibbon(TextManager::getText("VR_SettingsTitle"));
    // At a height of 1248 the first row's centre is 624 - 240 = 384. The half rows at the end
    // start at -435 and reach -575, 49 above the lower edge.
    float y = _buildSwitches(static_cast<float>(getHeight()) / 2 - 240);
    _addSeparator(y);
    y = _buildAccountButton(y - kGap);
    _addSeparator(y);
    y = _buildNoAdsButton(y - kGap);

    ControlButton* restore = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onRestore);
    restore->setContent(createLabel("VR_SettingsRestorePurchases", 600));
    y = _buildStorageButton(_addRow(restore, y));

    ControlButton* help = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onHelp);
    help->setContent(createLabel("VR_SettingsFAQ", kHalfRowSize.width - 80));
    help->setAnchorPoint({1, 1});
    help->setPosition(-13, y);
    ControlButton* privacy = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onPrivacy);
    privacy->setContent(createLabel("VR_SettingsTermsAndConditions", kHalfRowSize.width - 80));
    privacy->setAnchorPoint({0, 1});
    privacy->setPosition(13, y);
    for (ControlButton* button : {help, privacy}) {
        button->setPreferredSize(kHalfRowSize);
        addControl(button, 0);
    }
}

float SettingsPopup::_buildSwitches(float y) {
    const SoundManager* sounds = SoundManager::getInstance();
    _switches = {
        SettingsPopupSlot::create("settings_music_icon", "VR_SettingsMusic", sounds->isMusicEnabled(), this, &SettingsPopup::_onMusic),
        SettingsPopupSlot::create("settings_sound_icon", "VR_SettingsSound", sounds->isSoundEnabled(), this, &SettingsPopup::_onSound),
    };
    // Here y is a row's centre, while _addRow takes an upper edge. The rows stand at 384 and 217,
    // y ends at 50, and half a row more gives 120, one gap below the last switch.
    for (SettingsPopupSlot* row : _switches) {
        row->setPositionY(y);
        addChild(row);
        y -= kRowSize.height + kGap;
    }
    return y + kRowSize.height / 2;
}

void SettingsPopup::_addSeparator(float y) { addSprite(this, "settings_separator", {0, y})->setScale(2); }

float SettingsPopup::_addRow(ControlButton* button, float y) {
    button->setPreferredSize(kRowSize);
    button->setAnchorPoint({0.5f, 1});
    button->setPositionY(y);
    addControl(button, 0);
    return y - kRowSize.height - kGap;
}

float SettingsPopup::_buildAccountButton(float y) {
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    ControlButton* account = isConnected ? ControlButton::createColored(kButtonOrange, this, &SettingsPopup::_onLogout)
                                         : ControlButton::createColored(kButtonDarkBlue, this, &SettingsPopup::_onLogin);
    Textfield* label = createLabel(isConnected ? "VR_FbButtonLogout" : "VR_FbButtonLogin", 470);
    CCNode* picture = isConnected ? createPlayerPicture() : createSprite("fb_f_logo");
    if (picture) picture->setPositionX(kIconX);
    account->setContent(label, picture);
    label->setStroke(TextStroke(5, isConnected ? ccColor3B{216, 111, 38} : ccColor3B{2, 71, 132}));
    return _addRow(account, y);
}

float SettingsPopup::_buildNoAdsButton(float y) {
    // With y unchanged the next row moves up, and _noAdsButton stays null, which onRestoreFinished
    // tests.
    if (Player::getInstance()->isAdFree()) return y;
    std::string text = TextManager::getText("VR_BuyNoAdsSettingsButton");
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    _noAdsButton = ControlButton::createColored(kButtonGreen, this, &SettingsPopup::_onBuyNoAds);
    Textfield* label = Textfield::createWithStyle(text, TextStyle(64));
    // The first two entries bound the coloured part; with fewer the label keeps one colour.
    if (marked.size() >= 2) label->setColor({255, 236, 130}, marked[0], marked[1]);
    label->fitInto({700, kRowSize.height}, 0.8f);
    _noAdsButton->setContent(label);
    return _addRow(_noAdsButton, y);
}

float SettingsPopup::_buildStorageButton(float y) {
    ControlButton* storage = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onStorage);
    CCNode* icon = CCNode::create();
    addSprite(icon, "settings_storage_icon", {kIconX, 6})->setScale(0.85f);
    storage->setContent(createLabel("VR_ManageStorage_Title", 600), icon);
    return _addRow(storage, y);
}

void SettingsPopup::onEnter() {
    Popup::onEnter();
    scheduleUpdate();
}

void SettingsPopup::update(float dt) {
    for (SettingsPopupSlot* row : _switches) row->update(dt);
}

void SettingsPopup::close() {
    // Logging out, storage, a purchase and a restore call Popup::close() by name, which skips this
    // override and so the interstitial.
    Popup::close();
    InterstitialAdHelper::getInstance()->showIfAllowed("settings");
}

void SettingsPopup::_onMusic(bool on) { SoundManager::getInstance()->setMusicEnabled(on); }
void SettingsPopup::_onSound(bool on) { SoundManager::getInstance()->setSoundEnabled(on); }

// --- the account

// The game starts again with the player's own progress.
void SettingsPopup::_onLogin() {
    logIn("SettingsPopup", [](bool success) {
        if (success) VorlaneGame::getInstance()->restart();
    });
}

void SettingsPopup::_onLogout() {
    LoggingOutPopup::create()->enqueue(Popup::kLast);
    Popup::close();
}

// --- the rest

void SettingsPopup::_onBuyNoAds() {
    // The popup may be gone when the answer comes, so it is held weakly.
    BuyNoAdsPopup::show([self = WeakPtr<SettingsPopup>(this)](bool bought) {
        if (bought && self) self->Popup::close();
    });
}

void SettingsPopup::_onRestore() {
    if (!platform::isNetworkReachable()) return NoInternetPopup::create()->open();
    _isRestoring = PurchaseManager::getInstance()->restore(this);
    // The buttons stay off until onRestoreFinished, so no second restore starts from here.
    if (_isRestoring) disableButtons();
}

void SettingsPopup::onRestoreFinished() {
    _isRestoring = false;
    enableButtons();
    if (auto* cases = dynamic_cast<PremiumCityScreen*>(VorlaneGame::getInstance()->getCurrentScreen())) cases->refreshSlots();
    // The offer's row no longer applies, and the rows are not laid out again, so the popup closes.
    if (_noAdsButton && Player::getInstance()->isAdFree()) Popup::close();
}

void SettingsPopup::_onStorage() {
    DeleteCasesPopup::create(true)->enqueue(Popup::kNext);
    Popup::close();
}
// The language code names the page: zh_TW ends the address in zh_TW.html.
void SettingsPopup::_onHelp() { platform::openUrl(getEndpoints().helpPage + getLanguage() + ".html"); }
void SettingsPopup::_onPrivacy() { platform::openUrl(getEndpoints().privacyPolicy); }

}  // namespace vorlane
