/*
 * Builds the two notices beside a button: a badge with a count, and a bubble with a word that is
 * sized to its text and nods in an endless loop.
 */
#include "Screens/Map/mapNotices.h"

#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

CCNode* addMapBadge(ControlButton* button, int count) {
    CCSprite* badge = addSprite(button->getParent(), "map_stickers_new_ico", button->getPosition() + CCPoint(56, 52), 1);
    const CCSize size = badge->getContentSize();
    addLabel(badge, utils::formatCount(count), TextStyle(38), TextStroke(), {size.width / 2, size.height / 2}, {40, 40});
    return badge;
}

CCNode* addMapBubble(CCNode* parent, const std::string& textKey, const CCPoint& place, bool isLeftEdge) {
    CCScale9Sprite* bubble = addPanel(parent, "map_btn_messagecenter_txt_bg", CCSizeZero, place, {36, 36, 2, 1});
    Textfield* text = addLabel(bubble, TextManager::getText(textKey), TextStyle(36, ccBLACK), TextStroke::none, CCPointZero);
    // The text is measured first: 150 wide, it gives a bubble of 200.
    const CCSize size(text->boundingBox().size.width + 50, 76);
    bubble->setPreferredSize(size);
    // The anchor on the given edge is also the pivot of the nodding, so that edge stays still.
    bubble->setAnchorPoint({isLeftEdge ? 0.0f : 1.0f, 0.5f});
    text->setPosition(size.width / 2, size.height / 2);

    // Eight seconds of rest, then nine ever smaller turns of 0.1 down to 0.08 seconds. The last
    // returns to 0, so each round starts upright.
    std::vector<CCAction*> nod = {CCDelayTime::create(8)};
    float duration = 0.1f;
    for (const float angle : {10.0f, -8.75f, 7.5f, -6.25f, 5.0f, -3.75f, 2.5f, -1.25f, 0.0f}) {
        nod.push_back(CCRotateTo::create(duration, angle));
        duration -= 0.0025f;
    }
    bubble->runAction(CCRepeatForever::create(CCSequence::create(nod)));
    return bubble;
}

}  // namespace vorlane
