/*
 * Answers a mistaken tap with a sound and a cross, and gives its time to _counter. When the
 * counter says so, a Tilt is laid on top, and it stays until its countdown ends or endPause() is
 * called.
 */
#include "Screens/Stage/WrongTaps.h"

#include "Managers/Rewards/TrophyManager.h"
#include "Screens/Stage/StageScreen.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

WrongTaps* WrongTaps::create() { return autoreleased(new WrongTaps); }

bool WrongTaps::add(const CCTouch* touch) {
    if (!CCClickSeries::shared().isMistake(*touch)) return false;
    SoundManager::getInstance()->playEffect("ho/ho_wrong");
    showMark(this, touch->getLocation());
    if (_counter.add(utils::currentTimeMillis())) _startTilt();
    return true;
}

void WrongTaps::showMark(CCNode* layer, const CCPoint& point) {
    GAFAsset* asset = GAFAsset::create("data/app/anim/ho_difference_anim_x.gaf");
    if (!asset) return;
    GAFAnimatedObject* mark = asset->createObjectAndRun(false);
    mark->setPosition(point + CCPoint(-10, 10));
    mark->runAction(CCSequence::create(CCDelayTime::create(2), CCRemoveSelf::create()));
    layer->addChild(mark);
}

void WrongTaps::_startTilt() {
    // A running tilt is neither restarted nor counted a second time in the stage data.
    if (_tilt) return;
    ++TrophyManager::getInstance()->getStageData()->tilts;
    _tilt = Tilt::create();
    _tilt->setDelegate(this);
    // Tilt arranges its parts by the whole window, so all of them move down by the top bar's
    // height.
    _tilt->setPositionY(-StageScreen::getTopBarHeight());
    addChild(_tilt, 1);  // above the marks
    SoundManager::getInstance()->fadeMusicToKeep(500, 0.1f);
}

void WrongTaps::onTiltEnded() {
    SoundManager::getInstance()->fadeMusicToKeep(1000, 0.2f);
    endPause();
}

void WrongTaps::endPause() {
    // Harmless without a tilt. Clearing the pointer ends isPausing() and lets a later tilt start.
    if (_tilt) _tilt->removeFromParent();
    _tilt = nullptr;
}

}  // namespace vorlane
