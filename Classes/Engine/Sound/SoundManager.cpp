/*
 * Plays effects and one background music through SimpleAudioEngine, following the player's
 * switches for sound and music. Music requests end in _startMusic, which plays the file or, while
 * music is off, only notes it in _wanted. _musicRequested tells whether music should be playing,
 * and so whether it returns after the switch or the app was off. Fades are only recorded when
 * asked for; update() moves them on and has to be called regularly, as it also resumes held music.
 */
#include "Sound/SoundManager.h"

#include <algorithm>
#include <iterator>

#include "Sound/SoundSettings.h"
#include "Util/FileUtils.h"
#include "Util/utilsAssets.h"
#include "Util/utilsText.h"
#include "audio/SimpleAudioEngine.h"
#include "cocos2d/base/CCLog.h"

namespace vorlane {

namespace {

constexpr float kMainMusicVolume = 0.4f, kSceneMusicVolume = 0.2f;
constexpr int kFadeIn = 1000;  // ms
const char* const kMainMusic = "bgm_main.mp3";
constexpr int kPhrase = 5;                      // seconds: at each multiple of them something begins in the main music
// Positions below one second aren't sought, so the first entry simply starts at the beginning.
constexpr int kSceneTunes[] = {0, 92, 26, 70};  // seconds of the scenes' music after which a tune begins; the next search hardly hears it again

// Several moods may share a sound. The sounds are effect ids, without the extension that
// findEffect adds.
constexpr struct {
    const char *mood, *sound;
} kMoodSounds[] = {
    {"bigstorm", "dialog/md_enraged"},
    {"storm", "dialog/md_enraged"},
    {"swear", "dialog/md_enraged"},
    {"damned", "dialog/md_shock"},
    {"shock", "dialog/md_shock"},
    {"wtf", "dialog/md_shock"},
    {"horns", "dialog/md_devil"},
    {"devil", "dialog/md_devil"},
    {"tears", "dialog/md_tears"},
    {"love", "dialog/md_love"},
    {"welldone", "dialog/md_goodjob"},
    {"goodjob", "dialog/md_goodjob"},
    {"nicecatch", "dialog/md_goodjob"},
    {"uh", "dialog/md_uh"},
    {"gears", "dialog/md_gears"},
    {"dot", "dialog/md_gears"},
    {"welcome", "dialog/md_go"},
    {"go", "dialog/md_go"},
    {"sing", "dialog/md_innocent"},
    {"angel", "dialog/md_innocent"},
    {"ringleft", "dialog/cellphone_light_fast_ringtone"},
    {"scream", "dialog/md_pilgrimscream"},
    {"detonator3", "dialog/beep_3"},
    {"detonator2", "dialog/beep_2"},
    {"detonator1", "dialog/beep_1"},
    {"detonatorerr", "dialog/beep_error"},
    {"kaboom", "dialog/kaboom_dbl_01"},
    {"fallingwoman", "dialog/cse_fallingwoman"},
    {"thankyou", "dialog/md_thankyou"},
    {"letsdothis", "dialog/md_letsgo"},
    {"hurry", "dialog/md_hurry"},
    {"hahaha", "dialog/md_haha_norm"},
    {"hahaevil", "dialog/md_haha_evil"},
    {"goodidea", "dialog/md_goodidea"},
};

CocosDenshion::SimpleAudioEngine* engine() { return CocosDenshion::SimpleAudioEngine::sharedEngine(); }

// The jingles of the game: they belong to the music for the player's switches.
bool isMusicalEffect(const std::string& id) { return id == "ho/ho_stageclear" || id == "case/cse_chapter" || id == "minigames/mg_end"; }

std::string findFile(const std::string& name) {
    const std::string path = utils::resolveSoundPath(name);
    const std::string content = FileUtils::resolveContentPath(path), app = FileUtils::getBundlePath() + "data/app/" + path;
    // Content comes first, then the app's own data, then the path as it stands. Where the
    // assertion doesn't stop the program, the result is empty, and the music functions test for
    // that.
    const std::string found = !content.empty() ? content : FileUtils::fileExists(app) ? app : FileUtils::fileExists(path) ? path : "";
    CCAssert(!found.empty(), "SoundManager : File provided does not exist on the device: " + name);
    return found;
}

std::string findEffect(const std::string& id) {
    // Effect ids have no dot because the extension is added here; music ids bring theirs along.
    CCAssert(id.find('.') == std::string::npos, "SoundManager : Effect format not authorized !");
    return findFile(id + ".caf");
}

std::string findMusic(const std::string& id) {
    CCAssert(utils::getFileExtension(id) == "mp3", "SoundManager : BGM format not authorized !");
    return findFile(id);
}

}  // namespace

SoundManager* SoundManager::getInstance() {
    // Never deleted, so it can still be used by objects that are destroyed when the program ends.
    static auto* manager = new SoundManager;
    return manager;
}

void SoundManager::setSettings(SoundSettings* settings) {
    _settings = nullptr;  // what is read isn't written back
    if (settings) {
        setSoundEnabled(settings->areSoundsEnabled());
        setMusicEnabled(settings->isMusicEnabled());
    }
    _settings = settings;
}

void SoundManager::setSoundEnabled(bool on) {
    if (on != _soundEnabled) {
        _soundEnabled = on;
        if (!on) stopAllEffects();
    }
    if (_settings) _settings->setSoundsEnabled(on);
}

void SoundManager::setMusicEnabled(bool on) {
    if (on != _musicEnabled) {
        // Goes straight to the engine: stopBackgroundMusic() here would clear _musicRequested, and
        // the music wouldn't come back when switched on.
        if (!on) engine()->stopBackgroundMusic();
        // Has to be set before the music is played, as _startMusic looks at it.
        _musicEnabled = on;
        if (on && _musicRequested) playBackgroundMusic(_wanted.id, _wanted.loop, _musicVolume);
    }
    if (_settings) _settings->setMusicEnabled(on);
}

// --- effects

bool SoundManager::_mayPlay(const std::string& id) const { return isMusicalEffect(id) ? _musicEnabled : _soundEnabled; }

// Returns kNothing when the switch is off, which stopEffect and setEffectGain ignore, so callers
// needn't test for it.
unsigned SoundManager::playEffect(const std::string& id, bool loop) { return _mayPlay(id) ? engine()->playEffect(findEffect(id), loop) : kNothing; }

unsigned SoundManager::playEffectWithParams(const std::string& id, bool loop, float pitch, float pan, float gain) {
    return _mayPlay(id) ? engine()->playEffect(findEffect(id), loop, pitch, pan, gain) : kNothing;
}

void SoundManager::stopEffect(unsigned effect) {
    if (effect != kNothing) engine()->stopEffect(effect);
}

void SoundManager::stopAllEffects() { engine()->stopAllEffects(); }

void SoundManager::setEffectGain(unsigned effect, float gain) {
    if (effect != kNothing) engine()->setEffectGain(effect, gain);
}

// Begins at a gain of 0, whatever the effect has now; the first change comes with the next
// update().
void SoundManager::fadeEffect(unsigned effect, int ms, float targetGain) {
    _effectFades.push_back({effect, false, true, static_cast<float>(ms), 0, 0, targetGain});
}

// The caller has to give the present gain, as it isn't read from the engine.
void SoundManager::fadeOutEffect(unsigned effect, int ms, bool stopAtEnd, float fromGain) {
    _effectFades.push_back({effect, stopAtEnd, true, static_cast<float>(ms), 0, fromGain, 0});
}

void SoundManager::preloadEffect(const std::string& id) { engine()->preloadEffect(findEffect(id)); }

void SoundManager::preloadEffects(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) preloadEffect(id);
}

