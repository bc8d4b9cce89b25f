/*
 * Sets a StarGauge, bent into an arch, before a light and under a title, and plays the fall of
 * single stars into their places. It keeps no score of its own: the gauge is handed out through
 * getStarGauge(), and land() expects a star of that same gauge.
 */
#include "Screens/Stage/Bars/StarsBox.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Screens/Stage/Bars/StarGauge.h"
#include "Text/TextManager.h"
#include "TopBar/StarItem.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

StarsBox* StarsBox::create(CCArray* starPoints) {
    auto* box = autoreleased(new StarsBox);
    if (!box->init(TextManager::getText("HOReportStarsScore"))) return nullptr;
    box->titleText->setPositionY(-110);  // below the highest star
    addSprite(box, "score_light")->setScale(3);
    // Only a happy hour for star points puts its flag on the gauge; one of another kind is passed
    // on as null.
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(CurrentCity::getInstance()->getCurrentCaseId());
    box->_gauge = StarGauge::create(starPoints, event && event->kind == "star_points_earned" ? event : nullptr);
    box->_gauge->bendToArch();
    box->addChild(box->_gauge);
    return box;
}

// It falls from before the panel, and strikes a spark.
void StarsBox::land(StarItem* star) {
    // The stars of the arch differ in size, so the fall ends at the star's own scale, from 1.6
    // times that, in 0.25 seconds. The spark starts after 0.15, just before the star comes to
    // rest.
    const float scale = star->getScale();
    _gauge->reorderChild(star, 1);
    star->setScale(1.6f * scale);
    star->runAction(CCEaseSineIn::create(CCScaleTo::create(0.25f, scale)));
    CCSprite* spark = addSprite(_gauge, "score_particle_star", star->getPosition() + CCPoint(50, 60), 3);
    spark->setScale(0);
    spark->runAction(
        CCSequence::create(CCDelayTime::create(0.15f), CCScaleTo::create(0.2f, 2.4f), CCScaleTo::create(0.4f, 0), CCRemoveSelf::create()));
}

CCPoint StarsBox::getStarPosition(int index) const {
    StarItem* star = _gauge->getStar(index);
    return star ? _gauge->convertToWorldSpace(star->getPosition()) : convertToWorldSpace(_gauge->getPosition());
}

}  // namespace vorlane
