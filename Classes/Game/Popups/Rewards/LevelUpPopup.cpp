/*
 * Celebrates the player's level with a speaking chief and a note on refilled energy, and sends
 * that energy to its gauge on closing. buildContent() assembles the picture and leaves _energyIcon
 * behind as the starting point of the flight. Closing can therefore take two calls of close(): the
 * first starts the flight, and the flight's callback makes the second, which really closes.
 */
#include "Popups/Rewards/LevelUpPopup.h"

#include "App/CheckpointTracker.h"
#include "App/VorlaneGame.h"
#include "App/cityLook.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Rewards/prizes.h"
#include "Popups/Social/ShareOffer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1118, kPictureWidth = 880, kPictureHeight = 624;
constexpr int kLevelGradient = 0, kEnergyGradient = 8;

Textfield* addGoldenText(CCNode* parent, const std::string& text, int gradient, const CCPoint& place) {
    TextStyle style(64);
    style.gradient = gradient;
    return addLabel(parent, text, style, TextStroke(5, kEveningStroke), place);
}

Textfield* addBlackText(CCNode* parent, const std::string& text, float size, const CCPoint& place, const CCSize& room = CCSizeZero) {
    return addLabel(parent, text, TextStyle(size, ccBLACK), TextStroke::none, place, room);
}

}  // namespace

LevelUpPopup* LevelUpPopup::create() { return autoreleased(new LevelUpPopup); }

LevelUpPopup::LevelUpPopup() : ComposedPopup(kReward, kWidth, kCloseButton | kTapOutside | kCityThemed) {}

// --- content

void LevelUpPopup::buildContent() {
    addTitle(TextManager::getText("LevelUpTitle"));
    getTitle()->fitToWidth(CCSize(kPictureWidth, 9999));
    addIllustration(kPictureWidth, kPictureHeight, 20);
    ShareOffer::addTo(this, {}, MessageCenter::kNewLevel);

    getIllustration()->setPicture(createCelebration("levelup_background"), true);
    CCNode* picture = getIllustration()->getFront();
    addShine(picture, "levelup_shine", {186, -110}, 5)->setScale(4);
    // With its anchor at zero the chief stands in the lower left corner of the picture, at (-440,
    // -312), and the scale makes it grow up and to the right.
    CCSprite* chief = addSprite(picture, std::string("levelup_") + getCityLook().chief, {-kPictureWidth / 2, -kPictureHeight / 2});
    chief->setScale(1.3f);
    chief->setAnchorPoint(CCPointZero);
    _addBubble(picture);
    _addEnergyTexts(picture);
    _addEnergyMark(picture);
}

void LevelUpPopup::_addBubble(CCNode* picture) {
    const CCSize size(420, 170);
    CCNode* bubble = addGroup(picture, {150, 180});
    bubble->setScale(1.3f);
    addPanel(bubble, "levelup_bubble", size);
    CCSprite* arrow = addSprite(bubble, "levelup_bubble_arrow");
    arrow->setFlipX(true);
    arrow->setScale(0.8f);
    arrow->setPosition(-150, -arrow->getContentSize().height / 2 - 42);
    addBlackText(bubble, TextManager::getText("LevelUpBubble1"), 36, {0, 30}, {size.width - 40, size.height - 40});
    _addLevelLine(bubble);
}

// "LEVEL 7", around its middle.
void LevelUpPopup::_addLevelLine(CCNode* bubble) {
    constexpr float kGap = 8, kY = -40;
    Textfield* word = addBlackText(bubble, TextManager::toUpperCase(TextManager::getText("LevelUpBubble2")), isRussianLanguage() ? 54 : 64, {0, kY});
    Textfield* number = addGoldenText(bubble, std::to_string(Player::getInstance()->getLevel()), kLevelGradient, {0, kY});
    const float wordWidth = word->boundingBox().size.width, numberWidth = number->boundingBox().size.width;
    // Each text moves by half of the other's width and half the gap, which centres the pair. With
    // a word of 100 and a number of 40, their middles lie at -24 and 54, and the line runs from
    // -74 to 74.
    word->setPositionX(-(numberWidth + kGap) / 2);
    number->setPositionX((wordWidth + kGap) / 2);
}

void LevelUpPopup::_addEnergyTexts(CCNode* picture) {
    constexpr float kLineHeight = 70;
    float y = 0;
    // The text brings its own line breaks; the first line lies at 0, the second at -70, and so on
    // downwards.
    for (const std::string& line : utils::split(TextManager::getText("LevelUpEnergyRefilled"), "\n")) {
        addLabel(picture, line, TextStyle(52), TextStroke(5, kEveningStroke), {200, y});
        y -= kLineHeight;
    }
}

// A plus and the sign of the energy, around their middle.
void LevelUpPopup::_addEnergyMark(CCNode* picture) {
    constexpr float kOverlap = 24;
    CCNode* mark = addGroup(picture, {200, -216});
    Textfield* plus = addGoldenText(mark, "+", kEnergyGradient, CCPointZero);
    plus->setScale(1.2f);
    _energyIcon = addSprite(mark, "IconEnergy.png", {0, 10});
    _energyIcon->setScale(1.4f);
    // Measured after scaling, since boundingBox() includes the scale.
    const float plusWidth = plus->boundingBox().size.width, iconWidth = _energyIcon->boundingBox().size.width;
    // The same centring as in the level line, but with an overlap instead of a gap. A plus of 40
    // and an icon of 100 get their middles at -38 and 8, so they share 24 and run from -58 to 58.
    plus->setPositionX((kOverlap - iconWidth) / 2);
    _energyIcon->setPositionX((plusWidth - kOverlap) / 2);
}

// --- life

void LevelUpPopup::open() {
    ComposedPopup::open();
    SoundManager::getInstance()->playEffect("common/ui_levelup");
}

void LevelUpPopup::onOpenAnimationDone() {
    ComposedPopup::onOpenAnimationDone();
    const Player* player = Player::getInstance();
    // The checkpoint waits for the end of the opening animation and counts only for level 2 in the
    // tutorial.
    if (player->isInTutorial() && player->getLevel() == 2) CheckpointTracker::getInstance()->passCheckpoint("LEVEL_UP_POPUP");
}

void LevelUpPopup::close() {
    constexpr int kIcons = 20;
    // No flight is tried under a transition screen, after one has been sent, or before the content
    // has made the icon.
    if (!VorlaneGame::getInstance()->getTransitionScreen() && !_energySent && _energyIcon) {
        // The icon's position is relative to its group, so it goes through world space into the
        // popup's own space, where the flight starts.
        const CCPoint start = convertToNodeSpace(_energyIcon->getParent()->convertToWorldSpace(_energyIcon->getPosition()));
        _energySent = RewardFlight::start(RewardFlight::Kind::Energy, kIcons, this, start, [this] { close(); });
        // The buttons are disabled while the icons fly. If no flight could start, _energySent
        // stays false and the popup closes now.
        if (_energySent) return disableButtons();
    }
    PlayerEnergyGauge* gauge = Player::getInstance()->getEnergyGauge();
    // Needed only without a flight.
    if (gauge && !_energySent) gauge->refreshText(true);
    ComposedPopup::close();
}

}  // namespace vorlane
