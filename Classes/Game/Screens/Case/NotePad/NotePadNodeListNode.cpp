/*
 * Builds a notebook entry from its layout and the virtual steps that a subclass fills in, and
 * takes it from fading in to sliding out. A press runs from the button through press() to
 * onPress(), then often through a popup or a star payment, and ends in endAction(), which can free
 * the button again and tells the delegate. The flags for enabled, grey and leaving are kept in the
 * entry itself, so they also hold for a button that is added later.
 */
#include "Screens/Case/NotePad/NotePadNodeListNode.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/Node.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Rewards/NotEnoughStarsPopup.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/starPrice.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

// cocos2d serves lower priorities first, so the buttons are asked before anything at the default
// of 0.
constexpr int kButtonPriority = -9;
const CCSize kButtonSize(300, 100);
constexpr float kMargin = 10, kTextMargin = 20;
constexpr float kFadeTime = 0.5f, kSlideTime = 0.5f, kCompletionTime = 1;
// Entries are 876 wide and stand on their lower left corner, so at this x the right edge lies at
// -15, just past the left edge of the parent.
constexpr float kOutside = -891;

}  // namespace

// The values are the entry's size, the edge of the square picture, its centre and the greatest
// title width.
const NotePadNodeListNode::Layout NotePadNodeListNode::kLarge{{876, kLargeHeight}, 178, {101, 101}, 645};
const NotePadNodeListNode::Layout NotePadNodeListNode::kSmall{{876, 120}, 105, {60, 60}, 405};

// The layout is copied into the entry, so a subclass may pass a temporary one.
NotePadNodeListNode::NotePadNodeListNode(Node* node, const Layout& layout) : _node(node), _layout(layout) { setContentSize(layout.size); }

NotePadNodeListNode::~NotePadNodeListNode() = default;

CaseScreen* NotePadNodeListNode::getCaseScreen() { return dynamic_cast<CaseScreen*>(VorlaneGame::getInstance()->getCurrentScreen()); }

// --- building

void NotePadNodeListNode::build() {
    // These steps are virtual, so they have to run after construction; within the constructor the
    // subclass's versions would not be called. Their order is also the drawing order.
    createBackground();
    createPicture();
    createTitle();
    // An offer has no task and so gets its button, while a task that is done gets none. The null
    // check must come first.
    if (!_node || _node->getState() != NodeState::Done) addButton(createButton());
    createIcon();
    createCost();
}

// A picture size of 0 ends this before the holder is made, and without a holder createPicture()
// adds nothing. Otherwise the holder goes between the picture's ground and its frame, which then
// covers the edges of the picture.
void NotePadNodeListNode::createBackground() {
    const CCSize& size = _layout.size;
    notePadArt::addPanel(this, "notepad_slot_bg", CCRect(20, 20, 4, 4), size, CCPoint(size.width / 2, size.height / 2));
    if (_layout.pictureSize == 0) return;
    const CCSize picture(_layout.pictureSize, _layout.pictureSize);
    notePadArt::addPanel(this, "notepad_slot_resource_bg", CCRect(16, 16, 4, 4), picture, _layout.pictureCenter);
    addPictureHolder();
    const CCSize frame(picture.width + 22, picture.height + 20);
    notePadArt::addPanel(this, "notepad_slot_resource_mask", CCRect(70, 70, 4, 4), frame, _layout.pictureCenter, notePadArt::getScale());
}

void NotePadNodeListNode::addPictureHolder() {
    addChild(_pictureHolder = CCNode::create());
    _pictureHolder->setPosition(_layout.pictureCenter);
}

CCNode* NotePadNodeListNode::createPictureSprite() { return _node ? notePadArt::createCasePicture(_node->getViewResource()) : nullptr; }

void NotePadNodeListNode::createPicture() {
    CCNode* picture = _pictureHolder ? createPictureSprite() : nullptr;
    if (!picture) return;
    picture->setScale(utils::getNodeFitScale(picture, CCSize(_layout.pictureSize, _layout.pictureSize)));
    _pictureHolder->addChild(picture);
}

std::string NotePadNodeListNode::getNodeName() const { return _node && !_node->getName().empty() ? TextManager::getText(_node->getName()) : ""; }

ccColor3B NotePadNodeListNode::getTitleColor() const { return ccWHITE; }

// For kLarge this is (101 + 89 + 20, 101 + 89 - 5) = (210, 185). The cost text starts at the same
// x.
CCPoint NotePadNodeListNode::getTitleCorner() const {
    return _layout.pictureCenter + CCPoint(_layout.pictureSize / 2 + kTextMargin, _layout.pictureSize / 2 - 5);
}

