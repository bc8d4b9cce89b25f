/*
 * Shows the outcome of a minigame: time, score, a picture of the result and the energy won. The
 * constructor builds the fixed parts, and create adds the two lines that depend on time and score.
 * On opening, a bolt with the reward's number flies through the popup's parent, and _land then
 * moves it into the popup and adds the shine and the sparks. Closing in mid-flight makes it land
 * at once, so the bolt has two possible parents during its life and is held by a RefPtr.
 */
#include "Screens/Minigames/MinigameEndPopup.h"

#include <algorithm>
#include <cstdio>

#include "Case/Case.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1536, kHeight = 1115;
constexpr float kGroundHeight = 580.5f;
constexpr int kRewardGradient = 24, kResultGradient = 25, kValueGradient = 26, kLabelGradient = 27;
constexpr CCPoint kRewardPlace(0, -129);
constexpr CCPoint kPicturePlace(-355, 0);

// Gives null without a clue, without a current case, or where the case has no node with the id of
// the result.
Node* findResult(ClueNode* clue) {
    const Case* currentCase = CurrentCity::getInstance()->getCurrentCase();
    return clue && currentCase ? currentCase->getNodeById(clue->getExamineResult()) : nullptr;
}

Textfield* createText(const std::string& text, int gradient, bool upperCase = false) {
    TextStyle style(64);
    style.upperCase = upperCase;
    return Textfield::createWithGradient(text, style, TextStroke::defaultShadow, gradient);
}

std::string formatTime(int seconds) {
    constexpr int kLongest = 5999;  // 99:59
    // Longer times are held at the limit so that the minutes keep to two digits: 75 seconds give
    // 01:15, and 6000 give 99:59.
    const int minutes = std::min(seconds, kLongest) / 60, rest = std::min(seconds, kLongest) % 60;
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%02d", minutes, rest);
    return text;
}

}  // namespace

MinigameEndPopup* MinigameEndPopup::create(int energyReward, int rest, float seconds, MinigameKind kind, ClueNode* clue, bool fadeIn) {
    auto* popup = autoreleased(new MinigameEndPopup(energyReward, kind, clue, fadeIn));
    popup->_buildLine("StageAppTime", formatTime(static_cast<int>(seconds)), 183);
    // The rest is rounded down to whole hundreds by the integer division: a reward of 7 with a
    // rest of 468 is shown as 7400.
    popup->_buildLine("StageAppScore", utils::formatNumber(std::to_string(energyReward * 1000 + rest / 100 * 100)), 54);
    return popup;
}

MinigameEndPopup::MinigameEndPopup(int energyReward, MinigameKind kind, ClueNode* clue, bool fadeIn)
    : Popup(kBlue, kWidth, kHeight, kCityThemed), _energyReward(energyReward), _kind(kind), _clue(clue), _result(findResult(clue)), _fadesIn(fadeIn) {
    _buildGround();
    _buildTitles();
    _buildReward();
    _buildPicture();
    _buildButton();
}

MinigameEndPopup::~MinigameEndPopup() = default;

// --- building

void MinigameEndPopup::_buildGround() {
    utils::scaleToSize(addSprite(getContentNode(), "mga_endbg.png"), kWidth, kGroundHeight);
    if (hasCityTheme()) return;
    const struct {
        const char* frame;
        float anchorY, y;
    } borders[] = {{"mga_end_border_up.png", 0, kGroundHeight / 2}, {"mga_end_border_down.png", 1, -kGroundHeight / 2}};
    for (const auto& border : borders) {
        CCSprite* sprite = addSprite(getContentNode(), border.frame, {0, border.y});
        utils::scaleToWidth(sprite, kWidth, false);
        // Each border touches the ground with its inner edge: the upper one stands on the ground's
        // top edge, the lower one hangs from its bottom edge.
        sprite->setAnchorPoint({0.5f, border.anchorY});
    }
}

void MinigameEndPopup::_buildTitles() {
    addRibbon(TextManager::getText("MGCongrats"));
    Textfield* result = createText(_getResultText(), kResultGradient);
    // The height is practically unlimited, so the width is what makes a long text shrink.
    result->fitInto({kWidth - 100, 9999});
    result->setPositionY(isCJKLanguage() ? 342 : 352);
    addChild(result);
}

