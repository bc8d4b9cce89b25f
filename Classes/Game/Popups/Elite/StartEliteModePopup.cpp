#include "Popups/Elite/StartEliteModePopup.h"

#include "Case/CurrentCity.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/starBurners.h"
#include "Player/Player.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kSheet = "data/app/ui/popup/elite/startelite_popup.plist";
const CCSize kPicture(1554, 894);
constexpr float kPictureY = 40;

CCSprite* createSprite(const std::string& part) { return AssetManager::getInstance()->createSprite("startelite_" + part); }

const char* getSpeaker() {
    switch (utils::getCityId()) {
        case 2: return "nora";
        case 3: return "felix";
        case 4: return "tessa";
        case 5: return "harper5";
        case 6: return "felix6";
        case 7: return "ruth";
        case 8: return "joan";
        default: return "harper";
    }
}

const char* getPrizeIcon(const std::string& type) {
    using starBurners::Family;
    switch (starBurners::getFamily(type)) {
        case Family::Stickers: return "sticker_pack";
        case Family::Coins: return "coin";
        case Family::Energy: return "energy";
        default: return type == "food_0" ? "orangejuice" : type == "food_1" ? "chips" : "burger";
    }
}

}  // namespace

StartEliteModePopup* StartEliteModePopup::create(bool collectionMode) { return autoreleased(new StartEliteModePopup(collectionMode)); }

StartEliteModePopup::StartEliteModePopup(bool collectionMode)
    : Popup(kBlue, 1554, 1323, kCloseButton | kTapOutside | kCityThemed), _collectionMode(collectionMode) {
    utils::loadSpriteSheet(kSheet);
    _buildPicture();
    _buildTitle();
    const int stars = Player::getInstance()->getAvailableStars(CurrentCity::getInstance()->getCurrentCaseId());
    if (stars > 0) _buildConversion(stars);
    _buildButton();
}

StartEliteModePopup::~StartEliteModePopup() { utils::unloadSpriteSheet(kSheet); }

void StartEliteModePopup::_buildTitle() {
    CCSprite* speaker = createSprite(getSpeaker());
    if (speaker) {
        speaker->setAnchorPoint({0, 0});
        speaker->setPosition(-kPicture.width / 2 + 20, kPictureY + kPicture.height / 2);
        addChild(speaker);
    }
    const std::string text = TextManager::getText(_collectionMode ? "StartCollectionModePopupTitle" : "VR_StartEliteModePopupTitle");
    Textfield* title = Textfield::createWithGradient(text, TextStyle(0, 64), TextStroke::defaultShadow, utils::getCityTextStyle(0, true));
    if (!title) return;
    title->setScale(utils::getNodeFitScaleCapped(title, CCSize(900, 150), 1.6f));
    title->setPosition(speaker ? 60 : 0, 570);
    addChild(title);
}

void StartEliteModePopup::_buildPicture() {
    CCNode* picture = CCNode::create();
    picture->setPositionY(kPictureY);
    getContentNode()->addChild(picture);
    if (CCSprite* ground = createSprite("bg")) {
        utils::scaleToSize(ground, kPicture.width, kPicture.height);
        picture->addChild(ground);
    }
    if (CCSprite* shine = createSprite("shine")) {
        shine->setScale(3);
        shine->setPositionY(120);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addChild(shine);
    }
    if (CCSprite* preview = notePadArt::createCasePreview(CurrentCity::getInstance()->getCurrentCaseId())) {
        utils::scaleToWidth(preview, 380, true);
        preview->setPositionY(120);
        picture->addChild(preview);
    }
    for (const auto& [part, place] : {std::pair("gold_border", CCPoint(0, 120)), std::pair(_collectionMode ? "collection_icon" : "icon", CCPoint(-200, 300))}) {
        CCSprite* sprite = createSprite(part);
        if (!sprite) continue;
        sprite->setPosition(place);
        picture->addChild(sprite);
    }
    TextStyle style(0, 64);
    const std::string words = TextManager::getText(_collectionMode ? "StartCollectionModePopupDesc" : "VR_StartEliteModePopupDesc");
    Textfield* description = Textfield::createWithStyle(words, style, CCSize(1400, 0));
    if (!description) return;
    description->setScale(utils::getNodeFitScaleCapped(description, CCSize(1490, 150), 1));
    description->setPositionY(-160);
    picture->addChild(description);
}

// The stars, an arrow, and what they will become.
void StartEliteModePopup::_buildConversion(int stars) {
    constexpr float kGap = 20;
    TextStyle style(0, 64);
    style.color = {184, 224, 255};
    if (Textfield* title = Textfield::create(TextManager::getText("StartCollectionModePopupStarsConvertionDesc"), style, TextStroke(2, ccBLACK, {0, -2}))) {
        title->setScale(utils::getNodeFitScaleCapped(title, CCSize(900, 70), 1));
        title->setPositionY(-240);
        addChild(title);
    }
    CCNode* row = CCNode::create();
    float x = 0;
    const auto add = [&](CCNode* node) {
        if (!node) return;
        const float width = node->boundingBox().size.width;
        node->setPositionX(x + width / 2);
        row->addChild(node);
        x += width + kGap;
    };
    const auto addCount = [&](const char* icon, int count) {
        add(createSprite(icon));
        add(Textfield::createWithStyle("x" + std::to_string(count), TextStyle(0, 64)));
    };
    addCount("star", stars);
    add(createSprite("arrow"));
    for (const RewardItemData& prize : starBurners::convert(stars)) addCount(getPrizeIcon(prize.type), prize.quantity);
    row->setPosition(-(x - kGap) / 2, -335);
    addChild(row);
}

void StartEliteModePopup::_buildButton() {
    _button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("VR_StartEliteModePopupBtn")), kButtonGreen,
                                                    CCSize(600, 150), this, &StartEliteModePopup::_onStart);
    _button->setPositionY(-530);
    addControl(_button, 0);
}

void StartEliteModePopup::_onStart(CCObject*, unsigned) {
    _button->setInteractionBlocked(true);
    _wasStarted = true;
    close();
}

}  // namespace vorlane
