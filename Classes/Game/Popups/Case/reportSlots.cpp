/*
 * Draws what the report popups are made of: a typewriter slot for one report, the room behind the
 * slots, and a title ribbon with a person beside it. A slot is built from back to front, as later
 * children cover earlier ones: empty sheet, writer's sheet, typewriter, name plate. The writer's
 * id decides who appears, while the index staggers the animation and picks the city character.
 * Nothing is kept between calls.
 */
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
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFirstPause = 1.5f, kPause = 1.2f;  // seconds before a writer is shown

// Neither picture nor name for a report that nobody has written yet.
CCNode* createWriter(const std::string& writerId, int index, std::string& name) {
    const CCSize size(230, 230);
    if (writerId.empty()) return nullptr;
    User* writer = FriendManager::getInstance()->getTeammate(writerId);
    if (!writer) writer = FriendManager::getInstance()->getFriend(writerId);
    if (writer) {
        name = writer->getFirstName();
        return FriendManager::createFramedAvatar(writer, size, "reportspopup_writer_bg");
    }
    // Reached when the id belongs to no teammate and no friend. From here the id no longer counts:
    // index 1 takes the second entry of reportWriters, so the index must lie within that list.
    Npc* character = CurrentCity::getInstance()->getNpcByName(getCityLook().reportWriters[index]);
    if (!character) return nullptr;
    name = TextManager::getText(character->getDisplayName());
    return FriendManager::createNpcAvatar(character, size, "reportspopup_writer_bg");
}

// It grows out of the typewriter.
CCNode* addSheet(CCNode* slot, CCNode* picture) {
    CCNode* sheet = addGroup(slot, {0, -110});
    // With its lower edge at the group's origin, the sheet rises upwards when createReportSlot
    // scales its height from 0 to 1.
    addSprite(sheet, "reportspopup_sheet")->setAnchorPoint({0.5f, 0});
    if (!picture) return sheet;
    picture->setPositionY(130);
    sheet->addChild(picture);
    return sheet;
}

}  // namespace

CCNode* createReportSlot(const std::string& writerId, int index) {
    CCNode* slot = CCNode::create();
    addSheet(slot, createSprite("reportspopup_empty_avatar"));
    std::string name;
    CCNode* writer = createWriter(writerId, index, name);
    // A writer with a name but no picture still gets a sheet, a blank one. With neither, the empty
    // sheet stays in view.
    CCNode* sheet = writer || !name.empty() ? addSheet(slot, writer) : nullptr;
    addSprite(slot, "reportspopup_typewriter", {0, -155});
    if (!sheet) return slot;
    CCNode* plate = addGroup(slot, {0, -126});
    addSprite(plate, "reportspopup_plate");
    addLabel(plate, name, TextStyle(38), TextStroke::none, CCPointZero, {216, 44});
    // Slots 0, 1 and 2 start after 1.5, 2.7 and 3.9 seconds.
    const float delay = kFirstPause + kPause * static_cast<float>(index);
    sheet->setScaleY(0);
    sheet->runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseBackOut::create(CCScaleTo::create(0.4f, 1, 1))));
    plate->setScale(0);
    plate->runAction(CCSequence::create(CCDelayTime::create(delay + 0.2f), CCEaseBackOut::create(CCScaleTo::create(0.3f, 1))));
    return slot;
}

void addTypingRoom(CCNode* content, const CCSize& popup, float moulding, float desk, int drawers) {
    constexpr float kHiddenEdge = 6, kEdge = 44, kRibbon = 94, kDrawers = 250;
    const float width = popup.width - 2 * kHiddenEdge, bottom = kHiddenEdge - popup.height / 2, top = moulding + kRibbon;
    const auto stretch = [&](const char* frame, float from, float to) { addStretched(content, frame, CCRect(-width / 2, from, width, to - from)); };
    stretch("reportspopup_wall", desk, top);
    stretch("reportspopup_moulding", moulding - 14, moulding + 12);
    stretch("reportspopup_desk", bottom, desk);
    // The drawers share the height below the desktop's edge. With a popup 1000 high, desk at -100
    // and two drawers, bottom is -494 and each gets (-144 + 494) / 2 = 175.
    const float height = (desk - kEdge - bottom) / static_cast<float>(drawers);
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (width - kDrawers) / 2;
        for (int i = 0; i < drawers; ++i) {
            const CCPoint place(x, bottom + (static_cast<float>(i) + 0.5f) * height);
            addPanel(content, "reportspopup_drawer", {kDrawers, height}, place);
            addSprite(content, "reportspopup_handle", place);
        }
    }
    stretch("reportspopup_desktop", desk - kEdge, desk);
}

void addReportTitle(Popup* popup, const std::string& role, const std::string& textKey, float pictureTop) {
    constexpr float kPersonWidth = 240, kRibbonWidth = 950;
    // Without a picture of the person the ribbon is still added, at the same place.
    if (CCNode* person = utils::createGafNode(role, {kPersonWidth, kPersonWidth}, "dynamic")) {
        person->setPosition(-650, pictureTop + Popup::getContentMargin(Popup::kBlue).height);
        popup->addChild(person);
    }
    popup->addRibbon(TextManager::getText(textKey), {kPersonWidth / 2 - 20, pictureTop + 120}, kRibbonWidth);
}

}  // namespace vorlane
