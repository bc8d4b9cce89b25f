// What closed packs look like.

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kStickersInPack = 5, kMostShown = 7;

CCNodeRGBA* createGroup() {
    CCNodeRGBA* group = CCNodeRGBA::create();
    // Lets a fade of the group reach the sprites in it.
    group->setCascadeOpacityEnabled(true);
    return group;
}

void addStickerCount(CCNode* stack, int packs) {
    constexpr float kY = -250;
    addSprite(stack, "stickers_pack_nb_cards_bg", {0, kY});
    // Three packs give 15 stickers.
    const std::string number = std::to_string(packs * kStickersInPack);
    Textfield* text =
        addLabel(stack, TextManager::getTextWithArgs("CollectionStickersNb", {number}), TextStyle(34), TextStroke::defaultShadow, {0, kY + 2});
    text->setCharScaleForSubstring(number, 1.5f);
    // Follows the enlarging of the number, so that the final width is what has to fit.
    text->fitInto({260, 56});
}

}  // namespace

CCNodeRGBA* StickerCollection::createPackNode(const StickerPackId& pack, bool withShadow) {
    CCNodeRGBA* node = createGroup();
    // Added before the pack, to lie beneath it.
    if (withShadow) addPanel(node, "stickers_pack_shadow", {340, 450}, {5, -15}, {60, 60, 70, 70})->setOpacity(210);
    addSprite(node, "stickers_pack_city" + std::to_string(CurrentCity::getCityIdOfCase(pack.caseId)));
    return node;
}

CCNodeRGBA* StickerCollection::createPackStackNode(int count, const StickerPackId& pack) {
    constexpr float kStep = 10;
    CCNodeRGBA* stack = createGroup();
    // A count of 0 still shows one pack, and 12 show seven.
    const int shown = std::clamp(count, 1, kMostShown);
    for (int i = 0; i < shown; ++i) {
        CCNodeRGBA* node = createPackNode(pack, false);
        // Spreads the packs evenly around the middle. Three of them lie at 10, 0 and -10 on both
        // axes, the first at the back on the upper right, the last in front on the lower left.
        const float offset = kStep * (static_cast<float>(shown - 1) / 2 - static_cast<float>(i));
        node->setPosition(offset, offset);
        stack->addChild(node);
    }
    // Gets the true count, not the number shown: under seven visible packs of 12 it says 60. It
    // comes last to lie over the packs.
    addStickerCount(stack, count);
    return stack;
}

}  // namespace vorlane
