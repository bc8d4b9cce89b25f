/*
 * Takes updates of a case from the offer to the installed files, with a local server as the
 * source. The usual path is offer(), which ships versions and an archive and asks the manager to
 * check, then download(), which waits for the archive, then install(), which resumes updates until
 * the delegate hears of an end. In between, start() can replace the manager while the files stay,
 * as a new run of the game would. The result is read from the version file of the case.
 */
#include "Content/CaseUpdateManager.h"

#include "Content/FeatureDownloadManager.h"
#include "World/GameTest.h"
#include "support/Archive.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

class CaseUpdateManagerTest : public GameTest, public CaseUpdateManagerDelegate {
protected:
    CaseUpdateManagerTest() {
        // Case 1 is older than the 2 in kVersions, and case 2 already has its 3. Both are shipped
        // before the cache is loaded and the first manager is made.
        folders.ship("data/content/city_1/case_1/version", "1");
        folders.ship("data/content/city_1/case_2/version", "3");
        FlashVars::loadDownloadCache();
        start();
    }

    // The game from its start on, with whatever the last one has left.
    void start() {
        manager = RefPtr<CaseUpdateManager>::adopt(new CaseUpdateManager);
        // Each new manager needs the delegate again, or install() would never hear of an end.
        manager->addDelegate(this);
    }
    void offer(const std::string& versions, const std::string& archive) {
        folders.ship("ioscasesupdate/cases_version.json", versions);
        folders.ship("cases/case_1.7z", archive);
        manager->checkForUpdates();
        // Either answer will do, as the download may have begun by the time this looks.
        ASSERT_TRUE(runUntil([&] { return manager->hasUpdate(1) || manager->isUpdating(1); }));
    }
    void download() {
        ASSERT_TRUE(manager->isUpdating(1));
        ASSERT_TRUE(runUntil([&] { return !FileUtils::listFiles(getArchiveFolder(), false).empty(); }));
        for (int i = 0; i < 3; ++i) runFrame();  // so that the manager hears of it
    }
    std::string install() {
        ends.clear();
        const bool isOver = runUntil([&] {
            // Asked again on each pass, so install() also works while the archive is still on its
            // way, without download() before it.
            manager->resumeUpdates();
            return !ends.empty();
        });
        return isOver ? ends : "nothing";
    }
    // Appends instead of replacing, so an end that is told twice in a row gives "1 done1 done" and
    // fails the comparison.
    void onCaseUpdateInstalled(int caseId, bool success) override { ends += std::to_string(caseId) + (success ? " done" : " failed"); }

    static std::string getArchiveFolder() { return FileUtils::getTemporaryPath() + "case_update/download/city_1/case_1/"; }
    // Goes through resolveContentPath, so it shows the copy that is in use, be it shipped or
    // downloaded.
    static std::string getVersion() { return FileUtils::readFile(FileUtils::resolveContentPath("city_1/case_1/version")); }

    // Declared before the manager, so the server is there when the constructor makes one and is
    // destroyed after it.
    LocalServer server{folders.library + "players", folders.shipped};
    RefPtr<CaseUpdateManager> manager;
    std::string ends;
};

const std::string kVersions = R"({"1":2,"2":3,"99":1})";

}  // namespace

TEST_F(CaseUpdateManagerTest, InstallsANewerVersion) {
    offer(kVersions, packArchive({{"version", "2"}}));
    EXPECT_FALSE(manager->hasUpdate(2));
    EXPECT_FALSE(manager->hasUpdate(99));  // not installed
    download();
    // The download alone changes nothing; the new version comes with the install.
    EXPECT_EQ(getVersion(), "1");
    EXPECT_EQ(install(), "1 done");
    EXPECT_EQ(getVersion(), "2");
    EXPECT_FALSE(manager->isUpdating(1));
    EXPECT_FALSE(FileUtils::fileExists(FileUtils::getTemporaryPath() + "case_update"));

    // Now over a downloaded copy, of which nothing stays.
    offer(R"({"1":3})", packArchive({{"version", "3"}, {"new", ""}}));
    download();
    // A new manager has to find the finished download of the last one and install it.
    start();
    EXPECT_EQ(install(), "1 done");
    EXPECT_EQ(getVersion(), "3");
    EXPECT_EQ(FileUtils::listFiles(FileUtils::getContentUpdatePath() + "city_1", false), std::vector<std::string>{"case_1"});
}

