#include "App/SettingsPopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/Shop/InterstitialAdHelper.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Downloads/DeleteCasesPopup.h"
#include "Popups/Shop/BuyNoAdsPopup.h"
#include "Popups/Social/LoggingOutPopups.h"
#include "Popups/Social/LoginPopups.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Screens/PremiumCity/PremiumCityScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/Endpoints.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/SlidingButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kSheet = "data/app/ui/popup/settings/settings_popup.plist";
const CCSize kRowSize(960, 140), kHalfRowSize(467, 140);
constexpr float kIconX = -350;  // in every row
constexpr float kGap = 27;
constexpr float kSwitchX = 355;
constexpr float kKnobWay = 52;
constexpr std::size_t kLongLabel = 21;

Textfield* createLabel(const std::string& textKey, float width) {
    Textfield* label = Textfield::createWithStyle(TextManager::getText(textKey), TextStyle(0, 64));
    label->setScale(utils::getNodeFitScaleCapped(label, {width, kRowSize.height}, 0.8f));
    return label;
}

}  // namespace

// --- a row

SettingsPopupSlot* SettingsPopupSlot::create(const std::string& iconFrame, const std::string& textKey, bool on, CCObject* target,
                                             SwitchSelector selector) {
    auto* slot = autoreleased(new SettingsPopupSlot);
    slot->_target = target;
    slot->_selector = selector;
    slot->_build(iconFrame, textKey);
    slot->_buildSwitch(on);
    return slot;
}

void SettingsPopupSlot::_build(const std::string& iconFrame, const std::string& textKey) {
    if (CCScale9Sprite* panel = AssetManager::getInstance()->createScale9WithInsets("settings_slot", CCRect(30, 30, 8, 8))) {
        panel->setPreferredSize(kRowSize);
        addChild(panel);
    }
    if (CCSprite* icon = AssetManager::getInstance()->createSprite(iconFrame)) {
        icon->setPositionX(kIconX);
        addChild(icon);
    }
    const std::string text = TextManager::getText(textKey);
    TextStyle style(0, 64);
    style.horizontalAlignment = kTextLeft;
    Textfield* label = Textfield::createWithStyle(text, style, CCSize(600, 0));
    label->setAnchorPoint({0, 0.5f});
    label->setPosition(-300, -5);
    label->setScale(text.size() >= kLongLabel ? 0.72f : 0.9f);
    addChild(label);
}

void SettingsPopupSlot::_buildSwitch(bool on) {
    CCClippingNode* clip = CCClippingNode::create(AssetManager::getInstance()->createSprite("settings_button_mask"));
    clip->setAlphaThreshold(0.35f);
    clip->setPositionX(kSwitchX);
    clip->addChild(_background = AssetManager::getInstance()->createSprite("settings_button_bg"));
    addChild(clip);

    _frame = ControlButton::createWithFrame("settings_button_border", this, &SettingsPopupSlot::_onFrameClicked);
    _frame->setPressBrightness(1.2f);
    _frame->setTouchPriority(-99);
    _frame->setHighlightOnTouch(false);
    _frame->setPositionX(kSwitchX);
    addChild(_frame);

    _knob = SlidingButton::create("settings_button_cursor", this, &SettingsPopupSlot::_onKnobMoved);
    _knob->setPressBrightness(1.2f);
    _knob->setTouchPriority(-100);
    _knob->setBasePosition(CCPoint(kSwitchX, -2));
    _knob->setSlideRange(-kKnobWay, kKnobWay);
    _knob->setOn(on);
    addChild(_knob);
    update(0);
}

void SettingsPopupSlot::update(float dt) { _background->setPositionX(_knob->getPositionX() - kSwitchX); }

void SettingsPopupSlot::_onFrameClicked(CCObject* sender, unsigned event) {
    _knob->setOn(!_knob->isOn());
    _onKnobMoved(sender, event);
}

void SettingsPopupSlot::_onKnobMoved(CCObject* sender, unsigned event) {
    const RefPtr<CCObject> target = _target.get();
    if (target && _selector) _selector(target, _knob->isOn());
}

// --- the popup

SettingsPopup::SettingsPopup() : Popup(kBlue, 1070, Player::getInstance()->isAdFree() ? 1248 : 1415, kCloseButton) {
    utils::loadSpriteSheet(kSheet);
    _build();
}

SettingsPopup* SettingsPopup::create() { return autoreleased(new SettingsPopup); }

