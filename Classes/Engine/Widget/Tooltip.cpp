/*
 * Puts a bubble beside an anchor point and slides and fades it in and out. The create functions
 * end in _build, which makes the bubble, aims its arrow and hands the tooltip to the manager; the
 * manager adds it to the container and calls show. Hiding, a touch and a lost target all end in
 * _remove, which has the manager drop its reference and detach the node. The container has to be
 * set before a tooltip is made, or it is never added.
 */
#include "Widget/Tooltip.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Text/Language.h"
#include "Util/utils.h"
#include "Widget/ComicBubble.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/common/tooltip.plist";
constexpr float kSlideDistance = 60;
constexpr float kHideDelay = 0.6f;
constexpr int kPadding = 40;
constexpr int kTouchPriority = -1000;  // before every button

CCNode* createText(const std::string& text, int style, const CCSize& dimensions) {
    if (text.empty()) return nullptr;
    TextStyle look(32, style == Tooltip::Blue ? ccWHITE : ccBLACK);
    look.horizontalAlignment = style == Tooltip::BasicLeftAligned ? kTextLeft : kTextCenter;
    Textfield* field = Textfield::createWithStyle(text, look, dimensions);
    if (field) field->setScale(isLanguage("ja_JP") ? 1.1f : 1.25f);
    return field;
}

}  // namespace

// --- Tooltip

Tooltip* Tooltip::create(CCNode* content, const CCPoint& anchorPoint, const std::string& id, int style, int side, int, int padding, CCNode* target) {
    auto* tooltip = autoreleased(new Tooltip(target, anchorPoint, id, side));
    tooltip->_build(content, style, padding);
    return tooltip;
}

Tooltip* Tooltip::createInBox(const std::string& text, const CCPoint& anchorPoint, const std::string& id, int style, int side, int textWidth,
                              int padding, CCNode* target) {
    CCNode* field = createText(text, style, CCSize(static_cast<float>(textWidth), 0));
    return create(field, anchorPoint, id, style, side, textWidth, padding, target);
}

Tooltip* Tooltip::createWithId(CCNode* target, const std::string& text, int wrapLength, const CCPoint& anchorPoint, const std::string& id, int style,
                               int side) {
    CCNode* field = createText(wrapLength < 1 ? text : utils::wrapText(text, wrapLength), style, CCSizeZero);
    return create(field, anchorPoint, id, style, side, -1, kPadding, target);
}

Tooltip::Tooltip(CCNode* target, const CCPoint& anchorPoint, const std::string& id, int side)
    : _target(target), _hasTarget(target), _anchorPoint(anchorPoint), _id(id), _side(side) {
    utils::loadSpriteSheet(kSheet);
    scheduleUpdate();
}

Tooltip::~Tooltip() { utils::unloadSpriteSheet(kSheet); }

void Tooltip::_build(CCNode* content, int style, int padding) {
    CCAssert(content, "[Tooltip] Nothing to show in that tooltip !");
    const std::string frame = style == Blue ? "tooltip_blue_" : "tooltip_basic_";
    // Above gives ArrowBottom itself and the next three sides count down from it, so this rests on
    // the order of ComicBubble's arrow constants.
    const int arrowSide = _side > Right ? ComicBubble::ArrowTop : ComicBubble::ArrowBottom - _side;
    // The bounding box takes in the scale that createText sets: a field 200 wide at 1.25 counts as
    // 250. The content size would leave the bubble too small.
    _bubble = ComicBubble::create(frame + "bg", frame + "arrow", arrowSide, content ? content->boundingBox().size : CCSizeZero, padding);
    _bubble->setCascadeOpacityEnabled(true);
    addChild(_bubble);
    if (content) _bubble->addChild(content);
    _aimArrow();
    TooltipManager::getInstance()->addTooltip(this);
}

// At the anchor point, also where the edge of the screen keeps the bubble from standing in the middle of it.
void Tooltip::_aimArrow() {
    constexpr float kCorner = 60;
    CCSprite* arrow = _bubble->getArrow();
    if (!arrow) return;
    const CCSize size = _bubble->getSize();
    // Measured from the centre of the bubble at rest. A bubble 400 wide at the left edge stands at
    // x = 200: an anchor at x = 100 puts the arrow at -100, while one at x = 30 would need -170
    // and is held at -140.
    const CCPoint way = _anchorPoint - _getPlace(0);
    const auto keepOnEdge = [](float value, float length) {
        // Not below zero, since std::clamp must not get a lower bound above the upper one.
        const float most = std::max(0.0f, length / 2 - kCorner);
        return std::clamp(value, -most, most);
    };
    if (_side == Left || _side == Right) arrow->setPositionY(keepOnEdge(way.y, size.height));
    else arrow->setPositionX(keepOnEdge(way.x, size.width));
}

