#include "Sound/SoundManager.h"

#include <gtest/gtest.h>

#include "audio/SimpleAudioEngine.h"
#include "support/TemporaryFolders.h"

using namespace vorlane;

namespace {

// A minute of silence.
std::string makeMusic() {
    constexpr char header[] = "RIFF\x24\x53\x07\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\0\x53\x07";
    return std::string(header, sizeof header) + std::string(480000, '\x80');
}

struct Music : testing::Test {
    Music() {
        for (const char* name : {"bgm_main.mp3", "scene.mp3"}) folders.ship(std::string("data/app/sound/") + name, makeMusic());
    }
    ~Music() override { manager->stopBackgroundMusic(); }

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
    EXPECT_FLOAT_EQ(engine->getBackgroundMusicVolume(), 0.4f);
}

TEST_F(Music, SwitchedOnAgainPlaysNothingWhereTheGameIsSilent) {
    manager->playBackgroundMusic("scene.mp3", true, 0.2f);
    run(2);
    manager->fadeOutMusic(true, 2000);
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
    EXPECT_TRUE(engine->isBackgroundMusicPlaying());
    EXPECT_FLOAT_EQ(engine->getBackgroundMusicVolume(), 0.4f);
}
