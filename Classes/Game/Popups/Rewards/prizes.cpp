/*
 * Presents a prize under any parent node: light and stars behind it, a short bounce of the
 * picture, then confetti. addPrize() runs the whole course, while the light and the bounce can
 * also be used alone. All the motion is made of actions on the nodes, so nothing has to be updated
 * from outside, and stars and confetti remove themselves when they are done. Rank badges are
 * loaded separately, from files.
 */
#include "Popups/Rewards/prizes.h"

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

void spawnStar(CCNode* stars, const std::string& frame) {
    constexpr float kReach = 200;
    CCSprite* star = addSprite(stars, frame, {utils::randomFloat(-kReach, kReach), utils::randomFloat(-kReach, kReach)});
    star->setScale(utils::randomFloat(0.3f, 0.7f));
    star->runAction(CCRepeatForever::create(CCRotateBy::create(utils::randomFloat(1, 2), 360)));
    // A star lives 0.3 to 1 second. With a new one every 0.3 seconds, about four at most are seen
    // together.
    star->runAction(CCSequence::create(CCFadeOut::create(utils::randomFloat(0.3f, 1)), CCRemoveSelf::create()));
}

void throwConfetti(CCNode* parent, const CCPoint& middle) {
    constexpr int kPieces = 50;
    constexpr float kWidth = 420, kHeight = 260, kTime = 2;
    constexpr ccColor3B kColors[] = {{255, 212, 90}, {255, 111, 97}, {124, 200, 255}};
    for (int i = 0; i < kPieces; ++i) {
        // Pieces start 260 above the middle, up to 420 to either side, and fall 520, so they end
        // 260 below it.
        CCSprite* piece = addSprite(parent, "popup_confetti", middle + CCPoint(utils::randomFloat(-kWidth, kWidth), kHeight), 10);
        piece->setColor(kColors[i % 3]);
        piece->setRotation(utils::randomFloat(0, 360));
        // Invisible until its own delay of up to half a second is over, otherwise all the pieces
        // would hang in a row first.
        piece->setOpacity(0);
        // Between 1.2 and 2 seconds, so the pieces spread out as they fall.
        const float time = utils::randomFloat(0.6f * kTime, kTime);
        piece->runAction(CCRotateBy::create(kTime, utils::randomFloat(-720, 720)));
        piece->runAction(CCSequence::create(CCDelayTime::create(utils::randomFloat(0, 0.5f)), CCFadeIn::create(0.1f),
                                            CCMoveBy::create(time, {utils::randomFloat(-60, 60), -2 * kHeight}), CCFadeOut::create(0.2f),
                                            CCRemoveSelf::create()));
    }
}

}  // namespace

void addPrizeLight(CCNode* parent, const std::string& shineFrame, float shineScale, const std::string& starFrame) {
    addShine(parent, shineFrame, CCPointZero, 5)->setScale(shineScale);
    CCNode* stars = addGroup(parent);
    // Captures the frame name by value, as the action outlives this call.
    CCAction* spawn = CCCallFunc::create([starFrame](CCNode* node) { spawnStar(node, starFrame); });
    stars->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(0.3f), spawn)));
}

void presentPrize(CCNode* prize) {
    constexpr float kStart = 0.3f;
    // The scale found here is the one that the bounce returns to, so the prize must have its final
    // size beforehand. At 0.5 it starts at 0.15, grows to 0.55 and settles at 0.5. Confetti
    // follows after 0.7 seconds and goes to the prize's parent, which must exist by then.
    const float scale = prize->getScale();
    prize->setScale(kStart * scale);
    prize->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseSineOut::create(CCScaleTo::create(0.25f, 1.1f * scale)),
                                        CCEaseSineIn::create(CCScaleTo::create(0.15f, scale)),
                                        CCCallFunc::create([](CCNode* node) { throwConfetti(node->getParent(), node->getPosition()); })));
}

std::string getPrizeFrame(const std::string& type) { return "sqreward_" + type; }

CCSprite* addPrize(CCNode* parent, const std::string& type) {
    constexpr float kSize = 300;
    addPrizeLight(parent, "sqreward_shine", 2.5f, "sqreward_particle_star");
    CCSprite* prize = addSprite(parent, getPrizeFrame(type));
    // Has to come before presentPrize(), which takes the current scale as the final one.
    prize->setScale(utils::getNodeFitScale(prize, CCSize(kSize, kSize)));
    presentPrize(prize);
    return prize;
}

CCSprite* createRankBadge(int rank) {
    // Rank 7 tries the badge numbered 7 and then the one numbered 0. A file that is found but
    // gives no sprite also leads on to the next; null is left only when both fail.
    for (const int number : {rank, 0}) {
        const std::string path = FileUtils::resolveContentPath("assets/rankup_badge_" + std::to_string(number) + ".webp");
        if (CCSprite* badge = path.empty() ? nullptr : CCSprite::create(path)) return badge;
    }
    return nullptr;
}

}  // namespace vorlane
