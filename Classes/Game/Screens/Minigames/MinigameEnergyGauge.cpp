/*
 * Draws the energy still to be won as a number and a sliding bar. The constructor stacks the parts
 * from back to front: box, clipped bar, reflections, the rim of the round form, and the bolt.
 * After that setValue moves the bar on every call, but renews the number only when told that the
 * energy has changed.
 */
#include "Screens/Minigames/MinigameEnergyGauge.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCPoint kBoxPlace(9, -19);  // upper left corner
constexpr float kBoxWidth = 476, kBarWidth = 470;
constexpr float kFullBarX = -5;
constexpr const char* kBolt = "IconEnergy.png";

}  // namespace

MinigameEnergyGauge* MinigameEnergyGauge::create() { return autoreleased(new MinigameEnergyGauge); }

// The top bar's box is open to the left, where an icon hides it there. This one is round, and its rim covers the ends of the bar.
MinigameEnergyGauge::MinigameEnergyGauge() {
    const bool isRound = !utils::hasOwnInterface();
    const float start = isRound ? 26 : 0;  // of the reflection
    _addBox(isRound ? "mga_energy_trough.png" : "EnergyDigit.png");
    _buildBar(isRound ? 8 : 5);
    _addPart("DigitReflect.png", kBoxPlace + CCPoint(start, 2), kBoxWidth - start);
    _addPart("GaugeReflect.png", kBoxPlace + CCPoint(30, -10), 430);
    if (isRound) _addBox("mga_energy_rim.png");
    _bolt = addSprite(this, kBolt, {292, -60});
    _bolt->setScale(0.85f);
}

void MinigameEnergyGauge::_addBox(const char* frame) {
    CCScale9Sprite* box = AssetManager::getInstance()->createScale9WithInsets(frame, {40, 40, 8, 8});
    if (!box) return;
    // Stretches the box in width alone; the height stays that of the art.
    box->setPreferredSize(CCSize(kBoxWidth, box->getOriginalSize().height));
    box->setAnchorPoint({0, 1});
    box->setPosition(kBoxPlace);
    addChild(box);
}

// It slides to the left out of its window, which has the shape of the full bar.
void MinigameEnergyGauge::_buildBar(float x) {
    const auto createBar = [] {
        CCSprite* bar = createSprite("mga_energy_guage_round.png");
        utils::scaleToWidth(bar, kBarWidth, false);
        bar->setAnchorPoint({0, 1});
        bar->setPosition(kFullBarX, 0);
        return bar;
    };
    // Stencil and bar come from the same function, so the window fits the full bar exactly. The
    // stencil stays in place while the bar moves.
    CCClippingNode* clip = CCClippingNode::create(createBar());
    // Makes the stencil follow the picture's alpha; otherwise its whole rectangle would be the
    // window and the round ends would be lost.
    clip->setAlphaThreshold(0.5f);
    clip->setPosition(kBoxPlace + CCPoint(x, -6));
    clip->addChild(_bar = createBar());
    addChild(clip);
}

void MinigameEnergyGauge::_addPart(const char* frame, const CCPoint& place, float width) {
    CCSprite* part = addSprite(this, frame, place);
    if (width > 0) utils::scaleToWidth(part, width, false);
    part->setAnchorPoint({0, 1});
}

void MinigameEnergyGauge::setValue(int energy, int rest, bool energyChanged) {
    // A rest of 500 puts the bar at -235 and 0 puts it at -470. From about 990 upwards the minimum
    // holds it at -5, the place of the full bar.
    _bar->setPosition(std::min((1 - static_cast<float>(rest) / 1000) * -kBarWidth, kFullBarX), 0);
    if (!energyChanged) return;
    // The first value has no number to replace, so no bolt falls then.
    if (_number) {
        _dropBolt();
        _number->removeFromParent();
    }
    _number = Textfield::create(std::to_string(energy), TextStyle(80), TextStroke(4));
    _number->setAnchorPoint({1, 0.5f});
    _number->setPosition(250, -60);
    addChild(_number);
}

void MinigameEnergyGauge::_dropBolt() {
    CCSprite* bolt = addSprite(this, kBolt, _bolt->getPosition());
    const CCPoint way(0, -1.5f * bolt->getContentSize().height);
    // The bolt is removed after 0.5 seconds, just after the turn and the fade, which run beside
    // the fall and take 0.45.
    bolt->runAction(CCSequence::create(CCMoveBy::create(0.5f, way), CCRemoveSelf::create()));
    bolt->runAction(CCSpawn::create(CCRotateBy::create(0.45f, 45), CCFadeOut::create(0.45f)));
}

}  // namespace vorlane
