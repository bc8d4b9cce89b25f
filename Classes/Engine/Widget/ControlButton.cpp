/*
 * Builds buttons from a normal, a highlighted and a disabled background, puts labels and icons on
 * them and turns touches into control events. The factory methods differ in how they get the
 * sprites and then meet in _init(). A touch runs from ccTouchBegan() through ccTouchMoved() to
 * ccTouchEnded(), with pushed and the highlight as its memory. The disabled look comes from grey
 * shaders, which _shade() gives to the content as well, so code that changes the shown state or
 * adds nodes has to shade again.
 */
#include "Widget/ControlButton.h"

#include <algorithm>
#include <utility>

#include "Font/Textfield.h"
#include "Sound/SoundManager.h"
#include "Text/Language.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/TouchGate.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/common/generic_buttons.plist";
// A middle of 4 x 4 that starts 50 in from the left and the top; the corners around it keep their
// shape when the button is stretched.
constexpr CCRect kColoredInsets{50, 50, 4, 4};
constexpr int kZoomTag = 0x4CCB0001;
constexpr float kZoomTime = 0.05f;

struct ButtonColor {
    const char* word;
    ccColor3B titleShadow;
};

// An index outside the table gives the first entry. Index 9 has the same frames as 0 but a black
// title shadow.
const ButtonColor& getButtonColor(int color) {
    static constexpr ButtonColor kColors[] = {
        {"green", {0, 85, 0}}, {"gold", {82, 57, 35}},      {"blue", {0, 71, 119}},   {"white", {80, 80, 80}},    {"red", {66, 0, 0}},
        {"light", {0, 85, 0}}, {"light_white", {0, 85, 0}}, {"orange", {157, 37, 0}}, {"darkblue", {0, 71, 119}}, {"green", {0, 0, 0}},
    };
    return kColors[color >= 0 && color < static_cast<int>(std::size(kColors)) ? color : 0];
}

using BrightSprite = ShaderBrightSatCont<CCScale9Sprite>;

template <class Sprite>
Sprite* createShaded(const std::string& frame, const CCRect& capInsets = CCRectZero) {
    auto* sprite = autoreleased(new Sprite);
    return sprite->initWithSpriteFrameName(frame, capInsets) ? sprite : nullptr;
}

CCScale9Sprite* createGrey(const std::string& frame) {
    auto* sprite = createShaded<ShaderGrey<CCScale9Sprite>>(frame);
    if (sprite) sprite->setShaderProgram(getShaderGrey());
    return sprite;
}

// A width of 0 asks for a picture without fixed borders: the insets then cover the whole of it, so
// all of it stretches.
void setInsets(std::initializer_list<CCScale9Sprite*> sprites, const CCRect& capInsets) {
    const bool isOnePiece = capInsets.size.width == 0;
    for (CCScale9Sprite* sprite : sprites) {
        if (sprite) sprite->setCapInsets(isOnePiece ? CCRect(CCPointZero, sprite->getOriginalSize()) : capInsets);
    }
}

