/*
 * Furnishes the popups of the post office and sends what the player offers there. A derived popup
 * sets its heading, puts either the pigeonholes or the photo board into the illustration and adds
 * its button; onContentLaidOut then builds the room behind them from the places of title and
 * button, so both must exist by then. Sending locks the button until the server answers, and
 * success closes the popup and runs the two follow-ups.
 */
#include "Popups/Social/PostPopup.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Player/Player.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kFrame = 32;  // of wood, around pictures: on both sides together

// Who lives where while no letter lies there. The last row is lower than the others: nobody with a hat stands in it.
constexpr struct {
    // Counted from zero, from the upper left; a row has five columns.
    int row, column;
    const char* frame;
    bool looksRight;
} kTenants[] = {
    {0, 0, "post_pigeon_night", true}, {0, 1, "post_pigeon_asleep", false}, {0, 3, "post_curtain", false},       {0, 4, "post_pigeon_reads", false},
    {1, 0, "post_parcels", false},     {1, 2, "post_pigeon_asleep", true},  {1, 3, "post_pigeon_drinks", false}, {2, 1, "post_tea", false},
    {2, 2, "post_nest", false},        {2, 4, "post_pigeon_night", false},  {3, 0, "post_pigeon_asleep", true},  {3, 1, "post_pigeon_reads", false},
    {3, 3, "post_curtain", false},     {3, 4, "post_pigeon_duty", false},   {4, 1, "post_parcels", false},       {4, 2, "post_pigeon_asleep", true},
    {4, 4, "post_nest", false},
};

// Stretches the height by 4% and back without end; a whole breath takes twice the given seconds.
void breathe(CCNode* who, float seconds) {
    CCActionInterval* in = CCEaseSineInOut::create(CCScaleTo::create(seconds, 1, 1.04f));
    CCActionInterval* out = CCEaseSineInOut::create(CCScaleTo::create(seconds, 1, 1));
    who->runAction(CCRepeatForever::create(CCSequence::create(in, out)));
}

// Those who have a face, in the order in which they joined.
std::vector<User*> findTeammates() {
    std::vector<User*> found;
    for (auto* id : FriendManager::getInstance()->getTeammateIds()->as<CCString>()) {
        // Ids without a known teammate are passed over like those without an avatar, so the result
        // can be shorter than the team, or empty.
        if (Teammate* teammate = FriendManager::getInstance()->getTeammate(id->getString()); teammate && teammate->hasAvatar())
            found.push_back(teammate);
    }
    return found;
}

}  // namespace

void PostPopup::addHeading(const std::string& text) {
    addTitle(text);
    getTitle()->fitToWidth({1000, 140});
}

void PostPopup::send(int kind, const std::vector<std::string>& recipients) {
    getButtons()->setWaiting(true);
    // The answer can come after the popup has been closed or deleted, hence the weak pointer and
    // the look at the state. In that case neither onSent nor _goOn runs, even if the message was
    // sent.
    MessageCenter::getInstance()->send(kind, recipients, [self = WeakPtr<PostPopup>(this)](bool success) {
        if (!self || self->getState() != kOpen) return;
        self->getButtons()->setWaiting(false);
        // After a failure the popup stays open with its button released, so the player can try
        // again.
        if (!success) return NoInternetPopup::create()->open();
        self->close();
        self->onSent();
        if (self->_goOn) self->_goOn();
    });
}

// --- the room

void PostPopup::onContentLaidOut() {
    constexpr float kHiddenEdge = 6, kCounter = 118, kEdge = 34;  // above the middle of the button; the height of its edge
    // With a width of 1300 the room begins at -644 and is 1288 wide: 6 units on either side stay
    // free.
    const float left = static_cast<float>(-getWidth()) / 2 + kHiddenEdge, width = static_cast<float>(getWidth()) - 2 * kHiddenEdge;
    const float bottom = static_cast<float>(-getHeight()) / 2 + kHiddenEdge, top = getTitle()->getPositionY() - 20 - kHiddenEdge;
    const float counter = getButtons()->getPositionY() + kCounter;
    // The order of -1 keeps the room behind title, illustration and button, although it is added
    // after them.
    CCNode* room = addGroup(getContentNode(), {}, -1);
    addStretched(room, "post_wall", CCRect(left, bottom, width, top - bottom));
    addStretched(room, "post_shade", CCRect(left, counter, width, top - counter));
    addPanel(room, "post_counter_front", {width, counter - bottom}, {0, (counter + bottom) / 2});
    addPanel(room, "post_counter_edge", {width, kEdge}, {0, counter - kEdge / 2});
    addSprite(room, "post_horn", {-465, getButtons()->getPositionY()});
    addSprite(room, "post_slot", {465, getButtons()->getPositionY()});
}

