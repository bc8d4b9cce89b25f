/*
 * Dresses a fact box for the popup with news on suspects: a fact that is new gets another
 * background and a pulsing light. The constructor does all the building, and the tooltip is put
 * together when it is asked for.
 */
#include "Popups/Rewards/ProfileBox.h"

#include "Case/SuspectNode.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

ProfileBox* ProfileBox::create(Node* node, SuspectNode* suspect, bool isNew) { return autoreleased(new ProfileBox(node, suspect, isNew)); }

ProfileBox::ProfileBox(Node* node, SuspectNode* suspect, bool isNew)
    : FactBox(node, isNew ? "profileupdated_new_box_bg" : "profileupdated_box_bg"), _suspect(suspect) {
    // In cocos2d a lower priority value is asked first, so this button gets touches ahead of
    // handlers at 0.
    getButton()->setTouchPriority(-128);
    getButton()->setClickSound("common/ui_button");
    if (isNew) _addHighlight();
    addChild(createPicture(CCSize(156, 150)));
    if (utils::hasOwnInterface()) return;
    addPanel(this, "profileupdated_new_box_fg", {166, 166}, CCPointZero, {32, 32, 4, 4});
}

// A light behind the box, which breathes.
void ProfileBox::_addHighlight() {
    // One breath takes 1.4 seconds: 0.7 to fade out while shrinking from 1.05 to 0.9, and 0.7
    // back. The light starts at 1.05, where each round ends, so the loop has no jump.
    constexpr float kBreath = 0.7f, kWide = 1.05f, kNarrow = 0.9f;
    CCSprite* light = addSprite(this, "profileupdated_box_highlight", CCPointZero, -1);
    light->setScale(kWide);
    CCActionInterval* out = CCSpawn::create(CCFadeOut::create(kBreath), CCEaseSineIn::create(CCScaleTo::create(kBreath, kNarrow)));
    CCActionInterval* in = CCSpawn::create(CCFadeIn::create(kBreath), CCEaseSineOut::create(CCScaleTo::create(kBreath, kWide)));
    light->runAction(CCRepeatForever::create(CCSequence::create(out, in)));
}

std::string ProfileBox::getTooltipText() const {
    const std::string who = _suspect ? TextManager::getTextWithArgs("AttributeMultipleSuspects", {std::to_string(_suspect->getMultiple())})
                                     : TextManager::getText("AttributeKiller");
    return who + " " + TextManager::getText(getNode()->getInfo());
}

}  // namespace vorlane
