/*
 * Plays the light effects around a pack of stickers. wait() lets the pack tremble under a
 * breathing glow, and play() replaces that with the burst: rays that change shape, a growing
 * centre, a tint on the pack and a white flash. Both begin with _clear(), so either can follow the
 * other at any time. The parts of the burst run on their own delays, tuned to each other, and
 * _finish() removes rays and centre while the flash covers them.
 */
#include "Screens/Stickers/StickersPackOpeningFX.h"

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/pulse.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Sound/SoundManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Durations given in frames are multiplied by this: 24 frames are half a second.
constexpr float kFrame = 1 / 48.0f;  // of the animation that the times come from
constexpr float kStart = 0.3f;

// Corners come in the order that setPoints uses: top left, bottom left, top right, bottom right.
// firstFrame counts from the start of the rays, not of the whole effect.
struct RayWay {
    StickersPackOpeningFXRay::Points start, target;
    float firstFrame;
};
const RayWay kRays[] = {
    {{{{0, -10}, {423, -92}, {2, 3}, {420, -79}}}, {{{-1, -26}, {438, -61}, {0, 1}, {428, 13}}}, 5},
    {{{{7, -3}, {345, 325}, {-3, 7}, {335, 335}}}, {{{7, -8}, {438, 200}, {-2, 14}, {387, 248}}}, 5},
    {{{{5, 1}, {67, 319}, {-2, 5}, {54, 320}}}, {{{1, 3}, {171, 275}, {-5, 8}, {154, 282}}}, 9},
    {{{{11, 3}, {-294, 315}, {-1, -11}, {-320, 312}}}, {{{12, 5}, {-180, 286}, {1, -10}, {-400, 244}}}, 5},
    {{{{-6, 14}, {-420, -150}, {3, -9}, {-420, -174}}}, {{{-12, 15}, {-420, -34}, {-6, -17}, {-443, -97}}}, 13},
    {{{{-9, 1}, {-100, -316}, {8, -4}, {-80, -320}}}, {{{-6, 2}, {-178, -283}, {9, -6}, {-134, -305}}}, 16},
    {{{{-5, -10}, {364, -358}, {9, 5}, {378, -344}}}, {{{-7, -9}, {253, -454}, {11, 4}, {286, -432}}}, 16},
};

}  // namespace

// --- a ray

StickersPackOpeningFXRay* StickersPackOpeningFXRay::create(const std::string& frame, const Points& points) {
    auto* ray = autoreleased(new StickersPackOpeningFXRay);
    if (!ray->initWithSpriteFrameName(frame)) return nullptr;
    // Without a size the anchor adds no offset, so the corners count from the ray's own position.
    // It has to follow the init, which sets the size of the frame.
    ray->setContentSize(CCSizeZero);
    ray->setPoints(points);
    return ray;
}

void StickersPackOpeningFXRay::setPoints(const Points& points) {
    constexpr float kUnit = 2.5f;
    // Keeps the points in the units of the table, so that an action can read them back and blend
    // them before they are scaled.
    _points = points;
    ccSpriteVertex* const corners[] = {&quad.tl, &quad.bl, &quad.tr, &quad.br};
    for (int i = 0; i < 4; ++i) {
        corners[i]->x = points[i].x * kUnit;
        // In the table y grows downwards, so it is negated: (0, -10) becomes (0, 25).
        corners[i]->y = points[i].y * -kUnit;
    }
}

CCDeformRayTo* CCDeformRayTo::create(const StickersPackOpeningFXRay::Points& target, float duration) {
    auto* action = autoreleased(new CCDeformRayTo);
    action->initWithDuration(duration);
    action->_target = target;
    return action;
}

CCObject* CCDeformRayTo::copyWithZone() const {
    CCDeformRayTo* copy = create(_target, getDuration());
    // create() gives an autoreleased object, while the caller of a cocos2d copy expects to own a
    // reference.
    copy->retain();
    return copy;
}

void CCDeformRayTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    // The start is read when the action begins, so it continues from the ray's present shape. The
    // cast means that it may run on rays only.
    _start = static_cast<StickersPackOpeningFXRay*>(target)->getPoints();
    // addRays hides its rays until their delay is over.
    target->setVisible(true);
}

void CCDeformRayTo::update(float t) {
    StickersPackOpeningFXRay::Points points;
    // Halfway, a corner going from (0, -10) to (-1, -26) is at (-0.5, -18).
    for (std::size_t i = 0; i < points.size(); ++i) points[i] = _start[i] + (_target[i] - _start[i]) * t;
    static_cast<StickersPackOpeningFXRay*>(getTarget())->setPoints(points);
}

