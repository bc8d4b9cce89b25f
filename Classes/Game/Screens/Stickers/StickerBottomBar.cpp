#include "Screens/Stickers/StickerBottomBar.h"

#include "Effect/ShineParticleEmitter.h"
#include "Effect/pulse.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kStep = 280, kHeight = 162, kSmallestWidth = 414;

constexpr struct {
    const char* frame;
    float y;
} kLooks[] = {{"stickers_bottombar_ico_store", 110}, {"stickers_bottombar_ico_book", 105}, {"stickers_bottombar_ico_map", 100}};

}  // namespace

StickerBottomBar* StickerBottomBar::create(StickerBottomBarDelegate* delegate) { return autoreleased(new StickerBottomBar(delegate)); }

StickerBottomBar::StickerBottomBar(StickerBottomBarDelegate* delegate)
    : _sheet(StickerCollection::getArt("stickers_bottombar.plist")), _delegate(delegate) {
    _background = CCScale9Sprite::createWithSpriteFrameName("stickers_bottombar_bg", CCRect(74, 42, 268, 120));
    _background->setAnchorPoint({0.5f, 0});
    _background->setPreferredSize({kSmallestWidth, kHeight});
    addChild(_background);
    _row = CCNode::create();
    addChild(_row);
}

void StickerBottomBar::setUpForScreen(const std::string& layerName) {
    const bool isAlbum = layerName == "StickerCollectionScreen", isShelf = layerName == "StickerBookshelfScreen";
    if (isShelf || (isAlbum && StickerCollection::getInstance()->hasSeveralCitiesUnlocked())) _addButton(kBookshelf);
    if (!isAlbum && !isShelf) return;
    _addButton(kStore);
    _addButton(kMap);
}

void StickerBottomBar::_addButton(Button button) {
    const float x = kStep * static_cast<float>(_buttons.size());
    if (CCSprite* shadow = CCSprite::createWithSpriteFrameName("stickers_bottombar_ico_shadow")) {
        shadow->setPosition(x, 30);
        _row->addChild(shadow);
    }
    ControlButton* control = ControlButton::createWithFrame(kLooks[button].frame, this, &StickerBottomBar::_onButton);
    control->setPressZoom(true);
    control->setPosition(x, kLooks[button].y);
    control->setTag(button);
    _row->addChild(control);
    _buttons[button] = control;
    if (button == kStore) {
        const std::string texture = utils::getPvrPath(StickerCollection::getArt("stickers_bottombar"));
        if (auto* sparkles = ShineParticleEmitter::create(texture, "stickers_bottombar_particle", 80, 70, 0.6f, 1)) {
            sparkles->setPosition(control->getPosition());
            _row->addChild(sparkles);
            sparkles->start();
        }
    }
    const auto count = static_cast<float>(_buttons.size());
    _row->setPositionX(-(count - 1) * kStep / 2);
    _background->setPreferredSize({count < 2 ? kSmallestWidth : count * kStep, kHeight});
}

void StickerBottomBar::_onButton(CCObject* sender, unsigned event) { _delegate->onBottomBarButton(static_cast<CCNode*>(sender)->getTag()); }

void StickerBottomBar::setButtonEnabled(int button, bool enabled) {
    const auto found = _buttons.find(button);
    if (found != _buttons.end()) found->second->setEnabled(enabled);
}

void StickerBottomBar::setInteractionBlocked(bool blocked) {
    for (const auto& button : _buttons) button.second->setInteractionBlocked(blocked);
}

void StickerBottomBar::showNewMark() {
    const auto found = _buttons.find(kBookshelf);
    CCSprite* mark = found == _buttons.end() ? nullptr : CCSprite::createWithSpriteFrameName("stickers_bottombar_new_ico");
    if (!mark) return;
    mark->setPosition(found->second->getPosition() + CCPoint(70, 70));
    _row->addChild(mark, 1);
    pulseForeverWithDelay(mark, 1, 1.1f, 0.3f, 0.3f, 0.6f);
}

}  // namespace vorlane
