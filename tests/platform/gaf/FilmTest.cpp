/*
 * Writes small films as text into temporary folders, loads them and checks where their parts are
 * drawn, how frames follow the time and what is reported at the end. A single template serves as
 * the valid film; tests fill in its origin and some add or spoil a piece of it. Playback is driven
 * by calling `update` by hand, so the results depend on the given seconds alone. The last tests
 * cover the glow around a picture, faulty films and layout files that play a sequence.
 */
#include <gtest/gtest.h>

#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCImage.h"
#include "gaf/GAFAnimatedObject.h"
#include "support/Canvas.h"
#include "support/TemporaryFolders.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace {

constexpr ccColor4B kRed{255, 0, 0, 255}, kBlack{0, 0, 0, 255};

// A red square that moves to the right over ten frames, one frame a tenth of a second.
constexpr char kFilm[] = R"({"rate": 10, "frames": 10, "size": [100, 60], "origin": ORIGIN,
    "sequences": {"near": [1, 4], "far": [5, 10]}, "labels": {"half": 6},
    "parts": [{"picture": "red.png", "keys": [[1, 10, 10, 1, 1, 0, 255], [10, 100, 10, 1, 1, 0, 255]]}]})";

class Film : public testing::Test {
protected:
    void SetUp() override {
        Canvas::open();
        CCImage image;
        std::string pixels;
        // 400 pixels of four bytes make the 1600 bytes of a 20 by 20 picture. They are added as a
        // list of characters because a string literal would end at the first zero byte.
        for (int i = 0; i < 400; ++i) pixels += {'\xFF', '\0', '\0', '\xFF'};
        image.initWithImageData(pixels.data(), 1600, CCImage::kFmtRawData, 20, 20);
        image.saveToFile(folders.shipped + "red.png");
    }

    GAFAsset* ship(const std::string& name, const std::string& origin = "[0, 0]") {
        std::string text = kFilm;
        // The template is no valid JSON until this placeholder of six letters is replaced.
        text.replace(text.find("ORIGIN"), 6, origin);
        return GAFAsset::create(folders.ship(name, text));
    }

    const TemporaryFolders folders;
};

// Frames are gathered as text, so that one comparison shows a frame that is missing, doubled or
// out of order.
struct Listener : GAFAnimationPlaybackDelegate {
    void onAnimationFinished(GAFAnimatedObject*) override { ++ends; }
    void onFrameEvent(GAFAnimatedObject*, int frame) override { frames += std::to_string(frame) + " "; }
    int ends = 0;
    std::string frames;
};

}  // namespace

TEST_F(Film, hangsFromItsOriginAndMovesItsParts) {
    GAFAnimatedObject* film = ship("corner.gaf")->createObject();
    film->setPosition(200, 300);
    // The key (10, 10) is the middle of the square, counted to the right and down from the origin.
    // It covers 200 to 220 across and 280 to 300 up; in frame 10 the middle is at 100 and the left
    // edge at 290.
    EXPECT_TRUE(Canvas::draw(film).shows(kRed, {200, 280, 20, 20}));
    EXPECT_TRUE(film->setFrame(10));
    const Picture moved = Canvas::draw(film);
    EXPECT_TRUE(moved.shows(kRed, {290, 280, 20, 20}));
    EXPECT_TRUE(moved.shows(kBlack, {200, 280, 80, 20}));

    GAFAnimatedObject* centred = ship("middle.gaf", "[50, 30]")->createObject();
    centred->setPosition(200, 300);
    // The origin (50, 30) puts the square's middle 40 to the left of the film's position and 20
    // above it, at (160, 320).
    EXPECT_TRUE(Canvas::draw(centred).shows(kRed, {150, 310, 20, 20}));
}

