/*
 * Turns the key of a marked range into a card with a picture and a title, and moves it in and out.
 * create reads the key and looks up the node in the current case; the kind of the node decides
 * which builder runs, and the picture ends in _addPicture, which clips it to the card's window.
 * The card starts transparent. enter remembers both ends of its way, finishEntering jumps to the
 * far one, and leave returns to the near one and removes the card.
 */
#include "Screens/Dialog/DialogHighlight.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Effect/NpcGAF.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kUnknown = "#default#";
constexpr const char* kDefaultPreview = "data/app/ui/map/map_case_preview_default.webp";
constexpr CCPoint kWindowPlace(0, 43);
// A node of another kind is treated like an unknown id and gives the default card.
constexpr NodeKind kKinds[] = {NodeKind::Quote,   NodeKind::Stage,    NodeKind::Clue,      NodeKind::Evidence,   NodeKind::Sample,
                               NodeKind::Suspect, NodeKind::Location, NodeKind::Attribute, NodeKind::Investigate};

// Cards are larger where the hand is larger than the screen.
struct Sizes {
    float normal, large;  // width of the picture
    float normalPlate, largePlate, plateHeight;
};
Sizes getSizes() {
    if (isLargeScreen()) return {307, 425, 415, 533, 493};
    return {383, 531, 489, 539, 569};
}

// Which point of the picture lies on the same point of the window.
CCPoint getAnchor(const std::string& alignment) {
    // An alignment that isn't listed falls through to the middle. "stretched" and "letterbox" are
    // dealt with in _buildPicture before this is asked.
    const struct {
        const char* name;
        CCPoint anchor;
    } anchors[] = {{"aligntop", {0.5f, 1}},      {"aligntopright", {1, 1}},  {"aligntopleft", {0, 1}}, {"alignbottomleft", {0, 0}},
                   {"alignbottomright", {1, 0}}, {"alignbottom", {0.5f, 0}}, {"alignleft", {0, 0.5f}}, {"alignright", {1, 0.5f}}};
    for (const auto& known : anchors) {
        if (alignment == known.name) return known.anchor;
    }
    return {0.5f, 0.5f};
}

std::string findPicture(const std::string& name) { return FileUtils::resolveContentPath(utils::resolveResourcePath(name, ".webp")); }

}  // namespace

DialogHighlight* DialogHighlight::create(const std::string& key) {
    const std::vector<std::string> words = utils::split(key, "_");
    const bool isLarge = words.size() > 1 && words[1] == "large";
    // "12_large_alignleft" takes its third word and "12_alignbottom" its second. "12" and
    // "12_large" have none to offer and get "aligntop".
    const std::string alignment = words.size() > 2 ? words[2] : words.size() > 1 && !isLarge ? words[1] : "aligntop";
    const Case* currentCase = CurrentCity::getInstance()->getCurrentCase();
    // atoi stops at the first character that isn't a digit, so the whole key will do: "12_large"
    // gives 12. Without a leading number it gives 0.
    Node* node = currentCase && key != "user_avatar" ? currentCase->getNodeById(std::atoi(key.c_str())) : nullptr;
    if (node && std::find(std::begin(kKinds), std::end(kKinds), node->getKind()) == std::end(kKinds)) node = nullptr;

    // The size is fixed in the constructor, so the node has to be known by now. Suspects and cards
    // without a node stay normal, whatever the key asks for.
    auto* card = autoreleased(new DialogHighlight(isLarge && node && node->getKind() != NodeKind::Suspect));
    if (node) card->_buildNode(node, alignment);
    else card->_buildPlayer(key == "user_avatar" ? Player::getInstance()->getDisplayFirstName() : kUnknown);
    // Last, because setOpacity also has to reach the picture, which the builders have only just
    // set.
    card->setOpacity(0);
    return card;
}

DialogHighlight::DialogHighlight(bool isLarge) : _isLarge(isLarge) {
    const Sizes sizes = getSizes();
    _plate = CCSize(isLarge ? sizes.largePlate : sizes.normalPlate, sizes.plateHeight);
    // The height is the normal width in both sizes: 383 by 383, or 531 by 383 when large.
    _window = CCSize(isLarge ? sizes.large : sizes.normal, sizes.normal);
    setContentSize(_plate);
    setCascadeOpacityEnabled(true);
    _buildGround();
}

// --- building; everything is placed from the middle of the card

void DialogHighlight::_buildGround() {
    addPanel(this, "dialog_hl", _plate, CCPointZero, {56, 56, 256, 256});
    utils::scaleToSize(addSprite(this, "dialog_hl_bg", kWindowPlace), _window.width, _window.height);
}

void DialogHighlight::_buildPlayer(const std::string& title) {
    if (CCNode* avatar = Player::getInstance()->createAvatar(true, false, {50, 0})) {
        // A plain node has no opacity of its own to set, so the avatar goes into one that can pass
        // it on.
        CCNodeRGBA* picture = CCNodeRGBA::create();
        avatar->setScale(utils::getNodeFillScale(avatar, _window));
        avatar->setAnchorPoint({0.5f, 0.5f});
        avatar->setPosition(0, 0);
        picture->addChild(avatar);
        _addPicture(picture);
    }
    _buildTitle(title);
}

