/*
 * Builds a notebook box that shows the victim, the weapon or the killer and answers a touch with a
 * tooltip. A factory method looks up the node in the current case, which must exist, and decides
 * whether it is revealed; the constructor then stacks button, picture and frame, so later pieces
 * are drawn over earlier ones. The decision is fixed for the life of the box, so a change in the
 * case needs a new box. A revealed box has a node, and the node's data is read only behind that
 * flag.
 */
#include "Screens/Case/NotePad/NotePadBox.h"

#include <algorithm>

#include "App/cityLook.h"
#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/CurrentCity.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/caseLabels.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

// The three constants also serve as identities: the code compares the address of _kind with
// kKiller, so a box must refer to one of them and not to a copy.
struct NotePadBox::Kind {
    CCSize size;
    float zoom;  // of what is known; photos of people have wide margins
    const char *titleKey, *emptyFrame, *notFoundKey;
};
const NotePadBox::Kind NotePadBox::kVictim{{304, 440}, 1.35f, "TitleVictim", "notepad_victim_empty", "TitleVictimNotFound"};
const NotePadBox::Kind NotePadBox::kWeapon{{270, 214}, 1, "TitleWeapon", "notepad_weapon_empty", "VR_NotePadWeaponNotFoundYet"};
const NotePadBox::Kind NotePadBox::kKiller{{270, 214}, 1, "TitleKiller", "notepad_killer_empty", "VR_NotePadKillerNotCaughtYet"};

namespace {

constexpr int kButtonPriority = -9;
constexpr float kTitleHeight = 52;
constexpr int kTooltipWidth = 400, kTooltipPadding = 40;

bool isKnown(Node* node) { return node && node->getState() != NodeState::Locked; }
Case* getCase() { return CurrentCity::getInstance()->getCurrentCase(); }

}  // namespace

NotePadBox* NotePadBox::_create(const Kind& kind, Node* node, bool isRevealed) { return autoreleased(new NotePadBox(kind, node, isRevealed)); }

NotePadBox* NotePadBox::createForVictim() {
    Node* victim = getCase()->getVictim();
    return _create(kVictim, victim, isKnown(victim));
}

NotePadBox* NotePadBox::createForWeapon() {
    Node* weapon = getCase()->getMurderWeapon();
    return _create(kWeapon, weapon, isKnown(weapon));
}

NotePadBox* NotePadBox::createForKiller() {
    // A killer node alone isn't enough: without the test for a charge that is Done, the box would
    // show the killer before the case is solved.
    Node *killer = getCase()->getKiller(), *charge = getCase()->getChargeNode();
    return _create(kKiller, killer, killer && charge && charge->getState() == NodeState::Done);
}

NotePadBox::NotePadBox(const Kind& kind, Node* node, bool isRevealed) : _kind(kind), _node(node), _isRevealed(isRevealed) {
    setContentSize(kind.size);
    _buildButton();
    _buildPicture();
    _buildFrame();
}

NotePadBox::~NotePadBox() = default;

// --- building

