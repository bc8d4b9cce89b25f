/*
 * Shows the final score under a title, with an icon for a replayed or elite case. The number
 * either counts up through animateTo(), which ends with the info pin and a burst of sparks, or is
 * put there by setScore(), which cancels that ending. The high score line is separate and is added
 * on request, at most once.
 */
#include "Screens/StageOver/FinalScoreBox.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Screens/StageOver/ScoreLabel.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kSparks = 12, kWhiteToGold = 34;

}  // namespace

FinalScoreBox* FinalScoreBox::create() {
    auto* box = autoreleased(new FinalScoreBox);
    if (!box->init(TextManager::getText("HOReportFinalScore"))) return nullptr;
    box->_build();
    return box;
}

void FinalScoreBox::_build() {
    const CurrentCity* city = CurrentCity::getInstance();
    const CCPoint iconPlace(titleText->boundingBox().getMaxX() + 42, titleText->getPositionY());
    // A replayed case gets the collection icon even if it is elite as well.
    if (city->isCurrentCaseReplayed()) addSprite(this, "lb_collection_icon", iconPlace);
    else if (city->isCurrentCaseElite()) addSprite(this, "lb_elite_icon", iconPlace)->setScale(0.9f);
    _score = ScoreLabel::create(156, kWhiteToGold);
    addChild(_score, 1);
    _info = addSprite(this, "score_pininfo");
    _info->setScale(1.2f);
    // Hidden until _placeInfo(), because its place depends on the width of the finished number.
    _info->setVisible(false);
}

void FinalScoreBox::_placeInfo() {
    _info->setPosition(_score->getWidth() / 2 + 50, 0);
    _info->setVisible(true);
}

void FinalScoreBox::animateTo(int value) {
    _score->countTo(value, kCountingTime);
    // Waits as long as the label counts, so that the pin is placed by the final width and the
    // sparks start with the last number.
    runAction(CCSequence::create(CCDelayTime::create(kCountingTime), CCCallFunc::create([this](CCNode*) {
                                     _placeInfo();
                                     _burst();
                                 })));
}

void FinalScoreBox::setScore(int value) {
    // Drops the delayed call of animateTo(), so no sparks follow. A fade stopped half way would
    // leave the box translucent, hence the full opacity.
    stopAllActions();
    setOpacity(255);
    _score->setValue(value);
    _placeInfo();
}

void FinalScoreBox::showHighScore(bool animated) {
    if (_highScore) return;
    constexpr CCPoint place{0, -108};
    _highScore = addGroup(this, place, 1);
    TextStyle style(48, {255, 214, 107});
    addLabel(_highScore, TextManager::getText("HOReportHighScore"), style, TextStroke(4), {}, CCSize(600, 60));
    if (!animated) return;
    _highScore->setOpacity(0);
    // Starts 20 below its place and rises there while it fades in; without animation it simply
    // stays at the place given above.
    _highScore->setPosition(place - CCPoint(0, 20));
    _highScore->runAction(CCSpawn::create(CCMoveTo::create(0.5f, place), CCFadeTo::create(0.5f, 255)));
}

// Sparks fly from the score in all directions.
void FinalScoreBox::_burst() {
    for (int i = 0; i < kSparks; ++i) {
        // A full turn in 12 steps of 30 degrees. The way is an ellipse, twice as wide as high:
        // spark 0 flies (260, 0), spark 3 about (0, 130).
        const float angle = 6.2832f * static_cast<float>(i) / kSparks;
        CCSprite* spark = addSprite(this, "score_particle_star");
        const CCPoint way(std::cos(angle) * 260, std::sin(angle) * 130);
        spark->runAction(CCSequence::create(CCSpawn::create(CCEaseSineOut::create(CCMoveBy::create(0.7f, way)), CCFadeTo::create(0.7f, 0)),
                                            CCRemoveSelf::create()));
    }
}

CCRect FinalScoreBox::getTouchArea() const { return {-440, -90, 880, 230}; }

}  // namespace vorlane