void DialogHighlight::_buildNode(Node* node, const std::string& alignment) {
    const auto* quote = dynamic_cast<QuoteNode*>(node);
    // A quote from another case shows the preview and the name of that case instead of its own.
    if (quote && !quote->getSourceCaseId().empty()) return _buildCase(quote->getSourceCaseId(), alignment);
    if (node->getKind() == NodeKind::Suspect) _buildSuspect(node->getViewResource());
    else _buildPicture(findPicture(node->getViewResource()), alignment);
    _buildTitle(TextManager::getText(node->getName()));
}

void DialogHighlight::_buildCase(const std::string& caseId, const std::string& alignment) {
    const std::string preview = findPicture("common:case_preview_" + caseId);
    _buildPicture(preview.empty() ? kDefaultPreview : preview, alignment);
    // When the case can't be found, the card keeps its picture and has no title.
    if (const Case* source = CurrentCity::getInstance()->getCase(std::atoi(caseId.c_str()))) _buildTitle(source->getName());
}

void DialogHighlight::_buildPicture(const std::string& path, const std::string& alignment) {
    CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path);
    if (!picture) return;
    // Three ways to meet a window of another shape: distorted to cover it, whole with the ground
    // showing beside it, or filling it with the rest cut off.
    if (alignment == "stretched") {
        utils::scaleToSize(picture, _window.width, _window.height);
    } else if (alignment == "letterbox") {
        picture->setScale(utils::getNodeFitScale(picture, _window));
    } else {
        const CCPoint anchor = getAnchor(alignment);
        picture->setScale(utils::getNodeFillScale(picture, _window));
        picture->setAnchorPoint(anchor);
        // The window's middle is the origin here. For "aligntopright" in a window of 383 the
        // anchor (1, 1) goes to (191.5, 191.5), so the upper right corners meet and the excess is
        // cut off at the left or the bottom.
        picture->setPosition((anchor.x - 0.5f) * _window.width, (anchor.y - 0.5f) * _window.height);
    }
    _addPicture(picture);
}

// Head and shoulders fill the picture.
void DialogHighlight::_buildSuspect(const std::string& film) {
    CCSprite* still = NpcGAF::create(utils::resolveResourcePath(film, ".gaf"), "normal", "")->playExpression();
    if (!still) return;
    still->setAnchorPoint({0.5f, 0.5f});
    still->setPosition(0, 0);
    // Four percent more than the window needs, so the film reaches a little past its borders.
    still->setScale(utils::getNodeFillScale(still, _window * 1.04f));
    _addPicture(still);
}

// Expects a picture placed around the origin, as the stencil reaches half the window's size to
// each side of it. kWindowPlace is added once, on the clipping node.
void DialogHighlight::_addPicture(CCNodeRGBA* picture) {
    QBDrawNode* window = QBDrawNode::create();
    window->drawRect({-_window.width / 2, -_window.height / 2, _window.width, _window.height}, {1, 1, 1, 1});
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->setPosition(kWindowPlace);
    clip->addChild(picture);
    addChild(clip);
    picture->setCascadeOpacityEnabled(true);
    _picture = picture;
}

void DialogHighlight::_buildTitle(const std::string& title) {
    const float room = _window.width + (isLanguage("ja_JP") && !_isLarge ? 20 : 0);
    const TextStyle style(64, utils::hasOwnInterface() ? ccColor3B{30, 0, 0} : ccColor3B{61, 92, 132});
    // Measured up from the lower edge of the plate: one 569 high puts the title at -204.5, which
    // is 80 above it.
    const CCPoint place(0, -(_plate.height / 2 - (isRussianLanguage() ? 83 : 80)));
    addText(this, title, style, TextStroke::none, place, {room, 80}, 0.65f);
}

// The window of the picture would stop the opacity of the card.
void DialogHighlight::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    // Null while the card is being built, and for good when no picture could be loaded.
    if (_picture) _picture->setOpacity(opacity);
}

// --- movement

void DialogHighlight::enter(const CCPoint& from, const CCPoint& to, float delay) {
    constexpr float kTime = 0.5f, kGain = 0.2f;
    _start = from;
    _target = to;
    // Stays set after the movement has ended by itself. finishEntering then only repeats the final
    // values.
    _isEntering = true;
    setPosition(from);
    const auto chime = [](CCNode*) { SoundManager::getInstance()->playEffectWithParams("dialog/cse_elements", false, 1, 0, kGain); };
    runAction(
        CCSequence::create(CCDelayTime::create(delay), CCCallFunc::create(chime),
                           CCSpawn::create(CCEaseSineOut::create(CCFadeIn::create(kTime)), CCEaseBackOut::create(CCMoveTo::create(kTime, to)))));
}

void DialogHighlight::finishEntering() {
    if (!_isEntering) return;
    _isEntering = false;
    // Also ends a delay that is still running, in which case the chime isn't played.
    stopAllActions();
    setPosition(_target);
    setOpacity(255);
}

void DialogHighlight::leave() {
    constexpr float kTime = 0.5f;
    // A second call would begin the way out anew. Clearing _isEntering below keeps a late
    // finishEntering from bringing the card back.
    if (_isLeaving) return;
    _isLeaving = true;
    _isEntering = false;
    stopAllActions();
    runAction(
        CCSequence::create(CCSpawn::create(CCEaseSineIn::create(CCFadeTo::create(kTime, 0)), CCEaseBackIn::create(CCMoveTo::create(kTime, _start))),
                           CCRemoveSelf::create()));
}

}  // namespace vorlane
