/*
 * Builds a framed panel and runs its life as a chain of states. open gets a place on the screen
 * from PopupManager::show and starts the way in; the callback at the end of each movement sets the
 * next resting state. close makes the panel deaf, moves it out and finally hands it to
 * PopupManager::remove. The layout depends on _width, _height and _headHeight, so setSize and
 * setRibbonY both lay out the frame and the close button again. letsIn decides from the same state
 * whether a touch may pass.
 */
#include "Popup/Popup.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Popup/PopupManager.h"
#include "Popup/PopupTitle.h"
#include "Sound/SoundManager.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kSmallest = 315;
constexpr float kTopBarHeight = 104;
// Lower numbers are asked first in cocos2d, so these controls come before the manager's layer at
// -10.
constexpr int kTouchPriority = -128;
constexpr float kFirstLook = 0.2f;  // seconds
constexpr int kMovement = 7001;     // the tag of its way in or out
const std::string kFolder = "data/app/ui/popup/";
const std::string kOpenSound = "common/ui_popup";

// Indexed by Style, so the rows have to keep the order of that enum.
constexpr struct {
    const char *background, *overlay, *border, *closeButton;
} kArt[] = {
    {"popup_bg_grey", "popup_overlay_grey", "popup_border_gold", "popup_btn_close_grey"},
    {"popup_bg_darkblue", "popup_overlay_blue", "popup_border", "popup_btn_close_blue"},
    {"popup_bg_avatarshop", "popup_overlay_avatarshop", "popup_border", "popup_btn_close_blue"},
};

// Any other style gets the blue row, which keeps the index inside the table.
const auto& artOf(int style) { return kArt[style == Popup::kReward || style == Popup::kAvatarShop ? style : Popup::kBlue]; }

}  // namespace

Popup::Popup(int style, int width, int height, int features)
    : _style(style), _closableByTapOutside(features & kTapOutside), _cityThemed(isCityThemed(features & kCityThemed)) {
    // The path is kept because the destructor has to unload the very sheet that was loaded here.
    _sheet = getArtPath(getCityPrefix(), "basic_popup", ".plist");
    utils::loadSpriteSheet(_sheet);
    _buildPanel();
    if (features & kCloseButton) _buildCloseButton();
    // Named with its class because overrides in subclasses can't run yet during construction. It
    // also raises sizes such as 0 to the minimum.
    Popup::setSize(width, height);
}

Popup::~Popup() { utils::unloadSpriteSheet(_sheet); }

// --- art

bool Popup::isCityThemed(bool asked) { return asked && utils::hasOwnInterface(); }

std::string Popup::getCityPrefix() const { return _cityThemed ? "city" + std::to_string(utils::getCityId()) + "_" : ""; }

// With "city3_", "basic_popup" and ".plist" it tries city3_basic_popup.plist in the city's
// resources and falls back to basic_popup.plist in the plain folder if that file doesn't exist.
std::string Popup::getArtPath(const std::string& cityPrefix, const std::string& name, const std::string& ending) {
    const std::string themed = utils::getCityResourcePath(kFolder + cityPrefix + name + ending);
    return cityPrefix.empty() || !FileUtils::fileExists(themed) ? kFolder + name + ending : themed;
}

void Popup::_buildPanel() {
    const auto& art = artOf(_style);
    const auto frame = [this](const std::string& name) { return _cityThemed ? utils::getCityFrameName(name) : name; };
    const std::string texture = getArtPath(getCityPrefix(), art.background, utils::getPvrExtension());
    // The ending was needed to look for the file; here it is cut off again, since the sprite is
    // created from the bare path.
    _background = utils::createRepeatedSprite(texture.substr(0, texture.size() - utils::getPvrExtension().size()), kSmallest, kSmallest);
    // The negative depths keep background and overlay below the border and the close button, which
    // are added at 0.
    if (_background) addChild(_background, -2);
    _overlay = AssetManager::getInstance()->createScale9WithInsets(frame(art.overlay), CCRect(32, 32, 8, 256));
    if (_overlay) addChild(_overlay, -1);
    _content = addGroup(this);
    _border = AssetManager::getInstance()->createScale9(frame(art.border));
    if (_border) addChild(_border);
    _head = addGroup(this);
}

void Popup::_buildCloseButton() {
    std::string frame = artOf(_style).closeButton;
    if (_cityThemed) frame = utils::getCityFrameName(frame);
    _closeButton = ControlButton::create(frame, frame + "_clicked", this, &Popup::onCloseButtonClicked);
    _closeButton->setTouchPriority(kTouchPriority);
    addChild(_closeButton, 0);
    if (!isLargeScreen()) _closeButton->setTouchAreaExtension(CCSize(80, 80), CCSize(100, 100));
}

void Popup::setSize(int width, int height) {
    _width = std::max(width, kSmallest);
    _height = std::max(height, kSmallest);
    _layOutPanel();
    placeCloseButton();
}

