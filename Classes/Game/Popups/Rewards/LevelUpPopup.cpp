#include "Popups/Rewards/LevelUpPopup.h"

#include "App/CheckpointTracker.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Social/ShareOffer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1118, kPictureWidth = 880, kPictureHeight = 624;
constexpr float kTextsX = 200;  // of the energy, beside the chief
constexpr int kLevelGradient = 0, kEnergyGradient = 8;

Textfield* createLabel(const std::string& text, int gradient) {
    TextStyle style(0, 64);
    TextStroke shadow = TextStroke::defaultShadow;
    shadow.size = 4;
    shadow.opacity = 255;
    return Textfield::createWithGradient(text, style, shadow, gradient);
}

Textfield* createBlackText(const std::string& text, float size) {
    TextStyle style(0, size);
    style.color = ccBLACK;
    return Textfield::createWithStyle(text, style);
}

}  // namespace

LevelUpPopup* LevelUpPopup::create(bool hasRankUp, bool energyRefilled) { return autoreleased(new LevelUpPopup(hasRankUp, energyRefilled)); }

LevelUpPopup::LevelUpPopup(bool hasRankUp, bool energyRefilled)
    : ComposedPopup(kGrey, kWidth, kCloseButton | kTapOutside | kCityThemed),
      _hasRankUp(hasRankUp),
      _energyRefilled(energyRefilled),
      _sheet(utils::getCityResourcePath("data/app/ui/popup/levelup/levelup_popup.plist")) {
    utils::loadSpriteSheet(_sheet);
}

LevelUpPopup::~LevelUpPopup() { utils::unloadSpriteSheet(_sheet); }

// --- content

void LevelUpPopup::buildContent() {
    addTitle(TextManager::getText("LevelUpTitle"));
    getTitle()->fitToWidth(CCSize(kPictureWidth, 9999));
    addIllustration(kPictureWidth, kPictureHeight, 20);
    const auto share = [](const FBHelper::Completion& end) { FBHelper::getInstance()->shareLevelUp(end); };
    if (ShareOffer* offer = ShareOffer::addTo(this, {}, share)) offer->fetchGift(_hasRankUp);
    _buildIllustration();
}

void LevelUpPopup::_buildIllustration() {
    AssetManager* assets = AssetManager::getInstance();
    ComposedPopupIllustration* picture = getIllustration();
    picture->setPicture(assets->createSprite("levelup_background"), true);
    if (CCSprite* shine = assets->createSprite("levelup_shine")) {
        shine->setScale(4);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addNode(shine, {186, -110}, 0, false);
    }
    if (CCSprite* chief = assets->createSprite("levelup_chief")) {
        chief->setScale(1.3f);
        chief->setAnchorPoint(CCPointZero);
        picture->addNode(chief, {-kPictureWidth / 2, -kPictureHeight / 2}, 0, false);
    }
    picture->addNode(_createBubble(), {150, 180}, 0, false);
    _addEnergyTexts();
}

CCNode* LevelUpPopup::_createBubble() const {
    const CCSize size(420, 170);
    CCNode* bubble = CCNode::create();
    bubble->setScale(1.3f);
    if (CCScale9Sprite* ground = AssetManager::getInstance()->createScale9WithInsets("levelup_bubble", {64, 64, 8, 8})) {
        ground->setPreferredSize(size);
        bubble->addChild(ground);
    }
    if (CCSprite* arrow = AssetManager::getInstance()->createSprite("levelup_bubble_arrow")) {
        arrow->setFlipX(true);
        arrow->setScale(0.8f);
        arrow->setPosition(-150, -arrow->getContentSize().height / 2 - 42);
        bubble->addChild(arrow);
    }
    Textfield* text = createBlackText(TextManager::getText("LevelUpBubble1"), 32);
    text->setScale(utils::getNodeFitScale(text, {size.width - 40, size.height - 40}));
    text->setPositionY(30);
    bubble->addChild(text);
    CCNode* line = _createLevelLine();
    line->setPositionY(-40);
    bubble->addChild(line);
    return bubble;
}

// "LEVEL 7", around its middle.
CCNode* LevelUpPopup::_createLevelLine() const {
    constexpr float kGap = 8;
    CCNode* line = CCNode::create();
    Textfield* word = createBlackText(TextManager::toUpperCase(TextManager::getText("LevelUpBubble2")), isRussianLanguage() ? 54 : 64);
    Textfield* number = createLabel(std::to_string(Player::getInstance()->getLevel()), kLevelGradient);
    const float wordWidth = word->boundingBox().size.width, numberWidth = number->boundingBox().size.width;
    word->setAnchorPoint({0, 0.5f});
    word->setPositionX(-(wordWidth + numberWidth) / 2);
    number->setPosition(word->getPositionX() + wordWidth + numberWidth / 2 + kGap, 0);
    line->addChild(word);
    line->addChild(number);
    return line;
}

void LevelUpPopup::_addEnergyTexts() {
    constexpr float kLineHeight = 70;
    float y = 0;
    for (const std::string& line : utils::split(TextManager::getText("LevelUpEnergyRefilled"), "\n")) {
        Textfield* text = createLabel(line, kEnergyGradient);
        text->setScale(0.7f);
        getIllustration()->addNode(text, {kTextsX, y}, 0, false);
        y -= kLineHeight;
    }
    getIllustration()->addNode(_createEnergyMark(), {kTextsX, -216}, 0, false);
}

// A plus and the sign of the energy, around their middle.
CCNode* LevelUpPopup::_createEnergyMark() {
    constexpr float kOverlap = 24;
    CCNode* mark = CCNode::create();
    Textfield* plus = createLabel("+", kEnergyGradient);
    plus->setScale(1.2f);
    plus->setAnchorPoint({0, 0.5f});
    mark->addChild(plus);
    _energyIcon = AssetManager::getInstance()->createSprite("IconEnergy.png");
    if (!_energyIcon) return mark;
    _energyIcon->setScale(1.4f);
    const float plusWidth = plus->boundingBox().size.width, iconWidth = _energyIcon->boundingBox().size.width;
    plus->setPositionX(-(plusWidth + iconWidth - kOverlap) / 2);
    _energyIcon->setPosition(plus->getPositionX() + plusWidth + iconWidth / 2 - kOverlap, 10);
    mark->addChild(_energyIcon);
    return mark;
}

// --- life

void LevelUpPopup::open() {
    ComposedPopup::open();
    SoundManager::getInstance()->playEffect("common/ui_levelup");
}

void LevelUpPopup::onOpenAnimationDone() {
    ComposedPopup::onOpenAnimationDone();
    const Player* player = Player::getInstance();
    if (player->isInTutorial() && player->getLevel() == 2) CheckpointTracker::getInstance()->passCheckpoint("LEVEL_UP_POPUP");
}

void LevelUpPopup::close() {
    constexpr int kIcons = 20;
    if (_energyRefilled && !_energySent && _energyIcon) {
        const CCPoint start = convertToNodeSpace(_energyIcon->getParent()->convertToWorldSpace(_energyIcon->getPosition()));
        _energySent = RewardFlight::start(RewardFlight::Kind::Energy, kIcons, this, start, [this] { close(); });
        if (_energySent) return disableButtons();
    }
    PlayerEnergyGauge* gauge = Player::getInstance()->getEnergyGauge();
    if (gauge && !_energySent) gauge->refreshText(true);
    ComposedPopup::close();
}

}  // namespace vorlane
