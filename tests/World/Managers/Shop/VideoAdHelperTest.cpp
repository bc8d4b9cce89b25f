/*
 * Checks which advertisement is shown, how it plays and what it pays. The fixture ships three tiny
 * films whose numbers of frames tell them apart. The helper watch plays one to its end by moving
 * the clock a second at a time and running the calls that were put off, and the tests compare the
 * lengths it answers.
 */
#include "Managers/Shop/VideoAdHelper.h"

#include <set>

#include "World/GameTest.h"
#include "cocos2d/textures/CCImage.h"
#include "gaf/GAFAnimatedObject.h"
#include "support/Canvas.h"
#include "system/Threads.h"

using namespace vorlane;

namespace {

struct Watcher : VideoAdDelegate {
    explicit Watcher(VideoKind watched) : kind(watched) {}
    int getRewardedVideoKind() const override { return kind; }
    int getVideoReward() const override { return 7; }
    const VideoKind kind;
};

// Three advertisements, told from each other by their length.
struct VideoAdHelperTest : GameTest {
    VideoAdHelperTest() {
        Canvas::open();
        CCImage image;
        const std::string pixel = "\xFF\xFF\xFF\xFF";
        image.initWithImageData(pixel.data(), 4, CCImage::kFmtRawData, 1, 1);
        // The file is shipped empty just to get its path, and the picture is then written over it.
        image.saveToFile(folders.ship("data/app/adverts/dot.png", ""));
        for (const std::string frames : {"10", "20", "30"}) {
            folders.ship("data/app/adverts/" + frames + ".gaf",
                         R"({"size": [8, 8], "origin": [4, 4], "parts": [{"picture": "dot.png", "keys": [[1, 4, 4, 1, 1, 0, 255]]}], "frames": )" +
                             frames + "}");
        }
    }

    // Searches the node and then its children in depth and answers the first film, or null if
    // there is none.
    static GAFAnimatedObject* findFilm(CCNode* node = CCDirector::sharedDirector()->getOverlay()) {
        auto* film = dynamic_cast<GAFAnimatedObject*>(node);
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            if (!film) film = findFilm(child);
        }
        return film;
    }

    // Watches a video to its end. Answers the length of its film.
    int watch(VideoKind kind) {
        Watcher watcher(kind);
        watcher.watchVideoAd();
        // Holds on to the film, as its frames are still asked for after the video has ended and
        // left the overlay.
        const RefPtr<GAFAnimatedObject> film = findFilm();
        // No film has the length 0, so a video that did not open fails the comparisons of the
        // tests.
        if (!film) return 0;
        for (int second = 1; VideoAdHelper::getInstance()->isPlaying(); ++second) {
            ++now;
            os::makeLaterCalls();
            if (second != 2) continue;
            // A film takes five seconds whatever its length, so after two of them two fifths have
            // passed: frame 5 of 10, 9 of 20 or 13 of 30.
            EXPECT_EQ(film->getCurrentFrame(), 1 + film->getTotalFrames() * 2 / 5);
        }
        return film->getTotalFrames();
    }
};

}  // namespace

TEST_F(VideoAdHelperTest, ShowsAnotherAdvertisementEachTime) {
    // A braced list is evaluated from left to right, so the energy video comes first. Both kinds
    // share the memory of what was shown, and it outlasts the restart, which leaves the third film
    // for the last call.
    std::set<int> seen{watch(kEnergyVideo), watch(kCoinVideo)};
    restart();
    const int last = watch(kEnergyVideo);
    seen.insert(last);
    EXPECT_EQ(seen, (std::set<int>{10, 20, 30}));
}

TEST_F(VideoAdHelperTest, DoesNotBeginTheDayWithYesterdaysLastOne) {
    for (int day = 0; day < 4; ++day) {
        // From the second round on this is another video on the day that the round before has
        // begun, so the last one of a day is compared with the first of the next.
        const int last = watch(kEnergyVideo);
        now += 86400;
        EXPECT_NE(watch(kEnergyVideo), last);
    }
}

TEST_F(VideoAdHelperTest, PaysWhatThePlayerWasTold) {
    const int energy = player().getEnergy(), coins = player().getCoins();
    watch(kEnergyVideo);
    watch(kCoinVideo);
    EXPECT_EQ(player().getEnergy(), energy + 7);
    EXPECT_EQ(player().getCoins(), coins + 7);
}
