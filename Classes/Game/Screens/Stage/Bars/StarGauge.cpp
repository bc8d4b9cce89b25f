/*
 * Shows points as a row of stars, each covering its own stretch of the total score, and fills them
 * one after the other. addScore() raises _score at once and queues the stars that it touches in
 * _filling; start() sets the first one going, and onStarItemFilled() takes a finished star off the
 * queue and starts the next, until the gauge delegate hears that the queue is empty. setScore()
 * and reset() first stop() a running fill, so the queue does not outlive a direct change. The flag
 * of a happy hour follows the star that _getCurrentStar() finds from _score.
 */
#include "Screens/Stage/Bars/StarGauge.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kStar{128, 122};
constexpr float kStarDistance = 138;
constexpr float kNextStarWidth = 816, kNextStarHeight = 56;

// Each star of an arch: its place, width and turn.
struct ArchStar {
    CCPoint place;
    float width, turn;
};
constexpr ArchStar kArch[] = {{{-388, -22}, 172, -10}, {{-200, 14}, 184, -5}, {{0, 26}, 204, 0}, {{200, 14}, 184, 5}, {{388, -22}, 172, 10}};

}  // namespace

StarGauge* StarGauge::create(CCArray* starPoints, const HappyHourInfo* happyHour) {
    auto* gauge = autoreleased(new StarGauge);
    gauge->setCascadeOpacityEnabled(true);
    gauge->setContentSize(CCSize(kWidth, kStar.height));
    gauge->_buildStars(starPoints);
    if (happyHour) gauge->_buildFlag(*happyHour);
    return gauge;
}

// Each star goes on where the one before ends.
void StarGauge::_buildStars(CCArray* starPoints) {
    const int count = starPoints ? starPoints->count() : 0;
    int reached = 0;
    for (int i = 0; i < count; ++i) {
        // The array holds what each star takes, not totals: 100 and 150 make the stretches 0 to
        // 100 and 100 to 250.
        const int next = reached + utils::getIntAtIndex(starPoints, i);
        StarItem* star = StarItem::create(reached, next);
        // The row is centred on 0: five stars stand at -276, -138, 0, 138 and 276.
        star->setPosition(kStarDistance * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0);
        star->setScale(kStar.width / star->getContentSize().width);
        addChild(star);
        _stars.push_back(star);
        reached = next;
    }
}

void StarGauge::bendToArch() {
    _isArch = true;
    // kArch has five places; further stars keep theirs in the row, and fewer leave places empty.
    for (std::size_t i = 0; i < std::min(_stars.size(), std::size(kArch)); ++i) {
        _stars[i]->setPosition(kArch[i].place);
        _stars[i]->setScale(kArch[i].width / _stars[i]->getContentSize().width);
        _stars[i]->setRotation(kArch[i].turn);
    }
    _placeFlag();
}

void StarGauge::_buildFlag(const HappyHourInfo& happyHour) {
    // The art is held while the flag and its icon are made from it, and given back once they are
    // in the tree.
    HappyHourManager::getInstance()->retainArt();
    _flag = CCNodeRGBA::create();
    _flag->setCascadeOpacityEnabled(true);
    addSprite(_flag, "score_happyhour_flag")->setColor(happyHour.getThemeColor());
    CCNode* icon = happyHour.createIcon();
    icon->setScale(0.6f);
    _flag->addChild(icon);
    addChild(_flag, 1);
    HappyHourManager::getInstance()->releaseArt();
    _placeFlag();
}

// --- state

StarItem* StarGauge::_getCurrentStar() const {
    // The first star whose end lies above the score. At exactly 100, a star from 0 to 100 is full,
    // so the next one is current.
    const auto current = std::find_if(_stars.begin(), _stars.end(), [this](StarItem* star) { return _score < star->getMax(); });
    return current != _stars.end() ? *current : _stars.empty() ? nullptr : _stars.back();
}

bool StarGauge::isFull() const { return !_stars.empty() && _score >= _stars.back()->getMax(); }

int StarGauge::getStarCount() const {
    return static_cast<int>(std::count_if(_stars.begin(), _stars.end(), [this](StarItem* star) { return _score >= star->getMax(); }));
}

StarItem* StarGauge::getStar(int index) const {
    return index >= 0 && index < static_cast<int>(_stars.size()) ? _stars[static_cast<std::size_t>(index)] : nullptr;
}

// --- at once

void StarGauge::setScore(bool animated, int value) {
    // Detaches the filling stars and empties the queue first, so that no fill from before can
    // report into the new score.
    stop();
    _score = value;
    for (StarItem* star : _stars) star->setValue(value, animated);
    _placeFlag();
}

void StarGauge::reset() {
    stop();
    _score = 0;
    for (StarItem* star : _stars) star->reset();
    _placeFlag();
}

// --- filling

