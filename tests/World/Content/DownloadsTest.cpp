/*
 * Downloads cases, cities, features and single archives from a local server and checks what ends
 * up in the content folder. The managers are singletons; the fixture loads the download cache and
 * initialises those for cases, cities and features, and an Observer registered with all four
 * collects how each download ended. A test ships an archive, starts the download, calls wait() for
 * its end and reads the unpacked files. Calling startGame() again shows what a restart makes of
 * the files and the cache.
 */
#include "Content/CaseDownloadManager.h"
#include "Content/CityDownloadManager.h"
#include "Content/FeatureDownloadManager.h"
#include "Content/FileDownloadManager.h"
#include "Content/HashManager.h"
#include "Network/Http7zRequest.h"
#include "World/GameTest.h"
#include "support/Archive.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

// Hears of cases, cities and features alike.
struct Observer : CaseDownloadManagerDelegate, CityDownloadManagerDelegate, FeatureDownloadManagerDelegate, FileDownloadManagerDelegate {
    Observer() {
        CaseDownloadManager::getInstance()->addDelegate(this);
        CityDownloadManager::getInstance()->addDelegate(this);
        FeatureDownloadManager::getInstance()->addDelegate(this);
        FileDownloadManager::getInstance()->addDelegate(this);
    }
    // The managers are singletons and outlast the test, so without this they would go on calling
    // an observer that is gone.
    ~Observer() override {
        CaseDownloadManager::getInstance()->removeDelegate(this);
        CityDownloadManager::getInstance()->removeDelegate(this);
        FeatureDownloadManager::getInstance()->removeDelegate(this);
        FileDownloadManager::getInstance()->removeDelegate(this);
    }
    void onCaseDownloadProgress(int caseId, bool, float percent) override { highest = std::max(highest, percent); }
    void onCaseDownloadFinished(int caseId, DownloadState state) override { add(std::to_string(caseId), state); }
    void onCityDownloadFinished(int cityId, DownloadState state) override { add("city " + std::to_string(cityId), state); }
    void onFeatureDownloadFinished(const std::string& name, DownloadState state) override { add(name, state); }
    void onFileDownloadFinished(const std::string& url, DownloadState state) override { add("file", state); }
    void add(const std::string& name, DownloadState state) { ends.push_back(name + (state == DownloadState::Done ? " done" : " failed")); }

    // The next one that ends.
    std::string wait() {
        // Only an end added after this call counts, so wait() has to come right after the start of
        // a download, before anything else lets its callbacks run. A download that does not end
        // gives "nothing".
        const std::size_t count = ends.size();
        return runUntil([&] { return ends.size() > count; }) ? ends.back() : "nothing";
    }
    std::vector<std::string> ends;
    float highest = 0;
};

class DownloadsTest : public GameTest {
protected:
    DownloadsTest() {
        write(FileUtils::getContentUpdatePath() + "hashes.json", "{}");  // else they are made on a thread
        startGame();
    }
    static void startGame() {
        // The cache comes first because init() draws on it: a case left in dl_started there comes
        // out as failed.
        FlashVars::loadDownloadCache();
        cases().init();
        CityDownloadManager::getInstance()->init();
        FeatureDownloadManager::getInstance()->init();
    }
    static CaseDownloadManager& cases() { return *CaseDownloadManager::getInstance(); }
    static std::string read(const std::string& name) { return FileUtils::readFile(FileUtils::getContentUpdatePath() + name); }

    LocalServer server{folders.library + "players", folders.shipped};
    Observer observer;
};

}  // namespace

