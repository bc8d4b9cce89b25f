/*
 * Unpacks 7z archives into a temporary library folder and checks what is on disk afterwards. The
 * tests build archives in memory, ship them as files and either call extractArchive directly,
 * where 0 means success and 1 refusal, or download them from the local server and install them. A
 * refused archive must leave the folder exactly as it was, and a download that was cut must be
 * able to go on later.
 */
#include <atomic>
#include <vector>

#include "Engine/Network/NetworkTest.h"
#include "Network/HTTPManager.h"
#include "Network/Http7zRequest.h"
#include "Network/extractArchive.h"
#include "Util/FileUtils.h"
#include "support/Archive.h"

using namespace vorlane;

namespace {

class ArchiveTest : public NetworkTest {
protected:
    std::string read(const std::string& name) const { return FileUtils::readFile(folders.library + name); }
    // ASSERT_TRUE needs a function returning void, and on failure it leaves only this helper, not
    // the test that called it.
    void write(const std::string& name, const std::string& text) const {
        ASSERT_TRUE(FileUtils::writeFileAtomically(text.data(), text.size(), folders.library + name, false));
    }
    int extract(const std::string& archive) const { return extractArchive(folders.ship("archive.7z", archive), folders.library + "cases/case_3/"); }
};

TEST_F(ArchiveTest, UnpacksOverWhatIsThere) {
    const std::string noise = makeNoise(3000000);
    EXPECT_EQ(extract(packArchive({{"new.txt", "one"}, {"a/b/noise", noise}, {"empty", "", AE_IFDIR}, {"caf\u00e9/\u30ab", "three"}})), 0);
    EXPECT_TRUE(FileUtils::isDirectory(folders.library + "cases/case_3/empty"));
    // The second archive holds new.txt alone, so the checks below show that a file of the same
    // name is replaced while the others stay.
    EXPECT_EQ(extract(packArchive({{"new.txt", "two"}})), 0);
    EXPECT_EQ(read("cases/case_3/new.txt"), "two");
    // Compared inside EXPECT_TRUE so that a failure does not print three million bytes.
    EXPECT_TRUE(read("cases/case_3/a/b/noise") == noise);
    EXPECT_EQ(read("cases/case_3/caf\u00e9/\u30ab"), "three");
}

TEST_F(ArchiveTest, RefusesBadArchivesAsAWhole) {
    const std::string good = packArchive({{"good.txt", "new"}, {"noise", makeNoise(100000)}});
    std::string damaged = good;
    // Flips a single bit in the middle, which leaves the length unchanged.
    damaged[damaged.size() / 2] ^= 1;
    // In the cases with a bad path, good.txt comes before the bad entry. An extractor that wrote
    // entries as it met them would already have replaced the old file by the time it refused.
    const std::pair<const char*, std::string> cases[] = {
        {"a step up", packArchive({{"good.txt", "new"}, {"../outside", "x"}})},
        {"a step up inside", packArchive({{"good.txt", "new"}, {"a/../../outside", "x"}})},
        {"a path of its own", packArchive({{"good.txt", "new"}, {folders.library + "outside", "x"}})},
        {"a backslash", packArchive({{"good.txt", "new"}, {"..\\outside", "x"}})},
        {"a wrong checksum", damaged},
        {"cut off", good.substr(0, good.size() - 50)},
        {"no archive", "<html>Not found</html>"},
        {"nothing", ""},
        {"a bomb", packArchive({{"good.txt", "new"}, {"zeros", std::string(70 << 20, '\0')}})},
    };
    ASSERT_TRUE(FileUtils::createDirectory(folders.library + "cases/case_3", true));
    write("cases/case_3/good.txt", "old");
    for (const auto& [what, archive] : cases) {
        SCOPED_TRACE(what);
        EXPECT_EQ(extract(archive), 1);
        // Listing the parent folder, not just case_3, also catches working files or folders left
        // beside the target.
        EXPECT_EQ(FileUtils::listFiles(folders.library + "cases", true), std::vector<std::string>{"case_3/good.txt"});
        EXPECT_EQ(read("cases/case_3/good.txt"), "old");
        EXPECT_FALSE(FileUtils::fileExists(folders.library + "outside"));
    }
}

TEST_F(ArchiveTest, MakesNoLinks) {
    // The second entry goes through the first: if the link were created, link/outside would land
    // in the library folder itself. The return value is not checked, only that nothing got out.
    extract(packArchive({{"link", folders.library, AE_IFLNK}, {"link/outside", "x"}}));
    EXPECT_FALSE(FileUtils::fileExists(folders.library + "outside"));
}

TEST_F(ArchiveTest, InstallsADownloadThatWasCut) {
    struct Installer : HTTPWorkerDelegate {
        void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override {
            // Must be set before isOver, because download() reads isInstalled as soon as it sees
            // isOver.
            isInstalled = worker->isSuccess(error, code) && static_cast<Http7zRequest*>(worker)->install();
            isOver = true;
        }
        std::atomic<bool> isInstalled{false}, isOver{false};
    };
    const std::string noise = makeNoise(1000000);
    folders.ship("case_3.7z", packArchive({{"noise", noise}}));
    const auto download = [&] {
        Installer installer;
        auto* request = new Http7zRequest(server->getAddress() + "case_3.7z", folders.library + "case_3/", true, true);
        request->delegate = &installer;
        HTTPManager::getInstance()->addWorker(request);
        EXPECT_TRUE(runUntil([&] { return installer.isOver.load(); }));
        return installer.isInstalled.load();
    };
    Faults cut;
    cut.cutAfter = 300000;
    server->setFaults(cut);
    EXPECT_FALSE(download());
    server.start();         // with another port
    // The limit is below the size of the whole archive, as long as the noise does not pack to less
    // than 800000 bytes. Starting again from zero would therefore be cut once more, and only going
    // on from the kept part succeeds. The port in the address has changed, so that part must be
    // found without it.
    cut.cutAfter = 800000;  // enough for the rest
    server->setFaults(cut);
    EXPECT_TRUE(download());
    EXPECT_TRUE(read("case_3/noise") == noise);
    EXPECT_TRUE(FileUtils::listFiles(FileUtils::getTemporaryPath() + "HTTPWorker", false).empty());
}

}  // namespace
