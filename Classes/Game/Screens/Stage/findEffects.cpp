/*
 * Plays the short animations around a find: points, bursts, a scanner and flying pictures. Most
 * effects build a node of their own on the given layer and finish with CCRemoveSelf, so the caller
 * has nothing to clean up; popUp() instead animates the item's own node. getPlace() translates an
 * item from the scene to the window, and addCopy() carries both kinds of flight. Durations are
 * matched by hand between the parts of an effect.
 */
#include "Screens/Stage/findEffects.h"

#include <algorithm>

#include "Screens/Stage/Bars/HOFXScore.h"
#include "Screens/Stage/HOItem.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::findEffects {

namespace {

CCActionInterval* createPop(float time, float scale) { return CCEaseSineOut::create(CCScaleTo::create(time, scale)); }

// "x2" and more, beside the points.
void addMultiplier(CCNode* group, int comboLevel) {
    // The frames are named by the multiplier, one above the level: level 1 shows x2.
    CCSprite* sign = createSprite("ho_fx_scorex" + std::to_string(comboLevel + 1));
    sign->setScale(1.5f);
    sign->runAction(CCSequence::create(CCEaseBackOut::create(CCMoveBy::create(0.3f, {0, 110})), CCDelayTime::create(0.5f), CCFadeOut::create(0.2f)));
    group->addChild(sign, 1);
}

struct Place {
    CCPoint middle;
    float zoom;  // from points of the scene to points of the window
    CCSize size;
};

// Measures the item by the middles of its left and right edges in the window, which includes the
// scaling of all its parents and holds for a rotated node too. An item 100 points wide whose edges
// lie 150 apart has a zoom of 1.5. Without a width the zoom is 1, to avoid dividing by zero.
Place getPlace(const HOItem* item) {
    const CCNode* node = item->getNode();
    const CCSize size = node->getContentSize();
    const CCPoint left = node->convertToWorldSpace({0, size.height / 2}), right = node->convertToWorldSpace({size.width, size.height / 2});
    const float zoom = size.width > 0 ? left.getDistance(right) / size.width : 1;
    return {left.getMidpoint(right), zoom, size * zoom};
}

CCAction* createWay(const CCPoint& target) { return CCEaseOut::create(CCMoveTo::create(0.6f, target), 2); }

}  // namespace

// --- points

void showScore(CCNode* layer, const CCPoint& point, int points, int comboLevel) {
    const CCSize window = getWindowSize();
    // Level 1 gives 2, level 3 gives 2.6, and a find without a combo 1.7.
    const float scale = 2 + static_cast<float>(comboLevel - 1) * 0.3f;
    CCNode* group = CCNode::create();
    HOFXScore* score = HOFXScore::create(points);
    const float half = score->getContentSize().width * scale / 2;
    // Keeps the whole number inside the window: with a half width of 120 in a window of 1000, x
    // stays between 120 and 880. The inner max is for a number wider than the window, as
    // std::clamp needs an upper bound no lower than the lower one.
    group->setPosition(std::clamp(point.x, half, std::max(half, window.width - half)), std::min(point.y + 100, window.height - 150));
    group->addChild(score, 2);
    if (comboLevel > 0) addMultiplier(group, comboLevel);
    score->setScale(scale);
    score->runAction(CCSequence::create(createPop(0.2f, scale + static_cast<float>(comboLevel) * 0.2f),
                                        CCEaseSineIn::create(CCScaleTo::create(0.8f, scale)), CCFadeOut::create(0.2f)));
    // The points are gone after 1.2 seconds and the multiplier after 1, so nothing visible is cut
    // off.
    group->runAction(CCSequence::create(CCDelayTime::create(1.6f), CCRemoveSelf::create()));
    layer->addChild(group, 2);
}

void showBurst(CCNode* layer, const CCPoint& point, int comboLevel) {
    CCNode* burst = utils::loadCCBI("data/app/anim", "ho_bonus_x" + std::to_string(comboLevel + 1) + ".ccbi", "Default Timeline");
    if (!burst) return;
    burst->setPosition(point);
    burst->setScale(2);
    burst->runAction(CCSequence::create(CCDelayTime::create(2), CCRemoveSelf::create()));
    layer->addChild(burst, 1);
}

// --- the scanner