// Beside the anchor point, shifted towards it by the distance, and as a whole on the screen.
CCPoint Tooltip::_getPlace(float distance) const {
    const CCSize size = _bubble->getSize(), screen = getWindowSize();
    // With the anchor at y = 500 and a bubble 200 high, Above gives 600 at rest and 540 at a
    // distance of 60.
    CCPoint place = _anchorPoint;
    switch (_side) {
        case Above: place.y += size.height / 2 - distance; break;
        case Below: place.y -= size.height / 2 - distance; break;
        case Left: place.x -= size.width / 2 - distance; break;
        case Right: place.x += size.width / 2 - distance; break;
    }
    // For a bubble larger than the screen the second bound wins: a length of 1200 in a room of
    // 1000 gives 400, so the right or top edge stays flush and the rest runs off the other side.
    const auto keepInside = [](float value, float length, float room) { return std::min(std::max(value, length / 2), room - length / 2); };
    return {keepInside(place.x, size.width, screen.width), keepInside(place.y, size.height, screen.height)};
}

void Tooltip::show(bool animated) {
    // Cancels a delayed hide as well. A tooltip that is sliding away still counts as shown, so it
    // returns from where it is instead of starting over.
    stopAllActions();
    if (!_isShown) {
        setPosition(_getPlace(kSlideDistance));
        setOpacity(0);
    }
    _isShown = true;
    setVisible(true);
    if (animated) {
        runAction(CCFadeTo::create(0.1f, 255));
        runAction(CCEaseSineOut::create(CCMoveTo::create(0.2f, _getPlace(0))));
    } else {
        setOpacity(255);
        setPosition(_getPlace(0));
    }
}

void Tooltip::hide(bool animated) {
    if (animated) runAction(CCSequence::create(CCDelayTime::create(kHideDelay), CCCallFunc::create(this, &Tooltip::_slideAway)));
    else _remove();
}

void Tooltip::stayUntilTouched() { CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, kTouchPriority, false); }

void Tooltip::update(float) {
    const CCNode* target = _target.get();
    // The weak pointer is null both for a tooltip made without a target and for one whose target
    // is gone; _hasTarget tells them apart, and the first kind stays.
    if (_hasTarget && (!target || !target->isRunning())) _remove();
}

void Tooltip::onExit() {
    CCDirector::sharedDirector()->getTouchDispatcher()->removeDelegate(this);
    CCNodeRGBA::onExit();
}

// The touch is for whatever lies there.
bool Tooltip::ccTouchBegan(CCTouch*, CCEvent*) {
    CCDirector::sharedDirector()->getTouchDispatcher()->removeDelegate(this);
    _slideAway();
    return false;
}

void Tooltip::_slideAway() {
    stopAllActions();
    runAction(CCFadeTo::create(0.1f, 0));
    runAction(CCSequence::create(CCMoveTo::create(0.1f, _getPlace(kSlideDistance)), CCCallFunc::create(this, &Tooltip::_remove)));
}

void Tooltip::_remove() {
    _isShown = false;
    // The manager's map and the parent both let go in the next call; this reference keeps the
    // object alive until the method returns.
    const RefPtr<Tooltip> self(this);
    TooltipManager::getInstance()->removeTooltip(this);
}

// --- TooltipManager

TooltipManager* TooltipManager::getInstance() {
    static auto* manager = new TooltipManager;
    return manager;
}

Tooltip* TooltipManager::_findFor(CCNode* target) const {
    const auto isMeant = [target](const auto& each) { return each.second->getTarget() == target; };
    // No target matches nothing. Otherwise tooltips without a target, or with one that is gone,
    // would be taken for each other.
    const auto found = target ? std::find_if(_tooltips.begin(), _tooltips.end(), isMeant) : _tooltips.end();
    return found == _tooltips.end() ? nullptr : found->second.get();
}

void TooltipManager::addTooltip(Tooltip* tooltip) {
    if (!CCAssert(_container.get(), "[TooltipManager] Trying to add a tooltip to a NULL container !")) return;
    // The target's old tooltip is shown again as it was; the new one is not added, whatever its
    // text or id.
    if (Tooltip* old = _findFor(tooltip->getTarget())) return old->show(true);
    const auto sameId = _tooltips.find(tooltip->getId());
    // Taken out before its entry is overwritten, or the old node would stay in the container where
    // the manager no longer finds it.
    if (sameId != _tooltips.end()) removeTooltip(sameId->second);
    _tooltips[tooltip->getId()] = tooltip;
    tooltip->setVisible(false);
    tooltip->setCascadeOpacityEnabled(true);
    _container->addChild(tooltip);
    tooltip->show(true);
}

void TooltipManager::removeTooltip(Tooltip* tooltip) {
    const RefPtr<Tooltip> held(tooltip);
    const auto found = _tooltips.find(tooltip->getId());
    if (found != _tooltips.end() && found->second == tooltip) _tooltips.erase(found);
    tooltip->removeFromParent();
}

void TooltipManager::hideTooltipFor(CCNode* target, bool animated) {
    if (Tooltip* tooltip = _findFor(target)) tooltip->hide(animated);
}

void TooltipManager::releaseTooltipFor(CCNode* target) {
    if (Tooltip* tooltip = _findFor(target)) tooltip->stayUntilTouched();
}

}  // namespace vorlane
