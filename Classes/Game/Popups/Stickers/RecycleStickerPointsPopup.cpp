/*
 * Shows the player's points against the price of a pack and, on a tap, lets the pack flash and go
 * over to the opening screen. Everything is built once in create. The tap runs one way: buttons
 * off, sound, flash, handing over, closing. The points are just displayed here; no count is
 * changed.
 */
#include "Popups/Stickers/RecycleStickerPointsPopup.h"

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Font/Textfield.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1950, kHeight = 1240;
constexpr float kPictureWidth = kWidth - 30, kPictureHeight = 730, kPictureY = 20;

}  // namespace

RecycleStickerPointsPopup* RecycleStickerPointsPopup::create(const StickerPackId& pack, StickersPackOpeningScreen* screen, int pointsPerPack,
                                                             int points) {
    auto* popup = autoreleased(new RecycleStickerPointsPopup(pack, screen));
    popup->_build(pointsPerPack, points);
    return popup;
}

RecycleStickerPointsPopup::RecycleStickerPointsPopup(const StickerPackId& pack, StickersPackOpeningScreen* screen)
    : Popup(kBlue, kWidth, kHeight), _pack(pack), _screen(screen) {}

void RecycleStickerPointsPopup::_build(int pointsPerPack, int points) {
    // Comes first, since what is added later lies on top of it.
    _buildGround();
    addPictureEdges(getContentNode(), CCRect(-kPictureWidth / 2, kPictureY - kPictureHeight / 2, kPictureWidth, kPictureHeight));
    addRibbon(TextManager::getText("CollectionRecyclePopupTitle"));
    const std::string price = std::to_string(pointsPerPack);
    addLabel(getContentNode(), TextManager::getTextWithArgs("CollectionRecyclePopupDesc", {std::to_string(points), price}), TextStyle(60),
             TextStroke(4), {0, 300}, {1700, 90});
    _buildTrade(pointsPerPack, points);
    const std::string action = TextManager::toUpperCase(TextManager::getText("CollectionRecyclePopupTradeButton"));
    _button = ControlButton::createColoredWithTitle(action, kButtonGreen, CCSize(430, 140), this, &RecycleStickerPointsPopup::_onTrade);
    _button->setPositionY(-470);
    addControl(_button, 1);
}

// It happens on the same desk.
void RecycleStickerPointsPopup::_buildGround() {
    CCSprite* desk = createCityPicture("desk");
    // This part of the desk has nearly the proportions of the picture, 760 to 289 against 1920 to
    // 730, so scaling it to that size hardly distorts it. A change to one of them should keep the
    // ratio.
    desk->setTextureRect(CCRect(300, 230, 760, 289));
    getContentNode()->addChild(desk);
    // The desk is already a child when the second sprite is added, so that one lies over it.
    for (CCSprite* part : {desk, addSprite(getContentNode(), "stickers_opening_bg")}) {
        part->setPositionY(kPictureY);
        utils::scaleToSize(part, kPictureWidth, kPictureHeight);
    }
}

// The points, an arrow, and what they become.
void RecycleStickerPointsPopup::_buildTrade(int pointsPerPack, int points) {
    constexpr float kLeft = -560, kRight = 500;
    CCNode* content = getContentNode();
    addSprite(content, "stickers_opening_recycle_icon", {kLeft, 60})->setScale(1.7f);
    addPanel(content, "stickers_opening_trade_txt_bg", {390, 140}, {kLeft, -170}, {44, 44, 4, 4});
    const std::string own = std::to_string(points);
    Textfield* counter = addLabel(content, own + "/" + std::to_string(pointsPerPack), TextStyle(48), TextStroke::defaultShadow, {kLeft, -166});
    // Enlarges the player's own points but not the price: in "120/100" these are the characters 0
    // to 2.
    counter->setCharScale(0, static_cast<int>(own.size()) - 1, 1.6f);
    // After the enlarging, which makes the text wider.
    counter->fitInto({340, 100});
    addSprite(content, "stickers_opening_trade_arrow", {-40, -20})->setScale(1.5f);
    // The pack is wrapped so that the flash tints a single node, which can then be handed over as
    // a whole.
    _holder = autoreleased(new ShaderFlashTint<CCNodeRGBA>);
    _holder->setCascadeOpacityEnabled(true);
    _holder->addChild(StickerCollection::createPackNode(_pack, true));
    _holder->setPosition(kRight, -40);
    content->addChild(_holder);
}

void RecycleStickerPointsPopup::_onTrade() {
    // A second tap during the flash would start another sequence and hand the pack over twice.
    disableButtons();
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_trade"));
    // White comes up in 0.4 seconds and fades in another 0.4. With the short delay between them,
    // the pack is handed over after 0.81 seconds.
    _holder->runAction(CCSequence::create(CCFlashAdvancedTintTo::create(0.4f, {255, 255, 255, 255}, {255, 255, 255, 0}, false),
                                          CCDelayTime::create(0.01f), CCFlashAdvancedTintTo::create(0.4f, {255, 255, 255, 255}, {0, 0, 0, 0}, true),
                                          CCCallFunc::create(this, &RecycleStickerPointsPopup::_handOver)));
}

void RecycleStickerPointsPopup::_handOver() {
    // The screen may have gone during the flash; then the popup simply closes. The holder is
    // passed on while it is still visible and in its place, and hidden afterwards, so that the
    // popup doesn't show the pack while it closes.
    if (_screen) _screen->flyTradedPack(_holder);
    _holder->setVisible(false);
    close();
}

}  // namespace vorlane
