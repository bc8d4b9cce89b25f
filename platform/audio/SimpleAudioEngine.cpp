/*
 * Turns the engine's calls into work for the mixer, the music stream and the effect store, and
 * keeps a sound device that pulls the mix through a callback. While there is no device, catchUp
 * moves music and effects on by the clock, so calls that ask for the time or start something go
 * through it first. State has no lock of its own, so the public methods belong on one thread.
 */
#include "audio/SimpleAudioEngine.h"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <cstring>

#include "audio/Mixer.h"
#include "audio/SoundStore.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "system/Device.h"

namespace CocosDenshion {

namespace {

// Runs on the device's thread. A Frame is laid out like the two interleaved floats of the format
// asked for, so 8192 bytes are 1024 frames.
void fillBuffer(void* mixer, Uint8* bytes, int size) {
    static_cast<Mixer*>(mixer)->render(reinterpret_cast<Frame*>(bytes), static_cast<std::size_t>(size) / sizeof(Frame));
}

// Without a sound device the system's sound library writes a page of errors to the terminal; one line of ours says it.
void ignoreError(const char* file, int line, const char* function, int error, const char* format, ...) {}

// Has to come before the audio system starts. The library is left open, since it holds the
// handler; where it is absent, nothing happens.
void silenceSystemLibrary() {
    void* library = dlopen("libasound.so.2", RTLD_LAZY);
    if (void* setHandler = library ? dlsym(library, "snd_lib_error_set_handler") : nullptr) {
        reinterpret_cast<int (*)(decltype(&ignoreError))>(setHandler)(ignoreError);
    }
}

// The "dummy" driver, which off-screen windows choose, counts as no device: there the game's own time holds for sounds too.
SDL_AudioDeviceID openDevice(Mixer& mixer) {
    SDL_AudioSpec wanted = {};
    wanted.freq = kFramesPerSecond;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = fillBuffer;
    wanted.userdata = &mixer;
    silenceSystemLibrary();
    SDL_AudioDeviceID device = 0;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && std::strcmp(SDL_GetCurrentAudioDriver(), "dummy") != 0) {
        // With no changes allowed, SDL converts for the device itself, and the callback gets the
        // format above in any case.
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
    // SDL opens devices paused.
    if (device != 0) SDL_PauseAudioDevice(device, 0);
    return device;
}

// Own files and shipped ones; an empty path is none.
std::string fullPath(const std::string& path) { return path.empty() ? "" : cocos2d::CCFileUtils::sharedFileUtils()->fullPathForFilename(path); }

}  // namespace

// The mixer stands before the device, because opening one may start the callback on it at once.
struct SimpleAudioEngine::State {
    Mixer mixer;
    SDL_AudioDeviceID device = openDevice(mixer);
    int64_t silentSince = os::getTimeMillis();
    std::chrono::steady_clock::time_point nextSearch;
    std::chrono::seconds searchPause{2};
    SoundStore sounds;
    unsigned lastId = 0;
    std::shared_ptr<Music> music;
    int musicStoppedAt = 0;
    float musicVolume = 1;

    // Without a device nobody fetches the sound, so the game's clock moves it on.
    void catchUp() {
        if (device != 0) return;
        const int64_t now = os::getTimeMillis();
        // 20 ms make 882 frames. A clock that went back counts as no time, instead of turning into
        // a huge unsigned number.
        mixer.skip(static_cast<std::size_t>(std::max<int64_t>(0, now - silentSince)) * kFramesPerSecond / 1000);
        silentSince = now;
    }

    bool hasLostDevice() const { return device == 0 || SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED; }

    void findDevice() {
        catchUp();
        if (device != 0) SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);  // now another driver may be the right one
        device = openDevice(mixer);
        // The stamp stood still while a device played; if no new one is found, the next catchUp
        // would skip all that time.
        silentSince = os::getTimeMillis();
        if (device == 0) return;
        cocos2d::CCLog("Cocos2d: there is a sound device again");
        // A piece begun without a device has no decoder yet; one that is running is left as it is.
        if (music) music->startDecoding();
    }

    unsigned nextId() {
        do ++lastId;
        while (lastId == 0 || lastId == kMuteId || lastId == 0xFFFFFFFF);  // callers use the last one for "none"
        return lastId;
    }
};

SimpleAudioEngine* SimpleAudioEngine::sharedEngine() {
    // Nothing here deletes the engine, so the mixer stays valid for the device's thread.
    static auto* engine = new SimpleAudioEngine();
    return engine;
}

SimpleAudioEngine::SimpleAudioEngine() : _state(std::make_unique<State>()) {
    if (!canPlayBackgroundMusic()) cocos2d::CCLog("Cocos2d: no sound device, the game is silent");
}

