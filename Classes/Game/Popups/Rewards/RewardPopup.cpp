/*
 * Shows the result of opening a gift: the sender on the left, the player on the right, and between
 * them the prize or a crossed-out picture. A bubble above holds the sender's words or the reason
 * for a refusal. The button depends on the sender: for a friend's gift it sends a card back,
 * otherwise it just closes. A sender who isn't a known friend is first shown as unknown and
 * replaced when the lookup answers.
 */
#include "Popups/Rewards/RewardPopup.h"

#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Social/FBHelper.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Player/Player.h"
#include "Popups/Social/UserPicture.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kPicture(1360, 690), kBubble(748, 166);
constexpr float kGiftY = -55, kPeopleX = 394, kPeopleSize = 200;

// What a friend celebrates with it.
constexpr struct {
    const char *type, *textKey;
} kOccasions[] = {{"food_0", "VR_TEXT_REWARD_CELEBRATE_NEW_LEVEL"},
                  {"food_1", "VR_TEXT_REWARD_CELEBRATE_NEW_RANK"},
                  {"coins", "VR_TEXT_REWARD_CELEBRATE_CASE_PROGRESS"}};

// Maps the error of a gift to its text. Errors that are not listed count as expired in
// _getRefusal().
const struct {
    const char *error, *textKey;
} kRefusals[] = {
    {"ALREADY_CONSUMED", "VR_TEXT_REWARD_ALREADY_CLAIMED"},
    {"LIMIT_REACHED", "VR_TEXT_REWARD_QUOTA_REACHED"},
    {"OWN", "VR_TEXT_REWARD_OWN_REWARD"},
    {"TOO_MANY_RECEIVERS", "VR_TEXT_REWARD_TOO_MANY_RECEIVERS"},
};

// A room higher than 100 passes its width on and leaves the height open, so the text can wrap: the
// bubble's room of 688 by 130 does so. Lower rooms, such as 300 by 80 for a name, give the field
// no size of its own. In both cases the text is then fitted into the room.
Textfield* createText(const std::string& text, const ccColor3B& color, const CCSize& room, float maxScale, const TextStroke& stroke = TextStroke(0)) {
    Textfield* field = Textfield::create(text, TextStyle(64, color), stroke, room.height > 100 ? CCSize(room.width, 0) : CCSizeZero);
    field->fitInto(room, maxScale);
    return field;
}

}  // namespace

RewardPopup* RewardPopup::create(const OpenedGift& gift) { return autoreleased(new RewardPopup(gift)); }

// The error decides the popup's style here, before any content exists.
RewardPopup::RewardPopup(const OpenedGift& gift)
    : ComposedPopup(gift.error.empty() ? kReward : kBlue, 1356, kCloseButton), _gift(gift), _reward(gift.getReward()) {}

// --- content

void RewardPopup::buildContent() {
    addTitle(TextManager::getText(_gift.isFromFanPage ? "VR_FanPageRewardPopupTitle" : "VR_RewardPopupTitle"));
    getTitle()->fitToWidth({1125, 136});
    addIllustration(static_cast<int>(kPicture.width), static_cast<int>(kPicture.height), 20, 0, 22);
    _buildGift();
    _buildSender();
    const Player* player = Player::getInstance();
    _addPerson(UserPicture::create(player, kPeopleSize, "reward_player_border"), player->getDisplayFirstName(), kPeopleX);
    _buildBubble();
    if (_isGiven()) _buildLine();
    _buildButton();
}

// In the middle: the gift in its light, or crossed out.
void RewardPopup::_buildGift() {
    CCNode* gift = addGroup(getIllustration()->getFront(), {0, kGiftY});
    const auto add = [gift](const std::string& frame, float size) {
        CCSprite* sprite = addSprite(gift, frame);
        utils::scaleToHeight(sprite, size, true);
        return sprite;
    };
    if (!_isGiven()) {
        // The order is the order of drawing: the sign, then the prize, and the slanting line
        // across both. A refused gift may have no type, and then the prize between them is left
        // out.
        add("reward_stop", 400);
        if (!_reward.type.empty()) add(getPrizeFrame(_reward.type), 230);
        add("reward_stop_line", 60)->setRotation(-40);
        return;
    }
    add("reward_colorshine", 720);
    utils::scaleToHeight(addShine(gift, "reward_shine_256", CCPointZero, 9), 620, true);
    const bool isCard = _reward.type == "lucky_card";  // the one that was drawn
    // A card shows its own face: cardId 7 takes the frame icon_card_7. Other types use the frame
    // of their prize.
    presentPrize(add(isCard ? "icon_card_" + std::to_string(_reward.cardId) : getPrizeFrame(_reward.type), 260));
    addSparkles(gift, "data/app/ui/popup/reward/reward_popup", "reward_particle", CCPointZero, 200, 160, 0.4f);
    for (const float x : {-204.0f, 204.0f}) addSprite(gift, "reward_arrow", {x, 0});
}

