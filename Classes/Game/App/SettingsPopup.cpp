#include "App/SettingsPopup.h"

#include "Font/Textfield.h"
#include "Popups/Downloads/DeleteCasesPopup.h"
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
    auto* slot = new SettingsPopupSlot;
    slot->autorelease();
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
        icon->setPositionX(-350);
        addChild(icon);
    }
    const std::string text = TextManager::getText(textKey);
    Textfield* label = Textfield::createWithStyle(text, TextStyle(0, 64), CCSize(600, 0));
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

    _frame = ControlButton::createWithFrame("settings_button_border", this, &SettingsPopupSlot::_onFrameClicked, false, CCRectZero,
                                            "common/ui_button", false, 1, 1.2f);
    _frame->setTouchPriority(-99);
    _frame->setHighlightOnTouch(false);
    _frame->setPositionX(kSwitchX);
    addChild(_frame);

    _knob = SlidingButton::create("settings_button_cursor", this, &SettingsPopupSlot::_onKnobMoved, false, CCRectZero, "common/ui_button", false, 1,
                                  1.2f);
    _knob->setTouchPriority(-100);
    _knob->setBasePosition(CCPoint(kSwitchX, -2));
    _knob->setSlideRange(-kKnobWay, kKnobWay);
    _knob->setOn(on);
    addChild(_knob);
    update(0);
}

void SettingsPopupSlot::update(float dt) { _background->setPositionX(_knob->getPositionX() - kSwitchX); }

void SettingsPopupSlot::setInteractionBlocked(bool blocked) {
    _knob->setInteractionBlocked(blocked);
    _frame->setInteractionBlocked(blocked);
}

void SettingsPopupSlot::_onFrameClicked(CCObject* sender, unsigned event) {
    _knob->setOn(!_knob->isOn());
    _onKnobMoved(sender, event);
}

void SettingsPopupSlot::_onKnobMoved(CCObject* sender, unsigned event) {
    const RefPtr<CCObject> target = _target.get();
    if (target && _selector) _selector(target, _knob->isOn());
}

// --- the popup

SettingsPopup::SettingsPopup() : Popup(kBlue, 1070, 887, true, true, false, false) {
    utils::loadSpriteSheet(kSheet);
    setBorderColor({133, 213, 255});
    _build();
}

SettingsPopup* SettingsPopup::create() {
    auto* popup = new SettingsPopup;
    popup->autorelease();
    return popup;
}

SettingsPopup::~SettingsPopup() { utils::unloadSpriteSheet(kSheet); }

// Each part hangs below the one before it.
void SettingsPopup::_build() {
    Textfield* title = Textfield::createWithGradient(TextManager::getText("VR_SettingsTitle"), TextStyle(0, 64), TextStroke::defaultShadow,
                                                     utils::getCityTextStyle(0, false));
    title->setScale(isCJKLanguage() ? 1.2f : 1.5f);
    title->setAnchorPoint({0.5f, 1});
    title->setPositionY(static_cast<float>(getHeight()) / 2 - 25);
    addChild(title);
    float y = title->boundingBox().getMinY() - 100;

    SoundManager* sounds = SoundManager::getInstance();
    _musicRow = SettingsPopupSlot::create("settings_music_icon", "VR_SettingsMusic", sounds->isMusicEnabled(), this, &SettingsPopup::_onMusic);
    _soundRow = SettingsPopupSlot::create("settings_sound_icon", "VR_SettingsSound", sounds->isSoundEnabled(), this, &SettingsPopup::_onSound);
    for (SettingsPopupSlot* row : {_musicRow, _soundRow}) {
        row->setPositionY(y);
        addChild(row);
        y -= kRowSize.height + kGap;
    }
    y += kRowSize.height / 2;
    if (CCSprite* separator = AssetManager::getInstance()->createSprite("settings_separator")) {
        separator->setScale(2);
        separator->setPositionY(y);
        addChild(separator);
    }
    y = _buildStorageButton(y - kGap);

    _helpButton = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onHelp);
    _helpButton->setPreferredSize(kHalfRowSize);
    _helpButton->setContent(createLabel("VR_SettingsFAQ", kHalfRowSize.width - 80));
    _helpButton->setAnchorPoint({1, 1});
    _helpButton->setPosition(-13, y);
    _termsButton = ControlButton::createColoredWithTitle(TextManager::getText("VR_SettingsTermsAndConditions"), kButtonBlue, kHalfRowSize, this,
                                                         &SettingsPopup::_onTerms);
    _termsButton->setAnchorPoint({0, 1});
    _termsButton->setPosition(13, y);
    addControl(_helpButton, 0);
    addControl(_termsButton, 0);
}

float SettingsPopup::_buildStorageButton(float y) {
    _storageButton = ControlButton::createColored(kButtonBlue, this, &SettingsPopup::_onStorage);
    _storageButton->setPreferredSize(kRowSize);
    _storageButton->setAnchorPoint({0.5f, 1});
    _storageButton->setPositionY(y);
    Textfield* label = createLabel("VR_ManageStorage_Title", 600);
    if (CCSprite* icon = AssetManager::getInstance()->createSprite("settings_storage_icon")) {
        icon->setScale(0.85f);
        icon->setPosition(-label->boundingBox().size.width / 2 - 4, 6);
        label->setPositionX(icon->boundingBox().size.width / 2 + 4);
        _storageButton->setContent(label, icon);
    } else {
        _storageButton->setContent(label);
    }
    addControl(_storageButton, 0);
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

void SettingsPopup::_setBlocked(bool blocked) {
    _blocked = blocked;
    for (ControlButton* button : {getCloseButton(), _storageButton, _helpButton, _termsButton}) button->setInteractionBlocked(blocked);
    _musicRow->setInteractionBlocked(blocked);
    _soundRow->setInteractionBlocked(blocked);
}

void SettingsPopup::enableButtons() {
    Popup::enableButtons();
    _setBlocked(false);
}

void SettingsPopup::disableButtons() {
    Popup::disableButtons();
    _setBlocked(true);
}

void SettingsPopup::close() {
    if (!_blocked) Popup::close();
}

void SettingsPopup::_onMusic(bool on) { SoundManager::getInstance()->setMusicEnabled(on); }
void SettingsPopup::_onSound(bool on) { SoundManager::getInstance()->setSoundEnabled(on); }
void SettingsPopup::_onStorage(CCObject* sender, unsigned event) {
    DeleteCasesPopup::create(true)->enqueue(true);
    close();
}
void SettingsPopup::_onHelp(CCObject* sender, unsigned event) { platform::openUrl(getEndpoints().helpPage + getLanguage() + ".html"); }
void SettingsPopup::_onTerms(CCObject* sender, unsigned event) { platform::openUrl(getEndpoints().privacyPolicy); }

}  // namespace vorlane