void NotePadNodeListNode::createTitle() {
    if (_title) _title->removeFromParent();
    _title = nullptr;
    std::string text = getActionText();
    const std::string name = getNodeName();
    if (!name.empty()) text += "  " + name;
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    Textfield* title = Textfield::createWithStyle(text, TextStyle(32, getTitleColor()));
    if (!title) return;
    title->setScale(1.2f);
    // The start of the name is counted back from the end in characters, not bytes, so it doesn't
    // depend on what precedes the name. "Talk to", two spaces and "Anna" make 13 characters, and
    // 13 - 4 = 9 is where the name begins.
    colorTitle(title, name.empty() ? -1 : utils::utf8Length(text) - utils::utf8Length(name), marked);

    // Measured after scaling and before the text goes into the scroller, as the position below
    // needs the real width.
    const CCSize size = title->boundingBox().size;
    _title = ScrollingTextfieldH::create(title, static_cast<int>(_layout.titleWidth), 20);
    const CCPoint corner = getTitleCorner();
    const bool isShort = _layout.size.height < kLargeHeight;  // has nothing below the title
    const float y = isShort ? _layout.size.height / 2 : corner.y - size.height / 2;
    // Half the visible width is added to the corner, so titles start at the same x whatever their
    // length. In kLarge a title 300 wide gets x 360; one 900 wide counts as 645 and gets 532.5.
    _title->setPosition(corner.x + std::min(size.width, _layout.titleWidth) / 2, y);
    addChild(_title);
}

// A name takes precedence: the marked parts are coloured only when there is none. They come in
// pairs, and the loop's condition passes over an empty list or a single value left at the end.
void NotePadNodeListNode::colorTitle(Textfield* title, int nameStart, const std::vector<int>& marked) const {
    const ccColor3B& highlight = notePadArt::getHighlightColor();
    if (nameStart >= 0) return title->setColor(highlight, nameStart, -1);
    for (std::size_t i = 0; i + 1 < marked.size(); i += 2) title->setColor(highlight, marked[i], marked[i + 1]);
}

void NotePadNodeListNode::createIcon() {
    const std::string frame = getIconFrame();
    if (frame.empty()) return;
    addSprite(this, frame, CCPoint(526, 60))->setScale(notePadArt::getScale());
}

// The old cost goes first, so calling this again after the cost has fallen to 0 just clears it.
void NotePadNodeListNode::createCost() {
    if (_cost) _cost->removeFromParent();
    _cost = nullptr;
    const Cost cost = getCost();
    if (cost.kind == CostKind::None || cost.amount <= 0) return;
    const std::string words = TextManager::toUpperCase(TextManager::getText("ProgressViewCost"));
    Textfield* text = Textfield::createWithStyle(words + " " + std::to_string(cost.amount), TextStyle(32, notePadArt::getCostColor()));
    if (!text) return;
    text->setScale(1.1f);
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(getTitleCorner().x, 35);
    addChild(_cost = CCNode::create());
    _cost->addChild(text);
    const std::string frame = cost.kind == CostKind::Energy ? "IconEnergy.png" : "starcounter_star";
    // The icon follows the right edge of the scaled text, so it moves along as the number gets
    // longer.
    utils::scaleToHeight(addSprite(_cost, frame, CCPoint(text->boundingBox().getMaxX() + 28, 37)), 44, true);
}

// --- the button

ControlButton* NotePadNodeListNode::createButton() {
    return ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText(getButtonTextKey())), kButtonGreenBlackShadow,
                                                 kButtonSize, this, &NotePadNodeListNode::onButtonClicked);
}

ControlButton* NotePadNodeListNode::createStarButton(int stars) {
    ControlButton* button = ControlButton::createColored(kButtonGreenBlackShadow, this, &NotePadNodeListNode::onButtonClicked);
    if (!button) return nullptr;
    button->setPreferredSize(kButtonSize);
    setStarPrice(button, getButtonTextKey(), stars, CCSize(260, 56));
    return button;
}

// The new button takes over the present blocked and grey states, so it doesn't matter whether
// setEnabled() and setGrey() are called before or after. A button of 300 by 100 in an entry 876
// wide has its centre at (716, 60).
void NotePadNodeListNode::addButton(ControlButton* button) {
    if (_button) _button->removeFromParent();
    _button = button;
    if (!button) return;
    const CCSize size = button->getPreferredSize();
    button->setTouchPriority(kButtonPriority);
    button->setPosition(_layout.size.width - size.width / 2 - kMargin, size.height / 2 + kMargin);
    button->setInteractionBlocked(!_isEnabled);
    button->setGrey(_isGrey);
    addChild(button);
}

