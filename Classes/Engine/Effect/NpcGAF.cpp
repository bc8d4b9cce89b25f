/*
 * Shows a character's film, or a still picture of its present frame, and plays an effect film with
 * its sound on top. The film is either a child or, while frozen, kept aside by its reference until
 * restoreAnimation puts it back. With a style set, each newly chosen mood is rendered into a fresh
 * still at once. Echoes and the return of the music are timed by actions on the effect node, so
 * they end with it; _stopSound therefore brings the music back itself.
 */
#include "Effect/NpcGAF.h"

#include "Effect/StillPicture.h"
#include "Util/FileUtils.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kMoodGain = 0.4f;
constexpr float kMusicVolume = 0.4f, kLowMusicVolume = 0.2f;
constexpr int kMusicFadeTime = 200;  // ms
constexpr const char* kScream = "dialog/md_pilgrimscream";

// Mood sounds that differ from the others.
struct MoodSound {
    const char* id;
    float gain;
    bool looped;
    float echo;  // seconds after which it plays once more; 0: it doesn't
};
const MoodSound kSpecialSounds[] = {
    {"dialog/md_go", kMoodGain, false, 1},
    {"dialog/md_letsgo", kMoodGain, false, 0.9f},
    {"dialog/md_thankyou", kMoodGain, false, 1},
    {"dialog/md_hurry", kMoodGain, false, 0.8f},
    {"dialog/md_goodidea", kMoodGain, false, 1},
    {"dialog/md_shock", 0.6f, false, 0},
    {"dialog/md_haha_norm", 0.8f, false, 0},
    {kScream, 1, false, 0},
    {"dialog/cellphone_light_fast_ringtone", kMoodGain, true, 0},
};

MoodSound findMoodSound(const std::string& id) {
    for (const MoodSound& sound : kSpecialSounds) {
        if (id == sound.id) return sound;
    }
    // The result points into id, so it may be used only while that string lives.
    return {id.c_str(), kMoodGain, false, 0};
}

GAFAnimatedObject* createFilm(const std::string& contentName) {
    const std::string path = contentName.empty() ? "" : FileUtils::resolveContentPath(contentName);
    GAFAsset* asset = path.empty() ? nullptr : GAFAsset::create(path);
    GAFAnimatedObject* film = asset ? asset->createObject(true) : nullptr;
    // The film hangs down and to the right from the node's position.
    if (film) film->setAnchorPoint({0, 1});
    return film;
}

}  // namespace

NpcGAF* NpcGAF::create(const std::string& gafFile, const std::string& mood, const std::string& style) {
    auto* npc = autoreleased(new NpcGAF(style));
    npc->_film = createFilm(gafFile);
    if (!npc->_film) CCLog("No film of a character: %s", gafFile.c_str());
    else npc->addChild(npc->_film);
    npc->playAnimation(mood);
    return npc;
}

NpcGAF::NpcGAF(const std::string& style) : _style(style) { setCascadeOpacityEnabled(true); }
NpcGAF::~NpcGAF() = default;

void NpcGAF::onExit() {
    // Otherwise a looped sound would play on and lowered music stay low once the character has
    // left the screen.
    _stopSound();
    CCNodeRGBA::onExit();
}

// --- the film

void NpcGAF::playAnimation(const std::string& mood) {
    if (!_film) return;
    _film->playSequence(mood, true);
    if (!_style.empty()) _freeze();
}

void NpcGAF::skip(float seconds) {
    if (_film) _film->update(seconds);
}

void NpcGAF::shutEyes() {
    constexpr float kBlink = 1.1f;  // when everybody blinks, with his mouth shut: drawing/speaker.blocks
    if (!_film) return;
    // The order counts: the sequence is started, moved on to the blink and only then stopped, so
    // that this frame stays.
    _film->playSequence("normal", true);
    _film->update(kBlink);
    _film->stop();
}

CCSprite* NpcGAF::playExpression(bool powerOfTwo) {
    if (!_film) return nullptr;
    _film->applyCurrentFrame();
    CCSprite* still = _film->renderToSprite(powerOfTwo);
    if (!still) return nullptr;
    still->getTexture()->setAntiAliasTexParameters();
    // A render texture holds its rows from the bottom, so the picture would be upside down without
    // the flip.
    still->setFlipY(true);
    return still;
}

void NpcGAF::_freeze() {
    const CCSprite* still = playExpression();
    // Nothing has changed yet at this point, so the film goes on when no picture could be made.
    if (!still) return;
    if (_snapshot) _snapshot->removeFromParent();
    _snapshot = StillPicture::create(still->getTexture(), !_style.empty());
    _snapshot->setAnchorPoint(still->getAnchorPoint());
    _snapshot->setPosition(still->getPosition());
    _snapshot->setFlipY(true);
    _snapshot->blur(0);
    addChild(_snapshot);
    // No cleanup: that would end the film's actions and timers, which it needs again after
    // restoreAnimation. _film still holds it.
    if (_film->getParent()) _film->removeFromParentAndCleanup(false);
}

StillPicture* NpcGAF::getSnapshot() {
    if (!_snapshot) _freeze();
    return _snapshot;
}

void NpcGAF::restoreAnimation() {
    if (!_snapshot) return;
    _snapshot->removeFromParent();
    _snapshot = nullptr;
    addChild(_film);
    if (!_style.empty()) _freeze();
}

// --- the effect

void NpcGAF::setEffect(const std::string& name) {
    // Goes first, and with it the pending echo and the timer of the music that run on it.
    if (_effect) _effect->removeFromParent();
    _effect = nullptr;
    _stopSound();
    GAFAnimatedObject* effect = name.empty() ? nullptr : createFilm("assets/dialog_fx/" + name + ".gaf");
    if (!effect) return;
    effect->start();
    addChild(effect, 1);
    // Set before the sound starts, since _playMoodSound runs its delays on this node.
    _effect = effect;
    _playMoodSound(name);
}

void NpcGAF::_playMoodSound(const std::string& effect) {
    const std::string id = SoundManager::getMoodSound(effect);
    if (id.empty()) return;
    const MoodSound sound = findMoodSound(id);
    _sound = SoundManager::getInstance()->playEffectWithParams(id, sound.looped, 1, 0, sound.gain);
    if (id == kScream) _lowerMusic();
    if (sound.echo <= 0) return;
    // The echo's id replaces the first one in _sound, so _stopSound reaches the latest playback.
    const auto repeat = [this, id](CCNode*) { _sound = SoundManager::getInstance()->playEffectWithParams(id, false, 1, 0, kMoodGain); };
    _effect->runAction(CCSequence::create(CCDelayTime::create(sound.echo), CCCallFunc::create(repeat)));
}

void NpcGAF::_lowerMusic() {
    constexpr float kScreamTime = 4;
    SoundManager::getInstance()->fadeMusicToKeep(kMusicFadeTime, kLowMusicVolume);
    _isMusicLowered = true;
    _effect->runAction(CCSequence::create(CCDelayTime::create(kScreamTime), CCCallFunc::create(this, &NpcGAF::_raiseMusic)));
}

void NpcGAF::_raiseMusic() {
    // Only music lowered here is raised: _stopSound comes by on each change of effect and must
    // leave the volume alone otherwise.
    if (_isMusicLowered) SoundManager::getInstance()->fadeMusicToKeep(kMusicFadeTime, kMusicVolume);
    _isMusicLowered = false;
}

void NpcGAF::_stopSound() {
    SoundManager::getInstance()->stopEffect(_sound);
    _sound = SoundManager::kNothing;
    _raiseMusic();
}

}  // namespace vorlane
