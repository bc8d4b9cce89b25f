/*
 * Reads from the node tree what is on the screen and where. Nearly all questions go through
 * walkScreen, which visits the running scene and then the overlay, and hands each visible node to
 * a function along with the part of its box that shows. What a node means to the game is asked of
 * the kinds functions; here it is only combined with place, clipping and opacity. Nothing is
 * stored between calls, so an answer holds just for the moment it was asked.
 */
#include "support/play/Sight.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <memory>
#include <typeinfo>

#include "cocos2d/cocos2d.h"
#include "support/play/Kinds.h"

using namespace cocos2d;

namespace sight {

namespace {

using Visit = std::function<void(CCNode& node, const CCRect& shown)>;

// Boxes that don't meet give a negative size, which hasSize turns down: 0 to 10 and 20 to 30 give
// a width of 10 - 20 = -10.
CCRect intersect(const CCRect& a, const CCRect& b) {
    const float left = std::max(a.getMinX(), b.getMinX()), bottom = std::max(a.getMinY(), b.getMinY());
    return {left, bottom, std::min(a.getMaxX(), b.getMaxX()) - left, std::min(a.getMaxY(), b.getMaxY()) - bottom};
}

CCRect boxOnScreen(const CCNode& node) {
    // A bounding box is in the coordinates of the parent, so it takes the parent's transform and
    // not the node's own.
    const CCNode* parent = node.getParent();
    return parent ? parent->nodeToWorldTransform().apply(node.boundingBox()) : node.boundingBox();
}

bool hasSize(const CCRect& box) { return box.size.width > 0 && box.size.height > 0; }

// The part of the screen in which children of the node can show.
CCRect clipFor(CCNode& node, const CCRect& clip) {
    const auto* clipping = dynamic_cast<CCClippingNode*>(&node);
    // An inverted stencil cuts a hole, and what remains is no rectangle, so the clip stays as it
    // was.
    if (!clipping || !clipping->getStencil() || clipping->isInverted()) return clip;
    const CCRect stencil = node.nodeToWorldTransform().apply(clipping->getStencil()->boundingBox());
    return hasSize(stencil) ? intersect(clip, stencil) : clip;
}

// Calls for every node that isn't hidden, in the order of drawing, with the part of its box that shows.
void walk(CCNode* node, const CCRect& clip, const Visit& visit) {
    // A hidden node hides everything below it, so its children aren't visited either.
    if (!node || !node->isVisible()) return;
    visit(*node, intersect(boxOnScreen(*node), clip));
    // The node's own box was cut by the outer clip; the stencil counts for the children alone.
    // They are visited even if nothing of their parent shows, because a container may have no
    // size.
    const CCRect inner = clipFor(*node, clip);
    for (CCNode* child : node->getChildren()->as<CCNode>()) walk(child, inner, visit);
}

void walkScreen(const Visit& visit) {
    const CCDirector* director = CCDirector::sharedDirector();
    const CCRect window(CCPointZero, director->getWinSize());
    walk(director->getRunningScene(), window, visit);
    // The overlay comes last, so for callers who keep the last match it wins over the scene.
    walk(director->getOverlay(), window, visit);
}

bool isOpaqueEnough(CCNode& node) {
    const auto* colored = dynamic_cast<CCRGBAProtocol*>(&node);
    // A node without colour has no opacity to ask for and counts as visible.
    return !colored || colored->getDisplayedOpacity() > 0;
}

CCPoint middleOf(const CCRect& box) { return {box.getMidX(), box.getMidY()}; }

bool showsFrame(CCNode& node, const CCSpriteFrame& frame) {
    if (const auto* sprite = dynamic_cast<CCSprite*>(&node)) {
        // Frames of one sheet share the texture, so the rectangle must match too.
        return sprite->getTexture() == frame.getTexture() && sprite->getTextureRect() == frame.getRect();
    }
    const auto* nineSlice = dynamic_cast<CCScale9Sprite*>(&node);
    return nineSlice && nineSlice->getSpriteFrame() == &frame;
}

std::vector<Thing> findThings(const std::string& name, const std::function<bool(CCNode&)>& isMeant) {
    std::vector<Thing> things;
    walkScreen([&](CCNode& node, const CCRect& shown) {
        // The middle is that of the visible part, so a finger can reach it: in a window 1024 wide,
        // a box from 1000 to 1100 gives x = 1012.
        if (hasSize(shown) && isMeant(node)) things.push_back({name, middleOf(shown), kinds::hearsTouches(node)});
    });
    return things;
}

}  // namespace

std::string getClassName(const CCNode& node) {
    int status;
    // The demangled name is allocated with malloc, hence free as the deleter; it is null on
    // failure, and the raw name serves instead.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status), &std::free);
    std::string full = name ? name.get() : typeid(node).name();
    // Template arguments go first, since they may contain colons: ui::List<game::Row> becomes
    // ui::List and then List. Without a colon, rfind gives npos, and adding 1 makes it 0, so the
    // whole name stays.
    full = full.substr(0, full.find('<'));
    return full.substr(full.rfind(':') + 1);
}

std::string getScreen() {
    std::string screen;
    walkScreen([&](CCNode& node, const CCRect&) {
        if (kinds::isScreen(node)) screen = getClassName(node);
    });
    return screen;
}

std::vector<std::string> getPopups() {
    std::vector<std::string> popups;
    walkScreen([&](CCNode& node, const CCRect&) {
        if (!kinds::isPopup(node)) return;
        const std::string name = kinds::getPopupName(node);
        popups.push_back(name.empty() ? getClassName(node) : name);
    });
    return popups;
}

std::vector<Thing> getTexts() {
    std::vector<Thing> texts;
    walkScreen([&](CCNode& node, const CCRect& shown) {
        std::string text = kinds::getText(node);
        // A step is a single line and can't contain a line break, so a text of several lines is
        // made comparable with it.
        std::replace(text.begin(), text.end(), '\n', ' ');
        if (!text.empty() && hasSize(shown) && isOpaqueEnough(node)) texts.push_back({text, middleOf(shown), kinds::hearsTouches(node)});
    });
    return texts;
}

std::vector<Thing> findNodes(const std::string& name) {
    const std::vector<Thing> ofClass = findThings(name, [&](CCNode& node) { return getClassName(node) == name; });
    // The name is tried as a sprite frame only if no node of such a class shows; a name that is
    // neither gives an empty list.
    if (!ofClass.empty()) return ofClass;
    const CCSpriteFrame* frame = CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name);
    return frame ? findThings(name, [&](CCNode& node) { return showsFrame(node, *frame); }) : std::vector<Thing>();
}

std::vector<CCPoint> getNextFind() {
    std::vector<CCPoint> places;
    walkScreen([&](CCNode& node, const CCRect&) {
        if (kinds::isScreen(node)) places = kinds::getNextFind(node);
    });
    return places;
}

bool isInScene(const CCPoint& place) {
    bool isIn = false;
    // One screen that contains the place is enough; the test for a screen comes first, so
    // isInScene isn't called with other nodes.
    walkScreen([&](CCNode& node, const CCRect&) { isIn |= kinds::isScreen(node) && kinds::isInScene(node, place); });
    return isIn;
}

bool isScenePaused() {
    bool paused = false;
    walkScreen([&](CCNode& node, const CCRect&) { paused |= kinds::isScreen(node) && kinds::isPausedScene(node); });
    return paused;
}

std::string describe() {
    std::string description = "screen: " + getScreen() + "\npopups:";
    for (const std::string& popup : getPopups()) description += " " + popup;
    description += "\ntexts:";
    for (const Thing& text : getTexts()) {
        description +=
            "\n  \"" + text.name + "\" at " + std::to_string(std::lround(text.middle.x)) + " " + std::to_string(std::lround(text.middle.y));
    }
    return description;
}

}  // namespace sight