void NotePadNodeListNode::showButton(bool show) {
    if (!_button) return;
    _button->setVisible(show);
    if (show) _button->runAction(CCFadeIn::create(0.4f));
}

// --- pressing

void NotePadNodeListNode::setEnabled(bool enabled) {
    // Once the entry is leaving, no later call can enable it again. This blocking is separate from
    // the button's own setEnabled(), which press() and endAction() use.
    _isEnabled = enabled && !_isLeaving;
    if (_button) _button->setInteractionBlocked(!_isEnabled);
}

void NotePadNodeListNode::setGrey(bool grey) {
    _isGrey = grey;
    if (_button) _button->setGrey(grey);
}

// The button goes off before onPress(), so a second touch can't start the action twice. Whoever
// overrides onPress() has to see that it comes on again, usually through endAction(true).
void NotePadNodeListNode::press() {
    if (!_isEnabled || !_button) return;
    _button->setEnabled(false);
    onPress();
}

void NotePadNodeListNode::onPress() {
    if (_delegate) _delegate->onEntryPressed(this);
}

void NotePadNodeListNode::endAction(bool enablesButton) {
    if (enablesButton && _button) _button->setEnabled(true);
    if (_delegate) _delegate->onEntryActionEnded(this);
}

void NotePadNodeListNode::openPopup(Popup* popup) {
    // Without a popup nothing would close and end the action, so it ends at once and the button
    // doesn't stay off.
    if (!popup) return endAction(true);
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void NotePadNodeListNode::popupDidClose(Popup*) { endAction(true); }

// With too few stars the action ends when the popup closes. Otherwise the free function of the
// same name takes over; it needs its namespace here because this method hides it.
void NotePadNodeListNode::payStars(int stars) {
    if (Player::getInstance()->getAvailableStars(CurrentCity::getInstance()->getCurrentCaseId()) < stars) {
        return openPopup(NotEnoughStarsPopup::create());
    }
    vorlane::payStars(stars, _button, this);
}

// --- coming and going

void NotePadNodeListNode::appear() {
    utils::setOpacityRecursive(this, 0);
    utils::runActionRecursive(this, CCFadeIn::create(kFadeTime));
    // The delay is as long as the fade, so the delegate hears of it when the entry is fully
    // visible.
    runAction(CCSequence::create(CCDelayTime::create(kFadeTime), CCCallFunc::create([this](CCNode*) {
                                     if (_delegate) _delegate->onEntryAppeared(this);
                                 })));
}

// The check mark is centred at (716, 60), where the button of a task not yet done would be. If the
// film can't be loaded, the sound and the leaving still follow. The delegate hears onEntryLeft()
// after about 1.5 seconds: 1 of waiting and 0.5 of sliding.
void NotePadNodeListNode::playCompletion() {
    if (GAFAsset* film = GAFAsset::create("data/app/anim/TaskIcon.gaf")) {
        GAFAnimatedObject* check = film->createObjectAndRun(false);
        check->setScale(1.2f);
        check->setPosition(_layout.size.width - 160, 60);
        addChild(check);
    }
    SoundManager::getInstance()->playEffect("case/cse_positivefb");
    utils::callAfterDelay(this, &NotePadNodeListNode::slideOut, kCompletionTime);
}

void NotePadNodeListNode::slideOut() {
    // A second call changes nothing, so the slide and its onEntryLeft() happen once per entry. The
    // flag must be set before setEnabled(), which reads it.
    if (std::exchange(_isLeaving, true)) return;
    setEnabled(false);
    CCActionInterval* move = CCMoveTo::create(kSlideTime, CCPoint(kOutside, getPositionY()));
    // The entry doesn't remove itself at the end; that is up to the delegate.
    runAction(CCSequence::create(CCEaseBackIn::create(move), CCCallFunc::create([this](CCNode*) {
                                     if (_delegate) _delegate->onEntryLeft(this);
                                 })));
}

// --- tutorial

void NotePadNodeListNode::focus(int angle) {
    if (!_button) return;
    // The button's position is relative to this entry, so it is the entry that converts it.
    const CCPoint point = convertToWorldSpace(_button->getPosition());
    TutorialManager::getInstance()->showArrow(point.x, point.y, static_cast<float>(angle), 60);
    pulseForever(_button, 1, 1.1f, 0.4f, 0.6f);
}

void NotePadNodeListNode::stopFocus() {
    if (!_button) return;
    // This ends all actions of the button, also a fade begun by showButton(). The scale is then
    // reset, as the pulse may have stopped halfway.
    _button->stopAllActions();
    _button->setScale(1);
}

}  // namespace vorlane
