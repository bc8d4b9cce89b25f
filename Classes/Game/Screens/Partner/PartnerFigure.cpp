/*
 * Shows one teammate behind a table, with a card of name, hints and rest below. The person is an
 * animated film for a character of the game, or else a still picture with some provisions, so
 * _film may be null and is checked before use. The person sits in a group of its own, which
 * setRest darkens and setChosen and offerHimself scale, while light, card and snore stay as they
 * are in size.
 */
#include "Screens/Partner/PartnerFigure.h"

#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Font/Textfield.h"
#include "Managers/Social/Teammate.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kHeight = 352, kFilmSize = 400, kGrown = 1.04f;
constexpr float kHeadStart = 0.9f;  // of one character before the next, so that they don't blink together
constexpr ccColor3B kInDark{110, 104, 150}, kCardInDark{196, 186, 206};
constexpr CCSize kLine(270, 60);
constexpr const char* kProvisions[] = {"partner_torch", "partner_cup", "partner_sandwich"};

void passAllOn(CCRGBAProtocol* node) {
    node->setCascadeOpacityEnabled(true);
    node->setCascadeColorEnabled(true);
}

}  // namespace

PartnerFigure* PartnerFigure::create(Teammate* teammate, int column) {
    auto* figure = autoreleased(new PartnerFigure);
    figure->_buildPerson(teammate, column);
    figure->_buildCard(teammate);
    return figure;
}

PartnerFigure::PartnerFigure() { setCascadeOpacityEnabled(true); }

// The table hides what lies below its edge: people bend while they speak.
void PartnerFigure::_buildPerson(Teammate* teammate, int column) {
    _light = addSprite(this, "partner_light", {0, kHeight * 0.52f});
    _light->setScale(kWidth / _light->getContentSize().width, kAbove / _light->getContentSize().height);
    _light->setColor({170, 146, 92});
    // Adds the light to what is behind it instead of covering it.
    _light->setBlendFunc({GL_ONE, GL_ONE});
    _light->setVisible(false);

    CCLayerColor* opening = CCLayerColor::create({255, 255, 255, 255}, kWidth, kAbove);
    // Only x is shifted, so the opening begins at y 0, the edge of the table.
    opening->setPositionX(-kWidth / 2);
    auto* window = autoreleased(new CCColoredNode<CCClippingNode>);
    window->setStencil(opening);
    passAllOn(window);
    addChild(window);
    _person = addGroup(window);
    if (const Npc* character = teammate->getNpc()) {
        _film = NpcGAF::create(utils::resolveGafPath(character->getId()), "normal", "");
        // Character 3 starts 2.7 into its film, character 4 at 3.6.
        _film->skip(kHeadStart * static_cast<float>(character->getId()));
        _film->setScale(kHeight / kFilmSize);
        // At a scale of 352 / 400 = 0.88 the film is 352 wide, and starting at -176 puts its
        // middle over the card.
        _film->setPosition(-kHeight / 2, kHeight);
        passAllOn(_film);
        _person->addChild(_film);
    } else if (CCNode* picture = teammate->createAvatar(true)) {
        picture->setScale(kHeight / picture->getContentSize().height);
        picture->setPositionY(kHeight / 2);
        _person->addChild(picture);
        // Goes round by column, so neighbours have different things: column 4 gets the cup again,
        // as column 1 does.
        addSprite(_person, kProvisions[column % 3], {112, 76});
    }
    _snore = addSprite(this, "partner_rest", {108, kHeight - 44});
    _snore->setVisible(false);
}

void PartnerFigure::_buildCard(Teammate* teammate) {
    constexpr ccColor3B kInk{62, 30, 44}, kBlue{24, 84, 152}, kBrown{116, 78, 50};
    const std::string hints = TextManager::getTextWithArgs("PartnerHints", {std::to_string(teammate->getHints())});
    _card = addSprite(this, "partner_card", {0, -86});
    _mark = addSprite(this, "partner_card_mark", {0, -84});
    _mark->setVisible(false);
    addLabel(this, teammate->getFirstName(), TextStyle(50, kInk), TextStroke::none, {0, -38}, kLine);
    addLabel(this, hints, TextStyle(44, kBlue), TextStroke::none, {0, -86}, kLine);
    _rest = addLabel(this, "", TextStyle(36, kBrown), TextStroke::none, {0, -129});
}

void PartnerFigure::setRest(const std::string& text, bool asleep) {
    _rest->setString(text);
    // Has to follow setString, as the size depends on the new text.
    _rest->fitInto(kLine);
    // The text may change at each call, but the look only when sleep begins or ends; otherwise the
    // film would start anew each time.
    if (_isAsleep == asleep) return;
    _isAsleep = asleep;
    _person->setColor(asleep ? kInDark : ccWHITE);
    _card->setColor(asleep ? kCardInDark : ccWHITE);
    _snore->setVisible(asleep);
    if (_film && asleep) _film->shutEyes();
    else if (_film) _film->playAnimation("normal");
}

void PartnerFigure::setChosen(bool chosen) {
    if (_isChosen == chosen) return;
    _isChosen = chosen;
    _light->setVisible(chosen);
    _mark->setVisible(chosen);
    // Ends a stretch of offerHimself that may still run, as both set the scale of the person.
    _person->stopAllActions();
    _person->runAction(CCEaseSineOut::create(CCScaleTo::create(0.2f, chosen ? kGrown : 1)));
    if (_film) _film->playAnimation(chosen ? "happy" : "normal");
}

void PartnerFigure::offerHimself() {
    // The stretch ends at scale 1 and would shrink a chosen person, who stands at 1.04.
    if (_isAsleep || _isChosen) return;
    const auto stretch = [](float time, float x, float y) { return CCEaseSineInOut::create(CCScaleTo::create(time, x, y)); };
    // Ducks, springs up and settles in 0.58 seconds; width shrinks as height grows, which makes
    // the body seem soft.
    _person->runAction(
        CCSequence::create(stretch(0.1f, 1.02f, 0.97f), stretch(0.16f, 0.98f, 1.06f), stretch(0.2f, 1.01f, 0.99f), stretch(0.12f, 1, 1)));
}

}  // namespace vorlane