SettingsPopup::~SettingsPopup() {
    utils::unloadSpriteSheet(kSheet);
    if (_isRestoring) PurchaseManager::getInstance()->setBusy(false);
    if (!_pictureRequest) return;
    _pictureRequest->setDelegate(nullptr);
    ImageCacheManager::getInstance()->cancel(_pictureRequest);
}

// Each part hangs below the one before it.
void SettingsPopup::_build() {
    addRibbon(TextManager::getText("VR_SettingsTitle"), {0, static_cast<float>(getHeight()) / 2 - 80}, {700, 200}, isCJKLanguage() ? 1.2f : 1.5f);
    float y = static_cast<float>(getHeight()) / 2 - 240;

    SoundManager* sounds = SoundManager::getInstance();
    _musicRow = SettingsPopupSlot::create("settings_music_icon", "VR_SettingsMusic", sounds->isMusicEnabled(), this, &SettingsPopup::_onMusic);
    _soundRow = SettingsPopupSlot::create("settings_sound_icon", "VR_SettingsSound", sounds->isSoundEnabled(), this, &SettingsPopup::_onSound);
    for (SettingsPopupSlot* row : {_musicRow, _soundRow}) {
        row->setPositionY(y);
        addChild(row);
        y -= kRowSize.height + kGap;
    }
    y += kRowSize.height / 2;
    _addSeparator(y);
    y = _buildAccountButton(y - kGap);
    _addSeparator(y);
    y = _buildNoAdsButton(y - kGap);

    ControlButton* restore = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onRestore);
    restore->setPreferredSize(kRowSize);
    restore->setContent(createLabel("VR_SettingsRestorePurchases", 600));
    restore->setAnchorPoint({0.5f, 1});
    restore->setPositionY(y);
    addControl(restore, 0);
    y = _buildStorageButton(y - kRowSize.height - kGap);

    ControlButton* help = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onHelp);
    help->setPreferredSize(kHalfRowSize);
    help->setContent(createLabel("VR_SettingsFAQ", kHalfRowSize.width - 80));
    help->setAnchorPoint({1, 1});
    help->setPosition(-13, y);
    ControlButton* terms = ControlButton::createColoredWithTitle(TextManager::getText("VR_SettingsTermsAndConditions"), kButtonBlue, kHalfRowSize,
                                                                 this, &SettingsPopup::_onTerms);
    terms->setAnchorPoint({0, 1});
    terms->setPosition(13, y);
    addControl(help, 0);
    addControl(terms, 0);
}

void SettingsPopup::_addSeparator(float y) {
    CCSprite* separator = AssetManager::getInstance()->createSprite("settings_separator");
    if (!separator) return;
    separator->setScale(2);
    separator->setPositionY(y);
    addChild(separator);
}

float SettingsPopup::_buildAccountButton(float y) {
    const bool isConnected = Player::getInstance()->isFacebookConnected();
    ControlButton* account = isConnected ? ControlButton::createColored(kButtonOrange, this, &SettingsPopup::_onLogout)
                                         : ControlButton::createColored(kButtonDarkBlue, this, &SettingsPopup::_onLogin);
    account->setPreferredSize(kRowSize);
    account->setAnchorPoint({0.5f, 1});
    account->setPositionY(y);
    Textfield* label = createLabel(isConnected ? "VR_FbButtonLogout" : "VR_FbButtonLogin", 470);
    CCNode* picture = isConnected ? _createPicture() : AssetManager::getInstance()->createSprite("fb_f_logo");
    if (picture) picture->setPositionX(kIconX);
    account->setContent(label, picture);
    label->setStroke(TextStroke(5, isConnected ? ccColor3B{216, 111, 38} : ccColor3B{2, 71, 132}));
    addControl(account, 0);
    return y - kRowSize.height - kGap;
}

// The player's own picture takes the place of the usual one when it has come.
CCNode* SettingsPopup::_createPicture() {
    constexpr int kPictureSize = 93, kFrameSize = 102;
    CCNode *picture = CCNode::create(), *face = CCNode::create();
    picture->addChild(face);
    const auto addSprite = [](CCNode* parent, const char* frame, float width) {
        CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
        if (!sprite) return;
        utils::scaleToWidth(sprite, width, true);
        parent->addChild(sprite);
    };
    addSprite(face, "lb_default_avatar", kPictureSize);
    addSprite(picture, "settings_picture_frame", kFrameSize);

    const Player* player = Player::getInstance();
    if (player->isSilhouette() || player->getPicture().empty()) return picture;
    auto* request = new HttpImageRequest(player->getPicture(), face);
    request->setImageParams(kPictureSize, kPictureSize, HttpImageRequest::kStretch);
    request->setDelegate(this);
    _pictureRequest = request;
    if (ImageCacheManager::getInstance()->request(request)) {
        _pictureRequest = nullptr;
        delete request;
    }
    return picture;
}