std::string MinigameEndPopup::_getResultText() const {
    const MinigameInfo& info = getMinigameInfo(_kind);
    if (!info.namesResult) return TextManager::getText(info.result);
    // Without a result node the text still needs its argument, so a fixed phrase takes the place
    // of the name.
    return TextManager::getTextWithArgs(info.result, {_result ? TextManager::getText(_result->getName()) : "the clue"});
}

// What it is on the left of x = 322, and the value on the right.
void MinigameEndPopup::_buildLine(const char* labelKey, const std::string& value, float y) {
    const bool isCJK = isCJKLanguage();
    Textfield *label = createText(TextManager::getText(labelKey), kLabelGradient), *number = createText(value, kValueGradient);
    label->setScale(0.85f);
    label->setAnchorPoint({1, 0.5f});
    label->setPosition(322, y);
    addChild(label);
    number->setAnchorPoint({0, 0.5f});
    number->setPosition(356, y + (isCJK ? -3 : 3));
    addChild(number);
    utils::scaleToWidth(addSprite(this, "mga_line.png", {342, y - (isCJK ? 62 : 54)}), 615, false);
}

void MinigameEndPopup::_buildReward() {
    _rewardLabel = createText(TextManager::getText("MGReward"), utils::getCityTextStyle(kRewardGradient, true), true);
    _rewardLabel->fitInto(CCSize(350, 350), 1.2f);
    _rewardLabel->setAnchorPoint({0, 0.5f});
    _rewardLabel->setPosition(kRewardPlace);
    addChild(_rewardLabel, 2);
}

void MinigameEndPopup::_buildPicture() {
    const std::string path = _findPicture();
    CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path);
    if (!picture) return;
    picture->setScale(2);
    picture->setPosition(kPicturePlace);
    addChild(picture);
}

// The thing itself where the clue hid it among others, else what the clue turned out to be.
std::string MinigameEndPopup::_findPicture() const {
    // There is a result only where there is a clue, so this check also covers the use of _clue
    // below.
    if (!_result) return "";
    const auto find = [](const std::string& name) { return FileUtils::resolveContentPath(utils::resolveResourcePath(name, ".webp")); };
    const std::vector<std::string>& resources = _clue->getAdditionalResources();
    const std::string own = _kind == MinigameKind::Find && !resources.empty() ? find(resources.front()) : "";
    // An empty path for the first resource, or a game of another kind, leads to the picture of the
    // result.
    return own.empty() ? find(_result->getViewResource()) : own;
}

void MinigameEndPopup::_buildButton() {
    _button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("BtnContinue")), kButtonGreen, CCSize(400, 150),
                                                    this, &MinigameEndPopup::_onContinue);
    _button->setPositionY(-420);
    addControl(_button, 0);
}

// --- the reward flies in

void MinigameEndPopup::playOpenAnimation() {
    constexpr float kFadeTime = 0.5f;
    Popup::playOpenAnimation();
    if (_fadesIn) {
        // Drops the actions that the base class has just started, so that the fade replaces them.
        // The new sequence must therefore call onOpenAnimationDone itself.
        stopAllActions();
        const CCSize window = getWindowSize();
        setPosition(window.width / 2, window.height / 2);
        // Without the cascade the children would stay fully visible while the popup itself fades
        // in.
        setCascadeOpacityEnabled(true);
        setOpacity(0);
        runAction(CCSequence::create(CCFadeIn::create(kFadeTime), CCCallFunc::create(this, &MinigameEndPopup::onOpenAnimationDone)));
    }
    _startFlight();
}

CCSprite* MinigameEndPopup::_createBolt(float textScale, const CCPoint& textPlace) const {
    CCSprite* bolt = createSprite("mga_energy_icon.png");
    bolt->setAnchorPoint({0, 0.5f});
    bolt->setCascadeOpacityEnabled(true);
    Textfield* number = Textfield::createWithGradient(std::to_string(_energyReward), TextStyle(64), TextStroke(1, ccBLACK, {}, 220), kResultGradient);
    number->setScale(textScale);
    number->setAnchorPoint({1, 0.5f});
    number->setPosition(textPlace);
    bolt->addChild(number);
    return bolt;
}