// From the first sequence to the second one it turns upside down, about the middle.
TEST_F(Film, movesAsAWholeAndGoesToItsNextPoseOnAShortWay) {
    std::string text = kFilm;
    text.replace(text.find("ORIGIN"), 6, "[0, 0]");
    // The pose turns by 180 degrees between frames 4 and 5, which is just the border between the
    // two sequences.
    text.insert(text.find("\"parts\""), R"("pose": [[4, 50, 30, 1, 1, 0, 255], [5, 50, 30, 1, 1, 180, 255]], )");
    GAFAnimatedObject* film = GAFAsset::create(folders.ship("pose.gaf", text))->createObject(true);
    film->setPosition(200, 300);
    const auto place = [film] { return static_cast<CCNode*>(film->getChildren()->objectAtIndex(0))->getPosition(); };
    // In frame 5 the part is at x = 50 and, counted upwards in a film 60 high, at y = 50. Turned
    // about (50, 30) it comes to (50, 10).
    EXPECT_TRUE(film->playSequence("far", true));  // unseen, at once
    EXPECT_NEAR(50, place().x, 0.01f);
    EXPECT_NEAR(10, place().y, 0.01f);
    EXPECT_TRUE(film->playSequence("near", true));
    EXPECT_EQ(CCPoint(10, 50), place());

    // From here on the film is on stage, and the turn takes time: right after the change the part
    // has the x of frame 5 but the old, upright pose.
    film->onEnter();
    EXPECT_TRUE(film->playSequence("far", true));
    EXPECT_EQ(CCPoint(50, 50), place());
    film->update(0.301f);
    // The film has played on meanwhile; going back to frame 5 makes the place comparable with the
    // one above.
    film->setFrame(5);
    EXPECT_NEAR(10, place().y, 0.01f);
    film->onExit();
}

TEST_F(Film, playsOnceAndTellsItsEndAFrameLater) {
    GAFAnimatedObject* film = ship("a.gaf")->createObjectAndRun(false);
    Listener listener;
    film->setPlaybackDelegate(&listener);
    // Slightly more than a tenth each, so that rounding can't leave a step short of its frame.
    // Nine steps lead from frame 1 to 10.
    for (int i = 0; i < 9; ++i) film->update(0.101f);
    EXPECT_EQ(10, film->getCurrentFrame());
    EXPECT_FALSE(film->isPlaying());
    EXPECT_EQ(0, listener.ends);
    film->update(0.1f);
    film->update(0.1f);
    EXPECT_EQ(1, listener.ends);
    // Frame 1 isn't in the list, as the film stands there before the first update.
    EXPECT_EQ("2 3 4 5 6 7 8 9 10 ", listener.frames);

    film->start();
    EXPECT_EQ(1, film->getCurrentFrame());
    film->setSpeed(0.5f);
    // Half speed turns 0.41 seconds into 0.205, which is two frames after the first.
    film->update(0.41f);
    EXPECT_EQ(3, film->getCurrentFrame());
}

TEST_F(Film, loopsInsideItsSequence) {
    GAFAnimatedObject* film = ship("a.gaf")->createObject();
    EXPECT_TRUE(film->playSequence("far", true));
    EXPECT_EQ(5, film->getCurrentFrame());
    // Four and a half frames after 5 is 9. One more makes 5.5, and as a round lasts five frames,
    // that is frame 5 again.
    film->update(0.45f);
    EXPECT_EQ(9, film->getCurrentFrame());
    film->update(0.1f);  // the last frame looks like the first, and takes no time of its own
    EXPECT_EQ(5, film->getCurrentFrame());
    // Thousands of rounds in a single step must neither stop the film nor lead out of the
    // sequence.
    film->update(1000);
    EXPECT_TRUE(film->isPlaying());

    // What does not exist leaves it as it was.
    film->setFrame(7);
    EXPECT_FALSE(film->playSequence("missing", false));
    EXPECT_FALSE(film->gotoAndStop("missing"));
    EXPECT_FALSE(film->setFrame(11));
    EXPECT_FALSE(film->setFrame(0));
    EXPECT_EQ(7, film->getCurrentFrame());
    EXPECT_TRUE(film->isPlaying());
    EXPECT_EQ(std::vector<std::string>{"half"}, film->getFrameLabels());
    EXPECT_TRUE(film->gotoAndStop("half"));
    EXPECT_EQ(6, film->getCurrentFrame());
    EXPECT_FALSE(film->isPlaying());
}