namespace {

// Two diagonal corners would do; four look like a viewfinder. They come from outside and leave again.
void addCorners(CCNode* group, const CCSize& size) {
    for (const CCPoint& side : {CCPoint(-1, 1), CCPoint(1, 1), CCPoint(1, -1), CCPoint(-1, -1)}) {
        CCSprite* corner = createSprite("ho_scanner_edge");
        // Each corner starts 50 points further out on both axes and returns there. It is done
        // after 0.3 + 1 + 0.1 = 1.4 seconds, just before showScanner() removes the group.
        const CCPoint place(side.x * size.width / 2, side.y * size.height / 2), outside = place + side * 50;
        corner->setFlipX(side.x > 0);
        corner->setFlipY(side.y < 0);
        corner->setPosition(outside);
        corner->runAction(CCSequence::create(CCMoveTo::create(0.3f, place), CCDelayTime::create(1), CCMoveTo::create(0.1f, outside)));
        group->addChild(corner);
    }
}

void addBeam(CCNode* group, const CCSize& size) {
    CCSprite* beam = createSprite("ho_scanner_scan");
    beam->setScaleX(size.width / beam->getContentSize().width);
    beam->setPositionY(size.height / 2);
    beam->setOpacity(0);
    // Invisible until the corners have settled, then switched on at once by a fade of no length.
    // It crosses the full height in one second and hides at 1.4 seconds, together with the
    // corners' exit.
    beam->runAction(
        CCSequence::create(CCDelayTime::create(0.4f), CCFadeTo::create(0, 200), CCMoveBy::create(1, {0, -size.height}), CCHide::create()));
    group->addChild(beam);
}

// The item's shape in the colour of the beam, with a grid on it.
void addShape(CCNode* group, const HOItem* item, float zoom) {
    CCSprite* picture = item->createPicture();
    if (!picture) return;
    const CCSize size = picture->getContentSize(), shown = size * HOItem::kSceneScale * zoom;
    // The silhouette is drawn in the picture's own size, so a scale the picture brought along has
    // to go first. The scale for scene and window is put on the shape afterwards.
    picture->setScale(1);
    CCSprite* shape = utils::createSilhouette(picture, ccWHITE, static_cast<int>(size.width), static_cast<int>(size.height));
    if (!shape) return;
    shape->setPosition(CCPointZero);
    shape->setScale(HOItem::kSceneScale * zoom);
    // The shape is the stencil: tint and grid show only where its alpha exceeds the threshold.
    CCClippingNode* clip = CCClippingNode::create(shape);
    clip->setAlphaThreshold(0.05f);
    CCLayerColor* tint = CCLayerColor::create({255, 255, 28, 110}, shown.width, shown.height);
    // A colour layer is placed by its lower left corner, so half its size is taken off to centre
    // it on the shape.
    tint->setPosition(-shown.width / 2, -shown.height / 2);
    clip->addChild(tint);
    if (CCSprite* grid = utils::createRepeatedSprite("data/app/ui/ho/ho_scanner_grid", shown.width, shown.height, true)) clip->addChild(grid);
    group->addChild(clip);
}

}  // namespace

void showScanner(CCNode* layer, HOItem* item) {
    const Place place = getPlace(item);
    CCNode* group = CCNode::create();
    group->setPosition(place.middle);
    addShape(group, item, place.zoom);
    // 20 points of air on each side of the item.
    const CCSize frame(place.size.width + 40, place.size.height + 40);
    addBeam(group, frame);
    addCorners(group, frame);
    group->runAction(CCSequence::create(CCDelayTime::create(1.5f), CCRemoveSelf::create()));
    layer->addChild(group);
}

// --- on their way

namespace {

CCAction* call(std::function<void()> function) {
    return CCCallFunc::create([function = std::move(function)](CCNode*) { function(); });
}

// Small things grow more, so that they are noticed.
float getGrowth(const CCSize& size) { return 1.1f + 1.6f * std::min(1.0f, 80 / std::max(1.0f, std::max(size.width, size.height) - 60)); }

// The item's picture in a glow, in its place, swelling first. The sequence continues it.
void addCopy(CCNode* layer, const HOItem* item, std::vector<CCAction*> then) {
    const Place place = getPlace(item);
    CCSprite* picture = item->createPicture();
    // The glow is scaled down with the copy, so its width is divided by the same factor
    // beforehand.
    CCNode* copy = picture ? utils::createGlowSprite(picture, {255, 255, 255, 255}, 30 / HOItem::kSceneScale) : nullptr;
    // An empty node stands in for a missing picture, so that the following steps, and with them
    // the caller's callback, still run.
    if (!copy) copy = CCNode::create();
    const float scale = HOItem::kSceneScale * place.zoom;
    copy->setPosition(place.middle);
    copy->setScale(scale);
    // A longer side of up to 140 points swells to 2.7 times its size, one of 220 only to 1.1 + 1.6
    // * 80 / 160 = 1.9.
    std::vector<CCAction*> steps{createPop(0.2f, scale * getGrowth(place.size)), CCEaseSineIn::create(CCScaleTo::create(0.2f, scale))};
    steps.insert(steps.end(), then.begin(), then.end());
    steps.push_back(CCRemoveSelf::create());
    copy->runAction(CCSequence::create(steps));
    layer->addChild(copy, 1);
}

}  // namespace

void flyItem(CCNode* layer, HOItem* item, const CCPoint& target, std::function<void()> onArrived) {
    // The copy is made first, because it needs the item's place while the node is still in the
    // scene. onArrived runs after 0.2 + 0.2 + 0.6 = 1 second, before the copy shrinks away; if the
    // layer is cleaned up earlier, it is not called.
    addCopy(layer, item, {createWay(target), call(std::move(onArrived)), CCScaleTo::create(0.3f, 0)});
    item->getNode()->removeFromParent();
}

void popUp(HOItem* missing) {
    CCNode* node = missing->getNode();
    node->setVisible(true);
    // Ends at a scale of exactly 1, whatever the node had before.
    node->runAction(CCSequence::create(createPop(0.2f, getGrowth(node->getContentSize())), CCEaseSineIn::create(CCScaleTo::create(0.2f, 1))));
}

void flyCopy(CCNode* layer, HOItem* from, HOItem* missing) {
    // The callback uses the item a second later, so it holds a reference of its own until then.
    const RefPtr<HOItem> held = missing;
    // The real item appears under the copy at the moment of arrival, and the fade then uncovers
    // it.
    addCopy(layer, from, {createWay(getPlace(missing).middle), call([held] { held->getNode()->setVisible(true); }), CCFadeOut::create(0.3f)});
}

}  // namespace vorlane::findEffects