// From the gauge of the top bar to the right of the reward's label.
void MinigameEndPopup::_startFlight() {
    // Created before the check below, so _bolt is set even when there is no flight; _isFlying
    // tells whether it is under way.
    _bolt = _createBolt(4, {4, 95});
    if (!getParent() || !_rewardLabel) return;
    const CCSize window = getWindowSize();
    const CCPoint start(window.width - 285 - platform::getSafeAreaInsets().right, window.height - 51);
    // Both points are in the space of the popup's parent, where the bolt flies. With a window of
    // 2048 by 1536 and a label 300 wide, the end is x = 1024 + 300 + 160 = 1484 and y = 768 - 129
    // = 639.
    const CCPoint end = CCPoint(window.width / 2, window.height / 2) + kRewardPlace + CCPoint(_rewardLabel->boundingBox().size.width + 160, 0);
    _bolt->setScale(0.45f);
    _bolt->setPosition(start);
    // With the same z-order as the popup but added later, the bolt is drawn above it.
    getParent()->addChild(_bolt, getZOrder());
    _isFlying = true;
    // The second control point lies below the start at the height of the end, so the bolt first
    // drops and then sweeps sideways to the label.
    _bolt->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseIn::create(CCBezierTo::create(1, start, {start.x, end.y}, end), 2.3f),
                                        CCCallFunc::create(this, &MinigameEndPopup::_land)));
}

void MinigameEndPopup::_land() {
    // Both the end of the flight and close lead here; the flag lets a flight land once.
    if (!_isFlying) return;
    _isFlying = false;
    SoundManager::getInstance()->playEffect("case/cse_positivefb");
    // Has to be read while the bolt still has its old parent. If close has cut the flight short,
    // this is the point reached so far, not the planned end.
    CCPoint place = convertToNodeSpace(_bolt->getParent()->convertToWorldSpace(_bolt->getPosition()));
    if (_energyReward >= 10) place.x -= 36;  // room for the second digit
    addShine(this, "mga_shine.png", place, 5);
    // The RefPtr keeps the bolt alive between its two parents.
    _bolt->removeFromParent();
    _bolt->setPosition(place);
    addChild(_bolt, 2);
    CCSprite* echo = _createBolt(3.5f, {-70, 80});
    echo->setScale(0.5f);
    echo->setPosition(place);
    // The echo grows from 0.5 to 0.75 while it fades, then removes itself. Its number fades along
    // because _createBolt turns on the cascade.
    echo->runAction(CCSequence::create(CCSpawn::create(CCFadeOut::create(0.5f), CCScaleBy::create(0.5f, 1.5f)), CCRemoveSelf::create()));
    addChild(echo, 2);
    _addBurst(place);
}

void MinigameEndPopup::_addBurst(const CCPoint& place) {
    CCParticleSystemQuad* sparks = CCParticleSystemQuad::createWithTotalParticles(60);
    sparks->setDisplayFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName("mga_particle.png"));
    // At 6 a second, each living about 1.5 seconds, some 9 sparks are visible at a time, far below
    // the 60 allowed.
    sparks->setEmissionRate(6);
    // A duration of -1 means no end in cocos2d, so the sparks go on until close removes them.
    sparks->setDuration(-1);
    sparks->setLife(1.5f);
    sparks->setLifeVar(0.1f);
    sparks->setStartSize(126);
    sparks->setStartSizeVar(30);
    sparks->setEndSize(8);
    sparks->setEndSizeVar(2);
    sparks->setEndSpin(180);
    sparks->setAngleVar(360);
    sparks->setPosVar({8, 8});
    sparks->setSpeed(60);
    sparks->setSpeedVar(20);
    sparks->setStartColor({1, 1, 1, 0.8f});
    sparks->setEndColor({1, 1, 1, 0.4f});
    sparks->setBlendAdditive(true);
    sparks->setPosition(place);
    addChild(sparks);
    _burst = sparks;
}

// --- the end

void MinigameEndPopup::close() {
    // Keeps a second tap from closing the popup again while it is on its way out.
    _button->setInteractionBlocked(true);
    if (_isFlying) {
        // Landing early makes the bolt a child of the popup, so it leaves together with it. The
        // actions are stopped first, or the flight would go on moving the bolt inside its new
        // parent.
        _bolt->stopAllActions();
        _land();
    }
    // Comes after the landing, since _land may just have added these sparks.
    if (_burst) _burst->removeFromParent();
    _burst = nullptr;
    SoundManager::getInstance()->playMainMusic(true);
    Popup::close();
}

void MinigameEndPopup::onForcedClose() {
    // A bolt in flight belongs to the popup's parent and would stay on the screen. Removing it
    // also ends its actions, so _land is not called afterwards.
    if (_bolt) _bolt->removeFromParent();
}

}  // namespace vorlane