TEST_F(Film, givesAStillOfItsFrame) {
    GAFAnimatedObject* film = ship("a.gaf", "[50, 30]")->createObject();
    film->setFrame(6);
    film->setPosition(200, 300);
    const Picture live = Canvas::draw(film);
    // The film would be invisible under this panel. The still has to look like the film drawn
    // before, without the opacity it inherits.
    CCNodeRGBA* clearPanel = CCNodeRGBA::create();
    clearPanel->setCascadeOpacityEnabled(true);
    clearPanel->setOpacity(0);
    clearPanel->addChild(film);
    for (const bool powerOfTwo : {false, true}) {
        CCSprite* still = film->renderToSprite(powerOfTwo);
        ASSERT_TRUE(still);
        // The still holds its picture upside down, so it is flipped for the comparison.
        still->setFlipY(true);
        EXPECT_EQ(live, Canvas::draw(still)) << powerOfTwo;
    }
}

TEST_F(Film, glowsAroundAPicture) {
    CCSprite* sprite = CCSprite::create(folders.shipped + "red.png");
    CCSprite* glow = gafCreateGlow(sprite, {0, 0, 255, 255}, {10, 10});
    ASSERT_TRUE(glow);
    // The picture's 20 points and a margin of 10 on both sides. Around (100, 100) the picture
    // begins at 90, so 87 lies close to its edge and 81 near the rim, where the blue is weaker.
    EXPECT_EQ(CCSize(40, 40), glow->getContentSize());
    glow->setPosition(100, 100);
    const Picture picture = Canvas::draw(glow);
    EXPECT_TRUE(picture.shows(kRed, {90, 90, 20, 20}));
    EXPECT_GT(picture.at(87, 100).b, 60);
    EXPECT_LT(picture.at(81, 100).b, picture.at(87, 100).b);
    EXPECT_EQ(0, picture.at(87, 100).r);
}

TEST_F(Film, isNullWhenMissingOrBroken) {
    EXPECT_FALSE(GAFAsset::create("missing.gaf"));
    // Each pair spoils one thing: a picture that doesn't exist, no speed, a huge size, a sequence
    // beyond the last frame, a key that is too short, a negative label, two keys at one frame, no
    // parts, no opening brace.
    const std::pair<const char*, const char*> faults[] = {
        {"red.png", "blue.png"},
        {"\"rate\": 10", "\"rate\": 0"},
        {"[100, 60]", "[1e9, 60]"},
        {"[5, 10]", "[5, 11]"},
        {", 255]]", "]]"},
        {"\"half\": 6", "\"half\": -1"},
        {"[1, 10, 10,", "[10, 10, 10,"},
        {"\"parts\"", "\"part\""},
        {"{", ""},
    };
    for (const auto& [from, to] : faults) {
        std::string text = kFilm;
        text.replace(text.find("ORIGIN"), 6, "[0, 0]");
        // `replace` throws when the text isn't found, so a changed template can't turn a case into
        // a test of nothing.
        text.replace(text.find(from), std::string(from).size(), to);
        EXPECT_FALSE(GAFAsset::create(folders.ship("broken.gaf", text))) << to;
    }
}

namespace {

struct Waiting : CCObject {
    void onEnd() { ++ends; }
    int ends = 0;
};

}  // namespace

TEST_F(Film, reportsTheEndOfALayoutFileEvenWhenItIsMissing) {
    const auto waiting = RefPtr<Waiting>::adopt(new Waiting);
    EXPECT_FALSE(ccReadLayoutFile(folders.shipped, "missing.ccbi", "loop", waiting, &Waiting::onEnd));
    // The end is reported from a later call and not from inside the reading, so the caller has the
    // result before it hears of the end.
    EXPECT_EQ(0, waiting->ends);
    os::makeLaterCalls();
    EXPECT_EQ(1, waiting->ends);

    ship("intro.ccbi");
    CCNode* intro = ccReadLayoutFile(folders.shipped, "intro.ccbi", "near", waiting, &Waiting::onEnd);
    ASSERT_TRUE(intro);
    // The sequence has only four frames; the updates beyond it must not report the end again.
    for (int i = 0; i < 10; ++i) intro->update(0.1f);
    EXPECT_EQ(2, waiting->ends);

    auto gone = RefPtr<Waiting>::adopt(new Waiting);
    ccReadLayoutFile(folders.shipped, "missing.ccbi", "loop", gone, &Waiting::onEnd);
    // The target goes while its call is still waiting. Nothing is compared here: the later calls
    // just have to get by without it.
    gone.reset();
    os::makeLaterCalls();
}