void RewardPopup::_addPerson(CCNode* picture, const std::string& name, float x) {
    getIllustration()->addNode(picture, {x, kGiftY}, 0, false);
    Textfield* label = createText(name, ccWHITE, {300, 80}, 0.9f, TextStroke(4));
    getIllustration()->addNode(label, {x, kGiftY - kPeopleSize / 2 - 60}, 0, false);
    // A negative x means the sender's side. That label is kept because _setSender() has to change
    // it later.
    if (x < 0) _senderName = label;
}

// Gifts of the game itself are handed over by the city's partner.
void RewardPopup::_buildSender() {
    Npc* partner = _gift.isFromFanPage ? CurrentCity::getInstance()->getNpcByName("partner") : nullptr;
    // A gift from the fan page without a partner in this city goes on below, like one from a
    // person.
    if (partner) {
        CCNode* portrait = CCNode::create();
        portrait->addChild(FriendManager::createNpcAvatar(partner, {kPeopleSize, kPeopleSize}, "reward_grey_bg"));
        // The border is 240 high, 1.2 times the portrait, so it reaches beyond it on all sides.
        utils::scaleToHeight(addSprite(portrait, "reward_friend_border"), 1.2f * kPeopleSize, true);
        return _addPerson(portrait, TextManager::getText(partner->getDisplayName()), -kPeopleX);
    }
    const User* sender = FriendManager::getInstance()->getFriend(_gift.senderId);
    // The player's own gift shows the player himself, without a lookup.
    if (_gift.senderId == Player::getInstance()->getId()) sender = Player::getInstance();
    const bool isKnown = sender != nullptr;
    // Stands in so that the picture and name exist at once; the lookup below fills them in.
    if (!isKnown) sender = Friend::createUnknown(_gift.senderId);
    _senderPicture = UserPicture::create(sender, kPeopleSize, "reward_friend_border");
    _addPerson(_senderPicture, sender->getFirstName(), -kPeopleX);
    if (isKnown) return;
    // The answer may come after the popup is gone, so the callback holds it weakly and does
    // nothing then. After a failed lookup the unknown sender stays.
    FBHelper::getInstance()->getUser(_gift.senderId, [self = WeakPtr<RewardPopup>(this)](bool success, FBException::ErrorType, Friend* user) {
        if (self && success) self->_setSender(user);
    });
}

// Needs the picture and label that _buildSender() has made, and is called only from the lookup
// that it starts afterwards.
void RewardPopup::_setSender(Friend* sender) {
    _senderPicture->setUser(sender);
    _senderName->setString(sender->getFirstName());
}

// --- what the sender says, or why there is nothing

void RewardPopup::_buildBubble() {
    constexpr float kBubbleY = 228;
    const CCSize room(kBubble.width - 60, kBubble.height - 36);
    ComposedPopupIllustration* picture = getIllustration();
    addPanel(picture->getFront(), "reward_bubble", kBubble, {0, kBubbleY});
    addSprite(picture->getFront(), "reward_bubble_arrow", {-kBubble.width / 4, kBubbleY - kBubble.height / 2 + 6});
    // Without a friend there is nobody to quote, so the bubble gives a plain notice or the
    // refusal.
    if (!_gift.isFromFriend()) {
        const std::string text = _isGiven() ? TextManager::getText("VR_TEXT_REWARD_CLAIMED") : _getRefusal();
        return picture->addNode(createText(text, ccBLACK, room, 0.85f), {0, kBubbleY}, 0, false);
    }
    std::string words = TextManager::getText(_reward.type == "coins" ? "VR_TEXT_REWARD_PLEASE_ACCEPT" : "VR_TEXT_REWARD_ACCEPT_THIS") + " ";
    const std::string name = describeReward(_reward);
    words += name;
    // The types in the table differ, so at most one line is added. Coins, for example, give the
    // request to accept, the reward's name and, on a new line, the text on case progress.
    for (const auto& occasion : kOccasions) {
        if (_reward.type == occasion.type) words += "\n" + TextManager::getText(occasion.textKey);
    }
    Textfield* text = createText(words, ccBLACK, room, 0.85f);
    // The name is coloured by searching for it, so it has to be the very string that was added to
    // the words.
    text->setColorForSubstring(name, {225, 138, 0});
    picture->addNode(text, {0, kBubbleY}, 0, false);
}