SimpleAudioEngine::~SimpleAudioEngine() = default;

void SimpleAudioEngine::preloadBackgroundMusic(const std::string&) {}  // a stream begins at once in any case

void SimpleAudioEngine::playBackgroundMusic(const std::string& path, bool loop) {
    // This also catches up, so the new piece isn't charged with time from before it. The old one
    // is gone even when the file can't be read.
    stopBackgroundMusic();
    std::unique_ptr<SoundFile> file = SoundFile::open(fullPath(path), loop);
    if (!file) return;
    _state->music = std::make_shared<Music>(std::move(file), loop);
    if (_state->device != 0) _state->music->startDecoding();
    _state->mixer.setMusic(_state->music);
}

void SimpleAudioEngine::stopBackgroundMusic(bool) {
    // Asked before the piece is let go. A second stop finds none and keeps the time noted first.
    _state->musicStoppedAt = backgroundMusicCurrentTime();
    _state->mixer.setMusic(nullptr);
    _state->music.reset();
}

bool SimpleAudioEngine::isBackgroundMusicPlaying() {
    _state->catchUp();
    return _state->music && !_state->music->hasEnded();
}

float SimpleAudioEngine::getBackgroundMusicVolume() { return _state->musicVolume; }

void SimpleAudioEngine::setBackgroundMusicVolume(float volume) {
    _state->musicVolume = std::clamp(volume, 0.0f, 1.0f);
    _state->mixer.setMusicVolume(_state->musicVolume);
}

int SimpleAudioEngine::backgroundMusicCurrentTime() {
    _state->catchUp();
    return _state->music ? static_cast<int>(_state->music->getSeconds()) : _state->musicStoppedAt;
}

void SimpleAudioEngine::seekBackgroundMusic(unsigned seconds) {
    _state->catchUp();
    if (_state->music) _state->music->seek(seconds);
}

bool SimpleAudioEngine::canPlayBackgroundMusic() { return _state->device != 0; }

void SimpleAudioEngine::preloadEffect(const std::string& path) {
    if (!path.empty()) _state->sounds.addUser(fullPath(path));
}

void SimpleAudioEngine::unloadEffect(const std::string& path) {
    // There is an answer only when the last user has gone and the sound was once asked for. Its
    // loops would otherwise run on.
    if (const auto dropped = _state->sounds.removeUser(fullPath(path))) _state->mixer.stopLoops(dropped.get());
}

unsigned SimpleAudioEngine::playEffect(const std::string& path, bool loop) { return playEffect(path, loop, 1, 0, 1); }

unsigned SimpleAudioEngine::playEffect(const std::string& path, bool loop, float pitch, float pan, float gain) {
    _state->catchUp();
    // Waits here while a sound that isn't ready is decoded.
    std::shared_ptr<const Sound> sound = path.empty() ? nullptr : _state->sounds.get(fullPath(path));
    if (!sound) return kMuteId;
    const unsigned id = _state->nextId();
    _state->mixer.play(id, std::move(sound), loop, pitch, pan, gain);
    return id;
}

void SimpleAudioEngine::stopEffect(unsigned id) { _state->mixer.stop(id); }

void SimpleAudioEngine::stopAllEffects() { _state->mixer.stopAll(); }

void SimpleAudioEngine::setEffectGain(unsigned id, float gain) { _state->mixer.setGain(id, gain); }

void SimpleAudioEngine::setEffectsVolume(float volume) { _state->mixer.setEffectsVolume(std::clamp(volume, 0.0f, 1.0f)); }

void SimpleAudioEngine::keepDevice() {
    constexpr std::chrono::seconds kShortest(3), kLongest(60);  // more and more seldom on a computer without sound
    const auto now = std::chrono::steady_clock::now();
    if (now < _state->nextSearch) return;
    if (_state->hasLostDevice()) _state->findDevice();
    // Searches in vain double the pause from 2 s: 4, 8, 16, 32, then 60. With a device, its state
    // is looked at some 3 s later.
    _state->searchPause = _state->device == 0 ? std::min(2 * _state->searchPause, kLongest) : kShortest;
    _state->nextSearch = now + _state->searchPause;
}

void SimpleAudioEngine::applicationDidBecomeActive() { _state->mixer.setHalted(false); }

void SimpleAudioEngine::applicationDidBecomeInactive() {
    // Also notes the time, which backgroundMusicCurrentTime then goes on answering.
    stopBackgroundMusic();
    _state->mixer.setHalted(true);  // a device that is paused would break off in the middle of a wave
}

}  // namespace CocosDenshion
