/*
 * Feeds the director frames of chosen length and checks how many update steps reach a node in the
 * scene, when actions take effect and when objects without owners die. A second fixture renders
 * into a canvas: the view's swap callback copies the finished pixels into a static picture, which
 * the tests compare with expected rectangles. The last test needs no frames and checks only how
 * the shared view maps design points to window pixels.
 */
#include "cocos2d/director/CCDirector.h"

#include <unistd.h>

#include <filesystem>
#include <functional>
#include <numeric>

#include "../SceneTest.h"
#include "support/Canvas.h"
#include "system/Folders.h"

using namespace cocos2d;

namespace {

// Puts a node into the scene that writes down the length of each update it receives. The count and
// the sum of these steps tell how the director divided the frames.
class DirectorTest : public SceneTest {
protected:
    class Watch : public CCNode {
    public:
        void update(float dt) override { steps.push_back(dt); }
        std::vector<float> steps;
    };

    DirectorTest() {
        scene->addChild(watch);
        watch->scheduleUpdate();
    }

    const RefPtr<Watch> watch = RefPtr<Watch>::adopt(new Watch);
};

// Motions that are counted in steps keep their pace.
TEST_F(DirectorTest, TakesSixtyStepsASecondHoweverSlowTheFramesAre) {
    for (const int rate : {60, 45, 30, 17, 10, 6}) {
        watch->steps.clear();
        // 4 * rate frames of 1 / rate seconds make four seconds, so 4 * 60 = 240 steps are due at
        // each rate. At 45 frames a second a frame is worth 1.33 steps, so the part left over has
        // to be carried on. Where the last one falls may vary by one step.
        for (int i = 0; i < 4 * rate; ++i) frame(1.0 / rate);
        EXPECT_NEAR(static_cast<double>(watch->steps.size()), 240, 1) << rate;
        EXPECT_NEAR(std::accumulate(watch->steps.begin(), watch->steps.end(), 0.0), 4, 1e-3) << rate;
    }
}

TEST_F(DirectorTest, CountsASingleLongFrameAsAShortOne) {
    // Nothing, two seconds, a clock that ran backwards and half a second each count as one step of
    // 1/60, which makes four.
    for (const double measured : {0.0, 2.0, -5.0, 0.5}) frame(measured);
    EXPECT_EQ(watch->steps, std::vector<float>(4, 1 / 60.0f));
    watch->steps.clear();
    // The list above ended with a long frame too, so this 0.5 is the second in a row and no longer
    // an exception. It is cut to 0.2 seconds, or 12 steps; 0.175 gives 0.175 * 60 = 10.5, and 0.25
    // is cut to 12 again.
    for (const double measured : {0.5, 0.175, 0.25}) frame(measured);  // a slow computer
    EXPECT_NEAR(static_cast<double>(watch->steps.size()), 12 + 10.5 + 12, 1);
}

TEST_F(DirectorTest, WhatFadesInIsNeverSeenBefore) {
    struct Newcomer : CCNodeRGBA {
        void draw() override { seen.push_back(getOpacity()); }
        std::vector<int> seen;
    };
    const auto newcomer = RefPtr<Newcomer>::adopt(new Newcomer);
    // The callback creates the case in the middle of a frame: the node gets its action first and
    // enters the scene afterwards. It must already be transparent when that same frame is drawn.
    watch->runAction(CCCallFunc::create([&](CCNode*) {
        newcomer->runAction(CCFadeIn::create(0.125f));
        scene->addChild(newcomer);
    }));
    for (int i = 0; i < 3; ++i) {
        frame();
        newcomer->draw();
    }
    // The first frame shows the start of the fade. Each later one advances it by an eighth: 255 /
    // 8 = 31.875 becomes 31, and 255 * 2 / 8 = 63.75 becomes 63.
    EXPECT_EQ(newcomer->seen, (std::vector<int>{0, 31, 63}));
}

TEST_F(DirectorTest, StandsStillWhilePausedOrStopped) {
    watch->runAction(CCMoveBy::create(1, {64, 0}));
    // The move starts in this frame without covering any distance, so the position at the end
    // comes from the two later steps alone.
    frame();
    watch->steps.clear();
    const struct {
        std::function<void()> stop, goOn;
    } cases[] = {{[&] { director->pause(); }, [&] { director->resume(); }},
                 {[&] { director->stopAnimation(); }, [&] { director->startAnimation(); }}};
    for (const auto& one : cases) {
        one.stop();
        run(0.1875);
        one.goOn();
        // 0.1875 seconds would be 11 steps in normal running. Directly after going on they count
        // as one, so the time spent standing still is not made up for.
        frame(0.1875);
    }
    EXPECT_EQ(watch->steps, (std::vector<float>{1 / 60.0f, 1 / 60.0f}));
    // Two cases with one step each move the node by 2/60 of 64 points, about 2.13.
    EXPECT_NEAR(watch->getPositionX(), 64 * 2 / 60.0f, 1e-4);
}

TEST_F(DirectorTest, ObjectsThatNobodyKeepsAreGoneAfterTheFrame) {
    WeakPtr<CCNode> made, kept;
    // Both nodes are created without an owner. The one that becomes a child is held by its parent,
    // while the other has nothing but the autorelease pool.
    watch->runAction(CCCallFunc::create([&](CCNode* node) {
        made = CCNode::create();
        kept = CCNode::create();
        node->addChild(kept.get());
    }));
    // Runs later in the same frame and shows that the pool is not emptied between two actions.
    watch->runAction(CCCallFunc::create([&](CCNode*) { EXPECT_TRUE(made); }));
    frame();
    EXPECT_FALSE(made);
    EXPECT_TRUE(kept);
}

// The rest of this file draws.
class PictureTest : public SceneTest {
protected:
    // The canvas is opened first because the GL calls below need a context. Canvas pixels are half
    // as large as the design, 1024 by 768 for 2048 by 1536, so design lengths are halved in the
    // pictures.
    PictureTest() {
        Canvas::open();
        view->setFrameSize({Canvas::kWidth, Canvas::kHeight});
        view->setDesignResolutionSize(2048, 1536, kResolutionFixedHeight);
        // Takes the pixels at the moment when a frame is handed over. The lambda captures nothing,
        // which is why the counter and the picture are static.
        view->setSwapBuffers([] {
            ++presented;
            glReadPixels(0, 0, Canvas::kWidth, Canvas::kHeight, GL_RGBA, GL_UNSIGNED_BYTE, picture.rows());
        });
        director->setOpenGLView(view);
        // The counter outlives each test, so it starts again here, after the view has been set.
        presented = 0;
    }
    // The view is shared and stays after the fixture, so it must not keep a callback that writes
    // into this picture.
    ~PictureTest() override { view->setSwapBuffers(nullptr); }