void Popup::_layOutPanel() {
    constexpr float kFrame = 33, kHiddenEdge = 12;  // the frame's round corners are to cover the square ones
    // The head is taken off the top only: with a height of 600 and a head of 100 the frame is 500
    // high and its centre moves to -50. It then reaches from -300, the old lower edge, up to 200.
    const CCSize size(static_cast<float>(_width), static_cast<float>(_height) - _headHeight);
    const CCSize inside(size.width - kHiddenEdge, size.height - kHiddenEdge);
    if (_background) _background->setTextureRect(CCRect(CCPointZero, inside));
    if (_overlay) _overlay->setPreferredSize(inside);
    if (_border) _border->setPreferredSize(CCSize(size.width + kFrame, size.height + kFrame));
    for (CCNode* part : {static_cast<CCNode*>(_background), static_cast<CCNode*>(_overlay), static_cast<CCNode*>(_border)}) {
        if (part) part->setPositionY(-_headHeight / 2);
    }
}

void Popup::setRibbonY(float y) {
    // Puts the frame's nominal upper edge 20 below y. At a height of 600 and y = 220 the head is
    // 300 - 220 + 20 = 100, and the edge lies at 200. A later setSize keeps this head height, so
    // the ribbon has to be set again when the height changes.
    _headHeight = static_cast<float>(_height) / 2 - y + 20;
    _layOutPanel();
    placeCloseButton();
}

void Popup::addRibbon(const std::string& text) {
    constexpr float kBelowTop = 80;
    addRibbon(text, {0, static_cast<float>(_height) / 2 - kBelowTop}, static_cast<float>(_width));
}

void Popup::addRibbon(const std::string& text, const CCPoint& place, float textWidth) {
    constexpr float kTextHeight = 110, kMaxScale = 1.5f;
    PopupTitle* title = PopupTitle::create(text);
    title->fit({textWidth, kTextHeight}, kMaxScale);
    // Comes after the fitting, so that the limit applies to the ribbon's final scale.
    keepFromCorners(title);
    title->setPosition(place);
    _head->addChild(title);
    setRibbonY(place.y);
}

void Popup::keepFromCorners(PopupTitle* ribbon) const {
    constexpr float kCloseButton = 35;  // what it covers of the frame; as much is left free on the other side
    // A panel 900 wide with a close button leaves 830 for the ribbon.
    ribbon->keepWithin(static_cast<float>(_width) - (_closeButton ? 2 * kCloseButton : 0));
}

void Popup::placeCloseButton() {
    if (!_closeButton) return;
    const CCSize button = _closeButton->getContentSize();
    const CCPoint corner(static_cast<float>(_width / 2), static_cast<float>(_height / 2) - _headHeight);
    // Beside a ribbon it lies over the corner of the frame, like the ribbon over its edge.
    const CCPoint inside = _headHeight > 0 ? CCPoint(30, 10) : CCPoint(button.width / 2 + 10, button.height / 2 + 10);
    _closeButton->setPosition(std::floor(corner.x - inside.x), std::floor(corner.y - inside.y));
}

void Popup::addPictureEdges(CCNode* parent, const CCRect& picture) const {
    constexpr ccColor4F kDark{0.04f, 0.11f, 0.18f, 0.7f}, kLight{0.6f, 0.69f, 0.78f, 0.3f};
    // Both strips lie outside the picture: the dark one starts at its upper edge, the light one
    // ends at its lower edge.
    const float height = getContentMargin(_style).height;
    QBDrawNode* edges = QBDrawNode::create();
    edges->drawRect(CCRect(picture.getMinX(), picture.getMaxY(), picture.size.width, height), kDark);
    edges->drawRect(CCRect(picture.getMinX(), picture.getMinY() - height, picture.size.width, height), kLight);
    parent->addChild(edges);
}

CCSize Popup::getContentMargin(int style) { return CCSize(style == kReward ? 10 : style == kAvatarShop ? 15 : 12, 10); }

// --- buttons

void Popup::addControl(CCControl* control, int z) {
    if (!control) return;
    control->setTouchPriority(kTouchPriority);
    addChild(control, z);
}

bool Popup::letsIn(CCTouch*) const {
    // A popup that didn't go through PopupManager::show, such as an unmanaged one, has no place on
    // top to be checked. For it only deafness and closing count.
    const bool isReached = !_shown || (_isSeen && PopupManager::getInstance()->getTopPopup() == this);
    return isReached && !_isDeaf && _state != kClosing;
}

// _shown is asked for separately because letsIn also passes popups that aren't shown.
bool Popup::canBeClosed() const { return _closeButton && _closeButton->isEnabled() && letsIn(nullptr) && _shown && _state == kOpen; }

ControlButton* Popup::findWayOut() {
    // While there is a close button, Escape gets that one or nothing; it doesn't fall back to
    // another button.
    if (_closeButton) return canBeClosed() ? _closeButton : nullptr;
    return ControlButton::findOnly(_wayOut ? _wayOut : getButtonRow());  // null while it is hidden
}

