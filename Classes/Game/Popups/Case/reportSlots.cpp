#include "Popups/Case/reportSlots.h"

#include "App/cityLook.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/characters.h"
#include "Managers/Social/FriendManager.h"
#include "Popup/Popup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Null for a report that nobody has written yet.
CCNode* createWriter(const std::string& writerId, int index, std::string& name) {
    const CCSize size(230, 230);
    if (writerId.empty()) return nullptr;
    User* writer = FriendManager::getInstance()->getTeammate(writerId);
    if (!writer) writer = FriendManager::getInstance()->getFriend(writerId);
    if (writer) {
        name = writer->getFirstName();
        return FriendManager::createFramedAvatar(writer, size, "reportspopup_writer_bg");
    }
    Npc* character = CurrentCity::getInstance()->getNpcByName(getCityLook().reportWriters[index]);
    if (!character) return nullptr;
    name = TextManager::getText(character->getDisplayName());
    return FriendManager::createNpcAvatar(character, size, "reportspopup_writer_bg");
}

}  // namespace

CCNode* createReportSlot(const std::string& writerId, int index) {
    CCNode* slot = CCNode::create();
    addSprite(slot, "reportspopup_slot_bg");
    std::string name;
    if (CCNode* writer = createWriter(writerId, index, name)) {
        writer->setPositionY(20);
        slot->addChild(writer);
    } else {
        addSprite(slot, "reportspopup_empty_avatar", {0, 20});
    }
    addLabel(slot, name, TextStyle(38), TextStroke::none, {0, -117}, {220, 50});
    return slot;
}

void addReportTitle(Popup* popup, const std::string& role, const std::string& textKey, float pictureTop) {
    constexpr float kPersonWidth = 240, kRibbonWidth = 950;
    if (CCNode* person = utils::createGafNode(role, {kPersonWidth, kPersonWidth}, "dynamic")) {
        person->setPosition(-650, pictureTop + Popup::getContentMargin(Popup::kBlue).height);
        popup->addChild(person);
    }
    popup->addRibbon(TextManager::getText(textKey), {kPersonWidth / 2 - 20, pictureTop + 120}, kRibbonWidth);
}

}  // namespace vorlane
