/*
 * Plays whole starts of the game against a local server to check how new content is fetched and
 * put in place. offer() lays files on the server and makes its reply list them; run() makes a
 * manager, starts it and waits until it is done. What one start fetches waits in the staging
 * folder until a later start that may install moves it into the content folder, so a test needs at
 * least two calls of run() to see new files arrive.
 */
#include "Content/ContentManager.h"

#include <filesystem>

#include "Content/HashManager.h"
#include "World/GameTest.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

const std::string kNewFolder = "files/of/the/next/version/";  // a text of forty characters would be a hash

class ContentManagerTest : public GameTest {
protected:
    ContentManagerTest() {
        player();
        add("assets/a.json", "old a");
        add("languages/b.txt", "old b");
        add("hashes.json", "{}");                                // else they are made on a thread
        HashManager::getInstance()->updateHash("data/content");  // forgets what other tests had
    }

    static void add(const std::string& name, const std::string& text) { write(FileUtils::getContentUpdatePath() + name, text); }
    static std::string read(const std::string& name) { return FileUtils::readFile(FileUtils::getContentUpdatePath() + name); }
    // read() gives an empty text for a file that is not there, so city_5/c.txt shows as nothing
    // after the last comma until it is installed.
    static std::string content() { return read("assets/a.json") + ", " + read("languages/b.txt") + ", " + read("city_5/c.txt"); }
    static std::string staging() { return FileUtils::getTemporaryPath() + "content_update/"; }

    // The server has new versions of these files.
    void offer(const std::map<std::string, std::string>& files) {
        std::string list;
        for (const auto& [name, text] : files) {
            folders.ship(kNewFolder + name, text);
            const std::string hash = crypto::sha1HexOfString(text), url = server->getAddress() + kNewFolder + name;
            // An entry is the name, then a pair of the SHA-1 of the text and the address to fetch
            // it from; a comma goes before each entry but the first.
            list += (list.empty() ? "\"" : ",\"") + name + R"(":[")" + hash + R"(",")" + url + "\"]";
        }
        reply(R"({"batch":[{"id":1,"response":{"assets_list":{)" + list + "}}}]}");
    }
    void reply(const std::string& text) {
        Faults faults;
        faults.changeReply = [text](const std::string&) { return text; };
        server->setFaults(faults);
    }

    // A start of the game, until the downloads are over.
    static bool run(bool install = true) {
        // Made before the manager, the listener is destroyed after it, so the pointer given to
        // addDelegate() holds as long as the manager lives.
        struct Listener : ContentManagerDelegate {
            void onContentUpdateDownloaded() override { isOver = true; }
            bool isOver = false;
        } listener;
        ContentManager manager;
        manager.addDelegate(&listener);
        manager.start(install);
        return runUntil([&] {
            manager.notifyDelegates();
            return listener.isOver && manager.isReady();
        });
    }

    LocalServer server{folders.library + "players", folders.shipped};
};

const std::map<std::string, std::string> kNews = {{"assets/a.json", "new a"}, {"languages/b.txt", "new b"}, {"city_5/c.txt", "new c"}};

}  // namespace

TEST_F(ContentManagerTest, DownloadsAtOneStartAndInstallsAtTheNext) {
    offer(kNews);
    EXPECT_TRUE(run());
    EXPECT_EQ(content(), "old a, old b, ");
    // A start that may not install leaves the finished downloads where they are, for the third run
    // to put in place.
    EXPECT_TRUE(run(false));
    EXPECT_EQ(content(), "old a, old b, ");
    EXPECT_TRUE(run());
    EXPECT_EQ(content(), "new a, new b, new c");
    // A folder's hash is made from the hashes of its files; with a.json alone that is the hash of
    // one hash.
    EXPECT_EQ(HashManager::getInstance()->getHash("assets"), crypto::sha1HexOfString(crypto::sha1HexOfString("new a")));
    EXPECT_FALSE(FileUtils::fileExists(FileUtils::getContentUpdatePath() + "assets/a.json.old"));
}

