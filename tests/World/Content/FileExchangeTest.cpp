#include "Content/FileExchange.h"

#include <chrono>
#include <csignal>
#include <set>

#include <sys/wait.h>
#include <unistd.h>

#include "Util/utils.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

class FileExchangeTest : public GameTest {
protected:
    FileExchangeTest() {
        for (int i = 0; i < 9; ++i) names.push_back((i % 2 ? "a/" : "b/c/") + std::to_string(i));
    }

    void fill() const {
        FileUtils::removeDirectory(installed);
        FileUtils::removeDirectory(fresh);
        for (std::size_t i = 0; i < names.size(); ++i) {
            put(fresh + names[i], "new");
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
            const std::string here = text.empty() && i % 3 == 0 ? "old" : text;
            if (!state.empty() && state != here) return "mixed at " + names[i];
            state = here;
        }
        return state;
    }
    // Kills it after so many microseconds, unless they are negative. Answers how many it took.
    int runInAnotherProcess(int lifetime) const {
        fill();
        make().close();
        int began[2];
        char byte;
        EXPECT_EQ(pipe(began), 0);
        const pid_t game = fork();
        if (game == 0) {
            if (::write(began[1], "", 1) == 1 && make().run(names)) make().removeBackups();
            _exit(0);
        }
        EXPECT_EQ(::read(began[0], &byte, 1), 1);
        const auto start = std::chrono::steady_clock::now();
        if (lifetime >= 0) {
            usleep(static_cast<useconds_t>(lifetime));
            kill(game, SIGKILL);
        }
        waitpid(game, nullptr, 0);
        close(began[0]);
        close(began[1]);
        return static_cast<int>(std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - start).count());
    }

    FileExchange make() const { return {fresh, installed, folders.library + "journal"}; }

    const std::string installed = folders.library + "installed/", fresh = folders.library + "fresh/";
    std::vector<std::string> names;
};

}  // namespace

TEST_F(FileExchangeTest, AKillOnTheWayLeavesAllOldOrAllNew) {
    std::set<std::string> seen;
    const int duration = runInAnotherProcess(-1);
    for (int round = 0; round < 100; ++round) {
        runInAnotherProcess(utils::randomInt(0, duration * 3 / 2));
        FileExchange exchange = make();
        exchange.undoInterrupted();
        const std::string state = describeInstalled();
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
    EXPECT_EQ(seen.size(), 2u);
}

TEST_F(FileExchangeTest, AFailedMoveTakesAllBack) {
    fill();
    names.push_back("missing");
    EXPECT_FALSE(make().run(names));
    names.pop_back();
    EXPECT_EQ(describeInstalled(), "old");
    EXPECT_EQ(FileUtils::listFiles(fresh, true).size(), names.size());
}
