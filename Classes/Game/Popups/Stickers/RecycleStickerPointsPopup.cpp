#include "Popups/Stickers/RecycleStickerPointsPopup.h"

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Font/Textfield.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1950, kHeight = 1240;
constexpr float kPictureWidth = kWidth - 30, kPictureHeight = 730, kPictureY = 20;

}  // namespace

RecycleStickerPointsPopup* RecycleStickerPointsPopup::create(const StickerPackId& pack, StickersPackOpeningScreen* screen,
                                                             int pointsPerPack, int points) {
    auto* popup = autoreleased(new RecycleStickerPointsPopup(pack, screen));
    popup->_build(pointsPerPack, points);
    return popup;
}

RecycleStickerPointsPopup::RecycleStickerPointsPopup(const StickerPackId& pack, StickersPackOpeningScreen* screen)
    : Popup(kBlue, kWidth, kHeight), _pack(pack), _screen(screen) {
}

void RecycleStickerPointsPopup::_build(int pointsPerPack, int points) {
    if (CCSprite* ground = CCSprite::createWithSpriteFrameName("stickers_opening_bg")) {
        utils::scaleToSize(ground, kPictureWidth, kPictureHeight);
        ground->setPositionY(kPictureY);
        getContentNode()->addChild(ground);
    }
    addPictureEdges(getContentNode(), CCRect(-kPictureWidth / 2, kPictureY - kPictureHeight / 2, kPictureWidth, kPictureHeight));
    addRibbon(TextManager::getText("CollectionRecyclePopupTitle"), {0, 500}, {1200, 110}, 1.4f);
    const std::string price = std::to_string(pointsPerPack);
    Textfield* text = Textfield::create(TextManager::getTextWithArgs("CollectionRecyclePopupDesc", {std::to_string(points), price}), TextStyle(0, 50),
                                        TextStroke::defaultShadow);
    if (text) {
        text->setScale(utils::getNodeFitScaleCapped(text, {1700, 90}, 1));
        text->setPositionY(300);
        getContentNode()->addChild(text);
    }
    _buildTrade(pointsPerPack, points);
    const std::string action = TextManager::toUpperCase(TextManager::getText("CollectionRecyclePopupTradeButton"));
    _button = ControlButton::createColoredWithTitle(action, kButtonGreen, CCSize(430, 140), this, &RecycleStickerPointsPopup::_onTrade);
    _button->setPositionY(-470);
    addControl(_button, 1);
}

// The points, an arrow, and what they become.
void RecycleStickerPointsPopup::_buildTrade(int pointsPerPack, int points) {
    constexpr float kLeft = -560, kRight = 500;
    const auto add = [this](CCNode* node, const CCPoint& position) {
        if (!node) return;
        node->setPosition(position);
        getContentNode()->addChild(node);
    };
    CCSprite* sign = CCSprite::createWithSpriteFrameName("stickers_opening_recycle_icon");
    if (sign) sign->setScale(1.7f);
    add(sign, {kLeft, 60});
    CCScale9Sprite* plate = CCScale9Sprite::createWithSpriteFrameName("stickers_opening_trade_txt_bg", CCRect(44, 44, 4, 4));
    plate->setPreferredSize({390, 140});
    add(plate, {kLeft, -170});
    const std::string own = std::to_string(points);
    Textfield* counter = Textfield::create(own + "/" + std::to_string(pointsPerPack), TextStyle(0, 48), TextStroke::defaultShadow);
    if (counter) {
        counter->setCharScale(0, static_cast<int>(own.size()) - 1, 1.6f);
        counter->setScale(utils::getNodeFitScaleCapped(counter, {340, 100}, 1));
    }
    add(counter, {kLeft, -166});
    CCSprite* arrow = CCSprite::createWithSpriteFrameName("stickers_opening_trade_arrow");
    if (arrow) arrow->setScale(1.5f);
    add(arrow, {-40, -20});
    _holder = autoreleased(new ShaderFlashTint<CCNodeRGBA>);
    _holder->setCascadeOpacityEnabled(true);
    _holder->addChild(StickerCollection::createPackNode(_pack, true));
    add(_holder, {kRight, -40});
}

void RecycleStickerPointsPopup::_onTrade(CCObject* sender, unsigned event) {
    disableButtons();
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_trade"));
    _holder->runAction(CCSequence::create(CCFlashAdvancedTintTo::create(0.4f, {255, 255, 255, 255}, {255, 255, 255, 0}, false),
                                          CCDelayTime::create(0.01f),
                                          CCFlashAdvancedTintTo::create(0.4f, {255, 255, 255, 255}, {0, 0, 0, 0}, true),
                                          CCCallFunc::create(this, &RecycleStickerPointsPopup::_handOver)));
}

void RecycleStickerPointsPopup::_handOver() {
    _screen->flyTradedPack(_holder);
    _holder->setVisible(false);
    close();
}

}  // namespace vorlane