    static int presented;
    static Picture picture;
    CCEGLView* const view = CCEGLView::sharedOpenGLView();
};

int PictureTest::presented;
Picture PictureTest::picture(Canvas::kWidth, Canvas::kHeight);

TEST_F(PictureTest, ShowsTheSceneAndWhatLiesAboveIt) {
    constexpr ccColor4B kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255};
    scene->addChild(CCLayerColor::create(kRed));
    CCNode* above = CCLayerColor::create(kBlue, 200, 200);
    // The overlay belongs to the director and not to the scene, yet what is added to it runs at
    // once and is drawn on top.
    director->getOverlay()->addChild(above);
    EXPECT_TRUE(above->isRunning());
    frame();
    EXPECT_EQ(presented, 1);
    // One draw for each of the two layers. The blue one is 200 design points wide and so covers
    // 100 pixels.
    EXPECT_EQ(director->getDrawCount(), 2);
    EXPECT_TRUE(picture.shows(kBlue, {0, 0, 100, 100}));
    EXPECT_TRUE(picture.shows(kRed, {100, 0, 924, 768}));
    // The overlay does not go away with the scene, so the layer has to be taken off by hand.
    above->removeFromParent();
}

TEST_F(PictureTest, LaunchImageFillsTheHeight) {
    constexpr ccColor4B kGreen{0, 255, 0, 255};
    // The process number keeps test programs that run at the same time out of each other's
    // folders.
    const std::string folder = testing::TempDir() + "launch" + std::to_string(getpid()) + "/";
    std::filesystem::create_directory(folder);
    Picture image(10, 20);
    std::fill_n(image.rows(), 10 * 20, kGreen);
    image.save(folder + "LaunchImage.png");
    const std::string resources = os::getResourcePath();
    os::setResourcePath(folder);
    // An image cached earlier must not be used in place of the one just saved.
    director->purgeCachedData();
    director->showLaunchImage();
    // The resource path holds for the whole process, so it is put back before anything is checked.
    os::setResourcePath(resources);
    std::filesystem::remove_all(folder);
    EXPECT_EQ(presented, 1);
    // An image of 10 by 20 grown to a height of 768 is 384 wide. That leaves (1024 - 384) / 2 =
    // 320 black pixels on either side.
    EXPECT_TRUE(picture.shows(kGreen, {(1024 - 384) / 2, 0, 384, 768}));
    EXPECT_TRUE(picture.shows({0, 0, 0, 255}, {0, 0, (1024 - 384) / 2, 768}));
}

