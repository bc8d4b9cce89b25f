/*
 * Slides the notebook in from the lower left, lets its list reveal what is new, and slides it out
 * again. Opening runs from open through _slideIn and _onSlidIn to onListRevealFinished, and
 * touches are blocked from the start of the slide until that last step. Closing runs from close to
 * _onClosed. Once _isClosing is set it stays set, and the late steps of an opening check it and do
 * nothing. The delegate hears of each stage, and may be absent.
 */
#include "Screens/Case/NotePad/NotePad.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Effect/QBDrawNode.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/NotePadBox.h"
#include "Screens/Case/NotePad/NotePadChapterBox.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Sound/SoundManager.h"
#include "TopBar/UITopBar.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/TouchGate.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kBookSize(1746, 1060);
constexpr float kListLeft = -150, kListBottom = -512;
// Lower numbers are asked first, so the close button gets a touch before the book, which swallows
// whatever reaches it.
constexpr int kTouchPriority = -3, kButtonPriority = -9;
constexpr float kSlideTime = 0.35f, kRevealDelay = 0.5f;
constexpr GLubyte kDimmed = 150;
const CCPoint kOpenPlace(0, 26);         // between the star counter and the bar of the case screen
constexpr float kBottomBarHeight = 150;  // of the case screen

struct PageColors {
    ccColor4B left, right;
};
const PageColors kPlainPages{{12, 19, 46, 255}, {255, 244, 220, 255}}, kElitePages{{48, 34, 0, 255}, {255, 232, 172, 255}},
    kCity4Pages{{30, 0, 0, 255}, {242, 216, 176, 255}};

// Maps 0 to 255 onto 0 to 1: 51 becomes 0.2 and 255 becomes 1.
ccColor4F toFloat(const ccColor4B& color) { return {color.r / 255.f, color.g / 255.f, color.b / 255.f, color.a / 255.f}; }
bool isInTutorial() { return Player::getInstance()->isInTutorial(); }
}  // namespace

NotePad* NotePad::create() {
    // The boxes and the list describe the current case, so without one there is no notebook and
    // the caller gets null.
    if (!CurrentCity::getInstance()->getCurrentCase()) return nullptr;
    auto* notePad = autoreleased(new NotePad);
    return notePad;
}

// The sheet is chosen among the initialisers, so it is there before the body makes its first
// sprite.
NotePad::NotePad()
    : _sheet(CurrentCity::getInstance()->isCurrentCaseElite() ? "data/app/ui/notepad/notepad_elite.plist" : "data/app/ui/notepad/notepad.plist"),
      _isElite(CurrentCity::getInstance()->isCurrentCaseElite()) {
    const CCSize window = getWindowSize();
    addChild(_dimmer = CCLayerColor::create({0, 0, 0, 0}));
    // The notebook's origin is the middle of the window, while the layer is laid out from its
    // lower left corner. In a window of 1920 by 1080 it moves to (-960, -540).
    _dimmer->setPosition(-window.width / 2, -window.height / 2);
    addChild(_book = CCNode::create());
    _book->setPosition(_getPlaceOutside());
    _buildPages();
    _buildCover();
    _buildBoxes();
    _buildCloseButton();
}

// --- building, from back to front

void NotePad::_buildPages() {
    notePadArt::addPanel(_book, "notepad_shadow", utils::hasOwnInterface() ? CCRect(91, 90, 1, 1) : CCRect(112, 112, 32, 32), CCSize(1816, 1128),
                         CCPointZero);
    // An elite case takes precedence over a city with its own interface.
    const PageColors& colors = _isElite ? kElitePages : utils::hasOwnInterface() ? kCity4Pages : kPlainPages;
    QBDrawNode *left = QBDrawNode::create(), *right = QBDrawNode::create();
    // The pages meet at x = -150: the left one runs from -760 to -150, the right one from there to
    // 760. The list starts at the same edge.
    left->drawRect(CCRect(-760, -514, 610, 1028), toFloat(colors.left));
    right->drawRect(CCRect(-150, -514, 910, 1028), toFloat(colors.right));
    _book->addChild(left);
    _book->addChild(right);
    utils::scaleToSize(addSprite(_book, "notepad_lines", CCPoint(305, 0)), 910, 1028);
    _list = NotePadNodeList::create(this);
    _list->setPosition(kListLeft, kListBottom);
    _book->addChild(_list);
}