// --- pigeonholes

void PostPopup::addPigeonholes(int height, int letters) {
    addIllustration(kRackWidth, height, 20, 0, kFrame);
    getIllustration()->setFrame("post_rack");
    const float left = -kRackWidth / 2, top = static_cast<float>(height) / 2;
    CCNode* rack = CCNode::create();
    getIllustration()->setPicture(rack, false);
    addStretched(rack, "post_holes", CCRect(left, -top, kRackWidth, 2 * top));
    // Rows are drawn from the first one without letters until one would begin below the picture.
    // With a height of 700 and two rows of letters these are rows 2, 3 and 4; the last begins at
    // 600 and is cut off.
    for (int row = letters; row * kRowHeight < height; ++row) {
        const float y = top - static_cast<float>(row * kRowHeight);
        addPanel(rack, "post_row", {kRackWidth, kRowHeight}, {0, y - kRowHeight / 2});
    }
    for (const auto& tenant : kTenants) {
        constexpr float kShelf = 19, kColumn = kRackWidth / 5.0f, kLowest = 100;
        // A shelf below the lower edge is raised to that edge. With a height of 700, row 4 would
        // have its shelf at -381 and gets -350, which leaves 100 units of room: just enough. At
        // 690 it would be 90, and the tenant stays away. A full row offers 131.
        const float shelf = std::max(top - static_cast<float>((tenant.row + 1) * kRowHeight) + kShelf, -top);
        const float room = top - static_cast<float>(tenant.row * kRowHeight) - shelf;
        if (tenant.row < letters || room < kLowest) continue;
        CCSprite* who = addSprite(rack, tenant.frame, {left + (static_cast<float>(tenant.column) + 0.5f) * kColumn, shelf});
        // Standing on the lower edge keeps the feet on the shelf while the breath stretches the
        // body upwards.
        who->setAnchorPoint({0.5f, 0});
        who->setFlipX(tenant.looksRight);
        // Parcels, curtains, tea and nests keep still. The time depends on the column, from 1.5 to
        // 1.9 seconds, so that neighbours fall out of step.
        if (std::string_view(tenant.frame).find("pigeon") != std::string_view::npos) breathe(who, 1.5f + 0.1f * static_cast<float>(tenant.column));
    }
}

// --- the board

void PostPopup::addPhotoBoard(bool isTeamComplete) {
    constexpr int kWidth = 1080, kHeight = 600;
    constexpr float kHoles = 303, kFaceY = -27, kFaceSize = 435, kGuestY = 5, kScale = 1.5f;
    // Must be loaded before the sprites below are created from its frames. Popups without a board
    // do without this sheet.
    _boardSheet.emplace("data/app/ui/popup/friends/photo_board.plist");
    addIllustration(kWidth, kHeight, 30, 0, kFrame);
    getIllustration()->setFrame("post_rack");
    CCLayerColor* dark = CCLayerColor::create({30, 20, 48, 255}, kWidth, kHeight);
    // A colour layer is placed by its lower left corner, so half its size is taken off to centre
    // it.
    dark->setPosition(-kWidth / 2, -kHeight / 2);
    getIllustration()->setPicture(dark, false);
    const auto add = [this](CCNode* what, float x, float y, float scale) {
        what->setScale(scale);
        getIllustration()->addNode(what, {x, y}, 0, false);
    };
    const auto addAvatar = [&](User* user, float x) {
        if (CCNode* face = user->createAvatar(true)) add(face, x, kFaceY, kFaceSize / face->getContentSize().height);
    };
    const std::vector<User*> team = findTeammates();
    addAvatar(Player::getInstance(), 0);
    // A team that isn't complete and has nobody with an avatar leaves the left hole dark. With one
    // such teammate he is on the left, the player in the middle and the duck on the right; a
    // complete team gets guests for missing faces.
    if (!team.empty()) addAvatar(team[0], -kHoles);
    else if (isTeamComplete) add(createSprite("photo_guest_left"), -kHoles, kGuestY, kScale);
    if (isTeamComplete && team.size() > 1) addAvatar(team[1], kHoles);
    else add(createSprite(isTeamComplete ? "photo_guest_right" : "photo_duck"), kHoles, kGuestY, kScale);
    // Comes last to lie over the faces, which show through its holes.
    add(createSprite("photo_board"), 0, 0, kScale);
}

}  // namespace vorlane