// A node can be visible itself under a hidden parent, so the whole chain is asked.
bool isShown(const CCNode* node) {
    for (; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

void collectPressable(CCNode* node, std::vector<ControlButton*>& buttons) {
    auto* button = dynamic_cast<ControlButton*>(node);
    if (button && button->isEnabled() && isShown(button) && TouchGate::mayReach(button, nullptr)) buttons.push_back(button);
    for (CCNode* child : node->getChildren()->as<CCNode>()) collectPressable(child, buttons);
}

// Centres the extension: 100 x 100 gives {-50, -50, 100, 100}, which _isTouched() adds to the
// button's box. A box of 200 x 80 becomes 300 x 180, 50 wider on each side.
CCRect getExtension(const CCSize& size) { return {-size.width / 2, -size.height / 2, size.width, size.height}; }

}  // namespace

// --- making

ControlButton* ControlButton::create(const std::string& normalFrame, const std::string& highlightedFrame, CCObject* target,
                                     CCControlSelector selector, const CCRect& capInsets) {
    CCScale9Sprite* normal = AssetManager::getInstance()->createScale9(normalFrame);
    CCScale9Sprite* highlighted = AssetManager::getInstance()->createScale9(highlightedFrame);
    CCScale9Sprite* disabled = createGrey(normalFrame);
    setInsets({normal, highlighted, disabled}, capInsets);
    auto* button = autoreleased(new ControlButton);
    return button->_init(normal, highlighted, disabled, target, selector) ? button : nullptr;
}

ControlButton* ControlButton::createWithFrame(const std::string& frame, CCObject* target, CCControlSelector selector, const CCRect& capInsets) {
    auto* button = autoreleased(new ControlButton);
    return button->initWithFrame(frame, target, selector, capInsets) ? button : nullptr;
}

ControlButton* ControlButton::createColored(int color, CCObject* target, CCControlSelector selector) {
    auto* button = autoreleased(new ControlButton);
    return button->_initColored(color, target, selector) ? button : nullptr;
}

ControlButton* ControlButton::createColoredWithTitle(const std::string& title, int color, const CCSize& size, CCObject* target,
                                                     CCControlSelector selector, bool fitContent) {
    ControlButton* button = createColored(color, target, selector);
    if (!button) return nullptr;
    // Title and size come before fitContent(), which measures one against the other.
    button->setTitle(title);
    button->setPreferredSize(size);
    if (fitContent) button->fitContent();
    return button;
}

bool ControlButton::initWithFrame(const std::string& frame, CCObject* target, CCControlSelector selector, const CCRect& capInsets) {
    CCScale9Sprite* normal = AssetManager::getInstance()->createScale9(frame);
    CCScale9Sprite* highlighted = createShaded<BrightSprite>(frame);
    CCScale9Sprite* disabled = createGrey(frame);
    // The bright sprite doesn't pass through AssetManager, so it takes over the tint of the normal
    // one; otherwise the colour would jump on a press.
    if (normal && highlighted) highlighted->setColor(normal->getColor());
    setInsets({normal, highlighted, disabled}, capInsets);
    return _init(normal, highlighted, disabled, target, selector);
}

bool ControlButton::_initColored(int color, CCObject* target, CCControlSelector selector) {
    // The frames below come from this sheet, so it is loaded first. The flag is set before _init()
    // can fail, so that the destructor gives the sheet back in that case too.
    utils::loadSpriteSheet(kSheet);
    _hasLoadedSheet = true;
    _color = color;
    const std::string frame = std::string("btn_") + getButtonColor(color).word;
    CCScale9Sprite* normal = AssetManager::getInstance()->createScale9WithInsets(frame + "_on", kColoredInsets);
    CCScale9Sprite* highlighted = AssetManager::getInstance()->createScale9WithInsets(frame + "_off", kColoredInsets);
    return _init(normal, highlighted, createGrey(frame + "_on"), target, selector);
}

bool ControlButton::_init(CCScale9Sprite* normal, CCScale9Sprite* highlighted, CCScale9Sprite* disabled, CCObject* target,
                          CCControlSelector selector) {
    if (!initWithBackgroundSprite(normal)) return false;
    setBackgroundSpriteForState(highlighted, CCControlStateHighlighted);
    setBackgroundSpriteForState(disabled, CCControlStateDisabled);
    if (selector) addTargetWithActionForControlEvents(target, selector, CCControlEventTouchUpInside);
    // A press has to start on the button, but the finger may then stray 50 beyond each edge
    // without losing it.
    setTouchAreaExtension(CCSizeZero, CCSize(100, 100));
    return true;
}

ControlButton::~ControlButton() {
    _dropClickSound();
    if (_hasLoadedSheet) utils::unloadSpriteSheet(kSheet);
}

// --- content

ControlButton::GreyNode* ControlButton::_addGreyNode() {
    auto* node = autoreleased(new GreyNode);
    node->setCascadeOpacityEnabled(true);
    node->setOpacity(getOpacity());
    addChild(node);
    return node;
}

// Puts the nodes into one container, made when first needed, so that they can be centred, scaled,
// hidden and greyed together. Each may be null. A further call adds to what is there;
// clearContent() takes it away.
void ControlButton::setContent(Textfield* label, CCNode* second, CCNode* extra) {
    if (!label && !second && !extra) return;
    if (!_content) _content = _addGreyNode();
    if (label) {
        if (!isCJKLanguage()) label->setStroke({4, getButtonColor(_color).titleShadow, {}, 255});
        _addToContent(label, CCSize(16, 16));
    }
    if (auto* text = dynamic_cast<Textfield*>(second); text && isCJKLanguage()) text->disableStroke();
    _addToContent(second);
    _addToContent(extra);
    _content->setAnchorPoint(CCPoint(0.5f, 0.5f));
    _centerContent();
    // The shader is set node by node and not inherited, so new nodes on a grey button would
    // otherwise show in colour.
    if (getShownState() == CCControlStateDisabled) _shade(_content, true);
}

// Keeps the largest width and the largest height, not a sum: nodes of 100 x 20 and 60 x 40 count
// as 100 x 40.
void ControlButton::_addToContent(CCNode* node, const CCSize& margin) {
    if (!node) return;
    _content->addChild(node);
    const CCSize size = node->boundingBox().size;
    _contentSize.width = std::max(_contentSize.width, size.width + margin.width);
    _contentSize.height = std::max(_contentSize.height, size.height + margin.height);
}

void ControlButton::setTitle(const std::string& text, int fontId, float fontSize) {
    setContent(Textfield::createWithStyle(text, TextStyle(fontSize, ccWHITE, fontId)));
}

void ControlButton::clearContent() {
    if (_content) _content->removeAllChildrenWithCleanup(true);
}

void ControlButton::hideContent() {
    if (_content) _content->setVisible(false);
}

void ControlButton::showContent() {
    if (_content) _content->setVisible(true);
}

// Uses the sizes of this moment. setPreferredSize() just centres the content again, so a button
// that is resized later needs another call.
void ControlButton::fitContent() {
    if (!_content) return;
    const CCSize button = getPreferredSize();
    const CCSize room(button.width * _contentFitRatio.width, button.height * _contentFitRatio.height);
    _content->setScale(utils::getFitScale(room, _contentSize.width, _contentSize.height));
}

void ControlButton::_centerContent() {
    if (_content) _content->setPosition(getContentSize().width / 2, getContentSize().height / 2 - 3);
}

void ControlButton::addFacebookLogo(const CCPoint& offset) {
    CCSprite* logo = AssetManager::getInstance()->createSprite("btn_fb_logo");
    if (!logo) return;
    if (!_icon) _icon = _addGreyNode();
    _icon->addChild(logo);
    const CCSize size = boundingBox().size;
    // Near the top right corner: at a width of 300 a logo of 40 has its middle at 260, which
    // leaves 20 to the edge. A later setPreferredSize() doesn't move it.
    _icon->setPosition(CCPoint(size.width - logo->getContentSize().width / 2 - 20, size.height - 20) + offset);
    if (getShownState() == CCControlStateDisabled) _shade(_icon, true);
}

// --- settings

void ControlButton::setGreyContrast(float contrast) {
    _greyContrast = contrast;
    if (auto* sprite = dynamic_cast<ShaderGrey<CCScale9Sprite>*>(getBackgroundSpriteForState(CCControlStateDisabled))) {
        sprite->setGreyContrast(contrast);
    }
    _shadeContent();
}

void ControlButton::setClickSound(const std::string& id) {
    // The same id again must not unload a sound that is in use. For a new one, the old is dropped
    // while _clickSound still names it.
    if (id == _clickSound) return;
    _dropClickSound();
    _clickSound = id;
    if (!id.empty() && id != kClickSound) SoundManager::getInstance()->preloadEffect(id);
}

// The usual click stays loaded all the time.
void ControlButton::_dropClickSound() {
    if (!_clickSound.empty() && _clickSound != kClickSound) SoundManager::getInstance()->unloadEffect(_clickSound);
}

void ControlButton::setTouchAreaExtension(const CCSize& beganSize, const CCSize& trackingSize) {
    setTouchAreas(getExtension(beganSize), getExtension(trackingSize));
}

void ControlButton::setTouchAreas(const CCRect& began, const CCRect& tracking) {
    _beganArea = began;
    _trackingArea = tracking;
}

void ControlButton::setPressZoom(bool on, float scale) {
    setZoomOnTouchDown(on);
    _pressScale = scale;
}

// Works on buttons from initWithFrame(), whose highlighted sprite has this type. For those from
// create() and createColored() the cast gives null and nothing happens.
void ControlButton::setPressBrightness(float brightness) {
    auto* sprite = dynamic_cast<BrightSprite*>(getBackgroundSpriteForState(CCControlStateHighlighted));
    if (!sprite) return;
    sprite->setBrightness(brightness);
    sprite->setShaderProgram(getShaderBrightSatCont());
}

// An axis of 1 mirrors left and right, another value top and bottom. The sign is turned, so a
// second call undoes the first.
void ControlButton::flipBackground(int axis) {
    for (const int each : {CCControlStateNormal, CCControlStateHighlighted, CCControlStateDisabled}) {
        CCScale9Sprite* sprite = getBackgroundSpriteForState(each);
        if (!sprite) continue;
        if (axis == 1) sprite->setScaleX(-sprite->getScaleX());
        else sprite->setScaleY(-sprite->getScaleY());
    }
}

// --- look

void ControlButton::_shade(GreyNode* node, bool grey) {
    if (!node) return;
    node->setGreyContrast(grey ? _greyContrast : 1);
    CCShaderCache* shaders = CCShaderCache::sharedShaderCache();
    setShaderProgramRecursive(node, grey ? getShaderGrey() : shaders->programForKey(kCCShader_PositionTextureColor));
}

void ControlButton::_shadeContent() {
    const bool isGrey = getShownState() == CCControlStateDisabled;
    _shade(_content, isGrey);
    _shade(_icon, isGrey);
}

// Writes the field past setEnabled(), so touches are refused while state and shading stay as they
// are. Unblocking doesn't bring a disabled button to life, as its state still says so.
void ControlButton::setInteractionBlocked(bool blocked) { enabled = !blocked && state != CCControlStateDisabled; }

void ControlButton::setEnabled(bool on) {
    // Comes before the base class disables the button, so that the highlight and the zoom are
    // taken back first.
    if (!on && isHighlighted()) setHighlighted(false);
    const int before = getShownState();
    CCControlButton::setEnabled(on);
    // True where the look changes: from disabled to on, or from another state to off. Other calls
    // skip the walk through the content.
    if ((before == CCControlStateDisabled) == on) _shadeContent();
}

void ControlButton::setGrey(bool grey) {
    if (std::exchange(_isGrey, grey) == grey) return;
    needsLayout();
    _shadeContent();
}

void ControlButton::setHighlighted(bool on) {
    CCControlButton::setHighlighted(on);
    // A quick release would otherwise leave the zoom in and the zoom out running against each
    // other.
    stopActionByTag(kZoomTag);
    if (!zoomOnTouchDown) return;
    // The way back leads to a scale of exactly 1, so another scale set on the button itself is
    // lost after a press with zoom.
    CCAction* zoom = CCScaleTo::create(kZoomTime, on && isEnabled() && !isSelected() ? _pressScale : 1);
    zoom->setTag(kZoomTag);
    runAction(zoom);
}

void ControlButton::setPreferredSize(const CCSize& size) {
    CCControlButton::setPreferredSize(size);
    _centerContent();
}

void ControlButton::setOpacity(GLubyte opacity) {
    CCControlButton::setOpacity(opacity);
    if (_content) _content->setOpacity(opacity);
    if (_icon) _icon->setOpacity(opacity);
}

// --- touches

void ControlButton::tap() {
    constexpr int64_t kFinger = -2;  // neither the mouse nor one of the system's
    const CCDirector* director = CCDirector::sharedDirector();
    const CCSize size = getContentSize();
    const CCPoint middle = director->convertToUI(convertToWorldSpace({size.width / 2, size.height / 2}));
    // Sends a finger through the dispatcher instead of sending the events directly, so the tap has
    // to pass the same tests in ccTouchBegan() and ccTouchEnded() as a real touch.
    for (const auto phase : {CCTouchDispatcher::Phase::Began, CCTouchDispatcher::Phase::Ended}) {
        director->getTouchDispatcher()->handleFingers(phase, {{kFinger, middle}});
    }
}

// Null both when no button can be pressed and when there are several, so the caller gets one just
// where the choice is clear. The node must not be null.
ControlButton* ControlButton::findOnly(CCNode* node, const ControlButton* except) {
    std::vector<ControlButton*> buttons;
    collectPressable(node, buttons);
    buttons.erase(std::remove(buttons.begin(), buttons.end(), except), buttons.end());
    return buttons.size() == 1 ? buttons.front() : nullptr;
}

bool ControlButton::_isTouched(CCTouch* touch, const CCRect& area) const {
    if (!getParent()) return false;
    CCRect box = boundingBox();
    box.origin = box.origin + area.origin;
    box.size.width += area.size.width;
    box.size.height += area.size.height;
    // boundingBox() is in the parent's space, so the touch is brought there too. _sign is tested
    // with the same point, which fits when it has the same parent.
    const CCPoint point = getParent()->convertTouchToNodeSpace(touch);
    return box.containsPoint(point) || (_sign && _sign->boundingBox().containsPoint(point));
}

bool ControlButton::ccTouchBegan(CCTouch* touch, CCEvent*) {
    // The gate is asked last, so it hears just of touches that would press this button.
    if (!isEnabled() || !isShown(this) || !_isTouched(touch, _beganArea) || !TouchGate::mayReach(this, touch, _decides)) return false;
    pushed = true;
    if (_highlightOnTouch) setHighlighted(true);
    sendActionsForControlEvents(CCControlEventTouchDown);
    return true;
}

void ControlButton::ccTouchMoved(CCTouch* touch, CCEvent*) {
    // The highlight tells where the finger was at the last move, so it is read before anything
    // below changes it.
    const bool wasInside = isHighlighted();
    if (!isEnabled() || !pushed || isSelected()) {
        if (wasInside) setHighlighted(false);
        return;
    }
    const bool inside = _isTouched(touch, _trackingArea);
    if (inside && !wasInside && _highlightOnTouch) setHighlighted(true);
    if (!inside && wasInside) setHighlighted(false);
    if (inside) sendActionsForControlEvents(wasInside ? CCControlEventTouchDragInside : CCControlEventTouchDragEnter);
    else sendActionsForControlEvents(wasInside ? CCControlEventTouchDragExit : CCControlEventTouchDragOutside);
}

void ControlButton::ccTouchEnded(CCTouch* touch, CCEvent*) {
    if (!std::exchange(pushed, false)) return;   // another finger has pressed it already
    if (isHighlighted()) setHighlighted(false);  // also when it was blocked under the finger
    if (!isEnabled()) return;
    if (_clickSoundEnabled && !_clickSound.empty()) SoundManager::getInstance()->playEffect(_clickSound, false);
    // Measured with the tracking area, as in ccTouchMoved(), so with the usual 50 a release 40
    // beside the edge still clicks.
    const bool isClicked = _isTouched(touch, _trackingArea);
    if (isClicked && !_countsEachClick) CCClickSeries::shared().dropRepeats();
    // Comes last, since a listener may take the button off the screen; nothing here uses it
    // afterwards.
    sendActionsForControlEvents(isClicked ? CCControlEventTouchUpInside : CCControlEventTouchUpOutside);
}

}  // namespace vorlane