void SoundManager::unloadEffect(const std::string& id) { engine()->unloadEffect(findEffect(id)); }

void SoundManager::unloadEffects(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) unloadEffect(id);
}

// An unknown mood gives an empty text.
std::string SoundManager::getMoodSound(const std::string& mood) {
    for (const auto& entry : kMoodSounds) {
        if (mood == entry.mood) return entry.sound;
    }
    return "";
}

// --- music

// A music that is asked for while music is off is remembered, and starts when it is switched on.
void SoundManager::_startMusic(const Music& music) {
    if (_musicEnabled) {
        const std::string path = findMusic(music.id);
        // Leaves before anything is touched: a missing file doesn't stop the music that plays.
        if (path.empty()) return;
        // Has to come before _wanted is replaced, as it looks there for which music is ending, and
        // before the request is noted, as it clears it.
        stopBackgroundMusic();
        engine()->setBackgroundMusicVolume(music.volume);  // from its first moment on
        engine()->playBackgroundMusic(path, music.loop);
        if (music.position >= 1) engine()->seekBackgroundMusic(static_cast<unsigned>(music.position));
    }
    _wanted = music;
    _musicRequested = true;
    _isMusicHeld = false;
}

void SoundManager::playBackgroundMusic(const std::string& id, bool loop, float volume) { playBackgroundMusicLoop(id, loop, kFadeIn, 0, volume); }

// The id alone isn't enough, since _wanted is also set while music is off.
bool SoundManager::_isPlaying(const std::string& id) const { return _wanted.id == id && engine()->isBackgroundMusicPlaying(); }

void SoundManager::playBackgroundMusicLoop(const std::string& id, bool loop, int ms, float startVolume, float targetVolume) {
    _playMusic({id, loop, startVolume, 0}, ms, targetVolume);
}

// A music that already plays isn't started again and ignores the position; only its volume is
// faded.
void SoundManager::_playMusic(const Music& music, int ms, float volume) {
    if (_isPlaying(music.id)) _musicRequested = true;  // it may have been on its way out
    else _startMusic(music);
    fadeMusicToKeep(static_cast<float>(ms), volume);
}