TEST_F(DownloadsTest, InstallsWhatTheServerHas) {
    // The files go to city_3/case_305, but the stickers of a case belong in the folder of the
    // stickers feature, under the same city.
    folders.ship("cases/case_305.7z", packArchive({{"version", "2"}, {"stickers/C305_1.jpg", "new"}, {"stickers/C305_2.jpg", "new"}}));
    folders.ship("cities/city_4.7z", packArchive({{"city_4.json", "city"}}));
    folders.ship("iosadditionaldl/stickers.7z", packArchive({{"gui/book", "art"}}));
    write(FileUtils::getContentUpdatePath() + "features/stickers/collection/city_3/C305_1.jpg", "old");

    EXPECT_TRUE(cases().startDownload(305));
    EXPECT_FALSE(cases().startDownload(305));
    EXPECT_EQ(observer.wait(), "305 done");
    EXPECT_EQ(read("city_3/case_305/version"), "2");
    EXPECT_EQ(read("features/stickers/collection/city_3/C305_1.jpg"), "old");  // what the player has stays
    EXPECT_EQ(read("features/stickers/collection/city_3/C305_2.jpg"), "new");
    // Nothing may be left behind here, not even C305_1.jpg, which was not used because the player
    // had one.
    EXPECT_TRUE(FileUtils::listFiles(FileUtils::getContentUpdatePath() + "city_3/case_305/stickers", false).empty());

    EXPECT_TRUE(CityDownloadManager::getInstance()->startDownload(4));
    EXPECT_EQ(observer.wait(), "city 4 done");
    EXPECT_EQ(read("city_4/common/city_4.json"), "city");
    EXPECT_EQ(HashManager::getInstance()->getContentEntries().count("city_4/common/"), 1u);
    EXPECT_FALSE(CityDownloadManager::getInstance()->startDownload(1));  // shipped

    EXPECT_TRUE(FeatureDownloadManager::getInstance()->startDownload("stickers"));
    EXPECT_EQ(observer.wait(), "stickers done");
    EXPECT_EQ(read("features/stickers/gui/book"), "art");

    startGame();
    EXPECT_TRUE(cases().isCaseInstalled(305));
    EXPECT_TRUE(CityDownloadManager::getInstance()->isCityInstalled(4));
    EXPECT_TRUE(FeatureDownloadManager::getInstance()->isFeatureInstalled("stickers"));
    EXPECT_EQ(cases().getDeletableCases(), std::vector<int>{305});
    write(FileUtils::getContentUpdatePath() + "city_4/common/city_4.json", "");  // the power went
    // The city file is there but empty, and that must be enough for this start to take the city as
    // not installed.
    startGame();
    EXPECT_FALSE(CityDownloadManager::getInstance()->isCityInstalled(4));
    cases().deleteCase(305);
    EXPECT_FALSE(cases().isCaseInstalled(305));
    EXPECT_EQ(read("city_3/case_305/version"), "");
}

TEST_F(DownloadsTest, EveryFailureIsToldAndCanBeMadeGood) {
    // The noise has to stay longer than the 100000 bytes of cutAfter once it is packed, or the cut
    // would not be reached.
    const std::string noise = makeNoise(400000);
    const std::string good = packArchive({{"noise", noise}});
    Faults cut, missing;
    cut.cutAfter = 100000;
    missing.status = 404;
    const struct {
        const char* what;
        std::string archive;
        Faults faults;
    } faults[] = {
        {"no such file", good, missing},
        {"cut off on the way", good, cut},
        {"no archive", "<html>Hello</html>", {}},
        {"half an archive", good.substr(0, good.size() / 2), {}},
        {"a name that leads elsewhere", packArchive({{"noise", "x"}, {"../../stolen", "x"}}), {}},
    };
    // Each fault gets a case of its own, 301 to 305, so that nothing left by one can touch the
    // next.
    int id = 300;
    for (const auto& each : faults) {
        SCOPED_TRACE(each.what);
        const std::string name = std::to_string(++id), folder = "city_3/case_" + name;
        folders.ship("cases/case_" + name + ".7z", each.archive);
        server->setFaults(each.faults);
        EXPECT_TRUE(cases().startDownload(id));
        EXPECT_EQ(observer.wait(), name + " failed");
        EXPECT_TRUE(cases().hasDownloadFailed(id));
        // A failure may leave no folder, not even when part of the archive, such as the file
        // beside ../../stolen, has a good name.
        EXPECT_FALSE(FileUtils::fileExists(FileUtils::getContentUpdatePath() + folder));

        // The same case again, now with a good archive and no faults: the failure must not stand
        // in the way, and success clears its mark.
        folders.ship("cases/case_" + name + ".7z", good);
        server->setFaults({});
        EXPECT_TRUE(cases().startDownload(id));
        EXPECT_EQ(observer.wait(), name + " done");
        // EXPECT_TRUE instead of EXPECT_EQ, which would print both texts of 400000 characters on a
        // failure.
        EXPECT_TRUE(read(folder + "/noise") == noise);
        EXPECT_FALSE(cases().hasDownloadFailed(id));
    }
    // Seen from city_3/case_305, ../../stolen would be a file directly in the content folder.
    EXPECT_FALSE(FileUtils::fileExists(FileUtils::getContentUpdatePath() + "stolen"));
    // Progress runs to 100, and no attempt, however it was cut or repeated, may report more.
    EXPECT_FLOAT_EQ(observer.highest, 100);
}

