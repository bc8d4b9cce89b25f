/*
 * Plays the light show for a finished picture on its card and then brings in the title. It is
 * timed by delays counted from the start, which meet at kBurst: play() runs flashes over the
 * parts, gathers light, shakes the card and covers it in white, while presentTitle() waits for
 * that moment by itself. The two share nothing but these constants, so they have to be started
 * together. Lights and sparks are children that remove themselves when their actions end, and the
 * card comes back to scale 1.
 */
#include "Screens/Stickers/newPictureFX.h"

#include "Effect/CCShake.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/StickersPackOpeningFX.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::newPictureFX {

namespace {

const CCSize kPart(469, 334);  // of a picture, in the album
constexpr float kPulse = 0.5f, kGathering = kBurst - kPulse;

CCAction* createSoundAction(const char* name) {
    return CCCallFunc::create([name](CCNode*) { SoundManager::getInstance()->playEffect(StickerCollection::getSound(name)); });
}

// From corner to corner.
void flashParts(CCNode* card, const CCSize& grid) {
    constexpr float kGap = 20;
    // The last corner lights up within 0.35 s whatever the grid. With 3 by 2 parts a step is 0.35
    // / 4 = 0.0875 s; that corner starts after 3 steps, at 0.2625 s, and is dark again at 0.4375
    // s.
    const float step = 0.35f / (grid.width + grid.height - 1);
    for (float column = 0; column < grid.width; ++column) {
        for (float row = 0; row < grid.height; ++row) {
            CCLayerColor* light = CCLayerColor::create({255, 255, 255, 0}, kPart.width - kGap, kPart.height - kGap);
            // The grid is centred on the card's origin, so that has to be the middle of the
            // picture. Rows count downwards while y grows upwards: in a 3 by 2 grid the first part
            // has its lower left corner at (-693.5, 10).
            light->setPosition((column - grid.width / 2) * kPart.width + kGap / 2, (grid.height / 2 - row - 1) * kPart.height + kGap / 2);
            light->runAction(CCSequence::create(CCDelayTime::create(step * (column + row)), CCFadeTo::create(step, 160), CCFadeTo::create(step, 0),
                                                CCRemoveSelf::create()));
            card->addChild(light, 1);
        }
    }
}

// A glow that grows over the picture, and rays that stretch out of it; both die away after the burst.
void gatherLight(CCNode* card, const CCSize& size) {
    constexpr float kRayTime = 1.4f;
    CCNode* lights = addGroup(card, CCPointZero, 1);
    for (const char* frame : {"stickers_book_glow_mask", "stickers_book_ray_center"}) {
        CCSprite* glow = addSprite(lights, frame);
        const CCSize art = glow->getContentSize();
        glow->setScale(0.4f);
        glow->setOpacity(0);
        glow->runAction(CCFadeTo::create(kGathering, 200));
        // Width and height are scaled apart, so that art of any shape covers the picture just when
        // it bursts.
        glow->runAction(CCScaleTo::create(kGathering, size.width / art.width, size.height / art.height));
    }
    addRays(lights, "stickers_book_ray", 0, kRayTime);
    lights->runAction(CCSequence::create(CCDelayTime::create(kGathering + 0.2f), CCFadeOut::create(0.6f), CCRemoveSelf::create()));
}

void flash(CCNode* card, const CCSize& size) {
    CCLayerColor* light = CCLayerColor::create({255, 255, 255, 0}, size.width, size.height);
    light->setPosition(-size.width / 2, -size.height / 2);
    // 0.2 s up and 1 s down match the card's last two scalings, so both end at kDuration.
    light->runAction(CCSequence::create(CCFadeTo::create(0.2f, 216), CCFadeTo::create(1, 0), CCRemoveSelf::create()));
    card->addChild(light, 2);
}

void throwSparks(CCNode* title) {
    constexpr int kSparks = 8;
    const CCSize size = title->boundingBox().size;
    for (int i = 0; i < kSparks; ++i) {
        const float angle = utils::randomFloat(0, 360) * static_cast<float>(M_PI) / 180, reach = utils::randomFloat(0.9f, 1.2f);
        CCSprite* spark = addSprite(title, "stickers_book_title_particle", {utils::randomFloat(-0.3f, 0.3f) * size.width, 0}, 1);
        spark->setScale(utils::randomFloat(0.8f, 1.2f));
        spark->setRotation(utils::randomFloat(0, 360));
        spark->setOpacity(static_cast<GLubyte>(utils::randomInt(100, 160)));
        // Sparks end on an ellipse shaped like the title: with 400 by 100 they fly 180 to 240
        // sideways, but 45 to 60 upwards.
        spark->runAction(CCMoveBy::create(0.8f, CCPoint(std::cos(angle) * size.width, std::sin(angle) * size.height) * (reach / 2)));
        spark->runAction(CCSequence::create(CCFadeOut::create(0.8f), CCRemoveSelf::create()));
    }
}

}  // namespace

void play(CCNode* card, const CCSize& grid) {
    const CCSize size(grid.width * kPart.width, grid.height * kPart.height);
    flashParts(card, grid);
    // The steps before the gathering add up to kPulse: 0.15 + 0.15 + 0.2 s. A change to one of
    // them shifts the burst away from kBurst, which the shaking and the title rely on.
    card->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.15f, 1.025f)), CCEaseSineOut::create(CCScaleTo::create(0.15f, 1)),
                                       CCDelayTime::create(kPulse - 0.3f), createSoundAction("tc_pack_open"),
                                       CCCallFunc::create([size](CCNode* node) { gatherLight(node, size); }), CCScaleTo::create(kGathering, 1.035f),
                                       createSoundAction("tc_pack_explode"), CCCallFunc::create([size](CCNode* node) { flash(node, size); }),
                                       CCEaseIn::create(CCScaleTo::create(0.2f, 1.05f), 2.5f), CCEaseOut::create(CCScaleTo::create(1, 1), 2.5f)));
    constexpr float kShaking = 0.6f, kStep = 0.016f;
    const CCPoint strength(1.75f, 1.75f);
    // Runs beside the scaling, from 1.1 s until the burst.
    card->runAction(CCSequence::create(CCDelayTime::create(kBurst - kShaking), CCShake::create(kShaking, strength, strength, 1, kStep / kShaking)));
}

void presentTitle(CCNodeRGBA* title) {
    constexpr int kVolleys = 5;
    title->runAction(CCSequence::create(CCDelayTime::create(kBurst + 0.5f), CCFadeIn::create(0.4f)));
    // Volleys start at 2.3 s, while the title is still fading in, and follow 0.1 s apart: 40
    // sparks in all.
    title->runAction(CCSequence::create(CCDelayTime::create(kBurst + 0.6f),
                                        CCRepeat::create(CCSequence::create(CCCallFunc::create(throwSparks), CCDelayTime::create(0.1f)), kVolleys)));
}

}  // namespace vorlane::newPictureFX