void SoundManager::playMainMusic(bool fadeIn) {
    // Holds for any music that is wanted and playing, not just the main one.
    if (_musicRequested && engine()->isBackgroundMusicPlaying()) return;
    // A phrase at 15 starts at 14 with a fade of one second; phrase 0 can't go below 0.
    const int start = fadeIn ? std::max(0, _mainPhrase - 1) : _mainPhrase;  // the phrase begins when the music has faded in
    _playMusic({kMainMusic, true, fadeIn ? 0 : kMainMusicVolume, start}, fadeIn ? kFadeIn : 0, kMainMusicVolume);
}

void SoundManager::playSceneMusic() {
    // Takes the next tune only when the music really starts, in the order 0, 92, 26, 70 and then 0
    // again.
    const int position = _isPlaying(kSceneMusic) ? 0 : kSceneTunes[_sceneTune++ % std::size(kSceneTunes)];
    _playMusic({kSceneMusic, true, 0, position}, kFadeIn, kSceneMusicVolume);
}

void SoundManager::pauseMusic(bool fadeOut) {
    // While music is off, a remembered request is left alone and still starts when it is switched
    // on.
    if (!_musicEnabled) return;
    if (fadeOut) fadeOutMusic(true, 2000);
    else stopBackgroundMusic();
}

void SoundManager::stopBackgroundMusic() {
    _musicRequested = false;
    if (!engine()->isBackgroundMusicPlaying()) return;
    // Read before the engine stops. In whole seconds, a stop at 12 gives 12 / 5 * 5 + 5 = 15,
    // where the main music goes on next time.
    if (_wanted.id == kMainMusic) _mainPhrase = engine()->backgroundMusicCurrentTime() / kPhrase * kPhrase + kPhrase;
    engine()->stopBackgroundMusic();
}

void SoundManager::setMusicVolume(float volume) {
    if (!_musicEnabled) {
        engine()->setBackgroundMusicVolume(0);
        _wanted.volume = 0;
    } else if (engine()->isBackgroundMusicPlaying()) {
        // Kept in step with the engine, so that music resumed later starts at the volume it had
        // reached.
        _wanted.volume = volume;
        engine()->setBackgroundMusicVolume(volume);
    } else {
        _wanted.volume = 0.5f;
    }
}

void SoundManager::fadeMusicTo(bool stopAtEnd, float ms, float target) {
    // Starts from the present volume, so a fade that replaces a running one doesn't jump.
    _musicFade = {kNothing, stopAtEnd, true, ms, 0, engine()->getBackgroundMusicVolume(), target};
    // The request ends with the beginning of the fade, so music on its way out isn't resumed. A
    // target that is kept is remembered for the music switch.
    if (stopAtEnd) _musicRequested = false;
    else _musicVolume = target;
}

void SoundManager::preloadBackgroundMusic(const std::string& id) {
    const std::string path = findMusic(id);
    if (!path.empty()) engine()->preloadBackgroundMusic(path);
}

// --- time

float SoundManager::Fade::advance(float ms) {
    elapsed += ms;
    active = elapsed < duration;
    // From 0 to 0.4 in 1000 ms, 250 ms give 0.1. A duration of 0 ends in the first step and never
    // reaches the division.
    return active ? start + (target - start) * elapsed / duration : target;
}

void SoundManager::update(float dt) {
    _resumeMusic();
    if (_musicFade.active) {
        setMusicVolume(_musicFade.advance(dt * 1000));
        // Stops only after the last volume has been set.
        if (!_musicFade.active && _musicFade.stopAtEnd) stopBackgroundMusic();
    }
    for (Fade& fade : _effectFades) {
        setEffectGain(fade.effect, fade.advance(dt * 1000));
        if (!fade.active && fade.stopAtEnd) stopEffect(fade.effect);
    }
    // Removed after the loop, as erasing inside it would invalidate its iterators.
    _effectFades.erase(std::remove_if(_effectFades.begin(), _effectFades.end(), [](const Fade& fade) { return !fade.active; }), _effectFades.end());
}

void SoundManager::applicationDidBecomeInactive() {
    // The position is saved before the engine is told, for _resumeMusic to start from.
    if (_musicRequested) _wanted.position = engine()->backgroundMusicCurrentTime();
    _isMusicHeld = false;
    engine()->applicationDidBecomeInactive();
}

void SoundManager::applicationDidBecomeActive() {
    engine()->applicationDidBecomeActive();
    _isMusicHeld = true;
    // Tries at once; if the engine can't play yet, the flag stays set and each update() tries
    // again.
    _resumeMusic();
}

// Without a sound device it waits for one.
void SoundManager::_resumeMusic() {
    if (!_isMusicHeld || !_musicRequested || !engine()->canPlayBackgroundMusic()) return;
    _isMusicHeld = false;
    _startMusic(Music(_wanted));
}

}  // namespace vorlane
