/*
 * Checks where the program's folders lie and that one process at a time holds the library. The
 * lock and the environment are tested in child processes, which report through their exit code or
 * standard error.
 */
#include "system/Folders.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/TemporaryFolders.h"

namespace fs = std::filesystem;

TEST(Folders, HaveATemporaryOneInTheLibraryForThisUserAlone) {
    const TemporaryFolders folders;
    const fs::path temporary = os::getTemporaryPath();
    // Appending an empty name adds the closing slash that folders.library has.
    EXPECT_EQ(temporary.parent_path().parent_path() / "", folders.library);  // nothing can be moved between disks
    EXPECT_EQ(fs::perms::owner_all, fs::status(temporary).permissions());
}

TEST(FoldersDeathTest, BelongToOneProgramAtATime) {
    const TemporaryFolders folders;
    // Runs in the child of a death test, whose exit code carries the result back.
    const auto lock = [] { std::exit(static_cast<int>(os::lockLibrary())); };
    ASSERT_EQ(os::lockLibrary(), os::Library::Ours);
    EXPECT_EXIT(lock(), testing::ExitedWithCode(static_cast<int>(os::Library::InUse)), "");
    // The lock is still held, but another process now gets Closing instead of InUse.
    os::announceEnd();
    EXPECT_EXIT(lock(), testing::ExitedWithCode(static_cast<int>(os::Library::Closing)), "");
}

// In a process of its own for each case: the folders are looked up once.
TEST(FoldersDeathTest, FollowTheEnvironment) {
    // This style starts the test program afresh for each child, so no folder looked up earlier is
    // inherited.
    testing::GTEST_FLAG(death_test_style) = "threadsafe";
    const std::string root = fs::temp_directory_path() / ("thistlegrove-folders-" + std::to_string(getpid()));
    const struct {
        // An empty or relative data folder gives way to .local/share under HOME.
        const char *data, *content, *expected;
    } cases[] = {
        {"", "", "/home/.local/share/thistlegrove/ .*/build/content/"},
        {"relative", "", "/home/.local/share/thistlegrove/ "},
        {"/tmp/thistlegrove-data", "/tmp/pack", "^/tmp/thistlegrove-data/thistlegrove/ /tmp/pack/"},
    };
    for (const auto& c : cases) {
        const auto tellFolders = [&] {
            setenv("HOME", (root + "/home").c_str(), 1);
            setenv("XDG_DATA_HOME", c.data, 1);
            setenv("THISTLEGROVE_CONTENT", c.content, 1);
            // EXPECT_EXIT matches its pattern against standard error, so the paths are printed
            // there.
            std::fprintf(stderr, "%s %s", os::getLibraryPath().c_str(), os::getResourcePath().c_str());
            std::exit(0);
        };
        EXPECT_EXIT(tellFolders(), testing::ExitedWithCode(0), c.expected);
    }
    fs::remove_all(root);
    fs::remove_all("/tmp/thistlegrove-data");
}