TEST_F(DownloadsTest, WhatIsRenewedServesUntilItIsThere) {
    FeatureDownloadManager* features = FeatureDownloadManager::getInstance();
    write(FileUtils::getContentUpdatePath() + "features/stickers/gui/book", "old");
    features->setFeatureInstalled("stickers", true);
    // The failure comes first, as the archive is shipped only in the second round. Until then the
    // old book and the installed state must stay as they were.
    for (const std::string end : {"failed", "done"}) {
        SCOPED_TRACE(end);
        if (end == "done") folders.ship("iosadditionaldl/stickers.7z", packArchive({{"gui/book", "new"}}));
        EXPECT_TRUE(features->renew("stickers"));
        EXPECT_EQ(observer.wait(), "stickers " + end);
        EXPECT_EQ(read("features/stickers/gui/book"), end == "done" ? "new" : "old");
        EXPECT_TRUE(features->isFeatureInstalled("stickers"));
    }
}

// What is left of an earlier attempt may be whole, when the game ended while it was unpacked, or of an archive that has changed since.
TEST_F(DownloadsTest, OneMoreAttemptIsEnough) {
    const std::string archive = packArchive({{"version", "2"}, {"noise", makeNoise(5000)}});
    const std::pair<const char*, std::string> parts[] = {
        {"all of it", archive},
        {"half of it", archive.substr(0, archive.size() / 2)},
        {"half of another", packArchive({{"version", "1"}, {"noise", makeNoise(6000)}}).substr(0, 3000)},
        {"a longer one, cut off", packArchive({{"version", "1"}, {"noise", makeNoise(9000)}}).substr(0, 8000)},
    };
    int id = 300;
    for (const auto& [what, part] : parts) {
        SCOPED_TRACE(what);
        const std::string name = std::to_string(++id), file = "cases/case_" + name + ".7z";
        folders.ship(file, archive);
        // The request is made only to learn where its output goes; the part is put there as if an
        // earlier attempt had left it.
        write(Http7zRequest(server->getAddress() + file, "", true, true).getOutputPath(), part);
        EXPECT_TRUE(cases().startDownload(id));
        EXPECT_EQ(observer.wait(), name + " done");
        EXPECT_EQ(read("city_3/case_" + name + "/version"), "2");
    }
}

TEST_F(DownloadsTest, WhatTheEndOfTheGameCutOffHasFailed) {
    write(FileUtils::getLibraryPath() + "data/dl_cache.json", "");
    FlashVars::loadDownloadCache();
    FlashVars::getDownloadCache()->setObject(parse(R"({"305":1})"), "dl_started");
    FlashVars::getDownloadCache()->setObject(parse(R"({"305":"12x"})"), "dl_sizes");
    // startGame() reads the cache from its file, so what is only in memory would be lost.
    FlashVars::saveDownloadCache();
    startGame();
    EXPECT_TRUE(cases().hasDownloadFailed(305));
    EXPECT_FALSE(cases().hasDownloadStarted(305));
    // The size was saved as the text "12x" and is read as far as its digits go.
    EXPECT_EQ(cases().getDownloadSize(305), 12);
}

TEST_F(DownloadsTest, FetchesSingleArchives) {
    folders.ship("hats.7z", packArchive({{"hat.png", "hat"}}));
    const std::string url = server->getAddress() + "hats.7z";
    EXPECT_TRUE(FileDownloadManager::getInstance()->startDownload(url, FileUtils::getContentUpdatePath() + "avatar/"));
    EXPECT_EQ(observer.wait(), "file done");
    EXPECT_EQ(read("avatar/hat.png"), "hat");
    EXPECT_EQ(HashManager::getInstance()->getHash("avatar"), crypto::sha1HexOfString(crypto::sha1HexOfString("hat")));
}