TEST(View, LaysDesignPointsOverAnyWindow) {
    // The height stays 1536 and the width follows the window: 1366 * 1536 / 768 = 2732, and 1000 *
    // 1536 / 700 = 2194.3 becomes 2195. It does not fall below 2048, so the narrow window gets a
    // scale of 768 / 2048 and a picture 576 high with (1024 - 576) / 2 = 224 below it. Nor does it
    // pass 3328, which is 1664 pixels with (3000 - 1664) / 2 = 668 beside them.
    const struct {
        const char* what;
        CCSize atStart, later;
        float width;
        CCRect picture;
    } cases[] = {
        {"as designed", {1024, 768}, {1024, 768}, 2048, {0, 0, 1024, 768}}, {"wide", {1366, 768}, {1366, 768}, 2732, {0, 0, 1366, 768}},
        {"rounded up", {1000, 700}, {1000, 700}, 2195, {0, 0, 1000, 700}},  {"too narrow", {768, 1024}, {768, 1024}, 2048, {0, 224, 768, 576}},
        {"too wide", {3000, 768}, {3000, 768}, 3328, {668, 0, 1664, 768}},  {"resized", {1024, 768}, {2048, 768}, 2048, {512, 0, 1024, 768}},
    };
    CCEGLView* view = CCEGLView::sharedOpenGLView();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        view->setFrameSize(one.atStart);
        view->setDesignResolutionSize(2048, 1536, kResolutionFixedHeight);
        // A new frame size alone keeps the design width. In the last case the 1024 pixels of the
        // picture are merely centred in 2048, which leaves 512 on the left.
        view->setFrameSize(one.later);
        EXPECT_EQ(view->getDesignResolutionSize(), CCSize(one.width, 1536));
        EXPECT_EQ(view->getViewPortRect(), one.picture);
        const CCPoint corner = view->convertFromPixels({one.picture.getMaxX(), one.picture.getMaxY()});
        // The far corner of the picture must be the far corner of the design. Two points of
        // tolerance cover a width that was rounded up.
        EXPECT_LT(corner.getDistance({one.width, 1536}), 2);
    }
    view->setFrameSize({1366, 768});
    // Only here is the design fitted to the changed window. The result tells whether anything
    // changed, so the second call returns false.
    EXPECT_TRUE(view->followWindow());
    EXPECT_EQ(view->getDesignResolutionSize(), CCSize(2732, 1536));
    EXPECT_FALSE(view->followWindow());
}

}  // namespace
