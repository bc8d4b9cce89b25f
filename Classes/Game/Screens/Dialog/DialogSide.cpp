/*
 * Moves the characters of one side between two places, a speaker's at scale 2 and a listener's at
 * 1.6. _step() starts the movement, and _callAfterStep() runs what must follow when it is over:
 * speaking, the last shading or the removal. Meanwhile _isStepping lets update() derive darkness
 * and blur from the current scale. The last line is kept by pointer, so it has to outlive its use
 * here.
 */
#include "Screens/Dialog/DialogSide.h"

#include "Case/DialogLine.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Effect/StillPicture.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kStepTime = 0.2f;
constexpr float kSpeakerScale = 2, kListenerScale = 1.6f;

CCPoint fromMiddle(float x, float y) { return {getWindowSize().width / 2 + x, y}; }

}  // namespace

DialogSide* DialogSide::create(bool isLeft, const std::string& style) { return autoreleased(new DialogSide(isLeft, style)); }

// --- places: of the upper left corners of the characters

CCPoint DialogSide::_getSpeakerBase() const { return fromMiddle(_isLeft ? -743 : -48, 1260); }
CCPoint DialogSide::_getListenerBase() const { return fromMiddle(_isLeft ? -793 : 152, 1100); }

// With a spacing of 300, two characters get -150 and 150. One alone gets -150, the place of the
// first of two, and the division by count - 1 = 0 is avoided.
float DialogSide::_getSlot(std::size_t index) const {
    const float spacing = _line->getNpcSpacing();
    const auto count = static_cast<float>(_characters.size());
    return count > 1 ? spacing * (static_cast<float>(index) / (count - 1) - 0.5f) : -spacing / 2;
}

// --- coming and going

void DialogSide::enter(const DialogLine& line, bool animated) {
    remove();
    _line = &line;
    const std::vector<int>& ids = line.getCharacterIds();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        NpcGAF* character = NpcGAF::create(utils::resolveGafPath(ids[i]), line.getAnimations()[i], _style);
        character->setScale(kSpeakerScale);
        _characters.push_back(character);
        addChild(character, -static_cast<int>(i));  // the first one in front
    }
    // A second loop, because _getSlot() needs the final number of characters. The line must have
    // an effect and an animation for each id.
    for (std::size_t i = 0; i < _characters.size(); ++i) {
        const CCPoint place = _getSpeakerBase() + CCPoint(_getSlot(i), 0);
        _characters[i]->setEffect(line.getEffects()[i]);
        _characters[i]->setPosition(place);
        if (!animated) continue;
        _characters[i]->setPosition(place + CCPoint(_isLeft ? -150 : 150, -200));
        _characters[i]->runAction(CCSpawn::create(CCFadeIn::create(kStepTime), CCMoveTo::create(kStepTime, place)));
    }
}

// Also cancels a pending step end, which would otherwise act on the characters that come next. The
// ids stay.
void DialogSide::remove() {
    stopAllActions();
    removeAllChildren();
    _characters.clear();
    _isStepping = false;
}

void DialogSide::leave() {
    stopEffects();
    for (NpcGAF* character : _characters) character->runAction(CCFadeTo::create(kStepTime, 0));
    _callAfterStep(&DialogSide::remove);
}

void DialogSide::stopEffects() {
    for (NpcGAF* character : _characters) character->stopEffect();
}

// --- speaking and listening

void DialogSide::speak(const DialogLine& line) {
    // Set before _step(), which takes the spacing from it. The screen calls this when the
    // characters present match the line's ids, so the indices agree.
    _line = &line;
    _step(_getSpeakerBase(), kSpeakerScale);
    _callAfterStep(&DialogSide::_beginToSpeak);
}

void DialogSide::speakOn(const DialogLine& line) {
    stopAllActions();
    _line = &line;
    _step(_getSpeakerBase(), kSpeakerScale);
    _beginToSpeak();
}

void DialogSide::listen() {
    stopEffects();
    _step(_getListenerBase(), kListenerScale);
    _callAfterStep(&DialogSide::_onStepped);
}

void DialogSide::_step(const CCPoint& base, float scale) {
    for (std::size_t i = 0; i < _characters.size(); ++i) {
        NpcGAF* character = _characters[i];
        // The spacing shrinks with the scale: a slot of -150 becomes -120 for a listener, 150 *
        // 1.6 / 2.
        const CCPoint place = base + CCPoint(_getSlot(i) * scale / kSpeakerScale, 0);
        character->stopAllActions();
        // A fade from enter() or leave() may have been cut off halfway.
        character->setOpacity(255);
        character->runAction(CCSpawn::create(CCScaleTo::create(kStepTime, scale), CCMoveTo::create(kStepTime, place)));
    }
    _isStepping = true;
}

void DialogSide::_callAfterStep(CCSelector end) {
    stopAllActions();
    runAction(CCSequence::create(CCDelayTime::create(kStepTime), CCCallFunc::create(this, end)));
}

void DialogSide::_beginToSpeak() {
    _isStepping = false;
    for (std::size_t i = 0; i < _characters.size(); ++i) {
        _characters[i]->restoreAnimation();
        _characters[i]->setEffect(_line->getEffects()[i]);
        _characters[i]->playAnimation(_line->getAnimations()[i]);
    }
}

void DialogSide::_onStepped() {
    // Shades once more at the scale reached, while the flag is still set; without it update()
    // returns at once.
    update(0);
    _isStepping = false;
}

// The further back, the darker and softer.
void DialogSide::update(float dt) {
    if (!_isStepping) return;
    for (NpcGAF* character : _characters) {
        StillPicture* picture = character->getSnapshot();
        if (!picture) continue;
        // A listener at 1.6 has a depth of 0.4, which gives a light of about 135 and a blur of
        // 0.8. A speaker at 2 gets 255 and no blur.
        const float depth = kSpeakerScale - character->getScale();
        const auto light = static_cast<GLubyte>(255 - 300 * depth);
        picture->blur(2 * depth);
        picture->setColor({light, light, light});
    }
}

}  // namespace vorlane