void SettingsPopup::onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) { _pictureRequest = nullptr; }

float SettingsPopup::_buildNoAdsButton(float y) {
    if (Player::getInstance()->isAdFree()) return y;
    std::string text = TextManager::getText("VR_BuyNoAdsSettingsButton");
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    _noAdsButton = ControlButton::createColored(kButtonGreen, this, &SettingsPopup::_onBuyNoAds);
    _noAdsButton->setPreferredSize(kRowSize);
    Textfield* label = Textfield::createWithStyle(text, TextStyle(0, 64));
    if (marked.size() >= 2) label->setColor({255, 236, 130}, marked[0], marked[1]);
    label->setScale(utils::getNodeFitScaleCapped(label, {700, kRowSize.height}, 0.8f));
    _noAdsButton->setContent(label);
    _noAdsButton->setAnchorPoint({0.5f, 1});
    _noAdsButton->setPositionY(y);
    addControl(_noAdsButton, 0);
    return y - kRowSize.height - kGap;
}

float SettingsPopup::_buildStorageButton(float y) {
    ControlButton* storage = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onStorage);
    storage->setPreferredSize(kRowSize);
    storage->setAnchorPoint({0.5f, 1});
    storage->setPositionY(y);
    Textfield* label = createLabel("VR_ManageStorage_Title", 600);
    if (CCSprite* icon = AssetManager::getInstance()->createSprite("settings_storage_icon")) {
        icon->setScale(0.85f);
        icon->setPosition(kIconX, 6);
        storage->setContent(label, icon);
    } else {
        storage->setContent(label);
    }
    addControl(storage, 0);
    return y - kRowSize.height - kGap;
}

void SettingsPopup::onEnter() {
    Popup::onEnter();
    scheduleUpdate();
}

void SettingsPopup::update(float dt) {
    _musicRow->update(dt);
    _soundRow->update(dt);
}

void SettingsPopup::close() {
    Popup::close();
    InterstitialAdHelper::getInstance()->showIfAllowed("settings");
}

void SettingsPopup::_onMusic(bool on) { SoundManager::getInstance()->setMusicEnabled(on); }
void SettingsPopup::_onSound(bool on) { SoundManager::getInstance()->setSoundEnabled(on); }

// --- the account

// The game starts again with the player's own progress.
void SettingsPopup::_onLogin(CCObject* sender, unsigned event) {
    logIn("SettingsPopup", [](bool success) {
        if (success) VorlaneGame::getInstance()->restart();
    });
}

void SettingsPopup::_onLogout(CCObject* sender, unsigned event) {
    LoggingOutPopup::create()->enqueue(Popup::kLast);
    Popup::close();
}

// --- the rest

void SettingsPopup::_onBuyNoAds(CCObject* sender, unsigned event) {
    BuyNoAdsPopup::show([self = WeakPtr<SettingsPopup>(this)](bool bought) {
        if (bought && self) self->Popup::close();
    });
}

void SettingsPopup::_onRestore(CCObject* sender, unsigned event) {
    if (!platform::isNetworkReachable()) return NoInternetPopup::create()->open();
    _isRestoring = PurchaseManager::getInstance()->restore(this);
    if (_isRestoring) disableButtons();
}

void SettingsPopup::onRestoreFinished() {
    _isRestoring = false;
    enableButtons();
    if (auto* cases = dynamic_cast<PremiumCityScreen*>(VorlaneGame::getInstance()->getCurrentScreen())) cases->refreshSlots();
    if (_noAdsButton && Player::getInstance()->isAdFree()) Popup::close();
}

void SettingsPopup::_onStorage(CCObject* sender, unsigned event) {
    DeleteCasesPopup::create(true)->enqueue(Popup::kNext);
    Popup::close();
}
void SettingsPopup::_onHelp(CCObject* sender, unsigned event) { platform::openUrl(getEndpoints().helpPage + getLanguage() + ".html"); }
void SettingsPopup::_onTerms(CCObject* sender, unsigned event) { platform::openUrl(getEndpoints().privacyPolicy); }

}  // namespace vorlane