void NotePadBox::_buildButton() {
    _button = ControlButton::create("notepad_box_bg", "notepad_box_bg", nullptr, nullptr, CCRect(16, 16, 8, 8));
    if (!_button) return;
    _button->setClickSound("");
    // The background is 10 lower than the box and raised by 5, which leaves the lowest 10 units
    // free: for a height of 440 it reaches from 10 to 440. The stroke in _buildFrame uses the same
    // numbers and must change with it.
    _button->setPreferredSize(CCSize(_kind.size.width, _kind.size.height - 10));
    _button->setPosition(_kind.size.width / 2, _kind.size.height / 2 + 5);
    _button->setPressZoom(false);
    _button->setTouchPriority(kButtonPriority);
    _button->addTargetWithActionForControlEvents(this, &NotePadBox::_showTooltip, CCControlEventTouchDown);
    // Whichever of these ways the touch ends, the tooltip goes; an end left out here would leave
    // it standing.
    _button->addTargetWithActionForControlEvents(
        this, &NotePadBox::_hideTooltip,
        CCControlEventTouchDragExit | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    addChild(_button);
}

void NotePadBox::_buildPicture() {
    const CCSize& size = _kind.size;
    utils::scaleToSize(addSprite(this, "notepad_box_radial", CCPoint(size.width / 2, size.height / 2)), size.width - 12, size.height - 22);
    addChild(_createPicture());
}

void NotePadBox::_buildFrame() {
    const CCSize& size = _kind.size;
    notePadArt::addPanel(this, "notepad_box_stroke", CCRect(20, 20, 4, 4), CCSize(size.width, size.height - 10),
                         CCPoint(size.width / 2, size.height / 2 + 5));
    const CCPoint titlePlace(size.width / 2, size.height - kTitleHeight / 2);
    notePadArt::addPanel(this, "notepad_box_title_bg", CCRect(24, 26, 64, 4), CCSize(size.width, kTitleHeight), titlePlace);
    Textfield* title = createCaseLabel(TextManager::getText(_kind.titleKey));
    title->fitInto(CCSize(size.width - 30, 40), 1.1f);
    title->setPosition(titlePlace);
    addChild(title);
    if (!_isRevealed) return;
    CCSprite* info = addSprite(this, "notepad_box_info");
    info->setScale(notePadArt::getScale());
    const CCSize icon = info->boundingBox().size;
    info->setPosition(icon.width / 2 + 8, icon.height / 2 + 18);
}

// What is known of them, as a whole; or a question mark.
CCNode* NotePadBox::_createPicture() const {
    CCNode* picture = nullptr;
    if (_isRevealed) picture = &_kind == &kKiller ? _createKiller() : notePadArt::createCasePicture(_node->getViewResource());
    // The zoom is for real pictures. A box that isn't revealed and a picture that could not be
    // made both end at the empty frame, unzoomed.
    const float zoom = picture ? _kind.zoom : 1;
    if (!picture) picture = createSprite(_kind.emptyFrame);
    // For the weapon the room is 254 by 144 with its middle at y = 86, so it spans 14 to 158 and
    // stays 4 below the title, which begins at 162.
    const CCSize room(_kind.size.width - 16, _kind.size.height - kTitleHeight - 18);
    picture->setScale(utils::getNodeFitScale(picture, room) * zoom);
    picture->setPosition(_kind.size.width / 2, 14 + room.height / 2);
    return picture;
}

CCNode* NotePadBox::_createKiller() const { return notePadArt::createSuspectPicture(_node->getId(), getCityLook().killer); }

void NotePadBox::setInteractionBlocked(bool blocked) {
    if (_button) _button->setInteractionBlocked(blocked);
}

// --- the tooltip

void NotePadBox::_showTooltip() {
    const CCPoint top = convertToWorldSpace(CCPoint(_kind.size.width / 2, _kind.size.height));
    // The killer gets just the name even when revealed; the victim and the weapon get name and
    // details.
    if (&_kind != &kKiller && _isRevealed) {
        Tooltip::create(_createFacts(), top, "notepad", Tooltip::Basic, Tooltip::Above, kTooltipWidth, kTooltipPadding, this);
        return;
    }
    const std::string text = TextManager::getText(_isRevealed ? _node->getName() : _kind.notFoundKey);
    Tooltip::createInBox(text, top, "notepad", Tooltip::Basic, Tooltip::Above, kTooltipWidth, kTooltipPadding, this);
}

// The name over what is known; the group's position is its middle.
CCNode* NotePadBox::_createFacts() const {
    constexpr float kGap = 10;
    TextStyle style(isLanguage("ja_JP") ? 50.f : 64.f, ccBLACK);
    Textfield* name = Textfield::create(TextManager::getText(_node->getName()), style, TextStroke::none);
    style.fontSize = 32;
    Textfield* info = Textfield::create(TextManager::getText(_node->getInfo()), style, TextStroke::none, CCSize(kTooltipWidth, 0));
    CCNode* group = CCNode::create();
    if (!name || !info) return group;
    info->setScale(1.25f);
    const CCSize top = name->boundingBox().size, bottom = info->boundingBox().size;
    const float height = top.height + kGap + bottom.height;
    group->setContentSize(CCSize(std::max(top.width, bottom.width), height));
    // Both offsets count from the middle. With heights of 60 and 100 the group is 170 high: the
    // name sits at 55 and covers 85 to 25, the text sits at -35 and covers 15 to -85, which leaves
    // the gap of 10.
    name->setPositionY((height - top.height) / 2);
    info->setPositionY((bottom.height - height) / 2);
    group->addChild(name);
    group->addChild(info);
    return group;
}

// The tooltip was created with this box as its owner, which is how it is found again here.
void NotePadBox::_hideTooltip() { TooltipManager::getInstance()->releaseTooltipFor(this); }

}  // namespace vorlane
