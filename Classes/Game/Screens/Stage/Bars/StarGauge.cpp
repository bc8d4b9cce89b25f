#include "Screens/Stage/Bars/StarGauge.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Widget/parts.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kStar{128, 122};
constexpr float kStarDistance = 138;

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
        const int next = reached + utils::getIntAtIndex(starPoints, i);
        StarItem* star = StarItem::create(reached, next);
        star->setPosition(kStarDistance * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0);
        star->setScale(kStar.width / star->getContentSize().width);
        addChild(star);
        _stars.push_back(star);
        reached = next;
    }
}

void StarGauge::_buildFlag(const HappyHourInfo& happyHour) {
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
    for (StarItem* star : _stars) {
        if (star->isFull() || _score <= star->getMin()) continue;
        star->setRange(std::min(_score, star->getMax()), durationMs);
        star->setDelegate(this);
        if (std::find(_filling.begin(), _filling.end(), star) == _filling.end()) _filling.push_back(star);
    }
}

void StarGauge::start() {
    if (_filling.empty() && _gaugeDelegate) _gaugeDelegate->onGaugeFilled(this);
    for (StarItem* star : std::vector<StarItem*>(_filling)) star->startUpdate();
}

void StarGauge::stop() {
    for (StarItem* star : _filling) {
        star->setDelegate(nullptr);
        star->stopUpdate();
        star->setValue(_score, true, true);
    }
    _filling.clear();
    _placeFlag();
}

void StarGauge::onStarItemFilled(StarItem* item) {
    const RefPtr<StarGauge> self(this);
    _filling.erase(std::remove(_filling.begin(), _filling.end(), item), _filling.end());
    _placeFlag();
    if (item->isFull() && _starDelegate) _starDelegate->onStarReached(this, item);
    if (_filling.empty() && _gaugeDelegate) _gaugeDelegate->onGaugeFilled(this);
}

// --- tooltip

std::string StarGauge::_getTooltipText() const {
    const int missing = _stars.empty() ? 0 : _getCurrentStar()->getMax() - _score;
    if (missing < 1) return TextManager::getText("TooltipStarGaugeFull");
    return TextManager::getTextWithArgs("TooltipStarGaugeNext", {utils::formatNumber(std::to_string(missing))});
}

void StarGauge::showNextStarTooltip() {
    if (_tooltip) _tooltip->removeFromParent();
    _tooltip = CCNode::create();
    constexpr float kMostScale = 1.35f, kHeight = 92;
    constexpr CCPoint kPlace{0, -kStar.height / 2 - 14 - kHeight / 2 - 16};
    TextStyle style;
    style.color = {11, 28, 46};
    Textfield* text = Textfield::create(_getTooltipText(), style, TextStroke::none);
    text->setScale(utils::getNodeFitScaleCapped(text, CCSize(kWidth - 40, kHeight), kMostScale));
    addPanel(_tooltip, "score_nextstar_bubblebg", CCSize(text->boundingBox().size.width + 60, kHeight), {}, CCRect(40, 56, 8, 8));
    const float arrowX = _stars.empty() ? 0 : _getCurrentStar()->getPositionX();
    const float reach = text->boundingBox().size.width / 2 - 10;
    addSprite(_tooltip, "score_nextstar_bubblearrow", {std::clamp(arrowX, -reach, reach), kHeight / 2 + 4});
    _tooltip->addChild(text, 1);
    _tooltip->setPosition(kPlace);
    addChild(_tooltip, 2);
    _tooltip->setScale(1.2f);
    _tooltip->runAction(CCEaseElasticOut::create(CCScaleTo::create(1, 1), 0.5f));
}

// --- happy hour

CCPoint StarGauge::_getFlagPlace() const {
    return _stars.empty() ? CCPointZero : _getCurrentStar()->getPosition() + CCPoint(0, kStar.height / 2 + 30);
}

void StarGauge::_placeFlag() {
    if (!_flag) return;
    _flag->setPosition(_getFlagPlace());
}

}  // namespace vorlane