TEST_F(ContentManagerTest, FinishesAnInstallationThatWasKilledAfterItsMoves) {
    offer(kNews);
    EXPECT_TRUE(run());
    FileExchange exchange(staging() + "download/", FileUtils::getContentUpdatePath(), folders.library + "data/content_moves.json");
    // Makes the moves the manager would make, with the same journal, and stops before the backups
    // are removed and the exchange is closed. The next start must do the rest, even with
    // run(false).
    ASSERT_TRUE(exchange.run(FileUtils::listFiles(staging() + "download", true)));
    EXPECT_TRUE(run(false));
    EXPECT_EQ(content(), "new a, new b, new c");
    EXPECT_EQ(HashManager::getInstance()->getHash("assets"), crypto::sha1HexOfString(crypto::sha1HexOfString("new a")));
    EXPECT_FALSE(FileUtils::fileExists(FileUtils::getContentUpdatePath() + "assets/a.json.old"));
    EXPECT_FALSE(exchange.isOpen());
}

TEST_F(ContentManagerTest, ABadReplyLeavesFinishedDownloads) {
    offer(kNews);
    EXPECT_TRUE(run());
    // None of these replies says what is out of date, so the three fetched files must stay. The
    // runs are run(false), since an installation would empty the folder too.
    for (const char* text : {"<html>Log in</html>", R"({"batch":[{"id":1,"error":"busy"}]})", R"({"batch":[{"id":1,"respo)", ""}) {
        reply(text);
        EXPECT_TRUE(run(false)) << text;
        EXPECT_EQ(FileUtils::listFiles(staging() + "download", true).size(), 3u) << text;
    }
    reply(R"({"batch":[{"id":1,"response":{"assets_list":[]}}]})");  // nothing is new any more
    EXPECT_TRUE(run(false));
    EXPECT_TRUE(FileUtils::listFiles(staging() + "download", true).empty());
}

TEST_F(ContentManagerTest, InstallsNothingThatIsIncompleteOrLeadsElsewhere) {
    offer({{"assets/a.json", "new a"}, {"languages/b.txt", "new b"}});
    // b.txt no longer has the hash in the list, so it is refused; a.json is right but has to wait
    // too, as the two are installed together or not at all.
    folders.ship(kNewFolder + "languages/b.txt", "not what was promised");
    EXPECT_TRUE(run());
    EXPECT_TRUE(run());
    EXPECT_EQ(content(), "old a, old b, ");
    folders.ship(kNewFolder + "languages/b.txt", "new b");
    EXPECT_TRUE(run());
    EXPECT_TRUE(run());
    EXPECT_EQ(content(), "new a, new b, ");

    folders.ship("stolen", "x");
    const std::string entry = R"(":[")" + crypto::sha1HexOfString("x") + R"(",")" + server->getAddress() + "stolen\"]";
    reply(R"({"assets_list":{"../../stolen)" + entry + ",\"" + folders.library + "stolen" + entry + "}}");
    EXPECT_TRUE(run());
    EXPECT_TRUE(run());
    EXPECT_FALSE(FileUtils::fileExists(folders.library + "stolen"));
    EXPECT_TRUE(FileUtils::listFiles(staging(), true).empty());
}

TEST_F(ContentManagerTest, ANewVersionOfTheGameWipesDownloadedContent) {
    add("city_5/c.txt", "kept");
    // The older version number makes this start drop a.json and b.txt, while c.txt in city_5
    // stays.
    player().setLastAppVersion("0.0.1");
    ContentManager manager;
    manager.start(true);
    EXPECT_TRUE(runUntil([&] { return manager.isReady(); }));
    EXPECT_EQ(content(), ", , kept");
    EXPECT_EQ(server->getRequestCount(), 0);
}

TEST_F(ContentManagerTest, WhatShipsLaterThanItWasFetchedCounts) {
    add("rules.json", "fetched");
    EXPECT_TRUE(run());
    EXPECT_EQ(read("rules.json"), "fetched");
    const std::string shipped = folders.ship("data/content/rules.json", "shipped");
    // An hour ahead makes the shipped file clearly the newer one, so the fetched copy must go and
    // the hash must follow the shipped text.
    std::filesystem::last_write_time(shipped, std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    EXPECT_TRUE(run());
    EXPECT_EQ(read("rules.json"), "");
    EXPECT_EQ(HashManager::getInstance()->getHash("rules.json"), crypto::sha1HexOfString("shipped"));
}

TEST_F(ContentManagerTest, IsReadyWithoutAServer) {
    server.stop();
    EXPECT_TRUE(run());
    EXPECT_EQ(content(), "old a, old b, ");
}