std::vector<CCNode*> addRays(CCNode* parent, const std::string& frame, float delay, float duration) {
    std::vector<CCNode*> rays;
    for (const RayWay& way : kRays) {
        auto* ray = StickersPackOpeningFXRay::create(frame, way.start);
        // The frame is the same for every ray, so if it is missing the list comes back empty.
        if (!ray) break;
        ray->setVisible(false);
        const float start = way.firstFrame * kFrame;
        // Later rays deform faster, so that they end together. With a duration of 24 frames, one
        // that starts at frame 16 has 8 left. The duration has to be longer than the latest start.
        ray->runAction(CCSequence::create(CCDelayTime::create(delay + start), CCDeformRayTo::create(way.target, duration - start)));
        parent->addChild(ray);
        rays.push_back(ray);
    }
    return rays;
}

// --- the burst

StickersPackOpeningFX* StickersPackOpeningFX::create(CCNode* packTint, CCNode* pack) {
    auto* effect = autoreleased(new StickersPackOpeningFX);
    effect->_packTint = packTint;
    effect->_pack = pack;
    return effect;
}

void StickersPackOpeningFX::_clear() {
    // Also drops sounds that are still waiting, as _playSound runs them as actions of this node.
    stopAllActions();
    removeAllChildren();
    // The list holds plain pointers to children that have just been removed.
    _rays.clear();
    _center = nullptr;
    setRotation(0);
}

CCSprite* StickersPackOpeningFX::_addCenter() {
    CCSprite* center = CCSprite::createWithSpriteFrameName("stickers_opening_fx_center");
    if (!center) return nullptr;
    // Invisible until the caller's action raises the opacity.
    center->setOpacity(0);
    center->setScale(0.4f);
    addChild(center);
    _center = center;
    return center;
}

void StickersPackOpeningFX::wait() {
    constexpr float kBreath = 0.6f;
    _clear();
    _state = State::Waiting;
    // Runs on the pack, where _clear() does not reach it; play() stops it there itself.
    _pack->runAction(CCRepeatForever::create(createTrembling()));
    CCSprite* center = _addCenter();
    if (!center) return;
    center->setScale(3);
    center->runAction(CCRepeatForever::create(CCSequence::create(CCFadeTo::create(kBreath, 150), CCFadeTo::create(kBreath, 40))));
}

void StickersPackOpeningFX::play() {
    _clear();
    _state = State::Playing;
    if (CCSprite* center = _addCenter()) {
        // Grows until about 0.78 s, when the flash has already begun to cover it.
        center->runAction(CCSequence::create(CCDelayTime::create(kStart), CCFadeTo::create(0, 255), CCScaleTo::create(23 * kFrame, 4)));
    }
    _playSound("tc_pack_open", 0.2f);
    _playSound("tc_pack_explode", 0.8f);
    _rays = addRays(this, "stickers_opening_ray", kStart, 24 * kFrame);
    _addFlash();
    // Ends at 0.3 + 20 / 48, about 0.717 s, the moment when the flash starts.
    _packTint->runAction(
        CCSequence::create(CCDelayTime::create(kStart), CCFlashAdvancedTintTo::create(20 * kFrame, {255, 255, 255, 255}, {178, 178, 178, 0}, false)));
    _pack->stopAllActions();
    _pack->runAction(CCRepeatForever::create(createTrembling()));
}

void StickersPackOpeningFX::_playSound(const char* name, float delay) {
    // The lambda keeps the pointer and not a copy of the text, so the name has to live until the
    // delay is over, as a literal does.
    runAction(CCSequence::create(CCDelayTime::create(delay), CCCallFunc::create([name](CCNode*) {
                                     SoundManager::getInstance()->playEffect(StickerCollection::getSound(name));
                                 })));
}

void StickersPackOpeningFX::_addFlash() {
    constexpr float kFlashTime = 10 * kFrame;
    const CCSize window = getWindowSize() * 1.2f;  // the pack lies below the middle
    CCLayerColor* flash = CCLayerColor::create({255, 255, 255, 0}, window.width, window.height);
    // A colour layer is placed by its lower left corner, so this centres it on the effect.
    flash->setPosition(-window.width / 2, -window.height / 2);
    // White rises from 0.717 s to about 0.925 s, _finish runs at its brightest, and the fade ends
    // at about 1.13 s.
    flash->runAction(CCSequence::create(CCDelayTime::create(43 / 60.0f), CCFadeTo::create(kFlashTime, 216),
                                        CCCallFunc::create(this, &StickersPackOpeningFX::_finish), CCFadeTo::create(kFlashTime, 0),
                                        CCRemoveSelf::create()));
    addChild(flash, 10);
}

// Behind the white light.
void StickersPackOpeningFX::_finish() {
    for (CCNode* ray : _rays) ray->removeFromParent();
    _rays.clear();
    if (_center) _center->removeFromParent();
    _center = nullptr;
    // Set at the height of the flash, which still needs 10 frames to fade.
    _state = State::Finished;
}

}  // namespace vorlane
