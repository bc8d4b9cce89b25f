// What closed packs look like.

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kStickersInPack = 5, kMostShown = 7;

CCNodeRGBA* createGroup() {
    CCNodeRGBA* group = CCNodeRGBA::create();
    group->setCascadeOpacityEnabled(true);
    return group;
}

void addStickerCount(CCNode* stack, int packs) {
    CCSprite* plate = CCSprite::createWithSpriteFrameName("stickers_pack_nb_cards_bg");
    if (!plate) return;
    plate->setPosition(0, -250);
    stack->addChild(plate);
    const std::string number = std::to_string(packs * kStickersInPack);
    Textfield* text =
        Textfield::create(TextManager::getTextWithArgs("CollectionStickersNb", {number}), TextStyle(0, 34), TextStroke::defaultShadow);
    if (!text) return;
    text->setCharScaleForSubstring(number, 1.5f);
    text->setScale(utils::getNodeFitScaleCapped(text, {260, 56}, 1));
    text->setPosition(plate->getPosition() + CCPoint(0, 2));
    stack->addChild(text);
}

}  // namespace

CCNodeRGBA* StickerCollection::createPackNode(const StickerPackId& pack, bool withShadow) {
    CCNodeRGBA* node = createGroup();
    if (withShadow) {
        CCScale9Sprite* shadow = CCScale9Sprite::createWithSpriteFrameName("stickers_pack_shadow", CCRect(60, 60, 70, 70));
        shadow->setPreferredSize({340, 450});
        shadow->setPosition(5, -15);
        shadow->setOpacity(210);
        node->addChild(shadow);
    }
    const std::string city = std::to_string(CurrentCity::getCityIdOfCase(pack.caseId));
    if (CCSprite* picture = CCSprite::createWithSpriteFrameName("stickers_pack_city" + city)) node->addChild(picture);
    return node;
}

CCNodeRGBA* StickerCollection::createPackStackNode(int count, const StickerPackId& pack) {
    constexpr float kStep = 10;
    CCNodeRGBA* stack = createGroup();
    const int shown = std::clamp(count, 1, kMostShown);
    for (int i = 0; i < shown; ++i) {
        CCNodeRGBA* node = createPackNode(pack, false);
        const float offset = kStep * (static_cast<float>(shown - 1) / 2 - static_cast<float>(i));
        node->setPosition(offset, offset);
        stack->addChild(node);
    }
    addStickerCount(stack, count);
    return stack;
}

}  // namespace vorlane