void Popup::onCloseButtonClicked(CCObject* sender, unsigned event) { close(); }

// --- life

void Popup::enqueue(Order order) { PopupManager::getInstance()->enqueue(this, order); }

void Popup::open() {
    crashLog("[Popup] open " + getName());
    _sounds.load(getResourceNames());
    if (isManaged() && !PopupManager::getInstance()->show(this)) return;
    // Has to follow show, which makes all popups in the stack deaf, including this one if it was
    // waiting there.
    enableButtons();
    playOpenAnimation();
    SoundManager::getInstance()->playEffect(kOpenSound);
}

void Popup::close() {
    disableButtons();
    playCloseAnimation();
}

void Popup::_tell(void (PopupDelegate::*event)(Popup*)) {
    if (_delegate) (_delegate.get()->*event)(this);
}

void Popup::setAnimationModes(int appear, int disappear) {
    _appearMode = appear;
    _disappearMode = disappear;
}

CCPoint Popup::_getCorner(int side) const {
    const CCSize window = getWindowSize();
    // The upper corners lie below the top bar: in a window 1000 high they are at 896.
    return {side == kTopRight || side == kBottomRight ? window.width : 0, side == kTopLeft || side == kTopRight ? window.height - kTopBarHeight : 0};
}

// One movement at a time: closing ends the opening one, and with it the call at its end.
void Popup::_move(CCActionInterval* movement, float delay, CCSelector end) {
    stopActionByTag(kMovement);
    // The delay stands between the movement and its callback. A close delay therefore keeps the
    // popup in kClosing, and the next one waiting, after it has moved out.
    CCAction* action = CCSequence::create(movement, CCDelayTime::create(delay), CCCallFunc::create(this, end));
    action->setTag(kMovement);
    runAction(action);
}

void Popup::playOpenAnimation() {
    // A second call would throw the panel back to its start and tell the delegate twice.
    if (_state == kOpening) return;
    _state = kOpening;
    _isSeen = false;
    _tell(&PopupDelegate::popupWillOpen);
    const CCSize window = getWindowSize();
    const CCPoint rest(window.width / 2, window.height / 2 + static_cast<float>(_verticalOffset));
    if (_appearMode < kTopLeft || _appearMode > kBottomRight) {
        // Starts one window height above its resting place, and the relative move brings it back
        // by the same distance. With a window 1000 high and an offset of 50 it goes from 1550 to
        // 550.
        setPosition(rest + CCPoint(0, window.height));
        _move(CCEaseExponentialOut::create(CCMoveBy::create(0.5f, CCPoint(0, -window.height))), 0, &Popup::onOpenAnimationDone);
        return;
    }
    const CCPoint corner = _getCorner(_appearMode);
    setPosition(corner);
    setScale(0);
    _move(CCSpawn::create(CCEaseSineOut::create(CCScaleTo::create(0.3f, 1)), CCEaseSineOut::create(CCMoveBy::create(0.3f, rest - corner))), 0,
          &Popup::onOpenAnimationDone);
}

void Popup::playCloseAnimation() {
    // Repeated calls of close end here, so the delegate hears of the closing once and the movement
    // isn't restarted.
    if (_state == kClosing) return;
    _state = kClosing;
    CCClickSeries::shared().changeStage();
    _tell(&PopupDelegate::popupWillClose);
    const CCSize window = getWindowSize();
    if (_disappearMode < kTopLeft || _disappearMode > kBottomRight) {
        // The centre goes half a window above the upper edge, which hides a panel up to the
        // window's height.
        _move(CCMoveTo::create(0.2f, CCPoint(window.width / 2, window.height * 1.5f)), _closeDelay, &Popup::onCloseAnimationDone);
        return;
    }
    const CCPoint corner = _getCorner(_disappearMode);
    // Ends 20 outside the window on both axes: the lower left corner gives (-20, -20).
    const CCPoint beyond(corner.x > 0 ? 20.0f : -20.0f, corner.y > 0 ? 20.0f : -20.0f);
    _move(CCSpawn::create(CCEaseSineOut::create(CCScaleTo::create(0.3f, 0)), CCEaseSineOut::create(CCMoveTo::create(0.3f, corner + beyond))),
          _closeDelay, &Popup::onCloseAnimationDone);
}

void Popup::onOpenAnimationDone() {
    _state = kOpen;
    // Until this runs letsIn refuses touches, so a tap meant for what was there before does
    // nothing.
    runAction(CCSequence::create(CCDelayTime::create(kFirstLook), CCCallFunc::create([this](CCNode*) { _isSeen = true; })));
    enableButtons();
    _tell(&PopupDelegate::popupDidOpen);
}

void Popup::onCloseAnimationDone() {
    _state = kClosed;
    // The delegate is told before the removal, which may let the next popup open.
    _tell(&PopupDelegate::popupDidClose);
    // Has to stay last: the manager may give up the last reference, and no member may be used
    // after that.
    PopupManager::getInstance()->remove(this);
}

}  // namespace vorlane
