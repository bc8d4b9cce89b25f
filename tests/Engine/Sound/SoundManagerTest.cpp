/*
 * Plays, fades and switches music through the manager and reads volume and position from the audio
 * engine. The clock is frozen, so a piece stays at the position where it was started or sought,
 * and a position that changes shows a new start. Fades advance through run(), which calls update()
 * in steps of a tenth of a second.
 */
#include "Sound/SoundManager.h"

#include <gtest/gtest.h>

#include "audio/SimpleAudioEngine.h"
#include "support/TemporaryFolders.h"
#include "system/Device.h"

using namespace vorlane;

namespace {

// Two minutes of silence.
std::string makeMusic() {
    constexpr char header[] = "RIFF\x24\x53\x07\0WAVEfmt \x10\0\0\0\1\0\1\0\xA0\x0F\0\0\xA0\x0F\0\0\1\0\x08\0data\0\x53\x07";
    // sizeof counts the closing zero of the string too, which the header needs as its last byte.
    return std::string(header, sizeof header) + std::string(480000, '\x80');
}

struct Music : testing::Test {
    Music() {
        os::setTime([now = os::getTimeMillis()] { return now; });  // a piece is where it was asked to be
        for (const char* name : {"bgm_main.mp3", "scene.mp3", "ho/ho_bgm.mp3"}) folders.ship(std::string("data/app/sound/") + name, makeMusic());
    }
    ~Music() override {
        // The manager is shared by all tests, so music left playing would reach into the next one.
        manager->stopBackgroundMusic();
        os::setTime(nullptr);
    }

    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) manager->update(0.1f);
    }

    TemporaryFolders folders;
    SoundManager* manager = SoundManager::getInstance();
    CocosDenshion::SimpleAudioEngine* engine = CocosDenshion::SimpleAudioEngine::sharedEngine();
};

}  // namespace

TEST_F(Music, ComesBackAsLoudAsItWas) {
    manager->playMainMusic(true);
    run(2);
    for (int i = 0; i < 2; ++i) {
        manager->setMusicEnabled(false);
        manager->setMusicEnabled(true);
        run(0.3f);  // the fade isn't over yet
    }
    run(2);
    // The volume to return to is the one asked for, not the one the unfinished fade had reached
    // when the music was switched off.
    EXPECT_FLOAT_EQ(engine->getBackgroundMusicVolume(), 0.4f);
}

TEST_F(Music, SwitchedOnAgainPlaysNothingWhereTheGameIsSilent) {
    manager->playBackgroundMusic("scene.mp3", true, 0.2f);
    run(2);
    manager->fadeOutMusic(true, 2000);
    // The fade takes two seconds. The first round is halfway through it, the second a second past
    // its end.
    for (const float seconds : {1, 2}) {  // on its way out, and gone
        run(seconds);
        manager->setMusicEnabled(false);
        manager->setMusicEnabled(true);
        EXPECT_FALSE(engine->isBackgroundMusicPlaying());
    }
    manager->setMusicEnabled(false);
    manager->playMainMusic(true);
    manager->setMusicEnabled(true);
    EXPECT_TRUE(engine->isBackgroundMusicPlaying());  // it was asked for meanwhile
}

TEST_F(Music, MainMusicFollowsOneThatStillFadesAway) {
    manager->playBackgroundMusic("scene.mp3", true, 0.2f);
    run(2);
    manager->fadeOutMusic(true, 2000);
    run(1);
    manager->playMainMusic(true);
    run(3);
    // The old fade would have ended a second after the main music began, and must not silence it.
    EXPECT_TRUE(engine->isBackgroundMusicPlaying());
    EXPECT_FLOAT_EQ(engine->getBackgroundMusicVolume(), 0.4f);
}

TEST_F(Music, MainMusicGoesOnWithItsNextPhrase) {
    manager->playMainMusic(true);
    engine->seekBackgroundMusic(31);
    manager->pauseMusic(false);
    manager->playMainMusic(true);
    // Without a fade the music starts on the phrase itself, at 35, and with one a second earlier.
    // In the same way 70 leads to 74 below. The position is remembered even when another piece
    // took over without a pause.
    EXPECT_EQ(engine->backgroundMusicCurrentTime(), 34);  // it begins at 35, when the music has faded in
    manager->pauseMusic(false);
    manager->playMainMusic(false);
    EXPECT_EQ(engine->backgroundMusicCurrentTime(), 35);
    engine->seekBackgroundMusic(70);
    manager->playBackgroundMusic("scene.mp3", true, 0.4f);  // takes its place without a word
    manager->fadeOutMusic(true, 1000);
    manager->playMainMusic(true);
    EXPECT_EQ(engine->backgroundMusicCurrentTime(), 74);
}

TEST_F(Music, WhatPlaysIsNotStartedAgain) {
    manager->playBackgroundMusic("scene.mp3", true, 0.4f);
    run(2);
    engine->seekBackgroundMusic(7);
    for (const bool isLeaving : {false, true}) {
        if (isLeaving) manager->fadeOutMusic(true, 2000);
        run(1);
        manager->playBackgroundMusicLoop("scene.mp3", true, 1000, 0, 0.2f);
        // Halfway through its fade the piece is at about 0.1, half of 0.2. The new fade has to go
        // on from there and not from silence.
        EXPECT_GT(engine->getBackgroundMusicVolume(), 0.09f);
        run(3);
        EXPECT_EQ(engine->backgroundMusicCurrentTime(), 7);
        EXPECT_FLOAT_EQ(engine->getBackgroundMusicVolume(), 0.2f);
    }
}

TEST_F(Music, EachSearchBeginsWithAnotherTune) {
    // No tune begins at -1, so the first search passes whatever it picks.
    int before = -1;
    for (int search = 0; search < 6; ++search) {
        manager->playSceneMusic();
        const int tune = engine->backgroundMusicCurrentTime();
        EXPECT_NE(tune, before);
        manager->playSceneMusic();  // the drive has begun it already
        EXPECT_EQ(engine->backgroundMusicCurrentTime(), tune);
        manager->stopBackgroundMusic();
        before = tune;
    }
}