void StarGauge::addScore(int points, int durationMs) {
    _score += points;
    // From 80, 50 points make 130: with stars ending at 100 and 250, the first gets the target 100
    // and the second 130. A full star, and one that begins at or above the score, is left out.
    for (StarItem* star : _stars) {
        if (star->isFull() || _score <= star->getMin()) continue;
        star->setRange(std::min(_score, star->getMax()), durationMs);
        star->setDelegate(this);
        // A star that already waits gets its new target and keeps its place in the queue.
        if (!utils::contains(_filling, star)) _filling.push_back(star);
    }
}

void StarGauge::start() {
    // With nothing queued, the delegate hears at once, so whoever waits for the end of the fill
    // can go on.
    if (_filling.empty() && _gaugeDelegate) _gaugeDelegate->onGaugeFilled(this);
    if (!_filling.empty()) _filling.front()->startUpdate();
}

void StarGauge::stop() {
    for (StarItem* star : _filling) {
        // The delegate goes first: a report from here would reach onStarItemFilled(), which erases
        // from the list that this loop walks over.
        star->setDelegate(nullptr);
        star->stopUpdate();
        star->setValue(_score, true, true);
    }
    _filling.clear();
    _placeFlag();
}

void StarGauge::onStarItemFilled(StarItem* item) {
    // A delegate may let go of the gauge in its callback; self keeps it alive until the method
    // returns.
    const RefPtr<StarGauge> self(this);
    _filling.erase(std::remove(_filling.begin(), _filling.end(), item), _filling.end());
    // The flag goes by _score, which already holds the final sum, so it moves straight to the star
    // in which the fill will end.
    _placeFlag();
    if (item->isFull() && _starDelegate) _starDelegate->onStarReached(this, item);
    if (!_filling.empty()) return _filling.front()->startUpdate();
    if (_gaugeDelegate) _gaugeDelegate->onGaugeFilled(this);
}

// --- tooltip

std::string StarGauge::_getTooltipText() const {
    const int missing = _stars.empty() ? 0 : _getCurrentStar()->getMax() - _score;
    if (missing < 1) return TextManager::getText("TooltipStarGaugeFull");
    return TextManager::getTextWithArgs("TooltipStarGaugeNext", {utils::formatNumber(std::to_string(missing))});
}

// A bar below the stars that shows the same as the one that fills.
void StarGauge::showNextStarTooltip() {
    if (_tooltip) _tooltip->removeFromParent();
    _tooltip = addGroup(this, {0, -179}, 2);
    const CCSize size(kNextStarWidth, kNextStarHeight);
    addPanel(_tooltip, "score_nextstar_bubblebg", size);
    const StarItem* star = _stars.empty() ? nullptr : _getCurrentStar();
    const int span = star ? star->getMax() - star->getMin() : 0;
    // A star without points to take counts as full, which also avoids a division by zero. From 100
    // to 250, a score of 160 gives 60 / 150 = 0.4.
    const float share = span > 0 ? std::clamp(static_cast<float>(_score - star->getMin()) / static_cast<float>(span), 0.0f, 1.0f) : 1;
    const float width = share * (size.width - 8);
    // A fill no wider than the bar is high is left out. At half, the width is 404 and the middle
    // (404 - 816) / 2 + 4 = -202, so its left end lies at -404, 4 inside the bar.
    if (width > size.height) addPanel(_tooltip, "score_fill", CCSize(width, size.height - 8), {(width - size.width) / 2 + 4, 0});
    addLabel(_tooltip, _getTooltipText(), TextStyle(40), TextStroke(4), {0, 2}, CCSize(size.width - 60, size.height));
    _tooltip->setScale(1.2f);
    _tooltip->runAction(CCEaseElasticOut::create(CCScaleTo::create(1, 1), 0.5f));
}

// --- happy hour

// Above the star that fills; in an arch, where other things lie above, on its lower edge.
void StarGauge::_placeFlag() {
    if (!_flag || _stars.empty()) return;
    const StarItem* star = _getCurrentStar();
    const float way = _isArch ? -star->boundingBox().size.height / 2 + 10 : kStar.height / 2 + 30;
    _flag->setPosition(star->getPosition() + CCPoint(0, way));
}

void StarGauge::flyHappyHourFlag(const CCPoint& way) {
    if (!_flag) return;
    constexpr float kTime = 1.5f;
    _flag->runAction(CCSequence::create(CCSpawn::create(CCEaseSineInOut::create(CCMoveBy::create(kTime, way)), CCFadeTo::create(kTime, 0)),
                                        CCCallFunc::create([this](CCNode*) {
                                            // The flag has faded out where it flew; it returns to
                                            // its star before it is shown again, so the way back
                                            // is not seen.
                                            _placeFlag();
                                            _flag->setOpacity(255);
                                        })));
}

}  // namespace vorlane