void NotePad::_buildCover() {
    addSprite(_book, "notepad_reflect_dark", CCPoint(-760, 514))->setAnchorPoint({0, 1});
    addSprite(_book, "notepad_reflect_bright", CCPoint(760, -514))->setAnchorPoint({1, 0});
    notePadArt::addPanel(_book, "notepad_background", CCRect(144, 64, 224, 224), kBookSize, CCPointZero, utils::hasOwnInterface() ? 4 / 3.f : 1);
    CCSprite* spine = addSprite(_book, "notepad_background_detail", CCPoint(-811, 0));
    if (utils::hasOwnInterface() && !_isElite) spine->setScale(1.4f);
}

void NotePad::_buildBoxes() {
    NotePadChapterBox* chapter = NotePadChapterBox::create();
    // The chapter box is placed by its middle, so half its size is added to its lower left corner:
    // (-747 + 292, -48 + 270) is (-455, 222).
    chapter->setPosition(-747 + 584 / 2, -48 + 540 / 2);
    _book->addChild(chapter);
    NotePadBox* const boxes[] = {NotePadBox::createForVictim(), NotePadBox::createForWeapon(), NotePadBox::createForKiller()};
    const CCPoint places[] = {{-747, -504}, {-434, -278}, {-434, -504}};
    for (int i = 0; i < 3; ++i) {
        _boxes[i] = boxes[i];
        _boxes[i]->setPosition(places[i]);
        // In the tutorial this block is final, because setInteractionBlocked then leaves the boxes
        // and the close button alone.
        _boxes[i]->setInteractionBlocked(isInTutorial());
        _book->addChild(_boxes[i]);
    }
    notePadArt::addPanel(_book, "notepad_innershadow", utils::hasOwnInterface() ? CCRect(28, 28, 4, 4) : CCRect(112, 112, 32, 32), CCSize(1520, 1028),
                         CCPointZero);
}

void NotePad::_buildCloseButton() {
    _closeButton = ControlButton::create("notepad_btn_close", "notepad_btn_close_clicked", this, &NotePad::_onCloseClicked);
    if (!_closeButton) return;
    _closeButton->setScale(notePadArt::getScale());
    // Taken after scaling, so the button sits flush in the upper right corner of the book: one 100
    // wide has its middle at 873 - 50 = 823 before the small shift below.
    const CCSize size = _closeButton->boundingBox().size;
    const CCPoint corner(kBookSize.width / 2 - size.width / 2, kBookSize.height / 2 - size.height / 2);
    _closeButton->setPosition(corner + (_isElite ? CCPoint(-5, -5) : CCPoint(2, 0)));
    _closeButton->setTouchPriority(kButtonPriority);
    _closeButton->setInteractionBlocked(isInTutorial());
    _book->addChild(_closeButton);
}

// --- opening and closing

CCPoint NotePad::_getPlaceOutside() const {
    const CCSize window = getWindowSize();
    // Puts the book's upper right corner on the window's lower left one. With a window 2048 wide
    // the middle is at -873 - 1024 = -1897, and the right edge at -1024, just out of sight.
    return {-kBookSize.width / 2 - window.width / 2, -kBookSize.height / 2 - window.height / 2};
}

void NotePad::_slideTo(const CCPoint& place, CCSelector end) {
    // Drops a slide that is still under way together with its end call, so a book closed while
    // opening never reaches _onSlidIn.
    _book->stopAllActions();
    _book->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(kSlideTime, place)), CCCallFunc::create(this, end)));
}

void NotePad::open(float delay) {
    _dimmer->runAction(CCFadeTo::create(kSlideTime, kDimmed));
    utils::callAfterDelay(this, &NotePad::_slideIn, delay);
}

void NotePad::_slideIn() {
    // close may have been called during the delay of open.
    if (_isClosing) return;
    if (_delegate) _delegate->notePadWillOpen();
    setInteractionBlocked(true);
    // Set at the start of the slide, not at its end. Until the reveal is over, the block set above
    // keeps a touch from closing the book.
    _isOpen = true;
    SoundManager::getInstance()->playEffect("common/ui_popup");
    _slideTo(kOpenPlace, &NotePad::_onSlidIn);
}

