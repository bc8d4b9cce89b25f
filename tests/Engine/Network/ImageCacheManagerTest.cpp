/*
 * Asks the ImageCacheManager for pictures from a local server and watches the codes it reports,
 * the child nodes added to a target and the files it keeps. request() returns true when a request
 * has ended at once and false when its end comes later through the delegate. The cache is a
 * singleton shared between tests, so the fixture empties it before each one.
 */
#include "Network/ImageCacheManager.h"

#include "Util/FileUtils.h"
#include "support/Canvas.h"
#include "support/LocalServer.h"
#include "support/Samples.h"
#include "support/TemporaryFolders.h"

using namespace vorlane;

namespace {

class ImageCacheManagerTest : public Canvas, public ImageCacheManagerDelegate {
protected:
    ImageCacheManagerTest() {
        folders.ship("face.png", samples::kPng);
        folders.ship("page.png", "<html>");
        root->addChild(target);
        cache->clearCache();
    }

    HttpImageRequest* makeRequest(const std::string& name) {
        auto* request = new HttpImageRequest(server->getAddress() + name, target);
        request->setImageParams(100, 50, HttpImageRequest::kStretch);
        request->setDelegate(this);
        return request;
    }
    // One that ends at once.
    void requestNow(const std::string& name) {
        // A request that has ended at once still belongs to the caller, so it is freed here. Where
        // request() returns false, the tests leave the pointer alone.
        const std::unique_ptr<HttpImageRequest> request(makeRequest(name));
        EXPECT_TRUE(cache->request(request.get()));
    }

    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override {
        codes.push_back(code);
        EXPECT_TRUE(!request->getImage() || request->getImage()->boundingBox().size.width == 100);
    }

    const TemporaryFolders folders;
    LocalServer server{folders.library + "players", folders.shipped};
    ImageCacheManager* const cache = ImageCacheManager::getInstance();
    const RefPtr<CCNode> root = CCNode::create(), target = CCNode::create();
    std::vector<int64_t> codes;
};

TEST_F(ImageCacheManagerTest, FetchesAPictureOnceForAllWhoAsk) {
    // The three requests are made before any has ended, so they share one transfer, yet each gets
    // its own report and its own child of target.
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(cache->request(makeRequest("face.png")));
    ASSERT_TRUE(runUntil([&] { return codes.size() == 3; }));
    EXPECT_EQ(target->getChildrenCount(), 3);
    requestNow("face.png");
    EXPECT_EQ(target->getChildrenCount(), 4);
    EXPECT_EQ(codes, (std::vector<int64_t>{200, 200, 200, 200}));
    EXPECT_EQ(server->getRequestCount(), 1);
    cache->clearCache();
    // The cache has just been emptied, so the picture would have to be fetched again; without a
    // network the request ends at once with kNoNetwork.
    os::setReachability(0);
    requestNow("face.png");
    EXPECT_EQ(codes.back(), ImageCacheManager::kNoNetwork);
    os::setReachability(1);
    HttpImageRequest nowhere("", target);
    EXPECT_TRUE(cache->request(&nowhere));
}

TEST_F(ImageCacheManagerTest, KeepsNothingThatIsNoPicture) {
    for (const char* name : {"page.png", "missing.png"}) {
        // Makes the wait below depend on the current name, not on the code left by the one before.
        codes.clear();
        EXPECT_FALSE(cache->request(makeRequest(name)));
        ASSERT_TRUE(runUntil([&] { return !codes.empty(); }));
        EXPECT_TRUE(FileUtils::listFiles(FileUtils::getTemporaryPath() + "images", false).empty());
    }
    EXPECT_EQ(target->getChildrenCount(), 0);
}

TEST_F(ImageCacheManagerTest, ACancelledRequestLeavesItsNodeToTheMainThread) {
    Faults slow;
    slow.delay = std::chrono::milliseconds(200);
    server->setFaults(slow);
    const unsigned owners = target->retainCount();
    HttpImageRequest* request = makeRequest("face.png");
    cache->request(request);
    while (server->getRequestCount() == 0) std::this_thread::yield();
    cache->cancel(request);
    EXPECT_EQ(codes, std::vector<int64_t>{HTTPWorker::kCancelled});
    // Longer than the server's delay of 200 ms, so the transfer is over by then. The node still
    // has its extra owner, because no frame has run.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    EXPECT_EQ(target->retainCount(), owners + 1);
    // The request lets go of its node only while frames run, which keeps the release on the main
    // thread.
    EXPECT_TRUE(runUntil([&] { return target->retainCount() == owners; }));
}

}  // namespace