std::string RewardPopup::_getRefusal() const {
    for (const auto& refusal : kRefusals) {
        // The daily limit is passed to each of these texts. With LIMIT_REACHED and a limit of 5,
        // the quota text receives "5".
        if (refusal.error == _gift.error) return TextManager::getTextWithArgs(refusal.textKey, {std::to_string(_gift.maxPerDay)});
    }
    return TextManager::getText("VR_TEXT_REWARD_EXPIRED");
}

// Below the gift: its name where nobody says it, else how many have been opened today.
void RewardPopup::_buildLine() {
    if (_gift.isFromFanPage) {
        Textfield* name = createText(describeReward(_reward), {244, 179, 15}, {900, 90}, 1, TextStroke(4));
        return getIllustration()->addNode(name, {0, -276}, 0, false);
    }
    // Three gifts opened out of five allowed read "3/5".
    const std::string count = std::to_string(_gift.claimedToday) + "/" + std::to_string(_gift.maxPerDay);
    const std::string line = TextManager::getText("VR_TEXT_REWARD_CLAIMED_TODAY") + " " + count;
    Textfield* text = createText(line, ccWHITE, {900, 60}, 0.72f, TextStroke(6));
    getIllustration()->addNode(text, {0, -296}, 0, false);
}

// --- the way out

void RewardPopup::_buildButton() {
    const CCSize size(650, 130);
    ControlButton* button = ControlButton::createColored(kButtonGreen, this, &RewardPopup::_onButton);
    button->setPreferredSize(size);
    if (!_gift.isFromFriend()) {
        button->setTitle(TextManager::toUpperCase(TextManager::getText(_isGiven() ? "VR_BtnPlay" : "BtnContinue")));
        return addButtons(button, 0);
    }
    CCSprite* cards = createSprite("reward_cards");
    Textfield* title = createText(TextManager::toUpperCase(TextManager::getText("VR_RewardPopupOkButton1")), ccWHITE, {450, 90}, 1);
    cards->setScale(0.6f);
    // Title and cards are shifted to sit around the button's middle as a pair. With a title 400
    // wide and cards 100 wide after scaling, the title goes to x -50 and the cards to 220.
    cards->setPositionX(title->boundingBox().size.width / 2 + 20);
    title->setPositionX(-cards->boundingBox().size.width / 2);
    button->setContent(title, cards);
    addButtons(button, 80);
    // A second way out, for players who don't want to send a card. It is only text, so
    // onTouchInside() has to catch its taps.
    _playOnly = createText(TextManager::getText("VR_TEXT_REWARD_PLAY_ONLY"), {170, 196, 255}, {600, 60}, 0.65f, TextStroke(3));
    getContentNode()->addChild(_playOnly);
}

void RewardPopup::onContentLaidOut() {
    // The buttons have their position only after the layout, so the text can't be placed while it
    // is built. With the buttons at y -500 it goes to -610. Gifts that are not from a friend have
    // no such text.
    if (_playOnly) _playOnly->setPositionY(getButtons()->getPositionY() - 110);
}

void RewardPopup::onTouchInside(const CCPoint& local) {
    // Closes without sending anything, unlike the button. The point has to be in the coordinates
    // of the content node, the parent of the text.
    if (_playOnly && _playOnly->boundingBox().containsPoint(local)) close();
}

void RewardPopup::_onButton() {
    close();
    // The card goes only to the friend who sent the gift and carries the gift's thanksKey.
    if (_gift.isFromFriend()) MessageCenter::getInstance()->send(MessageCenter::kCard, {_gift.senderId}, nullptr, _gift.thanksKey);
}

}  // namespace vorlane
