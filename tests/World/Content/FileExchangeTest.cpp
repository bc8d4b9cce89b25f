/*
 * Checks that a set of files is exchanged as a whole: after a kill or a failed move, the installed
 * files are all old or all new. fill() lays out both folders, a forked child runs the exchange and
 * may be killed on the way, and the parent then calls undoInterrupted() and looks at the result.
 * The two share no memory, so the parent has only the files on disk to go by.
 */
#include "Content/FileExchange.h"

#include <set>

#include <sys/wait.h>
#include <unistd.h>

#include "World/GameTest.h"
#include "support/killAfterFiles.h"

using namespace vorlane;

namespace {

class FileExchangeTest : public GameTest {
protected:
    FileExchangeTest() {
        for (int i = 0; i < 6; ++i) names.push_back((i % 2 ? "a/" : "b/c/") + std::to_string(i));
    }

    void fill() const {
        FileUtils::removeDirectory(installed);
        FileUtils::removeDirectory(fresh);
        for (std::size_t i = 0; i < names.size(); ++i) {
            put(fresh + names[i], "new");
            // Files 0 and 3 have no old version, so the exchange also has to cope with names that
            // are new.
            if (i % 3 > 0) put(installed + names[i], "old");
        }
    }
    static void put(const std::string& path, const std::string& text) {
        FileUtils::createDirectory(FileUtils::getDirectory(path), true);
        ASSERT_TRUE(FileUtils::appendToFile(text.data(), text.size(), path, true));
    }
    // "old", "new", or what is wrong.
    std::string describeInstalled() const {
        std::string state;
        for (std::size_t i = 0; i < names.size(); ++i) {
            const std::string path = installed + names[i], text = FileUtils::fileExists(path) ? FileUtils::readFile(path) : "";
            // For files 0 and 3 absence is the old state; if 1, 2, 4 or 5 is missing, the result
            // is mixed.
            const std::string here = text.empty() && i % 3 == 0 ? "old" : text;
            if (!state.empty() && state != here) return "mixed at " + names[i];
            state = here;
        }
        return state;
    }
    void killAfter(int files) const {
        fill();
        // fill() does not touch the journal, so what the round before left in it is closed here.
        make().close();
        const pid_t game = fork();
        if (game == 0) {
            killAfterFiles(files);
            if (make().run(names)) make().removeBackups();
            // _exit() skips destructors and exit handlers, so the child does not run the cleanup
            // of a test that goes on in the parent.
            _exit(0);
        }
        waitpid(game, nullptr, 0);
    }

    FileExchange make() const { return {fresh, installed, folders.library + "journal"}; }

    const std::string installed = folders.library + "installed/", fresh = folders.library + "fresh/";
    std::vector<std::string> names;
};

}  // namespace

TEST_F(FileExchangeTest, AKillOnTheWayLeavesAllOldOrAllNew) {
    std::set<std::string> seen;
    for (int round = 1; round <= 20; ++round) {
        killAfter(round);
        FileExchange exchange = make();
        exchange.undoInterrupted();
        const std::string state = describeInstalled();
        // If the exchange is still open after the undoing, all moves were made and only the
        // backups are left to remove; otherwise everything is back as it was.
        ASSERT_EQ(state, exchange.isOpen() ? "new" : "old") << round;
        seen.insert(state);
        if (exchange.isOpen()) {
            EXPECT_EQ(exchange.getNames().size(), names.size());
            exchange.removeBackups();
            exchange.close();
        } else {
            ASSERT_EQ(FileUtils::listFiles(fresh, true).size(), names.size()) << round;  // for the next attempt
        }
        for (const std::string& name : FileUtils::listFiles(installed, true)) ASSERT_EQ(name.find(".old"), std::string::npos) << name;
    }
    // The rounds must have hit both sides, or the kills came all too early or all too late.
    EXPECT_EQ(seen.size(), 2u);
}

TEST_F(FileExchangeTest, FilesOutsideOfTheFolderStayWhereTheyAre) {
    fill();
    const std::string outside = folders.library + "letter";
    for (const char* end : {"", ".old"}) put(outside + end, "Dear Ann");
    write(folders.library + "journal", R"({"../letter": false, ")" + outside + R"(": false})");
    make().undoInterrupted();
    write(folders.library + "journal.done", R"({"../letter": true})");
    make().removeBackups();
    for (const char* end : {"", ".old"}) EXPECT_TRUE(FileUtils::fileExists(outside + end)) << end;
}

TEST_F(FileExchangeTest, AFailedMoveTakesAllBack) {
    fill();
    // The last of seven names exists nowhere, so the six before it may already have been moved
    // when the failure comes.
    names.push_back("missing");
    EXPECT_FALSE(make().run(names));
    names.pop_back();
    EXPECT_EQ(describeInstalled(), "old");
    EXPECT_EQ(FileUtils::listFiles(fresh, true).size(), names.size());
}
