/*
 * Builds a speech box from its panel, a clipped speaker and a text, in this order, so that each
 * lies over the one before. Measures count from the middle of the box, hence the many halves of
 * _size. _buildText leaves _text and _textRoom behind for addContinueButton, which fits the text
 * anew. The box enters from the left and leaves to the right.
 */
#include "Popups/Tutorial/TutoMessageBox.h"

#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kButtonPriority = -129;  // before the tutorial's layer, also when that comes back from behind a popup
constexpr float kAppearTime = 0.25f;
constexpr float kMargin = 60;
constexpr float kFilmSize = 400;  // of every character

const char* const kSpeakers[] = {"partner", "policeChief"};  // of the city
// The sequences of their films.
const char* const kMoods[] = {"ironic",  "grin",     "default", "laughing", "thinking", "thinking3", "determined",  "determined2",
                              "smiling", "cheerful", "dynamic", "ironic3",  "excited",  "happy",     "enthusiastic"};

template <int count>
const char* pick(const char* const (&names)[count], int index) {
    // An index outside the table gives its first name: speaker 7 is "partner", mood -1 is
    // "ironic".
    return names[index >= 0 && index < count ? index : 0];
}

}  // namespace

TutoMessageBox* TutoMessageBox::create(const std::string& textKey, int speaker, int mood, const CCSize& size, float speakerOffset) {
    auto* box = autoreleased(new TutoMessageBox(size));
    box->_buildPanel();
    box->_buildSpeaker(speaker, mood, speakerOffset);
    box->_buildText(textKey);
    return box;
}

void TutoMessageBox::_buildPanel() {
    constexpr float kShadow = 40;  // reaches out so far on each side
    addPanel(this, "tuto_messagebox_bg_shadow", CCSize(_size.width + 2 * kShadow, _size.height + 2 * kShadow));
    addPanel(this, "tuto_messagebox_bg", _size);
}

// Stands on the lower edge, as high as the box.
void TutoMessageBox::_buildSpeaker(int speaker, int mood, float offset) {
    // The city decides who speaks; if it has nobody of that name, the box keeps its panel and text
    // alone.
    const Npc* character = CurrentCity::getInstance()->getNpcByName(pick(kSpeakers, speaker));
    if (!character) return;
    NpcGAF* npc = NpcGAF::create(utils::resolveGafPath(character->getId()), pick(kMoods, mood), "");
    // A box 300 high shows the film at 0.75.
    npc->setScale(_size.height / kFilmSize);
    npc->setPosition(-_size.width / 2, _size.height / 2 + offset);
    // The mask has the size of the panel and cuts off what reaches beyond it. Without the
    // threshold its clear corners would let the speaker through, too.
    CCClippingNode* window = CCClippingNode::create(createPanel("tuto_messagebox_bg_mask", _size));
    window->setAlphaThreshold(0.5f);
    window->addChild(npc);
    addChild(window);
}

void TutoMessageBox::_buildText(const std::string& textKey) {
    // The speaker takes a square as wide as the box is high. For 1200 by 400 the text runs from
    // -170 to 540: a room of 710 by 280 around x = 185.
    const float left = -_size.width / 2 + _size.height + kMargin / 2, right = _size.width / 2 - kMargin;
    const bool hasNoName = Player::getInstance()->getDisplayFirstName().empty();
    const std::string text = TextManager::replaceUserMarkup(TextManager::getText(textKey), nullptr, hasNoName);
    _textRoom = {right - left, _size.height - 2 * kMargin};
    _text = addText(this, text, TextStyle(64, {24, 44, 66}, 1), TextStroke::none, {(left + right) / 2, 0}, _textRoom);
}

void TutoMessageBox::addContinueButton(CCObject* target, CCControlSelector selector) {
    constexpr float kRise = 35;  // of the text, away from the button
    // The first button costs the text 35 of its height and lifts it by as much. A later one only
    // takes the place of the old, since the text has already made room.
    if (_button) {
        _button->removeFromParent();
    } else {
        _text->fitInto({_textRoom.width, _textRoom.height - kRise});
        _text->setPositionY(kRise);
    }
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("BtnContinue")), kButtonGreen,
                                                                  CCSize(500, 140), target, selector);
    button->setTouchPriority(kButtonPriority);
    button->setPosition(_size.width / 2 - 330, 20 - _size.height / 2);
    addChild(button);
    _button = button;
}

void TutoMessageBox::appearAt(const CCPoint& position) {
    // Starts one box width left of its goal: 1000 wide and bound for x = 600, it sets out from
    // -400.
    setPosition(position - CCPoint(_size.width, 0));
    runAction(CCEaseSineOut::create(CCMoveTo::create(kAppearTime, position)));
}

void TutoMessageBox::leave(float seconds) {
    // An appearance still under way would go on pulling the box to its goal, against the way out.
    stopAllActions();
    const CCPoint way(_size.width, 0);
    runAction(CCSequence::create(CCEaseSineIn::create(CCMoveBy::create(seconds, way)), CCRemoveSelf::create()));
}

}  // namespace vorlane