TEST_F(CaseUpdateManagerTest, RenewsAnOldAlbum) {
    FeatureDownloadManager* features = FeatureDownloadManager::getInstance();
    folders.ship("iosadditionaldl/stickers.7z", packArchive({{"version", "2"}}));
    HTTPWorker versions("");
    versions.response = R"({"stickers":2})";
    // The first round has no album to renew, the second has an old one and downloads it, and the
    // third finds version 2 in place and leaves it.
    for (const bool isOld : {false, true, false}) {  // first there is none
        features->setFeatureInstalled("stickers", isOld || features->isFeatureInstalled("stickers"));
        // The answer is handed over directly, so no request for the versions is needed.
        manager->onRequestFinished(false, 200, &versions);
        EXPECT_EQ(features->isDownloading("stickers"), isOld);
        EXPECT_TRUE(runUntil([&] { return !features->isDownloading("stickers"); }));
    }
}

// Also once it is solved: somebody sits in the cell.
TEST_F(CaseUpdateManagerTest, ACaseThatHasBegunStaysAsItIs) {
    const auto play = [&](const std::vector<int>& nodes) {
        // Clears the earlier records, so that the given nodes are the whole progress.
        player().getCaseStages(1, true)->removeAllObjects();
        for (const int id : nodes) player().getStageRecord(1, id, true);
    };
    play({1});
    offer(kVersions, packArchive({{"version", "2"}}));
    download();
    // Node 1 alone does not count as begun, but 1001 beside it does, and so does 9999 by itself.
    for (const std::vector<int>& nodes : {std::vector<int>{1, 1001}, {9999}}) {
        play(nodes);  // first while it was downloaded
        manager->resumeUpdates();
        start();
        offer(kVersions, packArchive({{"version", "2"}}));
        manager->resumeUpdates();
        // The offer is known through hasUpdate(), yet no update may be running for a case in play.
        EXPECT_FALSE(manager->isUpdating(1));
    }
    // Once the progress is back to node 1, the same offer installs: it was held back, not dropped.
    play({1});
    EXPECT_EQ(install(), "1 done");
}

TEST_F(CaseUpdateManagerTest, ABadArchiveLeavesTheInstalledCase) {
    // The second archive has a proper version file beside an entry that leads out of its folder.
    // It is refused as a whole, so the version stays 1.
    for (const std::string& archive : {std::string("<html>Hello</html>"), packArchive({{"version", "2"}, {"../../stolen", "x"}})}) {
        offer(kVersions, archive);
        download();
        EXPECT_EQ(install(), "1 failed");
        EXPECT_EQ(getVersion(), "1");
    }
    // A failure must not block the case: the next good archive installs as usual.
    offer(kVersions, packArchive({{"version", "2"}}));
    download();
    EXPECT_EQ(install(), "1 done");
    EXPECT_EQ(getVersion(), "2");
}

TEST_F(CaseUpdateManagerTest, ADownloadThatFailedOrWasCutOffCanBeMadeGood) {
    offer(kVersions, "");
    EXPECT_EQ(install(), "1 failed");

    write(folders.library + "letters/letter", "Dear Ann");
    const auto resume = [&](const std::string& isDownloaded) {
        const std::string note = R"({"1":{"dl_complete":)" + isDownloaded + R"(,"path":")" + folders.library + "letters/\"}}";
        // Imitates the note of an earlier run, with a path to a folder that holds no archive, only
        // a letter. It is written before start(), so that the new manager reads it.
        FileUtils::writeProtectedFile(note, FileUtils::getTemporaryPath() + "case_update/case_update_cache.json", false, FileUtils::getSaveKeyPath());
        start();
    };
    resume("true");
    EXPECT_EQ(install(), "1 failed");
    // Cleaning up after the failure must not delete the folder that the note names.
    EXPECT_TRUE(FileUtils::fileExists(folders.library + "letters/letter"));
    resume("false");
    // An unfinished download is not taken up from the note; it takes a new offer.
    EXPECT_FALSE(manager->isUpdating(1));
    offer(kVersions, packArchive({{"version", "2"}}));
    EXPECT_EQ(install(), "1 done");
    EXPECT_EQ(getVersion(), "2");
}

TEST_F(CaseUpdateManagerTest, PutsBackACaseThatWasSetAside) {
    write(FileUtils::getContentUpdatePath() + "city_1/case_1.old/version", "7");  // killed between the two moves
    // Starting is enough to put the folder back, without any offer. The 7 differs from the shipped
    // 1, so it shows which copy is used.
    start();
    EXPECT_EQ(getVersion(), "7");
}