void NotePad::_onSlidIn() {
    // Both branches end in onListRevealFinished: at once when nothing is new, otherwise after a
    // pause and by way of the list's own report.
    if (_list->hasPendingAnimations()) utils::callAfterDelay(_list, &NotePadNodeList::refresh, kRevealDelay);
    else onListRevealFinished();
}

void NotePad::close() {
    if (_isClosing) return;
    _isClosing = true;
    if (!isInTutorial()) TutorialManager::getInstance()->hideArrow();
    setInteractionBlocked(true);
    if (_delegate) _delegate->notePadWillClose();
    _dimmer->stopAllActions();
    _dimmer->runAction(CCFadeTo::create(kSlideTime, 0));
    _slideTo(_getPlaceOutside(), &NotePad::_onClosed);
}

void NotePad::pressCloseButton() {
    if (_closeButton && _closeButton->isEnabled()) _closeButton->tap();
}

void NotePad::_onClosed() {
    _isOpen = false;
    // The delegate may remove the notebook here, so nothing that uses its members may follow.
    if (_delegate) _delegate->notePadDidClose();
}

// --- told by the list

void NotePad::onListBusy(bool busy) {
    // _list is null while NotePadNodeList::create is still running in _buildPages, and
    // setInteractionBlocked needs it. During closing, a late report must not lift the block.
    if (!_list || _isClosing) return;
    setInteractionBlocked(busy);
    auto* screen = dynamic_cast<CaseScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    if (screen && !isInTutorial()) screen->setInteractionBlocked(busy);
}

void NotePad::onListRevealFinished() {
    if (_isClosing) return;
    setInteractionBlocked(false);
    if (_delegate) _delegate->notePadReady();
    // Advertisements come last, after the player's own news has appeared and the delegate knows
    // that the notebook is ready.
    _list->addAdvertisements();
}

// --- entries

void NotePad::setInteractionBlocked(bool blocked) {
    _isBlocked = blocked;
    // The list is told in the tutorial too, unlike the boxes and the close button.
    _list->setBlocked(blocked);
    if (isInTutorial()) return;
    for (NotePadBox* box : _boxes) box->setInteractionBlocked(blocked);
    if (_closeButton) _closeButton->setInteractionBlocked(blocked);
}

void NotePad::showEntryButton(bool show, int nodeId) {
    if (NotePadNodeListNode* entry = getEntryByNodeId(nodeId)) entry->showButton(show);
}

void NotePad::focusEntry(int nodeId, int angle) {
    if (NotePadNodeListNode* entry = getEntryByNodeId(nodeId)) entry->focus(angle);
}

// --- touches: one beside the book closes it

// Before the list, which has the same priority and is then asked first.
void NotePad::onEnter() {
    CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, kTouchPriority, true);
    CCNode::onEnter();
}

void NotePad::onExit() {
    CCDirector::sharedDirector()->getTouchDispatcher()->removeDelegate(this);
    CCNode::onExit();
}

bool NotePad::_isOnBars(const CCPoint& world) const {
    // World points count from the bottom of the window, so the top bar begins at the window's
    // height less its own.
    const float top = getWindowSize().height - UITopBar::kHeight;
    return world.y > top || world.y < kBottomBarHeight;
}

bool NotePad::ccTouchBegan(CCTouch* touch, CCEvent*) {
    const CCPoint place = _book->convertTouchToNodeSpace(touch);
    // The area is 30 larger than the book on every side (903 against 873, 560 against 530), so a
    // touch that just misses the edge does not close it.
    const bool isBeside = !CCRect(-903, -560, 1806, 1120).containsPoint(place);
    const bool isMeant = _isOpen && !_isBlocked && TouchGate::mayReach(this, touch) && !isInTutorial();
    if (isMeant && isBeside && !_isOnBars(touch->getLocation())) close();
    // Claims every touch, whether it closes the book or not. As the delegate is registered to
    // swallow, delegates asked later do not get it.
    return true;
}

}  // namespace vorlane
